/*
 * Adds up the rates of single frames and tells all subscribers their mean, from one meter that the
 * first call to Watch creates.
 */
#include "debug/FrameRateMeter.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"

#include <utility>

Subscription FrameRateMeter::Watch(Callback callback)
{
    static Handle<FrameRateMeter> instance;
    if (!instance)
        instance = SceneObject::Create(QStringLiteral("Frame rate"))->Add<FrameRateMeter>();
    // Ends the current interval early, for the earlier subscribers as well.
    instance->timeleft = 0.0f;
    return instance->Measured.Subscribe(std::move(callback));
}

void FrameRateMeter::OnFrame()
{
    timeleft -= Clock::DeltaTime();
    accum += 1.0f / Clock::DeltaTime();
    ++frames;
    if (timeleft > 0.001f) // fifteen thirtieths are half a second, too
        return;
    const float rate = std::exchange(accum, 0.0f) / float(std::exchange(frames, 0));
    timeleft = UPDATE_INTERVAL;
    Measured(rate);
}
