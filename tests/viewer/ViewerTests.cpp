/*
 * Checks the viewer beneath its panel: how lines arrive by UDP, what they do to objects and
 * cameras, and how settings survive in a file. The reception tests use real sockets on the local
 * host and step until something arrives. The others hand their lines straight to ProcessMessage,
 * in the order in which they would come. The settings tests save from one viewer and load into
 * another in the same scene, or feed it damaged files.
 */
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Storage.h"
#include "support/WebListener.h"
#include "viewer/SoccerScript.h"

#include <QDir>
#include <QFile>
#include <QNetworkDatagram>
#include <QTemporaryDir>
#include <QUdpSocket>

#include <gtest/gtest.h>

namespace {

/// A program that sends lines and counts the answers, on ports of its own.
struct OtherProgram
{
    // The system picks both ports. The second socket only finds a free one and gives it back when
    // the constructor ends, so that the reception can bind it afterwards.
    OtherProgram()
    {
        answers.bind(QHostAddress::LocalHost);
        QUdpSocket free;
        free.bind(QHostAddress::LocalHost);
        port = free.localPort();
    }

    void Send(const QByteArray& line) { answers.writeDatagram(line, QHostAddress::LocalHost, port); }
    // Takes one datagram off the queue, so it has to be called once for each answer expected.
    bool GetsAnswer()
    {
        const bool isThere = WebListener::StepUntil([this] { return answers.hasPendingDatagrams(); });
        return isThere && answers.receiveDatagram().data() == "ack";
    }

    QUdpSocket answers;
    quint16 port = 0;
};

TEST(CommandReception, AnswersEachLineAndKeepsTheirOrder)
{
    OtherProgram other;
    CommandReception reception(other.port, other.answers.localPort());
    reception.Start();
    // Three lines are sent but only two answers awaited, since the empty one gets none and is not
    // handed out either.
    other.Send("");
    other.Send("move|1|2|0|3");
    other.Send("name|caf\xC3\xA9");
    EXPECT_TRUE(other.GetsAnswer());
    EXPECT_TRUE(other.GetsAnswer());
    EXPECT_EQ(reception.Take(), QStringList({"move|1|2|0|3", QString::fromUtf8("name|caf\xC3\xA9")}));
    EXPECT_FALSE(other.answers.hasPendingDatagrams()) << "an empty line gets no answer";

    // A resolution line holds up the rest: neither its own answer nor anything about "after" may
    // come before ConfirmResolution(). Then both answers arrive.
    other.Send("resolution|800|600");
    other.Send("after");
    QStringList lines;
    // No answer tells here that the line has come, so Take() is asked until it yields something.
    EXPECT_TRUE(WebListener::StepUntil([&] { return !(lines += reception.Take()).isEmpty(); }));
    EXPECT_EQ(lines, QStringList("resolution|800|600")) << "what follows waits";
    EXPECT_FALSE(other.answers.hasPendingDatagrams());
    reception.ConfirmResolution();
    EXPECT_TRUE(other.GetsAnswer());
    EXPECT_TRUE(other.GetsAnswer());
    EXPECT_EQ(reception.Take(), QStringList("after"));

    // Stop() does not end the exchange: a line sent after it is still answered and handed out.
    reception.Stop();
    other.Send("last");
    EXPECT_TRUE(other.GetsAnswer());
    EXPECT_EQ(reception.Take(), QStringList("last"));
}

TEST(CommandReception, HoldsWhatComesWhileAPictureIsDrawn)
{
    OtherProgram other;
    CommandReception reception(other.port, other.answers.localPort());
    EXPECT_TRUE(reception.Start());
    CommandReception second(other.port, other.answers.localPort());
    EXPECT_FALSE(second.Start()) << "the port is taken";
    // All are sent before anything is taken, so they have to be held somewhere meanwhile. The
    // lines may come out over several calls of Take(), hence the sum.
    constexpr int MANY = 400;
    for (int i = 0; i < MANY; ++i)
        other.Send("move|1|2|0|3");
    QStringList lines;
    EXPECT_TRUE(WebListener::StepUntil([&] { return (lines += reception.Take()).size() == MANY; })) << lines.size();
}

struct ViewerTests : testing::Test
{
    SoccerScript& viewer = *SceneObject::Create("Viewer")->Add<SoccerScript>();
    ~ViewerTests() override { Scene::Clear(); }

