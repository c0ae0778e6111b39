#include "clouds/InStep.h"

#include "engine/JsonRecord.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "repository/RepositoryUtils.h"
#include "shell/FileManagerSettings.h"

#include <QCryptographicHash>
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

} // namespace

QString InStep::KeyOf(const QString& path)
{
    const QString key = path.normalized(QString::NormalizationForm_C).toLower();
    return key.startsWith(QLatin1Char('/')) ? key.mid(1) : key;
}

void InStep::SignedIn(const QString& service, const QString& user)
{
    const QString key = QStringLiteral("IN_STEP_USER_") + service;
    const QString last = Preferences::String(key);
    const QString now = Anonymous(service + QLatin1Char('\n') + user);
    if (user.isEmpty() || now == last)
        return;
    Preferences::SetString(key, now);
    if (last.isEmpty())
        return;
    Preferences::SetInt(TurnKey(service), Preferences::Int(TurnKey(service)) + 1);
    OfFolder(service, user, FileManagerSettings::GetApplicationProjectsPath()).Read(); // what comes later is theirs
}

InStep::InStep(const QString& service, const QString& user, const QString& place,
               std::function<std::vector<QString>()> listHere)
    : m_Path(FileManagerSettings::GetHiddenInternalDataPath() + QStringLiteral("InStep/") +
             Anonymous(QStringList{service, user, place}.join(QLatin1Char('\n'))) + QStringLiteral(".json")),
      m_Turn(Preferences::Int(TurnKey(service))), m_ListHere(std::move(listHere))
{
}

InStep InStep::OfFolder(const QString& service, const QString& user, const QString& folder)
{
    const QString path = QDir::cleanPath(folder);
    const auto list = [path] {
        std::vector<QString> keys;
        for (const QString& file : Storage::FilesBelow(path, FileManagerSettings::SAVE_FILE_EXT))
            keys.push_back(KeyOf(file.mid(path.size())));
        return keys;
    };
    // Some systems move all of the program's folders with each update.
    return {service, user, RepositoryUtils::MakeRelativePath(FileManagerSettings::GetApplicationPath(), path), list};
}

InStep::Content InStep::ReadFile() const
{
    const std::optional<QByteArray> text = Storage::Read(m_Path);
    return text ? JsonRecord::Parse<Content>(*text).value_or(Content()) : Content();
}

InStep::Notes InStep::Read() const
{
    if (m_Path.isEmpty())
        return {};
    const Content content = ReadFile();
    if (content.turn >= m_Turn)
        return content.notes;
    Write({});
    return ReadFile().notes;
}

void InStep::Write(const Changes& changes) const
{
    if (m_Path.isEmpty())
        return;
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
    if (!Storage::Write(m_Path, WriteJson(JsonRecord::Write(content))))
        Log::Warning(QStringLiteral("What is in step could not be noted"));
}
