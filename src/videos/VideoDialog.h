#pragma once

#include "engine/Json.h"
#include "ui/DialogController.h"
#include "ui/widgets/ImageToggle.h"
#include "videos/VideoScrollController.h"
#include "videos/YoutubeController.h"
#include "videos/YoutubeSearch.h"

/// The videos linked to the board on show, and beside them what was found to add: by words with a video service, or by
/// an address. OK gives the board its list.
class VideoDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QAbstractItemModel* savedVideos READ SavedVideos CONSTANT)
    Q_PROPERTY(QAbstractItemModel* searchVideos READ SearchVideos CONSTANT)
    Q_PROPERTY(QString searchText MEMBER searchText NOTIFY Changed)
    Q_PROPERTY(ImageToggle* providerToggle MEMBER providerToggle CONSTANT) ///< YouTube on the left, Vimeo on the right
    Q_PROPERTY(bool canChooseProvider READ CanChooseProvider NOTIFY Changed)
    Q_PROPERTY(QString provider READ Provider NOTIFY Changed) ///< that words are searched for with; empty: none
    Q_PROPERTY(int savedCount READ SavedCount NOTIFY Changed)
    Q_PROPERTY(bool isSearching MEMBER m_IsSearching NOTIFY Changed)
    Q_PROPERTY(bool hasMoreVideos READ HasMoreVideos NOTIFY Changed)
    Q_PROPERTY(QString message MEMBER m_Message NOTIFY Changed) ///< how the search went, where that needs words

public:
    ImageToggle* const providerToggle = new ImageToggle(this);

    void StartDialog();
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }
    bool HasOwnChanges() const override;
    std::function<void()> LendOwnChanges() override;
    void ApplyOwnChanges() override; ///< without asking for a title

    Q_INVOKABLE void SearchButtonClicked();
    Q_INVOKABLE void SearchNextPage();
    Q_INVOKABLE void SaveVideo(int result);
    Q_INVOKABLE bool IsSaved(int result) const; ///< rows on their way out ask, too
    Q_INVOKABLE void RemoveVideo(int saved);
    Q_INVOKABLE void PlaySaved(int saved) { PlayVideo(*savedVideos.Videos().at(saved)); }
    Q_INVOKABLE void PlayResult(int result) { PlayVideo(*searchVideos.Videos().at(result)); }

    static Json State(); ///< for scripts: the videos of the board on show

protected:
    void OnCreated() override;

private:
    using Video = YoutubeSearch::Video;

    Task Search(QString text);
    Task LoadMore();
    Task DownloadSavedThumbs();
    Task DownloadThumb(Video video);
    void StartSearch(Task search);
    bool TellSilence(); ///< where a search has no answer
    void ShowResults();
    void FinishSearch(); ///< whether it came to its end or not
    void PlayVideo(const YoutubeVideoData& video);
    Task LinkAndEnd();
    Video Found(const YoutubeController::VideoId& address) const; ///< with its title; null: not yet
    bool LinkPastedAddress();                                     ///< false: it told why not
    void TakeVideos();                                            ///< over to the board
    void Settle(const YoutubeVideoData& video);
    void EndDialog();

    QAbstractItemModel* SavedVideos() { return &savedVideos; }
    QAbstractItemModel* SearchVideos() { return &searchVideos; }
    bool CanChooseProvider() const;
    YoutubeSearch::VIDEO_PROVIDER ChosenProvider() const;
    QString Provider() const;
    int SavedCount() const { return savedVideos.rowCount(); }
    bool HasMoreVideos() const { return youtubeSearch.hasMorePages && searchVideos.rowCount() > 0; }

    VideoScrollController savedVideos;
    VideoScrollController searchVideos;
    YoutubeSearch youtubeSearch;
    TaskHandle m_Search;
    bool m_IsSearching = false;
    QString searchText;
    QString m_SettledText; ///< its video was linked or taken off, or it was refused: OK leaves it alone
    QString m_Message;
    double m_LastPlay = -1.0; ///< game time
};

namespace DialogController {
inline void OpenVideoDialog()
{
    Open<VideoDialog>();
}
} // namespace DialogController
