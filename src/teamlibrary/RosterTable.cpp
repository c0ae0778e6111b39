// A team's players as a table, to be worked on in a spreadsheet: in any order, language and program.

#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "board/WhoIsWho.h"
#include "engine/Csv.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QFileInfo>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <set>
#include <span>

namespace {

using LineupEnum = PlayerModel::LineupEnum;
using Row = QStringList;

/// Begins rows that are no players, such as the first. Whoever is called so stands behind a blank.
constexpr QLatin1String REMARK("**");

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

constexpr std::pair<Column, QString PlayerModel::*> TEXTS[] = {
    {NUMBER, &PlayerModel::m_Number}, {AGE, &PlayerModel::m_Age},     {WEIGHT, &PlayerModel::m_Weight},
    {HEIGHT, &PlayerModel::m_Height}, {NOTES, &PlayerModel::m_Notes}, {FC1, &PlayerModel::m_FC1},
    {FC2, &PlayerModel::m_FC2},       {FC3, &PlayerModel::m_FC3},     {FC4, &PlayerModel::m_FC4}};

QStringList Labels()
{
    using Text = QuendaText;
    return {Text::NAME_LABEL(),
            Text::NUM_LABEL(),
            Text::POSITION_LABEL(),
            Text::STARTER_LABEL(),
            Text::AGE_LABEL(),
            Text::WEIGHT_LABEL(),
            Text::HEIGHT_LABEL(),
            Text::NOTES_LABEL(),
            Text::NotesDialog::TECHNICAL(),
            Text::NotesDialog::PSYCHOLOGICAL(),
            Text::NotesDialog::PHYSICAL(),
            Text::NotesDialog::SOCIAL(),
            QStringLiteral("Internal Id (DO NOT EDIT)")};
}

Row RowOf(const PlayerModel& player, const QStringList& positions)
{
    Row row(COLUMNS);
    row[NAME] = player.m_Name().startsWith(REMARK) ? ' ' + player.m_Name() : player.m_Name();
    row[POSITION] = positions.value(player.m_Position);
    row[STARTER] = player.m_Lineup == LineupEnum::STARTER ? '1' : player.m_Lineup == LineupEnum::SUBS ? '2' : '0';
    row[INTERNAL_ID] = Guid::ToText(player.m_InternalPlayerId);
    for (const auto& [column, text] : TEXTS) {
        row[column] = (player.*text).trimmed();
        if (row[column].endsWith(';')) // else spreadsheets that take it for the end of a cell begin one with a quote
            row[column] += ' ';
    }
    return row;
}

// ---- Tables that people made, or changed

bool HasDigit(const QString& cell)
{
    return std::ranges::any_of(cell, [](QChar c) { return c.isDigit(); });
}

bool IsNumber(const QString& cell)
{
    return !cell.isEmpty() && std::ranges::all_of(cell, [](QChar c) { return c.isDigit(); });
}

/// Unlike phone numbers and years. Whoever has no number has a letter or two on his back, if anything.
bool FitsOnShirt(const QString& cell)
{
    const auto digits = std::ranges::count_if(cell, [](QChar c) { return c.isDigit(); });
    return cell.size() <= 2 || (digits > 0 && digits < 4);
}

bool HasLetter(const QString& cell)
{
    return std::ranges::any_of(cell, [](QChar c) { return c.isLetter(); });
}

bool IsWords(const QString& cell)
{
    static const QString MARKS = QStringLiteral(" -.'’`");
    return std::ranges::all_of(cell, [](QChar c) { return c.isLetter() || c.isMark() || MARKS.contains(c); });
}

/// Has all words of the name.
bool Repeats(const QString& text, const QString& name)
{
    const auto wordsOf = [](QString names) { return Text::ToLower(names.remove(',')).simplified().split(' '); };
    return std::ranges::all_of(wordsOf(name),
                               [words = wordsOf(text)](const QString& word) { return words.contains(word); });
}

/// "Ana de Souza", unlike "Thanks to all parents".
bool IsWrittenAsName(const QString& text)
{
    const QStringList words = text.simplified().split(' ');
    return words.size() < 4 && !words.first().at(0).isLower() && !words.last().at(0).isLower();
}

/// "#NAME?", in whatever language: notes that begin with a dash are formulas to some spreadsheets, which lose them.
/// Unlike "#go!".
bool IsFailedFormula(const QString& cell)
{
    return cell.startsWith('#') && (cell.endsWith('?') || cell.endsWith('!')) && !cell.contains(' ') &&
           cell == cell.toUpper();
}

/// Spreadsheets write "07" as "7", and a phone number as "4.91512E+12".
bool IsSameNumber(const QString& cell, const QString& known)
{
    const auto valueOf = [](QString text) {
        bool isNumber = false;
        const double value = text.replace(',', '.').toDouble(&isNumber);
        return isNumber ? std::optional(value) : std::nullopt;
    };
    const std::optional<double> value = valueOf(cell);
    const std::optional<double> before = valueOf(known);
    const double precision = cell.contains('E') ? 0.01 : 0;
    return value && before && std::abs(*value - *before) <= precision * std::abs(*before);
}

/// They take "8/10" for a day, and write "10-Aug", "08. Okt" or "08/out".
bool IsDayMadeOf(const QString& cell, const QString& known)
{
    static const QRegularExpression DAY(QStringLiteral(R"(^(\d{1,2})[-/.] ?\p{L}{3,}\.?$)"));
    static const QRegularExpression PAIR(QStringLiteral(R"(^(\d{1,2})[-/.](\d{1,2})$)"));
    const QRegularExpressionMatch day = DAY.match(cell);
    const QRegularExpressionMatch pair = PAIR.match(known);
    const int number = day.captured(1).toInt();
    return day.hasMatch() && pair.hasMatch() &&
           (number == pair.captured(1).toInt() || number == pair.captured(2).toInt());
}

/// Of someone of whom this is known. An empty cell is no reason to forget it: the table may be older. Nor are letters
/// for which there are question marks, as old encodings lack them, or what spreadsheets make of numbers.
QString Told(const QString& cell, const QString& known)
{
    const auto isKept = [](QChar written, QChar letter) { return written == letter || written == '?'; };
    return cell.isEmpty() || IsFailedFormula(cell) || IsSameNumber(cell, known) || IsDayMadeOf(cell, known) ||
                   std::ranges::equal(cell, known, isKept)
               ? known
               : cell;
}

std::vector<QStringList> PositionsInAllLanguages()
{
    return QuendaManager::InAllLanguages([] { return SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport); });
}

