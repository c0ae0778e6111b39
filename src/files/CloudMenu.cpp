#include "files/CloudMenu.h"

#include "engine/Text.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoryDialog.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QPointer>

bool CloudMenu::Has(CloudDrives::DRIVE drive)
{
    return RemoteSettingsWrapper::GetBool(QStringLiteral("SHOW_CLOUD_BUTTONS"), true) && CloudDrives::IsOffered(drive);
}

void CloudMenu::OpenSyncMenu(int drive)
{
    m_Drive = drive;
    if (m_Drive >= 0)
        RepositoryManager::Instance().GetDrive(CloudDrives::DRIVE(m_Drive))->FollowSignIn();
    Q_EMIT Changed();
}

// All of this runs on the shell: the browser may close meanwhile.

void CloudMenu::DropboxLoginOut()
{
    const SyncManagerProvider* provider = Provider();
    if (!provider)
        return;
    const RepositoryManager::Provider repository = RepositoryManager::Instance().GetDrive(CloudDrives::DRIVE(m_Drive));
    CloseDropBox(); // a drive may ask for a code
    const auto changed = [menu = QPointer<CloudMenu>(this)] {
        if (menu)
            Q_EMIT menu->Changed();
    };
    if (provider->IsLogged())
        RepositoryDialog::SignOut(repository, changed);
    else
        RepositoryDialog::SignIn(repository, changed);
}

void CloudMenu::DropboxSync()
{
    SyncManagerProvider* provider = Provider();
    if (!CanSync())
        return;
    const auto drive = CloudDrives::DRIVE(m_Drive);
    CloseDropBox();
    const QPointer<CloudMenu> menu = this;
    const auto finished = [menu, drive](int succeeded, int failed, const SyncManagerProvider::MaybeError& error) {
        if (menu)
            menu->SyncFinished(drive, succeeded, failed, error);
    };
    ProgramRun::Instance->StartTask(provider->Sync(finished, {}, true, {}));
}

void CloudMenu::SyncFinished(CloudDrives::DRIVE drive, int succeeded, int failed,
                             const SyncManagerProvider::MaybeError& error)
{
    Q_EMIT Synced();
    DialogController::Get<LumoraProjectsDialog>()->ReadAnewNextTime();
    const QString reason = error ? error->message : QString();
    if (reason.isEmpty() || reason == QLatin1String("Cancel"))
        return;
    if (!CloudDrives::Get(drive)->IsLogged()) // it takes the tokens no more, or another window has changed them
        return RepositoryDialog::SayWhoIsSignedIn(RepositoryManager::Instance().GetDrive(drive));
    const QString what =
        failed > 0 ? QuendaManager::GetOwnText(QStringLiteral("notAllSynced")).arg(failed).arg(failed + succeeded)
                   : QuendaManager::GetOwnText(QStringLiteral("driveNotRead"));
    // The reason is the drive's own, whatever language is spoken here.
    DialogController::Say(what + QStringLiteral("\n\n") + Text::SetApart(reason));
}

void CloudMenu::DropboxOpencom()
{
    const auto drive = CloudDrives::DRIVE(m_Drive);
    CloseDropBox();
    UIUtils::ShowWebPage(CloudDrives::Site(drive));
}
