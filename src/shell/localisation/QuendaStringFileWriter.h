#pragma once

#include <QList>
#include <QString>
#include <QStringList>

#include <optional>

/// The texts as plain text files, one for each language and a text a line, for translators without a spreadsheet.
class QuendaStringFileWriter
{
public:
    QuendaStringFileWriter() = delete;

    /// Display name and file name of each language; none without a list.
    static std::optional<QList<QStringList>> GetLanguagesInFile();
    static QList<QStringList> ReadStringsFromAllFiles(const QStringList& fileNames);
    /// An empty text becomes a single blank, in the caller's lists too.
    static void SaveStringFiles(const QStringList& languages, const QStringList& languageFileNames,
                                QList<QStringList>& fileStrings);

    /// The lines of any text file.
    static QStringList GetStringsFromFile(const QString& filePath);

private:
    static QString GetStringFilesDirectoryPath();
    static void SaveLanguagesFile(const QStringList& languages, const QStringList& languageFileNames);
};
