#pragma once

#include "engine/Component.h"

#include <QString>

#include <map>
#include <memory>
#include <vector>

class AnimationActionData;

/// What each kind of player can do in the 3D view.
namespace PlayerAvailableActions {

/// A newer catalogue than the program's counts if it has come before the first player of his kind asks; what he has got
/// then holds until the program ends.
std::shared_ptr<const AnimationActionData> GetAssociatedActionData(bool isGoalkeeper);

/// Those that the program brings: of field players, goalkeepers and basketball players.
const std::vector<std::shared_ptr<const AnimationActionData>>& BuiltIn();

} // namespace PlayerAvailableActions

/// Brings in newer catalogues when the remote configuration names them, and keeps them for the next runs.
class AnimationActionDataUpdateManager : public Component
{
public:
    /// None: the program's own is the newest.
    static std::shared_ptr<const AnimationActionData> GetNewestAnimationActionData(const QString& definitionId);

protected:
    void OnCreated() override;

private:
    /// Those of earlier runs are only looked for when someone asks: the program starts sooner.
    static void CheckLocalCache();
    void CheckAndDownloadLatestVersions();
    static Task Download(QString url, QString definitionId, int version);
    static bool LoadCached(const QString& definitionId, int version);

    inline static std::map<QString, std::shared_ptr<const AnimationActionData>> remoteLoadedAssets;
    inline static bool isChecked = false;
};
