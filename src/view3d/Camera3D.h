#pragma once

#include "engine/Component.h"
#include "engine/Gestures.h"
#include "engine/Handle.h"
#include "engine/SceneObject.h"

/// What the cameras of the 3D view have in common: they look at something, and hands lead them.
class Camera3D : public Component
{
public:
    Handle<SceneObject> target;
    Gestures gestures; ///< as of this frame

    /// With a reference camera, a player's eyes, the view is what he sees, unless that camera is to be ignored.
    virtual void SetNewTarget(SceneObject* /*newTarget*/, bool /*resetPanning*/, SceneObject* /*referenceCamera*/,
                              bool /*ignoreCamera*/)
    {
    }
    virtual void SingleTap() {} ///< ends all gliding

protected:
    static constexpr float ZOOM_PER_STEP = 1.2f; ///< of the wheel
    static constexpr float STEEPEST = 85.0f;     ///< degrees that a player looks up or down
    static constexpr double PAUSE_AFTER_PINCH = 0.25;
    double nextDragTime = 0.0; ///< a finger that stays after a pinch does not turn the view
};
