#pragma once

#include "engine/Color.h"

#include <QString>

#include <optional>

class BoardView;
class QXmlStreamAttributes;

/// Reads project files. Not there yet, but for values that other files have in the same form.
class FileOpenManager
{
public:
    /// Three whole numbers "254/236/3"; what is no number counts as 0. None when there are fewer.
    static std::optional<Color> ReadColorAttribute(const QXmlStreamAttributes& attributes, const QString& name);

    /// Strokes that came to a board from a file or another ink may have new Ids: lets lines and their ends name each
    /// other by those, and fills the board's table of dashed and double lines anew.
    static void RestoreAssociations(BoardView& board);
};
