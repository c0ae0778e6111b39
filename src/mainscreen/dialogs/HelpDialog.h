#pragma once

#include "shell/Sports.h"
#include "ui/DialogController.h"
#include "ui/dialogs/ConfirmationDialog.h"

/// What helps people on: the tutorial project, and the web pages that there are addresses for. Only OK ends it.
class HelpDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString webinars READ Webinars CONSTANT) ///< their address
    Q_PROPERTY(QString sport READ Sport CONSTANT)       ///< of this window: "futsal"
    Q_PROPERTY(QStringList otherSports READ OtherSports CONSTANT)

public:
    void StartDialog() {}
    void OkButtonClicked() override { EndDialog(); }
    void CancelButtonClicked() override { EndDialog(); }

    Q_INVOKABLE void TutorialButtonClicked(); ///< asks before unsaved changes would be lost
    Q_INVOKABLE void WebinarsClicked() { Show(Webinars()); }
    Q_INVOKABLE void VideosButtonClicked();
    Q_INVOKABLE void ContactButtonClicked();
    Q_INVOKABLE void SportClicked(const QString& sport);

private:
    static QString Webinars();
    static QString Sport() { return Sports::OptionName(); }
    static QStringList OtherSports();
    void Show(const QString& page);
    void OpenProjectCallback(ConfirmationDialog::DialogResult::Value dialogResult);
    void EndDialog();
};

namespace DialogController {
inline void OpenHelpDialog()
{
    Open<HelpDialog>();
}
} // namespace DialogController
