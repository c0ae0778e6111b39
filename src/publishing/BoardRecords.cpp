#include "publishing/BoardRecords.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/YoutubeVideoList.h"
#include "engine/JsonRecord.h"
#include "engine/WebRequest.h"
#include "project/BoardManager.h"
#include "repository/LumoProfile.h"
#include "repository/TaxonomyManager.h"
#include "shell/UserSettings.h"
#include "videos/YoutubeController.h"

#include <algorithm>

namespace {

/// Gives every member that has no value an empty one.
struct FillIn
{
    void operator()(const char*, auto& member) { Fill(member); }

    void Fill(auto& value)
    {
        using T = std::remove_reference_t<decltype(value)>;
        if constexpr (std::same_as<T, QString>) {
            if (value.isNull())
                value = QLatin1String("");
        } else if constexpr (JsonRecord::Detail::Record<T>)
            value.Members(*this);
        else if constexpr (JsonRecord::Detail::Optional<T>) {
            if (!value)
                value.emplace();
            Fill(*value);
        } else if constexpr (JsonRecord::Detail::List<T>)
            for (auto& item : value)
                Fill(item);
    }
};

QString NoneIfEmpty(const QString& text)
{
    return text.isEmpty() ? QString() : text;
}

QString EmptyIfNone(const QString& text)
{
    return text.isNull() ? QStringLiteral("") : text;
}

const std::vector<YoutubeVideoIDName>& VideosOf(const BoardView& board)
{
    static const std::vector<YoutubeVideoIDName> NONE;
    return board.m_VideoList ? board.m_VideoList->list : NONE;
}

} // namespace

QByteArray BoardShortInfo::ToFile(bool isAnimated) const
{
    BoardShortInfo info = *this;
    if (!isAnimated)
        FillIn().Fill(info);
    return "\xEF\xBB\xBF" + WriteJson(JsonRecord::Write(info));
}

BoardShortInfo BoardRecords::GetShortInfo(const LumoProfile& profile, const BoardView& board, const Post& post)
{
    BoardShortInfo info;
    if (OpenProject::m_CurrentProjectLumoId != -1)
        info.lumoraHubId = QString::number(OpenProject::m_CurrentProjectLumoId);
    info.lumoraBundle = OpenProject::m_CurrentProjectLumoBundleId;
    info.name = board.m_BoardName;
    info.notes = board.m_BoardComments;
    info.authorEmail = NoneIfEmpty(UserSettings::LumoUserAccount());
    info.categories = board.m_ActiveTaxonomyIndexes;
    info.taxonomies = GetTaxonomiesForBoard(profile, board);
    info.extra = {board.m_NotesPlayers,
                  board.m_NotesSpace,
                  board.m_NotesIntensity,
                  board.m_NotesTime,
                  board.m_NotesRest,
                  board.m_NotesRepetition,
                  ConvertToYoutubeVideoArray(VideosOf(board))};
    info.texts = GetTextsFromBoard(board);
    info.postTitle = NoneIfEmpty(post.title);
    info.postDate = NoneIfEmpty(post.date);
    info.postDateFormat = NoneIfEmpty(post.dateFormat);
    info.postType = post.TypeName();
    info.fourCornersTechnical = board.m_FC1;
    info.fourCornersPsychological = board.m_FC2;
    info.fourCornersPhysical = board.m_FC3;
    info.fourCornersSocial = board.m_FC4;
    return info;
}

