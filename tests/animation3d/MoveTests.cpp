#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/Animated3DBall.h"
#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "animation3d/PoseController.h"
#include "board/AnimatedBoardView.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/ModelRenderer.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/field/FieldDrawings.h"
#include "shell/QualityDefines.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "view3d/Board3DManager.h"
#include "view3d/eightbit/PixelObject.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/stadium/Ground3D.h"

#include <set>

namespace {

using Type = AnimationAction::ACTION_TYPE;
using Playback = AnimatedBoard3DManager;

TEST(Segments, TakeTheirWayWithinTheirTime)
{
    using Keys = std::vector<Vector2>;
    struct Case
    {
        Frame::CurveRequest Request;
        Keys Expected;
    };
    for (const Case& c :
         {Case{{.maxSpeed = 5, .finalSpeed = 5, .totalTime = 2}, {{0, 5}, {0.5f, 5}, {1.5f, 5}, {2, 5}}},
          {{.maxSpeed = 5, .finalSpeed = 5, .totalTime = 2, .startingDelay = 0.4f},
           {{0, 0}, {0.39f, 0}, {0.4f, 5}, {0.8f, 5}, {1.6f, 5}, {2, 5}}},
          {{.startingSpeed = 0, .maxSpeed = 8, .finalSpeed = 8, .totalTime = 4, .forceStop = true},
           {{0, 0}, {1, 8}, {3, 8}, {4, 8}}},
          {{.startingSpeed = 0, .maxSpeed = 8, .totalTime = 4, .acceleration = 16},
           {{0, 0}, {0.5f, 8}, {4 - 8 / 48.0f, 8}, {4, 0}}}}) {
        Frame frame{std::make_shared<AnimatedPlayerFrameModel>()};
        frame.GenerateCurve(c.Request);
        const auto& keys = frame.speedCurve.Keys();
        ASSERT_EQ(keys.size(), c.Expected.size());
        for (size_t i = 0; i < keys.size(); ++i) {
            EXPECT_NEAR(keys[i].time, c.Expected[i].x, 1e-4f);
            EXPECT_NEAR(keys[i].value, c.Expected[i].y, 1e-4f);
        }
    }
}

/// Boards in metres from the middle of the field: x to the right, y away from the coach.
class Moves : public ProjectFixture
{
protected:
    Moves()
    {
        Clock::SetFixedStep(true);
        QualityDefines::SetAnimation3DInitialValues();
        BoardManager::SelectAnimationBoard(0);
    }

    static Vector2 Share(Vector2 place, bool isBall = false)
    {
        const float size = 1.015f * 16.0f / (isBall ? 15.75f : 15.95f); // as they are seen, floating before the board
        return {0.5f + place.x / (107.76f * size), 0.5f - place.y / (79.27f * size)};
    }
    std::shared_ptr<PlayerView> AddPlayer(int index, Vector2 place)
    {
        const std::shared_ptr<PlayerView> player = Player(Current(), index);
        player->SetNormPosition(Share(place), true);
        return player;
    }
    std::shared_ptr<ItemView> AddBall(Vector2 place)
    {
        return AddItem(ObjectModel::OBJECT_TYPE::BALL, Share(place, true));
    }
    static void NextFrame() { AnimatedBoardManager::NextFrame(true); }
    static void Move(ObjectView& view, Vector2 place)
    {
        view.SetNormPosition(Share(place, ObjectModel::IsBall(view.m_ObjectType())), true);
    }
    static void Fly(ItemView& ball, int frame) { ball.m_FrameList.at(size_t(frame))->m_IsFlying = true; }

    static void Open()
    {
        AnimatedBoardManager::SelectFrame(0);
        MainButtons::Instance()->Open3D();
    }
    template <class Kind = Animated3DPlayer>
    static Kind& In3D(const ObjectView& view)
    {
        return *Board3DManager::instance()->GetGameObjectFromObjectView(&view)->template Find<Kind>();
    }
    static Type ActionOf(const ObjectView& view, int frame)
    {
        return In3D(view).frames.at(size_t(frame))->GetCurrentActionType();
    }
    static Type BlockOf(const ObjectView& view, int frame)
    {
        return In3D(view).frames.at(size_t(frame))->GetCurrentPreActionType();
    }

