#include "ProgramBench.h"
#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "engine/Camera.h"
#include "project/BoardManager.h"
#include "scene2d/ink/InkOverlay.h"

#include <QMouseEvent>

#include <ctime>

// What a picture costs while a player is dragged. In a season's project, 150 boards of which 30 are animated, that
// should be at most 1.3 times as much as in one of a single board. GALLIUM_NOOP=1 in front leaves out what a software
// driver draws. Needs a display: xvfb-run -a SeasonBench.

namespace {

constexpr size_t BOARDS = 120;
constexpr size_t ANIMATED = 30;
constexpr Vector2 PLACE{0.5f, 0.5f}; ///< of whom is dragged, on all boards

void Fill(BoardView& board)
{
    for (int i = 0; i < 22; ++i) {
        PlayerView& player = *board.TeamViewOf(i % 2 == 0).m_PlayerViewList[i / 2];
        player.SetNormPosition(i == 0 ? PLACE : Vector2{0.04f * float(i + 1), 0.3f}, true);
    }
    for (int i = 0; i < 18; ++i)
        board.m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::CONE), board)
            ->SetNormPosition({0.05f * float(i + 1), 0.8f}, true);
    for (float x = 0.1f; x < 1; x += 0.1f)
        board.m_InkOverlay->Ink()->CreateStroke({{x, 0.1f}, {x + 0.05f, 0.15f}, {x, 0.2f}});
}

/// The boards have all been seen, if only for their thumbnails: their objects stand in the scene.
void FillSeason()
{
    const std::shared_ptr<BoardView> first = OpenProject::m_BoardViewList[1];
    while (OpenProject::m_BoardViewList.size() <= BOARDS)
        BoardManager::DuplicateBoardAndSelect(first);
    const std::shared_ptr<AnimatedBoardView> animated = AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(first);
    animated->NextFrame(true);
    while (OpenProject::m_AnimationBoardViewList.size() <= ANIMATED)
        BoardManager::SelectAnimationBoard(AnimatedBoardManager::CloneAnimatedBoard(*animated, true));
    BoardManager::SelectBoard(1);
    ProgramBench::Frames(2 * int(BOARDS + ANIMATED));
}

void Mouse(QEvent::Type type, QPointF place)
{
    const bool isHeld = type != QEvent::MouseButtonRelease;
    QMouseEvent event(type, place, ProgramBench::MainWindow().mapToGlobal(place),
                      type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton, isHeld ? Qt::LeftButton : Qt::NoButton,
                      Qt::NoModifier);
    QCoreApplication::sendEvent(&ProgramBench::MainWindow(), &event);
}

double ProcessorTime()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void Drag(benchmark::State& state)
{
    if (state.range(0) > 1)
        FillSeason();
    const std::shared_ptr<PlayerView> player =
        OpenProject::m_CurrentBoardView->TeamViewOf(true).m_PlayerViewList.front();
    const Vector3 seen = Camera::Main()->WorldToScreen(player->Position());
    const QPointF start(seen.x, ProgramBench::MainWindow().height() - seen.y);
    const Vector3 before = player->Position();
    Mouse(QEvent::MouseButtonPress, start);
    ProgramBench::Frames(2);
    int step = 0;
    for (auto _ : state) {
        Mouse(QEvent::MouseMove, start + QPointF(20 + ++step % 100, 0));
        const double began = ProcessorTime();
        ProgramBench::Frames(1);
        state.SetIterationTime(ProcessorTime() - began);
    }
    if (player->Position() == before)
        state.SkipWithError("nobody was dragged");
    Mouse(QEvent::MouseButtonRelease, start);
    ProgramBench::Frames(10);
}
BENCHMARK(Drag)->ArgName("boards")->Arg(1)->Arg(BOARDS + ANIMATED)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    ProgramBench::Run(argc, argv, [] {
        Fill(*OpenProject::m_CurrentBoardView);
        BoardManager::RefreshCurrentBoard();
        ProgramBench::Frames(20);
    });
}
