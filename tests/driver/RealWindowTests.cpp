// Scripts answer the system's dialogs themselves, and no window manager stands between them and the program. Here a
// mouse and keys use it as people do, on a desktop of its own.

#include "driver/ScriptRun.h"

#include <QDir>
#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QStandardPaths>
#include <QThread>

#include <gtest/gtest.h>

namespace {

constexpr int PATIENCE = 60000; // milliseconds, on the slowest machine; nothing waits for them to pass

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
                return {};
        return readLine();
    }
};

QProcessEnvironment Surroundings(const QString& display, const QString& home)
{
    QProcessEnvironment surroundings = QProcessEnvironment::systemEnvironment();
    surroundings.insert("DISPLAY", ':' + display);
    surroundings.insert("VELDRIN_HOME", home);
    surroundings.insert("QT_QPA_PLATFORM", "xcb");
    for (const char* name : {"QT_QUICK_BACKEND", "XDG_CURRENT_DESKTOP", "WAYLAND_DISPLAY"})
        surroundings.remove(name); // the system's dialog is then Qt's own
    return surroundings;
}

/// The program on a desktop, and someone who sees what it shows.
class RealWindow : public testing::Test
{
protected:
    void TearDown() override
    {
        if (HasFailure() && m_Program.state() == QProcess::Running)
            std::cerr << "It showed: " << State().dump(1) << '\n';
    }

    Json State()
    {
        m_Program.write("state\n");
        return ReadJson(Answer()).value_or(Json());
    }
    /// Of the last one that suits, or whatever there is when patience ends.
    Json Until(const std::function<bool(const Json&)>& suits)
    {
        QElapsedTimer time;
        time.start();
        Json state = State();
        for (; !(state.is_object() && suits(state)) && time.elapsed() < PATIENCE; state = State())
            QThread::msleep(20);
        EXPECT_TRUE(state.is_object() && suits(state));
        return state;
    }
    Json UntilDialog(const std::string& name)
    {
        return Until([&](const Json& state) { return !state["dialogs"].empty() && state["dialogs"].back() == name; });
    }
    void UntilNoDialog()
    {
        Until([](const Json& state) { return state["dialogs"].empty(); });
    }

    void Hand(const QStringList& doing)
    {
        QProcess hand;
        hand.setProcessEnvironment(m_Surroundings);
        hand.start("xdotool", doing);
        EXPECT_TRUE(hand.waitForFinished(PATIENCE) && hand.exitCode() == 0) << doing.join(' ').toStdString();
    }
    /// Where it is once it rests.
    QStringList PlaceOf(const QByteArray& name)
    {
        QElapsedTimer time;
        time.start();
        QByteArray before;
        while (time.elapsed() < PATIENCE) {
            m_Program.write(name + '\n');
            const QByteArray place = Answer();
            if (!place.isEmpty() && place == before)
                return QString::fromLatin1(place).split(' ');
            before = place;
            QThread::msleep(50);
        }
        ADD_FAILURE() << "no " << name.toStdString();
        return {"0", "0"};
    }
    void Click(const QByteArray& name) { Hand(QStringList("mousemove") + PlaceOf(name) + QStringList{"click", "1"}); }
    void Key(const QString& keys) { Hand({"key", keys}); }
    void Type(const QString& text) { Hand({"type", "--delay", "20", text}); }
    /// In the system's dialog, in place of the name that it proposes.
    void SaveAs(const QString& name)
    {
        Click("fileNameTextField");
        Key("ctrl+a");
        Type(name);
        for (const char* key : {"Tab", "Tab", "space"}) // over the kinds of files to its button
            Key(key);
    }

    const QTemporaryDir m_Home;

private:
    QByteArray Answer()
    {
        QByteArray line;
        do
            line = m_Program.Line();
        while (!line.isEmpty() && !line.startsWith("> ")); // others are its log
        return line.mid(2).trimmed();
    }

    Running m_Display{"Xvfb",
                      {"-displayfd", "1", "-screen", "0", "1280x900x24", "-nolisten", "tcp"},
                      QProcessEnvironment::systemEnvironment()};

protected:
    const QProcessEnvironment m_Surroundings =
        Surroundings(QString::fromLatin1(m_Display.Line().trimmed()), m_Home.path());

private:
    Running m_Desktop{"openbox", {}, m_Surroundings};

protected:
    Running m_Program{VELDRIN_DRIVER, {"--watched"}, m_Surroundings};
};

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
        Running files(VELDRIN_DRIVER, {"--offer", animation}, m_Surroundings);
        Hand({"search", "--sync", "--onlyvisible", "--name", "^Files$"});
        Hand({"mousemove", "100", "120", "mousedown", "1"});
        for (const char* x : {"120", "200", "400", "600", "610"})
            Hand({"mousemove", x, "400"});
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
    Click("Name Input Field 0");
    Key("ctrl+a");
    Type("Newcomer");
    Click("Cancel Button");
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
