#pragma once

#include "engine/Task.h"

#include <QString>

#include <functional>
#include <memory>

class BoardView;
class Picture;
class RenderTarget;

/// Pictures of boards, also of those that are not on show: these take the scene for the length of a call.
class BoardThumbnails
{
public:
    static constexpr int THUMB_WIDTH = 256;
    static constexpr int THUMB_HEIGHT = 160;
    static constexpr int BOARD_IMAGE_WIDTH = 512;
    static constexpr int BOARD_IMAGE_HEIGHT = 320;
    inline static std::shared_ptr<RenderTarget> m_ThumbnailRenderTexture;
    inline static bool holdThumb = false; ///< while all thumbnails are made, no project may be opened

    static void GenerateThumbnail(const std::shared_ptr<BoardView>& board); ///< at once
    /// Of the boards that have none or may have changed since, one a frame, while nobody touches the board.
    static void MakeMissingThumbnails();
    /// After a change that all boards show: of the one on show at once, of the others in the same way.
    static void RenewThumbnails();
    /// For developers: a picture named after the board, in the working folder.
    static void SaveThumbToFile(const std::shared_ptr<BoardView>& board, const QString& suffix);
    /// Of all boards, templates included, one a frame; then the given one is put on show.
    static void GenerateAllThumbnailsAndSelectBoard(const std::shared_ptr<BoardView>& board);
    /// At once. Whoever draws many boards should do so on one target: that costs more to make than a board to draw.
    static std::shared_ptr<Picture> DrawBoardImage(const std::shared_ptr<BoardView>& board,
                                                   const std::shared_ptr<RenderTarget>& target,
                                                   bool returnToOriginalBoard = true);
    /// -1 for width or height: the default size. Unless it is to return, the board stays in the scene.
    static Task GenerateBoardImage(std::shared_ptr<BoardView> board, int width, int height,
                                   std::function<void(std::shared_ptr<Picture>)> callback, bool returnToOriginalBoard);

private:
    static Task GenerateAllThumbnails(std::shared_ptr<BoardView> boardToSelect);

    inline static TaskHandle m_ThumbnailTask;
};
