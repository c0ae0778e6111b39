#pragma once

#include "animation3d/Animated3DObject.h"
#include "board/TeamModel.h"

/// A player, or a coach, in the 3D view.
class Animated3DPlayer : public Animated3DObject
{
public:
    bool isGoalkeeper = false;
    TeamModel::PLAYER_3D_MODEL player3dRealModelType{};
    Handle<SceneObject> referenceCamera; ///< at his eyes, turned as his head is

    /// On a static board: turned and posed as the board says.
    void InitializePose();
    /// Where he looks, after his body was turned.
    void RefreshLookAt() {}
};
