// The element that holds a team, in projects and in the saved-team library.

#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "board/files/XmlValues.h"
#include "engine/Picture.h"
#include "engine/Text.h"
#include "engine/XmlOutput.h"
#include "shell/ColorAttribute.h"
#include "shell/EpochTime.h"
#include "shell/FileNames.h"
#include "shell/Sports.h"

namespace {

using Names = FileNames;
using Team = TeamModel;
using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using APPEARANCE = TeamModel::APPEARANCE;

constexpr int JERSEYS = static_cast<int>(JERSEY_STYLE::MAX_JERSEY);
constexpr int APPEARANCES = static_cast<int>(APPEARANCE::Count);
constexpr int MODELS = static_cast<int>(Team::PLAYER_3D_MODEL::COUNT);

// ---- Writing

void WriteColor(XmlOutput& xml, QLatin1String element, Color color)
{
    xml.Start(element);
    xml.Attribute(Names::COLOR_ATTR_R, static_cast<int>(color.r * 255.0f));
    xml.Attribute(Names::COLOR_ATTR_G, static_cast<int>(color.g * 255.0f));
    xml.Attribute(Names::COLOR_ATTR_B, static_cast<int>(color.b * 255.0f));
    xml.End();
}

void WriteElement(XmlOutput& xml, QLatin1String element, const QString& text)
{
    xml.Start(element);
    if (!text.isEmpty())
        xml.Text(text);
    xml.End();
}

void WriteElement(XmlOutput& xml, QLatin1String element, const QByteArray& bytes)
{
    xml.Start(element);
    if (!bytes.isEmpty())
        xml.BytesText(bytes);
    xml.End();
}

QByteArray LogoOf(const Team& team)
{
    return team.m_TeamLogoImageBin.isEmpty() && team.m_TeamLogoImage ? team.m_TeamLogoImage->ToPng()
                                                                     : team.m_TeamLogoImageBin;
}

void WritePlayer(XmlOutput& xml, const PlayerModel& player, bool includePhoto)
{
    xml.Start(Names::PLAYER_MODEL_TAG);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_ID, player.m_Id);
    xml.Attribute(Names::PLAYER_MODEL_UNIQUE_ID, Guid::ToText(player.m_UniqueId));
    if (!player.m_InternalPlayerId.isNull())
        xml.Attribute(Names::PLAYER_MODEL_INTERNAL_ID, Guid::ToText(player.m_InternalPlayerId));
    xml.Attribute(Names::PLAYER_MODEL_ATTR_NAME, player.m_Name());
    xml.Attribute(Names::PLAYER_MODEL_ATTR_NUMBER, player.m_Number);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_STLINEUP, player.m_Lineup != PlayerModel::LineupEnum::NONE);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_LINEUP, static_cast<int>(player.m_Lineup));
    xml.Attribute(Names::PLAYER_MODEL_ATTR_POSITION, player.m_Position);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_AGE, player.m_Age);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_SKINTONE, player.m_SkinTone);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_MODEL3D, player.m_Model3D);
    xml.Attribute(Names::BOARD_NOTES_FC1, player.m_FC1);
    xml.Attribute(Names::BOARD_NOTES_FC2, player.m_FC2);
    xml.Attribute(Names::BOARD_NOTES_FC3, player.m_FC3);
    xml.Attribute(Names::BOARD_NOTES_FC4, player.m_FC4);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_WEIGHT, player.m_Weight);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_HEIGHT, player.m_Height);
    xml.Attribute(Names::PLAYER_MODEL_ATTR_NOTES, player.m_Notes);
    if (player.bib)
        ColorAttribute::WriteColorAttribute(xml, Names::PLAYER_MODEL_ATTR_BIB, *player.bib);
    xml.End();
    if (!includePhoto)
        return;
    if (const QByteArray photo = player.GetPhotoBytes(); !photo.isEmpty())
        WriteElement(xml, Names::PLAYERS_PIC_TAG, photo);
}

// ---- Reading

QString ReadText(XmlReading& reading)
{
    reading.Enter();
    return reading.Text();
}

Color ReadColor(XmlReading& reading)
{
    const XmlValues values(reading);
    const Color color{values.NeededInt(Names::COLOR_ATTR_R) / 255.0f, values.NeededInt(Names::COLOR_ATTR_G) / 255.0f,
                      values.NeededInt(Names::COLOR_ATTR_B) / 255.0f};
    reading.Leave();
    return color;
}

