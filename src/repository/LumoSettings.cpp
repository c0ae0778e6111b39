/*
 * Keeps the online service's profiles and two values about sharing in static memory, and stores
 * them in one settings file. Loading empties that memory, reads the file, sees to a default
 * profile with current servers, restores the selection and starts a web request whose answer may
 * change the sharing values later. Adding, removing and resetting change the static list first and
 * save afterwards, while a mere change of selection waits for the next save. Saving reads the file
 * again and merges its profiles with those in memory instead of simply overwriting them.
 */
#include "repository/LumoSettings.h"

#include "board/OpenProject.h"
#include "engine/FileTurn.h"
#include "engine/Random.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "project/Takeover.h"
#include "shell/CryptUtils.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/UserSettings.h"

#include <QDir>

#include <algorithm>

bool LumoSettings::IsAvailable()
{
    return !Deployment::Text("/online/site").isEmpty();
}

QString LumoSettings::LumoSettingsPath()
{
    return FileManagerSettings::GetApplicationSettingsPath() + QStringLiteral("profiles.lumo");
}

// ---- The file

void LumoSettings::Load()
{
    // Stands before the check below, so the token is cleared even where the deployment names no
    // site.
    UserSettings::m_LumoUserToken = QString(); // older versions kept the password, which nobody needs
    if (!IsAvailable())
        return;
    profilesContainer = {};
    m_currentSelected.reset();
    // A missing or broken file counts as a change, so Save() is tried below even if nothing else
    // differs.
    bool isChanged = !Read();
    if (!GetDefaultLumoProfile()) {
        profilesContainer.profiles.insert(profilesContainer.profiles.begin(), LumoProfile::Default());
        isChanged = true;
    } else
        isChanged |= UpdateServers(*GetDefaultLumoProfile());
    // The first profile marked as selected wins, and SetCurrentSelected() takes the mark from the
    // others. Without a mark the choice falls on the default one, which is why this comes after
    // the insertion above.
    const auto selected = std::ranges::find(profilesContainer.profiles, true, &LumoProfile::selected);
    SetCurrentSelected(selected == profilesContainer.profiles.end() ? GetDefaultLumoProfile() : *selected);
    if (isChanged)
        Save();
    ProgramRun::Instance->StartTask(GetLumoEnabledOnShareFromServer());
}

/// False when there is no file, or none that can be read.
bool LumoSettings::Read()
{
    const std::optional<QString> text = CryptUtils::ReadJsonLocal(LumoSettingsPath(), true);
    if (!text)
        return false;
    const std::optional<Json> json = ReadJson(text->toUtf8());
    if (!json || !json->is_object() || !json->contains("profiles") || !(*json)["profiles"].is_array()) {
        LogUtils::Log(QStringLiteral("Failed to load lumo settings: Invalid Json"), false);
        Storage::KeepUnreadable(LumoSettingsPath());
        return false;
    }
    for (const Json& entry : (*json)["profiles"]) {
        auto profile = std::make_shared<LumoProfile>();
        // A bad entry is dropped and the rest still load. The default profile may stay without
        // being usable, because Load() passes it to UpdateServers() next.
        if (JsonRecord::Read(entry, *profile) && (profile->isDefault || profile->IsUsable()))
            profilesContainer.profiles.push_back(std::move(profile));
    }
    profilesContainer.showLumoOnShare = JsonMember(*json, "showLumoOnShare", false);
    profilesContainer.lastLumoOnShareProb = JsonMember(*json, "lastLumoOnShareProb", 0.0f);
    // Begin() gets the list as it was read, before Load() inserts a profile or moves a server.
    Shared().Begin(List());
    return true;
}

SharedList& LumoSettings::Shared()
{
    // Made on the first call and kept for the whole run, so Read() and Save() work with the same
    // object.
    static SharedList s_Shared({"subdomain", "overrideDomain"});
    return s_Shared;
}

Json LumoSettings::List()
{
    Json list = Json::array();
    for (const Profile& profile : profilesContainer.profiles)
        list.push_back(JsonRecord::Write(*profile));
    return list;
}

