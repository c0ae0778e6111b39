/*
 * Edits the stroke list of one drawing and numbers new strokes from MAX_ID, which these methods
 * only raise. Strokes are told apart by address, not by content. Operations on the whole drawing
 * walk the list and let each stroke change its own points.
 */
#include "board/ink/Ink.h"

#include <algorithm>

void Ink::AddStroke(std::shared_ptr<Stroke> stroke)
{
    if (std::ranges::find(Strokes, stroke) != Strokes.end())
        return;
    // With MAX_ID at 7, a stroke that brings Id 12 raises it to 12, and the next CreateStroke
    // gives 13.
    MAX_ID = std::max(MAX_ID, stroke->Id);
    Strokes.push_back(std::move(stroke));
}

std::shared_ptr<Stroke> Ink::CreateStroke(std::vector<Point> points)
{
    auto stroke = std::make_shared<Stroke>();
    stroke->m_Points = std::move(points);
    stroke->Id = ++MAX_ID;
    Strokes.push_back(stroke);
    return stroke;
}

std::shared_ptr<Stroke> Ink::CopyStroke(const Stroke& stroke)
{
    auto copy = CreateStroke(stroke.m_Points);
    copy->DrawingAttributes = stroke.DrawingAttributes;
    return copy;
}

void Ink::DeleteStroke(const Stroke* stroke)
{
    const auto found = std::ranges::find(Strokes, stroke, &std::shared_ptr<Stroke>::get);
    if (found != Strokes.end())
        Strokes.erase(found);
}

std::shared_ptr<Ink> Ink::Clone() const
{
    auto clone = std::make_shared<Ink>();
    for (const auto& stroke : Strokes)
        clone->AddStroke(stroke->Clone());
    return clone;
}

void Ink::MirrorHorizontally()
{
    for (const auto& stroke : Strokes)
        stroke->MirrorStrokeHorizontally();
}

void Ink::MirrorVertically()
{
    for (const auto& stroke : Strokes)
        stroke->MirrorStrokeVertically();
}

void Ink::FixFieldPhotoScale(float scaleX, float scaleY)
{
    for (const auto& stroke : Strokes)
        stroke->ScaleAndTranslate(scaleX, scaleY, 0.0f, 0.0f);
}

void Ink::ChangeBounds(const Bounds& initialBounds, const Bounds& finalBounds)
{
    const InkSpace before(initialBounds);
    const InkSpace after(finalBounds);
    // Converting into a flat rectangle would divide by zero. Otherwise X 0.5 in a rectangle from 0
    // to 10 becomes 0.25 in one from 0 to 20.
    if (!before.HasArea() || !after.HasArea())
        return;
    for (const auto& stroke : Strokes)
        stroke->SetPoints(after.GetPointsInStrokeSpace(before.GetPointsInWorldSpace(stroke->m_Points)));
}