/// Then as short as "GK": the user's own first, as languages share some.
std::vector<QStringList> PositionsAndTheirShortForms()
{
    const auto shortForms = [] {
        QStringList texts;
        for (int i = 0; i < SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport).size(); ++i)
            texts.append(PlayerModel::GetPositionAbbreviation(i));
        return texts;
    };
    std::vector<QStringList> all = PositionsInAllLanguages();
    all.push_back(shortForms());
    const std::vector<QStringList> others = QuendaManager::InAllLanguages(shortForms);
    all.insert(all.end(), others.begin(), others.end());
    return all;
}

/// In any of the languages; -1: none.
int PlaceOf(const QString& name, const std::vector<QStringList>& positions)
{
    const auto isNamed = [&name](const QString& position) { return Text::CompareIgnoringCase(position, name) == 0; };
    for (const QStringList& names : positions)
        if (const auto found = std::ranges::find_if(names, isNamed); !name.isEmpty() && found != names.end())
            return int(found - names.begin());
    return -1;
}

/// Where a row stands in one cell, the quotes around the name that begins it are gone: "Klein, Eva" has become two
/// fields. Other commas too many were typed there, in someone's notes.
QString WithWholeNames(const QString& text)
{
    QStringList rows;
    for (Csv table(text); !table.IsAtEnd();) {
        Row row = table.Read();
        if (!table.Unclosed().isNull() || (rows.isEmpty() && row.size() != COLUMNS)) // someone has put it together
            return text;
        while (row.size() > COLUMNS) {
            const Column place = HasLetter(row[NUMBER]) ? NAME : NOTES;
            row[place] += ',' + row.takeAt(place + 1);
        }
        rows.append(Csv::Write(row));
    }
    return rows.join('\n');
}

