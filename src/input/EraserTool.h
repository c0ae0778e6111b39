#pragma once

#include "input/BoardTool.h"

/// Takes away the strokes that it sweeps over.
class EraserTool : public BoardTool
{
public:
    void Press(Vector2 screen) override;
    void Move(Vector2 screen) override;
    void Rest(Vector2 screen) { m_Place = screen; } ///< it takes nothing away on its way there

private:
    Vector2 m_Place;
};
