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

Task SyncManagerProvider::RefreshFileInfo(QString, RefreshRemoteInfoFinished operationFinished, QString)
{
    Tell(operationFinished, false, QDateTime(), qint64(-1));
    co_return;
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
