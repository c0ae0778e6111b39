#pragma once

#include "board/YoutubeVideoList.h"
#include "videos/YoutubeVideoData.h"

#include <QAbstractListModel>

#include <memory>
#include <vector>

/// Videos as one list of the dialog shows them.
class VideoScrollController : public QAbstractListModel
{
public:
    using Video = std::shared_ptr<YoutubeVideoData>;
    using QAbstractListModel::QAbstractListModel;

    const std::vector<Video>& Videos() const { return videoDatas; }
    bool Contains(const YoutubeVideoData& video) const;

    void BuildVideoList(std::vector<Video> videos); ///< what is shown already stays where it is
    void BuildVideoList(const YoutubeVideoList& videos);
    void AddVideo(const Video& video); ///< only once
    void RemoveVideo(int index);
    void ClearVideoList() { BuildVideoList(std::vector<Video>()); }
    void ShowPicture(const Video& video); ///< it has arrived

    YoutubeVideoList GetVideoList() const; ///< as the board keeps it

    int rowCount(const QModelIndex& = {}) const override { return static_cast<int>(videoDatas.size()); }
    QHash<int, QByteArray> roleNames() const override
    {
        return {{Title, "title"}, {Origin, "origin"}, {Thumbnail, "thumbnail"}};
    }
    QVariant data(const QModelIndex& index, int role) const override;

private:
    enum Role
    {
        Title = Qt::UserRole,
        Origin, ///< the service, or a plain link's address
        Thumbnail
    };

    std::vector<Video> videoDatas;
};
