#include "driver/ScriptRun.h"
#include "engine/Storage.h"
#include "support/Photo.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

const Json* OwnItem(const Json& state)
{
    const auto item =
        std::ranges::find(state["objects"], "CUSTOM_ITEM", [](const Json& object) { return object["kind"]; });
    return item == state["objects"].end() ? nullptr : &*item;
}

TEST(OwnPictures, ReboundersFromAPhotoStayWithTheProject)
{
    const QTemporaryDir folder;
    const QString photo = folder.filePath("rebounder.jpg");
    QImage image(4000, 3000, QImage::Format_RGB32);
    image.fill(Qt::red);
    Storage::Write(photo, Photo(image, 6));
    const ScriptRun run(QStringLiteral(R"(
click "Tools Button"
frames 5
click "Items Toggle"
frames 5
call PickFile
click "Item CUSTOM_ITEM"
frames 5
state cancelled.json
click "Items Toggle"
frames 5
call PickFile "%1"
click "Item CUSTOM_ITEM"
frames 5
state made.json
shot made.png
save "%2"
frames 5
open "%2"
frames 5
state opened.json
shot opened.png
)")
                            .arg(photo, folder.filePath("drill.pej2")));
    ASSERT_EQ(run.Errors(), "");
    const Json cancelled = run.State("cancelled.json");
    EXPECT_FALSE(OwnItem(cancelled));
    EXPECT_TRUE(cancelled["popup"].is_null());
    EXPECT_EQ(cancelled["mode"], "MOVE_MODE");
    for (const char* name : {"made", "opened"}) {
        const Json state = run.State(QStringLiteral("%1.json").arg(name));
        const Json* item = OwnItem(state);
        ASSERT_TRUE(item) << name;
        EXPECT_EQ((*item)["picture"], Json({384, 512}));
        const QPointF place((*item)["screen"][0].get<double>(), (*item)["screen"][1].get<double>());
        EXPECT_GT(run.Picture(QStringLiteral("%1.png").arg(name)).pixelColor(place.toPoint()).red(), 200) << name;
    }
    const Json made = run.State("made.json");
    EXPECT_EQ(made["selected"], Json::array({(*OwnItem(made))["id"]}));
    EXPECT_EQ(made["toolbar"], "item");
}

} // namespace
