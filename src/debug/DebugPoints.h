#pragma once

#include "board/ink/InkSpace.h"
#include "debug/Gizmos.h"

/// Shows points of ink as balls on the field: for each list a colour, from white to cyan.
class DebugPoints : public Gizmos
{
public:
    DebugPoints() { instance = this; }
    inline static Handle<DebugPoints> instance; ///< the last one made

    std::vector<std::vector<Point>> debugPoints; ///< whoever has some adds them here
    float gizmoSize = 0.1f;

protected:
    void OnDrawGizmos() override;
};
