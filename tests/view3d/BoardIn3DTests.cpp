#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Collider.h"
#include "engine/DrawList.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Renderer.h"
#include "mainscreen/MainButtons.h"
#include "project/Main.h"
#include "project/ProjectFixture.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/StrokesParent.h"
#include "shell/UserSettings.h"
#include "tools/effects/ConnectorViewer.h"
#include "view3d/Board3DManager.h"
#include "view3d/NameTags.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/menu/CameraPopUpController.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using MODEL = TeamModel::PLAYER_3D_MODEL;

class BoardIn3D : public ProjectFixture
{
protected:
    BoardIn3D() { Clock::SetFixedStep(true); }

    static void Open() { MainButtons::Instance()->Open3D(); }
    static void Close() { MainButtons::Instance()->Close3D(); }
    static void Step(int frames = 1)
    {
        while (frames-- > 0)
            MainLoop::StepFrame();
    }
    static std::shared_ptr<PlayerView> AddPlayer(int index, Vector2 place)
    {
        const std::shared_ptr<PlayerView> player = Player(Current(), index);
        player->SetNormPosition(place, true);
        return player;
    }
    static SceneObject* BodyOf(const ObjectView& view)
    {
        return Board3DManager::instance()->GetGameObjectFromObjectView(&view);
    }
    static float LowestPointOf(const SceneObject& body) { return body.FindBelow<Collider>()->WorldBounds().Min().y; }
};

TEST_F(BoardIn3D, EveryoneStandsOnTheGroundWhereTheBoardHasHim)
{
    const auto player = AddPlayer(3, {0.25f, 0.25f});
    const auto benched = Player(Current(), 4);
    const auto cone = AddItem(OBJECT_TYPE::CONE, {0.5f, 0.9f});
    const auto ball = AddItem(OBJECT_TYPE::BALL, {0.99f, 0.5f});
    player->m_Angle = 30;
    Open();
    EXPECT_EQ(BodyOf(*benched), nullptr);
    const Vector3 place = BodyOf(*player)->Position();
    EXPECT_NEAR(place.x, -107.76f / 4 * 1.015f * 16 / 15.95f, 0.01f);
    EXPECT_NEAR(place.z, 79.27f / 4 * 1.015f * 16 / 15.95f, 0.05f) << "away from the coach";
    EXPECT_NEAR(BodyOf(*player)->Euler().y, 30, 0.01f);
    EXPECT_NEAR(BodyOf(*ball)->Position().x, 107.76f * 0.49f * 1.015f * 16 / 15.75f, 0.01f);
    EXPECT_LT(BodyOf(*cone)->Position().z, -30);
    for (const auto& view : std::initializer_list<std::shared_ptr<ObjectView>>{player, cone, ball})
        EXPECT_NEAR(LowestPointOf(*BodyOf(*view)), 0, 0.001f)
            << ObjectModel::NameOf(view->m_ObjectType()).toStdString();
    const Bounds man = BodyOf(*player)->FindBelow<Collider>()->WorldBounds();
    EXPECT_NEAR(man.Size().y, 1.8f, 0.1f);
}

TEST_F(BoardIn3D, InkBeginsAtTheBallAsInTheBoard)
{
    const auto ball = AddItem(OBJECT_TYPE::BALL, {0.98f, 0.92f});
    const Vector2 drawn = ball->Position().XY() * (16 / 15.75f); // where it is seen before the board
    Open();
    const Vector3 ink = StrokesParent::Instance()->PointToWorld({drawn, 0});
    const Vector3 place = BodyOf(*ball)->Position();
    EXPECT_LT(Vector2::Distance({ink.x, ink.z}, {place.x, place.z}), 0.01f);
    EXPECT_GT(ink.y, 0);
    Close();
    EXPECT_EQ(StrokesParent::Instance()->PointToWorld({1, 2, 3}), Vector3(1, 2, 3));
}

TEST_F(BoardIn3D, PlacesComeBackAsTheyWere)
{
    Open();
    const Bounds field = BoardManager::m_LastColliderBounds;
    for (const Vector2 share : {Vector2{0, 0}, Vector2{-1, 1}, Vector2{0.3f, 1.2f}, Vector2{1.1f, -1.3f}})
        for (const bool isBall : {false, true}) {
            const Vector3 place(field.center.x + share.x * field.extents.x, field.center.y + share.y * field.extents.y);
            const Vector3 back =
                Board3DManager::Convert3DPointTo2D(Board3DManager::Convert2DPoint(place, false, isBall), false, isBall);
            EXPECT_LT(Vector3::Distance(back, place), 0.0001f) << share.x << ' ' << share.y;
        }
}

