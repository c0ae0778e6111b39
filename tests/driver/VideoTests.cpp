/*
 * Runs the program's video dialog from short scripts and checks the JSON states that the scripts
 * write on the way. A test hands its whole script to ScriptRun, asserts that Errors() is empty and
 * then reads the states by file name. Where titles or search results matter, a VideoServices with
 * canned replies is created first, and its Settings() go to the program after --deployment, so it
 * has to outlive the run. A linked video is compared as id, name, url and provider.
 */
#include "driver/ScriptRun.h"
#include "support/VideoServices.h"

#include <gtest/gtest.h>

namespace {

TEST(Videos, LinksVideosWithoutANetwork)
{
    // The first Ok comes with an empty field and nothing chosen, so untouched.json has to be
    // unedited. "Add Button 0" is then pressed twice for the same result, and linked.json must
    // still hold that video once. The file is saved before the later deletion, so opening it has
    // to bring both videos back.
    const ScriptRun run(R"(
call OpenVideoDialog
frames 5
click "Ok Button"
state untouched.json
call OpenVideoDialog
frames 5
type youtu.be/dQw4w9-_gXc?si=1
key Return
frames 5
click "Add Button 0"
click "Add Button 0"
click "Search Input Field"
key Ctrl+A
type https://club.example/corner?a=1&b=2
click "Search Button"
frames 5
click "Add Button 0"
click "Ok Button"
state linked.json
save drill.pej2
call OpenVideoDialog
frames 5
click "Delete Button 0"
click "Cancel Button"
open drill.pej2
state opened.json
call OpenVideoDialog
frames 5
doubletap "Video 1"
state link.json
click "Video 0"
state video.json
click "Delete Button 0"
click "Ok Button"
state removed.json
)");
    ASSERT_EQ(run.Errors(), "");
    // For a YouTube address the id is cut out of the text: "youtu.be/dQw4w9-_gXc?si=1" gives
    // "dQw4w9-_gXc", without the query. With no service to ask for a title, the name stays what
    // was typed, and url is empty.
    const Json video = {
        {"id", "dQw4w9-_gXc"}, {"name", "youtu.be/dQw4w9-_gXc?si=1"}, {"url", ""}, {"provider", "YOUTUBE"}};
    const char* const page = "https://club.example/corner?a=1&b=2";
    // A page of no known provider keeps its full address, query included, as both id and url, and
    // is named "Link".
    const Json link = {{"id", page}, {"name", "Link"}, {"url", page}, {"provider", "LINK"}};
    EXPECT_EQ(run.State("untouched.json")["edited"], false);
    EXPECT_EQ(run.State("linked.json")["videos"], Json({video, link}));
    EXPECT_EQ(run.State("linked.json")["edited"], true);
    EXPECT_EQ(run.State("opened.json")["videos"], Json({video, link}));
    EXPECT_EQ(run.State("opened.json")["edited"], false);
    // The script opens video 1 first and video 0 second, so link.json belongs to the page and
    // video.json to the YouTube video. The latter has no url; its watch address carries the id.
    EXPECT_EQ(run.State("link.json")["opened"], page);
    EXPECT_EQ(run.State("video.json")["opened"], "https://www.youtube.com/watch?v=dQw4w9-_gXc");
    // Two videos less the deleted one; after Ok the deletion counts as an edit of the opened file.
    EXPECT_EQ(run.State("removed.json")["videos"].size(), 1u);
    EXPECT_EQ(run.State("removed.json")["edited"], true);
}

TEST(Videos, OkLinksAPastedAddress)
{
    const ScriptRun run(R"(
call OpenVideoDialog
frames 5
type https://club.example/corner
click "Ok Button"
frames 5
state linked.json
call OpenVideoDialog
frames 5
click "Search Input Field"
type http://
click "Ok Button"
frames 5
state refused.json
key Ctrl+A
type Corner routine https://youtu.be/aaaaaaaaaaa
click "Ok Button"
frames 5
state shared.json
)");
    ASSERT_EQ(run.Errors(), "");
    // The sizes are asserted because the lines below index into the lists, which must not be done
    // beyond their end.
    ASSERT_EQ(run.State("linked.json")["videos"].size(), 1u);
    ASSERT_EQ(run.State("shared.json")["videos"].size(), 2u) << "apps share a video with its title";
    EXPECT_EQ(run.State("shared.json")["videos"][1]["id"], "aaaaaaaaaaa");
    EXPECT_EQ(run.State("linked.json")["videos"][0]["url"], "https://club.example/corner");
    EXPECT_EQ(run.State("refused.json")["dialogs"].size(), 1u) << "which says why";
}

TEST(Videos, AreSavedAtTheEndWhateverIsInTheField)
{
    const struct
    {
        const char* what;
        // Script lines that take the place of %1 below; one case can hold several, separated by
        // line breaks.
        const char* left;
    } cases[] = {{"without waiting for its title", "type https://youtu.be/aaaaaaaaaaa"},
                 {"half an address", "type https://club.example/corner\nkey Return\nframes 5\nclick \"Add Button 0\"\n"
                                     "click \"Search Input Field\"\nkey Ctrl+A\ntype http://"}};
    const VideoServices services;
    for (const auto& test : cases) {
        const ScriptRun run(QStringLiteral(R"(
save drill.pej2
call OpenVideoDialog
frames 5
%1
close
frames 5
click "Yes Button"
wait 2
state saved.json
open drill.pej2
frames 5
state again.json
)")
                                .arg(test.left),
                            {"--deployment", services.Settings()});
        ASSERT_EQ(run.Errors(), "") << test.what;
        EXPECT_EQ(run.State("saved.json")["edited"], false) << test.what;
        EXPECT_EQ(run.State("again.json")["videos"].size(), 1u) << test.what;
    }
}

TEST(Videos, APastedAddressStaysUntilItIsLinkedOrTakenOff)
{
    const struct
    {
        const char* what;
        const char* meanwhile;
        // The urls expected after the last Ok, in the order of the list.
        std::vector<std::string> linked;
    } cases[] = {
        {"an old one is taken off", "click \"Delete Button 0\"", {"https://club.example/new"}},
        {"it was linked and taken off",
         "key Return\nframes 5\nclick \"Add Button 0\"\nclick \"Delete Button 1\"",
         {"https://club.example/old"}},
    };
    for (const auto& test : cases) {
        // The old address is already linked when the new one is typed. In the first case the old
        // one is deleted meanwhile; the new text must survive that, and Ok links it. In the second
        // the new one is added as entry 1 and deleted again; Ok must not link it once more from
        // the text, so the old one remains alone.
        const ScriptRun run(QStringLiteral(R"(
call OpenVideoDialog
frames 5
type https://club.example/old
click "Ok Button"
frames 5
call OpenVideoDialog
frames 5
type https://club.example/new
%1
frames 5
click "Ok Button"
frames 5
state end.json
)")
                                .arg(test.meanwhile));
        ASSERT_EQ(run.Errors(), "") << test.what;
        std::vector<std::string> linked;
        const Json end = run.State("end.json");
        for (const Json& video : end["videos"])
            linked.push_back(video["url"]);
        EXPECT_EQ(linked, test.linked) << test.what;
    }
}

TEST(Videos, TwoMomentsOfAMatchHaveItsTitle)
{
    VideoServices services;
    services.replies["/youtube/v3/videos"] = {{"items", Json::array({services.YoutubeVideo("aaaaaaaaaaa", "Final")})}};
    // The first moment is linked with the Add button, the second with Ok, so both ways have to
    // fetch the title.
    const ScriptRun run(R"(
call OpenVideoDialog
frames 5
type https://youtu.be/aaaaaaaaaaa?t=40
key Return
wait 10
click "Add Button 0"
click "Search Input Field"
key Ctrl+A
type https://youtu.be/aaaaaaaaaaa?t=4523
click "Ok Button"
wait 10
state videos.json
)",
                        {"--deployment", services.Settings()});
    ASSERT_EQ(run.Errors(), "");
    // With the bare video id both entries would be the same, so an address with a start time is
    // kept whole as a LINK: t=40 and t=4523 stay two entries, both named "Final".
    Json moments = Json::array();
    for (const char* address : {"https://youtu.be/aaaaaaaaaaa?t=40", "https://youtu.be/aaaaaaaaaaa?t=4523"})
        moments.push_back({{"id", address}, {"name", "Final"}, {"url", address}, {"provider", "LINK"}});
    EXPECT_EQ(run.State("videos.json")["videos"], moments);
}

