#pragma once

#include "board/PlayerBadges.h"
#include "board/TeamModel.h"
#include "engine/Renderer.h"

class PlayerView;

/// The badges on a player's token: captain, hurt, goals, cards, in and out. Drawn when they are first seen.
class PlayerObjectBadges : public MeshRenderer
{
public:
    /// Shows what the player has on the view's board.
    static void SetBadges(const PlayerView& player);

    void Show(const PlayerBadges& badges);
    /// Badges stand along the edge of the token.
    void SetShape(TeamModel::APPEARANCE_GROUP shape);
    std::shared_ptr<Mesh> CurrentMesh() override;

    static std::shared_ptr<Picture> Draw(const PlayerBadges& badges, TeamModel::APPEARANCE_GROUP shape);

private:
    void Rebuild();

    PlayerBadges m_Badges;
    TeamModel::APPEARANCE_GROUP m_Shape = TeamModel::APPEARANCE_GROUP::ROUND;
    bool m_Valid = false;
};
