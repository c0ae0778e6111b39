#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "project/BoardManager.h"
#include "project/Main.h"
#include "project/ProjectTasks.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ShownViews.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkOverlay.h"
#include "tools/ToolbarController.h"
#include "tools/effects/ConnectorViewer.h"
#include "view3d/Board3DManager.h"

#include <algorithm>

// Which board is on show. Boards that are not keep their scene objects, out of sight; the players' tokens go from board
// to board.
namespace {

using Boards = std::vector<std::shared_ptr<BoardView>>;
using STATE = EditingMode::BOARDMANAGER_STATE;

/// -1 for a board that is not in the list.
int IndexIn(const Boards& boards, const std::shared_ptr<BoardView>& board)
{
    const auto place = std::find(boards.begin(), boards.end(), board);
    return place == boards.end() ? -1 : static_cast<int>(place - boards.begin());
}

/// Gives the board before, which may be none.
std::shared_ptr<BoardView> MakeCurrent(const std::shared_ptr<BoardView>& board)
{
    EditingMode::WorkEnds(); // while what it is about is on show
    ToolbarController::CloseToolbars();
    if (board != OpenProject::m_CurrentBoardView)
        AnimatedBoardManager::Stop();
    const std::shared_ptr<BoardView> previous = std::exchange(OpenProject::m_CurrentBoardView, board);
    if (previous && previous != board) {
        previous->m_InkOverlay->SetEditingMode(InkOverlay::InkOverlayEditingMode::None); // no stroke waits there
        previous->m_IsThumbnailOld = true;
    }
    return previous;
}

/// The tools that put something on a board, or take it away, are not carried to the next one.
void LeaveToolsOfLastBoard()
{
    STATE mode = EditingMode::BelowDialogs();
    if (mode == STATE::FAST_MODE1 || mode == STATE::FAST_MODE2)
        mode = STATE::MOVE_MODE;
    else if (mode == STATE::INK_ERASE)
        mode = STATE::INK;
    EditingMode::ChangeMode(mode);
}

void ApplyCameraOf(const BoardView& board)
{
    BoardCameras::ChangeCamera(board.m_Camera.cameraIndex, board.m_Camera.perspective, board.m_Camera.reverse);
}

template <class Action>
void ForEachItemAndText(const BoardView& board, Action action)
{
    for (const auto& item : board.m_TrainningItems.m_ObjectList)
        action(item);
    for (const auto& text : board.m_TextObjects.textList)
        action(text);
}

} // namespace

bool BoardManager::SelectBoard(int index)
{
    if (index == 0)
        return SelectBoard(AddBlankBoard());
    if (index < 0 || index >= static_cast<int>(OpenProject::m_BoardViewList.size()))
        return false;
    const std::shared_ptr<BoardView> board = OpenProject::m_BoardViewList[index];
    const std::shared_ptr<BoardView> previous = MakeCurrent(board);
    OpenProject::m_CurrentBoardIndex = index;
    OpenProject::m_CurrentAnimationBoardIndex = -1;
    m_FieldManagerGameObject->RefreshFieldVisual(*board, false);
    LeaveToolsOfLastBoard();
    SelectBoardUpdateGameObjects(previous);
    ApplyCameraOf(*board);
    // Those of a whole project wait until a board of it is seen.
    if (!board->m_ThumbnailImage && !ProjectTasks::IsProjectBusy())
        board->UpdateThumbnail();
    board->OnSelected();
    return true;
}

bool BoardManager::SelectBoard(const std::shared_ptr<BoardView>& board)
{
    const int index = IndexIn(OpenProject::m_BoardViewList, board);
    return index != -1 && SelectBoard(index);
}

