#pragma once

#include <QString>

/// Opens what the system hands over: files and links among the program's arguments, those of a second start, and files
/// dropped on the window. Each waits until it disturbs nothing; of several projects the last one counts.
class AndroidImportManager
{
public:
    /// Asks first when the open project has unsaved changes. Saved teams join the library instead, and a
    /// repository's profile the list of repositories.
    static void AndroidProjectImported(const QString& projectPath);
    /// One with "/projects" opens the choice of files.
    static void UriScheme(const QString& uri);
    /// Either of them.
    static void HandOver(const QString& pathOrUri);

    static bool IsProjectWaiting();
};
