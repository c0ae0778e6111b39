#pragma once

#include "engine/Material.h"
#include "engine/Mesh.h"

#include <memory>

/// What board objects and the field have in common in how they are drawn: flat pictures that lie in the x/z plane of
/// their object, as seen from the camera above.
namespace BoardPictures {

/// A rectangle whose picture stands upright for someone who looks at the board.
std::shared_ptr<Mesh> FaceUpQuad(Vector2 size);
/// Hides the ink behind it.
std::shared_ptr<Material> MaterialFor(std::shared_ptr<Texture> texture);

// ---- Round tokens, in white
std::shared_ptr<Texture> Disc();
std::shared_ptr<Texture> DiscRim();
std::shared_ptr<Texture> DiscShadow(); ///< wider than the disc by a quarter

} // namespace BoardPictures
