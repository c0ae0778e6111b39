/*
 * Builds a sample team for the current sport. Small tables choose its name, colours, jersey, token
 * appearance and positions; GenerateDummyTeam puts them together, adds numbered players and, for
 * some sports, a coach, and sorts the result. The tables depend on the sport, and for soccer also
 * on the language, so both must be set before the call.
 */
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Texture.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

// The two teams that a new project starts with, for each sport.
namespace {

using APPEARANCE = TeamModel::APPEARANCE;
using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using SPORTID = Sports::SPORTID;

struct Colors
{
    Color first;
    Color second;
    Color third;
};

// An empty logo means that the team gets none.
struct Team
{
    QString name;
    Colors colors;
    JERSEY_STYLE jersey;
    QString logo;
};

constexpr Colors SKY{Color::FromBytes(85, 160, 213), Color::White(), Color::FromBytes(32, 49, 95)};
constexpr Colors EMBER{Color::FromBytes(208, 23, 2), Color::FromBytes(254, 224, 154), Color::FromBytes(19, 4, 1)};
constexpr Colors SEA{Color::FromBytes(1, 78, 148), Color::White(), Color::FromBytes(1, 138, 94)};
constexpr Colors CLOUD{Color::White(), Color::FromBytes(1, 38, 214), Color::FromBytes(80, 157, 235)};
constexpr Colors ICE{Color::FromBytes(150, 202, 249), Color::FromBytes(1, 70, 112), Color::FromBytes(255, 235, 149)};
constexpr Colors BEACH{Color::FromBytes(150, 202, 249), Color::FromBytes(1, 70, 112), Color::White()};

Team TeamOf(SPORTID sport, bool first)
{
    // The first team has one name in all sports; only the second one's depends on the sport.
    const QString name = first                          ? QStringLiteral("Veldrin United")
                         : sport == SPORTID::BASKETBALL ? QStringLiteral("Jaguar")
                                                        : QStringLiteral("Derevo Z.A.");
    const QString logo =
        first ? QStringLiteral("UI/Textures/veldrin_team_logo") : QStringLiteral("UI/Textures/jaguar_team_logo");
    switch (sport) {
    case SPORTID::HANDBALL:
    case SPORTID::RUGBY:
        // The empty braces leave the logo out, although one was chosen above.
        return first ? Team{name, SEA, JERSEY_STYLE::PLAIN, {}} : Team{name, CLOUD, JERSEY_STYLE::VSTRIPED, {}};
    case SPORTID::ICE_HOCKEY:
    case SPORTID::INLINE_HOCKEY:
        return first ? Team{name, SKY, JERSEY_STYLE::VSTRIPED, logo} : Team{name, ICE, JERSEY_STYLE::DSTRIPED, logo};
    case SPORTID::VOLLEY:
        return first ? Team{name, SKY, JERSEY_STYLE::VSTRIPED, logo} : Team{name, BEACH, JERSEY_STYLE::DSTRIPED, logo};
    default:
        return first ? Team{name, SKY, JERSEY_STYLE::VSTRIPED, logo} : Team{name, EMBER, JERSEY_STYLE::AJAX, logo};
    }
}

// What the tokens show at first: the number alone for soccer and futsal, the position for
// basketball, name and number for the rest.
APPEARANCE AppearanceOf(SPORTID sport)
{
    switch (sport) {
    case SPORTID::SOCCER:
    case SPORTID::SOCIETY_SOCCER:
    case SPORTID::FUTSAL:
        return APPEARANCE::Number;
    case SPORTID::BASKETBALL:
        return APPEARANCE::Position;
    default:
        return APPEARANCE::Name_Number;
    }
}

/// Positions of the players in turn. Where substitutes take positions too, the list begins anew after the players who
/// start on the field.
std::vector<int> PositionsOf(SPORTID sport)
{
    switch (sport) {
    case SPORTID::HANDBALL:
        // One entry for each player who starts. The caller wraps around, so number 8 gets position
        // 0 again, a second goalkeeper.
        return {0, 1, 1, 2, 2, 3, 4};
    case SPORTID::BASKETBALL:
        return {0, 1, 2, 3, 4};
    case SPORTID::FUTSAL:
        return {0, 1, 2, 2, 3};
    case SPORTID::ICE_HOCKEY:
    case SPORTID::INLINE_HOCKEY:
        return {0, 1, 1, 2, 2, 2};
    case SPORTID::RUGBY:
        // Fifteen entries with a position, then eight of -1: numbers 16 to 23 have none.
        return {0, 1, 2, 3, 3, 4, 4, 5, 6, 7, 8, 9, 10, 11, 12, -1, -1, -1, -1, -1, -1, -1, -1};
    case SPORTID::VOLLEY:
        return {0, 1, 2, 3, 1, 4};
    default:
        // Brazil and Portugal count their backs from the outside in.
        if (QuendaManager::GetCurrentLanguage().contains("Portugu"))
            return {0, 2, 1, 1, 3, 2, 4, 3, 5, 4, 5, 0, 2, 2, 1, 1, 3, 3};
        // Eleven entries for the start and seven for substitutes, who begin anew with a
        // goalkeeper: number 12 has index 11 and so position 0. Both lists have 18 entries and
        // differ only in who wears which number among the first eleven.
        return {0, 2, 2, 1, 1, 3, 4, 3, 5, 4, 5, 0, 2, 2, 1, 1, 3, 3};
    }
}

} // namespace

