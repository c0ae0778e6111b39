#include "ui/HUDFPS.h"

#include "engine/Clock.h"

#include <QLocale>

#include <algorithm>
#include <cmath>

void HUDFPS::OnFrame()
{
    accum += 1.0f / Clock::DeltaTime();
    ++frames;
}

Task HUDFPS::Measure()
{
    while (true) {
        const float rate = std::round(accum / float(frames) * 1000.0f) / 1000.0f; // 30 must not come out just below
        sFPS = QLocale().toString(rate, 'f', std::clamp(nbDecimal, 0, 10));
        color = rate >= 30.0f ? QColor(0, 255, 0) : rate > 10.0f ? QColor(255, 0, 0) : QColor(255, 235, 4);
        accum = 0.0f;
        frames = 0;
        Q_EMIT Changed();
        co_await Wait::Seconds(frequency);
    }
}
