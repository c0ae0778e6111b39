/*
 * Listens to the shared meter while it is enabled, and turns each reported rate into the text and
 * colour that QML reads.
 */
#include "debug/HUDFPS.h"

#include "debug/FrameRateMeter.h"

#include <QLocale>

#include <algorithm>
#include <cmath>

void HUDFPS::OnEnabled()
{
    m_Meter = FrameRateMeter::Watch([this](float framesPerSecond) { Show(framesPerSecond); });
    Q_EMIT Changed();
}

void HUDFPS::OnDisabled()
{
    m_Meter = {};
    Q_EMIT Changed();
}

void HUDFPS::Show(float framesPerSecond)
{
    const float rate = std::round(framesPerSecond * 1000.0f) / 1000.0f; // 30 must not come out just below
    sFPS = QLocale().toString(rate, 'f', std::clamp(nbDecimal, 0, 10));
    // 30 and more is green, 10.5 is red, 10 and less is yellow.
    color = rate >= 30.0f ? QColor(0, 255, 0) : rate > 10.0f ? QColor(255, 0, 0) : QColor(255, 235, 4);
    Q_EMIT Changed();
}
