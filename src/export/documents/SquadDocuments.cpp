// Documents of squads: beside the field of a match, or each player with all that is known of him.

#include "board/BoardView.h"
#include "board/PlayerKind.h"
#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "board/TeamModel.h"
#include "board/TeamModelSort.h"
#include "export/BoardExportManager.h"
#include "export/documents/Documents.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "scene2d/tokens/TokenDrawings.h"
#include "shell/QualityDefines.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

namespace {

using Documents::GAP;

// ---- Match sheets

constexpr int MOST_PLAYERS = 26; ///< as many as a squad for a match has; further starters are listed all the same

using Players = std::vector<std::shared_ptr<PlayerView>>;

/// Something that happened to a player. From the third time on, it is shown once, with a number.
struct MatchBadge
{
    QImage icon;
    int times = 1;

    // In widths of an icon: 1 for it alone, 2 with "×3" beside it, 3 with "×12".
    int Places() const { return times > 9 ? 3 : times > 1 ? 2 : 1; }
};

/// In the order in which they are shown.
std::vector<MatchBadge> BadgesOf(const PlayerBadges& badges)
{
    using BADGE = PlayerBadges::BadgesEnum;
    // Cards are capped at two and one, so they never reach the form with a number.
    const std::pair<BADGE, int> shown[] = {{BADGE::GOAL_COUNT, badges.goalCount},
                                           {BADGE::OWN_GOAL_COUNT, badges.ownGoalCount},
                                           {BADGE::YELLOW_CARD_COUNT, std::min(badges.yellowCardCount, 2)},
                                           {BADGE::RED_CARD_COUNT, std::min(badges.redCardCount, 1)},
                                           {BADGE::IN_FIELD, badges.inField},
                                           {BADGE::OUT_FIELD, badges.outField},
                                           {BADGE::CAPTAIN, badges.isCaptain},
                                           {BADGE::HURT, badges.isHurt}};
    std::vector<MatchBadge> all;
    // Two goals give two icons, three give one with a number, and none gives none.
    for (const auto& [badge, count] : shown)
        if (count > 2)
            all.push_back({PlayerObjectBadges::IconOf(badge), count});
        else
            all.insert(all.end(), size_t(count), {PlayerObjectBadges::IconOf(badge)});
    return all;
}

/// A squad's list, set as large as there is room for it. Names wrap, and those with badges leave them their place.
class RosterList
{
public:
    // Lays out the list at 100, then 95, 90.25 and so on, until it is no higher than the room or
    // the letters are down to 30. The rows are made anew each time, as smaller letters wrap in
    // other places.
    RosterList(const TeamView& team, double width, double height, bool hasBadges) : m_Width(width)
    {
        constexpr double SMALLEST = 30;
        const std::array<Players, 3> roster = Documents::RosterOf(team);
        do
            Set(roster, hasBadges);
        while (m_Height > height && (m_Letters *= 0.95) > SMALLEST);
        // What is left over goes between the rows: 400 for 20 rows adds 20 to each gap, and 60 is
        // the most with letters of 100. If the list is still too high, the share is negative and
        // clamped to zero; an empty team divides by one.
        const double share = (height - m_Height) / double(std::max<size_t>(m_Rows.size(), 1));
        m_Gap += std::clamp(share, 0.0, 0.6 * m_Letters);
    }

