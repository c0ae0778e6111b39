#pragma once

#include "board/ObjectModel.h"
#include "engine/Mesh.h"

#include <memory>

/// Bodies for tilted cameras: of the goals, and of items whose sides show. White where the user's colour goes.
namespace ItemSolids {

/// None for what its picture shows as well.
std::shared_ptr<Mesh> Build(ObjectModel::OBJECT_TYPE item);

/// A goal that opens in a direction, in degrees clockwise from the upper edge of the field: the middle of its goal line
/// is at the origin.
std::shared_ptr<Mesh> Goal(float width, float depth, float height, float direction);
/// Two high posts with a crossbar and a net below it, one unit apart.
std::shared_ptr<Mesh> GaelicGoal(float direction);

} // namespace ItemSolids
