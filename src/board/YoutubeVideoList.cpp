#include "board/YoutubeVideoList.h"

#include "engine/Log.h"
#include "engine/NrbfReader.h"
#include "engine/NrbfWriter.h"

#include <map>

// In files: an object graph under the class names below, in Base64. Names and members are what older files hold.

namespace {

constexpr std::string_view VIDEOS = "YoutubeVideoList";
constexpr std::string_view VIDEO = "YoutubeVideoIDName";
#define LIST "System.Collections.Generic.List`1[[YoutubeVideoIDName"
constexpr std::string_view LIST_OF_VIDEOS = LIST "]]";
constexpr int FIRST_CAPACITY = 4; ///< of lists, whose room doubles as they grow

using Type = NrbfWriter::Type;

class VideoWriter
{
public:
    QByteArray Write(const std::vector<YoutubeVideoIDName>& videos)
    {
        const auto count = int(videos.size());
        int capacity = count ? FIRST_CAPACITY : 0;
        while (capacity < count)
            capacity *= 2;

        const Type listType = Type::SystemClass(QStringLiteral(LIST ", %1]]").arg(NrbfWriter::Library()));
        m_Writer.BeginObject(Nrbf::ROOT_ID, Type::Class(QStringLiteral("YoutubeVideoList")),
                             {{QStringLiteral("list"), listType}});
        m_Writer.BeginObject(Refer(), listType,
                             {{QStringLiteral("_items"), Type::Class(QStringLiteral("YoutubeVideoIDName[]"))},
                              {QStringLiteral("_size"), Type::Int()},
                              {QStringLiteral("_version"), Type::Int()}});
        const int items = Refer();
        m_Writer.Int(count);
        m_Writer.Int(count); // changes: one for each that was added
        m_Writer.BeginArray(items, m_VideoType, capacity);
        std::vector<int> ids;
        for (int i = 0; i < count; ++i)
            ids.push_back(Refer());
        m_Writer.Nothing(capacity - count);
        for (int i = 0; i < count; ++i)
            Write(ids[i], videos[i]);
        return m_Writer.Finish();
    }

private:
    int Refer()
    {
        const int id = m_Writer.NewId();
        m_Writer.Reference(id);
        return id;
    }

    void Write(int id, const YoutubeVideoIDName& video)
    {
        const auto typeOf = [](const QString& text) { return text.isNull() ? Type() : Type::Text(); };
        m_Writer.BeginObject(id, m_VideoType,
                             {{QStringLiteral("id"), typeOf(video.id)},
                              {QStringLiteral("videoName"), typeOf(video.videoName)},
                              {QStringLiteral("videoUrl"), typeOf(video.videoUrl)},
                              {QStringLiteral("provider"), Type::Int()}});
        for (const QString& text : {video.id, video.videoName, video.videoUrl})
            Write(text);
        m_Writer.Int(video.videoProvider);
    }

    /// Each text once, or a small file that repeats a long one would grow without limit.
    void Write(const QString& text)
    {
        if (text.isNull())
            m_Writer.Nothing();
        else if (const auto known = m_Texts.find(text); known != m_Texts.end())
            m_Writer.Reference(known->second);
        else
            m_Texts[text] = m_Writer.Text(text);
    }

    const Type m_VideoType = Type::Class(QStringLiteral("YoutubeVideoIDName"));
    NrbfWriter m_Writer;
    std::map<QString, int> m_Texts;
};

YoutubeVideoIDName ReadVideo(NrbfGraph::Value record)
{
    YoutubeVideoIDName video;
    const std::pair<const char*, QString*> texts[] = {
        {"id", &video.id}, {"videoName", &video.videoName}, {"videoUrl", &video.videoUrl}};
    for (const auto& [name, text] : texts) {
        const NrbfGraph::Value value = record[name];
        if (value.IsMissing())
            return video; // whoever wrote it stopped here
        if (!value.IsNull())
            *text = value.ToText();
    }
    if (const NrbfGraph::Value provider = record["provider"]; !provider.IsMissing())
        video.videoProvider = provider.ToInt();
    return video;
}

} // namespace

QString YoutubeVideoList::Serialize() const
{
    return m_Unreadable.isEmpty() ? QString::fromLatin1(VideoWriter().Write(list).toBase64()) : m_Unreadable;
}

std::shared_ptr<YoutubeVideoList> YoutubeVideoList::Deserialize(const QString& str)
{
    const auto bytes = QByteArray::fromBase64Encoding(str.toLatin1(), QByteArray::AbortOnBase64DecodingErrors);
    if (!bytes)
        throw NrbfError("no Base64");
    const NrbfGraph graph(*bytes, {{VIDEOS, {"list"}},
                                   {LIST_OF_VIDEOS, {"_items", "_size"}},
                                   {VIDEO, {"id", "videoName", "videoUrl", "provider"}}});
    const NrbfGraph::Value root = graph.Root();
    if (root.IsNull())
        return nullptr;
    if (!root.Is(VIDEOS) || !root["list"].Is(LIST_OF_VIDEOS))
        throw NrbfError("no list of videos");
    const NrbfGraph::Value items = root["list"]["_items"];
    const int count = root["list"]["_size"].ToInt();
    if (count < 0 || count > items.Count())
        throw NrbfError("fewer videos than it says");
    auto videos = std::make_shared<YoutubeVideoList>();
    for (int i = 0; i < count; ++i) {
        const NrbfGraph::Value item = items.At(i);
        if (item.IsNull())
            continue;
        if (!item.Is(VIDEO))
            throw NrbfError("something else among the videos");
        videos->list.push_back(ReadVideo(item));
    }
    return videos;
}

std::shared_ptr<YoutubeVideoList> YoutubeVideoList::FromFile(const QString& text)
{
    std::shared_ptr<YoutubeVideoList> videos;
    try {
        if (!text.isEmpty())
            videos = Deserialize(text);
    } catch (const NrbfError& error) {
        Log::Warning(QStringLiteral("A board's videos cannot be read: %1").arg(QLatin1String(error.what())));
        videos = std::make_shared<YoutubeVideoList>();
        videos->m_Unreadable = text;
    }
    return videos ? videos : std::make_shared<YoutubeVideoList>();
}
