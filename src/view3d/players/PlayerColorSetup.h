#pragma once

#include "board/TeamModel.h"
#include "engine/Component.h"
#include "view3d/eightbit/PixelPictures.h"

#include <vector>

class PlayerView;

/// Dresses the body that it stands on: kit, skin, number, name and bib.
class PlayerColorSetup : public Component
{
public:
    /// The body's file.
    explicit PlayerColorSetup(QString bodyName) : m_BodyName(std::move(bodyName)) {}

    /// Three colours. Without a view it is a coach or a preview; `settings` marks a preview beside the board.
    void SetPlayerTexture(const std::vector<Color>& colors, TeamModel::JERSEY_STYLE style,
                          TeamModel::APPEARANCE appearance, TeamModel::PLAYER_3D_MODEL model, const PlayerModel& player,
                          const PlayerView* view, bool settings);

    /// The same for eight-bit mode.
    const PixelColors& EightBitColors() const { return m_EightBitColors; }

private:
    PixelColors m_EightBitColors;
    QString m_BodyName;
};
