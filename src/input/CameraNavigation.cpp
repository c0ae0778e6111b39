#include "input/CameraNavigation.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"

namespace {

/// The sensitivities are meant for mouse and wheel in these units.
constexpr float UNITS_PER_PIXEL = 0.1f;
constexpr float UNITS_PER_WHEEL_STEP = 0.1f;

} // namespace

CameraInstace CameraNavigation::Read() const
{
    return {m_MainCamera->FieldOfView, m_MainCamera->Object()->Position()};
}

void CameraNavigation::Apply(const CameraInstace& instance)
{
    m_MainCamera->FieldOfView = instance.m_Fov;
    m_MainCamera->Object()->SetPosition(instance.m_Position);
}

void CameraNavigation::SetMainCamera(Camera* camera)
{
    m_MainCamera = camera;
    m_InitialCamera = Read();
}

void CameraNavigation::Update(bool mouseDown)
{
    if (mouseDown) {
        SceneObject* object = m_MainCamera->Object();
        const Vector2 way = Input::MouseMovement() * (UNITS_PER_PIXEL * Clock::DeltaTime());
        object->SetPosition(object->Position() - object->Right() * (way.x * SENSITIVITY_X) -
                            object->Up() * (way.y * SENSITIVITY_Y));
    } else {
        m_MainCamera->FieldOfView -= Input::Wheel() * UNITS_PER_WHEEL_STEP * SENSITIVITY_ZOOM * Clock::DeltaTime();
    }
    if (m_CurrentCamera)
        *m_CurrentCamera = Read();
}

void CameraNavigation::SetCameraInstance(std::shared_ptr<CameraInstace> instance)
{
    Apply(*instance);
    m_CurrentCamera = std::move(instance);
}
