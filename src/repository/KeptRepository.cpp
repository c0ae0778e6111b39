#include "repository/KeptRepository.h"

#include "board/OpenProject.h"
#include "engine/FileStamp.h"
#include "engine/FileTurn.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "files/ArrivingProjects.h"
#include "project/Takeover.h"
#include "repository/RepositoryUtils.h"
#include "repository/TeamEntries.h"
#include "shell/AccountRecord.h"
#include "shell/CryptUtils.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
#include "shell/ProjectPaths.h"
#include "shell/Sports.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QDir>
#include <QScopeGuard>

#include <set>

using SyncResult = SYNC_OPERATION_RESULT;

namespace {

QString MadeFolder(const QString& path)
{
    QDir().mkpath(path);
    return path;
}

// Begin the keys of what was sent to others; the second once it is gone there.
const QString SENT = QStringLiteral("sent ");
const QString GONE = QStringLiteral("gone ");

/// Among the notes
QString KeyOf(const SyncEntry& entry)
{
    return SyncEntry::KeyOf(entry.isMine, entry.fullRelativePath, entry.projectId);
}

} // namespace

// ---- Where its files lie

QString KeptRepository::GetInternalDataLocalPath() const
{
    return MadeFolder(FileManagerSettings::GetRepositoriesFolder() + GetUniqueId() + QLatin1Char('/'));
}

QString KeptRepository::GetSharedProjectsFilePath() const
{
    return MadeFolder(GetInternalDataLocalPath() + QStringLiteral("Shared"));
}

QString KeptRepository::GetPostsCachePath() const
{
    return GetInternalDataLocalPath() + QStringLiteral("projects_cache.json");
}

QString KeptRepository::GetPublicPostsCachePath() const
{
    return GetInternalDataLocalPath() + QStringLiteral("projects_public_cache.json");
}

// ---- Copies of other people's projects

QString KeptRepository::SharedCopiesPath() const
{
    return GetSharedProjectsFilePath() + QStringLiteral("/copies.json");
}

KeptRepository::SharedCopies KeptRepository::ReadSharedCopies() const
{
    const std::optional<QString> text = CryptUtils::ReadJsonLocal(SharedCopiesPath(), true);
    return text ? JsonRecord::Parse<SharedCopies>(text->toUtf8()).value_or(SharedCopies()) : SharedCopies();
}

void KeptRepository::WriteSharedCopies(const SharedCopies& copies) const
{
    CryptUtils::WriteJsonLocal(SharedCopiesPath(), QString::fromUtf8(WriteJson(JsonRecord::Write(copies))), true);
}

void KeptRepository::ForgetSent(const ProjectDefinitions& wholeList) const
{
    std::set<QString> there;
    for (const std::shared_ptr<ProjectDefinition>& project : wholeList)
        there.insert(project->project_id);
    const FileTurn turn;
    const SharedCopies before = ReadSharedCopies();
    SharedCopies copies;
    for (const auto& [key, date] : before) { // "gone" before "sent", which is newer
        const bool wasSent = key.startsWith(SENT) || key.startsWith(GONE);
        const QString id = key.mid(SENT.size());
        copies[!wasSent ? key : (there.contains(id) ? SENT : GONE) + id] = date;
    }
    if (copies != before)
        WriteSharedCopies(copies);
}

InStep KeptRepository::Notes(NOTES place) const
{
    if (place == OWN)
        return InStep::OfFolder(Record(), GetUserLocalFileSyncPath());
    if (place == SHARED) {
        const auto unsent = [this] {
            InStep::Here here;
            for (const auto& [path, id] : UnsentCopies())
                here[id] = {QFileInfo(path).size(), QFileInfo(path).lastModified()};
            return here;
        };
        return {Record(), QStringLiteral("shared"), unsent};
    }
    const auto squads = [isEncoded = ShallEncodeTeamSaveDateInFilename()] {
        InStep::Here here;
        for (const SyncEntry::FileEntry& team : TeamEntries::GetTeamListAsSyncEntriesForRepository(isEncoded))
            for (const bool isCoded : {isEncoded, true})
                here[ProjectPaths::KeyOf(TeamEntries::PathOf(team.teamStoredName, isCoded).mid(1))] = {
                    team.size, team.modifiedDate};
        return here;
    };
    return {Record(), QStringLiteral("squads ") + Sports::NameOf(Sports::m_CurrentSport), squads};
}

