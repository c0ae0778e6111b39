/*
 * Command-line tool that reads the table of texts once and then runs one command on it. Both
 * imports change the table and end in Write, which the write command calls directly; export only
 * hands the table out. Write sorts the entries first, because a text is known by its position: the
 * language files and the generated accessors agree only when both are made from the same sorted
 * table. Errors end the program with exit code 1.
 */
#include "shell/localisation/QuendaExporter.h"
#include "shell/localisation/QuendaJsonHandler.h"
#include "shell/localisation/QuendaSettings.h"
#include "shell/localisation/QuendaStringFileWriter.h"
#include "shell/localisation/QuendaTextWriter.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QRegularExpression>

#include <algorithm>
#include <cstdio>

// veldrin-texts: the way from the table of all texts (assets/Quenda/_Quenda.txt) to what the program reads, and to the
// people who translate it. Runs in the folder of the sources and works in build/texts.

namespace {

const char* const USAGE = R"(veldrin-texts export        table -> Export.csv and plain text files
veldrin-texts import        Import.csv -> table and all that is made of it
veldrin-texts import-plain  plain text files -> table and all that is made of it
veldrin-texts write         table -> language files, QuendaText.h
)";

/// Puts the entries in the order of their numbers: category by category.
void Arrange(QuendaJson& table)
{
    // The place of the entry's category in the table. An unknown guid gives the number of
    // categories, so such an entry sorts behind all others.
    const auto place = [&](const QuendaJsonEntry& entry) {
        return std::ranges::find(table.categories, entry.categoryGuid, &QuendaJsonCategory::guid) -
               table.categories.begin();
    };
    // Stable, so entries of one category keep their order among themselves. With categories A, B
    // and entries b1, a1, b2 the result is a1, b1, b2.
    std::ranges::stable_sort(table.entries, {}, place);
}

QList<QuendaTextWriter::QuendaTextClass> GetClasses(const QuendaJson& table)
{
    // Expects the entries as Arrange leaves them; only then does counting through the groups give
    // the same numbers as counting through the entries. Entries without a known category get no
    // accessor, but they stand last and shift no number.
    QList<QuendaTextWriter::QuendaTextClass> classes;
    for (const QuendaJsonCategory& category : table.categories) {
        const bool isTopLevel = category.categoryName == QLatin1String("QuendaText");
        classes.append({isTopLevel ? QString() : category.categoryName, {}, {}});
        for (const QuendaJsonEntry& entry : table.entries)
            if (entry.categoryGuid == category.guid) {
                const QString text = entry.localizedStrings.value(table.defaultLanguageIndex).simplified();
                classes.last().properties.append(entry.key);
                classes.last().summaries.append(!text.isEmpty() ? text
                                                : entry.key.startsWith(QLatin1String("UNUSED_"))
                                                    ? QStringLiteral("Not in use.")
                                                    : QStringLiteral("No text yet."));
            }
    }
    return classes;
}

QList<QStringList> GetStrings(const QuendaJson& table)
{
    // Outer index is the language, inner index the entry. value(i) fills in an empty string for a
    // missing translation, so all lists are as long as the table and positions stay comparable.
    QList<QStringList> texts(table.languages.size());
    for (const QuendaJsonEntry& entry : table.entries)
        for (qsizetype i = 0; i < texts.size(); ++i)
            texts[i].append(entry.localizedStrings.value(i));
    return texts;
}

int Write(QuendaJson table)
{
    // Has to come before GetStrings and GetClasses, which both take over the order of the entries.
    Arrange(table);
    for (QuendaJsonEntry& entry : table.entries)
        entry.localizedStrings.replaceInStrings(QRegularExpression("^ $"), QString()); // how tables write "none"
    // Saved before the check below, so that a table with a new, still incomplete language is kept
    // and can be completed by hand. Nothing else is written in that case.
    QuendaJsonHandler::WriteCompleteJson(table);
    for (const QuendaJsonLanguage& language : table.languages)
        if (language.file.isEmpty() || language.englishName.isEmpty()) {
            std::fprintf(stderr,
                         "Give \"%s\" a file and an English name in _Quenda.txt, then run: veldrin-texts write\n",
                         qPrintable(language.language));
            return 1;
        }
    QuendaJsonHandler::WriteLanguagesJson(table.languages, table.defaultLanguageIndex);
    const QList<QStringList> texts = GetStrings(table);
    for (qsizetype i = 0; i < texts.size(); ++i)
        QuendaJsonHandler::WriteLocalizedStringsJson(texts[i], table.languages[i].file);

    QuendaTextWriter::WriteClass(GetClasses(table));
    for (const QString name : {"QuendaText.h", "QuendaKeys.inc"}) {
        const QString target = "src/shell/localisation/" + name;
        // QFile::copy does not overwrite, so the old target has to go first.
        QFile::remove(target);
        if (!QFile::copy(QuendaTextWriter::GetDirectory() + "/" + name, target))
            return 1;
    }
    return 0;
}

