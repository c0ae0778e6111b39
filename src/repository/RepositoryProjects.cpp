// What a repository server does with projects and teams.

#include "board/Taxonomies.h"
#include "board/files/FileOpenManager.h"
#include "clouds/MergedTags.h"
#include "engine/Storage.h"
#include "engine/UtcText.h"
#include "repository/RepositoryInstance.h"
#include "repository/RepositoryUtils.h"
#include "repository/TeamEntries.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QFileInfo>

#include <set>

using SyncResult = SYNC_OPERATION_RESULT;
using ShareType = ShareDefinition::SHARE_INFO_TYPE;

namespace {

constexpr int PROJECTS_PER_PAGE = 5;

/// -1 for none.
qint64 NumberOf(const QString& projectId)
{
    bool isNumber = false;
    const qint64 number = projectId.toLongLong(&isNumber);
    return isNumber ? number : -1;
}

/// From "7,12"
std::set<int> TagNumbers(const QString& text)
{
    std::set<int> numbers;
    for (const QString& tag : text.split(QLatin1Char(','), Qt::SkipEmptyParts))
        numbers.insert(tag.toInt());
    return numbers;
}

QString TagsOf(const ProjectDefinition& project)
{
    QStringList tags;
    for (const FilterDefinition& tag : project.filters)
        tags.append(QString::number(tag.id));
    return tags.join(QLatin1Char(','));
}

} // namespace

// ---- Lists

void RepositoryInstance::FilterAndFixProjectShareDefinitions(ProjectDefinition& project)
{
    if (project.is_mine)
        return;
    const std::optional<UserInfo> user = GetCurrentUserInfo();
    const std::optional<Groups> groups = GetCachedUserGroupList();
    std::erase_if(project.share_info, [&](ShareDefinition& share) {
        if (share.type == ShareType::LINK_INTERNAL || share.type == ShareType::LINK_EXTERNAL)
            return true;
        if (share.type != ShareType::USER && share.type != ShareType::GROUP)
            return false;
        if (!share.access_info)
            return true;
        QString& id = share.access_info->idString;
        if (id.isEmpty())
            id = QString::number(share.access_info->id);
        return share.type == ShareType::USER ? !user || id.compare(user->IdText(), Qt::CaseInsensitive) != 0
                                             : !groups || !groups->contains(id);
    });
}

TaskOf<IProjectSource::Listed> RepositoryInstance::GetProjects(Scopes scopes, QString mimeType)
{
    Listed list;
    std::set<QString> known;
    bool isLast = false;
    for (int page = 1; !isLast; ++page) {
        auto reply = co_await m_Server.GetProjects(page, PROJECTS_PER_PAGE, -1, scopes, mimeType);
        const bool hasList = reply.record && reply.record->projects;
        list.result = reply.status.IsOk() && !hasList ? SyncResult::REMOTE_ERROR
                                                      : ErrorExtensionMethods::ToSyncOperationResult(reply.status);
        if (list.result != SyncResult::SUCCESS)
            break;
        const size_t before = known.size();
        for (ProjectDefinition& project : *reply.record->projects) {
            FilterAndFixProjectShareDefinitions(project);
            // Its id names a file here, as does the path of one's own.
            if (known.insert(project.project_id).second && ProjectPaths::IsSafeName(project.project_id) &&
                (!project.is_mine || ProjectPaths::IsSafePath(project.associated_file_full_path)))
                list.projects.push_back(std::make_shared<ProjectDefinition>(std::move(project)));
        }
        // Some servers don't tell which page is the last, or always name another one.
        isLast = known.size() == before || page == reply.record->last_page;
        if (page == MOST_PAGES && !isLast) {
            list.result = SyncResult::REMOTE_ERROR;
            break;
        }
    }
    co_return list;
}

TaskOf<IProjectSource::Listed> RepositoryInstance::GetAllProjects(Scopes scopes)
{
    Listed list = co_await GetProjects(scopes, QStringLiteral("veldrin/pej2"));
    if (list.result != SyncResult::SUCCESS)
        co_return list;
    Listed teams = co_await GetProjects(scopes, QStringLiteral("veldrin/teams"));
    list.result = teams.result;
    std::ranges::move(teams.projects, std::back_inserter(list.projects));
    co_return list;
}

