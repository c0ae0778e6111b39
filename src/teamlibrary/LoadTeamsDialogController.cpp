/*
 * Runs the dialog for the library of stored teams. StartDialog keeps the side, the callback and
 * the project's team; after that the buttons act on the selected row. Loading, deleting and saving
 * run as tasks: they open an Activity, let a frame pass, do the work and close the Activity before
 * they report. Changes to the library rebuild the rows, which also sets the selection anew.
 * Loading and cancelling both tell the callback and then end in EndDialog, which lets go of the
 * rows and the project's team.
 */
#include "teamlibrary/LoadTeamsDialogController.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/OpenProject.h"
#include "mainscreen/UIMaster.h"
#include "project/BoardThumbnails.h"
#include "project/ProjectTasks.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoringTeams.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/MultiSelectionDialog.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QDate>

namespace {

using Library = StoredTeamsManager;

using DialogController::Say;

// An empty path stops here, so the callbacks passed in can count on having a path.
void AskForFile(bool isOpen, const QString& title, const QString& filter, const QString& name,
                SystemFileDialog::Callback callback)
{
    SystemFileDialog::Ask(FileManagerSettings::PathType::Export,
                          {isOpen, title, filter, Storage::DocumentsFolder(), name},
                          [callback = std::move(callback)](const QString& path) {
                              if (!path.isEmpty())
                                  callback(path);
                          });
}

QString TeamsFilter(const char* endings)
{
    return QuendaText::TEAMS_LABEL() + QStringLiteral(" | ") + endings;
}

// Path and teams are taken by value: the coroutine keeps its own copies while it waits, when the
// caller's are already gone.
Task Export(QString path, Library::Teams teams)
{
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportStoredTeams"));
    bool isWritten = false;
    {
        // The inner block ends the activity before the result is said. Waiting a frame gives the
        // activity a chance to be seen before the writing holds up the thread.
        const Activity activity(QuendaText::Activities::EXPORTING());
        co_await Wait::NextFrame();
        // The table format takes one team only. One team to "a.CSV" becomes a table; two teams to
        // the same name go through SaveFileTeam.
        const bool isTable = teams.size() == 1 && path.endsWith(QLatin1String("csv"), Qt::CaseInsensitive);
        isWritten = isTable ? Library::SaveFileTeamCSV(path, *teams.front()) : Library::SaveFileTeam(path, teams);
    }
    Say(isWritten ? QuendaText::Export::TEAM_SUCCESS_TEXT() : QuendaText::Export::TEAM_FAILED_TEXT());
}

} // namespace

void LoadTeamsDialogController::OnCreated()
{
    Keep(StoringTeams::Stored.Subscribe([this](const std::shared_ptr<TeamModel>& team) {
        // Teams can also be stored while this dialog is closed. EndDialog has then reset
        // currentTeamModel, and the line below would follow a null pointer.
        if (!IsShown())
            return;
        ProjectTeam()->ComesFrom(*currentTeamModel); // a copy is saved from here
        BuildTeamsScroll(team.get());
    }));
}

void LoadTeamsDialogController::StartDialog(bool isHome, LoadedTeamCallback callback,
                                            std::shared_ptr<TeamModel> teamModel)
{
    isHomeTeam = isHome;
    loadedTeamCallback = std::move(callback);
    currentTeamModel = std::move(teamModel);
    // Shows what the library holds right now; if that is out of date, ReadLibrary fills the rows
    // again when it is done.
    BuildTeamsScroll();
    if (!Library::IsUpToDate())
        ProjectTasks::StartProjectTask(ReadLibrary());
}

Task LoadTeamsDialogController::ReadLibrary()
{
    bool isRead = false;
    {
        const Activity activity(QuendaText::Activities::LOADING());
        co_await Wait::NextFrame();
        // Without a saved library there is nothing to read, so one is written instead.
        isRead = Library::IsSaved() ? Library::LoadStoredTeamsFile() : Library::SaveFile();
        BuildTeamsScroll();
    }
    // Three outcomes: the file was read or written, there is still no file, or there is a file
    // that could not be read. The first two are told apart by SayHowSaved; the last has its own
    // message.
    if (isRead || !Library::IsSaved())
        StoringTeams::SayHowSaved(Library::IsSaved());
    else
        Say(QuendaManager::GetOwnText(QStringLiteral("teamsUnreadableYet")));
}

