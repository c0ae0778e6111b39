#pragma once

#include "ui/dialogs/DefaultDialogController.h"

#include <utility>
#include <vector>

/// The open dialogs, each over the ones that were open before. While there is one, the board takes no input (mode
/// DIALOG), and the mode from before comes back with the last.
class DialogStack : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(int smokescreenLevel READ SmokescreenLevel NOTIFY Changed)
    Q_PROPERTY(bool dimsBoard READ DimsBoard NOTIFY Changed)

public:
    static DialogStack* Instance(); ///< made with the first call

    const std::vector<Handle<DefaultDialogController>>& Stack() const { return dialogStack; } ///< top last
    /// The dim layer lies right below the highest dialog that wants one; -1: there is none.
    int SmokescreenLevel() const;
    bool DimsBoard() const;

    // For DialogController only.
    void SaveBoardState(DefaultDialogController* dialog);
    void ReturnBoardState(DefaultDialogController* dialog);
    void SetShown(DefaultDialogController* dialog, bool shown);

Q_SIGNALS:
    void opened(DefaultDialogController* dialog, const QString& name); ///< its look is loaded now, if it was not before
    void Changed();

private:
    void Renew(); ///< what the looks see of the stack

    std::vector<Handle<DefaultDialogController>> dialogStack;
};

/// Opens and closes every dialog, and knows none of them: a new one needs its class, its look (a QML file of the
/// class's name with `required property <Class> dialog`) and, at the end of its own header, its named opening, which
/// joins those of the others here:
///
///     namespace DialogController {
///     inline void OpenFieldDialog(const FieldModel& field) { Open<FieldDialog>(field); }
///     } // namespace DialogController
namespace DialogController {

/// The one dialog of its kind, open or not.
template <class Dialog>
Dialog* Get()
{
    return Overlay::OneBelow<Dialog>(DialogStack::Instance()->Object());
}

// ---- The forms of opening: the arguments go to the dialog's StartDialog
template <class Dialog, class... Arguments>
void Open(Arguments&&... arguments)
{
    Dialog* dialog = Get<Dialog>();
    DialogStack::Instance()->SaveBoardState(dialog);
    dialog->StartDialog(std::forward<Arguments>(arguments)...);
}
/// From within another dialog, which is hidden meanwhile but stays on the stack.
template <class Dialog, class... Arguments>
void OpenNested(DefaultDialogController* currentDialog, Arguments&&... arguments)
{
    Open<Dialog>(std::forward<Arguments>(arguments)...);
    DialogStack::Instance()->SetShown(currentDialog, false);
}
/// Nothing happens when the dialog is not open.
template <class Dialog>
void Close()
{
    DialogStack::Instance()->ReturnBoardState(Get<Dialog>());
}
template <class Dialog>
void CloseNested(DefaultDialogController* previousDialog)
{
    Close<Dialog>();
    DialogStack::Instance()->SetShown(previousDialog, true);
}

bool IsCurrentDialog(const DefaultDialogController* dialog);
bool IsDialogOpen();
bool IsDialogOpenAndBlocking(); ///< not only tools that let one go on working in the 3D view

// The buttons of the dialog on top, and the Escape key.
void OkButtonClicked();
void CancelButtonClicked();
void EscapePressed();
/// If someone wrote in the dialog, asks whether to keep that, and does as its OK or Cancel does, or stays.
void Leave(DefaultDialogController& dialog);

/// An open dialog holds what the project does not have yet.
bool HasOwnChanges();
/// Brings that into the project, as OK would in each of them. What lies over them is cancelled.
void ApplyOwnChanges();
/// As far as the dialogs can, the project has it while `save` runs, and is as before then.
void LendOwnChanges(const std::function<void()>& save);
/// An open dialog holds what is still to be sent.
bool HasUnsentChanges();

} // namespace DialogController
