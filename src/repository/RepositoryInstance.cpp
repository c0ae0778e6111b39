#include "repository/RepositoryInstance.h"

#include "engine/Guid.h"
#include "engine/Storage.h"
#include "files/TaxonomyManager.h"
#include "repository/RepositoryManager.h"
#include "repository/RepositoryUtils.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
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
    return RepositoryUtils::IsSafeName(uniqueId) && !uniqueId.startsWith(QLatin1Char('.')) &&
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

AccountTokens RepositoryInstance::Tokens() const
{
    return {QStringLiteral("repository_") + uniqueId, QStringLiteral("repository_r") + uniqueId};
}

// ---- The user

bool RepositoryInstance::IsLoggedIn()
{
    if (Tokens().Access().isEmpty())
        currentUserId = -1;
    else if (currentUserId == -1)
        Tokens().Set({}, {}); // nobody's
    return currentUserId != -1;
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
    currentUserId = user.id;
    InStep::SignedIn(uniqueId, GetCurrentLoggedUserId());
    SaveUserCache();
}

Task RepositoryInstance::GetServerIsDevelopmentFromVeldrin(bool* isDevelopment)
{
    const WebRequest::Fields form{{"id", uniqueId}};
    WebRequest request(MakerPage(QStringLiteral("/utils/get_repository_info.php")), "POST");
    request.SetForm(form);
    request.Send();
    co_await request.Done();
    *isDevelopment =
        request.Error().isEmpty() && request.Status() == 200 && request.Answer().split(',').first().trimmed() == "1";
}

Task RepositoryInstance::GetServerPublicKeyFromVeldrin(VALIDATION_RESULT* result)
{
    const WebRequest::Fields form{{"id", uniqueId}};
    WebRequest request(MakerPage(QStringLiteral("/utils/validate_repository_key.php")), "POST");
    request.SetForm(form);
    request.Send();
    co_await request.Done();
    if (!request.Error().isEmpty())
        *result = VALIDATION_RESULT::NETWORK_ERROR;
    else if (request.Status() != 200)
        *result = VALIDATION_RESULT::NOT_VALID;
    else {
        serverPublicKey = QString::fromUtf8(request.Answer());
        publicKeyValidated = !serverPublicKey.isEmpty();
        *result = publicKeyValidated ? VALIDATION_RESULT::VALID : VALIDATION_RESULT::NOT_VALID;
    }
}

Task RepositoryInstance::SessionPingValidateServer(ValidationFinished callback)
{
    if (IsVerbose()) // stays so for servers that are being developed
        co_await GetServerIsDevelopmentFromVeldrin(&verbose);
    VALIDATION_RESULT key = VALIDATION_RESULT::VALID;
    if (!publicKeyValidated)
        co_await GetServerPublicKeyFromVeldrin(&key);
    if (serverPublicKey.isEmpty()) {
        Report(callback, key == VALIDATION_RESULT::NETWORK_ERROR ? key : VALIDATION_RESULT::NOT_VALID);
        co_return;
    }

    const QString text = Guid::ToText(QUuid::createUuid());
    HTTPImpl::Reply<QString> reply;
    co_await m_Server.SessionPingSecurityValidation(text, serverPublicKey, &reply);
    if (!reply.status.IsOk())
        Report(callback, ErrorExtensionMethods::ToValidationResult(reply.status));
    else if (reply.record == text)
        Report(callback, VALIDATION_RESULT::VALID);
    else {
        publicKeyValidated = false;
        serverPublicKey.clear();
        Report(callback, VALIDATION_RESULT::NOT_VALID);
    }
}

Task RepositoryInstance::LoginWeb(LoginFinished)
{
    co_return;
}

Task RepositoryInstance::Login(QString email, QString password, LoginFinished callback)
{
    LOGIN_RESULT result = LOGIN_RESULT::INTERNAL_ERROR;
    const ValidationFinished validated = [&result](VALIDATION_RESULT validation) {
        result = ErrorExtensionMethods::MapValidationToLoginResult(validation);
    };
    co_await SessionPingValidateServer(validated);
    if (result == LOGIN_RESULT::SUCCESS) {
        HTTPImpl::Reply<HTTPImpl::LoginResponse> reply;
        co_await m_Server.LoginUser(email, password, &reply);
        result = ErrorExtensionMethods::ToLoginResult(reply.status);
        if (result == LOGIN_RESULT::SUCCESS && reply.record->id < 0) // nobody
            result = LOGIN_RESULT::REMOTE_ERROR;
        if (result == LOGIN_RESULT::SUCCESS) {
            ForgetUser(); // another user's groups
            TakeUser(*reply.record);
            RepositoryManager::Instance().Save();
        }
    }
    Report(callback, result);
}

