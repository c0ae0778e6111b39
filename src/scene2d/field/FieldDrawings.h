#pragma once

#include "board/FieldModel.h"
#include "scene2d/field/FieldPen.h"

/// What is on the ground of each field drawing, to its sport's real measures.
namespace FieldDrawings {

/// Length and width in metres; none for a drawing without lines.
std::optional<Vector2> SizeOf(FieldModel::FieldTexture texture);
/// How round the corners of the ground are, in metres; none for shapes that lie on open ground.
std::optional<float> CornersOf(FieldModel::FieldTexture texture);
void Draw(FieldModel::FieldTexture texture, FieldPen& pen);

} // namespace FieldDrawings