TEST_F(BoardIn3D, AMovingBoardShowsTheKeyFrameAtHand)
{
    BoardManager::SelectAnimationBoard(0);
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    const auto runner = AddPlayer(3, {0.25f, 0.5f});
    const auto leaves = AddPlayer(4, {0.5f, 0.25f});
    AnimatedBoardManager::NextFrame(true);
    runner->SetNormPosition({0.25f, 0.75f}, true);
    leaves->DropPlayerOutOfField(true);

    AnimatedBoardManager::SelectFrame(0);
    Open();
    EXPECT_NEAR(BodyOf(*runner)->Position().z, 0, 0.05f);
    EXPECT_NEAR(BodyOf(*runner)->Euler().y, 180, 0.1f) << "looks where he runs: towards the coach";
    EXPECT_TRUE(BodyOf(*leaves)->IsActiveInScene());
    Close();
    EXPECT_EQ(board->m_CurrentFrame, 0);

    AnimatedBoardManager::SelectFrame(1);
    Open();
    EXPECT_LT(BodyOf(*runner)->Position().z, -10);
    EXPECT_FALSE(BodyOf(*leaves)->IsActiveInScene());
}

TEST_F(BoardIn3D, EachBoardKeepsItsCamera)
{
    Open();
    TBOrbit* const orbit = Board3DManager::GetCurrentTBOrbit();
    EXPECT_EQ(Camera::Main(), orbit->Object()->Find<Camera>());
    Step();
    const float yaw = orbit->yaw;
    orbit->SetIdealYaw(yaw + 70);
    orbit->SetIdealDistance(40);
    orbit->idealPanOffset = {10, 0, 5};
    Step(300);
    const Vector3 place = Camera::Main()->Object()->Position();
    OpenProject::SetEdited(false);
    Close();
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "to look round changes nothing";
    EXPECT_EQ(Camera::Main(), BoardCameras::mainCamera());

    BoardManager::SelectBoard(0);
    Open();
    Step();
    EXPECT_EQ(Board3DManager::GetCurrentTBOrbit()->yaw, yaw);
    Close();
    BoardManager::SelectBoard(1);
    Open();
    Step();
    EXPECT_LT(Vector3::Distance(Camera::Main()->Object()->Position(), place), 0.01f);
}

TEST_F(BoardIn3D, ItsCameraIsKeptWhateverTheCoachLooksThrough)
{
    using Cell = CameraPopUpController::CameraPosition;
    const auto player = AddPlayer(3, {0.25f, 0.5f});
    const auto choose = [](Cell cell) {
        PopUpController::OpenCameraPopUp({});
        PopUpController::Get<CameraPopUpController>()->CameraItemClicked(cell);
        Step();
    };
    const auto eyes = [&] {
        Camera::Main()->Object()->Find<FollowTap>()->SetTarget(BodyOf(*player), false);
        Step(300);
        Camera::Main()->Object()->Find<FollowTap>()->SetDiskCameraTarget(BodyOf(*player), true);
        Step();
    };
    const struct
    {
        const char* what;
        std::function<void()> look;
        float distance;
    } cases[] = {{"his own view", [] {}, 0.01f},
                 {"from the middle", [&] { choose(Cell::center); }, 0.01f},
                 {"from the middle, twice", [&] { choose(Cell::center), choose(Cell::center); }, 0.01f},
                 {"through a player's eyes", eyes, 100}};
    for (const auto& [what, look, distance] : cases) {
        SCOPED_TRACE(what);
        Current().m_Board3DCameraInfo.reset();
        Open();
        Step();
        choose(Cell::left);
        TBOrbit* const orbit = Board3DManager::GetCurrentTBOrbit();
        orbit->SetIdealYaw(200);
        orbit->SetIdealDistance(40);
        Step(300);
        look();
        EditingMode::WorkEnds(); // the window closes
        ASSERT_TRUE(Current().m_Board3DCameraInfo);
        const BoardView3DCameraInfo stored = *Current().m_Board3DCameraInfo;
        EXPECT_NEAR(stored.yaw, 200, 0.1f);
        EXPECT_NEAR(stored.distance, 40, 0.1f);
        Close();
        const BoardView3DCameraInfo left = *Current().m_Board3DCameraInfo;
        EXPECT_NEAR(left.yaw, 200, 0.1f);
        EXPECT_NEAR(left.distance, 40, 0.1f);
        EXPECT_LT(Vector3::Distance(left.panOffset, stored.panOffset), distance);

        BoardManager::SelectBoard(0); // another one
        Open();
        Step();
        ASSERT_TRUE(Board3DManager::GetCurrentTBOrbit());
        EXPECT_NEAR(Board3DManager::GetCurrentTBOrbit()->yaw, 0, 0.1f);
        Close();
        BoardManager::SelectBoard(1);
    }
}

