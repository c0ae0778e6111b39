/*
 * Measures each selected group along one board axis and moves whole groups by the difference
 * between where they are and where they belong. Both actions take the axis from the camera,
 * collect a Reach for each group and mark the project as edited after moving. They rely on at
 * least one reach being there.
 */
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "tools/ItemToolbar.h"

#include <algorithm>

// Lines up what is selected, and spreads it evenly.
namespace {

/// The direction on the board that leads to the right on the screen, or downwards.
Vector2 AxisOf(bool vertical)
{
    // Snaps the screen direction to the nearer board axis and keeps its sign, so left and top stay
    // right when the camera is turned.
    const SceneObject* camera = Camera::Main()->Object();
    const Vector3 way = vertical ? camera->Up() * -1.0f : camera->Right();
    return std::fabs(way.x) > std::fabs(way.y) ? Vector2{std::copysign(1.0f, way.x), 0}
                                               : Vector2{0, std::copysign(1.0f, way.y)};
}

/// How far a group reaches along an axis.
struct Reach
{
    ItemToolbar::Selectables objects;
    float from = Numbers::NONE;
    float to = -Numbers::NONE;
    float Middle() const { return (from + to) / 2; }

    Reach(const ItemToolbar::TargetGroup& group, Vector2 axis)
    {
        using Reference = SelectableObjectBehaviour::POSITION_REF;
        for (const auto& target : group.targets) {
            SelectableObjectBehaviour* object = target.lock()->selectableObject;
            // Such an object is carried along by another selected one; moved here too, it would go
            // twice as far. A group of nothing else is dropped by ReachesAlong.
            if (!object || ItemToolbar::GoesWithAnother(*object))
                continue;
            objects.push_back(object);
            for (const Reference reference : {Reference::LEFT, Reference::RIGHT, Reference::TOP, Reference::BOTTOM}) {
                const Vector3 place = object->GetObjectPosition(reference);
                // The place projected on the axis: with {0, -1}, y 3 counts as -3, so what is
                // higher comes first.
                from = std::min(from, place.x * axis.x + place.y * axis.y);
                to = std::max(to, place.x * axis.x + place.y * axis.y);
            }
        }
    }

    /// As a finger would.
    void Move(Vector2 way) const
    {
        for (SelectableObjectBehaviour* object : objects) {
            object->Move(way);
            object->FinishDragAndReleaseObject(true, way);
        }
    }
};

std::vector<Reach> ReachesAlong(Vector2 axis)
{
    std::vector<Reach> reaches;
    for (const auto& group : ItemToolbar::GetCurrentSelectionGroups())
        if (const Reach reach(*group, axis); !reach.objects.empty())
            reaches.push_back(reach);
    return reaches;
}

} // namespace

void ItemToolbar::AlignObjects(bool vertical, REF_ALIGN anchor)
{
    const Vector2 axis = AxisOf(vertical);
    const std::vector<Reach> reaches = ReachesAlong(axis);
    const float from = std::ranges::min(reaches, {}, &Reach::from).from;
    const float to = std::ranges::max(reaches, {}, &Reach::to).to;
    // Reaches 0 to 2 and 5 to 9: top or left moves them by 0 and -5, centre by 3.5 and -2.5, the
    // other side by 7 and 0.
    for (const Reach& reach : reaches)
        reach.Move(axis * (anchor == REF_ALIGN::TOP_OR_LEFT ? from - reach.from
                           : anchor == REF_ALIGN::CENTER    ? (from + to) / 2 - reach.Middle()
                                                            : to - reach.to));
    OpenProject::SetEdited(true);
}

void ItemToolbar::AlignObjectsDistance(bool vertical)
{
    const Vector2 axis = AxisOf(vertical);
    std::vector<Reach> reaches = ReachesAlong(axis);
    std::ranges::stable_sort(reaches, {}, &Reach::from);
    const auto last = std::ranges::max_element(reaches, {}, &Reach::to);
    const bool isAround = last == reaches.begin(); // it reaches over all the others, who spread out on it
    // Brings the one that reaches furthest to the end and keeps the others in order, so the
    // outermost two are first and last.
    if (!isAround)
        std::rotate(last, last + 1, reaches.end());
    const Reach& first = reaches.front();
    const float from = isAround ? first.from : first.Middle();
    const float to = isAround ? first.to : reaches.back().Middle();
    // Middles are spaced evenly. With middles 0, 1 and 10 there are two steps, and only the second
    // moves, to 5. If the first of three reaches from 0 to 12 around the others, there are three
    // steps and they go to 4 and 8.
    const size_t steps = isAround ? reaches.size() : reaches.size() - 1;
    for (size_t i = 1; i < reaches.size(); ++i)
        if (isAround || i < steps)
            reaches[i].Move(axis * (from + (to - from) * float(i) / float(steps) - reaches[i].Middle()));
    OpenProject::SetEdited(true);
}
