#pragma once

#include "shell/localisation/QuendaJson.h"

#include <optional>

/// The table of all texts as one CSV file, to be worked on in a spreadsheet.
class QuendaExporter
{
public:
    QuendaExporter() = delete;

    static void ExportFullCsv(QuendaJson quendaJson);
    /// None when there is no file or it names no languages; the log says so.
    static std::optional<QuendaJson> ImportFullCsv();

private:
    static bool ValidateCategoryName(const QString& categoryName);
};
