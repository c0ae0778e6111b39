#pragma once

#include "board/PlayerBadges.h"
#include "board/TeamModel.h"
#include "scene2d/tokens/LateRenderer.h"

#include <QImage>

class PlayerView;

/// The badges on a player's token: captain, hurt, goals, cards, in and out.
class PlayerObjectBadges : public LateRenderer
{
public:
    /// Shows what the player has on the view's board.
    static void SetBadges(const PlayerView& player);

    void Show(const PlayerBadges& badges) { Change(m_Badges, badges); }
    /// Badges stand along the edge of the token.
    void SetShape(TeamModel::APPEARANCE_GROUP shape) { Change(m_Shape, shape); }

    static std::shared_ptr<Picture> Draw(const PlayerBadges& badges, TeamModel::APPEARANCE_GROUP shape);
    /// A badge alone, for tiles and buttons.
    static QImage IconOf(PlayerBadges::BadgesEnum badge);

private:
    void Rebuild() override;

    PlayerBadges m_Badges;
    TeamModel::APPEARANCE_GROUP m_Shape = TeamModel::APPEARANCE_GROUP::ROUND;
};
