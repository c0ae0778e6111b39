#pragma once

#include "debug/Gizmos.h"
#include "engine/Collider.h"

/// Marks the corners and the middle of an area, at the depth or height of its own object.
class ColliderDebug : public Gizmos
{
public:
    static constexpr Color YELLOW = Color::FromBytes(255, 235, 4);

    Handle<Collider> m_Collider; ///< nothing is drawn without one
    Vector3 m_Center;
    Vector3 m_Min;
    Vector3 m_Max;
    float radius = 1.0f;
    bool heightIsZ = true; ///< the area stands upright, as the board does; else it lies on the ground

    /// The area that the collider covers.
    void SetCollider(Collider& collider);

protected:
    void OnDrawGizmos() override;
};
