#pragma once

#include <QByteArray>
#include <QStringList>

/// Tables as spreadsheets pass them on: one record a line, with quotes around a field that holds a separator, a quote
/// or a line break. This reads them from the top.
class Csv
{
public:
    /// One record, with commas and without a line break at its end.
    static QString Write(const QStringList& fields);

    // ---- Files from elsewhere
    /// What is not valid UTF-8 is as Windows wrote it before, in Arabic or western countries: that text comes first.
    /// Others follow if it may be in another old encoding.
    static QStringList ReadingsOf(const QByteArray& file);
    /// As a first line "sep=;" says, which is no record. Else semicolon, comma or tab: whichever divides more records,
    /// as there may be a title above them; then the first of these into more fields.
    static QChar SeparatorOf(const QString& text);

    explicit Csv(QString text, QChar separator = QLatin1Char(','));

    bool IsAtEnd() const { return m_At >= m_Text.size(); }
    int LineNumber() const { return m_Line; } ///< of the next record, from 0
    QString Line() const;                     ///< where the next record begins, as it stands
    QStringList Read();                       ///< the next record
    /// What follows a quote in the record just read that nothing closes. That field, its last one, is null then.
    const QString& Unclosed() const { return m_Unclosed; }

private:
    qsizetype EndOfLine(qsizetype from) const;
    qsizetype AfterBlanks(qsizetype at) const; ///< those around quotes are none of the field
    bool EndsField(qsizetype at) const;
    QString ReadQuoted();

    const QString m_Text; ///< each line ends in one line feed
    const QChar m_Separator;
    qsizetype m_At = 0;
    int m_Line = 0;
    QString m_Unclosed;
    bool m_IsDamaged = false; ///< no quote reaches beyond its line any more
};