struct Jersey
{
    JERSEY_STYLE style = JERSEY_STYLE::PLAIN;
    APPEARANCE appearance = APPEARANCE(0);
};

/// Older files say only whether there are stripes, or that there is a photo in place of the jersey.
Jersey ReadJersey(const XmlValues& values)
{
    if (!values.Has(Names::TEAM_MODEL_ATTR_STRIPED))
        return {};
    if (const std::optional<bool> striped = values.Bool(Names::TEAM_MODEL_ATTR_STRIPED))
        return {*striped ? JERSEY_STYLE::VSTRIPED : JERSEY_STYLE::PLAIN};
    Jersey jersey;
    const int style = values.NeededInt(Names::TEAM_MODEL_ATTR_STRIPED);
    if (style == static_cast<int>(JERSEY_STYLE::PHOTO))
        return {JERSEY_STYLE::PLAIN, APPEARANCE::Photo_Name_Number};
    jersey.style = style >= 0 && style < JERSEYS ? JERSEY_STYLE(style) : JERSEY_STYLE::PLAIN;
    jersey.appearance = APPEARANCE(values.Int(Names::TEAM_MODEL_ATTR_APPEARANCE, 0, APPEARANCES - 1, 0));
    return jersey;
}

JERSEY_STYLE ReadGoalkeepersStyle(const XmlValues& values)
{
    constexpr int USUAL = static_cast<int>(JERSEY_STYLE::BOCA);
    const int style = values.Int(Names::TEAM_MODEL_ATTR_GK_STYLE, 0, JERSEYS - 1, USUAL);
    return JERSEY_STYLE(style == static_cast<int>(JERSEY_STYLE::PHOTO) ? USUAL : style);
}

PlayerModel::LineupEnum ReadLineup(const XmlValues& values)
{
    using LineupEnum = PlayerModel::LineupEnum;
    if (values.Int(Names::PLAYER_MODEL_ATTR_LINEUP))
        return LineupEnum(values.Int(Names::PLAYER_MODEL_ATTR_LINEUP, 0, static_cast<int>(LineupEnum::LAST_INDEX) - 1,
                                     static_cast<int>(LineupEnum::STARTER)));
    return values.Bool(Names::PLAYER_MODEL_ATTR_STLINEUP, false) ? LineupEnum::STARTER : LineupEnum::NONE;
}

/// Sports count their positions alike and end with the coach, whose number differs. So coaches of another sport take
/// this one's number, and nobody else does.
int ReadPosition(const XmlValues& values, Sports::SPORTID sport)
{
    const auto positions = [](Sports::SPORTID of) { return int(SportsPositions::SPORTS_POSITIONS(of).size()); };
    const int position = values.Int(Names::PLAYER_MODEL_ATTR_POSITION, 0, positions(sport) - 1, -1);
    const Sports::SPORTID shown = Sports::m_CurrentSport;
    const int coach = SportsPositions::COACH_POSITION_FOR_SPORT(shown);
    if (position == SportsPositions::COACH_POSITION_FOR_SPORT(sport))
        return coach;
    return position != coach && position < positions(shown) ? position : -1;
}

