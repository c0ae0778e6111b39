#include "mainscreen/MenuButtons.h"

#include "engine/MainLoop.h"
#include "export/BoardExportManager.h"
#include "export/ExportDialog.h"
#include "files/FileDialog.h"
#include "files/FileDialogListener.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/dialogs/HelpDialog.h"
#include "mainscreen/dialogs/QuitDialog.h"
#include "mainscreen/dialogs/VDSettingsDialog.h"
#include "project/ProjectTasks.h"
#include "project/Takeover.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/StandaloneUtils.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ToolbarController.h"
#include "tools/boards/BoardsPopUpController.h"
#include "tools/field/FieldDialog.h"
#include "ui/ActivityIndicator.h"
#include "ui/UIRoot.h"
#include "videos/VideoAnalysis.h"

namespace {

using Result = ConfirmationDialog::DialogResult;

/// Also in an open dialog: the window can be closed over one.
bool HasUnsavedChanges()
{
    return Takeover::IsEdited() || DialogController::HasOwnChanges();
}

/// An export, say, or a download, or people were chosen to share a project with.
bool IsAtWork()
{
    const auto* message = DialogController::Get<ConfirmationDialog>();
    return BoardExportManager::IsBusy() || ActivityIndicator::Instance()->WouldLoseWork() ||
           (message->IsShown() && message->IsProgress()) || DialogController::HasUnsentChanges();
}

/// There is one question at a time, and the dialog for files has some of its own: over another one, nobody would hear
/// them.
void CallOffQuestion()
{
    DialogController::Get<SystemFileDialog>()->CancelButtonClicked();
    if (auto* question = DialogController::Get<ConfirmationDialog>(); question->IsShown() && !question->IsProgress())
        question->CancelButtonClicked();
}

/// Deleted players may have to leave boards, say: what is saved shall have that.
Task SaveOnceAnswered()
{
    while (DialogController::OpenQuestion())
        co_await Wait::NextFrame();
    MenuButtons::SaveButtonClicked();
}

void StartNewProject()
{
    ToolbarController::CloseToolbars();
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("NewProject"));
    ProjectTasks::NewBoardFile();
}

void ShowOpen()
{
    DialogController::OpenFileDialog(true, {}, false);
}

} // namespace

MenuButtons* MenuButtons::Instance()
{
    return UIRoot::Part<MenuButtons>("Menu buttons");
}

void MenuButtons::OnCreated()
{
    newProjectButton->OnClick = NewProjectButtonClicked;
    openButton->OnClick = OpenButtonClicked;
    saveButton->OnClick = SaveButtonClicked;
    saveAsButton->OnClick = SaveAsButtonClicked;
    boardButton->remainActive = true;
    boardButton->OnClick = BoardsButtonClicked;
    fieldButton->OnClick = FieldButtonClicked;
    view3DButton->OnClick = View3DButtonClicked;
    exportButton->OnClick = ExportButtonClicked;
    lumoraButton->OnClick = LumoraButtonClicked;
    settingsButton->OnClick = SettingsButtonClicked;
    helpButton->OnClick = HelpButtonClicked;
    videoAnalysisButton->OnClick = VideoAnalysisButtonClicked;
}

void MenuButtons::NewProjectButtonClicked()
{
    if (!Takeover::IsEdited())
        return StartNewProject();
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::cancel, QuendaText::Confirmation::SAVE_CHANGES_NEW_PROJECT_TEXT(), NewProjectCallback);
}

void MenuButtons::NewProjectCallback(DialogResult result)
{
    if (result == Result::no)
        StartNewProject();
    else if (result == Result::yes)
        SaveAsButtonClicked();
}

void MenuButtons::OpenButtonClicked()
{
    if (!Takeover::IsEdited())
        return ShowOpen();
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::cancel, QuendaText::Confirmation::SAVE_CHANGES_NEW_PROJECT_TEXT(), OpenProjectCallback);
}

void MenuButtons::OpenProjectCallback(DialogResult result)
{
    if (result == Result::no)
        ShowOpen();
    else if (result == Result::yes)
        Takeover::SaveAndThen(ShowOpen);
}

void MenuButtons::SaveButtonClicked()
{
    if (Takeover::HasFileOfItsOwn())
        ProjectTasks::SaveBoardFile([](bool success) {
            if (success)
                Q_EMIT Instance()->saved();
        });
    else
        SaveAsButtonClicked();
}

void MenuButtons::SaveAsButtonClicked()
{
    DialogController::OpenFileDialog(false, {}, false);
}

void MenuButtons::BoardsButtonClicked()
{
    PopUpController::OpenBoardsPopUp([] { Instance()->boardButton->DeactivateButton(); });
}

void MenuButtons::FieldButtonClicked()
{
    ToolbarController::CloseToolbars();
    DialogController::OpenFieldDialog();
}

void MenuButtons::View3DButtonClicked()
{
    MainButtons::Instance()->Open3D();
}

void MenuButtons::ExportButtonClicked()
{
    DialogController::OpenExportDialog();
}

bool MenuButtons::HasRepositories()
{
    return RepositoryManager::IsAvailable();
}

void MenuButtons::LumoraButtonClicked()
{
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
}

void MenuButtons::SettingsButtonClicked()
{
    DialogController::OpenVDSettingsDialog();
}

void MenuButtons::HelpButtonClicked()
{
    DialogController::OpenHelpDialog();
}

bool MenuButtons::HasVideoAnalysis()
{
    return VideoAnalysis::IsThere();
}

void MenuButtons::VideoAnalysisButtonClicked()
{
    if (Takeover::HasFileOfItsOwn())
        VideoAnalysis::RunVideoAnalysis();
    else
        Takeover::SaveAndThen(VideoAnalysis::RunVideoAnalysis); // it keeps its work beside the project
}

void MenuButtons::AskToQuit()
{
    if (DialogController::Get<QuitDialog>()->IsShown())
        return;
    if (HasUnsavedChanges())
        DialogController::Open<QuitDialog>(ConfirmationDialog::cancel,
                                           QuendaText::Confirmation::SAVE_CHANGES_QUIT_TEXT(), ExitSaveConfirmation);
    else
        DialogController::Open<QuitDialog>(ConfirmationDialog::yesNo, QuendaText::Confirmation::QUIT_TEXT(),
                                           [](DialogResult result) {
                                               if (result != Result::yes)
                                                   return;
                                               UserSettings::SaveSettingsToFile();
                                               Quit();
                                           });
}

void MenuButtons::CloseWindow()
{
    if (!ProgramRun::initFinished || (!HasUnsavedChanges() && !IsAtWork()))
        return Quit();
    if (auto* files = DialogController::Get<SystemFileDialog>(); files->IsOnTop())
        files->CancelButtonClicked(); // the system's own would lie over the question
    StandaloneUtils::BringToFront();  // a minimised one can be closed too
    AskToQuit();
}

void MenuButtons::ExitSaveConfirmation(DialogResult result)
{
    UserSettings::SaveSettingsToFile();
    if (result == Result::no)
        Quit();
    if (result != Result::yes)
        return;
    const bool hadOwnChanges = DialogController::HasOwnChanges();
    DialogController::ApplyOwnChanges(); // which closes all questions, and may have one itself
    if (hadOwnChanges && DialogController::OpenQuestion()) {
        ProgramRun::Instance->StartTask(SaveOnceAnswered());
        return;
    }
    if (!Takeover::HasFileOfItsOwn())
        CallOffQuestion();
    SaveButtonClicked();
}

void MenuButtons::Quit()
{
    MainLoop::Quit();
}
