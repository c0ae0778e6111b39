#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/TextComboBox.h"

#include <functional>

/// Where the boards of the open project are published for everyone: on the main site of the online service or on one
/// that a profile file has brought, by whom, and over which servers.
class LumoraExportDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(TextComboBox* profilesCombobox MEMBER profilesCombobox CONSTANT)
    Q_PROPERTY(bool isLoggedIn READ IsLoggedIn NOTIFY Changed)
    Q_PROPERTY(QString account READ Account NOTIFY Changed) ///< of who is signed in

public:
    TextComboBox* const profilesCombobox = new TextComboBox(this);

    void StartDialog();
    void CancelButtonClicked() override;

    Q_INVOKABLE void OnSharePressed();
    Q_INVOKABLE void LoginoutLumo();
    Q_INVOKABLE void OpenLumocom(); ///< the site's page
    Q_INVOKABLE void OnOpenSettingsPressed();
    Q_INVOKABLE void ImportFile(); ///< a profile, of which there may be several
    Q_INVOKABLE void OnReset();    ///< forgets all profiles but that of the main site

private:
    void LogIn(std::function<void()> next = {});
    static QString Title();
    static bool IsLoggedIn();
    static QString Account();
};

namespace DialogController {
inline void OpenLumoExportDialog()
{
    Open<LumoraExportDialog>();
}
} // namespace DialogController
