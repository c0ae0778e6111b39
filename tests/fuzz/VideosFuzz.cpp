#include "board/YoutubeVideoList.h"
#include "support/Fuzz.h"

// Lists of videos come out of project files, as Base64, which few changed bytes would survive: this is what it holds.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const QByteArray bytes(reinterpret_cast<const char*>(data), qsizetype(size));
    const auto videos = YoutubeVideoList::FromFile(QString::fromLatin1(bytes.toBase64()));
    if (!videos->list.empty() && YoutubeVideoList::Deserialize(videos->Serialize())->list != videos->list)
        __builtin_trap(); // what was read can be written and read again
    return 0;
}

std::vector<std::string> FuzzSeeds()
{
    YoutubeVideoList videos;
    videos.list = {{"abcdefghijk", "Corner", {}, 0}, {"https://a.b", "Link", "https://a.b", 2}};
    return {QByteArray::fromBase64(videos.Serialize().toLatin1()).toStdString()};
}
