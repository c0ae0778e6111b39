#pragma once

#include "ui/PopUpController.h"

/// How large players and items are in the 3D view: one of three sizes, or anything between on a slider. Shown at once.
class ScalePopUpController : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(float currentScale MEMBER currentScale NOTIFY Changed)
    Q_PROPERTY(QString scaleText READ ScaleText NOTIFY Changed)

public:
    void OpenPopUp();
    Q_INVOKABLE void ScaleButtonClicked(int buttonScale); ///< from 0; and closes
    Q_INVOKABLE void ApplyScale(float scale);
    void OnClosed() override;

private:
    QString ScaleText() const;

    float currentScale = 1.0f;
};

namespace PopUpController {
void OpenScalePopUp(PopUpCallback callback);
} // namespace PopUpController
