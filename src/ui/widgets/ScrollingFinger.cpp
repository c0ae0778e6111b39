#include "ui/widgets/ScrollingFinger.h"

#include "engine/Clock.h"

#include <QGuiApplication>
#include <QStyleHints>
#include <QTouchEvent>

#include <cmath>
#include <functional>

namespace {

bool IsAnyListAround(const QQuickItem& control, const std::function<bool(QQuickFlickable&)>& fits)
{
    for (QQuickItem* item = control.parentItem(); item; item = item->parentItem())
        if (auto* list = qobject_cast<QQuickFlickable*>(item); list && list->isInteractive() && fits(*list))
            return true;
    return false;
}

constexpr const char* LAST_SCROLLED = "lastScrolled";

void HasScrolled(QQuickFlickable& list)
{
    list.setProperty(LAST_SCROLLED, Clock::RealTime());
}

/// By the same measure as Qt's: a list that can move does so from there on.
bool IsPulled(QQuickFlickable& list, QPointF from, QPointF to)
{
    const bool isAcross = list.flickableDirection() == QQuickFlickable::AutoFlickDirection
                              ? list.contentWidth() > list.width()
                              : list.flickableDirection() == QQuickFlickable::HorizontalFlick;
    const QPointF way = list.mapFromScene(to) - list.mapFromScene(from);
    const bool isPulled = std::fabs(isAcross ? way.x() : way.y()) > QGuiApplication::styleHints()->startDragDistance();
    if (isPulled)
        HasScrolled(list);
    return isPulled;
}

} // namespace

void ScrollingFinger::Press(const QQuickItem& control, QPointF place)
{
    m_Press = place;
    m_HasStopped = IsAnyListAround(control, &Stops);
}

bool ScrollingFinger::Scrolls(const QQuickItem& control, QPointF place) const
{
    return m_HasStopped ||
           IsAnyListAround(control, [&](QQuickFlickable& list) { return IsPulled(list, m_Press, place); });
}

/// It moves, or has come to its end while the finger was on its way to stop it, or was there already.
bool ScrollingFinger::Stops(QQuickFlickable& list)
{
    constexpr double REACTION = 0.3; // seconds

    if (!list.property(LAST_SCROLLED).isValid()) { // whoever sets it moving has to touch it first
        list.setProperty(LAST_SCROLLED, -REACTION);
        QObject::connect(&list, &QQuickFlickable::movementEnded, &list, [&list] { HasScrolled(list); });
    }
    return list.isMoving() || Clock::RealTime() - list.property(LAST_SCROLLED).toDouble() < REACTION;
}

void ScrollGuard::SetControl(QQuickItem* control)
{
    m_Control = control;
    control->setAcceptTouchEvents(true); // or a closed drop-down gets only the mouse that Qt makes of the finger
    control->installEventFilter(this);
}

bool ScrollGuard::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::TouchBegin && event->type() != QEvent::TouchUpdate &&
        event->type() != QEvent::TouchEnd)
        return false;
    const QPointF place = static_cast<QTouchEvent*>(event)->points().first().scenePosition();
    if (event->type() == QEvent::TouchBegin)
        m_Finger.Press(*m_Control, place);
    if (event->type() == QEvent::TouchUpdate || m_Control->keepTouchGrab() || !m_Finger.Scrolls(*m_Control, place))
        return false;
    if (event->type() == QEvent::TouchEnd)
        m_Control->ungrabTouchPoints();
    event->accept();
    return true;
}
