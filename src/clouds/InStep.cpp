#include "clouds/InStep.h"

#include "engine/FileLock.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"

#include <QCryptographicHash>
#include <QDataStream>
#include <QDir>

namespace {

/// Names a file, and tells nobody whose it is.
QString Anonymous(const QString& text)
{
    return QString::fromLatin1(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha1).toHex());
}

// In the preferences, for each service
QString UserKey(const QString& service) // who is signed in
{
    return QStringLiteral("IN_STEP_USER_") + service;
}
QString LastUserKey(const QString& service)
{
    return QStringLiteral("IN_STEP_LAST_USER_") + service;
}
QString TurnKey(const QString& service) // how often someone came after another one
{
    return QStringLiteral("IN_STEP_TURN_") + service;
}

// There may be thousands of notes, and each transfer writes them: text would take too long.
constexpr qint32 FORMAT = 1;

QDataStream& operator<<(QDataStream& stream, const InStep::Note& note)
{
    return stream << note.here.size << note.here.changed << note.there.size << note.there.changed << note.id
                  << note.hash << note.tags << note.isForeign;
}

QDataStream& operator>>(QDataStream& stream, InStep::Note& note)
{
    return stream >> note.here.size >> note.here.changed >> note.there.size >> note.there.changed >> note.id >>
           note.hash >> note.tags >> note.isForeign;
}

} // namespace

void InStep::SignedIn(const QString& service, const QString& user)
{
    const QString now = Anonymous(service + QLatin1Char('\n') + user);
    if (user.isEmpty() || now == Preferences::String(UserKey(service)))
        return;
    const QString last = Preferences::String(LastUserKey(service));
    Preferences::SetString(UserKey(service), now);
    Preferences::SetString(LastUserKey(service), now);
    if (last.isEmpty() || last == now)
        return;
    Preferences::SetInt(TurnKey(service), Preferences::Int(TurnKey(service)) + 1);
    OfFolder(service, FileManagerSettings::GetApplicationProjectsPath()).Read(); // what comes later is theirs
}

void InStep::SignedOut(const QString& service)
{
    if (!IsUserKnown(service)) // so whoever comes next may be another one
        Preferences::SetString(LastUserKey(service), QStringLiteral("?"));
    Preferences::Delete(UserKey(service));
}

bool InStep::IsUserKnown(const QString& service)
{
    return Preferences::Has(UserKey(service));
}

InStep::InStep(const QString& service, const QString& place, std::function<std::vector<QString>()> listHere)
    : m_Path(FileManagerSettings::GetHiddenInternalDataPath() + QStringLiteral("InStep/") +
             Anonymous(QStringList{service, Preferences::String(UserKey(service)), place}.join(QLatin1Char('\n'))) +
             QStringLiteral(".notes")),
      m_Turn(Preferences::Int(TurnKey(service))), m_ListHere(std::move(listHere))
{
}

InStep InStep::OfFolder(const QString& service, const QString& folder)
{
    const QString path = QDir::cleanPath(folder);
    const auto list = [path] {
        std::vector<QString> keys;
        for (const QString& file : Storage::FilesBelow(path, FileManagerSettings::SAVE_FILE_EXT))
            keys.push_back(ProjectPaths::KeyOf(file.mid(path.size() + 1)));
        return keys;
    };
    // Some systems move all of the program's folders with each update.
    return {service, ProjectPaths::MakeRelativePath(FileManagerSettings::GetApplicationPath(), path), list};
}

/// What can't be read counts as never in step: then people decide.
InStep::Content InStep::ReadFile() const
{
    const QByteArray bytes = Storage::Read(m_Path).value_or(QByteArray());
    QDataStream stream(bytes);
    qint32 format = 0;
    Content content;
    stream >> format >> content.turn;
    while (format == FORMAT && !stream.atEnd()) {
        QString key;
        Note note;
        stream >> key >> note;
        if (stream.status() == QDataStream::Ok)
            content.notes.emplace_hint(content.notes.end(), key, std::move(note));
    }
    return content;
}

InStep::Notes InStep::Read() const
{
    const Content content = ReadFile();
    if (content.turn >= m_Turn)
        return content.notes;
    Write({});
    return ReadFile().notes;
}

void InStep::Write(const Changes& changes) const
{
    QDir().mkpath(QFileInfo(m_Path).path());
    FileLock lock(m_Path + QStringLiteral(".lock"));
    lock.Take();
    Content content = ReadFile();
    if (content.turn < m_Turn) { // someone else was here
        content.turn = m_Turn;
        for (const QString& key : m_ListHere())
            if (const auto [note, isNew] = content.notes.try_emplace(key); isNew)
                note->second.isForeign = true;
    }
    for (const auto& [key, note] : changes)
        if (note)
            content.notes[key] = *note;
        else
            content.notes.erase(key);
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << FORMAT << content.turn;
    for (const auto& [key, note] : content.notes)
        stream << key << note;
    if (!Storage::Write(m_Path, bytes))
        Log::Warning(QStringLiteral("What is in step could not be noted"));
}
