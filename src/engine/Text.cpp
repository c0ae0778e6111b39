/*
 * Converts, compares and parses text. Natural comparison splits both texts into alternating runs
 * of words and digits and lets the first differing pair decide, by value or else by the user's
 * collation. Numbers are written and read in the C locale, whatever the user's language. Nothing
 * is kept between calls but one collator per thread.
 */
#include "engine/Text.h"

#include <QCollator>
#include <QStringDecoder>

#include <cmath>

namespace {

bool IsDigit(QChar c)
{
    // Not QChar::isDigit, which also takes digits of other scripts that ToInt cannot read.
    return c >= QLatin1Char('0') && c <= QLatin1Char('9');
}

/// Texts and numbers by turns, beginning and ending with a text, which may be empty.
QStringList Runs(QString text)
{
    text.remove(QLatin1Char(' '));
    QStringList runs{QString()};
    for (const QChar c : text) {
        // The last run is a number when the count is even: "file10b" gives "file", "10", "b", and
        // "10" gives "", "10", "".
        const bool inNumber = runs.size() % 2 == 0;
        if (IsDigit(c) != inNumber)
            runs.append(QString());
        runs.last() += c;
    }
    if (runs.size() % 2 == 0)
        runs.append(QString());
    return runs;
}

int CompareRuns(const QString& a, const QString& b)
{
    const std::optional<int> numberA = Text::ToInt(a);
    const std::optional<int> numberB = Text::ToInt(b);
    // Digits beyond the range of int have no value here and are collated instead.
    if (numberA && numberB)
        return *numberA < *numberB ? -1 : *numberA > *numberB;
    return Text::CompareCollated(a, b);
}

} // namespace

QString Text::ToUpper(const QString& text)
{
    QString result = text;
    for (QChar& c : result)
        c = c.toUpper();
    return result;
}

QString Text::ToLower(const QString& text)
{
    QString result = text;
    for (QChar& c : result)
        c = c.toLower();
    return result;
}

QString Text::WithoutMarks(const QString& text)
{
    // Splits "é" into "e" and a combining mark, which the next step removes. The length may
    // change.
    QString plain = text.normalized(QString::NormalizationForm_KD);
    plain.removeIf([](QChar c) { return c.isMark(); });
    return plain;
}

bool Text::Holds(const QString& text, const QString& part)
{
    return WithoutMarks(text).contains(WithoutMarks(part), Qt::CaseInsensitive);
}

int Text::CompareIgnoringCase(const QString& a, const QString& b)
{
    return ToUpper(a).compare(ToUpper(b));
}

int Text::CompareCollated(const QString& a, const QString& b)
{
    // A machine without a language would order by character codes: "Z" before "a".
    QLocale locale;
    if (locale.language() == QLocale::C)
        locale = QLocale(QLocale::English);
    // Kept between calls, and set anew only when the default locale has changed.
    thread_local QCollator s_Collator(locale);
    if (s_Collator.locale() != locale)
        s_Collator.setLocale(locale);
    return s_Collator.compare(a, b);
}

int Text::CompareNatural(const QString& a, const QString& b)
{
    if (a == b)
        return 0;
    const QStringList runsA = Runs(a);
    const QStringList runsB = Runs(b);
    for (int i = 0; i < runsA.size() && i < runsB.size(); ++i)
        if (runsA[i] != runsB[i])
            return CompareRuns(runsA[i], runsB[i]);
    // All shared runs are equal and both counts odd, so the longer list goes on with a number:
    // "file2" has three runs, "file" one.
    return runsA.size() > runsB.size() ? -1 : runsA.size() < runsB.size();
}

QString Text::SetApart(const QString& text)
{
    // The first character opens an isolate that takes its direction from its own content, the
    // second closes it.
    return QChar(0x2068) + text + QChar(0x2069);
}

QString Text::FromFloat(float value)
{
    return QString::number(value, 'G', 7);
}

QString Text::PlainDigits(QString text)
{
    for (QChar& sign : text)
        if (sign.isDigit())
            sign = QLatin1Char(char('0' + sign.digitValue()));
    return text;
}

QString Text::FromFloatExactly(float value)
{
    for (int digits = 7; digits < 9; ++digits) {
        const QString text = QString::number(value, 'G', digits);
        if (ToFloat(text) == value)
            return text;
    }
    // Nine digits identify every float, so this needs no check.
    return QString::number(value, 'G', 9);
}

std::optional<float> Text::ToFloat(const QString& text)
{
    bool valid = false;
    // By way of a double: the largest float's own text lies a little above it.
    const float value = float(text.trimmed().toDouble(&valid));
    // Too large a double becomes infinite as a float; that, "inf" and "nan" all end as none.
    return valid && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

std::optional<int> Text::ToInt(const QString& text)
{
    bool valid = false;
    const int value = text.trimmed().toInt(&valid);
    return valid ? std::optional(value) : std::nullopt;
}

QString Text::FromFile(const QByteArray& bytes)
{
    // The decoder leaves the byte-order mark itself out of the text.
    QStringDecoder decoder(QStringConverter::encodingForData(bytes).value_or(QStringConverter::Utf8));
    return decoder(bytes);
}
