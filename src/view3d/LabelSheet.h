#pragma once

#include "engine/Geometry.h"
#include "engine/Renderer.h"

class Camera;

/// Small pictures that stand on one sheet, laid flat over what a camera sees, pixel for pixel. All are drawn in one go.
class LabelSheet
{
public:
    explicit LabelSheet(SceneObject* object);
    void SetSheet(const QImage& sheet);

    // For handlers of Camera::AfterDrawing.
    void Begin(const Camera& camera);
    /// By the lower left corner, in pixels of the picture, and by its part of the sheet. Later ones lie over others.
    void Add(Vector2 corner, const Rect& part);
    void Draw();

private:
    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
    std::shared_ptr<Material> m_Material;
    MeshRenderer* m_Renderer; ///< draws only over finished pictures
    Vector2 m_Size;           ///< of the sheet
    // One pixel of the picture, and its corner, close to the camera:
    Vector3 m_Right;
    Vector3 m_Up;
    Vector3 m_Origin;
};
