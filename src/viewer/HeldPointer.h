#pragma once

#include "engine/Vectors.h"

#include <QObject>
#include <QPointF>

/// The mouse while it steers the camera: hidden, and put back in its place in each frame, so that no edge of the screen
/// stops it. Qt has no such thing. A finger that steers is left alone.
class HeldPointer : public QObject
{
public:
    HeldPointer();
    ~HeldPointer() override { Hold(false); }

    void Hold(bool isHeld);
    Vector2 TakeMovement(); ///< since the last call, in pixels; y upwards

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    bool m_IsHeld = false;
    QPointF m_Place; ///< on the desktop
    QPointF m_Last;
    Vector2 m_Movement;
    bool m_IsOnItsWayBack = false;
};