Task RepositoryInstance::ResetPassword(QString email, LoginFinished callback)
{
    InterfaceModels::ResponseStatus status;
    co_await m_Server.ForgotPassword(email, &status);
    Report(callback, ErrorExtensionMethods::ToLoginResult(status));
}

Task RepositoryInstance::RefreshUserInfo(UserInfoFinished callback)
{
    if (currentUserId < 0)
        co_return;
    co_await RefreshUserGroupList({});
    HTTPImpl::Reply<UserDefinition> reply;
    co_await m_Server.GetUser(currentUserId, &reply);
    if (reply.record)
        TakeUser(*reply.record);
    Report(callback,
           reply.status.IsOk() && !reply.record ? USER_INFO_RESULT::REMOTE_ERROR
                                                : ErrorExtensionMethods::ToUserInfoResult(reply.status),
           reply.record ? GetCurrentUserInfo() : std::nullopt);
}

Task RepositoryInstance::GetUserInfoByEmail(QString email, UserInfoFinished callback)
{
    HTTPImpl::Reply<std::vector<UserDefinition>> reply;
    co_await m_Server.GetSearchUsers(email, &reply);
    const bool isFound = reply.record && !reply.record->empty();
    Report(callback,
           reply.status.IsOk() && !isFound ? USER_INFO_RESULT::NOT_FOUND
                                           : ErrorExtensionMethods::ToUserInfoResult(reply.status),
           isFound ? std::optional(InfoOf(reply.record->front())) : std::nullopt);
}

Task RepositoryInstance::LogOut()
{
    co_await m_Server.Logout();
    if (currentUserId >= 0)
        InStep::SignedIn(uniqueId, GetCurrentLoggedUserId()); // unless that was known
    InStep::SignedOut(uniqueId);
    currentUserId = -1;
    Tokens().Set({}, {});
    ForgetUser();
    RepositoryManager::Instance().Save();
    DeleteInternalFiles();
}

// ---- Groups

Task RepositoryInstance::GetGroupProjects(Progress, QString, ListFinished callback)
{
    Report(callback, SYNC_OPERATION_RESULT::UNKNOWN_ERROR, ProjectDefinitions());
    co_return;
}

Task RepositoryInstance::RefreshUserGroupList(GroupsFinished callback)
{
    if (currentUserId < 0) {
        Report(callback, GROUP_REFRESH_RESULT::UNAUTHORIZED_ERROR, std::optional<Groups>());
        co_return;
    }
    HTTPImpl::Reply<std::vector<HTTPImpl::Group>> reply;
    co_await m_Server.GetUserGroups(currentUserId, &reply);
    if (reply.status.IsOk()) {
        Groups& groups = UserCache().userGroups.emplace();
        for (const HTTPImpl::Group& group : reply.record.value_or(std::vector<HTTPImpl::Group>())) {
            const QString id = QString::number(group.id);
            groups.try_emplace(id, UserGroupDefinition{id, {}, group.name, group.role == 2, group.is_owner});
        }
        SaveUserCache();
    }
    Report(callback, ErrorExtensionMethods::ToGrouRefreshResult(reply.status), UserCache().userGroups);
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

Task RepositoryInstance::GetAllFilters(FiltersFinished callback)
{
    co_await RefreshUserGroupList({}); // whose names the tags of groups stand under
    HTTPImpl::Reply<std::vector<FilterDefinition>> reply;
    co_await m_Server.GetAllFilters(Sports::NameOf(Sports::m_CurrentSport), QuendaManager::GetCurrentLanguageCode(),
                                    &reply);
    const auto tree = reply.record ? ConvertToCollectionFromVDFilter(*reply.record) : nullptr;
    Report(callback,
           reply.status.IsOk() && !tree ? GET_FILTERS_RESULT::INVALID_DATA
                                        : ErrorExtensionMethods::ToGetFiltersResult(reply.status),
           tree);
}
