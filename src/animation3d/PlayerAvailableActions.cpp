#include "animation3d/PlayerAvailableActions.h"

#include "animation3d/AnimationActionData.h"
#include "engine/Assets.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "shell/FileManagerSettings.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"

#include <QUrl>

#include <array>

namespace {

using Catalogue = std::shared_ptr<const AnimationActionData>;

enum Kind
{
    FIELD_PLAYER,
    GOALKEEPER,
    BASKETBALL_PLAYER,
    HANDBALL_PLAYER,
    RUGBY_PLAYER,
    VOLLEYBALL_PLAYER,
    BUILT_IN,
    HANDBALL_GOALKEEPER = BUILT_IN, ///< does what others do, by hand
    KINDS
};
constexpr const char* FILES[BUILT_IN] = {"Field", "Keeper", "Basketball", "Handball", "Rugby", "Volleyball"};

Kind KindOf(bool isGoalkeeper)
{
    using enum Sports::SPORTID;
    switch (Sports::m_CurrentSport) {
    case BASKETBALL:
        return BASKETBALL_PLAYER;
    case HANDBALL:
        return isGoalkeeper ? HANDBALL_GOALKEEPER : HANDBALL_PLAYER;
    case RUGBY:
        return RUGBY_PLAYER;
    case VOLLEY:
        return VOLLEYBALL_PLAYER;
    default:
        return isGoalkeeper ? GOALKEEPER : FIELD_PLAYER;
    }
}

QString VersionKey(const QString& definitionId)
{
    return definitionId + QStringLiteral("_VERSION");
}

int CachedVersion(const QString& definitionId)
{
    return Preferences::Int(VersionKey(definitionId), -1);
}

QString CacheFile(const QString& definitionId)
{
    return FileManagerSettings::GetHiddenInternalDataPath() + definitionId + QStringLiteral(".json");
}

/// None for another catalogue than the one that is expected.
Catalogue Read(const QByteArray& bytes, const QString& definitionId, int version)
{
    const Catalogue catalogue = AnimationActionData::DeserializeFromJson(bytes);
    return catalogue && catalogue->definitionId == definitionId && catalogue->version == version ? catalogue : nullptr;
}

/// Only what players of this kind know.
Catalogue NewestOf(const Catalogue& builtIn)
{
    const Catalogue newer = AnimationActionDataUpdateManager::GetNewestAnimationActionData(builtIn->definitionId);
    if (!newer)
        return builtIn;
    auto known = std::make_shared<AnimationActionData>(*newer);
    std::erase_if(known->actions, [&builtIn](const auto& action) { return !builtIn->GetActionForId(action.type); });
    return known;
}

/// He throws what others kick.
Catalogue WithoutKicks(const Catalogue& goalkeeper)
{
    using enum AnimationAction::ACTION_TYPE;
    constexpr std::array KICKS{SOCCER_GK_PASS_GROUND_ACTION, SOCCER_GK_DIST_GROUND_DROPKICK, SOCCER_GK_FOOT_BALL_MOTION,
                               SOCCER_GK_BLOCK_KEEP_POSSESSION_FOOT};
    auto thrower = std::make_shared<AnimationActionData>(*goalkeeper);
    std::erase_if(thrower->actions, [&](const auto& action) { return std::ranges::count(KICKS, action.type) > 0; });
    for (AnimationActionData::Action& action : thrower->actions)
        if (action.type == SOCCER_GK_DIST_GROUND_OVERARM) {
            action.priority = 0;
            action.canBeSetAutomatically = true;
        }
    return thrower;
}

Catalogue With(const Catalogue& soccer, const Catalogue& own)
{
    auto known = std::make_shared<AnimationActionData>(*own);
    known->soccer = soccer;
    return known;
}

} // namespace

