#pragma once

#include "board/TeamModel.h"

/// The templates of all players in the 3D view. Each has a body (ModelRenderer), a collider, a PlayerColorSetup, an
/// Animated3DPlayer, a PoseController and an Object3DManipulator; at the scale of its kind a man is 1.80 m high.
namespace PlayerTemplates {

bool HaveFiles(); ///< those of all bodies are there, and whole
void Register();  ///< when the view first opens
QString GetPlayerPrefabFrom3DModelType(TeamModel::PLAYER_3D_MODEL model, bool isGoalkeeper);
/// The goalkeeper of a team of buttons. 1: a piece of his own, 2: the classic one; any other is a button like the rest.
QString GetButtonKeeperPrefab(int choice);

} // namespace PlayerTemplates