InStep::Note KeptRepository::NoteOf(const SyncEntry& entry, const SyncEntry::FileEntry& here,
                                    const SyncEntry::FileEntry& there)
{
    InStep::Note note;
    note.here = {here.size, here.modifiedDate};
    note.there = {there.size, there.modifiedDate};
    note.id = entry.projectId;
    note.hash = there.contentHash;
    note.tags = here.teamStoredName; // projects have none
    return note;
}

void KeptRepository::ReadHashHere(SyncEntry& entry) const
{
    if (entry.IsTeam() || !entry.localCopy || !entry.remoteCopy || entry.remoteCopy->contentHash.isEmpty())
        return;
    SyncEntry::FileEntry& here = *entry.localCopy;
    const InStep::Version now(here.size, here.modifiedDate);
    const bool isSettled = entry.note ? entry.note->here == now : here.IsEqual(*entry.remoteCopy);
    if (!isSettled && (here.size == entry.remoteCopy->size || (entry.note && entry.note->here.size == here.size)))
        here.contentHash = HashOf(here.fullLocalPath);
}

InStep::Notes KeptRepository::NotesOfSquads() const
{
    return Notes(SQUADS).Read();
}

void KeptRepository::ReadNotes(const ISyncManager::Entries& entries, bool isWholeList) const
{
    for (int i = 0; i < COUNT; ++i) {
        const auto place = NOTES(i);
        if (place != SHARED && GetUserLocalFileSyncPath().isEmpty()) // nobody is signed in
            continue;
        const InStep set = Notes(place);
        const InStep::Notes notes = set.Read();
        InStep::Changes changes;
        if (isWholeList && place != SHARED) // lists of those are never whole
            for (const auto& [key, note] : notes)
                changes[key] = std::nullopt;
        for (const std::shared_ptr<SyncEntry>& entry : entries) {
            if (PlaceOf(*entry) != place)
                continue;
            const QString key = KeyOf(*entry);
            changes.erase(key);
            const auto known = notes.find(key);
            entry->note = known == notes.end() || entry->isNamesake ? std::nullopt : std::optional(known->second);
            ReadHashHere(*entry);
            if (!entry->localCopy || !entry->remoteCopy || !entry->Offer().isToBeNoted)
                continue;
            entry->note = NoteOf(*entry, *entry->localCopy, *entry->remoteCopy);
            if (entry->isTagged && !entry->IsTeam())
                entry->note->tags = TagsIn(entry->localCopy->fullLocalPath);
            changes[key] = entry->note;
        }
        if (!changes.empty())
            set.Write(changes);
    }
}

void KeptRepository::NoteInStep(SyncEntry& entry, const SyncEntry::FileEntry& here, const SyncEntry::FileEntry& there,
                                bool isSent)
{
    m_SyncManager.GiveCopyHere(entry);
    entry.note = NoteOf(entry, here, there);
    if (!entry.IsTeam())
        entry.note->tags = TagsIn(here.fullLocalPath);
    Notes(PlaceOf(entry)).Write({{KeyOf(entry), entry.note}});
    if (entry.isMine || entry.IsTeam())
        return;
    const FileTurn turn;
    SharedCopies copies = ReadSharedCopies();
    copies[isSent ? SENT + entry.projectId : entry.projectId] = here.modifiedDate.toMSecsSinceEpoch();
    WriteSharedCopies(copies);
}

void KeptRepository::NoteLeftThere(SyncEntry& entry) const
{
    if (entry.isNamesake || !entry.remoteCopy)
        return;
    SyncEntry::FileEntry never;
    never.size = InStep::Version::NEVER;
    // Whose name it has there stays as it was.
    never.teamStoredName = entry.note ? entry.note->tags : entry.remoteCopy->teamStoredName;
    entry.note = NoteOf(entry, never, *entry.remoteCopy);
    Notes(PlaceOf(entry)).Write({{KeyOf(entry), entry.note}});
}

