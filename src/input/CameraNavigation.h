#pragma once

#include "engine/Handle.h"
#include "engine/Vectors.h"

#include <memory>

class Camera;

/// Where the board's camera stands and how wide it looks.
struct CameraInstace
{
    float m_Fov = 0.0f; ///< in degrees
    Vector3 m_Position;
};

/// Moves and zooms the board's camera freely with the mouse, while the editing mode is CAMERA_NAVIGATION.
class CameraNavigation
{
public:
    static constexpr float SENSITIVITY_X = 20.0f;
    static constexpr float SENSITIVITY_Y = 20.0f;
    static constexpr float SENSITIVITY_ZOOM = 600.0f;

    CameraInstace m_InitialCamera;
    std::shared_ptr<CameraInstace> m_CurrentCamera; ///< follows the camera, when set

    /// The camera as it is now is what RestorePosition() goes back to.
    void SetMainCamera(Camera* camera);
    /// Once a frame: the mouse moves the camera while its button is down, else the wheel zooms.
    void Update(bool mouseDown);
    void SetCameraInstance(std::shared_ptr<CameraInstace> instance);
    void RestorePosition() { Apply(m_InitialCamera); }

private:
    CameraInstace Read() const;
    void Apply(const CameraInstace& instance);

    Handle<Camera> m_MainCamera;
};
