/*
 * Shows the parent's ball again in white, and enlarges it before a camera draws so that it does
 * not get too small to see.
 */
#include "view3d/eightbit/PixelBall.h"

#include "engine/Camera.h"
#include "engine/Renderer.h"

#include <algorithm>

void PixelBall::OnCreated()
{
    auto* const real = Object()->Parent()->FindBelow<MeshRenderer>(true);
    if (!real)
        return;
    // A copy, so that the real ball keeps its texture.
    const std::shared_ptr<Material> white = real->SharedMaterials().front()->Copy();
    white->SetMainTexture(nullptr);
    white->SetMainColor(Color::White());
    std::vector<std::shared_ptr<Material>> materials = real->SharedMaterials();
    materials.front() = white;
    auto* const shown = Object()->Add<MeshRenderer>(real->CurrentMesh(), nullptr);
    shown->SetSharedMaterials(std::move(materials));
    Keep(Camera::BeforeCulling.Subscribe([this, radius = shown->LocalBounds().extents.y](const Camera* camera) {
        constexpr float LEAST = 5.0f; ///< pixels
        if (!Object()->IsActiveInScene() || !(camera->Mask & Layers::Mask(Object()->Layer)))
            return;
        // Measured without its own scale, or the enlargement would count in the next measurement.
        // A ball of 2 pixels is scaled by 2.5; the floor of 0.1 prevents division by zero and
        // limits the scale to 50.
        const float size = 2.0f * radius * Object()->Parent()->WorldScale().y;
        const float pixels = size * Camera::View(*camera).ScaleAt(Object()->Position());
        Object()->SetLocalScale(Vector3(1, 1, 1) * std::max(1.0f, LEAST / std::max(pixels, 0.1f)));
    }));
}

void PixelBall::ShowReal(bool isShown)
{
    if (auto* const real = Object()->Parent()->FindBelow<MeshRenderer>(true))
        real->SetEnabled(isShown);
}
