/*
 * Runs the program from a script, so that the same commands give the same states and pictures on
 * different machines. main() first settles the environment, the home folder and the arguments,
 * then creates the application and branches to the watched or file-offering mode, or to a script.
 * For a script, Commands yields one parsed line at a time, and Run() fixes clock, chance and ids,
 * builds the program and passes the lines to a ScriptedUser. Errors travel up as exceptions and
 * are reported with the place in the script.
 */
#include "app/Program.h"
#include "app/SecondStart.h"
#include "driver/ScriptedUser.h"
#include "driver/Watched.h"
#include "engine/Clock.h"
#include "engine/Guid.h"
#include "engine/MainLoop.h"
#include "engine/Random.h"
#include "engine/WallClock.h"
#include "shell/UserSettings.h"
#include "support/LeakCheck.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QFile>
#include <QGuiApplication>
#include <QHashSeed>
#include <QLocale>
#include <QStyleHints>
#include <QTemporaryDir>
#include <QTextStream>

#include <cstdio>
#include <vector>

namespace {

const char* const USAGE = "Usage: veldrin-driver [SCRIPT] [the program's own arguments]\n"
                          "Without a script the commands come from standard input.\n"
                          "With --watched or --offer FILE it serves a test that has a mouse and keys (Watched.h).\n";

/// The machine's settings must not show in a picture.
void SetSurroundings()
{
    // With a fixed seed, Qt's hash containers are walked in the same order in every run. Like the
    // variables below, it has to be set before the application is created.
    QHashSeed::setDeterministicGlobalSeed();
    for (const char* name : {"QT_SCALE_FACTOR", "QT_SCREEN_SCALE_FACTORS", "QT_FONT_DPI", "QT_QPA_PLATFORMTHEME",
                             "QT_STYLE_OVERRIDE", "QT_IM_MODULE", "LANG", "LC_MESSAGES"})
        qunsetenv(name);
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("QT_FONT_DPI", "96");
    qputenv("LC_ALL", "C.UTF-8");
    qputenv("LANGUAGE", "en");
    qputenv("TZ", "UTC");
    qputenv("DBUS_SESSION_BUS_ADDRESS", "disabled:"); // a screen reader would ask for more
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

// Reads the script as it is needed, from a file or from standard input, and remembers the line for
// messages.
class Commands
{
public:
    explicit Commands(const QString& file) : m_File(file), m_Name(file.isEmpty() ? QStringLiteral("input") : file)
    {
        const bool open = file.isEmpty() ? m_File.open(stdin, QIODevice::ReadOnly) : m_File.open(QIODevice::ReadOnly);
        // Thrown from the constructor, so main() has no Commands to ask for a place and names the
        // script alone.
        if (!open)
            throw ScriptError(QStringLiteral("cannot read it"));
    }

    /// None at the end.
    std::optional<ScriptLine> Next()
    {
        while (true) {
            // A blank line still has its line break; only the end gives an empty text.
            const QByteArray text = m_File.readLine();
            if (text.isEmpty())
                return std::nullopt;
            // Counted before lines without a command are skipped, so that Place() agrees with an
            // editor.
            ++m_Line;
            ScriptLine line = ScriptLine::Parse(QString::fromUtf8(text));
            if (!line.command.isEmpty())
                return line;
        }
    }
    // For example "corner.txt:12" for the twelfth line, or "input:12" without a file.
    QString Place() const { return QStringLiteral("%1:%2").arg(m_Name).arg(m_Line); }

private:
    QFile m_File;
    QString m_Name;
    int m_Line = 0;
};

void Run(Commands& commands)
{
    QSize size(1024, 768);
    std::optional<ScriptLine> line = commands.Next();
    // The window gets its size before the user starts, so "size" is accepted only at the head of a
    // script. If there are several, the last one counts. The line that ends this loop is kept and
    // becomes the first command below.
    for (; line && line->command == "size"; line = commands.Next()) {
        line->Expect(2, 2);
        size = QSize(static_cast<int>(line->Number(0)), static_cast<int>(line->Number(1)));
        // Empty means that either side is zero or less, as in "size 0 700".
        if (size.isEmpty())
            throw ScriptError(QStringLiteral("a window without a size"));
    }

    // All four are fixed before the program is built, since it may already use them while it
    // starts.
    Clock::SetFixedStep(true);
    WallClock::Fix(QDateTime(QDate(2024, 5, 4), QTime(15, 30), Qt::UTC));
    Random::Shared() = Random(1);
    Guid::MakeRepeatable(1);
    Program::ReadArguments();
    SecondStart start;
    if (!start.IsFirst({}))
        throw ScriptError(QStringLiteral("the program runs already, in the same home"));
    Program program;
    start.Receive();
    Window& window = program.MainWindow();
    window.setFlags(Qt::FramelessWindowHint | Qt::BypassWindowManagerHint); // a window manager would change its size
    window.resize(size);
    ScriptedUser user(window);
    user.Start();
    for (; line; line = commands.Next())
        user.Do(*line);
    MainLoop::Quit();
}

} // namespace

int main(int argc, char** argv)
{
    SetSurroundings();
    // A copy, because the script's name is taken out for the program, while argv stays whole for
    // the checks of argv[1] further down.
    std::vector<char*> arguments(argv, argv + argc);
    QString script;
    if (argc > 1 && argv[1][0] != '-') {
        script = QString::fromLocal8Bit(argv[1]);
        arguments.erase(arguments.begin() + 1);
    } else if (argc > 1 && QByteArray(argv[1]) == "--help") {
        std::fputs(USAGE, stdout);
        return 0;
    }
    // Declared out here so that the folder lasts until main() returns. A caller that sets
    // VELDRIN_HOME keeps its own home, and with it the settings stored there.
    QTemporaryDir home;
    if (!qEnvironmentVariableIsSet("VELDRIN_HOME")) {
        qputenv("VELDRIN_HOME", home.path().toUtf8());
        UserSettings::m_Tutorial3d = true; // it would cover what scripts want to press
    }

    const bool isWatched = argc > 1 && QByteArray(argv[1]) == "--watched";
    SystemFileDialog::isSeen = isWatched; // scripts answer it
    Window::Prepare();
    // Counted before the closing null pointer is added, which belongs to the array but not to the
    // number. Qt keeps references to both, so they must live as long as the application.
    int count = static_cast<int>(arguments.size());
    arguments.push_back(nullptr);
    QGuiApplication application(count, arguments.data());
    LoadFonts();
    if (isWatched)
        return RunWatched();
    if (argc > 2 && QByteArray(argv[1]) == "--offer")
        return OfferFile(QString::fromLocal8Bit(argv[2]));
    // A blinking cursor would make pictures depend on the moment they are taken.
    QGuiApplication::styleHints()->setCursorFlashTime(0);

    // Outside the try block, so that the handler can still ask it for the line that failed.
    std::optional<Commands> commands;
    try {
        commands.emplace(script);
        Run(*commands);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", qPrintable(commands ? commands->Place() : script), error.what());
        return 1;
    }
    // Reached only after a script without errors, when Run() has already destroyed the program and
    // its window.
    CheckLeaks();
    return 0;
}
