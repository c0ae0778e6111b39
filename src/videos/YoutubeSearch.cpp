/*
 * Searches YouTube and Vimeo and collects what they find in videoList, page after page.
 * SearchVideo starts afresh and GetNextSearchPage goes on from the remembered text and page; both
 * pass through AskForPage, which sends the request, lets the reader of that service append its
 * videos and sets the answer last. SearchUnlistedVideo looks up one video by id instead. The list
 * may change while a task is waiting, so it is to be read once the task has ended. The two
 * thumbnail tasks are static and touch only the video they are given.
 */
#include "videos/YoutubeSearch.h"

#include "engine/Html.h"
#include "engine/Log.h"
#include "engine/WebRequest.h"
#include "shell/Deployment.h"

#include <QBuffer>
#include <QImageReader>
#include <QUrl>

#include <algorithm>

namespace {

using VIDEO_PROVIDER = YoutubeSearch::VIDEO_PROVIDER;

constexpr float PATIENCE = 15.0f;              ///< seconds
constexpr QSize PICTURE(240, 135);             ///< as they are listed, on large screens
// Compared with the size the picture claims for itself, before its pixels are decoded.
constexpr int LARGEST_PICTURE = 4096;          ///< what is larger is none of a list
constexpr qsizetype LARGEST_REPLY = 4'000'000; ///< bytes

QString YoutubeKey()
{
    return Deployment::Text("/videos/youtube/key");
}

QString VimeoKey()
{
    return Deployment::Text("/videos/vimeo/key");
}

QString Escaped(const QString& text)
{
    return QString::fromLatin1(QUrl::toPercentEncoding(text));
}

/// Null without a good answer.
Task Ask(QString url, Json* reply)
{
    WebRequest request(url);
    request.SetTimeLimit(PATIENCE);
    request.Send();
    co_await request.Done();
    // Failure, an oversized reply and unreadable text all leave the reply null, so callers have
    // one case to test. The reply has to be null when it is handed in.
    if (request.IsOk() && request.Answer().size() <= LARGEST_REPLY)
        *reply = ReadJson(request.Answer()).value_or(Json());
    if (reply->is_null())
        Log::Warning(
            QStringLiteral("A video service gives no answer: %1 %2").arg(request.Status()).arg(request.Error()));
}

const Json& Member(const Json& object, const char* name)
{
    // A missing member is a shared null, not an error, which lets calls be nested without a test
    // at each level. The result refers into the object given, which must outlive it.
    static const Json s_None;
    const auto member = object.is_object() ? object.find(name) : object.end();
    return object.is_object() && member != object.end() ? *member : s_None;
}

/// The elements of a list, or nothing.
const Json::array_t& List(const Json& object, const char* name)
{
    static const Json::array_t s_None;
    const Json& list = Member(object, name);
    return list.is_array() ? list.get_ref<const Json::array_t&>() : s_None;
}

QString YoutubeThumb(const Json& snippet)
{
    const Json& sizes = Member(snippet, "thumbnails");
    const QString sharp = JsonMember(Member(sizes, "medium"), "url", QString()); // the smaller one has black bars
    return sharp.isEmpty() ? JsonMember(Member(sizes, "default"), "url", QString()) : sharp;
}

QString VimeoThumb(const Json& video)
{
    const Json::array_t& sizes = List(Member(video, "pictures"), "sizes"); // from small to large
    // The first that is wide enough: of widths 100, 200, 295 and 640 it is 295, which spares
    // fetching the largest.
    const auto sharp =
        std::ranges::find_if(sizes, [](const Json& size) { return JsonMember(size, "width", 0) >= PICTURE.width(); });
    return sizes.empty() ? QString() : JsonMember(sharp == sizes.end() ? sizes.front() : *sharp, "link", QString());
}

bool IsForAll(const Json& vimeoVideo)
{
    // A video without any rating is left out, as is one whose ratings are all of other kinds.
    return std::ranges::any_of(List(vimeoVideo, "content_rating"),
                               [](const Json& rating) { return rating == "safe" || rating == "unrated"; });
}

YoutubeSearch::Video VimeoVideo(const Json& json)
{
    // "/videos/123" gives "123". Without a slash lastIndexOf is -1 and the whole text is kept.
    const QString uri = JsonMember(json, "uri", QString());
    return std::make_shared<YoutubeVideoData>(YoutubeVideoData{uri.mid(uri.lastIndexOf('/') + 1),
                                                               JsonMember(json, "name", QString()),
                                                               VimeoThumb(json),
                                                               {},
                                                               VIDEO_PROVIDER::VIMEO,
                                                               {}});
}

/// Cut to the shape in which all are listed.
QImage ReadPicture(const QByteArray& bytes)
{
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer);
    // Read without decoding the picture. Where the size cannot be told it is empty, and there is
    // no picture.
    const QSize size = reader.size();
    if (size.isEmpty() || size.width() > LARGEST_PICTURE || size.height() > LARGEST_PICTURE)
        return {};
    // The picture covers the whole shape and what sticks out is cut evenly: 480 by 360 becomes 240
    // by 180, and 22 rows are dropped at the top.
    const QSize scaled = size.scaled(PICTURE, Qt::KeepAspectRatioByExpanding);
    const QImage picture = reader.read().scaled(scaled, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return picture.copy(
        {QPoint((scaled.width() - PICTURE.width()) / 2, (scaled.height() - PICTURE.height()) / 2), PICTURE});
}

} // namespace

