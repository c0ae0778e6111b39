#pragma once

#include "ui/DialogController.h"

#include <functional>

/// Shows the code that signs in to OneDrive. It is typed on a web page, on this device or on any other.
class OneDriveLoginDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString message MEMBER m_Message NOTIFY Changed)
    Q_PROPERTY(QString code MEMBER oneDriveCode NOTIFY Changed)

public:
    void StartDialog(const QString& message, const QString& code, const QString& url,
                     std::function<void()> aCancelledCallback);
    Q_INVOKABLE void OpenPageClicked();
    Q_INVOKABLE void CopyCodeClicked();
    void OkButtonClicked() override { OpenPageClicked(); }
    void CancelButtonClicked() override;

private:
    QString m_Message;
    QString oneDriveCode;
    QString oneDriveURL;
    std::function<void()> cancelCallback;
};

namespace DialogController {

/// While it is open already, the code that it shows stays.
inline void OpenOneDriveLoginDialog(const QString& message, const QString& code, const QString& url,
                                    std::function<void()> aCancelledCallback)
{
    if (!Get<OneDriveLoginDialog>()->IsShown())
        Open<OneDriveLoginDialog>(message, code, url, std::move(aCancelledCallback));
}
inline void CloseOneDriveLoginDialog()
{
    Close<OneDriveLoginDialog>();
}

} // namespace DialogController