    /// Plays all, and looks at everyone in each picture.
    void Play(
        const std::function<void()>& look = [] {}, int from = 0)
    {
        Playback* const playback = Playback::instance();
        struct Last
        {
            Vector3 Place;
            Vector3 Step;
        };
        std::map<const Animated3DObject*, Last> last;
        playback->PlayFrameInterval(from, Playback::numberOfFrames - 1);
        float seconds = 0.0f;
        for (; Playback::isPlaying; seconds += Clock::DeltaTime()) {
            for (const auto& object : playback->GetAnimatedObjects()) {
                const auto* const ball = dynamic_cast<const Animated3DBall*>(object.Get());
                const Vector3 now = ball ? ball->Place() : object->Object()->Position();
                if (const auto before = last.find(object.Get()); before != last.end()) {
                    const Vector3 step = now - before->second.Place;
                    if (ball)
                        EXPECT_LT(step.Length(), 1.1f) << "a ball jumps at " << Playback::elapsedTime;
                    else
                        EXPECT_LT(Vector3::Distance(step, before->second.Step) / Animated3DObject::modelScale, 0.2f)
                            << object->Object()->Name.toStdString() << " jumps at " << Playback::currentFrame << ' '
                            << Playback::elapsedTime;
                    before->second = {now, step};
                } else {
                    last[object.Get()] = {now, {}};
                }
            }
            look();
            MainLoop::StepFrame();
            ASSERT_LT(seconds, 60.0f) << "it has to end";
        }
        EXPECT_EQ(Playback::currentFrame, Playback::numberOfFrames - 1);
        for (const auto& [object, its] : last)
            if (!dynamic_cast<const Animated3DBall*>(object)) {
                EXPECT_LT(Vector3::Distance(object->Object()->Position(), its.Place), 0.2f)
                    << object->Object()->Name.toStdString();
            }
    }
};

TEST_F(Moves, ARunTakesAsLongAsARunnerNeeds)
{
    const auto runner = AddPlayer(3, {-15, 0});
    const auto walker = AddPlayer(4, {-15, 10});
    NextFrame();
    Move(*runner, {15, 0});
    Move(*walker, {-12, 10});
    Open();
    Animated3DPlayer& player = In3D(*runner);
    float fastest = 0.0f;
    float time = 0.0f;
    float slide = 0.0f;
    Vector3 feet[2];
    Play([&] {
        fastest = std::max(fastest, player.currentSpeed.x);
        time = std::max(time, Playback::elapsedTime);
        for (const int foot : {0, 1}) {
            const Vector3 now = player.FootPlace(BodyBone(int(BodyBone::RightToes) + foot));
            if (now.y < 0.035f && feet[foot].y < 0.035f && feet[foot].y > 0.0f)
                slide = std::max(slide, Vector2::Distance({now.x, now.z}, {feet[foot].x, feet[foot].z}));
            feet[foot] = now;
        }
    });
    const float top = QualityDefines::Animations3DSettings().playerMaxSpeed / 3.6f;
    EXPECT_NEAR(fastest, top, 1.0f);
    EXPECT_GT(time, 30 / top);
    EXPECT_LT(time, 30 / top * 1.6f);
    const float pictures = time * float(QualityDefines::GetVideoExportFPS());
    EXPECT_NEAR(player.frames[0]->frameCalculatedTotalTime * float(QualityDefines::GetVideoExportFPS()),
                std::round(pictures), 1.01f);
    EXPECT_LT(slide, 0.03f);
    EXPECT_NEAR(player.Object()->Position().x, 15, 0.2f);
    EXPECT_LT(In3D(*walker).frames[0]->maxSpeed, 3.0f) << "he has time";
}

TEST_F(Moves, ALongShotMakesNobodyRunFasterThanHeCan)
{
    const auto runner = AddPlayer(3, {-25, 10});
    AddPlayer(4, {-30, 0});
    AddPlayer(5, {30, 0});
    const auto ball = AddBall({-29.5f, 0});
    NextFrame();
    Move(*runner, {5, 10});
    Move(*ball, {29.5f, 0});
    NextFrame();
    Open();
    float fastest = 0.0f;
    Play([&] { fastest = std::max(fastest, In3D(*runner).currentSpeed.x); });
    EXPECT_LT(fastest, QualityDefines::Animations3DSettings().playerMaxSpeed / 3.6f * 1.02f);
}

TEST_F(Moves, ARunnerLeansOnlyWhileHeTurns)
{
    const auto runner = AddPlayer(3, {-25, 0});
    NextFrame();
    Move(*runner, {0, 0});
    NextFrame();
    Move(*runner, {0, 30});
    Open();
    const Animated3DPlayer& player = In3D(*runner);
    float inTurn = 0.0f;
    float later = 0.0f;
    for (Playback::instance()->PlayFrameInterval(0, 2); Playback::isPlaying; MainLoop::StepFrame()) {
        const float time = Playback::currentFrame == 1 ? Playback::elapsedTime : 10.0f;
        const Vector3 head = player.FootPlace(BodyBone::Head) - player.Object()->Position();
        if (time < 0.4f || (time > 0.55f && time < 1.2f))
            (time < 0.4f ? inTurn : later) = std::max(time < 0.4f ? inTurn : later, std::fabs(head.x));
    }
    EXPECT_GT(inTurn, 0.25f);
    EXPECT_LT(later, 0.15f);
}

/// How near the ball comes to a foot, the head or a hand of a player around a key frame.
class Touch
{
public:
    Touch(Animated3DPlayer& player, const Animated3DBall& ball, int keyFrame)
        : m_Player(&player), m_Ball(&ball), m_KeyFrame(keyFrame)
    {
    }
    void Look()
    {
        constexpr float AROUND = 0.07f;
        const Frame* const before = m_Player->FrameAt(m_KeyFrame - 1);
        const bool isNear = (Playback::currentFrame == m_KeyFrame &&
                             (Playback::elapsedTime < AROUND || m_KeyFrame + 1 == Playback::numberOfFrames)) ||
                            (before && Playback::currentFrame == m_KeyFrame - 1 &&
                             Playback::elapsedTime > before->frameCalculatedTotalTime - AROUND);
        if (!isNear)
            return;
        const float scale = Animated3DObject::modelScale;
        const Vector3 place = m_Ball->Place();
        const Vector3 ball{place.x, (place.y + RADIUS) * scale, place.z};
        for (const auto& [bone, thickness] : {std::pair{BodyBone::RightToes, 0.05f},
                                              {BodyBone::LeftToes, 0.05f},
                                              {BodyBone::Head, 0.14f},
                                              {BodyBone::RightHand, 0.05f},
                                              {BodyBone::LeftHand, 0.05f}})
            m_Gap = std::min(m_Gap, Vector3::Distance(m_Player->FootPlace(bone), ball) / scale - RADIUS - thickness);
    }
    float Gap() const { return m_Gap; }

private:
    static constexpr float RADIUS = 0.11f;
    Animated3DPlayer* m_Player;
    const Animated3DBall* m_Ball;
    int m_KeyFrame;
    float m_Gap = 100.0f;
};

constexpr float TOUCHES = 0.12f; ///< metres

TEST_F(Moves, APassGoesFromFootToFoot)
{
    const auto from = AddPlayer(3, {-10, 0});
    const auto to = AddPlayer(4, {8, 5});
    const auto ball = AddBall({-9.5f, 0});
    NextFrame();
    Move(*ball, {7.5f, 5});
    NextFrame();
    Open();
    EXPECT_EQ(int(ActionOf(*from, 0)), int(Type::SOCCER_PASS));
    EXPECT_EQ(int(ActionOf(*to, 1)), int(Type::SOCCER_SOCCER_PRE_CONTROL_BALL_GROUND));
    Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    for (const bool again : {false, true}) {
        float highest = 0.0f;
        Touch kick{In3D(*from), flown, 0};
        Touch trap{In3D(*to), flown, 1};
        auto* const rolls = flown.Object()->FindBelow<MeshRenderer>();
        const float radius = rolls->LocalBounds().extents.y * rolls->Object()->WorldScale().y;
        Play([&] {
            highest = std::max(highest, flown.Place().y);
            EXPECT_NEAR(rolls->WorldBounds().center.y, radius, 0.002f) << "it stays on the ground";
            kick.Look();
            trap.Look();
        });
        EXPECT_EQ(highest, 0.0f);
        EXPECT_LT(kick.Gap(), TOUCHES) << again;
        EXPECT_LT(trap.Gap(), TOUCHES) << again;
    }
}

TEST_F(Moves, AShortPassIsForWhomItReaches)
{
    const auto from = AddPlayer(3, {0, 0});
    const auto to = AddPlayer(4, {5.5f, 0});
    const auto ball = AddBall({0.5f, 0});
    NextFrame();
    Move(*ball, {3.9f, 0}); // on the board it still touches whom it comes from
    Open();
    EXPECT_EQ(In3D(*to).BallAt(1), &In3D<Animated3DBall>(*ball));
    EXPECT_EQ(ActionOf(*from, 0), Type::SOCCER_PASS);
}

TEST_F(Moves, APassOnTheRunDoesNotSlowHimDown)
{
    const auto runner = AddPlayer(3, {-20, 0});
    const auto mate = AddPlayer(4, {10, 10});
    const auto ball = AddBall({-19.5f, 0});
    NextFrame();
    Move(*runner, {-5, 0});
    Move(*ball, {-4.5f, 0});
    NextFrame();
    Move(*runner, {10, 0});
    Move(*ball, {9.5f, 10});
    Open();
    EXPECT_EQ(int(ActionOf(*runner, 1)), int(Type::SOCCER_PASS));
    Touch kick{In3D(*runner), In3D<Animated3DBall>(*ball), 1};
    Touch trap{In3D(*mate), In3D<Animated3DBall>(*ball), 2};
    float slowest = 100.0f;
    Play([&] {
        kick.Look();
        trap.Look();
        const float length = In3D(*runner).frames[0]->frameCalculatedTotalTime;
        if ((Playback::currentFrame == 0 && Playback::elapsedTime > length - 0.4f) ||
            (Playback::currentFrame == 1 && Playback::elapsedTime < 0.4f))
            slowest = std::min(slowest, In3D(*runner).currentSpeed.x);
    });
    EXPECT_GT(slowest, 5.0f);
    EXPECT_LT(kick.Gap(), TOUCHES);
    EXPECT_LT(trap.Gap(), TOUCHES);
}

class MovesOfAllSizes : public Moves, public testing::WithParamInterface<std::pair<float, TeamModel::PLAYER_3D_MODEL>>
{
};

TEST_P(MovesOfAllSizes, ACrossIsHeadedAndSaved)
{
    const auto& [scale, model] = GetParam();
    Preferences::SetInt("export_videoFPS", 30); // there is a picture of the very moment of each key frame
    UserSettings::m_PlayerScale3D = scale;
    OpenProject::m_CurrentTeam1Model->Set3dModel(model);
    OpenProject::m_CurrentTeam2Model->Set3dModel(model);
    AddPlayer(3, {35, 25});
    const auto striker = AddPlayer(4, {36, 4});
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    keeper->SetNormPosition(Share({51, 0}), true);
    const auto ball = AddBall({35, 24.5f});
    NextFrame();
    Move(*striker, {42, 2});
    Move(*ball, {42.5f, 2.3f});
    NextFrame();
    Move(*keeper, {51, 3 * scale});
    Move(*ball, {50.8f, 3.5f * scale});
    Fly(*ball, 0);
    Fly(*ball, 1);
    Open();
    EXPECT_EQ(int(ActionOf(*striker, 1)), int(Type::SOCCER_HEADER_JUMP));
    Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    Touch header{In3D(*striker), flown, 1};
    Touch save{In3D(*keeper), flown, 2};
    Play([&] {
        header.Look();
        save.Look();
    });
    if (!In3D(*striker).HasBody()) // a piece just slides
        return;
    EXPECT_TRUE(flown.IsHeldBy(In3D(*keeper)));
    EXPECT_LT(header.Gap(), TOUCHES);
    EXPECT_LT(save.Gap(), TOUCHES);

    Touch again{In3D(*striker), flown, 1}; // from the middle of his jump
    Play([&] { again.Look(); }, 1);
    EXPECT_LT(again.Gap(), TOUCHES);
    EXPECT_TRUE(flown.IsHeldBy(In3D(*keeper)));
}

INSTANTIATE_TEST_SUITE_P(Sizes, MovesOfAllSizes,
                         testing::Values(std::pair(1.0f, TeamModel::PLAYER_3D_MODEL::ADULT_MALE),
                                         std::pair(2.0f, TeamModel::PLAYER_3D_MODEL::ADULT_MALE),
                                         std::pair(1.0f, TeamModel::PLAYER_3D_MODEL::KID_FEMALE),
                                         std::pair(1.0f, TeamModel::PLAYER_3D_MODEL::BUTTON)));

TEST_F(Moves, AGoalkeeperMissesWhatPassesHim)
{
    const auto striker = AddPlayer(4, {30, 0});
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    keeper->SetNormPosition(Share({48, -1}), true);
    const auto ball = AddBall({30.5f, 0});
    NextFrame();
    Move(*keeper, {48, 2});
    Move(*ball, {53.5f, 3.5f});
    Open();
    EXPECT_EQ(int(ActionOf(*striker, 0)), int(Type::SOCCER_PASS));
    EXPECT_EQ(int(BlockOf(*keeper, 1)), int(Type::SOCCER_GK_BLOCK_DIVE_MISS));
    Play();
    EXPECT_FALSE(In3D<Animated3DBall>(*ball).IsHeldBy(In3D(*keeper)));
    EXPECT_NEAR(In3D<Animated3DBall>(*ball).Place().x, 53.5f, 0.2f);
}

TEST_F(Moves, AShotBesideTheGoalkeeperGoesIn)
{
    AddPlayer(4, {30, 0});
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    const auto ball = AddBall({30.5f, 0});
    NextFrame();
    for (const auto& [place, isCaught] :
         {std::pair(Vector2{51.5f, 0}, false), {{51.5f, 1}, false}, {{50, 0}, true}}) { // into the net, wide, saved
        AnimatedBoardManager::SelectFrame(1);
        keeper->SetNormPosition(Share(place), true);
        Move(*ball, place + Vector2{2, 3});
        Open();
        EXPECT_EQ(In3D(*keeper).BallAt(1) != nullptr, isCaught) << place.x << ' ' << place.y;
        MainButtons::Instance()->Close3D();
    }
}

TEST_F(Moves, BehindTheGoalLineEveryoneReachesWhatIsNotInTheGoal)
{
    using FieldTexture = FieldModel::FieldTexture;
    struct Case
    {
        FieldTexture Field;
        Vector2 His;
        Vector2 Its; ///< their tokens touch
        bool IsHis;
    };
    AddPlayer(3, {30, 0});
    const auto player = AddPlayer(4, {40, 0});
    const auto ball = AddBall({30.5f, 0});
    NextFrame();
    for (const Case& c : {Case{FieldTexture::FULL_PITCH, {51, 14}, {53.5f, 17}, true}, // a winger, who will cross it
                          {FieldTexture::FULL_PITCH, {51, 0}, {53.5f, 3}, false},      // a goal
                          {FieldTexture::RINKHOCKEY, {50, 3.9f}, {50, 0}, true}}) {    // behind the goal
        AnimatedBoardManager::SelectFrame(1);
        Current().m_FieldModel.currentTexture = c.Field;
        player->SetNormPosition(Share(c.His), true);
        Move(*ball, c.Its);
        Open();
        EXPECT_EQ(In3D(*player).BallAt(1) != nullptr, c.IsHis) << c.Its.x << ' ' << c.Its.y;
        MainButtons::Instance()->Close3D();
    }
}

TEST_F(Moves, WhoStandsBehindTheBallTakesTheCorner)
{
    const auto taker = AddPlayer(4, {54.5f, 37.6f});
    const auto ball = AddBall({52.8f, 34.2f}); // their tokens touch
    NextFrame();
    Move(*ball, {44, 0});
    Open();
    EXPECT_TRUE(In3D(*taker).BallAt(0));
}

TEST_F(Moves, AGoalkeeperGoesAShortWayBackWithoutTurningRound)
{
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    keeper->SetNormPosition(Share({51, 0}), true);
    for (const float x : {48.5f, 51.0f}) {
        NextFrame();
        Move(*keeper, {x, 0});
    }
    Open();
    Play([&] {
        if (Playback::currentFrame == 1 && Playback::elapsedTime > 0.3f) {
            EXPECT_LT(In3D(*keeper).Object()->Forward().x, -0.8f) << Playback::elapsedTime;
        }
    });
}

TEST_F(Moves, HandsThrowTheBall)
{
    const auto thrower = AddPlayer(3, {0, 38});
    const auto mate = AddPlayer(4, {6, 30});
    const auto ball = AddBall({0, 37.5f});
    NextFrame();
    Move(*ball, {6, 30.5f});
    Player(Current(), 3)->m_FrameList[0]->m_3DAnimationAction = Type::SOCCER_THROW_IN;
    Open();
    EXPECT_EQ(int(ActionOf(*thrower, 0)), int(Type::SOCCER_THROW_IN));
    Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    EXPECT_TRUE(flown.IsHeldBy(In3D(*thrower)));
    float highest = 0.0f;
    float left = 0.0f;
    Touch trap{In3D(*mate), flown, 1};
    Play([&] {
        trap.Look();
        highest = std::max(highest, flown.Place().y);
        if (left == 0.0f && !flown.IsHeldBy(In3D(*thrower)))
            left = Playback::elapsedTime;
    });
    EXPECT_NEAR(left, 0.62f, 0.05f);
    EXPECT_GT(highest, 1.8f);
    EXPECT_LT(highest, 4.0f);
    EXPECT_LT(trap.Gap(), TOUCHES);
}

TEST_F(Moves, NobodyStretchesWhileTheBallWouldHangInTheAir)
{
    const auto thrower = AddPlayer(3, {0, 38});
    const auto striker = AddPlayer(4, {6, 30});
    const auto ball = AddBall({0, 37.5f});
    NextFrame();
    Move(*ball, {6, 30.5f});
    Fly(*ball, 0);
    NextFrame();
    Move(*ball, {30, 10});
    Fly(*ball, 1);
    Player(Current(), 3)->m_FrameList[0]->m_3DAnimationAction = Type::SOCCER_THROW_IN;
    Open();
    const auto stretches = [](const ObjectView& view, int frame) {
        Playback::instance()->SetFrame(frame);
        In3D(view).PlayIdleAnimation();
        In3D(view).StepBody(0.0f);
        return In3D(view).IsIdling();
    };
    EXPECT_FALSE(stretches(*thrower, 0)) << "it is in his hands";
    EXPECT_TRUE(stretches(*striker, 0));
    EXPECT_TRUE(stretches(*thrower, 1));
    EXPECT_FALSE(stretches(*striker, 1)) << "he heads it";
}

TEST_F(Moves, WhoeverBendsDownSeesMoreThanGrass)
{
    const auto view = AddPlayer(3, {0, 0});
    Open();
    const Animated3DPlayer& player = In3D(*view);
    auto* const poses = player.Object()->Find<PoseController>();
    BodyPoser body(std::span(player.Object()->FindBelow<ModelRenderer>(true)->CurrentModel()->Header().Bones));
    struct Case
    {
        const char* Name;
        float Ahead = 0.9f;
        float Upright = 0.6f;
    };
    constexpr float ON_HIS_SIDE = -0.2f;
    for (const auto& [name, ahead, upright] : {Case{"Pass"},
                                               {"Header"},
                                               {"PickUp"},
                                               {"IdleSocks"},
                                               {"DiveLow", 0.35f, ON_HIS_SIDE},
                                               {"DiveHold", 0.35f, ON_HIS_SIDE},
                                               {"DiveHighHold", 0.35f, ON_HIS_SIDE}}) {
        const Clip& clip = *Clips::Shared().Find(name);
        for (float time = 0.0f; time < clip.Length; time += 0.05f) {
            body.Take(clip.At(time));
            poses->Show(body.Pose());
            const Vector3 eyes = player.referenceCamera->Forward();
            EXPECT_GT(eyes.y, -0.2f) << name << " at " << time;
            EXPECT_GT(Vector3::Dot(eyes, player.Object()->Forward()), eyes.y > 0.0f ? 0.5f : ahead)
                << name << " at " << time << ": he looks ahead";
            EXPECT_GT(player.referenceCamera->Up().y, upright) << name << " at " << time << ": upright";
        }
    }
}

TEST_F(Moves, ABallThatNobodyTakesFallsAndComesToRest)
{
    AddPlayer(3, {0, 0});
    const auto ball = AddBall({0.5f, 0});
    NextFrame();
    Move(*ball, {20, 0});
    NextFrame();
    Player(Current(), 3)->m_FrameList[0]->m_3DAnimationAction = Type::SOCCER_THROW_IN;
    Open();
    float height = 1.0f;
    Play([&] { height = In3D<Animated3DBall>(*ball).Place().y; });
    EXPECT_EQ(height, 0.0f);
    EXPECT_NEAR(In3D<Animated3DBall>(*ball).Place().x, 20, 0.1f);
}

TEST_F(Moves, AGoalkeeperThrowsWhatHeHasSaved)
{
    AddPlayer(4, {30, 0});
    const auto mate = Current().m_TeamView2.m_PlayerViewList.at(3);
    mate->SetNormPosition(Share({30, 20}), true);
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    keeper->SetNormPosition(Share({51, 0}), true);
    const auto ball = AddBall({30.5f, 0});
    NextFrame();
    Move(*ball, {50.5f, 0});
    NextFrame();
    Move(*keeper, {44, 4});
    Move(*ball, {43.5f, 4});
    NextFrame();
    Move(*ball, {30.5f, 20});
    Open();
    EXPECT_EQ(int(BlockOf(*keeper, 1)), int(Type::SOCCER_GK_BLOCK_SCOOP_HOLD));
    EXPECT_EQ(int(ActionOf(*keeper, 1)), int(Type::SOCCER_GK_HAND_BALL_MOTION));
    EXPECT_EQ(int(ActionOf(*keeper, 2)), int(Type::SOCCER_GK_DIST_GROUND_UNDERARM));
    const Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    Touch save{In3D(*keeper), flown, 1};
    Touch trap{In3D(*mate), flown, 3};
    float low = 10.0f;
    Play([&] {
        save.Look();
        trap.Look();
        if (Playback::currentFrame == 1 && Playback::elapsedTime > 1.5f)
            low = std::min(low, flown.Place().y);
    });
    EXPECT_GT(low, 0.7f) << "he carries it";
    EXPECT_LT(save.Gap(), TOUCHES);
    EXPECT_LT(trap.Gap(), TOUCHES);
}

TEST_F(Moves, AGoalkeeperTurnsToWhomHeThrowsAtOnce)
{
    AddPlayer(4, {30, 0});
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    keeper->SetNormPosition(Share({51, 0}), true);
    const auto mate = Current().m_TeamView2.m_PlayerViewList.at(3);
    mate->SetNormPosition(Share({49, 25}), true);
    const auto ball = AddBall({30.5f, 0});
    NextFrame();
    Move(*ball, {50.5f, 0});
    NextFrame();
    Move(*ball, {49, 24.5f});
    Open();
    EXPECT_EQ(int(BlockOf(*keeper, 1)), int(Type::SOCCER_GK_BLOCK_SCOOP_HOLD));
    const Animated3DBall& thrown = In3D<Animated3DBall>(*ball);
    bool wasHeld = false;
    std::optional<Vector3> looked;
    Play([&] {
        const bool isHeld = thrown.IsHeldBy(In3D(*keeper));
        if (wasHeld && !isHeld && !looked)
            looked = In3D(*keeper).Object()->Forward();
        wasHeld = isHeld;
    });
    ASSERT_TRUE(looked);
    EXPECT_GT(looked->z, 0.9f);
}

TEST_F(Moves, ABallThatAHandRaisedStaysThereUntilAPlayerTakesIt)
{
    AddPlayer(3, {-11, 0});
    const auto striker = AddPlayer(4, {10, 0});
    AddPlayer(5, {30, 0});
    const auto ball = AddBall({-10, 0});
    NextFrame();
    Move(*ball, {0, 0});
    NextFrame();
    Move(*ball, {9.5f, 0});
    NextFrame();
    Move(*ball, {29.5f, 0});
    Open();
    const Animated3DBall& hung = In3D<Animated3DBall>(*ball);
    auto* const hand = hung.Object()->Find<Object3DManipulator>();
    Object3DManipulator::SetCurrentTarget(hung.Object());
    hand->SetMovementType(Object3DManipulator::MovementType::Elevation);
    hand->OnInputDown(Input::MousePosition());
    hand->OnInputDrag({0, 50});
    hand->OnInputUp();
    const float height = hung.Place().y;
    EXPECT_NEAR(height, 2, 0.1f);
    EXPECT_TRUE(In3D(*striker).BallAt(2));
    Play([&] {
        if (Playback::currentFrame == 0) {
            EXPECT_NEAR(hung.Place().y, height, 0.01f) << Playback::elapsedTime;
        }
    });
    EXPECT_EQ(hung.Place().y, 0.0f);
}

TEST_F(Moves, ACoachLooksWhereAHandTurnsHim)
{
    const auto coach = AddItem(ObjectModel::OBJECT_TYPE::COACH_BLACK, Share({0, -30}));
    AddBall({20, 0});
    NextFrame();
    Open();
    SceneObject* const figure = In3D(*coach).Object();
    figure->Find<Object3DManipulator>()->SetMovementType(Object3DManipulator::MovementType::Rotation);
    figure->Find<Object3DManipulator>()->OnInputDown(Input::MousePosition());
    figure->Find<Object3DManipulator>()->OnInputDrag({70, 0});
    figure->Find<Object3DManipulator>()->OnInputUp();
    const float yaw = figure->Euler().y;
    Playback::instance()->SetFrame(1);
    EXPECT_NEAR(figure->Euler().y, yaw, 0.1f);
}

TEST_F(Moves, PickingUpIsOfferedOnce)
{
    const auto player = AddPlayer(3, {0, 0});
    AddBall({0.5f, 0});
    NextFrame();
    player->m_FrameList[0]->m_3DAnimationAction = Type::GET_BALL_FROM_GROUND_INPLACE;
    Open();
    EXPECT_EQ(int(ActionOf(*player, 0)), int(Type::GET_BALL_FROM_GROUND_INPLACE)) << "as files have it";
    const PoseController::Choice choice = In3D<PoseController>(*player).Actions();
    EXPECT_EQ(int(choice.Current), int(Type::GET_BALL_FROM_GROUND));
    EXPECT_EQ(std::ranges::count(choice.Possible, Type::GET_BALL_FROM_GROUND), 1);
    EXPECT_EQ(std::ranges::count(choice.Possible, Type::GET_BALL_FROM_GROUND_INPLACE), 0);
}

TEST_F(Moves, BasketballPlayersDribblePassAndShoot)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    const auto guard = AddPlayer(0, {-10, 0});
    const auto centre = AddPlayer(4, {8, 5});
    const auto ball = AddBall({-9.5f, 0});
    NextFrame();
    Move(*guard, {0, 0});
    Move(*ball, {0.5f, 0});
    NextFrame();
    Move(*ball, {7.5f, 5});
    NextFrame();
    Move(*ball, {16, 0});
    Fly(*ball, 2);
    Open();
    EXPECT_EQ(int(ActionOf(*guard, 0)), int(Type::BKT_MOTION_WITH_BALL));
    EXPECT_EQ(int(ActionOf(*guard, 1)), int(Type::BKT_PASS));
    EXPECT_EQ(int(BlockOf(*centre, 2)), int(Type::BKT_PRE_RECEIVE_PASS));
    EXPECT_EQ(int(ActionOf(*centre, 2)), int(Type::BKT_SHOOT_JUMP));
    const Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    Touch catches{In3D(*centre), flown, 2};
    int bounces = 0;
    float hand = 0.0f;
    float before = 1.0f;
    float highest = 0.0f;
    Play([&] {
        catches.Look();
        const float height = flown.Place().y;
        if (Playback::currentFrame == 0) {
            bounces += height < 0.2f && before >= 0.2f;
            const Vector3 reach = In3D(*guard).FootPlace(BodyBone::RightHand) - flown.Place();
            if (Playback::elapsedTime > 0.5f)
                hand = std::max(hand, std::hypot(reach.x, reach.z) / Animated3DObject::modelScale);
        }
        before = height;
        highest = std::max(highest, height);
    });
    EXPECT_GE(bounces, 2);
    EXPECT_LT(hand, 0.25f) << "goes with the ball";
    EXPECT_LT(catches.Gap(), TOUCHES);
    EXPECT_GT(highest, 3.05f);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, ABallInTheAirIsForWhoeverGetsItOrForTheBasket)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    const Vector2 ring{FieldDrawings::SizeOf(Current().m_FieldModel.currentTexture)->x / 2 - 1.575f, 0};
    const auto guard = AddPlayer(0, {30, 0});
    const auto centre = AddPlayer(4, {40, 4});
    const auto below = AddPlayer(3, ring + Vector2{1, 0});
    const auto ball = AddBall({30.5f, 0});
    NextFrame();
    Move(*ball, {39.5f, 4});
    Fly(*ball, 0);
    NextFrame();
    Move(*ball, ring);
    Fly(*ball, 1);
    Open();
    EXPECT_EQ(int(ActionOf(*guard, 0)), int(Type::BKT_PASS));
    EXPECT_EQ(int(ActionOf(*centre, 1)), int(Type::BKT_SHOOT_JUMP));
    EXPECT_TRUE(In3D(*below).BallAt(2)) << "it falls into his hands";

    guard->m_FrameList[0]->m_3DAnimationAction = Type::BKT_SHOOT_JUMP; // the coach's wish
    Playback::instance()->RecalculatepathsAndActions();
    std::array<float, 3> highest{}; // in each key frame
    Play([&] {
        float& height = highest.at(size_t(Playback::currentFrame));
        height = std::max(height, In3D<Animated3DBall>(*ball).Place().y);
    });
    EXPECT_GT(highest[0], 3.05f);
    EXPECT_GT(highest[1], 3.05f);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, AShortThrowIsSoonThere)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    AddPlayer(4, {0, 0});
    const auto ball = AddBall({0.5f, 0});
    NextFrame();
    Move(*ball, {5, 0});
    Fly(*ball, 0);
    Open();
    const Animated3DBall& shot = In3D<Animated3DBall>(*ball);
    float flown = 0.0f;
    Play([&] {
        if (shot.isMoving && shot.Place().y > 2.2f)
            flown += Clock::DeltaTime();
        EXPECT_LT(shot.Place().y, 5.0f);
    });
    EXPECT_GT(flown, 0.3f);
    EXPECT_LT(flown, 1.2f);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, ABallGoesOverTheNet)
{
    Sports::m_CurrentSport = Sports::SPORTID::VOLLEY;
    const auto thrown = AddBall({-30, 5});
    const auto rolled = AddBall({-30, -5}); // both halves of its way lie on one side
    const auto close = AddBall({-2, 20});
    NextFrame();
    Move(*thrown, {35, 0});
    Move(*rolled, {-10, -5});
    rolled->m_FrameList[0]->m_IsFlying = false; // the coach's wish
    Move(*close, {30, 20});
    Open();
    const float net = 2.43f * Board3DManager::GetCurrentPitchScaleMultiplier();
    std::array<std::optional<float>, 2> heights; // as they come to the other side
    float rolls = 0.0f;
    float highest = 0.0f;
    Play([&] {
        for (const size_t i : {0, 1}) {
            const Vector3 place = In3D<Animated3DBall>(i ? *close : *thrown).Place();
            highest = std::max(highest, place.y);
            if (place.x >= 0.0f && !heights[i])
                heights[i] = place.y * Animated3DObject::modelScale;
        }
        rolls = std::max(rolls, In3D<Animated3DBall>(*rolled).Place().y);
    });
    EXPECT_GT(heights[0], net);
    EXPECT_GT(heights[1], net);
    EXPECT_EQ(rolls, 0.0f);
    EXPECT_LT(highest, 4.01f) << "not into the roof, however close to the net";
    const Vector3 end = In3D<Animated3DBall>(*thrown).Place();
    EXPECT_LT(Vector3::Distance(end, {35, 0, 0}), 0.5f);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, LargePlayersHitTheBasketToo)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    UserSettings::m_PlayerScale3D = 2.0f;
    AddPlayer(4, {0, 0});
    const auto ball = AddBall({0.5f, 0});
    NextFrame();
    Move(*ball, {30, 0});
    Fly(*ball, 0);
    Open();
    const Animated3DBall& shot = In3D<Animated3DBall>(*ball);
    float height = 0.0f;
    Play([&] {
        if (std::fabs(shot.Place().x - 30) < 0.3f)
            height = std::max(height, shot.Place().y * Animated3DObject::modelScale);
    });
    EXPECT_NEAR(height / Board3DManager::GetCurrentPitchScaleMultiplier(), 3.05f, 0.3f);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, AShotGoesInWhereAFingerNearlyHitTheRing)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    const FieldModel::FieldTexture court = Current().m_FieldModel.currentTexture;
    const float metre = Ground3D::UnitsPerMetre(court);
    const float ring = (FieldDrawings::SizeOf(court)->x / 2 - 1.575f) * metre;
    AddPlayer(4, {ring - 5 * metre, 2 * metre});
    const auto ball = AddBall({ring - 5 * metre, 2 * metre});
    NextFrame();
    Move(*ball, {ring - 0.5f * metre, 0.3f * metre});
    Fly(*ball, 0);
    Open();
    Play();
    const Vector3 end = In3D<Animated3DBall>(*ball).Place();
    EXPECT_NEAR(end.x, ring, 0.1f);
    EXPECT_NEAR(end.z, 0.0f, 0.1f);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, ARallyIsPlayedByHand)
{
    Sports::m_CurrentSport = Sports::SPORTID::VOLLEY;
    const auto server = AddPlayer(1, {-48, 10});
    const auto digger = AddPlayer(2, {35, 0});
    const auto spiker = AddPlayer(3, {8, -10});
    const auto ball = AddBall({-46, 10});
    NextFrame();
    Move(*ball, {31, 0}); // beside him: their tokens touch
    NextFrame();
    Move(*ball, {8, -7});
    NextFrame();
    Move(*ball, {-20, 10});
    Open();
    EXPECT_EQ(BlockOf(*digger, 1), Type::SOCCER_GK_REBOUND_BRELLOC);
    EXPECT_EQ(BlockOf(*spiker, 2), Type::BKT_PRE_BLOCK_SHOOT);
    Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    EXPECT_TRUE(flown.IsHeldBy(In3D(*server)));
    Playback::instance()->SetFrame(1);
    Touch still{In3D(*digger), flown, 1};
    still.Look();
    EXPECT_LT(still.Gap(), 0.15f) << "the key frame shows him with the ball";
    Touch dig{In3D(*digger), flown, 1};
    Touch hit{In3D(*spiker), flown, 2};
    float lowest = Numbers::NONE;
    Play([&] {
        dig.Look();
        hit.Look();
        if (Playback::currentFrame < 2)
            lowest = std::min(lowest, flown.Place().y);
    });
    EXPECT_LT(dig.Gap(), 0.15f) << "with his arms";
    EXPECT_LT(hit.Gap(), TOUCHES);
    EXPECT_GT(lowest, 0.5f) << "it never lies on the ground";
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, BasketballPlayersCatchOnTheRun)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    AddPlayer(0, {-10, 0});
    const auto runner = AddPlayer(4, {-10, 6});
    const auto ball = AddBall({-9.5f, 0});
    NextFrame();
    Move(*runner, {0, 6});
    Move(*ball, {0.5f, 6});
    NextFrame();
    Move(*runner, {10, 6});
    Move(*ball, {10.5f, 6});
    Open();
    EXPECT_EQ(int(BlockOf(*runner, 1)), int(Type::BKT_PRE_RECEIVE_PASS));
    Touch catches{In3D(*runner), In3D<Animated3DBall>(*ball), 1};
    float slowest = 100.0f;
    Play([&] {
        catches.Look();
        const float length = In3D(*runner).frames[0]->frameCalculatedTotalTime;
        if (Playback::currentFrame == 0 && Playback::elapsedTime > length - 0.4f)
            slowest = std::min(slowest, In3D(*runner).currentSpeed.x);
    });
    EXPECT_GT(slowest, 4.0f);
    EXPECT_LT(catches.Gap(), TOUCHES);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(Moves, BallsAreStoredAsHighAsTheyHang)
{
    BoardManager::SelectBoard(0);
    for (const auto type : {ObjectModel::OBJECT_TYPE::BALL, ObjectModel::OBJECT_TYPE::VOLLEY_BALL,
                            ObjectModel::OBJECT_TYPE::RUGBY_BALL}) {
        SCOPED_TRACE(ObjectModel::NameOf(type).toStdString());
        const std::shared_ptr<ItemView> ball = AddItem(type, Share({0, 0}, true));
        const auto hand = [&]() -> Object3DManipulator& { return In3D<Object3DManipulator>(*ball); };
        const auto height = [&] { return hand().Height() - hand().minHeight; };
        Open();
        EXPECT_EQ(height(), 0.0f) << "nobody has raised it";
        Object3DManipulator::SetCurrentTarget(hand().Object());
        hand().SetMovementType(Object3DManipulator::MovementType::Elevation);
        hand().OnInputDown(Input::MousePosition());
        hand().OnInputDrag({0, 50});
        hand().OnInputUp();
        EXPECT_NEAR(ball->m_Height, 2, 0.001f);
        MainButtons::Instance()->Close3D();
        Open();
        EXPECT_NEAR(height(), 2, 0.001f);
        MainButtons::Instance()->Close3D();
    }
}

