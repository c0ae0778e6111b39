/*
 * Runs a frame rate display for one second at each of several rates and compares its text and
 * color. Each case gets a new object, so no frames of the former rate are counted.
 */
#include "debug/HUDFPS.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/SceneObject.h"

#include <QScopeGuard>

#include <gtest/gtest.h>

namespace {

TEST(HUDFPSTests, ShowsTheRateOfEachPeriod)
{
    Clock::SetFixedStep(true);
    // Puts the shared clock back however the test ends.
    const auto reset = qScopeGuard([] {
        Clock::SetFixedStep(false);
        Clock::SetTargetFrameRate(30);
    });
    struct Case
    {
        int rate;
        int decimals;
        QString text;
        QColor color;
    };
    // The rates fall into the three color ranges, green, red and yellow. Decimals of -1 give a
    // whole number.
    const Case cases[] = {
        {30, 1, "30.0 FPS", {0, 255, 0}}, {20, -1, "20 FPS", {255, 0, 0}}, {8, 2, "8.00 FPS", {255, 235, 4}}};
    for (const Case& c : cases) {
        Clock::SetTargetFrameRate(c.rate);
        SceneObject* object = SceneObject::Create("Camera");
        auto* hud = object->Add<HUDFPS>();
        hud->nbDecimal = c.decimals;
        // As many frames as the rate make one second.
        for (int i = 0; i < c.rate; ++i)
            MainLoop::StepFrame();
        EXPECT_EQ(hud->Text(), c.text);
        EXPECT_EQ(hud->ShownColor(), c.color);
        hud->updateColor = false;
        EXPECT_EQ(hud->ShownColor(), QColor(Qt::white));
        object->Destroy();
    }
}

} // namespace
