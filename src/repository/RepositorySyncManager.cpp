#include "repository/RepositorySyncManager.h"

#include "files/ProjectFolders.h"
#include "repository/KeptRepository.h"
#include "repository/RepositoryUtils.h"
#include "repository/TeamEntries.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"
#include "shell/ProjectPaths.h"

#include <tuple>
#include <unordered_set>

namespace {

QString KeyOf(const ProjectDefinition& project)
{
    return SyncEntry::KeyOf(project.is_mine, project.associated_file_full_path, project.project_id);
}

} // namespace

// ---- Look-ups

std::shared_ptr<SyncEntry> RepositorySyncManager::GetSyncEntryForProject(const ProjectDefinition& project) const
{
    const auto namesake = m_Entries.find(project.project_id); // or a copy of it that another user has changed here
    const bool isIt = namesake != m_Entries.end() && namesake->second->isMine == project.is_mine;
    const auto found = isIt ? namesake : m_Entries.find(KeyOf(project));
    return found == m_Entries.end() ? nullptr : found->second;
}

ISyncManager::Entries RepositorySyncManager::GetAllSyncEntries() const
{
    Entries entries;
    entries.reserve(m_Entries.size());
    for (const auto& [key, entry] : m_Entries)
        entries.push_back(entry);
    std::ranges::sort(entries, {}, [](const std::shared_ptr<SyncEntry>& entry) {
        return std::tuple(entry->fullRelativePath, entry->isNamesake, entry->projectId);
    });
    return entries;
}

void RepositorySyncManager::Forget()
{
    for (const auto& [key, entry] : m_Entries) // which a panel may show
        *entry = {};
    m_Entries.clear();
}

// ---- The repository's side

void RepositorySyncManager::AddRemoteProject(ProjectDefinition& project)
{
    const std::shared_ptr<SyncEntry> sameName = m_Entries[KeyOf(project)];
    const bool isNamesake = sameName && sameName->remoteCopy && sameName->projectId != project.project_id;
    std::shared_ptr<SyncEntry>& entry = m_Entries[isNamesake ? project.project_id : KeyOf(project)];
    if (!entry)
        entry = std::make_shared<SyncEntry>();
    entry->isNamesake = isNamesake;
    entry->isTagged = !project.filters.empty();
    entry->keepsVersions = m_Repository.KeepsVersions();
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
    if (!entry->isMine)
        entry->localCopy = SharedCopyHere(*entry);
}

std::optional<SyncEntry::FileEntry> RepositorySyncManager::SharedCopyHere(const SyncEntry& entry) const
{
    if (entry.IsTeam())
        return TeamEntries::GetSyncEntryFromTeamStoredName(entry.remoteCopy  ? entry.remoteCopy->teamStoredName
                                                           : entry.localCopy ? entry.localCopy->teamStoredName
                                                                             : QString(),
                                                           m_Repository.ShallEncodeTeamSaveDateInFilename());
    return SyncEntry::FileEntry::FromFileInfo(
        QFileInfo(RepositoryUtils::GetLocalPathForProjectDownload(m_Repository, entry)));
}

void RepositorySyncManager::AddRemoteProjects(const ProjectDefinitions& remoteProjects)
{
    for (const std::shared_ptr<ProjectDefinition>& project : remoteProjects)
        AddRemoteProject(*project);
    ReadNotes(false);
}

void RepositorySyncManager::PairNamesakes()
{
    for (const std::shared_ptr<SyncEntry>& entry : GetAllSyncEntries()) {
        const auto main = m_Entries.find(ProjectPaths::KeyOf(entry->fullRelativePath));
        if (!entry->isNamesake || main == m_Entries.end())
            continue;
        const InStep::Note* note = main->second->note ? &*main->second->note : nullptr;
        const auto rank = [note](const SyncEntry& of) {
            return SyncOffer::RankOfNamesake(note, of.projectId, of.remoteCopy->modifiedDate);
        };
        if (main->second->remoteCopy && rank(*entry) > rank(*main->second))
            GiveCopyHere(*entry);
    }
}

