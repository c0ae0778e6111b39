#pragma once

#include "board/FieldModel.h"

class SceneObject;

/// The goal models on the 2D field: for each side one, and a pair of Gaelic ones. Which are seen is the board's to say.
namespace FieldGoals {

void Build(SceneObject* field);
/// On the goal lines of a drawing, as wide as its sport has them. Seen from above they lie on the ground, or their bars
/// would seem to stand behind the lines.
void Place(FieldModel::FieldTexture drawing);

} // namespace FieldGoals