TEST_F(BoardIn3D, TheFirstViewShowsWhatIsWritten)
{
    AddPlayer(3, {0.3f, 0.3f});
    const auto text = Current().m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
    text->properties.text = QStringLiteral("Press");
    text->SetNormPosition({0.9f, 0.9f}, true);
    Open();
    Step();
    ASSERT_TRUE(BodyOf(*text));
    const Bounds letters = BodyOf(*text)->FindBelow<Collider>(true)->WorldBounds();
    for (const Vector3 corner : {letters.Min(), letters.Max()}) {
        const Vector3 seen = Camera::Main()->WorldToViewport(corner);
        EXPECT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1) << seen.x << ' ' << seen.y;
    }
}

TEST_F(BoardIn3D, PlayersWithOneIdGetTheirOwn)
{
    const auto first = AddPlayer(3, {0.25f, 0.5f});
    const auto second = AddPlayer(4, {0.5f, 0.5f});
    const auto nameless = AddPlayer(5, {0.75f, 0.5f});
    second->m_ObjectModel->m_UniqueId = first->m_ObjectModel->m_UniqueId;
    nameless->m_ObjectModel->m_UniqueId = {};
    Open();
    EXPECT_EQ(Board3DManager::playerHash.size(), 3u);
    for (const auto& player : {first, second, nameless})
        EXPECT_EQ(Board3DManager::playerHash[player->m_ObjectModel->m_UniqueId].Get(), BodyOf(*player));
}

TEST_F(BoardIn3D, LinesFollowThePlayersAndAStillSceneRests)
{
    const auto first = AddPlayer(3, {0.25f, 0.5f});
    const auto second = AddPlayer(4, {0.5f, 0.5f});
    const auto line = Current().m_Connectors.AddNewConnector();
    line->isVisible = true;
    line->AddPlayer(first->m_ObjectModel->m_UniqueId);
    line->AddPlayer(second->m_ObjectModel->m_UniqueId);
    Open();
    Step(5);
    const auto ends = [] {
        const LineRenderer* drawn = Board3DManager::instance()->Object()->FindBelow<LineRenderer>();
        return std::pair(drawn->Object()->PointToWorld(drawn->Points()[0]),
                         drawn->Object()->PointToWorld(drawn->Points()[1]));
    };
    BodyOf(*second)->SetPosition({10, 0, 20});
    Step(5);
    EXPECT_LT(Vector3::Distance(ends().first, BodyOf(*first)->Position()), 0.1f);
    EXPECT_LT(Vector3::Distance(ends().second, {10, 0, 20}), 0.1f);
    const unsigned changes = Scene::ChangeCount();
    Step(5);
    EXPECT_EQ(Scene::ChangeCount(), changes) << "nothing is drawn any more";

    Close();
    EXPECT_TRUE(Main::connectorViewer2D()->Object()->FindBelow<LineRenderer>()) << "those of the 2D board";
}

TEST_F(BoardIn3D, LinesBreakWhereSomeoneIsAbsentAsOnTheBoard)
{
    const auto line = Current().m_Connectors.AddNewConnector();
    line->isVisible = true;
    for (int i = 0; i < 5; ++i)
        line->AddPlayer(AddPlayer(3 + i, {0.1f + 0.15f * float(i), 0.5f})->m_ObjectModel->m_UniqueId);
    Player(Current(), 5)->DropPlayerOutOfField(true);
    const auto shown = [](const SceneObject& lines) {
        std::string parts;
        for (const LineRenderer* part : lines.FindAllBelow<LineRenderer>())
            parts += part->IsEnabled() ? '1' : '0';
        return parts;
    };
    BoardManager::UpdateConnectors();
    EXPECT_EQ(shown(*Main::connectorViewer2D()->Object()), "1001");
    Open();
    Step(5);
    EXPECT_EQ(shown(*Board3DManager::instance()->Object()), "1001");
}

