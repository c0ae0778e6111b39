#pragma once

#include "engine/Color.h"
#include "engine/Geometry.h"

#include <memory>

class PlayerBody;
class Texture;

/// What tells players apart in eight-bit mode.
struct PixelColors
{
    Color skin;
    Color shirt;
    Color trim; ///< collar and shorts
    Color socks;
    bool hasGloves = false; ///< and long sleeves

    bool operator==(const PixelColors&) const = default;
};

/// The small pictures of players in eight-bit mode. They are taken of a real one when the first is asked for, and kept
/// without colours. A sheet shows them all in someone's: eight sides beside one another, one moment above the other.
namespace PixelPictures {

constexpr int SIDES = 8; ///< from behind, then as he turns to his right
constexpr int SIZE = 48; ///< pixels of the largest
constexpr int SMALLEST = 28;
/// Metres that a picture is wide and high, and how far below its middle he stands.
constexpr float WIDTH = 2.5f;
constexpr float FEET = 0.95f;

struct Moment
{
    int Number = 0;
    bool IsMirrored = false;
    float Lift = 0.0f; ///< metres that he is higher than in the picture

    bool operator==(const Moment&) const = default;
};
/// The one that is most like what he does, if possible still the one from before.
Moment Of(const PlayerBody& body, const Moment& before);
Moment OfRun(float phase, bool isBackwards);
/// By how he is turned, in degrees to the right of where the camera looks.
int SideAt(float angleFromCamera);

/// One for all who wear the same, as long as anybody shows it. None without a graphics card.
std::shared_ptr<Texture> SheetFor(const PixelColors& colors, int size);
/// 0..1; with a negative width it has to be mirrored.
Rect PlaceOf(const Moment& moment, int side);

} // namespace PixelPictures
