#include "repository/SyncEntry.h"

#include "engine/UtcText.h"
#include "engine/WallClock.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

namespace {

void ReadDate(SyncEntry::FileEntry& entry, const QString& text)
{
    entry.modifiedDate = UtcText::Read(text);
    entry.invalidData = !entry.modifiedDate.isValid();
}

} // namespace

SyncEntry::FileEntry SyncEntry::FileEntry::FromProjectDefinition(const ProjectDefinition& project)
{
    FileEntry entry;
    entry.remoteDriveId = project.drive_id;
    ReadDate(entry, project.associated_file_modified_at);
    if (!entry.invalidData) {
        entry.size = project.associated_file_size;
        entry.remoteDownloadUrl = project.download_url;
        entry.contentHash = project.content_hash;
    }
    return entry;
}

std::optional<SyncEntry::FileEntry>
SyncEntry::FileEntry::PublishingFromProjectDefinition(const ProjectDefinition& project)
{
    if (!project.publishing || !project.publishing->source_project)
        return std::nullopt;
    FileEntry entry;
    ReadDate(entry, project.publishing->source_project->modified_at);
    if (!entry.invalidData)
        entry.size = project.publishing->source_project->size;
    return entry;
}

std::optional<SyncEntry::FileEntry> SyncEntry::FileEntry::FromFileInfo(const QFileInfo& file)
{
    if (!file.isFile())
        return std::nullopt;
    FileEntry entry;
    entry.size = file.size();
    entry.modifiedDate = file.lastModified().toUTC();
    entry.fullLocalPath = file.absoluteFilePath();
    return entry;
}

bool SyncEntry::FileEntry::IsEqual(const FileEntry& other) const
{
    return size == other.size && SyncOffer::IsSameSecond(modifiedDate, other.modifiedDate);
}

void SyncEntry::FileEntry::CopyFromOtherEntry(const FileEntry& other)
{
    invalidData = other.invalidData;
    size = other.size;
    modifiedDate = other.modifiedDate;
}

SyncOffer SyncEntry::Offer() const
{
    if ((localCopy && localCopy->invalidData) || (remoteCopy && remoteCopy->invalidData))
        return {};
    SyncOffer::Question question;
    if (localCopy)
        question.here = {localCopy->size, localCopy->modifiedDate, {}};
    if (remoteCopy)
        question.there = {remoteCopy->size, remoteCopy->modifiedDate, remoteCopy->contentHash, projectId};
    if (localCopy && !localCopy->contentHash.isEmpty())
        question.hashHere = [this] { return localCopy->contentHash; };
    question.note = note;
    question.isKeptHere = !IsTeam();
    question.isKeptThere = keepsVersions && !IsTeam(); // the next sync of a new library would not find them
    question.isNamesake = isNamesake;
    question.now = WallClock::Utc();
    return SyncOffer::For(question);
}

SyncEntry::SYNC_STATUS SyncEntry::GetSyncStatus() const
{
    using Reason = SyncOffer::Reason;
    if (!localCopy)
        return remoteCopy ? SYNC_STATUS::REMOTE_ONLY : SYNC_STATUS::ERROR;
    if (!remoteCopy)
        return SYNC_STATUS::LOCAL_ONLY;
    if (localCopy->invalidData || remoteCopy->invalidData)
        return SYNC_STATUS::ERROR;
    const SyncOffer offer = Offer();
    if (offer.reason == Reason::IN_STEP)
        return SYNC_STATUS::SYNCED;
    if (offer.reason == Reason::CHANGED_ON_BOTH)
        return SYNC_STATUS::CHANGED_ON_BOTH;
    if (!note && localCopy->size == remoteCopy->size && localCopy->contentHash.isEmpty()) // else it is known to differ
        return SYNC_STATUS::POTENTIALY_SYNCED;
    if (offer.reason == Reason::FOREIGN) // which is offered, whichever is newer
        return remoteCopy->modifiedDate > localCopy->modifiedDate ? SYNC_STATUS::OUT_OF_SYNC_REMOTE_NEWER
                                                                  : SYNC_STATUS::OUT_OF_SYNC_LOCAL_NEWER;
    // An older version, as from a backup, leaves the other side newer.
    return (offer.way == SyncOffer::Way::DOWNLOAD) != (offer.reason == Reason::OLDER)
               ? SYNC_STATUS::OUT_OF_SYNC_REMOTE_NEWER
               : SYNC_STATUS::OUT_OF_SYNC_LOCAL_NEWER;
}

