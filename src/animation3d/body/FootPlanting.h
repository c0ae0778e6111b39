#pragma once

#include "animation3d/body/BodyPose.h"

/// Keeps feet that have landed where they are in the world until the pose lifts them, whatever the body does meanwhile.
/// Whoever stands and is moved or turned takes small steps.
class FootPlanting
{
public:
    /// The body's frame in the world: x and z, how much larger than a man he is there, and where he looks.
    struct Ground
    {
        Vector2 Place;
        float Yaw = 0.0f; ///< degrees
        float Scale = 1.0f;
    };
    void Plant(BodyPose& pose, const Ground& ground, float seconds, bool isMoving);
    void Forget() { m_IsKnown = false; } ///< the next pose is taken as it is

private:
    struct Foot
    {
        bool IsDown = false;
        Vector2 Place;    ///< in the world
        float Yaw = 0.0f; ///< in the world, degrees
        Vector2 Aside;    ///< from where the pose wants it, while in the air: comes to nothing
        float Turned = 0.0f;
        float Step = -1.0f; ///< 0 ... 1 while he puts it right by himself
    };
    std::array<Foot, 2> m_Feet;
    bool m_IsKnown = false;
};
