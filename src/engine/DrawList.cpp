#include "engine/DrawList.h"

#include "engine/ModelRenderer.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"

#include <algorithm>
#include <span>

namespace {

/// Meshes with more points stay in the card's memory.
constexpr size_t SMALL_MESH = 256;
constexpr float ALWAYS = 8.0f; ///< the "_ZTest" that ignores what stands in front
constexpr float SHADOW_HEIGHT = 0.006f;

template <class Visitor>
void VisitRenderers(int mask, const Visitor& visitor)
{
    const std::vector<Renderer*>& renderers = Scene::Renderers();
    for (size_t i = 0; i < renderers.size(); ++i) // a mesh that is made now may bring others
        if (mask & Layers::Mask(renderers[i]->Object()->Layer))
            visitor(renderers[i]);
}

bool CanJoin(const DrawList::Step& a, const DrawList::Step& b)
{
    return !a.mesh && !b.mesh && !a.model && !b.model && a.firstIndex + a.indexCount == b.firstIndex &&
           a.texture == b.texture && a.isLit == b.isLit && a.isAlwaysInFront == b.isAlwaysInFront &&
           a.writesDepth == b.writesDepth && a.isOneSided == b.isOneSided && a.isShadow == b.isShadow &&
           (a.isShadow || (!a.coversOnce && !b.coversOnce)) && a.isDepthOnly == b.isDepthOnly &&
           a.keepsEdges == b.keepsEdges && a.highlight == b.highlight;
}

void Append(std::vector<DrawList::Step>& steps, const DrawList::Step& step)
{
    if (!steps.empty() && CanJoin(steps.back(), step))
        steps.back().indexCount += step.indexCount;
    else
        steps.push_back(step);
}

} // namespace

void DrawList::Clear(const Camera& camera)
{
    m_Eye = camera.Orthographic ? std::nullopt : std::optional(camera.Object()->Position());
    m_Light = camera.Light();
    m_PanoramaSpread = camera.Panoramic ? std::optional(camera.HalfView(1.0f)) : std::nullopt;
    m_Items.clear();
    m_ItemSteps.clear();
    m_Steps.clear();
    ++m_Picture;
    m_UsedIndices = 0;
    if (m_Vertices.size() > 2 * std::exchange(m_UsedVertices, 0)) { // mostly of what is gone
        m_Placed.clear();
        m_Vertices.clear();
    }
}

bool DrawList::IsEmpty(const Camera& camera)
{
    bool isEmpty = true;
    VisitRenderers(camera.Mask, [&](Renderer* renderer) {
        const std::shared_ptr<Mesh> mesh = renderer->CurrentMesh();
        isEmpty &= mesh ? mesh->Indices.empty() : !dynamic_cast<ModelRenderer*>(renderer);
    });
    return isEmpty;
}

DrawList DrawList::OneOfEach(Texture& texture)
{
    DrawList list;
    list.m_Vertices.resize(3);
    list.m_Indices = {0, 1, 2};
    Step step;
    step.indexCount = 3;
    step.isLit = step.writesDepth = true;
    list.m_Steps.push_back(step);
    step.texture = &texture;
    step.isLit = step.writesDepth = false;
    list.m_Steps.push_back(step);
    step.isDepthOnly = step.writesDepth = true;
    list.m_Steps.push_back(step);
    return list;
}

void DrawList::Fill(const Camera& camera)
{
    Clear(camera);
    const Camera::View view(camera);
    VisitRenderers(camera.Mask, [&](Renderer* renderer) {
        Mesh* const mesh = renderer->CurrentMesh().get(); // first: it may bring a new texture, and so its own material
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
            Add(view, renderer, mesh, material.get());
    });
    std::ranges::stable_sort(m_Items, {}, &Item::order);
    AddSteps();
}

void DrawList::Fill(const Camera& camera, const std::vector<Extra>& extras)
{
    Clear(camera);
    const Camera::View view(camera);
    for (const auto& [renderer, material] : extras)
        Add(view, renderer, renderer->CurrentMesh().get(), material.get());
    AddSteps();
}