SyncEntry::PUBLISHING_STATUS SyncEntry::GetPublishingStatus() const
{
    if (!localCopy)
        return PUBLISHING_STATUS::NO_LOCAL_FILE;
    if (!publishingFileInfo)
        return PUBLISHING_STATUS::NOT_PUBLISHED;
    if (localCopy->invalidData || publishingFileInfo->invalidData)
        return PUBLISHING_STATUS::ERROR;
    if (localCopy->IsEqual(*publishingFileInfo))
        return PUBLISHING_STATUS::SYNCED;
    if (localCopy->modifiedDate >= publishingFileInfo->modifiedDate) // a changed project is often as long as before
        return PUBLISHING_STATUS::PUBLISHING_OLDER_THAN_LOCAL_FILE;
    return localCopy->size == publishingFileInfo->size ? PUBLISHING_STATUS::POTENTIALY_SYNCED
                                                       : PUBLISHING_STATUS::PUBLISHING_NEWER_THAN_LOCAL_FILE;
}

SyncEntry::PossibleActions SyncEntry::GetPossibleActions() const
{
    using enum USER_SAFE_ACTION;
    constexpr int BOTH_WAYS = SYNC_ACTIONS::UPLOAD_PROJECT | SYNC_ACTIONS::DOWNLOAD_PROJECT;
    const SYNC_STATUS status = GetSyncStatus();
    PossibleActions actions;
    switch (status) {
    case SYNC_STATUS::LOCAL_ONLY:
        actions = {SYNC_ACTIONS::UPLOAD_PROJECT, NONE, USER_SAFE_ACTION::UPLOAD_PROJECT};
        break;
    case SYNC_STATUS::REMOTE_ONLY:
        actions = {SYNC_ACTIONS::DOWNLOAD_PROJECT, NONE, USER_SAFE_ACTION::DOWNLOAD_PROJECT};
        break;
    case SYNC_STATUS::OUT_OF_SYNC_LOCAL_NEWER:
    case SYNC_STATUS::OUT_OF_SYNC_REMOTE_NEWER:
    case SYNC_STATUS::CHANGED_ON_BOTH:
        actions = {BOTH_WAYS, NONE, SYNC};
        break;
    case SYNC_STATUS::POTENTIALY_SYNCED:
        // Encrypted projects grow in steps, so a changed one is often as long as before.
        actions = {BOTH_WAYS, NONE, OPEN};
        break;
    case SYNC_STATUS::SYNCED:
        actions.byDefault = OPEN;
        break;
    case SYNC_STATUS::ERROR:
        break;
    }
    if (const SyncOffer offer = Offer(); offer.IsSuggested())
        actions.suggested =
            offer.way == SyncOffer::Way::UPLOAD ? SYNC_ACTIONS::UPLOAD_PROJECT : SYNC_ACTIONS::DOWNLOAD_PROJECT;

    const PUBLISHING_STATUS published = GetPublishingStatus();
    const bool isOlder = published == PUBLISHING_STATUS::NOT_PUBLISHED ||
                         published == PUBLISHING_STATUS::PUBLISHING_OLDER_THAN_LOCAL_FILE;
    if (isOlder || published == PUBLISHING_STATUS::PUBLISHING_NEWER_THAN_LOCAL_FILE ||
        published == PUBLISHING_STATUS::POTENTIALY_SYNCED)
        actions.all |= PUBLISH;
    if (isOlder && status == SYNC_STATUS::SYNCED)
        actions.suggested |= PUBLISH;
    return actions;
}

void SyncEntry::ForgetRemoteCopy()
{
    if (isMine)
        projectId.clear();
    remoteCopy.reset();
    tagsThere.clear();
    publishingFileInfo.reset();
    publishingId = -1;
}

