#pragma once

#include "board/ObjectModel.h"
#include "scene2d/items/ItemPen.h"

/// The pictures of balls, training items and coaches: as small as a token, each to be known at a glance. Low things are
/// seen from above, tall ones from the front. White where the user's colour goes.
namespace ItemDrawings {

Vector2 SizeOf(ObjectModel::OBJECT_TYPE item); ///< in world units
void Draw(ObjectModel::OBJECT_TYPE item, ItemPen& pen);
/// What of a coach keeps its own colours, drawn over the rest.
void DrawCoachDetails(ItemPen& pen);
/// The whole item in a colour, for the interface; so many pixels along its longer side.
QImage PictureOf(ObjectModel::OBJECT_TYPE item, QColor color, int pixels);

/// Where a goal opens, in degrees clockwise from the upper edge of the field; none for what is no goal.
std::optional<float> GoalDirection(ObjectModel::OBJECT_TYPE item);
/// The width between a goal's posts and its depth.
Vector2 GoalSize(ObjectModel::OBJECT_TYPE item);

} // namespace ItemDrawings