std::shared_ptr<TeamModel> TeamModel::GenerateDummyTeam(bool firstTeam)
{
    const SPORTID sport = Sports::m_CurrentSport;
    const bool soccer = sport == SPORTID::SOCCER || sport == SPORTID::SOCIETY_SOCCER;
    const Team sample = TeamOf(sport, firstTeam);
    const auto& [color1, color2, color3] = sample.colors;

    auto team = std::make_shared<TeamModel>();
    team->Initialize(sample.name, color1, color2, color3, sample.jersey, AppearanceOf(sport));
    // The logo is optional: if the picture does not load, the team goes without it.
    if (!sample.logo.isEmpty())
        if (const auto logo = PictureTexture::Load(sample.logo, 320))
            team->SetLogo(logo->Source());
    // Only these sports get 3D settings here, with the same colours and jersey as the flat tokens.
    if (soccer || sport == SPORTID::FUTSAL)
        team->Initialize3dSettings(color1, color2, color3, sample.jersey, true, true, PLAYER_3D_MODEL::ADULT_MALE);

    const auto add = [&team](const QString& number, const QString& name, int position, PlayerModel::LineupEnum lineup) {
        auto player = std::make_shared<PlayerModel>();
        // Must come before position and lineup are set, since it resets the whole record. The
        // player keeps only a weak reference to the team, so the two do not keep each other alive.
        player->Initialize(number, name, team);
        player->m_Position = position;
        player->m_Lineup = lineup;
        team->AddPlayerModel(std::move(player));
    };
    const std::vector<int> positions = PositionsOf(sport);
    // The size table is indexed by the sport's number, so a new sport needs an entry there.
    for (int i = 0; i < DUMMY_PLAYER_LIST_SIZE[static_cast<int>(sport)]; ++i) {
        const QString number = QString::number(i + 1);
        // Numbers start at 1 and i at 0: with eleven on the field, i from 0 to 10 makes numbers 1
        // to 11 starters, and number 12 is the first substitute.
        add(number, QuendaText::PLAYER_LABEL() + ' ' + number, positions[i % positions.size()],
            i < Sports::PlayersOnField() ? PlayerModel::LineupEnum::STARTER : PlayerModel::LineupEnum::SUBS);
    }
    if (soccer || sport == SPORTID::BASKETBALL || sport == SPORTID::FUTSAL) {
        const int coach = SportsPositions::COACH_POSITION_FOR_SPORT(sport);
        // The coach is a player record too: the default abbreviation stands in for the number, and
        // he counts as a substitute because the places on the field are taken.
        add(PlayerModel::GetOriginalPositionAbbreviation(coach), QuendaText::SportsPositions::POSITIONS_COACH(), coach,
            PlayerModel::LineupEnum::SUBS);
    }
    // Comes last, so that the order takes in the coach and all the players.
    TeamModelSort::ResetOrder(*team);
    return team;
}