bool BoardManager::SelectAnimationBoard(int index, int frame)
{
    if (index == 0) {
        const auto blank =
            std::make_shared<AnimatedBoardView>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
        blank->m_FieldModel.TakeDefaultColors();
        return SelectAnimationBoard(AddAnimationBoardView(blank));
    }
    const auto board = std::static_pointer_cast<AnimatedBoardView>(OpenProject::m_AnimationBoardViewList.at(index));
    const std::shared_ptr<BoardView> previous = MakeCurrent(board);
    OpenProject::m_CurrentAnimationBoardIndex = index;
    board->OnSelected();
    OpenProject::m_CurrentBoardIndex = -1;
    m_FieldManagerGameObject->RefreshFieldVisual(*board, false);
    SelectBoardUpdateGameObjects(previous);
    board->SelectFrame(frame);
    LeaveToolsOfLastBoard();
    ApplyCameraOf(*board);
    return false;
}

bool BoardManager::SelectAnimationBoard(const std::shared_ptr<BoardView>& board, int frame)
{
    const int index = IndexIn(OpenProject::m_AnimationBoardViewList, board);
    return index != -1 && SelectAnimationBoard(index, frame);
}

void BoardManager::RefreshCurrentBoard()
{
    if (OpenProject::IsCurrentBoardAnimated())
        SelectAnimationBoard(OpenProject::m_CurrentBoardView);
    else
        SelectBoard(OpenProject::m_CurrentBoardView);
}

void BoardManager::SelectBoardUpdateGameObjects(const std::shared_ptr<BoardView>& previous)
{
    HideGameObjects(previous);
    ShowGameObjects(OpenProject::m_CurrentBoardView);
    UpdateConnectors();
    UpdateFinger();
}

void BoardManager::HideGameObjects(const std::shared_ptr<BoardView>& board)
{
    if (!board)
        return;
    ForEachItemAndText(*board, [](const auto& view) {
        ObjectGameObject* component = ObjectGameObject::Of(*view);
        if (!component)
            return;
        component->Hide();
        // Its view keeps the place.
        const Vector3 place = component->Object()->Position();
        component->Object()->SetPosition({place.x, place.y, GameObjectManager::PLAYER_HIDDEN_Z});
    });
    board->m_InkOverlay->SetVisible(false);
    if (auto* animated = dynamic_cast<AnimatedBoardView*>(board.get()))
        animated->SetCurrentFrame(-1);
}

void BoardManager::ShowGameObjects(const std::shared_ptr<BoardView>& board)
{
    ShownViews::Complete(*board);
    BoardLooks::ShowGameObjectsFromTeamView(board->m_TeamView1);
    BoardLooks::ShowGameObjectsFromTeamView(board->m_TeamView2);
    ForEachItemAndText(*board, [](const auto& view) {
        if (ObjectGameObject* component = ObjectGameObject::Of(*view))
            component->SetObjectView(view);
    });
    if (auto* animated = dynamic_cast<AnimatedBoardView*>(board.get())) {
        board->m_InkOverlay->VisibleEnableWithoutRendering();
        animated->SelectFrame(0);
        return;
    }
    board->m_InkOverlay->SetVisible(true);
}

void BoardManager::UpdateEffects()
{
    UpdateFinger(); // the tokens keep theirs while they are hidden
    if (Board3DManager::IsShown())
        Board3DManager::instance()->ShowEffects();
    else
        UpdateConnectors();
}

void BoardManager::UpdateConnectors()
{
    ConnectorViewer* viewer = Main::connectorViewer2D();
    viewer->CreateConnectorObjects(OpenProject::m_CurrentBoardView->m_Connectors);
    viewer->showConnectors = true;
}

void BoardManager::UpdateFinger()
{
    if (auto* board = dynamic_cast<RegularBoardView*>(OpenProject::m_CurrentBoardView.get()))
        board->SetFingersForBoard();
    else if (const std::shared_ptr<AnimatedBoardView> animated = OpenProject::GetCurrentBoardAsAnimated())
        animated->SetFingersForFrame(animated->m_CurrentFrame);
}
