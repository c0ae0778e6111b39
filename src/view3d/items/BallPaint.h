#pragma once

#include "board/ObjectModel.h"
#include "engine/Texture.h"

/// The patterns of balls, all round: six sides, as of a die, stand beside one another in one picture.
namespace BallPaint {

// ---- Where things are: on a side, from -1 to 1 each way
constexpr int SIDES = 6;
Vector3 Direction(int side, Vector2 place); ///< from the ball's middle
Vector2 TexturePlace(int side, Vector2 place);

/// None for balls of one colour. White where the user's colour goes.
std::shared_ptr<Texture> Of(ObjectModel::OBJECT_TYPE ball);

} // namespace BallPaint
