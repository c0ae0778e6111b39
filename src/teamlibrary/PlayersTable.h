#pragma once

#include "teamlibrary/PositionNames.h"

#include <algorithm>
#include <array>

/// A team's players in a table, as the program writes them or someone else: in any order, language and program. Finds
/// the rows of players, and where they hold what.
class PlayersTable
{
public:
    using Row = QStringList;
    enum Column
    {
        NAME,
        NUMBER,
        POSITION,
        STARTER,
        AGE,
        WEIGHT,
        HEIGHT,
        NOTES,
        FC1,
        FC2,
        FC3,
        FC4,
        INTERNAL_ID,
        COLUMNS,
        // ---- Tables of others may have the name in two
        FIRST_NAME = COLUMNS,
        FAMILY_NAME,
        ALL_COLUMNS
    };
    /// Begins rows that are no players, such as the first. Whoever is called so stands behind a blank.
    static constexpr QLatin1String REMARK{"**"};
    static QStringList Labels(); ///< as the program heads the columns

    /// False when it holds no more than words, or a quote too many: the log says where.
    bool Read(const QString& text);

    const std::vector<Row>& Players() const { return m_Rows; }
    bool Has(Column column) const { return m_Places[column] >= 0; }
    QString Cell(const Row& player, Column column) const { return player.value(m_Places[column]); }
    /// What passes for numbers has a heading that says something else, maybe "Goals".
    bool MayCountElse() const { return m_MayCountElse; }

private:
    using Places = std::array<int, ALL_COLUMNS>; ///< of the columns in each row; -1: there is none
    static constexpr Places NOWHERE = [] {
        Places places{};
        places.fill(-1);
        return places;
    }();
    /// As headings are compared, whatever marks and points they carry.
    static QString Plain(QString heading);
    static std::vector<QStringList> PlainLabels();
    /// -1 for other words. Longer ones may be cut short, as "Pos." is.
    int ColumnOf(const QString& heading) const;
    /// "Trikotnummer", "Número do jogador" or nothing, unlike "Goals" and "Number of goals".
    bool MayBeForShirts(const QString& heading) const;
    Places PlacesIn(const Row& headings) const;
    /// Whatever columns people have removed.
    static bool IsHeadingOfOurs(const Row& row, const Places& told);
    bool IsAnyTold() const { return m_Places != NOWHERE; }
    bool IsFree(int place) const { return std::ranges::find(m_Places, place) == m_Places.end(); }

    /// Spreadsheets leave out quotes that mean nothing to them. So "fast; brave" becomes two cells the next time, or
    /// "Klein, Eva" where a row stands in one, and the player's id stands too far right. What was split off begins with
    /// a blank, or is part of a name or of notes.
    void JoinSplitTexts(Row& row) const;
    /// Above the players and below them, people write what the table is about, and when it was made. Someone without a
    /// number stands there, too: he has a name, right beside the others or below them.
    void DropNotes(const std::vector<size_t>& gaps);
    /// "Substitutes" stands over those, where the others have a number.
    void DropTitlesAmongNumbers();
    /// Where most have a number for their shirt, whatever is written for the others; -1: nowhere. Further right,
    /// numbers count something else.
    int Numbers(int last) const;
    /// A word stands over nothing but numbers of whatever kind.
    bool IsOverNumbers(size_t row, int place) const;
    /// A row names the columns, or what they count.
    bool IsHeading(size_t place) const;
    /// It is the first row, but for titles.
    void FindHeading();
    /// What no heading tells stands in the order in which the program writes it, but for the numbers.
    void FindTheRest();
    /// Where each has words of his own, unlike his team. Addresses and membership numbers may come first, too. -1:
    /// nowhere.
    int Names(qsizetype width) const;
    /// "1, GK, Ann"
    void FindPositionsBeforeNames(qsizetype width);
    /// Without headings, they are the words beside the first free ones, unless these tell positions, or other things
    /// that several players have in common.
    void FindFamilyNames();
    void JoinNames();
    /// Long or short, and for most players: clubs have words of their own, too.
    bool HoldsPositions(int place) const;

    const PositionNames m_Positions = PositionNames::Long();
    const PositionNames m_AnyPositions = PositionNames::LongAndShort();
    /// By column, in all languages. After the last comes another word for the first.
    const std::vector<QStringList> m_Labels = PlainLabels();
    Places m_Places = NOWHERE;
    Row m_Heading; ///< that told them
    bool m_MayCountElse = false;
    QChar m_SplitAt;
    std::vector<Row> m_Rows;
};
