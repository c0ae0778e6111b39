// The pictures that BoardExportManager makes of the board on show.

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/BoardView.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "engine/Assets.h"
#include "engine/Camera.h"
#include "engine/Panorama.h"
#include "engine/SceneRenderer.h"
#include "engine/Screen.h"
#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "export/LentCamera.h"
#include "export/documents/PageWriter.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/PresetCameras.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"
#include "view3d/Board3DManager.h"

#include <QFileInfo>

namespace {

using ImageWish = BoardExportManager::ImageWish;

constexpr float PHOTO_RATIO = 1.6f;

float ScreenRatio()
{
    return float(Screen::Width()) / float(Screen::Height());
}

// The photo camera's ratio goes before both others, even when the screen's size is asked for.
float LandscapeRatio(bool useScreenSize)
{
    if (BoardCameras::IsCurrentCameraForPhotoThumb())
        return PHOTO_RATIO;
    return useScreenSize ? ScreenRatio() : FieldScale::isFieldScaleForNot43 ? 16.0f / 9.0f : 4.0f / 3.0f;
}

/// What the preset says for pictures of this kind; "the least that holds the field" as a number.
std::optional<float> PresetRatio(const ImageWish& wish)
{
    if (!wish.preset || wish.useScreenSize)
        return {};
    const auto ratio =
        (wish.isVertical ? wish.preset->portraitImageResolution : wish.preset->landscapeImageResolution).ratio;
    // An empty ratio differs from -1 too, so a preset that leaves the shape open also returns
    // here, with nothing.
    if (ratio != -1.0f)
        return ratio;
    const float least = OpenProject::m_CurrentBoardView->m_Camera.GetCurrentCameraMinimumAspectRatio();
    // The camera's least ratio is width by height of a lying picture; an upright one needs its
    // inverse, so 1.25 becomes 0.8.
    return wish.isVertical ? 1.0f / least : least;
}

/// Players, ball and trails stay where they are, for as long as it lives.
class StandStill
{
public:
    StandStill() { m_Animation->SetEnabled(false); }
    ~StandStill()
    {
        // The export waits between its steps, so the manager may be gone by the time this runs.
        if (m_Animation)
            m_Animation->SetEnabled(true);
    }
    StandStill(const StandStill&) = delete;

private:
    const Handle<AnimatedBoard3DManager> m_Animation = AnimatedBoard3DManager::instance();
};

} // namespace

std::optional<float> BoardExportManager::GetExportImageAspectRatio(const ImageWish& wish,
                                                                   std::optional<float>* expanded)
{
    const float landscape = LandscapeRatio(wish.useScreenSize);
    if (!wish.preset || wish.useScreenSize)
        return wish.isVertical ? 1.0f / landscape : landscape;
    const std::optional<float> wanted = PresetRatio(wish);
    // The preset leaves the shape open. Predefined cameras still have the usual one; otherwise an
    // upright picture takes the window's, and a lying one has no fixed ratio.
    if (!wanted)
        return PresetCameras::UsePredefinedCameras() ? std::optional(wish.isVertical ? 1.0f / landscape : landscape)
               : wish.isVertical                     ? std::optional(UprightWindowShape())
                                                     : std::nullopt;
    // Only a lying picture can be wider than the preset asks for. With a 16:9 field and a preset
    // of 1.5 the answer is 1.78 and `expanded` becomes 1.5; with a 4:3 field it is just 1.5.
    if (wish.isVertical || landscape <= *wanted)
        return wanted;
    if (expanded)
        *expanded = wanted;
    return landscape;
}

QSize BoardExportManager::GetBestSshotSize(bool useScreenSize, const BoardView& board)
{
    constexpr float NARROW = 1.5f;
    const QSize screen(Screen::Width(), Screen::Height());
    if (useScreenSize || Board3DManager::IsShown())
        return screen;
    const float ratio = BoardCameras::IsPhotoFromAbove(board) ? PHOTO_RATIO
                        : FieldScale::isFieldScaleForNot43    ? 16.0f / 9.0f
                                                              : NARROW;
    // The largest size of that ratio that fits into the window. In a window of 1920 by 1080, 1.5
    // is narrower than 1.78, so the height stays and the width becomes 1620.
    if (ratio > ScreenRatio())
        return {screen.width(), int(float(screen.width()) / ratio)};
    return {int(ratio * float(screen.height())), screen.height()};
}

