#include "repository/RepositoryInstance.h"

#include "engine/Guid.h"
#include "engine/Storage.h"
#include "repository/CloudRepositoryInstance.h"
#include "repository/RepositoryManager.h"
#include "repository/RepositoryUtils.h"
#include "repository/TaxonomyManager.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
#include "shell/ProjectPaths.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <QDir>
#include <QUrl>

#include <algorithm>

namespace {

UserInfo InfoOf(const UserDefinition& user)
{
    UserInfo info;
    info.id = user.id;
    info.name = user.name;
    info.email = user.email;
    info.accessLevel = user.access_level;
    info.activeAndValidated = user.status == UserDefinition::USER_STATUS::ACTIVE;
    return info;
}

} // namespace

// ---- What it is

QUrl RepositoryInstance::Address() const
{
    return QUrl(host).resolved(QUrl(base_path));
}

QString RepositoryInstance::GetName() const
{
    return RepositoryUtils::ShownName(short_name);
}

QString RepositoryInstance::GetPasswordHost() const
{
    return RepositoryUtils::ShownHost(Address());
}

bool RepositoryInstance::IsUsable() const
{
    const QUrl address(host);
    const auto isTaken = [this](const QString& name) { return name.compare(uniqueId, Qt::CaseInsensitive) == 0; };
    return ProjectPaths::IsSafeName(uniqueId) && !uniqueId.startsWith(QLatin1Char('.')) &&
           !isTaken(QStringLiteral("profiles.reps")) && std::ranges::none_of(CloudRepositoryInstance::IDS, isTaken) &&
           (address.scheme() == QLatin1String("https") || address.scheme() == QLatin1String("http")) &&
           !address.host().isEmpty();
}

bool RepositoryInstance::UpdateRepositoryConfig(const RepositoryInstance& newConfig)
{
    if (configVersion >= newConfig.configVersion)
        return false;
    configVersion = newConfig.configVersion;
    short_name = newConfig.short_name;
    availableServices = newConfig.availableServices;
    host = newConfig.host;
    base_path = newConfig.base_path;
    support_site = newConfig.support_site;
    logoType = newConfig.logoType;
    return true;
}

bool RepositoryInstance::IsVerbose() const
{
    return verbose && RemoteSettingsWrapper::GetBool(QStringLiteral("REP_ALLOW_VERBOSE"), true);
}

QString RepositoryInstance::GetTermsOfUserUrl() const
{
    return MakerPage(QStringLiteral("/repositories/provider_terms.php?provider=")) +
           QString::fromLatin1(WebRequest::Escape(uniqueId));
}

QString RepositoryInstance::GetUserLocalFileSyncPath() const
{
    return SupportsFileSync() && const_cast<RepositoryInstance*>(this)->IsLoggedIn()
               ? QDir::cleanPath(FileManagerSettings::GetApplicationProjectsPath())
               : QString();
}

AccountRecord& RepositoryInstance::Record() const
{
    if (!m_Record)
        m_Record = AccountRecord::OfServer(uniqueId);
    return *m_Record;
}

// ---- The user

bool RepositoryInstance::IsLoggedIn()
{
    return Record().IsSignedIn();
}

qint64 RepositoryInstance::UserNumber() const
{
    bool isNumber = false;
    const qint64 number = Record().UserId().toLongLong(&isNumber);
    return isNumber ? number : -1;
}

bool RepositoryInstance::IsReadOnlyUser()
{
    if (!IsLoggedIn())
        return true;
    const std::optional<UserInfo> user = GetCurrentUserInfo();
    return user && user->accessLevel == UserDefinition::USER_ACCESS_LEVEL::GUEST;
}

void RepositoryInstance::TakeUser(const UserDefinition& user)
{
    UserCache().userInfo = InfoOf(user);
    SaveUserCache();
}

TaskOf<bool> RepositoryInstance::GetServerIsDevelopmentFromVeldrin()
{
    const WebRequest::Fields form{{"id", uniqueId}};
    WebRequest request(MakerPage(QStringLiteral("/utils/get_repository_info.php")), "POST");
    request.SetForm(form);
    request.Send();
    co_await request.Done();
    co_return request.Error().isEmpty() && request.Status() == 200 &&
        request.Answer().split(',').first().trimmed() == "1";
}