void LumoSettings::Save()
{
    // Held until the method returns, so that reading, merging and writing happen within one turn.
    const FileTurn turn;
    const QString text = CryptUtils::ReadJsonLocal(LumoSettingsPath(), true).value_or(QString());
    const Json file = ReadJson(text.toUtf8()).value_or(Json());
    const Json own = List();
    // Only the profiles are merged. The two sharing values come from memory and replace those in
    // the file.
    const Json json = {{"profiles", Shared().Merge(own, file.is_object() ? file.value("profiles", Json()) : Json())},
                       {"showLumoOnShare", profilesContainer.showLumoOnShare},
                       {"lastLumoOnShareProb", profilesContainer.lastLumoOnShareProb}};
    // Where the file holds no JSON object, KeepUnreadable() must succeed before anything is
    // written over it. After a successful write Begin() gets our own list, not the merged one,
    // since the merge leaves profilesContainer as it was.
    if ((file.is_object() || Storage::KeepUnreadable(LumoSettingsPath())) &&
        CryptUtils::WriteJsonLocal(LumoSettingsPath(), QString::fromUtf8(WriteJson(json)), true))
        Shared().Begin(own);
    else
        LogUtils::Log(QStringLiteral("Failed to save lumo settings"), false);
}

/// The maker may move them at any time: the remote configuration counts, then the deployment. That has two of each; a
/// profile begins with the first ones.
bool LumoSettings::UpdateServers(LumoProfile& profile)
{
    const std::shared_ptr<LumoProfile> built = LumoProfile::Default();
    const auto second = [](const char* place, const QString& first) {
        const QString other = Deployment::Text(place);
        return other.isEmpty() ? first : other;
    };
    const QString secondSignal = second("/online/secondSignal", built->default_signal_server_url);
    const QString secondServer = second("/online/secondPostServer", built->default_post_server_url);
    // Taken before anything is assigned, because the account is overwritten further down while the
    // choices in between still depend on the difference.
    const bool hasOtherAccount = profile.default_ftp_account != built->default_ftp_account;
    bool isChanged = hasOtherAccount;
    // Compares with the stored default, not with the address in use, so a user's own address
    // survives until the default moves. With default "a" and "b" in use, "A" changes nothing, but
    // "c" replaces both.
    const auto update = [&isChanged](const QString& address, QString& byDefault, QString& used) {
        if (address.compare(byDefault, Qt::CaseInsensitive) == 0)
            return;
        byDefault = used = address;
        isChanged = true;
    };
    update(RemoteSettingsWrapper::GetString(QStringLiteral("lumo_signal"), secondSignal),
           profile.default_signal_server_url, profile.signal_server_url);
    // Must be worked out before the update below overwrites the stored default. A profile still on
    // the first server with the same account gets that server as its fallback, any other gets the
    // second.
    const bool isFirstServer = profile.default_post_server_url == built->default_post_server_url && !hasOtherAccount;
    update(RemoteSettingsWrapper::GetString(QStringLiteral("lumo_ftp"),
                                            isFirstServer ? built->default_post_server_url : secondServer),
           profile.default_post_server_url, profile.post_server_url);
    update(built->default_projects_database_server_address, profile.default_projects_database_server_address,
           profile.projects_database_server_address);
    if (hasOtherAccount)
        profile.default_ftp_account = profile.ftp_account = built->default_ftp_account;
    // Compares with the old default password, so it has to run before that is replaced below. A
    // new account replaces even a password of the user's own.
    if (hasOtherAccount || profile.ftp_password == profile.default_ftp_password) // else it is the user's own
        profile.ftp_password = built->default_ftp_password;
    isChanged |= profile.default_ftp_password != built->default_ftp_password;
    profile.default_ftp_password = built->default_ftp_password;
    return isChanged;
}

// ---- The list

LumoSettings::Profile LumoSettings::GetDefaultLumoProfile()
{
    // Null when no profile carries the mark, which Load() takes as the sign to insert one.
    const auto found = std::ranges::find(profilesContainer.profiles, true, &LumoProfile::isDefault);
    return found == profilesContainer.profiles.end() ? nullptr : *found;
}

void LumoSettings::SetCurrentSelected(const Profile& profile)
{
    // Compares pointers, not contents: an equal copy that is not in the list would leave every
    // profile unmarked.
    for (const Profile& other : profilesContainer.profiles)
        other->selected = other == profile;
    m_currentSelected = profile;
}

