#pragma once

#include "engine/Window.h"

#include <memory>

/// Everything between the application object and the first frame, the same for the program and the scripted user:
/// builds the scene, opens the window on the interface, and takes both down in the right order.
class Program
{
public:
    /// First of all: deployment settings and the sport. That is the one which the arguments name, else that of the
    /// first project handed over, else the one remembered. Throws what people should read.
    static void ReadArguments();
    /// Starts whose arguments name none have this sport from now on.
    static void RememberSport();

    Program();
    ~Program();

    Window& MainWindow() { return *m_Window; }

private:
    std::unique_ptr<Window> m_Window;
};
