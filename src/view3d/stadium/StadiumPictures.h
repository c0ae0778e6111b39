#pragma once

#include "engine/Color.h"

#include <functional>
#include <memory>

class Picture;
class Texture;
struct SkyLook;

/// What covers the surfaces of stadiums. All go on at their edges, the sky's and the trees' upper ones apart.
namespace StadiumPictures {

/// Painted beside others, see PictureTexture.
std::shared_ptr<Texture> Tiled(std::function<std::shared_ptr<Picture>()> paint);

/// Rows of seats with people who wear the stand's colour, or one row after the other all colours.
std::shared_ptr<Picture> Crowd(Color color, bool rainbow);
std::shared_ptr<Picture> Boards();
std::shared_ptr<Picture> Roof(); ///< from below: girders, panels and lamps
std::shared_ptr<Picture> Trees();
std::shared_ptr<Picture> Wall(); ///< of a sports hall, from the floor to the ceiling
/// Uneven as grass is: darker and lighter spots on nothing.
std::shared_ptr<Picture> Turf();
std::shared_ptr<Picture> Blades(); ///< of grass, as seen from near by
/// Half-way round the horizon. Its height stands for SkyHeight().
std::shared_ptr<Picture> Sky(const SkyLook& look, Color haze);
/// Degrees above the horizon, by the part of the picture's height.
float SkyHeight(float part);

} // namespace StadiumPictures
