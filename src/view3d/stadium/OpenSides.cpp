#include "view3d/stadium/OpenSides.h"

#include "engine/Camera.h"
#include "engine/Numbers.h"

namespace {

/// For someone so far beyond the line and so high above the ground.
bool IsSeenFrom(float beyond, float height)
{
    constexpr float HIGH_ABOVE = 65.0f; // degrees above the field
    return std::atan2(height, std::max(beyond, 0.0f)) * Numbers::DEGREES >= HIGH_ABOVE;
}

} // namespace

void OpenSides::OnCreated()
{
    Keep(Camera::BeforeCulling.Subscribe([this](const Camera* camera) {
        if (!camera->Light() || !IsActiveAndEnabled())
            return;
        constexpr Vector2 LINES{54, 36};
        const Vector3 eye = camera->Object()->Position();
        Show(StadiumBuilder::RIGHT, IsSeenFrom(eye.x - LINES.x, eye.y));
        Show(StadiumBuilder::LEFT, IsSeenFrom(-eye.x - LINES.x, eye.y));
        Show(StadiumBuilder::FAR, IsSeenFrom(eye.z - LINES.y, eye.y));
        Show(StadiumBuilder::NEAR, IsSeenFrom(-eye.z - LINES.y, eye.y));
    }));
}

void OpenSides::Show(StadiumBuilder::Quarter side, bool isSeen)
{
    for (MeshRenderer* const part : m_Parts[side])
        if (part->IsEnabled() != isSeen)
            part->SetEnabled(isSeen);
}