std::shared_ptr<PlayerModel> ReadPlayer(XmlReading& reading, const std::shared_ptr<Team>& team, Sports::SPORTID sport)
{
    const XmlValues values(reading);
    values.Know({Names::PLAYER_MODEL_ATTR_ID, Names::PLAYER_MODEL_ATTR_STLINEUP});
    if (!values.Has(Names::PLAYER_MODEL_ATTR_NUMBER))
        throw RejectedContent("A player has no number");
    auto player = std::make_shared<PlayerModel>();
    player->Initialize(values.Text(Names::PLAYER_MODEL_ATTR_NUMBER).trimmed(),
                       values.Text(Names::PLAYER_MODEL_ATTR_NAME), team);
    player->m_UniqueId = values.Guid(Names::PLAYER_MODEL_UNIQUE_ID).value_or(Guid::New());
    player->m_InternalPlayerId = values.Guid(Names::PLAYER_MODEL_INTERNAL_ID).value_or(player->m_UniqueId);
    player->m_Lineup = ReadLineup(values);
    player->m_Position = ReadPosition(values, sport);
    player->m_Age = values.Text(Names::PLAYER_MODEL_ATTR_AGE);
    player->m_SkinTone =
        values.Int(Names::PLAYER_MODEL_ATTR_SKINTONE, 0, static_cast<int>(PlayerModel::SkinTones::COUNT) - 1, 0);
    player->m_Model3D = values.Int(Names::PLAYER_MODEL_ATTR_MODEL3D, 0, MODELS - 1, -1);
    player->m_FC1 = values.Text(Names::BOARD_NOTES_FC1);
    player->m_FC2 = values.Text(Names::BOARD_NOTES_FC2);
    player->m_FC3 = values.Text(Names::BOARD_NOTES_FC3);
    player->m_FC4 = values.Text(Names::BOARD_NOTES_FC4);
    player->m_Weight = values.Text(Names::PLAYER_MODEL_ATTR_WEIGHT);
    player->m_Height = values.Text(Names::PLAYER_MODEL_ATTR_HEIGHT);
    player->m_Notes = values.Text(Names::PLAYER_MODEL_ATTR_NOTES);
    player->bib = values.ColorOf(Names::PLAYER_MODEL_ATTR_BIB);
    reading.Leave();
    return player;
}

void ReadPlayers(XmlReading& reading, const std::shared_ptr<Team>& team, Sports::SPORTID sport)
{
    reading.Enter();
    while (reading.xml.readNextStartElement()) {
        if (reading.xml.name() == Names::PLAYER_MODEL_TAG) {
            team->AddPlayerModel(ReadPlayer(reading, team, sport));
        } else if (reading.xml.name() == Names::PLAYERS_PIC_TAG && !team->m_PlayerModelList.empty()) {
            PlayerModel& player = *team->m_PlayerModelList.back();
            player.m_PlayerImageBin = QByteArray::fromBase64(ReadText(reading).toLatin1());
        } else {
            reading.Skip();
        }
    }
}

} // namespace

