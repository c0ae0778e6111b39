#pragma once

#include "shell/ColorAttribute.h"

class BoardView;

/// Reads project files. Not there yet, but for values that other files have in the same form.
class FileOpenManager : public ColorAttribute
{
public:
    /// Strokes that came to a board from a file or another ink may have new Ids: lets lines and their ends name each
    /// other by those, and fills the board's table of dashed and double lines anew.
    static void RestoreAssociations(BoardView& board);
};