/// Spreadsheets that expect semicolons show each row of our tables in one cell, but for semicolons in someone's notes:
/// these begin another, and then all rows get as many. Puts the rows together again.
QString WithoutCellsAroundRows(const QString& text)
{
    constexpr QLatin1Char QUOTE('"');
    static const QRegularExpression CELL(QStringLiteral(R"cell((^|;)"[^"]*+(?:""[^"]*+)*+"(?=;|\r?$))cell"),
                                         QRegularExpression::MultilineOption);
    if (QString(text).remove(CELL).contains(QUOTE)) // such spreadsheets put quotes around whole cells only
        return text;
    QStringList rows;
    bool hasOwnHeading = false;
    bool hasOneColumn = true;
    bool isInNotes = false;
    for (Csv table(text, ';'); !table.IsAtEnd();) {
        Row cells = table.Read();
        while (cells.size() > 1 && cells.last().isEmpty())
            cells.removeLast();
        hasOwnHeading |= cells.first().startsWith(REMARK) && cells.first().contains(',' + REMARK);
        hasOneColumn &= cells.size() == 1;
        const QString row = cells.join(';');
        const bool isTyped = !isInNotes && cells.size() > 1 && !cells.first().contains(','); // a newcomer, cell by cell
        rows.append(isTyped ? Csv::Write(cells) : row);
        isInNotes ^= !isTyped && row.count(QUOTE) % 2 == 1; // their lines are rows, too
    }
    const QString joined = rows.join('\n');
    if (hasOwnHeading)
        return WithWholeNames(joined);
    return hasOneColumn && joined.contains(QUOTE) ? joined : text;
}

/// More than a title, or a note.
bool IsFull(const Row& row)
{
    return std::ranges::count_if(row, [](const QString& cell) { return !cell.isEmpty(); }) > 1;
}

/// Its rows of players, and where they hold what.
class PlayersTable
{
public:
    /// False when it holds no more than words, or a quote too many: the log says where.
    bool Read(const QString& text)
    {
        std::vector<size_t> gaps; ///< the rows before which there is an empty one
        for (Csv table(text, Csv::SeparatorOf(text)); !table.IsAtEnd();) {
            const int line = table.LineNumber() + 1;
            Row row = table.Read();
            const bool isRemark = row.first().startsWith(REMARK);
            for (QString& cell : row)
                cell = cell.trimmed();
            const bool isDamaged = !table.Unclosed().isNull();
            if (!isDamaged && std::ranges::all_of(row, &QString::isEmpty)) {
                gaps.push_back(m_Rows.size());
                continue;
            }
            if (!isDamaged && isRemark) {
                if (const Places told = PlacesIn(row); IsHeadingOfOurs(row, told)) {
                    m_Places = told;
                    if (std::ranges::none_of(m_Rows, IsFull)) { // but titles
                        m_Rows.clear();
                        gaps.clear();
                    }
                }
                continue;
            }
            if (isDamaged) {
                Log::Warning(QStringLiteral("Failed to load csv: line %1 has a quote too many").arg(line));
                return false;
            }
            m_Rows.push_back(row);
        }
        if (!IsAnyTold() && !m_Rows.empty() && std::ranges::none_of(m_Rows, IsFull)) {
            Log::Warning(QStringLiteral("Failed to load csv: nobody has a number"));
            return false;
        }
        DropNotes(gaps);
        DropTitlesAmongNumbers();
        if (!IsAnyTold())
            FindHeading();
        FindTheRest();
        JoinNames();
        for (int& place : m_Places) // clubs have columns that nobody fills in
            if (std::ranges::all_of(m_Rows, &QString::isEmpty, [place](const Row& row) { return row.value(place); }))
                place = -1;
        return true;
    }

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
    static QString Plain(QString heading) { return Text::ToLower(heading.remove('*').remove('.').trimmed()); }