QString SyncEntry::GetMimeType() const
{
    if (!mimeType.isEmpty())
        return mimeType;
    const qsizetype dot = fullRelativePath.lastIndexOf(QLatin1Char('.'));
    return dot < 0 || dot == fullRelativePath.size() - 1 ? QString()
                                                         : QStringLiteral("veldrin/") + fullRelativePath.mid(dot + 1);
}

bool SyncEntry::IsTeam() const
{
    return GetMimeType().contains(QLatin1String("teams"));
}

bool SyncEntry::IsExternalTeam() const
{
    return IsTeam() && remoteCopy && remoteCopy->teamStoredName.isEmpty();
}

QString SyncEntry::GetFriendlyName() const
{
    if (IsTeam())
        for (const std::optional<FileEntry>& copy : {localCopy, remoteCopy})
            if (copy && !copy->teamStoredName.isEmpty())
                return copy->teamStoredName;
    return fullRelativePath;
}

QDateTime SyncEntry::GetNewestDateTime() const
{
    const QDateTime here = localCopy ? localCopy->modifiedDate : QDateTime();
    const QDateTime there = remoteCopy ? remoteCopy->modifiedDate : QDateTime();
    return here.isValid() && (!there.isValid() || here > there) ? here : there;
}

QString SyncEntry::FailureText(SYNC_OPERATION_RESULT result) const
{
    if (result == SYNC_OPERATION_RESULT::REMOTE_NOT_FOUND && !isMine)
        return QuendaManager::GetOwnText(QStringLiteral("noLongerShared"));
    if (result == SYNC_OPERATION_RESULT::SUCCESS || refusal.isEmpty())
        return ErrorExtensionMethods::ToFriendlyString(result);
    return QuendaManager::GetOwnText(QStringLiteral("refusedBecause")).arg(refusal);
}

QString SyncEntry::ToFriendlyString(SYNC_STATUS status)
{
    using Texts = QuendaText::RepSyncStatuses;
    switch (status) {
    case SYNC_STATUS::LOCAL_ONLY:
        return Texts::PROJECT_LOCAL_ONLY();
    case SYNC_STATUS::REMOTE_ONLY:
        return Texts::PROJECT_REMOTE_ONLY();
    case SYNC_STATUS::OUT_OF_SYNC_LOCAL_NEWER:
        return Texts::PROJECT_NOT_LOCAL_NEWER();
    case SYNC_STATUS::OUT_OF_SYNC_REMOTE_NEWER:
        return Texts::PROJECT_NOT_REMOTE_NEWER();
    case SYNC_STATUS::POTENTIALY_SYNCED:
        return Texts::PROJECT_PROBABLY_SYNC();
    case SYNC_STATUS::CHANGED_ON_BOTH:
        return QuendaManager::GetOwnText(QStringLiteral("syncChangedOnBoth"));
    case SYNC_STATUS::SYNCED:
        return Texts::PROJECT_SYNCED();
    case SYNC_STATUS::ERROR:
        return Texts::ERROR();
    }
    return Texts::UNKNOWN();
}

QString SyncEntry::ToFriendlyString(PUBLISHING_STATUS status)
{
    using Texts = QuendaText::RepSyncStatuses;
    switch (status) {
    case PUBLISHING_STATUS::NOT_PUBLISHED:
        return Texts::NOT_PUBLISHED();
    case PUBLISHING_STATUS::PUBLISHING_NEWER_THAN_LOCAL_FILE:
        return Texts::PUBLISHED_REMOTE_NEWER();
    case PUBLISHING_STATUS::PUBLISHING_OLDER_THAN_LOCAL_FILE:
        return Texts::PUBLISHED_REMOTE_OLDER();
    case PUBLISHING_STATUS::NO_LOCAL_FILE:
        return Texts::PUBLISHED_NO_LOCAL_FILE();
    case PUBLISHING_STATUS::POTENTIALY_SYNCED:
        return Texts::PUBLISHED_PROBABLY_SYNC();
    case PUBLISHING_STATUS::SYNCED:
        return Texts::PUBLISHED_SYNC();
    case PUBLISHING_STATUS::ERROR:
        return Texts::ERROR();
    }
    return Texts::UNKNOWN();
}
