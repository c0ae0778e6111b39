#pragma once

#include "engine/Color.h"
#include "engine/Task.h"
#include "engine/Vectors.h"

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <vector>

class Picture;

/// How the rows of seats of one colour look by the remote configuration.
struct SoccerStandMaterialRemoteSettings
{
    enum class STAND_BASECOLOR_STYLE
    {
        DEFAULT = 0, ///< the user's colours
        RAINBOW = 1,
        SOLID = 2 ///< its own
    };
    /// Parts of something, then where they begin.
    struct Placement
    {
        Vector2 scale;
        Vector2 offset;
    };

    QString textureUrl; ///< of a picture that covers the rows; may be empty
    STAND_BASECOLOR_STYLE baseColorStyle = STAND_BASECOLOR_STYLE::DEFAULT;
    std::array<std::optional<Color>, 3> baseColors; ///< for seats in the stadium's first, second and third colour
    Placement standTexture;                         ///< the picture in its area …
    Placement positionOnStand;                      ///< … and that on the stand
    int numOfSprites = 1;                           ///< pictures side by side that take turns
    float spriteFPS = 0.0f;
    Vector2 spriteSpeed; ///< areas a second

    /// None for what is no JSON object.
    static std::optional<SoccerStandMaterialRemoteSettings> Deserialize(const QString& serialized);
};

/// Brings in what stands look like elsewhere, and keeps its pictures for this run and the next ones.
class SoccerStandDownloader
{
public:
    using DefinitionCallback = std::function<void(const std::optional<SoccerStandMaterialRemoteSettings>&)>;
    using PictureCallback = std::function<void(const std::shared_ptr<Picture>&)>;

    static bool IsWanted(); ///< by the user, and by the remote configuration
    /// Both are told only if it is wanted, of a picture only if there is one.
    static void DownloadStandDefinition(const QString& remoteId, const DefinitionCallback& definitionCallback,
                                        PictureCallback textureDownloadedCallback);

private:
    static Task GetTexture(QString url, QString remoteIdForCache);
    static void CacheTexture(const QString& remoteId, const QString& url, const QByteArray& bytes);
    static std::shared_ptr<Picture> GetCachedTexture(const QString& remoteId, const QString& url);

    inline static std::map<QString, std::shared_ptr<Picture>> downloadedTextures;   ///< by address
    inline static std::map<QString, std::vector<PictureCallback>> onGoingDownloads; ///< who waits for an address
};
