#pragma once

#include "input/BoardTool.h"

/// Draws lines and shapes. On an animated board a line that begins on an object becomes its path.
class PenTool : public BoardTool
{
public:
    void Press(Vector2 screen) override;
    void Move(Vector2 screen) override;
    void Release(Vector2 screen) override;
};
