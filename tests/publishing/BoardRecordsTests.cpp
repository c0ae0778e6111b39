#include "board/YoutubeVideoList.h"
#include "engine/JsonRecord.h"
#include "project/ProjectFixture.h"
#include "publishing/BoardRecords.h"
#include "repository/LumoProfile.h"
#include "repository/RepositoryInstance.h"
#include "repository/TaxonomyManager.h"

namespace {

class BoardRecordsTests : public ProjectFixture
{
protected:
    BoardRecordsTests()
    {
        club.uniqueId = "club";
        Current().m_BoardName = "Corner";
    }
    Json Page() const { return JsonRecord::Write(BoardRecords::GetPage(club, Current())); }
    static Json Record(bool isAnimated, const Post& post = {})
    {
        const QByteArray file = BoardRecords::GetShortInfo(*LumoProfile::Default(), Current(), post).ToFile(isAnimated);
        EXPECT_TRUE(file.startsWith("\xEF\xBB\xBF"));
        return ReadJson(file.mid(3)).value_or(Json());
    }
    static void Link(std::vector<YoutubeVideoIDName> videos)
    {
        Current().m_VideoList = std::make_shared<YoutubeVideoList>();
        Current().m_VideoList->list = std::move(videos);
    }

    RepositoryInstance club;
};

TEST_F(BoardRecordsTests, TellServersWhatTheCoachHasNoted)
{
    EXPECT_EQ(Page()["additional_info"].size(), 6u);
    EXPECT_EQ(Page()["notes"], "");
    EXPECT_TRUE(Page()["internal_board_id"].is_null());

    Current().m_HasSavedInternalId = true;
    Current().m_NotesSpace = "20 x 30";
    Current().m_FC2 = "patience";
    Current().m_ActiveTaxonomyIndexesForProvider = {{"lumo", {1}}, {"club", {7, 5}}};
    Link({{"a b", "A", {}, 0},
          {"123", "B", {}, 1},
          {"c", "C", {}, 0},
          {{}, "D", "https://club.example/d", 2},
          {"https://youtu.be/abcdefghijk?t=90", "E", {}, 2},
          {"https://youtu.be/abcdefghijk?t=95", "F", {}, 2}});
    const Json page = Page();
    EXPECT_EQ(page["filter_id"], Json({7, 5}));
    EXPECT_EQ(page["internal_board_id"], Json(Guid::ToText(Current().m_InternalId)));
    std::map<std::string, std::string> info;
    for (const Json& pair : page["additional_info"])
        info[pair["key"]] = pair["value"];
    const std::map<std::string, std::string> expected{{"area", "20 x 30"},
                                                      {"duration", ""},
                                                      {"intensity", ""},
                                                      {"players", ""},
                                                      {"repetitions", ""},
                                                      {"rest", ""},
                                                      {"youtube_ids", "a+b,c,abcdefghijk"},
                                                      {"vimeo_ids", "123"},
                                                      {"video_direct_links",
                                                       "https%3A%2F%2Fclub.example%2Fd,"
                                                       "https%3A%2F%2Fyoutu.be%2Fabcdefghijk%3Ft%3D90,"
                                                       "https%3A%2F%2Fyoutu.be%2Fabcdefghijk%3Ft%3D95"},
                                                      {"FourCornersTechnical", ""},
                                                      {"FourCornersPhysical", ""},
                                                      {"FourCornersPsychological", "patience"},
                                                      {"FourCornersSocial", ""}};
    EXPECT_EQ(info, expected);
}

TEST_F(BoardRecordsTests, SayWhatIsUnsetInTheWayOfEachKindOfBoard)
{
    const Json still = Record(false);
    const Json animated = Record(true);
    for (const char* text : {"lumoraHubId", "notes", "authorEmail", "postTitle", "fourCornersSocial"}) {
        EXPECT_EQ(still[text], "") << text;
        EXPECT_TRUE(animated[text].is_null()) << text;
    }
    EXPECT_EQ(still["categories"], Json::array());
    EXPECT_EQ(still["extra"]["youtubeVideos"], Json::array());
    EXPECT_EQ(still["extra"]["rest"], "");
    EXPECT_TRUE(animated["categories"].is_null());
    EXPECT_TRUE(animated["extra"]["youtubeVideos"].is_null());
    EXPECT_EQ(animated["taxonomies"], Json::array());
    EXPECT_EQ(still["postType"], "post");
    EXPECT_EQ(Record(true, {"Tuesday", {}, {}, Post::POST_TYPE::SESSION})["postType"], "session");
}

TEST_F(BoardRecordsTests, GroupTagsByTheirRoots)
{
    BoardManager::m_TaxonomyManager->RefreshIfNecessary();
    const auto& roots = BoardManager::m_TaxonomyManager->defaultTaxonomies.m_RootElements;
    const auto below = [](const std::shared_ptr<Taxonomy>& tag) { return tag->children.at(0)->id; };
    Current().m_ActiveTaxonomyIndexesForProvider = {{"lumo", {below(roots.at(1)), roots.at(0)->id, roots.at(1)->id}}};
    const auto groups = BoardRecords::GetTaxonomiesForBoard(*LumoProfile::Default(), Current());
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[0].ids, (std::vector{below(roots.at(1)), roots.at(1)->id}));
    EXPECT_EQ(groups[1].ids, std::vector{roots.at(0)->id});
    EXPECT_EQ(groups[1].name, roots.at(0)->restBase.isEmpty() ? roots.at(0)->textId : roots.at(0)->restBase);
}

} // namespace