bool YoutubeSearch::HasKey(VIDEO_PROVIDER provider)
{
    // Plain links have no service and so no key, which keeps them out of every request that tests
    // this first.
    return provider == VIDEO_PROVIDER::YOUTUBE ? !YoutubeKey().isEmpty()
                                               : provider == VIDEO_PROVIDER::VIMEO && !VimeoKey().isEmpty();
}

// ---- Addresses

QString YoutubeSearch::BuildRequestURL(const QString& escapedSearch, bool nextPage)
{
    // Building an address also moves the search on: text and page number are remembered here, so
    // this is called once for each request.
    currentSearch = escapedSearch;
    currentPage = nextPage ? currentPage + 1 : 1;
    if (currentSearchProvider == VIDEO_PROVIDER::VIMEO) {
        const QString url = Deployment::Text("/videos/vimeo/api") + "/videos?query=" + escapedSearch +
                            "&access_token=" + Escaped(VimeoKey()) + "&per_page=" + QString::number(VIDEO_COUNT);
        return nextPage ? url + "&page=" + QString::number(currentPage) : url;
    }
    const QString url = Deployment::Text("/videos/youtube/api") + "/youtube/v3/search?q=" + escapedSearch +
                        "&safeSearch=strict&key=" + Escaped(YoutubeKey()) +
                        "&part=snippet,id&type=video&maxResults=" + QString::number(VIDEO_COUNT);
    // YouTube goes by the token of the page before, not by number.
    return nextPage ? url + "&pageToken=" + Escaped(currentNextPageToken) : url;
}

QString YoutubeSearch::GetVideoDataUrl(const QString& id, VIDEO_PROVIDER provider)
{
    if (provider == VIDEO_PROVIDER::VIMEO)
        return Deployment::Text("/videos/vimeo/api") + "/videos/" + Escaped(id) +
               "?access_token=" + Escaped(VimeoKey());
    return Deployment::Text("/videos/youtube/api") + "/youtube/v3/videos?&key=" + Escaped(YoutubeKey()) +
           "&part=snippet&id=" + Escaped(id) + "&type=video&maxResults=1";
}

// ---- Searching

Task YoutubeSearch::SearchVideo(QString searchString)
{
    videoList.clear();
    hasMorePages = false;
    m_VimeoCount = 0;
    co_await AskForPage(BuildRequestURL(Escaped(searchString), false));
}

Task YoutubeSearch::GetNextSearchPage()
{
    // The remembered text is escaped already; escaping it again would turn "%20" into "%2520".
    co_await AskForPage(BuildRequestURL(currentSearch, true));
}

Task YoutubeSearch::AskForPage(QString url)
{
    // Stays NONE on each early return below; only the last line turns it into success.
    answer = ANSWER::NONE;
    // Copied, because the public member may be changed while the reply is awaited, and the reply
    // must be read in the form of the service that was asked.
    const VIDEO_PROVIDER provider = currentSearchProvider;
    if (!HasKey(provider))
        co_return;
    Json reply;
    co_await Ask(url, &reply);
    if (reply.is_null()) {
        // BuildRequestURL has counted on already: if page 3 fails, the number returns to 2 and the
        // next call builds 3 again.
        currentPage = std::max(1, currentPage - 1); // the same page is asked for again
        co_return;
    }
    // Only videos from here on are new; earlier pages have been checked for restrictions.
    const size_t first = videoList.size();
    if (provider == VIDEO_PROVIDER::VIMEO) {
        ReadVimeo(reply);
    } else {
        ReadYoutube(reply);
        co_await RemoveRestricted(first);
    }
    answer = ANSWER::COMPLETE;
}

void YoutubeSearch::ReadYoutube(const Json& reply)
{
    currentNextPageToken = JsonMember(reply, "nextPageToken", QString());
    hasMorePages = !currentNextPageToken.isEmpty(); // without it, the first page would come again
    for (const Json& item : List(reply, "items")) {
        const Json& snippet = Member(item, "snippet");
        const QString id = JsonMember(Member(item, "id"), "videoId", QString());
        if (!id.isEmpty())
            videoList.push_back(std::make_shared<YoutubeVideoData>(
                YoutubeVideoData{id,
                                 Html::WithoutEntities(JsonMember(snippet, "title", QString())),
                                 YoutubeThumb(snippet),
                                 {},
                                 VIDEO_PROVIDER::YOUTUBE,
                                 {}}));
    }
}

