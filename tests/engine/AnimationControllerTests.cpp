/*
 * Tests the controller that picks animation states from parameters and triggers, blends between
 * them and reports the calls they make. All tests share the table of Fighter(), with a body on
 * layer 0 and hands on layer 1. They use it through Watched, whose Go() steps the time and then
 * delivers the calls, which are collected in Heard. Parameters and triggers take effect in the
 * step that follows.
 */
#include "engine/AnimationController.h"

#include <gtest/gtest.h>

namespace {

using Table = AnimationController::Table;

/// Someone who stands, walks, and hits or kicks when asked to.
const Table& Fighter()
{
    // States first, then the rules that choose among them. "Stand" and "Hands free" have no
    // condition and come after the rule with one, so they are what remains when it fails. "Hit"
    // uses nearly every option: it begins at the time in "from", ends early on "tired", and sets
    // and counts parameters while it lasts.
    static const Table TABLE({{.Name = "Stand"},
                              {.Name = "Walk", .FadeIn = 0.5f},
                              {.Name = "Hit",
                               .Length = 1.0f,
                               .FadeIn = 0.2f,
                               .FadeOut = 0.4f,
                               .Start = "from",
                               .Until = "tired",
                               .Sets = {"busy"},
                               .Counts = {"blows"},
                               .OnEnter = "Shout",
                               .OnExit = "Breathe",
                               .Calls = {{0.5f, "Strike", 3.0f, 7}, {1.0f, "Finish"}}},
                              {.Name = "Kick", .Length = 1.0f, .FadeIn = 0.2f, .Sets = {"busy"}, .Counts = {"blows"}},
                              {.Name = "Hands free", .Layer = 1},
                              {.Name = "Hands full", .Layer = 1}},
                             {{.Of = "walks", .Is = 1, .State = "Walk"},
                              {.State = "Stand"},
                              {.Of = "carries", .Is = 1, .State = "Hands full"},
                              {.State = "Hands free"},
                              {.Trigger = "attack", .Of = "weapon", .Is = 1, .State = "Hit"},
                              {.Trigger = "attack", .Of = "weapon", .Is = 2, .State = "Kick"}});
    return TABLE;
}

struct Watched : AnimationController
{
    Watched() : AnimationController(Fighter())
    {
        // The handler refers to this object, so a Watched must stay where it was made. The
        // subscription is declared after Heard and therefore ends before that text is destroyed.
        m_Told = Told.Subscribe([this](const Call& call) { Heard += call.Operation + " "; });
    }
    void Go(float seconds)
    {
        // Step() alone tells nobody anything; the calls that fell due in it go out with
        // TellCalls().
        Step(seconds);
        TellCalls();
    }
    void Attack(int weapon)
    {
        // The trigger only says that there is an attack; the weapon decides between "Hit" (1) and
        // "Kick" (2).
        Set("weapon", float(weapon));
        SetTrigger("attack");
    }
    std::string Heard;

private:
    Subscription m_Told;
};

} // namespace

TEST(AnimationController, FollowsParametersOnEachLayer)
{
    Watched fighter;
    fighter.Set("walks", 1);
    fighter.Go(0.25f);
    EXPECT_EQ(fighter.Current().Name, "Walk");
    // "Walk" fades in over 0.5, so after 0.25 it has half the weight, and the second step
    // completes it.
    EXPECT_FLOAT_EQ(fighter.On(0).back().Weight, 0.5f);
    EXPECT_TRUE(fighter.IsInTransition());
    fighter.Go(0.25f);
    EXPECT_FALSE(fighter.IsInTransition());
    EXPECT_EQ(fighter.Current(1).Name, "Hands free");
    fighter.Set("carries", 1);
    fighter.Go(0.1f);
    EXPECT_EQ(fighter.Current(1).Name, "Hands full");
    EXPECT_EQ(fighter.Current().Name, "Walk");
}

