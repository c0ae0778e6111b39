#pragma once

#include "engine/Json.h"
#include "engine/Task.h"
#include "videos/YoutubeVideoData.h"

#include <memory>
#include <vector>

/// Asks two public video services: by words, a page at a time, or for one video. Where they are and the keys to them
/// are deployment settings; without its key, a service is asked nothing. No address with a key reaches the log.
class YoutubeSearch
{
public:
    using VIDEO_PROVIDER = YoutubeVideoData::VIDEO_PROVIDER;
    using Video = std::shared_ptr<YoutubeVideoData>;
    static constexpr int VIDEO_COUNT = 10; ///< a page

    static bool HasKey(VIDEO_PROVIDER provider);

    VIDEO_PROVIDER currentSearchProvider = VIDEO_PROVIDER::YOUTUBE;

    // ---- The last search. Each of these tasks ends with its answer.
    enum class ANSWER
    {
        COMPLETE,
        NONE,          ///< the service cannot be reached, refuses, or says what no one can read
        AGE_RESTRICTED ///< the one video that was asked for is left out
    };
    ANSWER answer = ANSWER::COMPLETE;
    std::vector<Video> videoList; ///< of all pages so far
    bool hasMorePages = false;

    Task SearchVideo(QString searchString);
    Task GetNextSearchPage();
    Task SearchUnlistedVideo(QString id, VIDEO_PROVIDER provider);

    // ---- Pictures
    /// Finds the address of a linked video's picture.
    static Task FindThumbnail(Video video);
    /// Fetches the picture itself; without an answer there is none.
    static Task LoadThumbnail(Video video);

private:
    QString BuildRequestURL(const QString& escapedSearch, bool nextPage);
    static QString GetVideoDataUrl(const QString& id, VIDEO_PROVIDER provider);
    Task AskForPage(QString url);
    void ReadYoutube(const Json& reply);
    void ReadVimeo(const Json& reply);
    Task RemoveRestricted(size_t first);

    QString currentSearch; ///< escaped
    QString currentNextPageToken;
    int currentPage = 1;
    int m_VimeoCount = 0; ///< received so far, shown or not
};
