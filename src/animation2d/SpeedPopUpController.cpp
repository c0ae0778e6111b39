#include "animation2d/SpeedPopUpController.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/PlaySpeeds.h"
#include "ui/PopUpController.h"

#include <QLocale>

void SpeedPopUpController::OpenPopUp(CallbackSpeedChanged callback)
{
    callbackSpeedChanged = std::move(callback);
    if (const auto board = std::dynamic_pointer_cast<AnimatedBoardView>(OpenProject::m_CurrentBoardView))
        realSpeedFactor = board->GetSpeedFactor();
    Q_EMIT Changed();
}

void SpeedPopUpController::ApplySpeed(float speed)
{
    if (callbackSpeedChanged)
        callbackSpeedChanged(speed);
}

void SpeedPopUpController::ScaleButtonClicked(int step)
{
    ApplySpeed(PlaySpeeds::GetSpeedFactor(step));
    PopUpController::ClosePopUp();
}

void SpeedPopUpController::SliderMoved(float value)
{
    realSpeedFactor = ConvertFromSpeedSliderToFraction(RoundNumber(value, snapPrecision));
    Q_EMIT Changed();
}

void SpeedPopUpController::SliderReleased(float value)
{
    SliderMoved(value);
    ApplySpeed(realSpeedFactor);
}

int SpeedPopUpController::Step() const
{
    for (int step = 0; step < PlaySpeeds::PLAY_FRAME_MODE_COUNT; ++step)
        if (PlaySpeeds::GetSpeedFactor(step) == realSpeedFactor)
            return step;
    return -1;
}

QStringList SpeedPopUpController::Steps()
{
    QStringList steps;
    for (int step = 0; step < PlaySpeeds::PLAY_FRAME_MODE_COUNT; ++step)
        steps.append(TextOf(PlaySpeeds::GetSpeedFactor(step)));
    return steps;
}

float SpeedPopUpController::ConvertFromSpeedSliderToFraction(float slider)
{
    return std::exp2(4.0f * (slider - 0.5f));
}

float SpeedPopUpController::ConvertFromSpeedFractionToSlider(float factor)
{
    return 0.5f + 0.25f * std::log2(factor);
}

float SpeedPopUpController::RoundNumber(float value, float precision)
{
    if (precision <= 0.0f)
        return value;
    const float parts = 1.0f / precision;
    return float(Numbers::Round(value * parts)) / parts;
}

QString SpeedPopUpController::TextOf(float factor)
{
    return QString::number(Numbers::Round(factor * 100.0f) / 100.0).replace('.', QLocale().decimalPoint()) + 'x';
}

void PopUpController::OpenSpeedPopUp(PopUpCallback callback,
                                     SpeedPopUpController::CallbackSpeedChanged callbackSpeedChanged)
{
    auto* popUp = Get<SpeedPopUpController>();
    popUp->PointAt(QStringLiteral("Speed Button"));
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp(std::move(callbackSpeedChanged));
}
