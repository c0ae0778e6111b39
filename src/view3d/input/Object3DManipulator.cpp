#include "view3d/input/Object3DManipulator.h"

#include "animation3d/Animated3DBall.h"
#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "animation3d/Static3DObject.h"
#include "board/CurrentAnimation.h"
#include "board/ItemView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/CameraFacing.h"
#include "engine/Input.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "ui/DialogController.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"

namespace {

constexpr float DEGREES_PER_PIXEL = 1.0f;
constexpr float HEIGHT_SENSITIVITY = 0.04f; ///< a pixel

FollowTap* CurrentTap()
{
    const SceneObject* const camera = Board3DManager::CurrentCameraGameObject();
    return camera ? camera->Find<FollowTap>() : nullptr;
}

} // namespace

void Object3DManipulator::SetCurrentTarget(SceneObject* target)
{
    currentTarget = target ? target->Find<Object3DManipulator>() : nullptr;
}

std::shared_ptr<AnimatedObjectView> Object3DManipulator::objectView() const
{
    if (const auto* const animated = Object()->Find<Animated3DObject>())
        return animated->objectView.lock();
    const auto* const fixed = Object()->Find<Static3DObject>();
    return fixed ? fixed->objectView.lock() : nullptr;
}

void Object3DManipulator::OnCreated()
{
    minHeight = Height();
}

// ---- Movements

void Object3DManipulator::SetMovementType(MovementType type)
{
    if ((type == MovementType::Rotation && !allowRotation) ||
        (type == MovementType::Translation && !allowTranslation) ||
        (type == MovementType::Elevation && !allowElevation))
        return;
    movementType = type;
}

float Object3DManipulator::Height() const
{
    return elevationTarget ? elevationTarget->LocalPosition().y : 0.0f;
}

void Object3DManipulator::SetHeight(float height)
{
    if (!elevationTarget)
        return;
    Vector3 place = elevationTarget->LocalPosition();
    place.y = std::max(height, minHeight);
    elevationTarget->SetLocalPosition(place);
}

void Object3DManipulator::SetRotation(float angle)
{
    const Vector3 euler = Object()->Euler();
    Object()->SetEuler({euler.x, angle, euler.z});
}

std::optional<Vector3> Object3DManipulator::TouchedField(Vector2 screen) const
{
    if (!Camera::Main() || !Board3DManager::fieldCollider)
        return std::nullopt;
    const Ray ray = Camera::Main()->RayThrough(screen);
    const RayHit hit = Board3DManager::fieldCollider->Hit(ray);
    if (!hit)
        return std::nullopt;
    const float above = ray.origin.y - hit.point.y;
    return above > m_Grip ? Vector3::Mix(hit.point, ray.origin, m_Grip / above) : hit.point;
}

Vector3 Object3DManipulator::OnBoard(Vector3 place) const
{
    const Collider* const board = FieldController::GetInFieldCoreGameObjectCollider();
    if (!board)
        return place;
    const bool isPlayer = Object()->Find<Animated3DPlayer>();
    const bool isBall = Object()->Find<Animated3DBall>();
    const Vector3 min = board->WorldBounds().Min();
    const Vector3 max = board->WorldBounds().Max();
    const Vector3 there = Board3DManager::Convert3DPointTo2D(place, isPlayer, isBall);
    const Vector3 nearest(std::clamp(there.x, min.x, max.x), std::clamp(there.y, min.y, max.y), there.z);
    return nearest == there ? place : Board3DManager::Convert2DPoint(nearest, isPlayer, isBall);
}

// ---- The finger

bool Object3DManipulator::FollowsFinger() const
{
    const auto view = objectView();
    const bool isHeld = movementType == MovementType::Translation && view && view->m_IsLocked;
    return currentTarget.Get() == this && movementType != MovementType::None && !isHeld;
}

void Object3DManipulator::OnInputDown(Vector2 place)
{
    auto* const shape = Object()->FindBelow<Collider>(true);
    const RayHit hit = shape && Camera::Main() ? shape->Hit(Camera::Main()->RayThrough(place)) : RayHit();
    m_Grip = hit ? std::max(0.0f, hit.point.y) : 0.0f;
    translationOffset = TouchedField(place).value_or(Object()->Position()) - Object()->Position();
    // The picture stays still, although the object that it follows goes.
    if (const FollowTap* const tap = CurrentTap())
        tap->Object()->Find<Camera3D>()->SetNewTarget(tap->defaultTarget, false, nullptr, false);
}

