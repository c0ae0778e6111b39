// Documents of squads: beside the field of a match, or each player with all that is known of him.

#include "board/BoardView.h"
#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "board/TeamModel.h"
#include "board/TeamModelSort.h"
#include "export/BoardExportManager.h"
#include "export/documents/Documents.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "scene2d/tokens/TokenDrawings.h"
#include "shell/localisation/QuendaText.h"

namespace {

constexpr double GAP = 180;

// ---- Match sheets

constexpr int MOST_PLAYERS = 26; ///< as many as a squad for a match has; further starters are listed all the same

using Players = std::vector<std::shared_ptr<PlayerView>>;

/// What happened to a player, from the trailing edge inwards. Gives the room that it takes.
double AddBadges(Sheet& sheet, const QRectF& place, const PlayerBadges& badges)
{
    using BADGE = PlayerBadges::BadgesEnum;
    const std::pair<BADGE, int> shown[] = {{BADGE::GOAL_COUNT, badges.goalCount},
                                           {BADGE::OWN_GOAL_COUNT, badges.ownGoalCount},
                                           {BADGE::YELLOW_CARD_COUNT, badges.yellowCardCount},
                                           {BADGE::RED_CARD_COUNT, std::min(badges.redCardCount, 1)},
                                           {BADGE::IN_FIELD, badges.inField},
                                           {BADGE::OUT_FIELD, badges.outField},
                                           {BADGE::CAPTAIN, badges.isCaptain},
                                           {BADGE::HURT, badges.isHurt}};
    const double size = std::min(place.height() * 0.9, 130.0);
    double used = 0;
    for (const auto& [badge, count] : shown)
        for (int i = 0; i < std::min(count, 2); ++i) {
            used += size;
            sheet.AddPicture({place.right() - used, place.center().y() - size / 2, size, size},
                             PlayerObjectBadges::IconOf(badge));
        }
    return used;
}

void AddRoster(Sheet& sheet, const QRectF& place, const TeamView& team, bool hasBadges)
{
    constexpr double TALLEST_ROW = 190;
    constexpr double BREAK = 0.6; // between groups, in rows
    const std::array<Players, 3> roster = Documents::RosterOf(team);
    double rows = 0;
    for (const Players& players : roster)
        rows += players.empty() ? 0 : double(players.size()) + BREAK;
    const double row = std::min(TALLEST_ROW, place.height() / std::max(rows - BREAK, 1.0));
    const double letters = std::min(Sheet::TEXT, row * 0.72);
    constexpr double NUMBER_WIDTH = 190;
    double y = place.top();
    for (const Players& players : roster) {
        if (players.empty())
            continue;
        if (y > place.top()) {
            sheet.AddHairline({place.left(), y + row * BREAK / 2}, {place.right(), y + row * BREAK / 2});
            y += row * BREAK;
        }
        for (const auto& view : players) {
            const PlayerModel& player = *view->Player();
            QRectF line(place.left(), y, place.width(), row);
            sheet.AddLine({line.topLeft(), QSizeF(NUMBER_WIDTH, row)}, player.m_Number,
                          {letters, true, Sheet::INK, Qt::AlignLeft});
            line.setLeft(line.left() + NUMBER_WIDTH);
            if (hasBadges)
                line.setRight(line.right() - AddBadges(sheet, line, view->badges));
            sheet.AddLine(line, player.m_Name(), {letters});
            y += row;
        }
    }
}

// ---- Player records

constexpr double PHOTO_WIDTH = 480;
constexpr double PHOTO_HEIGHT = 620;

std::array<QString, 4> CornersOf(const PlayerModel& player)
{
    return {player.m_FC1, player.m_FC2, player.m_FC3, player.m_FC4};
}

/// A player beside his photo. His notes may go on for pages.
class Entry
{
public:
    Entry(std::shared_ptr<PlayerModel> player, double width)
        : m_Player(std::move(player)), m_TextWidth(width - PHOTO_WIDTH - GAP),
          m_Name(m_TextWidth - STARTER_WIDTH, Sheet::HEADING),
          m_Notes(Documents::Notes(m_TextWidth, Sheet::TEXT, m_Player->m_Notes, CornersOf(*m_Player)))
    {
        const QString number = m_Player->m_Number.isEmpty() ? QString() : m_Player->m_Number + QStringLiteral("  ");
        m_Name.Add(number + m_Player->m_Name(), {Sheet::HEADING, true});
        m_Head = m_Name.Height() + GAP / 2 + FIGURES_HEIGHT + (m_Notes.Height() > 0 ? GAP : 0);
    }

