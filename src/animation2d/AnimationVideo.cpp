#include "animation2d/AnimationVideo.h"

#include "engine/Camera.h"
#include "export/BoardExportManager.h"
#include "project/BoardThumbnails.h"

namespace {

std::optional<float> RatioOf(const AnimationVideo::Wish& wish)
{
    return BoardExportManager::GetExportVideoAspectRatio(wish.isVertical, wish.preset);
}

} // namespace

AnimationVideo::AnimationVideo(const Wish& wish, int fps)
    : m_Camera(true, wish.isVertical, RatioOf(wish)), m_PictureTime(1000 / fps)
{
    const float shape = RatioOf(wish).value_or(m_Camera->Aspect());
    const float thumbnail = float(BoardThumbnails::THUMB_WIDTH) / float(BoardThumbnails::THUMB_HEIGHT);
    m_Camera.KeepWidth(wish.isVertical ? 1.0f / thumbnail : thumbnail, shape);
    const int height = wish.isVertical ? QualityDefines::GetVerticalVideoExportSize(wish.preset).height()
                                       : QualityDefines::GetHorizontalVideoExportSizeHeight(wish.preset);
    const QSize size(int(shape * float(height)), height);
    m_Camera->SetAspect({}); // the video's
    m_HasFailed = !BoardExportManager::ExportAnim_StartVideo(size, wish.path, {m_Camera.Get()});
}

bool AnimationVideo::Finish()
{
    m_HasFailed = m_HasFailed || !BoardExportManager::ExportAnim_FinishVideoAndMoveToCameraRoll();
    return !m_HasFailed;
}

AnimationVideo::~AnimationVideo()
{
    BoardExportManager::ExportAnim_GiveUp();
}

void AnimationVideo::Add(int picture, bool stays)
{
    constexpr int SECOND = 1000;
    const qint64 time = m_TimeStayed + qint64(m_PictureTime) * picture;
    m_HasFailed = m_HasFailed || !BoardExportManager::ExportAnim_AddCurrentFrame(time);
    if (stays) {
        m_HasFailed = m_HasFailed || !BoardExportManager::ExportAnim_AddLastFrame(time + SECOND);
        m_TimeStayed += SECOND;
    }
}
