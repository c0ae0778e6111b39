/*
 * Marks the chosen object with two flat meshes on the ground, a coloured inside and a white rim.
 * SetTarget measures the target, builds both rings, places them and hangs them below the target so
 * that they move along. Fade changes m_Alpha step by step in a task, and Paint multiplies it into
 * both colours. As m_Alpha outlives a change of target, a newly chosen one starts with the present
 * fading.
 */
#include "view3d/SelectionDisk.h"

#include "animation3d/Animated3DPlayer.h"
#include "board/ItemView.h"
#include "board/PlayerModel.h"
#include "board/PlayerView.h"
#include "engine/Clock.h"
#include "engine/Renderer.h"
#include "view3d/Board3DManager.h"

#include <algorithm>

namespace {

constexpr int DISK_QUEUE = 1990; ///< on the ground, below everyone
constexpr float LIFT = 0.01f;
constexpr Color THING = Color::White().WithAlpha(0.3f);
constexpr float AROUND = 1.15f; ///< things, by their longer side
constexpr float RIM = 0.11f;    ///< however large the disk is
constexpr float RING = 0.22f;   ///< of a person's colour: one sees what he stands on

/// From one radius to another.
void MakeRing(Mesh& mesh, float inner, float outer)
{
    constexpr int SIDES = 64;
    mesh.Clear();
    // One pair of points more than there are sides: the last lies on the first and closes the
    // ring, but starts no side itself. That makes 130 points and 384 indices.
    for (int side = 0; side <= SIDES; ++side) {
        const float angle = 2.0f * std::numbers::pi_v<float> * float(side) / SIDES;
        const Vector3 way(std::cos(angle), 0, std::sin(angle));
        const int first = int(mesh.Points.size());
        mesh.Points.push_back(way * inner);
        mesh.Points.push_back(way * outer);
        if (side < SIDES)
            mesh.Indices.insert(mesh.Indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
    }
    mesh.Changed();
}

/// Players and coaches have the colour that they are known by.
Color ColorOf(const Animated3DPlayer& person)
{
    const std::shared_ptr<AnimatedObjectView> view = person.objectView.lock();
    if (const auto* const coach = dynamic_cast<const ItemView*>(view.get()))
        return coach->overrideColor ? coach->customColor : coach->defaultColor();
    const auto* const player = dynamic_cast<const PlayerView*>(view.get());
    const std::shared_ptr<TeamModel> team = player ? player->Player()->m_TeamModel.lock() : nullptr;
    if (!team)
        return Color::White();
    return team->use2dColorsIn3d ? team->m_Color3 : team->m_3dColor3;
}

} // namespace

void SelectionDisk::OnCreated()
{
    Object()->Layer = Layers::WINDOW_ONLY;
    const auto add = [this] {
        return Object()->Add<MeshRenderer>(std::make_shared<Mesh>(),
                                           std::make_shared<Material>(Shaders::TRANSPARENT, DISK_QUEUE));
    };
    m_Inside = add();
    m_Rim = add();
}

void SelectionDisk::SetTarget(SceneObject* target)
{
    SceneObject& disk = *Object();
    disk.SetActive(target);
    // Loose from the old target and at scale 1 before anything is measured, so that radii are in
    // world units and nothing of the former parent's scale remains.
    disk.SetParent(nullptr);
    disk.SetLocalScale({1, 1, 1});
    if (!target)
        return;
    const auto* const person = target->Find<Animated3DPlayer>();
    const auto* const shape = person ? nullptr : target->FindBelow<Collider>();
    // People aren't measured, so their extents are zero and the default size decides.
    const Bounds area = shape ? shape->WorldBounds() : Bounds{target->Position(), {}};
    const float radius =
        std::max(AROUND * std::max(area.extents.x, area.extents.z), DEFAULT_SIZE / 2 * Animated3DObject::modelScale);
    // With a model scale of 1 a person's radius is 0.875: the colour runs from 0.545 to 0.765 and
    // the rim from there to 0.875. For things the inner radius is 0, which fills the disk.
    MakeRing(*m_Inside->CurrentMesh(), person ? radius - RIM - RING : 0, radius - RIM);
    MakeRing(*m_Rim->CurrentMesh(), radius - RIM, radius);
    disk.SetPosition({area.center.x, Board3DManager::fieldHeight + LIFT, area.center.z});
    disk.SetParent(target);
    m_Color = person ? ColorOf(*person) : THING;
    Paint();
}

void SelectionDisk::Paint()
{
    // The colour's own transparency is kept: a thing's 0.3 faded to 0.5 gives 0.15.
    m_Inside->OwnMaterial()->SetMainColor(m_Color.WithAlpha(m_Color.a * m_Alpha));
    m_Rim->OwnMaterial()->SetMainColor(Color::White().WithAlpha(m_Alpha));
}

void SelectionDisk::Fade(float alpha)
{
    // A fade still running would pull m_Alpha towards its own goal at the same time. While the
    // disk is hidden the value is just stored, and the Paint in SetTarget shows it.
    EndTasks();
    if (Object()->IsActiveInScene())
        StartTask(FadeTo(alpha));
    else
        m_Alpha = alpha;
}

Task SelectionDisk::FadeTo(float alpha)
{
    while (m_Alpha != alpha) {
        co_await Wait::EndOfFrame();
        const float step = Clock::DeltaTime();
        // One unit a second, so 1.0 to 0.5 takes half a second. The clamp makes the last step land
        // exactly on the goal, without which the loop's comparison might never end.
        m_Alpha += std::clamp(alpha - m_Alpha, -step, step);
        Paint();
    }
}
