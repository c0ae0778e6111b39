/*
 * Keeps the open dialogs as a stack with the current one at its end, and passes buttons, Escape
 * and questions about changes on to them. SaveBoardState puts a dialog on top, ReturnBoardState
 * takes it off, and both end in Renew, which numbers the levels and tells the interface. What was
 * written in dialogs can be applied for good, or lent for the duration of a save and then taken
 * back.
 */
#include "ui/DialogController.h"

#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>
#include <ranges>

namespace {

Handle<DialogStack> dialogs;

} // namespace

bool DefaultDialogController::IsOnTop() const
{
    return DialogController::IsCurrentDialog(this);
}

DialogStack* DialogStack::Instance()
{
    // Fetched on first use. The queries below test the handle instead, so that merely asking does
    // not create the stack.
    if (!dialogs)
        dialogs = UIRoot::Part<DialogStack>("Dialogs");
    return dialogs;
}

bool DialogController::IsCurrentDialog(const DefaultDialogController* dialog)
{
    // The order matters: the last element may only be read when the stack is not empty.
    return IsDialogOpen() && dialogs->Stack().back() == dialog;
}

bool DialogController::IsDialogOpen()
{
    return dialogs && !dialogs->Stack().empty();
}

bool DialogController::IsDialogOpenAndBlocking()
{
    return dialogs && dialogs->SmokescreenLevel() >= 0;
}

void DialogController::OkButtonClicked()
{
    if (IsDialogOpen())
        dialogs->Stack().back()->OkButtonClicked();
}

void DialogController::CancelButtonClicked()
{
    if (IsDialogOpen())
        dialogs->Stack().back()->CancelButtonClicked();
}

void DialogController::EscapePressed()
{
    if (IsDialogOpen())
        dialogs->Stack().back()->EscapePressed();
}

void DialogController::Leave(DefaultDialogController& dialog)
{
    if (!dialog.HasOwnChanges())
        return dialog.CancelButtonClicked();
    // The answer comes later and refers to the dialog itself, which must still exist by then. An
    // answer other than yes or no leaves it open.
    OpenConfirmationDialog(ConfirmationDialog::cancel, QuendaManager::GetOwnText(QStringLiteral("keepWritten")),
                           [&dialog](ConfirmationDialog::DialogResult::Value result) {
                               if (result == ConfirmationDialog::DialogResult::yes)
                                   dialog.OkButtonClicked();
                               else if (result == ConfirmationDialog::DialogResult::no)
                                   dialog.CancelButtonClicked();
                           });
}

bool DialogController::HasOwnChanges()
{
    return dialogs && std::ranges::any_of(dialogs->Stack(), [](const auto& open) { return open->HasOwnChanges(); });
}

void DialogController::ApplyOwnChanges()
{
    // A copy, because dialogs that close change the stack during the loop.
    const std::vector<Handle<DefaultDialogController>> stack = DialogStack::Instance()->Stack();
    // From the top down, until no changes are left. If A has changes and B above it has none, B is
    // cancelled and A applied; if only B has some, A stays open.
    for (auto open = stack.rbegin(); open != stack.rend() && HasOwnChanges(); ++open)
        (*open)->HasOwnChanges() ? (*open)->ApplyOwnChanges() : (*open)->CancelButtonClicked();
}

void DialogController::LendOwnChanges(const std::function<void()>& save)
{
    // Lending and taking back may mark the file as edited or not, so the mark from before is
    // restored at the end.
    const bool isEdited = OpenProject::m_CurrentFileEdited;
    std::vector<std::function<void()>> lent;
    for (const Handle<DefaultDialogController>& open : DialogStack::Instance()->Stack())
        if (open->HasOwnChanges())
            lent.push_back(open->LendOwnChanges());
    save();
    // In reverse, so that each dialog finds the state that it left behind. A dialog may return no
    // function if there is nothing to take back.
    for (const std::function<void()>& takeBack : lent | std::views::reverse)
        if (takeBack)
            takeBack();
    OpenProject::m_CurrentFileEdited = isEdited;
}

bool DialogController::HasUnsentChanges()
{
    return dialogs && std::ranges::any_of(dialogs->Stack(), [](const auto& open) { return open->HasUnsentChanges(); });
}

int DialogStack::SmokescreenLevel() const
{
    // Searches from the top, so the highest dialog that needs the screen counts. If that is the
    // middle one of three, the distance to the end is 2 and the level 1; if there is none, the
    // result is -1.
    const auto blocking = std::find_if(dialogStack.rbegin(), dialogStack.rend(),
                                       [](const auto& dialog) { return dialog->NeedsSmokescreen(); });
    return static_cast<int>(dialogStack.rend() - blocking) - 1;
}

bool DialogStack::DimsBoard() const
{
    const int level = SmokescreenLevel();
    return level >= 0 && dialogStack[level]->DimsBoard();
}

void DialogStack::SaveBoardState(DefaultDialogController* dialog)
{
    if (dialog->NeedsSmokescreen())
        EditingMode::WorkEnds();
    Overlay::Opens();
    // A dialog that is opened again moves to the top and is not listed twice.
    std::erase(dialogStack, dialog);
    dialogStack.push_back(dialog);
    EditingMode::DialogShown(true);
    dialog->Object()->SetActive(true);
    Renew();
    // Comes last, so that listeners find the dialog active and its level set.
    Q_EMIT opened(dialog, dialog->Object()->Name);
}

void DialogStack::ReturnBoardState(DefaultDialogController* dialog)
{
    if (!dialog->IsShown())
        return;
    // Its pop-ups close while it is still on the stack and active.
    PopUpController::CloseAllOver(*dialog);
    std::erase(dialogStack, dialog);
    // Other dialogs may still be open below; the mode changes back only after the last one.
    if (dialogStack.empty())
        EditingMode::DialogShown(false);
    dialog->Object()->SetActive(false);
    Renew();
}

void DialogStack::SetShown(DefaultDialogController* dialog, bool shown)
{
    // The dialog keeps its place on the stack, unlike when it is closed.
    dialog->Object()->SetActive(shown);
    Renew();
}

void DialogStack::Renew()
{
    // All levels are right before the first signal goes out, as a listener may read that of
    // another dialog.
    for (size_t i = 0; i < dialogStack.size(); ++i)
        dialogStack[i]->level = static_cast<int>(i);
    // Looks among the objects, not on the stack, which no longer holds a dialog that has just
    // closed.
    for (auto* dialog : Object()->FindAllBelow<DefaultDialogController>(true))
        Q_EMIT dialog->ShownChanged();
    Q_EMIT Changed();
}
