#pragma once

#include "project/BoardManager.h"

/// What is to happen with a file that someone chose. An empty path means that they chose none.
class FileDialogListener
{
public:
    static void OpenBoardFile(const QString& path);
    /// The project is that file's from now on. The callback hears whether it was saved, unless there is no such folder.
    static void SaveBoardFile(const QString& path, BoardManager::ProjectSavedCallback callback = {});
};

namespace DialogController {

using SaveFileCallback = std::function<void(const QString& path)>;
/// Lets a person choose a project and opens it, or a name to save the open one under; then the callback hears of it
/// once that has worked. With `overrideAction` the chosen path only goes to the callback.
void OpenFileDialog(bool isOpen, SaveFileCallback callback, bool overrideAction);

} // namespace DialogController
