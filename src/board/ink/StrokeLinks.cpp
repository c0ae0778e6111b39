/*
 * Follows the links stored in strokes and renews them when strokes are copied. A link is an Id
 * held as a property; it is looked up in the ink for partners, and in the table of groups for
 * dashes and double lines. Collecting strokes to handle or delete joins both kinds and drops
 * repeats. Copying first makes the copies and notes their new Ids, then rewrites the links and
 * registers the copied groups.
 */
#include "board/ink/StrokeLinks.h"

#include "board/ink/InkDefines.h"

#include <algorithm>

namespace {

/// The stroke that a link leads to, unless it leads back to its owner.
std::shared_ptr<Stroke> Follow(const Ink& ink, const Stroke& stroke, const QUuid& link)
{
    // Without the property, or when no stroke has that Id, the result is null, which callers pass
    // on to AddOnce or test.
    const ExtendedProperty* property = stroke.ExtendedProperties.Find(link);
    const auto target = property ? StrokeLinks::GetStrokeFromId(ink, property->Data) : nullptr;
    return target.get() == &stroke ? nullptr : target;
}

void AddOnce(StrokeList& list, const std::shared_ptr<Stroke>& stroke)
{
    // Compares pointers, not contents: two equal strokes are both kept, while one reached by two
    // links is listed once. Null is skipped.
    if (stroke && std::ranges::find(list, stroke) == list.end())
        list.push_back(stroke);
}

StrokeList GroupAt(const StrokeGroups& groups, int id)
{
    const auto group = groups.find(id);
    return group == groups.end() ? StrokeList{} : group->second;
}

} // namespace

std::shared_ptr<Stroke> StrokeLinks::GetStrokeFromId(const Ink& ink, int id)
{
    // Ids may repeat; the earliest stroke in the ink's order is the one found.
    const auto found = std::ranges::find(ink.Strokes, id, [](const auto& stroke) { return stroke->Id; });
    return found == ink.Strokes.end() ? nullptr : *found;
}

std::shared_ptr<Stroke> StrokeLinks::GetArrowAssociatedStroke(const Ink& ink, const Stroke& stroke)
{
    // An end symbol holds its line's Id under the point key, and a line holds its symbol's Id
    // under the other. When both are present, the point key decides.
    const bool isEnd = stroke.ExtendedProperties.DoesPropertyExist(InkDefines::ARROW_POINT_GUID);
    return Follow(ink, stroke, isEnd ? InkDefines::ARROW_POINT_GUID : InkDefines::ARROW_LINE_GUID);
}

std::shared_ptr<Stroke> StrokeLinks::GetModifiedPathAssociatedStroke(const Ink& ink, const Stroke& stroke)
{
    return Follow(ink, stroke, InkDefines::STROKE_MODIFIED_PATH);
}

StrokeList StrokeLinks::GetAssociatedDashedStrokes(const StrokeGroups& groups, const Stroke& stroke)
{
    // Both the ring link and the reference link are required; a stroke with just one of them
    // yields an empty list.
    const ExtendedProperty* reference = stroke.ExtendedProperties.Find(InkDefines::STROKE_DASHED_LINKTOREFERENCE);
    const bool isMember = stroke.ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_DASHED_LINKEDLIST);
    return isMember && reference ? GroupAt(groups, reference->Data) : StrokeList{};
}

StrokeList StrokeLinks::GetAllAssociatedStrokes(const Ink& ink, const StrokeGroups& groups,
                                                const std::shared_ptr<Stroke>& stroke)
{
    StrokeList all{stroke};
    const auto partner = GetArrowAssociatedStroke(ink, *stroke);
    AddOnce(all, partner);
    if (partner && stroke->ExtendedProperties.DoesPropertyExist(InkDefines::ARROW_POINT_GUID))
        // The end of a path takes the path's decoration along.
        if (const auto* last = partner->ExtendedProperties.Find(InkDefines::STROKE_MODIFIED_PATH_LINK_TO_MODIFIED)) {
            // The Id may name a group's reference or a single stroke, so the table is asked first
            // and the ink when it has no group.
            const StrokeList group = GroupAt(groups, last->Data);
            for (const auto& part : group.empty() ? StrokeList{GetStrokeFromId(ink, last->Data)} : group)
                AddOnce(all, part);
        }
    // This adds the partner of the linked path, not the path itself.
    if (const auto path = GetModifiedPathAssociatedStroke(ink, *stroke))
        AddOnce(all, GetArrowAssociatedStroke(ink, *path));
    for (const auto& part : GetAssociatedDashedStrokes(groups, *stroke))
        AddOnce(all, part);
    return all;
}

