#include "videos/VideoDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Clock.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/Waiting.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QRegularExpression>
#include <QScopeGuard>
#include <QUrl>

#include <algorithm>

using VIDEO_PROVIDER = YoutubeSearch::VIDEO_PROVIDER;

namespace {

constexpr double DOUBLE_TAP = 0.4; ///< seconds in which a second tap opens nothing again

bool AreSame(const std::vector<YoutubeVideoIDName>& one, const std::vector<YoutubeVideoIDName>& other)
{
    return std::ranges::equal(one, other, [](const YoutubeVideoIDName& a, const YoutubeVideoIDName& b) {
        return a.id == b.id && a.videoProvider == b.videoProvider && (!a.id.isEmpty() || a.videoUrl == b.videoUrl);
    });
}

/// Before a service has told its title.
YoutubeSearch::Video VideoAt(const YoutubeController::VideoId& address, const QString& text)
{
    const bool isLink = address.provider == VIDEO_PROVIDER::LINK;
    const QString title = isLink ? QStringLiteral("Link") : text;
    return std::make_shared<YoutubeVideoData>(
        YoutubeVideoData{address.id, title, {}, isLink ? address.id : QString(), address.provider, {}});
}

} // namespace

void VideoDialog::OnCreated()
{
    connect(providerToggle, &ImageToggle::Changed, this, &VideoDialog::Changed);
}

void VideoDialog::StartDialog()
{
    savedVideos.BuildVideoList(*OpenProject::m_CurrentBoardView->m_VideoList);
    providerToggle->SetState(!YoutubeSearch::HasKey(VIDEO_PROVIDER::YOUTUBE));
    StartTask(DownloadSavedThumbs());
    Q_EMIT Changed();
}

VideoDialog::Video VideoDialog::Found(const YoutubeController::VideoId& address) const
{
    const auto isIt = [&address](const Video& video) {
        return video->id == address.id && video->provider == address.provider;
    };
    const auto found = std::ranges::find_if(searchVideos.Videos(), isIt);
    return found == searchVideos.Videos().end() ? nullptr : *found;
}

/// Whoever pasted an address and goes on to OK wants it linked.
bool VideoDialog::LinkPastedAddress()
{
    const QString text = searchText.trimmed();
    if (text.isEmpty() || text == m_SettledText)
        return true;
    if (const auto address = YoutubeController::GetIDFromUrl(text)) {
        const Video found = Found(*address);
        const Video video = found ? found : VideoAt(*address, text);
        if (!savedVideos.Contains(*video))
            savedVideos.AddVideo(video);
        return true;
    }
    static const QRegularExpression likeAddress(QStringLiteral("://\\S|^\\S*(://|www\\.|\\w\\.\\w+/)\\S*$"));
    if (!likeAddress.match(text).hasMatch())
        return true;      // words that were searched for
    m_SettledText = text; // told once
    m_Message = QuendaManager::GetOwnText(QStringLiteral("videoNeedsAddress"));
    searchVideos.ClearVideoList();
    Q_EMIT Changed();
    return false;
}

void VideoDialog::OkButtonClicked()
{
    StartTask(LinkAndEnd());
}

Task VideoDialog::LinkAndEnd()
{
    const QString text = searchText.trimmed();
    const auto address = YoutubeController::GetIDFromUrl(text);
    const auto whole = YoutubeController::GetVideoFromUrl(text);
    if (address && text != m_SettledText && !Found(*address) && YoutubeSearch::HasKey(whole->provider)) {
        m_Search.End();
        co_await WaitFor(Search(text)); // for its title
        if (text == m_SettledText)      // it told why not
            co_return;
    }
    if (LinkPastedAddress())
        TakeVideos();
}

void VideoDialog::ApplyOwnChanges()
{
    LinkPastedAddress(); // whatever else is in the field, the videos of the list count
    TakeVideos();
}

std::function<void()> VideoDialog::LendOwnChanges()
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    const auto lent = std::make_shared<YoutubeVideoList>(savedVideos.GetVideoList());
    return [board, before = std::exchange(board->m_VideoList, lent)] { board->m_VideoList = before; };
}

void VideoDialog::TakeVideos()
{
    const std::shared_ptr<BoardView>& board = OpenProject::m_CurrentBoardView;
    YoutubeVideoList videos = savedVideos.GetVideoList();
    if (!AreSame(videos.list, board->m_VideoList->list)) {
        board->m_VideoList = std::make_shared<YoutubeVideoList>(std::move(videos));
        OpenProject::SetEdited(true);
    }
    EndDialog();
}

bool VideoDialog::HasOwnChanges() const
{
    const QString text = searchText.trimmed();
    return (text != m_SettledText && YoutubeController::GetIDFromUrl(text)) ||
           !AreSame(savedVideos.GetVideoList().list, OpenProject::m_CurrentBoardView->m_VideoList->list);
}

void VideoDialog::EndDialog()
{
    DialogController::Close<VideoDialog>(); // ends what is still on its way
    savedVideos.ClearVideoList();
    searchVideos.ClearVideoList();
    searchText.clear();
    m_SettledText.clear();
    m_Message.clear();
    Q_EMIT Changed();
}

// ---- Searching

bool VideoDialog::CanChooseProvider() const
{
    return YoutubeSearch::HasKey(VIDEO_PROVIDER::YOUTUBE) && YoutubeSearch::HasKey(VIDEO_PROVIDER::VIMEO);
}

VIDEO_PROVIDER VideoDialog::ChosenProvider() const
{
    return providerToggle->IsRight() ? VIDEO_PROVIDER::VIMEO : VIDEO_PROVIDER::YOUTUBE;
}

