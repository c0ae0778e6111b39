#include "engine/PostEffect.h"

#include "engine/Scene.h"

void PostEffect::SetMaterial(std::shared_ptr<Material> newMaterial)
{
    material = std::move(newMaterial);
    Scene::MarkChanged();
}

void PostEffect::SetRows(int rows)
{
    m_Rows = rows;
    Scene::MarkChanged();
}
