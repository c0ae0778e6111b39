/*
 * Runs a program on a script in a folder of its own and keeps what came of it. The constructor
 * does all the work and blocks until the process ends or PATIENCE runs out; afterwards the exit
 * code and error text are fixed, and Bytes reads the files left in the folder.
 */
#include "driver/ScriptRun.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QFile>
#include <QProcess>

constexpr int PATIENCE = 280000; // milliseconds; when ctest loses its own, the program is left running

QString ScriptRun::Program(const QString& name)
{
    // Goes two folders up from the test's executable: from /b/tests/driver the name "x" gives
    // /b/x.
    return QDir::cleanPath(QCoreApplication::applicationDirPath() + "/../../" + name);
}

ScriptRun::ScriptRun(const QString& script, const QStringList& arguments, const QString& home,
                     const std::function<bool()>& shallDie, const QString& program)
{
    QFile file(m_Folder.filePath("script.txt"));
    if (!file.open(QIODevice::WriteOnly) || file.write(script.toUtf8()) < 0)
        return;
    file.close();

    QProcess process;
    // The relative "script.txt" is found through this, and files the program writes under relative
    // names land where Bytes looks.
    process.setWorkingDirectory(m_Folder.path());
    QProcessEnvironment surroundings = QProcessEnvironment::systemEnvironment();
    surroundings.remove("VELDRIN_HOME");
    if (!home.isEmpty())
        surroundings.insert("VELDRIN_HOME", home);
    surroundings.remove("QT_QUICK_BACKEND"); // this program does without a graphics card, the other one draws
    surroundings.insert("QT_QPA_PLATFORM", "xcb");
    process.setProcessEnvironment(surroundings);
    QStringList command{program.isEmpty() ? Program() : program, "script.txt"};
    // Without a display a virtual one is started; -a picks a free server number, so that runs side
    // by side don't collide.
    if (!surroundings.contains("DISPLAY"))
        command = QStringList{"xvfb-run", "-a", "-s", "-screen 0 2560x1600x24"} + command;
    const QString first = command.takeFirst();
    process.start(first, command + arguments);
    QElapsedTimer time;
    time.start();
    while (process.state() != QProcess::NotRunning && time.elapsed() < PATIENCE) {
        // Waits in short slices to keep events and shallDie served about every 10 ms.
        process.waitForFinished(10);
        QCoreApplication::processEvents(); // a server in the test answers meanwhile
        if (shallDie && shallDie())
            process.kill();
    }
    // A process that failed to start is also NotRunning, hence the second condition.
    const bool hasEnded = process.state() == QProcess::NotRunning && process.error() != QProcess::FailedToStart;
    // A crash or kill counts as -1, whatever code the system reports.
    m_ExitCode = hasEnded && process.exitStatus() == QProcess::NormalExit ? process.exitCode() : -1;
    m_Errors = QString::fromUtf8(process.readAllStandardError() + process.readAllStandardOutput());
    if (m_ExitCode == 0)
        m_Errors.clear(); // no more than warnings
    else if (m_Errors.isEmpty())
        m_Errors = QStringLiteral("ended with %1").arg(m_ExitCode);
    if (!hasEnded) {
        m_Errors.prepend(QStringLiteral("still running: "));
        process.kill();
        // Waits for the killed process to be gone before its QProcess is destroyed.
        process.waitForFinished();
    }
}

QByteArray ScriptRun::Bytes(const QString& name) const
{
    QFile file(m_Folder.filePath(name));
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

// Straight-line distance, [0, 0] to [3, 4] giving 5; b needs at least as many numbers as a, whose
// size sets the count.
double Distance(const Json& a, const Json& b)
{
    double sum = 0;
    for (size_t i = 0; i < a.size(); ++i)
        sum += std::pow(a[i].get<double>() - b[i].get<double>(), 2);
    return std::sqrt(sum);
}