TaskOf<VALIDATION_RESULT> RepositoryInstance::GetServerPublicKeyFromVeldrin()
{
    const WebRequest::Fields form{{"id", uniqueId}};
    WebRequest request(MakerPage(QStringLiteral("/utils/validate_repository_key.php")), "POST");
    request.SetForm(form);
    request.Send();
    co_await request.Done();
    if (!request.Error().isEmpty())
        co_return VALIDATION_RESULT::NETWORK_ERROR;
    if (request.Status() != 200)
        co_return VALIDATION_RESULT::NOT_VALID;
    serverPublicKey = QString::fromUtf8(request.Answer());
    publicKeyValidated = !serverPublicKey.isEmpty();
    co_return publicKeyValidated ? VALIDATION_RESULT::VALID : VALIDATION_RESULT::NOT_VALID;
}

TaskOf<VALIDATION_RESULT> RepositoryInstance::SessionPingValidateServer()
{
    if (IsVerbose()) // stays so for servers that are being developed
        verbose = co_await GetServerIsDevelopmentFromVeldrin();
    VALIDATION_RESULT key = VALIDATION_RESULT::VALID;
    if (!publicKeyValidated)
        key = co_await GetServerPublicKeyFromVeldrin();
    if (serverPublicKey.isEmpty())
        co_return key == VALIDATION_RESULT::NETWORK_ERROR ? key : VALIDATION_RESULT::NOT_VALID;

    const QString text = Guid::ToText(QUuid::createUuid());
    const auto reply = co_await m_Server.SessionPingSecurityValidation(text, serverPublicKey);
    if (!reply.status.IsOk())
        co_return ErrorExtensionMethods::ToValidationResult(reply.status);
    if (reply.record == text)
        co_return VALIDATION_RESULT::VALID;
    publicKeyValidated = false;
    serverPublicKey.clear();
    co_return VALIDATION_RESULT::NOT_VALID;
}

TaskOf<std::optional<LOGIN_RESULT>> RepositoryInstance::LoginWeb()
{
    co_return LOGIN_RESULT::INTERNAL_ERROR;
}

TaskOf<LOGIN_RESULT> RepositoryInstance::Login(QString email, QString password)
{
    LOGIN_RESULT result = ErrorExtensionMethods::MapValidationToLoginResult(co_await SessionPingValidateServer());
    if (result != LOGIN_RESULT::SUCCESS)
        co_return result;
    const auto reply = co_await m_Server.LoginUser(email, password);
    result = ErrorExtensionMethods::ToLoginResult(reply.status);
    if (result == LOGIN_RESULT::SUCCESS && reply.record->id < 0) // nobody
        result = LOGIN_RESULT::REMOTE_ERROR;
    if (result == LOGIN_RESULT::SUCCESS) {
        const int turn = Record().Turn();
        Record().SignIn({reply.record->accessToken, reply.record->refreshToken}, QString::number(reply.record->id));
        co_await Welcome(turn);
        TakeUser(*reply.record);
        RepositoryManager::Instance().Save(); // the server's key
    }
    co_return result;
}

TaskOf<LOGIN_RESULT> RepositoryInstance::ResetPassword(QString email)
{
    co_return ErrorExtensionMethods::ToLoginResult(co_await m_Server.ForgotPassword(email));
}

TaskOf<IRepositoryProvider::FoundUser> RepositoryInstance::RefreshUserInfo()
{
    if (UserNumber() < 0)
        co_return {};
    co_await RefreshUserGroupList();
    const auto reply = co_await m_Server.GetUser(UserNumber());
    if (!reply.record)
        co_return {reply.status.IsOk() ? USER_INFO_RESULT::REMOTE_ERROR
                                       : ErrorExtensionMethods::ToUserInfoResult(reply.status)};
    TakeUser(*reply.record);
    co_return {USER_INFO_RESULT::SUCCESS, GetCurrentUserInfo()};
}

