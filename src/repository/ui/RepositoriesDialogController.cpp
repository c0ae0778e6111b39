#include "repository/ui/RepositoriesDialogController.h"

#include "engine/Guid.h"
#include "engine/Storage.h"
#include "files/FileDialog.h"
#include "project/Takeover.h"
#include "repository/LumoSettings.h"
#include "repository/RepositoryUtils.h"
#include "repository/ui/LumoLoginDialog.h"
#include "repository/ui/LumoraExportDialog.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoryDialog.h"
#include "shell/CryptUtils.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/Waiting.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"
#include "ui/dialogs/TextInputDialog.h"

namespace {

/// What the interface shows for a provider. Drives are told apart by their names.
QString SignOf(IRepositoryProvider::REP_LOGO_TYPE type)
{
    using Type = IRepositoryProvider::REP_LOGO_TYPE;
    switch (type) {
    case Type::LUMO:
        return QStringLiteral("web");
    case Type::VDSPACE:
        return QStringLiteral("project");
    case Type::DROPBOX:
    case Type::DRIVE:
    case Type::ONEDRIVE:
        return QStringLiteral("cloud");
    case Type::REST:
    case Type::CUSTOM:
        break;
    }
    return QStringLiteral("server");
}

/// Any web page can name any server, which would then ask for a password.
void AskAboutLink(const IRepositoryProvider& repository, std::function<void()> add)
{
    const QString question = QuendaManager::GetOwnText(QStringLiteral("addFromLink"));
    DialogController::Ask(question.arg(repository.GetName(), repository.GetPasswordHost()),
                          [add = std::move(add)](bool isYes) {
                              if (isYes)
                                  add();
                          });
}

} // namespace

void RepositoriesDialogController::StartDialog(MODE a_Mode)
{
    m_CurrentMode = a_Mode;
    m_Providers = a_Mode == MODE::SHARE ? RepositoryManager::Instance().GetUploadPostProviders()
                                        : RepositoryManager::Instance().GetAllRepositoryProviders();
    if (RemoteSettingsWrapper::GetBool(QStringLiteral("REP_HIDE_LUMORA"), false))
        std::erase_if(m_Providers,
                      [](const RepositoryManager::Provider& provider) { return provider->IsDefaultProfile(); });
    for (const RepositoryManager::Provider& provider : m_Providers)
        provider->FollowSignIn();
    Q_EMIT Changed();
}

void RepositoriesDialogController::CancelButtonClicked()
{
    DialogController::Close<RepositoriesDialogController>();
}

QVariantList RepositoriesDialogController::Repositories() const
{
    QVariantList rows;
    for (const RepositoryManager::Provider& provider : m_Providers) {
        const std::optional<UserInfo> user = provider->IsLoggedIn() ? provider->GetCurrentUserInfo() : std::nullopt;
        rows.append(QVariantMap{{QStringLiteral("name"), provider->GetName()},
                                {QStringLiteral("icon"), SignOf(provider->GetLogoType())},
                                {QStringLiteral("user"), !user                   ? QString()
                                                         : user->email.isEmpty() ? user->name
                                                                                 : user->email}});
    }
    return rows;
}

void RepositoriesDialogController::OnRepositoryClicked(int index)
{
    const RepositoryManager::Provider provider = m_Providers.at(size_t(index));
    const MODE mode = m_CurrentMode;
    if (mode == MODE::SHARE)
        return GoOn(provider);
    CancelButtonClicked();
    if (mode == MODE::GET)
        DialogController::OpenRepositoryDialog(provider);
}

/// To what one came for, by way of signing in.
void RepositoriesDialogController::GoOn(const RepositoryManager::Provider& provider)
{
    const bool isSharing = m_CurrentMode == MODE::SHARE;
    if (const auto site = std::dynamic_pointer_cast<LumoProfile>(provider); site && isSharing) {
        CancelButtonClicked();
        LumoSettings::SetCurrentSelected(site);
        LumoSettings::Save();
        return DialogController::OpenLumoExportDialog(); // sites take boards there alone
    }
    const auto showProjects = [provider, isSharing] {
        if (!provider->IsLoggedIn())
            return;
        const auto show = [=] { DialogController::OpenLumoraProjectsDialog(provider, isSharing); };
        if (isSharing)
            Takeover::AskAndThen(show); // others get the project as it was last saved
        else
            show();
    };
    if (provider->IsLoggedIn())
        showProjects();
    else
        RepositoryDialog::SignIn(provider, showProjects);
}

// ---- Adding

void RepositoriesDialogController::AddFromURL()
{
    DialogController::OpenTextInputDialog(QuendaText::Repositories::ENTER_URL(), QString(), false,
                                          [](TextInputDialog::DialogResult result, const QString& address) {
                                              if (result == TextInputDialog::ok && !UIUtils::Pasted(address).isEmpty())
                                                  ProgramRun::Instance->StartTask(
                                                      DownloadProfile(UIUtils::Pasted(address), Origin::TYPED));
                                          });
}

