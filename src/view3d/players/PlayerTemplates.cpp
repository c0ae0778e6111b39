#include "view3d/players/PlayerTemplates.h"

// A first draft: the players' owner writes it.
void PlayerTemplates::Register() {}
QString PlayerTemplates::GetPlayerPrefabFrom3DModelType(TeamModel::PLAYER_3D_MODEL, bool)
{
    return {};
}
