#pragma once

#include "engine/Collider.h"
#include "engine/Quaternion.h"

class Camera;

/// Turns its object towards whichever camera draws it, so that pictures and labels stand upright in tilted views.
class CameraFacing : public Component
{
public:
    void Activate(bool active); ///< off: back to the rotation that it had before
    bool isActive() const { return m_Active; }

    /// The collider beside this component then rests on that one, however it is turned.
    Handle<Collider> groundTarget;

private:
    void Face(const Camera& camera);

    bool m_Active = false;
    Quaternion m_OriginalRotation;
    Subscription m_Subscription;
};
