#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// A finger that moves on without a rest until it lifts.
QString Stroke(double x, double y, double wayX, double wayY)
{
    constexpr int FRAMES = 4;
    QString lines = QStringLiteral("down %1 %2\n").arg(x).arg(y);
    for (int i = 1; i <= FRAMES; ++i)
        lines += QStringLiteral("move %1 %2\n").arg(x + wayX * i / FRAMES).arg(y + wayY * i / FRAMES);
    return lines + QStringLiteral("up %1 %2\n").arg(x + wayX).arg(y + wayY);
}

Json Squad(const ScriptRun& run, const char* state)
{
    return run.State(state)["teams"][0]["players"];
}

const char* const OPEN_SQUAD = R"(
state before.json
click "Home Team Button"
click "Roster Button"
wait 0.5
)";

} // namespace

TEST(ListsUnderFingers, ChangeNothingWhenTheyAreStoppedOrPulled)
{
    struct
    {
        const char* window;
        std::vector<double> columns; // the lineup and the bins
        double row;
        bool scrolls;
    } cases[] = {{"size 1024 768\n", {796, 930}, 191, true}, {"size 768 1024\n", {615, 724}, 177, false}};
    for (const auto& [window, columns, row, scrolls] : cases) {
        QString script = QString(window) + OPEN_SQUAD;
        for (const double x : columns) {
            for (const double way : {16.0, 40.0}) // it is at its top
                script += Stroke(x, row, 0, way) + "frames 2\n" + Stroke(x, row, 3, -4) + "wait 0.5\n";
            for (const double way : {-150.0, 150.0}) {
                if (!scrolls)
                    continue;
                script += Stroke(x, 400, 0, way) + "frames 3\n";
                script += Stroke(x, 400, 3, -4) + "wait 1.5\n";
            }
        }
        const ScriptRun run(script + "click \"Ok Button\"\nwait 0.5\nstate after.json\n");
        ASSERT_EQ(run.Errors(), "") << window;
        EXPECT_EQ(Squad(run, "after.json"), Squad(run, "before.json")) << window;
    }
}

TEST(ListsUnderFingers, DropDownsChooseNothingWhenTheyAreStoppedOrPulled)
{
    const ScriptRun run(OPEN_SQUAD + QStringLiteral("click \"Position Combo Box 1\"\nwait 0.3\n") +
                        Stroke(620, 400, 0, -120) + "frames 2\n" + Stroke(620, 350, 3, 4) + "wait 1.5\n" +
                        Stroke(620, 300, 0, 150) + "wait 1.5\n" + Stroke(620, 300, 0, 16) + "wait 0.5\n" +
                        R"(
click "Position Combo Box 1 Forward"
click "Ok Button"
wait 0.5
state after.json
)");
    ASSERT_EQ(run.Errors(), "") << "it closed by itself";
    int changed = 0;
    const Json before = Squad(run, "before.json"), after = Squad(run, "after.json");
    for (const Json& player : after)
        changed += int(std::ranges::find(before, player) == before.end());
    EXPECT_EQ(changed, 1) << "a tap still chooses";
}

TEST(ListsUnderFingers, OpenNoDropDownWhenTheyAreStopped)
{
    const ScriptRun run(OPEN_SQUAD + Stroke(620, 500, 0, -200) + "frames 3\n" + Stroke(620, 400, 3, -4) + R"(
wait 0.5
tap 620 510
wait 0.5
tap 300 44
click "Ok Button"
wait 0.5
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(Squad(run, "after.json"), Squad(run, "before.json")) << "an entry lay under the finger";
}

TEST(ListsUnderFingers, LeaveTheSlidersInThemAlone)
{
    QString script = R"(
call SelectAnimationBoard 1
click "Tools Button"
click "Edit Tab Toggle"
click "Effects Button"
click "Trails Button"
)";
    for (int i = 1; i <= 9; ++i)
        script += QStringLiteral("click \"Add Trail Button\"\nclick \"Pick HOME %1\"\nwait 0.2\n").arg(i);
    script += Stroke(600, 300, 0, 150) + "wait 1.5\n";                                         // to the top
    script += Stroke(620, 264, 0, 16) + "wait 0.5\n";                                          // and pulled there
    script += Stroke(400, 450, 0, -60) + "frames 2\n" + Stroke(620, 324, 3, 4) + "wait 1.5\n"; // stopped
    script += Stroke(600, 300, 0, 150) + "wait 1.5\n" + Stroke(528, 384, 32, 3) + R"(
click "Ok Button"
wait 0.5
state after.json
)";
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    const Json trails = run.State("after.json")["trails"];
    ASSERT_EQ(trails.size(), 9u);
    for (size_t i = 0; i < trails.size(); ++i)
        EXPECT_EQ(trails[i]["seconds"] != 3.0, i == 3) << i << ": only one was slid";
}

TEST(ListsUnderFingers, LoseOneRowToAQuickSecondTapOnABin)
{
    const auto twice = [](double x, double y) {
        return QStringLiteral("down %1 %2\nup %1 %2\nframes 4\ndown %3 %2\nup %3 %2\nwait 1\n")
            .arg(x)
            .arg(y)
            .arg(x + 3);
    };
    const ScriptRun run(OPEN_SQUAD + twice(930, 191) + R"(
click "Ok Button"
wait 0.5
state squad.json
click "Roster Button"
click "Advanced Mode Button"
wait 0.5
)" + twice(258, 710) + R"(
click "Ok Button"
wait 0.5
click "Ok Button"
wait 0.5
state records.json
)");
    ASSERT_EQ(run.Errors(), "");
    const size_t all = Squad(run, "before.json").size();
    EXPECT_EQ(Squad(run, "squad.json").size(), all - 1);
    EXPECT_EQ(Squad(run, "records.json").size(), all - 2);
}

TEST(ListsUnderFingers, NameNothingOnceTheFingerIsGone)
{
    const auto toEnd = [](double x) { return Stroke(x, 400, 0, -200) + "wait 1\n" + Stroke(x, 400, 0, -300); };
    const ScriptRun run(OPEN_SQUAD + toEnd(930) + "wait 1.5\nshot bins.png\n" + Stroke(480, 300, 0, 300) +
                        "wait 1.5\n" + toEnd(480) + "wait 1.5\nshot numbers.png\n");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("bins.png"), run.Picture("numbers.png"));
}

TEST(ListsUnderFingers, TurnThePagesOfRecordsByASwipeOnly)
{
    const ScriptRun run(OPEN_SQUAD + QStringLiteral(R"(
click "Advanced Mode Button"
wait 0.5
click "Record Name Input Field"
type First
drag 450 440 350 440 0.6
wait 1
click "Record Number Input Field"
type 71
click "Notes Input Field Text"
type "He likes to play on the left wing."
)") + Stroke(300, 430, -63, 0) + // on what he writes, too
                        R"(
wait 1
click "Record Number Input Field"
type 72
wheel 450 440 0 -1
wait 1
click "Record Number Input Field"
type 73
click "Ok Button"
wait 0.5
click "Ok Button"
wait 0.5
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json after = Squad(run, "after.json");
    EXPECT_EQ(after[0]["name"], "First");
    EXPECT_EQ(after[0]["number"], "71") << "a slow, short drag goes back";
    EXPECT_EQ(after[3]["name"], "Player 4");
    EXPECT_EQ(after[3]["number"], "72") << "the next one in the list";
    EXPECT_EQ(after[4]["number"], "73") << "and a wheel sideways turns one, too";
}
