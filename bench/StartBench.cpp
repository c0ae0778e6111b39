#include <QCoreApplication>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QImage>
#include <QPixmap>
#include <QProcess>
#include <QQmlComponent>
#include <QQuickView>
#include <QScreen>
#include <QTemporaryDir>
#include <QThread>

#include <benchmark/benchmark.h>

// How long after its start the program's picture stands on the screen, board and bars, as it then stays; and for
// comparison, a Qt Quick window with nothing in it. Both are watched from outside, as a person would.
// Needs an X display of its own: xvfb-run -a StartBench. Where others are at work, put "chrt -f 1" in front, and let
// the two take turns: --benchmark_enable_random_interleaving=true.

namespace {

const char* const EMPTY_WINDOW = "--empty-window";

int ShowEmptyWindow(int argc, char** argv)
{
    qputenv("QSG_RENDER_LOOP", "basic");
    QGuiApplication application(argc, argv);
    QQuickView view;
    QQmlComponent component(view.engine());
    component.setData("import QtQuick\nItem {}", QUrl());
    view.setContent(QUrl(), nullptr, component.create());
    view.resize(1024, 768);
    view.show();
    return application.exec();
}

/// A line down the middle of the window and one along the bar: cheap to look at, and whatever changes crosses them.
std::pair<QImage, QImage> Look()
{
    QScreen* const screen = QGuiApplication::primaryScreen();
    return {screen->grabWindow(0, 512, 0, 1, 768).toImage(), screen->grabWindow(0, 0, 718, 1024, 1).toImage()};
}

/// Starts a program and waits until its picture stays. In milliseconds; none came: 0.
double TimeToPicture(const QString& program, const QStringList& arguments)
{
    constexpr qint64 PATIENCE = 10000;
    constexpr qint64 REST = 700; // so long without a change: it stays
    auto seen = Look();
    QProcess process;
    process.setStandardOutputFile(QProcess::nullDevice());
    process.setStandardErrorFile(QProcess::nullDevice());
    QElapsedTimer time;
    time.start();
    process.start(program, arguments);
    double lastChange = 0;
    while (time.elapsed() < (lastChange > 0 ? qint64(lastChange) + REST : PATIENCE)) {
        if (auto now = Look(); now != seen) {
            seen = std::move(now);
            lastChange = double(time.nsecsElapsed()) / 1e6;
        }
        QThread::usleep(500);
    }
    process.kill(); // a gentler end would leave a project for the next start
    return process.waitForFinished() ? lastChange : 0;
}

void TimePicture(benchmark::State& state, const QString& program, const QStringList& arguments)
{
    for (auto _ : state) {
        const double milliseconds = TimeToPicture(program, arguments);
        if (milliseconds == 0) {
            state.SkipWithError("no picture came");
            return;
        }
        state.SetIterationTime(milliseconds / 1000);
    }
}

/// One start at a time; the median is the figure to compare.
void Settings(benchmark::internal::Benchmark* benchmark)
{
    benchmark->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(15)->ReportAggregatesOnly();
}

QString Program()
{
    return QCoreApplication::applicationDirPath() + "/../veldrin";
}

void EmptyWindow(benchmark::State& state)
{
    TimePicture(state, QCoreApplication::applicationFilePath(), {EMPTY_WINDOW});
}
BENCHMARK(EmptyWindow)->Apply(Settings);

void Board(benchmark::State& state)
{
    TimePicture(state, Program(), {});
}
BENCHMARK(Board)->Apply(Settings);

} // namespace

int main(int argc, char** argv)
{
    if (argc > 1 && QByteArray(argv[1]) == EMPTY_WINDOW)
        return ShowEmptyWindow(argc, argv);
    const QGuiApplication application(argc, argv);
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    qputenv("XDG_CACHE_HOME", home.filePath("cache").toUtf8()); // others who run the program renew the shaders there
    benchmark::Initialize(&argc, argv);
    TimeToPicture(Program(), {}); // uncounted: it fills that cache
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
