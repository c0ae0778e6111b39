#include "view3d/SelectionDisk.h"

#include "animation3d/Animated3DPlayer.h"
#include "board/ItemView.h"
#include "board/PlayerModel.h"
#include "board/PlayerView.h"
#include "engine/Clock.h"
#include "engine/Renderer.h"
#include "scene2d/BoardPictures.h"
#include "view3d/Board3DManager.h"

#include <algorithm>

namespace {

constexpr int QUEUE = 1990; ///< on the ground, below everyone
constexpr float LIFT = 0.01f;

std::shared_ptr<Material> Painted(std::shared_ptr<Texture> texture)
{
    auto material = std::make_shared<Material>(Shaders::TRANSPARENT, QUEUE);
    material->SetMainTexture(std::move(texture));
    return material;
}

/// Players and coaches have the colour that they are known by.
Color ColorFor(const SceneObject& target)
{
    const auto* const body = target.Find<Animated3DPlayer>();
    const std::shared_ptr<AnimatedObjectView> view = body ? body->objectView.lock() : nullptr;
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
    const auto renderer =
        Object()->Add<MeshRenderer>(Mesh::QuadXZ(1, 1), Painted(BoardPictures::Disc())); // whole, and a rim in white
    renderer->SetSharedMaterials({renderer->SharedMaterial(), Painted(BoardPictures::Ring())});
}

void SelectionDisk::SetTarget(SceneObject* target)
{
    SceneObject& disk = *Object();
    disk.SetActive(target);
    disk.SetParent(nullptr);
    disk.SetLocalScale(Vector3(1, 1, 1) * (DEFAULT_SIZE * Animated3DObject::modelScale));
    if (!target)
        return;
    const Vector3 place = target->Position();
    disk.SetPosition({place.x, Board3DManager::fieldHeight + LIFT, place.z});
    disk.SetParent(target);
    disk.SetLayerOfAll(target->Layer);
    SetColor(ColorFor(*target));
}

void SelectionDisk::SetColor(Color color)
{
    Renderer& renderer = *Object()->Find<Renderer>();
    renderer.OwnMaterial(0)->SetMainColor(color);
    renderer.OwnMaterial(1)->SetMainColor(Color::White().WithAlpha(color.a));
}

void SelectionDisk::Fade(float alpha)
{
    if (!Object()->IsActiveInScene())
        return;
    EndTasks();
    StartTask(FadeTo(alpha));
}

Task SelectionDisk::FadeTo(float alpha)
{
    Color color = Object()->Find<Renderer>()->OwnMaterial()->MainColor();
    const float step = color.a > alpha ? -1.0f : 1.0f; // a second
    while ((alpha - color.a) * step > 0.0f) {
        co_await Wait::EndOfFrame();
        color.a += step * Clock::DeltaTime();
        SetColor(color);
    }
    SetColor(color.WithAlpha(alpha));
}
