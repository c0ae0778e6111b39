/*
 * Hands the current world bounds of one target to Drawing in each late frame, because lines there
 * are cleared every frame.
 */
#include "debug/BoundingBox.h"

#include "debug/Drawing.h"
#include "engine/Camera.h"

void BoundingBox::OnLateFrame()
{
    const Camera* const camera = cam ? cam.Get() : Camera::Main();
    if (targetCollider)
        Drawing::DrawLine(targetCollider->WorldBounds(), lineColor, width, camera);
    else if (targetRenderer)
        Drawing::DrawLine(targetRenderer->WorldBounds(), lineColor, width, camera);
}