TEST_F(BoardIn3D, OfCrossingLinesTheSameOneIsOnTopFromAllSides)
{
    const Vector2 ends[] = {{0.2f, 0.5f}, {0.9f, 0.5f}, {0.5f, 0.1f}, {0.5f, 0.7f}};
    for (int i = 0; i < 4; i += 2) {
        const auto line = Current().m_Connectors.AddNewConnector();
        line->isVisible = true;
        for (const int end : {i, i + 1})
            line->AddPlayer(AddPlayer(3 + end, ends[end])->m_ObjectModel->m_UniqueId);
    }
    Open();
    const std::vector<LineRenderer*> lines = Board3DManager::instance()->Object()->FindAllBelow<LineRenderer>();
    ASSERT_EQ(lines.size(), 2u);
    for (const Camera* camera : Board3DManager::camerasParent->FindAllBelow<Camera>(true))
        EXPECT_LT(DrawList::OrderOf(*camera, *lines[0]), DrawList::OrderOf(*camera, *lines[1]))
            << qPrintable(camera->Object()->Name);
}

TEST_F(BoardIn3D, SizesFollowTheUserTheItemAndTheField)
{
    const auto player = AddPlayer(3, {0.25f, 0.5f});
    const auto goal = AddItem(OBJECT_TYPE::GOAL_FRONT, {0.5f, 0.5f});
    const auto cone = AddItem(OBJECT_TYPE::CONE, {0.7f, 0.5f});
    cone->size = 10; // twice as large
    Open();
    const auto height = [](const ObjectView& view) { return BodyOf(view)->WorldScale().y; };
    const float ofPlayer = height(*player), ofGoal = height(*goal), ofCone = height(*cone);
    Board3DManager::instance()->SetObjectsScale(2, true, false);
    EXPECT_NEAR(height(*player) / ofPlayer, 2, 0.001f);
    EXPECT_NEAR(height(*goal) / ofGoal, 1, 0.001f) << "goals stay out of it";
    EXPECT_NEAR(height(*cone) / ofCone, 2, 0.001f);
    EXPECT_NEAR(ofCone / ofGoal, 2, 0.001f);
    EXPECT_NEAR(LowestPointOf(*BodyOf(*player)), 0, 0.001f);
}

TEST_F(BoardIn3D, APlayersOwnModelCountsAmongPeople)
{
    const struct
    {
        MODEL team;
        int own;
        MODEL worn;
    } CASES[] = {{MODEL::ADULT_MALE, -1, MODEL::ADULT_MALE},
                 {MODEL::ADULT_MALE, int(MODEL::KID_FEMALE), MODEL::KID_FEMALE},
                 {MODEL::KID_MALE, int(MODEL::ADULT_MALE), MODEL::ADULT_MALE},
                 {MODEL::GLAD, int(MODEL::KID_MALE), MODEL::KID_MALE}, // which is a man
                 {MODEL::BUTTON, int(MODEL::KID_FEMALE), MODEL::BUTTON}};
    const auto player = Player(Current(), 3);
    for (const auto& [team, own, worn] : CASES) {
        OpenProject::m_CurrentTeam1Model->Set3dModel(team);
        player->Player()->m_Model3D = own;
        EXPECT_EQ(Board3DManager::EffectiveModel(*player), worn) << int(team) << ' ' << own;
    }
}

TEST_F(BoardIn3D, NameTagsSayWhatTheUserWants)
{
    const auto player = Player(Current(), 3);
    player->Player()->m_Number = "10";
    player->Player()->SetName("John Smith");
    const struct
    {
        bool names;
        bool numbers;
        MODEL model;
        const char* text;
    } CASES[] = {{true, false, MODEL::ADULT_MALE, "J. Smith"},
                 {false, true, MODEL::ADULT_MALE, "10"},
                 {true, true, MODEL::ADULT_MALE, "10-J. Smith"},
                 {true, true, MODEL::BUTTON, "J. Smith"}, // which has its number on it
                 {false, false, MODEL::ADULT_MALE, ""}};
    for (const auto& [names, numbers, model, text] : CASES) {
        UserSettings::m_ShowHomeTeamName3D = names;
        UserSettings::m_ShowHomeTeamNumber3D = numbers;
        OpenProject::m_CurrentTeam1Model->Set3dModel(model);
        EXPECT_EQ(NameTags::TextFor(*player->Player()), text);
    }
    player->Player()->m_Number.clear();
    OpenProject::m_CurrentTeam1Model->Set3dModel(MODEL::ADULT_MALE);
    UserSettings::m_ShowHomeTeamNumber3D = true;
    EXPECT_EQ(NameTags::TextFor(*player->Player()), "");
}

} // namespace
