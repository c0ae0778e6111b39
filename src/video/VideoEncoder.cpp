#include "video/VideoEncoder.h"

#include <memory>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

namespace {

constexpr AVRational MILLISECONDS{1, 1000};
constexpr int MOST_BITS_PER_SECOND = 5'000'000;

template <auto Free>
struct FreeWith
{
    template <class T>
    void operator()(T* thing) const
    {
        Free(&thing);
    }
};

class H264Encoder : public VideoEncoder
{
public:
    ~H264Encoder() override
    {
        if (m_File) {
            avio_closep(&m_File->pb);
            avformat_free_context(m_File);
        }
        sws_freeContext(m_Converter);
    }

    bool Open(const char* path, int width, int height, int picturesPerSecond)
    {
        av_log_set_level(AV_LOG_ERROR);
        const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_H264);
        m_Codec.reset(avcodec_alloc_context3(codec));
        if (!codec || !m_Codec || avformat_alloc_output_context2(&m_File, nullptr, "mp4", path) < 0)
            return false;
        m_PictureTime = 1000 / picturesPerSecond;
        m_Codec->width = width;
        m_Codec->height = height;
        m_Codec->time_base = MILLISECONDS;
        m_Codec->framerate = {picturesPerSecond, 1};
        m_Codec->gop_size = picturesPerSecond; // to jump to any second
        m_Codec->pix_fmt = AV_PIX_FMT_YUV420P;
        // Said and done the same way: otherwise players guess by the size, and the grass changes its colour.
        m_Codec->colorspace = AVCOL_SPC_BT709;
        m_Codec->color_primaries = AVCOL_PRI_BT709;
        m_Codec->color_trc = AVCOL_TRC_BT709;
        m_Codec->color_range = AVCOL_RANGE_MPEG;
        m_Codec->rc_max_rate = MOST_BITS_PER_SECOND;
        m_Codec->rc_buffer_size = 2 * MOST_BITS_PER_SECOND;
        if (m_File->oformat->flags & AVFMT_GLOBALHEADER)
            m_Codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        av_opt_set(m_Codec->priv_data, "preset", "veryfast", 0);
        av_opt_set(m_Codec->priv_data, "crf", "18", 0); // as good as it looks, up to the limit above
        m_Stream = avformat_new_stream(m_File, nullptr);
        if (avcodec_open2(m_Codec.get(), codec, nullptr) < 0 || !m_Stream ||
            avcodec_parameters_from_context(m_Stream->codecpar, m_Codec.get()) < 0)
            return false;
        m_Stream->time_base = MILLISECONDS;

        m_Frame.reset(av_frame_alloc());
        m_Packet.reset(av_packet_alloc());
        m_Frame->format = m_Codec->pix_fmt;
        m_Frame->width = width;
        m_Frame->height = height;
        m_Converter = sws_getContext(width, height, AV_PIX_FMT_RGB24, width, height, m_Codec->pix_fmt, SWS_BILINEAR,
                                     nullptr, nullptr, nullptr);
        if (!m_Converter || av_frame_get_buffer(m_Frame.get(), 0) < 0)
            return false;
        const int* table = sws_getCoefficients(SWS_CS_ITU709);
        constexpr int ONE = 1 << 16;
        if (sws_setColorspaceDetails(m_Converter, table, 1, table, 0, 0, ONE, ONE) < 0)
            return false;

        AVDictionary* options = nullptr;
        av_dict_set(&options, "movflags", "+faststart", 0); // plays while it is still being loaded
        const bool isOpen =
            avio_open(&m_File->pb, path, AVIO_FLAG_WRITE) >= 0 && avformat_write_header(m_File, &options) >= 0;
        av_dict_free(&options);
        return isOpen;
    }

    bool Add(const unsigned char* pixels, long long time) override
    {
        if (av_frame_make_writable(m_Frame.get()) < 0)
            return false;
        const int rowLength = 3 * m_Codec->width;
        const unsigned char* const topRow[] = {pixels + size_t(rowLength) * (m_Codec->height - 1)};
        const int step[] = {-rowLength};
        sws_scale(m_Converter, topRow, step, 0, m_Codec->height, m_Frame->data, m_Frame->linesize);
        m_Frame->pts = time;
        return Encode(m_Frame.get());
    }

    bool Finish() override
    {
        if (!Encode(nullptr) || av_write_trailer(m_File) < 0)
            return false;
        avio_flush(m_File->pb);
        const bool isWhole = m_File->pb->error >= 0;
        return avio_closep(&m_File->pb) >= 0 && isWhole;
    }

private:
    /// None: what is still being worked on.
    bool Encode(const AVFrame* frame)
    {
        if (avcodec_send_frame(m_Codec.get(), frame) < 0)
            return false;
        for (;;) {
            const int result = avcodec_receive_packet(m_Codec.get(), m_Packet.get());
            if (result == AVERROR(EAGAIN) || result == AVERROR_EOF)
                return m_File->pb->error >= 0;
            if (result < 0)
                return false;
            m_Packet->duration = m_PictureTime; // counts for the last one alone
            av_packet_rescale_ts(m_Packet.get(), MILLISECONDS, m_Stream->time_base);
            m_Packet->stream_index = m_Stream->index;
            if (av_interleaved_write_frame(m_File, m_Packet.get()) < 0)
                return false;
        }
    }

    std::unique_ptr<AVCodecContext, FreeWith<avcodec_free_context>> m_Codec;
    std::unique_ptr<AVFrame, FreeWith<av_frame_free>> m_Frame;
    std::unique_ptr<AVPacket, FreeWith<av_packet_free>> m_Packet;
    AVFormatContext* m_File = nullptr;
    AVStream* m_Stream = nullptr;
    SwsContext* m_Converter = nullptr;
    int m_PictureTime = 0;
};

} // namespace

VideoEncoder* CreateVideoEncoder(const char* path, int width, int height, int picturesPerSecond)
{
    auto encoder = std::make_unique<H264Encoder>();
    return encoder->Open(path, width, height, picturesPerSecond) ? encoder.release() : nullptr;
}
