/*
 * Sets a camera picture's material and coarseness; both setters mark the scene as changed.
 */
#include "engine/PostEffect.h"

#include "engine/Numbers.h"
#include "engine/Scene.h"

void PostEffect::SetMaterial(std::shared_ptr<Material> newMaterial)
{
    material = std::move(newMaterial);
    Scene::MarkChanged();
}

// For 600 target rows, 500 give 1.2, raised to 2; for 1080, 400 give 2.7, rounded to 3.
int PostEffect::PixelSize(int targetHeight) const
{
    // Rather too large than not to be seen.
    return m_Rows <= 0 || targetHeight <= m_Rows ? 1 : std::max(2, Numbers::Round(float(targetHeight) / float(m_Rows)));
}

void PostEffect::SetRows(int rows)
{
    m_Rows = rows;
    Scene::MarkChanged();
}
