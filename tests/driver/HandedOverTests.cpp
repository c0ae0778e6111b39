#include "driver/ScriptRun.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QProcess>

#include <gtest/gtest.h>

namespace {

int Cones(const Json& state)
{
    int count = 0;
    for (const Json& object : state["objects"])
        count += object["kind"] == "CONE";
    return count;
}

/// A home with two projects in it: one cone, and two.
class HandedOverTest : public testing::Test
{
protected:
    void SetUp() override
    {
        const ScriptRun run(
            QStringLiteral("call AddItem CONE 0.3 0.4\nsave %1\ncall AddItem CONE 0.5 0.4\nsave %2").arg(One, Two), {},
            m_Home.path());
        ASSERT_EQ(run.Errors(), "");
    }

    QTemporaryDir m_Home;
    const QString One = m_Home.filePath("one.pej2");
    const QString Two = m_Home.filePath("two & more.pej2");
};

TEST_F(HandedOverTest, AnArgumentIsOpen)
{
    const ScriptRun run("state s.json", {"--sport", "soccer", Two}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("s.json")["file"], Two.toStdString());
    EXPECT_EQ(Cones(run.State("s.json")), 2);
}

TEST_F(HandedOverTest, ALinkOpensTheChoiceOfProjects)
{
    const ScriptRun run("frames 5\nstate s.json", {"veldrin://open/projects"}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("s.json")["dialogs"], Json({"FileDialog"}));
}

TEST_F(HandedOverTest, ALinkToTheProjectsDoesNothingWhileADialogIsOpen)
{
    const ScriptRun run(R"(
call OpenLoadTeamsDialog HOME
wait 0.3
call HandOver veldrin://open/projects
wait 0.3
state open.json
click "Cancel Button"
wait 0.5
state closed.json
)",
                        {}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("open.json")["dialogs"].size(), 1u);
    EXPECT_EQ(run.State("closed.json")["dialogs"], Json::array());
}

TEST_F(HandedOverTest, ADroppedFileLosesNoChanges)
{
    const ScriptRun run(QStringLiteral(R"(
drop %1
frames 5
state dropped.json
call AddItem CONE 0.7 0.4
drop %2
frames 5
state asked.json
click "Cancel Button"
state cancelled.json
drop %2
frames 5
click "Yes Button"
frames 30
state saved.json
call AddItem CONE 0.7 0.4
drop %1
frames 5
click "No Button"
frames 30
state again.json
)")
                            .arg(One, Two),
                        {}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("dropped.json")["file"], One.toStdString());
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"ConfirmationDialog"}));
    EXPECT_EQ(run.State("cancelled.json")["file"], One.toStdString());
    EXPECT_EQ(run.State("cancelled.json")["edited"], true);
    EXPECT_EQ(run.State("saved.json")["file"], Two.toStdString());
    EXPECT_EQ(Cones(run.State("again.json")), 2) << "one of them was saved on the way";
}

TEST_F(HandedOverTest, AProjectWithoutANameAsksForOneFirst)
{
    const ScriptRun run(QStringLiteral(R"(
call AddItem BALL 0.7 0.4
drop %1
frames 5
click "Yes Button"
call PickFile
frames 20
state unsaved.json
drop %1
frames 5
click "Yes Button"
call PickFile %2
frames 30
state opened.json
)")
                            .arg(One, m_Home.filePath("new.pej2")),
                        {}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("unsaved.json")["file"], "");
    EXPECT_EQ(run.State("unsaved.json")["edited"], true);
    EXPECT_EQ(run.State("opened.json")["file"], One.toStdString());
    EXPECT_TRUE(QFile::exists(m_Home.filePath("new.pej2")));
}