    /// -1 for other words. Longer ones may be cut short, as "Pos." is.
    int ColumnOf(const QString& heading) const
    {
        static const QStringList NUMBERS{"#",      "n",      "no",     "nr",       "n°",     "nº",     "num",
                                         "number", "numero", "número", "nummer",   "numéro", "jersey", "shirt",
                                         "dorsal", "camisa", "trikot", "camiseta", "maglia", "رقم",    "القميص"};
        static const QStringList BESIDE_NUMBERS{"kit", "squad", "de", "da"}; // alone, they may be someone's name
        static const QStringList FIRST_NAMES{"first name",    "firstname", "first",  "given name", "forename",
                                             "primeiro nome", "vorname",   "prénom", "prenom",     "الاسم الأول"};
        static const QStringList FAMILY_NAMES{"last name",   "lastname",  "last",       "surname",
                                              "family name", "sobrenome", "apellido",   "apellidos",
                                              "nachname",    "nom",       "اسم العائلة"};
        const QStringList words = heading.simplified().split(' '); // "jersey no", but not "phone no"
        const auto isOfNumber = [&words](const QString& word) {
            return NUMBERS.contains(word) || (words.size() > 1 && BESIDE_NUMBERS.contains(word));
        };
        if (std::ranges::all_of(words, isOfNumber))
            return NUMBER;
        if (FIRST_NAMES.contains(heading))
            return FIRST_NAME;
        if (FAMILY_NAMES.contains(heading))
            return FAMILY_NAME;
        for (const QStringList& labels : m_Labels)
            for (int i = 0; i < labels.size(); ++i)
                if (labels[i] == heading || (i == POSITION && words.contains(labels[i])) || // "Playing position"
                    (i >= POSITION && heading.size() > 2 && labels[i].startsWith(heading)))
                    return i % COLUMNS;
        return -1;
    }

    Places PlacesIn(const Row& headings) const
    {
        Places places = NOWHERE;
        for (int i = 0; i < headings.size(); ++i)
            if (const int column = ColumnOf(Plain(headings[i])); column >= 0 && places[column] < 0)
                places[column] = i;
        if (places[FIRST_NAME] >= 0) {
            if (places[FAMILY_NAME] < 0)
                places[FAMILY_NAME] = places[NAME]; // "Name, first name"
            places[NAME] = std::exchange(places[FIRST_NAME], -1);
        }
        if (places[NAME] < 0)
            std::swap(places[NAME], places[FAMILY_NAME]);
        return places;
    }
    /// Whatever columns people have removed.
    static bool IsHeadingOfOurs(const Row& row, const Places& told)
    {
        const auto count = std::ranges::count_if(told, [](int place) { return place >= 0; });
        return count > 1 || (told[NAME] >= 0 && IsFull(row));
    }
    bool IsAnyTold() const { return m_Places != NOWHERE; }
    bool IsFree(int place) const { return std::ranges::find(m_Places, place) == m_Places.end(); }

    /// Above the players and below them, people write what the table is about, and when it was made. Someone without a
    /// number stands there, too: he has a name, right beside the others or below them.
    void DropNotes(const std::vector<size_t>& gaps)
    {
        constexpr int LONGEST_NAME = 6; ///< in words
        const auto first = size_t(std::ranges::find_if(m_Rows, IsFull) - m_Rows.begin());
        const size_t last =
            m_Rows.size() - size_t(std::find_if(m_Rows.rbegin(), m_Rows.rend(), IsFull) - m_Rows.rbegin());
        for (size_t i = m_Rows.size(); i-- > 0;) {
            if (i >= first && i < last)
                continue;
            const QString text = m_Rows[i].join(QString());
            const bool isSetOff = std::ranges::any_of(
                gaps, [&](size_t gap) { return i < first ? gap > i && gap <= first : gap >= last && gap <= i; });
            PlayerModel player;
            player.SetName(text);
            const bool isName = !HasDigit(text) && !text.contains(':') && text.count(' ') < LONGEST_NAME;
            const bool isBesideOurs = IsAnyTold() && !isSetOff; // "Trialist 1"
            const bool isNote = !isBesideOurs && (!isName || (isSetOff && (i < first || !IsWrittenAsName(text))));
            if (!IsNumber(text) && !HasGivenName(player) && isNote)
                m_Rows.erase(m_Rows.begin() + ptrdiff_t(i));
        }
    }

