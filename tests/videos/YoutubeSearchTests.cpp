#include "engine/SceneObject.h"
#include "shell/Deployment.h"
#include "support/VideoServices.h"
#include "videos/YoutubeSearch.h"

#include <gtest/gtest.h>

namespace {

using VIDEO_PROVIDER = YoutubeSearch::VIDEO_PROVIDER;
using ANSWER = YoutubeSearch::ANSWER;

class Owner : public Component
{
};

struct YoutubeSearchTests : testing::Test
{
    VideoServices services;
    YoutubeSearch search;
    Owner* owner = SceneObject::Create("Owner")->Add<Owner>();

    YoutubeSearchTests() { Deployment::Read({"veldrin", "--deployment", services.Settings()}); }

    void Run(Task task)
    {
        const TaskHandle running = owner->StartTask(std::move(task));
        ASSERT_TRUE(WebListener::StepUntil([&] { return !running.IsRunning(); }));
    }
    QStringList Titles() const
    {
        QStringList titles;
        for (const auto& video : search.videoList)
            titles += video->id + ' ' + video->title;
        return titles;
    }
};

TEST_F(YoutubeSearchTests, FindsYoutubeVideosPageByPage)
{
    services.replies["/youtube/v3/search"] = {
        {"nextPageToken", "P&2"},
        {"items",
         {services.YoutubeVideo({{"videoId", "a"}}, "Pass &amp; move: &#39;1&lt;2&#39;"),
          services.YoutubeVideo({{"videoId", "b"}}, "Not for all")}}};
    services.replies["/youtube/v3/search P&2"] = {{"items", {services.YoutubeVideo({{"videoId", "c"}}, "Third")}}};
    services.replies["/youtube/v3/videos ratings"] = {
        {"items", {{{"id", "b"}, {"contentDetails", {{"contentRating", {{"ytRating", "YTAgeRestricted"}}}}}}}}};

    Run(search.SearchVideo("1 + 1 & #2"));
    EXPECT_EQ(search.answer, ANSWER::COMPLETE);
    EXPECT_EQ(Titles(), QStringList{"a Pass & move: '1<2'"});
    EXPECT_TRUE(search.hasMorePages);
    Run(search.GetNextSearchPage());
    EXPECT_EQ(Titles(), (QStringList{"a Pass & move: '1<2'", "c Third"}));
    EXPECT_FALSE(search.hasMorePages);

    const QByteArray first = "/youtube/v3/search?q=1%20%2B%201%20%26%20%232&safeSearch=strict&key=AIza-youtube"
                             "&part=snippet,id&type=video&maxResults=10";
    ASSERT_EQ(services.requests.size(), 4u);
    EXPECT_EQ(services.requests[0].target, first);
    EXPECT_EQ(services.requests[1].target, "/youtube/v3/videos?part=contentDetails&id=a,b&key=AIza-youtube");
    EXPECT_EQ(services.requests[2].target, first + "&pageToken=P%262");
}

TEST_F(YoutubeSearchTests, FindsVimeoVideosPageByPage)
{
    services.replies["/videos"] = {
        {"total", 3},
        {"page", 1},
        {"data", {services.VimeoVideo("1", "One", "safe"), services.VimeoVideo("2", "Two", "nudity")}}};
    services.replies["/videos 2"] = {
        {"total", 3}, {"page", 2}, {"data", Json::array({services.VimeoVideo("3", "Three", "unrated")})}};
    search.currentSearchProvider = VIDEO_PROVIDER::VIMEO;
    Run(search.SearchVideo("corner kick"));
    EXPECT_EQ(Titles(), QStringList{"1 One"});
    EXPECT_TRUE(search.hasMorePages);
    Run(search.GetNextSearchPage());
    EXPECT_EQ(Titles(), (QStringList{"1 One", "3 Three"}));
    EXPECT_FALSE(search.hasMorePages);
    EXPECT_EQ(services.requests[0].target, "/videos?query=corner%20kick&access_token=0123456789abcdef&per_page=10");
    EXPECT_EQ(services.requests[1].target, services.requests[0].target + "&page=2");
}

TEST_F(YoutubeSearchTests, TellsSilenceFromNothingFound)
{
    Run(search.SearchVideo("corner"));
    EXPECT_EQ(search.answer, ANSWER::NONE);
    services.replies["/youtube/v3/search"] = Json::object();
    Run(search.SearchVideo("corner"));
    EXPECT_EQ(search.answer, ANSWER::COMPLETE);
    EXPECT_TRUE(search.videoList.empty());
    services.replies["/youtube/v3/search"] = {{"items", {1, "x", {{"id", {{"videoId", 5}}}}, nullptr}}};
    Run(search.SearchVideo("corner"));
    EXPECT_TRUE(search.videoList.empty());
}

TEST_F(YoutubeSearchTests, LooksUpOneVideo)
{
    services.replies["/youtube/v3/videos"] = {{"items", Json::array({services.YoutubeVideo("abc", "A &amp; B")})}};
    services.replies["/videos/7"] = services.VimeoVideo("7", "Seven", "safe");
    services.replies["/videos/8"] = services.VimeoVideo("8", "Eight", "violence");
    const struct
    {
        QString id;
        VIDEO_PROVIDER provider;
        ANSWER answer;
        QStringList found;
        size_t requests;
    } cases[] = {
        {"abc", VIDEO_PROVIDER::YOUTUBE, ANSWER::COMPLETE, {"abc A &amp; B"}, 2}, // no entities outside of searches
        {"7", VIDEO_PROVIDER::VIMEO, ANSWER::COMPLETE, {"7 Seven"}, 1},
        {"8", VIDEO_PROVIDER::VIMEO, ANSWER::AGE_RESTRICTED, {}, 1},
        {"9", VIDEO_PROVIDER::VIMEO, ANSWER::NONE, {}, 1},
        {"https://club.example", VIDEO_PROVIDER::LINK, ANSWER::COMPLETE, {"https://club.example Link"}, 0},
    };
    for (const auto& c : cases) {
        services.requests.clear();
        Run(search.SearchUnlistedVideo(c.id, c.provider));
        EXPECT_EQ(search.answer, c.answer) << qPrintable(c.id);
        EXPECT_EQ(Titles(), c.found);
        EXPECT_EQ(services.requests.size(), c.requests) << qPrintable(c.id);
    }
}

TEST_F(YoutubeSearchTests, FetchesPicturesOfLinkedVideos)
{
    services.replies["/youtube/v3/videos"] = {{"items", Json::array({services.YoutubeVideo("abc", "")})}};
    const auto known = std::make_shared<YoutubeVideoData>(YoutubeVideoData{"abc", {}, {}, {}, {}, {}});
    const auto unknown =
        std::make_shared<YoutubeVideoData>(YoutubeVideoData{"9", {}, {}, {}, VIDEO_PROVIDER::VIMEO, {}});
    for (const auto& video : {unknown, known}) {
        Run(YoutubeSearch::FindThumbnail(video));
        Run(YoutubeSearch::LoadThumbnail(video));
    }
    EXPECT_TRUE(unknown->thumbTexture.isNull());
    EXPECT_EQ(known->thumbTexture.size(), QSize(240, 135));
}

} // namespace
