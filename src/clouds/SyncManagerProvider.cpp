#include "clouds/SyncManagerProvider.h"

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
