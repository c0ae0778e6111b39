#pragma once

#include "engine/Collider.h"
#include "engine/Color.h"
#include "engine/Renderer.h"

class Camera;

/// Draws a frame round something in the scene, as a camera sees it: one side of the box that it fits into.
class BoundingBox : public Component
{
public:
    Handle<Collider> targetCollider; ///< counts before the renderer
    Handle<Renderer> targetRenderer;
    Color lineColor = Color::Clear();
    float width = 5.0f; ///< pixels
    Handle<Camera> cam; ///< none: the main camera

    void SetActive(bool active) { SetEnabled(active); }

protected:
    void OnLateFrame() override;
};
