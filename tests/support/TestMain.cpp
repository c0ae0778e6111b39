#include "engine/Scene.h"
#include "engine/Window.h"
#include "support/LeakCheck.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

/// Only a real display brings OpenGL along.
const char* Platform()
{
#ifdef NEEDS_GRAPHICS_CARD
    if (qEnvironmentVariableIsSet("DISPLAY"))
        return "xcb";
#endif
    return "offscreen";
}

} // namespace

// Every test program runs without a window and in an empty home of its own.
int main(int argc, char** argv)
{
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", Platform());
    if (qgetenv("QT_QPA_PLATFORM") == "offscreen") {
        qputenv("QT_QUICK_BACKEND", "software");
        qputenv("QT_QPA_OFFSCREEN_NO_GLX", "1"); // no OpenGL, be there a display or not
    }
    QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    testing::InitGoogleTest(&argc, argv);
#ifdef NEEDS_GRAPHICS_CARD
    Window::Prepare();
#endif
    QGuiApplication application(argc, argv);
    LoadFonts();
    const int result = RUN_ALL_TESTS();
    Scene::Clear(); // a test may leave its scene standing
    CheckLeaks();
    return result;
}
