#include "repository/RepositorySyncManager.h"

#include "files/ProjectFolders.h"
#include "repository/RepositoryUtils.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"
#include "teamlibrary/TeamEntries.h"

#include <QDirIterator>

namespace {

const QString TEAM_MIME_TYPE = QStringLiteral("veldrin/teams");

QString KeyOf(const SyncEntry& entry)
{
    return entry.isMine ? entry.fullRelativePath.toLower() : entry.projectId;
}

QString KeyOf(const ProjectDefinition& project)
{
    return project.is_mine ? project.associated_file_full_path.toLower() : project.project_id;
}

} // namespace

// ---- Look-ups

std::shared_ptr<SyncEntry> RepositorySyncManager::GetSyncEntryForProject(const ProjectDefinition& project) const
{
    const auto found = m_Entries.find(KeyOf(project));
    return found == m_Entries.end() ? nullptr : found->second;
}

ISyncManager::Entries RepositorySyncManager::GetAllSyncEntries() const
{
    Entries entries;
    entries.reserve(m_Entries.size());
    for (const auto& [key, entry] : m_Entries)
        entries.push_back(entry);
    std::ranges::sort(entries, {}, &SyncEntry::fullRelativePath);
    return entries;
}

// ---- The repository's side

std::shared_ptr<SyncEntry> RepositorySyncManager::AddRemoteProject(ProjectDefinition& project)
{
    auto entry = std::make_shared<SyncEntry>();
    entry->projectId = project.project_id;
    entry->publishingId = project.publishing ? project.publishing->publishing_id : -1;
    entry->fullRelativePath = project.associated_file_full_path;
    entry->mimeType = project.associated_file_mimetype;
    entry->remoteCopy = SyncEntry::FileEntry::FromProjectDefinition(project);
    entry->publishingFileInfo = SyncEntry::FileEntry::PublishingFromProjectDefinition(project);
    entry->isMine = project.is_mine;
    if (entry->IsTeam()) {
        project.is_team_file = true;
        const bool isEncoded = TeamEntries::GetTeamInfoFromRemoteFilename(ProjectDefinitionUtils::GetFileName(project),
                                                                          project.associated_team_name);
        const bool hasPlainName = !m_Repository.ShallEncodeTeamSaveDateInFilename();
        if (isEncoded || hasPlainName)
            entry->remoteCopy->teamStoredName = project.associated_team_name;
    }
    if (!m_Entries.try_emplace(KeyOf(*entry), entry).second)
        return nullptr; // the first of a name counts

    if (!entry->isMine) {
        if (entry->IsTeam())
            entry->localCopy = TeamEntries::GetSyncEntryFromTeamStoredName(
                entry->remoteCopy->teamStoredName, m_Repository.ShallEncodeTeamSaveDateInFilename());
        else
            entry->localCopy = SyncEntry::FileEntry::FromFileInfo(
                QFileInfo(RepositoryUtils::GetLocalPathForProjectDownload(m_Repository, *entry)));
    }
    return entry;
}

void RepositorySyncManager::AddRemoteProjects(const ProjectDefinitions& remoteProjects)
{
    for (const std::shared_ptr<ProjectDefinition>& project : remoteProjects)
        if (const auto known = m_Entries.find(KeyOf(*project)); known == m_Entries.end())
            AddRemoteProject(*project);
        else if (!known->second->isMine)
            known->second->remoteCopy = SyncEntry::FileEntry::FromProjectDefinition(*project);
}

bool RepositorySyncManager::CalculateSyncEntries(const ProjectDefinitions& remoteProjects,
                                                 ProjectDefinitions& onlyLocalProjects)
{
    m_LocalFolderPath = m_Repository.IsReadOnlyUser() ? QString() : m_Repository.GetUserLocalFileSyncPath();
    m_Entries.clear();
    m_LocalEntries.clear();
    m_InternalFileIdCount = -1;
    for (const std::shared_ptr<ProjectDefinition>& project : remoteProjects)
        AddRemoteProject(*project);
    if (m_LocalFolderPath.isEmpty())
        return true;

    const Listing listing = ListFolder(m_LocalFolderPath);
    for (const LocalFile& file : listing.files) {
        const QString key = file.relativePath.toLower();
        std::shared_ptr<SyncEntry>& entry = m_Entries[key];
        if (entry)
            entry->localCopy = file.copy;
        else
            entry = AddLocalOnly(file.relativePath, QStringLiteral("pej2"), file.copy, onlyLocalProjects);
        m_LocalEntries.try_emplace(key, entry);
    }
    MergeSavedTeams(onlyLocalProjects);
    return listing.succeeded;
}

// ---- This device's side

