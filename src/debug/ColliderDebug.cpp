/*
 * SetCollider copies an area and OnDrawGizmos marks it from those copies, so a collider that moves
 * has to be set again.
 */
#include "debug/ColliderDebug.h"

void ColliderDebug::SetCollider(Collider& collider)
{
    const Bounds area = collider.WorldBounds();
    m_Collider = &collider;
    m_Center = area.center;
    m_Min = area.Min();
    m_Max = area.Max();
}

void ColliderDebug::OnDrawGizmos()
{
    if (!m_Collider)
        return;
    const Vector3 own = Object()->Position();
    // Two x values times two corners give four marks; corner supplies only y or z.
    for (const float x : {m_Min.x, m_Max.x})
        for (const Vector3 corner : {m_Min, m_Max})
            DrawSphere(heightIsZ ? Vector3(x, corner.y, own.z) : Vector3(x, own.y, corner.z), radius, YELLOW);
    DrawSphere({m_Center.x, m_Center.y, own.z}, radius, YELLOW);
}
