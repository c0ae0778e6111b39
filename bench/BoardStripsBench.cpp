#include "ProgramBench.h"
#include "board/OpenProject.h"
#include "project/BoardManager.h"
#include "tools/boards/BoardsPopUpController.h"
#include "ui/PopUpController.h"

// How long a coach waits for the strips with the project's boards, from the tap to the picture. With 200 boards that
// should take at most 1.5 times as long as with 5. Needs a display: xvfb-run -a BoardStripsBench.

namespace {

void OpenStrips(benchmark::State& state)
{
    const auto count = size_t(state.range(0));
    while (OpenProject::m_BoardViewList.size() <= count)
        BoardManager::SelectBoard(0);
    PopUpController::OpenBoardsPopUp({}); // reads its look
    PopUpController::ClosePopUp();
    ProgramBench::Frames(int(count) + 10); // until all have their pictures
    for (auto _ : state) {
        PopUpController::OpenBoardsPopUp({});
        ProgramBench::Frames(1);
        state.PauseTiming();
        PopUpController::ClosePopUp();
        ProgramBench::Frames(20);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenStrips)->Arg(5)->Arg(200)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    ProgramBench::Run(argc, argv);
}
