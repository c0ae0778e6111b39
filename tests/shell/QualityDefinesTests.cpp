#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/SceneView.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"

#include <gtest/gtest.h>

namespace {

using Shadow = QualityDefines::ShadowQuality;

TEST(QualityDefinesTests, StartsWithTheDefaultsUnlessAllChoicesAreStored)
{
    Preferences::SetInt("quality_antialiasing", 8);
    Preferences::SetInt("quality_shadow", 2);
    QualityDefines::SetStartupQuality();
    EXPECT_EQ(Clock::TargetFrameRate(), 30);
    EXPECT_EQ(QualityDefines::GetCurrentQuality().antialiasing, 1);

    Preferences::SetInt("quality_maxFps", 60);
    QualityDefines::SetStartupQuality();
    EXPECT_EQ(Clock::TargetFrameRate(), 60);
    EXPECT_EQ(QualityDefines::GetCurrentQuality().antialiasing, 8);
    EXPECT_EQ(QualityDefines::GetCurrentQuality().shadow, Shadow::All);

    QualityDefines::ApplyQualities(-1, Shadow::Disable, 0, false, true, -1.0f);
    EXPECT_EQ(Clock::TargetFrameRate(), 60); // 0 is no rate
    EXPECT_EQ(QualityDefines::GetCurrentQuality().antialiasing, 8);
    EXPECT_FALSE(QualityDefines::GetIncreasedInkTouch());

    QualityDefines::ResetQualities();
    EXPECT_FALSE(Preferences::Has("quality_maxFps"));
    EXPECT_TRUE(QualityDefines::GetIncreasedInkTouch());
    EXPECT_EQ(Clock::TargetFrameRate(), 30);
}

TEST(QualityDefinesTests, DrawsTheBoardWithAShareOfThePixels)
{
    for (const auto& [stored, expected] : {std::pair{90, 0.9f}, {100000, 1.0f}, {0, 1.0f}, {-1, 1.0f}, {60, 0.6f}}) {
        Preferences::SetInt("SETTINGS_FULL_SCREEN_PERCENT", stored);
        QualityDefines::SetStartupQuality();
        EXPECT_FLOAT_EQ(SceneView::Resolution, expected) << stored;
    }
    QualityDefines::SetResolution(100);
    EXPECT_EQ(SceneView::Resolution, 1.0f);
}

TEST(QualityDefinesTests, KeepsExportSettingsThatAreValidAndDiffer)
{
    auto settings = QualityDefines::GetDefaultExportQuality();
    settings.jpegQuality = 10;
    settings.imageSize_Height = 720;
    settings.verticalVideoSize_Height = 1001;
    settings.antialiasing = 0;
    QualityDefines::SaveExportQualitySettings(settings);
    EXPECT_FALSE(Preferences::Has("export_jpegQuality"));
    EXPECT_FALSE(Preferences::Has("export_horizontalVideoSize2D_Height"));
    EXPECT_EQ(Preferences::Int("export_videoFPS"), 24); // the default too
    EXPECT_EQ(QualityDefines::GetJPEGQuality(), 80);
    EXPECT_EQ(QualityDefines::GetHeightForScreenShot(), 720);
    EXPECT_EQ(QualityDefines::GetHeightForVerticalScreenShot(), 720);
    EXPECT_EQ(QualityDefines::GetVerticalVideoExportSize(), QSize(750, 1001));
    EXPECT_EQ(QualityDefines::GetExportAntiAlias(), 1);

    settings.horizontalVideoSize2D_Height = settings.verticalVideoSize_Height = settings.imageSize_Height = 9999;
    QualityDefines::SaveExportQualitySettings(settings);
    EXPECT_EQ(QualityDefines::GetHorizontalVideoExportSizeHeight(), 2160) << "what players show";
    EXPECT_EQ(QualityDefines::GetVerticalVideoExportSize(), QSize(2160, 2880));
    EXPECT_EQ(QualityDefines::GetHeightForScreenShot(), 9999);

    for (const auto& [fps, kept] : {std::pair{60, 60}, {61, 24}, {16, 16}, {15, 24}}) {
        settings.videoFps = fps;
        QualityDefines::SaveExportQualitySettings(settings);
        EXPECT_EQ(QualityDefines::GetVideoExportFPS(), kept);
    }

    QualityDefines::ResetExportQualitySettings();
    EXPECT_FALSE(Preferences::Has("export_imageSize_Height"));
    EXPECT_EQ(QualityDefines::GetHeightForScreenShot(), 1080);
}

TEST(QualityDefinesTests, PresetsComeBeforeTheUsersChoice)
{
    using Id = ExportPresetsCollection::ExportPresetEnum;
    RemoteSettingsWrapper::Values() = {{"REPOSITORY_VIDEO_WIDTH", 1280}, {"REPOSITORY_VIDEO_HEIGHT", 720}};
    EXPECT_EQ(ExportPresetsCollection::GetQualityPresetById(Id::DEFAULT), nullptr);

    const auto* repository = ExportPresetsCollection::GetQualityPresetById(Id::REPOSITORY);
    EXPECT_EQ(QualityDefines::GetVerticalVideoExportSize(repository), QSize(720, 1280));
    EXPECT_EQ(QualityDefines::GetBestResForDocument(repository), 1440);
    EXPECT_NEAR(*repository->portraitImageResolution.ratio, 0.5625f, 1e-6f);

    const auto* screen = ExportPresetsCollection::GetQualityPresetById(Id::SCREEN); // has no sizes
    EXPECT_EQ(QualityDefines::GetHorizontalVideoExportSizeHeight(screen), 576);
    EXPECT_EQ(QualityDefines::GetBestResForDocument(screen), 1080);
    RemoteSettingsWrapper::Values() = {};
}

TEST(QualityDefinesTests, ForgetsOldTuningOf3DOnceForEachSport)
{
    Preferences::Delete("3D_SETTINGS_ALREADY_RESET_202510");
    Preferences::SetInt("anim3d_ballMaxSpeed0", 80);
    Preferences::SetInt("anim3d_quality_gravityAcc0", 7);
    Preferences::SetInt("anim3d_ballMaxSpeed3", 80);
    QualityDefines::SetAnimation3DInitialValues();
    EXPECT_EQ(QualityDefines::Animations3DSettings().ballMaxSpeed, 100);
    EXPECT_EQ(QualityDefines::Animations3DSettings().gravityAcc, 7);

    auto settings = QualityDefines::Animations3DSettings();
    settings.ballMaxSpeed = 90;
    settings.minFrameTime = 0.5f;
    QualityDefines::SaveAnimation3DSettings(settings);
    QualityDefines::SetAnimation3DInitialValues();
    EXPECT_EQ(QualityDefines::Animations3DSettings().ballMaxSpeed, 90);
    EXPECT_EQ(QualityDefines::Animations3DSettings().minFrameTime, 0.5f);

    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    EXPECT_EQ(QualityDefines::GetCurrentAnimation3DSettings().ballMaxSpeed, 80);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

} // namespace
