#include "app/Program.h"
#include "engine/Clock.h"
#include "engine/Script.h"
#include "project/BoardManager.h"
#include "ui/PopUpController.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long a coach waits for the strips with the project's boards, from the tap to the picture. With 200 boards that
// should take at most 1.5 times as long as with 5. Needs a display: xvfb-run -a BoardStripsBench.

namespace {

Window* window = nullptr;

void Frames(int count)
{
    for (int i = 0; i < count; ++i) {
        QCoreApplication::processEvents();
        window->StepFrame();
    }
}

void OpenStrips(benchmark::State& state)
{
    const auto count = size_t(state.range(0));
    while (BoardManager::m_BoardViewList.size() <= count)
        BoardManager::SelectBoard(0);
    PopUpController::OpenBoardsPopUp({}); // reads its look
    PopUpController::ClosePopUp();
    Frames(int(count) + 10); // until all have their pictures
    for (auto _ : state) {
        PopUpController::OpenBoardsPopUp({});
        Frames(1);
        state.PauseTiming();
        PopUpController::ClosePopUp();
        Frames(20);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenStrips)->Arg(5)->Arg(200)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    Window::Prepare();
    QGuiApplication application(argc, argv);
    Clock::SetFixedStep(true);
    Program program;
    window = &program.MainWindow();
    window->resize(1024, 768);
    window->show();
    do
        Frames(1);
    while (!window->isExposed() || Script::IsBusy());
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