StrokeList StrokeLinks::GetStrokesToDelete(const Ink& ink, const StrokeGroups& groups,
                                           const std::shared_ptr<Stroke>& stroke)
{
    // Nothing is deleted for a locked stroke, so its partner and its group stay too.
    if (stroke->IsLocked())
        return {};
    StrokeList deleted;
    AddOnce(deleted, GetArrowAssociatedStroke(ink, *stroke));
    for (const auto& part : GetAssociatedDashedStrokes(groups, *stroke))
        AddOnce(deleted, part);
    // Comes last unless the group has already brought it in, in which case it keeps its place
    // there.
    AddOnce(deleted, stroke);
    return deleted;
}

StrokeList StrokeLinks::CopyStrokes(const StrokeList& strokes, Ink& ink, StrokeGroups& groups)
{
    StrokeList copies;
    std::unordered_map<int, int> oldToNew;
    for (const auto& stroke : strokes) {
        const auto copy = ink.CopyStroke(*stroke);
        // Copied whole, so the links still name the old Ids until the call after the loop.
        copy->ExtendedProperties = stroke->ExtendedProperties;
        oldToNew[stroke->Id] = copy->Id;
        copies.push_back(copy);
    }
    ReplaceStrokeIdsAndUpdateReferenceList(copies, oldToNew, groups);
    return copies;
}

void StrokeLinks::ReplaceStrokeIdsAndUpdateReferenceList(const StrokeList& copies,
                                                         const std::unordered_map<int, int>& oldToNew,
                                                         StrokeGroups& groups)
{
    // Tells whether the link's target was copied as well. If not, the link keeps its old value.
    const auto renew = [&oldToNew](Stroke& stroke, const QUuid& link) {
        const ExtendedProperty* property = stroke.ExtendedProperties.Find(link);
        const auto renewed = property ? oldToNew.find(property->Data) : oldToNew.end();
        if (renewed == oldToNew.end())
            return false;
        stroke.ExtendedProperties.Add(link, renewed->second);
        return true;
    };

    // Members are filed under the reference's new Id, as their link has been renewed by then. They
    // may come before their reference in the list, so groups are put together after the loop.
    StrokeGroups members;
    StrokeList references;
    for (const auto& copy : copies) {
        for (const QUuid& link :
             {InkDefines::ARROW_LINE_GUID, InkDefines::ARROW_POINT_GUID, InkDefines::ARROW_OLD_STROKEID})
            renew(*copy, link);
        const bool isMember = copy->ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_DASHED_LINKEDLIST);
        renew(*copy, InkDefines::STROKE_DASHED_LINKEDLIST);
        if (!renew(*copy, InkDefines::STROKE_DASHED_LINKTOREFERENCE))
            continue; // its group was not copied
        if (copy->ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_DASHED_REFERENCE))
            references.push_back(copy);
        else if (isMember)
            members[copy->ExtendedProperties[InkDefines::STROKE_DASHED_LINKTOREFERENCE].Data].push_back(copy);
    }
    for (const auto& reference : references) {
        reference->ExtendedProperties.Add(InkDefines::STROKE_DASHED_LINKTOREFERENCE, reference->Id);
        // Replaces what the table held under this Id. The reference is appended last, in keeping
        // with the order of a newly finished group; a reference copied without other members forms
        // a group of one.
        StrokeList& group = groups[reference->Id] = members[reference->Id];
        group.push_back(reference);
    }
}
