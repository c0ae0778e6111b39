/*
 * Feeds the strip with one team's players as a flat list model. Follow builds fresh tiles from the
 * current board, compares them with the kept ones and reports just the rows that differ, so it can
 * run every frame. The tiles hold copies of what can change, while data asks the player's view
 * again for token and name. What the whole team wears is compared separately, since it affects all
 * rows at once.
 */
#include "teams/TeamRoster.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/TextDrawing.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "shell/UserSettings.h"

namespace {

using APPEARANCE = TeamModel::APPEARANCE;
using GROUP = TeamModel::APPEARANCE_GROUP;
using BADGE = PlayerBadges::BadgesEnum;

/// Tiles tell number and name of every player, whatever his team has on the field; photos have no room for a number.
APPEARANCE WithNumberAlone(APPEARANCE appearance)
{
    switch (TeamModel::GroupOf(appearance)) {
    case GROUP::TRIANGLE:
        return APPEARANCE::Triangle_Number;
    case GROUP::SHIRT:
        return APPEARANCE::Shirt_Number;
    case GROUP::CUSTOM:
        return APPEARANCE::Custom_Number;
    case GROUP::PICTURE:
        return APPEARANCE::Photo_None;
    case GROUP::ROUND_PICTURE:
        return APPEARANCE::Round_Picture_None;
    default:
        return APPEARANCE::Number;
    }
}

/// As much of the name as a tile has room for.
QString NameOn(const PlayerModel& player)
{
    constexpr int FONT_SIZE = 12;
    constexpr float ROOM = 66;
    // Tries the full name, then the short one, and takes the first that is at most 66 wide. The
    // shortest is the last resort and is not measured.
    for (const QString& name : {player.m_Name(), player.GetShortName()})
        if (TextDrawing::Width(name, TextDrawing::Font(FONT_SIZE)) <= ROOM)
            return name;
    return player.GetShortestName();
}

// Keeps the order in which the badges are listed, and leaves no gap for those that are not shown.
QVariantList Shown(std::initializer_list<std::pair<BADGE, bool>> badges)
{
    QVariantList shown;
    for (const auto& [badge, isShown] : badges)
        if (isShown)
            shown.append(static_cast<int>(badge));
    return shown;
}

QVariantList LeftBadgesOf(const PlayerBadges& player)
{
    return Shown({{BADGE::CAPTAIN, player.isCaptain},
                  {BADGE::HURT, player.isHurt},
                  {BADGE::IN_FIELD, player.inField},
                  {BADGE::OUT_FIELD, player.outField}});
}

QVariantList RightBadgesOf(const PlayerBadges& player)
{
    return Shown({{BADGE::GOAL_COUNT, player.goalCount > 0},
                  {BADGE::OWN_GOAL_COUNT, player.ownGoalCount > 0},
                  {BADGE::YELLOW_CARD_COUNT, player.yellowCardCount > 0},
                  {BADGE::RED_CARD_COUNT, player.redCardCount > 0}});
}

} // namespace

// Copies the values instead of relying on the view: a later change in the model would otherwise
// show up on both sides of the comparison in Follow and go unnoticed.
TeamRoster::Tile TeamRoster::Tile::Of(const std::shared_ptr<PlayerView>& view)
{
    const std::shared_ptr<PlayerModel> player = view->Player();
    return {.view = view,
            .name = player->m_Name(),
            .number = player->m_Number,
            .position = player->m_Position,
            .photo = player->m_Photo,
            .bib = view->WornBib(),
            .badges = view->badges,
            .isInField = view->m_InField};
}

void TeamRoster::Follow()
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    if (!board)
        return Clear();
    const TeamView& players = board->TeamViewOf(isHome);
    TeamModel& team = *players.m_TeamModel;
    std::vector<Tile> tiles;
    // The sort list holds indices into the views. Those outside the list of views are skipped, so
    // there may be fewer rows than entries.
    for (const int place : team.m_TeamSort)
        if (place >= 0 && place < static_cast<int>(players.m_PlayerViewList.size()))
            tiles.push_back(Tile::Of(players.m_PlayerViewList[place]));

    const Looks looks{TokenPreview::Of(team, false), TokenPreview::Of(team, true),
                      UserSettings::useDifferentAppearenceForGoalkeeper};
    // After RenewLooks there is nothing stored, which differs from any looks, so the rows are all
    // reported once.
    const bool areDressedAnew = looks != m_Looks;
    m_Looks = looks;

    // Rows come and go at the end, so that the strip stays where it was scrolled to.
    const int before = rowCount();
    const int count = static_cast<int>(tiles.size());
    // The model's begin and end calls have to enclose the change and name the exact rows: from 5
    // to 3 removes rows 3 and 4, from 3 to 5 inserts them.
    if (count < before) {
        beginRemoveRows({}, count, before - 1);
        m_Tiles.resize(count);
        endRemoveRows();
    } else if (count > before) {
        beginInsertRows({}, before, count - 1);
        m_Tiles.insert(m_Tiles.end(), tiles.begin() + before, tiles.end());
        endInsertRows();
    }
    // Rows just inserted are up to date already, so the shared ones suffice. If the second of five
    // players leaves, row 4 is removed above, and rows 1 to 3 take over the players that moved up.
    for (int row = 0; row < std::min(before, count); ++row)
        if (areDressedAnew || tiles[row] != m_Tiles[row]) {
            m_Tiles[row] = std::move(tiles[row]);
            Q_EMIT dataChanged(index(row), index(row));
        }
}

void TeamRoster::Clear()
{
    beginResetModel();
    m_Tiles.clear();
    endResetModel();
}

// Null for a row outside the list, such as -1, so callers need not check it first.
std::shared_ptr<PlayerView> TeamRoster::PlayerAt(int row) const
{
    return row >= 0 && row < rowCount() ? m_Tiles[row].view : nullptr;
}

int TeamRoster::rowCount(const QModelIndex& parent) const
{
    // A row has no children; without this, views that ask for them would be told of the whole list
    // again.
    return parent.isValid() ? 0 : static_cast<int>(m_Tiles.size());
}

QHash<int, QByteArray> TeamRoster::roleNames() const
{
    return {{Token, "token"},
            {Name, "name"},
            {IsInField, "isInField"},
            {LeftBadges, "leftBadges"},
            {RightBadges, "rightBadges"},
            {Goals, "goals"},
            {OwnGoals, "ownGoals"}};
}

QVariant TeamRoster::data(const QModelIndex& index, int role) const
{
    // Unchecked: the index has to belong to a present row.
    const Tile& tile = m_Tiles[index.row()];
    switch (role) {
    case Token: {
        TokenPreview token = TokenPreview::Of(*tile.view);
        // Changes the copy for the tile; the team keeps its appearance on the field.
        token.appearance = WithNumberAlone(token.appearance);
        return QVariant::fromValue(token);
    }
    case Name:
        return NameOn(*tile.view->Player());
    case IsInField:
        return tile.isInField;
    case LeftBadges:
        return LeftBadgesOf(tile.badges);
    case RightBadges:
        return RightBadgesOf(tile.badges);
    case Goals:
        return tile.badges.goalCount;
    case OwnGoals:
        return tile.badges.ownGoalCount;
    default:
        return {};
    }
}

// Takes the plain numbers that the two badge roles hand out.
QImage TeamRoster::IconOf(int badge)
{
    return PlayerObjectBadges::IconOf(static_cast<BADGE>(badge));
}
