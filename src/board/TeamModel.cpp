/*
 * Holds a team's data and keeps the fields that depend on each other in step. Custom token
 * pictures and the logo can exist both as stored data and as a decoded picture: getters decode on
 * first use, and setters drop the stored form so that an old picture cannot return. Copying is
 * built from three steps, look, pictures and logo, and the look must come before the pictures,
 * because a missing picture corrects values that the look has just set. The goalkeeper's picture
 * and number offset fall back to the players'.
 */
#include "board/TeamModel.h"

#include "board/OpenProject.h"
#include "engine/Picture.h"

#include <algorithm>

namespace {

/// A picture as files hold it, decoded once: afterwards the text is empty.
void Decode(std::shared_ptr<Picture>& picture, QString& base64)
{
    // If decoding gives no picture, the text is kept: it can still be written back to a file, and
    // the next call tries again.
    if (!picture && !base64.isEmpty())
        picture = Picture::FromFileBytes(QByteArray::fromBase64(base64.toLatin1()));
    if (picture)
        base64.clear();
}

} // namespace

void TeamModel::Initialize(const QString& name, Color color1, Color color2, Color color3, JERSEY_STYLE jerseyStyle,
                           APPEARANCE appearance, std::optional<Vector2> customNumberOffset,
                           std::optional<Vector2> customNumberOffsetGK)
{
    m_PlayerModelList.clear();
    m_TeamName = name;
    m_Color1 = color1;
    m_Color2 = color2;
    m_Color3 = color3;
    m_JerseyStyle = jerseyStyle;
    m_Appearance = appearance;
    m_TeamCustomAppearancePlayerTextureNumberOffset = customNumberOffset;
    m_iTeamCustomAppearancePlayerTextureNumberOffsetGK = customNumberOffsetGK;
    m_TeamLogoImage.reset();
    // Must follow the colours above, from which it derives the goalkeeper's. The goalkeeper's
    // jersey style is left as it is.
    ResetGKColors(false);
}

void TeamModel::Initialize3dSettings(Color color1, Color color2, Color color3, JERSEY_STYLE style, bool use2dColors,
                                     bool animateGoalkeeper, PLAYER_3D_MODEL player3dModel)
{
    m_3dColor1 = color1;
    m_3dColor2 = color2;
    m_3dColor3 = color3;
    m_3dJerseyStyle = style;
    use2dColorsIn3d = use2dColors;
    // The parameter hides the field of the same name, hence this.
    this->animateGoalkeeper = animateGoalkeeper;
    m_i3dModel = player3dModel;
}

// With metadataOnly, pictures, logo and players are left out, but copyPlayers still brings the
// display order. The copy keeps the team's id; its name in the library is not copied, see
// ComesFrom.
std::shared_ptr<TeamModel> TeamModel::CopyOf(const TeamModel& original, bool discardPlayerPicturesKeepBin,
                                             bool metadataOnly, bool copyPlayers)
{
    auto copy = std::make_shared<TeamModel>();
    copy->CopyLookFrom(original);
    copy->m_LastModified = original.m_LastModified;
    copy->savedDate = original.savedDate;
    if (!metadataOnly) {
        copy->CopyPicturesFrom(original);
        copy->CopyLogoFrom(original);
    }
    if (!copyPlayers)
        return copy;
    copy->m_TeamSort = original.m_TeamSort;
    copy->m_TeamSortString = original.m_TeamSortString;
    if (metadataOnly)
        return copy;
    // Players are added in list order, because m_TeamSort refers to them by their place in the
    // list.
    for (const auto& player : original.m_PlayerModelList) {
        auto playerCopy = std::make_shared<PlayerModel>();
        playerCopy->Initialize(*player, copy, false);
        if (discardPlayerPicturesKeepBin) {
            // Read from the original player and assigned after DestroyPhoto, so that the copy ends
            // up with the bytes but no decoded photo.
            const QByteArray photo = player->GetPhotoBytes();
            playerCopy->DestroyPhoto();
            playerCopy->m_PlayerImageBin = photo;
        }
        copy->AddPlayerModel(std::move(playerCopy));
    }
    return copy;
}

void TeamModel::ComesFrom(const TeamModel& saved)
{
    // Only the link to the library changes; the team's content stays.
    m_TeamStoredName = saved.m_TeamStoredName;
    savedDate = saved.savedDate;
}

void TeamModel::CopyTeamSettingsFromOtherTeamModel(const TeamModel& original, bool copyLogo)
{
    // The team also takes over the other one's name and id, which are part of the look.
    CopyLookFrom(original);
    CopyPicturesFrom(original);
    if (copyLogo)
        CopyLogoFrom(original);
}

