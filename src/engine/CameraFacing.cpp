/*
 * While active, turns its object anew before a picture is drawn by a camera whose mask takes in
 * the object's layer; the rotation from before is kept and put back on switching off.
 */
#include "engine/CameraFacing.h"

#include "engine/Camera.h"
#include "engine/Scene.h"

void CameraFacing::Activate(bool active)
{
    if (std::exchange(m_Active, active) == active)
        return;
    if (active) {
        m_OriginalRotation = Object()->LocalRotation();
        m_Subscription = Camera::BeforeCulling.Subscribe([this](Camera* camera) {
            if (Object()->IsActiveInScene() && camera->Mask & Layers::Mask(Object()->Layer))
                Face(*camera);
        });
        Scene::MarkChanged(); // it turns with the next picture
    } else {
        m_Subscription = {};
        Object()->SetLocalRotation(m_OriginalRotation);
    }
}

void CameraFacing::Face(const Camera& camera)
{
    Object()->SetRotation(camera.RotationFacing(Object()->Position()));
    const Collider* const shape = groundTarget ? Object()->Find<Collider>() : nullptr;
    if (!shape)
        return;
    // Measured after the turn, which changes the shape's bounds: a lowest point at 2 over a ground
    // top of 0.5 moves the object down by 1.5.
    const float gap = shape->WorldBounds().Min().y - groundTarget->WorldBounds().Max().y;
    Object()->SetPosition(Object()->Position() - Vector3(0, gap, 0));
}
