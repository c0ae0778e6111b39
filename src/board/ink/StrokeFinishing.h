#pragma once

#include "board/ink/Ink.h"

#include <memory>
#include <vector>

/// Turns a line that was drawn on the board into strokes: the line itself, or what stands in its place, with its end
/// symbol, all linked to one another.
namespace StrokeFinishing {

/// What becomes of the line. At most one of arrow, screen, sine and double line; not both dashed and shaded.
struct Decorations
{
    bool Arrow = false;
    bool Dashed = false;
    bool Screen = false;
    bool Sine = false;
    bool DoubleLine = false;
    bool Shaded = false; ///< a closed shape

    bool operator==(const Decorations&) const = default;
};

struct Result
{
    std::vector<std::shared_ptr<Stroke>> Strokes; ///< in the order in which they are to be shown
    /// The dashes, or the parts of a double line, with their arrow or bar: erasing one erases all. The last is the one
    /// they are registered under.
    std::vector<std::shared_ptr<Stroke>> Group;
};

/// Nothing when nothing of the line would be seen; the ink is then as before. A closed shape has a key that marks it
/// when it is shaded.
Result Finish(const std::vector<Vector3>& line, const Decorations& decorations, const DrawingAttributes& attributes,
              Ink& ink, const InkSpace& space, const QUuid& shape = {});

/// An arrow head at the end of a stroke, or a bar across it, linked to the stroke. None for a stroke without direction.
std::shared_ptr<Stroke> CreateArrowStrokeFromStroke(Stroke& stroke, Ink& ink, const InkSpace& space);
std::shared_ptr<Stroke> CreateScreenStrokeFromStroke(Stroke& stroke, Ink& ink, const InkSpace& space);

/// Makes a ring of the members, each of which also names the reference.
void LinkGroup(const std::vector<std::shared_ptr<Stroke>>& ring, Stroke& reference);

} // namespace StrokeFinishing
