/*
 * Reads how a stand looks from a JSON text in the remote configuration and fetches the picture
 * that it names. DownloadStandDefinition hands out the settings at once, then looks for the
 * picture in memory, on disk and last on the web. Who asks for an address that is already being
 * fetched joins a list, which the coroutine GetTexture serves when it ends. Both static maps have
 * no lock, so calls and resumed tasks must stay on one thread.
 */
#include "view3d/stadium/SoccerStandDownloader.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Picture.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/UserSettings.h"

#include <QRegularExpression>
#include <QUrl>

namespace {

using Settings = SoccerStandMaterialRemoteSettings;

/// "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA".
std::optional<Color> ReadHtmlColor(const QString& text)
{
    if (!text.startsWith(u'#'))
        return {};
    QString digits = text.mid(1);
    // Digits are doubled from the end on, so that those still to be read keep their index: "1a2"
    // becomes "1a22", "1aa22" and then "11aa22".
    if (digits.size() < 6) // one for two
        for (qsizetype i = digits.size(); i > 0; --i)
            digits.insert(i, digits[i - 1]);
    return Color::FromHex(digits);
}

// A text such as "baseColor1String" goes before the object "baseColor1". With neither there is no
// colour at all, while an object counts even if channels are missing: these are 0 then, alpha
// included.
std::optional<Color> ReadColor(const Json& json, const std::string& key)
{
    if (const auto text = ReadHtmlColor(JsonMember(json, (key + "String").c_str(), QString())))
        return text;
    const auto color = json.find(key);
    if (color == json.end() || !color->is_object())
        return {};
    return Color{JsonMember(*color, "r", 0.0f), JsonMember(*color, "g", 0.0f), JsonMember(*color, "b", 0.0f),
                 JsonMember(*color, "a", 0.0f)};
}

Vector2 ReadVector(const Json& json, const char* key, const char* x, const char* y)
{
    const auto vector = json.find(key);
    return vector == json.end() ? Vector2{} : Vector2{JsonMember(*vector, x, 0.0f), JsonMember(*vector, y, 0.0f)};
}

QString CacheKey(const QString& remoteId)
{
    return QStringLiteral("cacheremote_") + remoteId;
}

/// Addresses come from outside: nothing but a plain ending gets into the name.
QString CacheFile(const QString& remoteId, const QString& url)
{
    // The path leaves out what follows a question mark: "a/stand.png?v=3" gives ".png". If no
    // ending fits, nothing is captured and the name is the bare id.
    static const QRegularExpression ENDING(QStringLiteral("\\.[A-Za-z0-9]{1,8}$"));
    return FileManagerSettings::GetCacheRemoteTexturesPath() + remoteId + ENDING.match(QUrl(url).path()).captured();
}

} // namespace

std::optional<Settings> Settings::Deserialize(const QString& serialized)
{
    const std::optional<Json> json = ReadJson(serialized.toUtf8());
    if (!json || !json->is_object())
        return {};
    Settings settings;
    settings.textureUrl = JsonMember(*json, "textureUrl", QString());
    settings.baseColorStyle = STAND_BASECOLOR_STYLE(JsonMember(*json, "baseColorStyle", 0));
    for (int i = 0; i < 3; ++i)
        settings.baseColors[i] = ReadColor(*json, "baseColor" + std::to_string(i + 1));
    // Four numbers make up a placement: x and y are its scale, z and w its offset.
    const auto readPlacement = [&json](const char* key) {
        return Placement{ReadVector(*json, key, "x", "y"), ReadVector(*json, key, "z", "w")};
    };
    settings.standTexture = readPlacement("standTextureST");
    settings.positionOnStand = readPlacement("positionOnStandST");
    // Clamped before the cast, so that a huge number can't overflow the int. 0 becomes 1, and 4.7
    // becomes 4.
    settings.numOfSprites = int(std::clamp(JsonMember(*json, "numOfSprites", 1.0f), 1.0f, 256.0f));
    settings.spriteFPS = std::clamp(JsonMember(*json, "spriteFPS", 0.0f), 0.0f, 30.0f);
    settings.spriteSpeed = ReadVector(*json, "spriteSpeed", "x", "y");
    return settings;
}

