#pragma once

#include "board/BoardManager.h"

/// What is to happen with a file that someone chose. An empty path means that they chose none.
class FileDialogListener
{
public:
    static void OpenBoardFile(const QString& path);
    /// The project is that file's from now on. The callback hears whether it was saved, unless there is no such folder.
    static void SaveBoardFile(const QString& path, BoardManager::ProjectSavedCallback callback = {});
};
