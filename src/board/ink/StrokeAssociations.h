#pragma once

class BoardView;

/// Finds out anew which strokes of a board belong together.
class StrokeAssociations
{
public:
    /// Strokes that came to a board from a file or another ink may have new Ids: lets lines and their ends name each
    /// other by those, and fills the board's table of dashed and double lines anew.
    static void RestoreAssociations(BoardView& board);
};
