#pragma once

#include "engine/SceneObject.h"

/// The scene object that the ink of all boards hangs below, with the stroke that is being drawn. It lies on the 2D
/// board, or flat on the field of the 3D view.
namespace StrokesParent {

/// Made at the first call.
SceneObject* Instance();
void ChangeTo2D();
/// Onto an object in which places are those of the 2D board.
void ChangeTo3D(const SceneObject& ground);

} // namespace StrokesParent
