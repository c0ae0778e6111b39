#pragma once

#include "repository/PublishingRecords.h"

#include <QString>

#include <optional>
#include <vector>

class BoardView;
class IRepositoryProvider;
class LumoProfile;
struct YoutubeVideoIDName;

/// What a coach says about boards that are to be published together.
struct Post
{
    enum class POST_TYPE
    {
        POST = 0,
        SESSION = 1
    };
    QString title;
    QString date; ///< as it was typed, or none
    QString dateFormat;
    POST_TYPE type = POST_TYPE::POST;

    QString TypeName() const { return type == POST_TYPE::SESSION ? QStringLiteral("session") : QStringLiteral("post"); }
};

/// What the online service is told of a board, in a file beside its picture.
struct BoardShortInfo
{
    struct YoutubeVideo
    {
        QString id;
        QString videoName;
        QString videoUrl;
        int provider = 0; ///< a YoutubeSearch::VIDEO_PROVIDER

        void Members(auto& member)
        {
            member("id", id);
            member("videoName", videoName);
            member("videoUrl", videoUrl);
            member("provider", provider);
        }
    };
    struct Extra
    {
        QString players;
        QString area;
        QString intensity;
        QString duration;
        QString rest;
        QString repetitions;
        std::optional<std::vector<YoutubeVideo>> youtubeVideos;

        void Members(auto& member)
        {
            member("players", players);
            member("area", area);
            member("intensity", intensity);
            member("duration", duration);
            member("rest", rest);
            member("repetitions", repetitions);
            member("youtubeVideos", youtubeVideos);
        }
    };
    /// Tags below the same root.
    struct TaxonomyInfo
    {
        QString name; ///< what the service calls the root by
        std::vector<int> ids;

        void Members(auto& member)
        {
            member("name", name);
            member("ids", ids);
        }
    };

    QString lumoraHubId;
    QString lumoraBundle;
    QString name;
    QString notes;
    QString authorEmail;
    std::optional<std::vector<int>> categories;
    std::vector<TaxonomyInfo> taxonomies;
    Extra extra;
    std::vector<QString> texts;
    QString postTitle;
    QString postDate;
    QString postDateFormat;
    QString postType;
    QString fourCornersTechnical;
    QString fourCornersPhysical;
    QString fourCornersPsychological;
    QString fourCornersSocial;

    void Members(auto& member)
    {
        member("lumoraHubId", lumoraHubId);
        member("lumoraBundle", lumoraBundle);
        member("name", name);
        member("notes", notes);
        member("authorEmail", authorEmail);
        member("categories", categories);
        member("taxonomies", taxonomies);
        member("extra", extra);
        member("texts", texts);
        member("postTitle", postTitle);
        member("postDate", postDate);
        member("postDateFormat", postDateFormat);
        member("postType", postType);
        member("fourCornersTechnical", fourCornersTechnical);
        member("fourCornersPhysical", fourCornersPhysical);
        member("fourCornersPsychological", fourCornersPsychological);
        member("fourCornersSocial", fourCornersSocial);
    }

    /// As the service reads it: UTF-8 that says so. What is unset is null with an animated board, and an empty text or
    /// list with a static one.
    QByteArray ToFile(bool isAnimated) const;
};

/// Describes boards to those who publish them: names, notes, tags, texts and videos, as the boards have them.
class BoardRecords
{
public:
    /// For the online service.
    static BoardShortInfo GetShortInfo(const LumoProfile& profile, const BoardView& board, const Post& post);
    /// For a repository server.
    static PublishingPageDefinition GetPage(const IRepositoryProvider& repository, const BoardView& board);

    /// The repository's tags that the board carries: its own list.
    static const std::vector<int>& GetActiveFilterIdsForBoard(const IRepositoryProvider& repository,
                                                              const BoardView& board);
    static std::vector<BoardShortInfo::TaxonomyInfo> GetTaxonomiesForBoard(const IRepositoryProvider& provider,
                                                                           const BoardView& board);
    static std::vector<QString> GetTextsFromBoard(const BoardView& board);
    /// None without videos.
    static std::optional<std::vector<BoardShortInfo::YoutubeVideo>>
    ConvertToYoutubeVideoArray(const std::vector<YoutubeVideoIDName>& videos);
    /// "id,id": those of one provider, each once. Of a plain link to a moment of a video, also that video's: sites have
    /// no player for links.
    static QString ConvertVideoToIdsString(const std::vector<YoutubeVideoIDName>& videos, int provider);
};
