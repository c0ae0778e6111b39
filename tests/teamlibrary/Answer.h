#pragma once

#include "engine/MainLoop.h"
#include "ui/dialogs/ConfirmationDialog.h"

/// Closes the next message or question with yes, and tells it.
inline QString Answer()
{
    auto* dialog = DialogController::Get<ConfirmationDialog>();
    while (!dialog->IsShown())
        MainLoop::StepFrame();
    const QString text = dialog->property("dialogText").toString();
    text.endsWith('?') ? dialog->YesButtonClicked() : DialogController::OkButtonClicked();
    return text;
}
