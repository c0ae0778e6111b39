#pragma once

#include "repository/RepositoryManager.h"
#include "ui/DialogController.h"

/// The repositories that there are: each leads to a dialog of its own. Others are added by their address or from a
/// file.
class RepositoriesDialogController : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QVariantList repositories READ Repositories NOTIFY Changed)

public:
    enum class MODE
    {
        GET = 0,     ///< projects from one
        SHARE = 1,   ///< the open project with one
        SETTINGS = 2 ///< all
    };

    void StartDialog(MODE a_Mode);
    void CancelButtonClicked() override;
    Q_INVOKABLE void OnRepositoryClicked(int index);
    Q_INVOKABLE void AddFromURL();
    Q_INVOKABLE void AddFromFile();

    /// A profile that the system handed over, or a person chose. The file stays where it is.
    static void ImportFile(const QString& path);
    /// A profile that a web page names, with percent signs and all. Asks first.
    static void AddFromLink(const QString& profileUrl);

private:
    enum class Origin
    {
        TYPED, ///< the address
        FILE,
        LINK
    };
    static Task DownloadProfile(QString address, Origin origin);
    static void AddProfile(const QByteArray& profile, Origin origin);
    static void Add(const std::shared_ptr<RepositoryInstance>& repository);
    static void ImportOnlineProfile(const QByteArray& profile, Origin origin);
    static void Added(const RepositoryManager::Provider& provider); ///< the lists on show follow
    void GoOn(const RepositoryManager::Provider& provider);
    QVariantList Repositories() const;

    RepositoryManager::Providers m_Providers;
    MODE m_CurrentMode = MODE::GET;
};

namespace DialogController {
void OpenRepositoriesDialog(RepositoriesDialogController::MODE mode);
} // namespace DialogController
