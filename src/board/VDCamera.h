#pragma once

#include "engine/Handle.h"
#include "engine/Vectors.h"

#include <QString>

#include <optional>

class Camera;
class ObjectModel;

/// One of the camera presets in one of its views, as every board keeps it; knows what the preset asks of cameras and
/// board objects. The figures stand in SportsPositions.
struct VDCamera
{
    int cameraIndex = 0;
    bool perspective = false; ///< tilted instead of straight from above
    bool reverse = false;     ///< tilted, from the other side

    bool operator==(const VDCamera&) const = default;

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
    int GetCameraRotationInt(bool vertical) const;

    // ---- The camera that draws images and thumbnails
    Camera* GetThumbCamera(bool validateIndex, int rotateCamera, std::optional<float> exportAspectRatio = {},
                           std::optional<float> expandedAspectRatio = {}, bool forceOldSolution = false) const;
    /// Fitted to the board above the bottom bar; none when that fails.
    Camera* GetDynamicExportCamera(int rotateCamera, std::optional<float> aspectRatio,
                                   std::optional<float> expandedAspectRatio) const;
    Camera* GetPredefinedExportCamera(int validIndex, bool aspectFromScene, bool setAspectTo43) const;
    Camera* GetPredefinedCameraVertical(std::optional<int> validIndex = {}) const;
    void RotateObjectForPredefinedVerticalCamera(std::optional<int> validIndex = {}) const;
    void RotateObjectsForVerticalExport(Camera* faceCamera, int rotate) const;
    static bool UsePredefinedCameras(bool forceUsePredefined);
    inline static std::optional<bool> USE_DYNAMIC_EXPORT_CAM; ///< fitted cameras; asked for once a run
    static Camera* GetCameraByName(const QString& name);
};