    double Height() const { return std::max(PHOTO_HEIGHT, m_Head + m_Notes.Height()); }
    bool IsBegun() const { return m_IsBegun; }
    bool IsWhole() const { return m_IsBegun && m_Shown >= m_Notes.Height(); }

    double AddTo(Sheet& sheet, QPointF corner, double room)
    {
        const QPointF text = corner + QPointF(PHOTO_WIDTH + GAP, 0);
        const bool isNew = !std::exchange(m_IsBegun, true);
        if (isNew)
            AddHead(sheet, corner, text);
        const double height = isNew ? m_Head : 0;
        const double end = m_Notes.Height() > 0 ? m_Notes.EndOfLines(m_Shown, room - height) : 0;
        sheet.AddText(text + QPointF(0, height), m_Notes, m_Shown, end);
        return std::max(height + end - std::exchange(m_Shown, end), isNew ? PHOTO_HEIGHT : 0);
    }

private:
    static constexpr double STARTER_WIDTH = 900;
    static constexpr double FIGURES_HEIGHT = 240;

    void AddHead(Sheet& sheet, QPointF corner, QPointF text) const
    {
        m_Player->LoadPhoto();
        const std::shared_ptr<Picture>& photo = m_Player->m_Photo;
        sheet.AddPicture({corner, QSizeF(PHOTO_WIDTH, PHOTO_HEIGHT)},
                         (photo ? *photo : *TokenDrawings::PhotoPlaceHolder()).ToImage());
        sheet.AddText(text, m_Name);
        if (m_Player->m_Lineup == PlayerModel::LineupEnum::STARTER)
            sheet.AddLine({text.x() + m_TextWidth - STARTER_WIDTH, text.y(), STARTER_WIDTH, 200},
                          QuendaText::STARTER_LABEL(), {Sheet::TEXT, true, Sheet::PALE_INK, Qt::AlignRight});
        const std::pair<QString, QString> figures[] = {{QuendaText::AGE_LABEL(), m_Player->m_Age},
                                                       {QuendaText::HEIGHT_LABEL(), m_Player->m_Height},
                                                       {QuendaText::WEIGHT_LABEL(), m_Player->m_Weight}};
        QRectF place(text.x(), text.y() + m_Name.Height() + GAP / 2, m_TextWidth / 3 - 60, FIGURES_HEIGHT / 2);
        for (const auto& [label, figure] : figures) {
            sheet.AddLine(place, label, {Sheet::LABEL, false, Sheet::PALE_INK});
            sheet.AddLine(place.translated(0, place.height()), figure.isEmpty() ? QStringLiteral("–") : figure);
            place.translate(m_TextWidth / 3, 0);
        }
    }

    std::shared_ptr<PlayerModel> m_Player;
    double m_TextWidth;
    Sheet::Paragraphs m_Name;
    Sheet::Paragraphs m_Notes;
    double m_Head;
    double m_Shown = 0; ///< of the notes
    bool m_IsBegun = false;
};

} // namespace

std::array<Players, 3> Documents::RosterOf(const TeamView& team)
{
    using Lineup = PlayerModel::LineupEnum;
    std::array<Players, 3> roster;
    Players ranks[5]; // of those who did not start, two by two: on the field, changed, on the bench
    for (const auto& player : team.m_TeamModel->GetSortedPlayerModelList()) {
        const auto view = player ? team.GetPlayerViewFromPlayerModel(player.get()) : nullptr;
        if (!view)
            continue;
        if (player->m_Lineup == Lineup::STARTER) {
            roster[0].push_back(view);
            continue;
        }
        const bool isSubstitute = player->m_Lineup == Lineup::SUBS;
        const int rank = view->m_InField ? 0 : view->badges.inField || view->badges.outField ? 1 : 2;
        if (isSubstitute || rank < 2)
            ranks[2 * rank + int(!isSubstitute)].push_back(view);
    }
    size_t count = roster[0].size();
    for (const Players& players : ranks)
        for (const auto& view : players)
            if (count < MOST_PLAYERS) {
                roster[view->Player()->m_Lineup == Lineup::SUBS ? 1 : 2].push_back(view);
                ++count;
            }
    return roster;
}

