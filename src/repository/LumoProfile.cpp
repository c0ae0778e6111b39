#include "repository/LumoProfile.h"

#include "engine/Html.h"
#include "engine/WebRequest.h"
#include "repository/LumoSettings.h"
#include "repository/RepositoryUtils.h"
#include "repository/TaxonomyManager.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProjectPaths.h"
#include "shell/UserSettings.h"

#include <QDir>
#include <QRegularExpression>
#include <QUrl>

#include <algorithm>

namespace {

constexpr size_t TAGS_PER_PAGE = 100; // sites give no more
const QString HUBS = QStringLiteral("/wp-json/wp/v2/hubs");

QUrl MainSite()
{
    return QUrl(Deployment::Text("/online/site"));
}

/// "https://club.example:8443" of whatever lies there; empty for what is no web address.
QString Origin(const QUrl& address)
{
    const bool isWeb = address.scheme() == QLatin1String("https") || address.scheme() == QLatin1String("http");
    return isWeb && !address.host().isEmpty()
               ? address.toString(QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment | QUrl::RemoveUserInfo)
               : QString();
}

const QString& FirstOf(const QString& one, const QString& other)
{
    return one.isEmpty() ? other : one;
}

/// A tag that the site describes.
std::shared_ptr<Taxonomy> ReadTag(const Json& json)
{
    auto tag = std::make_shared<Taxonomy>();
    tag->id = JsonMember(json, "id", 0);
    tag->textId = JsonMember(json, "slug", QString());
    tag->tag = Html::WithoutEntities(JsonMember(json, "name", QString()));
    tag->description = Html::WithoutEntities(JsonMember(json, "description", QString()));
    return tag;
}

} // namespace

std::shared_ptr<LumoProfile> LumoProfile::Default()
{
    auto profile = std::make_shared<LumoProfile>();
    profile->selected = profile->isDefault = true;
    profile->name = FirstOf(Deployment::Text("/online/name"), MainSite().host());
    profile->default_post_server_url = profile->post_server_url = Deployment::Text("/online/postServer");
    profile->default_signal_server_url = profile->signal_server_url = Deployment::Text("/online/signal");
    profile->default_projects_database_server_address = profile->projects_database_server_address =
        Origin(MainSite()) + HUBS;
    profile->default_ftp_account = profile->ftp_account = Deployment::Text("/online/ftpAccount");
    profile->default_ftp_password = profile->ftp_password = Deployment::Text("/online/ftpPassword");
    return profile;
}

bool LumoProfile::IsUsable() const
{
    // The subdomain becomes a folder and a part of the address that the password goes to.
    static const QRegularExpression NAMES(QStringLiteral("\\A[A-Za-z0-9-]+(\\.[A-Za-z0-9-]+)*\\z"));
    const auto isSite = [](const QString& address) {
        return !Origin(QUrl(address)).isEmpty() && ProjectPaths::IsSafeName(QUrl(address).host());
    };
    if (name.isEmpty() || (subdomain.isEmpty() && overrideDomain.isEmpty()))
        return false;
    return (subdomain.isEmpty() || NAMES.match(subdomain).hasMatch()) &&
           (overrideDomain.isEmpty() || isSite(overrideDomain)) &&
           (projects_database_server_address.isEmpty() || isSite(projects_database_server_address));
}

// ---- Addresses

QString LumoProfile::GetDomain() const
{
    if (!overrideDomain.isEmpty())
        return overrideDomain.endsWith(QLatin1Char('/')) ? overrideDomain.chopped(1) : overrideDomain;
    QUrl site = MainSite();
    if (!subdomain.isEmpty())
        site.setHost(subdomain + QLatin1Char('.') + site.host());
    return Origin(site);
}

QString LumoProfile::GetHost() const
{
    return QUrl(FirstOf(projects_database_server_address, overrideDomain)).host();
}

QString LumoProfile::SiteBase() const
{
    const QString other = Origin(QUrl(FirstOf(projects_database_server_address, overrideDomain)));
    return other.isEmpty() ? GetDomain() : other;
}

QString LumoProfile::GetProjectsURL(bool community) const
{
    QString address = FirstOf(projects_database_server_address, default_projects_database_server_address);
    if (address.isEmpty() && overrideDomain.isEmpty() && subdomain.isEmpty())
        address = UserSettings::LumoProjectsURL();
    if (address.isEmpty())
        address = SiteBase() + HUBS;
    return community ? address.replace(QLatin1String("hubs"), QLatin1String("comhubs")) : address;
}