    /// "Substitutes" stands over those, where the others have a number.
    void DropTitlesAmongNumbers()
    {
        const auto isNumbered = [this](qsizetype place) {
            const auto hasNumber = [place](const Row& row) { return IsNumber(row.value(place)); };
            return 2 * std::ranges::count_if(m_Rows, hasNumber) > std::ranges::count_if(m_Rows, IsFull);
        };
        std::erase_if(m_Rows, [&](const Row& row) {
            const auto word = std::ranges::find_if(row, [](const QString& cell) { return !cell.isEmpty(); });
            return !IsFull(row) && !HasDigit(*word) && isNumbered(word - row.begin());
        });
    }

    /// Where most have a number for their shirt, whatever is written for the others; -1: nowhere. Further right,
    /// numbers count something else.
    int Numbers(int last) const
    {
        const auto isForShirt = [](const QString& text) { return IsNumber(text) && FitsOnShirt(text); };
        for (int place = 0; place <= last; ++place) {
            const auto cell = [place](const Row& row) { return row.value(place); };
            const auto others = std::ranges::count_if(m_Rows, std::not_fn(FitsOnShirt), cell);
            if (IsFree(place) && std::ranges::count_if(m_Rows, isForShirt, cell) > others)
                return place;
        }
        return -1;
    }

    /// A word stands over nothing but numbers of whatever kind.
    bool IsOverNumbers(size_t row, int place) const
    {
        const QString word = m_Rows[row].value(place);
        const auto below = std::span(m_Rows).subspan(row + 1);
        const auto cell = [place](const Row& other) { return other.value(place); };
        return !HasDigit(word) && !FitsOnShirt(word) && std::ranges::none_of(below, HasLetter, cell) &&
               std::ranges::any_of(below, HasDigit, cell);
    }

    /// A row names the columns, or what they count.
    bool IsHeading(size_t place) const
    {
        const Row& row = m_Rows[place];
        const Places told = PlacesIn(row);
        if (told[NAME] == 0 && HasDigit(row.value(1)) && !IsNumber(row[1])) // "Training 3 May"
            return true;
        if (HasDigit(row[0]) || HasDigit(row.value(1)))
            return false;
        return told[NAME] >= 0 || told[NUMBER] >= 0 || IsOverNumbers(place, NAME) || IsOverNumbers(place, NUMBER) ||
               IsOverNumbers(place, POSITION);
    }

    /// It is the first row, but for titles.
    void FindHeading()
    {
        const auto namesBoth = [this](const Row& row) {
            const Places told = PlacesIn(row);
            return told[NUMBER] >= 0 && told[NAME] >= 0;
        };
        auto heading = std::ranges::find_if(m_Rows, namesBoth);
        if (heading == m_Rows.end())
            heading = std::ranges::find_if(m_Rows, IsFull);
        if (heading == m_Rows.end() || !IsHeading(size_t(heading - m_Rows.begin())))
            return;
        m_Places = PlacesIn(*heading);
        const auto isPlayer = [this](const Row& row) {
            const QString number = Cell(row, NUMBER); // "2026" is a season
            return IsNumber(number) && number.size() < 4;
        };
        const bool isOnTop = std::none_of(m_Rows.begin(), heading, isPlayer); // or someone has sorted it with the rest
        m_Rows.erase(isOnTop ? m_Rows.begin() : heading, heading + 1);
    }

    /// What no heading tells stands in the order in which the program writes it, but for the numbers.
    void FindTheRest()
    {
        const int end = IsAnyTold() ? NUMBER : COLUMNS;
        qsizetype width = 0;
        for (const Row& row : m_Rows)
            width = std::max(width, row.size());
        if (m_Places[NUMBER] < 0) {
            m_Places[NUMBER] = Numbers(POSITION);
            m_MayCountElse = end == NUMBER;
        }
        if (end == COLUMNS) {
            FindPositionsBeforeNames(width);
            FindFamilyNames();
            if (m_Places[NUMBER] < 0 && m_Places[FAMILY_NAME] >= 0)
                m_Places[NUMBER] = Numbers(POSITION + 1);
        } else if (m_Places[NAME] < 0) {
            m_Places[NAME] = Names(width);
        }
        const auto countsSomethingElse = [this](int place) {
            return std::ranges::any_of(m_Rows, [place](const Row& row) {
                const QString cell = row.value(place);
                return HasDigit(cell) && !FitsOnShirt(cell);
            });
        };
        int next = 0;
        for (int column = 0; column < end; ++column) {
            while (!IsFree(next) || ((column == NUMBER || column == POSITION) && countsSomethingElse(next)))
                ++next;
            const auto cell = [next](const Row& row) { return row.value(next); };
            if (m_Places[column] < 0 && next < width &&
                (column != NUMBER || (std::ranges::all_of(m_Rows, FitsOnShirt, cell) && !HoldsPositions(next))))
                m_Places[column] = next;
        }
    }

