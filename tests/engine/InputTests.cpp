/*
 * Queues raw mouse, key, touch and pen events and checks how they surface frame by frame. Each
 * test adds events first, then calls MainLoop::StepFrame(), and only then reads the snapshot
 * through the queries. Events that would hide one another within a frame are spread over several
 * steps, so the number of steps between two checks matters. The input state is static and outlives
 * a test, which is why the fixture drains it afterwards.
 */
#include "engine/Input.h"
#include "engine/MainLoop.h"

#include <gtest/gtest.h>

using Phase = Input::Phase;

namespace {

class InputTest : public testing::Test
{
protected:
    void TearDown() override
    {
        // Whatever a test left pressed is released here. The releases are seen only in later
        // frames, so a few steps must follow or they would leak into the next test.
        Input::ReleaseAll();
        for (int i = 0; i < 4; ++i)
            MainLoop::StepFrame();
    }
};

} // namespace

TEST_F(InputTest, PressAndReleaseNeverShareAFrame)
{
    // The button goes down, up and down again, which takes three frames. The key events queue
    // behind the third button event, so the key's press shares frame three and its release falls
    // in frame four.
    Input::AddMouseMove({10, 20});
    Input::AddButton(0, true);
    Input::AddMouseMove({30, 40});
    Input::AddButton(0, false);
    Input::AddButton(0, true);
    Input::AddKey(Qt::Key_A, true);
    Input::AddKey(Qt::Key_A, false);

    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsButtonDown(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(10, 20)) << "a press is seen where it happened";

    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsButtonUp(0));
    EXPECT_FALSE(Input::IsButtonDown(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(30, 40));
    // Movement is the difference between two snapshots: (30, 40) - (10, 20) = (20, 20).
    EXPECT_EQ(Input::MouseMovement(), Vector2(20, 20));

    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsButtonDown(0));
    EXPECT_TRUE(Input::IsKeyDown(Qt::Key_A));

    MainLoop::StepFrame();
    EXPECT_FALSE(Input::IsButtonDown(0));
    EXPECT_TRUE(Input::IsButtonHeld(0));
    EXPECT_TRUE(Input::IsKeyUp(Qt::Key_A));

    MainLoop::StepFrame();
    EXPECT_FALSE(Input::IsKeyUp(Qt::Key_A));
}

TEST_F(InputTest, TouchesGoThroughTheirPhases)
{
    Input::AddTouch(7, Phase::BEGAN, {5, 5});
    Input::AddTouch(7, Phase::MOVED, {8, 5});
    Input::AddTouch(7, Phase::ENDED, {9, 5});

    MainLoop::StepFrame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Phase::BEGAN);
    EXPECT_EQ(Input::Touches()[0].position, Vector2(5, 5));

    // The move and the end share this frame, so the phase is the later one and the place (8, 5) is
    // never seen.
    MainLoop::StepFrame();
    EXPECT_EQ(Input::Touches()[0].phase, Phase::ENDED);
    EXPECT_EQ(Input::MousePosition(), Vector2(9, 5)) << "the mouse position follows the first touch";
    EXPECT_FALSE(Input::IsButtonHeld(0)) << "a tap must not count twice";

    MainLoop::StepFrame();
    EXPECT_TRUE(Input::Touches().empty());

    Input::AddTouch(1, Phase::BEGAN, {1, 1});
    // Nothing arrives for the second frame, so a touch that is still down turns from BEGAN to
    // RESTING.
    MainLoop::StepFrame();
    MainLoop::StepFrame();
    EXPECT_EQ(Input::Touches()[0].phase, Phase::RESTING);
}

