#pragma once

#include "engine/Component.h"

/// The disk on the ground below whoever is chosen in the 3D view.
class SelectionDisk : public Component
{
public:
    void SetTarget(SceneObject* /*target*/) {}
    void FadeOut() {} ///< while an animation plays
    void FadeIn() {}
};
