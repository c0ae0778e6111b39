#include "board/AnimatedBoardView.h"
#include "project/BoardSceneFixture.h"
#include "tools/effects/ConnectorPlayerSelectionDialog.h"
#include "tools/effects/PlayersSelectionDialog.h"

namespace {

class PlayerPickers : public BoardSceneFixture
{
protected:
    using Players = PlayerPicker::Players;

    static Players Team(bool first, std::initializer_list<int> places)
    {
        const auto& team = first ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
        Players players;
        for (const int place : places)
            players.push_back(team->m_PlayerModelList.at(place));
        return players;
    }
    void PutOnField(bool first, std::initializer_list<int> places)
    {
        for (const int place : places)
            board->TeamViewOf(first).m_PlayerViewList.at(place)->SetNormPosition({0.3f, 0.1f * float(place)}, true);
    }
};

TEST_F(PlayerPickers, MoveTickedPlayersAsABlock)
{
    const Players all = Team(true, {0, 1, 2, 3});
    const auto order = [&all](std::vector<int> ticked, void (PlayerSelectionScroll::*move)()) {
        PlayerSelectionScroll list;
        list.BuildScroll(all);
        for (const int row : ticked)
            list.OnItemClicked(row);
        (list.*move)();
        std::string letters;
        for (const auto& player : list.GetPlayers())
            letters += char('A' + (std::ranges::find(all, player) - all.begin()));
        return letters;
    };
    using List = PlayerSelectionScroll;
    EXPECT_EQ(order({1, 2}, &List::MoveSelectedItemsUp), "BCAD");
    EXPECT_EQ(order({0, 2}, &List::MoveSelectedItemsUp), "ACBD");
    EXPECT_EQ(order({1, 2}, &List::MoveSelectedItemsDown), "ADBC");
    EXPECT_EQ(order({3}, &List::MoveSelectedItemsDown), "ABCD");
    EXPECT_EQ(order({1, 3}, &List::RemoveSelectedItems), "AC");
}

TEST_F(PlayerPickers, KeepToTheLimit)
{
    PlayerSelectionScroll list;
    list.maxSelected = 2;
    list.BuildScroll(Team(true, {0, 1, 2}));
    for (const int row : {0, 1, 2})
        list.OnItemClicked(row);
    EXPECT_EQ(list.GetSelectedPlayers(), Team(true, {0, 1}));
    list.OnItemClicked(0);
    list.OnItemClicked(2);
    EXPECT_EQ(list.GetSelectedPlayers(), Team(true, {1, 2}));
    list.SelectAll(true);
    EXPECT_EQ(list.GetSelectedPlayers().size(), 3u);
}

TEST_F(PlayerPickers, ShowWhatTellsPlayersApart)
{
    using APPEARANCE = TeamModel::APPEARANCE;
    PlayerModel& player = *team1->m_PlayerModelList[3];
    player.m_Number = "77";
    const auto shown = [&](APPEARANCE appearance) {
        team1->m_Appearance = appearance;
        const TokenPreview token = PlayerSelectionScroll::TokenOf(player);
        EXPECT_TRUE(TeamModel::IsAppearanceWithNumberTexture(token.appearance));
        return token.number;
    };
    for (const APPEARANCE appearance :
         {APPEARANCE::Name_Number, APPEARANCE::None, APPEARANCE::Photo_Name, APPEARANCE::Triangle_Name,
          APPEARANCE::Shirt_X, APPEARANCE::O, APPEARANCE::Position_Name})
        EXPECT_EQ(shown(appearance), "77") << int(appearance);
    EXPECT_EQ(shown(APPEARANCE::Position), PlayerModel::GetPositionAbbreviation(player.m_Position));
}

TEST_F(PlayerPickers, JoinPlayersInTheOrderOfTheTaps)
{
    std::vector<Players> lines;
    const auto open = [&](const Players& before) {
        DialogController::OpenConnectorPlayerSelectionDialog(before,
                                                             [&](const Players& line) { lines.push_back(line); });
        return DialogController::Get<ConnectorPlayerSelectionDialog>();
    };
    auto* dialog = open({}); // nobody is on the field, so everyone is offered
    EXPECT_EQ(dialog->team1PlayersScroll->GetPlayers(), OpenProject::m_CurrentTeam1Model->m_PlayerModelList);
    EXPECT_EQ(dialog->team2PlayersScroll->GetPlayers(), OpenProject::m_CurrentTeam2Model->m_PlayerModelList);
    dialog->OkButtonClicked(); // an empty line is as good as none
    EXPECT_TRUE(lines.empty());
    EXPECT_FALSE(DialogController::IsDialogOpen());

    PutOnField(true, {2, 4});
    PutOnField(false, {1});
    dialog = open(Team(true, {7})); // who has left the field since is still part of the line
    EXPECT_EQ(dialog->team1PlayersScroll->GetPlayers(), Team(true, {2, 4}));
    dialog->team1PlayersScroll->OnItemClicked(1);
    dialog->team2PlayersScroll->OnItemClicked(0);
    dialog->team1PlayersScroll->OnItemClicked(1);
    dialog->OkButtonClicked();
    ASSERT_EQ(lines.size(), 1u);
    const Players expected = {Team(true, {7})[0], Team(true, {4})[0], Team(false, {1})[0], Team(true, {4})[0]};
    EXPECT_EQ(lines[0], expected);

    open(expected)->CancelButtonClicked();
    EXPECT_EQ(lines.size(), 1u);
}

TEST_F(PlayerPickers, TickPlayersOfBothTeams)
{
    using Dialog = PlayersSelectionDialog;
    std::vector<std::optional<Dialog::Selection>> answers;
    const auto open = [&](const Players& before) {
        DialogController::OpenPlayersSelectionDialog(
            before, {}, [&](const std::optional<Dialog::Selection>& answer) { answers.push_back(answer); });
        return DialogController::Get<Dialog>();
    };
    PutOnField(true, {1, 2, 3});
    Dialog* dialog = open(Team(true, {2, 5})); // the second one is not on the field
    EXPECT_TRUE(dialog->team2PlayersScroll->GetPlayers().empty());
    dialog->OkButtonClicked();
    ASSERT_TRUE(answers.back());
    EXPECT_EQ(answers.back()->team1Players, Team(true, {2}));
    EXPECT_FALSE(answers.back()->allTeam1);

    dialog = open({});
    dialog->team1PlayersScroll->SelectAll(true);
    dialog->OkButtonClicked();
    EXPECT_EQ(answers.back()->team1Players, Team(true, {1, 2, 3}));
    EXPECT_TRUE(answers.back()->allTeam1);
    EXPECT_FALSE(answers.back()->allTeam2);

    open({})->CancelButtonClicked();
    EXPECT_FALSE(answers.back());
}

} // namespace
