#include "clouds/SyncManagerProvider.h"

#include "board/files/FileOpenManager.h"

#include <algorithm>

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

QString SyncManagerProvider::TagsFor(const QString& localPath, bool hadTags) const
{
    const QString tags = TagsIn(localPath);
    return !tags.isEmpty() ? tags : hadTags ? QString("") : QString();
}
