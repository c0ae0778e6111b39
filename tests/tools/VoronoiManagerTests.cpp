#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "input/Drag.h"
#include "project/BoardManager.h"
#include "project/BoardSceneFixture.h"
#include "shell/ProgramRun.h"
#include "shell/Sports.h"
#include "tools/zones/VoronoiManager.h"

namespace {

class Zones : public BoardSceneFixture
{
protected:
    Zones()
    {
        FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = BoardManager::Field2DCollider()->WorldBounds();
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Program"))->Add<Component>(); // carries the tasks
        BoardManager::ShowGameObjects(board);
        manager = Scene::Find("2dView/Zones")->Find<VoronoiManager>();
        board->m_VoronoiEnabled = true;
    }

    static std::shared_ptr<PlayerView> Player(const BoardView& board, int index)
    {
        return board.m_TeamView1.m_PlayerViewList.at(index);
    }
    static std::shared_ptr<ConnectorView> AddGroup(BoardView& board, Color color, const std::vector<int>& players)
    {
        const auto group = board.m_VoronoiHightlights.AddNewConnector();
        group->color = color;
        group->isVisible = true;
        for (const int index : players)
            group->AddPlayer(Player(board, index)->m_ObjectModel->m_UniqueId);
        return group;
    }
    std::optional<Color> ColorOf(const PlayerView& player) const
    {
        for (const auto& zone : *manager->Zones())
            if (zone.player == player.m_ObjectModel->m_UniqueId)
                return zone.color;
        ADD_FAILURE() << "has no zone";
        return {};
    }
    std::vector<QUuid> Owners() const
    {
        std::vector<QUuid> owners;
        for (const auto& zone : *manager->Zones())
            owners.push_back(zone.player);
        return owners;
    }
    /// From the lowest to the greatest corner of all zones.
    Rect Covered() const
    {
        Bounds covered{manager->Zones()->front().corners.front(), {}};
        for (const auto& zone : *manager->Zones())
            for (const Vector2 corner : zone.corners)
                covered.Encapsulate(corner);
        return {covered.Min().x, covered.Min().y, covered.Size().x, covered.Size().y};
    }

    VoronoiManager* manager = nullptr;
};

constexpr Color HOME_COLOR{1, 0, 0, 1};
constexpr Color AWAY_COLOR{0, 0, 1, 1};
constexpr Color RED_FILLING{1, 0, 0, 0.3f};
constexpr Color BLUE_FILLING{0, 0, 1, 0.3f};

TEST_F(Zones, WhoeverCoachesHasNone)
{
    const auto coach = Player(*board, 0), player = Player(*board, 1);
    coach->SetNormPosition({0.5f, 0.02f}, true);
    player->SetNormPosition({0.5f, 0.5f}, true);
    EXPECT_EQ(Owners().size(), 2u);
    coach->Player()->m_Position = SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport);
    EXPECT_EQ(Owners(), std::vector{player->m_ObjectModel->m_UniqueId});
}

TEST_F(Zones, FollowTheBoard)
{
    const auto one = Player(*board, 0), other = Player(*board, 1);
    EXPECT_TRUE(manager->Zones()->empty());
    one->SetNormPosition({0.25f, 0.5f}, true);
    ASSERT_EQ(Owners(), std::vector{one->m_ObjectModel->m_UniqueId});
    const Rect field = Covered();
    other->SetNormPosition({0.75f, 0.5f}, true);
    ASSERT_EQ(manager->Zones()->size(), 2u);
    EXPECT_EQ(Covered(), field);
    other->DropPlayerOutOfField(true);
    EXPECT_EQ(Owners(), std::vector{one->m_ObjectModel->m_UniqueId});
    board->m_VoronoiEnabled = false;
    EXPECT_FALSE(manager->Zones());
}

