#pragma once

class SceneObject;

/// The zones that players control, where the board shows them.
namespace FieldZones {

/// Flat on the 2D board, below a parent.
void Build(SceneObject* parent);
/// In the 3D view, in the x/y plane of a parent in which the board has the same places as in 2D.
void BuildIn3D(SceneObject* parent);

} // namespace FieldZones
