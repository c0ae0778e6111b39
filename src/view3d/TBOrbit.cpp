/*
 * Moves a camera round a target, or along with a reference camera. Gestures and setters mostly
 * change ideal values for distance, yaw, pitch and pan offset; Apply lets the present values glide
 * towards them and then sets rotation and position. The point looked at is the target's last
 * position plus the pan offset, so it outlasts the target itself. Without following, PlaceInBounds
 * has the last word on the position and may correct distance and offset; while following, the
 * position is that of the reference camera.
 */
#include "view3d/TBOrbit.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Screen.h"

#include <algorithm>

namespace {

constexpr float ARRIVED = 0.005f; ///< degrees or world units from where it glides to: nobody sees the rest
constexpr float FLATTEST = 0.1f;  ///< a finger above the horizon holds the ground no further away than this

/// The shorter way round.
float TurnTowards(float angle, float ideal, float share)
{
    // The difference is brought into 0 to 360 first, then the longer half is turned round: from
    // 350 to 10 it is -340, then 20; from 10 to 350 it is 340, then -20.
    float way = ideal - angle - 360.0f * std::floor((ideal - angle) / 360.0f);
    if (way > 180.0f)
        way -= 360.0f;
    return std::fabs(way) < ARRIVED ? ideal : angle + way * share;
}

} // namespace

float TBOrbit::ClampAngle(float angle, float min, float max)
{
    // Takes back a single turn at most: -370 becomes -10 before the limits apply, while 350 stays
    // and is cut to the maximum.
    if (angle < -360.0f)
        angle += 360.0f;
    if (angle > 360.0f)
        angle -= 360.0f;
    return std::clamp(angle, min, max);
}

void TBOrbit::SetIdealDistance(float value)
{
    // With a box, maxDistance doesn't count; PlaceInBounds brings the camera nearer when it would
    // leave the box.
    idealDistance = std::clamp(value, minDistance, insideBoxCollider ? Numbers::NONE : maxDistance);
}

void TBOrbit::SetIdealPitch(float value)
{
    idealPitch = clampPitchAngle ? ClampAngle(value, minPitch, maxPitch) : value;
}

void TBOrbit::OnStarted()
{
    if (!externallySet)
        ResetCameraParameters();
    Apply();
}

void TBOrbit::SetAngles(Vector3 euler)
{
    // The present angles jump at once. A pitch beyond the limits is cut only in the ideal value,
    // so the camera then glides back into range.
    yaw = euler.y;
    pitch = euler.x;
    SetIdealYaw(yaw);
    SetIdealPitch(pitch);
}

void TBOrbit::ResetCameraParameters()
{
    freeRotationOnFollowingCamera = false;
    if (followCamera && referenceCamera) {
        distance = 0.0f;
        SetAngles(referenceCamera->Euler());
    } else {
        SetIdealDistance(initialDistance);
        distance = initialDistance;
        SetAngles(initialEulerAngles);
    }
    panOffset = idealPanOffset = initialPanning;
    Apply();
}

TBOrbit::View TBOrbit::OwnView() const
{
    return followCamera ? m_BeforeFollowing : View{distance, yaw, pitch, panOffset};
}

void TBOrbit::Stop()
{
    SetIdealDistance(distance);
    SetIdealYaw(yaw);
    SetIdealPitch(pitch);
    idealPanOffset = panOffset;
}

