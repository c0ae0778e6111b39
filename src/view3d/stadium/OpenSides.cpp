#include "view3d/stadium/OpenSides.h"

#include "engine/Camera.h"
#include "engine/Numbers.h"

namespace {

/// How far from its middle the field ends, and where the nearest stands begin.
struct Side
{
    float Line;
    float Stands;
};

/// For someone so far out and so high above the ground.
bool IsSeenFrom(float out, float height, Side side)
{
    constexpr float HIGH_ABOVE = 65.0f; // degrees above the field
    return out < side.Stands || std::atan2(height, out - side.Line) * Numbers::DEGREES >= HIGH_ABOVE;
}

} // namespace

void OpenSides::OnCreated()
{
    Keep(Camera::BeforeCulling.Subscribe([this](const Camera* camera) {
        if (!camera->Light() || !IsActiveAndEnabled())
            return;
        constexpr Side GOALS{54, 59}, BENCHES{36, 45};
        const Vector3 eye = camera->Object()->Position();
        Show(StadiumBuilder::RIGHT, IsSeenFrom(eye.x, eye.y, GOALS));
        Show(StadiumBuilder::LEFT, IsSeenFrom(-eye.x, eye.y, GOALS));
        Show(StadiumBuilder::FAR, IsSeenFrom(eye.z, eye.y, BENCHES));
        Show(StadiumBuilder::NEAR, IsSeenFrom(-eye.z, eye.y, BENCHES));
    }));
}

void OpenSides::Show(StadiumBuilder::Quarter side, bool isSeen)
{
    for (MeshRenderer* const part : m_Parts[side])
        if (part->IsEnabled() != isSeen)
            part->SetEnabled(isSeen);
}
