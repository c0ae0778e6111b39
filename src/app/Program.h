#pragma once

#include "engine/Window.h"

#include <memory>

/// Everything between the application object and the first frame, the same for the program and the scripted user:
/// builds the scene, opens the window on the interface, and takes both down in the right order.
class Program
{
public:
    Program();
    ~Program();

    Window& MainWindow() { return *m_Window; }

private:
    std::unique_ptr<Window> m_Window;
};