void FileSaveManager::WriteTeamModel(XmlOutput& xml, const TeamModel& team, bool includePlayers, bool includeLogo,
                                     bool includeShirtImages)
{
    xml.Start(Names::TEAM_MODEL_TAG);
    xml.Attribute(Names::TEAM_MODEL_GUID, Guid::ToText(team.m_TeamGuid));
    xml.Attribute(Names::TEAM_MODEL_LAST_MODIFIED, team.m_LastModified);
    xml.Attribute(Names::TEAM_MODEL_ATTR_NAME, team.m_TeamName);
    xml.Attribute(Names::TEAM_MODEL_ATTR_STORED_NAME, team.m_TeamStoredName);
    xml.Attribute(Names::TEAM_MODEL_ATTR_ID, -1); // readers ask for one
    xml.Attribute(Names::TEAM_MODEL_ATTR_STRIPED, static_cast<int>(team.m_JerseyStyle));
    xml.Attribute(Names::TEAM_MODEL_ATTR_GK_STYLE, static_cast<int>(team.m_GKJerseyStyle));
    xml.Attribute(Names::TEAM_MODEL_ATTR_APPEARANCE, static_cast<int>(team.m_Appearance));
    xml.Attribute(Names::TEAM_MODEL_ATTR_APPEARANCE_HIDE_NAMETAG_BG, FromBool(team.appearanceHideNameTagBG));
    const std::optional<Vector2> offset = team.m_TeamCustomAppearancePlayerTextureNumberOffset;
    const std::optional<Vector2> offsetGK = team.m_TeamCustomAppearancePlayerTextureNumberOffsetGK();
    if (offset)
        xml.Attribute(Names::TEAM_MODEL_ATTR_APPEARANCE_CUSTOM_NUMBER_OFFSET, XmlValues::FromPair(*offset));
    if (offsetGK && offsetGK != offset)
        xml.Attribute(Names::TEAM_MODEL_ATTR_APPEARANCE_CUSTOM_NUMBER_OFFSET_GK, XmlValues::FromPair(*offsetGK));
    xml.Attribute(Names::TEAM_MODEL_ATTR_LOGO_PATH, QStringLiteral("none"));
    if (team.savedDate)
        xml.Attribute(Names::TEAM_MODEL_ATTR_SAVED_DATE, *team.savedDate);
    xml.Attribute(Names::TEAM_MODEL_3D_STYLE, static_cast<int>(team.m_3dJerseyStyle));
    xml.Attribute(Names::TEAM_MODEL_3D_USE_2D_COLORS, FromBool(team.use2dColorsIn3d));
    xml.Attribute(Names::TEAM_MODEL_3D_ANIMATE_GOALKEEPER, FromBool(team.animateGoalkeeper));
    xml.Attribute(Names::TEAM_MODEL_PLAYER_3D_MODEL, static_cast<int>(team.m_3dModel()));
    ColorAttribute::WriteColorAttribute(xml, Names::TEAM_MODEL_3D_COLOR_1, team.m_3dColor1);
    ColorAttribute::WriteColorAttribute(xml, Names::TEAM_MODEL_3D_COLOR_2, team.m_3dColor2);
    ColorAttribute::WriteColorAttribute(xml, Names::TEAM_MODEL_3D_COLOR_3, team.m_3dColor3);

    std::vector<Color> colors = team.GetColorArray();
    if (team.m_JerseyStyle == JERSEY_STYLE::DSTRIPED)
        std::swap(colors[0], colors[2]);
    for (const Color color : colors)
        WriteColor(xml, Names::COLOR_TAG, color);
    if (team.m_GKColorsOverwritten)
        for (const Color color : {team.m_GKColor1, team.m_GKColor2, team.m_GKColor3})
            WriteColor(xml, Names::GK_COLOR_TAG, color);
    WriteElement(xml, Names::TEAMLOGO_TAG, includeLogo ? LogoOf(team) : QByteArray());
    if (includeShirtImages) {
        const auto [players, goalkeeper] = team.CustomAppearanceImages();
        if (!players.isEmpty())
            WriteElement(xml, Names::TEAM_MODEL_CUSTOM_APPEARANCE_IMAGE_TAG, players);
        if (!goalkeeper.isEmpty())
            WriteElement(xml, Names::TEAM_MODEL_CUSTOM_APPEARANCE_IMAGE_GK_TAG, goalkeeper);
    }

    xml.Start(Names::PLAYERS_TAG);
    for (const auto& player : team.m_PlayerModelList) {
        WritePlayer(xml, *player, includePlayers);
        xml.Text(QStringLiteral("\r\n"));
        if (!includePlayers)
            break;
    }
    xml.End();
    WriteElement(xml, Names::TEAM_MODEL_ORDER_TAG, TeamModelSort::GetStringOrder(team));
    WriteElement(xml, Names::TEAM_MODEL_SORTING, QString::number(static_cast<int>(team.m_TeamSorting)));
    xml.End();
}

