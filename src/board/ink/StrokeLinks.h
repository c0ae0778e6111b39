#pragma once

#include "board/ink/Ink.h"

#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

using StrokeList = std::vector<std::shared_ptr<Stroke>>;
/// The parts of a dashed or double line by the Id of its reference stroke, which comes last.
using StrokeGroups = std::map<int, StrokeList>;

/// Which strokes of an ink belong together, by the Ids in their properties: a line and its arrow, the dashes of a line,
/// a path and its decoration. What a person does to one of them is done to all.
namespace StrokeLinks {

// None where there is no such stroke.
std::shared_ptr<Stroke> GetStrokeFromId(const Ink& ink, int id);
/// The end symbol of a line, the line of an end symbol.
std::shared_ptr<Stroke> GetArrowAssociatedStroke(const Ink& ink, const Stroke& stroke);
/// The path that a stroke decorates.
std::shared_ptr<Stroke> GetModifiedPathAssociatedStroke(const Ink& ink, const Stroke& stroke);
/// The group that a dash or a part of a double line stands in; empty for other strokes.
StrokeList GetAssociatedDashedStrokes(const StrokeGroups& groups, const Stroke& stroke);

/// Everything to be moved, coloured, locked or highlighted with a stroke; the stroke itself comes first.
StrokeList GetAllAssociatedStrokes(const Ink& ink, const StrokeGroups& groups, const std::shared_ptr<Stroke>& stroke);
/// Everything that is erased with a stroke; the stroke itself comes last. Nothing for a locked one.
StrokeList GetStrokesToDelete(const Ink& ink, const StrokeGroups& groups, const std::shared_ptr<Stroke>& stroke);

/// Copies strokes into an ink, which may be another, and links the copies to each other as the originals were.
StrokeList CopyStrokes(const StrokeList& strokes, Ink& ink, StrokeGroups& groups);
/// Takes the links of copied strokes from old Ids to new ones, and registers their groups. A link to a stroke that was
/// not copied stays as it is.
void ReplaceStrokeIdsAndUpdateReferenceList(const StrokeList& copies, const std::unordered_map<int, int>& oldToNew,
                                            StrokeGroups& groups);

} // namespace StrokeLinks
