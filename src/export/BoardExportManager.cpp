/*
 * Records what cameras see as one video, and holds what the other exports share: file names, the
 * result dialog and the end of a Running. s_Video carries the one recording. Starting it creates
 * the output and the target and sets the capture rate; each new frame is drawn into the target,
 * read back and handed to the output. Finishing, a failed add and giving up all end in Close().
 * The add and finish calls use s_Video unchecked, so they may only follow a start that returned
 * true, and not a failed add.
 */
#include "export/BoardExportManager.h"

#include "board/BoardView.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/SceneView.h"
#include "export/VideoOutput.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/CameraUtils.h"
#include "scene2d/cameras/PresetCameras.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QRegularExpression>

namespace {

struct Video
{
    std::unique_ptr<VideoOutput> output;
    std::vector<Handle<Camera>> cameras;
    std::shared_ptr<RenderTarget> target;
    std::shared_ptr<const Picture> picture; ///< the last one
};
std::optional<Video> s_Video;

// Undoes what the start has set for the whole program. It also destroys the output, so Finish()
// has to come first.
void Close()
{
    Clock::SetCaptureRate(0);
    SceneView::ShowInstead(nullptr);
    s_Video.reset();
}

/// Of the same shape, and no larger than what shows videos can take. Both sides are even, as videos want it.
QSize PlayableSize(QSize size)
{
    constexpr int SHORT = QualityDefines::LARGEST_VIDEO;
    constexpr int LONG = SHORT * 16 / 9;
    const QSize most =
        BoardExportManager::DrawableSize(size.width() < size.height() ? QSize(SHORT, LONG) : QSize(LONG, SHORT));
    if (size.width() > most.width() || size.height() > most.height())
        size.scale(most, Qt::KeepAspectRatio);
    // Halving in whole numbers rounds odd sides down, 1279 to 1278, which stays within the limit.
    // The 2 keeps a very thin shape from ending at 0.
    return {std::max(size.width() / 2 * 2, 2), std::max(size.height() / 2 * 2, 2)};
}

} // namespace

QString BoardExportManager::BestNameForFile(const QString& boardName)
{
    // Form D splits "í" into "i" and a separate mark, which the expression can then take away.
    // Form C puts together again what is left, such as marks after letters that are not Latin.
    QString name = boardName.normalized(QString::NormalizationForm_D);
    static const QRegularExpression accents(QStringLiteral("(?<=[A-Za-z])\\p{Mn}+")); // other scripts spell with these
    name = name.remove(accents).normalized(QString::NormalizationForm_C);
    static const QRegularExpression blanks(QStringLiteral("\\s+"));
    name.replace(blanks, QStringLiteral("_"));
    name.replace(QLatin1Char('\\'), QLatin1Char('-')).replace(QLatin1Char('/'), QLatin1Char('-'));
    return FileManagerSettings::ReplaceInvalidFileNameChars(name, QString());
}

BoardExportManager::Running::~Running()
{
    --s_Running;
    // More errors in flight than at the start mean that one of them is destroying this object.
    // Comparing the counts, not just asking for any error, keeps this right for a Running made
    // while another error was already under way.
    if (m_IsQuiet || std::uncaught_exceptions() == m_ErrorsBefore)
        return;
    // An error that left a destructor during unwinding would end the program.
    try {
        DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("exportTooLarge")));
    } catch (const std::exception&) { // there is not even room for that
    }
}

void BoardExportManager::ShowResult(bool isStored, const QString& success)
{
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::ok, isStored ? success : QuendaManager::GetOwnText(QStringLiteral("exportFailed")));
}

float BoardExportManager::UprightWindowShape()
{
    const Rect seen = CameraUtils::SeenInWindow(*BoardCameras::mainCamera());
    return std::min(seen.width / seen.height, seen.height / seen.width);
}

std::optional<float> BoardExportManager::GetExportVideoAspectRatio(bool vertical, const Preset* preset)
{
    const float field = FieldScale::isFieldScaleForNot43 ? 16.0f / 9.0f : 4.0f / 3.0f;
    const float usual = vertical ? 1.0f / field : BoardCameras::IsCurrentCameraForPhotoThumb() ? 1.6f : field;
    if (!preset)
        return usual;
    const auto wanted = (vertical ? preset->portraitVideoResolution : preset->landscapeVideoResolution).ratio;
    if (!wanted)
        return PresetCameras::UsePredefinedCameras() ? std::optional(usual)
               : vertical                            ? std::optional(UprightWindowShape())
                                                     : std::nullopt;
    // -1 stands for the least shape the current camera allows, turned over for upright videos:
    // 1.25 becomes 0.8.
    if (*wanted != -1.0f)
        return wanted;
    const float least = OpenProject::m_CurrentBoardView->m_Camera.GetCurrentCameraMinimumAspectRatio();
    return vertical ? 1.0f / least : least;
}

bool BoardExportManager::ExportAnim_StartVideo(QSize wanted, const QString& path,
                                               const std::vector<Camera*>& recordCameras)
{
    const QSize size = PlayableSize(wanted);
    const int fps = QualityDefines::GetVideoExportFPS();
    auto output = VideoOutput::Create(path, size.width(), size.height(), fps);
    // Nothing outside has been changed up to here, so a failure needs no Close().
    if (!output)
        return false;
    const auto target =
        std::make_shared<RenderTarget>(size.width(), size.height(), QualityDefines::GetExportAntiAlias());
    s_Video = {std::move(output), {recordCameras.begin(), recordCameras.end()}, target, nullptr};
    SceneView::ShowInstead(target);
    Clock::SetCaptureRate(float(fps));
    return true;
}

bool BoardExportManager::ExportAnim_AddCurrentFrame(qint64 timeInMs)
{
    std::vector<Camera*> cameras(s_Video->cameras.begin(), s_Video->cameras.end());
    std::erase(cameras, nullptr);
    DrawPicture(cameras, s_Video->target);
    // Kept so that ExportAnim_AddLastFrame() can add it again without drawing; before the first
    // frame there is none.
    s_Video->picture = s_Video->target->Read(Picture::Format::RGB24);
    return ExportAnim_AddLastFrame(timeInMs);
}

bool BoardExportManager::ExportAnim_AddLastFrame(qint64 timeInMs)
{
    if (s_Video->output->Add(s_Video->picture, timeInMs))
        return true;
    Close();
    return false;
}

bool BoardExportManager::ExportAnim_FinishVideoAndMoveToCameraRoll()
{
    const bool isWhole = s_Video->output->Finish();
    Close();
    return isWhole;
}

void BoardExportManager::ExportAnim_GiveUp()
{
    if (s_Video)
        Close();
}
