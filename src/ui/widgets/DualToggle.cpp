#include "ui/widgets/DualToggle.h"

void DualToggle::ChangeToggleState(ToggleState state)
{
    toggleState = state;
    ChangeButtonState(state == ToggleState::on ? active : state == ToggleState::off ? normal : disabled);
}

void DualToggle::ActivateToggle()
{
    if (toggleState != ToggleState::on)
        ChangeToggleState(ToggleState::on);
}

void DualToggle::DeactivateToggle()
{
    if (toggleState != ToggleState::off)
        ChangeToggleState(ToggleState::off);
}

void DualToggle::DisableToggle()
{
    if (toggleState == ToggleState::disabled)
        return;
    preDisableState = toggleState;
    ChangeToggleState(ToggleState::disabled);
}

void DualToggle::EnableToggle()
{
    if (toggleState == ToggleState::disabled)
        ChangeToggleState(preDisableState);
}

void DualToggle::OnPointerClick()
{
    if (toggleState == ToggleState::disabled)
        return;
    ChangeToggleState(IsOn() ? ToggleState::off : ToggleState::on);
    const std::function<void()> callback = OnClick;
    if (buttonType == DualButtonTypes::none && callback)
        callback();
}

void DoubleDualToggle::SetState(bool right)
{
    isRight = right;
    Refresh();
}

void DoubleDualToggle::Refresh()
{
    rightDualToggle->SetOn(isRight);
    leftDualToggle->SetOn(!isRight);
    Q_EMIT Changed();
}

void DoubleDualToggle::OnPointerDown()
{
    if (!locked)
        (isRight ? rightDualToggle : leftDualToggle)->OnPointerDown();
}

void DoubleDualToggle::OnPointerUp()
{
    if (!locked)
        (isRight ? rightDualToggle : leftDualToggle)->OnPointerUp();
}

void DoubleDualToggle::OnPointerClick()
{
    if (locked)
        return;
    SetState(!isRight);
    OnStateChanged(isRight);
}
