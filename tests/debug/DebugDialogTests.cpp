/*
 * Checks the debug dialog: how often its figures change, which inputs it accepts and whether it
 * tells of a recording. The tests step frames on a fixed clock and look at the dialog through its
 * Qt properties. They all use the one DebugDialog::Instance(), so the fixture puts the quality
 * back before each test.
 */
#include "debug/DebugDialog.h"
#include "debug/HUDFPS.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/SceneObject.h"
#include "engine/SceneView.h"
#include "shell/QualityDefines.h"

#include <QVariant>

#include <gtest/gtest.h>
#include <set>

namespace {

class DebugDialogTests : public testing::Test
{
protected:
    DebugDialogTests()
    {
        Clock::SetFixedStep(true);
        QualityDefines::SetStartupQuality();
        // The panel is already set here, because members are initialized before the body of the
        // constructor runs.
        panel->SetEnabled(true);
    }
    ~DebugDialogTests() override { Clock::SetFixedStep(false); }

    QStringList ReadOut() const { return panel->property("readOut").toStringList(); }
    DebugDialog* panel = DebugDialog::Instance();
};

TEST_F(DebugDialogTests, ChangesTwiceASecondWithAllOtherMeters)
{
    auto* hud = SceneObject::Create("Camera")->Add<HUDFPS>();
    std::set<int> changes;
    const QObject listener; // for no longer than this test
    // The set holds frame numbers, so changes of both meters in the same frame count once. Three
    // seconds with two changes each give 6; meters out of step would give more.
    const auto note = [&] { changes.insert(Clock::FrameCount()); };
    QObject::connect(panel, &DebugDialog::Changed, &listener, note);
    QObject::connect(hud, &HUDFPS::Changed, &listener, note);
    for (int i = 0; i < 3 * Clock::TargetFrameRate(); ++i)
        MainLoop::StepFrame();
    EXPECT_EQ(changes.size(), 6u);
    EXPECT_EQ(ReadOut().front(), "FPS: 30.00");
    EXPECT_EQ(hud->Text(), "30.0 FPS");
}

TEST_F(DebugDialogTests, TakesOnlyValuesThatOneCanWorkWith)
{
    // Fills the fields from the first on and applies them together, as with the button.
    const auto apply = [this](const QStringList& inputs) {
        for (int i = 0; i < inputs.size(); ++i)
            panel->Write(i, inputs[i]);
        panel->ApplyButton();
    };
    apply({"60", "2", "1", "1024"});
    EXPECT_EQ(Clock::TargetFrameRate(), 60);
    EXPECT_EQ(SceneView::Samples, 2);
    EXPECT_EQ(QualityDefines::GetCurrentQuality().shadow, QualityDefines::ShadowQuality::HardOnly);
    // None of these is taken, so the fields show the former values again.
    apply({"0", "3", "7", "0"});
    EXPECT_EQ(panel->property("inputs").toStringList(), QStringList({"60", "2", "1", "1024"}));
    // 500 is cut down to 120. The empty second field keeps its 2, and the "0" after it is not
    // applied, so the third stays 1.
    apply({"500", "", "0", "1024"}); // what follows the empty field stays
    EXPECT_EQ(panel->property("inputs").toStringList(), QStringList({"120", "2", "1", "1024"}));

    QualityDefines::SetStartupQuality();
    EXPECT_EQ(Clock::TargetFrameRate(), 30) << "nothing was kept";
}

TEST_F(DebugDialogTests, TellsWhenAVideoIsRecorded)
{
    // The second pass sets the capture rate back to 0, which also leaves the clock as later tests
    // expect it.
    for (const bool isRecording : {true, false}) {
        Clock::SetCaptureRate(isRecording ? 24 : 0);
        MainLoop::StepFrame();
        EXPECT_EQ(panel->property("isRecording").toBool(), isRecording);
    }
}

} // namespace