void RepositorySyncManager::GiveCopyHere(SyncEntry& entry)
{
    const auto own = m_Entries.find(entry.projectId);
    const auto main = m_Entries.find(ProjectPaths::KeyOf(entry.fullRelativePath));
    if (!entry.isNamesake || own == m_Entries.end() || main == m_Entries.end())
        return;
    const std::shared_ptr<SyncEntry> other = std::exchange(main->second, own->second);
    m_Entries.erase(own);
    m_Entries[other->projectId] = other;
    entry.isNamesake = false;
    other->isNamesake = true;
    if (const auto copy = std::exchange(other->localCopy, std::nullopt); !entry.localCopy)
        entry.localCopy = copy;
    entry.note = std::exchange(other->note, std::nullopt);
}

void RepositorySyncManager::ReadNotes(bool isWholeList)
{
    if (const auto* repository = dynamic_cast<const KeptRepository*>(&m_Repository))
        repository->ReadNotes(GetAllSyncEntries(), isWholeList);
}

bool RepositorySyncManager::CalculateSyncEntries(const ProjectDefinitions& remoteProjects,
                                                 ProjectDefinitions& onlyLocalProjects, List list)
{
    m_LocalFolderPath = m_Repository.IsReadOnlyUser() ? QString() : m_Repository.GetUserLocalFileSyncPath();
    m_InternalFileIdCount = -1;
    // Filled anew, not made anew: a panel or a transfer may go on with one.
    for (const auto& [key, entry] : m_Entries)
        *entry = {};
    for (const std::shared_ptr<ProjectDefinition>& project : remoteProjects)
        AddRemoteProject(*project);
    if (const auto* repository = dynamic_cast<const KeptRepository*>(&m_Repository);
        repository && list == List::WHOLE && !m_LocalFolderPath.isEmpty()) // guests don't see what is shared with users
        repository->ForgetSent(remoteProjects);
    AddUnsentCopies(onlyLocalProjects);
    Listing listing;
    if (!m_LocalFolderPath.isEmpty()) {
        listing = ListFolder(m_LocalFolderPath);
        for (const LocalFile& file : listing.files)
            AddLocal(file.relativePath, QStringLiteral("pej2"), file.copy, onlyLocalProjects);
        MergeSavedTeams(onlyLocalProjects);
    }
    ForgetLost();
    if (list == List::OLD)
        return listing.succeeded;
    if (std::ranges::any_of(m_Entries, [](const auto& item) { return item.second->isNamesake; })) {
        ReadNotes(false);
        PairNamesakes();
    }
    ReadNotes(list == List::WHOLE && listing.succeeded && !m_LocalFolderPath.isEmpty());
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
            listing.files.push_back({ProjectPaths::MakeRelativePath(folder, project.path), *copy});
    }
    return listing;
}

std::shared_ptr<SyncEntry> RepositorySyncManager::AddLocal(const QString& relativePath, const QString& extension,
                                                           const SyncEntry::FileEntry& copy,
                                                           ProjectDefinitions& onlyLocalProjects)
{
    std::shared_ptr<SyncEntry>& entry = m_Entries[ProjectPaths::KeyOf(relativePath)];
    if (!entry)
        entry = std::make_shared<SyncEntry>();
    // Of two that differ in letter case only, always the same takes part: the one that the repository knows.
    if (entry->localCopy && entry->localCopy->fullLocalPath != copy.fullLocalPath &&
        relativePath != entry->fullRelativePath && QFileInfo::exists(entry->localCopy->fullLocalPath))
        return entry;
    entry->localCopy = copy;
    entry->keepsVersions = m_Repository.KeepsVersions();
    if (entry->fullRelativePath.isEmpty()) { // nothing was known of it
        entry->fullRelativePath = relativePath;
        entry->mimeType = QStringLiteral("veldrin/") + extension;
        entry->isMine = true;
        onlyLocalProjects.push_back(ProjectDefinitionUtils::CreateProjectDefinitionForLocalFile(
            m_InternalFileIdCount--, relativePath, entry->mimeType, copy.size, copy.modifiedDate));
        onlyLocalProjects.back()->is_team_file = entry->IsTeam();
        onlyLocalProjects.back()->associated_team_name = copy.teamStoredName;
    }
    return entry;
}

