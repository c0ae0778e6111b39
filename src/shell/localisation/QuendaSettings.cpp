/*
 * Joins folder and file names into paths without touching the disk, so a returned path may lead to
 * nothing. Resource paths start at the Quenda folder and carry no extension; full paths start at
 * DataFolder, which is read anew at each call and so has to be set before they are asked for.
 */
#include "shell/localisation/QuendaSettings.h"

namespace {

const char* const RESOURCES_BASE_FOLDER = "Quenda";
const char* const COMPLETE_JSON_NAME = "_Quenda";
const char* const LANGUAGES_JSON_NAME = "_Languages";
// The names say JSON, but the files in the data folder end in .txt.
const char* const JSON_FILE_EXTENSION = ".txt";
const char* const QUENDA_FILES_FOLDER = "/Quenda";
const char* const EXPORT_FOLDER = "Export & Import";
// The same folder as for the export, so only the file names keep the two apart.
const char* const IMPORT_FOLDER = "Export & Import";
const char* const EXPORT_FILE_NAME = "Export";
const char* const IMPORT_FILE_NAME = "Import";
const char* const EXPORT_IMPORT_FILES_EXTENSION = ".csv";

} // namespace

QString QuendaSettings::LanguagesJsonResourcesPath()
{
    return GetStringFileResourcesPath(LANGUAGES_JSON_NAME);
}

QString QuendaSettings::GetStringFileResourcesPath(const QString& fileNameNoExtension)
{
    return QString(RESOURCES_BASE_FOLDER) + "/" + fileNameNoExtension;
}

QString QuendaSettings::GetOwnTextsResourcesPath(const QString& fileNameNoExtension)
{
    // "en" becomes "Quenda/own_en".
    return GetStringFileResourcesPath("own_" + fileNameNoExtension);
}

QString QuendaSettings::SportsWordsResourcesPath()
{
    return GetStringFileResourcesPath(QStringLiteral("sports"));
}

QString QuendaSettings::ResourcesBaseFolderFullPath()
{
    return DataFolder + "/Resources/" + RESOURCES_BASE_FOLDER;
}

QString QuendaSettings::LanguagesJsonFullPath()
{
    return GetStringFileFullPath(LANGUAGES_JSON_NAME);
}

QString QuendaSettings::GetStringFileFullPath(const QString& fileNameNoExtension)
{
    // With DataFolder "/work", "en" gives "/work/Resources/Quenda/en.txt".
    return ResourcesBaseFolderFullPath() + "/" + fileNameNoExtension + JSON_FILE_EXTENSION;
}

QString QuendaSettings::CompleteJsonFullPath()
{
    return GetStringFileFullPath(COMPLETE_JSON_NAME);
}

QString QuendaSettings::ExportFolderFullPath()
{
    return DataFolder + QUENDA_FILES_FOLDER + "/" + EXPORT_FOLDER;
}

QString QuendaSettings::ExportFileFullPath()
{
    // This lies beside "Resources", not in it, so the spreadsheet stays out of what gets packed.
    return ExportFolderFullPath() + "/" + EXPORT_FILE_NAME + EXPORT_IMPORT_FILES_EXTENSION;
}

QString QuendaSettings::ImportFolderFullPath()
{
    return DataFolder + QUENDA_FILES_FOLDER + "/" + IMPORT_FOLDER;
}

QString QuendaSettings::ImportFileFullPath()
{
    return ImportFolderFullPath() + "/" + IMPORT_FILE_NAME + EXPORT_IMPORT_FILES_EXTENSION;
}

QString QuendaSettings::ImportFileName()
{
    return IMPORT_FILE_NAME;
}
