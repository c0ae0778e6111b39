#include <QCoreApplication>
#include <QGuiApplication>
#include <QProcess>
#include <QQmlComponent>
#include <QQuickView>

#include <benchmark/benchmark.h>

// How long from the start of the process to the first picture and out again: the whole program, and for comparison a Qt
// Quick window with nothing in it. Needs a display, as the program does: xvfb-run -a StartBench.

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
    QObject::connect(&view, &QQuickWindow::frameSwapped, &application, &QCoreApplication::quit, Qt::QueuedConnection);
    view.show();
    return application.exec();
}

void TimeProcess(benchmark::State& state, const QString& program, const QStringList& arguments)
{
    for (auto _ : state) {
        QProcess process;
        process.setStandardInputFile(QProcess::nullDevice());
        process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        process.start(program, arguments);
        if (!process.waitForFinished() || process.exitCode() != 0) {
            state.SkipWithError("the program did not start");
            return;
        }
    }
}

void EmptyWindow(benchmark::State& state)
{
    TimeProcess(state, QCoreApplication::applicationFilePath(), {EMPTY_WINDOW});
}
BENCHMARK(EmptyWindow)->UseRealTime()->Unit(benchmark::kMillisecond);

void Veldrin(benchmark::State& state) // the scripted user with nothing to do
{
    TimeProcess(state, QCoreApplication::applicationDirPath() + "/../veldrin-driver", {});
}
BENCHMARK(Veldrin)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    if (argc > 1 && QByteArray(argv[1]) == EMPTY_WINDOW)
        return ShowEmptyWindow(argc, argv);
    QCoreApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
