#include "engine/Csv.h"

#include <QRegularExpression>
#include <QStringDecoder>

#include <algorithm>

namespace {

constexpr QLatin1Char QUOTE('"');
constexpr QLatin1Char LINE_FEED('\n');

QString WithOneKindOfLineEnd(QString text)
{
    return text.replace(QLatin1String("\r\n"), QLatin1String("\n")).replace('\r', LINE_FEED);
}

/// As spreadsheets of western countries write, unless told otherwise. It is Latin-1 but for 32 letters and signs, some
/// of which are not in use.
QString FromWindows1252(const QByteArray& file)
{
    static constexpr char16_t OTHERS[] = u"\u20ac\u0081\u201a\u0192\u201e\u2026\u2020\u2021\u02c6\u2030\u0160\u2039"
                                         u"\u0152\u008d\u017d\u008f\u0090\u2018\u2019\u201c\u201d\u2022\u2013\u2014"
                                         u"\u02dc\u2122\u0161\u203a\u0153\u009d\u017e\u0178";
    QString text = QString::fromLatin1(file);
    for (QChar& letter : text)
        if (letter >= QChar(0x80) && letter < QChar(0xa0))
            letter = OTHERS[letter.unicode() - 0x80];
    return text;
}

/// Words in other letters than those of the west, in which three of 0xc0 and above never meet.
bool IsArabic(const QByteArray& file)
{
    int run = 0;
    return std::ranges::any_of(file, [&run](char c) { return (run = uchar(c) >= 0xc0 ? run + 1 : 0) > 2; });
}

/// What a first line "sep=;" names, or none.
QChar NamedSeparator(const QString& text)
{
    const bool isNamed = text.startsWith(QLatin1String("sep="), Qt::CaseInsensitive) && text.size() > 4 &&
                         (text.size() == 5 || text[5] == LINE_FEED || text[5] == '\r');
    return isNamed ? text[4] : QChar();
}

/// Whatever separates the fields: what stands in quotes has line ends and separators of its own.
QString WithoutQuoted(QString text)
{
    static const QRegularExpression QUOTED(
        QStringLiteral(R"((^|[;,\t\n\r]) *"[^"]*+(?:""[^"]*+)*+" *(?=[;,\t\n\r]|$))"));
    return text.replace(QUOTED, QStringLiteral("\\1"));
}

/// Some spreadsheets begin a cell at whatever may separate them.
bool NeedsQuotes(const QString& field)
{
    static const QString SPECIAL = QStringLiteral(",;\t\"\n\r");
    return std::ranges::any_of(field, [](QChar c) { return SPECIAL.contains(c); }) || field.startsWith(' ') ||
           field.endsWith(' ');
}

} // namespace

QString Csv::Write(const QStringList& fields)
{
    QStringList written = fields;
    for (QString& field : written)
        if (NeedsQuotes(field))
            field = QUOTE + field.replace(QUOTE, QLatin1String("\"\"")) + QUOTE;
    return written.join(',');
}

QStringList Csv::ReadingsOf(const QByteArray& file)
{
    QStringDecoder decoder(QStringConverter::encodingForData(file).value_or(QStringConverter::Utf8));
    const QString text = decoder(file);
    if (!decoder.hasError())
        return {text};
    QStringList readings(FromWindows1252(file));
    for (const char* const encoding : {"windows-1256", "windows-1250", "windows-1251", "windows-1253", "windows-1254",
                                       "windows-1255", "windows-1257", "windows-1258", "macintosh"})
        if (QStringDecoder old(encoding); old.isValid())
            readings.append(old(file));
    if (readings.size() > 1 && IsArabic(file))
        readings.move(1, 0);
    return readings;
}

QChar Csv::SeparatorOf(const QString& text)
{
    if (const QChar named = NamedSeparator(text); !named.isNull())
        return named;
    const auto division = [bare = WithoutQuoted(text)](char separator) {
        qsizetype records = 0;
        qsizetype fields = 0;
        for (Csv table(bare, QLatin1Char(separator)); !table.IsAtEnd();)
            if (const qsizetype count = table.Read().size(); count > 1 && ++records == 1)
                fields = count;
        return std::pair(records, fields);
    };
    return QLatin1Char(std::ranges::max({';', ',', '\t'}, {}, division));
}

Csv::Csv(QString text, QChar separator) : m_Text(WithOneKindOfLineEnd(std::move(text))), m_Separator(separator)
{
    if (NamedSeparator(m_Text).isNull())
        return;
    m_At = EndOfLine(0) + 1;
    m_Line = 1;
}

qsizetype Csv::EndOfLine(qsizetype from) const
{
    const qsizetype end = m_Text.indexOf(LINE_FEED, from);
    return end < 0 ? m_Text.size() : end;
}

qsizetype Csv::AfterBlanks(qsizetype at) const
{
    while (at < m_Text.size() && m_Text[at] == ' ' && m_Separator != ' ')
        ++at;
    return at;
}

bool Csv::EndsField(qsizetype at) const
{
    return at >= m_Text.size() || m_Text[at] == m_Separator || m_Text[at] == LINE_FEED;
}

QString Csv::Line() const
{
    return m_Text.mid(m_At, EndOfLine(m_At) - m_At);
}

QStringList Csv::Read()
{
    m_Unclosed.clear();
    const qsizetype start = m_At;
    QStringList fields;
    while (true) {
        if (const qsizetype at = AfterBlanks(m_At); at < m_Text.size() && m_Text[at] == QUOTE) {
            m_At = at;
            fields.append(ReadQuoted());
        } else {
            const qsizetype from = m_At;
            while (!EndsField(m_At))
                ++m_At;
            fields.append(m_Text.mid(from, m_At - from));
        }
        if (m_At >= m_Text.size() || m_Text[m_At] == LINE_FEED)
            break;
        ++m_At; // over the separator
    }
    ++m_At;
    m_Line += int(std::count(m_Text.begin() + start, m_Text.begin() + std::min(m_At, m_Text.size()), LINE_FEED));
    return fields;
}

QString Csv::ReadQuoted()
{
    const qsizetype start = ++m_At;
    const qsizetype limit = m_IsDamaged ? EndOfLine(start) : m_Text.size();
    QString field;
    while (true) {
        const qsizetype quote = m_Text.indexOf(QUOTE, m_At);
        if (quote < 0 || quote >= limit)
            break;
        field += QStringView(m_Text).mid(m_At, quote - m_At);
        m_At = quote + 1;
        if (const qsizetype end = AfterBlanks(m_At); EndsField(end)) {
            m_At = end;
            return field;
        }
        field += QUOTE; // written twice, or once by hand
        if (m_Text[m_At] == QUOTE)
            ++m_At;
    }
    m_IsDamaged = true;
    m_At = EndOfLine(start);
    m_Unclosed = m_Text.mid(start, m_At - start);
    return QString();
}
