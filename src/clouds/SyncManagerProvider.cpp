#include "clouds/SyncManagerProvider.h"

Task SyncManagerProvider::Sync(SyncOperationFinished, QString, bool, QString)
{
    co_return;
}

Task SyncManagerProvider::GetGroupRemoteFiles(ListOperationFinished callback, QString)
{
    Tell(callback, 1, 0, MaybeError(), RemoteFiles());
    co_return;
}

Task SyncManagerProvider::FindOutAccount()
{
    co_return;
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

Task SyncManagerProvider::SetRemoteModifiedDate(QString, QString, QDateTime)
{
    co_return;
}
