#include "teamlibrary/StoringTeams.h"

#include "board/OpenProject.h"
#include "board/PlayerKind.h"
#include "board/TeamModel.h"
#include "board/TeamModelSort.h"
#include "board/WhoIsWho.h"
#include "engine/Picture.h"
#include "project/ProjectTasks.h"
#include "shell/EpochTime.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/MultiSelectionDialog.h"
#include "ui/dialogs/TextInputDialog.h"

#include <algorithm>

namespace {

using Library = StoredTeamsManager;
using Team = std::shared_ptr<TeamModel>;
using Teams = Library::Teams;
using StoringTeams::Source;

using DialogController::Ask;
using DialogController::Say;

/// In the place of the team that has this name, if any. The project's team remembers it.
Team Put(const Team& team, Source source, const QString& name)
{
    const Team old = Library::GetTeamModel(name);
    if (source != Source::TEAM_FILE) {
        const Team stored = old ? Library::CopyNewTeamModelAndOverwriteOld(*team, old, source == Source::TABLE)
                                : Library::AddCopyOfTeamModel(*team, name);
        team->ComesFrom(*stored);
        if (source == Source::PROJECT)
            OpenProject::SetEdited(true);
        return stored;
    }
    team->m_TeamStoredName = name;
    Library::CountAsSaved(*team);
    Library::AddTeamsToStoredTeamsFile({team}, true);
    return team;
}

/// Writes the library once a step has changed it.
Task Save(std::function<Team()> change, QString success)
{
    Team stored;
    bool isSaved = false;
    {
        const Activity activity(QuendaText::Activities::SAVING());
        co_await Wait::NextFrame();
        stored = change();
        Library::SortTeamsAlphabetically();
        isSaved = Library::SaveFile();
    }
    StoringTeams::Stored(stored);
    StoringTeams::SayHowSaved(isSaved, success);
}

/// The project's team knows when it was saved. One that was saved at any other time, even before, may hold what is
/// noted nowhere else.
bool IsAnotherVersion(const TeamModel& saved, const TeamModel& team)
{
    return team.savedDate && saved.savedDate && team.m_TeamStoredName == Library::NameOf(saved) &&
           saved.savedDate != team.savedDate;
}

void Add(const Teams& teams, bool overwrite)
{
    const auto change = [teams, overwrite] {
        for (const Team& team : teams)
            Library::CountAsSaved(*team);
        Library::AddTeamsToStoredTeamsFile(teams, overwrite);
        return teams.front();
    };
    ProjectTasks::StartProjectTask(Save(change, QuendaText::Import::TEAM_SUCCESS_TEXT()));
}

void AddOrAsk(const Teams& teams)
{
    QStringList taken;
    for (const Team& team : teams)
        if (const QString name = Library::NameOf(*team); Library::GetTeamModel(name))
            taken.append(name);
    if (taken.isEmpty())
        return Add(teams, true);
    Ask(QuendaManager::GetOwnText(QStringLiteral("replaceTeams"))
            .arg(taken.join(QuendaManager::GetOwnText(QStringLiteral("listSeparator")))),
        [teams, areAllTaken = size_t(taken.size()) == teams.size()](bool yes) {
            if (yes || !areAllTaken)
                Add(teams, yes);
        });
}

void Choose(const Teams& teams)
{
    MultiSelectionDialog::Question question;
    question.title = question.okLabel = QuendaText::IMPORT_LABEL();
    question.itemsLabel = QuendaText::TEAMS_LABEL();
    for (const Team& team : teams)
        question.items.push_back({Library::NameOf(*team), QString(), true, team->GetTeamLogoSprite().ToImage()});
    DialogController::OpenMultiSelectionDialog(question, [teams](const std::vector<int>& selected) {
        Teams chosen;
        for (const int index : selected)
            chosen.push_back(teams[index]);
        AddOrAsk(chosen);
    });
}

/// Those whom the table would take from the saved team, or on whom it empties notes.
QStringList LeftOutOf(const TeamModel& table, const TeamModel& saved)
{
    const WhoIsWho people(saved.m_PlayerModelList, table.m_PlayerModelList, true);
    QStringList names;
    for (const auto& player : saved.m_PlayerModelList) {
        const auto now = people.Now(*player);
        const auto isEmptied = [&](auto note) { return !(*player.*note).isEmpty() && (*now.*note).isEmpty(); };
        if (now ? std::ranges::any_of(PLAYER_NOTES, isEmptied) : !HasGivenName(*player))
            names.append(player->m_Name().trimmed());
    }
    return names;
}

/// Once the team's name is known, its players are those of the squad that has it already.
void FindOutWhoTheyAre(const Team& team, const QString& path, const TeamModel& side)
{
    const Team known = Library::LoadCSVFile(path, side, team->m_TeamName);
    if (!known)
        return;
    team->m_PlayerModelList = known->m_PlayerModelList;
    for (const auto& player : team->m_PlayerModelList)
        player->m_TeamModel = team;
    TeamModelSort::ResetOrder(*team);
}

Task ImportFile(QString path, Team side)
{
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ImportStoredTeams"));
    const bool isTable = path.endsWith(QLatin1String(".csv"), Qt::CaseInsensitive);
    Teams teams;
    {
        const Activity activity(QuendaText::Activities::IMPORTING_TEAMS());
        co_await Wait::NextFrame();
        if (isTable)
            teams = {Library::LoadCSVFile(path, *side)};
        else if (auto content = TeamsFile::Read(path))
            teams = std::move(content->teams);
    }
    if (isTable && teams.front())
        StoringTeams::AskName(teams.front(), Source::TABLE, teams.front()->m_TeamName,
                              [=, team = teams.front()] { FindOutWhoTheyAre(team, path, *side); });
    else if (isTable)
        Say(QuendaManager::GetOwnText(QStringLiteral("playersNotRead")));
    else if (teams.empty())
        Say(QuendaText::Import::TEAM_FAILED_TEXT());
    else if (teams.size() == 1)
        StoringTeams::Store(teams.front(), Source::TEAM_FILE, Library::NameOf(*teams.front()));
    else
        Choose(teams);
}

} // namespace