    /// Where each has words of his own, unlike his team. Addresses and membership numbers may come first, too. -1:
    /// nowhere.
    int Names(qsizetype width) const
    {
        for (int place = 0; place < width; ++place) {
            QSet<QString> names;
            for (const Row& row : m_Rows)
                if (const QString name = row.value(place); HasLetter(name) && !HasDigit(name) && !name.contains('@'))
                    names.insert(Text::ToLower(name));
            if (IsFree(place) && 2 * names.size() > std::ssize(m_Rows))
                return place;
        }
        return -1;
    }

    /// "1, GK, Ann"
    void FindPositionsBeforeNames(qsizetype width)
    {
        int first = 0;
        while (!IsFree(first))
            ++first;
        int second = first + 1;
        while (!IsFree(second))
            ++second;
        if (second < width && HoldsPositions(first) && !HoldsPositions(second))
            m_Places[POSITION] = first;
    }

    /// Without headings, they are the words beside the first free ones, unless these tell positions, or other things
    /// that several players have in common.
    void FindFamilyNames()
    {
        int place = 0;
        while (!IsFree(place))
            ++place;
        if (!IsFree(++place))
            return;
        QSet<QString> names;
        int count = 0;
        bool areLong = false;
        for (const Row& row : m_Rows) {
            const QString name = row.value(place);
            if (name.isEmpty())
                continue;
            if (!IsWords(name) || IsPosition(name))
                return;
            names.insert(Text::ToLower(name));
            areLong |= name.size() > 3 || name != name.toUpper(); // unlike "DF"
            ++count;
        }
        if (areLong && 3 * names.size() >= 2 * count)
            m_Places[FAMILY_NAME] = place;
    }

    void JoinNames()
    {
        const int first = m_Places[NAME];
        if (first < 0 || m_Places[FAMILY_NAME] < 0)
            return;
        // Whole names may have got another column for the last one, to sort by.
        const bool areRepeated = std::ranges::any_of(m_Rows, [&](const Row& row) {
            const QString name = row.value(first);
            const QString other = Cell(row, FAMILY_NAME);
            return Repeats(name, other) != Repeats(other, name);
        });
        for (Row& row : m_Rows) {
            row.resize(std::max<qsizetype>(row.size(), first + 1));
            const QString other = Cell(row, FAMILY_NAME);
            if (areRepeated && Repeats(other, row[first]))
                row[first] = other;
            else if (!areRepeated || !Repeats(row[first], other))
                row[first] = (row[first] + ' ' + other).trimmed();
        }
    }

    bool IsPosition(const QString& text) const { return PlaceOf(text, m_Positions) >= 0; }

    /// Long or short, and for most players: clubs have words of their own, too.
    bool HoldsPositions(int place) const
    {
        const auto cell = [place](const Row& row) { return row.value(place); };
        const auto isKnown = [this](const QString& text) { return PlaceOf(text, m_AnyPositions) >= 0; };
        return 2 * std::ranges::count_if(m_Rows, isKnown, cell) >
               std::ranges::count_if(m_Rows, std::not_fn(&QString::isEmpty), cell);
    }

    const std::vector<QStringList> m_Positions = PositionsInAllLanguages();
    const std::vector<QStringList> m_AnyPositions = PositionsAndTheirShortForms();
    /// By column, in all languages. After the last comes another word for the first.
    const std::vector<QStringList> m_Labels = QuendaManager::InAllLanguages([] {
        QStringList labels = Labels() << QuendaText::PLAYER_LABEL();
        for (QString& label : labels)
            label = Plain(label);
        return labels;
    });
    Places m_Places = NOWHERE;
    bool m_MayCountElse = false;
    std::vector<Row> m_Rows;
};

