#pragma once

#include "engine/Picture.h"

/// Training items that look like a picture of one's own: the club's rebounder, its mannequins.
namespace CustomItems {

/// Lets a person choose the picture, then puts the item on the board.
void AddImageButtonClicked();
/// On the board on show, selected.
void MakeItem(std::shared_ptr<Picture> itemTexture);

} // namespace CustomItems
