#pragma once

#include "engine/Camera.h"

#include <array>

/// Nine places to look at the field from. Each keeps the view in which it was left. Places are in the viewer's units;
/// yaw 0 looks along +z and 90 along +x, a pitch below 0 looks down.
class ViewerCameras
{
public:
    struct View
    {
        Vector3 place;
        float yaw = 0.0f;
        float pitch = 0.0f;
        float fieldOfView = 60.0f;

        bool operator==(const View&) const = default;
    };
    static constexpr int PRESETS = 9;
    enum class FreeMode
    {
        NONE,
        MOVING,
        ROTATING
    };

    explicit ViewerCameras(Camera* camera);

    int Preset() const { return m_Preset; }
    const View& Current() const { return m_View; }
    /// Goes to a preset as it was left, or back to how it was at first if it is in use.
    void MoveToCamera(int preset);
    /// As left, for the settings; the preset in use is seen like that at once.
    const View& Stored(int preset);
    void Restore(int preset, const View& view);

    // As seen from the preset's place, whatever way it was turned. 1 is the full speed.
    void MoveCamera(float right, float forward, float up);
    void RotateCamera(float right, float up);
    void ZoomCamera(float steps); ///< nearer
    void ZoomCameraToValue(float degrees);

    /// What is kept going, 0 for nothing. 1 to 4 are left, right, forward (when turning, up) and back (down); 5 and 6
    /// move up and down. Zooming, 1 is away, 2 nearer.
    struct Drive
    {
        int moving = 0;
        int turning = 0;
        int zooming = 0;
    };
    Drive Remote; ///< by the other program
    Drive Held;   ///< by the panel's buttons
    /// By the pointer, as long as its button is held.
    FreeMode Free = FreeMode::NONE;

    void StepFrame(Vector2 pointerMovement); ///< in pixels

private:
    void Show();

    Handle<Camera> m_Camera;
    int m_Preset = 0;
    View m_View;
    View m_Shown;
    std::array<View, PRESETS> m_Left;
};
