#pragma once

#include "engine/Collider.h"
#include "view3d/Camera3D.h"

/// Moves its camera round a target, led by fingers or mouse: one finger turns the view, two move the ground and zoom as
/// if they held it. After a turn it glides on for a moment. Or it looks through the eyes of a player. Angles are in
/// degrees, lengths in world units.
class TBOrbit : public Camera3D
{
public:
    // ---- What each camera begins with, and returns to
    float initialDistance = 80.0f;
    Vector3 initialEulerAngles{35, 0, 0};
    Vector3 initialPanning;

    // ---- Limits; the stadium sets them
    float minDistance = 3.0f;
    float maxDistance = 200.0f;
    float maxXZDistance = 300.0f;          ///< from the middle to each side, without a box
    Handle<BoxCollider> insideBoxCollider; ///< the camera never leaves it
    bool clampPitchAngle = true;
    float minPitch = 10.0f;
    float maxPitch = 90.0f;

    // ---- How it answers
    float yawSensitivity = 25.0f; ///< degrees a centimetre
    float pitchSensitivity = 25.0f;
    float smoothZoomSpeed = 3.0f;
    float smoothOrbitSpeed = 4.0f;
    float smoothPanningSpeed = 10.0f;
    float externalSensitivityMultiplier = 1.0f; ///< the user's: of moving and zooming

    // ---- The view as it is. Whoever restores one before the first frame says so in externallySet.
    float distance = 10.0f;
    float yaw = 0.0f;
    float pitch = 0.0f;
    Vector3 panOffset; ///< from the target to what lies in the middle of the picture
    Vector3 idealPanOffset;
    bool externallySet = false;
    bool followCamera = false; ///< it looks through a player's eyes
    struct View
    {
        float distance;
        float yaw;
        float pitch;
        Vector3 panOffset;
    };
    View OwnView() const; ///< that comes back after a player's eyes

    // ---- Where it is heading, within the limits
    float IdealDistance() const { return idealDistance; }
    float IdealYaw() const { return idealYaw; }
    float IdealPitch() const { return idealPitch; }
    void SetIdealDistance(float value);
    void SetIdealYaw(float value) { idealYaw = value; }
    void SetIdealPitch(float value);

    void ResetCameraParameters();
    void Stop(); ///< the gliding
    void SingleTap() override { Stop(); }
    void SetNewTarget(SceneObject* newTarget, bool resetPanning, SceneObject* referenceCamera,
                      bool ignoreCamera) override;
    void SetExternalSensitivityMultiplier(float value) { externalSensitivityMultiplier = value; }

    /// Of what lies in the middle of the picture: the camera may look in from outside, but not out of there.
    Vector3 WithinReach(Vector3 middle) const;

    static float ClampAngle(float angle, float min, float max);

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override { Apply(); }

private:
    void Turn(Vector2 movement);
    /// What the fingers held stays under them, or what is under the mouse when its wheel turns.
    void HoldGround(float nearer); ///< by this factor
    void Apply();
    void Glide();
    Vector3 PlaceInBounds(float distanceBefore, Vector3 panOffsetBefore);
    void SetAngles(Vector3 euler); ///< at once

    float idealDistance = 10.0f;
    float idealYaw = 0.0f;
    float idealPitch = 0.0f;
    View m_BeforeFollowing{}; ///< a player's eyes
    Vector3 lastTargetPosition;
    Handle<SceneObject> referenceCamera;
    bool freeRotationOnFollowingCamera = false;
    bool m_IsHeld = false; ///< by two fingers: no gliding
    bool m_Zooms = false;  ///< by the wheel, as long as it glides
};
