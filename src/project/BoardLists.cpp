#include "board/AnimatedBoardView.h"
#include "board/RegularBoardView.h"
#include "project/BoardManager.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

namespace {

using Boards = std::vector<std::shared_ptr<BoardView>>;

/// Reorders one list by moving or swapping; the current index stays on the current board.
template <class Change>
void Reorder(int fromIndex, int toIndex, bool isAnimated, Change change)
{
    Boards& boards = isAnimated ? BoardManager::m_AnimationBoardViewList : BoardManager::m_BoardViewList;
    const int count = static_cast<int>(boards.size());
    if (fromIndex == toIndex || fromIndex < 0 || toIndex < 0 || fromIndex >= count || toIndex >= count)
        return;
    change(boards);
    int& current = isAnimated ? BoardManager::m_CurrentAnimationBoardIndex : BoardManager::m_CurrentBoardIndex;
    if (current != -1)
        current = static_cast<int>(std::find(boards.begin(), boards.end(), BoardManager::m_CurrentBoardView) -
                                   boards.begin());
    BoardManager::SetEdited(true);
}

/// Takes a board out of its list; its neighbour comes on show in its place. The hidden template stays.
void Delete(const std::shared_ptr<BoardView>& board, Boards& boards, int& currentIndex, bool (*select)(int))
{
    const auto place = std::find(boards.begin(), boards.end(), board);
    const int index = static_cast<int>(place - boards.begin());
    if (index == 0 || place == boards.end())
        return;
    board->Clear();
    boards.erase(place);
    if (index == currentIndex)
        select(index > 1 ? index - 1 : boards.size() > 1 ? 1 : 0);
    else if (index < currentIndex)
        --currentIndex;
    BoardManager::SetEdited(true);
}

} // namespace

int BoardManager::AddBoardView(std::shared_ptr<BoardView> board)
{
    m_BoardViewList.push_back(std::move(board));
    SetEdited(true);
    return static_cast<int>(m_BoardViewList.size()) - 1;
}

int BoardManager::AddAnimationBoardView(std::shared_ptr<BoardView> board)
{
    m_AnimationBoardViewList.push_back(std::move(board));
    SetEdited(true);
    return static_cast<int>(m_AnimationBoardViewList.size()) - 1;
}

QString BoardManager::GetBoardCopyName(const BoardView& board, const Boards& list)
{
    for (int number = 1;; ++number) {
        const QString name = QStringLiteral("(%1) ").arg(number) + board.m_BoardName;
        if (std::none_of(list.begin(), list.end(), [&name](const auto& other) { return other->m_BoardName == name; }))
            return name;
    }
}

void BoardManager::SwapBoardViews(int fromIndex, int toIndex, bool isAnimated)
{
    Reorder(fromIndex, toIndex, isAnimated, [=](Boards& boards) { std::swap(boards[fromIndex], boards[toIndex]); });
}

void BoardManager::MoveBoardView(int fromIndex, int toIndex, bool isAnimated)
{
    Reorder(fromIndex, toIndex, isAnimated, [=](Boards& boards) {
        const std::shared_ptr<BoardView> board = boards[fromIndex];
        boards.erase(boards.begin() + fromIndex);
        boards.insert(boards.begin() + toIndex, board);
    });
}

// ---- Copies

std::shared_ptr<BoardView> BoardManager::CreateBoardViewFromBoardView(const BoardView& source, bool copyTeam1,
                                                                      bool copyTeam2, bool copyItems, bool copyInk,
                                                                      bool copyText, bool generateName)
{
    auto copy = std::make_shared<RegularBoardView>(source.m_TeamView1.m_TeamModel, source.m_TeamView2.m_TeamModel);
    if (generateName)
        copy->m_BoardName = GetBoardCopyName(source, m_BoardViewList);
    source.CopyDescriptionTo(*copy);
    if (copyTeam1)
        source.m_TeamView1.CopyTeamViewTo(copy->m_TeamView1);
    if (copyTeam2)
        source.m_TeamView2.CopyTeamViewTo(copy->m_TeamView2);
    if (copyItems)
        source.CopyItems(*copy);
    if (copyText)
        source.CopyText(*copy);
    if (copyInk)
        source.CopyInk(*copy);
    source.CopyConnectors(*copy);
    source.CopyVoronoi(*copy);
    source.CopyTrails(*copy);
    source.CopyGodfingers(*copy);
    return copy;
}

std::shared_ptr<BoardView> BoardManager::MirroredBoardView(std::shared_ptr<BoardView> board, bool mirrorVertically,
                                                           bool createCopy)
{
    if (createCopy)
        board = CreateBoardViewFromBoardView(*board, true, true, true, true, true, true);
    for (TeamView* team : {&board->m_TeamView1, &board->m_TeamView2}) {
        team->MirrorHorizontally(*board);
        if (mirrorVertically)
            team->MirrorVertically(*board);
    }
    board->MirrorItemsHorizontally();
    board->MirrorTextsHorizontally();
    if (mirrorVertically) {
        board->MirrorItemsVertically();
        board->MirrorTextsVertically();
    }
    board->MirrorInk(mirrorVertically);
    return board;
}

void BoardManager::DuplicateBoardAndSelect(const std::shared_ptr<BoardView>& board)
{
    SelectBoard(AddBoardView(CreateBoardViewFromBoardView(*board, true, true, true, true, true, true)));
}

void BoardManager::MirrorBoardAndSelect(const std::shared_ptr<BoardView>& board, bool duplicate)
{
    const bool vertically = RemoteSettingsWrapper::GetBool(QStringLiteral("MIRROR_ALSO_VERTICALLY"), true);
    const std::shared_ptr<BoardView> mirrored = MirroredBoardView(board, vertically, duplicate);
    if (duplicate)
        AddBoardView(mirrored);
    else if (mirrored == m_CurrentBoardView)
        SelectBoard(mirrored);
    SetEdited(true);
}

// ---- Deleting

void BoardManager::DeleteBoard(std::shared_ptr<BoardView> board)
{
    Delete(board, m_BoardViewList, m_CurrentBoardIndex, &SelectBoard);
}

void BoardManager::DeleteAnimationBoard(std::shared_ptr<BoardView> board)
{
    Delete(board, m_AnimationBoardViewList, m_CurrentAnimationBoardIndex,
           [](int index) { return SelectAnimationBoard(index); });
}
