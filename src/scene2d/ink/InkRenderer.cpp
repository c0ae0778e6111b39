#include "scene2d/ink/InkRenderer.h"

#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/RemoteSettingsWrapper.h"

InkRenderer::InkRenderer(SceneObject* field) : m_Field(field)
{
    SetSharedMaterial(InkMaterial());
}

InkSpace InkRenderer::Space() const
{
    const Collider* collider = m_Field ? m_Field->Find<Collider>() : nullptr;
    return InkSpace(collider ? collider->WorldBounds() : Bounds{});
}

void InkRenderer::StrokesChanged()
{
    m_Valid = false;
    Scene::MarkChanged();
}

std::shared_ptr<Mesh> InkRenderer::CurrentMesh()
{
    if (m_Valid)
        return m_Mesh;
    m_Valid = true;
    m_Mesh->Clear();
    for (const SceneObject* child : Object()->Children())
        if (const auto* stroke = child->Find<InkSelectableObject>()) {
            const Mesh& part = stroke->GetStrokeGameObject()->Drawn();
            const int first = static_cast<int>(m_Mesh->Points.size());
            for (const Vector3& point : part.Points)
                m_Mesh->Points.push_back(point + child->LocalPosition());
            m_Mesh->Colors.insert(m_Mesh->Colors.end(), part.Colors.begin(), part.Colors.end());
            for (const int index : part.Indices)
                m_Mesh->Indices.push_back(first + index);
        }
    m_Mesh->Changed();
    return m_Mesh;
}

std::shared_ptr<Material> InkRenderer::InkMaterial(bool above)
{
    const int queue = RemoteSettingsWrapper::GetInt(QStringLiteral("INK_SHADER_QUEUE"), 2995);
    return std::make_shared<Material>(Shaders::TRANSPARENT, above ? queue + 1 : queue);
}