void TBOrbit::SetNewTarget(SceneObject* newTarget, bool resetPanning, SceneObject* newReferenceCamera,
                           bool ignoreCamera)
{
    if (target.Get() == newTarget && (newReferenceCamera != nullptr) == followCamera)
        return;
    const bool wasFollowing = followCamera;
    // Saved only when not yet following, so that changing from one followed camera to another
    // doesn't overwrite the view to return to.
    if (!wasFollowing)
        m_BeforeFollowing = {idealDistance, idealYaw, idealPitch, idealPanOffset};
    followCamera = newReferenceCamera && !ignoreCamera;
    referenceCamera = followCamera ? newReferenceCamera : nullptr;
    // Has to be set before SetAngles, whose pitch is limited by it: a followed camera may look
    // anywhere.
    clampPitchAngle = !followCamera;
    if (followCamera) {
        freeRotationOnFollowingCamera = false;
        SetAngles(newReferenceCamera->Euler());
    }
    if (wasFollowing && !followCamera) {
        freeRotationOnFollowingCamera = false;
        distance = m_BeforeFollowing.distance;
        SetIdealDistance(distance);
        SetAngles({m_BeforeFollowing.pitch, m_BeforeFollowing.yaw, 0});
        panOffset = idealPanOffset = m_BeforeFollowing.panOffset;
    }
    SceneObject* const before = target;
    target = newTarget;
    // The picture stays as it is, and moves on from there.
    if (before)
        lastTargetPosition = before->Position();
    const Vector3 place = newTarget ? newTarget->Position() : lastTargetPosition;
    // The offset makes up for the jump between targets: from x = 2 to x = 5 it gets -3, and the
    // point looked at stays at 2. With resetPanning only the ideal offset changes afterwards, so
    // the view glides over to the new target's middle.
    idealPanOffset += lastTargetPosition - place;
    panOffset = idealPanOffset;
    if (resetPanning) {
        const Collider* const shape = newTarget ? newTarget->FindBelow<Collider>() : nullptr;
        idealPanOffset = shape ? shape->WorldBounds().center - place : Vector3();
    }
}

// ---- Gestures

void TBOrbit::OnFrame()
{
    gestures.Read();
    m_IsHeld = gestures.Fingers() == 2 && !followCamera;
    if (gestures.Fingers() == 1)
        Turn(gestures.Movement());
    else if (m_IsHeld)
        HoldGround(std::pow(gestures.Spread(), externalSensitivityMultiplier));
    // Fingers seldom lift together; until this time the one that remains doesn't turn the camera.
    if (gestures.Fingers() == 2)
        nextDragTime = Clock::Time() + PAUSE_AFTER_PINCH;
    m_Zooms = m_Zooms && gestures.Fingers() == 0 && distance != idealDistance;
    if (gestures.Wheel() != 0.0f && !followCamera) {
        m_Zooms = true;
        HoldGround(std::pow(ZOOM_PER_STEP, gestures.Wheel() * externalSensitivityMultiplier));
    }
}

void TBOrbit::Turn(Vector2 movement)
{
    if (Clock::Time() < nextDragTime || !target || movement == Vector2())
        return;
    // While following, the first turn by hand stops Apply from taking over the reference camera's
    // angles.
    freeRotationOnFollowingCamera = followCamera;
    // Pixels become centimetres, so the same swipe turns equally far on any screen: at 254 dpi a
    // pixel is 0.01.
    const float centimetres = 2.54f / Screen::Dpi();
    SetIdealYaw(idealYaw + movement.x * centimetres * yawSensitivity);
    SetIdealPitch(idealPitch - movement.y * centimetres * pitchSensitivity);
    // Angles may come as 0 to 360, so 350 is read as -10 before the limits apply; otherwise a
    // slight look up would be cut to the steepest look down.
    if (followCamera) // nobody bends his head over backwards
        idealPitch = std::clamp(idealPitch > 180.0f ? idealPitch - 360.0f : idealPitch, -STEEPEST, STEEPEST);
}

void TBOrbit::HoldGround(float nearer)
{
    const auto* const camera = Object()->Find<Camera>();
    if (!camera || (gestures.Movement() == Vector2() && nearer == 1.0f))
        return;
    const Vector3 forward = Object()->Forward();
    const Vector3 middle = lastTargetPosition + panOffset;
    const auto touched = [&](Vector2 finger, float away) {
        const Vector3 eye = middle - forward * away;
        const Vector3 direction = camera->RayThrough(finger).direction;
        // Follows the finger's ray until its height is 0. For rays near or above the horizon the
        // divisor stays at 0.1, so the ray goes no further than ten times the eye's height.
        return eye + direction * (eye.y / std::max(FLATTEST, -direction.y));
    };
    const Vector3 held = touched(gestures.Position() - gestures.Movement() * externalSensitivityMultiplier, distance);
    // A factor of 2 halves the distance. During a wheel zoom it starts from the ideal value, so
    // that quick steps add up; otherwise it starts from what is seen now. This comes before the
    // second ray, which needs the distance after its limits.
    SetIdealDistance((m_Zooms ? idealDistance : distance) / nearer);
    const Vector3 way = held - touched(gestures.Position(), idealDistance);
    // The middle moves by what separates the ground held before from the ground now under the
    // finger, which brings the held point back there.
    idealPanOffset = WithinReach(middle + Vector3(way.x, 0, way.z)) - lastTargetPosition;
}

