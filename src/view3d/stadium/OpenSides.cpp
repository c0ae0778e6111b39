#include "view3d/stadium/OpenSides.h"

#include "engine/Camera.h"
#include "engine/Numbers.h"

namespace {

/// How much is seen of a side for someone so far beyond the line and so high above the ground.
float SeenFrom(float beyond, float height)
{
    constexpr float AMONG_THE_SEATS = 37.0f; // degrees above the field
    constexpr float HIGH_ABOVE = 46.0f;
    const float steepness = std::atan2(height, std::max(beyond, 0.0f)) * Numbers::DEGREES;
    return Numbers::Clamp01((steepness - AMONG_THE_SEATS) / (HIGH_ABOVE - AMONG_THE_SEATS));
}

} // namespace

void OpenSides::OnCreated()
{
    Keep(Camera::BeforeCulling.Subscribe([this](const Camera* camera) {
        if (!camera->Light() || !IsActiveAndEnabled())
            return;
        constexpr Vector2 LINES{54, 36};
        const Vector3 eye = camera->Object()->Position();
        Fade(StadiumBuilder::RIGHT, SeenFrom(eye.x - LINES.x, eye.y));
        Fade(StadiumBuilder::LEFT, SeenFrom(-eye.x - LINES.x, eye.y));
        Fade(StadiumBuilder::FAR, SeenFrom(eye.z - LINES.y, eye.y));
        Fade(StadiumBuilder::NEAR, SeenFrom(-eye.z - LINES.y, eye.y));
    }));
}

void OpenSides::Fade(StadiumBuilder::Quarter side, float alpha)
{
    constexpr int SOLID = 2000;
    constexpr int OVER_SOLID_BODIES = 2900;
    for (MeshRenderer* const part : m_Parts[side]) {
        if (part->IsEnabled() != (alpha > 0.0f))
            part->SetEnabled(alpha > 0.0f);
        for (const std::shared_ptr<Material>& material : part->SharedMaterials()) {
            if (material->MainColor().a == alpha)
                continue;
            material->SetMainColor(Color::White().WithAlpha(alpha));
            material->Set(QStringLiteral("_ZWrite"), alpha < 1.0f ? 0.0f : 1.0f);
            material->SetQueue(alpha < 1.0f ? OVER_SOLID_BODIES : SOLID);
        }
    }
}