/// Mail programs unpack them where the next start of the machine cleans up.
TEST_F(HandedOverTest, AProjectOutOfAMailIsSavedAmongTheCoachsOwn)
{
    const QTemporaryDir mail;
    const QString sent = mail.filePath("Corner.pej2");
    ASSERT_TRUE(QFile::copy(One, sent));
    const ScriptRun run(QStringLiteral(R"(
call AddItem BALL 0.7 0.4
key Ctrl+S
frames 20
state asked.json
click "Ok Button"
frames 20
state saved.json
drop %1
frames 20
call AddItem BALL 0.2 0.4
drop %2
frames 5
close   # while it asks whether to save first
click "Yes Button"
frames 5
click "Ok Button"
state replaces.json
)")
                            .arg(sent, Two),
                        {sent}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("asked.json")["file"], sent.toStdString());
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"FileDialog"}));
    const Json saved = run.State("saved.json");
    EXPECT_EQ(saved["edited"], false);
    const QString own = QString::fromStdString(saved["file"]);
    EXPECT_TRUE(own.startsWith(m_Home.path()) && own.endsWith("/Projects/Corner.pej2")) << own.toStdString();
    EXPECT_EQ(run.State("replaces.json")["dialogs"], Json({"FileDialog", "ConfirmationDialog"}));
}

TEST_F(HandedOverTest, AProjectWaitsForWhoeverWorksWithTheOpenOne)
{
    const ScriptRun run(QStringLiteral(R"(
open %1
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Delete Button 0"
drop %2
frames 60
state edited.json
click "Ok Button"
frames 30
state asked.json
click "No Button"
frames 30
state opened.json
)")
                            .arg(One, Two),
                        {}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("edited.json")["file"], One.toStdString());
    const Json asked = run.State("asked.json");
    EXPECT_EQ(asked["file"], One.toStdString());
    EXPECT_EQ(asked["dialogs"], Json({"ConfirmationDialog"}));
    const Json opened = run.State("opened.json");
    EXPECT_EQ(opened["file"], Two.toStdString());
    EXPECT_EQ(opened["teams"][0]["players"].size(), asked["teams"][0]["players"].size() + 1);
}

TEST_F(HandedOverTest, AProjectWaitsForAFingerIn3D)
{
    const ScriptRun run(QStringLiteral(R"(
call AddPlayer HOME 0.5 0.5
save %2
click "View 3D Button"
wait 2
tap 512 366
wait 1
down 512 380
move 540 380
move 640 380
call HandOver %1
frames 30
state held.json
up 640 380
frames 30
state asked.json
click "No Button"
frames 30
state opened.json
)")
                            .arg(One, Two));
    ASSERT_EQ(run.Errors(), "");
    EXPECT_FALSE(run.State("held.json")["view3D"].is_null());
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"ConfirmationDialog"}));
    EXPECT_EQ(run.State("opened.json")["file"], One.toStdString());
}

