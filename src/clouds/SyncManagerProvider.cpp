#include "clouds/SyncManagerProvider.h"

#include "board/Taxonomies.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "clouds/MergedTags.h"
#include "engine/WebRequest.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>
#include <set>

int SyncManagerProvider::Error::Status() const
{
    const int number = message.section(QLatin1Char(' '), 0, 0).toInt();
    return number >= 100 && number < 600 ? number : 0;
}

std::optional<ServerAnswer> SyncManagerProvider::Error::Answer() const
{
    // Each service has words of its own, some of them under a status that may mean anything.
    static constexpr std::pair<const char*, ServerAnswer> WORDS[] = {{"insufficient_space", ServerAnswer::NO_ROOM},
                                                                     {"storage quota", ServerAnswer::NO_ROOM},
                                                                     {"quotaLimitReached", ServerAnswer::NO_ROOM},
                                                                     {"rate limit exceeded", ServerAnswer::TOO_OFTEN},
                                                                     {"not_found", ServerAnswer::GONE},
                                                                     {"itemNotFound", ServerAnswer::GONE},
                                                                     {"too_many_write", ServerAnswer::IN_USE}};
    for (const auto& [words, answer] : WORDS)
        if (message.contains(QLatin1String(words), Qt::CaseInsensitive))
            return answer;
    const bool isExplained = message.contains(QLatin1String(" -- "));
    return Status() == 409 && isExplained ? std::nullopt : ServerAnswerOf(Status());
}

bool SyncManagerProvider::Error::IsOffline() const
{
    return (type == ERROR_TYPE::NETWORK_ERROR || type == ERROR_TYPE::UNKNOWN) && Status() == 0 && !Answer() &&
           Local() == ERROR_TYPE::UNKNOWN;
}

SyncManagerProvider::Error::ERROR_TYPE SyncManagerProvider::Error::Local() const
{
    const auto is = [this](ERROR_TYPE local, const char* words) {
        return type == local || message.contains(QLatin1String(words));
    };
    return is(ERROR_TYPE::FAILED_TO_READ_LOCAL, WebRequest::NOT_READ)     ? ERROR_TYPE::FAILED_TO_READ_LOCAL
           : is(ERROR_TYPE::FAILED_TO_WRITE_LOCAL, WebRequest::NOT_SAVED) ? ERROR_TYPE::FAILED_TO_WRITE_LOCAL
                                                                          : ERROR_TYPE::UNKNOWN;
}

QString SyncManagerProvider::Error::Text() const
{
    using Texts = QuendaText::RepositoryErrors;
    if (const std::optional<ServerAnswer> answer = Answer())
        return TextOf(*answer);
    return Local() == ERROR_TYPE::FAILED_TO_READ_LOCAL    ? Texts::FAILED_TO_READ_LOCAL()
           : Local() == ERROR_TYPE::FAILED_TO_WRITE_LOCAL ? Texts::FAILED_TO_WRITE_LOCAL()
           : IsOffline()                                  ? Texts::NETWORK_ERROR()
                                                          : message;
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