TEST(AnimationController, AnActionCallsEachOperationOnceAndEnds)
{
    Watched fighter;
    fighter.Attack(1);
    // Two seconds in all, enough for the length of 1.0 and the fade back to "Stand".
    for (int i = 0; i < 20; ++i)
        fighter.Go(0.1f);
    EXPECT_EQ(fighter.Heard, "Shout Strike Finish Breathe ");
    EXPECT_EQ(fighter.Current().Name, "Stand");
    EXPECT_FALSE(fighter.Is("busy"));
    fighter.Attack(3); // there is no such weapon: the trigger is gone all the same
    fighter.Go(0.1f);
    // Now a rule would fit, so a trigger that had been kept would start "Hit" here.
    fighter.Set("weapon", 1);
    fighter.Go(0.1f);
    EXPECT_EQ(fighter.Current().Name, "Stand");
}

TEST(AnimationController, OverlappingStatesShareWhatTheySet)
{
    Watched fighter;
    fighter.Attack(1);
    fighter.Go(0.3f);
    fighter.Attack(2);
    fighter.Go(0.1f);
    // "Kick" is 0.1 into its fade of 0.2, so both blows are still active and both count.
    EXPECT_EQ(fighter.Get("blows"), 2.0f);
    fighter.Go(0.2f);
    // The fade is over and "Hit" has taken back its own share only: one blow remains, and "busy"
    // stays set by "Kick".
    EXPECT_EQ(fighter.Get("blows"), 1.0f);
    EXPECT_TRUE(fighter.Is("busy"));
    fighter.Set("blows", 0); // by someone else, meanwhile
    fighter.Go(1.0f);
    fighter.Go(1.0f);
    // When "Kick" ends it has a blow to take back from a count that is already 0, and the result
    // must not become -1.
    EXPECT_EQ(fighter.Get("blows"), 0.0f);
    EXPECT_FALSE(fighter.Is("busy"));
    EXPECT_EQ(fighter.Heard, "Shout Breathe "); // a blow that another cuts short does not strike
}

TEST(AnimationController, BeginsInTheMiddle)
{
    Watched fighter;
    EXPECT_FALSE(fighter.Play("Dance"));
    // Play() starts at once, without a blend. "Strike" at 0.5 lies before the start at 0.6 and is
    // not made up for, while the call on entering is.
    EXPECT_TRUE(fighter.Play("Hit", 0.6f));
    EXPECT_FALSE(fighter.IsInTransition());
    fighter.Go(0.1f);
    EXPECT_EQ(fighter.Heard, "Shout ");
    EXPECT_FLOAT_EQ(fighter.On(0).back().Time, 0.7f);
    fighter.Set("tired", 1);
    fighter.Go(0.1f);
    // At about 0.8, before its length of 1.0, because "tired" is set.
    EXPECT_EQ(fighter.Current().Name, "Stand");

    Watched other;
    other.Set("from", 0.25f);
    other.Attack(1);
    other.Go(0.1f);
    // The start of 0.25 taken from "from", plus the step of 0.1.
    EXPECT_FLOAT_EQ(other.On(0).back().Time, 0.35f);
}

TEST(AnimationController, KeepsWhatIsSetWhileSwitchedOff)
{
    Watched fighter;
    fighter.Enabled = false;
    fighter.Set("walks", 1);
    fighter.Attack(1);
    // A whole second passes without effect, but the parameter and the trigger have to wait for the
    // controller to be switched on.
    fighter.Go(1.0f);
    EXPECT_EQ(fighter.Current().Name, "Stand");
    fighter.Enabled = true;
    fighter.Speed = 2.0f;
    fighter.Go(0.1f);
    EXPECT_EQ(fighter.Current().Name, "Hit");
    // At double speed a step of 0.1 advances the state by 0.2. The waiting attack also wins over
    // "walks", which is set as well.
    EXPECT_FLOAT_EQ(fighter.On(0).back().Time, 0.2f);
}