Vector3 TBOrbit::WithinReach(Vector3 middle) const
{
    // A maxXZDistance of 90 allows 30 along x and 20 along z.
    const float along = maxXZDistance / 3, across = along * 2 / 3; // about the field: halls end close behind it
    return {std::clamp(middle.x, -along, along), middle.y, std::clamp(middle.z, -across, across)};
}

// ---- The camera's place

void TBOrbit::Apply()
{
    if (target)
        lastTargetPosition = target->Position();
    // Kept from before Glide, so that PlaceInBounds can take back just the step that led out of
    // the box.
    const float distanceBefore = distance;
    const Vector3 panOffsetBefore = panOffset;
    Glide();
    if (followCamera && referenceCamera && !freeRotationOnFollowingCamera) {
        const Vector3 eyes = referenceCamera->Euler();
        SetIdealYaw(eyes.y);
        SetIdealPitch(eyes.x);
    }
    // Before the position, because PlaceInBounds goes back from the middle along the new
    // Forward().
    Object()->SetRotation(Quaternion::FromEuler({pitch, yaw, 0}));
    if (!followCamera)
        Object()->SetPosition(PlaceInBounds(distanceBefore, panOffsetBefore));
    else if (referenceCamera)
        Object()->SetPosition(referenceCamera->Position());
}

void TBOrbit::Glide()
{
    // A part of the way that is left: 0.02 seconds at speed 5 covers a tenth. A long frame stops
    // at the whole way and can't overshoot.
    const auto share = [](float speed) { return Numbers::Clamp01(Clock::DeltaTime() * speed); };
    const float turning = share(smoothOrbitSpeed * (followCamera ? 0.6f : 1.0f));
    yaw = TurnTowards(yaw, idealYaw, turning);
    pitch = TurnTowards(pitch, idealPitch, turning);
    // Under two fingers there is no gliding, or the ground would lag behind them.
    const float zooming = m_IsHeld ? 1.0f : share(smoothZoomSpeed);
    distance =
        std::fabs(idealDistance - distance) < ARRIVED ? idealDistance : Numbers::Mix(distance, idealDistance, zooming);
    const float panning = m_IsHeld || m_Zooms ? zooming : share(smoothPanningSpeed); // in step
    panOffset = Vector3::Distance(panOffset, idealPanOffset) < ARRIVED
                    ? idealPanOffset
                    : Vector3::Mix(panOffset, idealPanOffset, panning);
}

Vector3 TBOrbit::PlaceInBounds(float distanceBefore, Vector3 panOffsetBefore)
{
    const Vector3 forward = Object()->Forward();
    const auto place = [&](Vector3 offset, float away) { return lastTargetPosition + offset - forward * away; };
    if (!insideBoxCollider) {
        const Vector3 free = place(panOffset, distance);
        const Vector3 held{std::clamp(free.x, -maxXZDistance, maxXZDistance), free.y,
                           std::clamp(free.z, -maxXZDistance, maxXZDistance)};
        if (!(held == free)) { // the point looked at stops with the camera, or it would run on alone
            // With a limit of 50, a camera at x = 53 is held at 50 and the offset gets -3, so it
            // keeps looking in the same direction.
            panOffset += held - free;
            idealPanOffset = panOffset;
        }
        return held;
    }
    const Bounds box = insideBoxCollider->WorldBounds();
    // The point looked at has to stay in the box as well, whatever becomes of the camera.
    if (!box.Contains(lastTargetPosition + panOffset))
        panOffset = panOffsetBefore;
    // Whatever led it out is taken back: the move, the zoom, or else it has to come nearer.
    if (!box.Contains(place(panOffset, distance)) && box.Contains(place(panOffsetBefore, distance)))
        panOffset = idealPanOffset = panOffsetBefore;
    if (!box.Contains(place(panOffset, distance)) && box.Contains(place(panOffset, distanceBefore)))
        idealDistance = distance = distanceBefore;
    // The last resort shortens the ideal distance by 5 percent at a time, down to minDistance at
    // the latest. The present distance only glides there, so until then ClosestPoint holds the
    // camera at the box.
    if (!box.Contains(place(panOffset, distance)))
        while (idealDistance > minDistance && !box.Contains(place(panOffset, idealDistance)))
            idealDistance = std::max(minDistance, idealDistance * 0.95f);
    return insideBoxCollider->ClosestPoint(place(panOffset, distance));
}
