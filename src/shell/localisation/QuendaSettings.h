#pragma once

#include <QString>

/// Where the files of the texts are: among the packed assets while the program runs, and in a data folder while the
/// texts are worked on. That folder's "Resources" is what gets packed.
class QuendaSettings
{
public:
    static constexpr const char* VERSION = "0.9.0";
#ifdef Q_OS_WIN
    static constexpr const char* LINE_BREAK = "\r\n";
#else
    static constexpr const char* LINE_BREAK = "\n";
#endif

    QuendaSettings() = delete;

    // Packed assets, without extension.
    static QString LanguagesJsonResourcesPath();
    static QString GetStringFileResourcesPath(const QString& fileNameNoExtension);
    static QString GetOwnTextsResourcesPath(const QString& fileNameNoExtension);
    static QString SportsWordsResourcesPath();

    inline static QString DataFolder; ///< set by whoever works on the texts
    static QString ResourcesBaseFolderFullPath();
    static QString LanguagesJsonFullPath();
    static QString GetStringFileFullPath(const QString& fileNameNoExtension);
    static QString CompleteJsonFullPath();
    static QString ExportFolderFullPath();
    static QString ExportFileFullPath();
    static QString ImportFolderFullPath();
    static QString ImportFileFullPath();
    static QString ImportFileName();
};
