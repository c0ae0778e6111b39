#include "mainscreen/dialogs/HelpDialog.h"
#include "project/BoardSceneFixture.h"
#include "shell/DeployedWith.h"
#include "ui/QuickHelpController.h"

#include <QDesktopServices>
#include <QUrl>

namespace {

class Pages : public QObject
{
    Q_OBJECT

public:
    Pages() { QDesktopServices::setUrlHandler("https", this, "Open"); }
    ~Pages() override { QDesktopServices::unsetUrlHandler("https"); }
    QStringList opened;
    Q_INVOKABLE void Open(const QUrl& url) { opened += url.path(); }
};

TEST(QuickHelp, OpensTheVideoOfItsTopic)
{
    QuendaManager::Initialize(0);
    const DeployedWith links(Json{
        {"links", {{"field", "https://veldrin.example/field"}, {"editPortuguese", "https://veldrin.example/pt"}}}});
    Pages pages;
    using Help = QuickHelpController;
    for (const int topic : {-1, int(Help::PITCH), int(Help::BADGES), int(Help::EDIT), int(Help::FINAL)})
        Help::QuickHelpPressed(topic);
    EXPECT_EQ(pages.opened, QStringList("/field"));
    EXPECT_TRUE(Help::Links()[Help::EDIT].isEmpty()) << "so its button is hidden";
    QuendaManager::SetLanguage("Português");
    Help::QuickHelpPressed(Help::EDIT);
    EXPECT_EQ(pages.opened, QStringList({"/field", "/pt"}));
}

} // namespace

#include "HelpTests.moc"
