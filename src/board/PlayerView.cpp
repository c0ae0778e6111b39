/*
 * Ties a player to one board, with a bib that can differ from the one on the shared model.
 */
#include "board/PlayerView.h"

#include "board/TeamModel.h"

PlayerView::PlayerView(std::shared_ptr<PlayerModel> player, bool animated, bool firstTeam)
    : AnimatedObjectView(player, animated)
{
    m_Angle = firstTeam ? 90.0f : 270.0f;
}

std::shared_ptr<PlayerModel> PlayerView::Player() const
{
    return std::static_pointer_cast<PlayerModel>(m_ObjectModel);
}

void PlayerView::ReplacePlayerModel(std::shared_ptr<PlayerModel> player)
{
    m_ObjectModel = std::move(player);
}

std::optional<Color> PlayerView::WornBib() const
{
    // An override without a colour means no bib here, even if the player's model has one.
    return overrideBibColor ? bib : Player()->bib;
}

void PlayerView::SetBibColor(std::optional<Color> color)
{
    overrideBibColor = true;
    bib = color;
}
