#pragma once

#include "engine/Handle.h"

#include <optional>

class Camera;

/// The camera that an export of the board on show is drawn with, on loan. Upright pictures turn the board's objects:
/// all is as before afterwards, whatever happened.
class LentCamera
{
public:
    /// As PresetCameras::GetThumbCamera() has them.
    LentCamera(bool validateIndex, bool isVertical, std::optional<float> aspectRatio,
               std::optional<float> expandedAspectRatio = {});
    ~LentCamera();
    LentCamera(const LentCamera&) = delete;

    Camera* Get() const { return m_Camera; }
    Camera* operator->() const { return m_Camera; }
    /// Predefined cameras are made for one shape: a narrower picture is to show the same width.
    void KeepWidth(float ownShape, float pictureShape);

private:
    Handle<Camera> m_Camera;
    float m_FieldOfView; ///< the camera's own
};
