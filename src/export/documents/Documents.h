#pragma once

#include "export/documents/Sheet.h"

#include <QString>

#include <array>
#include <span>

class BoardView;
class PlayerView;
class TeamModel;
class TeamView;

/// The pages of each kind of document. Board pictures are made when a page is painted, and leave the board on show as
/// it is.
namespace Documents {

/// One board with all its notes. Without any it is a lying A4; otherwise it grows, to an upright one at most, and what
/// does not fit follows on pages of their own.
std::vector<Sheet> RegularPages(const std::shared_ptr<BoardView>& board, const QString& pageNumber);

/// Boards with their notes below each other, as wide as the page where it is read on small screens. The team is named
/// unless it is one of the program's own.
std::vector<Sheet> BoardsPages(const QString& name, const std::vector<std::shared_ptr<BoardView>>& boards,
                               TeamModel& team, bool isForScreens);

/// The field of the board on show with both squads beside it. Where the field stands upright, they have their badges.
Sheet MatchSheet(const BoardView& board, bool isVertical);

/// What is known of each player, by position.
std::vector<Sheet> RecordPages(TeamModel& team);

/// Starters, substitutes and others as match sheets list them: each in display order, those who play or have played
/// first, and no more than a squad for a match has.
std::array<std::vector<std::shared_ptr<PlayerView>>, 3> RosterOf(const TeamView& team);

// ---- What they share
constexpr double GAP = 180; ///< between parts of a page
/// What someone filled in, below its label.
struct Field
{
    QString label;
    QString text;
};
/// A text and below it the four corners, technical, psychological, physical and social, if any has one. Fields that
/// need more room than they have elsewhere come first.
Sheet::Paragraphs Notes(double width, double letterSize, const QString& text, const std::array<QString, 4>& corners,
                        std::span<const Field> fields = {});
/// Whether an entry begins on the next page. One that is longer than any page begins wherever there is some room.
bool BeginsNextPage(double height, double room, double pageHeight);
/// "2/5" at the foot of each page.
void AddPageNumbers(std::vector<Sheet>& pages);

} // namespace Documents