QSize BoardExportManager::DrawableSize(QSize wanted)
{
    const int most = SceneRenderer::LargestPicture();
    // Only sizes that exceed the limit are changed, so nothing is enlarged. With a limit of 4000,
    // 8000 by 4000 becomes 4000 by 2000.
    return wanted.width() > most || wanted.height() > most ? wanted.scaled(most, most, Qt::KeepAspectRatio) : wanted;
}

void BoardExportManager::DrawPicture(const std::vector<Camera*>& cameras, const std::shared_ptr<RenderTarget>& target)
{
    std::vector<int> masks;
    // Each camera's old mask is kept at the camera's own index and put back after drawing. A
    // camera must not be in the list twice: its second entry would save the mask that is already
    // reduced, and that one would remain.
    for (Camera* camera : cameras)
        masks.push_back(std::exchange(camera->Mask, camera->Mask & ~Layers::Mask(Layers::WINDOW_ONLY)));
    SceneRenderer::Draw(cameras, target);
    for (size_t i = 0; i < cameras.size(); ++i)
        cameras[i]->Mask = masks[i];
    // Asked only after the masks are back, so the error leaves the cameras as they were. Where a
    // Running is held, its destructor tells the user.
    if (!SceneRenderer::HasRoomFor(*target))
        throw std::bad_alloc();
}

std::shared_ptr<Picture> BoardExportManager::GenerateScreenshotOfSpecificSize(const std::vector<Camera*>& cameras,
                                                                              int width, int height,
                                                                              bool disableAntialias)
{
    // The picture can therefore come out smaller than asked for, though in the same shape.
    const QSize size = DrawableSize({width, height});
    const auto target = std::make_shared<RenderTarget>(size.width(), size.height(),
                                                       disableAntialias ? 1 : QualityDefines::GetExportAntiAlias());
    for (Camera* camera : cameras)
        camera->SetAspect({}); // the target's
    DrawPicture(cameras, target);
    return target->Read(Picture::Format::RGB24);
}

std::shared_ptr<Picture> BoardExportManager::GenerateBoardImage(const ImageWish& wish)
{
    // In 3D only the height of the wish counts; the view itself gives the shape and the cameras.
    if (Board3DManager::IsShown()) {
        const QSize size = Board3DManager::PictureSize(wish.height > 0 ? wish.height : Screen::Height());
        return GenerateScreenshotOfSpecificSize(Board3DManager::PictureCameras(), size.width(), size.height());
    }
    std::optional<float> expanded;
    const std::optional<float> framed = GetExportImageAspectRatio(wish, &expanded);
    LentCamera camera(false, wish.isVertical, framed, expanded);

    const float usual =
        wish.isVertical ? 1.0f / LandscapeRatio(wish.useScreenSize) : LandscapeRatio(wish.useScreenSize);
    // True where the preset may leave the shape to the camera. Its own aspect is then read below,
    // which has to happen before GenerateScreenshotOfSpecificSize() clears it.
    const bool followsCamera = wish.preset && !wish.useScreenSize && !PresetCameras::UsePredefinedCameras();
    const float ratio = PresetRatio(wish).value_or(followsCamera ? camera->Aspect() : usual);
    const int height = wish.height > 0      ? wish.height
                       : wish.useScreenSize ? Screen::Height()
                       : wish.isVertical    ? QualityDefines::GetHeightForVerticalScreenShot(wish.preset)
                                            : QualityDefines::GetHeightForScreenShot(wish.preset);
    const int width = int(ratio * float(height));
    camera.KeepWidth(usual, ratio);
    // An odd width grows by one: 4:3 at a height of 1000 gives 1333, which becomes 1334.
    return GenerateScreenshotOfSpecificSize({camera.Get()}, width + width % 2, height);
}

bool BoardExportManager::StoreScreenshot(const Picture& picture, const QString& path)
{
    // Whatever follows the last dot counts as the ending, in upper or lower case. "board.v2" is
    // thus written as a JPEG under just that name, while "board" becomes "board.jpg".
    const QString ending = QFileInfo(path).suffix().toLower();
    if (ending == QLatin1String("pdf"))
        return PageWriter::WriteOnePage(picture, path);
    const QByteArray bytes =
        ending == QLatin1String("png") ? picture.ToPng() : picture.ToJpeg(QualityDefines::GetJPEGQuality());
    return Storage::Write(ending.isEmpty() ? path + QStringLiteral(".jpg") : path, bytes);
}