TEST_F(Moves, WhateverIsChosenCanBePlayed)
{
    const auto striker = AddPlayer(4, {30, 0});
    const auto runner = AddPlayer(5, {25, -10});
    const auto keeper = Current().m_TeamView2.m_PlayerViewList.at(0);
    keeper->SetNormPosition(Share({49, -3}), true);
    const auto ball = AddBall({25.5f, -10});
    NextFrame();
    Move(*runner, {35, -8});
    Move(*ball, {30, 0.5f});
    NextFrame();
    Move(*runner, {40, -8});
    Move(*keeper, {49, 1});
    Move(*ball, {48.5f, 1});
    NextFrame();
    Move(*keeper, {44, 4});
    Move(*ball, {43.5f, 4});
    Open();
    const auto playEach = [&](PlayerView& view, int frame, Type AnimatedPlayerFrameModel::*choice, auto&& possible) {
        for (const Frame::Action* const action : std::vector(possible())) {
            SCOPED_TRACE(action->animationStateName.toStdString());
            view.m_FrameList[size_t(frame)].get()->*choice = action->type;
            Playback::instance()->RecalculatepathsAndActions();
            Playback::instance()->SetFrame(0);
            Play();
            const bool holds = frame == 2 && action->HoldsBallInTheEnd();
            if (holds) {
                EXPECT_TRUE(In3D<Animated3DBall>(*ball).IsHeldBy(In3D(view)));
            }
        }
        view.m_FrameList[size_t(frame)].get()->*choice = Type::UNSET;
    };
    size_t played = 0;
    for (const auto& view : {striker, runner})
        playEach(*view, 1, &AnimatedPlayerFrameModel::m_3DAnimationAction, [&] {
            played += In3D(*view).frames[1]->possibleActions.size();
            return In3D(*view).frames[1]->possibleActions;
        });
    playEach(*keeper, 2, &AnimatedPlayerFrameModel::m_3DAnimationPreAction, [&] {
        played += In3D(*keeper).frames[2]->possiblePreActions.size();
        return In3D(*keeper).frames[2]->possiblePreActions;
    });
    EXPECT_GT(played, 20u);
}

