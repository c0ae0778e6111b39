#pragma once

#include "shell/localisation/QuendaJson.h"

/// Reads and writes the table of all texts, and writes the files that the program reads. For work on the texts only.
class QuendaJsonHandler
{
public:
    QuendaJsonHandler() = delete;

    /// Empty when there is none. Throws when there is one that cannot be read.
    static QuendaJson ReadCompleteJson();
    static void WriteCompleteJson(const QuendaJson& quendaJson);
    static void WriteLanguagesJson(const QList<QuendaJsonLanguage>& quendaLanguages, int defaultLanguageIndex);
    static void WriteLocalizedStringsJson(const QStringList& strings, const QString& fileName);
    static void DeleteLocalizedStringFile(const QString& fileName);
};
