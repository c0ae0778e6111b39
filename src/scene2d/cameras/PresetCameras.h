#pragma once

#include "board/VDCamera.h"
#include "engine/Geometry.h"

#include <QString>

#include <optional>

class Camera;
class Collider;

/// The cameras that draw images and thumbnails of the board as a preset has it.
class PresetCameras
{
public:
    explicit PresetCameras(const VDCamera& preset) : m_Preset(preset) {}

    Camera* GetThumbCamera(bool validateIndex, int rotateCamera, std::optional<float> exportAspectRatio = {},
                           std::optional<float> expandedAspectRatio = {}, bool forceOldSolution = false) const;
    inline static std::optional<bool> USE_DYNAMIC_EXPORT_CAM; ///< fitted cameras; asked for once a run
    static bool UsePredefinedCameras();
    static Camera* GetCameraByName(const QString& name);

private:
    /// Fitted to the board above the bottom bar; none when that fails.
    Camera* GetDynamicExportCamera(int rotateCamera, std::optional<float> aspectRatio,
                                   std::optional<float> expandedAspectRatio) const;
    static std::optional<Bounds> PartInWindow(Collider& plane);
    static void Center(const Bounds& part, Camera& camera, const Collider& plane);
    void FillUpright(Camera& camera, Collider& plane) const;
    /// A photo that is the field goes to the image's edges, or stands in the middle.
    void FramePhoto(Camera& camera, Collider& plane) const;
    Camera* GetPredefinedExportCamera(int validIndex) const;
    Camera* GetPredefinedCameraVertical(int validIndex) const;
    void RotateObjectForPredefinedVerticalCamera(int validIndex) const;
    void RotateObjectsForVerticalExport(Camera* faceCamera, int rotate) const;

    const VDCamera m_Preset;
};
