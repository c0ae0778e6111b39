#pragma once

#include "repository/SyncEntry.h"

#include <QString>
#include <QUrl>

class IRepositoryProvider;

/// What servers say of themselves and people go by, and where their projects lie here.
class RepositoryUtils
{
public:
    /// On one short line, without signs that can't be seen.
    static QString ShownName(const QString& name);
    /// "club.example:3000": no user before it, and no letters that only look like those of another.
    static QString ShownHost(const QUrl& address);

    /// Where the copy of a project on this device lies, or would: null for teams, which have no file, and for whoever
    /// is not signed in.
    static QString GetLocalPathForProjectDownload(IRepositoryProvider& provider, const SyncEntry& entry);
    /// As it is now, whether or not it belongs to this entry; of squads, only the one that does.
    static std::optional<SyncEntry::FileEntry> FindHere(IRepositoryProvider& provider, const SyncEntry& entry);
    /// Another window may have saved, made or deleted it since it was listed. True when it has: the entry knows now.
    static bool HasChangedHere(IRepositoryProvider& provider, SyncEntry& entry);
};
