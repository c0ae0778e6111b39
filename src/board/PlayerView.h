#pragma once

#include "board/AnimatedObjectView.h"
#include "board/PlayerBadges.h"
#include "engine/Color.h"

#include <optional>

class PlayerModel;

/// A player on one board. All boards' views of a player point to the same model.
class PlayerView : public AnimatedObjectView
{
public:
    /// Faces the opponent: 90 degrees in the first team, 270 in the second.
    PlayerView(std::shared_ptr<PlayerModel> player, bool animated, bool firstTeam);

    inline static Event<PlayerView&> Joined;  ///< his team on this board
    inline static Event<PlayerView&> Renamed; ///< number and name are to be drawn anew

    PlayerBadges badges;
    QUuid possessedBallId;         ///< the ball held on a static board
    bool overrideBibColor = false; ///< this board's bib wins over the player's own
    std::optional<Color> bib;
    std::optional<Color> WornBib() const; ///< on this board

    std::shared_ptr<PlayerModel> Player() const;
    void ReplacePlayerModel(std::shared_ptr<PlayerModel> player);
    void SetBibColor(std::optional<Color> color);
    void SetShowNumber() { Renamed(*this); }
    void SetShowName() { Renamed(*this); }
};
