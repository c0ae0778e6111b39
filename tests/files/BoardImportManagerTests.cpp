#include "board/AnimatedBoardView.h"
#include "board/TeamModelSort.h"
#include "files/BoardImportManager.h"
#include "project/ProjectFixture.h"

namespace {

/// The open project, and boards of another one with two teams of its own.
class BoardImportManagerTests : public ProjectFixture
{
protected:
    struct Person
    {
        int position;
        QUuid id = Guid::New();
        QUuid internalId = Guid::New();
    };

    static std::shared_ptr<TeamModel> Team(const std::vector<Person>& people)
    {
        const auto team = std::make_shared<TeamModel>();
        std::vector<int> order;
        for (const Person& person : people) {
            const auto player = std::make_shared<PlayerModel>();
            player->Initialize(QString::number(order.size() + 1), Guid::ToText(person.internalId), team);
            player->m_Position = person.position;
            player->m_UniqueId = person.id;
            player->m_InternalPlayerId = person.internalId;
            team->AddPlayerModel(player);
            order.push_back(int(order.size()));
        }
        TeamModelSort::SetOrder(*team, order);
        return team;
    }
    /// A new project with these players, and none in the second team.
    static void OpenProjectOf(const std::vector<Person>& people)
    {
        OpenProject::m_CurrentTeam1Model = OpenProject::m_InitialTeam1Model = Team(people);
        OpenProject::m_CurrentTeam2Model = OpenProject::m_InitialTeam2Model = Team({});
        GameObjectManager::ResetGameObjectsFromTeamModels(*OpenProject::m_CurrentTeam1Model,
                                                          *OpenProject::m_CurrentTeam2Model);
        OpenProject::m_BoardViewList.clear();
        OpenProject::m_AnimationBoardViewList.clear();
        BoardManager::CreateEmptyInitialProject();
    }
    /// Each player stands at x = his place in the team.
    template <class Board>
    static std::shared_ptr<Board> OtherBoard(const std::vector<Person>& people)
    {
        const auto board = std::make_shared<Board>(Team(people), Team({}));
        float x = 0;
        for (const auto& view : board->m_TeamView1.m_PlayerViewList) {
            view->m_PositionX = x++;
            view->m_InField = true;
        }
        return board;
    }
    /// Which of the imported players each player of the project became; -1: none.
    static std::vector<int> Places(const BoardView& board)
    {
        std::vector<int> places;
        const auto& players = OpenProject::m_CurrentTeam1Model->m_PlayerModelList;
        const auto& views = board.m_TeamView1.m_PlayerViewList;
        EXPECT_EQ(views.size(), players.size());
        for (size_t i = 0; i < std::min(views.size(), players.size()); ++i) {
            EXPECT_EQ(views[i]->m_ObjectModel, players[i]) << i;
            places.push_back(views[i]->m_InField ? int(views[i]->m_PositionX) : -1);
        }
        return places;
    }
};

TEST_F(BoardImportManagerTests, PlayersAreKnownByWhoTheyAreThenByTheirPosition)
{
    const QUuid a = Guid::New();
    const QUuid b = Guid::New();
    const struct
    {
        const char* what;
        std::vector<Person> own, imported;
        std::vector<int> places;
    } cases[] = {
        {"the same player, in another position now", {{1}, {2, a}}, {{1, a}}, {-1, 0}},
        {"a copy of him", {{1}, {2, a, b}}, {{1, Guid::New(), b}}, {-1, 0}},
        {"he whom he was copied from", {{1}, {2, a, b}}, {{1, b}}, {-1, 0}},
        {"in their position, one of them with his number", {{5}, {3}, {3}}, {{3}, {3}}, {-1, 1, 0}},
        {"two in a position, and a third by his number", {{5}, {4}, {3}, {3}}, {{3}, {3}, {3}}, {-1, 1, 2, 0}},
        {"by shirt number", {{3}, {4}, {5}}, {{6}, {7}}, {0, 1, -1}},
        {"a second goalkeeper and a coach, who join", {{0}, {3}, {4}}, {{0}, {0}, {10}}, {0, -1, -1, 1, 2}},
        {"a player where only a coach is free", {{10}}, {{3}}, {-1, 0}},
        {"who is known keeps his place from others", {{3, a}, {3}}, {{3}, {3, a}}, {1, 0}},
    };
    for (const auto& [what, own, imported, places] : cases) {
        SCOPED_TRACE(what);
        OpenProjectOf(own);
        const auto board = OtherBoard<RegularBoardView>(imported);
        BoardImportManager::ImportBoard(board);
        EXPECT_EQ(OpenProject::m_BoardViewList.back(), board);
        EXPECT_EQ(Places(*board), places);
    }
}

TEST_F(BoardImportManagerTests, WhoJoinsIsOnEveryBoard)
{
    OpenProjectOf({{1}});
    const auto earlier = OtherBoard<RegularBoardView>({{1}});
    BoardImportManager::ImportBoard(earlier);
    BoardImportManager::ImportBoard(OtherBoard<RegularBoardView>({{1}, {7}}));
    const auto& players = OpenProject::m_CurrentTeam1Model->m_PlayerModelList;
    ASSERT_EQ(players.size(), 2u);
    EXPECT_EQ(players[1]->m_Name(), "Player 2");
    EXPECT_EQ(players[1]->m_Number, "2");
    EXPECT_EQ(players[1]->m_Position, 7);
    EXPECT_EQ(OpenProject::m_CurrentTeam1Model->m_TeamSort, (std::vector{0, 1}));
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (const auto& board : *boards)
            EXPECT_EQ(Places(*board).size(), 2u) << board->m_BoardName.toStdString();
    EXPECT_EQ(Places(*earlier), (std::vector{0, -1}));

    players[0]->m_Number = "3"; // two are few, and have any numbers
    BoardImportManager::ImportBoard(OtherBoard<RegularBoardView>({{1}, {7}, {0}}));
    ASSERT_EQ(players.size(), 3u);
    EXPECT_EQ(players[2]->m_Name() + '/' + players[2]->m_Number, "Player 4/4");
}

TEST_F(BoardImportManagerTests, LinesStayWithTheirPlayersWhereIdsCross)
{
    const QUuid a = Guid::New();
    const QUuid b = Guid::New();
    const Person first{1, a};
    const Person second{1, b};
    OpenProjectOf({{1, b, first.internalId}, {1, a, second.internalId}});
    const auto board = OtherBoard<RegularBoardView>({first, second});
    board->m_Connectors.AddNewConnector()->playerList = {a, b, a};
    board->m_VoronoiHightlights.AddNewConnector()->playerList = {b};
    board->m_Godfingers.AddGodfinger()->playerGuid = a;
    board->m_Trails.AddNewTrail()->targetObject = b;
    board->m_Trails.AddNewTrail()->AddBalls();

    BoardImportManager::ImportBoard(board);

    EXPECT_EQ(Places(*board), (std::vector{0, 1}));
    EXPECT_EQ(board->m_Connectors.connectors[0]->playerList, (std::vector{b, a, b}));
    EXPECT_EQ(board->m_VoronoiHightlights.connectors[0]->playerList, std::vector{a});
    EXPECT_EQ(board->m_Godfingers.godfingerList[0]->playerGuid, b);
    EXPECT_EQ(board->m_Trails.trailList[0]->targetObject, a);
    EXPECT_EQ(board->m_Trails.trailList[1]->targetObject, TrailView::BALLS_GUID);
}

/// One's own goalkeeper is called like the drill's striker.
TEST_F(BoardImportManagerTests, NamesPlaceNoOneAndGoalsStayWithThePerson)
{
    const Person known{1};
    OpenProjectOf({{0}, known, {3}, {4}, {5}});
    const char* const names[] = {"Tom", "Ann", "Ben", "Cy", "Dee"};
    const auto& own = OpenProject::m_CurrentTeam1Model->m_PlayerModelList;
    for (size_t i = 0; i < own.size(); ++i)
        own[i]->SetName(names[i]);
    const auto board = OtherBoard<RegularBoardView>({{5}, known, {0}, {4}, {3}});
    const auto& views = board->m_TeamView1.m_PlayerViewList;
    const char* const theirs[] = {"Tom", "Ann", "Jan", "Cy", "Ole"};
    for (size_t i = 0; i < views.size(); ++i) {
        views[i]->Player()->SetName(theirs[i]);
        views[i]->badges = {.inField = true, .isCaptain = true, .goalCount = 1, .yellowCardCount = 1};
    }
    views[3]->m_InField = false; // came off
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(Places(*board), (std::vector{2, 1, 4, -1, 0}));
    const PlayerBadges all{.inField = true, .isCaptain = true, .goalCount = 1, .yellowCardCount = 1};
    const PlayerBadges signs{.inField = true, .isCaptain = true};
    for (const size_t i : {0, 1, 2, 3, 4})
        EXPECT_EQ(views[i]->badges, i == 1 || i == 3 ? all : signs) << theirs[i];
}

/// As in most drills, which have the sample squad.
TEST_F(BoardImportManagerTests, WhoHasNoNameKeepsHisNumberAndHisGoals)
{
    const auto name = [](const TeamModel& team) {
        for (const auto& player : team.m_PlayerModelList)
            player->SetName("Player " + player->m_Number);
    };
    OpenProjectOf({{5}, {5}, {5}});
    name(*OpenProject::m_CurrentTeam1Model);
    const auto board = OtherBoard<RegularBoardView>({{5}, {5}, {5}});
    name(*board->m_TeamView1.m_TeamModel);
    const auto& views = board->m_TeamView1.m_PlayerViewList;
    views[0]->m_InField = views[1]->m_InField = false;
    views[1]->badges.goalCount = views[2]->badges.goalCount = 1; // one of them has come off since
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(Places(*board), (std::vector{-1, -1, 2}));
    EXPECT_EQ(views[1]->badges.goalCount, 1);
    EXPECT_EQ(views[2]->badges.goalCount, 1);
}

/// As in a drill with substitutes of the sample squad, where one's own is smaller.
TEST_F(BoardImportManagerTests, NobodyJoinsBecauseOfWhoeverSatOnTheBench)
{
    OpenProjectOf({{5}, {5}});
    const auto board = OtherBoard<RegularBoardView>({{5}, {5}, {5}});
    const auto& views = board->m_TeamView1.m_PlayerViewList;
    for (const auto& view : views)
        view->Player()->SetName("Player " + view->Player()->m_Number);
    views[0]->m_InField = views[1]->m_InField = false;
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(Places(*board), (std::vector{2, -1}));
}

/// As in a copy of last week's project where another squad has been loaded: its players have the ids of the former.
TEST_F(BoardImportManagerTests, WhoHasTakenSomeonesPlaceSinceIsNotTakenForHim)
{
    const Person ann{1};
    const Person cy{3};
    OpenProjectOf({{1, ann.id}, {2, Guid::New(), ann.internalId}, {3, cy.id}});
    const auto& own = OpenProject::m_CurrentTeam1Model->m_PlayerModelList;
    own[0]->SetName("Ben");
    own[1]->SetName("Ann Adeyemi");
    own[2]->SetName("Dee");
    const auto board = OtherBoard<RegularBoardView>({ann, cy});
    const auto& views = board->m_TeamView1.m_PlayerViewList;
    views[0]->Player()->SetName("Ann");
    views[1]->Player()->SetName("Cy");
    for (const auto& view : views)
        view->badges.goalCount = 1;
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(Places(*board), (std::vector{-1, 0, 1}));
    EXPECT_EQ(views[1]->badges.goalCount, 1) << "Ann, who wears another number by now";
    EXPECT_EQ(views[2]->badges.goalCount, 0) << "they were Cy's";
}

/// Ben was typed over his sister Ann since; Dee was typed over Cy, and John over Jonh.
TEST_F(BoardImportManagerTests, WhoeverWasTypedOverSomeoneGetsNoGoalsOfHis)
{
    const Person people[] = {{1}, {2}, {3}};
    OpenProjectOf({people[0], people[1], people[2]});
    const auto board = OtherBoard<RegularBoardView>({people[0], people[1], people[2]});
    const auto& own = OpenProject::m_CurrentTeam1Model->m_PlayerModelList;
    const auto& views = board->m_TeamView1.m_PlayerViewList;
    const char* const names[][2] = {{"Ben Klein", "Ann Klein"}, {"Dee", "Cy"}, {"John", "Jonh"}};
    for (size_t i = 0; i < 3; ++i) {
        own[i]->SetName(names[i][0]);
        views[i]->Player()->SetName(names[i][1]);
        views[i]->badges.goalCount = 1;
    }
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(Places(*board), (std::vector{0, 1, 2}));
    EXPECT_EQ(views[0]->badges.goalCount, 0) << "they were Ann's";
    EXPECT_EQ(views[1]->badges.goalCount, 0) << "they were Cy's";
    EXPECT_EQ(views[2]->badges.goalCount, 1);
}

/// Servers know published boards by their ids.
TEST_F(BoardImportManagerTests, ABoardThatIsHereAlreadyIsAnother)
{
    OpenProjectOf({{1}});
    const QUuid id = Guid::New();
    const auto import = [&id]<class Board>(const std::shared_ptr<Board>& board) {
        board->m_InternalId = id;
        board->m_HasSavedInternalId = true;
        BoardImportManager::ImportBoard(board);
        return board->m_InternalId == id && board->m_HasSavedInternalId;
    };
    EXPECT_TRUE(import(OtherBoard<RegularBoardView>({{1}})));
    EXPECT_FALSE(import(OtherBoard<RegularBoardView>({{1}})));
    EXPECT_FALSE(import(OtherBoard<AnimatedBoardView>({{1}})));
}

TEST_F(BoardImportManagerTests, WhoIsInNoAnimationStaysBehindWithHisLines)
{
    const QUuid known = Guid::New();
    OpenProjectOf({{5, known}});
    const auto board = OtherBoard<AnimatedBoardView>({{5}, {9, known}});
    board->m_TeamView1.m_PlayerViewList[0]->m_AddedToAnimation = true;
    board->m_Godfingers.AddGodfinger()->playerGuid = known;
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(OpenProject::m_AnimationBoardViewList.back(), board);
    EXPECT_EQ(Places(*board), std::vector{0});
    EXPECT_NE(board->m_Godfingers.godfingerList[0]->playerGuid, known) << "the light would fall on another player";
}

TEST_F(BoardImportManagerTests, AnimationsKeepTheGoalsOfThoseWhoCameOff)
{
    const Person known{9};
    OpenProjectOf({{5}, known});
    const auto board = OtherBoard<AnimatedBoardView>({{5}, known});
    board->m_TeamView1.m_PlayerViewList[0]->m_AddedToAnimation = true;
    board->m_TeamView1.m_PlayerViewList[1]->badges = {.outField = true, .goalCount = 1};
    BoardImportManager::ImportBoard(board);
    EXPECT_EQ(board->m_TeamView1.m_PlayerViewList[1]->badges.goalCount, 1);
}

} // namespace
