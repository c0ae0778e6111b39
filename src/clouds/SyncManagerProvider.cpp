#include "clouds/SyncManagerProvider.h"

#include "board/Taxonomies.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "clouds/MergedTags.h"

#include <algorithm>
#include <set>

int SyncManagerProvider::Error::Status() const
{
    const int number = message.section(QLatin1Char(' '), 0, 0).toInt();
    return number >= 100 && number < 600 ? number : 0;
}

bool SyncManagerProvider::Error::IsFull() const
{
    // Each service has words of its own for it.
    static constexpr const char* WORDS[] = {"insufficient_space", "storage quota", "quotaLimitReached"};
    return Status() == 507 || std::ranges::any_of(WORDS, [this](const char* words) {
               return message.contains(QLatin1String(words), Qt::CaseInsensitive);
           });
}

Task SyncManagerProvider::Sync(SyncOperationFinished, QString, bool, QString)
{
    co_return;
}

Task SyncManagerProvider::GetGroupRemoteFiles(ListOperationFinished callback, QString)
{
    Tell(callback, 1, 0, MaybeError(), RemoteFiles());
    co_return;
}

Task SyncManagerProvider::FindOutUser()
{
    if (InStep::IsUserKnown(ServiceName()))
        co_return;
    const QString user = co_await GetUserId();
    InStep::SignedIn(ServiceName(), user);
}

TaskOf<QString> SyncManagerProvider::GetUserId()
{
    QString id;
    const UserInfoReceived received = [&id](bool, const std::optional<UserInfo>& user) {
        if (user)
            id = user->id;
    };
    co_await GetUserInfo(received);
    co_return id;
}

Task SyncManagerProvider::RefreshFileInfo(QString remotePathOrId, RefreshRemoteInfoFinished operationFinished,
                                          QString remoteDriveId)
{
    const bool isPath = remotePathOrId.startsWith(QLatin1Char('/'));
    const QString path = isPath ? remotePathOrId : QString();
    const QString id = isPath ? QString() : remotePathOrId;
    const FoundFile found = co_await FindFile(path, id, remoteDriveId);
    if (found.file)
        Tell(operationFinished, true, found.file->remoteModifiedDate, found.file->fileSize);
    else
        Tell(operationFinished, false, QDateTime(), qint64(-1));
}

Task SyncManagerProvider::ShareFileToMembers(QString, QString, std::vector<ShareDefinition>,
                                             ShareOperationFinished operationFinished, QString)
{
    Tell(operationFinished, true, QString(), QString(), MaybeError());
    co_return;
}

Task SyncManagerProvider::GetUserInfo(UserInfoReceived)
{
    co_return;
}

Task SyncManagerProvider::GetUserGroups(UserGroupsReceived callback)
{
    Tell(callback, MaybeError(), UserGroups());
    co_return;
}

QString SyncManagerProvider::TagsIn(const QString& localPath) const
{
    if (!SupportFiltersOnFiles())
        return {};
    const std::optional<ProjectHeaderData> header = FileOpenManager::ReadBoardDataFromFilePath(localPath);
    return header ? header->aggregatedTaxonomiesId : QString();
}

QString SyncManagerProvider::TagsFor(const QString& localPath, const QString& hereBefore, const QString& there) const
{
    if (!SupportFiltersOnFiles())
        return {};
    using TagSet = std::set<std::pair<QString, int>>;
    const auto read = [](const QString& text) {
        TagSet tags;
        for (const auto& [source, ids] : FileOpenManager::ParseAggregatedTaxonomiesString(text))
            for (const int id : ids)
                tags.emplace(source, id);
        return tags;
    };
    const TagSet known = read(there);
    const TagSet merged = MergedTags(read(hereBefore), read(TagsIn(localPath)), known);
    if (merged == known)
        return {};
    Taxonomies tags;
    for (const auto& [source, id] : merged)
        tags[source].push_back(id);
    return merged.empty() ? QString("") : FileSaveManager::GetTaxonomiesForProviderString(tags);
}
