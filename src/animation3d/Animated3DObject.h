#pragma once

#include "board/AnimatedObjectView.h"
#include "engine/Component.h"

/// Something in the 3D view that follows the key frames of its board: a player, a ball, an item or a text.
class Animated3DObject : public Component
{
public:
    inline static float modelScale = 1.0f; ///< how much larger than life everyone is
    inline static float playbackSpeed = 1.0f;
    inline static bool isPaused = false;

    std::weak_ptr<AnimatedObjectView> objectView;
};
