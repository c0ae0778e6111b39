#include "viewer/HeldPointer.h"

#include "engine/Input.h"
#include "engine/Interface.h"

#include <QCursor>
#include <QGuiApplication>
#include <QMouseEvent>
#include <QQuickWindow>

HeldPointer::HeldPointer()
{
    if (QQuickWindow* const window = Interface::Window())
        window->installEventFilter(this);
}

void HeldPointer::Hold(bool isHeld)
{
    if (std::exchange(m_IsHeld, isHeld) == isHeld)
        return;
    if (!isHeld)
        return QGuiApplication::restoreOverrideCursor();
    QGuiApplication::setOverrideCursor(Qt::BlankCursor);
    m_Place = m_Last = QCursor::pos();
    m_Movement = {};
    m_IsOnItsWayBack = false;
}

Vector2 HeldPointer::TakeMovement()
{
    if (!Input::Touches().empty())
        return Input::MouseMovement();
    if (m_IsHeld && m_Last != m_Place && !m_IsOnItsWayBack) {
        QCursor::setPos(m_Place.toPoint());
        m_IsOnItsWayBack = true;
    }
    return std::exchange(m_Movement, {});
}

bool HeldPointer::eventFilter(QObject*, QEvent* event)
{
    if (!m_IsHeld || event->type() != QEvent::MouseMove)
        return false;
    const QPointF place = static_cast<QMouseEvent*>(event)->globalPosition();
    // The way back is none of a hand's. Elsewhere it may have moved on before the pointer was put back.
    if (m_IsOnItsWayBack && (place - m_Place).manhattanLength() < 2)
        m_IsOnItsWayBack = false;
    else
        m_Movement += Vector2(float(place.x() - m_Last.x()), float(m_Last.y() - place.y()));
    m_Last = place;
    return true; // the control under the pointer keeps it
}
