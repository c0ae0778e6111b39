#include "engine/MainLoop.h"
#include "engine/Storage.h"
#include "project/ProjectFixture.h"
#include "shell/OneRun.h"
#include "shell/ProgramRun.h"
#include "teamlibrary/Answer.h"
#include "teamlibrary/LoadTeamsDialogController.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "teamlibrary/StoringTeams.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QDir>

#include <csignal>
#include <sys/resource.h>

namespace {

using StoringTeams::Source;
using Team = std::shared_ptr<TeamModel>;

class SquadsOfProjects : public ProjectFixture
{
protected:
    SquadsOfProjects() { ProgramRun::Instance = SceneObject::Create("Main")->Add<Component>(); }

    static QString AnswerSaving(const Team& team)
    {
        StoringTeams::Store(team, Source::PROJECT, "Lions");
        const QString question = Answer();
        Answer();
        return question;
    }
    static void ImportAs(const QString& name, const QString& path)
    {
        StoringTeams::Import(path);
        auto* dialog = DialogController::Get<TextInputDialog>();
        while (!dialog->IsShown())
            MainLoop::StepFrame();
        dialog->setProperty("input", name);
        DialogController::OkButtonClicked();
    }
    /// Tells what that says.
    static QString OpenList()
    {
        DialogController::OpenLoadTeamsDialog(true, {}, OpenProject::m_CurrentTeam1Model);
        const QString message = Answer();
        DialogController::Get<LoadTeamsDialogController>()->CancelButtonClicked();
        return message;
    }
    static QString LibraryPath() { return FileManagerSettings::GetApplicationSettingsPath() + "Teams_Sport0.dat"; }
};

TEST_F(SquadsOfProjects, ReplaceALaterVersionOnlyWhereThatIsSaid)
{
    const auto saveElsewhere = [] {
        InOneRun([] {
            const Team old = StoredTeamsManager::GetTeamModel("Lions");
            StoredTeamsManager::CopyNewTeamModelAndOverwriteOld(*old, old, false);
            EXPECT_TRUE(StoredTeamsManager::SaveFile());
        });
    };
    const QString usual = "The team Lions is already saved. Replace it?";
    const Team home = OpenProject::m_CurrentTeam1Model;
    StoringTeams::Store(home, Source::PROJECT, "Lions");
    Answer(); // it was saved
    EXPECT_EQ(AnswerSaving(home), usual);
    saveElsewhere();
    EXPECT_TRUE(AnswerSaving(home).startsWith("The saved team Lions was changed on "));
    EXPECT_EQ(AnswerSaving(home), usual);
    EXPECT_EQ(AnswerSaving(OpenProject::m_CurrentTeam2Model), usual) << "it has never been the Lions";

    StoredTeamsManager::SetDefaultTeam(StoredTeamsManager::GetTeamModel("Lions"), true);
    EXPECT_TRUE(StoredTeamsManager::SaveFile());
    const Team ofNewProject = StoredTeamsManager::GetCopyOfDefaultTeam(true);
    saveElsewhere();
    EXPECT_TRUE(AnswerSaving(ofNewProject).startsWith("The saved team Lions was changed on "));
}

/// The project comes from another device, where the Lions were saved later, with other notes.
TEST_F(SquadsOfProjects, ReplaceAnEarlierVersionOnlyWhereThatIsSaid)
{
    const QString usual = "The team Lions is already saved. Replace it?";
    const Team home = OpenProject::m_CurrentTeam1Model;
    StoringTeams::Store(home, Source::PROJECT, "Lions");
    Answer();
    home->savedDate = home->savedDate.value() + 1000;
    EXPECT_TRUE(AnswerSaving(home).startsWith("The saved team Lions was changed on "));
    EXPECT_EQ(AnswerSaving(home), usual) << "it is this one now";
    StoredTeamsManager::GetTeamModel("Lions")->savedDate.reset(); // by an older program, as the next one
    EXPECT_EQ(AnswerSaving(home), usual);
    home->savedDate.reset();
    EXPECT_EQ(AnswerSaving(home), usual);
}

TEST_F(SquadsOfProjects, WhoeverSavesIsToldWhatCouldNotBeRead)
{
    Storage::Write(LibraryPath(), "half");
    EXPECT_EQ(OpenList(), QuendaManager::GetOwnText("teamsUnreadableYet"));
    EXPECT_FALSE(QFile::exists(LibraryPath() + ".unreadable"));
    StoringTeams::Store(OpenProject::m_CurrentTeam1Model, Source::PROJECT, "Lions");
    EXPECT_TRUE(Answer().contains(QuendaManager::GetOwnText("teamsUnreadable")));
    EXPECT_EQ(Storage::Read(LibraryPath() + ".unreadable"), "half");
    StoringTeams::Store(OpenProject::m_CurrentTeam2Model, Source::PROJECT, "Wolves");
    EXPECT_FALSE(Answer().contains(QuendaManager::GetOwnText("teamsUnreadable")));
}

TEST_F(SquadsOfProjects, AreSavedOnceTheDiskHasRoomAndSomeoneOpensTheirList)
{
    const auto leaveRoom = [](rlim_t bytes) {
        const rlimit room{bytes, RLIM_INFINITY};
        setrlimit(RLIMIT_FSIZE, &room);
    };
    const QString notSaved = QuendaManager::GetOwnText("teamsNotSaved");
    Storage::Write(LibraryPath(), "half");
    signal(SIGXFSZ, SIG_IGN);
    leaveRoom(100);
    StoringTeams::Store(OpenProject::m_CurrentTeam1Model, Source::PROJECT, "Lions");
    EXPECT_TRUE(Answer().startsWith(notSaved));
    EXPECT_EQ(OpenList(), notSaved);
    leaveRoom(RLIM_INFINITY);
    DialogController::OpenLoadTeamsDialog(true, {}, OpenProject::m_CurrentTeam1Model);
    while (!StoredTeamsManager::IsSaved())
        MainLoop::StepFrame();
    EXPECT_EQ(TeamsFile::Read(LibraryPath())->teams.size(), 1u);
    EXPECT_EQ(QFileInfo(LibraryPath()).dir().entryList({"*.unreadable"}, QDir::Files).size(), 1)
        << "each attempt would put another copy aside";
}

TEST_F(SquadsOfProjects, LoseNoNotesToATableUnasked)
{
    const Team home = OpenProject::m_CurrentTeam1Model;
    home->m_PlayerModelList[0]->SetName("Ann");
    home->m_PlayerModelList[0]->m_Notes = "fast";
    home->m_PlayerModelList[1]->SetName("Ben");
    home->m_PlayerModelList[1]->m_Height = "171";
    StoringTeams::Store(home, Source::PROJECT, "Lions");
    Answer();
    const QString path = Storage::Join(Storage::TemporaryFolder(), "Lions.csv");
    StoredTeamsManager::SaveFileTeamCSV(path, *home);
    Storage::Write(path, Storage::Read(path)->replace(",fast,", ",,").replace(",171,", ",,"));
    ImportAs("Lions", path);
    EXPECT_TRUE(Answer().contains("gone: Ann, Ben.")) << "and nobody else";
    Answer();
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("Lions")->m_PlayerModelList[0]->m_Notes, "");
}

/// "lions(1).csv", as it comes from the mail a second time.
TEST_F(SquadsOfProjects, KeepTheirNotesWhateverTheFileOfATableIsCalled)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "season.csv");
    for (const QByteArray table : {"Name,Number,Notes\nAnn,7,fast\n", "Name,Number\nAnn,9\nBen,8\n"}) {
        Storage::Write(path, table);
        ImportAs("Lions", path);
        while (Answer().endsWith('?'))
            ;
    }
    const auto& players = StoredTeamsManager::GetTeamModel("Lions")->m_PlayerModelList;
    ASSERT_EQ(players.size(), 2u);
    EXPECT_EQ(players[0]->m_Number, "9");
    EXPECT_EQ(players[0]->m_Notes, "fast");
}

} // namespace
