#include "teamlibrary/SpreadsheetTraces.h"

#include "engine/Csv.h"
#include "teamlibrary/PlayersTable.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace {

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
        const double value = text.replace(',', '.').replace(QChar(0x66b), '.').toDouble(&isNumber);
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

} // namespace

QString SpreadsheetTraces::WithoutCellsAroundRows(const QString& text)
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
        QStringList cells = table.Read();
        while (cells.size() > 1 && cells.last().isEmpty())
            cells.removeLast();
        hasOwnHeading |=
            cells.first().startsWith(PlayersTable::REMARK) && cells.first().contains(',' + PlayersTable::REMARK);
        hasOneColumn &= cells.size() == 1;
        const QString row = cells.join(';');
        // A newcomer, cell by cell, maybe "Klein, Eva"
        const bool isTyped = !isInNotes && cells.size() > 1 && cells.first().count(',') < 2;
        rows.append(isTyped ? Csv::Write(cells) : row);
        isInNotes ^= !isTyped && row.count(QUOTE) % 2 == 1; // their lines are rows, too
    }
    const QString joined = rows.join('\n');
    return hasOwnHeading || (hasOneColumn && joined.contains(QUOTE)) ? joined : text;
}

QString SpreadsheetTraces::Told(const QString& cell, const QString& known)
{
    const auto isKept = [](QChar written, QChar letter) { return written == letter || written == '?'; };
    return cell.isEmpty() || IsFailedFormula(cell) || IsSameNumber(cell, known) || IsDayMadeOf(cell, known) ||
                   std::ranges::equal(cell, known, isKept)
               ? known
               : cell;
}
