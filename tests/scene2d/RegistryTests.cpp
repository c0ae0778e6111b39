/*
 * Checks the static lists in GameObjectManager that tie players and items to their scene objects,
 * and the size, visibility and colours those objects get. The fixture has already made tokens for
 * two sample teams, so each test starts from filled lists. Tests that change user settings put
 * them back at their end, because the settings are static as well.
 */
#include "engine/Renderer.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/SceneFixture.h"
#include "shell/UserSettings.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

class Registry : public SceneFixture
{
};

TEST_F(Registry, TokensServeTheTeamsOfTheNextProject)
{
    // This is a copy, since the reset rewrites the list. Handles turn empty when their object is
    // destroyed, which raw pointers would not do.
    const std::vector<Handle<SceneObject>> tokens = GameObjectManager::m_Team1GameObjects;
    ASSERT_EQ(tokens.size(), team1->m_PlayerModelList.size());
    const QString name = tokens[0]->Name;
    const auto smaller = TeamModel::GenerateDummyTeam(true);
    const auto larger = TeamModel::GenerateDummyTeam(false);
    // One team shrinks to three and the other grows by one, so a single reset covers both dropping
    // and creating tokens. The sample team needs at least four players, as tokens[3] is read
    // below.
    smaller->m_PlayerModelList.resize(3);
    const auto added = std::make_shared<PlayerModel>();
    added->Initialize(QStringLiteral("77"), QStringLiteral("Late Comer"), larger);
    larger->AddPlayerModel(added);
    OpenProject::m_CurrentTeam1Model = smaller;
    OpenProject::m_CurrentTeam2Model = larger;
    GameObjectManager::ResetGameObjectsFromTeamModels(*smaller, *larger);

    EXPECT_EQ(GameObjectManager::m_Team1GameObjects.size(), 3u);
    // The first token now serves the new team's first player. It is the same object and keeps its
    // name.
    EXPECT_EQ(GameObjectManager::GetGameObjectFromPlayerModel(smaller->m_PlayerModelList[0].get()), tokens[0].Get());
    EXPECT_EQ(tokens[0]->Name, name);
    EXPECT_FALSE(tokens[3]) << "nobody's token";
    // The old model must no longer lead to a token that now belongs to someone else.
    EXPECT_EQ(GameObjectManager::GetGameObjectFromPlayerModel(team1->m_PlayerModelList[0].get()), nullptr);
    ASSERT_EQ(GameObjectManager::m_Team2GameObjects.size(), larger->m_PlayerModelList.size());
    const SceneObject* newest = GameObjectManager::GetGameObjectFromPlayerModel(added.get());
    ASSERT_TRUE(newest);
    EXPECT_TRUE(newest->Name.endsWith(QStringLiteral(": Late Comer")));
    EXPECT_FALSE(GameObjectManager::IsGameObjectVisible(newest));

    GameObjectManager::RemoveGameObjectOfPlayerModel(added.get());
    EXPECT_EQ(GameObjectManager::GetGameObjectFromPlayerModel(added.get()), nullptr);
    // Only the token goes. The player stays in the team's model list, hence the difference of one.
    EXPECT_EQ(GameObjectManager::m_Team2GameObjects.size(), larger->m_PlayerModelList.size() - 1);
}

TEST_F(Registry, TokensAreAsLargeAsTheUserWantsTheirTeam)
{
    // With the scales unlocked, team 2 takes its own 1.5 while team 1 gets the general
    // PlayerScale().
    UserSettings::lockedScale = false;
    UserSettings::team2Scale = 1.5f;
    const auto sizeOfNew = [](const std::shared_ptr<TeamModel>& team) {
        const auto player = std::make_shared<PlayerModel>();
        player->Initialize(QStringLiteral("99"), QStringLiteral("New"), team);
        team->AddPlayerModel(player);
        return GameObjectManager::CreateGameObjectForNewPlayerModel(player)->LocalScale().x;
    };
    EXPECT_FLOAT_EQ(sizeOfNew(team1), UserSettings::PlayerScale());
    EXPECT_FLOAT_EQ(sizeOfNew(team2), 1.5f);
    UserSettings::team2Scale = -1.0f;
    UserSettings::lockedScale = true;
}

