#pragma once

#include "board/ink/Ink.h"

#include <cfloat>
#include <optional>
#include <vector>

/// What makes arrows, dashes, double lines and waves out of a line's points. Each is a stroke of its own, made in the
/// given ink with a copy of the given attributes; whoever asked for it links it to its line.
namespace InkUtils {

/// Of the two lines of a double line, for each unit of the pen's width.
constexpr float SCREEN_DOUBLELINE_DISPLACEMENT = 0.02f;
// In ink space; a line is filled exactly, so both give way a little.
constexpr float DASH_LENGTH = 0.02f;
constexpr float DASH_SPACE = 0.005f;

/// The depth at which the animation draws its own lines. Known once the field stands.
inline float DEFAULT_INK_Z = -FLT_MAX;

using Attributes = std::optional<DrawingAttributes>;

float CalculateStrokeLenght(const std::vector<Point>& points);
/// Depth does not count.
float CalculateStrokeLenghtInWorldSpace(const std::vector<Vector3>& points);

/// An open V whose middle is the end of the line. None for a line of fewer than two points.
std::shared_ptr<Stroke> CreateArrowInStroke(const std::vector<Point>& line, Ink& ink, const Attributes& attributes,
                                            const InkSpace& space);

struct Arrow
{
    std::shared_ptr<Stroke> stroke;
    std::vector<Vector3> worldPoints;
};
/// The same for a line on the board, with arms longer by four times `additionalLength`: wide double lines need that.
Arrow CreateArrowInStroke(const std::vector<Vector3>& line, Ink& ink, const Attributes& attributes,
                          const InkSpace& space, float additionalLength);

/// A bar across the end of the line. None for a line without a direction there.
std::shared_ptr<Stroke> CreateScreenInStroke(const std::vector<Point>& line, Ink& ink, const Attributes& attributes,
                                             const InkSpace& space);

/// None for a line without length.
std::vector<std::shared_ptr<Stroke>> CreateDashedStroke(const std::vector<Point>& line, Ink& ink,
                                                        const Attributes& attributes, float dashLength = DASH_LENGTH,
                                                        float dashSpace = DASH_SPACE);

/// The line to the left and the line to the right, cut where they enter the arrow head. None for a line without length.
std::vector<std::shared_ptr<Stroke>> CreateDoubleLineStroke(const std::vector<Vector3>& line, Ink& ink,
                                                            const Attributes& attributes, const InkSpace& space,
                                                            float penWidth, const std::vector<Vector3>& arrow = {});

/// None for a line too short for one wave.
std::shared_ptr<Stroke> CreateSineWaveStroke(const std::vector<Vector3>& line, Ink& ink, const Attributes& attributes,
                                             const InkSpace& space);

} // namespace InkUtils
