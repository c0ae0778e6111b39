#include "repository/ui/RepositorySyncAll.h"

#include "clouds/DropboxDialog.h"
#include "clouds/TransferDialog.h"
#include "engine/TaskResult.h"
#include "files/ArrivingProjects.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"

using PlannedAction = DropboxItem::DROPBOX_ACTION;
using SyncResult = SYNC_OPERATION_RESULT;

namespace {

struct Synced
{
    SyncResult result = SyncResult::UNKNOWN_ERROR;
    QString failure = {}; ///< for people
};

TaskOf<Synced> SyncOne(ISyncProvider& server, TransferDialog& dialog, const std::shared_ptr<ArrivingProjects>& arriving,
                       std::shared_ptr<SyncEntry> entry, bool download)
{
    const ISyncProvider::Progress progress = dialog.Progress(entry->GetFriendlyName());
    const auto outcome = [](SyncResult result) {
        return Synced{result, ErrorExtensionMethods::ToFriendlyString(result)};
    };
    if (!download && entry->remoteCopy) { // another device may have sent something since the list was made
        const SyncEntry::FileEntry listed = *entry->remoteCopy;
        const SyncResult refreshed = co_await server.RefreshSyncEntry(entry);
        if (refreshed != SyncResult::SUCCESS)
            co_return outcome(refreshed);
        if (entry->remoteCopy && !entry->remoteCopy->IsEqual(listed))
            co_return {SyncResult::UNKNOWN_ERROR, QuendaManager::GetOwnText(QStringLiteral("changedOnServer"))};
    }
    std::optional<SyncResult> result;
    Task transfer = Into(result, download ? server.DownloadProject(entry, progress, arriving)
                                          : server.UploadProject(entry, progress));
    co_await dialog.Run(std::move(transfer));
    co_return outcome(result.value_or(SyncResult::NETWORK_ERROR));
}

Task RunSyncOperation(RepositoryManager::Provider provider, std::vector<DropboxItem> items, SyncAllFinished callback)
{
    auto* server = dynamic_cast<ISyncProvider*>(provider.get());
    const ISyncManager::Entries entries = provider->GetSyncManager().GetAllSyncEntries();
    const auto arriving = std::make_shared<ArrivingProjects>();
    int synced = 0;
    int failed = 0;
    QString reason;
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("SyncAllRepository"));
    {
        TransferDialog dialog(int(items.size()));
        co_await Wait::NextFrame();
        for (size_t i = 0; i < items.size() && !dialog.IsCancelled(); ++i) {
            const auto entry = std::ranges::find_if(entries, [&](const std::shared_ptr<SyncEntry>& known) {
                return known->isMine && known->fullRelativePath == items[i].remotePath; // others share some, too
            });
            if (entry == entries.end())
                continue;
            const bool isDownload = items[i].action == PlannedAction::DOWNLOAD;
            const auto [result, failure] = co_await SyncOne(*server, dialog, arriving, *entry, isDownload);
            if (dialog.IsCancelled())
                break;
            synced += result == SyncResult::SUCCESS;
            failed += result != SyncResult::SUCCESS;
            if (reason.isEmpty())
                reason = failure;
            if (result == SyncResult::NETWORK_ERROR || result == SyncResult::UNAUTHORIZED_ERROR) {
                failed = int(items.size()) - synced; // the others would fail, too
                break;
            }
        }
    }
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositorySyncAll"),
                                    {QStringLiteral("provider"), QStringLiteral("succeeded"), QStringLiteral("failed")},
                                    {provider->GetName(), QString::number(synced), QString::number(failed)});
    if (callback)
        callback(synced, failed, reason);
    co_await arriving->Finish();
}

} // namespace

void DialogController::OpenSyncAllDialog(RepositoryManager::Provider provider, SyncAllFinished callback)
{
    std::vector<DropboxItem> plan;
    for (const std::shared_ptr<SyncEntry>& entry : provider->GetSyncManager().GetAllSyncEntries()) {
        // Equally long ones may differ all the same: the newer side counts.
        const int suggested = entry->GetPossibleActions().suggested;
        const bool isDownload = suggested & SyncEntry::DOWNLOAD_PROJECT;
        if (!entry->isMine || entry->IsExternalTeam() || (!isDownload && !(suggested & SyncEntry::UPLOAD_PROJECT)))
            continue;
        DropboxItem& item =
            plan.emplace_back(entry->fullRelativePath, QString(), entry->GetFriendlyName(),
                              isDownload ? PlannedAction::DOWNLOAD : PlannedAction::UPLOAD, entry->projectId);
        item.displayPath = entry->GetFriendlyName();
        item.isTeam = entry->IsTeam();
        item.performAction = false;
        const std::optional<SyncEntry::FileEntry>& newer = isDownload ? entry->remoteCopy : entry->localCopy;
        const std::optional<SyncEntry::FileEntry>& older = isDownload ? entry->localCopy : entry->remoteCopy;
        item.localModificationTime = newer->modifiedDate;
        item.replacedTime = older ? older->modifiedDate : QDateTime();
    }
    const auto chosen = [provider, callback](bool canceled, std::vector<DropboxItem> items) {
        std::erase_if(items, [](const DropboxItem& item) { return !item.performAction; });
        if (!canceled && !items.empty())
            ProgramRun::Instance->StartTask(RunSyncOperation(provider, std::move(items), callback));
    };
    Open<DropboxDialog>(std::move(plan), provider->GetName(), chosen);
}
