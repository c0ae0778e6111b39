#include "scene2d/ink/InkOverlay.h"

#include "engine/Collider.h"

#include <algorithm>

InkOverlay::InkOverlay(SceneObject* field, std::shared_ptr<::Ink> ink)
    : m_ParentGameObject(field), m_Ink(std::move(ink))
{
}

void InkOverlay::SetEditingMode(InkOverlayEditingMode mode)
{
    if (mode != m_EditingMode)
        m_InkCollector.DiscardStroke();
    m_EditingMode = mode;
}

InkSpace InkOverlay::Space() const
{
    const Collider* collider = m_ParentGameObject ? m_ParentGameObject->Find<Collider>() : nullptr;
    return InkSpace(collider ? collider->WorldBounds() : Bounds{});
}

bool InkOverlay::DeleteStroke(const Stroke* stroke)
{
    if (stroke->IsLocked())
        return false;
    m_Ink->DeleteStroke(stroke);
    return true;
}

void InkOverlay::AddPointsToCollectedStroke(Vector3 point, bool startCollecting, bool fromPress)
{
    if (m_EditingMode != InkOverlayEditingMode::Ink)
        return;
    if (startCollecting && m_InkCollector.CollectedPoints().size() < 2)
        m_InkCollector.StartStroke();
    m_InkCollector.AddPointToStroke(point, fromPress);
}

StrokeFinishing::Result InkOverlay::FinishPointsCollection(bool ignoreModifiers, bool circleOrRect)
{
    if (m_EditingMode != InkOverlayEditingMode::Ink || !m_InkCollector.Collecting())
        return {};
    if (m_InkCollector.StaysAtItsStart()) {
        m_InkCollector.DiscardStroke();
        return {};
    }
    return m_InkCollector.FinishStroke(*m_Ink, Space(), ignoreModifiers, circleOrRect);
}

std::shared_ptr<Stroke> InkOverlay::CreateStrokeFromSpacePoints(const std::vector<Vector3>& points)
{
    if (std::ranges::all_of(points, [&points](const Vector3& point) { return point == points.front(); }))
        return nullptr;
    const StrokeFinishing::Result result =
        StrokeFinishing::Finish(points, {}, InkCollector::Attributes(), *m_Ink, Space());
    return result.Strokes.empty() ? nullptr : result.Strokes.front();
}