TaskOf<IRepositoryProvider::FoundUser> RepositoryInstance::GetUserInfoByEmail(QString email)
{
    const auto reply = co_await m_Server.GetSearchUsers(email);
    if (!reply.record || reply.record->empty())
        co_return {reply.status.IsOk() ? USER_INFO_RESULT::NOT_FOUND
                                       : ErrorExtensionMethods::ToUserInfoResult(reply.status)};
    co_return {USER_INFO_RESULT::SUCCESS, InfoOf(reply.record->front())};
}

void RepositoryInstance::Expire()
{
    NoteWhatIsHis();
    Record().Expire();
}

Task RepositoryInstance::LogOut()
{
    co_await m_Server.Logout();
    NoteWhatIsHis();
    Record().SignOut();
    ForgetUser();
    DeleteInternalFiles();
    RepositoryManager::Changed();
}

// ---- Groups

TaskOf<IProjectSource::Listed> RepositoryInstance::GetGroupProjects(QString)
{
    co_return {};
}

TaskOf<GROUP_REFRESH_RESULT> RepositoryInstance::RefreshUserGroupList()
{
    if (UserNumber() < 0)
        co_return GROUP_REFRESH_RESULT::UNAUTHORIZED_ERROR;
    const auto reply = co_await m_Server.GetUserGroups(UserNumber());
    if (reply.status.IsOk()) {
        Groups& groups = UserCache().userGroups.emplace();
        for (const HTTPImpl::Group& group : reply.record.value_or(std::vector<HTTPImpl::Group>())) {
            const QString id = QString::number(group.id);
            groups.try_emplace(id, UserGroupDefinition{id, {}, group.name, group.role == 2, group.is_owner});
        }
        SaveUserCache();
    }
    co_return ErrorExtensionMethods::ToGrouRefreshResult(reply.status);
}

// ---- Tags

QString RepositoryInstance::GetTaxonomyCachePath() const
{
    return GetInternalDataLocalPath() + QStringLiteral("taxonomies.json");
}

std::shared_ptr<LoadedTaxonomyCollection>
RepositoryInstance::ConvertToCollectionFromVDFilter(const std::vector<FilterDefinition>& filters)
{
    using Type = ScopeDefinition::SCOPE_TYPE;
    auto tree = std::make_shared<LoadedTaxonomyCollection>();
    tree->scopes = {{QStringLiteral("general"), QuendaText::Repositories::TAXONOMIES_GENERAL()}};
    for (const FilterDefinition& filter : filters) {
        Scope scope = tree->scopes.front();
        if (filter.scope && filter.scope->type == Type::GROUP) {
            const QString id = QString::number(filter.scope->scope_owner_id);
            const std::optional<UserGroupDefinition> group = GetUserGroupInfo(id);
            scope = {QStringLiteral("scope_group_") + id,
                     group ? group->groupName : QuendaText::Repositories::GROUP_LABEL() + QLatin1Char(' ') + id};
        } else if (filter.scope && filter.scope->type != Type::GENERAL)
            scope = {QStringLiteral("scope_private"), QuendaText::Repositories::LIST_MINE()};
        if (std::ranges::find(tree->scopes, scope.scopeId, &Scope::scopeId) == tree->scopes.end())
            tree->scopes.push_back(scope);

        auto tag = std::make_shared<Taxonomy>();
        tag->source = uniqueId;
        tag->id = int(filter.id);
        tag->textId = QString::number(filter.id);
        tag->tag = tag->description = filter.name;
        tag->parentTextId = filter.parent_id == -1 ? QString() : QString::number(filter.parent_id);
        tag->scopeId = scope.scopeId;
        if (!tree->Add(std::move(tag)))
            return nullptr;
    }
    return tree;
}

TaskOf<ITaxonomyProvider::Tags> RepositoryInstance::GetAllFilters()
{
    co_await RefreshUserGroupList(); // whose names the tags of groups stand under
    const auto reply = co_await m_Server.GetAllFilters(Sports::NameOf(Sports::m_CurrentSport),
                                                       QuendaManager::GetCurrentLanguageCode());
    Tags tags{ErrorExtensionMethods::ToGetFiltersResult(reply.status)};
    if (reply.record)
        tags.tree = ConvertToCollectionFromVDFilter(*reply.record);
    if (reply.status.IsOk() && !tags.tree)
        tags.result = GET_FILTERS_RESULT::INVALID_DATA;
    co_return tags;
}
