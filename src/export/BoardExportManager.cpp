#include "export/BoardExportManager.h"

#include "board/BoardView.h"
#include "board/FieldScale.h"
#include "engine/Camera.h"
#include "engine/SceneView.h"
#include "export/VideoOutput.h"
#include "project/BoardManager.h"
#include "project/PresetCameras.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QRegularExpression>

namespace {

struct Video
{
    std::unique_ptr<VideoOutput> output;
    Handle<Camera> camera;
};
std::optional<Video> s_Video;

/// The camera is free again.
void Close()
{
    if (s_Video->camera)
        s_Video->camera->SetTarget(nullptr);
    SceneView::ShowInstead(nullptr);
    s_Video.reset();
}

} // namespace

QString BoardExportManager::BestNameForFile(const QString& boardName)
{
    QString name = boardName.normalized(QString::NormalizationForm_D);
    name.removeIf([](QChar c) { return c.category() == QChar::Mark_NonSpacing; });
    name = name.normalized(QString::NormalizationForm_C);
    static const QRegularExpression blanks(QStringLiteral("\\s+"));
    name.replace(blanks, QStringLiteral("_"));
    name.replace(QLatin1Char('\\'), QLatin1Char('-')).replace(QLatin1Char('/'), QLatin1Char('-'));
    return FileManagerSettings::ReplaceInvalidFileNameChars(name, QString());
}

void BoardExportManager::ShowResult(bool isStored, const QString& success)
{
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::ok, isStored ? success : QuendaManager::GetOwnText(QStringLiteral("exportFailed")));
}

std::optional<float> BoardExportManager::GetExportVideoAspectRatio(bool vertical, const Preset* preset)
{
    const float field = FieldScale::isFieldScaleForNot43 ? 16.0f / 9.0f : 4.0f / 3.0f;
    const float usual = vertical ? 1.0f / field : BoardManager::IsCurrentCameraForPhotoThumb() ? 1.6f : field;
    if (!preset)
        return usual;
    const auto wanted = (vertical ? preset->portraitVideoResolution : preset->landscapeVideoResolution).ratio;
    if (!wanted)
        return PresetCameras::UsePredefinedCameras() ? std::optional(usual) : std::nullopt;
    if (*wanted != -1.0f)
        return wanted;
    const float least = BoardManager::m_CurrentBoardView->m_Camera.GetCurrentCameraMinimumAspectRatio();
    return vertical ? 1.0f / least : least;
}

bool BoardExportManager::ExportAnim_StartVideo(int width, int height, const QString& path, Camera& recordCamera)
{
    auto output = VideoOutput::Create(path, width, height, QualityDefines::GetVideoExportFPS());
    if (!output)
        return false;
    s_Video = {std::move(output), &recordCamera};
    recordCamera.SetAspect({}); // the video's
    recordCamera.SetTarget(std::make_shared<RenderTarget>(width, height, QualityDefines::GetExportAntiAlias()));
    SceneView::ShowInstead(recordCamera.Target());
    return true;
}

bool BoardExportManager::ExportAnim_AddCurrentFrame(qint64 timeInMs)
{
    Camera& camera = *s_Video->camera;
    camera.Render();
    if (s_Video->output->Add(*camera.Target()->Read(Picture::Format::RGB24), timeInMs))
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
