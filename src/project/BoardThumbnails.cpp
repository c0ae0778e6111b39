#include "project/BoardThumbnails.h"

#include "animation2d/BoardPlayback.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/MainLoop.h"
#include "engine/Picture.h"
#include "engine/Storage.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "project/BoardManager.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/PresetCameras.h"
#include "scene2d/ink/InkCollector.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "tools/ToolbarController.h"
#include "ui/ActivityCount.h"
#include "view3d/Board3DManager.h"

namespace {

/// Has a board in the scene, as if it were selected, and then the one that was there before.
class BoardInScene
{
public:
    explicit BoardInScene(const std::shared_ptr<BoardView>& board) : m_Previous(OpenProject::m_CurrentBoardView)
    {
        if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(m_Previous))
            m_PreviousFrame = animated->m_CurrentFrame;
        Show(board);
    }
    ~BoardInScene()
    {
        if (!m_Previous || m_Previous == OpenProject::m_CurrentBoardView)
            return;
        Show(m_Previous);
        if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(m_Previous);
            animated && m_PreviousFrame > 0)
            animated->SelectFrame(m_PreviousFrame);
        if (m_Previous->IsPlaying())
            BoardPlayback::ShowAgain();
    }
    BoardInScene(const BoardInScene&) = delete;

    void Stay() { m_Previous.reset(); }

private:
    static void Show(const std::shared_ptr<BoardView>& board)
    {
        if (board == OpenProject::m_CurrentBoardView)
            return;
        const std::shared_ptr<BoardView> previous = std::exchange(OpenProject::m_CurrentBoardView, board);
        BoardManager::m_FieldManagerGameObject->RefreshFieldVisual(*board, false);
        BoardManager::SelectBoardUpdateGameObjects(previous);
        BoardCameras::ChangeCamera(board->m_Camera.cameraIndex, board->m_Camera.perspective, board->m_Camera.reverse);
    }

    std::shared_ptr<BoardView> m_Previous;
    int m_PreviousFrame = 0;
};

std::shared_ptr<Picture> Draw(Camera& camera, const std::shared_ptr<RenderTarget>& target)
{
    camera.SetAspect({}); // the target's
    camera.SetTarget(target);
    camera.Render();
    return target->Read(Picture::Format::RGB24);
}

std::shared_ptr<BoardView> BoardWithoutThumbnail()
{
    for (const auto& board : OpenProject::Boards(false))
        if (!board->m_ThumbnailImage || (board->m_IsThumbnailOld && board != OpenProject::m_CurrentBoardView))
            return board;
    return nullptr;
}

/// Other boards take the scene for their pictures. That ends what someone is about to do with the one on show.
bool IsBoardInUse()
{
    return ObjectGameObject::IsUserInputPresent() || EditingMode::IsDragging() || InkCollector::Active() ||
           (ToolbarController::HasToolbarOpened() &&
            !ToolbarController::IsToolbarOpen(ToolbarController::ToolbarTypes::theme)) ||
           PlayerDetailsPopUp::IsOpened() || OpenProject::m_CurrentBoardView->IsPlaying() ||
           Board3DManager::IsShown() || // then the 2D board is hidden
           BoardManager::m_FieldManagerGameObject->ShowsPreview();
}

/// One a frame, while nobody needs the board.
Task MakeThumbnails()
{
    while (BoardWithoutThumbnail()) {
        do
            co_await Wait::NextFrame();
        while (IsBoardInUse());
        if (const auto board = BoardWithoutThumbnail())
            BoardThumbnails::GenerateThumbnail(board);
    }
}

} // namespace

void BoardThumbnails::GenerateThumbnail(const std::shared_ptr<BoardView>& board)
{
    const BoardInScene shown(board);
    board->m_ThumbnailImage =
        Draw(*PresetCameras(board->m_Camera).GetThumbCamera(true, 0, {}, {}, true), m_ThumbnailRenderTexture);
    board->m_IsThumbnailOld = false;
    BoardView::ThumbnailMade(*board);
}

void BoardThumbnails::MakeMissingThumbnails()
{
    MainLoop::AfterFirstPicture([] {
        if (!m_ThumbnailTask.IsRunning())
            m_ThumbnailTask = ProgramRun::Instance->StartTask(MakeThumbnails());
    });
}

void BoardThumbnails::RenewThumbnails()
{
    for (const auto& board : OpenProject::Boards())
        board->m_IsThumbnailOld = true;
    GenerateThumbnail(OpenProject::m_CurrentBoardView);
    MakeMissingThumbnails();
}

void BoardThumbnails::SaveThumbToFile(const std::shared_ptr<BoardView>& board, const QString& suffix)
{
    GenerateThumbnail(board);
    const QString name = FileManagerSettings::ReplaceInvalidFileNameChars(board->m_BoardName + suffix, QString('_'));
    Storage::Write(name + QStringLiteral(".png"), board->m_ThumbnailImage->ToPng());
}

void BoardThumbnails::GenerateAllThumbnailsAndSelectBoard(const std::shared_ptr<BoardView>& board)
{
    ProgramRun::Instance->StartTask(GenerateAllThumbnails(board));
}

Task BoardThumbnails::GenerateAllThumbnails(std::shared_ptr<BoardView> boardToSelect)
{
    struct Busy
    {
        Busy()
        {
            holdThumb = true;
            ActivityCount::ShowActivity(true);
        }
        ~Busy()
        {
            ActivityCount::ShowActivity(false);
            holdThumb = false;
        }
    } const busy;
    const std::vector<std::shared_ptr<BoardView>> boards = OpenProject::Boards();
    for (const auto& board : boards) {
        GenerateThumbnail(board);
        co_await Wait::NextFrame();
    }
    if (boardToSelect->m_BoardType == BoardView::BOARD_TYPE::ANIMATION)
        BoardManager::SelectAnimationBoard(boardToSelect);
    else
        BoardManager::SelectBoard(boardToSelect);
}

std::shared_ptr<Picture> BoardThumbnails::DrawBoardImage(const std::shared_ptr<BoardView>& board,
                                                         const std::shared_ptr<RenderTarget>& target,
                                                         bool returnToOriginalBoard)
{
    BoardInScene shown(board);
    const float aspectRatio = float(target->Width()) / float(target->Height());
    Camera* camera = PresetCameras(board->m_Camera).GetThumbCamera(true, 0, aspectRatio);
    std::shared_ptr<Picture> image = Draw(*camera, target);
    camera->SetTarget(nullptr);
    if (!returnToOriginalBoard)
        shown.Stay();
    return image;
}

Task BoardThumbnails::GenerateBoardImage(std::shared_ptr<BoardView> board, int width, int height,
                                         std::function<void(std::shared_ptr<Picture>)> callback,
                                         bool returnToOriginalBoard)
{
    if (width == -1 || height == -1) {
        width = BOARD_IMAGE_WIDTH;
        height = BOARD_IMAGE_HEIGHT;
    }
    co_await Wait::NextFrame(); // many boards in a row leave the window alive
    const std::shared_ptr<Picture> image =
        DrawBoardImage(board, std::make_shared<RenderTarget>(width, height, 2), returnToOriginalBoard);
    if (callback)
        callback(image);
}
