#include "clouds/InStep.h"

#include "engine/FileLock.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "shell/AccountRecord.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"

#include <QCryptographicHash>
#include <QDataStream>
#include <QDir>

#include <algorithm>

namespace {

constexpr int PATIENCE = 2000; // milliseconds

/// Names a file, and tells nobody whose it is.
QString Anonymous(const QString& text)
{
    return QString::fromLatin1(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha1).toHex());
}

/// It stays on this device: another may share the projects folder, and what it has sent need not have come here yet.
QString NotesFolder()
{
    const QString folder = Storage::DataFolder() + QStringLiteral("/InStep/");
    if (QFileInfo::exists(folder))
        return folder;
    // Older versions have it where devices share it.
    FileLock lock(Storage::DataFolder() + QStringLiteral("/InStep.lock"));
    lock.Take(QDeadlineTimer(PATIENCE));
    if (QFileInfo::exists(folder))
        return folder;
    const QString before = FileManagerSettings::GetHiddenInternalDataPath() + QStringLiteral("InStep/");
    const QString copy = Storage::DataFolder() + QStringLiteral("/InStep.new/");
    const auto take = [&](const QString& name) { return Storage::Copy(before + name, copy + name); };
    if (QDir().mkpath(copy) &&
        std::ranges::all_of(QDir(before).entryList({QStringLiteral("*.notes")}, QDir::Files), take) &&
        QDir().rename(copy, folder))
        return folder;
    // Another window was faster, or there is no room yet: without its notes, what was deleted would come back.
    return QFileInfo::exists(folder) ? folder : before;
}

// There may be thousands of notes, and each transfer writes them: text would take too long.
constexpr qint32 FORMAT = 2;
constexpr qint32 FORMAT_WITHOUT_UNSENT = 1;

QDataStream& operator<<(QDataStream& stream, const InStep::Version& version)
{
    return stream << version.size << version.changed;
}

QDataStream& operator>>(QDataStream& stream, InStep::Version& version)
{
    return stream >> version.size >> version.changed;
}

QDataStream& operator<<(QDataStream& stream, const InStep::Note& note)
{
    return stream << note.here << note.there << note.id << note.hash << note.tags << note.isForeign;
}

QDataStream& operator>>(QDataStream& stream, InStep::Note& note)
{
    return stream >> note.here >> note.there >> note.id >> note.hash >> note.tags >> note.isForeign;
}

} // namespace

// ---- Whose notes they are

void InStep::Begin(const AccountRecord& account)
{
    OfFolder(account, FileManagerSettings::GetApplicationProjectsPath()).Read();
}

void InStep::End(const AccountRecord& account)
{
    OfFolder(account, FileManagerSettings::GetApplicationProjectsPath()).End();
    Ending(account);
}

InStep::InStep(const AccountRecord& account, const QString& place, std::function<Here()> listHere)
    : m_Turn(account.Turn()), m_ListHere(std::move(listHere))
{
    const auto path = [&, folder = NotesFolder()](const QString& owner) {
        return folder + Anonymous(QStringList{account.Service(), owner, place}.join(QLatin1Char('\n'))) +
               QStringLiteral(".notes");
    };
    m_Path = path(account.Owner());
    if (const std::optional<QString> before = account.OwnerBefore())
        m_PathBefore = path(*before);
}

InStep InStep::OfFolder(const AccountRecord& account, const QString& folder)
{
    const QString path = QDir::cleanPath(folder);
    const auto list = [path] {
        Here here;
        for (const QString& place : Storage::FilesBelow(path, FileManagerSettings::SAVE_FILE_EXT)) {
            const QFileInfo file(place);
            here[ProjectPaths::KeyOf(place.mid(path.size() + 1))] = {file.size(), file.lastModified()};
        }
        return here;
    };
    // Some systems move all of the program's folders with each update.
    return {account, ProjectPaths::MakeRelativePath(FileManagerSettings::GetApplicationPath(), path), list};
}

// ---- The file

/// What can't be read counts as never in step: then people decide.
InStep::Content InStep::ReadFile(const QString& path)
{
    const QByteArray bytes = Storage::Read(path).value_or(QByteArray());
    QDataStream stream(bytes);
    qint32 format = 0;
    Content content;
    stream >> format >> content.turn;
    if (format != FORMAT && format != FORMAT_WITHOUT_UNSENT)
        return content;
    qint32 unsent = 0;
    if (format == FORMAT)
        stream >> unsent;
    while (!stream.atEnd() && stream.status() == QDataStream::Ok) {
        QString key;
        stream >> key;
        if (unsent-- > 0)
            stream >> content.unsent[key];
        else
            stream >> content.notes[key];
        if (stream.status() != QDataStream::Ok) // half of it
            content.notes.erase(key);
    }
    return content;
}

InStep::Notes InStep::Read() const
{
    const Content content = ReadFile(m_Path);
    if (content.turn >= m_Turn && !QFileInfo::exists(m_PathBefore))
        return content.notes;
    Write({});
    return ReadFile(m_Path).notes;
}

/// The newer ones hold.
void InStep::TakeNotesFromBefore(Content& content) const
{
    const QFileInfo before(m_PathBefore);
    if (!before.exists() || (QFileInfo::exists(m_Path) && before.lastModified() < QFileInfo(m_Path).lastModified()))
        return;
    const Content his = ReadFile(m_PathBefore);
    content.turn = std::max(content.turn, his.turn);
    for (const auto& [key, note] : his.notes)
        if (!note.isForeign)
            content.notes[key] = note;
        else
            content.notes.try_emplace(key, note);
}

/// Someone else was here. What he has left as it was when this account's sign-in ended is its own, though.
void InStep::MarkForeign(Content& content) const
{
    for (const auto& [key, version] : m_ListHere()) {
        const auto note = content.notes.find(key);
        const auto own = content.unsent.find(key);
        const bool isInStep = note != content.notes.end() && !note->second.isForeign && note->second.here == version;
        if (isInStep || (own != content.unsent.end() && own->second == version))
            continue;
        Note& foreign = content.notes[key];
        foreign = {};
        foreign.isForeign = true;
    }
    content.unsent.clear();
}

void InStep::Change(const std::function<void(Content&)>& change) const
{
    QDir().mkpath(QFileInfo(m_Path).path());
    FileLock lock(m_Path + QStringLiteral(".lock"));
    lock.Take(QDeadlineTimer(PATIENCE));
    Content content = ReadFile(m_Path);
    TakeNotesFromBefore(content);
    if (content.turn < m_Turn)
        MarkForeign(content);
    content.turn = std::max(content.turn, m_Turn);
    change(content);
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << FORMAT << content.turn << qint32(content.unsent.size());
    for (const auto& [key, version] : content.unsent)
        stream << key << version;
    for (const auto& [key, note] : content.notes)
        stream << key << note;
    if (!Storage::Write(m_Path, bytes))
        Log::Warning(QStringLiteral("What is in step could not be noted"));
    else if (!m_PathBefore.isEmpty())
        QFile::remove(m_PathBefore);
}

void InStep::Write(const Changes& changes) const
{
    Change([&changes](Content& content) {
        for (const auto& [key, note] : changes)
            if (note)
                content.notes[key] = *note;
            else
                content.notes.erase(key);
    });
}

void InStep::End() const
{
    Change([this](Content& content) {
        content.unsent.clear();
        for (const auto& [key, version] : m_ListHere())
            if (const auto note = content.notes.find(key);
                note == content.notes.end() || (!note->second.isForeign && note->second.here != version))
                content.unsent[key] = version;
    });
}
