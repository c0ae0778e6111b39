#pragma once

#include "clouds/CloudDrives.h"
#include "clouds/SyncManagerProvider.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// The file browser's buttons for cloud drives, and the small menu that each of them opens: sign in or out, sync, and
/// see the drive in a browser.
class CloudMenu : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the file browser")
    Q_PROPERTY(bool hasDropbox READ HasDropbox NOTIFY Changed)
    Q_PROPERTY(bool hasGoogleDrive READ HasGoogleDrive NOTIFY Changed)
    Q_PROPERTY(int openDrive MEMBER m_Drive NOTIFY Changed) ///< whose menu it is; -1: closed
    Q_PROPERTY(bool isLogged READ IsLogged NOTIFY Changed)
    Q_PROPERTY(bool canSync READ CanSync NOTIFY Changed)

public:
    using QObject::QObject;

    Q_INVOKABLE void OpenDropBox() { OpenSyncMenu(CloudDrives::DROPBOX); }
    Q_INVOKABLE void OpenGDriveSync() { OpenSyncMenu(CloudDrives::GOOGLE); }
    Q_INVOKABLE void CloseDropBox() { OpenSyncMenu(-1); }

    Q_INVOKABLE void DropboxLoginOut();
    Q_INVOKABLE void DropboxSync();
    Q_INVOKABLE void DropboxOpencom();

Q_SIGNALS:
    void Changed();
    void Synced(); ///< the projects here may be others now

private:
    void OpenSyncMenu(int drive);
    void SyncFinished(CloudDrives::DRIVE drive, int succeeded, int failed,
                      const SyncManagerProvider::MaybeError& error);

    static bool Has(CloudDrives::DRIVE drive);
    bool HasDropbox() const { return Has(CloudDrives::DROPBOX); }
    bool HasGoogleDrive() const { return Has(CloudDrives::GOOGLE); }
    SyncManagerProvider* Provider() const
    {
        return m_Drive < 0 ? nullptr : CloudDrives::Get(CloudDrives::DRIVE(m_Drive));
    }
    bool IsLogged() const { return Provider() && Provider()->IsLogged(); }
    bool CanSync() const { return IsLogged() && !Provider()->IsLocked(); }

    int m_Drive = -1;
};
