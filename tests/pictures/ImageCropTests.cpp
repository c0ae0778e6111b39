#include "board/FieldModel.h"
#include "pictures/DragAndPinchArea.h"
#include "pictures/ImageCropDialog.h"
#include "pictures/PictureCrop.h"
#include "project/BoardSceneFixture.h"

#include <QPointingDevice>
#include <QWindow>

#include <private/qeventpoint_p.h>

namespace {

const Color RED = Color::FromBytes(255, 0, 0);
const Color WHITE = Color::White();
const Color NOTHING = Color::White().WithAlpha(0);

std::shared_ptr<Picture> Plain(int width, int height, Color color, Picture::Format format = Picture::Format::RGBA32)
{
    auto picture = std::make_shared<Picture>(width, height, format);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            picture->SetPixel(x, y, color);
    return picture;
}

/// Left, lower, right and upper end of what is not background; none where all is.
std::optional<QRect> Covered(const Picture& picture, Color background)
{
    QRect covered;
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x)
            if (!(picture.Pixel(x, y) == background))
                covered |= QRect(x, y, 1, 1);
    return covered.isNull() ? std::nullopt : std::optional(covered);
}

TEST(PictureCrop, ShowsWhatLiesBehindTheFrameAndNothingElse)
{
    const auto source = Plain(100, 50, RED);
    const PictureCrop crop{{200, 100}, {}, {100, 60}, {100, 50}, {}}; // ten rows are left below
    const struct
    {
        QRectF place;
        std::optional<QRect> covered; ///< rows from below
    } CASES[] = {
        {{0, 0, 200, 100}, QRect(0, 10, 100, 50)},
        {{-50, -70, 400, 200}, QRect(0, 10, 100, 50)},
        {{20, 10, 100, 50}, QRect(10, 30, 50, 25)},
        {{150, 60, 100, 50}, QRect(75, 10, 25, 20)},
        {{10.5, 0, 400, 200}, QRect(5, 10, 95, 50)},
        {{-100.5, 0, 200, 100}, QRect(0, 10, 49, 50)},
        {{200, 0, 200, 100}, {}},
        {{-900, -900, 200, 100}, {}},
        {{199.2, 0, 200, 100}, {}}, // less than a pixel of the picture
    };
    for (const auto& [place, covered] : CASES)
        for (const std::optional<Color> background : {std::optional<Color>(), std::optional(WHITE)}) {
            PictureCrop here = crop;
            here.place = place;
            here.background = background;
            const auto result = here.Of(*source);
            EXPECT_EQ(QSize(result->Width(), result->Height()), crop.size);
            EXPECT_EQ(result->PixelFormat(), background ? Picture::Format::RGB24 : Picture::Format::RGBA32);
            EXPECT_EQ(Covered(*result, background.value_or(NOTHING)), covered) << place.x() << ", " << place.y();
        }
}

TEST(PictureCrop, PutsAColourBehindWhatIsTransparent)
{
    const PictureCrop crop{{10, 10}, {0, 0, 10, 10}, {10, 10}, {10, 10}, Color::FromBytes(0, 0, 200)};
    EXPECT_EQ(crop.Of(*Plain(5, 5, Color::FromBytes(200, 0, 0, 51)))->Pixel(4, 4), Color::FromBytes(40, 0, 160));
}

class ImageCropTests : public BoardSceneFixture
{
protected:
    struct Result
    {
        std::shared_ptr<Picture> picture;
        std::optional<Color> background;
        bool showNumber, showName;
        std::optional<Vector2> offset;
    };