Sheet Documents::MatchSheet(const BoardView& board, bool isVertical)
{
    constexpr double LOGO = 420;
    Sheet sheet({Sheet::LYING.height() * 4 / 3, Sheet::LYING.height()});
    const double width = sheet.Size().width() - 2 * Sheet::MARGIN;
    const double bottom = sheet.Size().height() - Sheet::MARGIN;
    const double title = sheet.AddText({Sheet::MARGIN, Sheet::MARGIN, width, 0}, board.m_BoardName,
                                       {Sheet::TITLE, true, Sheet::INK, Qt::AlignHCenter});
    const double top = Sheet::MARGIN + title + GAP;
    const double column = width * (isVertical ? 0.26 : 0.21);
    const QRectF middle(Sheet::MARGIN + column + GAP, top, width - 2 * (column + GAP), bottom - top);
    // Cameras that show the field upright already need no turning.
    const bool isTurned = isVertical && board.m_Camera.GetRotationAngle() == 0;
    sheet.AddPicture(middle, [isTurned](QSize pixels) {
        const double ratio = BoardExportManager::GetExportImageAspectRatio({.isVertical = isTurned}).value_or(1);
        const int height = std::min(pixels.height(), int(pixels.width() / ratio));
        return BoardExportManager::GenerateBoardImage({.isVertical = isTurned, .height = height})->ToImage();
    });
    for (const bool isHome : {true, false}) {
        const TeamView& team = isHome ? board.m_TeamView1 : board.m_TeamView2;
        QRectF place(isHome ? Sheet::MARGIN : Sheet::MARGIN + width - column, top, column, bottom - top);
        const QImage logo = LogoOf(*team.m_TeamModel);
        if (!logo.isNull())
            sheet.AddPicture({place.left(), top, isVertical ? LOGO : column, LOGO}, logo);
        if (isVertical) {
            const double indent = logo.isNull() ? 0 : LOGO + GAP / 2;
            sheet.AddLine({place.left() + indent, top, column - indent, LOGO}, team.m_TeamModel->m_TeamName,
                          {Sheet::HEADING, true});
        }
        if (isVertical || !logo.isNull())
            place.setTop(top + LOGO + GAP);
        AddRoster(sheet, place, team, isVertical);
    }
    return sheet;
}

std::vector<Sheet> Documents::RecordPages(const TeamModel& team)
{
    constexpr double LOGO = 420;
    constexpr double POSITION_HEIGHT = 200;
    const QSizeF paper(Sheet::UPRIGHT.width(), Sheet::UPRIGHT.width() * 4 / 3);
    const double width = paper.width() - 2 * Sheet::MARGIN;
    const double bottom = paper.height() - Sheet::MARGIN;
    std::vector<Sheet> pages{Sheet(paper)};
    double y = Sheet::MARGIN;

    const QImage logo = LogoOf(const_cast<TeamModel&>(team));
    const double indent = logo.isNull() ? 0 : LOGO + GAP;
    if (!logo.isNull())
        pages.back().AddPicture({Sheet::MARGIN, y, LOGO, LOGO}, logo);
    y += std::max(
        pages.back().AddText({Sheet::MARGIN + indent, y, width - indent, 0}, team.m_TeamName, {Sheet::TITLE, true}),
        logo.isNull() ? 0 : LOGO);

    // Those without a position come first there, and need no heading.
    const QStringList positions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    int position = -1;
    bool isFirst = false; // on its page
    for (const int index : TeamModelSort::GenerateOrder(team.m_PlayerModelList, team.m_TeamSorting)) {
        const std::shared_ptr<PlayerModel>& player = team.m_PlayerModelList[size_t(index)];
        const bool hasHeading = std::exchange(position, player->m_Position) != player->m_Position && position >= 0 &&
                                position < positions.size();
        for (Entry entry(player, width); !entry.IsWhole(); isFirst = false) {
            const double heading = hasHeading ? POSITION_HEIGHT + GAP : 0;
            if (!isFirst && y + GAP + heading + entry.Height() > bottom) {
                pages.emplace_back(paper);
                y = Sheet::MARGIN;
            } else if (!isFirst) {
                y += GAP;
            }
            if (hasHeading && !entry.IsBegun()) {
                pages.back().AddLine({Sheet::MARGIN, y, width, POSITION_HEIGHT}, positions[position],
                                     {Sheet::HEADING, false, Sheet::PALE_INK});
                pages.back().AddHairline({Sheet::MARGIN, y + POSITION_HEIGHT + GAP / 3},
                                         {Sheet::MARGIN + width, y + POSITION_HEIGHT + GAP / 3});
                y += heading;
            }
            y += entry.AddTo(pages.back(), {Sheet::MARGIN, y}, bottom - y);
        }
    }
    AddPageNumbers(pages);
    return pages;
}
