#pragma once

#include "animation3d/body/BodyPose.h"

/// Walking and running in any direction, worked out instead of recorded: from where he is in his cycle of two steps,
/// and how fast he goes where. Velocities are a man's, in his own frame: x to his right, y forward, metres a second.
/// Others take what a man does at speed / size.
namespace Running {

struct Gait
{
    float Cycle; ///< seconds for two steps
    float Share; ///< of the cycle that a foot is on the ground
};
Gait GaitAt(Vector2 velocity);

/// The right foot lands at phase 0, the left one at 0.5.
BodyPose PoseAt(float phase, Vector2 velocity);

} // namespace Running