QString LumoProfile::GetTaxonomiesRootURL() const
{
    return GetTaxonomyURL(QStringLiteral("taxonomies"));
}

QString LumoProfile::GetTaxonomyURL(const QString& slug) const
{
    return SiteBase() + QStringLiteral("/wp-json/wp/v2/") + slug + QStringLiteral("?per_page=%1").arg(TAGS_PER_PAGE);
}

QString LumoProfile::GetPostURL() const
{
    return FirstOf(FirstOf(post_server_url, default_post_server_url), UserSettings::LumoServerAddress());
}

QString LumoProfile::GetSignalServerURL() const
{
    return FirstOf(FirstOf(signal_server_url, default_signal_server_url), UserSettings::LumoServerSignal());
}

/// What the service's own servers know its program by is for no others: profiles may name any.
QString LumoProfile::Credential(const QString& own, const QString& stored, const char* deployed) const
{
    const QString ofService = Deployment::Text(deployed);
    const auto host = [](const QString& address) { return address.section(QLatin1Char('/'), 0, 0).toLower(); };
    const std::shared_ptr<LumoProfile> main = LumoSettings::GetDefaultLumoProfile();
    const QString servers[] = {main ? main->default_post_server_url : QString(), UserSettings::LumoServerAddress(),
                               Deployment::Text("/online/postServer"), Deployment::Text("/online/secondPostServer")};
    const QString credential = FirstOf(own, stored);
    const bool isOwnServer = std::ranges::any_of(
        servers, [&](const QString& server) { return !server.isEmpty() && host(server) == host(GetPostURL()); });
    return isOwnServer || (credential != ofService && credential != stored) ? credential : QString();
}

QString LumoProfile::GetFTPAccount() const
{
    return Credential(FirstOf(ftp_account, default_ftp_account), UserSettings::LumoServerFTPLogin(),
                      "/online/ftpAccount");
}

QString LumoProfile::GetFTPPwd() const
{
    return Credential(FirstOf(ftp_password, default_ftp_password), UserSettings::LumoServerFTPPWD(),
                      "/online/ftpPassword");
}

// ---- What it is

QString LumoProfile::GetName() const
{
    return isDefault ? QStringLiteral("Lumora") : RepositoryUtils::ShownName(name);
}

QString LumoProfile::GetPasswordHost() const
{
    return RepositoryUtils::ShownHost(QUrl(GetDomain()));
}

QString LumoProfile::GetUniqueId() const
{
    return !overrideDomain.isEmpty() ? GetHost() : FirstOf(subdomain, QStringLiteral("."));
}

int LumoProfile::GetProviderServices() const
{
    if (!isDefault)
        return USER | PROJECT_SYNC;
    return LumoSettings::profilesContainer.showLumoOnShare ? PROJECT_SYNC : BASIC;
}

QString LumoProfile::GetInternalDataLocalPath() const
{
    const QString folder = FileManagerSettings::GetLumoraFolder();
    if (isDefault)
        return folder;
    QDir(folder).mkpath(GetUniqueId());
    return folder + GetUniqueId() + QLatin1Char('/');
}

QString LumoProfile::GetPublicPostsCachePath() const
{
    return GetInternalDataLocalPath() + QStringLiteral("projects_public_cache.json");
}

QString LumoProfile::GetTaxonomyCachePath() const
{
    return GetInternalDataLocalPath() + QStringLiteral("taxonomies.json");
}

QString LumoProfile::GetTaxonomyCacheId() const
{
    return isDefault ? QStringLiteral(".") : GetUniqueId(); // no address: project files have colons after it
}

// ---- The user

TaskOf<LOGIN_RESULT> LumoProfile::Login(QString email, QString password)
{
    WebRequest request(GetDomain() + QStringLiteral("/wp-json/wp/v2/users/me/"), "POST");
    request.SetHeader("Authorization", "Basic " + (email + QLatin1Char(':') + password).toUtf8().toBase64());
    request.SetForm({});
    request.Send();
    co_await request.Done();
    const int status = request.Status();
    const LOGIN_RESULT result = status == 403 ? LOGIN_RESULT::FAILED
                                : status == 404
                                    ? LOGIN_RESULT::REMOTE_ERROR // it is no such site
                                    : ErrorExtensionMethods::ToLoginResult(ErrorExtensionMethods::ToStatus(request));
    if (result == LOGIN_RESULT::SUCCESS) {
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("LumoLoginSucceeded"));
        UserSettings::SetLumoUserAccount(email);
        UserSettings::m_LumoUserAccountValidated = true;
        UserSettings::SaveSettingsToFile();
    }
    co_return result;
}

