#include "clouds/CloudSync.h"

#include "clouds/DropboxDialog.h"
#include "clouds/Refusals.h"
#include "clouds/SyncPlan.h"
#include "clouds/TransferDialog.h"
#include "engine/FileStamp.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/UtcText.h"
#include "engine/WebRequest.h"
#include "files/ArrivingProjects.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/ProjectPaths.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"

#include <QFileInfo>
#include <QScopeGuard>

#include <algorithm>

namespace {

using Provider = SyncManagerProvider;
using SyncAction = DropboxItem::DROPBOX_ACTION;

/// In the program's own words
Provider::Error SyncError(const QString& message)
{
    return {Provider::Error::ERROR_TYPE::INTERNAL_ERROR, message};
}

Provider::Error SyncFailure(const char* key)
{
    return SyncError(QuendaManager::GetOwnText(QString::fromLatin1(key)));
}

/// One run of transfers. Each tells why a project did not get across: nothing when it did.
struct SyncRun
{
    const CloudSync::Drive& drive;
    const InStep& notes;
    ArrivingProjects& arriving;
    TransferDialog& dialog;

    TaskOf<Provider::MaybeError> Fetch(const DropboxItem& item);
    TaskOf<Provider::MaybeError> Send(const DropboxItem& item);

private:
    Task Upload(const DropboxItem& item, Provider::ProgressCallback progress, Provider::MaybeError* failure);
    void NoteInStep(const DropboxItem& item, const QFileInfo& here, const SyncOffer::Version& there,
                    const QString& tags) const;
};

/// The new one lies beside the old until it has arrived whole.
TaskOf<Provider::MaybeError> SyncRun::Fetch(const DropboxItem& item)
{
    const QString arrived = FileManagerSettings::GetTempFilePath(FileManagerSettings::SAVE_FILE_EXT);
    const auto removed = qScopeGuard([&arrived] { QFile::remove(arrived); });
    Provider::MaybeError failure = SyncFailure("noAnswer");
    const Provider::SyncOperationFinished finished = [&failure](int succeeded, int, const Provider::MaybeError& error) {
        failure = succeeded > 0 ? std::nullopt : error ? error : failure;
    };
    Task transfer = drive.provider->DownloadFile(item.remoteFileId.isEmpty() ? item.remotePath : item.remoteFileId,
                                                 arrived, finished, dialog.Progress(item.displayPath), {});
    co_await dialog.Run(std::move(transfer));
    if (failure)
        co_return failure;
    bool isWhole = false;
    const auto check = [&] {
        isWhole = item.there->hash.isEmpty() ? QFileInfo(arrived).size() == item.there->size
                                             : drive.provider->ContentHash(arrived) == item.there->hash;
    };
    co_await Wait::Work(check);
    if (!isWhole || !ArrivingProjects::IsWhole(arrived))
        co_return SyncFailure("changedOnDrive");
    if (item.there->changed.isValid() && !Storage::SetLastChange(arrived, item.there->changed))
        Log::Error(QStringLiteral("Failed to SetLastWriteTime 1 ") + item.displayPath);
    const QString tags = drive.provider->TagsIn(arrived);
    const QString seen = item.here ? FileStamp(item.here->changed, item.here->size) : QString();
    const ArrivingProjects::Outcome outcome = arriving.PutInPlace(arrived, item.localPath, seen);
    if (outcome != ArrivingProjects::Outcome::IN_PLACE)
        co_return SyncFailure(outcome == ArrivingProjects::Outcome::CHANGED_HERE ? "changedHere" : "notSavedHere");
    QFileInfo here(item.localPath);
    here.stat(); // now: another window may save it at any time
    NoteInStep(item, here, *item.there, tags);
    co_return std::nullopt;
}

TaskOf<Provider::MaybeError> SyncRun::Send(const DropboxItem& item)
{
    if (item.reason == SyncOffer::Reason::SAME_NAME)
        co_return SyncFailure("syncSameName");
    if (!ArrivingProjects::IsWhole(item.localPath))
        co_return SyncFailure(QFileInfo::exists(item.localPath) ? "damagedHere" : "changedHere");
    Provider::MaybeError failure = SyncFailure("noAnswer");
    Task transfer = Upload(item, dialog.Progress(item.displayPath), &failure);
    co_await dialog.Run(std::move(transfer));
    co_return failure;
}

Task SyncRun::Upload(const DropboxItem& item, Provider::ProgressCallback progress, Provider::MaybeError* failure)
{
    // As it is now: it may have been saved since the plan was made, and another device may have sent something.
    const QFileInfo file(item.localPath);
    SyncOffer::Version sent{file.size(), file.lastModified(), {}};
    const auto read = [&] { sent.hash = drive.provider->ContentHash(item.localPath); };
    co_await Wait::Work(read);
    const Provider::FoundFile found = co_await drive.provider->FindFile(item.remotePath, item.remoteFileId, {});
    if (found.error) {
        *failure = found.error;
        co_return;
    }
    if (found.file && !sent.hash.isEmpty() && found.file->contentHash == sent.hash) { // only the answer got lost
        failure->reset();
        co_return NoteInStep(item, file, found.file->Version(), drive.provider->TagsIn(item.localPath));
    }
    if (found.file ? !item.there || !SyncOffer::IsSameThere(found.file->Version(), *item.there)
                   : item.there.has_value()) {
        *failure = found.file ? SyncFailure("changedMeanwhile")
                              : SyncError(QuendaText::RepositoryErrors::REMOTE_FILE_NOT_FOUND());
        co_return;
    }
    const InStep::Notes before = notes.Read();
    const auto note = before.find(ProjectPaths::KeyOf(item.remotePath.mid(1)));
    const Provider::RemoteFile there = found.file.value_or(Provider::RemoteFile());
    const QString known = note == before.end() ? QString() : note->second.TagsKnownTo(there.fileid);
    const QString tags = drive.provider->TagsFor(item.localPath, known, there.aggregateFilterIds);
    const Provider::UploadOperationFinished finished = [&](bool success, const Provider::MaybeError& error,
                                                           const QString& fileId) {
        *failure = success ? std::nullopt : error ? error : *failure;
        sent.id = fileId;
    };
    co_await drive.provider->UploadFile(item.remotePath, item.localPath, item.remoteFileId, UtcText::From(sent.changed),
                                        tags, finished, progress, {});
    if (!*failure)
        NoteInStep(item, file, sent, drive.provider->TagsIn(item.localPath));
}

void SyncRun::NoteInStep(const DropboxItem& item, const QFileInfo& here, const SyncOffer::Version& there,
                         const QString& tags) const
{
    const InStep::Note note{
        {here.size(), here.lastModified()}, {there.size, there.changed}, there.id, there.hash, tags};
    notes.Write({{ProjectPaths::KeyOf(item.remotePath.mid(1)), note}});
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
    const QString folder = baseFolder.isNull() ? FileManagerSettings::GetApplicationDefaultProjectsPath() : baseFolder;
    std::optional<InStep> notes;
    std::vector<DropboxItem> plan;
    {
        const WebRequest::Patient patient;
        bool isCancelled = false;
        std::optional<Activity> activity;
        if (showUI)
            activity.emplace(QuendaText::Activities::WAIT(), [&isCancelled] { isCancelled = true; });
        Provider::MaybeError error = SyncFailure("noAnswer");
        Provider::RemoteFiles files;
        const Provider::ListOperationFinished listed = [&](int, int, const Provider::MaybeError& reason,
                                                           const Provider::RemoteFiles& remoteFiles) {
            files = remoteFiles;
            error = files ? std::nullopt : reason ? SyncError(reason->Text()) : error;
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
        notes = InStep::OfFolder(drive.provider->Record(), folder);
        const auto make = [&] {
            const auto hash = [&drive](const QString& path) { return drive.provider->ContentHash(path); };
            const InStep::Notes before = notes->Read();
            SyncPlan made = SyncPlan::Make(folder, *files, drive.isDropbox, hash, before);
            for (const DropboxItem& item : made.items) { // what was tagged there is so here, or others did it
                const QString key = item.tags.isEmpty() ? QString() : ProjectPaths::KeyOf(item.remotePath.mid(1));
                if (const auto note = made.notes.find(key); note != made.notes.end() && note->second)
                    if (!before.contains(key))
                        note->second->tags = drive.provider->TagsIn(item.localPath);
            }
            if (!made.notes.empty())
                notes->Write(made.notes);
            plan = std::move(made.items);
        };
        co_await Wait::Work(make);
        if (isCancelled)
            co_return finish(0, 0, SyncError(QStringLiteral("Cancel")));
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
        const WebRequest::Patient patient;
        Refusals refusals;
        TransferDialog dialog(int(plan.size()));
        SyncRun run{drive, *notes, arriving, dialog};
        co_await Wait::NextFrame();
        bool isFull = false;
        for (const DropboxItem& item : plan) {
            const bool isDownload = item.action == SyncAction::DOWNLOAD;
            if (isFull && !isDownload) {
                ++failed;
                continue;
            }
            TaskOf<Provider::MaybeError> transfer = isDownload ? run.Fetch(item) : run.Send(item);
            const Provider::MaybeError failure = co_await std::move(transfer);
            succeeded += !failure;
            failed += failure.has_value();
            if (dialog.IsCancelled())
                break;
            const bool isCutOff = dialog.IsCutOff(!failure || !failure->IsOffline());
            if (!failure)
                continue;
            refusals.Add(item.displayPath, failure->Text());
            isFull |= failure->Answer() == ServerAnswer::NO_ROOM;
            if (isCutOff || failure->Answer() == ServerAnswer::TOO_OFTEN || !drive.provider->IsLogged()) {
                failed = int(plan.size()) - succeeded; // the others would fail, too
                break;
            }
        }
        reason = dialog.IsCancelled() ? QStringLiteral("Cancel") : refusals.Text();
    }
    finish(succeeded, failed, SyncError(reason));
    co_await arriving.Finish();
}