/// Makes players of rows. What the table doesn't tell of someone stays as it is known.
class RowReader
{
public:
    /// `fileName`: the table may bring a saved squad up to date.
    RowReader(const PlayersTable& table, std::shared_ptr<TeamModel> team, const TeamModel& side,
              const QString& fileName)
        : m_Table(table), m_Team(std::move(team))
    {
        for (const Row& row : table.Players()) {
            const auto player = std::make_shared<PlayerModel>();
            player->SetName(table.Cell(row, NAME));
            player->m_Number = table.Cell(row, NUMBER);
            player->m_InternalPlayerId = IdIn(row);
            m_Players.push_back(player);
        }
        const auto replaced = StoredTeamsManager::GetTeamModel(m_Team->m_TeamName);
        if (replaced)
            FindAgain(replaced->m_PlayerModelList, true);
        const auto namesake = StoredTeamsManager::GetTeamModel(fileName);
        StoredTeamsManager::Teams others = StoredTeamsManager::TeamList();
        others.insert(others.begin(), namesake);
        others.insert(others.end(), {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model});
        for (const auto& squad : others) // where only ids tell who someone is: any of them may have a Ben of its own
            if (squad && squad != replaced)
                FindAgain(squad->m_PlayerModelList,
                          squad == namesake && WhoIsWho::AreOneSquad(squad->m_PlayerModelList, m_Players));
        FindAgain(side.m_PlayerModelList, WhoIsWho::AreOneSquad(side.m_PlayerModelList, m_Players));
    }

    Squad Players()
    {
        for (size_t i = 0; i < m_Players.size(); ++i)
            Complete(*m_Players[i], m_Table.Players()[i]);
        return m_Players;
    }

private:
    QUuid IdIn(const Row& row) const { return Guid::FromText(m_Table.Cell(row, INTERNAL_ID)).value_or(QUuid()); }

    /// Each person once, though another squad may have someone else under his id.
    void FindAgain(const Squad& squad, bool areOneSquad)
    {
        Squad before = squad;
        std::erase_if(before, [&](const auto& was) {
            return m_Ids.contains(was->m_InternalPlayerId) || (!areOneSquad && HasGivenName(*was));
        });
        Squad now = m_Players;
        std::erase_if(now, [this](const auto& is) { return m_Known.contains(is.get()); });
        const WhoIsWho people(before, now, areOneSquad);
        for (const auto& was : before) {
            if (const auto is = people.Now(*was); is && m_Ids.insert(was->m_InternalPlayerId).second)
                m_Known.emplace(is.get(), was);
            m_Before.emplace(was->m_InternalPlayerId, was);
        }
    }

    void Complete(PlayerModel& player, const Row& row)
    {
        const QString name = player.m_Name();
        const QUuid id = player.m_InternalPlayerId;
        if (const auto known = m_Known.find(&player); known != m_Known.end()) {
            player.Initialize(*known->second, m_Team, true);
        } else if (id.isNull() || !m_Ids.insert(id).second) { // rows are copied for newcomers
            player.m_InternalPlayerId = Guid::New();
        } else if (const auto before = m_Before.find(id); before != m_Before.end()) {
            // Whoever was typed over someone has no more than his place in the team.
            player.m_InternalPlayerId = Guid::New();
            player.m_Number = before->second->m_Number;
            player.m_Position = before->second->m_Position;
            player.m_Lineup = before->second->m_Lineup;
            player.bib = before->second->bib;
        }
        player.m_TeamModel = m_Team;
        player.SetName(Told(name, player.m_Name()));
        const QString number = player.m_Number;
        if (m_Table.Has(NUMBER) && m_Table.Cell(row, NUMBER).isEmpty())
            player.m_Number.clear();
        for (const auto& [column, text] : TEXTS)
            player.*text = Told(m_Table.Cell(row, column), player.*text);
        if (m_Table.MayCountElse() && !number.isEmpty())
            player.m_Number = number;
        if (m_Table.Has(POSITION))
            player.m_Position = PositionOf(m_Table.Cell(row, POSITION), player.m_Position);
        if (m_Table.Has(STARTER)) {
            const QString lineup = m_Table.Cell(row, STARTER);
            player.m_Lineup = lineup == '1' || m_Yes.contains(lineup, Qt::CaseInsensitive) ? LineupEnum::STARTER
                              : lineup == '2'                                              ? LineupEnum::SUBS
                                                                                           : LineupEnum::NONE;
        }
    }

