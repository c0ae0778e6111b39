/*
 * Reads and writes texts by line position: line i of a language's file is text i, and file i
 * belongs to name i. Each path is built on QuendaSettings::DataFolder, which has to be set first,
 * and even reading creates the folder.
 */
#include "shell/localisation/QuendaStringFileWriter.h"

#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaSettings.h"

#include <QDir>
#include <QFile>

namespace {

const char* const STRING_FILES_FOLDER_PATH = "/Resources/String Files";
const char* const FILE_EXTENSION = ".txt";
const char* const LANGUAGES_FILE = "_Languages";

} // namespace

std::optional<QList<QStringList>> QuendaStringFileWriter::GetLanguagesInFile()
{
    const QString path = GetStringFilesDirectoryPath() + "/" + LANGUAGES_FILE + FILE_EXTENSION;
    // No file gives nullopt, while an empty one gives an empty list.
    if (!QFile::exists(path))
        return std::nullopt;
    QList<QStringList> languages;
    for (const QString& line : GetStringsFromFile(path)) {
        // "English, en" gives "English" and "en"; a line without a comma gives a single part, so
        // check the size before taking the file name.
        QStringList parts = line.split(',');
        for (qsizetype i = 0; i < parts.size() && i < 2; ++i)
            parts[i] = parts[i].trimmed();
        languages.append(parts);
    }
    return languages;
}

QList<QStringList> QuendaStringFileWriter::ReadStringsFromAllFiles(const QStringList& fileNames)
{
    QList<QStringList> texts;
    // A file without text still adds an empty list, which keeps the lists in step with the names.
    for (const QString& name : fileNames)
        texts.append(GetStringsFromFile(GetStringFilesDirectoryPath() + "/" + name + FILE_EXTENSION));
    return texts;
}

void QuendaStringFileWriter::SaveStringFiles(const QStringList& languages, const QStringList& languageFileNames,
                                             QList<QStringList>& fileStrings)
{
    SaveLanguagesFile(languages, languageFileNames);
    for (qsizetype i = 0; i < fileStrings.size() && i < languageFileNames.size(); ++i) {
        // The blank keeps a last empty text alive: "a" and "" would be joined to "a\n" and read
        // back as one line.
        for (QString& text : fileStrings[i])
            if (text.isEmpty())
                text = QStringLiteral(" ");
        FileManagerSettings::SaveStringToFile(
            GetStringFilesDirectoryPath() + "/" + languageFileNames[i] + FILE_EXTENSION, fileStrings[i].join('\n'));
    }
}

QStringList QuendaStringFileWriter::GetStringsFromFile(const QString& filePath)
{
    QString text = FileManagerSettings::LoadStringFromFile(filePath).value_or(QString());
    text.replace(QLatin1String("\r\n"), QLatin1String("\n"));
    // Splitting an empty string would give one empty text instead of none.
    if (text.isEmpty())
        return {};
    // Only one final line break goes: "a\nb\n" is two texts, "a\n\n" is "a" and an empty one.
    if (text.endsWith('\n'))
        text.chop(1);
    return text.split('\n');
}

QString QuendaStringFileWriter::GetStringFilesDirectoryPath()
{
    const QString folder = QuendaSettings::DataFolder + STRING_FILES_FOLDER_PATH;
    QDir().mkpath(folder);
    return folder;
}

void QuendaStringFileWriter::SaveLanguagesFile(const QStringList& languages, const QStringList& languageFileNames)
{
    QStringList lines;
    // The shorter list sets the end, so a language without a file name is left out.
    for (qsizetype i = 0; i < languages.size() && i < languageFileNames.size(); ++i)
        lines.append(languages[i] + "," + languageFileNames[i]);
    Storage::Write(GetStringFilesDirectoryPath() + "/" + LANGUAGES_FILE + FILE_EXTENSION, lines.join('\n').toUtf8());
}
