#include "clouds/InStep.h"

#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "repository/RepositoryUtils.h"
#include "shell/FileManagerSettings.h"

#include <QCryptographicHash>
#include <QDataStream>
#include <QDir>
#include <QLockFile>

namespace {

/// Names a file, and tells nobody whose it is.
QString Anonymous(const QString& text)
{
    return QString::fromLatin1(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha1).toHex());
}

QString TurnKey(const QString& service)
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

void InStep::SignedIn(const Account& account)
{
    const QString key = QStringLiteral("IN_STEP_USER_") + account.service;
    const QString last = Preferences::String(key);
    const QString now = Anonymous(account.service + QLatin1Char('\n') + account.user);
    if (account.user.isEmpty() || now == last)
        return;
    Preferences::SetString(key, now);
    if (last.isEmpty())
        return;
    Preferences::SetInt(TurnKey(account.service), Preferences::Int(TurnKey(account.service)) + 1);
    OfFolder(account, FileManagerSettings::GetApplicationProjectsPath()).Read(); // what comes later is theirs
}

InStep::InStep(const Account& account, const QString& place, std::function<std::vector<QString>()> listHere)
    : m_Path(FileManagerSettings::GetHiddenInternalDataPath() + QStringLiteral("InStep/") +
             Anonymous(QStringList{account.service, account.user, place}.join(QLatin1Char('\n'))) +
             QStringLiteral(".notes")),
      m_Turn(Preferences::Int(TurnKey(account.service))), m_ListHere(std::move(listHere))
{
}

InStep InStep::OfFolder(const Account& account, const QString& folder)
{
    const QString path = QDir::cleanPath(folder);
    const auto list = [path] {
        std::vector<QString> keys;
        for (const QString& file : Storage::FilesBelow(path, FileManagerSettings::SAVE_FILE_EXT))
            keys.push_back(RepositoryUtils::KeyOf(file.mid(path.size() + 1)));
        return keys;
    };
    // Some systems move all of the program's folders with each update.
    return {account, RepositoryUtils::MakeRelativePath(FileManagerSettings::GetApplicationPath(), path), list};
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
    QLockFile lock(m_Path + QStringLiteral(".lock"));
    lock.lock();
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
