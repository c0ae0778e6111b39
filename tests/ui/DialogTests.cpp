#include "engine/MainLoop.h"
#include "ui/InterfaceFixture.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QVariant>

namespace {

class Tool : public DefaultDialogController
{
public:
    void StartDialog() {}
    bool NeedsSmokescreen() const override { return false; }
};

class DialogTests : public InterfaceFixture
{
protected:
    static void AskForText(TextInputDialog::TextInputDialogCallback callback = {})
    {
        DialogController::OpenTextInputDialog("Name", "Board", false, std::move(callback),
                                              [](const QString& text) { return !text.contains('/'); });
    }
    static void Write(const QString& text) { DialogController::Get<TextInputDialog>()->setProperty("input", text); }
};

TEST_F(DialogTests, GiveTheModeBackInWhateverOrderTheyClose)
{
    const auto ask = [] { DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo, "Sure?"); };
    AskForText();
    ask();
    DialogController::CloseConfirmationDialog();
    EXPECT_EQ(Mode(), STATE::DIALOG);
    DialogController::CloseTextInputDialog();
    EXPECT_EQ(Mode(), STATE::INK);

    AskForText();
    ask();
    DialogController::CloseTextInputDialog(); // not the one on top
    EXPECT_EQ(Mode(), STATE::DIALOG);
    DialogController::CloseConfirmationDialog();
    EXPECT_EQ(Mode(), STATE::INK);

    AskForText();
    ask();
    AskForText(); // comes to the top
    AskForText();
    EXPECT_TRUE(DialogController::IsCurrentDialog(DialogController::Get<TextInputDialog>()));
    DialogController::CloseTextInputDialog();
    DialogController::CloseTextInputDialog(); // is not open any more
    EXPECT_EQ(Mode(), STATE::DIALOG);
    DialogController::CloseConfirmationDialog();
    EXPECT_EQ(Mode(), STATE::INK);
    EXPECT_FALSE(DialogController::IsDialogOpen());
}

TEST_F(DialogTests, AnswerWhenTheyAreClosedSoThatTheNextQuestionCanFollow)
{
    std::vector<int> answers;
    DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo, "First?", [&](auto answer) {
        answers.push_back(answer);
        EXPECT_EQ(Mode(), STATE::INK);
        DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, "Second",
                                                 [&](auto next) { answers.push_back(next); });
    });
    DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo, "Dropped",
                                             [&](auto) { answers.push_back(99); });
    DialogController::CancelButtonClicked(); // the Escape key
    DialogController::OkButtonClicked();
    DialogController::OkButtonClicked(); // nobody is asking
    EXPECT_EQ(answers,
              (std::vector<int>{ConfirmationDialog::DialogResult::cancel, ConfirmationDialog::DialogResult::ok}));
}

TEST_F(DialogTests, EachMessageIsToldOnceOneAfterTheOther)
{
    std::vector<QString> told;
    DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo, "Quit?");
    for (const char* message : {"Not exported", "Not saved", "Not exported"})
        DialogController::Say(message);
    for (int i = 0; i < 4; ++i) {
        if (const auto* open = DialogController::OpenQuestion())
            told.push_back(open->property("dialogText").toString());
        DialogController::OkButtonClicked();
        MainLoop::StepFrame();
    }
    EXPECT_EQ(told, (std::vector<QString>{"Quit?", "Not exported", "Not saved"}));
}

TEST_F(DialogTests, ReportTheCheckboxOnlyInTheFormThatHasOne)
{
    std::vector<bool> checked;
    DialogController::OpenConfirmationDialogWithCheckbox(ConfirmationDialog::yesNo, "Quit?", "Always", true,
                                                         [&](auto, bool on) { checked.push_back(on); });
    auto* dialog = DialogController::Get<ConfirmationDialog>();
    dialog->checkboxToggle->OnPointerClick();
    dialog->YesButtonClicked();
    EXPECT_EQ(checked, std::vector<bool>{false});
    DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo, "Quit?");
    dialog->YesButtonClicked();
    EXPECT_EQ(checked.size(), 1u);
}

TEST_F(DialogTests, TakeOnlyValidText)
{
    std::vector<std::pair<int, QString>> answers;
    const auto note = [&](TextInputDialog::DialogResult result, const QString& text) {
        answers.emplace_back(result, text);
    };
    AskForText(note);
    Write("");
    DialogController::OkButtonClicked();
    Write("a/b");
    DialogController::OkButtonClicked();
    EXPECT_TRUE(DialogController::IsCurrentDialog(DialogController::Get<ConfirmationDialog>())) << "says what is wrong";
    DialogController::OkButtonClicked();
    EXPECT_TRUE(answers.empty());
    Write("ab");
    DialogController::OkButtonClicked();
    AskForText(note);
    DialogController::CancelButtonClicked();
    EXPECT_EQ(answers,
              (std::vector<std::pair<int, QString>>{{TextInputDialog::ok, "ab"}, {TextInputDialog::cancel, "Board"}}));
}

TEST_F(DialogTests, LetOneWorkOnBesideATool)
{
    DialogController::Open<Tool>();
    EXPECT_TRUE(DialogController::IsDialogOpen());
    EXPECT_FALSE(DialogController::IsDialogOpenAndBlocking());
    DialogController::OpenNested<TextInputDialog>(DialogController::Get<Tool>(), "Name", "", true,
                                                  TextInputDialog::TextInputDialogCallback(),
                                                  TextInputDialog::StringValidation());
    EXPECT_TRUE(DialogController::IsDialogOpenAndBlocking());
    EXPECT_FALSE(DialogController::Get<Tool>()->IsShown());
    DialogController::CloseNested<TextInputDialog>(DialogController::Get<Tool>());
    EXPECT_TRUE(DialogController::Get<Tool>()->IsShown());
    EXPECT_FALSE(DialogController::IsDialogOpenAndBlocking());
    DialogController::Close<Tool>();
    EXPECT_EQ(Mode(), STATE::INK);
}

} // namespace
