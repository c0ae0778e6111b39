#pragma once

#include "input/BoardTool.h"

/// Draws lines and shapes. On an animated board a line that begins on an object becomes its path.
class PenTool : public BoardTool
{
public:
    void Press(Vector2 screen) override;
    void Move(Vector2 screen) override;
    void Release(Vector2 screen) override;

    bool IsDown() const;
    /// What is drawn ends here, although the hand may go on: a curve without its bend is straight, a polygon with three
    /// corners closes.
    void Finish(Vector2 screen);
    void TakeBack(); ///< the press was no line

private:
    /// Where the pointer is or, when it has left what is seen of the board, where it did: nobody reaches what ends
    /// there.
    Vector2 SeenPlace(Vector2 screen);
    bool BeginsWhereSideEnded(Vector2 screen) const;
    void EndSide(Vector2 screen);
    void FinishStroke();

    bool m_IsDown = false;
    Vector2 m_Pressed;
    Vector2 m_LastSeen;       ///< where the pointer was
    bool m_SideEnded = false; ///< the polygon's last corner was set where a dragged side ended, not by a press
};
