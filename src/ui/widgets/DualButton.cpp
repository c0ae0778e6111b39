/*
 * Keeps a button's state and turns presses into short or long clicks. A press starts a click and,
 * if there is a long one, watches the time while frames are drawn. Whichever comes first, the
 * pointer's click or the end of that time, triggers the click and clears isClicking, so that the
 * other does nothing. Dialog buttons report to DialogController, others call their callback.
 */
#include "ui/widgets/DualButton.h"

#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "ui/DialogController.h"

void DualButton::ChangeButtonState(ButtonState newState, bool isRefresh)
{
    // Remembers what to return to: an active button that is disabled is active again after
    // EnableButton(), which passes isRefresh and empties the saved state.
    if (newState == disabled && !isRefresh)
        buttonSavedState = buttonState;
    buttonState = newState == none ? normal : newState;
    isInteractable = newState != disabled;
    Q_EMIT Changed();
}

void DualButton::EnableButton()
{
    if (buttonSavedState != none)
        ChangeButtonState(std::exchange(buttonSavedState, none), true);
    else if (isDisabled())
        ChangeButtonState(normal);
}

void DualButton::DisableButton()
{
    if (!isDisabled())
        ChangeButtonState(disabled);
}

void DualButton::ActivateButton()
{
    if (buttonState != active)
        ChangeButtonState(active);
}

void DualButton::DeactivateButton()
{
    if (buttonState != normal)
        ChangeButtonState(normal);
}

void DualButton::SetText(const QString& text)
{
    m_Text = text;
    Q_EMIT Changed();
}

void DualButton::OnPointerDown()
{
    if (!isInteractable)
        return;
    // Overwrites the state, so wasActive has to be read before; OnPointerUp() goes back by it.
    wasActive = IsButtonActive();
    ChangeButtonState(pressed);
    isClicking = true;
    timeOfClick = Clock::RealTime();
    if (HasLongClick())
        m_Frames = MainLoop::Drawing.Subscribe([this] { WaitForLongClick(); });
}

void DualButton::OnPointerUp()
{
    if (!isInteractable)
        return;
    m_Frames = {};
    ChangeButtonState(std::exchange(wasActive, false) ? active : normal);
}

void DualButton::OnPointerClick()
{
    if (isInteractable && isClicking)
        TriggerClick(false);
}

void DualButton::WaitForLongClick()
{
    if (Clock::RealTime() - timeOfClick <= longClickTimeInMs / 1000.0)
        return;
    // Ends the watch first, so that one press gives at most one long click.
    m_Frames = {};
    if (isInteractable && isClicking)
        TriggerClick(true);
}

void DualButton::TriggerClick(bool isLong)
{
    isClicking = false; // a long click swallows the release that follows
    ChangeButtonState(remainActive ? active : normal);
    ButtonClicked();
    const std::function<void()> callback = isLong ? OnLongClick : OnClick; // may replace itself
    if (buttonType == DualButtonTypes::none && callback)
        callback();
}

void DualButton::ButtonClicked()
{
    if (buttonType == DualButtonTypes::dialog_ok)
        DialogController::OkButtonClicked();
    else if (buttonType == DualButtonTypes::dialog_cancel)
        DialogController::CancelButtonClicked();
}
