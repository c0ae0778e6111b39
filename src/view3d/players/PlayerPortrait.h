#pragma once

#include "board/AnimationAction.h"
#include "board/TeamModel.h"
#include "engine/Geometry.h"
#include "engine/Handle.h"
#include "engine/SceneObject.h"

class ModelRenderer;
class PlayerBody;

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
    void SetAction(AnimationAction::ACTION_TYPE action, bool isMirrored = false); ///< as he meets the ball
    void SetRunning(Vector2 velocity);                                            ///< x to his right, y forward
    /// Who has legs waits as those on the field do, and begins to stretch, to look round or the like.
    /// Answers whether he is still at it.
    bool Wait(float seconds, bool stretches);
    void SetYaw(float degrees); ///< 0: he looks at us; 90: to our right
    /// As large as the picture has room for him.
    std::shared_ptr<Picture> Draw(int width, int height);

private:
    ModelRenderer& Body() const;
    void Show(PlayerBody& body, Vector2 velocity);
    void ShowBall(Vector3 middle); ///< in his own frame
    Bounds Frame() const;          ///< what the picture has to show

    Handle<SceneObject> m_Player;
    Handle<SceneObject> m_Ball; ///< once an action needs one
    std::unique_ptr<PlayerBody> m_Waiting;
    TeamModel::PLAYER_3D_MODEL m_Model;
};
