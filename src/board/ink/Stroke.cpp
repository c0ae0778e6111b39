/*
 * Reshapes, compares and copies a single stroke. Mirroring and scaling go through one helper that
 * changes drawn and Bezier points alike, which keeps the two sets in step. Lock and path marks are
 * read from the properties, where the presence of a key counts and not its value.
 */
#include "board/ink/Stroke.h"

#include "board/ink/InkDefines.h"

namespace {
template <class Change>
void ForEachPoint(Stroke& stroke, Change change)
{
    for (Point& point : stroke.m_Points)
        change(point);
    for (Point& point : stroke.m_BezierPoints)
        change(point);
}
} // namespace

float DrawingAttributes::WorldWidth() const
{
    return Width * Stroke::InkWidthScale * UNITS_PER_PIXEL;
}

void Stroke::SetPoint(int index, Point point)
{
    if (index >= 0 && index < static_cast<int>(m_Points.size()))
        m_Points[index] = point;
}

bool Stroke::IsLocked() const
{
    return ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_LOCKED);
}

bool Stroke::IsAnimationPath() const
{
    return ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_ASSOCIATED_PATH);
}

bool Stroke::LikelySameStroke(const Stroke& other) const
{
    // As soon as one stroke lacks drawn points, both are judged by their Bezier points, so the two
    // kinds are not mixed.
    const bool drawn = !m_Points.empty() && !other.m_Points.empty();
    const std::vector<Point>& a = drawn ? m_Points : m_BezierPoints;
    const std::vector<Point>& b = drawn ? other.m_Points : other.m_BezierPoints;
    return !a.empty() && a.size() == b.size() && a.front() == b.front() && a.back() == b.back();
}

std::shared_ptr<Stroke> Stroke::Clone() const
{
    auto clone = std::make_shared<Stroke>(*this);
    clone->m_BezierPoints.clear();
    // A note already there stays: the clone of a clone still names the first Id.
    if (!ExtendedProperties.DoesPropertyExist(InkDefines::ARROW_OLD_STROKEID))
        clone->ExtendedProperties.Add(InkDefines::ARROW_OLD_STROKEID, Id);
    return clone;
}

void Stroke::MirrorStrokeHorizontally()
{
    // Mirrors about the middle of a space from 0 to 1: 0.25 becomes 0.75.
    ForEachPoint(*this, [](Point& point) { point.X = (0.5f - point.X) + 0.5f; });
}

void Stroke::MirrorStrokeVertically()
{
    ForEachPoint(*this, [](Point& point) { point.Y = (0.5f - point.Y) + 0.5f; });
}

void Stroke::ScaleAndTranslate(float scaleX, float scaleY, float transX, float transY)
{
    ForEachPoint(*this, [=](Point& point) { point = {transX + point.X * scaleX, transY + point.Y * scaleY}; });
}