    ImageCropDialog* Open(ImageCropDialog::Mode mode, std::shared_ptr<Picture> picture,
                          TeamModel::APPEARANCE appearance = TeamModel::APPEARANCE::Custom_X)
    {
        result.reset();
        DialogController::OpenImageCropDialog(
            std::move(picture), mode,
            [this](const auto& texture, auto background, bool showNumber, bool showName, auto offset) {
                EXPECT_FALSE(DialogController::IsDialogOpen()) << "the answer may open the next";
                result = {texture, background, showNumber, showName, offset};
            },
            appearance, false, std::nullopt, std::nullopt);
        return DialogController::Get<ImageCropDialog>();
    }
    static QSizeF Frame(ImageCropDialog* dialog) { return dialog->property("frameSize").toSizeF(); }
    static QRectF Place(ImageCropDialog* dialog) { return dialog->property("place").toRectF(); }
    static CustomToggle* Background(ImageCropDialog* dialog)
    {
        return dialog->property("background").value<CustomToggle*>();
    }

    std::optional<Result> result;
};

TEST_F(ImageCropTests, FillTheFrameOfEachKindWithoutStretching)
{
    for (const auto mode : {ImageCropDialog::fieldPhoto, ImageCropDialog::teamLogo, ImageCropDialog::playerPhoto,
                            ImageCropDialog::customImageAppearance})
        for (const QSize size : {QSize(300, 200), QSize(200, 300), QSize(1000, 100)}) {
            ImageCropDialog* dialog = Open(mode, Plain(size.width(), size.height(), RED));
            const QRectF place = Place(dialog);
            EXPECT_NEAR(place.width() / place.height(), double(size.width()) / size.height(), 1e-6);
            Background(dialog)->DeactivateToggle();
            dialog->OkButtonClicked();
            ASSERT_TRUE(result && result->picture);
            const Picture& picture = *result->picture;
            const QSizeF region(picture.Width(), mode == ImageCropDialog::fieldPhoto
                                                     ? FieldModel::FieldPhotoSizeFinalImage().height()
                                                     : picture.Height());
            EXPECT_NEAR(Frame(dialog).width() / Frame(dialog).height(), region.width() / region.height(), 1e-6);
            EXPECT_EQ(Covered(picture, NOTHING),
                      QRect(0, picture.Height() - int(region.height()), picture.Width(), int(region.height())));
        }
}

TEST_F(ImageCropTests, ZoomAroundTheFingersWithinLimits)
{
    ImageCropDialog* dialog = Open(ImageCropDialog::teamLogo, Plain(400, 300, RED));
    const QPointF middle(100, 50);
    const QRectF before = Place(dialog);
    dialog->OnPinch(0.5, middle);
    const QRectF after = Place(dialog);
    EXPECT_NEAR(after.width(), before.width() * 1.5, 1e-6);
    EXPECT_NEAR((middle.x() - after.x()) / after.width(), (middle.x() - before.x()) / before.width(), 1e-6);
    for (const double delta : {-0.99, -5.0}) { // also by a wheel that spins
        dialog->OnPinch(delta, middle);
        EXPECT_NEAR(Place(dialog).width(), 125, 1e-6);
        EXPECT_NEAR(Place(dialog).height(), 93.75, 1e-6);
    }
    dialog->OnPinch(1000, middle);
    EXPECT_GE(Place(dialog).width(), 800);
    dialog->ResetButtonClicked();
    EXPECT_EQ(Place(dialog), before);
}

TEST_F(ImageCropTests, RememberWhetherPhotosOfPlayersAreCutOut)
{
    const auto photo = Plain(20, 20, RED);
    ImageCropDialog* dialog = Open(ImageCropDialog::playerPhoto, photo);
    EXPECT_TRUE(Background(dialog)->IsActive());
    dialog->OkButtonClicked();
    EXPECT_EQ(result->picture->PixelFormat(), Picture::Format::RGB24) << "these are stored as JPEG";
    Open(ImageCropDialog::playerPhoto, photo);
    Background(dialog)->OnPointerClick();
    dialog->CancelButtonClicked();
    EXPECT_FALSE(result->picture);
    Open(ImageCropDialog::playerPhoto, photo);
    EXPECT_TRUE(Background(dialog)->IsActive()) << "nothing was made without one";
    Background(dialog)->OnPointerClick();
    dialog->OkButtonClicked();
    EXPECT_EQ(result->picture->PixelFormat(), Picture::Format::RGBA32);
    Open(ImageCropDialog::playerPhoto, photo);
    EXPECT_FALSE(Background(dialog)->IsActive());
}

