#include "clouds/CloudSync.h"

#include "clouds/DropboxDialog.h"
#include "clouds/Refusals.h"
#include "clouds/SyncPlan.h"
#include "clouds/TransferDialog.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/UtcText.h"
#include "files/ArrivingProjects.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"

#include <QFileInfo>
#include <QScopeGuard>

#include <algorithm>

namespace {

using Provider = SyncManagerProvider;
using SyncAction = DropboxItem::DROPBOX_ACTION;

Provider::Error SyncError(const QString& message)
{
    return {Provider::Error::ERROR_TYPE::UNKNOWN, message};
}

QString SyncText(const char* key)
{
    return QuendaManager::GetOwnText(QString::fromLatin1(key));
}

/// Both tell why a project did not get across: null when it did. The new one lies beside the old until it has arrived
/// whole.
TaskOf<QString> Fetch(CloudSync::Drive drive, const DropboxItem& item, TransferDialog& dialog,
                      ArrivingProjects& arriving)
{
    const QString arrived = FileManagerSettings::GetTempFilePath(FileManagerSettings::SAVE_FILE_EXT);
    const auto removed = qScopeGuard([&arrived] { QFile::remove(arrived); });
    QString failure = SyncText("noAnswer");
    const Provider::SyncOperationFinished finished = [&failure](int succeeded, int, const Provider::MaybeError& error) {
        failure = succeeded > 0 ? QString() : error ? error->message : SyncText("noAnswer");
    };
    Task transfer = drive.provider->DownloadFile(item.remoteFileId.isEmpty() ? item.remotePath : item.remoteFileId,
                                                 arrived, finished, dialog.Progress(item.displayPath.mid(1)), {});
    co_await dialog.Run(std::move(transfer));
    if (!failure.isNull())
        co_return failure;
    bool isWhole = false;
    const auto check = [&] {
        isWhole = item.contentHash.isEmpty() ? QFileInfo(arrived).size() == item.remoteSize
                                             : drive.contentHash(arrived) == item.contentHash;
    };
    co_await Wait::Work(check);
    if (!isWhole)
        co_return SyncText("changedOnDrive");
    if (item.localModificationTime.isValid() && !Storage::SetLastChange(arrived, item.localModificationTime))
        Log::Error(QStringLiteral("Failed to SetLastWriteTime 1 ") + item.displayPath);
    co_return arriving.PutInPlace(arrived, item.localPath) ? QString() : SyncText("notSavedHere");
}

TaskOf<QString> Send(CloudSync::Drive drive, const DropboxItem& item, TransferDialog& dialog)
{
    QString failure = SyncText("noAnswer");
    const Provider::UploadOperationFinished finished = [&failure](bool success, const Provider::MaybeError& error,
                                                                  const QString&) {
        failure = success ? QString() : error ? error->message : SyncText("noAnswer");
    };
    // Its time now: it may have been saved since the plan was made.
    const QString time = UtcText::From(QFileInfo(item.localPath).lastModified());
    Task transfer = drive.provider->UploadFile(item.remotePath, item.localPath, item.remoteFileId, time, {}, finished,
                                               dialog.Progress(item.displayPath.mid(1)), {});
    co_await dialog.Run(std::move(transfer));
    co_return failure;
}

} // namespace

Task CloudSync::Run(Provider::SyncOperationFinished callback, QString baseFolder, bool showUI)
{
    if (IsLocked())
        co_return;
    const Drive drive = m_Drive;
    auto lock = std::make_shared<char>();
    m_Lock = lock;
    const auto finish = [&](int succeeded, int failed, const Provider::MaybeError& error) {
        lock.reset();
        if (callback)
            callback(succeeded, failed, error);
    };

    // ---- What there is
    std::vector<DropboxItem> plan;
    {
        bool isCancelled = false;
        std::optional<Activity> activity;
        if (showUI)
            activity.emplace(QuendaText::Activities::WAIT(), [&isCancelled] { isCancelled = true; });
        Provider::MaybeError error = SyncError(SyncText("noAnswer"));
        Provider::RemoteFiles files;
        const Provider::ListOperationFinished listed = [&](int, int, const Provider::MaybeError& reason,
                                                           const Provider::RemoteFiles& remoteFiles) {
            files = remoteFiles;
            error = files ? std::nullopt : reason ? reason : error;
        };
        const TaskHandle listing = ProgramRun::Instance->StartTask(drive.list(listed));
        const auto end = qScopeGuard([&listing] { listing.End(); });
        const auto isOver = [&] { return isCancelled || !listing.IsRunning(); };
        if (!isOver())
            co_await Wait::Until(isOver);
        if (isCancelled)
            co_return finish(0, 0, SyncError(QStringLiteral("Cancel")));
        if (error)
            co_return finish(0, 0, error);
        if (!showUI)
            co_return finish(1, 0, {});
        const QString folder =
            baseFolder.isNull() ? FileManagerSettings::GetApplicationDefaultProjectsPath() : baseFolder;
        const auto make = [&] { plan = SyncPlan::Make(folder, *files, drive.isDropbox, drive.contentHash); };
        co_await Wait::Work(make);
    }

    // ---- What the user wants of it
    bool isAnswered = false;
    bool isDeclined = true;
    const DropboxDialog::SyncAllDialogFinishedCallbackOld chosen = [&](bool canceled, std::vector<DropboxItem> items) {
        isAnswered = true;
        isDeclined = canceled;
        plan = std::move(items);
    };
    DialogController::OpenSyncAllDialog(plan, drive.isDropbox, chosen);
    const auto isClosed = [&] { return isAnswered || !DialogController::Get<DropboxDialog>()->IsShown(); };
    co_await Wait::Until(isClosed);
    if (isDeclined || plan.empty())
        co_return;

    // ---- One after the other
    GoogleAnalyticsHelper::LogEvent(drive.isDropbox ? QStringLiteral("DropboxSync") : QStringLiteral("GSync"));
    ArrivingProjects arriving;
    std::erase_if(plan, [](const DropboxItem& item) {
        return !item.performAction || (item.action != SyncAction::UPLOAD && item.action != SyncAction::DOWNLOAD);
    });
    if (plan.empty())
        co_return finish(0, 0, SyncError({}));
    int succeeded = 0;
    int failed = 0;
    QString reason;
    {
        Refusals refusals;
        TransferDialog dialog(int(plan.size()));
        co_await Wait::NextFrame();
        for (const DropboxItem& item : plan) {
            TaskOf<QString> transfer =
                item.action == SyncAction::DOWNLOAD ? Fetch(drive, item, dialog, arriving) : Send(drive, item, dialog);
            const QString failure = co_await std::move(transfer);
            succeeded += failure.isNull();
            failed += !failure.isNull();
            if (dialog.IsCancelled())
                break;
            const bool isFull = SyncError(failure).IsFull();
            if (!failure.isNull())
                refusals.Add(item.displayPath.mid(1), isFull ? SyncText("noRoomOnline") : failure);
            if (isFull || !drive.provider->IsLogged()) { // the others would fail, too
                failed = int(plan.size()) - succeeded;
                break;
            }
        }
        reason = dialog.IsCancelled() ? QStringLiteral("Cancel") : refusals.Text();
    }
    finish(succeeded, failed, SyncError(reason));
    co_await arriving.Finish();
}
