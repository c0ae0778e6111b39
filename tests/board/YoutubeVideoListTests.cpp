#include "board/YoutubeVideoList.h"
#include "engine/NrbfWriter.h"

#include <gtest/gtest.h>

namespace {

using Type = NrbfWriter::Type;

QByteArray Text(const QByteArray& text)
{
    return char(text.size()) + text;
}

TEST(YoutubeVideoListTests, WritesWhatOlderVersionsRead)
{
    const QByteArray library = "Veldrin, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    const QByteArray listName = "System.Collections.Generic.List`1[[YoutubeVideoIDName, " + library + "]]";
    const auto number = [](int value) { return QByteArray(1, char(value)) + QByteArray(3, '\0'); };
    const QByteArray reference = "\x09";

    QByteArray expected = QByteArray(1, '\0') + number(1) + QByteArray(4, '\xff') + number(1) + number(0);
    expected += "\x0c" + number(2) + Text(library);
    expected += "\x05" + number(1) + Text("YoutubeVideoList") + number(1) + Text("list") + "\x03";
    expected += Text(listName) + number(2) + reference + number(3);
    expected += "\x04" + number(3) + Text(listName) + number(3) + Text("_items") + Text("_size") + Text("_version") +
                "\x04" + QByteArray(2, '\0') + Text("YoutubeVideoIDName[]") + number(2) + "\x08\x08" + reference +
                number(4) + number(2) + number(2);
    expected += "\x07" + number(4) + QByteArray(1, '\0') + number(1) + number(4) + "\x04" + Text("YoutubeVideoIDName") +
                number(2) + reference + number(5) + reference + number(6) + "\x0d\x02";
    const QByteArray members =
        Text("YoutubeVideoIDName") + number(4) + Text("id") + Text("videoName") + Text("videoUrl") + Text("provider");
    expected += "\x05" + number(5) + members + "\x01\x01\x02" + QByteArray(1, '\0') + "\x08" + number(2) + "\x06" +
                number(7) + Text("abcdefghijk") + "\x06" + number(8) + Text("Corner") + "\x0a" + number(0);
    // A text in place of none is another shape of the class; one that was there before is only referred to.
    expected += "\x05" + number(6) + members + "\x01\x01\x01" + QByteArray(1, '\0') + "\x08" + number(2) + "\x06" +
                number(9) + Text("https://a.b") + "\x06" + number(10) + Text("Link") + reference + number(9) +
                number(2) + "\x0b";

    YoutubeVideoList videos;
    videos.list = {{"abcdefghijk", "Corner", {}, 0}, {"https://a.b", "Link", "https://a.b", 2}};
    EXPECT_EQ(QByteArray::fromBase64(videos.Serialize().toLatin1()).toHex(), expected.toHex());
}

TEST(YoutubeVideoListTests, RefersToTheFirstEntryAlone)
{
    const YoutubeVideoIDName video{"abcdefghijk", "Corner", {}, 0};
    const YoutubeVideoIDName link{"https://a.b", "Link", "https://a.b", 2};
    YoutubeVideoList videos;
    videos.list = {video, link, link, video};
    EXPECT_EQ(QByteArray::fromBase64(videos.Serialize().toLatin1()).count("videoName"), 3);
}

TEST(YoutubeVideoListTests, ReadsBackWhatItWrote)
{
    for (const int count : {0, 1, 4, 5, 300}) {
        YoutubeVideoList videos;
        for (int i = 0; i < count; ++i)
            videos.list.push_back({QString::number(i), i % 3 ? QStringLiteral("Übung") : QString(), {}, i % 3});
        const std::shared_ptr<YoutubeVideoList> read = YoutubeVideoList::Deserialize(videos.Serialize());
        EXPECT_EQ(read->list, videos.list);
        EXPECT_EQ(read->Serialize(), videos.Serialize());
    }
}

TEST(YoutubeVideoListTests, TakesEntriesWithFewerMembers)
{
    const Type video = Type::Class("YoutubeVideoIDName");
    const Type list = Type::SystemClass("System.Collections.Generic.List`1[[YoutubeVideoIDName, Other, Version=2]]");
    NrbfWriter writer;
    writer.BeginObject(Nrbf::ROOT_ID, Type::Class("YoutubeVideoList"), {{"list", list}});
    writer.BeginObject(writer.NewId(), list, {{"_items", Type::Class("YoutubeVideoIDName[]")}, {"_size", Type::Int()}});
    writer.BeginArray(writer.NewId(), video, 3);
    writer.BeginObject(writer.NewId(), video,
                       {{"id", Type::Text()}, {"videoName", Type::Text()}, {"videoUrl", Type::Text()}});
    for (const char* text : {"1", "Old", ""})
        writer.Text(text);
    writer.BeginObject(writer.NewId(), video, {{"id", Type::Text()}, {"provider", Type::Int()}});
    writer.Text("2");
    writer.Int(1);
    writer.Nothing();
    writer.Int(2);
    const auto read = YoutubeVideoList::Deserialize(QString::fromLatin1(writer.Finish().toBase64()));
    const std::vector<YoutubeVideoIDName> expected{{"1", "Old", "", 0}, {"2", {}, {}, 0}};
    EXPECT_EQ(read->list, expected);
}

TEST(YoutubeVideoListTests, KeepsTheTextThatItCannotRead)
{
    const QString good = YoutubeVideoList().Serialize();
    for (const QString& text : {QString("?"), QString("AAAA"), good.left(good.size() / 2)}) {
        const std::shared_ptr<YoutubeVideoList> videos = YoutubeVideoList::FromFile(text);
        EXPECT_TRUE(videos->list.empty());
        EXPECT_EQ(videos->Serialize(), text);
    }
    EXPECT_EQ(YoutubeVideoList::FromFile("")->Serialize(), good);
}

} // namespace
