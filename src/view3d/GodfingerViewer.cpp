#include "view3d/GodfingerViewer.h"

#include "animation3d/Animated3DObject.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "engine/Renderer.h"
#include "view3d/Board3DManager.h"

namespace {

constexpr int BEAM_QUEUE = 1985;  ///< behind all bodies: what they wear keeps its colours
constexpr float STRENGTH = 5.0f;  ///< of the ring; the lights' own colours hardly cover what is behind
constexpr float BRIGHTER = 0.25f; ///< towards white: it is light

/// Where the light begins or ends, in metres, for a player as large as life.
struct Edge
{
    float radius;
    float height;
    float alpha;
};

/// A ring on the ground round the disk of whoever is chosen, and a beam that fades out above.
std::shared_ptr<Mesh> BeamMesh()
{
    static std::weak_ptr<Mesh> known;
    if (const std::shared_ptr<Mesh> mesh = known.lock())
        return mesh;
    constexpr int SIDES = 32;
    constexpr float LIFT = 0.015f;
    constexpr float TOP = 10.0f;
    // One within the other, so that the beam is brightest in its middle.
    constexpr Edge BANDS[][2] = {{{0.95f, LIFT, 1.0f}, {1.2f, LIFT, 1.0f}},
                                 {{0.95f, LIFT, 0.12f}, {0.8f, TOP, 0.0f}},
                                 {{0.75f, LIFT, 0.12f}, {0.6f, TOP, 0.0f}},
                                 {{0.55f, LIFT, 0.12f}, {0.4f, TOP, 0.0f}},
                                 {{0.35f, LIFT, 0.12f}, {0.2f, TOP, 0.0f}}};
    const auto mesh = std::make_shared<Mesh>();
    for (const auto& band : BANDS)
        for (int side = 0; side <= SIDES; ++side) {
            const float angle = 2.0f * std::numbers::pi_v<float> * float(side) / SIDES;
            const int first = int(mesh->Points.size());
            for (const Edge& edge : band) {
                mesh->Points.emplace_back(std::cos(angle) * edge.radius, edge.height, std::sin(angle) * edge.radius);
                mesh->Colors.push_back(Color::White().WithAlpha(edge.alpha));
            }
            if (side < SIDES)
                mesh->Indices.insert(mesh->Indices.end(),
                                     {first, first + 1, first + 2, first + 2, first + 1, first + 3});
        }
    mesh->Changed();
    known = mesh;
    return mesh;
}

Color ColorOf(const GodfingerView& light)
{
    return Color::Mix(light.color, Color::White(), BRIGHTER).WithAlpha(std::min(1.0f, light.color.a * STRENGTH));
}

} // namespace

void GodfingerViewer::CreateGodfingers(const Godfingers& godfingers)
{
    DestroyGodfingers();
    for (const std::shared_ptr<GodfingerView>& light : godfingers.godfingerList) {
        const auto player = Board3DManager::playerHash.find(light->playerGuid);
        if (!light->isVisible || player == Board3DManager::playerHash.end() || !player->second)
            continue;
        SceneObject* const beam = SceneObject::Create(QStringLiteral("Godfinger"), player->second);
        beam->Layer = player->second->Layer;
        // Small players are as well lit as others.
        const float size = std::max(1.0f, Animated3DObject::modelScale) / player->second->WorldScale().x;
        beam->SetLocalScale(Vector3(1, 1, 1) * size);
        const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, BEAM_QUEUE);
        material->SetMainColor(ColorOf(*light));
        beam->Add<MeshRenderer>(BeamMesh(), material);
        m_Beams.push_back({beam, light});
    }
    UpdateVisibilityForFrame(OpenProject::IsCurrentBoardAnimated() ? CurrentAnimation::GetCurrentAnimatedBoardFrame()
                                                                   : 0);
}

void GodfingerViewer::DestroyGodfingers()
{
    for (const Beam& beam : m_Beams)
        if (beam.object)
            beam.object->Destroy();
    m_Beams.clear();
}

void GodfingerViewer::UpdateVisibilityForFrame(int keyFrame)
{
    for (const Beam& beam : m_Beams)
        if (beam.object)
            beam.object->SetActive(beam.light->startIndex <= keyFrame &&
                                   (beam.light->endIndex == -1 || keyFrame <= beam.light->endIndex));
}
