#pragma once

#include "engine/SceneObject.h"

class Collider;

/// The scene object that the ink of all boards hangs below, with the stroke that is being drawn. It lies on the 2D
/// board, or flat on the field of the 3D view.
namespace StrokesParent {

constexpr float Y_POS_IN_3D = 0.2f; ///< above the 3D field

/// Made at the first call.
SceneObject* Instance();
void ChangeTo2D();
void ChangeTo3D(const Collider& field);

} // namespace StrokesParent
