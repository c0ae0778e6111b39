/*
 * Holds the rows of one video list and announces each change to the attached views in Qt's begin
 * and end pairs. A list comes in either as shared video objects or in the board's stored form,
 * from which new objects are made, and GetVideoList turns the rows back into that form. Two kinds
 * of sameness are used: AddVideo goes by service and address, BuildVideoList and ShowPicture by
 * the object itself.
 */
#include "videos/VideoScrollController.h"

#include <algorithm>

using VIDEO_PROVIDER = YoutubeVideoData::VIDEO_PROVIDER;

bool VideoScrollController::Contains(const YoutubeVideoData& video) const
{
    return std::ranges::any_of(videoDatas, [&](const Video& known) { return known->IsSame(video); });
}

void VideoScrollController::BuildVideoList(std::vector<Video> videos)
{
    if (videos == videoDatas)
        return;
    // If 10 results grow to 20 and begin with the same objects, only rows 10 to 19 are announced;
    // anything else resets the model and with it the views.
    const bool goesOn = videos.size() > videoDatas.size() && !videoDatas.empty() &&
                        std::equal(videoDatas.begin(), videoDatas.end(), videos.begin());
    if (goesOn)
        beginInsertRows({}, rowCount(), int(videos.size()) - 1);
    else
        beginResetModel();
    videoDatas = std::move(videos);
    goesOn ? endInsertRows() : endResetModel();
}

void VideoScrollController::BuildVideoList(const YoutubeVideoList& videos)
{
    std::vector<Video> shown;
    // The stored address is kept only where there is no id, because Address() makes it from id and
    // service otherwise.
    for (const YoutubeVideoIDName& video : videos.list)
        shown.push_back(
            std::make_shared<YoutubeVideoData>(YoutubeVideoData{video.id,
                                                                video.videoName,
                                                                {},
                                                                video.id.isEmpty() ? video.videoUrl : QString(),
                                                                VIDEO_PROVIDER(video.videoProvider),
                                                                {}}));
    BuildVideoList(std::move(shown));
}

void VideoScrollController::AddVideo(const Video& video)
{
    if (Contains(*video))
        return;
    beginInsertRows({}, rowCount(), rowCount());
    videoDatas.push_back(video);
    endInsertRows();
}

// The index must be an existing row; it is not checked.
void VideoScrollController::RemoveVideo(int index)
{
    beginRemoveRows({}, index, index);
    videoDatas.erase(videoDatas.begin() + index);
    endRemoveRows();
}

void VideoScrollController::ShowPicture(const Video& video)
{
    // A video that left the list while its picture was on the way is passed over.
    const auto place = std::ranges::find(videoDatas, video);
    if (place == videoDatas.end())
        return;
    const QModelIndex row = index(int(place - videoDatas.begin()));
    Q_EMIT dataChanged(row, row, {Thumbnail});
}

YoutubeVideoList VideoScrollController::GetVideoList() const
{
    YoutubeVideoList videos;
    for (const Video& video : videoDatas)
        videos.list.push_back({video->id, video->title, video->videoURL, int(video->provider)});
    return videos;
}

QVariant VideoScrollController::data(const QModelIndex& index, int role) const
{
    const YoutubeVideoData& video = *videoDatas.at(index.row());
    switch (role) {
    case Title:
        return video.title;
    case Origin:
        return YoutubeVideoData::NameOf(video.provider).isEmpty() ? video.Address()
                                                                  : YoutubeVideoData::NameOf(video.provider);
    case Thumbnail:
        return video.thumbTexture;
    default:
        return {};
    }
}
