#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

// By names alone, as a coach finds them.
namespace {

const char* const OPEN = R"(
click "Export Button"
wait 0.3
)";

} // namespace

TEST(Exports, MakePicturesLyingAndUprightInEachShape)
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

TEST(Exports, MakeEachDocumentInBothFormats)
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

TEST(Exports, CopyTheProjectAndSendItByMail)
{
    const ScriptRun run("call AddItem CONE 0.3 0.4\n" + QString(OPEN) + R"(
call PickFile copy
click "Export Project Button"
wait 0.3
click "Ok Button"
state copied.json
wait 0.3
)" + OPEN + R"(
click "Export Mail Button"
wait 0.3
state sent.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_FALSE(run.Bytes("copy.pej2").isEmpty());
    EXPECT_EQ(run.State("copied.json")["file"], "") << "the open project is as it was";
    EXPECT_EQ(run.State("copied.json")["edited"], true);
    EXPECT_NE(std::string(run.State("sent.json")["opened"]).find("Veldrin_Share.pej2"), std::string::npos);
}