void StoringTeams::AskName(Team team, Source source, const QString& proposedName, std::function<void()> before)
{
    const auto isGood = [](const QString& name) { return !name.trimmed().isEmpty(); };
    const auto answer = [=](TextInputDialog::DialogResult result, const QString& name) {
        if (result == TextInputDialog::ok)
            Store(team, source, name.trimmed(), before);
    };
    DialogController::OpenTextInputDialog(QuendaText::TEAM_NAME_LABEL() + QStringLiteral(": "), proposedName, false,
                                          answer, isGood);
}

void StoringTeams::Store(Team team, Source source, const QString& name, std::function<void()> before)
{
    Library::LoadStoredTeamsFile();
    if (source == Source::TABLE) { // the question depends on it
        team->m_TeamName = name;
        before();
    }
    const auto store = [=] {
        if (before && source != Source::TABLE)
            before();
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("TeamStored"));
        const auto change = [=] { return Put(team, source, name); };
        ProjectTasks::StartProjectTask(Save(change, source == Source::TEAM_FILE
                                                        ? QuendaText::Import::TEAM_SUCCESS_TEXT()
                                                        : QuendaText::Confirmation::STORE_TEAM_SUCCESS_TEXT()));
    };
    const Team old = Library::GetTeamModel(name);
    if (!old)
        return store();
    const bool isOther = source == Source::PROJECT && IsAnotherVersion(*old, *team);
    QString question = isOther ? QuendaManager::GetOwnText(QStringLiteral("replaceChangedTeam"))
                                     .arg(Library::NameOf(*old),
                                          QuendaExtensionMethods::TimeText(
                                              EpochTime::GetDateTimeFromEpochSeconds(old->savedDate.value_or(0))))
                               : QuendaText::Confirmation::OVERWRITE_TEAM_TEXT().arg(Library::NameOf(*old));
    if (const QStringList leftOut = source == Source::TABLE ? LeftOutOf(*team, *old) : QStringList();
        !leftOut.isEmpty())
        question.prepend(QuendaManager::GetOwnText(QStringLiteral("tableLeavesOut"))
                             .arg(leftOut.join(QuendaManager::GetOwnText(QStringLiteral("listSeparator")))) +
                         "\n\n");
    Ask(question, [=](bool yes) {
        if (yes)
            store();
        else
            AskName(team, source, name, before);
    });
}

void StoringTeams::SayHowSaved(bool isSaved, const QString& success)
{
    QStringList message(isSaved ? success : QuendaManager::GetOwnText(QStringLiteral("teamsNotSaved")));
    if (Library::WasPutAside())
        message.append(QuendaManager::GetOwnText(QStringLiteral("teamsUnreadable")));
    message.removeAll(QString());
    if (!message.isEmpty())
        Say(message.join(QStringLiteral("\n\n")));
}

void StoringTeams::Import(const QString& path, Team side)
{
    ProjectTasks::StartProjectTask(ImportFile(path, side ? side : OpenProject::m_CurrentTeam1Model));
}
