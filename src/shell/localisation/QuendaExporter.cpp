/*
 * Turns the table of texts into one CSV text and back. A header row names the languages, a row
 * with a leading colon opens a category, and the rows below it hold a key and its texts in the
 * order of the header. Export finds the entries of a category by its guid but writes only the
 * name, so import makes new guids and numbers categories and entries as it meets them. Language
 * codes and English names are not in the CSV either and come back empty.
 */
#include "shell/localisation/QuendaExporter.h"

#include "engine/Csv.h"
#include "engine/Guid.h"
#include "engine/Log.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaSettings.h"
#include "shell/localisation/QuendaStringFileWriter.h"

#include <QDir>
#include <QFile>

#include <algorithm>

namespace {

const char* const TOP_LEVEL = "QuendaText";

} // namespace

// The table comes by value because it is sorted here; the caller's keeps its order.
void QuendaExporter::ExportFullCsv(QuendaJson quendaJson)
{
    QStringList languages;
    for (const QuendaJsonLanguage& language : quendaJson.languages)
        languages.append(language.language);
    QStringList lines{"keys, " + languages.join(QLatin1String(", "))};

    std::ranges::stable_sort(quendaJson.categories, {}, &QuendaJsonCategory::order);
    // fileOrder is not stored in the JSON, so a table fresh from there has 0 in all entries, and
    // the stable sort leaves them in the order of the list.
    std::ranges::stable_sort(quendaJson.entries, {}, &QuendaJsonEntry::fileOrder);
    for (const QuendaJsonCategory& category : quendaJson.categories) {
        lines.append(":" + category.categoryName);
        for (const QuendaJsonEntry& entry : quendaJson.entries) {
            if (entry.categoryGuid != category.guid)
                continue;
            QStringList fields{entry.key};
            for (qsizetype i = 0; i < languages.size(); ++i)
                fields.append(entry.localizedStrings.value(i));
            lines.append(Csv::Write(fields));
        }
    }
    // An entry of no category leaves an empty line.
    while (lines.size() < 1 + quendaJson.categories.size() + quendaJson.entries.size())
        lines.append(QString());

    const QString path = QuendaSettings::ExportFileFullPath();
    QDir().mkpath(QuendaSettings::ExportFolderFullPath());
    const QString lineBreak = QuendaSettings::LINE_BREAK;
    if (FileManagerSettings::SaveStringToFile(path, lines.join(lineBreak) + lineBreak))
        Log::Info("[QuendaEditor] Exported to " + path);
    else
        Log::Error("[QuendaEditor] Could not write " + path);
}

std::optional<QuendaJson> QuendaExporter::ImportFullCsv()
{
    const QString path = QuendaSettings::ImportFileFullPath();
    if (!QFile::exists(path)) {
        Log::Error(QStringLiteral("[Quenda Editor] There is no import file. Place your file in the %1 folder and name "
                                  "it %2.csv")
                       .arg(QuendaSettings::ImportFolderFullPath(), QuendaSettings::ImportFileName()));
        return std::nullopt;
    }
    Csv csv(FileManagerSettings::LoadStringFromFile(path).value_or(QString()));
    if (csv.IsAtEnd()) {
        Log::Error(QStringLiteral("[Quenda Editor] The import file is empty"));
        return std::nullopt;
    }
    const QStringList header = csv.Line().split(',');
    if (header.size() < 2) {
        Log::Error(QStringLiteral("[Quenda Editor] The import file does not have any languages. The columns should be "
                                  "\"keys,<language>,(...)\""));
        return std::nullopt;
    }

    QuendaJson table;
    for (const QString& name : header.mid(1))
        table.languages.append({name.trimmed(), QString(), QString()});
    // Keys above the first category row belong here, and a later row ":QuendaText" or ":General
    // Strings" finds this category again instead of adding one.
    table.categories.append({Guid::ToText(Guid::New()), 0, TOP_LEVEL});
    QString category = table.categories.first().guid;
    int order = 0;
    csv.Read();
    while (!csv.IsAtEnd()) {
        const int n = csv.LineNumber();
        const QString line = csv.Line();
        Log::Info(QStringLiteral("Line: %1: ").arg(n - 1) + line);
        // Line and number are taken before this, as Read() moves on. It has to run for blank and
        // category rows too, or the loop would stay on them.
        QStringList texts = csv.Read();
        if (line.isEmpty())
            continue;
        if (line.startsWith(':')) {
            // A spreadsheet may fill a category row with commas up to the width of the table:
            // ":Labels,,," still gives "Labels".
            QString name = line.mid(1).section(',', 0, 0);
            if (name == QLatin1String("General Strings"))
                name = TOP_LEVEL;
            const auto known = std::ranges::find(table.categories, name, &QuendaJsonCategory::categoryName);
            if (known != table.categories.end()) {
                category = known->guid;
                continue;
            }
            // With QuendaText and two more, count is 3: the next category gets order 3 and, if its
            // name is invalid, becomes "Category3".
            const int count = int(table.categories.size());
            if (!ValidateCategoryName(name)) {
                const QString replacement = QStringLiteral("Category%1").arg(count);
                Log::Error(QStringLiteral("[QuendaEditor] Invalid category name at line %1: ").arg(n) + name +
                           ".\nConverting it to " + replacement + ".");
                name = replacement;
            }
            category = Guid::ToText(Guid::New());
            table.categories.append({category, count, name});
            order = 0;
            continue;
        }
        if (!csv.Unclosed().isNull())
            Log::Error("[Quenda Editor] Could not find the \" to close the entry \n " + csv.Unclosed());
        const QString key = texts.takeFirst();
        // With three languages, a row with one text is filled up to three, and one with five is
        // cut to three below, so each entry has one text per language.
        texts.resize(std::max(texts.size(), table.languages.size()), QLatin1String(""));
        for (QString& text : texts)
            if (text.isEmpty() && !text.isNull())
                text = QStringLiteral(" ");
        table.entries.append({category, order++, key, texts.mid(0, table.languages.size())});
    }
    return table;
}

bool QuendaExporter::ValidateCategoryName(const QString& categoryName)
{
    // isLetterOrNumber() accepts letters of all scripts, so the limit of 128 is what keeps out
    // "ä". "Goal_Kick2" passes, "Goal Kick" does not.
    return std::ranges::all_of(categoryName,
                               [](QChar c) { return c == '_' || (c.unicode() < 128 && c.isLetterOrNumber()); });
}
