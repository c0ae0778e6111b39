#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

const char* const OPEN = R"(
click "Export Button"
wait 0.3
)";

TEST(ExportsInTheProgram, ABoardGoesWhereTheCoachWantsIt)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.3 0.5
wait 0.3
state before.json
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile board.png
click "Export Image Button"
state image.json
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Vertical Image Toggle Vertical"
click "Presets Combobox"
wait 0.3
click "Presets Combobox 4:3"
wait 0.3
call PickFile upright.jpg
click "Export Image Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile none/board.png
click "Export Image Button"
state failed.json
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Export Document Button"
wait 0.3
call PickFile sheet.pdf
click "Vertical Sheet Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile copy.pej2
click "Export Project Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Export Mail Button"
wait 0.3
state after.json
open copy.pej2
state copy.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("board.png").height(), 1080);
    EXPECT_GT(run.Picture("board.png").width(), 1080);
    const QImage upright = run.Picture("upright.jpg");
    EXPECT_NEAR(double(upright.height()) / upright.width(), 4.0 / 3.0, 0.01);
    EXPECT_NE(run.State("failed.json")["message"], run.State("image.json")["message"]);
    EXPECT_TRUE(run.Bytes("sheet.pdf").startsWith("%PDF-"));

    const Json before = run.State("before.json");
    const Json after = run.State("after.json");
    EXPECT_EQ(after["title"], before["title"]) << "the project keeps its own file";
    EXPECT_EQ(after["edited"], before["edited"]);
    EXPECT_EQ(after["objects"], before["objects"]) << "an upright picture turns them, and back";
    const std::string opened = after["opened"];
    EXPECT_TRUE(opened.starts_with("file://") && opened.ends_with(".pej2")) << opened;
    EXPECT_EQ(run.State("copy.json")["objects"].size(), before["objects"].size());
}

TEST(ExportsInTheProgram, MakePicturesLyingAndUprightInEachShape)
{
    QString script = QStringLiteral("call AddPlayer HOME 0.3 0.4\n");
    for (const char* size : {"size 1024 768\n", "size 1600 900\n"}) {
        const ScriptRun run(size + script + OPEN + R"(
call PickFile lying.png
click "Export Image Button"
wait 0.3
state stored.json
click "Ok Button"
wait 0.3
)" + OPEN + R"(
click "Vertical Image Toggle Vertical"
call PickFile upright
click "Export Image Button"
wait 0.3
click "Ok Button"
)");
        ASSERT_EQ(run.Errors(), "") << size;
        const QImage lying = run.Picture("lying.png");
        const QImage upright = run.Picture("upright.jpg");
        EXPECT_EQ(lying.height(), 1080) << size;
        EXPECT_GT(lying.width(), lying.height()) << size;
        EXPECT_EQ(upright.height(), 1080) << size;
        EXPECT_LT(upright.width(), upright.height()) << size;
        EXPECT_EQ(run.State("stored.json")["dialogs"].size(), 1u) << "one message";
    }
}

TEST(ExportsInTheProgram, MakeEachDocumentInBothFormats)
{
    QString script;
    const std::pair<const char*, const char*> documents[] = {{"Regular Document Button", "regular"},
                                                             {"Vertical Sheet Button", "upright"},
                                                             {"Horizontal Sheet Button", "lying"},
                                                             {"Player Records Button", "squad"}};
    for (const char* ending : {"pdf", "jpg"}) {
        for (const auto& [button, name] : documents)
            script += OPEN + QStringLiteral(R"(click "Export Document Button"
wait 0.3
call PickFile %2.%3
click "%1"
wait 0.3
click "Ok Button"
wait 0.3
)")
                                 .arg(button, name, ending);
        if (*ending == 'p')
            script += OPEN + QStringLiteral("click \"Export Document Button\"\nwait 0.3\n"
                                            "click \"Pdf Img Toggle JPEG\"\nkey Escape\nwait 0.3\n");
    }
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    for (const auto& [button, name] : documents) {
        EXPECT_TRUE(run.Bytes(QStringLiteral("%1.pdf").arg(name)).startsWith("%PDF-")) << name;
        EXPECT_FALSE(run.Picture(QStringLiteral("%1.jpg").arg(name)).isNull()) << name;
    }
    EXPECT_EQ(run.Picture("upright.jpg").size(), QSize(2048, 1536));
}

TEST(ExportsInTheProgram, TheStadiumBecomesAPictureAPageAndAPanorama)
{
    const ScriptRun run(R"(
size 800 600
call AddPlayer HOME 0.52 0.5 9
call AddPlayer AWAY 0.60 0.45 4
click "View 3D Button"
frames 5
click "Camera Button"
frames 10
click "Camera Right"
frames 5
tap 400 204
frames 10
click "Eye Camera"
frames 10
click "Home Name Toggle"
state before.json
)" + QString(OPEN) + R"(
call PickFile seen.png
click "Export Image Button"
click "Ok Button"
frames 5
)" + OPEN + R"(
call PickFile page.pdf
click "Export Document Button"
click "Ok Button"
frames 5
)" + OPEN + R"(
call PickFile none/round.jpg
click "Export Image360 Button"
state failed.json
click "Ok Button"
frames 5
)" + OPEN + R"(
call PickFile round.jpg
click "Export Image360 Button"
state stored.json
click "Ok Button"
frames 5
drag 400 200 500 200 0.2
frames 5
state after.json
click "Eye Camera"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("seen.png").size(), QSize(1440, 1080)) << "the window's shape";
    EXPECT_TRUE(run.Bytes("page.pdf").startsWith("%PDF-"));
    EXPECT_NE(run.State("failed.json")["message"], run.State("stored.json")["message"]);

    const QImage round = run.Picture("round.jpg");
    ASSERT_EQ(round.size(), QSize(2048, 1024));
    EXPECT_EQ(run.Bytes("round.jpg").first(4), "\xff\xd8\xff\xe1");
    EXPECT_TRUE(run.Bytes("round.jpg").first(500).contains("equirectangular"));
    const QColor sky = round.pixelColor(1024, 100);
    const QColor grass = round.pixelColor(1024, 900);
    EXPECT_GT(sky.blue(), sky.green());
    EXPECT_GT(grass.green(), grass.blue());

    const Json before = run.State("before.json")["view3D"], after = run.State("after.json")["view3D"];
    EXPECT_EQ(after["selected"], before["selected"]);
    EXPECT_NE(after["camera"]["yaw"], before["camera"]["yaw"]) << "it can be turned again";
}

} // namespace
