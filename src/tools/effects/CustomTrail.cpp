#include "tools/effects/CustomTrail.h"

#include "animation3d/Animated3DObject.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "view3d/Board3DManager.h"

namespace {

/// In the 3D view, a trail is as old as the move: it neither fades in a pause nor grows in slow motion.
float Pace()
{
    if (!Board3DManager::IsShown())
        return 1.0f;
    return Animated3DObject::isPaused ? 0.0f : Animated3DObject::playbackSpeed;
}

} // namespace

std::array<Color, 2> CustomTrail::GetTrailColors(Color baseColor, float alphaMultiplier)
{
    constexpr float LIGHTER = 0.15f;
    return {baseColor.WithAlpha(0.5f * alphaMultiplier),
            Color(baseColor.r + LIGHTER, baseColor.g + LIGHTER, baseColor.b + LIGHTER, 0.25f * alphaMultiplier)};
}

void CustomTrail::SetColor(Color baseColor, float alphaMultiplier)
{
    colors = GetTrailColors(baseColor, alphaMultiplier);
}

void CustomTrail::OnCreated()
{
    // Over the field, under ink and tokens; in 3D also under their shadows and the lines between players.
    const int queue = Board3DManager::IsShown() ? 1997 : 1999;
    const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, queue);
    material->Set(QStringLiteral("_Once"), 1.0f); // where the object comes back to its way
    m_Renderer = Object()->Add<MeshRenderer>(m_Mesh, material);
}

/// After whatever has moved the object in this frame.
void CustomTrail::OnLateFrame()
{
    if (!m_Target) // the 3D view was left, or built anew
        return Object()->Destroy();
    const float pace = Pace();
    if (pace == 0.0f)
        return;
    if (!m_Points.empty())
        m_Time += double(Clock::DeltaTime() * pace);
    while (!m_Points.empty() && m_Time - m_Points.back().timeCreated > lifeTime)
        m_Points.pop_back();
    Follow();
    if (disableTrail && m_Points.size() < 3)
        return Object()->Destroy();
    Rebuild();
}

void CustomTrail::Follow()
{
    constexpr float STEP = 0.1f; ///< from one place to the next
    const Vector3 place = Object()->PointToLocal(m_Target->Position());
    const Point here{m_Time, {place.x, place.y}};
    if (m_Points.size() < 2 || (m_Points[1].position - here.position).LengthSquared() > STEP * STEP)
        m_Points.push_front(here);
    else
        m_Points.front() = here;
}

void CustomTrail::Rebuild()
{
    if (m_Points.size() < 3 && m_Mesh->Points.empty())
        return;
    m_Mesh->Clear();
    Vector2 side;
    for (size_t i = 0; m_Points.size() >= 3 && i < m_Points.size(); ++i) {
        const Point& point = m_Points[i];
        if (i + 1 < m_Points.size()) {
            const Vector2 way = (point.position - m_Points[i + 1].position).XY().Normalized();
            side = way.LengthSquared() > 0.0f ? Vector2{way.y, -way.x} : side;
        }
        const float age = float(m_Time - point.timeCreated) / lifeTime;
        const Vector3 half = side * (Numbers::Mix(widths[0], widths[1], age) / 2.0f);
        m_Mesh->Points.insert(m_Mesh->Points.end(), {point.position - half, point.position + half});
        m_Mesh->Colors.insert(m_Mesh->Colors.end(), 2, Color::Mix(colors[0], colors[1], age));
        if (const int next = int(i) * 2; i > 0)
            m_Mesh->Indices.insert(m_Mesh->Indices.end(), {next - 2, next - 1, next, next, next - 1, next + 1});
    }
    m_Mesh->Changed();
}
