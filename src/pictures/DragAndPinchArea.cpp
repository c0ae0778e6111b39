#include "pictures/DragAndPinchArea.h"

#include <QLineF>

#include <algorithm>
#include <cmath>

namespace {

constexpr qreal MOVE_THRESHOLD = 0.25;
constexpr qreal WHEEL_SCALE = 1200; ///< a step of the wheel is a tenth

} // namespace

DragAndPinchArea::DragAndPinchArea(QQuickItem* parent) : QQuickItem(parent)
{
    setAcceptedMouseButtons(Qt::LeftButton);
    setAcceptTouchEvents(true);
    setKeepMouseGrab(true); // or a list around it would scroll instead
    setKeepTouchGrab(true);
}

void DragAndPinchArea::MoveTo(QPointF place, qreal threshold)
{
    const QPointF delta = mapFromScene(place) - mapFromScene(m_Last); // the item itself may have moved along
    if (std::max(std::fabs(delta.x()), std::fabs(delta.y())) <= threshold)
        return;
    m_Last = place;
    Q_EMIT moved(delta);
}

void DragAndPinchArea::mousePressEvent(QMouseEvent* event)
{
    m_Last = event->scenePosition();
    Q_EMIT pressed(event->position(), true);
}

void DragAndPinchArea::mouseMoveEvent(QMouseEvent* event)
{
    MoveTo(event->scenePosition(), MOVE_THRESHOLD);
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
        if (point.state() == QEventPoint::Pressed && m_Fingers.size() < 2) {
            m_Fingers.push_back(point.id());
            Q_EMIT pressed(point.position(), m_Fingers.size() == 1);
        }
    for (const int id : m_Fingers)
        places.push_back(find(id)->scenePosition());
    event->accept();

    if (places.empty())
        return;
    const QPointF middle = (places.front() + places.back()) / 2;
    const qreal distance = std::max(1.0, QLineF(places.front(), places.back()).length());
    if (m_Fingers != before) {
        m_Last = middle;
        prevFingersDistance = distance;
        return;
    }
    MoveTo(middle, places.size() == 1 ? MOVE_THRESHOLD : 0);
    if (const qreal before = std::exchange(prevFingersDistance, distance); distance != before)
        Q_EMIT pinched(distance / before - 1, mapFromScene(middle));
}
