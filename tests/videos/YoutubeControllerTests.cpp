#include "videos/YoutubeController.h"

#include <gtest/gtest.h>

namespace {

using VIDEO_PROVIDER = YoutubeController::VIDEO_PROVIDER;

TEST(YoutubeControllerTests, ReadsAddressesAsPeopleShareThem)
{
    const QString id = "dQw4w9-_gXc";
    const struct
    {
        VIDEO_PROVIDER provider;
        QString id;
        QStringList texts;
    } cases[] = {
        {VIDEO_PROVIDER::YOUTUBE,
         id,
         {"https://www.youtube.com/watch?v=" + id, "http://m.youtube.com/watch?list=PLabcdefghijk&v=" + id + "&t=0s",
          "youtube.com/watch?v=" + id, "https://youtu.be/" + id + "?si=abcdefghijk", "youtu.be/" + id,
          "  HTTPS://WWW.YouTube.com/shorts/" + id + "/ ", "Corner routine\nhttps://youtu.be/" + id,
          QStringLiteral("\u200fhttps://youtu.be/%1\u200e").arg(id), // from an Arabic chat
          "Watch this: https://youtu.be/" + id + ".", "Corner (https://youtu.be/" + id + ")!",
          "<https://youtu.be/" + id + ">", "https://www.youtube-nocookie.com/embed/" + id}},
        {VIDEO_PROVIDER::VIMEO,
         "76979871",
         {"https://vimeo.com/76979871", "vimeo.com/channels/staffpicks/76979871?autoplay=1",
          "https://player.vimeo.com/video/76979871#t=0"}},
    };
    for (const auto& c : cases)
        for (const QString& text : c.texts) {
            const auto video = YoutubeController::GetIDFromUrl(text);
            ASSERT_TRUE(video) << qPrintable(QString(text));
            EXPECT_EQ(video->provider, c.provider) << qPrintable(QString(text));
            EXPECT_EQ(video->id, c.id) << qPrintable(QString(text));
        }
}

TEST(YoutubeControllerTests, OtherAddressesArePlainLinks)
{
    const QStringList links{"https://www.youtube.com/playlist?list=PLabcdefghi",
                            "https://www.youtube.com/watch?v=short",
                            "https://www.youtube.com/c/ElevenChars",
                            "https://www.youtube.com/ElevenChars",
                            "https://www.youtube.com/hashtag/cornerkicks",
                            "https://www.youtube.com/embed/videoseries?list=PLabcdefghi",
                            "https://vimeo.com/76979871/0123456789", // unlisted
                            "https://player.vimeo.com/video/76979871?h=abc123",
                            "https://vimeo.com/showcase/1234567",
                            "https://vimeo.com/coaches",
                            "https://club.example/youtube?x=12345678901",
                            "https://club.example/Corner_(hockey)",
                            "http://127.0.0.1:8080/a.mp4"};
    for (const QString& text : links) {
        const auto video = YoutubeController::GetIDFromUrl(text);
        ASSERT_TRUE(video) << qPrintable(QString(text));
        EXPECT_EQ(video->provider, VIDEO_PROVIDER::LINK) << qPrintable(QString(text));
        EXPECT_EQ(video->id, text);
        EXPECT_EQ(YoutubeController::MakeUrlFromId(video->id, false, video->provider), text);
    }
    EXPECT_EQ(YoutubeController::GetIDFromUrl("www.club.example")->id, "https://www.club.example");
    EXPECT_EQ(YoutubeController::GetIDFromUrl("club.example/drills")->id, "https://club.example/drills");
}

TEST(YoutubeControllerTests, AMomentIsALinkOfItsOwnThatKnowsItsVideo)
{
    const std::pair<const char*, const char*> cases[] = {
        {"https://youtu.be/dQw4w9-_gXc?t=4523", "dQw4w9-_gXc"},
        {"https://www.youtube.com/watch?v=dQw4w9-_gXc&t=1h15m", "dQw4w9-_gXc"},
        {"https://www.youtube.com/embed/dQw4w9-_gXc?start=90", "dQw4w9-_gXc"},
        {"https://vimeo.com/76979871#t=10s", "76979871"},
        {"https://vimeo.com/76979871#t=0m10s", "76979871"},
    };
    for (const auto& [text, id] : cases) {
        const auto moment = YoutubeController::GetIDFromUrl(text);
        ASSERT_TRUE(moment) << text;
        EXPECT_EQ(moment->provider, VIDEO_PROVIDER::LINK) << text;
        EXPECT_EQ(moment->id, text);
        EXPECT_EQ(YoutubeController::GetVideoFromUrl(text)->id, id) << text;
    }
    EXPECT_EQ(YoutubeController::GetIDFromUrl("youtu.be/dQw4w9-_gXc?t=9")->id, "https://youtu.be/dQw4w9-_gXc?t=9");
}

TEST(YoutubeControllerTests, WordsAreNoAddress)
{
    for (const char* text : {"corner kick", "4.3.3", "http", "youtube", "1v1/2v2", "e.g.", "https://", "club.example",
                             "www. what", "https://club.example or https://other.example", "dQw4w9WgXcQ", ""})
        EXPECT_FALSE(YoutubeController::GetIDFromUrl(text)) << qPrintable(QString(text));
}

TEST(YoutubeControllerTests, WatchPagesTakeNothingFromTheId)
{
    EXPECT_EQ(YoutubeController::MakeUrlFromId("dQw4w9-_gXc", false, VIDEO_PROVIDER::YOUTUBE),
              "https://www.youtube.com/watch?v=dQw4w9-_gXc");
    EXPECT_EQ(YoutubeController::MakeUrlFromId("a&b", true, VIDEO_PROVIDER::YOUTUBE),
              "https://www.youtube.com/embed/a%26b?rel=0&autoplay=1");
    EXPECT_EQ(YoutubeController::MakeUrlFromId("7", false, VIDEO_PROVIDER::VIMEO),
              "https://player.vimeo.com/video/7?autoplay=1");
}

} // namespace
