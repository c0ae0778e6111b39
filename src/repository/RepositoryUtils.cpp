#include "repository/RepositoryUtils.h"

#include "engine/Storage.h"
#include "repository/IRepositoryProvider.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"

#include <algorithm>

QString RepositoryUtils::ShownName(const QString& name)
{
    constexpr int LONGEST = 40;
    QString shown;
    for (const QChar c : name)
        if (c.isSpace())
            shown += QLatin1Char(' ');
        else if (c.category() != QChar::Other_Control && c.category() != QChar::Other_Format)
            shown += c;
    shown = shown.simplified();
    return shown.size() > LONGEST ? shown.left(LONGEST - 1).trimmed() + QChar(0x2026) : shown;
}

QString RepositoryUtils::ShownHost(const QUrl& address)
{
    const QString host = address.host();
    const bool isLatin = std::ranges::all_of(host, [](QChar c) { return c.script() <= QChar::Script_Latin; });
    return (isLatin ? host : address.host(QUrl::FullyEncoded)) +
           (address.port() < 0 ? QString() : QStringLiteral(":%1").arg(address.port()));
}

QString RepositoryUtils::GetLocalPathForProjectDownload(IRepositoryProvider& provider, const SyncEntry& entry)
{
    if (entry.IsTeam())
        return {};
    if (!entry.isMine)
        return ProjectPaths::IsSafeName(entry.projectId)
                   ? Storage::Join(provider.GetSharedProjectsFilePath(),
                                   entry.projectId + FileManagerSettings::SAVE_FILE_EXT)
                   : QString();
    if (entry.localCopy && !entry.localCopy->fullLocalPath.isEmpty())
        return entry.localCopy->fullLocalPath; // its capitals may differ from those on the server
    const QString folder = provider.GetUserLocalFileSyncPath();
    return folder.isEmpty() || !ProjectPaths::IsSafePath(entry.fullRelativePath)
               ? QString()
               : ProjectPaths::MakeFullLocalPath(folder, entry.fullRelativePath);
}
