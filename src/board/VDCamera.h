#pragma once

#include "engine/Vectors.h"

class ObjectModel;

/// One of the camera presets in one of its views, as every board keeps it; knows what the preset asks of cameras and
/// board objects. The figures stand in SportsPositions.
struct VDCamera
{
    int cameraIndex = 0;
    bool perspective = false; ///< tilted instead of straight from above
    bool reverse = false;     ///< tilted, from the other side

    bool operator==(const VDCamera&) const = default;
    /// Stored boards may name a preset that does not exist.
    static int ValidateCameraIndex(int index);
    /// The same view of the other half; that of a whole field stays.
    VDCamera OfOtherHalf() const;

    // ---- The preset's figures
    Vector3 GetPosition() const;
    Vector3 GetRotation() const;
    float GetFov() const;
    float GetFar() const;
    float GetObjectScale() const; ///< of what keeps its size on the screen
    float GetScaleOf(const ObjectModel& object) const;
    int GetRotationAngle() const; ///< of items and texts, in steps of 45 degrees
    Vector3 GetPlayerRotation() const;
    Vector3 GetObjectRotation() const;
    Vector3 GetObjectRotationXAxis() const;
    Vector3 GetTextRotation() const;
    float GetCurrentCameraMinimumAspectRatio() const;
    int GetCameraRotationInt(bool vertical) const; ///< quarters of a turn for upright pictures: tilted ones stay
};
