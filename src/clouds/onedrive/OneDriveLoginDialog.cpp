#include "clouds/onedrive/OneDriveLoginDialog.h"

#include "shell/localisation/QuendaText.h"
#include "ui/UIUtils.h"

#include <QClipboard>
#include <QGuiApplication>

void OneDriveLoginDialog::StartDialog(const QString& message, const QString& code, const QString& url,
                                      std::function<void()> aCancelledCallback)
{
    m_Message = message;
    oneDriveCode = code;
    oneDriveURL = url;
    cancelCallback = std::move(aCancelledCallback);
    Q_EMIT Changed();
}

void OneDriveLoginDialog::OpenPageClicked()
{
    UIUtils::ShowWebPage(oneDriveURL + QStringLiteral("?mkt=") + QuendaText::Repositories::ONE_DRIVE_LANG());
}

void OneDriveLoginDialog::CopyCodeClicked()
{
    QGuiApplication::clipboard()->setText(oneDriveCode);
}

void OneDriveLoginDialog::CancelButtonClicked()
{
    const std::function<void()> cancelled = std::exchange(cancelCallback, nullptr);
    DialogController::CloseOneDriveLoginDialog();
    if (cancelled)
        cancelled();
}