TEST(Videos, AreFoundWithTheirServices)
{
    VideoServices services;
    // Search results wrap the id in an object with "videoId", unlike the plain id of a video
    // request. The page token "2" leads to the reply stored under the same path followed by " 2".
    services.replies["/youtube/v3/search"] = {
        {"nextPageToken", "2"},
        {"items", Json::array({services.YoutubeVideo({{"videoId", "aaaaaaaaaaa"}}, "Corner")})}};
    services.replies["/youtube/v3/search 2"] = {
        {"items", Json::array({services.YoutubeVideo({{"videoId", "bbbbbbbbbbb"}}, "Short corner")})}};
    services.replies["/videos/7"] = services.VimeoVideo("7", "Throw-in", "safe");
    // "Add Button 1" exists only if the second page is appended to the first: row 0 is "Corner",
    // row 1 "Short corner". The Vimeo address then replaces the search text, and its result is row
    // 0 again.
    const ScriptRun run(R"(
call OpenVideoDialog
frames 5
type corner kick
key Return
wait 10
click "More Videos Button"
wait 10
click "Add Button 1"
click "Search Input Field"
key Ctrl+A
type vimeo.com/7
key Return
wait 10
click "Add Button 0"
click "Ok Button"
state videos.json
)",
                        {"--deployment", services.Settings()});
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("videos.json")["videos"],
              Json({{{"id", "bbbbbbbbbbb"}, {"name", "Short corner"}, {"url", ""}, {"provider", "YOUTUBE"}},
                    {{"id", "7"}, {"name", "Throw-in"}, {"url", ""}, {"provider", "VIMEO"}}}));
}

} // namespace
