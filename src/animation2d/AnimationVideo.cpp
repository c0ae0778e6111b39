#include "animation2d/AnimationVideo.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "export/BoardExportManager.h"
#include "project/BoardManager.h"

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
    const float thumbnail = float(BoardManager::THUMB_WIDTH) / float(BoardManager::THUMB_HEIGHT);
    m_Camera.KeepWidth(wish.isVertical ? 1.0f / thumbnail : thumbnail, shape);
    const int height = wish.isVertical ? QualityDefines::GetVerticalVideoExportSize(wish.preset).height()
                                       : QualityDefines::GetHorizontalVideoExportSizeHeight(wish.preset);
    const auto even = [](int size) { return std::max(size & ~1, 2); }; // as videos want it
    m_HasFailed = !BoardExportManager::ExportAnim_StartVideo(even(int(shape * float(height))), even(height), wish.path,
                                                             *m_Camera.Get());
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
    BoardExportManager::ExportAnim_GiveUp();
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