TaskOf<VALIDATION_RESULT> LumoProfile::SessionPingValidateServer()
{
    co_return VALIDATION_RESULT::VALID;
}

TaskOf<IRepositoryProvider::FoundUser> LumoProfile::RefreshUserInfo()
{
    co_return {USER_INFO_RESULT::SUCCESS};
}

TaskOf<IRepositoryProvider::FoundUser> LumoProfile::GetUserInfoByEmail(QString)
{
    co_return {USER_INFO_RESULT::NOT_FOUND};
}

// The site keeps no session, and one signs in with a password only.
TaskOf<std::optional<LOGIN_RESULT>> LumoProfile::LoginWeb()
{
    co_return LOGIN_RESULT::INTERNAL_ERROR;
}

TaskOf<LOGIN_RESULT> LumoProfile::ResetPassword(QString)
{
    co_return LOGIN_RESULT::INTERNAL_ERROR;
}

Task LumoProfile::LogOut()
{
    co_return;
}

Task LumoProfile::RemoveShared()
{
    co_return;
}

// ---- Tags

TaskOf<ITaxonomyProvider::Tags> LumoProfile::GetAllFilters()
{
    WebRequest roots(GetTaxonomiesRootURL());
    roots.Send();
    co_await roots.Done();
    if (!roots.IsOk())
        co_return {GET_FILTERS_RESULT::NETWORK_ERROR};
    const std::optional<Json> lists = ReadJson(roots.Answer());
    if (!lists || !lists->is_object())
        co_return {GET_FILTERS_RESULT::INVALID_DATA};

    const auto tree = std::make_shared<LoadedTaxonomyCollection>();
    const QString source = GetTaxonomyCacheId();
    const auto nameIn = [&tree](const QString& list, const QString& slug) { // another list may have the same word
        return tree->m_MapNameIdToTaxonomy.contains(slug) ? list + QLatin1Char('/') + slug : slug;
    };
    int id = 0;
    bool isWhole = true;
    for (const Json& list : *lists) {
        const std::shared_ptr<Taxonomy> root = ReadTag(list);
        root->id = --id;
        root->source = source;
        root->restBase = JsonMember(list, "rest_base", QString());
        root->textId = nameIn(root->restBase, root->textId);
        if (!tree->Add(root) || root->restBase.isEmpty())
            continue;
        Json tags = Json::array();
        for (int page = 1; page <= MOST_PAGES; ++page) {
            WebRequest request(GetTaxonomyURL(root->restBase) + QStringLiteral("&page=%1").arg(page));
            request.Send();
            co_await request.Done();
            if (page > 1 && request.Status() / 100 == 4) // the one before was the last
                break;
            if (!request.IsOk())
                co_return {GET_FILTERS_RESULT::NETWORK_ERROR};
            const std::optional<Json> some = ReadJson(request.Answer());
            isWhole &= some && some->is_array();
            // A site that knows no pages would give the first one for ever.
            if (!isWhole || some->empty() || (page > 1 && some->front() == tags.front()))
                break;
            tags.insert(tags.end(), some->begin(), some->end());
            if (some->size() < TAGS_PER_PAGE)
                break;
        }
        if (!isWhole)
            continue;
        std::map<int, QString> names;
        for (const Json& tag : tags)
            names.try_emplace(JsonMember(tag, "id", 0), nameIn(root->restBase, JsonMember(tag, "slug", QString())));
        for (const Json& json : tags) {
            const std::shared_ptr<Taxonomy> tag = ReadTag(json);
            const auto parent = names.find(JsonMember(json, "parent", 0));
            tag->textId = names[tag->id];
            tag->parentTextId = parent == names.end() ? root->textId : parent->second;
            tag->source = source;
            tree->Add(tag);
        }
    }
    if (!isWhole)
        co_return {GET_FILTERS_RESULT::INVALID_DATA};
    co_return {GET_FILTERS_RESULT::SUCCESS, tree};
}
