#pragma once

#include "input/BoardTool.h"

#include <optional>

/// Takes away the strokes that it sweeps over.
class EraserTool : public BoardTool
{
public:
    void Press(Vector2 screen) override;
    void Move(Vector2 screen) override;
    void Release(Vector2) override { m_Place.reset(); }
    bool IsDown() const { return m_Place.has_value(); }

private:
    std::optional<Vector2> m_Place; ///< none while it touches nothing
};