void RepositorySyncManager::AddUnsentCopies(ProjectDefinitions& onlyLocalProjects)
{
    const auto* repository = dynamic_cast<const KeptRepository*>(&m_Repository);
    if (!repository)
        return;
    for (const auto& [path, id] : repository->UnsentCopies()) {
        std::shared_ptr<SyncEntry>& entry = m_Entries[id];
        if (!entry)
            entry = std::make_shared<SyncEntry>();
        if (entry->remoteCopy)
            continue;
        entry->projectId = id;
        entry->fullRelativePath = QFileInfo(path).fileName();
        entry->mimeType = QStringLiteral("veldrin/pej2");
        entry->localCopy = SharedCopyHere(*entry);
        if (!entry->localCopy)
            continue;
        onlyLocalProjects.push_back(ProjectDefinitionUtils::CreateProjectDefinitionForLocalFile(
            0, entry->fullRelativePath, entry->mimeType, entry->localCopy->size, entry->localCopy->modifiedDate));
        onlyLocalProjects.back()->project_id = id;
        onlyLocalProjects.back()->is_mine = false;
    }
}

void RepositorySyncManager::ForgetLost()
{
    std::erase_if(m_Entries, [](const auto& item) { return !item.second->localCopy && !item.second->remoteCopy; });
}

/// Where files have plain names, "U1516" and "U15/16" would be the same one. The team that was in step under that name
/// keeps it, even if it is gone here; the other one's is encoded.
void RepositorySyncManager::NameApart(std::vector<SyncEntry::FileEntry>& teams) const
{
    std::map<QString, std::vector<SyncEntry::FileEntry*>> byKey;
    for (SyncEntry::FileEntry& team : teams) {
        const QString encoded = TeamEntries::PathOf(team.teamStoredName, true);
        const auto known = m_Entries.find(ProjectPaths::KeyOf(encoded.mid(1)));
        if (known != m_Entries.end() && known->second->remoteCopy)
            team.fullLocalPath = encoded; // so it was sent from here, or from another device
        else
            byKey[ProjectPaths::KeyOf(team.fullLocalPath.mid(1))].push_back(&team);
    }
    const auto* repository = dynamic_cast<const KeptRepository*>(&m_Repository);
    const InStep::Notes notes = repository ? repository->NotesOfSquads() : InStep::Notes();
    for (const auto& [key, sameName] : byKey) {
        const auto found = notes.find(key);
        const InStep::Note* note = found == notes.end() ? nullptr : &found->second;
        const bool isAnothers =
            note && !note->tags.isEmpty() && std::ranges::none_of(sameName, [note](const auto* team) {
                return ProjectPaths::KeyOf(team->teamStoredName) == ProjectPaths::KeyOf(note->tags);
            });
        const auto keeper = std::ranges::max_element(sameName, {}, [note](const SyncEntry::FileEntry* team) {
            const bool hasPlainName = TeamEntries::PathOf(team->teamStoredName, false).contains(team->teamStoredName);
            return std::tuple(note && note->tags == team->teamStoredName,
                              note && note->here == InStep::Version(team->size, team->modifiedDate), hasPlainName);
        });
        for (SyncEntry::FileEntry* team : sameName)
            if (isAnothers || team != *keeper)
                team->fullLocalPath = TeamEntries::PathOf(team->teamStoredName, true);
    }
}

void RepositorySyncManager::MergeSavedTeams(ProjectDefinitions& onlyLocalProjects)
{
    const bool encoded = m_Repository.ShallEncodeTeamSaveDateInFilename();
    std::vector<SyncEntry::FileEntry> teams = TeamEntries::GetTeamListAsSyncEntriesForRepository(encoded);
    if (!encoded)
        NameApart(teams);
    for (const SyncEntry::FileEntry& team : teams)
        AddLocal(team.fullLocalPath.mid(1), QStringLiteral("teams"), team, onlyLocalProjects);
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

    ProjectDefinitions newHere;
    std::unordered_set<std::shared_ptr<SyncEntry>> found;
    for (const LocalFile& file : listing.files)
        found.insert(AddLocal(file.relativePath, QStringLiteral("pej2"), file.copy, newHere));
    for (const auto& [key, entry] : m_Entries) {
        if (!entry->isMine)
            entry->localCopy = SharedCopyHere(*entry);
        else if (folder.isEmpty() || !entry->localCopy || found.contains(entry))
            continue;
        else if (entry->IsTeam()) // until the library says that it still has it
            entry->localCopy.reset();
        else if (listing.succeeded) // it may also have arrived a moment ago
            entry->localCopy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(entry->localCopy->fullLocalPath));
    }
    if (!folder.isEmpty())
        MergeSavedTeams(newHere);
    ForgetLost();
    ReadNotes(false);
    if (callback)
        callback(listing.succeeded, newHere);
}
