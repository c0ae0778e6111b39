#include "board/BoardManager.h"
#include "shell/UserSettings.h"
#include "ui/UIUtils.h"

void UserSettings::ChangePlayerSize(float value, bool scaleForAll, float newTeam2Scale, float newItemScale)
{
    const float deviceScale = UIUtils::IsSmallDevice() ? UIUtils::SMALL_DEVICE_SCALER : 1.0f;
    const auto orPlayers = [&](float scale) { return deviceScale * (scale > 0.0f ? scale : value); };
    BoardManager::UpdateObjectsScale(PlayerScale(), orPlayers(value), BoardManager::APPLY_SCALE_TO::team1);
    BoardManager::UpdateObjectsScale(Team2Scale(), orPlayers(newTeam2Scale), BoardManager::APPLY_SCALE_TO::team2);
    BoardManager::UpdateObjectsScale(ItemScale(), orPlayers(newItemScale), BoardManager::APPLY_SCALE_TO::items);
    m_PlayerScale = value;
    itemScale = newItemScale;
    team2Scale = newTeam2Scale;
    lockedScale = scaleForAll;
    const auto& presets = m_PlayerSizeScale;
    m_PlayerSize = value <= (presets[0] + presets[1]) / 2.0f ? 0 : value <= (presets[1] + presets[2]) / 2.0f ? 1 : 2;
}
