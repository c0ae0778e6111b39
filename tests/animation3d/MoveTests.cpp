#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/Animated3DBall.h"
#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/SceneObject.h"
#include "project/ProjectFixture.h"
#include "shell/QualityDefines.h"
#include "ui/mainscreen/MainButtons.h"
#include "view3d/Board3DManager.h"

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
    for (const Case& c : {Case{{.maxSpeed = 5, .finalSpeed = 5, .totalTime = 2}, {{0, 5}, {0.5f, 5}, {1.5f, 5}, {2, 5}}},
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

    static Vector2 Share(Vector2 place) { return {0.5f + place.x / 107.76f, 0.5f - place.y / (79.27f * 1.015f)}; }
    std::shared_ptr<PlayerView> AddPlayer(int index, Vector2 place)
    {
        const std::shared_ptr<PlayerView> player = Player(Current(), index);
        player->SetNormPosition(Share(place), true);
        return player;
    }
    std::shared_ptr<ItemView> AddBall(Vector2 place)
    {
        return AddItem(ObjectModel::OBJECT_TYPE::BALL, Share({place.x / 1.015f, place.y}));
    }
    static void NextFrame() { AnimatedBoardManager::NextFrame(true); }
    static void Move(ObjectView& view, Vector2 place) { view.SetNormPosition(Share(place), true); }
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
    void Play(const std::function<void()>& look = [] {})
    {
        Playback* const playback = Playback::instance();
        std::map<const Animated3DObject*, Vector3> before;
        const auto place = [](const Animated3DObject& object) {
            const auto* const ball = dynamic_cast<const Animated3DBall*>(&object);
            return ball ? ball->Place() : object.Object()->Position();
        };
        playback->PlayFrameInterval(0, Playback::numberOfFrames - 1);
        float seconds = 0.0f;
        for (; Playback::isPlaying; seconds += Clock::DeltaTime()) {
            for (const auto& object : playback->GetAnimatedObjects()) {
                const Vector3 now = place(*object);
                const bool isBall = dynamic_cast<Animated3DBall*>(object.Get());
                if (before.contains(object.Get()))
                    m_Jump = std::max(m_Jump, (isBall ? 0.5f : 1.0f) * Vector3::Distance(now, before[object.Get()]));
                before[object.Get()] = now;
            }
            look();
            MainLoop::StepFrame();
            ASSERT_LT(seconds, 60.0f) << "it has to end";
        }
        EXPECT_EQ(Playback::currentFrame, Playback::numberOfFrames - 1);
        EXPECT_LT(m_Jump, 0.25f) << "nobody is that fast";
    }

    float m_Jump = 0.0f;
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

/// How far the ball is from a foot, the head or the hands at its nearest.
struct Touch
{
    Animated3DPlayer* Player;
    Animated3DBall* Ball;
    float Nearest = 100.0f;
    float When = 0.0f; ///< of the key frame

    void Look(int during)
    {
        if (Playback::currentFrame != during)
            return;
        const Vector3 ball{Ball->Place().x, Ball->Place().y + 0.11f, Ball->Place().z};
        for (const BodyBone bone : {BodyBone::RightToes, BodyBone::LeftToes, BodyBone::Head, BodyBone::RightHand,
                                    BodyBone::LeftHand}) {
            const float away = Vector3::Distance(Player->FootPlace(bone), ball);
            if (away < Nearest) {
                Nearest = away;
                When = Playback::elapsedTime;
            }
        }
    }
};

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
    float highest = 0.0f;
    Play([&] {
        highest = std::max(highest, flown.Place().y);
        if (getenv("SEE"))
            printf("%d %.3f ball %.2f %.2f %.2f toes %.2f %.2f %.2f / %.2f %.2f %.2f\n", Playback::currentFrame,
                   Playback::elapsedTime, flown.Place().x, flown.Place().y, flown.Place().z,
                   In3D(*from).FootPlace(BodyBone::RightToes).x, In3D(*from).FootPlace(BodyBone::RightToes).y,
                   In3D(*from).FootPlace(BodyBone::RightToes).z, In3D(*to).FootPlace(BodyBone::RightToes).x,
                   In3D(*to).FootPlace(BodyBone::RightToes).y, In3D(*to).FootPlace(BodyBone::RightToes).z);
    });
    EXPECT_EQ(highest, 0.0f);
}

} // namespace
