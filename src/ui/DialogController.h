#pragma once

#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/NewFeatureDialog.h"
#include "ui/dialogs/TextInputDialog.h"
#include "ui/dialogs/VDSettingsDialog.h"

#include <utility>
#include <vector>

/// Opens and closes every dialog. Open dialogs form a stack; while there is one, the board takes no input (mode
/// DIALOG), and the mode from before comes back with the last. The dialog on top gets OK, Cancel and the Escape key.
///
/// A new dialog needs its class, its look (a QML file of the class's name with `required property <Class> dialog`) and,
/// here, a named open of one line that calls the general one of its form.
class DialogController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(int smokescreenLevel READ SmokescreenLevel NOTIFY Changed)

public:
    static DialogController* Instance(); ///< made with the first call

    // ---- The standard dialogs. A question while another is open is dropped.
    static void OpenConfirmationDialog(ConfirmationDialog::DialogType dialogType, const QString& text,
                                       ConfirmationDialog::ConfirmationDialogCallback callback = {});
    static void OpenConfirmationDialogWithCheckbox(ConfirmationDialog::DialogType dialogType, const QString& text,
                                                   const QString& checkboxText, bool checkboxChecked,
                                                   ConfirmationDialog::ConfirmationDialogCallbackWithCheckbox callback);
    static void CloseConfirmationDialog() { Close<ConfirmationDialog>(); }
    /// Takes away the message of an operation that has ended.
    static void ForceEndOfConfirmationDialogStack() { CloseConfirmationDialog(); }
    static void OpenTextInputDialog(const QString& dialogMessage, const QString& fieldString, bool isPlaceholder,
                                    TextInputDialog::TextInputDialogCallback callback,
                                    TextInputDialog::StringValidation stringValidation = {})
    {
        Open<TextInputDialog>(dialogMessage, fieldString, isPlaceholder, std::move(callback),
                              std::move(stringValidation));
    }
    static void CloseTextInputDialog() { Close<TextInputDialog>(); }
    static void OpenNewFeatureDialog(const QString& text, const QString& desc, const QUrl& picture)
    {
        Open<NewFeatureDialog>(text, desc, picture);
    }
    static void CloseNewFeatureDialog() { Close<NewFeatureDialog>(); }

    // ---- Projects
    using SaveFileCallback = std::function<void(const QString& path)>;
    /// Lets a person choose a project and opens it, or a name to save the open one under; then the callback hears of it
    /// once that has worked. With `overrideAction` the chosen path only goes to the callback.
    static void OpenFileDialog(bool isOpen, SaveFileCallback callback, bool overrideAction);

    // ---- Settings
    static void OpenVDSettingsDialog() { Open<VDSettingsDialog>(); }
    static void CloseVDSettingsDialog() { Close<VDSettingsDialog>(); }

    // ---- The forms of opening: the arguments go to the dialog's StartDialog
    template <class Dialog, class... Arguments>
    static void Open(Arguments&&... arguments)
    {
        Dialog* dialog = Get<Dialog>();
        SaveBoardState(dialog);
        dialog->StartDialog(std::forward<Arguments>(arguments)...);
    }
    /// From within another dialog, which is hidden meanwhile but stays on the stack.
    template <class Dialog, class... Arguments>
    static void OpenNested(DefaultDialogController* currentDialog, Arguments&&... arguments)
    {
        Open<Dialog>(std::forward<Arguments>(arguments)...);
        SetShown(currentDialog, false);
    }
    /// Nothing happens when the dialog is not open.
    template <class Dialog>
    static void Close()
    {
        ReturnBoardState(Get<Dialog>());
    }
    template <class Dialog>
    static void CloseNested(DefaultDialogController* previousDialog)
    {
        Close<Dialog>();
        SetShown(previousDialog, true);
    }

    /// The one dialog of its kind, open or not.
    template <class Dialog>
    static Dialog* Get()
    {
        return Overlay::OneBelow<Dialog>(Instance()->Object());
    }

    const std::vector<Handle<DefaultDialogController>>& Stack() const { return dialogStack; } ///< top last
    static bool IsCurrentDialog(const DefaultDialogController* dialog);
    static bool IsDialogOpen();
    static bool IsDialogOpenAndBlocking();     ///< not only tools that let one go on working in the 3D view
    Q_INVOKABLE static void OkButtonClicked(); ///< of the dialog on top
    Q_INVOKABLE static void CancelButtonClicked();

    /// The dim layer lies right below the highest dialog that wants one; -1: there is none.
    int SmokescreenLevel() const;

Q_SIGNALS:
    void opened(DefaultDialogController* dialog, const QString& name); ///< its look is loaded now, if it was not before
    void Changed();

private:
    static void SaveBoardState(DefaultDialogController* dialog);
    static void ReturnBoardState(DefaultDialogController* dialog);
    static void SetShown(DefaultDialogController* dialog, bool shown);
    void TakeOffStack(DefaultDialogController* dialog);
    void Renew(); ///< what the looks see of the stack

    std::vector<Handle<DefaultDialogController>> dialogStack;
};