void RepositoriesDialogController::AddFromFile()
{
    SystemFileDialog::Ask(FileManagerSettings::PathType::Project,
                          {.title = QuendaText::Repositories::ADD_FROM_FILE(),
                           .filter = FileManagerSettings::REPOSITORY_PROFILE_FILE_FILTER,
                           .folder = FileManagerSettings::GetApplicationProjectsPath(),
                           .name = {}},
                          [](const QString& path) {
                              if (!path.isEmpty())
                                  ImportFile(path);
                          });
}

void RepositoriesDialogController::ImportFile(const QString& path)
{
    const QByteArray profile = Storage::Read(path).value_or(QByteArray());
    if (path.endsWith(FileManagerSettings::LUMO_PROFILE_FILE_EXT, Qt::CaseInsensitive))
        ImportOnlineProfile(profile, Origin::FILE);
    else
        AddProfile(profile, Origin::FILE);
}

void RepositoriesDialogController::AddFromLink(const QString& profileUrl)
{
    ProgramRun::Instance->StartTask(
        DownloadProfile(QUrl::fromPercentEncoding(profileUrl.toUtf8()).trimmed(), Origin::LINK));
}

Task RepositoriesDialogController::DownloadProfile(QString address, Origin origin)
{
    if (!address.contains(QLatin1String("://")))
        address.prepend(QLatin1String("https://"));
    WebRequest request(address);
    const bool isOver = co_await WaitFor(request.Transfer());
    if (!isOver)
        co_return;
    const std::optional<ServerAnswer> answer = ServerAnswerOf(request.Status());
    const QString host = RepositoryUtils::ShownHost(QUrl(address));
    if (host.isEmpty())
        DialogController::Say(QuendaText::Repositories::INVALID_PROFILE());
    else if (request.Error().isEmpty() && answer && *answer != ServerAnswer::GONE)
        DialogController::Say(TextOf(*answer));
    else if (!request.Error().isEmpty() || request.Status() != 200)
        DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("repositoryNotReached")).arg(host));
    else
        AddProfile(request.Answer(), origin);
}

void RepositoriesDialogController::AddProfile(const QByteArray& profile, Origin origin)
{
    const std::optional<Json> json = ReadJson(CryptUtils::ReadCrypto(profile, true).toUtf8());
    auto repository = std::make_shared<RepositoryInstance>();
    if (!json || !JsonRecord::Read(*json, *repository))
        return DialogController::Say(QuendaText::Repositories::INVALID_PROFILE());
    if (origin != Origin::FILE && (repository->uniqueId.isEmpty() || repository->host.isEmpty()))
        return ImportOnlineProfile(profile, origin);
    if (origin == Origin::FILE && repository->uniqueId.isEmpty())
        repository->uniqueId = Guid::ToText(QUuid::createUuid());
    if (!repository->IsUsable())
        return DialogController::Say(QuendaText::Repositories::INVALID_PROFILE());
    if (origin != Origin::LINK || RepositoryManager::Instance().RepositoryExists(repository->uniqueId))
        return Add(repository);
    AskAboutLink(*repository, [repository] { Add(repository); });
}

void RepositoriesDialogController::Add(const std::shared_ptr<RepositoryInstance>& repository)
{
    if (RepositoryManager::Instance().AddRepository(repository, true, false))
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositoryAdded"), QStringLiteral("provider"),
                                        repository->GetName());
    Added(RepositoryManager::Instance().GetRepositoryFromId(repository->uniqueId)); // which may have been there before
}

void RepositoriesDialogController::Added(const RepositoryManager::Provider& provider)
{
    if (auto* dialog = DialogController::Get<LumoraExportDialog>(); dialog->IsShown())
        dialog->StartDialog();
    auto* dialog = DialogController::Get<RepositoriesDialogController>();
    if (!dialog->IsShown())
        return;
    dialog->StartDialog(dialog->m_CurrentMode);
    dialog->GoOn(provider);
}

/// A site of the online service joins once someone has signed in to it.
void RepositoriesDialogController::ImportOnlineProfile(const QByteArray& bytes, Origin origin)
{
    const LumoSettings::Profile profile = LumoSettings::ReadProfile(bytes);
    if (!profile)
        return DialogController::Say(QuendaText::Repositories::INVALID_PROFILE());
    const auto signIn = [profile] {
        DialogController::OpenLumoLoginDialog(profile, [profile](bool hasRegistered) {
            if (!hasRegistered)
                return;
            if (LumoSettings::AddProfile(profile))
                GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositoryAdded"), QStringLiteral("provider"),
                                                profile->GetName());
            const auto& sites = LumoSettings::profilesContainer.profiles; // it may have been there before
            Added(*std::ranges::find(sites, profile->GetUniqueId(),
                                     [](const LumoSettings::Profile& site) { return site->GetUniqueId(); }));
        });
    };
    if (origin == Origin::LINK)
        AskAboutLink(*profile, signIn);
    else
        signIn();
}

void DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE mode)
{
    Close<FileDialog>();
    Close<LumoraProjectsDialog>();
    Close<RepositoryDialog>();
    if (Get<RepositoriesDialogController>()->IsShown())
        Get<RepositoriesDialogController>()->StartDialog(mode);
    else
        Open<RepositoriesDialogController>(mode);
}
