#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Picture.h"
#include "project/ProjectFixture.h"
#include "scene2d/tokens/TokenRenderer.h"
#include "shell/ProgramRun.h"
#include "shell/Sports.h"
#include "support/Photo.h"
#include "teams/roster/RosterRecordDialog.h"
#include "teams/roster/SubstitutionDialog.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

using LINEUP = PlayerModel::LineupEnum;
using SORTING = TeamModel::SORTING;

class RosterTests : public ProjectFixture
{
protected:
    RosterTests()
    {
        ProgramRun::Instance = SceneObject::Create("Main")->Add<Component>();
        home->m_LastModified = 0;
        OpenProject::SetEdited(false);
        DialogController::OpenRosterConfigDialog(true);
    }

    static RosterScrollItem& Row(int index) { return *dialog()->playerList->At(index); }
    static RosterConfigDialog* dialog() { return DialogController::Get<RosterConfigDialog>(); }
    static QStringList Listed()
    {
        QStringList names;
        for (const RosterScrollItem* row : dialog()->playerList->Rows())
            names << row->property("name").toString();
        return names;
    }
    /// Leaves this many rows, and gives them names and numbers.
    static void Keep(const std::vector<std::pair<QString, QString>>& players)
    {
        while (dialog()->playerList->Count() > int(players.size()))
            dialog()->RemovePlayerButtonClicked(0);
        for (int i = 0; i < int(players.size()); ++i) {
            Row(i).setProperty("name", players[i].first);
            Row(i).setProperty("number", players[i].second);
            SetLineup(i, LINEUP::STARTER);
        }
    }
    static void SetLineup(int row, LINEUP lineup)
    {
        Row(row).property("starterToggle").value<NStateToggle*>()->SetState(static_cast<int>(lineup));
    }
    void Reopen()
    {
        DialogController::OkButtonClicked();
        DialogController::OpenRosterConfigDialog(true);
    }

    const std::shared_ptr<TeamModel> home = OpenProject::m_CurrentTeam1Model;
};

TEST_F(RosterTests, ReachTheProjectWithOkOnly)
{
    const std::shared_ptr<PlayerModel> first = home->GetSortedPlayerModelList().front();
    const QString before = first->m_Name();
    const size_t count = home->m_PlayerModelList.size();
    const auto change = [] {
        Row(0).setProperty("name", "Silva");
        Row(0).setProperty("number", "7a");
        Row(0).SetBibColor(Color::Black());
        dialog()->RemovePlayerButtonClicked(1);
        dialog()->RemovePlayerButtonClicked(1);
        dialog()->AddPlayerButtonClicked();
    };
    change();
    DialogController::EscapePressed();
    DialogController::Get<ConfirmationDialog>()->NoButtonClicked(); // does not keep it
    DialogController::OpenRosterConfigDialog(true);
    Reopen(); // what was cancelled does not come later either
    EXPECT_EQ(first->m_Name(), before);
    EXPECT_EQ(home->m_PlayerModelList.size(), count);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "nothing was changed";
    EXPECT_EQ(home->m_LastModified, 0);

    change();
    Reopen();
    EXPECT_EQ(first->m_Name(), "Silva");
    EXPECT_EQ(first->m_Number, "7a");
    EXPECT_EQ(first->bib, Color::Black());
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_GT(home->m_LastModified, 0);
    const PlayerModel& added = *home->m_PlayerModelList.back();
    EXPECT_EQ(added.m_Number, QString::number(count - 1)) << "after the number of rows";
    EXPECT_EQ(added.m_Lineup, LINEUP::NONE);
    EXPECT_EQ(added.m_TeamModel.lock(), home);
    for (int i = 0; i < int(OpenProject::m_BoardViewList.size()); ++i) {
        const auto& views = Board(i)->m_TeamView1.m_PlayerViewList;
        ASSERT_EQ(views.size(), count - 1) << "board " << i;
        for (size_t place = 0; place < views.size(); ++place)
            EXPECT_EQ(views[place]->Player(), home->m_PlayerModelList[place]);
    }
}

/// Which outlives a crash.
TEST_F(RosterTests, AreInTheCopyMeanwhileWithWhoeverIsBeingAdded)
{
    const auto players = home->m_PlayerModelList;
    const QString order = home->m_TeamSortString;
    dialog()->AddPlayerButtonClicked();
    Row(dialog()->AddPlayerButtonClicked()).setProperty("name", "Silva");
    DialogController::LendOwnChanges([&] {
        EXPECT_EQ(home->m_PlayerModelList.size(), players.size() + 2);
        EXPECT_EQ(home->GetSortedPlayerModelList().back()->m_Name(), "Silva");
    });
    EXPECT_EQ(home->m_PlayerModelList, players);
    EXPECT_EQ(home->m_TeamSortString, order);
}