std::map<QString, QString> KeptRepository::UnsentCopies() const
{
    std::map<QString, QString> unsent;
    const SharedCopies copies = ReadSharedCopies();
    std::set<QString> gone; // since the last whole list
    for (const std::shared_ptr<SyncEntry>& entry : m_SyncManager.GetAllSyncEntries())
        if (!entry->isMine && !entry->remoteCopy)
            gone.insert(entry->projectId);
    for (const QString& path : Storage::FilesBelow(GetSharedProjectsFilePath(), FileManagerSettings::SAVE_FILE_EXT)) {
        const QFileInfo file(path);
        const QString id = file.dir().dirName();
        const auto isNoted = [&copies, &file](const QString& key) {
            const auto copy = copies.find(key);
            return copy != copies.end() && copy->second == file.lastModified().toMSecsSinceEpoch();
        };
        if (!isNoted(id) && (gone.contains(id) || !isNoted(SENT + id)))
            unsent[path] = id;
    }
    return unsent;
}

Task KeptRepository::RemoveShared()
{
    const std::map<QString, QString> unsent = UnsentCopies();
    for (const QString& path : Storage::FilesBelow(GetSharedProjectsFilePath())) {
        if (unsent.contains(path) || (!unsent.empty() && QFileInfo(path) == QFileInfo(SharedCopiesPath())))
            continue;
        if (Takeover::Part(path)) // the board holds the last one
            OpenProject::SetEdited(true);
        QFile::remove(path);
        QDir().rmdir(QFileInfo(path).path()); // unless there is more in it
    }
    co_return;
}

void KeptRepository::DeleteInternalFiles()
{
    const QDir folder(GetInternalDataLocalPath());
    for (const QString& file : folder.entryList(QDir::Files | QDir::Hidden))
        QFile::remove(folder.filePath(file));
}

QString KeptRepository::MakerPage(const QString& path)
{
    return Deployment::Text("/maker/web") + path;
}

// ---- The user

KeptRepository::UserAdditionalInfo& KeptRepository::UserCache()
{
    if (!m_UserCache) {
        const std::optional<QString> text =
            CryptUtils::ReadJsonLocal(GetInternalDataLocalPath() + QStringLiteral("info.json"), true);
        m_UserCache = text ? JsonRecord::Parse<UserAdditionalInfo>(text->toUtf8()) : std::nullopt;
        if (!m_UserCache) {
            if (text)
                LogUtils::Log(QStringLiteral("Failed to read info user: no JSON"), false);
            m_UserCache.emplace();
        }
    }
    return *m_UserCache;
}

void KeptRepository::SaveUserCache()
{
    CryptUtils::WriteJsonLocal(GetInternalDataLocalPath() + QStringLiteral("info.json"),
                               QString::fromUtf8(WriteJson(JsonRecord::Write(UserCache()))), true);
}

bool KeptRepository::FollowSignIn()
{
    if (!Record().Follow())
        return false;
    m_UserCache.reset();
    ForgetList();
    return true;
}

Task KeptRepository::Welcome(int lastTurn)
{
    if (Record().Turn() != lastTurn) { // what others share with someone else is not for him
        co_await RemoveShared();
        DeleteInternalFiles();
        ForgetList();
    }
    ForgetUser();
    if (!GetUserLocalFileSyncPath().isEmpty())
        for (const NOTES place : {OWN, SQUADS, SHARED})
            Notes(place).Read(); // what comes later is his
}

void KeptRepository::NoteWhatIsHis() const
{
    if (!GetUserLocalFileSyncPath().isEmpty())
        for (const NOTES place : {OWN, SQUADS, SHARED})
            Notes(place).End();
}

void KeptRepository::ForgetUser()
{
    m_UserCache.emplace();
}

void KeptRepository::ForgetList()
{
    m_SyncManager.Forget();
    UserChanged(*this);
}

std::optional<UserGroupDefinition> KeptRepository::GetUserGroupInfo(const QString& groupId)
{
    const std::optional<Groups>& groups = UserCache().userGroups;
    if (!groups || !groups->contains(groupId))
        return std::nullopt;
    return groups->at(groupId);
}

// ---- Transfers

