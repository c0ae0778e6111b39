#pragma once

#include "animation2d/AnimatedObjectView.h"
#include "board/PlayerBadges.h"
#include "engine/Color.h"

#include <optional>

class PlayerGameObject;
class PlayerModel;

/// A player on one board. All boards' views of a player point to the same model.
class PlayerView : public AnimatedObjectView
{
public:
    /// Faces the opponent: 90 degrees in the first team, 270 in the second.
    PlayerView(std::shared_ptr<PlayerModel> player, bool animated);

    PlayerBadges badges;
    QUuid possessedBallId;         ///< the ball held on a static board
    bool overrideBibColor = false; ///< this board's bib wins over the player's own
    std::optional<Color> bib;

    std::shared_ptr<PlayerModel> Player() const;
    PlayerGameObject* Token() const; ///< what shows the player on the board, or none
    void ReplacePlayerModel(std::shared_ptr<PlayerModel> player);
    void SetBibColor(std::optional<Color> color);
    /// Both draw the player's number and name anew.
    void SetShowNumber();
    void SetShowName();
};
