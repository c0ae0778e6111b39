#pragma once

#include "engine/Component.h"

#include <QString>

#include <vector>

/// Gives a player in the 3D view the pose that was chosen for him, and keeps the choice in the board.
class PoseController : public Component
{
public:
    void SetPose(int poseIndex);          ///< 0: he stands as he likes; for static boards
    void ChoosePose(int /*poseIndex*/) {} ///< the same, by hand
    void SetMirrored(bool /*isMirrored*/) {}
    int GetCurrentStaticPose() const { return 0; }
    bool GetMirroredState() const { return false; }
};
