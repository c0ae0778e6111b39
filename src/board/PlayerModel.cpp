/*
 * Keeps a player's record: resetting and copying it, shortening the name, holding the photo and
 * naming positions. A photo may exist as encoded bytes, as a decoded picture or as both; loading
 * and copying drop the bytes only when the picture holds file bytes of its own, which
 * GetPhotoBytes can then return. Position abbreviations come from the user's preferences first and
 * from the current sport's defaults otherwise.
 */
#include "board/PlayerModel.h"

#include "board/SportsPositions.h"
#include "board/TeamModel.h"
#include "engine/Guid.h"
#include "engine/PictureReading.h"
#include "engine/Preferences.h"
#include "shell/QualityDefines.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <QTextBoundaryFinder>

namespace {

// Sport and language are in the key, so an abbreviation that the user sets in one language leaves
// the others at their defaults.
QString AbbreviationKey(int position)
{
    return QStringLiteral("ABB_%1_%2_%3")
        .arg(static_cast<int>(Sports::m_CurrentSport))
        .arg(position)
        .arg(QuendaManager::GetCurrentLanguageCode());
}

/// By position of the current sport.
QStringList DefaultAbbreviations()
{
    using Texts = QuendaText::SportsPositionsAbbrev;
    using SPORTID = Sports::SPORTID;
    // A position is an index into these lists, so their order must stay in step with the positions
    // that players carry.
    switch (Sports::m_CurrentSport) {
    case SPORTID::SOCCER:
    case SPORTID::SOCIETY_SOCCER:
        return {Texts::SOCCER_GOALKEEPER(), Texts::SOCCER_CENTER_BACK(), Texts::SOCCER_SIDE_BACK(),
                Texts::SOCCER_DEF_MID(),    Texts::SOCCER_OFF_MID(),     Texts::SOCCER_FORWARD(),
                Texts::SOCCER_RB(),         Texts::SOCCER_LB(),          Texts::SOCCER_CM(),
                Texts::SOCCER_W()};
    case SPORTID::HANDBALL:
        return {Texts::SOCCER_GOALKEEPER(), Texts::HANDBALL_FAR(), Texts::HANDBALL_HALF(), Texts::HANDBALL_CENTER(),
                Texts::HANDBALL_PIVOR()};
    case SPORTID::BASKETBALL:
        return {Texts::BASKET_POINT_GUARD(), Texts::BASKET_SHOOT_GUARD(), Texts::BASKET_SMALL_FORWARD(),
                Texts::BASKET_POWER_FORWARD(), Texts::BASKET_CENTER()};
    case SPORTID::FUTSAL:
        return {Texts::FUTSAL_GOALKEEPER(), Texts::FUTSAL_DEFENDER(), Texts::FUTSAL_WING(),
                Texts::FUTSAL_PIVOT(),      Texts::HANDBALL_FAR(),    Texts::HANDBALL_HALF(),
                Texts::HANDBALL_CENTER(),   Texts::HANDBALL_PIVOR()};
    case SPORTID::RUGBY:
        // One text holds all the abbreviations, split at single spaces; a translation must keep
        // their order and use no space within one.
        return QuendaManager::GetOwnText(QStringLiteral("rugbyPositions")).split(' ');
    case SPORTID::VOLLEY:
        return QuendaManager::GetOwnText(QStringLiteral("volleyballPositions")).split(' ');
    default:
        return QuendaManager::GetOwnText(QStringLiteral("hockeyPositions")).split(' ');
    }
}

} // namespace

PlayerModel::PlayerModel() : ObjectModel(OBJECT_TYPE::PLAYER), m_InternalPlayerId(Guid::New())
{
    m_UniqueId = Guid::New();
}

// The whole record is replaced, which also gives it new guids; only m_Id survives. Anything else
// must be set after this call.
void PlayerModel::Initialize(const QString& number, const QString& name, const std::shared_ptr<TeamModel>& team)
{
    const int id = m_Id;
    *this = PlayerModel();
    m_Id = id;
    m_Number = number;
    m_iName = name;
    m_TeamModel = team;
}

void PlayerModel::Initialize(const PlayerModel& player, const std::shared_ptr<TeamModel>& team, bool resetPlayerGuid)
{
    const int id = m_Id;
    // The name last drawn belongs to this record's own name tag, so it is saved from being
    // overwritten by the other player's.
    const QString shownName = displayName;
    *this = player;
    m_Id = id;
    displayName = shownName;
    m_TeamModel = team;
    if (resetPlayerGuid)
        m_UniqueId = Guid::New();
    // Comes after the guid reset, so that a player without an internal id takes the guid that this
    // copy ends up with.
    if (m_InternalPlayerId.isNull())
        m_InternalPlayerId = m_UniqueId;
    // The decoded picture, shared with the source, already holds the file's bytes; a second copy
    // is not needed.
    if (m_Photo && !m_Photo->FileBytes().isEmpty())
        m_PlayerImageBin.clear();
}