void TeamModel::CopyLookFrom(const TeamModel& original)
{
    m_TeamName = original.m_TeamName;
    m_TeamGuid = original.m_TeamGuid;
    m_TeamSorting = original.m_TeamSorting;
    m_Color1 = original.m_Color1;
    m_Color2 = original.m_Color2;
    m_Color3 = original.m_Color3;
    m_GKColor1 = original.m_GKColor1;
    m_GKColor2 = original.m_GKColor2;
    m_GKColor3 = original.m_GKColor3;
    m_GKColorsOverwritten = original.m_GKColorsOverwritten;
    m_JerseyStyle = original.m_JerseyStyle;
    m_GKJerseyStyle = original.m_GKJerseyStyle;
    m_Appearance = original.m_Appearance;
    appearanceHideNameTagBG = original.appearanceHideNameTagBG;
    m_TeamCustomAppearancePlayerTextureNumberOffset = original.m_TeamCustomAppearancePlayerTextureNumberOffset;
    m_iTeamCustomAppearancePlayerTextureNumberOffsetGK = original.m_iTeamCustomAppearancePlayerTextureNumberOffsetGK;
    // Passes the model really used, so a copy of a team with VELKAN stores ADULT_MALE.
    Initialize3dSettings(original.m_3dColor1, original.m_3dColor2, original.m_3dColor3, original.m_3dJerseyStyle,
                         original.use2dColorsIn3d, original.animateGoalkeeper, original.m_3dModel());
}

void TeamModel::CopyPicturesFrom(const TeamModel& original)
{
    // The decoded picture is shared and undecoded text is copied as it is, so copying decodes
    // nothing.
    m_iTeamCustomAppearancePlayerTexture = original.m_iTeamCustomAppearancePlayerTexture;
    m_iTeamCustomAppearancePlayerBin64 = original.m_iTeamCustomAppearancePlayerBin64;
    m_iTeamCustomAppearancePlayerTextureGK = original.m_iTeamCustomAppearancePlayerTextureGK;
    m_iTeamCustomAppearancePlayerGKBin64 = original.m_iTeamCustomAppearancePlayerGKBin64;
    // Without a players' picture, this clears the number offset and replaces the model
    // CUSTOM_PICTURE, both just copied with the look. The goalkeeper's picture is not touched.
    if (!HasCustomAppearance())
        SetTeamCustomAppearancePlayerTexture(nullptr);
}

void TeamModel::CopyLogoFrom(const TeamModel& original)
{
    // The stored bytes are preferred, which avoids encoding the picture again; PNG is made only
    // for a logo that was set as a picture.
    QByteArray logo = original.m_TeamLogoImageBin;
    if (logo.isEmpty() && original.m_TeamLogoImage)
        logo = original.m_TeamLogoImage->ToPng();
    // A team without a logo does not remove the one already here.
    if (logo.isEmpty())
        return;
    m_TeamLogoImageBin = logo;
    // Makes GetTeamLogoSprite decode the new bytes instead of returning the old picture.
    m_TeamLogoImage.reset();
}

void TeamModel::ResetGKColors(bool resetStyle)
{
    // The team's colours in reverse: red, white, black gives the goalkeeper black, white, red.
    m_GKColor1 = m_Color3;
    m_GKColor2 = m_Color2;
    m_GKColor3 = m_Color1;
    m_GKColorsOverwritten = false;
    if (resetStyle)
        m_GKJerseyStyle = JERSEY_STYLE::BOCA;
}

void TeamModel::RemovePlayerModel(const PlayerModel* player)
{
    // Compares addresses, so an equal copy removes nothing. Players behind the removed one move up
    // a place, which is why the order must be updated as well.
    std::erase_if(m_PlayerModelList, [player](const auto& other) { return other.get() == player; });
}

std::vector<std::shared_ptr<PlayerModel>> TeamModel::GetSortedPlayerModelList() const
{
    // As long as the player list, filled with null at first: three players with the order {2, 0}
    // give the third, the first and null.
    std::vector<std::shared_ptr<PlayerModel>> sorted(m_PlayerModelList.size());
    for (size_t i = 0; i < std::min(sorted.size(), m_TeamSort.size()); ++i)
        if (const size_t place = m_TeamSort[i]; place < m_PlayerModelList.size())
            sorted[i] = m_PlayerModelList[place];
    return sorted;
}

std::shared_ptr<PlayerModel> TeamModel::GetPlayerByGuid(const QUuid& guid) const
{
    const auto found = std::find_if(m_PlayerModelList.begin(), m_PlayerModelList.end(),
                                    [&guid](const auto& player) { return player->m_UniqueId == guid; });
    // Null for an unknown id.
    return found == m_PlayerModelList.end() ? nullptr : *found;
}

void TeamModel::LoadPlayersPictures()
{
    for (const auto& player : m_PlayerModelList)
        player->LoadPhoto();
}

bool TeamModel::IsHomeTeamModel() const
{
    // Identity counts, so a copy of the home team is not the home team.
    return this == OpenProject::m_CurrentTeam1Model.get();
}

TeamModel::PLAYER_3D_MODEL TeamModel::m_3dModel() const
{
    // The stored model is not changed, only what callers get to see.
    const bool retired = m_i3dModel == PLAYER_3D_MODEL::VELKAN || m_i3dModel == PLAYER_3D_MODEL::GLAD;
    return retired ? PLAYER_3D_MODEL::ADULT_MALE : m_i3dModel;
}

