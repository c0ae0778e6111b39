#include "ui/DialogController.h"

#include "engine/Script.h"
#include "ui/UIMaster.h"

#include <algorithm>

namespace {

Handle<DialogController> instance;

} // namespace

bool DefaultDialogController::IsOnTop() const
{
    return DialogController::IsCurrentDialog(this);
}

DialogController* DialogController::Instance()
{
    if (!instance)
        instance =
            SceneObject::Create(QStringLiteral("Dialogs"), UIMaster::Instance()->Object())->Add<DialogController>();
    return instance;
}

void DialogController::OpenConfirmationDialog(ConfirmationDialog::DialogType dialogType, const QString& text,
                                              ConfirmationDialog::ConfirmationDialogCallback callback)
{
    if (!Get<ConfirmationDialog>()->IsShown())
        Open<ConfirmationDialog>(dialogType, text, std::move(callback));
}

void DialogController::OpenConfirmationDialogWithCheckbox(
    ConfirmationDialog::DialogType dialogType, const QString& text, const QString& checkboxText, bool checkboxChecked,
    ConfirmationDialog::ConfirmationDialogCallbackWithCheckbox callback)
{
    auto* dialog = Get<ConfirmationDialog>();
    if (dialog->IsShown())
        return;
    SaveBoardState(dialog);
    dialog->StartDialogWithCheckBox(dialogType, text, checkboxText, checkboxChecked, std::move(callback));
}

bool DialogController::IsCurrentDialog(const DefaultDialogController* dialog)
{
    return IsDialogOpen() && instance->dialogStack.back() == dialog;
}

bool DialogController::IsDialogOpen()
{
    return instance && !instance->dialogStack.empty();
}

bool DialogController::IsDialogOpenAndBlocking()
{
    return instance && instance->SmokescreenLevel() >= 0;
}

void DialogController::OkButtonClicked()
{
    if (IsDialogOpen())
        instance->dialogStack.back()->OkButtonClicked();
}

void DialogController::CancelButtonClicked()
{
    if (IsDialogOpen())
        instance->dialogStack.back()->CancelButtonClicked();
}

int DialogController::SmokescreenLevel() const
{
    const auto blocking = std::find_if(dialogStack.rbegin(), dialogStack.rend(),
                                       [](const auto& dialog) { return dialog->NeedsSmokescreen(); });
    return static_cast<int>(dialogStack.rend() - blocking) - 1;
}

void DialogController::SaveBoardState(DefaultDialogController* dialog)
{
    TextKeyboardController::Done();
    instance->TakeOffStack(dialog);
    dialog->previousState = BoardManager::m_BoardManagerState;
    instance->dialogStack.push_back(dialog);
    BoardManager::ChangeMode(BoardManager::BOARDMANAGER_STATE::DIALOG);
    dialog->Object()->SetActive(true);
    instance->Renew();
    Q_EMIT instance->opened(dialog, dialog->Object()->Name);
}

void DialogController::ReturnBoardState(DefaultDialogController* dialog)
{
    if (!dialog->IsShown())
        return;
    instance->TakeOffStack(dialog);
    dialog->Object()->SetActive(false);
    instance->Renew();
}

void DialogController::SetShown(DefaultDialogController* dialog, bool shown)
{
    dialog->Object()->SetActive(shown);
    instance->Renew();
}

void DialogController::TakeOffStack(DefaultDialogController* dialog)
{
    const auto entry = std::find(dialogStack.begin(), dialogStack.end(), dialog);
    if (entry == dialogStack.end())
        return;
    const auto above = dialogStack.erase(entry);
    if (above == dialogStack.end())
        BoardManager::ChangeMode(dialog->previousState);
    else // that one now gives back the mode
        (*above)->previousState = dialog->previousState;
}

void DialogController::Renew()
{
    for (size_t i = 0; i < dialogStack.size(); ++i)
        dialogStack[i]->level = static_cast<int>(i);
    for (auto* dialog : Object()->FindAllBelow<DefaultDialogController>(true))
        Q_EMIT dialog->ShownChanged();
    Q_EMIT Changed();
}
