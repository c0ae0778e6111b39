#pragma once

#include "engine/Component.h"
#include "engine/Quaternion.h"

/// Turns its object towards whichever camera draws it, so that pictures and labels stand upright in tilted views.
class CameraFacing : public Component
{
public:
    void Activate(bool active); ///< off: back to the rotation that it had before
    bool isActive() const { return m_Active; }

private:
    bool m_Active = false;
    Quaternion m_OriginalRotation;
    Subscription m_Subscription;
};
