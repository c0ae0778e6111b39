#pragma once

#include "ui/DialogController.h"

#include <functional>

/// Asks for a text of several lines, such as the notes about a player.
class NotesInputDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString input MEMBER m_Input NOTIFY Changed)

public:
    /// Also told when the person cancels: then nothing has changed.
    using InputCallback = std::function<void(const QString& inputString, bool hasChanged)>;

    void StartDialog(const QString& startingText, InputCallback callback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(initialText); }
    void EscapePressed() override { DialogController::Leave(*this); }
    bool HasOwnChanges() const override { return m_Input != initialText; }
    std::function<void()> LendOwnChanges() override;

Q_SIGNALS:
    void started(); ///< with its text

private:
    void EndDialog(const QString& text);

    InputCallback inputCallback;
    QString initialText;
    QString m_Input;
};

namespace DialogController {

inline void OpenNotesInputDialog(const QString& startingText, NotesInputDialog::InputCallback callback)
{
    Open<NotesInputDialog>(startingText, std::move(callback));
}
inline void CloseNotesInputDialog()
{
    Close<NotesInputDialog>();
}

} // namespace DialogController
