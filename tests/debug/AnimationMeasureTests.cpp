/*
 * Measures an animation and the way an object travels during it, and checks the messages that come
 * of it. The test plays the part of the game: it steps frames, advances the animation by hand and
 * moves the object in the middle. The messages gathered through Log::Written are then compared by
 * position, so their order counts. A second test checks the estimated duration of steps.
 */
#include "debug/AnimationMeasure.h"
#include "debug/PlayerStep.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace {

TEST(AnimationMeasure, TellsHowLongAStateTakesAndWhereItLeads)
{
    // With a fixed step the times and frame counts in the messages are the same on every machine.
    Clock::SetFixedStep(true);
    const AnimationController::Table table({{.Name = "Stands"}, {.Name = "Jumps", .Length = 1.0f}}, {});
    AnimationController body(table);
    QStringList log;
    const Subscription listening = Log::Written.Subscribe([&log](const auto& message) { log.append(message.text); });

    SceneObject* const root = SceneObject::Create("Root");
    root->SetPosition({1, 0, 0});
    SceneObject* const hand = SceneObject::Create("Hand", root);
    auto* const measure = SceneObject::Create("Measure")->Add<AnimationMeasure>();
    measure->animator = [&body] { return &body; };
    measure->animName = "Jumps";
    measure->rootObject = root;
    measure->objectsToGetPositionAndRotation = {hand};
    for (int run = 0; run < 2; ++run) {
        // The first run leaves the hand moved and turned, so each run must put it back to get the
        // same report.
        hand->SetLocalPosition({0, 1, 0});
        hand->SetEuler({0, 350, 0});
        log.clear();
        measure->playButtonPressed = true;
        for (int frame = 0; frame < 40; ++frame) {
            MainLoop::StepFrame();
            if (!measure->IsPlaying())
                continue;
            // The test advances the animation itself, and only while the measure is playing.
            body.Step(Clock::DeltaTime());
            if (frame == 10) {
                // The turn is a plain difference, 10 - 350 = -340, not the short way of 20. The
                // height goes from 1 to 3, hence the 2.00 in the report.
                hand->SetEuler({0, 10, 0});
                hand->SetLocalPosition({0.1f, 3, 0});
                measure->HoldBoth();
                measure->ReleaseBall();
                EXPECT_TRUE(log.back().startsWith("Total time: 0.3")) << "the way after the frame";
            }
        }
        EXPECT_FALSE(measure->playButtonPressed);
        const QString report = "Object: Hand\nDelta position: (0.10, 2.00, 0.00)\nDelta angle: (0.00, -340.00, 0.00)\n"
                               "Relative to Root Position: (0.10, 3.00, 0.00)\n"
                               "Relative to Root Angle: (0.00, 10.00, 0.00)";
        ASSERT_EQ(log.size(), 10);
        EXPECT_EQ(log[0], "Anim starting");
        EXPECT_EQ(log[1], "Hold Ball");
        EXPECT_EQ(log[3], report);
        EXPECT_EQ(log[4], "Release Ball");
        EXPECT_EQ(log[7], "Anim finished");
        EXPECT_EQ(log[8], "Total time: 1 (29 frames)");
        EXPECT_EQ(log[9], report);
        // Root and Measure are two of the three, the hand being a child of Root. A mark for each
        // run would make four.
        EXPECT_EQ(Scene::Roots().size(), 3u) << "one mark for the hand, however often it is measured";
    }
    Scene::Clear();
    Clock::SetFixedStep(false);
}

TEST(PlayerStep, TheSecondOfTwoStepsOfOneKindIsFaster)
{
    EXPECT_FLOAT_EQ(PlayerStep::EstimateDuration({{"Run", 1, 0.7f}}), 0.7f);
    // Each step alone comes to 0.5 * 1.2 = 0.6. With different names they add up to 1.2, with the
    // same name to 0.2 less.
    EXPECT_FLOAT_EQ(PlayerStep::EstimateDuration({{"Run", 0.5f, 1.2f}, {"Run", 0.5f, 1.2f}}), 1.0f);
    EXPECT_FLOAT_EQ(PlayerStep::EstimateDuration({{"Run", 0.5f, 1.2f}, {"Walk", 0.5f, 1.2f}}), 1.2f);
}

} // namespace
