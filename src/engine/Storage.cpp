#include "engine/Storage.h"

#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QRegularExpression>
#include <QSaveFile>
#include <QStandardPaths>

#include <algorithm>
#include <filesystem>
#include <initializer_list>
#ifdef Q_OS_UNIX
#include <fcntl.h>
#include <unistd.h>
#endif

namespace {

QString Folder(const char* nameInHome, QStandardPaths::StandardLocation place, const QString& below = QString())
{
    const QString home = qEnvironmentVariable("VELDRIN_HOME");
    const QString path = home.isEmpty() ? QStandardPaths::writableLocation(place) + below
                                        : QDir(home).absoluteFilePath(QLatin1String(nameInHome));
    QDir().mkpath(path);
    return path;
}

std::filesystem::path NativePath(const QString& path)
{
    return QFileInfo(path).filesystemFilePath();
}

/// Has the bytes on the disk before a rename makes them count. Of a folder, the names.
void Flush(const QString& path)
{
#ifdef Q_OS_UNIX
    const int file = open(QFile::encodeName(path).constData(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return;
    fsync(file);
    close(file);
#else
    Q_UNUSED(path);
#endif
}

/// Until then, a stick that is pulled out has the old file only.
void FlushName(const QString& path)
{
    Flush(QFileInfo(path).canonicalPath());
}

bool Commit(QSaveFile& file)
{
    if (!file.commit())
        return false;
    FlushName(file.fileName());
    return true;
}

/// Files only: with a pipe, the program would wait for whoever writes into that.
bool Open(QFile& file)
{
    return QFileInfo(file).isFile() && file.open(QIODevice::ReadOnly);
}

} // namespace

QString Storage::DataFolder()
{
    return Folder("data", QStandardPaths::GenericDataLocation, QStringLiteral("/veldrin"));
}

QString Storage::CacheFolder()
{
    return Folder("cache", QStandardPaths::GenericCacheLocation, QStringLiteral("/veldrin"));
}

QString Storage::TemporaryFolder()
{
    // Not the system's own, which other users share.
    return Folder("cache/temporary", QStandardPaths::GenericCacheLocation, QStringLiteral("/veldrin/temporary"));
}

QString Storage::DocumentsFolder()
{
    return Folder("documents", QStandardPaths::DocumentsLocation);
}

QString Storage::PicturesFolder()
{
    return Folder("pictures", QStandardPaths::PicturesLocation);
}

QString Storage::VideosFolder()
{
    return Folder("videos", QStandardPaths::MoviesLocation);
}

QString Storage::Join(const QString& folder, const QString& name)
{
    return folder.isEmpty() || folder.endsWith(QLatin1Char('/')) ? folder + name : folder + QLatin1Char('/') + name;
}

bool Storage::IsNameCharacter(QChar c)
{
#ifdef Q_OS_WIN
    return c >= QLatin1Char(' ') && !QStringLiteral("\"<>|:*?\\/").contains(c);
#else
    return c != QChar::Null && c != QLatin1Char('/');
#endif
}

std::optional<QByteArray> Storage::Read(const QString& path)
{
    QFile file(path);
    if (!Open(file))
        return std::nullopt;
    QByteArray bytes = file.readAll();
    return file.error() == QFile::NoError ? std::optional(std::move(bytes)) : std::nullopt;
}

bool Storage::Write(const QString& path, const QByteArray& bytes, Readers readers)
{
    // Without the flush a full disk would go unnoticed, and an empty file take the place of the old one.
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly))
        return false;
    if (readers == Readers::OWNER)
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
    return file.write(bytes) == bytes.size() && file.flush() && Commit(file);
}

bool Storage::Replace(const QString& finished, const QString& target)
{
    Flush(finished);
    std::error_code error;
    std::filesystem::rename(NativePath(finished), NativePath(target), error);
    if (!error) {
        FlushName(target);
        return true;
    }
    if (!Copy(finished, target)) // another file system
        return false;
    QFile::remove(finished);
    return true;
}

