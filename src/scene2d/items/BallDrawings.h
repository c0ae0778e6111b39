#pragma once

#include "board/ObjectModel.h"
#include "scene2d/items/ItemPen.h"

/// The balls, seen from above. White where the user's colour goes.
namespace BallDrawings {

/// Width and height; of a plain BALL by the current sport.
Vector2 SizeOf(ObjectModel::OBJECT_TYPE ball);
void Draw(ObjectModel::OBJECT_TYPE ball, ItemPen& pen);

} // namespace BallDrawings