TEST_F(Moves, APinnedTextStaysWhereAFingerLeavesIt)
{
    const auto text = Current().m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT),
                                                         Current(), TextView::TextProperties::ForCurrentBoard(), false);
    text->SetMovable(false);
    text->SetNormPosition(Share({0, 0}), true);
    NextFrame();
    Open();
    SceneObject* const object = In3D<Animated3DObject>(*text).Object();
    auto* const hand = object->Find<Object3DManipulator>();
    hand->OnInputDown(Input::MousePosition());
    Input::AddMouseMove({300, 400});
    MainLoop::StepFrame();
    hand->OnInputDrag({});
    hand->OnInputUp();
    const Vector3 place = object->Position();
    EXPECT_GT(place.Length(), 1.0f);
    Playback::instance()->SetFrame(1);
    EXPECT_LT(Vector3::Distance(object->Position(), place), 0.1f);
    Playback::instance()->RecalculatepathsAndActions();
    EXPECT_LT(Vector3::Distance(object->Position(), place), 0.1f);
}

TEST_F(Moves, WhereTheBallIsAndWhoHasItIsTheSameFromEveryCamera)
{
    const auto near = AddPlayer(3, {-10, 0});
    const auto far = AddPlayer(4, {-10, 15});
    const auto keeper = AddPlayer(5, {40, 0});
    const auto ball = AddBall({-6.3f, 0}); // just within his reach
    const auto loose = AddBall({-5.3f, 15});
    NextFrame();
    Move(*ball, {37, 0});
    NextFrame();
    const auto throws = near->m_FrameList[0];
    const auto idles = far->m_FrameList[1]; // without a ball, there is nothing to throw
    throws->m_3DAnimationAction = idles->m_3DAnimationAction = Type::SOCCER_THROW_IN;
    idles->m_3DAnimationPreAction = Type::SOCCER_GK_BLOCK_DIVE;
    throws->m_IsActionMirrored = idles->m_IsActionMirrored = true;
    const float sizeBefore = UserSettings::PlayerScale();
    for (const int camera : {0, 1, 2, 3, 4})
        for (const bool isTilted : {false, true}) {
            SCOPED_TRACE(std::to_string(camera) + (isTilted ? " tilted" : ""));
            BoardCameras::ChangeCamera(camera, isTilted, false);
            Open();
            EXPECT_TRUE(In3D(*near).BallAt(0));
            EXPECT_FALSE(In3D(*far).BallAt(0));
            EXPECT_LT(Vector3::Distance(In3D<Animated3DBall>(*loose).Place(), {-5.3f, 0, 15}), 0.2f);
            EXPECT_TRUE(In3D(*keeper).BallAt(1));
            EXPECT_EQ(int(ActionOf(*near, 0)), int(Type::SOCCER_THROW_IN));
            EXPECT_NE(int(ActionOf(*far, 1)), int(Type::SOCCER_THROW_IN));
            MainButtons::Instance()->Close3D();
            for (const auto& frame : {throws, idles}) {
                EXPECT_EQ(int(frame->m_3DAnimationAction), int(Type::SOCCER_THROW_IN)) << "to look changes nothing";
                EXPECT_TRUE(frame->m_IsActionMirrored);
            }
            EXPECT_EQ(int(idles->m_3DAnimationPreAction), int(Type::SOCCER_GK_BLOCK_DIVE));
        }
    EXPECT_EQ(UserSettings::PlayerScale(), sizeBefore);
}

