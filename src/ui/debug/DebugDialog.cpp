#include "ui/debug/DebugDialog.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "shell/QualityDefines.h"
#include "shell/StandaloneUtils.h"
#include "ui/debug/FrameRateMeter.h"

#include <algorithm>

using ShadowQuality = QualityDefines::ShadowQuality;

namespace {

int Antialias()
{
    return SceneView::Samples < 2 ? 0 : SceneView::Samples;
}

QString ShadowName(ShadowQuality quality)
{
    switch (quality) {
    case ShadowQuality::Disable:
        return QStringLiteral("Disable");
    case ShadowQuality::HardOnly:
        return QStringLiteral("HardOnly");
    case ShadowQuality::All:
        break;
    }
    return QStringLiteral("All");
}

/// Changes what is given and leaves the rest as it is.
void Apply(int antialias, ShadowQuality shadow, int vSync, int maxFps)
{
    QualityDefines::ApplyQualities(antialias, shadow, vSync, maxFps,
                                   QualityDefines::GetCurrentQuality().inkTouchIncreased, false, -1.0f);
}

} // namespace

DebugDialog* DebugDialog::Instance()
{
    static Handle<DebugDialog> instance;
    if (!instance) {
        instance = SceneObject::Create(QStringLiteral("Debug"))->Add<DebugDialog>();
        instance->SetEnabled(false);
    }
    return instance;
}

void DebugDialog::OnEnabled()
{
    FillInputs();
    m_Meter = FrameRateMeter::Watch([this](float framesPerSecond) { ShowReadOut(framesPerSecond); });
    Q_EMIT Changed();
}

void DebugDialog::OnDisabled()
{
    m_Meter = {};
    Q_EMIT Changed();
}

void DebugDialog::OnFrame()
{
    if (isRecording == Clock::IsRecording())
        return;
    isRecording = Clock::IsRecording();
    Q_EMIT Changed();
}

void DebugDialog::FillInputs()
{
    const QualityDefines::QualitySettingsStruct& quality = QualityDefines::GetCurrentQuality();
    inputs.clear();
    for (const int value : {Clock::TargetFrameRate(), Antialias(), int(quality.shadow), quality.vsync, Screen::Width()})
        inputs.append(QString::number(value));
}

void DebugDialog::ShowReadOut(float framesPerSecond)
{
    const QualityDefines::QualitySettingsStruct& quality = QualityDefines::GetCurrentQuality();
    const auto drawn = [](int pixels) { return QString::number(int(float(pixels) * SceneView::Resolution)); };
    readOut = {QStringLiteral("FPS: ") + QString::number(framesPerSecond, 'f', 2),
               QStringLiteral("Target FPS: ") + QString::number(Clock::TargetFrameRate()),
               QStringLiteral("Antialias: ") + QString::number(Antialias()),
               QStringLiteral("Shadows: ") + ShadowName(quality.shadow),
               QStringLiteral("VSync: ") + QString::number(quality.vsync),
               QStringLiteral("Res: ") + drawn(Screen::Width()) + QStringLiteral(" x ") + drawn(Screen::Height())};
    Q_EMIT Changed();
}

/// Up to the first field that holds no number. What the display quality would not take either changes nothing.
void DebugDialog::ApplyButton()
{
    const ShadowQuality shadow = QualityDefines::GetCurrentQuality().shadow;
    for (int input = TARGET_FPS; input <= SCREEN_WIDTH; ++input) {
        bool isNumber = false;
        const int value = inputs[input].toInt(&isNumber);
        if (!isNumber)
            break;
        if (input == TARGET_FPS)
            Apply(-1, shadow, -1, value);
        else if (input == ANTIALIAS && (value == 0 || value == 2 || value == 4 || value == 8))
            Apply(value, shadow, -1, -1);
        else if (input == SHADOW && value >= 0 && value <= int(ShadowQuality::All))
            Apply(-1, ShadowQuality(value), -1, -1);
        else if (input == VSYNC && (value == 0 || value == 1))
            Apply(-1, QualityDefines::GetCurrentQuality().shadow, value, -1);
        else if (input == SCREEN_WIDTH)
            StandaloneUtils::SetWindowWidth(value);
    }
    FillInputs();
    Q_EMIT Changed();
}
