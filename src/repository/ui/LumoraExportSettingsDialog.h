#pragma once

#include "ui/DialogController.h"

#include <memory>
#include <vector>

class LumoProfile;

/// The servers that one profile of the online service works with, for those who run their own. What is left empty is
/// as the profile came.
class LumoraExportSettingsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QString userAccount READ UserAccount NOTIFY Changed)
    Q_PROPERTY(QString serverAddress MEMBER m_ServerAddress NOTIFY Changed)
    Q_PROPERTY(QString serverSignalAddress MEMBER m_SignalAddress NOTIFY Changed)
    Q_PROPERTY(QString serverProjectsAddress MEMBER m_ProjectsAddress NOTIFY Changed)
    Q_PROPERTY(QString ftpAccount MEMBER m_FtpAccount NOTIFY Changed)
    Q_PROPERTY(QString ftpPWD MEMBER m_FtpPassword NOTIFY Changed)

public:
    using Profile = std::shared_ptr<LumoProfile>;

    void StartDialog(Profile currentProfile);
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    Q_INVOKABLE void OnResetPressed() { StartDialog(m_currentProfile); }

private:
    struct Field
    {
        QString& text;
        QString& value;
        const QString& byDefault;
    };
    std::vector<Field> Fields();
    QString Title() const;
    static QString UserAccount();

    Profile m_currentProfile;
    QString m_ServerAddress;
    QString m_SignalAddress;
    QString m_ProjectsAddress;
    QString m_FtpAccount;
    QString m_FtpPassword;
};

namespace DialogController {
void OpenLumoExportSettingsDialog(); ///< of the selected profile
} // namespace DialogController
