/*
 * Builds the strokes for a finished line and ties them together. Plain and wavy lines are paired
 * with their end symbol by two links, one in each direction; dashes and double lines form a ring
 * with one reference stroke. Dashed lines take a path of their own, in which a wave or double line
 * is first made whole and then replaced by dashes along it. A line too short for a wave is run
 * through again with an arrow instead.
 */
#include "board/ink/StrokeFinishing.h"

#include "board/ink/InkDefines.h"
#include "board/ink/InkUtils.h"

#include <algorithm>

namespace {

using StrokeFinishing::Decorations;
using StrokeFinishing::Result;
using Strokes = std::vector<std::shared_ptr<Stroke>>;

// Each side stores the other's Id, under a different key. Which key a stroke carries therefore
// tells whether it is the end symbol or the line.
void LinkEnd(Stroke& line, Stroke& end)
{
    end.ExtendedProperties.Add(InkDefines::ARROW_POINT_GUID, line.Id);
    line.ExtendedProperties.Add(InkDefines::ARROW_LINE_GUID, end.Id);
}

/// The arrow head, then the line to its left and the line to its right. Nothing without a direction.
Strokes CreateDoubleLine(const std::vector<Vector3>& line, const DrawingAttributes& attributes, Ink& ink,
                         const InkSpace& space)
{
    // Points that differ in depth alone count as one place. The test comes before any stroke is
    // made, so the ink stays untouched when there is no direction.
    if (std::ranges::all_of(line, [&line](const Vector3& point) { return point.XY() == line.front().XY(); }))
        return {};
    // A width of 50 gives 50 * 0.044 = 2.2, and an additional length of 0.02 * 2.2 = 0.044; the
    // arrow's arms grow by four times that, 0.176.
    const float penWidth = attributes.Width * Stroke::InkWidthScale;
    const InkUtils::Arrow arrow = InkUtils::CreateArrowInStroke(line, ink, attributes, space,
                                                                InkUtils::SCREEN_DOUBLELINE_DISPLACEMENT * penWidth);
    Strokes strokes = InkUtils::CreateDoubleLineStroke(line, ink, attributes, space, penWidth, arrow.worldPoints);
    // Callers count on the arrow being first: the dashed path takes it out and turns the rest into
    // dashes.
    strokes.insert(strokes.begin(), arrow.stroke);
    return strokes;
}

/// The dashes of strokes that served only to show the way.
Strokes CreateDashesAlong(const Strokes& ways, const DrawingAttributes& attributes, Ink& ink)
{
    Strokes dashes;
    for (const auto& way : ways) {
        const Strokes more = InkUtils::CreateDashedStroke(way->GetPoints(), ink, attributes);
        dashes.insert(dashes.end(), more.begin(), more.end());
        // The way is a real stroke in the ink, so it must go once its points have been read, or it
        // would show beneath the dashes.
        ink.DeleteStroke(way);
    }
    return dashes;
}

/// What becomes of a wavy line that is shorter than its wave.
Decorations WithoutWave(Decorations decorations)
{
    // Clearing this flag ends the recursion: the second run cannot ask for a wave again.
    decorations.Sine = false;
    decorations.Arrow = true;
    return decorations;
}

Result FinishDashed(const std::vector<Vector3>& line, const Decorations& decorations,
                    const DrawingAttributes& attributes, Ink& ink, const InkSpace& space)
{
    const std::vector<Point> points = space.GetPointsInStrokeSpace(line);
    Strokes dashes;
    std::shared_ptr<Stroke> end;
    if (decorations.Sine) {
        const auto sine = InkUtils::CreateSineWaveStroke(line, ink, attributes, space);
        if (!sine)
            return FinishDashed(line, WithoutWave(decorations), attributes, ink, space);
        dashes = CreateDashesAlong({sine}, attributes, ink);
        // Made from the line's own points, so that it points where the line goes and not along the
        // last wave.
        end = InkUtils::CreateArrowInStroke(points, ink, attributes, space);
    } else if (decorations.DoubleLine) {
        if (const Strokes parts = CreateDoubleLine(line, attributes, ink, space); !parts.empty()) {
            end = parts.front();
            dashes = CreateDashesAlong({parts.begin() + 1, parts.end()}, attributes, ink);
        }
    } else {
        dashes = InkUtils::CreateDashedStroke(points, ink, attributes);
        // End symbols are made after the dashes are known to exist; otherwise a symbol without a
        // line would be left in the ink.
        if (!dashes.empty() && decorations.Arrow)
            end = InkUtils::CreateArrowInStroke(points, ink, attributes, space);
        else if (!dashes.empty() && decorations.Screen)
            end = InkUtils::CreateScreenInStroke(points, ink, attributes, space);
    }
    if (dashes.empty())
        return {};

    // The end symbol comes after the last dash in the ring, but before it in the group.
    Result result{dashes, dashes};
    // With dashes 1, 2, 3 and an arrow A, the ring runs 1, 2, 3, A and back to 1. The strokes are
    // shown as A, 1, 2, 3, and the group is 1, 2, A, 3, which leaves the reference, dash 3, at its
    // end.
    Strokes ring = dashes;
    if (end) {
        ring.push_back(end);
        result.Strokes.insert(result.Strokes.begin(), end);
        result.Group.insert(result.Group.end() - 1, end);
    }
    StrokeFinishing::LinkGroup(ring, *dashes.back());
    return result;
}

} // namespace

