#pragma once

#include <QString>

/// What a desktop shows of the program's window around it. Does nothing without one.
class StandaloneUtils
{
public:
    static void ChangeWindowTitle(const QString& text);
    /// Also when it is minimised. Some desktops only mark the window as wanting to be seen.
    static void BringToFront();
    /// In pixels; the height goes along. No narrower than one can work in, no wider than the screen. A window that
    /// fills the screen stays as it is.
    static void SetWindowWidth(int width);
};
