#pragma once

#include <QList>
#include <QString>
#include <QStringList>

/// Writes the source of QuendaText: one accessor for each key, numbered as the language files are.
class QuendaTextWriter
{
public:
    struct QuendaTextClass
    {
        QString className; ///< empty for what stands directly in QuendaText
        QStringList properties;
        QStringList summaries; ///< one for each property
    };

    QuendaTextWriter() = delete;

    /// QuendaText.h, and QuendaKeys.inc beside it for looking texts up by name.
    static void WriteClass(const QList<QuendaTextClass>& allClasses);
    static QString BuildString(const QList<QuendaTextClass>& allClasses);
    static QString BuildKeys(const QList<QuendaTextClass>& allClasses);
    static QString GetDirectory();
};