    void Send(std::initializer_list<const char*> lines)
    {
        for (const char* line : lines)
            viewer.ProcessMessage(line);
    }
    // An id that is not there makes at() throw, which fails the test instead of adding an empty
    // entry.
    const ViewerObjects::Placed& Placed(int id) { return viewer.Objects().All().at(id); }
    float Yaw(int id) { return Placed(id).object->LocalEuler().y; }
    bool IsShown(int id) { return Placed(id).object->FindBelow<Renderer>()->IsEnabled(); }
};

TEST_F(ViewerTests, ABrokenAddLeavesNothingAndItsIdIsFree)
{
    // Counting renderers also finds a half-built object that never reached All().
    const size_t all = viewer.Object()->FindAllBelow<Renderer>(true).size();
    // Each line fails in its own way: too few fields, a position or yaw that is no number, a
    // colour of two parts, or a kind outside 1 to 13. All use id 1, which the good line below then
    // takes.
    for (const char* line : {"add", "add|1", "add|1|1", "add|1|1|nan|0|0|0", "add|1|1|5|0|0|east|0|9-Ann",
                             "add|1|5|5|0|0|0|0|255 0", "add|1|0|5|0|0|0", "add|1|14|5|0|0|0"})
        viewer.ProcessMessage(line);
    EXPECT_TRUE(viewer.Objects().All().empty());
    EXPECT_EQ(viewer.Object()->FindAllBelow<Renderer>(true).size(), all);

    // The comma is dropped, so "1,5" is 15. The height in the line is ignored, whether "word" here
    // or 99 in the moves below. The second line repeats a used id and changes nothing.
    Send({"add|1|1|1,5|word|-2.5|90|0|9-Ann", "add|1|3|0|0|0"});
    EXPECT_EQ(Placed(1).type, ItemType::SOCCER_PLAYER);
    EXPECT_EQ(Placed(1).label, "9-Ann");
    EXPECT_EQ(Placed(1).object->LocalPosition(), Vector3(15, 4.265f, -2.5f));
    Send({"move|1|3|99|4", "move|2|3|99|4"});
    EXPECT_EQ(Placed(1).object->LocalPosition(), Vector3(3, 4.265f, 4));
    Send({"remove|1", "remove|1"});
    EXPECT_TRUE(viewer.Objects().All().empty());
}

/// Whatever size is asked for, a figure's foot is on the ground.
TEST_F(ViewerTests, EverythingStandsOnTheGroundInEverySize)
{
    // Id and kind are the same number, and the figures stand 5 apart.
    for (int kind = 1; kind <= 13; ++kind)
        viewer.ProcessMessage(QString("add|%1|%1|%2|0|0|0|0|255 0 0").arg(kind).arg(kind * 5));
    ASSERT_EQ(viewer.Objects().All().size(), 13u);
    for (const char* scale : {"scale|0", "scale|1", "scale|2", "scale|3"}) {
        viewer.ProcessMessage(scale);
        for (const auto& [id, placed] : viewer.Objects().All())
            EXPECT_NEAR(placed.object->FindBelow<Renderer>()->WorldBounds().Min().y, 0, 0.06f) << scale << ' ' << id;
    }
    // The last scale sent, 3, still holds here, and this kind is shallower than it is wide.
    EXPECT_EQ(Placed(8).object->LocalScale(), Vector3(10, 10, 9));
}

TEST_F(ViewerTests, ATeamTurnsOnceAndHidesWithoutItsCoach)
{
    // The second number of flip names a direction, so sending it twice turns the team once. Object
    // 3 has no team field, yet turns with the away team and stays visible when that is hidden.
    // Object 4 comes later and still takes on both. Team 7 is touched by neither.
    Send({"add|1|1|0|0|0|90|0", "add|2|2|0|0|0|90|1", "add|3|11|0|0|0|90", "flip|1|1", "flip|1|1", "flip|0|1",
          "show_team|1|False", "add|4|1|0|0|0|90|1", "add|5|1|0|0|0|90|7"});
    EXPECT_NEAR(Yaw(1), 90, 0.01f);
    for (const int away : {2, 3, 4})
        EXPECT_NEAR(Yaw(away), 270, 0.01f) << away;
    EXPECT_NEAR(Yaw(5), 90, 0.01f);
    EXPECT_EQ((std::vector{IsShown(1), IsShown(2), IsShown(3), IsShown(4), IsShown(5)}),
              (std::vector{true, false, true, false, true}));
}

TEST_F(ViewerTests, CamerasKeepHowTheyWereLeft)
{
    const auto view = [this] { return viewer.Cameras().Current(); };
    Send({"camera|4"});
    EXPECT_EQ(view().pitch, -30);
    // Choosing the camera in use resets it, and the reset pitch differs from the one it starts
    // with.
    Send({"camera|4"});
    EXPECT_EQ(view().pitch, -40);
    EXPECT_EQ(view().fieldOfView, 70);

    Clock::SetFixedStep(true);
    // The zoom is held to 90 at most; moving and turning need a frame to show.
    Send({"camera|1", "move_camera|1", "rotate_camera|4", "zoom_value|200"});
    MainLoop::StepFrame();
    const ViewerCameras::View left = view();
    EXPECT_GT(left.place.x, 0) << "to the left, as seen from there";
    EXPECT_LT(left.pitch, -30);
    EXPECT_EQ(left.fieldOfView, 90);
    // Coming back from another camera restores the view as it was left, unlike choosing the same
    // one twice.
    Send({"camera|9", "camera|2", "camera|1"});
    EXPECT_EQ(view(), left);
    Send({"camera|8", "move_camera|6"});
    // Enough frames to run into the limits: height stops at 10 and pitch at -90.
    for (int i = 0; i < 400; ++i)
        MainLoop::StepFrame();
    EXPECT_EQ(view().place.y, 10);
    EXPECT_EQ(view().pitch, -90);
    // This fixture does not reset the clock, so the test has to, or later tests would run with
    // fixed steps.
    Clock::SetFixedStep(false);
}

struct ViewerSettingsTests : ViewerTests
{
    // Declared before the path that is built from it. The folder goes with the fixture.
    QTemporaryDir folder;
    const QString file = folder.filePath("field.txt");
};

TEST_F(ViewerSettingsTests, AViewerComesBackAsItWasLeft)
{
    ViewerSettings settings(viewer.Cameras(), viewer.Objects());
    // A missing file is no error: loading it still names the file that Save() writes.
    settings.Load(file); // there is none yet
    Send({"camera|3", "zoom_value|33", "scale|2", "flip|0|0", "name|1|true", "number|0|false", "show_team|1|false"});
    const ViewerCameras::View left = viewer.Cameras().Current();
    settings.Save();
    // One line for the camera, 54 for the views, four for the home team, one for the scale and
    // four for the away team: 64.
    EXPECT_EQ(Storage::Read(file)->count('\n'), 64);

    SoccerScript& next = *SceneObject::Create("Next")->Add<SoccerScript>();
    next.ProcessMessage("camera|3"); // in use already: the file counts all the same
    next.ProcessMessage("load|" + file);
    EXPECT_EQ(next.Cameras().Preset(), 3);
    EXPECT_EQ(next.Cameras().Current(), left);
    EXPECT_EQ(next.Objects().Scale(), 2);
    EXPECT_TRUE(next.Objects().Of(0).isFlipped && !next.Objects().Of(1).isFlipped);
    EXPECT_TRUE(next.Objects().Of(1).showsNames && !next.Objects().Of(0).showsNumbers);
    EXPECT_FALSE(next.Objects().Of(1).isShown);
}

TEST_F(ViewerSettingsTests, WhatStandsBeforeABrokenLineCounts)
{
    viewer.ProcessMessage("camera|3");
    const ViewerCameras::View third = viewer.Cameras().Current();
    const QByteArray numbers = QByteArray("30\n").repeated(54);
    const QByteArray home = "True\nFalse\nTrue\nFalse\n";
    // In the second case 19 numbers precede the word. At six a view that fills views 0 to 2 and
    // breaks off within view 3. In the third, 9 is no camera, so 3 stays, but reading goes on
    // until "no".
    const struct
    {
        QByteArray held;
        int preset;
        bool firstView, thirdView, homeNames;
        int scale;
    } cases[] = {
        {"Dear Ann,\n", 3, false, false, false, 0},
        {"2\n" + numbers.left(3 * 19) + "word\n" + numbers, 2, true, false, false, 0},
        {"9\n" + numbers + home + "2\nTrue\nno\n", 3, true, true, true, 2},
    };
    for (const auto& [held, preset, firstView, thirdView, homeNames, scale] : cases) {
        SCOPED_TRACE(held.toStdString());
        SoccerScript& next = *SceneObject::Create("Next")->Add<SoccerScript>();
        next.ProcessMessage("camera|3");
        Storage::Write(file, held);
        // Load() throws and yet leaves in place what it had read.
        EXPECT_ANY_THROW(ViewerSettings(next.Cameras(), next.Objects()).Load(file));
        EXPECT_EQ(next.Cameras().Preset(), preset);
        EXPECT_EQ(next.Cameras().Stored(0).yaw == 30, firstView);
        EXPECT_EQ(next.Cameras().Stored(3) != third, thirdView);
        EXPECT_EQ(next.Objects().Of(0).showsNames, homeNames);
        EXPECT_EQ(next.Objects().Scale(), scale);
    }
}

TEST_F(ViewerSettingsTests, TheFileNamedLastIsWrittenAndWhatItHeldIsKept)
{
    ViewerSettings(viewer.Cameras(), viewer.Objects()).Save(); // without a file
    ViewerSettings settings(viewer.Cameras(), viewer.Objects());
    const QString good = folder.filePath("good.txt");
    settings.Load(good);
    settings.Save();
    const std::optional<QByteArray> written = Storage::Read(good);
    ASSERT_EQ(written->count('\n'), 64);

    Storage::Write(file, "Dear Ann,");
    // Though loading fails, this file is now the one that Save() writes, and its old content is
    // first set aside under another name.
    EXPECT_ANY_THROW(settings.Load(file));
    viewer.ProcessMessage("scale|2");
    settings.Save();
    EXPECT_EQ(Storage::Read(good), written) << "that one is no longer meant";
    EXPECT_EQ(Storage::Read(file)->count('\n'), 64);
    EXPECT_EQ(Storage::Read(file + ".unreadable"), QByteArray("Dear Ann,"));
    settings.Save();
    // These are good.txt, field.txt and the copy. The second save finds a file of its own making
    // and copies nothing.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files).size(), 3) << "nothing to keep this time";

    // A folder cannot be read as settings, and the save after it must neither throw nor move the
    // folder.
    EXPECT_ANY_THROW(settings.Load(folder.path()));
    settings.Save();
    EXPECT_TRUE(QFile::exists(good)) << "a folder stays where it is";
}

} // namespace