TEST_F(RosterTests, WhoStandsOnABoardLeavesItOnlyIfThatIsMeant)
{
    const std::shared_ptr<PlayerModel> placed = Row(0).Player();
    const std::shared_ptr<PlayerModel> other = Row(1).Player();
    const std::shared_ptr<PlayerModel> scorer = Row(2).Player(); // who has come off since
    Current().m_TeamView1.GetPlayerViewFromPlayerModel(scorer.get())->badges.goalCount = 2;
    BoardManager::SelectAnimationBoard(1);
    Current().m_TeamView1.GetPlayerViewFromPlayerModel(placed.get())->SetNormPosition({0.3f, 0.3f}, true);
    BoardManager::SelectBoard(1);
    for (const bool isMeant : {false, true}) {
        DialogController::OpenRosterConfigDialog(true);
        while (std::ranges::any_of(std::array{placed, other, scorer},
                                   [](const auto& player) { return Listed().contains(player->m_Name()); }))
            dialog()->RemovePlayerButtonClicked(0);
        Row(0).setProperty("age", isMeant ? "20" : "19");
        const std::shared_ptr<PlayerModel> next = Row(0).Player();
        DialogController::OkButtonClicked();
        EXPECT_EQ(next->m_Age, isMeant ? "20" : "19") << "whatever the answer";
        EXPECT_FALSE(std::ranges::count(home->m_PlayerModelList, other));
        auto* question = DialogController::Get<ConfirmationDialog>();
        ASSERT_TRUE(question->IsShown());
        for (const auto& player : {placed, scorer})
            EXPECT_TRUE(question->property("dialogText").toString().contains(player->m_Name()));
        isMeant ? question->YesButtonClicked() : question->NoButtonClicked();
        for (const auto& player : {placed, scorer})
            EXPECT_EQ(std::ranges::count(home->m_PlayerModelList, player), !isMeant);
        EXPECT_FALSE(DialogController::IsDialogOpen());
    }
}

TEST_F(RosterTests, HaveRoomForFortyAndNeverBecomeEmpty)
{
    while (dialog()->playerList->Count() < TeamModel::TEAM_MAX_SIZE) {
        const int added = dialog()->AddPlayerButtonClicked();
        EXPECT_EQ(added, dialog()->playerList->Count() - 1);
    }
    EXPECT_EQ(dialog()->AddPlayerButtonClicked(), -1);
    dialog()->RemovePlayerButtonClicked(3);
    EXPECT_EQ(dialog()->AddPlayerButtonClicked(), TeamModel::TEAM_MAX_SIZE - 1);
    for (int i = 0; i < TeamModel::TEAM_MAX_SIZE; ++i)
        dialog()->RemovePlayerButtonClicked(0);
    EXPECT_EQ(dialog()->playerList->Count(), 1);
}

TEST_F(RosterTests, AreSortedAsTheyAreTyped)
{
    Keep({{"D", "7"}, {"b", "10"}, {"C", ""}, {"A", "x"}});
    dialog()->SortNumberClicked();
    EXPECT_EQ(Listed(), QStringList({"D", "b", "C", "A"}));
    dialog()->SortNumberClicked();
    EXPECT_EQ(Listed(), QStringList({"b", "D", "C", "A"}));
    dialog()->SortNameClicked();
    EXPECT_EQ(Listed(), QStringList({"A", "b", "C", "D"}));
    SetLineup(0, LINEUP::SUBS);
    dialog()->SortNameClicked();
    EXPECT_EQ(Listed(), QStringList({"D", "C", "b", "A"})) << "starters first in both directions";
    Reopen();
    EXPECT_EQ(home->m_TeamSorting, SORTING::name_reverse);
    EXPECT_EQ(Listed(), QStringList({"D", "C", "b", "A"}));
}

