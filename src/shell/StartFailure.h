#pragma once

#include <QString>

/// Says in a window why the program cannot start, and waits until it is closed. Needs neither OpenGL nor the interface,
/// as one of them may be what is missing.
namespace StartFailure {

void Show(const QString& text);
/// What to say when there is no OpenGL, in the device's language.
QString NoGraphicsText();

} // namespace StartFailure