TEST_F(Moves, WhoComesOnStandsWhereHisKeyFrameHasHim)
{
    const auto runner = AddPlayer(3, {-15, 0});
    NextFrame();
    Move(*runner, {-5, 0});
    const auto second = AddPlayer(4, {20, 10});
    const auto secondBall = AddBall({20.5f, 10});
    NextFrame();
    const auto last = AddPlayer(5, {-30, -20});
    const auto lastBall = AddBall({30, -20});
    const auto hisBall = AddBall({-29.5f, -20});
    const auto coach = AddItem(ObjectModel::OBJECT_TYPE::COACH_BLACK, Share({-20, 25}));
    const struct
    {
        std::shared_ptr<AnimatedObjectView> view;
        int from;
        Vector2 place;
    } coming[] = {{second, 1, {20, 10}},    {secondBall, 1, {20, 10}}, {last, 2, {-30, -20}},
                  {lastBall, 2, {30, -20}}, {hisBall, 2, {-30, -20}},  {coach, 2, {-20, 25}}};
    Open();
    int pictures = 0;
    Playback::instance()->PlayFrameInterval(0, 2);
    for (; Playback::isPlaying; MainLoop::StepFrame(), ++pictures)
        for (const auto& [view, from, place] : coming) {
            const SceneObject& object = *Board3DManager::instance()->GetGameObjectFromObjectView(view.get());
            ASSERT_EQ(object.IsActiveInScene(), Playback::currentFrame >= from);
            if (!object.IsActiveInScene())
                continue;
            ASSERT_LT(Vector2::Distance({object.Position().x, object.Position().z}, place), 1.0f)
                << object.Name.toStdString() << " in key frame " << Playback::currentFrame;
        }
    EXPECT_GT(pictures, 50);
}

