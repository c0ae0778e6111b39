#pragma once

#include "board/TeamModel.h"
#include "engine/Component.h"

#include <vector>

class PlayerModel;
class PlayerView;

/// Dresses the body that it stands on: kit, skin, number, name and bib. Every player template carries the kind that
/// suits its model.
class PlayerColorSetup : public Component
{
public:
    /// Three colours. Without a view it is a coach or a preview; `settings` marks a preview beside the board.
    virtual void SetPlayerTexture(const std::vector<Color>& colors, TeamModel::JERSEY_STYLE style,
                                  TeamModel::APPEARANCE appearance, TeamModel::PLAYER_3D_MODEL model,
                                  const PlayerModel& player, const PlayerView* view, bool settings) = 0;
};