QString PlayerModel::GetShortName() const
{
    // Splitting yields at least one word even for an empty name, so last() below is valid. Double
    // spaces yield empty words, which add no initial.
    const QStringList words = m_iName.trimmed().split(' ');
    QString shortName;
    for (const QString& word : words.first(words.size() - 1)) {
        QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, word); // with its accents; emoji are longer still
        if (!word.isEmpty())
            shortName += word.left(letters.toNextBoundary()) + ". ";
    }
    return shortName + words.last();
}

QString PlayerModel::GetShortestName() const
{
    // A name of one word comes back whole.
    return m_iName.trimmed().section(' ', -1);
}

void PlayerModel::LoadPhoto()
{
    // A photo is decoded once. After a failed attempt the picture is still missing and the bytes
    // remain, so the next call tries again.
    if (m_Photo)
        return;
    constexpr int LONGER_SIDE = 640; // a squad may have been photographed with a good camera
    m_Photo = PictureReading::FromFileBytes(m_PlayerImageBin, LONGER_SIDE);
    // Small files stay in both forms. A large one goes only if the picture can give its file bytes
    // back; otherwise the original encoding would be lost.
    if (m_Photo && !m_Photo->FileBytes().isEmpty() && m_PlayerImageBin.size() > MAX_KEPT_PHOTO_BYTES)
        m_PlayerImageBin.clear();
}

QByteArray PlayerModel::GetPhotoBytes() const
{
    // Original bytes come first, since encoding anew costs time and, for JPEG, quality.
    if (!m_PlayerImageBin.isEmpty() || !m_Photo)
        return m_PlayerImageBin;
    if (!m_Photo->FileBytes().isEmpty())
        return m_Photo->FileBytes();
    // JPEG has no alpha channel, so pictures with one become PNG.
    return IsPlayerPhotoTransparent() ? m_Photo->ToPng() : m_Photo->ToJpeg(QualityDefines::PLAYER_PHOTO_JPEG_QUALITY);
}

void PlayerModel::DestroyPhoto()
{
    // Both forms must go: from bytes left behind, LoadPhoto would bring the photo back.
    m_Photo.reset();
    m_PlayerImageBin.clear();
}

bool PlayerModel::IsPlayerPhotoTransparent() const
{
    // Goes by the pixel format, not by the pixels, and is false until the photo is decoded.
    return m_Photo && m_Photo->PixelFormat() == Picture::Format::RGBA32;
}

QString PlayerModel::GetPositionAbbreviation(int position)
{
    return Preferences::String(AbbreviationKey(position), GetOriginalPositionAbbreviation(position));
}

QString PlayerModel::GetOriginalPositionAbbreviation(int position)
{
    const QStringList players = DefaultAbbreviations();
    // value() gives an empty text for a position outside the list, such as -1 for none.
    if (position != SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport))
        return players.value(position);
    const QString coach = QuendaText::SportsPositionsAbbrev::COACH_C();
    // Where a player's position already uses the coach's usual abbreviation, another text keeps
    // the two apart.
    return players.contains(coach) ? QuendaManager::GetOwnText(QStringLiteral("otherCoach")) : coach;
}

void PlayerModel::SetPositionAbbreviation(int position, const QString& abbreviation)
{
    Preferences::SetString(AbbreviationKey(position), abbreviation);
}

bool PlayerModel::IsStringPositionAbbreviation(const QString& text)
{
    // Looks at the defaults of the current sport and language; abbreviations set by the user are
    // not consulted.
    return text == QuendaText::SportsPositions::POSITIONS_COACH() || DefaultAbbreviations().contains(text);
}

QStringList PlayerModel::SKIN_STRINGS()
{
    using Text = QuendaText::DialogLabels;
    // In the order of SkinTones, where dark comes before medium.
    return {Text::LIGHT_TONE(), Text::DARK_TONE(), Text::MEDIUM_TONE()};
}

QStringList PlayerModel::MODEL3D_STRINGS()
{
    using Text = QuendaText::DialogLabels;
    return {Text::SETTINGS_ADULT_MALE(), Text::SETTINGS_ADULT_FEMALE(), Text::SETTINGS_KID_BOY(),
            Text::SETTINGS_KID_GIRL()};
}
