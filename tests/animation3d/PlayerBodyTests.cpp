/*
 * Runs animated players one picture at a time and checks what can be seen of them: feet, hands,
 * head, place on the field and the operations called. Led drives a PlayerBody by setting the
 * controller's speeds, moving the placement and then stepping the body. Slide has to look once
 * after each such move, since it compares the feet with the picture before. The last tests leave
 * the player out and check the clips themselves: the errors of their text form, their height above
 * the ground and where they meet the ball.
 */
#include "animation3d/body/PlayerBody.h"
#include "board/AnimationAction.h"
#include "engine/Model.h"

#include <cmath>
#include <gtest/gtest.h>
#include <map>
#include <set>

namespace {

// The limits on movement below are distances per picture, so they hold for this step only. A
// longer step would let the same motion exceed them.
constexpr float FRAME = 1.0f / 60.0f;

/// A player led over the field as the playback does.
struct Led
{
    explicit Led(const char* model = "man")
        : Model(Model::Load(QString::fromLatin1(model))), Body(Model->Header().Bones),
          Calls(Body.Controller.Told.Subscribe(
              [this](const AnimationController::Call& call) { ++Called[call.Operation]; }))
    {
    }

    /// Metres a second, ahead and to his right.
    void Move(float ahead, float right, float turning = 0.0f)
    {
        // The speeds given to the controller are relative to the body's size, so a small model at
        // 5 m/s gets higher values than a big one. At size 1, 7 m/s is set as 14.
        const float size = Body.Shown().Size();
        Body.Controller.Set("forwardSpeed", ahead / size * 2.0f);
        Body.Controller.Set("sidewaysSpeed", right / size * 2.0f);
        const float yaw = At.Yaw * 0.0174533f;
        // At a yaw of 0 ahead is +z and right is +x; at 90 degrees ahead is +x and right is -z.
        // The placement moves before Step, so the body is posed for the place it has just reached.
        At.Position += Vector3{ahead * std::sin(yaw) + right * std::cos(yaw), 0.0f,
                               ahead * std::cos(yaw) - right * std::sin(yaw)} *
                       FRAME;
        At.Yaw += turning * FRAME;
        Body.Step(FRAME, At);
    }
    // Turns a point of the body by the same yaw as in Move, then scales and shifts it. Only the
    // offset from the player is scaled, not his position.
    Vector3 InWorld(Vector3 p) const
    {
        const float yaw = At.Yaw * 0.0174533f;
        return At.Position +
               Vector3{p.x * std::cos(yaw) + p.z * std::sin(yaw), p.y, p.z * std::cos(yaw) - p.x * std::sin(yaw)} *
                   At.Scale;
    }
    // Foot 0 is the right one; 1 takes the next bone in the enumeration, so this depends on the
    // order of BodyBone.
    Vector3 Ball(int foot) const { return InWorld(Body.Shown().Place(BodyBone(int(BodyBone::RightToes) + foot))); }
    // The ground is at y = 0. The margin grows with the body's size, so that it fits small models
    // as well as big ones.
    bool IsOnGround(int foot) const { return Ball(foot).y < 0.038f * Body.Shown().Size(); }

    // Has to stand before Body, which is built from its bones.
    std::shared_ptr<::Model> Model;
    PlayerBody Body;
    PlayerBody::Placement At;
    std::map<std::string, int> Called;
    // Declared after Called, so the counters exist before the first call can arrive and outlive
    // the subscription. The callback keeps this pointer, so a Led has to stay where it was built.
    Subscription Calls;
};

/// The furthest that a foot on the ground moves from one picture to the next.
struct Slide
{
    float Furthest = 0.0f;
    int Landings = 0;

    void Look(const Led& player)
    {
        for (int foot : {0, 1}) {
            const bool isDown = player.IsOnGround(foot);
            const Vector3 place = player.Ball(foot);
            // Only a foot that was down in both pictures counts, so the swing and the landing
            // itself are left out. Height is ignored, as a foot may roll while it stands.
            if (isDown && m_WasDown[foot])
                Furthest = std::max(Furthest, Vector2::Distance({place.x, place.z}, {m_Was[foot].x, m_Was[foot].z}));
            // Counts changes from air to ground. A foot already down in the first picture counts
            // too, because m_WasDown begins as false.
            Landings += isDown && !m_WasDown[foot];
            m_WasDown[foot] = isDown;
            m_Was[foot] = place;
        }
    }

private:
    bool m_WasDown[2] = {};
    Vector3 m_Was[2];
};

} // namespace