bool LumoSettings::AddProfile(const Profile& profile)
{
    const auto isKnown = [&profile](const Profile& other) { return other->GetUniqueId() == profile->GetUniqueId(); };
    if (std::ranges::any_of(profilesContainer.profiles, isKnown))
        return false;
    // The marks may come from the file that the profile was read from. A second default or
    // selected entry would make the searches in the list depend on its order.
    profile->selected = profile->isDefault = false;
    profilesContainer.profiles.push_back(profile);
    Save();
    return true;
}

void LumoSettings::RemoveProfile(Profile profile)
{
    // The parameter is a copy of the pointer, so the profile outlives its removal from the list
    // and can still name its folder below.
    if (profile->isDefault || std::erase(profilesContainer.profiles, profile) == 0)
        return;
    // Comes after the removal and before Save(), so the file gets the new selection.
    if (m_currentSelected == profile)
        SetCurrentSelected(GetDefaultLumoProfile());
    Save();
    const QString folder = QDir::cleanPath(profile->GetInternalDataLocalPath());
    if (Takeover::Part(folder)) // the board holds the last copy
        OpenProject::SetEdited(true);
    Storage::DeleteTree(folder);
}

void LumoSettings::Reset()
{
    // Loops over a copy, because RemoveProfile() erases from the list itself. It refuses the
    // default profile, which the assignment below replaces with a fresh one.
    for (const Profile& profile : std::vector(profilesContainer.profiles))
        RemoveProfile(profile);
    profilesContainer.profiles = {LumoProfile::Default()};
    SetCurrentSelected(profilesContainer.profiles.front());
    Save();
}

LumoSettings::Profile LumoSettings::ReadProfile(const QByteArray& bytes)
{
    const std::optional<Json> json = ReadJson(CryptUtils::ReadCrypto(bytes, true).toUtf8());
    auto profile = std::make_shared<LumoProfile>();
    if (!IsAvailable() || !json || !JsonRecord::Read(*json, *profile))
        return nullptr;
    // Whatever the bytes say, a profile from outside does not become the main site's. Its selected
    // mark is left for AddProfile() to clear.
    profile->isDefault = false;
    return profile->IsUsable() ? profile : nullptr;
}

// ---- Who may publish

Task LumoSettings::GetLumoEnabledOnShareFromServer()
{
    const QString maker = Deployment::Text("/maker/web");
    if (maker.isEmpty())
        co_return;
    WebRequest request(maker + QStringLiteral("/support/lumo_remote_enabled.php"), "POST");
    request.SetForm({{QStringLiteral("email"), UserSettings::UserAccount()}});
    request.SetTimeLimit(3.0f);
    request.Send();
    // The rest runs once the answer is there, possibly long after Load() has returned.
    co_await request.Done();
    bool isNumber = false;
    // A failed request leaves isNumber false, so its 0 is not mistaken for a 0 that the server
    // sent.
    const float prob = request.IsOk() ? request.Answer().trimmed().toFloat(&isNumber) : 0.0f;
    // A user who may publish already is not drawn again: with 0.5 stored, an answer of 0.7 changes
    // nothing for them. Only a real 0 still goes through and takes the permission away.
    const bool isNew = prob != profilesContainer.lastLumoOnShareProb && !profilesContainer.showLumoOnShare;
    if (isNumber && (prob == 0.0f || isNew))
        ApplyNewLumoProb(prob);
}

void LumoSettings::ApplyNewLumoProb(float prob)
{
    const bool was = profilesContainer.showLumoOnShare;
    // The same chance gives no second draw, otherwise every start would be another try.
    if (!was && prob == profilesContainer.lastLumoOnShareProb)
        return;
    // With a chance of 0.5 a draw of 0.3 grants the permission, and 0.6 does not. The strict
    // comparison lets a chance of 0 refuse even a draw of exactly 0.
    profilesContainer.showLumoOnShare = Random::Shared().Float() < prob;
    profilesContainer.lastLumoOnShareProb = prob;
    if (profilesContainer.showLumoOnShare)
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("LumoUserAuthorized"));
    Save();
}