TEST_F(Moves, EveryoneWaitsWhilePaused)
{
    const auto from = AddPlayer(3, {-10, 0});
    AddPlayer(4, {8, 0});
    const auto ball = AddBall({-9.5f, 0});
    NextFrame();
    NextFrame();
    Move(*ball, {7.5f, 0});
    Open();
    Animated3DBall& flown = In3D<Animated3DBall>(*ball);
    const auto step = [](int pictures) {
        while (pictures-- > 0)
            MainLoop::StepFrame();
    };
    Playback::instance()->PlayFrameInterval(0, 2);
    step(10);
    Playback::instance()->SetPaused(true);
    const float time = Playback::elapsedTime;
    const Vector3 place = flown.Place();
    const Vector3 foot = In3D(*from).FootPlace(BodyBone::RightToes);
    step(200);
    EXPECT_TRUE(Playback::isPlaying);
    EXPECT_EQ(Playback::elapsedTime, time);
    EXPECT_EQ(flown.Place(), place);
    EXPECT_EQ(In3D(*from).FootPlace(BodyBone::RightToes), foot);
    Playback::instance()->SetPaused(false);
    step(150);
    EXPECT_FALSE(Playback::isPlaying);
    EXPECT_NEAR(flown.Place().x, 7.5f, 0.3f);
}

