#include "export/BoardExportManager.h"

#include "board/BoardView.h"
#include "board/FieldScale.h"
#include "engine/Camera.h"
#include "engine/Storage.h"
#include "project/BoardManager.h"
#include "project/PresetCameras.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QFile>
#include <QRegularExpression>

namespace {

struct Video
{
    QString folder;
    QStringList files;
    Handle<Camera> camera;
};
std::optional<Video> s_Video;

/// The camera is free again.
void Close()
{
    if (s_Video->camera)
        s_Video->camera->SetTarget(nullptr);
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

bool BoardExportManager::ExportAnim_StartVideo(int width, int height, const QString& path,
                                               const QString& nameWithoutExt, Camera& recordCamera)
{
    const QString folder =
        path.isEmpty() ? Storage::FreePath(FileManagerSettings::GetApplicationExportPath() + nameWithoutExt) : path;
    if (!QDir().mkpath(folder))
        return false;
    s_Video = {folder, {}, &recordCamera};
    recordCamera.SetAspect({}); // the video's
    recordCamera.SetTarget(std::make_shared<RenderTarget>(width, height, QualityDefines::GetExportAntiAlias()));
    return true;
}

bool BoardExportManager::ExportAnim_AddCurrentFrame(qint64 timeInMs)
{
    Camera& camera = *s_Video->camera;
    camera.Render();
    const QString file = Storage::Join(s_Video->folder, QString::number(timeInMs) + QStringLiteral(".png"));
    if (Storage::Write(file, camera.Target()->Read(Picture::Format::RGB24)->ToPng())) {
        s_Video->files += file;
        return true;
    }
    for (const QString& written : s_Video->files)
        QFile::remove(written);
    QDir().rmdir(s_Video->folder); // unless something else lies there
    Close();
    return false;
}

void BoardExportManager::ExportAnim_FinishVideoAndMoveToCameraRoll()
{
    Close();
}
