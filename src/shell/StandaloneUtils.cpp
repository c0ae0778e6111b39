/*
 * Changes the title, state and size of the window that the interface has at the moment of the
 * call.
 */
#include "shell/StandaloneUtils.h"

#include "engine/Interface.h"
#include "engine/Screen.h"

#include <QQuickWindow>
#include <QScreen>

#include <algorithm>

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
    // Clears only this flag, so a maximised window comes back maximised.
    window->setWindowStates(window->windowStates() & ~Qt::WindowMinimized);
    window->raise();
    window->requestActivate();
}

void StandaloneUtils::SetWindowWidth(int width)
{
    constexpr int LEAST = 640;
    QQuickWindow* window = Interface::Window();
    if (!window || !window->screen() || window->visibility() == QWindow::FullScreen)
        return;
    const qreal ratio = window->effectiveDevicePixelRatio();
    // Qt gives the screen in device-independent units. The lower bound keeps the range valid for
    // clamp on a screen narrower than LEAST.
    const int most = std::max(LEAST, int(window->screen()->availableSize().width() * ratio));
    width = std::clamp(width, LEAST, most);
    // From 1280 by 720, a width of 1920 gives a height of 1080.
    if (width != Screen::Width())
        window->resize((QSizeF(width, int(qint64(Screen::Height()) * width / Screen::Width())) / ratio).toSize());
}
