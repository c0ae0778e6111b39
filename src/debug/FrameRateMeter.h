#pragma once

#include "engine/Component.h"

#include <functional>

/// Measures how many frames a second the program makes, for all who show it. They hear of it together, twice a second:
/// a meter that shows itself must not keep a resting program drawing.
class FrameRateMeter : public Component
{
public:
    static constexpr float UPDATE_INTERVAL = 0.5f; ///< seconds

    using Callback = std::function<void(float framesPerSecond)>;
    /// For as long as the subscription is kept; the first time with the next frame.
    static Subscription Watch(Callback callback);

protected:
    void OnFrame() override;

private:
    Event<float> Measured;
    float timeleft = 0.0f; ///< until the next measure
    float accum = 0.0f;    ///< rates of all frames since the last one
    int frames = 0;
};
