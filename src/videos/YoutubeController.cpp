/*
 * Turns pasted text into a video's service and id, and an id back into the address where it is
 * watched. FullAddress first cuts the text down to one address with a scheme; GetVideoFromUrl then
 * reads host and path and falls back to a plain link, whose id is the whole address. GetIDFromUrl
 * does the same but keeps an address that names a moment as a link. Text that is no address gives
 * nullopt, so that a caller can search for it as words.
 */
#include "videos/YoutubeController.h"

#include "shell/Deployment.h"
#include "ui/UIUtils.h"

#include <QRegularExpression>
#include <QUrl>
#include <QUrlQuery>

namespace {

using VIDEO_PROVIDER = YoutubeController::VIDEO_PROVIDER;

/// "www.club.org" and "club.org/videos", but neither "4.3.3" nor "e.g.".
const QRegularExpression& AddressWithoutScheme()
{
    static const QRegularExpression s_Form(
        QStringLiteral(R"(^(www\.([\w-]+\.)+[a-z]{2,}(:\d+)?([/?#]\S*)?|([\w-]+\.)+[a-z]{2,}(:\d+)?/\S*)$)"),
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
    return s_Form;
}

bool Matches(const QString& text, const char* form)
{
    return QRegularExpression(QRegularExpression::anchoredPattern(QLatin1String(form))).match(text).hasMatch();
}

QString FullAddress(const QString& text)
{
    static const QRegularExpression s_Shared(QStringLiteral("(?<![^\\s(<])https?://[^\\s<>]+"),
                                             QRegularExpression::CaseInsensitiveOption);
    QString address = UIUtils::Pasted(text);
    // Only a single address is taken out of its text. With two of them the text stays whole, and
    // the space between them makes GetVideoFromUrl refuse it.
    if (auto found = s_Shared.globalMatch(address); found.hasNext()) // apps share a video with its title
        if (const QString first = found.next().captured(); !found.hasNext())
            address = first;
    static const QRegularExpression s_End(QStringLiteral("[.,;:!?]+$")), s_EndInBrackets(QStringLiteral("[.,;:!?)]+$"));
    address.remove(address.contains(QLatin1Char('(')) ? s_End : s_EndInBrackets); // of the sentence around it
    return AddressWithoutScheme().match(address).hasMatch() ? QLatin1String("https://") + address : address;
}

/// "t=4523", "t=1h15m" or "start=90", in the query or after "#".
bool HasMoment(const QUrl& url)
{
    // Leading zeros and units are skipped until a digit above zero: "t=0h5m" is a moment, "t=0h0m"
    // is the beginning and none.
    static const QRegularExpression s_Moment(QStringLiteral("(^|&)(t|start|time_continue)=[0hms]*[1-9]"));
    return s_Moment.match(url.query()).hasMatch() || s_Moment.match(url.fragment()).hasMatch();
}

/// Empty when the address names no single video. Names of channels and lists may be as long as the id of one.
QString YoutubeId(const QUrl& url, const QStringList& path)
{
    static const QStringList VIDEO_PAGES{"embed", "shorts", "live", "watch", "v", "e"};
    // Both words have 11 letters of the permitted kind and would pass as ids below.
    static const QStringList LISTS{"videoseries", "live_stream"};
    QString id = QUrlQuery(url).queryItemValue(QStringLiteral("v"));
    if (id.isEmpty() && path.size() == 1 && url.host().endsWith(QLatin1String("youtu.be"), Qt::CaseInsensitive))
        id = path[0];
    else if (id.isEmpty() && VIDEO_PAGES.contains(path.value(0)) && !LISTS.contains(path.value(1)))
        id = path.value(1);
    return Matches(id, "[A-Za-z0-9_-]{11}") ? id : QString();
}

QString VimeoId(const QUrl& url, const QStringList& path)
{
    static const QStringList COLLECTIONS{"showcase", "album", "event"};
    // With a single path element the index is -1, for which value() gives an empty string.
    const QString before = path.value(path.size() - 2);
    // The hash of an unlisted video stands behind its number or in "h": without it, no one may see the video.
    const bool hasHash = QUrlQuery(url).hasQueryItem(QStringLiteral("h")) || Matches(before, "[0-9]+");
    const QString id = path.value(path.size() - 1);
    return !hasHash && !COLLECTIONS.contains(before) && Matches(id, "[0-9]+") ? id : QString();
}

} // namespace

QString YoutubeVideoData::Address() const
{
    return id.isEmpty() ? videoURL : YoutubeController::MakeUrlFromId(id, false, provider);
}

std::optional<YoutubeController::VideoId> YoutubeController::GetIDFromUrl(const QString& text)
{
    const std::optional<VideoId> video = GetVideoFromUrl(text);
    // An id has no room for a moment, so the full address takes its place.
    return video && HasMoment(QUrl(FullAddress(text))) ? VideoId{FullAddress(text), VIDEO_PROVIDER::LINK} : video;
}

std::optional<YoutubeController::VideoId> YoutubeController::GetVideoFromUrl(const QString& text)
{
    const QString address = FullAddress(text);
    const QUrl url(address);
    if (!Matches(address, "(?i)https?://\\S+") || url.host().isEmpty())
        return std::nullopt;

    QString host = url.host().toLower();
    // "m.youtube.com" becomes "youtube.com"; "player.vimeo.com" is not touched and is compared as
    // it is.
    host.remove(QRegularExpression(QStringLiteral("^(www|m|music)\\.")));
    const QStringList path = url.path().split('/', Qt::SkipEmptyParts);
    if (host == "youtube.com" || host == "youtu.be" || host == "youtube-nocookie.com") {
        if (const QString id = YoutubeId(url, path); !id.isEmpty())
            return VideoId{id, VIDEO_PROVIDER::YOUTUBE};
    } else if (host == "vimeo.com" || host == "player.vimeo.com") {
        if (const QString id = VimeoId(url, path); !id.isEmpty())
            return VideoId{id, VIDEO_PROVIDER::VIMEO};
    }
    // Pages of the two services that name no single video, such as a channel, end here too.
    return VideoId{address, VIDEO_PROVIDER::LINK};
}

QString YoutubeController::MakeUrlFromId(const QString& id, bool embedded, VIDEO_PROVIDER provider)
{
    const QString escaped = QString::fromLatin1(QUrl::toPercentEncoding(id));
    if (provider == VIDEO_PROVIDER::VIMEO)
        return Deployment::Text("/videos/vimeo/site") + QStringLiteral("/video/%1?autoplay=1").arg(escaped);
    if (provider == VIDEO_PROVIDER::YOUTUBE)
        return Deployment::Text("/videos/youtube/site") +
               (embedded ? QStringLiteral("/embed/%1?rel=0&autoplay=1") : QStringLiteral("/watch?v=%1")).arg(escaped);
    // A link's id is its address already; the escaped form would no longer open.
    return id;
}
