#include "teamlibrary/PlayersTable.h"

#include "board/WhoIsWho.h"
#include "engine/Csv.h"
#include "engine/Guid.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <QSet>

#include <functional>
#include <span>

namespace {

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

bool IsId(const QString& cell)
{
    return Guid::FromText(cell).has_value();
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

/// More than a title, or a note.
bool IsFull(const QStringList& row)
{
    return std::ranges::count_if(row, [](const QString& cell) { return !cell.isEmpty(); }) > 1;
}

} // namespace

QStringList PlayersTable::Labels()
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

QString PlayersTable::Plain(QString heading)
{
    return Text::ToLower(heading.remove('*').remove('.').trimmed());
}

std::vector<QStringList> PlayersTable::PlainLabels()
{
    return QuendaManager::InAllLanguages([] {
        QStringList labels = Labels() << QuendaText::PLAYER_LABEL();
        for (QString& label : labels)
            label = Plain(label);
        return labels;
    });
}

bool PlayersTable::Read(const QString& text)
{
    std::vector<size_t> gaps; ///< the rows before which there is an empty one
    for (Csv table(text, Csv::SeparatorOf(text)); !table.IsAtEnd();) {
        const int line = table.LineNumber() + 1;
        Row row = table.Read();
        const bool isRemark = row.first().startsWith(REMARK);
        JoinSplitTexts(row);
        for (QString& cell : row)
            cell = cell.trimmed();
        const bool isDamaged = !table.Unclosed().isNull();
        const auto isLeftOver = [](const QString& cell) { return cell.isEmpty() || IsId(cell); }; // of someone removed
        if (!isDamaged && std::ranges::all_of(row, isLeftOver)) {
            gaps.push_back(m_Rows.size());
            continue;
        }
        if (!isDamaged && isRemark) {
            if (const Places told = PlacesIn(row); IsHeadingOfOurs(row, told)) {
                m_Places = told;
                m_Heading = row;
                m_SplitAt = row.last().isEmpty() ? ';' : ','; // it got as many cells as the rows
                if (std::ranges::none_of(m_Rows, IsFull)) {   // but titles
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
    const bool hasIds = std::ranges::any_of(m_Rows, [this](const Row& row) { return IsId(Cell(row, INTERNAL_ID)); });
    for (int& place : m_Places) // clubs have columns that nobody fills in
        if (!hasIds &&
            std::ranges::all_of(m_Rows, &QString::isEmpty, [place](const Row& row) { return row.value(place); }))
            place = -1;
    return true;
}

void PlayersTable::JoinSplitTexts(Row& row) const
{
    const auto isRest = [](const QString& cell) { return cell.startsWith(' '); };
    const int number = m_Places[NUMBER];
    auto id = std::ranges::find_if(row, IsId) - row.begin();
    if (id == row.size() || m_Places[INTERNAL_ID] < 0 || m_Places[NOTES] < 0)
        return;
    for (; id > m_Places[INTERNAL_ID]; --id) {
        auto place = std::find_if(row.begin() + 1, row.begin() + id, isRest) - row.begin();
        if (place == id)
            place = number > 0 && HasLetter(row.value(number)) ? number : m_Places[NOTES] + 1;
        if (place >= id) // someone has moved the columns
            return;
        row[place - 1] += m_SplitAt + row.takeAt(place);
    }
}

int PlayersTable::ColumnOf(const QString& heading) const
{
    static const QStringList NUMBERS{"#",      "n",      "no",     "nr",       "n°",     "nº",     "num",
                                     "number", "numero", "número", "nummer",   "numéro", "jersey", "shirt",
                                     "dorsal", "camisa", "trikot", "camiseta", "maglia", "رقم",    "القميص"};
    static const QStringList BESIDE_NUMBERS{"kit", "squad", "de", "da"}; // alone, they may be someone's name
    static const QStringList FIRST_NAMES{"first name",    "firstname", "first",  "given name", "forename",
                                         "primeiro nome", "vorname",   "prénom", "prenom",     "الاسم الأول"};
    static const QStringList FAMILY_NAMES{"last name", "lastname",  "last",     "surname", "family name", "sobrenome",
                                          "apellido",  "apellidos", "nachname", "nom",     "اسم العائلة"};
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

bool PlayersTable::MayBeForShirts(const QString& heading) const
{
    static const QStringList ENDS{"number", "nummer", "nr",      "shirt",     "trikot",
                                  "bib",    "kit",    "uniform", "numeração", "numeración"};
    const QString last = Plain(heading).section(' ', -1);
    const int column = ColumnOf(last);
    return last.isEmpty() || column == NUMBER || column == NAME ||
           std::ranges::any_of(ENDS, [&last](const QString& end) { return last.endsWith(end); });
}

PlayersTable::Places PlayersTable::PlacesIn(const Row& headings) const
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

bool PlayersTable::IsHeadingOfOurs(const Row& row, const Places& told)
{
    const auto count = std::ranges::count_if(told, [](int place) { return place >= 0; });
    return count > 1 || (told[NAME] >= 0 && IsFull(row));
}

void PlayersTable::DropNotes(const std::vector<size_t>& gaps)
{
    constexpr int LONGEST_NAME = 6; ///< in words
    const auto first = size_t(std::ranges::find_if(m_Rows, IsFull) - m_Rows.begin());
    const size_t last = m_Rows.size() - size_t(std::find_if(m_Rows.rbegin(), m_Rows.rend(), IsFull) - m_Rows.rbegin());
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

void PlayersTable::DropTitlesAmongNumbers()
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

int PlayersTable::Numbers(int last) const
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

bool PlayersTable::IsOverNumbers(size_t row, int place) const
{
    const QString word = m_Rows[row].value(place);
    const auto below = std::span(m_Rows).subspan(row + 1);
    const auto cell = [place](const Row& other) { return other.value(place); };
    return !HasDigit(word) && !FitsOnShirt(word) && std::ranges::none_of(below, HasLetter, cell) &&
           std::ranges::any_of(below, HasDigit, cell);
}

bool PlayersTable::IsHeading(size_t place) const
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

void PlayersTable::FindHeading()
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
    m_Heading = *heading;
    const auto isPlayer = [this](const Row& row) {
        const QString number = Cell(row, NUMBER); // "2026" is a season
        return IsNumber(number) && number.size() < 4;
    };
    const bool isOnTop = std::none_of(m_Rows.begin(), heading, isPlayer); // or someone has sorted it with the rest
    m_Rows.erase(isOnTop ? m_Rows.begin() : heading, heading + 1);
}

void PlayersTable::FindTheRest()
{
    const int end = IsAnyTold() ? NUMBER : COLUMNS;
    qsizetype width = 0;
    for (const Row& row : m_Rows)
        width = std::max(width, row.size());
    if (m_Places[NUMBER] < 0) {
        m_Places[NUMBER] = Numbers(POSITION);
        m_MayCountElse = end == NUMBER && !MayBeForShirts(m_Heading.value(m_Places[NUMBER]));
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

int PlayersTable::Names(qsizetype width) const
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

void PlayersTable::FindPositionsBeforeNames(qsizetype width)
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

void PlayersTable::FindFamilyNames()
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
        if (!IsWords(name) || m_Positions.PlaceOf(name) >= 0)
            return;
        names.insert(Text::ToLower(name));
        areLong |= name.size() > 3 || name != name.toUpper(); // unlike "DF"
        ++count;
    }
    if (areLong && 3 * names.size() >= 2 * count)
        m_Places[FAMILY_NAME] = place;
}

void PlayersTable::JoinNames()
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

bool PlayersTable::HoldsPositions(int place) const
{
    const auto cell = [place](const Row& row) { return row.value(place); };
    const auto isKnown = [this](const QString& text) { return m_AnyPositions.PlaceOf(text) >= 0; };
    return 2 * std::ranges::count_if(m_Rows, isKnown, cell) >
           std::ranges::count_if(m_Rows, std::not_fn(&QString::isEmpty), cell);
}