TaskOf<ISyncProvider::Found> RepositoryInstance::GetProject(QString projectId)
{
    const qint64 number = NumberOf(projectId);
    if (number < 0)
        co_return {SyncResult::REMOTE_NOT_FOUND};
    const Scopes all;
    auto reply = co_await m_Server.GetProjects(0, PROJECTS_PER_PAGE, number, all, {});
    const SyncResult result = ErrorExtensionMethods::ToSyncOperationResult(reply.status);
    if (result != SyncResult::SUCCESS)
        co_return {result};
    if (!reply.record || !reply.record->projects)
        co_return {SyncResult::REMOTE_ERROR};
    for (ProjectDefinition& found : *reply.record->projects)
        if (found.project_id == projectId) {
            FilterAndFixProjectShareDefinitions(found);
            co_return {result, std::make_shared<ProjectDefinition>(std::move(found))};
        }
    co_return {SyncResult::REMOTE_NOT_FOUND};
}

// ---- One project

TaskOf<SyncResult> RepositoryInstance::Fetch(const SyncEntry& entry, QString path, Progress progress)
{
    InterfaceModels::ResponseStatus status{InterfaceModels::MethodResult::INVALID_DATA, {}, {}};
    if (const QString& address = entry.remoteCopy->remoteDownloadUrl; !address.isEmpty())
        status = co_await m_Server.DownloadProjectFile(address, path, progress);
    else if (const qint64 number = NumberOf(entry.projectId); number >= 0)
        status = co_await m_Server.DownloadProjectFile(number, path, progress);
    co_return ErrorExtensionMethods::ToSyncOperationResult(status);
}

TaskOf<KeptRepository::Sent> RepositoryInstance::Send(SyncEntry& entry, const Outgoing& outgoing, Progress progress)
{
    HTTPImpl::PostProjectMultipartParameters parameters;
    if (!entry.IsTeam()) {
        const std::set<int> known = TagNumbers(entry.tagsThere);
        const std::set<int> tags = MergedTags(TagNumbers(TagsBefore(entry)), TagNumbers(TagsIn(outgoing.path)), known);
        if (tags != known)
            parameters.filter_id.emplace(tags.begin(), tags.end());
    }
    AttachedFileInfoDefinition& file = parameters.attached_file_info;
    file.modified_at = UtcText::From(outgoing.copy.modifiedDate);
    file.mimetype = entry.GetMimeType();
    file.size = outgoing.copy.size;
    file.type = entry.IsTeam() ? QStringLiteral("veldrinteamfile") : QStringLiteral("veldrinprojectfile");
    file.filename = entry.isMine || entry.fullRelativePath.isEmpty()
                        ? outgoing.copy.fullLocalPath.section(QLatin1Char('/'), -1)
                        : entry.fullRelativePath;
    if (entry.isMine)
        parameters.fullPath = entry.fullRelativePath;
    Sent sent{SyncResult::SUCCESS, {}, parameters.filter_id};
    const auto reply = co_await m_Server.PostProjects(NumberOf(entry.projectId), outgoing.path, parameters, progress);

    sent.result = ErrorExtensionMethods::ToSyncOperationResult(reply.status);
    if (sent.result == SyncResult::REMOTE_ERROR || sent.result == SyncResult::PERMISSION_ERROR)
        sent.refusal = reply.status.message;
    if (sent.result == SyncResult::SUCCESS && (!reply.record || reply.record->project_id < 0))
        sent.result = SyncResult::REMOTE_ERROR;
    if (sent.result == SyncResult::SUCCESS)
        sent.projectId = QString::number(reply.record->project_id);
    co_return sent;
}

TaskOf<SyncResult> RepositoryInstance::FindByName(SyncEntry& entry, Arriving run)
{
    if (!run || m_ListedFor.lock() != run) {
        m_OwnThere.clear();
        m_ListedFor.reset();
        const Scopes scopes(1, ShareType::MINE);
        Listed list = co_await GetAllProjects(scopes);
        if (list.result != SyncResult::SUCCESS)
            co_return list.result;
        m_OwnThere = std::move(list.projects);
        m_ListedFor = run;
    }
    for (const std::shared_ptr<ProjectDefinition>& project : m_OwnThere)
        if (ProjectPaths::KeyOf(project->associated_file_full_path) == ProjectPaths::KeyOf(entry.fullRelativePath)) {
            entry.projectId = project->project_id;
            entry.tagsThere = TagsOf(*project);
            entry.remoteCopy = SyncEntry::FileEntry::FromProjectDefinition(*project);
            entry.remoteCopy->teamStoredName = entry.localCopy ? entry.localCopy->teamStoredName : QString();
            break;
        }
    co_return SyncResult::SUCCESS;
}

QString RepositoryInstance::TagsIn(const QString& path) const
{
    const std::optional<ProjectHeaderData> header = FileOpenManager::ReadBoardDataFromFilePath(path);
    QStringList tags;
    try {
        auto all = FileOpenManager::GetTaxonomiesFromString(header ? header->aggregatedTaxonomiesId : QString());
        for (const int tag : all[uniqueId])
            tags.append(QString::number(tag));
    } catch (const std::exception&) { // a project without tags is better than none
    }
    return tags.join(QLatin1Char(','));
}