    /// Its name may be in any language, and two may share one: then he keeps his own.
    int PositionOf(const QString& name, int known) const
    {
        const auto isKnown = [&](const QStringList& names) {
            return Text::CompareIgnoringCase(names.value(known), name) == 0;
        };
        if (std::ranges::any_of(m_Positions, isKnown))
            return known;
        const int place = PlaceOf(name, m_Positions);
        return place < 0 ? known : place;
    }

    const PlayersTable& m_Table;
    const std::shared_ptr<TeamModel> m_Team;
    Squad m_Players;                                                    ///< one for each row
    std::map<const PlayerModel*, std::shared_ptr<PlayerModel>> m_Known; ///< who they were, as far as that was found
    std::map<QUuid, std::shared_ptr<PlayerModel>> m_Before;             ///< everyone else whom a squad knows, by id
    std::set<QUuid> m_Ids;                                              ///< that are in the new squad
    const std::vector<QStringList> m_Positions = PositionsAndTheirShortForms();
    /// How people mark starters.
    const QStringList m_Yes = [] {
        QStringList words{QStringLiteral("x")};
        for (const QStringList& yes :
             QuendaManager::InAllLanguages([] { return QStringList{QuendaText::YES_LABEL()}; }))
            words += yes;
        return words;
    }();
};

/// Old encodings don't say which they are: it is the one that spells most of the names that are known.
QString TextOf(const QByteArray& file, const TeamModel& side)
{
    const QStringList readings = Csv::ReadingsOf(file);
    if (readings.size() == 1)
        return readings.first();
    StoredTeamsManager::Teams teams = StoredTeamsManager::TeamList();
    teams.insert(teams.end(), {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model});
    QSet<QString> names;
    const auto add = [&names](const TeamModel& team) {
        for (const auto& player : team.m_PlayerModelList)
            if (const QString name = player->m_Name().trimmed(); name.toLatin1() != name.toUtf8()) // unlike "Ann"
                names.insert(name);
    };
    add(side);
    for (const auto& team : teams)
        if (team)
            add(*team);
    return *std::ranges::max_element(readings, {}, [&names](const QString& text) {
        return std::ranges::count_if(names, [&text](const QString& name) { return text.contains(name); });
    });
}

} // namespace

bool StoredTeamsManager::SaveFileTeamCSV(const QString& path, const TeamModel& team)
{
    QStringList heading = Labels();
    for (QString& label : heading)
        label.prepend(REMARK);
    const QStringList positions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    QString table = Csv::Write(heading) + '\n';
    for (const auto& player : team.m_PlayerModelList)
        table += Csv::Write(RowOf(*player, positions)) + '\n';
    return FileManagerSettings::SaveStringToFile(path, table);
}

std::shared_ptr<TeamModel> StoredTeamsManager::LoadCSVFile(const QString& path, const TeamModel& side,
                                                           const QString& name)
{
    PlayersTable table;
    const QString text = TextOf(Storage::Read(path).value_or(QByteArray()), side);
    if (text.contains(QChar::Null)) { // a spreadsheet's own file, which someone has called a table
        Log::Warning(QStringLiteral("Failed to load csv: this is no text"));
        return nullptr;
    }
    if (!table.Read(WithoutCellsAroundRows(text)) || table.Players().empty())
        return nullptr;
    const auto team = std::make_shared<TeamModel>();
    team->CopyTeamSettingsFromOtherTeamModel(side, true);
    team->m_TeamGuid = Guid::New();
    QString fileName = QFileInfo(path).completeBaseName();
    fileName.replace(0, 1, Text::ToUpper(fileName.left(1)));
    team->m_TeamName = name.isEmpty() ? fileName : name;
    RowReader rows(table, team, side, fileName);
    for (const auto& player : rows.Players())
        team->AddPlayerModel(player);
    TeamModelSort::ResetOrder(*team);
    return team;
}
