#pragma once

class SceneObject;

/// The zones that players control on the 2D board, where it shows them.
namespace FieldZones {

/// Flat on the field, below a parent.
void Build(SceneObject* parent);

} // namespace FieldZones
