#pragma once

#include <QString>

// The other side of RealWindow: what a test with a real mouse and real keys needs from the program and its desktop.

/// The program as people have it, with the machine's clock and the system's dialogs. On standard input it is asked for
/// its "state", which also names the element that takes the `keys`, for the size in which its picture is "shown" whole,
/// "WxH", and by any other line for the place of the element of that name on the screen, "X Y". It answers each in its
/// next frame with one line, which is empty where there is none, and while it is busy or something moves.
int RunWatched();

/// A small window, from which the mouse can pull a file as from a file manager. It says when it is "shown", and that
/// the window below the mouse has "taken" the file, should it be let go there.
int OfferFile(const QString& path);
