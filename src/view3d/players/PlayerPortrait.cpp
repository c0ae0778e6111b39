#include "view3d/players/PlayerPortrait.h"

#include "animation3d/AnimationActionData.h"
#include "animation3d/PlayerAvailableActions.h"
#include "animation3d/PoseController.h"
#include "animation3d/body/PlayerBody.h"
#include "engine/Camera.h"
#include "engine/ModelRenderer.h"
#include "engine/Templates.h"
#include "view3d/items/ItemTemplates3D.h"
#include "view3d/players/PlayerColorSetup.h"
#include "view3d/players/PlayerTemplates.h"

#include <algorithm>

namespace {

constexpr int LAYER = 20; ///< of portraits alone: no other camera sees them, and theirs sees nothing else

constexpr float JOGGING = 4.0f; ///< metres a second
constexpr float RADIUS_OF_BALL = 0.11f;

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

void PlayerPortrait::SetAction(AnimationAction::ACTION_TYPE action, bool isMirrored)
{
    using enum AnimationAction::ACTION_TYPE;
    PlayerBody body(std::span(Body().CurrentModel()->Header().Bones));
    const Clip* const clip = PlayerBody::ClipOf(int(action));
    if (!clip) { // he goes on, with the ball or without
        body.Controller.Set("holdsBall", action == SOCCER_GK_HAND_BALL_MOTION);
        body.Controller.Set("dribbles", action == BKT_MOTION_WITH_BALL);
        return Show(body, {0.0f, action == NO_ACTION ? 0.0f : JOGGING});
    }
    constexpr float WELL_INTO_IT = 0.28f;
    const float moment = clip->Contact >= 0.0f   ? clip->Contact
                         : clip->Release >= 0.0f ? clip->Release
                                                 : WELL_INTO_IT * clip->Length;
    body.Controller.Set("actionThumbId", float(action));
    body.Controller.Set("actionThumbNormalizedTime", moment / clip->Length);
    body.Controller.Set("isMirrored", isMirrored);
    body.Controller.SetTrigger("showActionThumb");
    Show(body, {});
    if (clip->Meets == Clip::Part::None)
        return;
    Vector3 ball = Clip::BallAt(body.Shown(), clip->Meets);
    if (isMirrored) { // the other foot or hand has it
        BodyPoser written(std::span(Body().CurrentModel()->Header().Bones));
        ball = clip->BallAt(moment, written);
        ball.x = -ball.x;
    }
    const auto* const known = PlayerAvailableActions::GetAssociatedActionData(true)->GetActionForId(action);
    if (known && known->IsBallMiss()) // it goes by
        ball += (ball - body.Shown().Place(BodyBone::Pelvis)).Normalized() * 0.4f;
    ShowBall(ball);
}

void PlayerPortrait::SetRunning(Vector2 velocity)
{
    PlayerBody body(std::span(Body().CurrentModel()->Header().Bones));
    Show(body, velocity);
}

bool PlayerPortrait::Wait(float seconds, bool stretches)
{
    if (Body().CurrentModel()->Poses().size() < 2) // no legs
        return false;
    PlayerBody::Placement here;
    if (!m_Waiting)
        m_Waiting = std::make_unique<PlayerBody>(std::span(Body().CurrentModel()->Header().Bones));
    if (stretches)
        m_Waiting->Controller.SetTrigger("doIdleVariation");
    m_Waiting->Step(seconds, here);
    m_Player->Find<PoseController>()->Show(m_Waiting->Shown().Pose());
    return m_Waiting->IsIdling();
}

void PlayerPortrait::Show(PlayerBody& body, Vector2 velocity)
{
    PlayerBody::Placement here;
    body.Step(1.0f, here); // until his hands have got there
    body.Controller.Set("sidewaysSpeed", velocity.x / AnimationActionData::PACE);
    body.Controller.Set("forwardSpeed", velocity.y / AnimationActionData::PACE);
    body.Jump();
    body.Refresh(here); // he has just pushed himself off
    m_Player->Find<PoseController>()->Show(body.Shown().Pose());
    if (m_Ball)
        m_Ball->SetActive(false);
}

void PlayerPortrait::ShowBall(Vector3 middle)
{
    if (!m_Ball) {
        ItemTemplates3D::Register();
        m_Ball = Templates::Create(ItemTemplates3D::PathOf(ObjectModel::OBJECT_TYPE::BALL), Body().Object()->Parent());
        m_Ball->SetLocalScale({1, 1, 1}); // its real size
        m_Ball->SetLayerOfAll(LAYER);
        auto* const body = m_Ball->FindBelow<MeshRenderer>(true);
        body->SetSharedMaterial(body->SharedMaterials().front()); // no shadow
    }
    m_Ball->SetActive(true);
    m_Ball->SetLocalPosition(middle - Vector3(0, RADIUS_OF_BALL, 0));
}

ModelRenderer& PlayerPortrait::Body() const
{
    return *m_Player->FindBelow<ModelRenderer>(true);
}

void PlayerPortrait::SetYaw(float degrees)
{
    m_Player->SetLocalEuler({0, 180 - degrees, 0});
}

Bounds PlayerPortrait::Frame() const
{
    Bounds box = Body().WorldBounds();
    if (m_Ball && m_Ball->IsActive())
        box.Encapsulate(m_Ball->FindBelow<MeshRenderer>()->WorldBounds());
    if (!m_Waiting)
        return box;
    // He stays in his place, with room for a little jump.
    constexpr float JUMP = 1.05f;
    const float height = JUMP * Body().CurrentModel()->Header().Highest[1];
    const Vector3 side(std::max(box.Max().x, -box.Min().x), height / 2, std::max(box.Max().z, -box.Min().z));
    return {{0, height / 2, 0}, side};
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
    const Bounds box = Frame();
    const bool isFlat = Body().CurrentModel()->Poses().size() < 2 && box.extents.y < 0.5f * box.extents.x;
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