TEST_F(Registry, ItemsShowTheLookThatSuitsTheCamera)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    SceneObject* object = cone->m_AssociatedGameObject;
    // An item has two looks: a flat one on the object itself and an upright one on this child.
    SceneObject* upright = object->FindChild(QStringLiteral("perspective"));
    const auto* flat = object->Find<MeshRenderer>();
    const auto* box = object->Find<BoxCollider>();
    EXPECT_TRUE(flat->IsEnabled());
    EXPECT_FALSE(upright->IsActive());
    EXPECT_EQ(box->Size.y, 0.0f);

    // Changing the camera switches nothing by itself. An object that is shown already keeps its
    // look unless the third argument is true.
    board->m_Camera.perspective = true;
    GameObjectManager::ShowGameObject(object, true, false);
    EXPECT_FALSE(upright->IsActive()) << "it is shown already";
    GameObjectManager::ShowGameObject(object, true, true);
    EXPECT_TRUE(upright->IsActive());
    EXPECT_TRUE(upright->Find<MeshRenderer>()->IsEnabled());
    EXPECT_FALSE(flat->IsEnabled());
    // The collider follows the look: it has no height for the flat one and 10 for the upright one.
    EXPECT_EQ(box->Size.y, 10.0f);

    // Hiding turns the renderer off but leaves the child active, so the look isn't chosen again
    // until the object is shown.
    GameObjectManager::ShowGameObject(object, false, false);
    EXPECT_FALSE(upright->Find<MeshRenderer>()->IsEnabled());
    EXPECT_FALSE(GameObjectManager::IsGameObjectVisible(object));
    EXPECT_TRUE(upright->IsActive()) << "the next showing chooses";
}

TEST_F(Registry, ATokenIsHiddenWithoutTheBallBelowIt)
{
    SceneObject* token = GameObjectManager::m_Team1GameObjects[0];
    const auto ball = AddItem(OBJECT_TYPE::BALL);
    // The ball becomes a child of the token, so hiding everything below the token would take the
    // ball along.
    ball->m_AssociatedGameObject->SetParent(token);
    GameObjectManager::ShowGameObject(token, false, true);
    EXPECT_TRUE(ball->m_AssociatedGameObject->Find<MeshRenderer>()->IsEnabled());
    EXPECT_FALSE(token->FindAllBelow<Renderer>(true).front()->IsEnabled());
}

TEST_F(Registry, OutlinesStandOutFromTheNumber)
{
    // Bright colours get a black outline and dark ones a white one: yellow gives black, half blue
    // gives white.
    const std::pair<Color, Color> table[] = {{{1, 1, 0}, Color::Black()},
                                             {{0, 0, 0.5f}, Color::White()},
                                             {Color::White(), Color::Black()},
                                             {Color::Black(), Color::White()}};
    for (const auto& [color2, outline] : table)
        EXPECT_EQ(GameObjectManager::GetOutterColor(color2), outline);
}

TEST_F(Registry, ABibOfTheBoardWinsOverThePlayersOwn)
{
    const auto view = board->m_TeamView1.m_PlayerViewList[0];
    PlayerGameObject* token = PlayerGameObject::Of(*view);
    token->SetObjectView(view);
    // The player's own bib is red and the board's is green; the board's is what counts.
    view->Player()->bib = Color{1, 0, 0};
    token->SetColor({0, 1, 0});
    EXPECT_EQ(token->GetCurrentColor(), (Color{0, 1, 0}));
    token->NullColor();
    // The override stays set while the bib is empty, which means no bib on this board. The
    // player's red therefore doesn't come back, and the colour reads black.
    EXPECT_TRUE(view->overrideBibColor);
    EXPECT_FALSE(view->bib);
    EXPECT_EQ(token->GetCurrentColor(), Color::Black());
}

} // namespace