RepositorySyncManager::Listing RepositorySyncManager::ListFolder(const QString& folder)
{
    Listing listing;
    if (!QFileInfo(folder).isReadable()) {
        LogUtils::Log(QStringLiteral("Error info dir: ") + folder, true);
        listing.succeeded = false;
        return listing;
    }
    for (const ProjectFolders::Project& project : ProjectFolders::Projects(folder, true)) {
        const std::optional<SyncEntry::FileEntry> copy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(project.path));
        if (copy)
            listing.files.push_back({RepositoryUtils::MakeRelativePath(folder, project.path), *copy});
    }
    return listing;
}

std::shared_ptr<SyncEntry> RepositorySyncManager::AddLocalOnly(const QString& relativePath, const QString& extension,
                                                               const SyncEntry::FileEntry& copy,
                                                               ProjectDefinitions& onlyLocalProjects)
{
    auto entry = std::make_shared<SyncEntry>();
    entry->fullRelativePath = relativePath;
    entry->mimeType = QStringLiteral("veldrin/") + extension;
    entry->localCopy = copy;
    entry->isMine = true;
    onlyLocalProjects.push_back(ProjectDefinitionUtils::CreateProjectDefinitionForLocalFile(
        m_InternalFileIdCount--, relativePath, entry->mimeType, copy.size, copy.modifiedDate));
    return entry;
}

void RepositorySyncManager::MergeSavedTeams(ProjectDefinitions& onlyLocalProjects)
{
    const bool encoded = m_Repository.ShallEncodeTeamSaveDateInFilename();
    for (const SyncEntry::FileEntry& team : TeamEntries::GetTeamListAsSyncEntriesForRepository(encoded)) {
        const QString relativePath = team.fullLocalPath.mid(1);
        std::shared_ptr<SyncEntry>& entry = m_Entries[relativePath.toLower()];
        if (entry)
            entry->localCopy = team;
        else {
            entry = AddLocalOnly(relativePath, QStringLiteral("teams"), team, onlyLocalProjects);
            onlyLocalProjects.back()->is_team_file = true;
            onlyLocalProjects.back()->associated_team_name = team.teamStoredName;
        }
    }
}

void RepositorySyncManager::AsyncRefreshSyncEntries(bool readOnlyUser, Refreshed callback)
{
    LogUtils::Log(QStringLiteral("Checking modified or new project entries"), true);
    ProgramRun::Instance->StartTask(Refresh(readOnlyUser ? QString() : m_LocalFolderPath, std::move(callback)));
}

Task RepositorySyncManager::Refresh(QString folder, Refreshed callback)
{
    Listing listing;
    if (!folder.isEmpty()) {
        const auto list = [&listing, &folder] { listing = ListFolder(folder); };
        co_await Wait::Work(list);
    }

    Entries modified;
    Entries deletedHere;
    ProjectDefinitions newHere;
    Table previous = std::exchange(m_LocalEntries, {});
    for (const LocalFile& file : listing.files) {
        const QString key = file.relativePath.toLower();
        std::shared_ptr<SyncEntry>& entry = m_Entries[key];
        if (!entry)
            entry = AddLocalOnly(file.relativePath, QStringLiteral("pej2"), file.copy, newHere);
        else if (!entry->localCopy || !entry->localCopy->IsEqual(file.copy)) {
            entry->localCopy = file.copy;
            modified.push_back(entry);
        }
        m_LocalEntries.try_emplace(key, entry);
        previous.erase(key);
    }

    // Copies of what other people share
    for (const auto& [key, entry] : m_Entries) {
        if (entry->isMine || !entry->remoteCopy)
            continue;
        const std::optional<SyncEntry::FileEntry> copy =
            entry->IsTeam() ? TeamEntries::GetSyncEntryFromTeamStoredName(
                                  entry->remoteCopy->teamStoredName, m_Repository.ShallEncodeTeamSaveDateInFilename())
                            : SyncEntry::FileEntry::FromFileInfo(
                                  QFileInfo(RepositoryUtils::GetLocalPathForProjectDownload(m_Repository, *entry)));
        if (copy && (!entry->localCopy || !entry->localCopy->IsEqual(*copy)))
            modified.push_back(entry);
        else if (!copy && entry->localCopy)
            deletedHere.push_back(entry);
        entry->localCopy = copy;
    }

    if (listing.succeeded)
        for (const auto& [key, entry] : previous) {
            entry->localCopy.reset();
            deletedHere.push_back(entry);
        }

    if (!folder.isEmpty()) {
        for (const auto& [key, entry] : m_Entries)
            if (entry->isMine && entry->IsTeam())
                entry->localCopy.reset(); // until the library says that it still has it
        MergeSavedTeams(newHere);
    }
    // What lies nowhere any more is forgotten.
    std::erase_if(m_Entries, [](const auto& item) { return !item.second->localCopy && !item.second->remoteCopy; });
    if (callback)
        callback(listing.succeeded, modified, deletedHere, newHere);
}