    // Advances by the same heights that Set() adds up, apart from the gaps widened since. If one
    // of the two changes, the other must too, or the list no longer fits as measured.
    void AddTo(Sheet& sheet, QPointF corner) const
    {
        Sheet::Paragraphs digits(NumberWidth(), m_Letters); // lower than names in some scripts
        digits.Add(QStringLiteral("0"), {m_Letters});
        const double line = digits.Height();
        const double badgeSize = LINE * m_Letters;
        double y = corner.y();
        for (const Row& row : m_Rows) {
            if (row.beginsGroup) {
                y += m_Letters;
                // With letters of 100 and a gap of 20, 120 are free between the groups; the line
                // lies 60 above the new one, in the middle.
                sheet.AddHairline({corner.x(), y - m_Letters / 2 - m_Gap / 2},
                                  {corner.x() + m_Width, y - m_Letters / 2 - m_Gap / 2});
            }
            // Puts the number on the baseline of the name's first line: if that is at 110 and the
            // digits' at 95, it begins 15 lower than the name.
            const double top = y + row.name.Baseline() - digits.Baseline();
            sheet.AddLine({corner.x(), top, NumberWidth() * 0.85, line}, row.number, {m_Letters, true});
            sheet.AddText({corner.x() + NumberWidth(), y}, row.name);
            double x = corner.x() + m_Width;
            // From the outer edge inwards, so the first badge of BadgesOf() stands outermost.
            for (const MatchBadge& badge : row.badges) {
                x -= badge.Places() * badgeSize;
                sheet.AddPicture({x, top + (line - badgeSize) / 2, badgeSize * 0.95, badgeSize * 0.95}, badge.icon);
                if (badge.times > 1)
                    sheet.AddLine({x + badgeSize, top, (badge.Places() - 1.05) * badgeSize, line},
                                  QStringLiteral("×%1").arg(badge.times), {m_Letters, true});
            }
            y += row.name.Height() + m_Gap;
        }
    }

private:
    static constexpr double LINE = 1.2; ///< of the letters' size

    struct Row
    {
        QString number;
        Sheet::Paragraphs name;
        std::vector<MatchBadge> badges;
        bool beginsGroup;
    };

    double NumberWidth() const { return 1.9 * m_Letters; }

    void Set(const std::array<Players, 3>& roster, bool hasBadges)
    {
        m_Rows.clear();
        m_Gap = 0.2 * m_Letters;
        m_Height = 0;
        for (const Players& players : roster)
            for (const auto& view : players) {
                // The first row of the list has no line above it, even if there are no starters
                // and it opens a later group.
                const bool beginsGroup = view == players.front() && !m_Rows.empty();
                auto badges = hasBadges ? BadgesOf(view->badges) : std::vector<MatchBadge>();
                // A number, a single badge and one with "×3" take 190 + 3 × 120 = 550 at letters
                // of 100. The name gets the rest, but at least a quarter of the width.
                double used = NumberWidth();
                for (const MatchBadge& badge : badges)
                    used += badge.Places() * LINE * m_Letters;
                Sheet::Paragraphs name(std::max(m_Width - used, m_Width / 4), m_Letters);
                name.Add(view->Player()->m_Name().isEmpty() ? QStringLiteral(" ") : view->Player()->m_Name(),
                         {m_Letters});
                m_Height += name.Height() + m_Gap + (beginsGroup ? m_Letters : 0);
                m_Rows.push_back({view->Player()->m_Number, std::move(name), std::move(badges), beginsGroup});
            }
    }

    std::vector<Row> m_Rows;
    double m_Width;
    double m_Letters = Sheet::TEXT;
    double m_Gap = 0; ///< between rows
    double m_Height = 0;
};

// ---- Player records

constexpr double PHOTO_WIDTH = 480;
constexpr double PHOTO_HEIGHT = 620;

std::array<QString, 4> CornersOf(const PlayerModel& player)
{
    return {player.m_FC1, player.m_FC2, player.m_FC3, player.m_FC4};
}

/// A player beside his photo. His notes may go on for pages.
class PlayerRecord
{
public:
    // Lays out name and notes at once, so that Height() is known before anything is drawn; the
    // photo is loaded only by AddHead().
    PlayerRecord(std::shared_ptr<PlayerModel> player, double width)
        : m_Player(std::move(player)), m_TextWidth(width - PHOTO_WIDTH - GAP),
          m_Name(m_TextWidth - STARTER_WIDTH, Sheet::HEADING),
          m_Notes(Documents::Notes(m_TextWidth, Sheet::TEXT, m_Player->m_Notes, CornersOf(*m_Player)))
    {
        const QString number = m_Player->m_Number.isEmpty() ? QString() : m_Player->m_Number + QStringLiteral("  ");
        const QChar direction(QuendaManager::IsArabic() ? 0x200f : 0x200e); // the number first, whatever the letters
        m_Name.Add(direction + number + m_Player->m_Name(), {Sheet::HEADING, true});
        m_Head = m_Name.Height() + GAP / 2 + FIGURES_HEIGHT + (m_Notes.Height() > 0 ? GAP : 0);
    }

