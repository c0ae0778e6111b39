#include "engine/HeldKeys.h"

#include <QGuiApplication>

#if QT_CONFIG(xcb)
#include <X11/XKBlib.h> // its macros go by the names of Qt's events, so nothing else stands here
#endif

void KeepHeldKeysDown()
{
#if QT_CONFIG(xcb)
    if (const auto* x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>())
        XkbSetDetectableAutoRepeat(x11->display(), True, nullptr);
#endif
}
