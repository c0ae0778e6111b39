#pragma once

#include "engine/Component.h"
#include "ui/widgets/DualToggle.h"

/// What lies over the picture of the 3D view: the toggle that looks through the chosen player's eyes.
class ThreeDUI : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(DualToggle* eyeCamera MEMBER eyeCamera CONSTANT)
    Q_PROPERTY(bool hasEyeCamera MEMBER hasEyeCamera NOTIFY Changed)

public:
    static ThreeDUI* Instance(); ///< made with the first call

    /// Offers the toggle, as long as someone is chosen, and shows whether the camera looks through his eyes.
    void ShowEyeCamera(bool offered, bool isOn);

    DualToggle* const eyeCamera = new DualToggle(this); ///< a person's click goes to Board3DManager

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    bool hasEyeCamera = false;
};
