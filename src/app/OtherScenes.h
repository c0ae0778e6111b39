#pragma once

#include "engine/Window.h"

/// What the program can show in place of the board, for those who work on it: "--scene NAME". Such a run keeps to
/// itself: it takes no files from other starts and passes none on.
namespace OtherScenes {

/// Builds the scene and puts its look into the window. Throws an error for people to read when there is none of that
/// name.
void Show(const QString& name, Window& window);

} // namespace OtherScenes
