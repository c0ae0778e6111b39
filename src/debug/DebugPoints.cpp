/*
 * Turns stroke points from ink space into world places by way of the field's bounds and the ink
 * object's transform, and draws a ball at each.
 */
#include "debug/DebugPoints.h"

#include "engine/Collider.h"
#include "scene2d/FieldController.h"
#include "scene2d/ink/StrokesParent.h"

void DebugPoints::OnDrawGizmos()
{
    const Collider* const field = FieldController::GetInFieldCoreGameObjectCollider();
    if (!field)
        return;
    const InkSpace space(field->WorldBounds());
    const SceneObject& ink = *StrokesParent::Instance(); // lies on the ground in the 3D view
    const float radius = gizmoSize * ink.WorldScale().x;
    // Four lists give red 1, 0.75, 0.5 and 0.25; with no lists the loop does not run.
    const float step = 1.0f / float(debugPoints.size());
    for (size_t list = 0; list < debugPoints.size(); ++list)
        for (const Point& point : debugPoints[list])
            DrawSphere(ink.PointToWorld(space.GetPointInWorldSpace(point)), radius, {1.0f - step * float(list), 1, 1});
}