void DrawList::Add(const Camera::View& view, Renderer* renderer, Mesh* mesh, const Material* material)
{
    auto* const model = mesh ? nullptr : dynamic_cast<ModelRenderer*>(renderer);
    if (!material || (mesh ? mesh->Indices.empty() : !model || !model->CurrentModel()))
        return;
    const bool isShadow = material->Shader() == Shaders::SHADOW;
    if (isShadow && !(m_Light && Shadows))
        return;
    const Bounds bounds = isShadow ? ShadowOf(renderer->WorldBounds()) : renderer->WorldBounds();
    if (m_Light && !view.Sees(bounds)) // on the board nearly everything is seen nearly always
        return;
    const int level = !model ? 0 : isShadow ? ModelRenderer::COARSEST : model->LevelFor(view);
    const Vector3 forward = view.LineOfSight(bounds.center);
    const float middle = view.Depth(bounds.center);
    const float reach =
        Vector3::Dot({std::fabs(forward.x), std::fabs(forward.y), std::fabs(forward.z)}, bounds.extents);
    m_Items.push_back({renderer, material, mesh, model, level, isShadow, OrderAt(middle, *renderer, *material),
                       middle - reach, middle + reach});
}

DrawList::Order DrawList::OrderAt(float depth, const Renderer& renderer, const Material& material)
{
    const float nearness = std::clamp(depth * -1e4f, -2e9f, 2e9f);
    return {material.Queue(), material.Rank(), int(std::lround(nearness)), renderer.Number()};
}

DrawList::Order DrawList::OrderOf(const Camera& camera, Renderer& renderer)
{
    const Vector3 way = renderer.WorldBounds().center - camera.Object()->Position();
    return OrderAt(Vector3::Dot(camera.Object()->Forward(), way), renderer, *renderer.SharedMaterial());
}

void DrawList::AddSteps()
{
    m_ItemSteps.reserve(m_Items.size());
    for (size_t first = 0, last = 0; first < m_Items.size(); first = last) {
        for (; last < m_Items.size() && m_Items[last].order.queue == m_Items[first].order.queue; ++last)
            AddStep(m_Items[last]);
        float farthestLater = -Numbers::NONE;
        for (size_t i = last; i < m_Items.size(); ++i)
            farthestLater = std::max(farthestLater, m_Items[i].farthest);
        AddDepthSteps(first, last, farthestLater);
    }
    m_Indices.resize(m_UsedIndices);
}

void DrawList::AddStep(const Item& item)
{
    static const QString Z_TEST = QStringLiteral("_ZTest");
    static const QString Z_WRITE = QStringLiteral("_ZWrite");
    static const QString ONCE = QStringLiteral("_Once");
    static const QString ONE_SIDED = QStringLiteral("_OneSided");
    static const QString KEEPS_EDGES = QStringLiteral("_KeepsEdges");
    const Material& material = *item.material;
    Step step;
    step.texture = material.MainTexture().get();
    step.toWorld = item.renderer->Object()->ToWorld();
    if (item.isShadow) {
        step.isShadow = step.coversOnce = true;
        step.toWorld = Flattening() * step.toWorld;
    } else {
        step.isLit = material.Shader() == Shaders::LIT;
        step.writesDepth = step.isLit && material.Float(Z_WRITE, 1.0f) > 0;
        step.isAlwaysInFront = material.Float(Z_TEST) == ALWAYS;
        step.isOneSided = material.Float(ONE_SIDED) > 0.0f;
        step.coversOnce = material.Float(ONCE) > 0.0f;
        step.keepsEdges = material.Float(KEEPS_EDGES) > 0.0f;
        step.highlight = material.Shader() == Shaders::HIGHLIGHT ? &material : nullptr;
    }
    step.color = material.MainColor();
    step.textureScale = material.TextureScale();
    step.textureOffset = material.TextureOffset();
    step.indexCount = item.mesh ? int(item.mesh->Indices.size()) : 0;
    if (item.model) {
        const ModelFormat::Level& level = item.model->CurrentModel()->Header().Levels[item.level];
        step.model = item.model;
        step.firstIndex = int(level.FirstIndex);
        step.indexCount = int(level.IndexCount);
    } else if (item.mesh->Points.size() > SMALL_MESH) {
        step.mesh = item.mesh;
    } else {
        Place(item, step);
    }
    m_ItemSteps.push_back(step);
    Append(m_Steps, step);
}

