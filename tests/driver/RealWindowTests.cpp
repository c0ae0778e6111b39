// Scripts answer the system's dialogs themselves, and no window manager stands between them and the program. Here a
// mouse and keys use it as people do, on a desktop of its own.

#include "driver/ScriptRun.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QFile>
#include <QProcess>
#include <QStandardPaths>

#include <gtest/gtest.h>

namespace {

constexpr int PATIENCE = 120000; // milliseconds, on the slowest machine; nothing waits for them to pass

class Running : public QProcess
{
public:
    Running(const QString& program, const QStringList& arguments, const QProcessEnvironment& surroundings)
    {
        setProcessEnvironment(surroundings);
        setProcessChannelMode(ForwardedErrorChannel);
        start(program, arguments);
        waitForStarted();
    }
    ~Running() override
    {
        kill();
        waitForFinished();
    }
    QByteArray Line()
    {
        while (!canReadLine())
            if (!waitForReadyRead(PATIENCE))
                throw std::runtime_error(program().toStdString() + " says nothing");
        return readLine().trimmed();
    }
};

QProcessEnvironment Surroundings(const QString& display, const QString& home)
{
    QProcessEnvironment surroundings = QProcessEnvironment::systemEnvironment();
    surroundings.insert("DISPLAY", ':' + display);
    surroundings.insert("VELDRIN_HOME", home);
    surroundings.insert("QT_QPA_PLATFORM", "xcb");
    for (const char* name : {"QT_QUICK_BACKEND", "XDG_CURRENT_DESKTOP", "WAYLAND_DISPLAY"})
        surroundings.remove(name); // the system has no dialog for files then
    return surroundings;
}

/// The program on a desktop, and someone who sees what it shows.
class RealWindow : public testing::Test
{
protected:
    /// "-r": a key that a busy machine lets go late is not pressed twice.
    explicit RealWindow(const QStringList& keys = {"-r"})
        : m_Display("Xvfb", QStringList{"-displayfd", "1", "-screen", "0", "1280x900x24", "-nolisten", "tcp"} + keys,
                    QProcessEnvironment::systemEnvironment())
    {
    }
    void TearDown() override
    {
        if (HasFailure() && m_Program.state() == QProcess::Running)
            std::cerr << "It showed: " << State().dump(1) << '\n';
    }

    Json State() { return ReadJson(Answer("state")).value_or(Json()); }
    /// The first one that suits. Without it the test ends, as whatever comes next would wait in vain, too.
    Json Until(const std::function<bool(const Json&)>& suits)
    {
        const QDeadlineTimer end(PATIENCE);
        while (!end.hasExpired())
            if (const Json state = State(); state.is_object() && suits(state))
                return state;
        throw std::runtime_error("waited in vain");
    }
    Json UntilDialog(const std::string& name)
    {
        return Until([&](const Json& state) { return !state["dialogs"].empty() && state["dialogs"].back() == name; });
    }
    void UntilNoDialog()
    {
        Until([](const Json& state) { return state["dialogs"].empty(); });
    }

    /// What the desktop shows is the whole picture, in this size.
    void UntilShown(const QByteArray& size)
    {
        const QDeadlineTimer end(PATIENCE);
        while (Answer("shown") != size)
            if (end.hasExpired())
                throw std::runtime_error("never shown in " + size.toStdString());
    }

    void Hand(const QStringList& doing)
    {
        QProcess hand;
        hand.setProcessEnvironment(m_Surroundings);
        hand.start("xdotool", doing);
        EXPECT_TRUE(hand.waitForFinished(PATIENCE) && hand.exitCode() == 0) << doing.join(' ').toStdString();
    }
    void Click(const QByteArray& name, int times = 1)
    {
        const QDeadlineTimer end(PATIENCE);
        QByteArray place;
        while ((place = Answer(name)).isEmpty())
            if (end.hasExpired())
                throw std::runtime_error("no " + name.toStdString());
        Hand(QStringList("mousemove") + QString::fromLatin1(place).split(' ') +
             QStringList{"click", "--repeat", QString::number(times), "1"});
    }
    void Key(const QString& keys)
    {
        Until([](const Json& state) { return !state["keys"].is_null(); });
        Hand({"key", keys});
    }
    /// In place of what stands there.
    void Write(const QByteArray& field, const QString& text)
    {
        Click(field);
        Until([&](const Json& state) { return state["keys"] == field.toStdString(); });
        Key("ctrl+a");
        Hand({"type", "--delay", "20", text});
    }
    /// In the dialog of desktops that have none.
    void SaveAs(const QString& name)
    {
        Until([](const Json& state) { return state["keys"] == "File Name Input Field"; });
        Hand({"type", "--delay", "20", name}); // in place of the proposal
        Key("Return");
    }

    void EndDisplay() { m_Display.terminate(); }

    const QTemporaryDir m_Home;

private:
    QByteArray Answer(const QByteArray& question)
    {
        m_Program.write(question + '\n');
        QByteArray line;
        do
            line = m_Program.Line();
        while (!line.startsWith('>')); // others are its log
        return line.mid(2);
    }