void Object3DManipulator::OnInputDrag(Vector2 movement)
{
    const Vector3 place = Object()->Position();
    const float height = Height();
    switch (movementType) {
    case MovementType::Rotation:
        Object()->Rotate({0, -movement.x * DEGREES_PER_PIXEL, 0});
        m_HasMoved |= movement.x != 0.0f;
        break;
    case MovementType::Translation:
        if (const std::optional<Vector3> touched = TouchedField(Input::MousePosition())) {
            const Vector3 to = OnBoard(*touched - translationOffset);
            Object()->SetPosition({to.x, place.y, to.z});
            m_HasMoved |= !(Object()->Position() == place);
        }
        break;
    case MovementType::Elevation:
        SetHeight(height + movement.y * HEIGHT_SENSITIVITY);
        m_HasMoved |= Height() != height;
        break;
    case MovementType::None:
        break;
    }
}

void Object3DManipulator::OnInputUp()
{
    if (const FollowTap* const tap = CurrentTap())
        tap->Object()->Find<Camera3D>()->SetNewTarget(Object(), false, nullptr, false);
    if (!std::exchange(m_HasMoved, false) || !objectView())
        return;
    if (movementType == MovementType::Rotation)
        SaveAngle();
    else if (movementType == MovementType::Translation)
        SavePosition();
    else
        SaveHeight();
}

void Object3DManipulator::OnInputLongPress()
{
    FollowTap* const tap = CurrentTap();
    if (tap && !DialogController::IsDialogOpenAndBlocking())
        tap->SetTarget(Object(), false);
}

// ---- Standing or lying

void Object3DManipulator::UpdateBillboardState()
{
    const auto item = std::dynamic_pointer_cast<ItemView>(objectView());
    SceneObject* const picture = Object()->Child(0);
    if (!item || !item->customProp || !picture)
        return;
    const bool stood = Stand(*picture, item->customProp->isBillboard);
    if (stood == item->customProp->isBillboard)
        return;
    constexpr float STANDING = ItemView::CustomProperties::BILLBOARD_SCALE_FACTOR_3D;
    Object()->SetLocalScale(Object()->LocalScale() * (stood ? 1.0f / STANDING : STANDING));
}

bool Object3DManipulator::Stand(SceneObject& panel, bool stands)
{
    auto* facing = panel.Find<CameraFacing>();
    if (!facing)
        facing = panel.Add<CameraFacing>();
    const bool stood = facing->isActive();
    facing->groundTarget = Board3DManager::fieldCollider;
    facing->Activate(stands);
    if (!stands) {
        panel.SetLocalEuler({90, 0, 0});
        const Vector3 place = panel.LocalPosition();
        panel.SetLocalPosition({place.x, 0, place.z});
    }
    return stood;
}

// ---- Into the board

void Object3DManipulator::SaveHeight()
{
    const std::shared_ptr<AnimatedObjectView> view = objectView();
    view->m_Height = Height() - minHeight;
    OpenProject::SetEdited(true);
    if (view->m_Animated && Object()->Find<Animated3DBall>())
        AnimatedBoard3DManager::instance()->RenewPossession();
}

void Object3DManipulator::SavePosition()
{
    const bool isPlayer = Object()->Find<Animated3DPlayer>();
    const bool isBall = Object()->Find<Animated3DBall>();
    const Vector3 place = Board3DManager::Convert3DPointTo2D(Object()->Position(), isPlayer, isBall);
    const std::shared_ptr<AnimatedObjectView> view = objectView();
    view->DropPlayerInField(true, place.x, place.y, view->m_Animated);
    auto* const animated = view->m_Animated ? Object()->Find<Animated3DObject>() : nullptr;
    if (animated && isBall)
        AnimatedBoard3DManager::instance()->RenewPossession();
    else if (animated)
        animated->InitializeFrames(); // it stays there in all key frames
}

void Object3DManipulator::SaveAngle()
{
    const std::shared_ptr<AnimatedObjectView> view = objectView();
    view->TurnTo(Object()->Euler().y);
    if (view->m_ObjectType() != ObjectModel::OBJECT_TYPE::PLAYER && Object()->Find<Animated3DPlayer>())
        for (const auto& frame : view->m_FrameList) // a coach, who looks at the ball otherwise
            frame->m_BodyOrientation = BodyOrientation::FreeAngle;
    BoardLooks::SuitToCamera(*view);
    OpenProject::SetEdited(true);
}

void Object3DManipulator::ResetAngle()
{
    const std::shared_ptr<AnimatedObjectView> view = objectView();
    if (!view || !view->m_Animated || view->m_ObjectType() != ObjectModel::OBJECT_TYPE::PLAYER)
        return;
    view->ResetBodyOrientatinCurrentForCurrentFrame(false);
    view->RefreshCurrentBodyOrientation(false);
    if (auto* const player = Object()->Find<Animated3DPlayer>())
        player->RefreshLookAt();
    OpenProject::SetEdited(true);
}
