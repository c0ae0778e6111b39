#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "project/BoardManager.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

namespace {

using BoardList = std::vector<std::shared_ptr<BoardView>>;

BoardList& ListOf(bool isAnimated)
{
    return isAnimated ? OpenProject::m_AnimationBoardViewList : OpenProject::m_BoardViewList;
}

/// Whoever takes a list from here changes the project.
BoardList& ToChange(bool isAnimated)
{
    OpenProject::SetEdited(true);
    return ListOf(isAnimated);
}

int Add(bool isAnimated, std::shared_ptr<BoardView> board)
{
    BoardList& boards = ToChange(isAnimated);
    boards.push_back(std::move(board));
    return static_cast<int>(boards.size()) - 1;
}

/// Reorders one list by moving or swapping; the current index stays on the current board.
template <class Change>
void Reorder(int fromIndex, int toIndex, bool isAnimated, Change change)
{
    const BoardList& boards = ListOf(isAnimated);
    const int count = static_cast<int>(boards.size());
    if (fromIndex == toIndex || fromIndex < 0 || toIndex < 0 || fromIndex >= count || toIndex >= count)
        return;
    change(ToChange(isAnimated));
    int& current = isAnimated ? OpenProject::m_CurrentAnimationBoardIndex : OpenProject::m_CurrentBoardIndex;
    if (current != -1)
        current =
            static_cast<int>(std::find(boards.begin(), boards.end(), OpenProject::m_CurrentBoardView) - boards.begin());
}

/// Takes a board out of its list; its neighbour comes on show in its place. The hidden template stays.
void Delete(const std::shared_ptr<BoardView>& board, bool isAnimated, int& currentIndex, bool (*select)(int))
{
    const BoardList& boards = ListOf(isAnimated);
    const auto place = std::find(boards.begin(), boards.end(), board);
    const int index = static_cast<int>(place - boards.begin());
    if (index == 0 || place == boards.end())
        return;
    board->Clear();
    ToChange(isAnimated).erase(place);
    if (index == currentIndex)
        select(index > 1 ? index - 1 : boards.size() > 1 ? 1 : 0);
    else if (index < currentIndex)
        --currentIndex;
}

} // namespace

int BoardManager::AddBoardView(std::shared_ptr<BoardView> board)
{
    return Add(false, std::move(board));
}

int BoardManager::AddAnimationBoardView(std::shared_ptr<BoardView> board)
{
    return Add(true, std::move(board));
}

int BoardManager::AddBlankBoard()
{
    const auto board =
        CreateBoardViewFromBoardView(*OpenProject::m_BoardViewList[0], true, true, false, false, false, false);
    board->m_FieldModel.TakeDefaultColors();
    return AddBoardView(board);
}

QString BoardManager::GetBoardCopyName(const BoardView& board, const BoardList& list)
{
    for (int number = 1;; ++number) {
        const QString name = QStringLiteral("(%1) ").arg(number) + board.m_BoardName;
        if (std::none_of(list.begin(), list.end(), [&name](const auto& other) { return other->m_BoardName == name; }))
            return name;
    }
}

void BoardManager::SwapBoardViews(int fromIndex, int toIndex, bool isAnimated)
{
    Reorder(fromIndex, toIndex, isAnimated, [=](BoardList& boards) { std::swap(boards[fromIndex], boards[toIndex]); });
}

void BoardManager::MoveBoardView(int fromIndex, int toIndex, bool isAnimated)
{
    Reorder(fromIndex, toIndex, isAnimated, [=](BoardList& boards) {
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
        copy->m_BoardName = GetBoardCopyName(source, OpenProject::m_BoardViewList);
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
    board->MirrorCameras(mirrorVertically);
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
    else if (mirrored == OpenProject::m_CurrentBoardView)
        SelectBoard(mirrored);
    OpenProject::SetEdited(true);
}

// ---- Deleting

void BoardManager::DeleteBoard(std::shared_ptr<BoardView> board)
{
    Delete(board, false, OpenProject::m_CurrentBoardIndex, &SelectBoard);
}

void BoardManager::DeleteAnimationBoard(std::shared_ptr<BoardView> board)
{
    Delete(board, true, OpenProject::m_CurrentAnimationBoardIndex,
           [](int index) { return SelectAnimationBoard(index); });
}
