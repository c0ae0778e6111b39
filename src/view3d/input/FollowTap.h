#pragma once

#include "engine/Component.h"

/// On each camera of the 3D view: a tap on a player or an item makes the camera look at it and opens the tool for it; a
/// tap on the field lets it go.
class FollowTap : public Component
{
public:
    Handle<SceneObject> defaultTarget; ///< looked at when nothing is chosen

    void SetTarget(SceneObject* /*target*/, bool /*eye*/) {}           ///< none: lets go
    void SetDiskCameraTarget(SceneObject* /*target*/, bool /*eye*/) {} ///< the disk and the camera alone
    void ClearTarget(bool /*changingStadium*/) {}
};
