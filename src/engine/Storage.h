#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QString>
#include <QStringList>

#include <optional>

/// The program's folders, and files that are whole at any moment. Paths are compared as text elsewhere, so nothing here
/// tidies them: "a//b" stays "a//b".
namespace Storage {

// Made when missing, without a "/" at the end. All below VELDRIN_HOME when that is set.
QString DataFolder();
QString CacheFolder();
QString TemporaryFolder();
QString DocumentsFolder();
QString PicturesFolder();
QString VideosFolder();

/// Puts a "/" between them unless the folder ends in one.
QString Join(const QString& folder, const QString& name);
/// Whether the file system takes this character in a name.
bool IsNameCharacter(QChar c);

std::optional<QByteArray> Read(const QString& path);
enum class Readers
{
    AS_BEFORE, ///< a new file: whoever the system lets
    OWNER      ///< for what holds secrets
};
/// Writes beside the target and puts the file in place by one rename. Whatever happens, the target holds all of the
/// old bytes or all of the new ones; once this returns true, the new ones.
bool Write(const QString& path, const QByteArray& bytes, Readers readers = Readers::AS_BEFORE);
/// Moves a finished file over the target, also from another file system, as safely as Write does. When it fails, both
/// files are as they were.
bool Replace(const QString& finished, const QString& target);
/// Keeps the time of the last change, if the place allows that.
bool Copy(const QString& from, const QString& to);
bool SetLastChange(const QString& path, const QDateTime& time);

/// "a.pej2", or "a(1).pej2" when that exists.
QString FreePath(const QString& path);
/// Keeps a file that was not understood before another takes its place: "a.xml.unreadable", or the next free name. True
/// when there is none.
bool KeepUnreadable(const QString& path);

/// All files in a folder and its subfolders whose names end so, hidden ones too; links to folders are not followed.
QStringList FilesBelow(const QString& folder, const QString& ending = QString());
/// The place is cleaned up without a word: what mail programs and browsers open at once lies there.
bool IsPassing(const QString& path);
/// As far as the disk can be asked: true for what is missing.
bool CanBeWritten(const QString& path);
/// A file, or a folder with all it holds. Of a link only the link itself goes.
bool DeleteTree(const QString& path);

} // namespace Storage
