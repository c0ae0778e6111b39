#include "animation2d/AnimatedBoardView.h"
#include "board/BoardManager.h"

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
