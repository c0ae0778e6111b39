#pragma once

#include "videos/YoutubeVideoData.h"

#include <optional>

/// What the addresses of videos say, and where a video is watched.
class YoutubeController
{
public:
    using VIDEO_PROVIDER = YoutubeVideoData::VIDEO_PROVIDER;

    struct VideoId
    {
        QString id;
        VIDEO_PROVIDER provider;
    };
    /// Of an address as people share it, also without "https://"; none for words to search for. Where it does not name
    /// one video of a service, or a moment of it, the whole address is the id, of a plain link.
    static std::optional<VideoId> GetIDFromUrl(const QString& text);
    /// The same for the whole video, whatever moment the address names.
    static std::optional<VideoId> GetVideoFromUrl(const QString& text);

    static QString MakeUrlFromId(const QString& id, bool embedded, VIDEO_PROVIDER provider);
};
