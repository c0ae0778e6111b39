#include "viewer/HeldPointer.h"

#include "engine/Input.h"
#include "engine/Interface.h"

#include <QCursor>
#include <QEvent>
#include <QGuiApplication>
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
}

Vector2 HeldPointer::TakeMovement()
{
    if (!m_IsHeld)
        return Input::MouseMovement();
    // By asking where it is: what events tell, the way back may be part of.
    const QPoint moved = QCursor::pos() - m_Last;
    if (!moved.isNull())
        QCursor::setPos(m_Place);
    m_Last = QCursor::pos();
    return {float(moved.x()), float(-moved.y())};
}

bool HeldPointer::eventFilter(QObject*, QEvent* event)
{
    return m_IsHeld && event->type() == QEvent::MouseMove; // the button under the pointer keeps it
}
