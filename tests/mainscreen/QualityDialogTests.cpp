#include "engine/Clock.h"
#include "engine/SceneView.h"
#include "export/ExportQualitySettings.h"
#include "mainscreen/dialogs/QualitySettingsDialog.h"
#include "mainscreen/dialogs/VDSettingsDialog.h"
#include "project/BoardSceneFixture.h"
#include "shell/QualityDefines.h"

#include <QVariant>

namespace {

class QualityDialogTests : public BoardSceneFixture
{
protected:
    QualityDialogTests()
    {
        QualityDefines::SetStartupQuality();
        DialogController::OpenVDSettingsDialog();
    }
    VDSettingsDialog* settings = DialogController::Get<VDSettingsDialog>();
    QualitySettingsDialog* quality = DialogController::Get<QualitySettingsDialog>();
    ExportQualitySettings* exports = DialogController::Get<ExportQualitySettings>();
};

TEST_F(QualityDialogTests, TakeOnlyFrameRatesThatMove)
{
    for (const auto& [written, rate] : {std::pair{"500", 120}, {"0", 30}, {"60", 60}, {"", 30}}) {
        settings->AdvancedButton();
        EXPECT_FALSE(settings->IsShown());
        quality->setProperty("targetFPS", written);
        quality->OkButtonClicked();
        EXPECT_TRUE(settings->IsShown());
        EXPECT_EQ(Clock::TargetFrameRate(), rate) << written;
    }
}

TEST_F(QualityDialogTests, ChangeNothingUnasked)
{
    const int samples = SceneView::Samples;
    settings->AdvancedButton();
    quality->OkButtonClicked();
    EXPECT_EQ(SceneView::Samples, samples);
    EXPECT_EQ(SceneView::Resolution, 1.0f);
    EXPECT_TRUE(QualityDefines::GetIncreasedInkTouch());

    auto values = QualityDefines::GetDefaultExportQuality();
    values.videoFps = 25; // none of the list
    QualityDefines::SaveExportQualitySettings(values);
    DialogController::OpenExportQualitySettingsDialog(settings);
    exports->setProperty("imageSize", "720");
    exports->setProperty("video3DSize", "900");
    exports->img360Combo->ComboItemClicked(2);
    exports->setProperty("jpegQuality", "7");
    exports->OkButtonClicked();
    EXPECT_EQ(QualityDefines::GetVideoExportFPS(), 25);
    EXPECT_EQ(QualityDefines::GetHeightForScreenShot(), 720);
    EXPECT_EQ(QualityDefines::GetHorizontalVideoExportSizeHeight3D(), 900);
    EXPECT_EQ(QualityDefines::GetHorizontalVideoExportSizeHeight(), 576);
    EXPECT_EQ(QualityDefines::GetImg360Size(), 2);
    EXPECT_EQ(QualityDefines::GetJPEGQuality(), 80);
}

TEST_F(QualityDialogTests, GoBackToTheDefaults)
{
    settings->AdvancedButton();
    quality->resCombo->ComboItemClicked(4);
    quality->antialisCombo->ComboItemClicked(0);
    quality->disableInkTouchToggle->OnPointerClick();
    quality->OkButtonClicked();
    EXPECT_EQ(SceneView::Resolution, 0.6f);
    EXPECT_EQ(SceneView::Samples, 1);
    EXPECT_FALSE(QualityDefines::GetIncreasedInkTouch());

    settings->AdvancedButton();
    EXPECT_EQ(quality->resCombo->SelectedItem(), 4);
    quality->ResetSettingsButton();
    quality->CancelButtonClicked();
    EXPECT_EQ(SceneView::Resolution, 1.0f);
    EXPECT_EQ(SceneView::Samples, 4);
    EXPECT_TRUE(QualityDefines::GetIncreasedInkTouch());
}

} // namespace
