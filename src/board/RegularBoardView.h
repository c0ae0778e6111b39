#pragma once

#include "board/BoardView.h"

/// A static board.
class RegularBoardView : public BoardView
{
public:
    RegularBoardView(std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2)
        : BoardView(BOARD_TYPE::FORMATION, std::move(team1), std::move(team2))
    {
    }

    /// Lights the highlighted players who are on the field.
    void SetFingersForBoard();
};