void TeamModel::SetLogo(std::shared_ptr<Picture> logo)
{
    m_TeamLogoImage = std::move(logo);
    // Otherwise CopyLogoFrom, which prefers bytes, would copy the previous logo. A null logo thus
    // removes it completely.
    m_TeamLogoImageBin.clear();
}

Sprite TeamModel::GetTeamLogoSprite()
{
    // The bytes are kept after decoding, unlike the text of the custom pictures, so that copies
    // can take them unchanged.
    if (!m_TeamLogoImage)
        m_TeamLogoImage = Picture::FromFileBytes(m_TeamLogoImageBin);
    Sprite sprite{m_TeamLogoImage, {}, {0.5f, 0.5f}, 128.0f, {}};
    if (m_TeamLogoImage)
        sprite.rect = {0, 0, float(m_TeamLogoImage->Width()), float(m_TeamLogoImage->Height())};
    return sprite;
}

bool TeamModel::HasCustomAppearance() const
{
    // Undecoded text counts too, so asking does not decode.
    return m_iTeamCustomAppearancePlayerTexture || !m_iTeamCustomAppearancePlayerBin64.isEmpty();
}

std::shared_ptr<Picture> TeamModel::m_TeamCustomAppearancePlayerTexture()
{
    Decode(m_iTeamCustomAppearancePlayerTexture, m_iTeamCustomAppearancePlayerBin64);
    return m_iTeamCustomAppearancePlayerTexture;
}

void TeamModel::SetTeamCustomAppearancePlayerTexture(std::shared_ptr<Picture> picture)
{
    m_iTeamCustomAppearancePlayerTexture = std::move(picture);
    // Left in place, the old text would be decoded again after a null picture, or saved instead of
    // the new one.
    m_iTeamCustomAppearancePlayerBin64.clear();
    if (m_iTeamCustomAppearancePlayerTexture)
        return;
    // The offset and the model CUSTOM_PICTURE make sense only with a picture, so they go with it.
    m_TeamCustomAppearancePlayerTextureNumberOffset.reset();
    if (m_i3dModel == PLAYER_3D_MODEL::CUSTOM_PICTURE)
        m_i3dModel = PLAYER_3D_MODEL::ADULT_MALE;
}

std::shared_ptr<Picture> TeamModel::m_TeamCustomAppearancePlayerTextureGK()
{
    Decode(m_iTeamCustomAppearancePlayerTextureGK, m_iTeamCustomAppearancePlayerGKBin64);
    return m_iTeamCustomAppearancePlayerTextureGK ? m_iTeamCustomAppearancePlayerTextureGK
                                                  : m_TeamCustomAppearancePlayerTexture();
}

void TeamModel::SetTeamCustomAppearancePlayerTextureGK(std::shared_ptr<Picture> picture)
{
    m_iTeamCustomAppearancePlayerTextureGK = std::move(picture);
    // After a null picture, the getter falls back to the players'. The goalkeeper's own offset
    // stays stored, but is ignored until there is a picture again.
    m_iTeamCustomAppearancePlayerGKBin64.clear();
}

std::optional<Vector2> TeamModel::m_TeamCustomAppearancePlayerTextureNumberOffsetGK() const
{
    // The own offset belongs to the own picture: without one, the players' picture is drawn and
    // needs the players' offset.
    const bool hasPicture = m_iTeamCustomAppearancePlayerTextureGK || !m_iTeamCustomAppearancePlayerGKBin64.isEmpty();
    const bool own = m_iTeamCustomAppearancePlayerTextureNumberOffsetGK && hasPicture;
    return own ? m_iTeamCustomAppearancePlayerTextureNumberOffsetGK : m_TeamCustomAppearancePlayerTextureNumberOffset;
}

void TeamModel::SetTeamCustomAppearancePlayerTextureNumberOffsetGK(std::optional<Vector2> offset)
{
    m_iTeamCustomAppearancePlayerTextureNumberOffsetGK = offset;
}

std::pair<QString, QString> TeamModel::CustomAppearanceImages() const
{
    // Text that was never decoded is handed on unchanged; only otherwise is the picture encoded,
    // as PNG in base64.
    const auto stored = [](const QString& asRead, const std::shared_ptr<Picture>& picture) {
        return !asRead.isEmpty() || !picture ? asRead : QString::fromLatin1(picture->ToPng().toBase64());
    };
    // When both are the same picture object, the goalkeeper's is left empty instead of being
    // stored twice; once read back, the fallback gives the players' picture again.
    const bool shared = m_iTeamCustomAppearancePlayerTextureGK == m_iTeamCustomAppearancePlayerTexture;
    return {stored(m_iTeamCustomAppearancePlayerBin64, m_iTeamCustomAppearancePlayerTexture),
            stored(m_iTeamCustomAppearancePlayerGKBin64, shared ? nullptr : m_iTeamCustomAppearancePlayerTextureGK)};
}

std::optional<Vector2> TeamModel::GetAppearanceNumberOffset(bool goalkeeper) const
{
    return goalkeeper ? m_TeamCustomAppearancePlayerTextureNumberOffsetGK()
                      : m_TeamCustomAppearancePlayerTextureNumberOffset;
}
