#include "board/EditingMode.h"
#include "board/TeamModelSort.h"
#include "engine/Renderer.h"
#include "project/ProjectFixture.h"
#include "scene2d/FieldController.h"
#include "scene2d/PlayerGameObject.h"
#include "shell/UserSettings.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using STATE = EditingMode::BOARDMANAGER_STATE;

class PlayersOnBoardsTests : public ProjectFixture
{
protected:
    /// On every board, each view belongs to the player at its place.
    static void ExpectViewsInStep(const TeamModel& team, bool first)
    {
        for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
            for (const auto& board : *boards) {
                const auto& views = board->TeamViewOf(first).m_PlayerViewList;
                ASSERT_EQ(views.size(), team.m_PlayerModelList.size());
                for (size_t i = 0; i < views.size(); ++i)
                    EXPECT_EQ(views[i]->m_ObjectModel, team.m_PlayerModelList[i]) << i;
            }
    }
};

TEST_F(PlayersOnBoardsTests, JoinAndLeaveOnEveryBoard)
{
    TeamModel& team = *OpenProject::m_CurrentTeam2Model;
    const size_t count = team.m_PlayerModelList.size();
    const auto player = std::make_shared<PlayerModel>();
    player->Initialize("77", "Late Comer", OpenProject::m_CurrentTeam2Model);
    BoardManager::AddNewPlayerModelToProject(player, team, false);
    ExpectViewsInStep(team, false);
    EXPECT_EQ(team.m_PlayerModelList.size(), count + 1);
    EXPECT_EQ(team.m_TeamSort.size(), count + 1);
    const auto& view = Current().m_TeamView2.m_PlayerViewList.back();
    EXPECT_EQ(ObjectGameObject::Of(*view)->m_CurrentObjectView.lock(), view);

    const auto leaving = team.m_PlayerModelList[2];
    Current().m_Connectors.AddNewConnector()->playerList = {leaving->m_UniqueId, player->m_UniqueId};
    BoardManager::RemovePlayerFromAllBoards(leaving, false);
    ExpectViewsInStep(team, false);
    EXPECT_EQ(team.m_TeamSort.size(), count);
    EXPECT_EQ(Current().m_Connectors.connectors[0]->playerList, std::vector{player->m_UniqueId});
    BoardManager::RemovePlayerFromAllBoards(leaving, false);
    EXPECT_EQ(team.m_PlayerModelList.size(), count);
}

TEST_F(PlayersOnBoardsTests, TwoPlayersChangePlacesWithAllThatHangsOnThem)
{
    const auto& players = OpenProject::m_CurrentTeam1Model->m_PlayerModelList;
    const auto a = players[1];
    const auto b = players[4];
    const auto c = players[6];
    BoardView& board = Current();
    Player(board, 1)->SetNormPosition({0.3f, 0.3f}, true);
    board.m_Connectors.AddNewConnector()->playerList = {a->m_UniqueId, c->m_UniqueId};
    board.m_Trails.AddNewTrail()->AddObject(b->m_UniqueId);
    Player(board, 1)->badges.goalCount = 3;
    Player(board, 1)->bib = Color::Black();

    BoardManager::ReplacePlayers({a, b, c}, true, true);
    EXPECT_TRUE(Player(board, 1)->m_InField);
    BoardManager::ReplacePlayers({a, b}, true, true);
    ExpectViewsInStep(*OpenProject::m_CurrentTeam1Model, true);
    EXPECT_FALSE(Player(board, 1)->m_InField);
    EXPECT_EQ(Player(board, 4)->NormPosition(), (Vector2{0.3f, 0.3f}));
    EXPECT_EQ(Player(board, 1)->badges.goalCount, 3) << "they are the scorer's";
    EXPECT_FALSE(Player(board, 4)->badges.HasBadges());
    EXPECT_EQ(Player(board, 4)->bib, Color::Black()) << "it belongs to the place";
    EXPECT_EQ(board.m_Connectors.connectors[0]->playerList, (std::vector{b->m_UniqueId, c->m_UniqueId}));
    EXPECT_EQ(board.m_Trails.trailList[0]->targetObject, a->m_UniqueId);
    // The tokens have changed places too.
    const SceneObject* token = GameObjectManager::GetGameObjectFromPlayerModel(b.get());
    EXPECT_EQ(token->Position().XY(), Player(board, 4)->Position().XY());
    EXPECT_TRUE(GameObjectManager::IsGameObjectVisible(token));
    EXPECT_FALSE(GameObjectManager::IsGameObjectVisible(GameObjectManager::GetGameObjectFromPlayerModel(a.get())));
}

