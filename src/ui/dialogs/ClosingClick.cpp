/*
 * Swallows one press, from its start to its release, if it follows the last one closely in time
 * and place and LeaveOutSecond was called in between. IsSecond decides when the press begins, and
 * m_IsLeftOut carries the decision on to its moves and its release.
 */
#include "ui/dialogs/ClosingClick.h"

#include <QGuiApplication>
#include <QPointerEvent>
#include <QStyleHints>

#include <utility>

ClosingClick::ClosingClick(QObject* parent) : QObject(parent)
{
    qGuiApp->installEventFilter(this); // before the window's own, so that the board hears nothing of it either
}

bool ClosingClick::IsSecond(const QPointerEvent& press)
{
    const QStyleHints& hints = *QGuiApplication::styleHints();
    const QPointF place = press.points().first().scenePosition();
    // With an interval of 400 ms and a drag distance of 10, a press 399 ms later and 19 away is
    // the second; at 400 ms or 20 it is not.
    const bool isSecond = m_LeavesOutSecond &&
                          press.timestamp() - m_PressTime < ulong(hints.mouseDoubleClickInterval()) &&
                          (place - m_Press).manhattanLength() < 2 * hints.startDragDistance();
    m_Press = place;
    m_PressTime = press.timestamp();
    // Each press uses up the request, whether it was left out or not.
    m_LeavesOutSecond = false;
    return isSecond;
}

bool ClosingClick::eventFilter(QObject* receiver, QEvent* event)
{
    if (!receiver->isWindowType())
        return false;
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::TouchBegin:
        m_IsLeftOut = IsSecond(*static_cast<QPointerEvent*>(event));
        break;
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::TouchUpdate:
        break;
    case QEvent::MouseButtonRelease:
    case QEvent::TouchEnd:
    case QEvent::TouchCancel:
        if (std::exchange(m_IsLeftOut, false)) {
            event->accept();
            return true;
        }
        return false;
    default:
        return false;
    }
    if (m_IsLeftOut)
        event->accept(); // or Qt would make a mouse of the finger
    return m_IsLeftOut;
}
