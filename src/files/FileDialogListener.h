#pragma once

#include "project/ProjectTasks.h"

/// What is to happen with a file that someone chose. An empty path means that they chose none.
class FileDialogListener
{
public:
    static void OpenBoardFile(const QString& path);
    /// The project is that file's from now on. The callback hears whether it was saved, unless there is no such folder.
    static void SaveBoardFile(const QString& path, ProjectTasks::ProjectSavedCallback callback = {});
    /// Boards of that project are to join the open one.
    static void ImportProjectDelegate(const QString& path);

    using SaveFileCallback = std::function<void(const QString& path)>;
    /// `DialogController::OpenFileDialog`, but in the system's own dialog, for sticks and downloads.
    static void AskElsewhere(bool isOpen, SaveFileCallback callback, bool overrideAction);
};