int Export(const QuendaJson& table)
{
    QuendaExporter::ExportFullCsv(table);
    QStringList names, files;
    for (const QuendaJsonLanguage& language : table.languages) {
        names.append(language.language);
        files.append(language.file);
    }
    QList<QStringList> texts = GetStrings(table);
    QuendaStringFileWriter::SaveStringFiles(names, files, texts);
    return 0;
}

/// A CSV file knows languages and categories by their names only.
int Import(const QuendaJson& old)
{
    std::optional<QuendaJson> table = QuendaExporter::ImportFullCsv();
    if (!table)
        return 1;
    // Languages are matched by name and then take over the whole known record, with its file. A
    // language that is new in the CSV finds no match and stays as it was read.
    for (QuendaJsonLanguage& language : table->languages)
        for (const QuendaJsonLanguage& known : old.languages)
            if (known.language == language.language)
                language = known;
    for (QuendaJsonCategory& category : table->categories)
        for (const QuendaJsonCategory& known : old.categories)
            if (known.categoryName == category.categoryName) {
                // The entries move to the known guid before the category does, because they are
                // found by the guid the category still has. If the CSV gave "Export" guid 7 and
                // the table has 3, first the entries with 7 become 3, then the category.
                for (QuendaJsonEntry& entry : table->entries)
                    if (entry.categoryGuid == category.guid)
                        entry.categoryGuid = known.guid;
                category.guid = known.guid;
            }
    // A language that the CSV no longer holds loses its file. This needs the file names taken over
    // from the known languages above, or all old files would look abandoned.
    for (const QuendaJsonLanguage& known : old.languages)
        if (std::ranges::find(table->languages, known.file, &QuendaJsonLanguage::file) == table->languages.end())
            QuendaJsonHandler::DeleteLocalizedStringFile(known.file);
    return Write(*table);
}

int ImportPlain(QuendaJson table)
{
    QStringList files;
    for (const QuendaJsonLanguage& language : table.languages)
        files.append(language.file);
    const QList<QStringList> texts = QuendaStringFileWriter::ReadStringsFromAllFiles(files);
    for (qsizetype i = 0; i < texts.size(); ++i) {
        // Lines belong to entries by position alone, so one line too few would shift all texts
        // after the gap. With 500 entries and 499 lines the import stops here, before anything is
        // written; table is only a copy.
        if (texts[i].size() != table.entries.size()) {
            std::fprintf(stderr, "%s.txt holds %d lines in place of %d\n", qPrintable(files[i]), int(texts[i].size()),
                         int(table.entries.size()));
            return 1;
        }
        for (qsizetype k = 0; k < texts[i].size(); ++k)
            table.entries[k].localizedStrings[i] = texts[i][k];
    }
    return Write(table);
}

} // namespace

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    // value(1) is empty when no command was given, which matches none of the commands and ends at
    // the usage text.
    const QString command = application.arguments().value(1);
    if (!QFile::exists("assets/Quenda/_Quenda.txt")) {
        std::fputs("Run this in the folder of the sources.\n", stderr);
        return 1;
    }
    // Must be set before anything is written: QuendaTextWriter::GetDirectory builds its path on
    // it.
    QuendaSettings::DataFolder = QDir::current().filePath("build/texts");
    QDir().mkpath(QuendaSettings::DataFolder + "/Resources");
    QFile::link(QDir::current().filePath("assets/Quenda"), QuendaSettings::ResourcesBaseFolderFullPath());

    QuendaJson table;
    try {
        table = QuendaJsonHandler::ReadCompleteJson();
    } catch (const std::exception& error) { // a slip of someone who edits it: writing now would lose all texts
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    if (command == "export")
        return Export(table);
    if (command == "import")
        return Import(table);
    if (command == "import-plain")
        return ImportPlain(table);
    if (command == "write")
        return Write(table);
    std::fputs(USAGE, stderr);
    return 1;
}
