#include "scene2d/ink/InkCollector.h"

#include "board/EditingMode.h"
#include "board/ink/InkDefines.h"
#include "board/ink/InkShapes.h"
#include "engine/Paths.h"
#include "engine/Screen.h"

#include <algorithm>

namespace {

constexpr float MIN_DISTANCE = 0.2f; ///< between kept points of a line drawn by hand
constexpr float MIN_SIZE = 0.02f;    ///< of anything drawn, and between the points of what is still shorter

} // namespace

InkCollector::InkMode InkCollector::s_Mode;

void InkCollector::ChangeMode(const InkMode& mode)
{
    if (s_Mode.CollectorMode != mode.CollectorMode) {
        EditingMode::ToolChanges();
        if (s_Active) // a polygon of two corners
            s_Active->DiscardStroke();
    }
    s_Mode = mode;
    OnInkCollectorModeChanged(s_Mode);
}

float InkCollector::WidthValue()
{
    constexpr float VALUES[]{2.2f, 4.0f, 6.6f};
    return VALUES[static_cast<int>(s_Width)];
}

DrawingAttributes InkCollector::Attributes()
{
    DrawingAttributes attributes;
    attributes.m_Color = m_Color.WithAlpha(1.0f);
    attributes.Width = WidthValue() / Stroke::InkWidthScale;
    return attributes;
}

InkCollector::InkCollector()
{
    m_Color = {0.011f, 0.102f, 0.294f, 1.0f};
}

InkCollector::~InkCollector()
{
    DiscardStroke();
}

std::optional<Vector3> InkCollector::FinishButtonPlace() const
{
    if (s_Mode.CollectorMode != CollectorModeEnum::Poly || m_CollectedPoints.empty())
        return std::nullopt;
    return m_CollectedPoints.front();
}

bool InkCollector::CanFinishPolygon() const
{
    return FinishButtonPlace() && m_CollectedPoints.size() > 3;
}

bool InkCollector::AreOneCorner(Vector2 one, Vector2 other)
{
    return Vector2::Distance(one, other) < Screen::RealDpi() / 3.0f;
}

bool InkCollector::TakesMorePresses() const
{
    return AddingControlPoint() || (s_Mode.CollectorMode == CollectorModeEnum::Poly && !m_CollectedPoints.empty());
}

bool InkCollector::StaysAtItsStart() const
{
    return std::ranges::all_of(m_CollectedPoints, [this](const Vector3& point) {
        return Vector2::Distance(point.XY(), m_CollectedPoints.front().XY()) < MIN_SIZE;
    });
}

bool InkCollector::IsShort() const
{
    return std::ranges::all_of(m_CollectedPoints, [this](const Vector3& point) {
        return Vector3::Distance(point, m_CollectedPoints.front()) <= MIN_DISTANCE;
    });
}

void InkCollector::StartStroke()
{
    if (s_Active)
        s_Active->DiscardStroke();
    s_Active = this;
}

void InkCollector::DiscardStroke()
{
    m_CollectedPoints.clear();
    m_ControlPoint.reset();
    if (Collecting())
        s_Active = nullptr;
}

void InkCollector::TakeBackPress()
{
    if (s_Mode.CollectorMode == CollectorModeEnum::Poly && m_CollectedPoints.size() > 2)
        m_CollectedPoints.pop_back(); // the corner before it is led by the pointer again
    else if (!AddingControlPoint())
        DiscardStroke();
}