    // Of the whole record, however much of it is drawn already.
    double Height() const { return std::max(PHOTO_HEIGHT, m_Head + m_Notes.Height()); }
    bool IsBegun() const { return m_IsBegun; }
    // A record without notes has shown them all from the start, so it also has to be begun, or the
    // loop in RecordPages() would never draw it.
    bool IsWhole() const { return m_IsBegun && m_Shown >= m_Notes.Height(); }

    // Draws what fits into the room and gives the height it took; to be called until IsWhole().
    // With a head of 500, notes of 1000 and a room of 900, 400 are left for notes; if the last
    // line in there ends at 360, the result is 860. The next call has no head, goes on at 360 and,
    // with room enough, gives 640.
    double AddTo(Sheet& sheet, QPointF corner, double room)
    {
        const QPointF text = corner + QPointF(PHOTO_WIDTH + GAP, 0);
        const bool isNew = !std::exchange(m_IsBegun, true);
        if (isNew)
            AddHead(sheet, corner, text);
        const double height = isNew ? m_Head : 0;
        const double end = m_Notes.Height() > 0 ? m_Notes.EndOfLines(m_Shown, room - height) : 0;
        sheet.AddText(text + QPointF(0, height), m_Notes, m_Shown, end);
        // m_Shown moves on only now, after its old value was used above. The photo sets the least
        // height on the page that has it.
        return std::max(height + end - std::exchange(m_Shown, end), isNew ? PHOTO_HEIGHT : 0);
    }

private:
    // Kept free beside the name, also where no label is drawn.
    static constexpr double STARTER_WIDTH = 900;
    static constexpr double FIGURES_HEIGHT = 240;

    void AddHead(Sheet& sheet, QPointF corner, QPointF text) const
    {
        // Before m_Photo is read, which may still be null afterwards: then the placeholder is
        // drawn.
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
        // Three columns of a third of the text's width, each 60 narrower so that they stay apart;
        // the label takes the upper half of the height and the figure the lower.
        QRectF place(text.x(), text.y() + m_Name.Height() + GAP / 2, m_TextWidth / 3 - 60, FIGURES_HEIGHT / 2);
        for (const auto& [label, figure] : figures) {
            sheet.AddLine(place, label, {Sheet::LABEL, false, Sheet::PALE_INK});
            sheet.AddLine(place.translated(0, place.height()), figure.isEmpty() ? QStringLiteral("–") : figure);
            place.translate(m_TextWidth / 3, 0);
        }
    }

    // The order of these members matters: the constructor moves its argument into m_Player, and
    // the paragraphs then read both that and m_TextWidth.
    std::shared_ptr<PlayerModel> m_Player;
    double m_TextWidth;
    Sheet::Paragraphs m_Name;
    Sheet::Paragraphs m_Notes;
    double m_Head;
    double m_Shown = 0; ///< of the notes
    bool m_IsBegun = false;
};

} // namespace

