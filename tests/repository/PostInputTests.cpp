#include "engine/Scene.h"
#include "repository/ui/RepositoryPostInputDialog.h"
#include "shell/localisation/QuendaManager.h"

#include <QVariant>

#include <gtest/gtest.h>

namespace {

class PostInputTests : public testing::Test
{
protected:
    PostInputTests()
    {
        QuendaManager::Initialize(0);
        QuendaManager::SetLanguage(0); // whatever the test before spoke
    }
    ~PostInputTests() override { Scene::Clear(); }

    static RepositoryPostInputDialog* Dialog() { return DialogController::Get<RepositoryPostInputDialog>(); }
    void Ask(bool isOnlineService)
    {
        DialogController::OpenRepositoryPostInputDialog(
            "Press", {},
            [this](auto result, const QString& title, const QString& date, const QString& format, auto type,
                   bool attached) {
                answer = QStringLiteral("%1 %2 %3 %4 %5 %6")
                             .arg(int(result))
                             .arg(title, date, format)
                             .arg(int(type))
                             .arg(attached);
            },
            false, isOnlineService);
    }

    QString answer;
};

TEST_F(PostInputTests, GivesADateOnlyAsItsLanguageWritesIt)
{
    const struct
    {
        int language;
        const char* date;
        const char* given; ///< null: the dialog stays open
    } cases[] = {
        {0, "", " mm/dd/yyyy"},
        {0, "12/24/2026", "12/24/2026 mm/dd/yyyy"},
        {0, "24/12/2026", nullptr},
        {0, "1", nullptr},
        {0, "2/30/2026", nullptr},
        {0, "1/5/2026", "01/05/2026 mm/dd/yyyy"},
        {1, "24/12/2026", "24/12/2026 dd/mm/yyyy"},
        {1, "12/24/2026", nullptr},
        {3, "٢٤/١٢/٢٠٢٦", "24/12/2026 dd/mm/yyyy"},
    };
    for (const auto& [language, date, given] : cases) {
        QuendaManager::SetLanguage(language);
        answer.clear();
        Ask(false);
        Dialog()->setProperty("date", QString::fromUtf8(date));
        Dialog()->OkButtonClicked();
        EXPECT_EQ(answer, given ? QStringLiteral("0 Press %1 0 0").arg(given) : QString()) << language << " " << date;
        EXPECT_EQ(Dialog()->IsShown(), !given) << date;
        Dialog()->CancelButtonClicked();
    }
}

TEST_F(PostInputTests, OnlyTheOnlineServiceTakesTheProjectAlong)
{
    for (const bool isOnlineService : {true, false}) {
        Ask(isOnlineService);
        EXPECT_EQ(Dialog()->property("hasType").toBool(), isOnlineService) << "a server wants a date with it";
        Dialog()->attach->ActivateToggle();
        Dialog()->setProperty("postType", int(Post::POST_TYPE::SESSION));
        Dialog()->OkButtonClicked();
        EXPECT_EQ(answer, QStringLiteral("0 Press  mm/dd/yyyy 1 %1").arg(isOnlineService));
    }
    Ask(true);
    Dialog()->CancelButtonClicked();
    EXPECT_EQ(answer, "1    0 0");
}

} // namespace
