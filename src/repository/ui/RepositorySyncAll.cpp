#include "repository/ui/RepositorySyncAll.h"

#include "clouds/DropboxDialog.h"
#include "clouds/Refusals.h"
#include "clouds/TransferDialog.h"
#include "engine/TaskResult.h"
#include "files/ArrivingProjects.h"
#include "files/ProjectFolders.h"
#include "repository/RepositoryUtils.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/ProjectPaths.h"
#include "shell/localisation/QuendaManager.h"

using PlannedAction = DropboxItem::DROPBOX_ACTION;
using SyncResult = SYNC_OPERATION_RESULT;

namespace {

struct Synced
{
    SyncResult result = SyncResult::UNKNOWN_ERROR;
    QString failure = {}; ///< for people
    bool isLeft = false;  ///< on purpose, for people to choose a version
};

/// As the entry knows it. In the place of a namesake lies another one's.
std::optional<SyncEntry::FileEntry> LiesHere(IRepositoryProvider& provider, const SyncEntry& entry)
{
    return entry.isNamesake ? RepositoryUtils::FindHere(provider, entry) : entry.localCopy;
}

/// What would be replaced is still what people saw in the plan. Another window may have saved it since, and a new list
/// may have come: by now the entry may know what nobody here was asked about.
bool IsAsPlanned(IRepositoryProvider& provider, const DropboxItem& item)
{
    const bool isDownload = item.action == PlannedAction::DOWNLOAD;
    if (isDownload)
        RepositoryUtils::HasChangedHere(provider, *item.entry);
    const std::optional<SyncOffer::Version>& planned = isDownload ? item.here : item.there;
    const std::optional<SyncEntry::FileEntry> now =
        isDownload ? LiesHere(provider, *item.entry) : item.entry->remoteCopy;
    if (!planned || !now)
        return !planned && !now;
    return isDownload ? planned->size == now->size && planned->changed == now->modifiedDate
                      : SyncOffer::IsSameThere({now->size, now->modifiedDate}, *planned);
}

/// Projects here that the repository could not tell from another one.
std::vector<DropboxItem> ProjectsOfSameName(IRepositoryProvider& provider)
{
    std::map<QString, QString> known;
    for (const std::shared_ptr<SyncEntry>& entry : provider.GetSyncManager().GetAllSyncEntries())
        if (entry->isMine && entry->localCopy && !entry->IsTeam())
            known[ProjectPaths::KeyOf(entry->fullRelativePath)] = entry->localCopy->fullLocalPath;
    const QString folder = provider.GetUserLocalFileSyncPath();
    std::vector<DropboxItem> items;
    for (const ProjectFolders::Project& project : ProjectFolders::Projects(folder, true)) {
        const QString place = ProjectPaths::MakeRelativePath(folder, project.path);
        const auto other = known.find(ProjectPaths::KeyOf(place));
        const QFileInfo file(project.path);
        if (other == known.end() || other->second == file.absoluteFilePath() || !QFileInfo::exists(other->second))
            continue;
        DropboxItem& item = items.emplace_back(place, project.path, place, PlannedAction::UNKNOWN, QString());
        item.here = {file.size(), file.lastModified().toUTC()};
        item.Take({SyncOffer::Way::UPLOAD, SyncOffer::Reason::SAME_NAME});
    }
    return items;
}

TaskOf<Synced> SyncOne(const RepositoryManager::Provider& provider, TransferDialog& dialog,
                       const std::shared_ptr<ArrivingProjects>& run, const DropboxItem& item)
{
    ISyncProvider& server = dynamic_cast<ISyncProvider&>(*provider);
    if (item.reason == SyncOffer::Reason::SAME_NAME)
        co_return {SyncResult::NOT_AGREED, QuendaManager::GetOwnText(QStringLiteral("syncSameName")), true};
    const bool isDownload = item.action == PlannedAction::DOWNLOAD;
    const Synced left{
        SyncResult::NOT_AGREED,
        QuendaManager::GetOwnText(item.isTeam ? QStringLiteral("squadLeft") : QStringLiteral("changedHere")), true};
    if (!IsAsPlanned(*provider, item))
        co_return isDownload ? left : Synced{SyncResult::NOT_AGREED, item.entry->FailureText(SyncResult::NOT_AGREED)};
    const SyncOffer::Reason reason = item.entry->Offer().reason;
    if (item.isTeam && (reason == SyncOffer::Reason::CHANGED_ON_BOTH || reason == SyncOffer::Reason::OLDER ||
                        (isDownload && reason == SyncOffer::Reason::FOREIGN)))
        co_return left; // nobody could bring one of them back
    const ISyncProvider::Progress progress = dialog.Progress(item.displayPath);
    std::optional<SyncResult> result;
    Task transfer = Into(result, isDownload ? server.DownloadProject(item.entry, progress, run)
                                            : server.UploadProject(item.entry, progress, run));
    co_await dialog.Run(std::move(transfer));
    if (result == SyncResult::NOT_AGREED && run->otherSport)
        co_return {*result,
                   QuendaManager::GetOwnText(QStringLiteral("squadOfOtherSport"))
                       .arg(QuendaManager::SportText(*run->otherSport)),
                   true};
    if (result == SyncResult::NOT_AGREED && isDownload)
        co_return left;
    const SyncResult outcome = result.value_or(SyncResult::NETWORK_ERROR);
    co_return {outcome, item.entry->FailureText(outcome)};
}

Task RunSyncOperation(RepositoryManager::Provider provider, std::vector<DropboxItem> items, SyncAllFinished callback)
{
    const auto arriving = std::make_shared<ArrivingProjects>();
    int synced = 0;
    int failed = 0;
    Refusals refusals;
    Refusals left;
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("SyncAllRepository"));
    {
        TransferDialog dialog(int(items.size()));
        co_await Wait::NextFrame();
        bool isFull = false;
        for (size_t i = 0; i < items.size() && !dialog.IsCancelled(); ++i) {
            if (isFull && items[i].action != PlannedAction::DOWNLOAD) {
                ++failed;
                continue;
            }
            const auto [result, failure, isLeft] = co_await SyncOne(provider, dialog, arriving, items[i]);
            if (dialog.IsCancelled())
                break;
            const bool isCutOff = dialog.IsCutOff(result != SyncResult::NETWORK_ERROR);
            if (isLeft) {
                left.Add(items[i].displayPath, failure);
                continue;
            }
            synced += result == SyncResult::SUCCESS;
            failed += result != SyncResult::SUCCESS;
            if (result != SyncResult::SUCCESS)
                refusals.Add(items[i].displayPath, failure);
            isFull |= result == SyncResult::NO_ROOM;
            if (isCutOff || result == SyncResult::UNAUTHORIZED_ERROR || result == SyncResult::TOO_OFTEN) {
                failed += int(items.size() - i) - 1; // the others would fail, too
                break;
            }
        }
    }
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositorySyncAll"),
                                    {QStringLiteral("provider"), QStringLiteral("succeeded"), QStringLiteral("failed")},
                                    {provider->GetName(), QString::number(synced), QString::number(failed)});
    QStringList more{left.Text(), arriving->TellReplaced()};
    more.removeAll(QString());
    if (callback)
        callback(synced, failed, refusals.Text(), more.join(QStringLiteral("\n\n")));
    co_await arriving->Finish();
}

} // namespace