void DrawList::Place(const Item& item, Step& step)
{
    static const QString OFFSET = QStringLiteral("_Offset");
    const Mesh& mesh = *item.mesh;
    const float offset = m_Eye ? item.material->Float(OFFSET) : 0.0f;
    std::array<float, 25> look{step.color.r,         step.color.g,         step.color.b,
                               step.color.a,         step.textureScale.x,  step.textureScale.y,
                               step.textureOffset.x, step.textureOffset.y, float(step.isLit)};
    std::ranges::copy(step.toWorld.m, look.begin() + 9);

    Placed& placed = m_Placed[{item.renderer->Number(), item.material}];
    const bool isNew = std::exchange(placed.meshVersion, mesh.Version()) != mesh.Version();
    if (isNew || placed.look != look || offset > 0.0f) {
        if (placed.vertexCount != mesh.Points.size()) {
            placed.firstVertex = unsigned(m_Vertices.size());
            placed.vertexCount = unsigned(mesh.Points.size());
            m_Vertices.resize(m_Vertices.size() + mesh.Points.size());
        }
        placed.look = look;
        const std::span vertices(&m_Vertices[placed.firstVertex], placed.vertexCount);
        PlaceVertices(vertices.data(), mesh, step);
        if (offset > 0.0f)
            for (Vertex& vertex : vertices)
                vertex.place += (*m_Eye - vertex.place).Normalized() * offset;
    }
    m_UsedVertices += placed.vertexCount;

    step.firstIndex = int(m_UsedIndices);
    m_UsedIndices += mesh.Indices.size();
    const bool isThere = std::exchange(placed.picture, m_Picture) + 1 == m_Picture; // no one has written over it
    if (std::exchange(placed.firstIndex, unsigned(step.firstIndex)) == unsigned(step.firstIndex) && isThere && !isNew)
        return;
    m_Indices.resize(std::max(m_Indices.size(), m_UsedIndices));
    std::ranges::transform(mesh.Indices, m_Indices.begin() + step.firstIndex,
                           [&placed](int index) { return placed.firstVertex + unsigned(index); });
}

Matrix4 DrawList::Flattening() const
{
    const Vector3 sun = m_Light->ToSun;
    const float along = sun.x / sun.y;
    const float away = sun.z / sun.y;
    return {
        {1, 0, 0, 0, -along, 0, -away, 0, 0, 0, 1, 0, along * SHADOW_HEIGHT, SHADOW_HEIGHT, away * SHADOW_HEIGHT, 1}};
}

Bounds DrawList::ShadowOf(const Bounds& body) const
{
    const Matrix4 flattening = Flattening();
    const Vector3 up(0, body.extents.y, 0);
    const Vector3 around(body.extents.x, 0, body.extents.z);
    Bounds shadow{flattening.Point(body.center - up), around};
    shadow.Encapsulate(Bounds{flattening.Point(body.center + up), around});
    return shadow;
}

int DrawList::TriangleCount() const
{
    int count = 0;
    for (const Step& step : m_Steps)
        count += step.indexCount / 3;
    return count;
}

void DrawList::AddDepthSteps(size_t firstItem, size_t lastItem, float farthestLater)
{
    // Flat things of one queue lie in one plane or nearly so: if they wrote depth while they are drawn, rounding would
    // let them pierce each other. And most have nothing behind them that is yet to come.
    for (size_t i = firstItem; i < lastItem; ++i) {
        const QString& shader = m_Items[i].material->Shader();
        if (farthestLater <= m_Items[i].nearest || shader == Shaders::TRANSPARENT || shader == Shaders::LIT ||
            shader == Shaders::HIGHLIGHT || m_Items[i].isShadow)
            continue;
        Step step = m_ItemSteps[i];
        step.isDepthOnly = true;
        step.coversOnce = false;
        step.writesDepth = true;
        Append(m_Steps, step);
    }
}

void DrawList::PlaceVertices(Vertex* vertices, const Mesh& mesh, const Step& place)
{
    const size_t count = mesh.Points.size();
    const bool hasTexturePlaces = mesh.TexturePlaces.size() == count;
    const bool hasColors = mesh.Colors.size() == count;
    const bool hasNormals = place.isLit && mesh.Normals.size() == count;
    for (size_t i = 0; i < count; ++i) {
        const Color color = hasColors ? mesh.Colors[i] * place.color : place.color;
        Vertex vertex{place.toWorld.Point(mesh.Points[i]), {}, color.ToBytes(), {}};
        if (hasTexturePlaces)
            vertex.texturePlace = {mesh.TexturePlaces[i].x * place.textureScale.x + place.textureOffset.x,
                                   mesh.TexturePlaces[i].y * place.textureScale.y + place.textureOffset.y};
        if (hasNormals) {
            const Vector3 normal = place.toWorld.Direction(mesh.Normals[i]).Normalized() * 127.0f;
            vertex.normal = {(signed char)(normal.x), (signed char)(normal.y), (signed char)(normal.z), 0};
        }
        vertices[i] = vertex;
    }
}