const std::vector<Catalogue>& PlayerAvailableActions::BuiltIn()
{
    static const std::vector<Catalogue> s_Catalogues = [] {
        std::vector<Catalogue> catalogues;
        for (const char* const file : FILES)
            catalogues.push_back(AnimationActionData::DeserializeFromJson(
                Assets::Bytes(QStringLiteral("Players/Actions/%1.json").arg(QLatin1String(file))).value()));
        return catalogues;
    }();
    return s_Catalogues;
}

Catalogue PlayerAvailableActions::GetAssociatedActionData(bool isGoalkeeper)
{
    static std::array<Catalogue, KINDS> s_Given;
    const Kind kind = KindOf(isGoalkeeper);
    if (s_Given[kind])
        return s_Given[kind];
    const Catalogue soccer = NewestOf(BuiltIn()[isGoalkeeper ? GOALKEEPER : FIELD_PLAYER]);
    if (kind == FIELD_PLAYER || kind == GOALKEEPER)
        s_Given[kind] = soccer;
    else
        s_Given[kind] = With(soccer, kind == HANDBALL_GOALKEEPER ? WithoutKicks(soccer) : NewestOf(BuiltIn()[kind]));
    return s_Given[kind];
}

// ---- Newer ones

using Manager = AnimationActionDataUpdateManager;

Catalogue Manager::GetNewestAnimationActionData(const QString& definitionId)
{
    if (!std::exchange(isChecked, true))
        CheckLocalCache();
    const auto found = remoteLoadedAssets.find(definitionId);
    return found == remoteLoadedAssets.end() ? nullptr : found->second;
}

void Manager::OnCreated()
{
    remoteLoadedAssets.clear();
    isChecked = false;
    Keep(RemoteSettingsWrapper::Updated.Subscribe([this] { CheckAndDownloadLatestVersions(); }));
}

void Manager::CheckLocalCache()
{
    for (const Catalogue& catalogue : PlayerAvailableActions::BuiltIn())
        if (const int cached = CachedVersion(catalogue->definitionId); cached > catalogue->version)
            LoadCached(catalogue->definitionId, cached);
}

void Manager::CheckAndDownloadLatestVersions()
{
    isChecked = true;
    for (const Catalogue& catalogue : PlayerAvailableActions::BuiltIn()) {
        const QString& id = catalogue->definitionId;
        const int remote = RemoteSettingsWrapper::GetInt(VersionKey(id), -1);
        if (remote == -1) {
            remoteLoadedAssets.erase(id);
            continue;
        }
        const int cached = CachedVersion(id);
        const QString url = RemoteSettingsWrapper::GetString(id + QStringLiteral("_URL"), QString());
        const bool canBeNewer = remote > catalogue->version && !url.isEmpty();
        const bool isKept = cached > catalogue->version && LoadCached(id, cached);
        if (canBeNewer && (!isKept || remote > cached)) // until it has come, the last good one counts
            StartTask(Download(url, id, remote));
    }
}

Task Manager::Download(QString url, QString definitionId, int version)
{
    const QString scheme = QUrl(url).scheme().toLower();
    if (scheme != QLatin1String("https") && scheme != QLatin1String("http"))
        co_return;
    WebRequest request(url);
    request.SetTimeLimit(60.0f);
    request.Send();
    co_await request.Done();
    const Catalogue catalogue = request.IsOk() ? Read(request.Answer(), definitionId, version) : nullptr;
    if (!catalogue) {
        Log::Warning(QStringLiteral("No new actions: %1 %2").arg(request.Status()).arg(request.Error()));
        co_return;
    }
    remoteLoadedAssets[definitionId] = catalogue;
    if (Storage::Write(CacheFile(definitionId), request.Answer()))
        Preferences::SetInt(VersionKey(definitionId), version);
}

bool Manager::LoadCached(const QString& definitionId, int version)
{
    if (remoteLoadedAssets.contains(definitionId))
        return true;
    const std::optional<QByteArray> bytes = Storage::Read(CacheFile(definitionId));
    const Catalogue catalogue = bytes ? Read(*bytes, definitionId, version) : nullptr;
    if (catalogue)
        remoteLoadedAssets[definitionId] = catalogue;
    return catalogue != nullptr;
}
