#include "view3d/CameraFacing.h"

#include "engine/Camera.h"

void CameraFacing::Activate(bool active)
{
    if (std::exchange(m_Active, active) == active)
        return;
    if (active) {
        m_OriginalRotation = Object()->LocalRotation();
        m_Subscription = Camera::BeforeCulling.Subscribe([this](Camera* camera) {
            if (Object()->IsActiveInScene() && camera->Mask & Layers::Mask(Object()->Layer))
                Object()->SetRotation(camera->Object()->Rotation());
        });
    } else {
        m_Subscription = {};
        Object()->SetLocalRotation(m_OriginalRotation);
    }
}
