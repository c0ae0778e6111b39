#include "scene2d/ink/InkRenderer.h"

#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

/// Draws another of its meshes.
class InkRenderer::Lower : public Renderer
{
public:
    Lower(InkRenderer& ink, std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material)
        : m_Ink(ink), m_Mesh(std::move(mesh))
    {
        SetSharedMaterial(std::move(material));
    }
    std::shared_ptr<Mesh> CurrentMesh() override
    {
        m_Ink.CurrentMesh(); // renews all
        return m_Mesh;
    }

private:
    InkRenderer& m_Ink;
    std::shared_ptr<Mesh> m_Mesh;
};

InkRenderer::InkRenderer(SceneObject* field) : m_Field(field), m_DrawnSpace(Space())
{
    SetSharedMaterial(InkMaterial());
}

void InkRenderer::OnCreated()
{
    // A line and its arrow lie over each other: that place is to look like the rest of them.
    const std::shared_ptr<Material> faint = InkMaterial(-1);
    faint->Set(QStringLiteral("_Once"), 1.0f);
    Object()->Add<Lower>(*this, m_FaintMesh, faint);
    const auto fills = std::make_shared<Material>(Shaders::TRANSPARENT);
    fills->SetQueue(1996, 1); // over the zones that players control, under texts
    Object()->Add<Lower>(*this, m_FillsMesh, fills);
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

void InkRenderer::StrokeMoved(const StrokeGameObject& stroke)
{
    if (m_Valid)
        for (const Share& share : m_Shares)
            if (share.stroke == &stroke) {
                Place(share);
                share.mesh->Changed();
            }
    Scene::MarkChanged();
}

void InkRenderer::Append(Mesh& mesh, const StrokeGameObject& stroke, int level)
{
    const StrokeGameObject::Part& part = stroke.Drawn(static_cast<StrokeGameObject::Level>(level));
    if (part.Points.empty())
        return;
    const Share& share = m_Shares.emplace_back(Share{&stroke, level, &mesh, mesh.Points.size()});
    mesh.Points.resize(share.firstPoint + part.Points.size());
    Place(share);
    mesh.Colors.insert(mesh.Colors.end(), part.Colors.begin(), part.Colors.end());
    for (const int index : part.Indices)
        mesh.Indices.push_back(int(share.firstPoint) + index);
}

void InkRenderer::Place(const Share& share)
{
    const Vector3 way = share.stroke->m_InkGameObject()->LocalPosition();
    std::ranges::transform(share.stroke->Drawn(static_cast<StrokeGameObject::Level>(share.level)).Points,
                           share.mesh->Points.begin() + std::ptrdiff_t(share.firstPoint),
                           [way](Vector3 point) { return point + way; });
}

std::shared_ptr<Mesh> InkRenderer::CurrentMesh()
{
    const InkSpace space = Space(); // changes with the kind of field
    if (m_Valid && m_DrawnSpace == space)
        return m_Mesh;
    m_DrawnSpace = space;
    std::vector<const StrokeGameObject*> strokes;
    for (const SceneObject* child : Object()->Children())
        if (const auto* component = child->Find<InkSelectableObject>()) {
            const std::shared_ptr<StrokeGameObject> stroke = component->GetStrokeGameObject();
            if (stroke->PlacedIn() != space)
                stroke->Refresh();
            strokes.push_back(stroke.get());
        }
    m_Valid = true;
    m_Shares.clear();
    const auto append = [&](Mesh& mesh, StrokeGameObject::Level level) {
        for (const StrokeGameObject* stroke : strokes)
            Append(mesh, *stroke, level);
    };
    m_Mesh->Clear();
    for (const auto level :
         {StrokeGameObject::RIMS, StrokeGameObject::RINGS, StrokeGameObject::EDGES, StrokeGameObject::STROKES})
        append(*m_Mesh, level);
    m_Mesh->Changed();
    m_FillsMesh->Clear();
    append(*m_FillsMesh, StrokeGameObject::FILLS);
    m_FillsMesh->Changed();
    std::ranges::reverse(strokes); // of what is drawn only once, the first lies on top
    m_FaintMesh->Clear();
    for (const auto level : {StrokeGameObject::FAINT_STROKES, StrokeGameObject::FAINT_EDGES, StrokeGameObject::SHADOWS})
        append(*m_FaintMesh, level);
    m_FaintMesh->Changed();
    return m_Mesh;
}

std::shared_ptr<Material> InkRenderer::InkMaterial(int above)
{
    const int queue = RemoteSettingsWrapper::GetInt(QStringLiteral("INK_SHADER_QUEUE"), 2995);
    return std::make_shared<Material>(Shaders::TRANSPARENT, queue + above);
}