Task BoardExportManager::ExportSshotToPathStandaloneTask(ImageWish wish, QString path,
                                                         GenerateScreenShotTextureCallback callback,
                                                         bool supressDialogs)
{
    // Declared outside the block below, so the export still counts as running while the result is
    // shown, whereas the activity has ended by then.
    const Running running(supressDialogs);
    bool isStored = true;
    {
        std::optional<Activity> activity;
        if (!supressDialogs)
            activity.emplace(QuendaText::Activities::EXPORTING());
        co_await Wait::NextFrame();
        co_await Wait::EndOfFrame(); // by now it is to be seen
        const bool isEightBit = Board3DManager::IsShown() && Board3DManager::inEightBitMode;
        GoogleAnalyticsHelper::LogEvent(isEightBit ? QStringLiteral("ExportImage8b") : QStringLiteral("ExportImage"));
        const std::shared_ptr<Picture> picture = GenerateBoardImage(wish);
        // Without a path there is nothing that could fail, so the callback gets its picture.
        isStored = path.isEmpty() || StoreScreenshot(*picture, path);
        if (callback)
            callback(isStored ? picture : nullptr);
    }
    // A callback takes the place of the success message, but a failure is told in either case,
    // unless dialogs are suppressed.
    if (!supressDialogs && (!callback || !isStored))
        ShowResult(isStored, QuendaText::Export::IMAGE_SUCCESS_TEXT());
}

Task BoardExportManager::ExportImageOfSpecificSize(QString path, int width, int height, bool disableAntialias,
                                                   GenerateScreenShotTextureCallback callback)
{
    const VDCamera& preset = OpenProject::m_CurrentBoardView->m_Camera;
    // In 3D only the first of the picture cameras draws here. Otherwise the camera is made for the
    // wanted proportions, so the height must not be 0.
    Camera* camera = Board3DManager::IsShown()
                         ? Board3DManager::PictureCameras().front()
                         : PresetCameras(preset).GetThumbCamera(false, 0, float(width) / float(height));
    const std::shared_ptr<Picture> picture =
        GenerateScreenshotOfSpecificSize({camera}, width, height, disableAntialias);
    const bool isStored = path.isEmpty() || StoreScreenshot(*picture, path);
    if (callback)
        callback(isStored ? picture : nullptr);
    // Nothing here waits, so this statement is what makes the function a coroutine; the work is
    // done in one go.
    co_return;
}

Task BoardExportManager::SpecialStandaloneExportImage(QString path, bool supressDialogs,
                                                      GenerateScreenShotTextureCallback callback, const Preset* preset)
{
    // Without a path nothing is drawn, and the callback is not called either.
    if (path.isEmpty())
        co_return;
    co_await ProgramRun::Instance->StartTask(
        ExportSshotToPathStandaloneTask({false, false, preset}, path, std::move(callback), supressDialogs));
}

TaskHandle BoardExportManager::ExportSshot360(const QString& path)
{
    return ProgramRun::Instance->StartTask(InternalExport360Sshot(path));
}

Task BoardExportManager::InternalExport360Sshot(QString path)
{
    const Running running;
    bool isStored = false;
    {
        const Activity activity(QuendaText::Activities::EXPORTING());
        co_await Wait::NextFrame();
        co_await Wait::EndOfFrame(); // by now it is to be seen
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportImage360"));
        // One step more than there are sides, for putting together and storing the whole; after
        // the last side the progress is therefore not yet full.
        constexpr int STEPS = Panorama::SIDES + 1;
        const StandStill still; // all sides show the same moment
        Panorama panorama(*Board3DManager::PictureCameras().front(), PanoramaWidth(QualityDefines::GetImg360Size()),
                          QualityDefines::GetExportAntiAlias());
        for (int side = 0; side < Panorama::SIDES; ++side) {
            const std::shared_ptr<Picture> picture = panorama.Draw(side);
            const auto add = [&] { panorama.Add(side, *picture); };
            // Waiting here keeps `picture` and the lambda alive while the work uses them by
            // reference, and has each side added before the next is drawn.
            co_await Wait::Work(add);
            activity.ShowProgress(side + 1, STEPS);
        }
        const auto store = [&] {
            constexpr int START = 2; // the marker that each JPEG begins with
            QByteArray bytes = panorama.Whole().ToJpeg(QualityDefines::GetJPEGQuality());
            // The header goes in right behind those two bytes, ahead of all other segments, so the
            // file still begins as a JPEG must.
            bytes.insert(START, Assets::Bytes(QStringLiteral("Bytes/headerPano")).value()); // viewers know it by this
            isStored = Storage::Write(path, bytes);
        };
        // The lambda sets isStored, which is read only once this wait is over.
        co_await Wait::Work(store);
    }
    // Outside the block, so that the activity has ended and the players may move again before the
    // dialog opens.
    ShowResult(isStored, QuendaText::Export::IMAGE_SUCCESS_TEXT());
}
