#pragma once

#include "Figure.h"
#include "engine/ModelFormat.h"

struct StillPose
{
    ModelFormat::Pose Pose; ///< the box round the posed model is still to be measured
    bool InAir = false;     ///< else its lowest point belongs on the ground
};

/// All poses for one build: each says where the feet are and how the arms are held; knees and elbows follow.
std::vector<StillPose> PosesFor(const Figure& figure);