    Running m_Display;

protected:
    const QProcessEnvironment m_Surroundings = Surroundings(QString::fromLatin1(m_Display.Line()), m_Home.path());

private:
    Running m_Desktop{"openbox", {"--startup", "echo ready"}, m_Surroundings};
    const QByteArray m_DesktopIsReady = m_Desktop.Line(); // or it would not give the program's window the keys

protected:
    Running m_Program{ScriptRun::Program(), {"--watched"}, m_Surroundings};
};

TEST_F(RealWindow, WhatIsUnsavedOutlivesTheDisplay)
{
    const auto players = [](const Json& state) {
        return std::ranges::count_if(
            state["objects"], [](const Json& object) { return object["kind"] == "PLAYER" && object["inField"]; });
    };
    Until([](const Json&) { return true; });
    Click("Home Team Fast Mode Toggle");
    Until([](const Json& state) { return state["mode"] == "FAST_MODE1"; });
    Key("ctrl+e");
    UntilDialog("ExportDialog");
    Click("Close Button"); // press and release come at once: the board below must not take them for its own
    UntilNoDialog();
    Hand({"mousemove", "400", "300", "click", "1"});
    EXPECT_EQ(players(Until([&](const Json& state) { return players(state) > 0; })), 1);

    EndDisplay();
    EXPECT_TRUE(m_Program.waitForFinished(PATIENCE));
    const ScriptRun next("state next.json", {}, m_Home.path());
    ASSERT_EQ(next.Errors(), "");
    EXPECT_EQ(players(next.State("next.json")), 1);
    EXPECT_EQ(next.State("next.json")["edited"], true);
}

TEST_F(RealWindow, WhatAnotherWindowSavedMeanwhileIsNeverLost)
{
    const QString file = m_Home.filePath("data/Documents/Projects/Corner.pej2");
    const auto items = [](const Json& state) {
        return std::ranges::count_if(state["objects"], [](const Json& object) { return object["kind"] == "CONE"; });
    };
    // Another window saves three cones there.
    const auto otherSaves = [&] {
        const ScriptRun other("call AddItem CONE 0.3 0.3\ncall AddItem CONE 0.3 0.5\ncall AddItem CONE 0.3 0.7\nsave " +
                              m_Home.filePath("other.pej2"));
        ASSERT_EQ(other.Errors(), "");
        ASSERT_TRUE(QFile::remove(file) && QFile::rename(m_Home.filePath("other.pej2"), file));
    };
    Until([](const Json&) { return true; });
    Key("ctrl+shift+s");
    Write("Save Bar", "Corner");
    Key("Return");
    Until([&](const Json& state) { return state["file"] == file.toStdString() && state["dialogs"].empty(); });

    otherSaves();
    Click("Home Team Fast Mode Toggle");
    Hand({"mousemove", "400", "300", "click", "1"});
    Until([](const Json& state) { return state["edited"] == true; });
    Key("ctrl+s");
    Until([](const Json& state) { return state["edited"] == false; });
    UntilDialog("ConfirmationDialog"); // which tells where the other one's work is
    Key("Return");
    UntilNoDialog();
    const QString kept = m_Home.filePath("data/Documents/.Thrash/Corner.pej2");
    const ScriptRun theirs("open " + kept + "\nstate kept.json");
    EXPECT_EQ(items(theirs.State("kept.json")), 3) << theirs.Errors().toStdString();

    otherSaves();
    Hand({"mousemove", "500", "300", "click", "1"});
    Until([](const Json& state) { return state["edited"] == true; });
    m_Program.terminate();
    EXPECT_TRUE(m_Program.waitForFinished(PATIENCE));
    const ScriptRun next("state next.json", {}, m_Home.path());
    const Json back = next.State("next.json");
    EXPECT_EQ(items(back), 0);
    EXPECT_EQ(back["file"], "") << "saving asks for a name";
    EXPECT_EQ(back["dialogs"], Json({"ConfirmationDialog"}));
}

TEST_F(RealWindow, ALanguageThatWasChosenInAnotherWindowStays)
{
    const Json english = Until([](const Json& state) { return !state["boards"].empty(); })["boards"];
    const ScriptRun other(R"(
click "Settings Button"
wait 0.3
click "Language Combobox"
click "Language Combobox Português"
click "Ok Button"
wait 0.3
)",
                          {"--sport", "futsal"}, m_Home.path());
    ASSERT_EQ(other.Errors(), "");
    Click("Settings Button");
    UntilDialog("VDSettingsDialog");
    Click("Ok Button");
    UntilNoDialog();
    Key("alt+F4");
    EXPECT_TRUE(m_Program.waitForFinished(PATIENCE));
    const ScriptRun next("state next.json", {"--sport", "soccer"}, m_Home.path());
    EXPECT_NE(next.State("next.json")["boards"], english);
}

/// The system gives the window's surface its size when something is first drawn there, be it long before the next
/// picture is shown: asking for what is "shown" does that.
TEST_F(RealWindow, EachNewSizeShowsTheWholePicture)
{
    Until([](const Json&) { return true; });
    const QStringList window{"search", "--onlyvisible", "--name", "^Veldrin"};
    const QStringList titleBar{"mousemove", "300", "8", "click", "--repeat", "2", "1"}; // fills the screen, or no more
    Hand(titleBar);
    UntilShown("1024x768");
    for (const char* const size : {"700x800", "1200x650"}) {
        Hand(window + QStringList{"windowsize"} + QString(size).split('x'));
        UntilShown(size);
    }
}