bool Storage::Copy(const QString& from, const QString& to)
{
    QFile source(from);
    QSaveFile copy(to);
    if (!Open(source) || !copy.open(QIODevice::WriteOnly))
        return false;
    while (!source.atEnd()) {
        const QByteArray part = source.read(1 << 20);
        if (part.isEmpty() || copy.write(part) != part.size())
            return false;
    }
    if (!copy.flush())
        return false;
    copy.setFileTime(source.fileTime(QFile::FileModificationTime), QFile::FileModificationTime); // not all drives can
    return Commit(copy);
}

bool Storage::SetLastChange(const QString& path, const QDateTime& time)
{
    QFile file(path);
    return file.open(QIODevice::ReadWrite | QIODevice::ExistingOnly) &&
           file.setFileTime(time, QFile::FileModificationTime);
}

bool Storage::IsPassing(const QString& path)
{
    const QString whole = QDir::cleanPath(QFileInfo(path).absoluteFilePath()) + QLatin1Char('/');
    const auto innermost = [&whole](std::initializer_list<QString> folders) {
        qsizetype length = 0;
        for (const QString& folder : folders)
            if (!folder.isEmpty() && whole.startsWith(QDir::cleanPath(folder) + QLatin1Char('/')))
                length = std::max(length, QDir::cleanPath(folder).size());
        return length;
    };
    // What lies in the run-time folder goes when someone logs out, except for network drives and files from elsewhere
    // that are shown there.
    const QString running = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    static const QRegularExpression SHOWN(QStringLiteral("^/(gvfs|doc|kio-fuse-[^/]+)/"));
    if (whole.startsWith(running) && SHOWN.match(whole.mid(running.size())).hasMatch())
        return false;
    // Some systems keep temporary files in the home, and some homes are temporary themselves.
    const qsizetype home = innermost({QDir::homePath(), qEnvironmentVariable("VELDRIN_HOME")});
    if (innermost({QDir::tempPath(), QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation), running}) >
        home)
        return true;
    // As snaps and flatpaks see no one else's, theirs are in "Downloads/thunderbird.tmp", say, or "~/.var/app".
    static const QRegularExpression OF_SANDBOX(QStringLiteral("\\.tmp/|/\\.var/app/[^/]+/cache/"));
    return OF_SANDBOX.match(whole, home).hasMatch();
}

bool Storage::CanBeWritten(const QString& path)
{
    const QFileInfo file(path);
    const QFileInfo folder(file.absolutePath());
    return (!file.exists() || file.isWritable()) && (!folder.exists() || folder.isWritable());
}

QString Storage::FreePath(const QString& path)
{
    const qsizetype dot = path.lastIndexOf(QLatin1Char('.'));
    const qsizetype end = dot > path.lastIndexOf(QLatin1Char('/')) ? dot : path.size();
    QString free = path;
    for (int n = 1; QFileInfo::exists(free); ++n)
        free = path.left(end) + QStringLiteral("(%1)").arg(n) + path.mid(end);
    return free;
}

bool Storage::KeepUnreadable(const QString& path)
{
    const QString aside = FreePath(path + QStringLiteral(".unreadable"));
    if (!QFile::exists(path))
        return true;
    if (!Copy(path, aside))
        return QFile::rename(path, aside);
    QFile::setPermissions(aside, QFile::permissions(path));
    return true;
}

QStringList Storage::FilesBelow(const QString& folder, const QString& ending)
{
    QStringList files;
    QDirIterator entries(folder, QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
    while (entries.hasNext()) {
        const QString path = entries.next();
        if (path.endsWith(ending))
            files.append(path);
    }
    files.sort();
    return files;
}

bool Storage::DeleteTree(const QString& path)
{
    // With a "/" at its end a link would stand for its target.
    QString name = path;
    while (name.size() > 1 && name.endsWith(QLatin1Char('/')))
        name.chop(1);
    std::error_code error;
    std::filesystem::remove_all(NativePath(name), error);
    return !error;
}
