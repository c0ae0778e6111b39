#include "ui/widgets/TouchArea.h"

#include <QGuiApplication>
#include <QStyleHints>

#include <utility>

TouchArea::TouchArea(QQuickItem* parent) : QQuickMouseArea(parent)
{
    setAcceptTouchEvents(true);
    connect(this, &QQuickMouseArea::preventStealingChanged, this, [this] { setKeepTouchGrab(preventStealing()); });
}

void TouchArea::mousePressEvent(QMouseEvent* event)
{
    if (m_FingersOnly && event->source() == Qt::MouseEventNotSynthesized) {
        event->ignore();
        return;
    }
    m_LastPress = event->scenePosition();
    QQuickMouseArea::mousePressEvent(event);
}

void TouchArea::mouseReleaseEvent(QMouseEvent* event)
{
    s_LastTap = {event->timestamp(), m_LastPress, this, m_Subject};
    QQuickMouseArea::mouseReleaseEvent(event);
}

/// The second press came just before.
void TouchArea::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (s_LastTap && HasComeBelow(*s_LastTap))
        mouseUngrabEvent(); // its release does nothing
    else
        QQuickMouseArea::mouseDoubleClickEvent(event);
}

void TouchArea::touchEvent(QTouchEvent* event)
{
    bool isTaken = m_Finger.has_value();
    for (const QEventPoint& point : event->points()) {
        if (point.state() == QEventPoint::Pressed && !m_Finger) {
            isTaken = Press(*event, point);
            continue;
        }
        if (point.id() != m_Finger)
            continue;
        LetGoOfScrolling(point);
        if (point.state() == QEventPoint::Updated && !m_IsIdle)
            Send(QEvent::MouseMove, *event, point);
        else if (point.state() == QEventPoint::Released)
            Release(*event, point);
    }
    event->setAccepted(isTaken);
}

bool TouchArea::Press(const QTouchEvent& touch, const QEventPoint& point)
{
    const QStyleHints& hints = *QGuiApplication::styleHints();
    const ulong interval = ulong(hints.mouseDoubleClickInterval());
    m_Finger = point.id();
    m_Scrolling.Press(*this, point.scenePosition());
    m_IsIdle =
        isEnabled() && (m_Scrolling.Scrolls(*this, point.scenePosition()) ||
                        (s_LastTap && touch.timestamp() - s_LastTap->time < interval && HasComeBelow(*s_LastTap)));
    if (m_IsIdle)
        return true;

    const bool isSecond = touch.timestamp() - m_LastPressTime < interval &&
                          (point.scenePosition() - m_LastPress).manhattanLength() < 2 * hints.startDragDistance();
    m_LastPressTime = isSecond ? 0 : touch.timestamp();
    if (!Send(QEvent::MouseButtonPress, touch, point)) {
        m_Finger.reset();
        return false;
    }
    if (isSecond)
        Send(QEvent::MouseButtonDblClick, touch, point);
    return true;
}

bool TouchArea::HasComeBelow(const Tap& tap) const
{
    const bool isSame = tap.area == this && tap.subject == m_Subject;
    return !isSame && contains(mapFromScene(tap.place));
}

/// As if the list had taken the finger, which it does only while it can move.
void TouchArea::LetGoOfScrolling(const QEventPoint& point)
{
    if (keepTouchGrab() || !m_Scrolling.Scrolls(*this, point.scenePosition()) || std::exchange(m_IsIdle, true))
        return;
    QQuickMouseArea::touchUngrabEvent();
    setHovered(false);
}

void TouchArea::Release(const QTouchEvent& touch, const QEventPoint& point)
{
    m_Finger.reset();
    if (m_IsIdle)
        return;
    Send(QEvent::MouseButtonRelease, touch, point);
    setHovered(false);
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
