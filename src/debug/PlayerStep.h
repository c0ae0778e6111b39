#pragma once

#include "animation3d/Animated3DPlayer.h"
#include "debug/Gizmos.h"

/// Beside a player of the 3D view: works out how far he gets with one cycle of steps, and marks where his feet come
/// down and where they should. So one sees whether his steps fit his speed.
class PlayerStep : public Gizmos
{
public:
    /// One of what his body is in, and how much of it is seen.
    struct AnimationInfo
    {
        std::string name;
        float weight = 0.0f;
        float timeDuration = 0.0f; ///< seconds
        float speed = 0.0f;
        Vector3 speed2{}; ///< the same with its direction, in his own frame
    };
    std::vector<AnimationInfo> ac; ///< none while he stands

    // In the order of his steps.
    std::vector<Vector3> estimatedLeftStepPosition;
    std::vector<Vector3> estimatedRightStepPosition;
    std::vector<Vector3> actualLeftSteps;
    std::vector<Vector3> actualRightSteps;
    float gizmoSize = 0.5f;

    float cycleEstimatedAnimationDuration = 0.0f; ///< seconds
    Vector3 estimatedStepCycleDistance;           ///< x is forward, z to his right
    Vector2 currentSpeed;                         ///< forward and to his right, world units a second

    inline static Event<> signalToClear; ///< something begins to play

    /// Of what is seen together. Two of one name that follow each other are steps of one kind: the second is faster.
    static float EstimateDuration(const std::vector<AnimationInfo>& clips);
    void Step(int foot); ///< 0 is the left one
    void Clear();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDrawGizmos() override;

private:
    std::vector<AnimationInfo> BlendedClips(const AnimationController& animator) const;

    Animated3DPlayer* associatedPlayer = nullptr;
};