TEST_F(HandedOverTest, AProjectWaitsForAFilm)
{
    const ScriptRun run(QStringLiteral(R"(
click "Tools Button"
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
click "Add Frame Button"
wait 0.3
save film.pej2
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile film.mp4
tap "Export Video Button"
drop %1
state filmed.json
click "Ok Button"
frames 30
state opened.json
)")
                            .arg(Two),
                        {}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_GT(run.Bytes("film.mp4").size(), 1000);
    EXPECT_TRUE(run.State("filmed.json")["file"].get<std::string>().ends_with("film.pej2"));
    EXPECT_EQ(run.State("opened.json")["file"], Two.toStdString());
}

TEST_F(HandedOverTest, AtTheStartUnsavedWorkComesBackFirst)
{
    const auto stateOf = [&](const QString& before) {
        EXPECT_EQ(ScriptRun(before + "\ncall Pause", {}, m_Home.path()).Errors(), "");
        const ScriptRun run("frames 5\nstate s.json", {Two}, m_Home.path());
        EXPECT_EQ(run.Errors(), "");
        return run.State("s.json");
    };
    const Json edited = stateOf("open " + One + "\ncall AddItem BALL 0.7 0.4");
    EXPECT_EQ(edited["file"], One.toStdString());
    EXPECT_EQ(edited["dialogs"], Json({"ConfirmationDialog"})) << "whether to save it before the other opens";
    EXPECT_EQ(stateOf("open " + One)["file"], Two.toStdString()) << "nothing was unsaved";
}

/// One of two programs that run side by side.
class Started : public QProcess
{
public:
    Started(const QString& program, const QStringList& arguments, const QString& home)
    {
        QProcessEnvironment surroundings = QProcessEnvironment::systemEnvironment();
        surroundings.insert("VELDRIN_HOME", home);
        surroundings.insert("QT_QPA_PLATFORM", "xcb");
        surroundings.remove("QT_QUICK_BACKEND");
        // At the end the graphics driver is unloaded: what that kept would look like leaks of ours.
        surroundings.insert("LSAN_OPTIONS", "detect_leaks=0");
        setProcessEnvironment(surroundings);
        setProcessChannelMode(MergedChannels);
        setWorkingDirectory(home);
        start(ScriptRun::Program(program), arguments);
    }
    ~Started() override
    {
        kill();
        waitForFinished();
    }
};

TEST_F(HandedOverTest, ASecondStartPassesItsFileOnAndEnds)
{
    if (!qEnvironmentVariableIsSet("DISPLAY"))
        GTEST_SKIP() << "two programs need one display";
    Started first("veldrin-driver", {}, m_Home.path());
    int count = 0;
    const auto state = [&] {
        const QString file = m_Home.filePath(QStringLiteral("%1.json").arg(++count));
        first.write(QStringLiteral("frames 3\nstate %1\nshot done%2.png\n").arg(file).arg(count).toUtf8());
        while (!QFile::exists(m_Home.filePath(QStringLiteral("done%1.png").arg(count))))
            if (first.waitForFinished(10))
                return Json();
        QFile written(file);
        EXPECT_TRUE(written.open(QIODevice::ReadOnly));
        return ReadJson(written.readAll()).value_or(Json());
    };
    ASSERT_EQ(state()["file"], "") << first.readAll().toStdString();

    Started second("veldrin", {"two & more.pej2"}, m_Home.path());
    Json seen;
    do
        seen = state();
    while (seen.is_object() && seen["file"] == "" && count < 2000);
    EXPECT_EQ(seen["file"], Two.toStdString());
    EXPECT_EQ(Cones(seen), 2);
    ASSERT_TRUE(second.waitForFinished(60000));
    EXPECT_EQ(second.exitCode(), 0) << second.readAll().toStdString();
}

TEST_F(HandedOverTest, ALinkGoesToTheWindowThatIsOpen)
{
    if (!qEnvironmentVariableIsSet("DISPLAY"))
        GTEST_SKIP() << "two programs need one display";
    Started soccer("veldrin-driver", {"--sport", "soccer"}, m_Home.path());
    soccer.write("shot ready.png\n");
    while (!QFile::exists(m_Home.filePath("ready.png")))
        ASSERT_FALSE(soccer.waitForFinished(10)) << soccer.readAll().toStdString();
    ASSERT_EQ(ScriptRun("frames 1", {"--sport", "rugby"}, m_Home.path()).Errors(), "") << "the last, but closed";

    Started second("veldrin", {"veldrin://open/projects"}, m_Home.path());
    while (!second.waitForFinished(10)) {
        soccer.write("frames 1\n");
        ASSERT_FALSE(soccer.waitForFinished(10)) << soccer.readAll().toStdString();
    }
    soccer.write("frames 5\nstate s.json\nshot done.png\n");
    while (!QFile::exists(m_Home.filePath("done.png")))
        ASSERT_FALSE(soccer.waitForFinished(10)) << soccer.readAll().toStdString();
    QFile state(m_Home.filePath("s.json"));
    ASSERT_TRUE(state.open(QIODevice::ReadOnly));
    EXPECT_EQ(ReadJson(state.readAll()).value_or(Json())["dialogs"], Json({"FileDialog"}));
}

TEST_F(HandedOverTest, AProjectOfAnotherSportGetsAWindowOfItsOwn)
{
    if (!qEnvironmentVariableIsSet("DISPLAY"))
        GTEST_SKIP() << "two programs need one display";
    const QString rugby = m_Home.filePath("RUGBY.PEJ2");
    ASSERT_EQ(ScriptRun(QStringLiteral("save %1").arg(rugby), {"--sport", "rugby"}, m_Home.path()).Errors(), "");
    EXPECT_EQ(ScriptRun("state s.json", {}, m_Home.path()).State("s.json")["teams"][0]["players"].size(), 23u)
        << "the sport named last stays";
    Started soccer("veldrin-driver", {"--sport", "soccer"}, m_Home.path());
    soccer.write("shot ready.png\n");
    while (!QFile::exists(m_Home.filePath("ready.png")))
        ASSERT_FALSE(soccer.waitForFinished(10)) << soccer.readAll().toStdString();

    const ScriptRun run("state s.json", {rugby}, m_Home.path());
    const Json state = run.State("s.json");
    EXPECT_EQ(state["file"], rugby.toStdString());
    EXPECT_EQ(state["dialogs"], Json::array()) << "it is at home there";
    EXPECT_EQ(state["teams"][0]["players"].size(), 23u);
    EXPECT_EQ(soccer.state(), QProcess::Running);
}

TEST_F(HandedOverTest, TheNextStartHasTheSportOfTheWindowClosedLast)
{
    if (!qEnvironmentVariableIsSet("DISPLAY"))
        GTEST_SKIP() << "two programs need one display";
    const auto players = [this] {
        return ScriptRun("state s.json", {}, m_Home.path()).State("s.json")["teams"][0]["players"].size();
    };
    const size_t soccerSquad = players();
    Started soccer("veldrin-driver", {}, m_Home.path());
    soccer.write("shot ready.png\n");
    while (!QFile::exists(m_Home.filePath("ready.png")))
        ASSERT_FALSE(soccer.waitForFinished(10)) << soccer.readAll().toStdString();
    const QString rugby = m_Home.filePath("rugby.pej2");
    ASSERT_EQ(ScriptRun(QStringLiteral("save %1").arg(rugby), {"--sport", "rugby"}, m_Home.path()).Errors(), "");
    soccer.closeWriteChannel();
    ASSERT_TRUE(soccer.waitForFinished(60000));
    EXPECT_EQ(players(), soccerSquad);
    ASSERT_EQ(ScriptRun("frames 1", {rugby}, m_Home.path()).Errors(), "");
    EXPECT_EQ(players(), soccerSquad) << "that was the project's sport";
}

TEST_F(HandedOverTest, AProjectOfAnotherSportIsNotOpenedHereUnasked)
{
    const QString rugby = m_Home.filePath("rugby.pej2");
    ASSERT_EQ(ScriptRun(QStringLiteral("save %1").arg(rugby), {"--sport", "rugby"}, m_Home.path()).Errors(), "");
    const ScriptRun run(QStringLiteral(R"(
call open %1
frames 5
call open %2
frames 5
tap "Cancel Button"
frames 30
state cancelled.json
call open %2
frames 5
tap "Yes Button"
frames 30
state there.json
call open %2
frames 5
tap "No Button"
frames 30
state copy.json
)")
                            .arg(One, rugby),
                        {"--sport", "soccer"}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("cancelled.json")["file"], One.toStdString());
    EXPECT_EQ(run.State("cancelled.json")["started"], "");
    EXPECT_EQ(run.State("there.json")["file"], One.toStdString());
    EXPECT_EQ(run.State("there.json")["started"], rugby.toStdString());
    EXPECT_EQ(run.State("copy.json")["file"], "") << "saving asks for a name";
    EXPECT_EQ(run.State("copy.json")["teams"][0]["players"].size(), 23u);
    EXPECT_EQ(run.State("copy.json")["dialogs"], Json::array());
}

/// However close together: whoever comes second waits until the first can take what it has.
TEST_F(HandedOverTest, OfTwoStartsAtOnceOneRuns)
{
    if (!qEnvironmentVariableIsSet("DISPLAY"))
        GTEST_SKIP() << "two programs need one display";
    const QString home = m_Home.filePath(QString(120, 'h')); // longer than the address of a socket may be
    ASSERT_TRUE(QDir().mkpath(home));
    Started one("veldrin", {}, home);
    Started other("veldrin", {}, home);
    while (one.state() != QProcess::NotRunning && other.state() != QProcess::NotRunning)
        one.waitForFinished(10), other.waitForFinished(10);
    QProcess& ended = one.state() == QProcess::NotRunning ? one : other;
    EXPECT_EQ(ended.exitCode(), 0) << ended.readAll().toStdString();
    EXPECT_NE((&ended == &one ? other : one).state(), QProcess::NotRunning);
}

} // namespace