TEST(PlayerBody, FeetOnTheGroundStayWhereTheyAre)
{
    struct Run
    {
        float Ahead;
        float Right;
        float Turning = 0.0f; ///< degrees a second
    };
    for (const char* const model : {"man", "girl", "cartoon-boy", "skeleton"})
        for (const Run run :
             {Run{1.4f, 0}, {3, 0}, {5, 0}, {7, 0}, {9, 0}, {13, 0}, {5, 0, 90}, {-4, 0}, {0, 2}, {0, -7}, {3, 2}}) {
            SCOPED_TRACE(std::string(model) + " " + std::to_string(run.Ahead) + " " + std::to_string(run.Right));
            Led player(model);
            Slide slide;
            // The length has no sign, so running backwards or to the left also uses up the 30
            // metres. At 13 m/s that takes 139 pictures.
            const float speed = Vector2{run.Ahead, run.Right}.Length();
            for (float way = 0.0f; way < 30.0f; way += speed * FRAME) {
                player.Move(run.Ahead, run.Right, run.Turning);
                slide.Look(player);
            }
            EXPECT_LT(slide.Furthest, 0.03f);
            // Feet that never touched the ground would leave Furthest at 0 and pass the check
            // above, so real steps are asked for as well.
            EXPECT_GT(slide.Landings, 8);
        }
}

TEST(PlayerBody, StartsAndStopsOnHisFeet)
{
    Led player;
    Slide slide;
    const auto move = [&](float speed) {
        player.Move(speed, 0.0f);
        slide.Look(player);
    };
    for (int i = 0; i < 60; ++i)
        move(0.0f);
    // Gains 5 m/s each second, reaching 7 m/s after 1.4 seconds; the loop after it slows down a
    // little harder.
    for (float speed = 0.0f; speed < 7.0f; speed += 5.0f * FRAME)
        move(speed);
    for (float speed = 7.0f; speed > 0.0f; speed -= 6.0f * FRAME)
        move(speed);
    for (int i = 0; i < 90; ++i)
        move(0.0f);
    EXPECT_LT(slide.Furthest, 0.03f);
    for (int foot : {0, 1}) {
        EXPECT_TRUE(player.IsOnGround(foot));
        // He ran straight along z, so this is how far a foot is left ahead of or behind him once
        // he has stopped.
        EXPECT_LT(std::abs(player.Ball(foot).z - player.At.Position.z), 0.3f);
    }
    EXPECT_GT(player.Called["Footstep"], 5);
}

