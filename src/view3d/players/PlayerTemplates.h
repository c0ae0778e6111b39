#pragma once

#include "board/TeamModel.h"

/// The templates of all players in the 3D view. Each has a body (ModelRenderer), a collider, a PlayerColorSetup, an
/// Animated3DPlayer, a PoseController and an Object3DManipulator; at the scale of its kind a man is 1.80 m high.
namespace PlayerTemplates {

void Register(); ///< when the view first opens
QString GetPlayerPrefabFrom3DModelType(TeamModel::PLAYER_3D_MODEL model, bool isGoalkeeper);

} // namespace PlayerTemplates