// Gives starters, substitutes and others as three groups. Rank decides who is listed beside the
// starters, so those on the field and those who have played come before the bench when places are
// short; players of equal rank within a group keep the team's sorted order.
std::array<Players, 3> Documents::RosterOf(const TeamView& team)
{
    using Lineup = PlayerModel::LineupEnum;
    std::array<Players, 3> roster;
    Players ranks[5]; // of those who did not start, two by two: on the field, no longer there, on the bench
    for (const auto& player : team.m_TeamModel->GetSortedPlayerModelList()) {
        const auto view = player ? team.GetPlayerViewFromPlayerModel(player.get()) : nullptr;
        if (!view)
            continue;
        if (player->m_Lineup == Lineup::STARTER) {
            roster[0].push_back(view);
            continue;
        }
        const bool isSubstitute = player->m_Lineup == Lineup::SUBS;
        const int rank = view->m_InField ? 0 : HasPlayed(view->badges) ? 1 : 2;
        // The index is 2 × rank, plus 1 for those who are no substitutes. For them rank 2 is left
        // out, so the highest index is 4 and five lists are enough.
        if (isSubstitute || rank < 2)
            ranks[2 * rank + int(!isSubstitute)].push_back(view);
    }
    // All starters are in already. With 11 of them, up to 15 others follow; with 26 or more, none.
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
    Sheet sheet({Sheet::LYING.height() * 4 / 3, Sheet::LYING.height()},
                QualityDefines::GetRegularDocumentSize().width());
    const double width = sheet.Size().width() - 2 * Sheet::MARGIN;
    const double bottom = sheet.Size().height() - Sheet::MARGIN;
    const double title = sheet.AddText({Sheet::MARGIN, Sheet::MARGIN, width, 0}, board.m_BoardName,
                                       {Sheet::TITLE, true, Sheet::INK, Qt::AlignHCenter});
    const double top = Sheet::MARGIN + title + GAP;
    // Beside an upright field the lists also hold badges and get more width: of 6917 units, 1798
    // for each column rather than 1453.
    const double column = width * (isVertical ? 0.26 : 0.21);
    const QRectF middle(Sheet::MARGIN + column + GAP, top, width - 2 * (column + GAP), bottom - top);
    // Cameras that show the field upright already need no turning, and photos would lie on their side.
    const bool isTurned = isVertical && board.m_Camera.GetRotationAngle() == 0 &&
                          board.m_FieldModel.currentTexture != FieldModel::FieldTexture::PHOTO;
    // Runs when the sheet is painted. The board is not handed on, so the image shows what
    // BoardExportManager has at that time.
    sheet.AddPicture(middle, [isTurned](QSize pixels) {
        const double ratio = BoardExportManager::GetExportImageAspectRatio({.isVertical = isTurned}).value_or(1);
        // The height that keeps within both sides: a place of 1200 × 800 and a ratio of 2 give
        // 600.
        const int height = std::min(pixels.height(), int(pixels.width() / ratio));
        return BoardExportManager::GenerateBoardImage({.isVertical = isTurned, .height = height})->ToImage();
    });
    // A field that lies is the same in Arabic: each list stands beside its team's half.
    const bool isHomeFirst = isVertical || !QuendaManager::IsArabic();
    // The sheet mirrors its places in Arabic. For a lying field the home team is put on the right
    // here, which brings it back to the left.
    const auto columnOf = [&](bool isHome) {
        return isHome == isHomeFirst ? Sheet::MARGIN : Sheet::MARGIN + width - column;
    };
    double head = 0; // of the taller column, so that the lists begin side by side
    for (const bool isHome : {true, false}) {
        const TeamView& team = isHome ? board.m_TeamView1 : board.m_TeamView2;
        const double left = columnOf(isHome);
        const QImage logo = team.m_TeamModel->GetTeamLogoSprite().ToImage();
        if (!logo.isNull()) {
            sheet.AddPicture({left, top, isVertical ? LOGO : column, LOGO}, logo);
            head = std::max(head, LOGO);
        }
        if (isVertical || logo.isNull()) { // one of the two says whose list it is
            const double indent = logo.isNull() ? 0 : LOGO + GAP / 2;
            Sheet::Paragraphs name(column - indent, Sheet::HEADING);
            name.Add(team.m_TeamModel->m_TeamName, {Sheet::HEADING, true});
            sheet.AddText({left + indent, top + std::max(0.0, logo.isNull() ? 0 : (LOGO - name.Height()) / 2)}, name);
            head = std::max(head, name.Height());
        }
    }
    const double listTop = top + head + (head > 0 ? GAP : 0);
    // Both lists have the same room, but each finds its own size of letters.
    for (const bool isHome : {true, false})
        RosterList(isHome ? board.m_TeamView1 : board.m_TeamView2, column, bottom - listTop, isVertical)
            .AddTo(sheet, {columnOf(isHome), listTop});
    return sheet;
}

