#pragma once

#include "clouds/onedrive/OneDriveClient.h"
#include "engine/SceneObject.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// Tries the OneDrive client on a real account: signs in at once, then asks for a little of everything. What comes back
/// is in the log. A scene of its own, for those who work on the program.
class OneDriveTest : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the scene")
    Q_PROPERTY(QString text MEMBER messageToShow NOTIFY Changed)

public:
    Q_INVOKABLE void RunTests() { StartTask(RunAll()); }

    Task RenewToken();
    Task GetMe();
    Task ListFiles();
    Task ListGroups();
    /// The one that the deployment names. Fails with an error.
    Task DownloadFile();

Q_SIGNALS:
    void Changed();

protected:
    void OnStarted() override;

private:
    Task Auth();
    Task RunAll();
    Task WalkPages(QString place, std::function<void(const Json::array_t& entries)> look);
    void Show(const QString& message);

    OneDriveClient oneDriveClient;
    QString messageToShow;
};
