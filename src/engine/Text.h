#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

/// Text as files, names and lists need it: the same on every machine, except where the user's own order is asked for.
namespace Text {

// One character for one, so lengths stay and "ß" remains "ß".
QString ToUpper(const QString& text);
QString ToLower(const QString& text);

/// Neither accents nor the hamza, which people often leave out.
QString WithoutMarks(const QString& text);
/// As people search: whatever the case, with or without marks.
bool Holds(const QString& text, const QString& part);

// Less than, equal to or greater than 0. For plain order by character codes use QString::compare.
int CompareIgnoringCase(const QString& a, const QString& b); ///< by the codes of the capitals
int CompareCollated(const QString& a, const QString& b);     ///< as the user's language orders words
/// Numbers within the text by their value, the rest collated; blanks do not count. Of two texts that begin alike, the
/// one that goes on with a number comes first: "file2", "file10", "file".
int CompareNatural(const QString& a, const QString& b);

/// For a line in another script: it turns neither the line nor itself.
QString SetApart(const QString& text);

/// Arabic and Persian keyboards have digits of their own, which only `PlainDigits` makes readable to the rest.
QString PlainDigits(QString text);
/// Seven significant digits: 0.65, 1E-05.
QString FromFloat(float value);
/// As many digits as it takes to read the same number back, nine at most.
QString FromFloatExactly(float value);

// With a point for decimals, blanks around allowed. None for anything else, also for what is too large or no number.
std::optional<float> ToFloat(const QString& text);
std::optional<int> ToInt(const QString& text);

/// The text of a file: UTF-8, unless a byte-order mark says otherwise.
QString FromFile(const QByteArray& bytes);

} // namespace Text