void YoutubeSearch::ReadVimeo(const Json& reply)
{
    const Json::array_t& videos = List(reply, "data");
    for (const Json& video : videos)
        if (IsForAll(video))
            videoList.push_back(VimeoVideo(video));
    currentPage = std::max(1, JsonMember(reply, "page", currentPage));
    // Counts what was received, not what was shown. With a total of 25 and pages of 10, the third
    // page brings the count to 25 and ends the search even if some videos were left out.
    m_VimeoCount += int(videos.size());
    hasMorePages = !videos.empty() && m_VimeoCount < JsonMember(reply, "total", 0);
}

/// From that place of the list on. Without an answer all of them stay.
Task YoutubeSearch::RemoveRestricted(size_t first)
{
    QStringList ids;
    for (size_t i = first; i < videoList.size(); ++i)
        ids += Escaped(videoList[i]->id);
    // Without new videos there is nothing to ask about, and the request is spared.
    if (ids.isEmpty())
        co_return;
    Json reply;
    co_await Ask(Deployment::Text("/videos/youtube/api") +
                     "/youtube/v3/videos?part=contentDetails&id=" + ids.join(',') + "&key=" + Escaped(YoutubeKey()),
                 &reply);
    QStringList restricted;
    for (const Json& item : List(reply, "items")) {
        const Json& rating = Member(Member(item, "contentDetails"), "contentRating");
        if (JsonMember(rating, "ytRating", QString()).compare(QLatin1String("ytAgeRestricted"), Qt::CaseInsensitive) ==
            0)
            restricted += JsonMember(item, "id", QString());
    }
    // A null reply has yielded an empty list above, so nothing is removed then.
    std::erase_if(videoList, [&](const Video& video) { return restricted.contains(video->id); });
}

Task YoutubeSearch::SearchUnlistedVideo(QString id, VIDEO_PROVIDER provider)
{
    videoList.clear();
    hasMorePages = false;
    answer = ANSWER::COMPLETE;
    if (provider == VIDEO_PROVIDER::LINK) { // no service's concern
        videoList.push_back(std::make_shared<YoutubeVideoData>(
            YoutubeVideoData{id, QStringLiteral("Link"), {}, id, VIDEO_PROVIDER::LINK, {}}));
        co_return;
    }
    answer = ANSWER::NONE;
    if (!HasKey(provider))
        co_return;
    Json reply;
    co_await Ask(GetVideoDataUrl(id, provider), &reply);
    if (provider == VIDEO_PROVIDER::VIMEO) {
        if (!reply.is_object())
            co_return;
        if (IsForAll(reply)) {
            videoList.push_back(VimeoVideo(reply));
            // The video keeps the id it was asked for with, whatever the reply's own address ends
            // in.
            videoList.back()->id = id;
        }
    } else {
        const Json::array_t& items = List(reply, "items");
        // An id that YouTube does not know leaves the answer at NONE, apart from a video that is
        // held back for its rating.
        if (items.empty())
            co_return;
        const Json& snippet = Member(items.front(), "snippet");
        videoList.push_back(std::make_shared<YoutubeVideoData>(YoutubeVideoData{
            id, JsonMember(snippet, "title", QString()), YoutubeThumb(snippet), {}, VIDEO_PROVIDER::YOUTUBE, {}}));
        co_await RemoveRestricted(0);
    }
    // Each failure has returned by now, so an empty list means that the one video was left out for
    // its rating.
    answer = videoList.empty() ? ANSWER::AGE_RESTRICTED : ANSWER::COMPLETE;
}

// ---- Pictures

Task YoutubeSearch::FindThumbnail(Video video)
{
    // Nothing is asked if the address is known, if there is no id, or for plain links, which
    // HasKey refuses.
    if (!video->thumbURL.isEmpty() || video->id.isEmpty() || !HasKey(video->provider))
        co_return;
    Json reply;
    co_await Ask(GetVideoDataUrl(video->id, video->provider), &reply);
    if (video->provider == VIDEO_PROVIDER::VIMEO)
        video->thumbURL = VimeoThumb(reply);
    else if (const Json::array_t& items = List(reply, "items"); !items.empty())
        video->thumbURL = YoutubeThumb(Member(items.front(), "snippet"));
}

Task YoutubeSearch::LoadThumbnail(Video video)
{
    if (video->thumbURL.isEmpty() || !video->thumbTexture.isNull())
        co_return;
    WebRequest request(video->thumbURL);
    request.SetTimeLimit(PATIENCE);
    request.Send();
    co_await request.Done();
    if (!request.IsOk())
        co_return;
    QImage picture;
    // The picture is made in a local and given to the shared video only after the work is done.
    // Request and picture live in the coroutine's frame, so the references hold during the wait.
    const auto decode = [&] { picture = ReadPicture(request.Answer()); };
    co_await Wait::Work(decode);
    video->thumbTexture = picture;
}
