#include "animation3d/AnimatedBoard3DManager.h"
#include "export/BoardExportManager.h"
#include "mainscreen/UIMaster.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/QualityDefines.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/Board3DManager.h"

/// Meanwhile there is nothing to see but the film and how far it is. Afterwards all is as before, however it went.
class AnimatedBoard3DManager::Filming
{
public:
    explicit Filming(AnimatedBoard3DManager& manager)
        : m_Manager(manager), m_FrameBefore(currentFrame),
          m_Activity(QuendaText::Activities::EXPORTING(), [&manager] { manager.m_Film.End(); })
    {
        isExportingVideo = true;
        UIMaster::HideForCapture();
    }
    ~Filming()
    {
        BoardExportManager::ExportAnim_GiveUp();
        if (isPlaying)
            m_Manager.StopAnimation();
        m_Manager.SetFrame(m_FrameBefore);
        UIMaster::ShowAfterCapture();
        isExportingVideo = false;
    }
    Filming(const Filming&) = delete;

    void ShowProgress(int done, int all) const { m_Activity.ShowProgress(std::min(done, all), all); }

private:
    AnimatedBoard3DManager& m_Manager;
    const int m_FrameBefore;
    const BoardExportManager::Running m_Running;
    const Activity m_Activity;
};

Task AnimatedBoard3DManager::RecordVideo(QString path)
{
    AnimatedBoard3DManager* const manager = instance();
    bool isWhole = false;
    manager->m_Film = manager->StartTask(manager->Film(std::move(path), isWhole));
    co_await manager->m_Film;
    if (isWhole)
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportAnimationShare"));
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, isWhole ? QuendaText::Export::VIDEO_SUCCESS_TEXT()
                                                                             : QuendaText::Export::VIDEO_FAILED_TEXT());
}

Task AnimatedBoard3DManager::Film(QString path, bool& isWhole)
{
    const Filming filming(*this);
    co_await Wait::NextFrame();
    if (Board3DManager::inEightBitMode)
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportVideo8b"));
    const QSize size = Board3DManager::PictureSize(QualityDefines::GetHorizontalVideoExportSizeHeight3D());
    if (!BoardExportManager::ExportAnim_StartVideo(size, path, Board3DManager::PictureCameras()))
        co_return;

    const int fps = QualityDefines::GetVideoExportFPS();
    const int all = int(PlayFrameInterval(0, numberOfFrames - 1) * float(fps)) + 2 * fps;
    int count = 0;
    bool isFine = true;
    const auto add = [&](bool isNew) {
        const qint64 time = qint64(count++) * 1000 / fps;
        isFine = isFine && (isNew ? BoardExportManager::ExportAnim_AddCurrentFrame(time)
                                  : BoardExportManager::ExportAnim_AddLastFrame(time));
    };
    co_await Wait::EndOfFrame(); // by now, what follows the players is there as well
    add(true);
    while (count < fps)
        add(false);
    while (isFine && isPlaying) {
        add(true);
        filming.ShowProgress(count, all);
        co_await Wait::EndOfFrame();
    }
    for (int i = 0; i < fps; ++i) // as the move ended: when nobody plays, they stand differently
        add(false);
    isWhole = isFine && BoardExportManager::ExportAnim_FinishVideoAndMoveToCameraRoll();
}
