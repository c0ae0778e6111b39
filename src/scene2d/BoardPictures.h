#pragma once

#include "engine/Material.h"
#include "engine/Mesh.h"

#include <memory>

/// What board objects and the field have in common in how they are drawn: flat pictures, mostly in the x/z plane of
/// their object, as seen from the camera above.
namespace BoardPictures {

/// A rectangle whose picture stands upright for someone who looks at the board.
std::shared_ptr<Mesh> FaceUpQuad(Vector2 size);
/// The same for objects that are not turned: any rectangle of the x/y plane.
std::shared_ptr<Mesh> QuadOver(const Rect& area);
/// Hides the ink behind it.
std::shared_ptr<Material> MaterialFor(std::shared_ptr<Texture> texture);

// ---- In white
std::shared_ptr<Texture> Disc();
std::shared_ptr<Texture> Ring();

} // namespace BoardPictures