void LoadTeamsDialogController::BuildTeamsScroll(const TeamModel* selected)
{
    // The rows have to be set first, as the place of the selected team is looked up in them. A
    // negative m_SelectedRow stands for no selection.
    m_Rows.Set(Library::TeamListForNames());
    m_SelectedRow = m_Rows.PlaceOf(selected);
    Q_EMIT Changed();
}

// Tells the user itself when nothing is selected, so callers just return on null.
std::shared_ptr<TeamModel> LoadTeamsDialogController::SelectedTeam() const
{
    if (m_SelectedRow >= 0)
        return m_Rows.All()[m_SelectedRow];
    Say(QuendaText::Confirmation::NO_ITEM_SELECTED_TEXT());
    return nullptr;
}

void LoadTeamsDialogController::TeamSelected(int row)
{
    m_SelectedRow = row;
    Q_EMIT Changed();
}

// ---- Closing

void LoadTeamsDialogController::OkButtonClicked()
{
    const std::shared_ptr<TeamModel> team = SelectedTeam();
    if (!team)
        return;
    // Holds the team itself and not its row, so the answer applies to the team that was asked
    // about even if the selection changes meanwhile.
    const auto load = [this, team](bool yes) {
        if (yes)
            ProjectTasks::StartProjectTask(LoadTeam(team));
    };
    // What would be lost from the project's team by loading the other. The user is asked only if
    // there is something to lose.
    const QStringList lost = Library::KnownOnlyIn(*ProjectTeam(), *team);
    if (lost.isEmpty())
        return load(true);
    DialogController::Ask(QuendaManager::GetOwnText(QStringLiteral("loadedTeamReplaces"))
                              .arg(lost.join(QuendaManager::GetOwnText(QStringLiteral("listSeparator")))),
                          load);
}

std::shared_ptr<TeamModel> LoadTeamsDialogController::ProjectTeam() const
{
    return isHomeTeam ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
}

Task LoadTeamsDialogController::LoadTeam(std::shared_ptr<TeamModel> team)
{
    {
        const Activity activity(QuendaText::Activities::WAIT());
        co_await Wait::NextFrame();
        // The animation stops before the team under it is replaced. Thumbnails and interface come
        // after, so that they are made from the new team.
        AnimatedBoardManager::Stop();
        Library::ApplyTeamModelToCurrentTeamModel(ProjectTeam(), team, isHomeTeam);
        BoardThumbnails::RenewThumbnails();
        UIMaster::Reinitialize();
    }
    // The callback is optional. It runs before EndDialog, while the dialog still holds its state.
    if (loadedTeamCallback)
        loadedTeamCallback(true);
    EndDialog();
}

void LoadTeamsDialogController::CancelButtonClicked()
{
    if (loadedTeamCallback)
        loadedTeamCallback(false);
    EndDialog();
}

void LoadTeamsDialogController::EndDialog()
{
    m_Rows.Set({});
    currentTeamModel.reset();
    DialogController::Close<LoadTeamsDialogController>();
}

// ---- Changes to the library

void LoadTeamsDialogController::ToggleFavorite(bool isHome)
{
    const std::shared_ptr<TeamModel> team = SelectedTeam();
    if (!team)
        return;
    // A second press takes the mark away by passing null. The parameter isHome says which of the
    // two marks is meant, whatever side isHomeTeam says the dialog loads for.
    Library::SetDefaultTeam(Library::IsDefaultTeam(*team, isHome) ? nullptr : team, isHome);
    // The selection is found again by name, not by the object held above. The rows show the new
    // mark at once, and saving follows in a task.
    BuildTeamsScroll(Library::GetTeamModel(Library::NameOf(*team)).get());
    ProjectTasks::StartProjectTask(SaveFavorites());
}

Task LoadTeamsDialogController::SaveFavorites()
{
    bool isSaved = false;
    {
        const Activity activity(QuendaText::Activities::SAVING());
        co_await Wait::NextFrame();
        isSaved = Library::SaveFile();
    }
    StoringTeams::SayHowSaved(isSaved);
}

void LoadTeamsDialogController::DeleteButtonClicked()
{
    const std::shared_ptr<TeamModel> team = SelectedTeam();
    if (!team)
        return;
    DialogController::Ask(QuendaText::Confirmation::DELETE_SELECTED_ITEM_TEXT(), [this, team](bool yes) {
        if (yes)
            ProjectTasks::StartProjectTask(DeleteTeam(team));
    });
}

