#include "scene2d/ink/InkRenderer.h"

#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/RemoteSettingsWrapper.h"

namespace {

void Append(Mesh& mesh, const Mesh& part, Vector3 way)
{
    const int first = static_cast<int>(mesh.Points.size());
    for (const Vector3& point : part.Points)
        mesh.Points.push_back(point + way);
    mesh.Colors.insert(mesh.Colors.end(), part.Colors.begin(), part.Colors.end());
    for (const int index : part.Indices)
        mesh.Indices.push_back(first + index);
}

} // namespace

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
    std::vector<std::pair<const StrokeGameObject*, Vector3>> strokes;
    for (const SceneObject* child : Object()->Children())
        if (const auto* stroke = child->Find<InkSelectableObject>())
            strokes.emplace_back(stroke->GetStrokeGameObject().get(), child->LocalPosition());
    for (int level = 0; level < StrokeGameObject::LEVELS; ++level)
        for (const auto& [stroke, way] : strokes)
            Append(*m_Mesh, stroke->Drawn(level), way);
    m_Mesh->Changed();
    return m_Mesh;
}

std::shared_ptr<Material> InkRenderer::InkMaterial(bool above)
{
    const int queue = RemoteSettingsWrapper::GetInt(QStringLiteral("INK_SHADER_QUEUE"), 2995);
    return std::make_shared<Material>(Shaders::TRANSPARENT, above ? queue + 1 : queue);
}
