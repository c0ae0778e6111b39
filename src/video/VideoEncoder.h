#pragma once

/// Encodes one video that plays everywhere: H.264 in an MP4 file. Stands in a module of its own, "veldrin_video", since
/// the libraries that it needs would cost every start some 40 ms. Paths are UTF-8, times in milliseconds.
class VideoEncoder
{
public:
    virtual ~VideoEncoder() = default;
    /// Rows from the bottom up, three bytes a pixel. Stays on the screen until the time of the next one.
    virtual bool Add(const unsigned char* pixels, long long time) = 0;
    virtual bool Finish() = 0; ///< false unless the file is whole
};

/// Of an even size. None when the file cannot be made.
extern "C" VideoEncoder* CreateVideoEncoder(const char* path, int width, int height, int picturesPerSecond);
