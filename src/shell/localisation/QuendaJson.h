#pragma once

#include <QList>
#include <QString>
#include <QStringList>

struct QuendaJsonLanguage
{
    QString language; ///< as its speakers call it
    QString file;     ///< its code: "en"
    QString englishName;
};

/// A class of accessors in QuendaText.
struct QuendaJsonCategory
{
    QString guid;
    int order = 0;
    QString categoryName;
    int fileOrder = 0; ///< in memory only
};

struct QuendaJsonEntry
{
    QString categoryGuid;
    int order = 0; ///< within its category
    QString key;
    QStringList localizedStrings; ///< one for each language
    int fileOrder = 0;            ///< place in the language files; in memory only
};

/// All numbered texts in all languages, as they are worked on. The program itself reads the language files made of it.
struct QuendaJson
{
    int defaultLanguageIndex = 0;
    QList<QuendaJsonLanguage> languages;
    QList<QuendaJsonCategory> categories;
    QList<QuendaJsonEntry> entries;
};
