#include "driver/ScriptRun.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

Json Texts(const Json& state)
{
    Json texts = Json::array();
    for (const Json& object : state["objects"])
        if (object["kind"] == "TEXT")
            texts.push_back(object);
    return texts;
}

/// On tablets, the last word is still being written when someone taps the field.
TEST(TextToolbar, AWordCountsBeforeTheKeyboardHasFinishedIt)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Text Button"
tap 500 300
wait 0.5
compose Press
tap 300 500
wait 0.5
click "Text Button"
tap 700 300
wait 0.5
type "Hold "
compose th
compose the
compose
type " "
compose lin
click "Font Color Button"
click "Preset Color 11"
tap 512 20
wait 0.5
type "e"
tap 300 500
wait 0.5
state written.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json texts = Texts(run.State("written.json"));
    ASSERT_EQ(texts.size(), 2u);
    EXPECT_EQ(texts[0]["name"], "Press");
    EXPECT_EQ(texts[1]["name"], "Hold the line");
}

/// With a path from the first key frame to the second, where it is written anew.
TEST(TextToolbar, ArabicTextsGrowToTheLeftInAllKeyFrames)
{
    const ScriptRun run(R"(
call SelectAnimationBoard 1
click "Tools Button"
click "Animation Tab Toggle"
click "Add Frame Button"
click "Frame 1"
click "Edit Tab Toggle"
click "Text Button"
tap 700 250
wait 0.5
type ض
click "Pin Toggle"
click "Lock Toggle"
state begun.json
type "غط عالي"
state written.json
click "Lock Toggle"
click "Close Button"
click "Animation Tab Toggle"
click "Frame 2"
drag 690 262 500 400
wait 0.5
doubletap 490 412
wait 0.5
state moved.json
type " جدا"
state longer.json
key Ctrl+A
key Backspace
type "ضغط عالي"
state anew.json
click "Size Up Button"
state larger.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto placeIn = [&run](const char* state, size_t frame) {
        return Texts(run.State(state)).at(0)["frames"].at(frame)["position"];
    };
    const auto pathIn = [&run](const char* state) { return run.State(state)["ink"].at(0)["points"]; };
    for (const size_t frame : {0, 1}) {
        EXPECT_LT(placeIn("written.json", frame)[0], double(placeIn("begun.json", frame)[0]) - 0.5);
        EXPECT_LT(placeIn("longer.json", frame)[0], double(placeIn("moved.json", frame)[0]) - 0.5);
        EXPECT_LT(Distance(placeIn("anew.json", frame), placeIn("moved.json", frame)), 0.002);
        EXPECT_LT(placeIn("larger.json", frame)[0], double(placeIn("anew.json", frame)[0]) - 0.1);
        EXPECT_LT(pathIn("longer.json").at(frame)[0], double(pathIn("moved.json").at(frame)[0]) - 0.02);
        EXPECT_LT(Distance(pathIn("anew.json").at(frame), pathIn("moved.json").at(frame)), 0.002);
    }
}

TEST(TextToolbar, MakesWayForWhatIsTypedButNotForTheFingerOnIt)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Text Button"
tap 400 578
wait 0.5
type Press
click "Size Up Button"
click "Size Up Button"
click "Size Up Button"
click "Size Up Button"
click "Size Up Button"
click "Size Up Button"
shot larger.png
key Return
shot lines.png
key Backspace
click "Size Down Button"
click "Size Down Button"
click "Size Down Button"
click "Size Down Button"
click "Size Down Button"
click "Size Down Button"
shot smaller.png
key Backspace
shot line.png
)");
    ASSERT_EQ(run.Errors(), "");
    const auto isLow = [&run](const char* picture) { return qGray(run.Picture(picture).pixel(700, 611)) < 40; };
    EXPECT_TRUE(isLow("larger.png"));
    EXPECT_FALSE(isLow("lines.png"));
    EXPECT_FALSE(isLow("smaller.png"));
    EXPECT_TRUE(isLow("line.png"));
}

TEST(TextToolbar, ATextIsWrittenColoredSizedTurnedLockedKeptAndDeleted)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Text Button"
state waiting.json
tap 500 300
wait 0.5
click "Font Color Button" # before a letter is written
click "Preset Color 11"
tap 512 20
type "Press high"
click "Size Up Button"
click "Size Up Button"
click "Rotate Button"
click "Lock Toggle"
click "Delete Button"
state locked.json
save text.pej2
open text.pej2
state opened.json
wait 0.2
doubletap 500 312
wait 0.5
click "Lock Toggle"
click "Delete Button"
state deleted.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("waiting.json")["toolbar"], "text");
    const Json locked = run.State("locked.json");
    EXPECT_EQ(locked["edited"], true);
    ASSERT_EQ(Texts(locked).size(), 1u);
    const Json text = Texts(locked)[0];
    EXPECT_EQ(text["name"], "Press high");
    EXPECT_EQ(text["color"], "FF0000");
    EXPECT_EQ(text["size"], 2);
    EXPECT_EQ(text["angle"], 45);
    EXPECT_EQ(text["locked"], true);
    const Json opened = Texts(run.State("opened.json"));
    ASSERT_EQ(opened.size(), 1u);
    for (const char* kept : {"name", "color", "size", "angle", "locked"})
        EXPECT_EQ(opened[0][kept], text[kept]) << kept;
    const Json deleted = run.State("deleted.json");
    EXPECT_EQ(Texts(deleted), Json::array());
    EXPECT_EQ(deleted["toolbar"], Json());
    EXPECT_EQ(deleted["edited"], true);
}

} // namespace
