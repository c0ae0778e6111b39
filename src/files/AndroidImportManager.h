#pragma once

#include <QString>

/// Opens what the system hands over: files and links among the program's arguments, those of a second start, and files
/// dropped on the window. Each waits until it disturbs nothing; of several projects the last one counts.
class AndroidImportManager
{
public:
    /// Asks first when the open project has unsaved changes. Saved teams join the library instead, and a
    /// repository's profile the list of repositories.
    /// One from the online service goes on with its number and bundle there.
    static void AndroidProjectImported(const QString& projectPath, int lumoId = -1, const QString& lumoBundle = {});
    /// One with "/projects" opens the choice of files, others lead into repositories (CustomURLListener).
    static void UriScheme(const QString& uri);
    /// Either of them.
    static void HandOver(const QString& pathOrUri);

    static bool IsProjectWaiting();
};
