#pragma once

#include "ui/PopUpController.h"

#include <QStringList>

#include <functional>

/// Chooses how fast an animation plays: one of a few steps, or anything between on a slider that doubles the speed
/// with each quarter of its way. Whoever opened it sets the speed.
class SpeedPopUpController : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(int step READ Step NOTIFY Changed) ///< -1 between the steps
    Q_PROPERTY(float sliderValue READ SliderValue NOTIFY Changed)
    Q_PROPERTY(float snapPrecision MEMBER snapPrecision CONSTANT)
    Q_PROPERTY(QString speed READ Speed NOTIFY Changed)
    Q_PROPERTY(QStringList steps READ Steps CONSTANT)

public:
    using CallbackSpeedChanged = std::function<void(float)>;

    /// With the speed of the board on show, if that is animated.
    void OpenPopUp(CallbackSpeedChanged callback);

    // ---- From the look
    Q_INVOKABLE void ScaleButtonClicked(int step);
    Q_INVOKABLE void SliderMoved(float value); ///< shows the speed; nothing changes yet
    Q_INVOKABLE void SliderReleased(float value);

    void ApplySpeed(float speed);

    /// The slider goes from 0 to 1, the speed from a quarter to four times.
    static float ConvertFromSpeedSliderToFraction(float slider);
    static float ConvertFromSpeedFractionToSlider(float factor);
    static float RoundNumber(float value, float precision); ///< to its multiples; 0 or less: not at all
    /// "0.5x", with the decimal sign of the person's country.
    static QString TextOf(float factor);

    int Step() const;
    float SliderValue() const { return ConvertFromSpeedFractionToSlider(realSpeedFactor); }
    QString Speed() const { return TextOf(realSpeedFactor); }
    static QStringList Steps();

private:
    CallbackSpeedChanged callbackSpeedChanged;
    float realSpeedFactor = 1.0f;
    float snapPrecision = 0.05f;
};

namespace PopUpController {
void OpenSpeedPopUp(PopUpCallback callback, SpeedPopUpController::CallbackSpeedChanged callbackSpeedChanged);
} // namespace PopUpController
