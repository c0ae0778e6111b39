#include "animation2d/AnimationVideo.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "export/BoardExportManager.h"
#include "project/BoardManager.h"
#include "project/PresetCameras.h"

AnimationVideo::AnimationVideo(const Wish& wish, int fps) : m_PictureTime(1000 / fps)
{
    const BoardView& board = *BoardManager::m_CurrentBoardView;
    const bool isPredefined = PresetCameras::UsePredefinedCameras();
    const int turn = isPredefined ? int(wish.isVertical) : board.m_Camera.GetCameraRotationInt(wish.isVertical);
    const std::optional<float> ratio = BoardExportManager::GetExportVideoAspectRatio(wish.isVertical, wish.preset);
    m_Camera = PresetCameras(board.m_Camera).GetThumbCamera(true, turn, ratio);
    m_FieldOfView = m_Camera->FieldOfView;
    const float shape = ratio.value_or(m_Camera->Aspect());
    if (isPredefined) { // made for thumbnails: a narrower picture shows the same width
        const float thumbnail = float(BoardManager::THUMB_WIDTH) / float(BoardManager::THUMB_HEIGHT);
        if (const float own = wish.isVertical ? 1.0f / thumbnail : thumbnail; shape < own)
            m_Camera->FieldOfView = Camera::AngleForAspect(m_FieldOfView, own, shape);
    }
    const int height = wish.isVertical ? QualityDefines::GetVerticalVideoExportSize(wish.preset).height()
                                       : QualityDefines::GetHorizontalVideoExportSizeHeight(wish.preset);
    const auto even = [](int size) { return std::max(size & ~1, 2); }; // as videos want it
    m_HasFailed = !BoardExportManager::ExportAnim_StartVideo(even(int(shape * float(height))), even(height), wish.path,
                                                             *m_Camera);
    Clock::SetCaptureRate(float(fps));
}

bool AnimationVideo::Finish()
{
    m_HasFailed = m_HasFailed || !BoardExportManager::ExportAnim_FinishVideoAndMoveToCameraRoll();
    return !m_HasFailed;
}

AnimationVideo::~AnimationVideo()
{
    Clock::SetCaptureRate(0);
    if (m_Camera)
        m_Camera->FieldOfView = m_FieldOfView;
    BoardManager::override2DFaceCamera = nullptr;
    const VDCamera& preset = BoardManager::lastGlobalCamera;
    BoardManager::RotateObjects(preset.GetPlayerRotation(), preset.GetObjectRotation(), preset.GetTextRotation(),
                                false);
}

void AnimationVideo::Add(int picture, bool stays)
{
    const auto add = [this](qint64 time) {
        m_HasFailed = m_HasFailed || !BoardExportManager::ExportAnim_AddCurrentFrame(time);
    };
    constexpr int SECOND = 1000;
    const qint64 time = m_TimeStayed + qint64(m_PictureTime) * picture;
    add(time);
    if (stays) {
        add(time + SECOND);
        m_TimeStayed += SECOND;
    }
}
