#include "view3d/CardboardCamera3D.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "engine/Camera.h"
#include "engine/Screen.h"
#include "view3d/Board3DManager.h"
#include "view3d/input/FollowTap.h"

#include <algorithm>

namespace {

constexpr float EYES = 1.68f;  ///< metres above the ground, of a man
constexpr float AHEAD = 90.0f; ///< from the middle: to the goal on the right
constexpr float ANGLE = 55.0f; ///< from the lower edge of a window of the usual shape to the upper one
constexpr float USUAL_SHAPE = 16.0f / 9.0f;
constexpr float NEAREST = 4.0f; ///< times as large

} // namespace

void CardboardCamera3D::SetReferenceTarget(SceneObject* aPlayerTarget)
{
    const auto* const player = aPlayerTarget ? aPlayerTarget->Find<Animated3DPlayer>() : nullptr;
    playerTarget = player ? aPlayerTarget : nullptr;
    target = player ? player->referenceCamera.Get() : nullptr;
}

void CardboardCamera3D::OnCreated()
{
    Keep(Screen::SizeChanged.Subscribe([this] { FitToWindow(); }));
}

void CardboardCamera3D::OnEnabled()
{
    Camera::SetMain(Object()->Find<Camera>());
    m_Zoom = 1.0f;
    FitToWindow();
    ResetToTargetPosition(true);
}

void CardboardCamera3D::OnDisabled()
{
    FollowTap::HideFromItself(nullptr);
}

// ---- The place

Vector3 CardboardCamera3D::Place() const
{
    const Vector3 middle = Board3DManager::fieldCollider->WorldBounds().center;
    return target ? target->Position()
                  : Vector3(middle.x, Board3DManager::fieldHeight + EYES * Animated3DObject::modelScale, middle.z);
}

/// Where someone stands in the middle, one would see him from within.
SceneObject* CardboardCamera3D::WhoStandsHere() const
{
    constexpr float REACH = 0.6f;
    if (playerTarget)
        return playerTarget;
    const Vector3 here = Object()->Position();
    for (const Animated3DPlayer* player : AnimatedBoard3DManager::instance()->Players()) {
        const Vector3 place = player->Object()->Position();
        if (std::hypot(place.x - here.x, place.z - here.z) < REACH * Animated3DObject::modelScale)
            return player->Object();
    }
    return nullptr;
}

void CardboardCamera3D::ResetToTargetPosition(bool applyAngle)
{
    Object()->SetPosition(Place());
    if (applyAngle)
        Look(target ? target->Euler().y : AHEAD, 0.0f);
    FollowTap::HideFromItself(WhoStandsHere());
}

// ---- Hands

void CardboardCamera3D::OnFrame()
{
    gestures.Read();
    if (gestures.Fingers() == 1)
        Turn();
    if (gestures.Spread() != 1.0f || gestures.Wheel() != 0.0f) {
        m_Zoom = std::clamp(m_Zoom * gestures.Spread() * std::pow(ZOOM_PER_STEP, gestures.Wheel()), 1.0f, NEAREST);
        FitToWindow();
    }
    if (gestures.Tap())
        Tap();
}

void CardboardCamera3D::Look(float yaw, float pitch)
{
    Object()->SetEuler({std::clamp(pitch, -STEEPEST, STEEPEST), yaw, 0});
}

/// What the finger is on stays there.
void CardboardCamera3D::Turn()
{
    const auto& camera = *Object()->Find<Camera>();
    const Vector2 way = gestures.Movement() * (camera.FieldOfView / float(camera.PixelHeight()));
    const Vector3 angles = Object()->Euler();
    Look(angles.y - way.x, (angles.x > 180.0f ? angles.x - 360.0f : angles.x) + way.y);
}

void CardboardCamera3D::FitToWindow() const
{
    auto& camera = *Object()->Find<Camera>();
    camera.FieldOfView = Camera::AngleForAspect(ANGLE / m_Zoom, USUAL_SHAPE, camera.Aspect());
}

void CardboardCamera3D::Tap()
{
    AnimatedBoard3DManager& playback = *AnimatedBoard3DManager::instance();
    if (AnimatedBoard3DManager::isPlaying) {
        playback.StopAnimation();
        playback.SetFrame(0);
    } else if (const int last = AnimatedBoard3DManager::numberOfFrames - 1; last > 0) {
        playback.PlayFrameInterval(0, last);
    }
}
