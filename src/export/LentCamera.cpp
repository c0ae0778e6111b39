#include "export/LentCamera.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "project/BoardManager.h"
#include "scene2d/cameras/PresetCameras.h"

LentCamera::LentCamera(bool validateIndex, bool isVertical, std::optional<float> aspectRatio,
                       std::optional<float> expandedAspectRatio)
{
    const VDCamera& preset = BoardManager::m_CurrentBoardView->m_Camera;
    const int turn = PresetCameras::UsePredefinedCameras() ? int(isVertical) : preset.GetCameraRotationInt(isVertical);
    m_Camera = PresetCameras(preset).GetThumbCamera(validateIndex, turn, aspectRatio, expandedAspectRatio);
    m_FieldOfView = m_Camera->FieldOfView;
}

LentCamera::~LentCamera()
{
    if (m_Camera)
        m_Camera->FieldOfView = m_FieldOfView;
    BoardManager::override2DFaceCamera = nullptr;
    const VDCamera& preset = BoardManager::lastGlobalCamera;
    BoardManager::RotateObjects(preset.GetPlayerRotation(), preset.GetObjectRotation(), preset.GetTextRotation(),
                                false);
}

void LentCamera::KeepWidth(float ownShape, float pictureShape)
{
    if (PresetCameras::UsePredefinedCameras() && pictureShape < ownShape)
        m_Camera->FieldOfView = Camera::AngleForAspect(m_FieldOfView, ownShape, pictureShape);
}
