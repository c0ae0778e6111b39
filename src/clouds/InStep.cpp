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

// There may be thousands of notes, and each transfer writes them: text would take too long.
constexpr qint32 FORMAT = 2;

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

void InStep::Follow(const QString& from, const QString& to)
{
    const QString root = QDir::cleanPath(FileManagerSettings::GetApplicationProjectsPath());
    const auto keyOf = [&root](const QString& path) {
        return ProjectPaths::KeyOf(ProjectPaths::MakeRelativePath(root, QDir::cleanPath(path)));
    };
    const QString before = keyOf(from);
    const QString now = keyOf(to);
    for (const QString& path :
         Storage::FilesBelow(Storage::DataFolder() + QStringLiteral("/InStep"), QStringLiteral(".notes")))
        ChangeFile(path, [&](Content& content) {
            const auto isForeignAt = [](const auto& item, const QString& place) {
                return item.second.isForeign &&
                       (item.first == place || item.first.startsWith(place + QLatin1Char('/')));
            };
            const Notes old = content.notes;
            // What is made in its old place, or comes in that of another, is not the one that was marked there.
            std::erase_if(content.notes,
                          [&](const auto& item) { return isForeignAt(item, before) || isForeignAt(item, now); });
            for (const auto& item : old)
                if (isForeignAt(item, before))
                    content.notes[now + item.first.mid(before.size())] = item.second;
        });
}

InStep::InStep(const AccountRecord& account, const QString& place, std::function<Here()> listHere)
    : m_Turn(account.Turn()), m_ListHere(std::move(listHere))
{
    // On this device: another may share the projects folder, and what it has sent need not have come here yet.
    const QString name = Anonymous(QStringList{account.Service(), account.Owner(), place}.join(QLatin1Char('\n')));
    m_Path = Storage::DataFolder() + QStringLiteral("/InStep/") + name + QStringLiteral(".notes");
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
    if (format != FORMAT)
        return content;
    qint32 unsent = 0;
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
    if (content.turn >= m_Turn)
        return content.notes;
    Write({});
    return ReadFile(m_Path).notes;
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

void InStep::ChangeFile(const QString& path, const std::function<void(Content&)>& change)
{
    QDir().mkpath(QFileInfo(path).path());
    FileLock lock(path + QStringLiteral(".lock"));
    lock.Take(QDeadlineTimer(PATIENCE));
    Content content = ReadFile(path);
    change(content);
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << FORMAT << content.turn << qint32(content.unsent.size());
    for (const auto& [key, version] : content.unsent)
        stream << key << version;
    for (const auto& [key, note] : content.notes)
        stream << key << note;
    if (Storage::Read(path) != bytes && !Storage::Write(path, bytes))
        Log::Warning(QStringLiteral("What is in step could not be noted"));
}

void InStep::Change(const std::function<void(Content&)>& change) const
{
    ChangeFile(m_Path, [this, &change](Content& content) {
        if (content.turn < m_Turn)
            MarkForeign(content);
        content.turn = std::max(content.turn, m_Turn);
        change(content);
    });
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
