#pragma once

#include "view3d/Camera3D.h"

/// One stands on the field, in the middle or in a player's place, and looks round: a finger turns the head, two or the
/// wheel bring near what is far away, a tap plays the animation or ends it. Where the player runs, one runs with him.
class CardboardCamera3D : public Camera3D
{
public:
    /// The player in whose place one stands. None: in the middle.
    void SetReferenceTarget(SceneObject* aPlayerTarget);
    /// With the angle: looks ahead again.
    void ResetToTargetPosition(bool applyAngle);

    Handle<SceneObject> playerTarget; ///< whose eyes the target is
    Handle<SceneObject> cameraBefore; ///< that comes back when one leaves the 3D view

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override { ResetToTargetPosition(false); }
    void OnDisabled() override;

private:
    void Look(float yaw, float pitch);
    void Turn();
    void FitToWindow() const;
    static void Tap();
    Vector3 Place() const;
    SceneObject* WhoStandsHere() const;

    float m_Zoom = 1.0f;
};