TEST(PlayerBody, EveryActionRunsSmoothlyFromBeginningToEnd)
{
    using Type = AnimationAction::ACTION_TYPE;
    const std::set<Type> passes{Type::SOCCER_PASS,
                                Type::SOCCER_GK_PASS_GROUND_ACTION,
                                Type::SOCCER_THROW_IN,
                                Type::SOCCER_GK_DIST_GROUND_UNDERARM,
                                Type::SOCCER_GK_DIST_GROUND_OVERARM,
                                Type::SOCCER_GK_DIST_GROUND_DROPKICK,
                                Type::BKT_PASS,
                                Type::BKT_SHOOT_GROUND,
                                Type::BKT_SHOOT_JUMP};
    for (const float speed : {0.0f, 4.0f})
        for (int type = 0; type <= int(Type::GET_BALL_FROM_AIR_INPLACE); ++type) {
            SCOPED_TRACE(std::to_string(type) + " at " + std::to_string(speed));
            Led player;
            AnimationController& controller = player.Body.Controller;
            // Lets him settle into standing or running first, so that the action begins from a
            // steady movement.
            for (int i = 0; i < 40; ++i)
                player.Move(speed, 0);
            // The id is set before the trigger, and a single step then has to start the action.
            controller.Set("actionId", float(type));
            controller.SetTrigger("doAction");
            player.Move(speed, 0);
            EXPECT_TRUE(controller.Is("performingAction"));
            EXPECT_EQ(controller.Get("performingActionCount"), 1.0f);
            const Clip* const clip = PlayerBody::ClipOf(type);
            if (!clip) { // he moves on until told otherwise
                controller.Set("performingAction", 0);
                player.Move(speed, 0);
                EXPECT_EQ(controller.Current().Name, "Movements");
                continue;
            }
            BodyPoser before = player.Body.Shown();
            // Runs half a second past the end of the clip, so the way back into the movements has
            // to be smooth too.
            for (float time = 0.0f; time < clip->Length + 0.5f; time += FRAME) {
                player.Move(speed, 0);
                for (std::size_t i = 0; i < BodyPoser::BONES; ++i) {
                    const BodyBone bone = BodyBone(i);
                    // Both places are relative to the body, so his own speed over the field adds
                    // nothing. At 60 pictures a second 0.36 m is 21.6 m/s and 0.07 m is 4.2 m/s.
                    const float moved = Vector3::Distance(player.Body.Shown().Place(bone), before.Place(bone));
                    // A foot that shoots does 20 m/s, hips that jump 4.
                    EXPECT_LT(moved, bone == BodyBone::Pelvis ? 0.07f : 0.36f) << i << " after " << time;
                }
                before = player.Body.Shown();
            }
            EXPECT_EQ(controller.Current().Name, "Movements");
            EXPECT_EQ(controller.Get("performingActionCount"), 0.0f);
            if (passes.contains(Type(type))) {
                // Each action has a new Led, so the counts belong to this action alone: a pass
                // must neither be missed nor be made twice.
                EXPECT_EQ(player.Called["DoPass"], 1);
                EXPECT_EQ(player.Called["PassFinished"], 1);
            }
        }
}

TEST(PlayerBody, DivesCarryTheKeeperToEitherSide)
{
    for (const bool isMirrored : {false, true}) {
        Led player;
        player.Move(0, 0);
        player.Body.Controller.Set("isMirrored", isMirrored);
        player.Body.Controller.Set("actionId", float(AnimationAction::ACTION_TYPE::SOCCER_GK_BLOCK_DIVE_MEDIUM_HOLD));
        player.Body.Controller.SetTrigger("doPreAction");
        for (int i = 0; i < 200; ++i)
            player.Move(0, 0);
        // Move was given no speed, so the whole shift comes from the body, which writes it into
        // the placement during Step.
        EXPECT_NEAR(player.At.Position.x, isMirrored ? 2.36f : -2.36f, 0.05f);
        EXPECT_EQ(player.Called["HoldBoth"], 1);
    }
}

TEST(PlayerBody, HoldsTheBallWhileHeRuns)
{
    Led player;
    player.Body.Controller.Set("holdsBall", 1);
    for (int i = 0; i < 60; ++i)
        player.Move(4, 0);
    const BodyPoser& shown = player.Body.Shown();
    EXPECT_NEAR(Vector3::Distance(shown.Place(BodyBone::RightHand), shown.Place(BodyBone::LeftHand)), 0.26f, 0.03f);
    EXPECT_GT(player.Body.HeldBall(1, 1).z, 0.25f);
}

TEST(PlayerBody, KeepsHisPoseWhileSwitchedOff)
{
    Led player;
    for (int i = 0; i < 30; ++i)
        player.Move(5, 0);
    const Vector3 foot = player.Body.Shown().Place(BodyBone::RightToes);
    player.Body.Controller.Enabled = false;
    player.Move(5, 0);
    // Move still shifts the placement and sets the speeds, but the place of the bone is relative
    // to the body, so it has to be exactly equal.
    EXPECT_EQ(player.Body.Shown().Place(BodyBone::RightToes), foot);
}