TEST_F(RealWindow, ADoubleClickOnABinTakesOnePlayer)
{
    const auto players = [](const Json& state) { return state["teams"][0]["players"].size(); };
    const size_t all = players(Until([](const Json&) { return true; }));
    Click("Home Team Button");
    Click("Roster Button");
    Click("Delete Button 0", 2);
    Click("Ok Button");
    UntilNoDialog();
    EXPECT_EQ(players(State()), all - 1);
}

/// Where keys repeat, and soon.
class RealKeys : public RealWindow
{
protected:
    RealKeys() : RealWindow({"-ardelay", "100", "-arinterval", "10"}) {}
};

TEST_F(RealKeys, AHeldKeyIsOneKeystroke)
{
    Until([](const Json&) { return true; });
    Click("Tools Button");
    Click("Animation Tab Toggle");
    Click("Yes Button");
    const auto frames = [this](int least) {
        const Json board = Until([&](const Json& state) {
            return state["board"]["kind"] == "animated" && state["board"]["frames"] >= least;
        })["board"];
        return board["frames"].get<int>();
    };
    const int before = frames(1);
    Hand({"keydown", "Right"});
    for (int picture = 0; picture < 100; ++picture)
        State();
    EXPECT_EQ(frames(before), before) << "it is still held";
    Hand({"keyup", "Right"});
    EXPECT_EQ(frames(before + 1), before + 1);

    constexpr int STROKES = 30;
    for (int stroke = 0; stroke < STROKES; ++stroke)
        Hand({"key", "Right"});
    EXPECT_EQ(frames(before + 1 + STROKES), before + 1 + STROKES);
}

TEST_F(RealWindow, NothingThatLeavesTheProgramIsLost)
{
    Until([](const Json&) { return true; });
    const QString animation = m_Home.filePath("animation.pej2");
    const ScriptRun made(QStringLiteral(R"(
click "Tools Button"
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
click "Add Frame Button"
wait 0.3
save %1
)")
                             .arg(animation));
    ASSERT_EQ(made.Errors(), "");

    { // A file is dropped.
        Running files(ScriptRun::Program(), {"--offer", animation}, m_Surroundings);
        EXPECT_EQ(files.Line(), "shown");
        Hand({"mousemove", "100", "120", "mousedown", "1"});
        for (const char* x : {"120", "200", "400", "600", "610"})
            Hand({"mousemove", x, "400"});
        EXPECT_EQ(files.Line(), "taken");
        Hand({"mouseup", "1"});
        Until([&](const Json& state) { return state["file"] == animation.toStdString(); });
    }

    // Each export gets a name of one's own.
    struct Export
    {
        const char* button;
        const char* choice;
        QString name;
    };
    for (const Export& made : {Export{"Export Image Button", nullptr, "corner #1.png"},
                               Export{"Export Video Button", nullptr, "50% pressing.mp4"},
                               Export{"Export Document Button", "Vertical Sheet Button", "why?.pdf"},
                               Export{"Export Project Button", nullptr, "for Ann.pej2"}}) {
        Key("ctrl+e");
        Click(made.button);
        if (made.choice)
            Click(made.choice);
        SaveAs(made.name);
        UntilDialog("ConfirmationDialog");
        EXPECT_GT(QFile(m_Home.filePath("documents/" + made.name)).size(), 1000) << made.name.toStdString();
        Click("Ok Button");
        UntilNoDialog();
    }
    Key("ctrl+shift+s");
    Click("Other Place Button");
    SaveAs(QString("Saturday ").repeated(30)); // more than a disk takes
    UntilDialog("ConfirmationDialog");
    Key("Return");
    UntilDialog("SystemFileDialog");
    SaveAs("Saturday #2");
    const Json saved = Until([](const Json& state) { return state["title"] == "Veldrin - Saturday #2"; });
    EXPECT_TRUE(QFile::exists(QString::fromStdString(saved["file"])));

    // The window is closed while someone types, and over another question.
    Click("Home Team Button");
    Click("Roster Button");
    Write("Name Input Field 0", "Newcomer");
    Key("Escape"); // leaves the field
    Key("Escape");
    const Json asked = UntilDialog("ConfirmationDialog");
    Key("alt+F4");
    Until([&](const Json& state) { return state["message"].is_string() && state["message"] != asked["message"]; });
    Click("Yes Button");
    const Json last = Until([](const Json& state) { return state["dialogs"].empty() && state["edited"] == false; });
    EXPECT_TRUE(std::ranges::any_of(last["teams"][0]["players"],
                                    [](const Json& player) { return player["name"] == "Newcomer"; }));
    Key("alt+F4");
    EXPECT_TRUE(m_Program.waitForFinished(PATIENCE));
    EXPECT_EQ(m_Program.exitCode(), 0);
}

} // namespace
