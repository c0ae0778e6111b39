#include "ui/widgets/TouchArea.h"

#include <QGuiApplication>
#include <QStyleHints>

TouchArea::TouchArea(QQuickItem* parent) : QQuickMouseArea(parent)
{
    setAcceptTouchEvents(true);
    connect(this, &QQuickMouseArea::preventStealingChanged, this, [this] { setKeepTouchGrab(preventStealing()); });
}

void TouchArea::touchEvent(QTouchEvent* event)
{
    bool isTaken = m_Finger.has_value();
    for (const QEventPoint& point : event->points()) {
        if (point.state() == QEventPoint::Pressed && !m_Finger) {
            isTaken = Press(*event, point);
        } else if (point.id() != m_Finger) {
            continue;
        } else if (point.state() == QEventPoint::Updated) {
            Send(QEvent::MouseMove, *event, point);
        } else if (point.state() == QEventPoint::Released) {
            m_Finger.reset();
            Send(QEvent::MouseButtonRelease, *event, point);
            setHovered(false);
        }
    }
    event->setAccepted(isTaken);
}

bool TouchArea::Press(const QTouchEvent& touch, const QEventPoint& point)
{
    const QStyleHints& hints = *QGuiApplication::styleHints();
    const bool isSecond = touch.timestamp() - m_LastPressTime < ulong(hints.mouseDoubleClickInterval()) &&
                          (point.scenePosition() - m_LastPress).manhattanLength() < hints.touchDoubleTapDistance();
    m_LastPress = point.scenePosition();
    m_LastPressTime = isSecond ? 0 : touch.timestamp();
    m_Finger = point.id();
    if (!Send(QEvent::MouseButtonPress, touch, point)) {
        m_Finger.reset();
        return false;
    }
    if (isSecond)
        Send(QEvent::MouseButtonDblClick, touch, point);
    return true;
}

bool TouchArea::Send(QEvent::Type type, const QTouchEvent& touch, const QEventPoint& point)
{
    const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
    QMouseEvent mouse(type, point.position(), point.scenePosition(), point.globalPosition(), button,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, touch.modifiers(),
                      Qt::MouseEventSynthesizedByQt, touch.pointingDevice());
    mouse.setTimestamp(touch.timestamp());
    switch (type) {
    case QEvent::MouseButtonPress:
        mousePressEvent(&mouse);
        break;
    case QEvent::MouseButtonDblClick:
        mouseDoubleClickEvent(&mouse);
        break;
    case QEvent::MouseMove:
        mouseMoveEvent(&mouse);
        break;
    default:
        mouseReleaseEvent(&mouse);
        break;
    }
    return mouse.isAccepted();
}

void TouchArea::touchUngrabEvent()
{
    m_Finger.reset();
    QQuickMouseArea::touchUngrabEvent();
}
