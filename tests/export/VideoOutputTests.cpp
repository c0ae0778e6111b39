#include "engine/Picture.h"
#include "export/VideoOutput.h"

#include <QFileInfo>
#include <QTemporaryDir>

#include <gtest/gtest.h>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace {

constexpr int WIDTH = 320;
constexpr int HEIGHT = 180;

/// One colour above, another one below.
std::shared_ptr<Picture> TwoColors(Color above, Color below)
{
    const auto picture = std::make_shared<Picture>(WIDTH, HEIGHT, Picture::Format::RGB24);
    for (int y = 0; y < HEIGHT; ++y)
        for (int x = 0; x < WIDTH; ++x)
            picture->SetPixel(x, y, y < HEIGHT / 2 ? below : above);
    return picture;
}

struct Decoded
{
    std::vector<qint64> times; ///< in milliseconds
    qint64 length = 0;
    std::vector<std::array<int, 3>> above; ///< Y, Cb and Cr
    AVColorSpace space = AVCOL_SPC_UNSPECIFIED;
};

Decoded Decode(const QString& path)
{
    Decoded result;
    AVFormatContext* file = nullptr;
    if (avformat_open_input(&file, path.toUtf8().constData(), nullptr, nullptr) < 0)
        return result;
    avformat_find_stream_info(file, nullptr);
    result.length = file->duration / 1000;
    const AVStream& stream = *file->streams[0];
    AVCodecContext* codec = avcodec_alloc_context3(avcodec_find_decoder(stream.codecpar->codec_id));
    avcodec_parameters_to_context(codec, stream.codecpar);
    avcodec_open2(codec, nullptr, nullptr);
    result.space = codec->colorspace;
    AVPacket* packet = av_packet_alloc();
    AVFrame* frame = av_frame_alloc();
    for (bool ends = false; !ends;) {
        ends = av_read_frame(file, packet) < 0;
        avcodec_send_packet(codec, ends ? nullptr : packet);
        while (avcodec_receive_frame(codec, frame) >= 0) {
            result.times.push_back(av_rescale_q(frame->pts, stream.time_base, {1, 1000}));
            result.above.push_back({frame->data[0][0], frame->data[1][0], frame->data[2][0]});
        }
        av_packet_unref(packet);
    }
    av_frame_free(&frame);
    av_packet_free(&packet);
    avcodec_free_context(&codec);
    avformat_close_input(&file);
    return result;
}

TEST(Videos, KeepColorsAndTimes)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("game.mp4");
    const Color grass = Color::FromBytes(60, 140, 50);
    const auto video = VideoOutput::Create(path, WIDTH, HEIGHT, 24);
    ASSERT_TRUE(video);
    const std::vector<qint64> times{0, 1000, 1041, 1082, 2082};
    for (const qint64 time : times)
        ASSERT_TRUE(video->Add(TwoColors(time < 1041 ? grass : Color::White(), Color::Black()), time));
    EXPECT_FALSE(QFileInfo::exists(path)); // not before it is whole
    ASSERT_TRUE(video->Finish());

    const Decoded decoded = Decode(path);
    EXPECT_EQ(decoded.times, times);
    EXPECT_NEAR(decoded.length, 2082 + 41, 2);
    EXPECT_EQ(decoded.space, AVCOL_SPC_BT709);
    ASSERT_EQ(decoded.above.size(), times.size());
    // By BT.709, what players take it for: 16 + 219 * (0.2126 r + 0.7152 g + 0.0722 b), and so on.
    const std::array expected{116, 97, 96};
    for (size_t i = 0; i < 3; ++i)
        EXPECT_NEAR(decoded.above.front()[i], expected[i], 3) << i;
    EXPECT_NEAR(decoded.above.back()[0], 235, 2);
}

TEST(Videos, LeaveTheOldFileUntilTheyAreWhole)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("game.mp4");
    const auto add = [&path] {
        auto video = VideoOutput::Create(path, WIDTH, HEIGHT, 24);
        EXPECT_TRUE(video->Add(TwoColors(Color::White(), Color::Black()), 0));
        return video;
    };
    ASSERT_TRUE(add()->Finish());
    const qint64 size = QFileInfo(path).size();
    add(); // and given up
    EXPECT_EQ(QFileInfo(path).size(), size);
    EXPECT_EQ(Decode(path).times.size(), 1u);
    EXPECT_FALSE(VideoOutput::Create(folder.filePath("none/game.mp4"), WIDTH, HEIGHT, 24) &&
                 VideoOutput::Create(folder.filePath("none/game.mp4"), WIDTH, HEIGHT, 24)->Finish());
}

} // namespace
