#include "shell/localisation/QuendaExporter.h"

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

QString Quote(QString text)
{
    if (!text.contains(',') && !text.contains('"') && !text.contains('\n') && !text.contains('\r'))
        return text;
    return '"' + text.replace('"', QLatin1String("\"\"")) + '"';
}

struct Record
{
    QStringList fields;
    QString open; ///< what follows a quote that nothing closes
};

Record ParseRecord(const QString& line)
{
    Record record;
    for (qsizetype at = 0; at <= line.size(); ++at) { // over the comma, or past the end
        if (line.mid(at, 1) != QLatin1String("\"")) {
            const qsizetype comma = line.indexOf(',', at);
            const QString field = line.mid(at, comma < 0 ? -1 : comma - at);
            record.fields.append(field.isEmpty() ? QStringLiteral(" ") : field);
            at = comma < 0 ? line.size() : comma;
            continue;
        }
        QString field;
        for (++at;;) {
            const qsizetype quote = line.indexOf('"', at);
            if (quote < 0) {
                record.open = line.mid(at);
                record.fields.append(QString());
                return record;
            }
            field += line.mid(at, quote - at);
            at = quote + 1;
            if (at == line.size() || line[at] == ',')
                break;
            field += '"'; // written twice, or once by hand
            if (line[at] == '"')
                ++at;
        }
        record.fields.append(field);
    }
    return record;
}

/// A text in quotes may go on over several lines; then `index` moves to the last of them.
QStringList ReadRecord(const QStringList& lines, qsizetype& index)
{
    const Record first = ParseRecord(lines[index]);
    if (first.open.isNull())
        return first.fields;
    QString line = lines[index];
    for (qsizetype i = index + 1; i < lines.size(); ++i) {
        line += '\n' + lines[i];
        const Record record = ParseRecord(line);
        if (record.open.isNull()) {
            index = i;
            return record.fields;
        }
    }
    Log::Error("[Quenda Editor] Could not find the \" to close the entry \n " + first.open);
    return first.fields;
}

} // namespace

void QuendaExporter::ExportFullCsv(QuendaJson quendaJson)
{
    QStringList languages;
    for (const QuendaJsonLanguage& language : quendaJson.languages)
        languages.append(language.language);
    QStringList lines{"keys, " + languages.join(QLatin1String(", "))};

    std::ranges::stable_sort(quendaJson.categories, {}, &QuendaJsonCategory::order);
    std::ranges::stable_sort(quendaJson.entries, {}, &QuendaJsonEntry::fileOrder);
    for (const QuendaJsonCategory& category : quendaJson.categories) {
        lines.append(":" + category.categoryName);
        for (const QuendaJsonEntry& entry : quendaJson.entries) {
            if (entry.categoryGuid != category.guid)
                continue;
            QString line = entry.key;
            for (qsizetype i = 0; i < languages.size(); ++i)
                line += ',' + Quote(entry.localizedStrings.value(i));
            lines.append(line);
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
    const QStringList lines = QuendaStringFileWriter::GetStringsFromFile(path);
    if (lines.isEmpty()) {
        Log::Error(QStringLiteral("[Quenda Editor] The import file is empty"));
        return std::nullopt;
    }
    const QStringList header = lines.first().split(',');
    if (header.size() < 2) {
        Log::Error(QStringLiteral("[Quenda Editor] The import file does not have any languages. The columns should be "
                                  "\"keys,<language>,(...)\""));
        return std::nullopt;
    }

    QuendaJson table;
    for (const QString& name : header.mid(1))
        table.languages.append({name.trimmed(), QString(), QString()});
    table.categories.append({Guid::ToText(Guid::New()), 0, TOP_LEVEL});
    QString category = table.categories.first().guid;
    int order = 0;
    for (qsizetype n = 1; n < lines.size(); ++n) {
        const QString& line = lines[n];
        Log::Info(QStringLiteral("Line: %1: ").arg(n - 1) + line);
        if (line.isEmpty())
            continue;
        if (line.startsWith(':')) {
            QString name = line.mid(1).section(',', 0, 0);
            if (name == QLatin1String("General Strings"))
                name = TOP_LEVEL;
            const auto known = std::ranges::find(table.categories, name, &QuendaJsonCategory::categoryName);
            if (known != table.categories.end()) {
                category = known->guid;
                continue;
            }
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
        QStringList texts = ReadRecord(lines, n);
        const QString key = texts.takeFirst();
        while (texts.size() < table.languages.size())
            texts.append(QStringLiteral(" "));
        table.entries.append({category, order++, key, texts.mid(0, table.languages.size())});
    }
    return table;
}

bool QuendaExporter::ValidateCategoryName(const QString& categoryName)
{
    return std::ranges::all_of(categoryName,
                               [](QChar c) { return c == '_' || (c.unicode() < 128 && c.isLetterOrNumber()); });
}
