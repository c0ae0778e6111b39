#include "export/VideoOutput.h"

#include "engine/Log.h"
#include "engine/Picture.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "video/VideoEncoder.h"

#include <QDir>
#include <QFileInfo>

#include <dlfcn.h>
#include <future>

namespace {

/// The module stays loaded from the first video on.
decltype(&CreateVideoEncoder) FindEncoder()
{
    static const auto found = [] {
        void* module = dlopen("libveldrin_video.so", RTLD_NOW | RTLD_LOCAL);
        if (!module)
            Log::Error(QStringLiteral("No videos: %1").arg(QString::fromLocal8Bit(dlerror())));
        return module ? reinterpret_cast<decltype(&CreateVideoEncoder)>(dlsym(module, "CreateVideoEncoder")) : nullptr;
    }();
    return found;
}

/// Is made among the temporary files, and takes its place when it is whole.
class VideoFile : public VideoOutput
{
public:
    VideoFile(QString path, int width, int height, int picturesPerSecond)
        : m_Path(std::move(path)), m_Unfinished(FileManagerSettings::GetTempFilePath(QStringLiteral(".mp4")))
    {
        const QFileInfo folder(QFileInfo(m_Path).path());
        if (!folder.isDir() || !folder.isWritable()) // better said now than when the whole video is made
            return;
        if (const auto create = FindEncoder())
            m_Encoder.reset(create(m_Unfinished.toUtf8().constData(), width, height, picturesPerSecond));
    }
    ~VideoFile() override
    {
        HasEncoded();
        m_Encoder.reset();
        QFile::remove(m_Unfinished);
    }
    bool IsOpen() const { return m_Encoder != nullptr; }

    bool Add(std::shared_ptr<const Picture> picture, qint64 timeInMs) override
    {
        if (!HasEncoded())
            return false;
        m_Encoding = std::async(std::launch::async, [this, picture = std::move(picture), timeInMs] {
            return m_Encoder->Add(picture->Bytes().data(), timeInMs);
        });
        return true;
    }
    bool Finish() override { return HasEncoded() && m_Encoder->Finish() && Storage::Replace(m_Unfinished, m_Path); }

private:
    /// Waits for the last picture.
    bool HasEncoded() { return !m_Encoding.valid() || m_Encoding.get(); }

    QString m_Path;
    QString m_Unfinished;
    std::unique_ptr<VideoEncoder> m_Encoder;
    std::future<bool> m_Encoding; ///< of the last picture, beside the drawing of the next one
};

class PictureFolder : public VideoOutput
{
public:
    explicit PictureFolder(QString path) : m_Path(std::move(path)) {}
    ~PictureFolder() override
    {
        if (m_IsFinished)
            return;
        for (const QString& written : m_Files)
            QFile::remove(written);
        QDir().rmdir(m_Path); // unless something else lies there
    }

    bool Add(std::shared_ptr<const Picture> picture, qint64 timeInMs) override
    {
        m_Files += Storage::Join(m_Path, QString::number(timeInMs) + QStringLiteral(".png"));
        return Storage::Write(m_Files.back(), picture->ToPng());
    }
    bool Finish() override { return m_IsFinished = true; }

private:
    QString m_Path;
    QStringList m_Files;
    bool m_IsFinished = false;
};

} // namespace

std::unique_ptr<VideoOutput> VideoOutput::Create(const QString& path, int width, int height, int picturesPerSecond)
{
    if (path.endsWith(QStringLiteral(".mp4"), Qt::CaseInsensitive)) {
        auto file = std::make_unique<VideoFile>(path, width, height, picturesPerSecond);
        return file->IsOpen() ? std::move(file) : nullptr;
    }
    return QDir().mkpath(path) ? std::make_unique<PictureFolder>(path) : nullptr;
}
