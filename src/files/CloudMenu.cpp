#include "files/CloudMenu.h"

#include "engine/Text.h"
#include "repository/ui/RepositoryDialog.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QPointer>

void CloudMenu::OpenSyncMenu(int drive)
{
    m_Drive = drive;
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
    CloseDropBox();
    const QPointer<CloudMenu> menu = this;
    const auto finished = [menu, provider](int succeeded, int failed, const SyncManagerProvider::MaybeError& error) {
        if (menu)
            menu->SyncFinished(*provider, succeeded, failed, error);
    };
    ProgramRun::Instance->StartTask(provider->Sync(finished, {}, true, {}));
}

void CloudMenu::SyncFinished(const SyncManagerProvider& provider, int succeeded, int failed,
                             const SyncManagerProvider::MaybeError& error)
{
    Q_EMIT Synced();
    const QString reason = error ? error->message : QString();
    if (reason.isEmpty() || reason == QLatin1String("Cancel"))
        return;
    if (!provider.IsLogged()) // the drive takes its tokens no more
        return DialogController::Say(QuendaText::AUTHENTICATION_FAILED());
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
