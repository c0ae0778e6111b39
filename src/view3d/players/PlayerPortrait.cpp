#include "view3d/players/PlayerPortrait.h"

#include "animation3d/PoseController.h"
#include "engine/Camera.h"
#include "engine/ModelRenderer.h"
#include "engine/Templates.h"
#include "view3d/players/PlayerColorSetup.h"
#include "view3d/players/PlayerTemplates.h"

namespace {

constexpr int LAYER = 20; ///< of portraits alone: no other camera sees them, and theirs sees nothing else

/// Sees portraits, and is there only while one is drawn.
Camera* MakeCamera()
{
    SceneObject* const object = SceneObject::Create(QStringLiteral("Portrait Camera"));
    auto* const camera = object->Add<Camera>();
    camera->SetEnabled(false);
    camera->ClearColor = Color::Clear();
    camera->Mask = Layers::Mask(LAYER);
    camera->FieldOfView = 12;
    Daylight light;
    light.ToSun = Vector3(-0.45f, 0.6f, -0.7f).Normalized();
    light.Haze.a = 0;
    camera->SetLight(std::make_shared<Daylight>(light));
    return camera;
}

} // namespace

PlayerPortrait::PlayerPortrait(TeamModel::PLAYER_3D_MODEL model, bool isGoalkeeper)
    : PlayerPortrait(model, PlayerTemplates::GetPlayerPrefabFrom3DModelType(model, isGoalkeeper))
{
}

PlayerPortrait::PlayerPortrait(TeamModel::PLAYER_3D_MODEL model, const QString& prefab) : m_Model(model)
{
    PlayerTemplates::Register();
    SceneObject* const hidden = SceneObject::Create(QStringLiteral("Portrait"));
    hidden->SetActive(false);
    m_Player = Templates::Create(prefab, hidden);
    hidden->SetLayerOfAll(LAYER);
    m_Player->Tag.clear();
    auto* const body = m_Player->FindBelow<ModelRenderer>(true);
    body->SetSharedMaterial(body->SharedMaterials().back()); // no shadow
    SetYaw(0);
}

PlayerPortrait::~PlayerPortrait()
{
    if (m_Player)
        m_Player->Parent()->Destroy();
}

void PlayerPortrait::Dress(const std::vector<Color>& colors, TeamModel::JERSEY_STYLE style,
                           TeamModel::APPEARANCE appearance, const PlayerModel& player)
{
    m_Player->Find<PlayerColorSetup>()->SetPlayerTexture(colors, style, appearance, m_Model, player, nullptr, true);
}

void PlayerPortrait::DressLike(const SceneObject& player)
{
    if (const auto* theirs = player.FindBelow<ModelRenderer>(true))
        m_Player->FindBelow<ModelRenderer>(true)->SetSharedMaterial(theirs->SharedMaterials().back());
}

void PlayerPortrait::SetPose(int poseIndex, bool isMirrored)
{
    auto* const poses = m_Player->Find<PoseController>();
    poses->SetPose(poseIndex);
    poses->SetMirrored(isMirrored);
}

void PlayerPortrait::SetYaw(float degrees)
{
    m_Player->SetLocalEuler({0, 180 - degrees, 0});
}

std::shared_ptr<Picture> PlayerPortrait::Draw(int width, int height)
{
    constexpr float PITCH = 8;
    constexpr float PITCH_ON_FLAT = 50; ///< buttons and triangles show what is on them
    constexpr float MARGIN = 1.04f;
    SceneObject* const place = m_Player->Parent();
    place->SetActive(true);
    Camera* const camera = MakeCamera();
    const auto target = std::make_shared<RenderTarget>(width, height, 4);
    camera->SetTarget(target);
    auto* const body = m_Player->FindBelow<ModelRenderer>();
    const Bounds box = body->WorldBounds();
    const bool isFlat = body->CurrentModel()->Poses().size() < 2 && box.extents.y < 0.5f * box.extents.x;
    const Vector2 half = camera->HalfView(1.0f);
    const float distance = MARGIN * std::max(box.extents.x / half.x, box.extents.y / half.y) + box.extents.z;
    camera->Object()->SetEuler({isFlat ? PITCH_ON_FLAT : PITCH, 0, 0});
    camera->Object()->SetPosition(box.center - camera->Object()->Forward() * distance);
    camera->Render();
    std::shared_ptr<Picture> picture = target->Read();
    camera->Object()->Destroy();
    place->SetActive(false);
    return picture;
}
