#pragma once

#include "board/TextView.h"

#include <vector>

/// The text boxes of one board.
class TextObjects
{
public:
    inline static Event<const std::shared_ptr<TextView>&> Removed; ///< while its scene object still stands

    std::vector<std::shared_ptr<TextView>> textList;

    /// Out of sight until it is placed.
    std::shared_ptr<TextView> AddNewText(std::shared_ptr<ObjectModel> model, BoardView& board,
                                         const TextView::TextProperties& properties, bool verifyFontSize);
    std::shared_ptr<TextView> AddNewText(std::shared_ptr<ObjectModel> model); ///< on the current board, by default
    /// Duplicates a text into this list, which is that of the given board.
    std::shared_ptr<TextView> CopyText(const TextView& source, BoardView& board);
    void RemoveText(const std::shared_ptr<TextView>& text);
    void Clear();
};