TEST_F(PlayersOnBoardsTests, TapsPutPlayersAndTextsOnTheField)
{
    BoardView& board = Current();
    EditingMode::ChangeMode(STATE::FAST_MODE2);
    BoardManager::FastMode_AddPlayer(1, 2);
    const int first = OpenProject::m_CurrentTeam2Model->m_TeamSort[0];
    EXPECT_EQ(board.m_TeamView2.m_PlayerViewList[first]->Position().XY(), (Vector2{1, 2}));
    for (const auto& player : board.m_TeamView2.m_PlayerViewList)
        player->m_InField = true;
    BoardManager::FastMode_AddPlayer(3, 3);

    EditingMode::ChangeMode(STATE::TEXT_MODE);
    BoardManager::TextMode_AddText(2, 1);
    board.m_TextObjects.textList[0]->SetText("Drop"); // an empty one would go
    BoardManager::AddText("Press");
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::MOVE_MODE);
    ASSERT_EQ(board.m_TextObjects.textList.size(), 2u);
    EXPECT_EQ(board.m_TextObjects.textList[0]->Position().XY(), (Vector2{2, 1}));
    EXPECT_EQ(board.m_TextObjects.textList[1]->properties.text, "Press");
}

TEST_F(PlayersOnBoardsTests, ATeamsPlacesGoFromBoardToBoard)
{
    Player(Current(), 0)->SetNormPosition({0.1f, 0.2f}, true);
    const auto source = OpenProject::m_CurrentBoardView;
    BoardManager::SelectBoard(0);
    Player(Current(), 1)->SetNormPosition({0.5f, 0.5f}, true);
    BoardManager::ApplyTeamToBoard(*source, true);
    EXPECT_EQ(Player(Current(), 0)->NormPosition(), (Vector2{0.1f, 0.2f}));
    EXPECT_FALSE(Player(Current(), 1)->m_InField);
}

TEST_F(PlayersOnBoardsTests, SizesFollowTheirSetting)
{
    const auto scaleOf = [](const ObjectView& view) { return view.m_AssociatedGameObject->LocalScale().x; };
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const auto& home = *Current().m_TeamView1.m_PlayerViewList[0];
    const auto& away = *Current().m_TeamView2.m_PlayerViewList[0];
    const float before[] = {scaleOf(home), scaleOf(away), scaleOf(*cone)};
    UserSettings::ChangePlayerSize(1, false, 2, 1);
    EXPECT_EQ(scaleOf(home), before[0]);
    EXPECT_EQ(scaleOf(away), before[1] * 2);
    EXPECT_EQ(scaleOf(*cone), before[2]);
}

TEST_F(PlayersOnBoardsTests, GoalModelsStandWhereTheFieldHasGoals)
{
    FieldModel& field = Current().m_FieldModel;
    const auto showsGoals = [&field] {
        BoardLooks::RefreshPespectiveGoals(field, false);
        return FieldController::GetPerspectiveGoals()[0]->IsActive();
    };
    const auto colorOfGoal = [] {
        return FieldController::GetPerspectiveGoals()[0]->FindBelow<MeshRenderer>(true)->OwnMaterial()->MainColor();
    };
    EXPECT_TRUE(showsGoals());
    EXPECT_EQ(colorOfGoal(), Color::White());
    field.primaryBackgroundCustomColors = SURFACE_COLOR_SHADER::ConvertFromSolidColor({0.9f, 0.9f, 0.9f});
    EXPECT_TRUE(showsGoals());
    EXPECT_EQ(colorOfGoal(), Color::Black());
    field.includeGoals = false;
    EXPECT_FALSE(showsGoals());
    field.includeGoals = true;

    field.currentTexture = FieldModel::FieldTexture::GAA;
    EXPECT_FALSE(showsGoals());
    EXPECT_FALSE(FieldController::GetGAAGoals()->IsActive());
    Current().m_Camera.perspective = true;
    EXPECT_FALSE(showsGoals());
    EXPECT_TRUE(FieldController::GetGAAGoals()->IsActive());
}

TEST_F(PlayersOnBoardsTests, TagsOfAllBoardsAreGatheredOnce)
{
    Board(0)->m_ActiveTaxonomyIndexesForProvider = {{"z", {3, 5}}};
    OpenProject::m_AnimationBoardViewList[1]->m_ActiveTaxonomyIndexesForProvider = {{"z", {5, 7}}, {"a", {1}}};
    EXPECT_EQ(OpenProject::GetProjectAggregatedTaxonomiesList(), (Taxonomies{{"z", {3, 5, 7}}, {"a", {1}}}));
}

} // namespace
