/*
 * Checks that pictures survive the way between encoded files, QImage and their own bytes. QImage
 * counts rows from the top and Picture from the bottom, so rows are flipped on the way. A
 * different color in each corner makes a wrong flip or a swapped channel show.
 */
#include "engine/Picture.h"
#include "engine/Texture.h"

#include <QBuffer>

#include <gtest/gtest.h>

namespace {

QImage TwoByTwo(QImage::Format format)
{
    QImage image(2, 2, format);
    image.setPixelColor(0, 0, Qt::red); // upper left
    image.setPixelColor(1, 0, Qt::green);
    image.setPixelColor(0, 1, Qt::blue);
    image.setPixelColor(1, 1, Qt::white);
    return image;
}

QByteArray Encoded(const QImage& image, const char* format)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, format);
    return bytes;
}

TEST(PictureTest, DecodesBottomUpAndKeepsTheFileUntilChanged)
{
    const QByteArray file = Encoded(TwoByTwo(QImage::Format_ARGB32), "PNG");
    const std::shared_ptr<Picture> picture = Picture::FromFileBytes(file);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->PixelFormat(), Picture::Format::RGBA32);
    // Row 0 is the bottom row, so the image's blue (0, 1) is found here and its red (0, 0) one row
    // up.
    EXPECT_EQ(picture->Pixel(0, 0), Color::FromBytes(0, 0, 255));
    EXPECT_EQ(picture->Pixel(0, 1), Color::FromBytes(255, 0, 0));
    EXPECT_EQ(picture->FileBytes(), file);
    EXPECT_EQ(picture->ToImage().convertToFormat(QImage::Format_ARGB32), TwoByTwo(QImage::Format_ARGB32));

    // A changed pixel drops the kept file bytes, which would no longer match the picture.
    picture->SetPixel(1, 1, Color::Black());
    EXPECT_TRUE(picture->FileBytes().isEmpty());
}

TEST(PictureTest, FormatFollowsTheFile)
{
    // JPG has no alpha channel, so three bytes a pixel are enough.
    EXPECT_EQ(Picture::FromFileBytes(Encoded(TwoByTwo(QImage::Format_RGB32), "JPG"))->PixelFormat(),
              Picture::Format::RGB24);
    const QByteArray png = Encoded(TwoByTwo(QImage::Format_ARGB32), "PNG");
    for (const QByteArray& broken : {QByteArray(), QByteArray("no picture"), png.left(20), QByteArray("<svg/>")})
        EXPECT_FALSE(Picture::FromFileBytes(broken));
}

TEST(PictureTest, RowsOfOddWidthStayAligned) // Qt pads rows to four bytes, pictures do not
{
    // Three pixels of three bytes make a row of 9 bytes, which a 24-bit QImage pads to 12. Copying
    // the block as a whole would shift the second row.
    Picture picture(3, 2, Picture::Format::RGB24);
    picture.SetPixel(2, 1, Color::White());
    const std::shared_ptr<Picture> back = Picture::FromImage(picture.ToImage());
    EXPECT_EQ(back->Bytes(), picture.Bytes());
}

TEST(PictureTest, SamplesFromPixelCorners)
{
    Picture picture(2, 1);
    picture.SetPixel(0, 0, Color::Black());
    picture.SetPixel(1, 0, Color::White());
    EXPECT_EQ(picture.Sample(0, 0), Color::Black());
    // 0.25 * 2 pixels = 0.5, halfway from black to white; 0.5 * 2 = 1 hits the second pixel
    // exactly.
    EXPECT_NEAR(picture.Sample(0.25f, 0).r, 0.5f, 1e-6f);
    EXPECT_EQ(picture.Sample(0.5f, 0), Color::White());
    EXPECT_EQ(picture.Sample(1, 1), Color::White()) << "held within the edges";
}

} // namespace
