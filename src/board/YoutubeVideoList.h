#pragma once

#include <QString>

#include <memory>
#include <vector>

/// One linked video, as project files hold it: there, a text that is null is another thing than an empty one.
struct YoutubeVideoIDName
{
    QString id; ///< with the service; a plain link's whole address
    QString videoName;
    QString videoUrl;      ///< of older plain links, which may have no id
    int videoProvider = 0; ///< a YoutubeSearch::VIDEO_PROVIDER

    bool operator==(const YoutubeVideoIDName&) const = default;
};

/// The videos linked to a board, in order. Whoever edits them gives the board a new list.
class YoutubeVideoList
{
public:
    std::vector<YoutubeVideoIDName> list;

    /// The form in project files.
    QString Serialize() const;
    /// None for the graph of no list; throws an NrbfError for anything else that is none.
    static std::shared_ptr<YoutubeVideoList> Deserialize(const QString& str);
    /// For text out of a file. What cannot be read gives no videos, and is written again as it stands.
    static std::shared_ptr<YoutubeVideoList> FromFile(const QString& text);

private:
    QString m_Unreadable;
};
