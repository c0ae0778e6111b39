#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <functional>

/// A question with one of four sets of buttons, if wanted with a check box below it. Also the message of a long
/// operation, which changes while that runs.
class ConfirmationDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isQuestion READ IsQuestion NOTIFY Changed) ///< answered with yes or no
    Q_PROPERTY(bool hasOk READ HasOk NOTIFY Changed)
    Q_PROPERTY(bool hasCancel READ HasCancel NOTIFY Changed)
    Q_PROPERTY(QString dialogText MEMBER m_Text NOTIFY Changed)
    Q_PROPERTY(bool hasCheckbox MEMBER dialogWithCheckbox NOTIFY Changed)
    Q_PROPERTY(QString checkboxText MEMBER m_CheckboxText NOTIFY Changed)
    Q_PROPERTY(CustomToggle* checkboxToggle MEMBER checkboxToggle CONSTANT)

public:
    enum DialogType
    {
        yesNo = 0,
        cancel = 1, ///< yes, no and cancel
        ok = 2,
        progress = 3 ///< only cancel
    };
    Q_ENUM(DialogType)
    struct DialogResult
    {
        enum Value
        {
            yes = 0,
            no = 1,
            cancel = 2,
            ok = 3
        };
    };
    using ConfirmationDialogCallback = std::function<void(DialogResult::Value)>;
    using ConfirmationDialogCallbackWithCheckbox = std::function<void(DialogResult::Value, bool checkboxOn)>;

    CustomToggle* const checkboxToggle = new CustomToggle(this);

    void StartDialog(DialogType dialogType, const QString& text, ConfirmationDialogCallback callback);
    void StartDialogWithCheckBox(DialogType dialogType, const QString& text, const QString& checkboxText,
                                 bool checkBoxStartChecked, ConfirmationDialogCallbackWithCheckbox callback);
    Task SayInTurn(QString text, ConfirmationDialogCallback callback); ///< at once, or after what is open
    void UpdateText(const QString& text);
    void EndDialog(DialogResult::Value result);

    Q_INVOKABLE void YesButtonClicked() { EndDialog(DialogResult::yes); }
    Q_INVOKABLE void NoButtonClicked() { EndDialog(DialogResult::no); }
    void CancelButtonClicked() override { EndDialog(DialogResult::cancel); }
    void OkButtonClicked() override { EndDialog(DialogResult::ok); }

    bool IsProgress() const { return m_Type == progress; }
    bool IsQuestion() const { return m_Type == yesNo || m_Type == cancel; }
    bool HasOk() const { return m_Type == ok; }
    bool HasCancel() const { return m_Type == cancel || m_Type == progress; }

private:
    DialogType m_Type = yesNo;
    QString m_Text;
    QString m_CheckboxText;
    QStringList m_Waiting;           ///< messages
    bool dialogWithCheckbox = false; ///< which form was started last
    ConfirmationDialogCallback dialogCallback;
    ConfirmationDialogCallbackWithCheckbox dialogCallbackWithCheckbox;
};

namespace DialogController {

/// The one on top, of whichever kind; none: nobody is asked anything.
ConfirmationDialog* OpenQuestion();
// While one is open, a message waits for its turn; another question is dropped.
void OpenConfirmationDialog(ConfirmationDialog::DialogType dialogType, const QString& text,
                            ConfirmationDialog::ConfirmationDialogCallback callback = {});
void OpenConfirmationDialogWithCheckbox(ConfirmationDialog::DialogType dialogType, const QString& text,
                                        const QString& checkboxText, bool checkboxChecked,
                                        ConfirmationDialog::ConfirmationDialogCallbackWithCheckbox callback);
inline void Say(const QString& text)
{
    OpenConfirmationDialog(ConfirmationDialog::ok, text);
}
/// Yes or no.
void Ask(const QString& question, std::function<void(bool yes)> answer);
inline void CloseConfirmationDialog()
{
    Close<ConfirmationDialog>();
}

} // namespace DialogController
