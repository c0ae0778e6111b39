#pragma once

#include <QString>

#include <vector>

/// One linked video.
struct YoutubeVideoIDName
{
    QString id;
    QString videoName;
    QString videoUrl;
    int provider = 0;
};

/// The videos linked to a board, in order.
class YoutubeVideoList
{
public:
    std::vector<YoutubeVideoIDName> list;
    QString stored; ///< as the project file has them, until they are edited
};