void DialogController::OpenSyncAllDialog(RepositoryManager::Provider provider, SyncAllFinished callback)
{
    std::vector<DropboxItem> plan = ProjectsOfSameName(*provider);
    for (const std::shared_ptr<SyncEntry>& entry : provider->GetSyncManager().GetAllSyncEntries()) {
        const SyncOffer offer = entry->Offer();
        if (!entry->isMine || entry->IsExternalTeam() || offer.way == SyncOffer::Way::NONE)
            continue;
        DropboxItem& item = plan.emplace_back(entry->fullRelativePath, QString(), entry->GetFriendlyName(),
                                              PlannedAction::UNKNOWN, entry->projectId);
        item.isTeam = entry->IsTeam();
        item.entry = entry;
        if (const auto here = LiesHere(*provider, *entry))
            item.here = {here->size, here->modifiedDate};
        if (entry->remoteCopy)
            item.there = {entry->remoteCopy->size, entry->remoteCopy->modifiedDate};
        item.Take(offer);
    }
    // One tap must not send everything to a club.
    for (DropboxItem& item : plan)
        item.isForAll = std::exchange(item.performAction, false);
    const auto chosen = [provider, callback](bool canceled, std::vector<DropboxItem> items) {
        std::erase_if(items, [](const DropboxItem& item) { return !item.performAction; });
        if (!canceled && !items.empty())
            ProgramRun::Instance->StartTask(RunSyncOperation(provider, std::move(items), callback));
    };
    Open<DropboxDialog>(std::move(plan), provider->GetName(), chosen);
}
