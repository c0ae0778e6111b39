#include "ui/popups/UIElementClickThrough.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QStyleHints>

UIElementClickThrough::UIElementClickThrough(QQuickItem* parent) : QQuickItem(parent)
{
    setAcceptedMouseButtons(Qt::AllButtons);
    setAcceptTouchEvents(true);
}

void UIElementClickThrough::SetLetEventsGoThrough(bool let)
{
    setAcceptedMouseButtons(let ? Qt::NoButton : Qt::AllButtons);
    setAcceptTouchEvents(!let);
    m_Pressed.reset();
    Q_EMIT Changed();
}

void UIElementClickThrough::itemChange(ItemChange change, const ItemChangeData& data)
{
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
    const QPointF place = static_cast<QPointerEvent*>(event)->points().first().scenePosition();
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin)
        m_Pressed = IsBesidePopUp(place) ? std::optional(place) : std::nullopt;
    else if (const std::optional<QPointF> pressed = std::exchange(m_Pressed, std::nullopt))
        if ((place - *pressed).manhattanLength() < QGuiApplication::styleHints()->startDragDistance())
            Q_EMIT clicked();
    return false;
}

void UIElementClickThrough::touchEvent(QTouchEvent* event)
{
    const QEventPoint& finger = event->points().first();
    if (event->type() == QEvent::TouchCancel)
        m_Pressed.reset();
    else if (finger.state() == QEventPoint::Pressed)
        m_Pressed = finger.position();
    else if (finger.state() == QEventPoint::Updated)
        MoveTo(finger.position());
    else if (finger.state() == QEventPoint::Released)
        ReleaseAt(finger.position());
}

void UIElementClickThrough::MoveTo(QPointF place)
{
    if (!m_Pressed || (place - *m_Pressed).manhattanLength() < QGuiApplication::styleHints()->startDragDistance())
        return;
    const QPointF from = *std::exchange(m_Pressed, std::nullopt);
    Q_EMIT dragged(from);
}

void UIElementClickThrough::ReleaseAt(QPointF place)
{
    MoveTo(place); // it may have come this far in one go
    if (std::exchange(m_Pressed, std::nullopt))
        Q_EMIT clicked();
}

bool UIElementClickThrough::IsBesidePopUp(QPointF scene) const
{
    return !m_PopUp || !m_PopUp->contains(m_PopUp->mapFromScene(scene));
}
