#include "shell/StandaloneUtils.h"

#include "engine/Interface.h"

#include <QQuickWindow>

void StandaloneUtils::ChangeWindowTitle(const QString& text)
{
    if (QQuickWindow* window = Interface::Window())
        window->setTitle(text);
}

void StandaloneUtils::BringToFront()
{
    QQuickWindow* window = Interface::Window();
    if (!window)
        return;
    window->setWindowStates(window->windowStates() & ~Qt::WindowMinimized);
    window->raise();
    window->requestActivate();
}