SyncResult KeptRepository::TakeArrived(IRepositoryProvider& repository, SyncEntry& entry,
                                       const SyncEntry::FileEntry& fetched, const QString& seen, const QString& arrived,
                                       const Arriving& arriving)
{
    if (!entry.remoteCopy) // a new list came meanwhile, without it
        return SyncResult::REMOTE_NOT_FOUND;
    const QString path = RepositoryUtils::GetLocalPathForProjectDownload(repository, entry);
    if (path.isEmpty())
        return SyncResult::REMOTE_ERROR;
    if (!ArrivingProjects::IsWhole(arrived))
        return SyncResult::DAMAGED;
    if (!fetched.invalidData)
        Storage::SetLastChange(arrived, fetched.modifiedDate);
    const ArrivingProjects::Outcome outcome = arriving->PutInPlace(arrived, path, seen);
    if (outcome != ArrivingProjects::Outcome::IN_PLACE)
        return outcome == ArrivingProjects::Outcome::CHANGED_HERE ? SyncResult::NOT_AGREED
                                                                  : SyncResult::FAILED_TO_WRITE_LOCAL;
    entry.localCopy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(path));
    return SyncResult::SUCCESS;
}

QString KeptRepository::StampHere(IRepositoryProvider& repository, const SyncEntry& entry)
{
    if (entry.isNamesake)
        return FileStamp(RepositoryUtils::GetLocalPathForProjectDownload(repository, entry));
    return entry.localCopy ? FileStamp(entry.localCopy->modifiedDate, entry.localCopy->size) : QString();
}

TaskOf<SyncResult> KeptRepository::DownloadProject(Entry entry, Progress progress, Arriving arriving)
{
    arriving->otherSport.reset(); // which a squad of the same run may have left there
    if (!entry->remoteCopy ||
        (RepositoryUtils::GetLocalPathForProjectDownload(*this, *entry).isEmpty() && !entry->IsTeam()))
        co_return SyncResult::REMOTE_ERROR;
    const WebRequest::Patient patient;
    const QString arrived = FileManagerSettings::GetTempFilePath(FileManagerSettings::SAVE_FILE_EXT);
    const auto removed = qScopeGuard([&arrived] { QFile::remove(arrived); });
    entry->refusal.clear();
    const std::optional<SyncEntry::FileEntry> squad = entry->localCopy;
    const QString project = StampHere(*this, *entry);
    // As it is now: the list may be some minutes old, and so may the address in it.
    const SyncResult asked = co_await RefreshSyncEntry(entry, arriving);
    if (asked != SyncResult::SUCCESS)
        co_return asked;
    if (!entry->remoteCopy)
        co_return SyncResult::REMOTE_NOT_FOUND;
    const SyncEntry::FileEntry fetched = *entry->remoteCopy;
    SyncResult result = co_await Fetch(*entry, arrived, progress);
    if (result == SyncResult::SUCCESS && entry->IsTeam())
        result = TakeTeams(*entry, squad, arrived, *arriving);
    else if (result == SyncResult::SUCCESS)
        result = TakeArrived(*this, *entry, fetched, project, arrived, arriving);
    if (result == SyncResult::SUCCESS && entry->localCopy) // none: a squad that went into another one's place
        NoteInStep(*entry, *entry->localCopy, fetched, false);
    co_return result;
}