void InkCollector::AddPointToStroke(Vector3 point, bool fromPress)
{
    if (!Collecting())
        return;
    std::vector<Vector3>& points = m_CollectedPoints;
    m_Pointer = point;
    if (s_Mode.CollectorMode == CollectorModeEnum::Free) {
        if (points.empty() || Vector3::Distance(points.back(), point) >= (IsShort() ? MIN_SIZE : MIN_DISTANCE))
            points.push_back(point);
    } else if (AddingControlPoint()) {
        m_ControlPoint = point;
        points = InkShapes::GetCurvePoints(points.front(), point, points.back());
    } else if (s_Mode.CollectorMode == CollectorModeEnum::Poly && fromPress) {
        // The last point follows the pointer, from one corner to the next.
        if (points.empty())
            points.push_back(point);
        points.back() = point;
        points.push_back(point);
    } else if (points.size() > 1) {
        points.back() = point;
    } else {
        points.push_back(point);
    }
}

void InkCollector::RecalculateCollectingPointsWithNewInitialPoint(Vector3 point)
{
    if (Collecting() && !m_CollectedPoints.empty())
        m_CollectedPoints = Paths::WithNewEnds(m_CollectedPoints, point, m_CollectedPoints.back());
}

bool InkCollector::IsClosedShape()
{
    const CollectorModeEnum shape = s_Mode.CollectorMode;
    return shape == CollectorModeEnum::Circle || shape == CollectorModeEnum::Rectangle ||
           shape == CollectorModeEnum::Poly;
}

std::vector<Vector3> InkCollector::PreviewPoints(const std::optional<Vector3>& pointer) const
{
    std::vector<Vector3> points = m_CollectedPoints;
    if (points.empty())
        return points;
    const Vector3 end = pointer.value_or(m_Pointer);
    if (s_Mode.CollectorMode == CollectorModeEnum::Free) {
        if (!(points.back() == end))
            points.push_back(end);
    } else if (pointer && AddingControlPoint()) {
        return InkShapes::GetCurvePoints(points.front(), end, points.back());
    } else if (pointer) {
        points.resize(std::max(points.size(), size_t(2)));
        points.back() = end;
    }
    if (s_Mode.CollectorMode == CollectorModeEnum::Circle)
        return InkShapes::GetCirclePoints(points.front(), points.back());
    if (s_Mode.CollectorMode == CollectorModeEnum::Rectangle)
        return InkShapes::GetRectanglePoints(points.front(), points.back());
    return points;
}

StrokeFinishing::Result InkCollector::FinishStroke(Ink& ink, const InkSpace& space, bool ignoreModifiers,
                                                   bool circleOrRect)
{
    const CollectorModeEnum shape = s_Mode.CollectorMode;
    const std::vector<Vector3>& points = m_CollectedPoints;
    if (shape == CollectorModeEnum::CurveWithControlPoint && points.size() > 1 && !AddingControlPoint()) {
        m_ControlPoint = (points.front() + points.back()) * 0.5f; // where a finger may take hold of it
        return {};
    }

    const bool closed = circleOrRect && IsClosedShape();
    StrokeFinishing::Decorations decorations;
    QUuid shapeKey;
    if (!ignoreModifiers)
        decorations = s_Mode.Decorations;
    if (closed) { // without ends
        decorations = {.Dashed = decorations.Dashed, .Shaded = decorations.Shaded};
        shapeKey = shape == CollectorModeEnum::Circle      ? InkDefines::STROKE_SHADED_CIRCLE
                   : shape == CollectorModeEnum::Rectangle ? InkDefines::STROKE_SHADED_RECT
                                                           : InkDefines::STROKE_SHADED_POLY;
    }

    std::vector<Vector3> line;
    if (closed && shape == CollectorModeEnum::Poly)
        line = CanFinishPolygon() ? InkShapes::GetFinalPolyPoints(points) : line;
    else if (points.size() > 1) // else it was a press, or too short to be seen
        line = closed || shape == CollectorModeEnum::Free ? PreviewPoints() : points;
    if (shape == CollectorModeEnum::Free && line.size() > 2 &&
        !IsShort()) // of a tick or a small loop nothing would be left
        line = InkShapes::Smooth(line);
    DiscardStroke();
    return StrokeFinishing::Finish(line, decorations, Attributes(), ink, space, shapeKey);
}
