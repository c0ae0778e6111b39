#pragma once

#include "board/ObjectModel.h"
#include "engine/Mesh.h"
#include "engine/Texture.h"

/// What stands on the field in the 3D view: in its real size, in metres, made by code. White where the user's colour
/// goes. The middle of its foot, of a goal the middle of its line, is at the origin.
struct ItemBody
{
    std::shared_ptr<Mesh> solid = {};    ///< none for what is not shown
    std::shared_ptr<Texture> paint = {}; ///< on the solid
    std::shared_ptr<Mesh> net = {};
    std::shared_ptr<Mesh> stand = {}; ///< stays on the ground when the solid is lifted
};

namespace ItemBodies {

/// As it stands when its view's angle is 0.
ItemBody Build(ObjectModel::OBJECT_TYPE item);

/// Opens away from the coach, or turned clockwise from there. The size is that between the posts, and the depth at the
/// ground.
ItemBody Goal(Vector3 size, float turn = 0.0f, float thickness = 1.0f);
std::shared_ptr<Texture> NetTexture(); ///< one mesh of it

} // namespace ItemBodies
