#pragma once

#include "engine/Vectors.h"

#include <QObject>
#include <QPoint>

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
    QPoint m_Place; ///< on the desktop
    QPoint m_Last;  ///< the same, unless the system lets no program move the pointer
};