bool SoccerStandDownloader::IsWanted()
{
    return UserSettings::m_Enable3DRemoteStands &&
           RemoteSettingsWrapper::GetBool(QStringLiteral("default_stand_remote_enabled"), false);
}

void SoccerStandDownloader::DownloadStandDefinition(const QString& remoteId,
                                                    const DefinitionCallback& definitionCallback,
                                                    PictureCallback textureDownloadedCallback)
{
    if (!IsWanted())
        return;
    const std::optional<Settings> settings =
        Settings::Deserialize(RemoteSettingsWrapper::GetString(remoteId, QString()));
    // Called even if the text could not be read, with none then. It comes before the picture, so
    // whoever waits knows the settings by the time one arrives.
    definitionCallback(settings);
    if (!settings || settings->textureUrl.isEmpty())
        return;
    const QString& url = settings->textureUrl;
    if (const auto known = downloadedTextures.find(url); known != downloadedTextures.end())
        return textureDownloadedCallback(known->second);
    // The first to ask starts the task, later ones just join. The callback has to be in the list
    // before that: a picture from disk needs no waiting, so the task may be through, and the list
    // erased, when StartTask returns. Don't use this reference after it.
    std::vector<PictureCallback>& waiting = onGoingDownloads[url];
    waiting.push_back(std::move(textureDownloadedCallback));
    if (waiting.size() == 1)
        ProgramRun::Instance->StartTask(GetTexture(url, remoteId));
}

// Takes copies of both texts, as the caller's settings are gone while the coroutine waits. The
// picture is kept on disk under the id of whoever asked first.
Task SoccerStandDownloader::GetTexture(QString url, QString remoteIdForCache)
{
    std::shared_ptr<Picture> picture = GetCachedTexture(remoteIdForCache, url);
    if (!picture) {
        WebRequest request(url);
        request.SetTimeLimit(60.0f);
        request.Send();
        co_await request.Done();
        // Bytes are stored only after they proved to be a picture, so an error page sent as a
        // success does not get into the cache.
        if (request.IsOk())
            picture = Picture::FromFileBytes(request.Answer());
        if (picture)
            CacheTexture(remoteIdForCache, url, request.Answer());
        else
            Log::Warning(QStringLiteral("No picture for a stand: %1 %2").arg(request.Status()).arg(request.Error()));
    }
    // The list leaves the map before anyone is called, since a callback may ask for a picture
    // again and change the map. After a failure this lets the next request try anew; those who
    // waited hear nothing.
    const std::vector<PictureCallback> waiting = std::move(onGoingDownloads[url]);
    onGoingDownloads.erase(url);
    if (!picture)
        co_return;
    downloadedTextures[url] = picture;
    for (const PictureCallback& callback : waiting)
        callback(picture);
}

// There is one entry for an id, so a new address replaces the old one. The preference is written
// after the file, and deleted if writing fails, so that it does not vouch for a broken file.
void SoccerStandDownloader::CacheTexture(const QString& remoteId, const QString& url, const QByteArray& bytes)
{
    if (Storage::Write(CacheFile(remoteId, url), bytes))
        Preferences::SetString(CacheKey(remoteId), url);
    else
        Preferences::Delete(CacheKey(remoteId));
}

std::shared_ptr<Picture> SoccerStandDownloader::GetCachedTexture(const QString& remoteId, const QString& url)
{
    if (Preferences::String(CacheKey(remoteId)) != url)
        return nullptr;
    const std::optional<QByteArray> bytes = Storage::Read(CacheFile(remoteId, url));
    std::shared_ptr<Picture> picture = bytes ? Picture::FromFileBytes(*bytes) : nullptr;
    // A file that is gone or can't be decoded is forgotten; GetTexture then downloads it again.
    if (!picture)
        Preferences::Delete(CacheKey(remoteId));
    return picture;
}