TEST(PlayerBody, ShowsAMomentOfAnActionEvenWhileSwitchedOff)
{
    Led player;
    player.Move(0, 0);
    AnimationController& controller = player.Body.Controller;
    controller.Enabled = false;
    controller.Set("actionThumbId", float(AnimationAction::ACTION_TYPE::SOCCER_HEADER_JUMP));
    controller.Set("actionThumbNormalizedTime", 0.45f);
    controller.SetTrigger("showActionThumb");
    // Refresh shows the wanted moment without letting time pass, and has to leave the controller
    // switched off.
    player.Body.Refresh(player.At);
    EXPECT_GT(player.Body.Shown().Place(BodyBone::Head).y, 1.8f);
    EXPECT_FALSE(controller.Enabled);
    // A negative id ends the display; the next Refresh brings him back to standing without another
    // trigger.
    controller.Set("actionThumbId", -1);
    player.Body.Refresh(player.At);
    EXPECT_LT(player.Body.Shown().Place(BodyBone::Head).y, 1.6f);
    EXPECT_TRUE(player.IsOnGround(0));
}

TEST(Clips, SayWhatIsWrongInThem)
{
    // Each text is paired with the error expected for it. Lines are counted from 1, and the word
    // quoted is the one where reading stopped.
    const std::pair<const char*, const char*> cases[] = {
        {"0\nhip 0 1 0", "line 1: no clip has begun before \"0\""},
        {"clip A\n0\nhip 0 one 0", "line 3: not understood: \"hip\""},
        {"clip A\n0.5\n0.2", "line 3: keys have to follow one another: \"0.2\""},
        {"clip A\nlike B", "line 2: there is no such clip before \"like\""},
        {"clip A\n0 3", "line 2: a number without an operation at \"0\""},
        {"clip A\n0\nleft", "line 3: not understood: \"left\""},
        {"clip A\n0 contact DoPass\nright foot 0.1 0.028 0.3 # well\n", ""},
    };
    for (const auto& [text, error] : cases)
        EXPECT_EQ(Clips().Add(text), error) << text;
}

TEST(Clips, KeepEveryoneAboveTheGrass)
{
    const auto man = Model::Load(QStringLiteral("man"));
    BodyPoser body(man->Header().Bones);
    // The last level of detail is enough here and keeps the loop over all clips and moments short.
    const auto vertices = man->Vertices().first(man->Header().Levels[ModelFormat::LEVELS - 1].VertexCount);
    for (const Clip& clip : Clips::Shared().All())
        for (float time = 0.0f; time <= clip.Length; time += 0.05f) {
            body.Take(clip.At(time));
            float lowest = 1.0f;
            for (const ModelFormat::Vertex& vertex : vertices) {
                // Each bone has three rows, and the second gives the height: bone 2 uses row 7.
                // Only the first bone of a vertex is used, which makes this an approximation of
                // the skin.
                const auto& row = body.Pose().Rows[vertex.Bones[0] * 3 + 1];
                const auto& p = vertex.Position;
                lowest = std::min(lowest, row[0] * p[0] + row[1] * p[1] + row[2] * p[2] + row[3]);
            }
            EXPECT_GT(lowest, -0.045f) << clip.Name << " at " << time;
        }
}

TEST(Clips, TellWhereTheBallIsMet)
{
    const auto model = Model::Load(QStringLiteral("man"));
    BodyPoser body(model->Header().Bones);
    // Gives the place of the ball at the clip's moment of contact. Ask only for actions that have
    // a clip, as ClipOf gives null for others.
    const auto ballOf = [&](AnimationAction::ACTION_TYPE type) {
        const Clip* const clip = PlayerBody::ClipOf(int(type));
        return clip->BallAt(clip->Contact, body);
    };
    const Vector3 pass = ballOf(AnimationAction::ACTION_TYPE::SOCCER_PASS);
    EXPECT_NEAR(pass.z, 0.5f, 0.05f); // where it lies before him
    EXPECT_LT(pass.y, 0.16f);
    EXPECT_NEAR(ballOf(AnimationAction::ACTION_TYPE::SOCCER_HEADER_JUMP).y, 2.1f, 0.1f);
    EXPECT_GT(ballOf(AnimationAction::ACTION_TYPE::SOCCER_GK_BLOCK_CROSS_HOLD).y, 2.3f);
}
