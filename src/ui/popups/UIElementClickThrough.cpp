/*
 * Tells clicks beside a pop-up from drags, in two modes. When it keeps events, its own mouse and
 * touch handlers get them; when it lets them through, it accepts none and listens through an event
 * filter on the window. Both modes remember a press in m_Pressed, and taking it out ends the
 * gesture, so one press gives at most one signal.
 */
#include "ui/popups/UIElementClickThrough.h"

#include "engine/Screen.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QStyleHints>

#include <cmath>

namespace {

/// A finger slips while it taps.
bool HasSlippedOnly(const QEventPoint& finger, const QQuickWindow& window)
{
    // Scaled to device pixels before it is compared with the allowed slip.
    const QPointF way = (finger.scenePosition() - finger.scenePressPosition()) * window.effectiveDevicePixelRatio();
    return std::hypot(way.x(), way.y()) <= qreal(Screen::FingerSlip());
}

bool IsClick(QPointF from, QPointF to)
{
    return (to - from).manhattanLength() < QGuiApplication::styleHints()->startDragDistance();
}

} // namespace

UIElementClickThrough::UIElementClickThrough(QQuickItem* parent) : QQuickItem(parent)
{
    setAcceptedMouseButtons(Qt::AllButtons);
    setAcceptTouchEvents(true);
}

void UIElementClickThrough::SetLetEventsGoThrough(bool let)
{
    // The accepted buttons are themselves the stored mode, which LetsEventsGoThrough reads. A
    // pending press is dropped, since its position is in the scene in one mode and in the item in
    // the other.
    setAcceptedMouseButtons(let ? Qt::NoButton : Qt::AllButtons);
    setAcceptTouchEvents(!let);
    m_Pressed.reset();
    Q_EMIT Changed();
}

void UIElementClickThrough::itemChange(ItemChange change, const ItemChangeData& data)
{
    // The window is known only once the item enters a scene, so the filter is installed here.
    if (change == ItemSceneChange && data.window)
        data.window->installEventFilter(this);
    QQuickItem::itemChange(change, data);
}

/// What goes through is only overheard, before anyone gets it.
bool UIElementClickThrough::eventFilter(QObject*, QEvent* event)
{
    if (!isVisible() || !isEnabled() || !LetsEventsGoThrough())
        return false;
    if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::MouseButtonRelease &&
        event->type() != QEvent::TouchBegin && event->type() != QEvent::TouchEnd)
        return false;
    const QEventPoint& point = static_cast<QPointerEvent*>(event)->points().first();
    const QPointF place = point.position(); // of a finger, the scene's own is not known yet
    // A press on the pop-up clears m_Pressed, so its release is no click even if it ends beside
    // the pop-up.
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin)
        m_Pressed = IsBesidePopUp(place) ? std::optional(place) : std::nullopt;
    else if (const std::optional<QPointF> pressed = std::exchange(m_Pressed, std::nullopt))
        if (event->type() == QEvent::TouchEnd ? HasSlippedOnly(point, *window()) : IsClick(*pressed, place))
            Q_EMIT clicked();
    // False passes the event on to its receiver.
    return false;
}

void UIElementClickThrough::touchEvent(QTouchEvent* event)
{
    const QEventPoint& finger = event->points().first();
    if (event->type() == QEvent::TouchCancel)
        m_Pressed.reset();
    else if (finger.state() == QEventPoint::Pressed)
        m_Pressed = finger.position();
    else if (!HasSlippedOnly(finger, *window()))
        Drag();
    else if (finger.state() == QEventPoint::Released)
        Release();
}

void UIElementClickThrough::mouseMoveEvent(QMouseEvent* event)
{
    if (m_Pressed && !IsClick(*m_Pressed, event->position()))
        Drag();
}

void UIElementClickThrough::mouseReleaseEvent(QMouseEvent* event)
{
    mouseMoveEvent(event); // it may have come this far in one go
    Release();
}

void UIElementClickThrough::Drag()
{
    // The exchange empties m_Pressed, so further moves and the release stay silent.
    if (const std::optional<QPointF> from = std::exchange(m_Pressed, std::nullopt))
        Q_EMIT dragged(*from);
}

void UIElementClickThrough::Release()
{
    if (std::exchange(m_Pressed, std::nullopt))
        Q_EMIT clicked();
}

bool UIElementClickThrough::IsBesidePopUp(QPointF scene) const
{
    // Without a pop-up, every place counts as beside it.
    return !m_PopUp || !m_PopUp->contains(m_PopUp->mapFromScene(scene));
}
