#include "scene2d/ink/InkOverlay.h"

#include "engine/Collider.h"

InkOverlay::InkOverlay(SceneObject* field, std::shared_ptr<::Ink> ink)
    : m_ParentGameObject(field), m_Ink(std::move(ink))
{
}

InkSpace InkOverlay::Space() const
{
    const Collider* collider = m_ParentGameObject ? m_ParentGameObject->Find<Collider>() : nullptr;
    return InkSpace(collider ? collider->WorldBounds() : Bounds{});
}

bool InkOverlay::DeleteStroke(const Stroke* stroke)
{
    if (stroke->IsLocked())
        return false;
    m_Ink->DeleteStroke(stroke);
    return true;
}
