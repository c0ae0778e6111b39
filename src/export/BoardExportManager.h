#pragma once

#include "engine/Task.h"
#include "shell/QualityDefines.h"

#include <QSize>
#include <QString>

#include <exception>
#include <functional>
#include <optional>
#include <vector>

class BoardView;
class Camera;
class Picture;
class RenderTarget;
class Sheet;
class TeamModel;

/// Makes pictures and videos of the board on show, or of the 3D view while that is open. Files lie where the caller
/// wants them once they are whole; until then whatever was there before stays.
class BoardExportManager
{
public:
    using Preset = QualityDefines::Preset;

    /// As files can be called: "Saída de bola/2" becomes "Saida_de_bola-2".
    static QString BestNameForFile(const QString& boardName);

    /// Pictures or documents are being made. Videos: BoardPlayback::IsExporting().
    static bool IsBusy() { return s_Running > 0; }
    /// Tells the user of the success, or that it has failed.
    static void ShowResult(bool isStored, const QString& success);

    /// Each export holds one for as long as it takes. Scripts wait for that, and so does whoever brings another
    /// project.
    class Running
    {
    public:
        explicit Running(bool isQuiet = false) : m_IsQuiet(isQuiet) { ++s_Running; }
        ~Running(); ///< when an error ends it, such as a lack of memory, it says so, unless it is quiet
        Running(const Running&) = delete;

    private:
        const bool m_IsQuiet;
        const int m_ErrorsBefore = std::uncaught_exceptions();
    };

    // ---- Pictures
    struct ImageWish
    {
        bool useScreenSize = false;
        bool isVertical = false;
        const Preset* preset = nullptr; ///< not with the screen's size, nor in 3D
        int height = 0;                 ///< in pixels; 0: as the preset, else the user wants it
    };
    /// Width by height of a picture of the board. None: as much as the camera sees. Where it is wider than the preset
    /// asks for, `expanded` is the part that has to hold the field.
    static std::optional<float> GetExportImageAspectRatio(const ImageWish& wish,
                                                          std::optional<float>* expanded = nullptr);
    /// What pictures are as large as that have no other measure: the window, cut to the field's proportions unless it
    /// shows the 3D view.
    static QSize GetBestSshotSize(bool useScreenSize, const BoardView& board);
    /// Of the same shape, and no larger than the graphics card can draw.
    static QSize DrawableSize(QSize wanted);
    /// Several cameras draw one over the other. A lack of memory ends it with an error.
    static std::shared_ptr<Picture> GenerateScreenshotOfSpecificSize(const std::vector<Camera*>& cameras, int width,
                                                                     int height, bool disableAntialias = false);
    static std::shared_ptr<Picture> GenerateBoardImage(const ImageWish& wish);
    /// PNG, PDF or, for all other endings, JPEG; without one, ".jpg" is added.
    static bool StoreScreenshot(const Picture& picture, const QString& path);

    using GenerateScreenShotTextureCallback = std::function<void(std::shared_ptr<Picture>)>;
    /// All of these store the picture if there is a path, and hand it on if there is a callback: none when it could not
    /// be stored.
    static Task ExportSshotToPathStandaloneTask(ImageWish wish, QString path,
                                                GenerateScreenShotTextureCallback callback, bool supressDialogs);
    static Task ExportImageOfSpecificSize(QString path, int width, int height, bool disableAntialias,
                                          GenerateScreenShotTextureCallback callback);
    static Task SpecialStandaloneExportImage(QString path, bool supressDialogs,
                                             GenerateScreenShotTextureCallback callback, const Preset* preset);

    /// All that is seen from the 3D camera's place, to look round in. Says how far it is, and how it went.
    static TaskHandle ExportSshot360(const QString& path);
    static constexpr int PanoramaWidth(int quality) { return 2048 << quality; } ///< twice its height

    // ---- Documents: a PDF, or pictures of its pages, as the path's ending says. Each says how far it is, and how it
    // went.
    static TaskHandle ExportDocument(const QString& path); ///< the board on show with its notes
    static TaskHandle ExportBoardsDocument(const QString& documentName, std::vector<std::shared_ptr<BoardView>> boards,
                                           const QString& path, bool onePerPage);
    static TaskHandle ExportBoardVerticalDocument(const QString& path);
    static TaskHandle ExportBoardHorizontalDocument(const QString& path);
    static TaskHandle ExportRecordDocument(std::shared_ptr<TeamModel> team, const QString& path);
    /// The first two, in silence; the answer is whether the document was stored.
    static Task ExportDocumentCoroutine(QString path, std::function<void(bool)> callback,
                                        const Preset* preset = nullptr);
    static Task ExportBoardsDocumentCoroutine(QString documentName, std::vector<std::shared_ptr<BoardView>> boards,
                                              QString path, bool onePerPage, std::function<void(bool)> callback,
                                              const Preset* preset = nullptr);

    // ---- Videos of what cameras see, one at a time: start, add the pictures in the order of their times, finish. Game
    // time goes by the pictures meanwhile. When anything fails, nothing is left of the video.
    /// Width by height of a video of the board on show. None: as much as the camera sees.
    static std::optional<float> GetExportVideoAspectRatio(bool vertical, const Preset* preset);
    /// What the path may be: VideoOutput::Create(). Meanwhile the window shows what is recorded.
    /// The cameras draw one over the other. Both sides are even.
    static bool ExportAnim_StartVideo(QSize size, const QString& path, const std::vector<Camera*>& recordCameras);
    static bool ExportAnim_AddCurrentFrame(qint64 timeInMs);
    static bool ExportAnim_AddLastFrame(qint64 timeInMs); ///< the same picture once more
    static bool ExportAnim_FinishVideoAndMoveToCameraRoll();
    static void ExportAnim_GiveUp(); ///< a video that is neither finished nor has failed, if there is one

private:
    inline static int s_Running = 0;

    static float UprightWindowShape(); ///< of upright exports that show as much as the window
    /// Without what is there for the person at work only.
    static void DrawPicture(const std::vector<Camera*>& cameras, const std::shared_ptr<RenderTarget>& target);
    static Task InternalExport360Sshot(QString path);
    static Task WriteDocument(std::function<std::vector<Sheet>()> make, QString path, QString title, int resolution,
                              bool supressDialogs, std::function<void(bool)> callback);
    static TaskHandle StartDocument(const QString& event, const QString& path, const QString& title,
                                    std::function<std::vector<Sheet>()> make);
    static TaskHandle StartMatchSheet(const QString& event, const QString& path, bool isVertical);
};