/// The small picture of someone in the middle of a clip.
PixelPictures::Moment PictureOf(const char* name, float time, bool isMirrored)
{
    const std::shared_ptr<Model> man = Model::Load("man");
    PlayerBody body(std::span(man->Header().Bones));
    PlayerBody::Placement here;
    body.Controller.Set("isMirrored", isMirrored);
    body.Controller.Play(name, time / PlayerBody::ClipOf(int(Type::SOCCER_PASS))->Length);
    body.Refresh(here);
    return PixelPictures::Of(body, {});
}

TEST_F(Moves, InEightBitsTheBallLeavesWhenThePictureKicks)
{
    const auto runner = AddPlayer(3, {-20, 0});
    AddPlayer(4, {10, 10});
    const auto ball = AddBall({-19.5f, 0});
    NextFrame();
    Move(*runner, {-5, 0});
    Move(*ball, {-4.5f, 0});
    NextFrame();
    Move(*ball, {9.5f, 10});
    Open();
    Board3DManager::instance()->SetEightBitMode(true);
    const PixelObject* const pixels = In3D(*runner).Object()->FindBelow<PixelObject>();
    ASSERT_TRUE(pixels);
    EXPECT_FALSE(In3D(*runner).Object()->FindBelow<ModelRenderer>()) << "his body is not seen";
    const float contact = PlayerBody::ClipOf(int(Type::SOCCER_PASS))->Contact;
    const int kick = PictureOf("SOCCER_PASS", contact, false).Number;
    ASSERT_NE(kick, PictureOf("SOCCER_PASS", contact - 0.1f, false).Number);
    std::vector<std::pair<int, bool>> run;
    bool hasLeft = false;
    float away = 0.0f;
    Play([&] {
        const PixelPictures::Moment& shown = pixels->Shown();
        if (Playback::currentFrame == 0 && (run.empty() || run.back() != std::pair(shown.Number, shown.IsMirrored)))
            run.emplace_back(shown.Number, shown.IsMirrored);
        const float before = std::exchange(
            away, Vector3::Distance(In3D<Animated3DBall>(*ball).Place(), In3D(*runner).Object()->Position()));
        if (Playback::currentFrame == 1 && !hasLeft && away > before + 0.1f) {
            hasLeft = true;
            EXPECT_EQ(shown.Number, kick);
        }
    });
    EXPECT_TRUE(hasLeft);
    const auto* const painted = In3D<Animated3DBall>(*ball).Object()->FindBelow<MeshRenderer>();
    EXPECT_FALSE(painted->IsEnabled()) << "it is white";
    std::set<std::pair<int, bool>> steps(run.begin(), run.end());
    EXPECT_GE(steps.size(), 8u) << "all of a run";
    Board3DManager::instance()->SetEightBitMode(false);
    EXPECT_TRUE(In3D(*runner).Object()->FindBelow<ModelRenderer>());
    EXPECT_FALSE(In3D(*runner).Object()->FindBelow<PixelObject>());
    EXPECT_TRUE(painted->IsEnabled());

    OpenProject::m_CurrentTeam1Model->Set3dModel(TeamModel::PLAYER_3D_MODEL::SHIRT);
    Board3DManager::instance()->UpdatePlayerModels();
    for (const bool active : {true, false}) {
        Board3DManager::instance()->SetEightBitMode(active);
        EXPECT_EQ(In3D(*runner).HasBody(), active) << "a shirt has no legs otherwise";
        Play();
    }
}

