#include "input/EraserTool.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "input/InputController.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "ui/UIUtils.h"

#include <algorithm>
#include <cmath>

void EraserTool::Press(Vector2 screen)
{
    m_Place = screen;
    Move(screen);
}

void EraserTool::Move(Vector2 screen)
{
    if (!m_Place)
        return;
    constexpr float REACH = 100.0f;
    constexpr float STEP = 8.0f; ///< physical pixels: a quick hand leaves no stroke out
    const Vector2 from = *m_Place, way = screen - from;
    const int steps = 1 + int(std::max(std::fabs(way.x), std::fabs(way.y)) / STEP);
    for (int i = 1; i <= steps; ++i) {
        const Vector2 place = from + way * (float(i) / float(steps));
        if (UIUtils::IsPointerOverUIObjectPrecise(place))
            continue;
        for (const RayHit& hit : Rays::AllToSphere(Camera::Main()->RayThrough(place), InputController::ERASER_RADIUS,
                                                   REACH, Layers::Mask(Layers::INK)))
            if (const auto* ink = hit.collider->Object()->Find<InkSelectableObject>();
                ink && !ink->StrokeIsLocked() &&
                OpenProject::m_CurrentBoardView->DeleteStroke(ink->GetStrokeGameObject()->m_AssociatedStroke))
                break; // the nearest one that can go
    }
    m_Place = screen;
}
