#pragma once

#include <QString>

#include <functional>

/// Another project takes the place of the open one, or of its file: a file is dropped on the window, the browser moves
/// one, a drive brings one.
namespace Takeover {

/// False while the open project is in someone's hand, an export draws it, or it is being opened or saved.
bool IsAtRest();
/// Nor is there a dialog that would go on with it. Whoever opens another project by themselves waits for their turn
/// first:
///
///     while (!Takeover::IsSafe())
///         co_await Wait::NextFrame();
bool IsSafe();

/// Whether the open project is this file's, or that of one in this folder.
bool IsOpenProject(const QString& path);
/// It goes along with its file, or saving would make a second one in the old place.
void Follow(const QString& from, const QString& to);
/// Its file is gone, or about to be another project's: from now on saving asks for a name. False when it is not its
/// file. Whoever leaves no copy of that behind calls `OpenProject::SetEdited(true)`, too: the board holds the last
/// one.
bool Part(const QString& path);

// ---- With a word first
/// Whether there are unsaved changes. What someone has in hand ends and counts, too.
bool IsEdited();
/// False: saving asks for a name.
bool HasFileOfItsOwn();
/// Saves the project; `next` follows once that is done, and never if it is not.
void SaveAndThen(std::function<void()> next);
/// Asks whether to save unsaved changes first; `next` follows without them, too, but not after Cancel. `question`:
/// where people have to know more.
void AskAndThen(std::function<void()> next, const QString& question = {});

} // namespace Takeover
