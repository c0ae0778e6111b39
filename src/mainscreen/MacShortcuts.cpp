#include "mainscreen/MacShortcuts.h"

#include "engine/Input.h"
#include "engine/Log.h"
#include "mainscreen/UIMaster.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

void LogKey(const char* name)
{
    const auto state = [](const char* label, bool value) {
        return QLatin1String(label) + (value ? QLatin1String("True") : QLatin1String("False"));
    };
    Log::Info(QLatin1String("Input: ") + QLatin1String(name));
    Log::Info(QStringLiteral("State status: ") + state("\nCommand: ", MacShortcuts::GetCommandKey()) +
              state("\nShift: ", MacShortcuts::GetShiftKey()) + state("\nAlt: ", MacShortcuts::GetAltKey()) +
              state("\nControl: ", MacShortcuts::GetControlKey()) +
              state("\nDialog: ", DialogController::IsDialogOpen()) + state("\nis2dView: ", MainButtons::is2DView));
}

} // namespace

bool MacShortcuts::GetCommandKey()
{
    return Input::IsKeyHeld(Qt::Key_Meta);
}

bool MacShortcuts::GetShiftKey()
{
    return Input::IsKeyHeld(Qt::Key_Shift);
}

bool MacShortcuts::GetAltKey()
{
    return Input::IsKeyHeld(Qt::Key_Alt);
}

bool MacShortcuts::GetControlKey()
{
    return Input::IsKeyHeld(Qt::Key_Control);
}

void MacShortcuts::OnFrame()
{
    struct Shortcut
    {
        Qt::Key key;
        const char* name;
        void (*command)();
    };
    const Shortcut shortcuts[] = {
        {Qt::Key_N, "N", MenuButtons::NewProjectButtonClicked},
        {Qt::Key_O, "O", MenuButtons::OpenButtonClicked},
        {Qt::Key_S, "S", GetShiftKey() ? MenuButtons::SaveAsButtonClicked : MenuButtons::SaveButtonClicked},
        {Qt::Key_E, "E", MenuButtons::ExportButtonClicked},
        {Qt::Key_Return, "Return", MenuButtons::FieldButtonClicked},
    };
    // What a shortcut opens must not decide about the next one.
    const bool isDialogOpen = DialogController::IsDialogOpen();
    const bool is2DView = MainButtons::is2DView;
    for (const Shortcut& shortcut : shortcuts) {
        // What someone types, passwords too, is not for the log.
        if (!Input::IsKeyDown(shortcut.key) || (!GetControlKey() && !GetCommandKey()))
            continue;
        LogKey(shortcut.name);
        if (GetControlKey() && is2DView && !isDialogOpen && !UIMaster::Instance()->IsBlocked())
            shortcut.command();
    }

    if (!Input::IsKeyDown(Qt::Key_Escape))
        return;
    LogKey("Escape");
    if (!ActivityIndicator::Instance()->GivesWay()) {
        const bool isCanceled = ActivityIndicator::Cancel();
        // What goes on, such as a panorama, needs the view that it began with. Questions are answered all the same.
        if (isCanceled || (UIMaster::IsBlocked() && !DialogController::OpenQuestion()))
            return Input::ClaimKey(Qt::Key_Escape);
    }
    if (is2DView && !isDialogOpen)
        return;
    if (!is2DView && !isDialogOpen && !PopUpController::Top())
        Menu3DButtonsController::ExitButtonClicked();
    else if (!isDialogOpen || PopUpController::IsOverDialog())
        PopUpController::ClosePopUp();
    else
        DialogController::EscapePressed();
    Input::ClaimKey(Qt::Key_Escape); // its release asks whether to quit
}