SyncResult KeptRepository::TakeTeams(SyncEntry& entry, const std::optional<SyncEntry::FileEntry>& seen,
                                     const QString& arrived, ArrivingProjects& arriving) const
{
    if (!entry.remoteCopy) // a new list came meanwhile, without it
        return SyncResult::REMOTE_NOT_FOUND;
    const std::optional<TeamsFile::Content> content = TeamsFile::Read(arrived);
    if (!content || content->teams.empty())
        return SyncResult::DAMAGED;
    // Whoever fetches a squad has agreed to replace the one that it belongs to, but no other. Another sport's would be
    // taken for one's own, and sent in its place one day; a futsal squad may be half of that for soccer.
    const bool isOfSport = !content->sport || *content->sport == Sports::m_CurrentSport;
    const bool isForSport = isOfSport || Sports::HaveSameSquads(*content->sport, Sports::m_CurrentSport);
    StoredTeamsManager::LoadStoredTeamsFile();
    const auto here = TeamEntries::GetSyncEntryFromTeamStoredName(seen ? seen->teamStoredName : QString(),
                                                                  ShallEncodeTeamSaveDateInFilename());
    const bool isAsListed = here && here->modifiedDate == seen->modifiedDate; // no window has saved it since
    const auto own = isAsListed && isOfSport ? StoredTeamsManager::GetTeamModel(here->teamStoredName) : nullptr;
    QStringList& taken = arriving.takenTeamNames;
    taken.clear();
    for (const std::shared_ptr<TeamModel>& team : content->teams) {
        const QString name = StoredTeamsManager::NameOf(*team);
        if (const auto old = StoredTeamsManager::GetTeamModel(name); old && old != own)
            taken.append(name);
    }
    const bool isAsked = !isForSport || !taken.isEmpty();
    const bool isNoneFree = !isForSport || size_t(taken.size()) == content->teams.size();
    arriving.otherSport = isAsked && !isOfSport ? content->sport : std::nullopt;
    if (isAsked && (!arriving.replacesTeams || (!*arriving.replacesTeams && isNoneFree))) {
        if (isAsListed || !seen)
            NoteLeftThere(entry);
        return SyncResult::NOT_AGREED;
    }
    if (!TeamEntries::Import(content->teams, !isAsked || *arriving.replacesTeams))
        return SyncResult::FAILED_TO_WRITE_LOCAL;
    if (entry.remoteCopy->teamStoredName.isEmpty() || content->teams.size() != 1)
        entry.localCopy.reset();
    else
        entry.localCopy =
            TeamEntries::GetLocalRepositoryEntryForTeam(*content->teams.front(), ShallEncodeTeamSaveDateInFilename());
    if (entry.isMine && entry.localCopy)
        entry.localCopy->fullLocalPath = QLatin1Char('/') + entry.fullRelativePath; // its name may be encoded there
    return SyncResult::SUCCESS;
}

std::optional<KeptRepository::Outgoing> KeptRepository::PrepareUpload(SyncEntry& entry)
{
    if (!entry.localCopy || entry.localCopy->fullLocalPath.isEmpty())
        return std::nullopt;
    if (!entry.IsTeam()) {
        // As it is now: it may have been saved since the list was made.
        entry.localCopy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(entry.localCopy->fullLocalPath));
        if (!entry.localCopy || !ArrivingProjects::IsWhole(entry.localCopy->fullLocalPath))
            return std::nullopt;
        return Outgoing{entry.localCopy->fullLocalPath, *entry.localCopy};
    }
    Outgoing outgoing{FileManagerSettings::GetTempFilePath(), *entry.localCopy, true};
    const std::shared_ptr<TeamModel> team = StoredTeamsManager::GetTeamModel(outgoing.copy.teamStoredName);
    if (!team || !StoredTeamsManager::SaveFileTeam(outgoing.path, {team}))
        return std::nullopt;
    Storage::SetLastChange(outgoing.path, outgoing.copy.modifiedDate);
    outgoing.copy.size = QFileInfo(outgoing.path).size();
    return outgoing;
}

TaskOf<SyncResult> KeptRepository::MayReplaceSquad(const SyncEntry& entry, Arriving run)
{
    const QString path = FileManagerSettings::GetTempFilePath(FileManagerSettings::TEAMS_FILE_EXT);
    const auto removed = qScopeGuard([&path] { QFile::remove(path); });
    const SyncResult result = co_await Fetch(entry, path, {});
    if (result != SyncResult::SUCCESS)
        co_return result;
    const std::optional<TeamsFile::Content> there = TeamsFile::Read(path);
    if (!there || !there->sport || *there->sport == Sports::m_CurrentSport)
        co_return SyncResult::SUCCESS;
    if (run)
        run->otherSport = there->sport;
    co_return SyncResult::NOT_AGREED;
}

