#include "engine/MainLoop.h"
#include "engine/Storage.h"
#include "pictures/ImagePicker.h"
#include "project/BoardSceneFixture.h"
#include "shell/ProgramRun.h"
#include "support/Photo.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QTemporaryDir>

namespace {

/// Red above, blue below.
QImage Banner(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::blue);
    for (int y = 0; y < size.height() / 2; ++y)
        std::fill_n(reinterpret_cast<QRgb*>(image.scanLine(y)), size.width(), qRgb(255, 0, 0));
    return image;
}

TEST(ImagePicker, ReadsPhotosUprightAndNoLargerThanTheyAreNeeded)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("photo.png"); // as pictures from the web often are called
    const struct
    {
        QSize size;
        char orientation;
        QSize maxSize;
        QSize result;
    } CASES[] = {
        {{4000, 3000}, 1, {1024, 1024}, {1024, 768}}, {{3000, 4000}, 1, {1024, 1024}, {768, 1024}},
        {{4000, 3000}, 6, {1024, 1024}, {768, 1024}}, {{1000, 800}, 1, {1024, 1024}, {1000, 800}},
        {{1000, 800}, 6, {1024, 1024}, {800, 1000}},  {{1600, 900}, 1, {800, 512}, {800, 450}},
        {{600, 1200}, 1, {800, 512}, {256, 512}},     {{800, 512}, 1, {800, 512}, {800, 512}},
        {{3000, 2}, 1, {1024, 1024}, {1024, 1}},
    };
    for (const auto& [size, orientation, maxSize, result] : CASES) {
        Storage::Write(path, Photo(Banner(size), orientation));
        const auto picture = ImagePicker::Read(path, maxSize);
        ASSERT_TRUE(picture);
        EXPECT_EQ(QSize(picture->Width(), picture->Height()), result);
        if (result.height() < 2)
            continue;
        // Turned to the left, its upper edge is the right one.
        const Color lowerLeft = picture->Pixel(2, 2);
        EXPECT_GT(lowerLeft.b, 0.9f);
        const Color corner =
            orientation == 1 ? picture->Pixel(2, result.height() - 3) : picture->Pixel(result.width() - 3, 2);
        EXPECT_GT(corner.r, 0.9f);
    }
}

TEST(ImagePicker, MakesCrestsOfTwoColorsSmallerWithoutGrain)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("crest.png");
    QImage crest(2000, 2000, QImage::Format_Mono);
    crest.setColorTable({qRgb(200, 0, 0), qRgb(0, 0, 200)});
    crest.fill(0);
    for (int y = 0; y < crest.height(); ++y) // steps that fall between the smaller picture's pixels
        for (int x = 0; x < crest.width(); x += 5)
            crest.setPixel(x, y, 1);
    crest.save(path);
    const auto picture = ImagePicker::Read(path, {400, 400});
    ASSERT_TRUE(picture);
    for (int x = 10; x < 390; ++x) {
        const Color mixed = picture->Pixel(x, 200);
        EXPECT_NEAR(mixed.r, 0.8f * 200 / 255, 0.05f);
        EXPECT_NEAR(mixed.b, 0.2f * 200 / 255, 0.05f);
    }
}

TEST(ImagePicker, ReadsNothingThatCouldLeadElsewhere)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("photo.png");
    for (const QByteArray& bytes :
         {QByteArray("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>"), QByteArray(),
          Photo(Banner({64, 64})).left(40), Photo(Banner({2000, 1500})).left(15000)}) { // decoders would fill it up
        Storage::Write(path, bytes);
        EXPECT_FALSE(ImagePicker::Read(path, {1024, 1024}));
    }
    EXPECT_FALSE(ImagePicker::Read(folder.filePath("none.png"), {1024, 1024}));
}

TEST(ImagePicker, ResizesFromTheCornersOfThePixels)
{
    Picture source(4, 4);
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 4; ++x)
            source.SetPixel(x, y, Color::FromBytes(x * 40, y * 40, 0, 200));
    const auto half = ImagePicker::ResizeTexture(source, 2, 2, Picture::Format::RGBA32);
    for (const auto& [x, y] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}})
        EXPECT_EQ(half->Pixel(x, y), source.Pixel(2 * x, 2 * y)) << x << ", " << y;
    const auto wide = ImagePicker::ResizeTexture(source, 4, 1, Picture::Format::RGB24, {1, 2, 2, 1});
    const int reds[] = {40, 60, 80, 80}; // nothing from beyond the part
    for (int x = 0; x < 4; ++x)
        EXPECT_EQ(wide->Pixel(x, 0), Color::FromBytes(reds[x], 80, 0)) << x;
}

class PickingTests : public BoardSceneFixture
{
protected:
    PickingTests() { ProgramRun::Instance = SceneObject::Create("Program")->Add<Component>(); }

    /// Answers the system's dialog, and waits for what comes of it.
    std::shared_ptr<Picture> Pick(const QString& path)
    {
        std::optional<std::shared_ptr<Picture>> answer;
        SystemFileDialog::Answer(path);
        ImagePicker::PickImage([&answer](const auto& picked) { answer = picked; });
        while (!answer)
            MainLoop::StepFrame();
        return *answer;
    }

    const QTemporaryDir folder;
};

TEST_F(PickingTests, SayWhatIsNoPictureAndGoOn)
{
    EXPECT_FALSE(Pick(""));
    EXPECT_FALSE(DialogController::IsDialogOpen()) << "whoever cancels knows";
    const QString path = folder.filePath("photo.jpg");
    Storage::Write(path, "no picture");
    EXPECT_FALSE(Pick(path));
    EXPECT_TRUE(DialogController::IsCurrentDialog(DialogController::Get<ConfirmationDialog>()));
    Storage::Write(path, Photo(Banner({64, 32})));
    ASSERT_TRUE(Pick(path));
}

} // namespace
