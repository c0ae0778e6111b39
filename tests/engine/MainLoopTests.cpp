/*
 * Checks when the main loop tells its subscribers of pauses and pictures. The subscriptions live
 * in locals and write into strings or counters declared before them, which therefore outlive them.
 */
#include "engine/MainLoop.h"

#include <gtest/gtest.h>

namespace {

TEST(MainLoop, TellsOfEachPauseOnce)
{
    std::string told;
    const Subscription subscriptions[] = {
        MainLoop::Paused.Subscribe([&] { told += "paused "; }),
        MainLoop::Resumed.Subscribe([&] { told += "resumed "; }),
    };
    // The loop starts unpaused, so the first false and the second true change nothing.
    for (const bool paused : {false, true, true, false})
        MainLoop::SetPaused(paused);
    EXPECT_EQ(told, "paused resumed ");
}

TEST(MainLoop, StepsNoFrameWithinAFrame)
{
    int drawn = 0;
    const Subscription drawing = MainLoop::Drawing.Subscribe([&] {
        ++drawn;
        MainLoop::StepFrame(); // the event loop of a system dialog
    });
    MainLoop::StepFrame();
    MainLoop::StepFrame();
    EXPECT_EQ(drawn, 2);
}

TEST(MainLoop, ShowsTheProgramWhenItIsComplete)
{
    std::string told;
    const Subscription drawing = MainLoop::Drawing.Subscribe([&] { told += "drawn "; });
    const auto askForMore = [&] { MainLoop::AfterFirstPicture([&] { told += "more "; }); };
    MainLoop::HoldPicture(true);
    askForMore();
    MainLoop::StepFrame();
    EXPECT_EQ(told, "");
    MainLoop::HoldPicture(false);
    MainLoop::StepFrame();
    // The first request waits until a picture was drawn; this one comes after that and runs before
    // the next drawing.
    askForMore();
    MainLoop::StepFrame();
    EXPECT_EQ(told, "drawn more more drawn ");
}

} // namespace