std::vector<Sheet> Documents::RecordPages(TeamModel& team)
{
    constexpr double LOGO = 420;
    constexpr double POSITION_HEIGHT = 200;
    const QSizeF paper(Sheet::UPRIGHT.width(), Sheet::UPRIGHT.width() * 4 / 3);
    const double width = paper.width() - 2 * Sheet::MARGIN;
    const double bottom = paper.height() - Sheet::MARGIN;
    std::vector<Sheet> pages{Sheet(paper)};
    double y = Sheet::MARGIN;

    const QImage logo = team.GetTeamLogoSprite().ToImage();
    const double indent = logo.isNull() ? 0 : LOGO + GAP;
    if (!logo.isNull())
        pages.back().AddPicture({Sheet::MARGIN, y, LOGO, LOGO}, logo);
    y += std::max(
        pages.back().AddText({Sheet::MARGIN + indent, y, width - indent, 0}, team.m_TeamName, {Sheet::TITLE, true}),
        logo.isNull() ? 0 : LOGO);

    // Those without a position need no heading, only a line between them and the others.
    const QStringList positions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    // Players at the top whose position is -1 count as no change, so no line is drawn above them.
    int position = -1;
    for (const int index : TeamModelSort::GenerateOrder(team.m_PlayerModelList, team.m_TeamSorting)) {
        const std::shared_ptr<PlayerModel>& player = team.m_PlayerModelList[size_t(index)];
        // A change from the player before, not a new position as such: if the order does not keep
        // a position together, its heading comes again.
        const bool isOther = std::exchange(position, player->m_Position) != player->m_Position;
        const bool hasHeading = isOther && position >= 0 && position < positions.size();
        // Each round draws the next part of the record, until its notes are all shown.
        for (PlayerRecord entry(player, width); !entry.IsWhole();) {
            const double heading = hasHeading ? POSITION_HEIGHT + GAP : 0;
            const double gap = isOther ? 2 * GAP : GAP;
            // The gap and the heading are taken off the room first, as they would stand above the
            // record here; the last value is the room of an empty page.
            if (BeginsNextPage(entry.Height(), bottom - y - gap - heading, bottom - Sheet::MARGIN)) {
                pages.emplace_back(paper);
                y = Sheet::MARGIN;
            } else {
                if (isOther && !hasHeading)
                    pages.back().AddHairline({Sheet::MARGIN, y + GAP}, {Sheet::MARGIN + width, y + GAP});
                y += gap;
            }
            // Only before the first part, so it stands on the same page as the player's head.
            if (hasHeading && !entry.IsBegun()) {
                pages.back().AddLine({Sheet::MARGIN, y, width, POSITION_HEIGHT}, positions[position],
                                     {Sheet::HEADING, false, Sheet::PALE_INK});
                pages.back().AddHairline({Sheet::MARGIN, y + POSITION_HEIGHT + GAP / 3},
                                         {Sheet::MARGIN + width, y + POSITION_HEIGHT + GAP / 3});
                y += heading;
            }
            // The last page is asked for anew each time, since adding one may move the others in
            // memory.
            y += entry.AddTo(pages.back(), {Sheet::MARGIN, y}, bottom - y);
        }
    }
    AddPageNumbers(pages);
    return pages;
}