TEST_F(Moves, EightBitsLeaveTheProjectAsItIs)
{
    const auto player = AddPlayer(3, {-10, 0});
    const auto rival = AddPlayer(4, {8, 5});
    const auto ball = AddBall({-9.5f, 0});
    NextFrame();
    Move(*ball, {7.5f, 5});
    NextFrame();
    Type& chosen = rival->m_FrameList[1]->m_3DAnimationAction = Type::SOCCER_BLOCK_DEFENDING;
    player->m_FrameList[0]->m_BodyOrientation = BodyOrientation::Back;
    Open();
    EXPECT_EQ(int(ActionOf(*rival, 1)), int(Type::SOCCER_BLOCK_DEFENDING));
    OpenProject::SetEdited(false);
    Board3DManager& view = *Board3DManager::instance();
    view.SetEightBitMode(true);
    EXPECT_EQ(int(ActionOf(*rival, 1)), int(Type::SOCCER_SOCCER_PRE_CONTROL_BALL_GROUND));
    const float fastest = QualityDefines::Animations3DSettings().playerMaxSpeed / 3.6f;
    EXPECT_NEAR(In3D(*player).GetMaxSpeed(0), 0.6f * fastest, 0.01f);
    Playback::instance()->SetFrame(1);
    EXPECT_EQ(int(In3D<PoseController>(*rival).Actions().Current), int(Type::SOCCER_BLOCK_DEFENDING))
        << "it is still chosen";
    In3D<PoseController>(*rival).SetMirrored(true);
    view.UpdatePlayerModels();
    view.SetEightBitMode(false);
    EXPECT_EQ(int(chosen), int(Type::SOCCER_BLOCK_DEFENDING));
    EXPECT_EQ(int(ActionOf(*rival, 1)), int(Type::SOCCER_BLOCK_DEFENDING));
}

TEST(FrameTimes, InEightBitsFollowTheirOwnNumbers)
{
    FrameTime usual{
        .antecipationTime = 0.4f, .delayTime = 0.3f, .ballAntecipationTime = 0.2f, .positionOffeset = {1, 2}};
    FrameTime own = usual;
    own.antecipationTime8bit = 0.1f;
    own.delayTimeEightBit = 0.0f;
    own.ballAntecipationTime8bit = 0.05f;
    own.positionOffeset8bit = {0, 1};
    const auto numbers = [](const FrameTime& time) {
        return std::vector{time.GetAntecipationTime(), time.GetDelayTime(), time.GetBallAntecipationTime(),
                           time.GetPositionOffset().y};
    };
    EXPECT_EQ(numbers(own), (std::vector{0.4f, 0.3f, 0.2f, 2.0f}));
    Board3DManager::inEightBitMode = true;
    EXPECT_EQ(numbers(own), (std::vector{0.1f, 0.0f, 0.05f, 1.0f}));
    EXPECT_EQ(numbers(usual), (std::vector{0.4f, 0.3f, 0.0f, 2.0f})) << "only the ball is not there sooner";
    Board3DManager::inEightBitMode = false;
}

} // namespace