PublishingPageDefinition BoardRecords::GetPage(const IRepositoryProvider& repository, const BoardView& board)
{
    using Provider = YoutubeVideoData::VIDEO_PROVIDER;
    PublishingPageDefinition page;
    page.title = board.m_BoardName;
    page.notes = EmptyIfNone(board.m_BoardComments);
    page.filter_id = GetActiveFilterIdsForBoard(repository, board);
    if (board.m_HasSavedInternalId)
        page.internal_board_id = Guid::ToText(board.m_InternalId);

    const auto add = [&page](const char* key, const QString& value) {
        page.additional_info.push_back({QString::fromLatin1(key), EmptyIfNone(value)});
    };
    add("area", board.m_NotesSpace);
    add("duration", board.m_NotesTime);
    add("intensity", board.m_NotesIntensity);
    add("players", board.m_NotesPlayers);
    add("repetitions", board.m_NotesRepetition);
    add("rest", board.m_NotesRest);
    for (const auto& [key, provider] : {std::pair("youtube_ids", Provider::YOUTUBE),
                                        {"vimeo_ids", Provider::VIMEO},
                                        {"video_direct_links", Provider::LINK}})
        if (const QString ids = ConvertVideoToIdsString(VideosOf(board), int(provider)); !ids.isEmpty())
            add(key, ids);
    if (!(board.m_FC1 + board.m_FC2 + board.m_FC3 + board.m_FC4).isEmpty()) {
        add("FourCornersTechnical", board.m_FC1);
        add("FourCornersPhysical", board.m_FC3);
        add("FourCornersPsychological", board.m_FC2);
        add("FourCornersSocial", board.m_FC4);
    }
    return page;
}

const std::vector<int>& BoardRecords::GetActiveFilterIdsForBoard(const IRepositoryProvider& repository,
                                                                 const BoardView& board)
{
    static const std::vector<int> NONE;
    if (!board.m_ActiveTaxonomyIndexesForProvider)
        return NONE;
    const auto& tags = *board.m_ActiveTaxonomyIndexesForProvider;
    const auto found = std::ranges::find(tags, TaxonomyManager::SourceOf(repository), &Taxonomies::value_type::first);
    return found == tags.end() ? NONE : found->second;
}

std::vector<BoardShortInfo::TaxonomyInfo> BoardRecords::GetTaxonomiesForBoard(const IRepositoryProvider& provider,
                                                                              const BoardView& board)
{
    std::vector<BoardShortInfo::TaxonomyInfo> groups;
    // Another tree has other tags under the same numbers, so these are the provider's alone.
    for (std::shared_ptr<Taxonomy> tag : BoardManager::m_TaxonomyManager->ConvertTaxonomyIndexesToTaxonomyList(
             provider, GetActiveFilterIdsForBoard(provider, board), nullptr)) {
        const int id = tag->id;
        while (const std::shared_ptr<Taxonomy> parent = tag->parent.lock())
            tag = parent;
        const QString name = tag->restBase.isEmpty() ? tag->textId : tag->restBase;
        if (name.isEmpty())
            continue;
        auto group = std::ranges::find(groups, name, &BoardShortInfo::TaxonomyInfo::name);
        if (group == groups.end())
            group = groups.insert(group, {name, {}});
        group->ids.push_back(id);
    }
    return groups;
}

std::vector<QString> BoardRecords::GetTextsFromBoard(const BoardView& board)
{
    std::vector<QString> texts;
    for (const std::shared_ptr<TextView>& text : board.m_TextObjects.textList)
        texts.push_back(text->properties.text);
    return texts;
}

std::optional<std::vector<BoardShortInfo::YoutubeVideo>>
BoardRecords::ConvertToYoutubeVideoArray(const std::vector<YoutubeVideoIDName>& videos)
{
    if (videos.empty())
        return std::nullopt;
    std::vector<BoardShortInfo::YoutubeVideo> converted;
    for (const YoutubeVideoIDName& video : videos)
        converted.push_back({video.id, video.videoName, video.videoUrl, video.videoProvider});
    return converted;
}

QString BoardRecords::ConvertVideoToIdsString(const std::vector<YoutubeVideoIDName>& videos, int provider)
{
    QStringList ids;
    for (const YoutubeVideoIDName& video : videos) {
        const QString& id = video.id.isEmpty() ? video.videoUrl : video.id;
        const bool isLink = video.videoProvider == int(YoutubeVideoData::VIDEO_PROVIDER::LINK);
        const auto whole = isLink ? YoutubeController::GetVideoFromUrl(id) : std::nullopt;
        if (video.videoProvider == provider && !id.isEmpty())
            ids << QString::fromLatin1(WebRequest::Escape(id));
        else if (whole && int(whole->provider) == provider)
            ids << QString::fromLatin1(WebRequest::Escape(whole->id));
    }
    ids.removeDuplicates();
    return ids.join(QLatin1Char(','));
}
