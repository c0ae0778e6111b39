/*
 * Carries out the choices in the help dialog: the tutorial project, a web page or a window for
 * another sport. Once a choice goes ahead, EndDialog closes the dialog and gives the 3D view its
 * navigation back. The tutorial replaces the open project, so with unsaved changes a question
 * comes first and OpenProjectCallback acts on the answer.
 */
#include "mainscreen/dialogs/HelpDialog.h"

#include "board/OpenProject.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectTasks.h"
#include "project/SportWindow.h"
#include "project/Takeover.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/UIUtils.h"
#include "view3d/Board3DManager.h"

#include <QFileInfo>

namespace {

Task OpenTutorial()
{
    if (!QFileInfo::exists(FileManagerSettings::GetTutorialProjectPath())) // deleted, or of another language
        co_await FileManagerSettings::CreateSamplesFolder();
    ProjectTasks::OpenBoardFile(FileManagerSettings::GetTutorialProjectPath(), false, -1, QString(), {});
}

void StartTutorial()
{
    // Runs on ProgramRun and not on the dialog, which is already closed while the task may still
    // wait for the samples folder.
    ProgramRun::Instance->StartTask(OpenTutorial());
}

} // namespace

void HelpDialog::TutorialButtonClicked()
{
    if (OpenProject::m_CurrentFileEdited)
        return DialogController::OpenConfirmationDialog(
            ConfirmationDialog::cancel, QuendaText::Confirmation::SAVE_CHANGES_NEW_PROJECT_TEXT(),
            [this](ConfirmationDialog::DialogResult::Value result) { OpenProjectCallback(result); });
    EndDialog();
    StartTutorial();
}

void HelpDialog::OpenProjectCallback(ConfirmationDialog::DialogResult::Value dialogResult)
{
    // With any other answer the help dialog stays open and the project stays as it is.
    if (dialogResult != ConfirmationDialog::DialogResult::yes && dialogResult != ConfirmationDialog::DialogResult::no)
        return;
    EndDialog();
    // StartTutorial is handed over here instead of being called, because saving has to come first.
    if (dialogResult == ConfirmationDialog::DialogResult::yes)
        Takeover::SaveAndThen(StartTutorial);
    else
        StartTutorial();
}

QString HelpDialog::Webinars()
{
    return Deployment::Text("/links/webinars");
}

void HelpDialog::VideosButtonClicked()
{
    Show(QuendaText::Additional::LINK_VIDEO_TUTORIALS());
}

void HelpDialog::ContactButtonClicked()
{
    Show(QuendaText::Additional::CONTACT_LINK());
}

QStringList HelpDialog::OtherSports()
{
    QStringList sports = Sports::OptionNames();
    sports.removeOne(Sport());
    return sports;
}

void HelpDialog::SportClicked(const QString& sport)
{
    EndDialog();
    // A name that matches no sport falls back to the current one.
    SportWindow::Open(Sports::SportFromName(sport).value_or(Sports::m_CurrentSport));
}

void HelpDialog::Show(const QString& page)
{
    UIUtils::ShowWebPage(page);
    EndDialog();
}

void HelpDialog::EndDialog()
{
    DialogController::Close<HelpDialog>();
    if (!MainButtons::is2DView)
        Board3DManager::Set3dNavigationEnabled(true);
}