TEST_F(Zones, HaveTheColorOfTheirPlayersGroup)
{
    AddGroup(*board, HOME_COLOR, {0, 1});
    AddGroup(*board, AWAY_COLOR, {1, 2})->isVisible = false;
    Player(*board, 0)->SetNormPosition({0.2f, 0.5f}, true);
    EXPECT_EQ(ColorOf(*Player(*board, 0)), RED_FILLING);
    Player(*board, 1)->SetNormPosition({0.4f, 0.5f}, true);
    EXPECT_EQ(ColorOf(*Player(*board, 1)), RED_FILLING) << "who came later";
    Player(*board, 2)->SetNormPosition({0.6f, 0.5f}, true);
    EXPECT_EQ(ColorOf(*Player(*board, 2)), std::nullopt);
}

TEST_F(Zones, FollowTheKeyFrameOnShow)
{
    const auto animation = std::make_shared<AnimatedBoardView>(team1, team2);
    OpenProject::m_CurrentBoardView = animation;
    CurrentAnimation::AnimatedBoardSelected(animation);
    BoardManager::ShowGameObjects(animation);
    animation->m_VoronoiEnabled = true;
    const auto player = Player(*animation, 0);
    player->SetNormPosition({0.5f, 0.5f}, true);
    AnimatedBoardManager::NextFrame(true);
    AnimatedBoardManager::NextFrame(true);
    AddGroup(*animation, AWAY_COLOR, {0})->startIndex = 1;
    AddGroup(*animation, HOME_COLOR, {0})->endIndex = 1;
    const std::optional<Color> expected[] = {RED_FILLING, BLUE_FILLING, BLUE_FILLING};
    for (const int frame : {0, 1, 2}) {
        AnimatedBoardManager::SelectFrame(frame);
        EXPECT_EQ(ColorOf(*player), expected[frame]) << frame;
    }
    player->DropPlayerOutOfField(true);
    EXPECT_TRUE(manager->Zones()->empty());
    AnimatedBoardManager::SelectFrame(0);
    EXPECT_EQ(manager->Zones()->size(), 1u);
}

TEST_F(Zones, ComeWithTheDropOfAPlayerFromTheInterface)
{
    Player(*board, 0)->SetNormPosition({0.2f, 0.5f}, true);
    const auto player = Player(*board, 1);
    Drag::DragObject(player->m_AssociatedGameObject, 100, 50, -27, true);
    EXPECT_EQ(manager->Zones()->size(), 1u) << "his place is in pixels";
    Drag::DropPlayer(1, 1, true);
    EXPECT_EQ(manager->Zones()->size(), 2u);
}

TEST_F(Zones, FillTheFieldOrAllOfAPhotoAndOfOpenGround)
{
    Player(*board, 0)->SetNormPosition({0.2f, 0.5f}, true);
    const auto covered = [&](FieldModel::FieldTexture drawing) {
        board->m_FieldModel.currentTexture = drawing;
        return Covered().Size();
    };
    const Vector2 pitch = covered(FieldModel::FieldTexture::FULL_PITCH);
    EXPECT_NEAR(pitch.x / pitch.y, 105.0f / 68.0f, 0.01f);
    const Vector2 all = BoardManager::Field2DCollider()->WorldBounds().Size().XY();
    EXPECT_EQ(covered(FieldModel::FieldTexture::PHOTO), all);
    EXPECT_EQ(covered(FieldModel::FieldTexture::TRIANGLE), all);
}

TEST_F(Zones, AreThoseOfTheBoardThatACameraDraws)
{
    Player(*board, 0)->SetNormPosition({0.2f, 0.5f}, true);
    Player(*board, 1)->SetNormPosition({0.6f, 0.5f}, true);
    const auto draws = [] {
        Camera::BeforeCulling(Camera::Main());
        const auto renderers = Scene::Find("2dView/Zones")->FindAllBelow<Renderer>();
        return std::ranges::any_of(renderers, [](Renderer* part) { return !part->CurrentMesh()->Indices.empty(); });
    };
    EXPECT_TRUE(draws());
    board->m_FieldModel.currentTexture = FieldModel::FieldTexture::CIRCLE;
    EXPECT_TRUE(draws()) << "on a round field, too";
    OpenProject::m_CurrentBoardView = std::make_shared<RegularBoardView>(team1, team2);
    BoardManager::SelectBoardUpdateGameObjects(board);
    EXPECT_FALSE(draws());
}

} // namespace
