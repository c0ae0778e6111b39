/*
 * Moves real time and game time on once a frame, by a step from the steady clock, the target frame
 * rate or the capture rate.
 */
#include "engine/Clock.h"

#include <algorithm>
#include <chrono>

namespace {

constexpr double LONGEST_STEP = 0.33; // after a hitch, things go on nearly from where they were

using Real = std::chrono::steady_clock;
Real::time_point s_FrameStart;

double SinceFrameStart()
{
    return std::chrono::duration<double>(Real::now() - s_FrameStart).count();
}

} // namespace

double Clock::RealTime()
{
    return s_Fixed || s_FrameCount == 0 ? s_RealTime : s_RealTime + SinceFrameStart();
}

void Clock::SetTargetFrameRate(int rate)
{
    s_TargetFrameRate = std::clamp(rate, 1, 120);
}

void Clock::BeginFrame()
{
    const double elapsed = s_Fixed || s_FrameCount == 0 ? 1.0 / s_TargetFrameRate : SinceFrameStart();
    s_FrameStart = Real::now();
    ++s_FrameCount;
    s_RealTime += elapsed;
    // Without a fixed step, a hitch of 2 seconds adds 2 to real time but 0.33 here; recording at
    // 25 pictures a second adds 0.04.
    const double step = s_CaptureRate > 0.0f ? 1.0 / s_CaptureRate : std::min(elapsed, LONGEST_STEP);
    s_DeltaTime = static_cast<float>(step);
    s_Time += step;
}
