#include "engine/Camera.h"
#include "shell/DeviceSize.h"
#include "ui/UIUtils.h"

#include <QDesktopServices>
#include <QObject>
#include <QStringList>
#include <QUrl>

#include <gtest/gtest.h>

namespace {

class Browser : public QObject
{
    Q_OBJECT

public:
    QStringList opened;
    Q_INVOKABLE void Open(const QUrl& url) { opened += url.toString(); }
};

TEST(UIUtilsTests, OpensOnlyPagesAndMails)
{
    Browser browser;
    const QStringList kinds{"http", "https", "mailto", "file", "ssh"};
    for (const QString& kind : kinds)
        QDesktopServices::setUrlHandler(kind, &browser, "Open");
    const QStringList good{"https://veldrin.example/help?topic=ink", "http://veldrin.example",
                           "mailto:coach@veldrin.example"};
    for (const QString& url :
         good + QStringList{"file:///etc/passwd", "ssh://host", "/usr/bin/env", "veldrin.example", ""})
        UIUtils::ShowWebPage(url);
    EXPECT_EQ(browser.opened, good);
    for (const QString& kind : kinds)
        QDesktopServices::unsetUrlHandler(kind);
}

TEST(UIUtilsTests, KnowsAddressesOfPeople)
{
    for (const char* good : {"ana@club.example", "ana.b+under12@club.example", "o'neill@u-12.club.example"})
        EXPECT_TRUE(UIUtils::IsValidEmail(good)) << good;
    for (const char* bad : {"", "ana", "ana@club", "ana b@club.example", "ana@club.example, rui@club.example"})
        EXPECT_FALSE(UIUtils::IsValidEmail(bad)) << bad;
}

TEST(UIUtilsTests, MeasuresWhatACameraShows)
{
    SceneObject* object = SceneObject::Create("Camera");
    object->SetPosition({3, 2, -10});
    auto* camera = object->Add<Camera>();
    camera->FieldOfView = 90;
    const Vector2 size = UIUtils::CalculateBounds(0, *camera);
    EXPECT_NEAR(size.x, 20 * 1024.0 / 768, 1e-3);
    EXPECT_NEAR(size.y, 20, 1e-3);
    EXPECT_NEAR(UIUtils::CalculateRelativePos({0, 5, 0}, *camera).y, 0.25, 1e-4);
    object->Destroy();
}

TEST(UIUtilsTests, KnowsPhonesFromTablets)
{
    struct Case
    {
        int width, height;
        float dpi;
        bool small, tablet;
    };
    for (const Case& c : {Case{400, 300, 125, true, false}, Case{1100, 0, 200, false, false},
                          Case{480, 360, 100, false, true}, Case{470, 0, 100, false, false}}) {
        Screen::SetSize(c.width, c.height, c.dpi);
        EXPECT_EQ(DeviceSize::IsSmallDevice(), c.small) << c.width;
        EXPECT_EQ(DeviceSize::isTablet(), c.tablet) << c.width;
    }
    Screen::SetSize(1600, 1600);
    EXPECT_FLOAT_EQ(UIUtils::PLAYER_DRAGGING_SCALE(), 87.8f);
    Screen::SetSize(1024, 768);
}

} // namespace

#include "UIUtilsTests.moc"