QString VideoDialog::Provider() const
{
    return YoutubeSearch::HasKey(ChosenProvider()) ? YoutubeVideoData::NameOf(ChosenProvider()) : QString();
}

void VideoDialog::SearchButtonClicked()
{
    if (const QString text = searchText.trimmed(); !text.isEmpty()) {
        searchVideos.ClearVideoList();
        StartSearch(Search(text));
    }
}

void VideoDialog::SearchNextPage()
{
    if (!m_IsSearching)
        StartSearch(LoadMore());
}

void VideoDialog::StartSearch(Task search)
{
    m_Search.End(); // its answer would come into the new one's
    m_IsSearching = true;
    m_Message.clear();
    Q_EMIT Changed();
    m_Search = StartTask(std::move(search));
}

Task VideoDialog::Search(QString text)
{
    const auto done = qScopeGuard([this] { FinishSearch(); });
    const std::optional<YoutubeController::VideoId> address = YoutubeController::GetIDFromUrl(text);
    if (address) {
        const YoutubeController::VideoId whole = *YoutubeController::GetVideoFromUrl(text);
        co_await youtubeSearch.SearchUnlistedVideo(whole.id, whole.provider);
        if (youtubeSearch.answer == YoutubeSearch::ANSWER::AGE_RESTRICTED) {
            m_Message = QuendaManager::GetOwnText(QStringLiteral("videoRestricted"));
            m_SettledText = text;
        } else if (youtubeSearch.videoList.empty()) { // the video may be there all the same
            youtubeSearch.videoList.push_back(VideoAt(*address, text));
        } else if (whole.provider != address->provider) { // a moment of it
            YoutubeVideoData& video = *youtubeSearch.videoList.front();
            video.id = video.videoURL = address->id;
            video.provider = address->provider;
        }
    } else if (Provider().isEmpty()) {
        youtubeSearch.videoList.clear();
        m_Message = QuendaManager::GetOwnText(QStringLiteral("videoNeedsAddress"));
    } else {
        youtubeSearch.currentSearchProvider = ChosenProvider();
        co_await youtubeSearch.SearchVideo(text);
        if (!TellSilence() && youtubeSearch.videoList.empty())
            m_Message = QuendaManager::GetOwnText(QStringLiteral("noVideosFound"));
    }
    ShowResults();
}

Task VideoDialog::LoadMore()
{
    const auto done = qScopeGuard([this] { FinishSearch(); });
    co_await youtubeSearch.GetNextSearchPage();
    TellSilence();
    ShowResults();
}

bool VideoDialog::TellSilence()
{
    if (youtubeSearch.answer != YoutubeSearch::ANSWER::NONE)
        return false;
    m_Message = QuendaManager::GetOwnText(QStringLiteral("videoServiceSilent"))
                    .arg(YoutubeVideoData::NameOf(youtubeSearch.currentSearchProvider));
    return true;
}

void VideoDialog::ShowResults()
{
    const int shown = searchVideos.rowCount();
    searchVideos.BuildVideoList(youtubeSearch.videoList);
    for (int i = shown; i < searchVideos.rowCount(); ++i)
        StartTask(DownloadThumb(searchVideos.Videos()[i]));
}

void VideoDialog::FinishSearch()
{
    m_IsSearching = false;
    Q_EMIT Changed();
}

// ---- Pictures

Task VideoDialog::DownloadSavedThumbs()
{
    const std::vector<Video> videos = savedVideos.Videos();
    for (const Video& video : videos) {
        co_await YoutubeSearch::FindThumbnail(video);
        StartTask(DownloadThumb(video));
    }
}

Task VideoDialog::DownloadThumb(Video video)
{
    co_await YoutubeSearch::LoadThumbnail(video);
    savedVideos.ShowPicture(video);
    searchVideos.ShowPicture(video);
}

// ---- The lists

/// The address in the field may be another one's, and is still to be linked then.
void VideoDialog::Settle(const YoutubeVideoData& video)
{
    const QString text = searchText.trimmed();
    if (const auto address = YoutubeController::GetIDFromUrl(text); address && VideoAt(*address, text)->IsSame(video))
        m_SettledText = text;
    Q_EMIT Changed();
}

void VideoDialog::SaveVideo(int result)
{
    const Video video = searchVideos.Videos().at(result);
    savedVideos.AddVideo(video);
    Settle(*video);
}

bool VideoDialog::IsSaved(int result) const
{
    return result >= 0 && result < searchVideos.rowCount() && savedVideos.Contains(*searchVideos.Videos()[result]);
}

void VideoDialog::RemoveVideo(int saved)
{
    const Video video = savedVideos.Videos().at(saved);
    savedVideos.RemoveVideo(saved);
    Settle(*video);
}

void VideoDialog::PlayVideo(const YoutubeVideoData& video)
{
    if (Clock::Time() - std::exchange(m_LastPlay, Clock::Time()) >= DOUBLE_TAP)
        UIUtils::ShowWebPage(QString::fromLatin1(QUrl(video.Address()).toEncoded()));
}

Json VideoDialog::State()
{
    Json videos = Json::array();
    if (!OpenProject::m_CurrentBoardView)
        return videos;
    for (const YoutubeVideoIDName& video : OpenProject::m_CurrentBoardView->m_VideoList->list) {
        const auto provider = VIDEO_PROVIDER(video.videoProvider);
        videos.push_back({{"id", video.id.toStdString()},
                          {"name", video.videoName.toStdString()},
                          {"url", video.videoUrl.toStdString()},
                          {"provider", provider == VIDEO_PROVIDER::YOUTUBE ? "YOUTUBE"
                                       : provider == VIDEO_PROVIDER::VIMEO ? "VIMEO"
                                                                           : "LINK"}});
    }
    return videos;
}
