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

TEST(OwnPictures, StandInUprightPicturesOfBoards)
{
    const QTemporaryDir folder;
    const QString photo = folder.filePath("flag.png");
    QImage flag(300, 300, QImage::Format_RGB32);
    flag.fill(Qt::red);
    for (int y = 150; y < 300; ++y)
        for (int x = 0; x < 300; ++x)
            flag.setPixelColor(x, y, Qt::blue);
    flag.save(photo);
    QString script = QStringLiteral(R"(
click "Tools Button"
frames 5
click "Items Toggle"
frames 5
call PickFile "%1"
click "Item CUSTOM_ITEM"
frames 5
key Escape
shot before.png
)")
                         .arg(photo);
    const char* const cameras[] = {"0", "0 perspective"};
    for (const char* const camera : cameras)
        script += QStringLiteral(R"(call ChangeCamera %1
key Ctrl+E
wait 0.3
click "Vertical Image Toggle Vertical"
call PickFile "%1.png"
click "Export Image Button"
click "Ok Button"
wait 0.3
)")
                      .arg(camera);
    const ScriptRun run(script + "call ChangeCamera 0\nwait 0.3\nshot after.png\n");
    ASSERT_EQ(run.Errors(), "");
    for (const char* const camera : cameras) {
        const QImage picture = run.Picture(QString(camera) + ".png");
        EXPECT_LT(picture.width(), picture.height());
        const auto middleOf = [&picture](auto isIt) {
            QPointF sum;
            int count = 0;
            for (int y = 0; y < picture.height(); ++y)
                for (int x = 0; x < picture.width(); ++x)
                    if (isIt(picture.pixelColor(x, y))) {
                        sum += QPointF(x, y);
                        ++count;
                    }
            return sum / std::max(count, 1);
        };
        const QPointF red = middleOf([](QColor c) { return c.red() > 200 && c.green() < 60; });
        const QPointF blue = middleOf([](QColor c) { return c.blue() > 200 && c.green() < 60; });
        EXPECT_GT(red.y(), 0) << camera;
        EXPECT_GT(blue.y() - red.y(), 10 * std::abs(blue.x() - red.x())) << camera;
    }
    EXPECT_EQ(run.Picture("after.png"), run.Picture("before.png")) << "on the board nothing has turned";
}

} // namespace
