#include "board/AnimatedBoardView.h"
#include "engine/Camera.h"
#include "engine/Picture.h"
#include "engine/Storage.h"
#include "project/BoardManager.h"
#include "project/Main.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/cameras/PresetCameras.h"
#include "shell/FileManagerSettings.h"

// Pictures of boards. A board that is not on show takes the scene for the length of a call, so no one sees it there.
namespace {

/// Has a board in the scene, as if it were selected, and then the one that was there before.
class BoardInScene
{
public:
    explicit BoardInScene(const std::shared_ptr<BoardView>& board) : m_Previous(BoardManager::m_CurrentBoardView)
    {
        if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(m_Previous))
            m_PreviousFrame = animated->m_CurrentFrame;
        Show(board);
    }
    ~BoardInScene()
    {
        if (!m_Previous || m_Previous == BoardManager::m_CurrentBoardView)
            return;
        Show(m_Previous);
        if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(m_Previous);
            animated && m_PreviousFrame > 0)
            animated->SelectFrame(m_PreviousFrame);
    }
    BoardInScene(const BoardInScene&) = delete;

    void Stay() { m_Previous.reset(); }

private:
    static void Show(const std::shared_ptr<BoardView>& board)
    {
        if (board == BoardManager::m_CurrentBoardView)
            return;
        const std::shared_ptr<BoardView> previous = std::exchange(BoardManager::m_CurrentBoardView, board);
        BoardManager::m_FieldManagerGameObject->RefreshFieldVisual(*board, false);
        BoardManager::SelectBoardUpdateGameObjects(previous);
        BoardManager::ChangeCamera(board->m_Camera.cameraIndex, board->m_Camera.perspective, board->m_Camera.reverse);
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

} // namespace

void BoardManager::GenerateThumbnail(const std::shared_ptr<BoardView>& board)
{
    const BoardInScene shown(board);
    board->m_ThumbnailImage =
        Draw(*PresetCameras(board->m_Camera).GetThumbCamera(true, 0, {}, {}, true), m_ThumbnailRenderTexture);
    board->m_IsThumbnailOld = false;
    BoardView::ThumbnailMade(*board);
}

void BoardManager::SaveThumbToFile(const std::shared_ptr<BoardView>& board, const QString& suffix)
{
    GenerateThumbnail(board);
    const QString name = FileManagerSettings::ReplaceInvalidFileNameChars(board->m_BoardName + suffix, QString('_'));
    Storage::Write(name + QStringLiteral(".png"), board->m_ThumbnailImage->ToPng());
}

void BoardManager::GenerateAllThumbnailsAndSelectBoard(const std::shared_ptr<BoardView>& board)
{
    Main::Instance->StartTask(GenerateAllThumbnails(board));
}

Task BoardManager::GenerateAllThumbnails(std::shared_ptr<BoardView> boardToSelect)
{
    struct Busy
    {
        Busy()
        {
            holdThumb = true;
            ShowActivity(true);
        }
        ~Busy()
        {
            ShowActivity(false);
            holdThumb = false;
        }
    } const busy;
    std::vector<std::shared_ptr<BoardView>> boards = m_BoardViewList;
    boards.insert(boards.end(), m_AnimationBoardViewList.begin(), m_AnimationBoardViewList.end());
    for (const auto& board : boards) {
        GenerateThumbnail(board);
        co_await Wait::NextFrame();
    }
    if (boardToSelect->m_BoardType == BoardView::BOARD_TYPE::ANIMATION)
        SelectAnimationBoard(boardToSelect);
    else
        SelectBoard(boardToSelect);
}

std::shared_ptr<Picture> BoardManager::DrawBoardImage(const std::shared_ptr<BoardView>& board,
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

Task BoardManager::GenerateBoardImage(std::shared_ptr<BoardView> board, int width, int height,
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
