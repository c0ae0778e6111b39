/*
 * Looks up one project by its id and decides what to show: the panel about it, the sign-in, or a
 * message. A sign-in that succeeds starts the same lookup again from the beginning.
 */
#include "repository/ui/RepositoryQuickProjectDialog.h"

#include "files/FileDialog.h"
#include "repository/ui/LumoLoginDialog.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "repository/ui/RepositoryDialog.h"
#include "repository/ui/RepositoryItemAdvancedInfo.h"
#include "shell/ProgramRun.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"

using SyncResult = SYNC_OPERATION_RESULT;

Task RepositoryQuickProjectDialog::GetProjectInfo(RepositoryManager::Provider provider, QString projectId)
{
    provider->FollowSignIn();
    ISyncProvider::Found found;
    {
        // Lives only in this block, so the notice is gone before a dialog opens below.
        const Activity activity(QuendaText::Activities::WAIT());
        found = co_await dynamic_cast<ISyncProvider&>(*provider).GetProjectFullEntry(projectId);
    }
    const auto& [result, project, entry] = found;
    // Success alone is not enough: the entry or the project may still be absent.
    if (result == SyncResult::SUCCESS && entry && project) {
        const ProjectActions actions{provider, entry, project};
        DialogController::OpenRepositoryItemAdvancedInfo(actions);
        if (entry->GetSyncStatus() == SyncEntry::SYNC_STATUS::SYNCED)
            actions.Open();
        co_return;
    }
    // Signing in does not help against a broken connection, so that error is told instead.
    if (!provider->IsLoggedIn() && result != SyncResult::NETWORK_ERROR) {
        // Captured by value, because this coroutine has ended by the time the dialog answers.
        DialogController::OpenLumoLoginDialog(provider, [provider, projectId](bool hasRegistered) {
            if (hasRegistered)
                ProgramRun::Instance->StartTask(GetProjectInfo(provider, projectId));
        });
        co_return;
    }
    // Success here means that the answer lacked the entry or the project, so it is told as not
    // found.
    DialogController::Say(
        ErrorExtensionMethods::ToFriendlyString(result == SyncResult::SUCCESS ? SyncResult::REMOTE_NOT_FOUND : result));
}

void DialogController::OpenRepositoryQuickProjectDialog(RepositoryManager::Provider provider, const QString& projectId)
{
    // Closed before the lookup begins, hence also when it fails.
    Close<FileDialog>();
    Close<RepositoryItemAdvancedInfo>();
    Close<LumoraProjectsDialog>();
    Close<RepositoriesDialogController>();
    Close<RepositoryDialog>();
    ProgramRun::Instance->StartTask(RepositoryQuickProjectDialog::GetProjectInfo(std::move(provider), projectId));
}
