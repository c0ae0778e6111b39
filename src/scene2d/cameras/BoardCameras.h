#pragma once

#include "engine/Handle.h"

#include <memory>

class BoardView;
class Camera;
class CameraNavigation;

/// The camera of the 2D board, and the presets that the board on show has it in.
class BoardCameras
{
public:
    static Camera* mainCamera();
    inline static Handle<Camera> override2DFaceCamera; ///< faced instead of the main one, for portrait exports
    inline static std::shared_ptr<CameraNavigation> m_CameraNavigation;

    static void ChangeCamera(int cameraIndex, bool perspective, bool reverse);
    static void NextCamera();
    /// Widens the view where the window is too narrow for the field.
    static void FitCameraToWindow();
    static int ValidateCameraIndex(int index);
    static bool IsCurrentCameraForPhotoThumb();
    static bool IsPhotoFromAbove(const BoardView& board); ///< a photo is its field, seen whole
};