void StrokeFinishing::LinkGroup(const Strokes& ring, Stroke& reference)
{
    // The remainder closes the ring: of three members, the one at index 2 leads to (2 + 1) % 3 =
    // 0. A single member leads to itself.
    for (size_t i = 0; i < ring.size(); ++i) {
        ring[i]->ExtendedProperties.Add(InkDefines::STROKE_DASHED_LINKEDLIST, ring[(i + 1) % ring.size()]->Id);
        ring[i]->ExtendedProperties.Add(InkDefines::STROKE_DASHED_LINKTOREFERENCE, reference.Id);
    }
    reference.ExtendedProperties.Add(InkDefines::STROKE_DASHED_REFERENCE, 1);
}

std::shared_ptr<Stroke> StrokeFinishing::CreateArrowStrokeFromStroke(Stroke& stroke, Ink& ink, const InkSpace& space)
{
    auto arrow = InkUtils::CreateArrowInStroke(stroke.GetPoints(), ink, stroke.DrawingAttributes, space);
    if (arrow)
        LinkEnd(stroke, *arrow);
    return arrow;
}

std::shared_ptr<Stroke> StrokeFinishing::CreateScreenStrokeFromStroke(Stroke& stroke, Ink& ink, const InkSpace& space)
{
    auto bar = InkUtils::CreateScreenInStroke(stroke.GetPoints(), ink, stroke.DrawingAttributes, space);
    if (bar)
        LinkEnd(stroke, *bar);
    return bar;
}

Result StrokeFinishing::Finish(const std::vector<Vector3>& line, const Decorations& decorations,
                               const DrawingAttributes& attributes, Ink& ink, const InkSpace& space, const QUuid& shape)
{
    // Turned away before anything is created, which keeps the ink as it was. The code below relies
    // on at least two points.
    if (line.size() < 2 || !space.HasArea())
        return {};
    if (decorations.Dashed)
        return FinishDashed(line, decorations, attributes, ink, space);

    if (decorations.Sine) {
        const auto sine = InkUtils::CreateSineWaveStroke(line, ink, attributes, space);
        if (!sine)
            return Finish(line, WithoutWave(decorations), attributes, ink, space);
        // The arrow follows the line, not its last wave.
        const auto arrow = InkUtils::CreateArrowInStroke(space.GetPointsInStrokeSpace(line), ink, attributes, space);
        LinkEnd(*sine, *arrow);
        return {{sine, arrow}, {}};
    }
    if (decorations.DoubleLine) {
        const Strokes parts = CreateDoubleLine(line, attributes, ink, space);
        // The reference is the last part, the line to the right. Without parts there is nothing to
        // refer to, and both lists of the result stay empty.
        if (!parts.empty())
            LinkGroup(parts, *parts.back());
        return {parts, parts};
    }

    // The attributes must be set before the end symbol is made, because the symbol takes them from
    // this stroke.
    const auto stroke = ink.CreateStroke(space.GetPointsInStrokeSpace(line));
    stroke->DrawingAttributes = attributes;
    if (decorations.Shaded && !shape.isNull())
        stroke->ExtendedProperties.Add(shape, 1);
    Result result{{stroke}, {}};
    const auto end = decorations.Arrow    ? CreateArrowStrokeFromStroke(*stroke, ink, space)
                     : decorations.Screen ? CreateScreenStrokeFromStroke(*stroke, ink, space)
                                          : nullptr;
    if (end)
        result.Strokes.push_back(end);
    return result;
}
