#pragma once

#include "board/ItemView.h"

#include <vector>

/// The items of one board: everything on it that is neither player nor text, on and off the field.
class TrainningItems
{
public:
    std::vector<std::shared_ptr<ItemView>> m_ObjectList;

    /// Out of sight until it is placed. None for an unknown kind.
    std::shared_ptr<ItemView> AddNewItem(std::shared_ptr<ObjectModel> model, BoardView& board,
                                         const std::optional<ItemView::CustomProperties>& customProp = {});
    std::shared_ptr<ItemView> AddNewItem(std::shared_ptr<ObjectModel> model,
                                         const std::optional<ItemView::CustomProperties>& customProp = {});
    /// Duplicates an item into this list, which is that of the given board. With a way, the copy is placed so far from
    /// its source.
    std::shared_ptr<ItemView> CopyItem(const ItemView& source, BoardView& board, std::optional<Vector3> way = {});
    void Clear();
};
