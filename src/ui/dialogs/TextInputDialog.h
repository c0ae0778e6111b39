/*
 * Declares a dialog that edits one string, together with the helpers that open and close it. The
 * input is bound to the field, so the text is already in m_Input when a button is clicked. The
 * result reaches the opener through a callback, after an optional validation.
 */
#pragma once

#include "ui/DialogController.h"

#include <functional>

/// Asks for one line of text.
class TextInputDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString dialogText MEMBER m_Message NOTIFY Changed)
    Q_PROPERTY(QString placeholderText MEMBER m_Placeholder NOTIFY Changed)
    Q_PROPERTY(QString input MEMBER m_Input NOTIFY Changed)

public:
    enum DialogResult
    {
        ok = 0,
        cancel = 1
    };
    using TextInputDialogCallback = std::function<void(DialogResult, const QString& inputString)>;
    using StringValidation = std::function<bool(const QString& inputString)>;
    // Decides whether unfinished input counts as a change in HasOwnChanges.
    enum class Owner
    {
        PROGRAM, ///< or whoever else, such as a drive
        PROJECT  ///< what is written counts as a change of it
    };

    /// The field begins with the given text, or shows it greyed while it is empty.
    void StartDialog(const QString& dialogMessage, const QString& fieldString, bool isPlaceholderString,
                     TextInputDialogCallback callback, StringValidation validationMethod, Owner owner = Owner::PROGRAM);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { Answer(cancel); }
    // Text counts only once it is neither empty nor the text the field began with: starting from
    // "Plan", "Plan" and "" give false, "Plan B" gives true. After a start with a placeholder, any
    // text counts.
    bool HasOwnChanges() const override
    {
        return m_Owner == Owner::PROJECT && !m_Input.isEmpty() && m_Input != m_InputBefore;
    }

Q_SIGNALS:
    void started(); ///< with its text

private:
    void Answer(DialogResult result);

    QString m_Message;
    QString m_Placeholder;
    QString m_Input;
    // What m_Input was at StartDialog, for the comparison in HasOwnChanges.
    QString m_InputBefore;
    Owner m_Owner = Owner::PROGRAM;
    TextInputDialogCallback dialogCallback;
    // May be empty; then OK takes any text that is not empty.
    StringValidation validationCallback;
};

namespace DialogController {

inline void OpenTextInputDialog(const QString& dialogMessage, const QString& fieldString, bool isPlaceholder,
                                TextInputDialog::TextInputDialogCallback callback,
                                TextInputDialog::StringValidation stringValidation = {},
                                TextInputDialog::Owner owner = TextInputDialog::Owner::PROGRAM)
{
    Open<TextInputDialog>(dialogMessage, fieldString, isPlaceholder, std::move(callback), std::move(stringValidation),
                          owner);
}
inline void CloseTextInputDialog()
{
    Close<TextInputDialog>();
}

} // namespace DialogController