TEST_F(RosterTests, KeepTheBytesOfPhotosThatStay)
{
    QImage image(300, 400, QImage::Format_RGB32);
    image.fill(Qt::darkRed);
    const QByteArray photo = Photo(image);
    const std::shared_ptr<PlayerModel> player = home->GetSortedPlayerModelList().front();
    player->m_PlayerImageBin = photo; // as a file has just been read: not decoded yet
    DialogController::CancelButtonClicked();
    DialogController::OpenRosterConfigDialog(true);

    dialog()->SwitchToAdvancedModeButtonClicked();
    EXPECT_EQ(Row(0).property("photo").value<QImage>().size(), image.size());
    Row(0).setProperty("age", "abc");
    DialogController::CancelButtonClicked();
    EXPECT_TRUE(dialog()->IsShown()) << "the list is back";
    Reopen();
    EXPECT_EQ(player->m_Age, "abc");
    EXPECT_EQ(player->GetPhotoBytes(), photo);

    for (const auto format : {Picture::Format::RGB24, Picture::Format::RGBA32}) {
        Row(0).SetPhoto(std::make_shared<Picture>(20, 30, format));
        Reopen();
        const bool isPng = player->GetPhotoBytes().startsWith("\x89PNG");
        EXPECT_EQ(isPng, format == Picture::Format::RGBA32);
    }

    Row(0).RemovePhoto();
    EXPECT_TRUE(Row(0).property("photo").value<QImage>().isNull());
    Reopen();
    EXPECT_FALSE(player->m_Photo);
    EXPECT_TRUE(player->GetPhotoBytes().isEmpty());
}

TEST_F(RosterTests, ChangePlacesOnTheBoardAtOnce)
{
    const auto& players = home->m_PlayerModelList;
    const std::vector<std::shared_ptr<PlayerModel>> two{players[2], players[5]};
    const auto viewOf = [](const BoardView& board, const auto& player) {
        return board.m_TeamView1.GetPlayerViewFromPlayerModel(player.get());
    };
    viewOf(Current(), two[0])->DropPlayerInField(true, 1, 2, true);
    const std::shared_ptr<PlayerView> place = viewOf(Current(), two[0]);

    dialog()->OnSubstitutePlayerClicked();
    auto* question = DialogController::Get<SubstitutionDialog>();
    auto* list = question->property("players").value<PlayerSelectionScroll*>();
    for (const int row : {2, 5, 6})
        list->OnItemClicked(row);
    EXPECT_EQ(list->GetSelectedPlayers(), two) << "a third is not taken";
    DialogController::OkButtonClicked();
    DialogController::CancelButtonClicked(); // the list; the two stay where they are now
    EXPECT_EQ(place->Player(), two[1]);
    EXPECT_TRUE(place->m_InField);
    EXPECT_FALSE(viewOf(Current(), two[0])->m_InField);
    EXPECT_TRUE(GameObjectManager::IsGameObjectVisible(GameObjectManager::GetGameObjectFromPlayerModel(two[1].get())));
    EXPECT_FALSE(GameObjectManager::IsGameObjectVisible(GameObjectManager::GetGameObjectFromPlayerModel(two[0].get())));
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(EditingMode::m_BoardManagerState, EditingMode::BOARDMANAGER_STATE::MOVE_MODE);
}

TEST_F(RosterTests, ACoachIsDressedAsOneAtOnce)
{
    UserSettings::useDifferentAppearenceForGoalkeeper = false;
    const std::shared_ptr<PlayerView> player =
        Current().m_TeamView1.GetPlayerViewFromPlayerModel(Row(3).Player().get());
    const auto look = [&player] {
        return player->m_AssociatedGameObject->FindBelow<TokenRenderer>(true)->Look().color1;
    };
    EXPECT_NE(look(), Color::Black());
    Row(3).setProperty("position", SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport));
    DialogController::OkButtonClicked();
    EXPECT_EQ(look(), Color::Black());
    UserSettings::useDifferentAppearenceForGoalkeeper = true;
}

TEST_F(RosterTests, SubstitutionsStayAtTheKeyFrameOnShow)
{
    DialogController::CancelButtonClicked();
    BoardManager::SelectAnimationBoard(0);
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    board->AddNewFrame();
    board->SelectFrame(1);
    SubstitutionDialog::Substitute({home->m_PlayerModelList[0], home->m_PlayerModelList[1]}, true, true);
    EXPECT_EQ(OpenProject::GetCurrentBoardAsAnimated(), board);
    EXPECT_EQ(board->m_CurrentFrame, 1);
}

TEST_F(RosterTests, GiveADocumentAllWhoAreInTheList)
{
    Keep({{"Ana", "1"}, {"Bea", "2"}, {"Eva", "3"}});
    Row(0).setProperty("position", 3);
    Row(1).setProperty("position", -1);
    Row(2).setProperty("position", 0);
    const auto names = [](int single) {
        QStringList found;
        for (const auto& player : dialog()->CreateModifiedTeamModel(single)->GetSortedPlayerModelList())
            found << player->m_Name();
        return found;
    };
    EXPECT_EQ(names(-1), QStringList({"Eva", "Ana", "Bea"}));
    EXPECT_EQ(names(1), QStringList("Bea"));
    EXPECT_NE(home->m_PlayerModelList.front()->m_Name(), "Ana") << "a team of its own";
}

} // namespace
