/*
 * Sends the viewer scene its text commands, one "call Send" each, and judges the result by states
 * and by the pixels of its pictures. The tests run one at a time across processes, because the
 * fixture holds a lock file from its constructor until it is destroyed. Textures are images of one
 * plain color, so that CountOf() can tell how much of each is visible. m_Folder holds these images
 * and the stored view, and disappears with the test.
 */
#include "driver/ScriptRun.h"

#include <QLockFile>
#include <QPainter>

#include <gtest/gtest.h>

namespace {

/// The viewer listens to one port only, whoever opens it.
class Viewer : public testing::Test
{
protected:
    Viewer()
    {
        // By default Qt treats a lock as stale after 30 seconds, and a waiting test could then
        // take it from a slow one. Zero turns that age limit off.
        m_Turn.setStaleLockTime(0);
        // Waits as long as it takes, before the test body can start the program.
        m_Turn.lock();
    }

    QTemporaryDir m_Folder;
    const QStringList VIEWER{"--scene", "viewer"};

private:
    // It is in the system's temporary folder, not in m_Folder, because the tests that wait for
    // each other have to meet at the same path.
    QLockFile m_Turn{QDir::temp().filePath("veldrin-viewer.lock")};
};

QString Save(const QTemporaryDir& folder, const QString& name, QColor color, QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    image.save(folder.filePath(name));
    return folder.filePath(name);
}

// Only exact matches count. Blended pixels at edges are left out, so most callers compare with a
// lower bound well below the full area.
int CountOf(const QImage& picture, QColor color)
{
    int count = 0;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            count += picture.pixelColor(x, y) == color;
    return count;
}

TEST_F(Viewer, ComesBackWithTheViewThatItWasLeftWith)
{
    const QString kit = Save(m_Folder, "kit.png", QColor(250, 0, 200), {64, 32});
    const QString logo = Save(m_Folder, "logo.png", QColor(1, 250, 2), {40, 40});
    const QString plate = Save(m_Folder, "plate.png", QColor(250, 240, 3), {87, 43});
    QString field;
    for (const QString& line :
         {"texture|" + kit + "|0", "logo|" + logo + "|1", "texture|" + plate + "|5", QString("tcolor|1|0|0|90"),
          QString("add|1|1|-20|0|10|90|0|9-Ann"), QString("add|2|2|-100|0|0|90|0|1-Bo"),
          QString("add|3|1|20|0|10|270|1|7-Cy"), QString("add|4|3|0|0|0"), QString("add|5|5|5|0|20|0|0|255 128 0"),
          QString("add|6|8|10|0|-20"), QString("add|7|12|0|0|-70|0")})
        field += "call Send \"" + line + "\"\n";
    // The folder is new, so view.txt does not exist when the first run names it. The second run
    // sends the same field but no camera, zoom, flip, scale or name command; its view has to come
    // from what the first one left in that file.
    const QString load = "call Send \"load|" + m_Folder.filePath("view.txt") + "\"\n";
    const ScriptRun first(field + load + R"(
call Send "camera|2"
call Send "zoom_value|47"
call Send "flip|0|0"
call Send "scale|2"
call Send "name|1|true"
frames 3
state left.json
shot left.png
)",
                          VIEWER);
    ASSERT_EQ(first.Errors(), "");
    const ScriptRun second(field + load + "frames 3\nstate found.json\nshot found.png\n", VIEWER);
    ASSERT_EQ(second.Errors(), "");

    const Json left = first.State("left.json");
    EXPECT_EQ(left["camera"]["preset"], 2);
    EXPECT_EQ(left["objects"][2]["label"], "7-Cy");
    // The fourth object was added without a label, which the state shows as null rather than as an
    // empty text.
    EXPECT_EQ(left["objects"][3]["label"], nullptr);
    EXPECT_EQ(second.State("found.json"), left);
    const QImage seen = second.Picture("found.png");
    EXPECT_EQ(seen, first.Picture("left.png"));
    EXPECT_GT(CountOf(seen, QColor(1, 250, 2)), 500) << "the logo";
    EXPECT_GT(CountOf(seen, QColor(250, 240, 3)), 300) << "the ground of a label";
}

TEST_F(Viewer, ANearNameCoversAFarOne)
{
    const QColor near(250, 0, 200);
    const QColor far(250, 240, 3);
    // The far player is added second. If labels were simply drawn in the order of arrival, his
    // would cover the near one, and the count of the near color would drop below that of one.png.
    const QString lines = "call Send \"texture|" + Save(m_Folder, "near.png", near, {87, 43}) + "|4\"\n" +
                          "call Send \"texture|" + Save(m_Folder, "far.png", far, {87, 43}) + "|5\"\n" + R"(
call Send "add|1|1|0|0|-60|90|0|9-Ann"
frames 2
shot one.png
call Send "add|2|1|0|0|-57|90|1|7-Cy"
frames 2
shot both.png
)";
    const ScriptRun run(lines, VIEWER);
    ASSERT_EQ(run.Errors(), "");
    const int whole = CountOf(run.Picture("one.png"), near);
    EXPECT_GT(whole, 300);
    EXPECT_EQ(CountOf(run.Picture("both.png"), near), whole);
    EXPECT_GT(CountOf(run.Picture("both.png"), far), 20) << "they overlap in part";
}

TEST_F(Viewer, SavesAPictureWithoutThePanel)
{
    // "size" has to lead the script, as it is only read before the window exists. PickFile without
    // a name cancels the file dialog; with "field" the picture is written as field.png.
    const ScriptRun run(R"(
size 1000 700
call Send "add|1|1|-20|0|10|90|0|9-Ann"
shot panel.png
click "Export Icon"
frames 2
shot asked.png
call PickFile
frames 2
shot cancelled.png
click "Export Icon"
frames 2
call PickFile field
frames 2
shot saved.png
)",
                        VIEWER);
    ASSERT_EQ(run.Errors(), "");
    const QImage panel = run.Picture("panel.png");
    const QImage picture = run.Picture("field.png");
    ASSERT_EQ(picture.size(), panel.size());
    // All below the top 90 rows of the 1000 by 700 window.
    const QRect field(0, 90, 1000, 610);
    // The pixel at 700, 40 supplies the panel's color. It must fill more than 30000 of the 56000
    // pixels up there on the screen, and none of them in the saved picture.
    EXPECT_GT(CountOf(panel.copy(0, 0, 700, 80), panel.pixelColor(700, 40)), 30000);
    EXPECT_EQ(CountOf(picture.copy(0, 0, 700, 80), panel.pixelColor(700, 40)), 0);
    EXPECT_EQ(picture.pixelColor(500, 650), panel.pixelColor(500, 650)) << "nothing dims it";
    EXPECT_EQ(run.Picture("cancelled.png"), panel);
    // Only the field is compared after saving, whereas cancelling has to restore the whole window
    // exactly.
    EXPECT_EQ(run.Picture("saved.png").copy(field), panel.copy(field));
}

} // namespace
