#include "pictures/DragAndPinchArea.h"

#include "engine/Clock.h"

#include <QLineF>

#include <algorithm>
#include <cmath>

namespace {

constexpr qreal MOVE_THRESHOLD = 0.25;
constexpr qreal PINCH_SCALE = 4000;
constexpr qreal WHEEL_SCALE = 1200; ///< a step of the wheel is a tenth

} // namespace

DragAndPinchArea::DragAndPinchArea(QQuickItem* parent) : QQuickItem(parent)
{
    setAcceptedMouseButtons(Qt::LeftButton);
    setAcceptTouchEvents(true);
    setKeepMouseGrab(true); // or a list around it would scroll instead
    setKeepTouchGrab(true);
}

void DragAndPinchArea::MoveTo(QPointF place)
{
    const QPointF delta = mapFromScene(place) - mapFromScene(m_Last); // the item itself may have moved along
    if (std::max(std::fabs(delta.x()), std::fabs(delta.y())) <= MOVE_THRESHOLD)
        return;
    m_Last = place;
    Q_EMIT moved(delta);
}

void DragAndPinchArea::mousePressEvent(QMouseEvent* event)
{
    m_Last = event->scenePosition();
}

void DragAndPinchArea::mouseMoveEvent(QMouseEvent* event)
{
    MoveTo(event->scenePosition());
}

void DragAndPinchArea::wheelEvent(QWheelEvent* event)
{
    Q_EMIT pinched(event->angleDelta().y() / WHEEL_SCALE, event->position());
}

void DragAndPinchArea::touchEvent(QTouchEvent* event)
{
    std::vector<QPointF> places; // of the fingers that count, in the order in which they came
    const auto find = [event](int id) { return std::ranges::find(event->points(), id, &QEventPoint::id); };
    const std::vector<int> before = m_Fingers;
    std::erase_if(m_Fingers, [&](int id) {
        const auto point = find(id);
        return point == event->points().end() || point->state() == QEventPoint::Released;
    });
    for (const QEventPoint& point : event->points())
        if (point.state() == QEventPoint::Pressed && m_Fingers.size() < 2)
            m_Fingers.push_back(point.id());
    for (const int id : m_Fingers)
        places.push_back(find(id)->scenePosition());
    event->accept();

    const bool isNew = m_Fingers != before;
    if (places.size() == 1)
        isNew ? void(m_Last = places[0]) : MoveTo(places[0]);
    if (places.size() != 2)
        return;
    const QLineF between(mapFromScene(places[0]), mapFromScene(places[1]));
    const qreal distance = between.length();
    if (isNew)
        prevFingersDistance = distance;
    // Touch screens differ in how often they report.
    if (distance != prevFingersDistance && std::exchange(m_LastPinch, Clock::FrameCount()) != Clock::FrameCount())
        Q_EMIT pinched((distance - prevFingersDistance) / PINCH_SCALE, between.center());
}
