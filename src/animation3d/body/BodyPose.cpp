#include "animation3d/body/BodyPose.h"

#include <utility>

BodyPose BodyPose::Mix(const BodyPose& a, const BodyPose& b, float t)
{
    BodyPose mixed;
    for (int i = 0; i < NUMBERS; ++i)
        mixed.Numbers()[i] = a.Numbers()[i] + (b.Numbers()[i] - a.Numbers()[i]) * t;
    return mixed;
}

BodyPose BodyPose::Mirrored() const
{
    BodyPose mirrored = *this;
    mirrored.Hip.x = -Hip.x;
    for (Turn* const turn : {&mirrored.Pelvis, &mirrored.Trunk, &mirrored.Head}) {
        turn->Yaw = -turn->Yaw;
        turn->Roll = -turn->Roll;
    }
    std::swap(mirrored.Arms[0], mirrored.Arms[1]);
    std::swap(mirrored.Feet[0], mirrored.Feet[1]);
    return mirrored;
}
