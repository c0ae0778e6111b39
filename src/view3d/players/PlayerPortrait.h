#pragma once

#include "board/TeamModel.h"
#include "engine/Handle.h"
#include "engine/SceneObject.h"

/// Pictures of a player as the 3D view would show him, on transparent ground: for buttons and previews. Kept by whoever
/// draws several, since he stays dressed. Without a graphics card the pictures are empty.
class PlayerPortrait
{
public:
    PlayerPortrait(TeamModel::PLAYER_3D_MODEL model, bool isGoalkeeper);
    PlayerPortrait(TeamModel::PLAYER_3D_MODEL model, const QString& prefab); ///< of PlayerTemplates
    ~PlayerPortrait();
    PlayerPortrait(const PlayerPortrait&) = delete;

    /// As PlayerColorSetup does, for a preview. He need not be in the team.
    void Dress(const std::vector<Color>& colors, TeamModel::JERSEY_STYLE style, TeamModel::APPEARANCE appearance,
               const PlayerModel& player);
    void DressLike(const SceneObject& player); ///< one who stands in the 3D view
    void SetPose(int poseIndex, bool isMirrored = false);
    void SetYaw(float degrees); ///< 0: he looks at us; 90: to our right
    /// As large as the picture has room for him.
    std::shared_ptr<Picture> Draw(int width, int height);

private:
    Handle<SceneObject> m_Player;
    TeamModel::PLAYER_3D_MODEL m_Model;
};