Task LoadTeamsDialogController::DeleteTeam(std::shared_ptr<TeamModel> team)
{
    bool isSaved = false;
    {
        const Activity activity(QuendaText::Activities::SAVING());
        co_await Wait::NextFrame();
        // Removed before saving, so that the file is written without the team. The rows are then
        // rebuilt with no team to select.
        Library::RemoveTeamModel(team);
        isSaved = Library::SaveFile();
        BuildTeamsScroll();
    }
    StoringTeams::SayHowSaved(isSaved);
}

void LoadTeamsDialogController::SaveButtonClicked()
{
    // The selected row only lends its name as a suggestion; what gets stored is the project's
    // team. With "Reds" selected, the dialog proposes to store the current team as "Reds".
    const TeamModel& named = m_SelectedRow >= 0 ? *m_Rows.All()[m_SelectedRow] : *currentTeamModel;
    StoringTeams::AskName(currentTeamModel, StoringTeams::Source::PROJECT, Library::NameOf(named));
}

// ---- Files

void LoadTeamsDialogController::ImportButtonClicked()
{
    // currentTeamModel is read when a file has been chosen, not when the button is pressed.
    AskForFile(true, QuendaText::IMPORT_LABEL(), TeamsFilter("*.teams;*.csv"), QString(),
               [this](const QString& path) { StoringTeams::Import(path, currentTeamModel); });
}

void LoadTeamsDialogController::ExportSingleButtonClicked()
{
    const std::shared_ptr<TeamModel> team = SelectedTeam();
    if (!team)
        return;
    const QString name = FileManagerSettings::ReplaceInvalidFileNameChars(Library::NameOf(*team), QString());
    // The filter is a row of label and pattern pairs split by bars. Choosing a name that ends in
    // csv makes Export write the table format, as just one team is passed.
    const QString filter = TeamsFilter("*.teams | ") + QuendaManager::GetOwnText(QStringLiteral("playersTable")) +
                           QStringLiteral(" | *.csv");
    AskForFile(false, QuendaText::EXPORT_LABEL(), filter, name,
               [team](const QString& path) { ProjectTasks::StartProjectTask(Export(path, {team})); });
}

void LoadTeamsDialogController::ExportAllButtonClicked()
{
    MultiSelectionDialog::Question question;
    question.title = question.okLabel = QuendaText::EXPORT_LABEL();
    question.itemsLabel = QuendaText::TEAMS_LABEL();
    for (int row = 0; row < Count(); ++row) {
        TeamModel& team = *m_Rows.All()[row];
        // With no selection all teams start ticked, otherwise only the selected one: with row 2
        // selected out of five, just the third.
        const bool isTicked = m_SelectedRow < 0 || m_SelectedRow == row;
        question.items.push_back({Library::NameOf(team), QString(), isTicked, team.GetTeamLogoSprite().ToImage()});
    }
    // The answer comes back as row numbers, so the list they refer to is kept with the callback.
    // Rows rebuilt while the question is open cannot make them point to other teams.
    DialogController::OpenMultiSelectionDialog(question, [all = m_Rows.All()](const std::vector<int>& selected) {
        Library::Teams teams;
        for (const int row : selected)
            teams.push_back(all[row]);
        const QString name = "Teams_" + QDate::currentDate().toString(QStringLiteral("yyyy-MM-dd"));
        AskForFile(false, QuendaText::EXPORT_LABEL(), TeamsFilter("*.teams"), name,
                   [teams](const QString& path) { ProjectTasks::StartProjectTask(Export(path, teams)); });
    });
}

Json LoadTeamsDialogController::State()
{
    // Built from the library and not from m_Rows, so it does not depend on the dialog being
    // filled. A library that is not loaded gives an empty array.
    Json teams = Json::array();
    if (Library::IsLoaded())
        for (const auto& team : Library::TeamList())
            teams.push_back({{"name", Library::NameOf(*team).toStdString()},
                             {"players", team->m_PlayerModelList.size()},
                             {"home", Library::IsDefaultTeam(*team, true)},
                             {"opponent", Library::IsDefaultTeam(*team, false)}});
    return teams;
}
