#pragma once

#include "board/PlayerView.h"
#include "board/TeamModel.h"

/// A team on one board: a view of each player, at the same places as in the team's player list.
class TeamView
{
public:
    TeamView(std::shared_ptr<TeamModel> team, bool animatedBoard, bool firstTeam);

    /// What the team's tokens have to show anew.
    struct Changes
    {
        bool jersey;
        bool colors;
        bool looks;
        bool nameTag;
        bool goalkeeper;
        bool picture;
    };
    inline static Event<TeamView&, Changes> Dressed;

    std::vector<std::shared_ptr<PlayerView>> m_PlayerViewList;
    std::shared_ptr<TeamModel> m_TeamModel;

    /// At the end (-1) or at a place.
    void AddPlayerViewFromPlayerModel(bool animatedBoard, std::shared_ptr<PlayerModel> player, int index);
    std::shared_ptr<PlayerView> GetPlayerViewFromPlayerModel(const ObjectModel* player) const;
    void RemoverPlayerViewFromPlayerModel(const ObjectModel* player);
    void RemoverPlayerViewFromObjectView(const PlayerView* view);
    /// Where the players stand and look, their badges and bibs, onto another board's view of the same team.
    void CopyTeamViewTo(TeamView& destination) const;
    void MirrorHorizontally(BoardView& board);
    void MirrorVertically(BoardView& board);

    /// Gives the team new looks and has its tokens redrawn. False when nothing changed.
    bool UpdateTeamVisuals(Color color1, Color color2, Color color3, TeamModel::JERSEY_STYLE style,
                           TeamModel::APPEARANCE appearance, bool hideNameTagBG, bool changedGKApp,
                           bool changedCustomImage);
    /// Has all tokens redrawn: someone else may be the goalkeeper or the coach now, or he may look like the others.
    void DressAnew();
    static bool IsColorDifferent(Color a, Color b);
};