std::shared_ptr<TeamModel> FileOpenManager::ReadTeamModelData(XmlReading& reading, int sport, bool firstTeam,
                                                              bool windowsColors)
{
    const XmlValues values(reading);
    if (!values.Has(Names::TEAM_MODEL_ATTR_NAME) || !values.Has(Names::TEAM_MODEL_ATTR_LOGO_PATH))
        throw RejectedContent("A team has no name");
    values.NeededInt(Names::TEAM_MODEL_ATTR_ID);
    const auto team = std::make_shared<TeamModel>();
    std::vector<Color> colors;
    std::vector<Color> goalkeeperColors;
    bool hasPlayers = false;
    QString order;
    while (reading.xml.readNextStartElement()) {
        const auto name = reading.xml.name();
        if (name == Names::COLOR_TAG) {
            colors.push_back(ReadColor(reading));
        } else if (name == Names::GK_COLOR_TAG) {
            goalkeeperColors.push_back(ReadColor(reading));
        } else if (name == Names::TEAMLOGO_TAG) {
            team->m_TeamLogoImageBin = // becomes a picture when it is first seen
                QByteArray::fromBase64(ReadText(reading).toLatin1());
        } else if (name == Names::TEAM_MODEL_CUSTOM_APPEARANCE_IMAGE_TAG) {
            team->m_iTeamCustomAppearancePlayerBin64 = ReadText(reading);
        } else if (name == Names::TEAM_MODEL_CUSTOM_APPEARANCE_IMAGE_GK_TAG) {
            team->m_iTeamCustomAppearancePlayerGKBin64 = ReadText(reading);
        } else if (name == Names::PLAYERS_TAG) {
            hasPlayers = true;
            ReadPlayers(reading, team, Sports::SPORTID(sport));
        } else if (name == Names::TEAM_MODEL_ORDER_TAG) {
            order = ReadText(reading);
        } else if (name == Names::TEAM_MODEL_SORTING) {
            const std::optional<int> sorting = Text::ToInt(ReadText(reading));
            if (sorting && *sorting >= 0 && *sorting <= static_cast<int>(TeamModel::SORTING::number_reverse))
                team->m_TeamSorting = TeamModel::SORTING(*sorting);
            else
                values.IsUnknown();
        } else {
            reading.Skip();
        }
    }
    reading.ExpectNoError();
    if (colors.size() < 3 || !hasPlayers)
        throw RejectedContent("A team has no colors or players");
    if (team->m_PlayerModelList.empty())
        return TeamModel::GenerateDummyTeam(firstTeam);

    const Jersey jersey = ReadJersey(values);
    if (jersey.style == JERSEY_STYLE::DSTRIPED || windowsColors)
        std::swap(colors[0], colors[2]);
    const auto players = team->m_PlayerModelList; // a team begins without them
    team->Initialize(values.Text(Names::TEAM_MODEL_ATTR_NAME), colors[0], colors[1], colors[2], jersey.style,
                     jersey.appearance, values.Pair(Names::TEAM_MODEL_ATTR_APPEARANCE_CUSTOM_NUMBER_OFFSET),
                     values.Pair(Names::TEAM_MODEL_ATTR_APPEARANCE_CUSTOM_NUMBER_OFFSET_GK));
    team->m_PlayerModelList = players;
    if (values.Has(Names::TEAM_MODEL_3D_STYLE) && values.Has(Names::TEAM_MODEL_3D_USE_2D_COLORS)) {
        const auto color = [&](QLatin1String name) { return values.ColorOf(name).value_or(Color{0, 0, 0}); };
        team->Initialize3dSettings(
            color(Names::TEAM_MODEL_3D_COLOR_1), color(Names::TEAM_MODEL_3D_COLOR_2),
            color(Names::TEAM_MODEL_3D_COLOR_3),
            JERSEY_STYLE(values.Int(Names::TEAM_MODEL_3D_STYLE, 0, JERSEYS - 1, static_cast<int>(jersey.style))),
            values.Bool(Names::TEAM_MODEL_3D_USE_2D_COLORS, false),
            values.Bool(Names::TEAM_MODEL_3D_ANIMATE_GOALKEEPER, false),
            TeamModel::PLAYER_3D_MODEL(values.Int(Names::TEAM_MODEL_PLAYER_3D_MODEL, 0, MODELS - 1, 0)));
    } else {
        team->Initialize3dSettings(colors[0], colors[1], colors[2], jersey.style, true, false,
                                   TeamModel::PLAYER_3D_MODEL::ADULT_MALE);
    }
    team->m_GKJerseyStyle = ReadGoalkeepersStyle(values);
    team->appearanceHideNameTagBG = values.Bool(Names::TEAM_MODEL_ATTR_APPEARANCE_HIDE_NAMETAG_BG, false);
    team->savedDate = values.Int(Names::TEAM_MODEL_ATTR_SAVED_DATE);
    if (!goalkeeperColors.empty()) {
        goalkeeperColors.resize(3, Color::Clear());
        team->m_GKColor1 = goalkeeperColors[0];
        team->m_GKColor2 = goalkeeperColors[1];
        team->m_GKColor3 = goalkeeperColors[2];
        team->m_GKColorsOverwritten = true;
    }
    team->m_TeamGuid = values.Guid(Names::TEAM_MODEL_GUID).value_or(Guid::New());
    team->m_LastModified = values.Int(Names::TEAM_MODEL_LAST_MODIFIED).value_or(EpochTime::GetEpochTime());
    team->m_TeamStoredName = values.Text(Names::TEAM_MODEL_ATTR_STORED_NAME);
    if (order.isEmpty())
        TeamModelSort::ResetOrder(*team);
    else
        TeamModelSort::SetOrder(*team, order);
    return team;
}