TEST_F(InputTest, LosingTheFocusReleasesEverything)
{
    Input::AddTouch(1, Phase::BEGAN, {5, 5});
    Input::AddButton(1, true);
    Input::AddKey(Qt::Key_Escape, true);
    // The release lines up behind the presses instead of wiping them out: the first frame shows
    // the presses, the second their end.
    Input::ReleaseAll();

    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsButtonDown(1)) << "the presses before it are still seen";
    EXPECT_TRUE(Input::IsKeyDown(Qt::Key_Escape));

    MainLoop::StepFrame();
    EXPECT_EQ(Input::Touches()[0].phase, Phase::ENDED);
    EXPECT_TRUE(Input::IsButtonUp(1));
    EXPECT_FALSE(Input::IsKeyHeld(Qt::Key_Escape));
    EXPECT_FALSE(Input::IsKeyUp(Qt::Key_Escape)) << "nobody let go of it on purpose";
}

TEST_F(InputTest, ClaimedKeysAreUsedOnce)
{
    struct
    {
        const char* name;
        bool beforeSnapshot; ///< by an interface element; otherwise in a frame step
    } cases[] = {{"interface", true}, {"frame step", false}};
    // In the first case the claim comes while the press still waits, so no snapshot shows it. In
    // the second the press is seen until the claim hides it for the rest of the frame.
    for (const auto& [name, beforeSnapshot] : cases) {
        SCOPED_TRACE(name);
        Input::AddKey(Qt::Key_Escape, true);
        if (beforeSnapshot)
            Input::ClaimKey(Qt::Key_Escape);
        MainLoop::StepFrame();
        EXPECT_EQ(Input::IsKeyDown(Qt::Key_Escape), !beforeSnapshot);
        Input::ClaimKey(Qt::Key_Escape);
        EXPECT_FALSE(Input::IsKeyDown(Qt::Key_Escape));

        // The release of a claimed press is hidden as well; the claim ends with the next press.
        Input::AddKey(Qt::Key_Escape, false);
        MainLoop::StepFrame();
        EXPECT_FALSE(Input::IsKeyUp(Qt::Key_Escape));

        Input::AddKey(Qt::Key_Escape, true);
        MainLoop::StepFrame();
        EXPECT_TRUE(Input::IsKeyDown(Qt::Key_Escape)) << "the next press counts again";
        Input::AddKey(Qt::Key_Escape, false);
        MainLoop::StepFrame();
    }
}

TEST_F(InputTest, AClaimedPressStaysClaimedUntilTheNext)
{
    Input::AddButton(0, true);
    // Claimed before any snapshot holds the press, yet the claim applies to it. It outlasts the
    // release in frame two and is dropped by the new press in frame three.
    Input::ClaimPress();
    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsPressClaimed());
    Input::AddButton(0, false);
    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsPressClaimed());
    Input::AddButton(0, true);
    MainLoop::StepFrame();
    EXPECT_FALSE(Input::IsPressClaimed());
}

TEST_F(InputTest, ThePenActsAsTheMainButton)
{
    // Only the first of these is a press. The second is a move that must wait a frame, or the
    // press would be seen at (6, 4) instead of (3, 4).
    Input::AddPen(true, {3, 4});
    Input::AddPen(true, {6, 4});
    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsPenDown());
    EXPECT_TRUE(Input::IsButtonDown(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(3, 4));
    Input::AddPen(false, {6, 4});
    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsButtonUp(0));
    Input::AddPen(false, {9, 4}); // it only hovers
    MainLoop::StepFrame();
    EXPECT_FALSE(Input::IsPenDown());
}

TEST_F(InputTest, AModifierOutlivesItsKey)
{
    // Control goes down first and up last, around S. In frame two S is up while Control still
    // counts as held, so a shortcut that looks at the release of S still finds its modifier;
    // Control ends in frame three.
    for (const Qt::Key key : {Qt::Key_Control, Qt::Key_S})
        Input::AddKey(key, true);
    for (const Qt::Key key : {Qt::Key_S, Qt::Key_Control})
        Input::AddKey(key, false);
    MainLoop::StepFrame();
    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsKeyUp(Qt::Key_S));
    EXPECT_TRUE(Input::IsKeyHeld(Qt::Key_Control));
    MainLoop::StepFrame();
    EXPECT_FALSE(Input::IsKeyHeld(Qt::Key_Control));
}