TaskOf<SyncResult> RepositoryInstance::Remove(const SyncEntry& entry)
{
    co_return ErrorExtensionMethods::ToSyncOperationResult(co_await m_Server.DeleteProject(NumberOf(entry.projectId)));
}

TaskOf<SyncResult> RepositoryInstance::RefreshSyncEntry(Entry entry, Arriving run)
{
    if (!entry->remoteCopy && entry->isMine)
        co_return co_await FindByName(*entry, run);
    if (!entry->remoteCopy) // another one's, who shares it no more
        co_return SyncResult::SUCCESS;
    const QString team = entry->remoteCopy->teamStoredName;
    auto [result, project, none] = co_await GetProject(entry->projectId);
    if (result == SyncResult::REMOTE_NOT_FOUND) {
        entry->ForgetRemoteCopy();
        co_return SyncResult::SUCCESS;
    }
    if (project) {
        const SyncEntry::FileEntry remote = SyncEntry::FileEntry::FromProjectDefinition(*project);
        if (remote.invalidData)
            result = SyncResult::REMOTE_ERROR;
        else {
            entry->remoteCopy = remote;
            entry->remoteCopy->teamStoredName = team;
        }
        entry->tagsThere = TagsOf(*project);
        entry->publishingFileInfo = SyncEntry::FileEntry::PublishingFromProjectDefinition(*project);
        entry->publishingId = project->publishing ? project->publishing->publishing_id : -1;
    }
    co_return result;
}

TaskOf<ISyncProvider::Found> RepositoryInstance::GetProjectFullEntry(QString projectId)
{
    if (!GetCachedUserGroupList()) // no list has been asked for since he signed in
        co_await RefreshUserGroupList();
    Found found = co_await GetProject(projectId);
    if (!found.project)
        co_return found;
    if (GetSyncManager().GetAllSyncEntries().empty()) { // what is here has not been looked for yet
        ProjectDefinitions onlyHere;
        GetSyncManager().CalculateSyncEntries({found.project}, onlyHere, ISyncManager::List::PART);
    } else
        GetSyncManager().AddRemoteProjects({found.project});
    found.entry = GetSyncManager().GetSyncEntryForProject(*found.project);
    const QString path = RepositoryUtils::GetLocalPathForProjectDownload(*this, *found.entry);
    if (path.isEmpty() && !found.entry->IsTeam())
        found.result = SyncResult::PERMISSION_ERROR;
    else if (!found.entry->IsTeam() && !found.entry->isNamesake)
        found.entry->localCopy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(path));
    co_return found;
}

// ---- Shares

TaskOf<IShareProvider::Shared> RepositoryInstance::UpdateProjectShare(Project project, Shares shares)
{
    const auto reply = co_await m_Server.UpdateProjectShare(NumberOf(project->project_id), shares);
    co_return {ErrorExtensionMethods::ToShareOperationResult(reply.status),
               reply.record ? reply.record->shared_public_url : QString()};
}

TaskOf<SHARE_OPERATION_RESULT> RepositoryInstance::DeleteProjectShare(Project, Shares, QString)
{
    co_return SHARE_OPERATION_RESULT::SUCCESS; // the new list of shares says it all
}

TaskOf<SHARE_OPERATION_RESULT> RepositoryInstance::RefreshProjectShareInfo(Project project)
{
    const Found found = co_await GetProject(project->project_id);
    if (!found.project)
        co_return found.result == SyncResult::NETWORK_ERROR ? SHARE_OPERATION_RESULT::NETWORK_ERROR
        : found.result == SyncResult::UNAUTHORIZED_ERROR    ? SHARE_OPERATION_RESULT::UNAUTHORIZED_ERROR
                                                            : SHARE_OPERATION_RESULT::REMOTE_FILE_NOT_FOUND;
    project->share_info = found.project->share_info;
    project->shared_public_url = found.project->shared_public_url;
    co_return SHARE_OPERATION_RESULT::SUCCESS;
}

int RepositoryInstance::GetSupportShareActions()
{
    const std::optional<UserInfo> user = GetCurrentUserInfo();
    if (!user)
        return IShareProvider::NONE;
    const int forAll =
        IShareProvider::USER | IShareProvider::GROUP | IShareProvider::LINK_EXTERNAL | IShareProvider::LINK_INTERNAL;
    return user->accessLevel < UserDefinition::USER_ACCESS_LEVEL::EDITOR
               ? forAll
               : forAll | IShareProvider::EDITOR_EXTERNAL | IShareProvider::EDITOR_INTERNAL;
}