TaskOf<SyncResult> KeptRepository::UploadProject(Entry entry, Progress progress, Arriving run)
{
    if (run)
        run->otherSport.reset();
    const WebRequest::Patient patient;
    entry->refusal.clear();
    std::optional<Outgoing> outgoing = PrepareUpload(*entry);
    if (!outgoing)
        co_return SyncResult::FAILED_TO_READ_LOCAL;
    entry->localCopy->contentHash = outgoing->copy.contentHash = HashOf(outgoing->path);
    const SyncEntry::FileEntry here = *entry->localCopy;
    const auto removed = qScopeGuard([&outgoing] {
        if (outgoing->isTemporary)
            QFile::remove(outgoing->path);
    });
    const std::optional<SyncEntry::FileEntry> agreed = entry->remoteCopy;
    const SyncResult asked = co_await RefreshSyncEntry(entry, run);
    if (asked != SyncResult::SUCCESS)
        co_return asked;
    const std::optional<SyncEntry::FileEntry>& there = entry->remoteCopy;
    const bool isOwn = there && entry->unanswered && there->IsEqual(*entry->unanswered);
    if (there && (isOwn || !agreed) && there->IsEqual(outgoing->copy)) { // only the answer got lost
        NoteInStep(*entry, here, *there, true);
        co_return SyncResult::SUCCESS;
    }
    if (!there && (agreed || !entry->isMine)) // someone has deleted it, or shares it no more
        co_return SyncResult::REMOTE_NOT_FOUND;
    if (!isOwn && there && (!agreed || !there->IsEqual(*agreed)))
        co_return SyncResult::NOT_AGREED;
    if (there && entry->IsTeam() && !(run && run->replacesTeams == true)) {
        const SyncResult result = co_await MayReplaceSquad(*entry, run);
        if (result == SyncResult::NOT_AGREED)
            NoteLeftThere(*entry);
        if (result != SyncResult::SUCCESS)
            co_return result;
    }
    entry->unanswered = outgoing->copy;
    const Sent sent = co_await Send(*entry, *outgoing, progress);
    entry->refusal = sent.refusal;
    if (sent.result != SyncResult::NETWORK_ERROR)
        entry->unanswered.reset();
    if (sent.result == SyncResult::SUCCESS)
        NoteSent(*entry, here, outgoing->copy, sent);
    co_return sent.result;
}

void KeptRepository::NoteSent(SyncEntry& entry, const SyncEntry::FileEntry& here, const SyncEntry::FileEntry& copy,
                              const Sent& sent)
{
    if (!entry.remoteCopy)
        entry.remoteCopy.emplace().teamStoredName = copy.teamStoredName;
    entry.remoteCopy->CopyFromOtherEntry(copy);
    entry.remoteCopy->contentHash = copy.contentHash;
    entry.remoteCopy->remoteDownloadUrl.clear(); // that of the old content
    entry.projectId = sent.projectId;
    entry.temporaryExtractedFileIds = sent.tags;
    NoteInStep(entry, here, *entry.remoteCopy, true);
}

TaskOf<SyncResult> KeptRepository::DeleteProject(Entry entry, Arriving arriving, bool alsoDeleteLocal)
{
    if (const std::optional<SyncEntry::FileEntry> agreed = entry->remoteCopy) {
        const SyncResult asked = co_await RefreshSyncEntry(entry, arriving);
        if (asked != SyncResult::SUCCESS)
            co_return asked;
        if (entry->remoteCopy && !entry->remoteCopy->IsEqual(*agreed))
            co_return SyncResult::NOT_AGREED;
    }
    if (alsoDeleteLocal && RepositoryUtils::HasChangedHere(*this, *entry) && entry->localCopy)
        co_return SyncResult::NOT_AGREED;
    if (entry->remoteCopy) { // no other device was faster
        const SyncResult result = co_await Remove(*entry);
        if (result != SyncResult::SUCCESS && result != SyncResult::REMOTE_NOT_FOUND)
            co_return result;
        entry->ForgetRemoteCopy();
    }
    if (!alsoDeleteLocal)
        co_return SyncResult::SUCCESS;
    if (entry->localCopy && !(entry->IsTeam() ? TeamEntries::Remove(entry->localCopy->teamStoredName)
                                              : arriving->Delete(entry->localCopy->fullLocalPath)))
        co_return SyncResult::FAILED_TO_DELETE_LOCAL;
    entry->localCopy.reset();
    co_return SyncResult::SUCCESS;
}
