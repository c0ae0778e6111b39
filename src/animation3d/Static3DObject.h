#pragma once

#include "board/AnimatedObjectView.h"
#include "engine/Component.h"

/// An item in the 3D view that stands in each key frame where the board has it, without a way between.
class Static3DObject : public Component
{
public:
    std::weak_ptr<AnimatedObjectView> objectView;

    void SetFrame(int frame);
};
