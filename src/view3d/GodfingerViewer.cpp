#include "view3d/GodfingerViewer.h"

#include "animation3d/Animated3DObject.h"
#include "board/CurrentAnimation.h"
#include "engine/Renderer.h"
#include "project/BoardManager.h"
#include "view3d/Board3DManager.h"

namespace {

// Metres, for a player as large as life.
constexpr float HEIGHT = 9.0f;
constexpr float RADIUS = 0.9f;
constexpr float RADIUS_ABOVE = 0.5f;
constexpr float LIFT = 0.015f; ///< over the disk of whoever is chosen, too

constexpr int QUEUE = 2500; ///< after all solid bodies

/// A beam that fades out above, and the light that it throws on the ground.
std::shared_ptr<Mesh> BeamMesh()
{
    constexpr int SIDES = 32;
    static std::weak_ptr<Mesh> known;
    if (const std::shared_ptr<Mesh> mesh = known.lock())
        return mesh;
    const auto mesh = std::make_shared<Mesh>();
    mesh->Points.emplace_back(0, LIFT, 0);
    mesh->Colors.push_back(Color::White());
    for (int i = 0; i <= SIDES; ++i) {
        const float angle = 2.0f * std::numbers::pi_v<float> * float(i) / SIDES;
        const Vector3 way(std::cos(angle), 0, std::sin(angle));
        mesh->Points.push_back(way * RADIUS + Vector3(0, LIFT, 0));
        mesh->Points.push_back(way * RADIUS_ABOVE + Vector3(0, HEIGHT, 0));
        mesh->Colors.push_back(Color::White());
        mesh->Colors.push_back(Color::White().WithAlpha(0.0f));
        if (i == SIDES)
            break;
        const int low = 1 + 2 * i;
        mesh->Indices.insert(mesh->Indices.end(), {0, low, low + 2, low, low + 1, low + 2, low + 2, low + 1, low + 3});
    }
    mesh->Changed();
    known = mesh;
    return mesh;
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
        const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, QUEUE);
        material->SetMainColor(light->color);
        beam->Add<MeshRenderer>(BeamMesh(), material);
        m_Beams.push_back({beam, light});
    }
    UpdateVisibilityForFrame(BoardManager::IsCurrentBoardAnimated() ? CurrentAnimation::GetCurrentAnimatedBoardFrame()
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
