#pragma once

#include "engine/Vectors.h"

/// What the board does with the pointer while an editing mode is chosen. InputController hands each press, and what
/// follows it, to the mode's tool. Places are physical pixels of the window.
class BoardTool
{
public:
    virtual ~BoardTool() = default;

    virtual void Press(Vector2 screen) = 0;
    virtual void Move(Vector2 screen) = 0;
    /// May never come: the mode can change during a press, and the next tool hears the rest.
    virtual void Release(Vector2 /*screen*/) {}
};
