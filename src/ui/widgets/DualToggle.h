#pragma once

#include "ui/widgets/DualButton.h"

/// A button that is on (active look) or off. A person's click reports through OnClick, a change from code never does.
class DualToggle : public DualButton
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")

public:
    enum class ToggleState
    {
        on = 0,
        off = 1,
        disabled = 2
    };

    using DualButton::DualButton;

    void ChangeToggleState(ToggleState state);
    void ActivateToggle();
    void DeactivateToggle();
    void SetOn(bool on) { on ? ActivateToggle() : DeactivateToggle(); }
    void DisableToggle();
    void EnableToggle();
    bool IsOn() const { return toggleState == ToggleState::on; }

    void OnPointerClick() override;

private:
    ToggleState toggleState = ToggleState::off;
    ToggleState preDisableState = ToggleState::off;
};

/// Two toggles as one switch between left and right: a click anywhere changes sides.
class DoubleDualToggle : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(bool isRight READ IsRight NOTIFY Changed)
    Q_PROPERTY(DualToggle* leftDualToggle MEMBER leftDualToggle CONSTANT)
    Q_PROPERTY(DualToggle* rightDualToggle MEMBER rightDualToggle CONSTANT)

public:
    explicit DoubleDualToggle(QObject* parent = nullptr) : QObject(parent) { Refresh(); }

    DualToggle* const leftDualToggle = new DualToggle(this);
    DualToggle* const rightDualToggle = new DualToggle(this);
    bool locked = false;        ///< takes no clicks
    Event<bool> OnStateChanged; ///< by a person; true: right

    void SetState(bool right);
    void Refresh();
    bool IsRight() const { return isRight; }

    // From the look.
    Q_INVOKABLE void OnPointerDown();
    Q_INVOKABLE void OnPointerUp();
    Q_INVOKABLE void OnPointerClick();

Q_SIGNALS:
    void Changed();

private:
    bool isRight = true;
};
