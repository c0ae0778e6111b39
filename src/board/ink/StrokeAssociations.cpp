/*
 * Repairs the links between strokes after their Ids have changed. A table from noted Ids to
 * present ones is built first, then lines and end symbols are relinked through it, and last the
 * dash groups are gathered. The groups need no such table: their members share a link number,
 * whatever it is, and are given the reference's present Id in its place.
 */
#include "board/ink/StrokeAssociations.h"

#include "board/BoardView.h"
#include "board/ink/InkDefines.h"

#include <algorithm>

namespace {

/// Which Id each stroke has now, by the one that its partners know. The first stroke with an old Id keeps it.
std::unordered_map<int, int> CurrentIds(const StrokeList& strokes)
{
    // A stroke noted as 7 that now has Id 12 gives the entry 7 to 12. Strokes without a note have
    // no entry, so links to them stay as they are.
    std::unordered_map<int, int> ids;
    for (const auto& stroke : strokes)
        if (const ExtendedProperty* old = stroke->ExtendedProperties.Find(InkDefines::ARROW_OLD_STROKEID))
            ids.emplace(old->Data, stroke->Id);
    return ids;
}

void RelinkEnds(const StrokeList& strokes, const QUuid& link, const std::unordered_map<int, int>& ids)
{
    for (const auto& stroke : strokes) {
        const ExtendedProperty* partner = stroke->ExtendedProperties.Find(link);
        const auto id = partner ? ids.find(partner->Data) : ids.end();
        if (id == ids.end())
            continue; // the partner is not on this board
        stroke->ExtendedProperties.Add(link, id->second);
        // The note has served once the stroke is relinked. Removing it here does not disturb the
        // second pass, since the table was filled beforehand.
        stroke->ExtendedProperties.Remove(InkDefines::ARROW_OLD_STROKEID);
    }
}

StrokeGroups FindGroups(const StrokeList& strokes)
{
    std::map<int, std::shared_ptr<Stroke>> references; // the first one owns a link
    for (const auto& stroke : strokes) {
        const ExtendedProperties& properties = stroke->ExtendedProperties;
        const ExtendedProperty* link = properties.Find(InkDefines::STROKE_DASHED_LINKTOREFERENCE);
        if (link && properties.DoesPropertyExist(InkDefines::STROKE_DASHED_LINKEDLIST) &&
            properties.DoesPropertyExist(InkDefines::STROKE_DASHED_REFERENCE))
            references.emplace(link->Data, stroke);
    }
    // Keyed by the old link number, like the references. A member whose number has no reference is
    // left out of the table.
    std::map<int, StrokeList> members;
    for (const auto& stroke : strokes) {
        const ExtendedProperty* link = stroke->ExtendedProperties.Find(InkDefines::STROKE_DASHED_LINKTOREFERENCE);
        if (!link || !stroke->ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_DASHED_LINKEDLIST))
            continue;
        const auto reference = references.find(link->Data);
        if (reference != references.end() && reference->second != stroke)
            members[link->Data].push_back(stroke);
    }
    StrokeGroups groups;
    for (const auto& [link, reference] : references) {
        StrokeList group = std::move(members[link]);
        // The reference goes last, the place where a group's reference is expected.
        group.push_back(reference);
        // Renumbering waits until the members are gathered, because the gathering compares the old
        // numbers.
        for (const auto& stroke : group)
            stroke->ExtendedProperties.Add(InkDefines::STROKE_DASHED_LINKTOREFERENCE, reference->Id);
        reference->ExtendedProperties.Add(InkDefines::STROKE_DASHED_REFERENCE, 1);
        groups[reference->Id] = std::move(group);
    }
    return groups;
}

} // namespace

void StrokeAssociations::RestoreAssociations(BoardView& board)
{
    const StrokeList& strokes = board.m_Ink->Strokes;
    const std::unordered_map<int, int> ids = CurrentIds(strokes);
    RelinkEnds(strokes, InkDefines::ARROW_LINE_GUID, ids);
    RelinkEnds(strokes, InkDefines::ARROW_POINT_GUID, ids);
    board.m_DashStrokesHastable = FindGroups(strokes);
}