TEST_F(ImageCropTests, PlaceTheNumberOnATokenWhereTheBoardDrawsIt)
{
    ImageCropDialog* dialog = Open(ImageCropDialog::customImageAppearance, Plain(20, 20, RED));
    EXPECT_EQ(dialog->property("numberSample").value<TokenPreview>().number, "X");
    const double height = Frame(dialog).height(); // the token's area is a square
    dialog->MoveNumber({height / 4, height / 10});
    dialog->OkButtonClicked();
    EXPECT_TRUE(result->showNumber);
    EXPECT_FALSE(result->showName);
    EXPECT_FALSE(result->background);
    EXPECT_EQ(result->offset, Vector2(0.25f, -0.1f));

    Open(ImageCropDialog::customImageAppearance, Plain(20, 20, RED), TeamModel::APPEARANCE::Custom_Name);
    Background(dialog)->OnPointerClick();
    dialog->MoveNumber({height / 4, 0});
    dialog->OkButtonClicked();
    EXPECT_FALSE(result->showNumber);
    EXPECT_TRUE(result->showName);
    EXPECT_EQ(result->background, WHITE);
    EXPECT_EQ(result->offset, Vector2()) << "there is no number to place";
}

TEST(DragAndPinchArea, KeepsWhatItMovesUnderTheFingersHoweverOftenTheScreenReports)
{
    DragAndPinchArea area;
    double size = 1.0;
    QPointF moved;
    QObject::connect(&area, &DragAndPinchArea::pinched, [&](qreal delta, QPointF) { size *= 1 + delta; });
    QObject::connect(&area, &DragAndPinchArea::moved, [&](QPointF delta) { moved += delta; });
    const QPointingDevice screen("screen", 1, QInputDevice::DeviceType::TouchScreen,
                                 QPointingDevice::PointerType::Finger, QInputDevice::Capability::Position, 10, 0);
    const auto report = [&](QEvent::Type type, std::vector<std::pair<QEventPoint::State, double>> fingers) {
        QList<QEventPoint> points;
        for (const auto& [state, x] : fingers) {
            const QPointF place(x, 0);
            points.append(QMutableEventPoint::withTimeStamp(0, int(points.size()), state, place, place, place));
        }
        QTouchEvent event(type, &screen, Qt::NoModifier, points);
        QCoreApplication::sendEvent(&area, &event);
    };
    using enum QEventPoint::State;
    report(QEvent::TouchBegin, {{Pressed, 100}});
    report(QEvent::TouchUpdate, {{Updated, 110}});
    EXPECT_EQ(moved, QPointF(10, 0));
    report(QEvent::TouchUpdate, {{Stationary, 110}, {Pressed, 210}});
    for (const double x : {310, 510, 610})
        report(QEvent::TouchUpdate, {{Stationary, 110}, {Updated, x}});
    EXPECT_NEAR(size, 5.0, 1e-9) << "they are five times as far apart";
    EXPECT_EQ(moved, QPointF(210, 0)) << "and so is what lies between them";
    moved = {10, 0};
    report(QEvent::TouchUpdate, {{Stationary, 110}, {Released, 610}});
    report(QEvent::TouchUpdate, {{Updated, 120}});
    EXPECT_EQ(moved, QPointF(20, 0));

    QObject::connect(&area, &DragAndPinchArea::moved,
                     [&](QPointF delta) { area.setPosition(area.position() + delta); });
    for (const double x : {130, 140, 150})
        report(QEvent::TouchUpdate, {{Updated, x}});
    EXPECT_EQ(moved, QPointF(50, 0)) << "what moves along keeps up with the finger";
}

} // namespace
