/*
 * Builds the strokes that decorate or replace a drawn line: arrow heads, screen bars, dashes,
 * double lines and sine waves. Way measures a line by the distance walked along it and yields
 * places and parts of it, while Symbol makes the three points of heads and bars. Shapes worked out
 * in world units pass through InkSpace, since strokes hold ink coordinates; dashes stay in ink
 * coordinates throughout. Create then adds each result to the ink with the next Id. Where nothing
 * can be built, the result is null or empty and the ink stays as it was.
 */
#include "board/ink/InkUtils.h"

#include <algorithm>
#include <numbers>

namespace {

// Symbols: shares of the line's length, then sizes for a board whose InkSpace::Scale is 1.
constexpr float ARROW_PERCENTAGE_LENGTH = 0.05f;
constexpr float ARROW_MINLENGTH_TOUSER_PERCENTAGE_LENGTH = 0.05f;
constexpr float MIN_ARROWLENGTH = 0.01f;
constexpr float MAX_ARROWLENGTH = 0.02f;
constexpr float ARROW_PER_WIDTH = 4.0f; ///< a head on a thick line is to be seen as one
constexpr float SCREEN_SYMBOL = 0.02f;
constexpr double ARROW_ANGLE = std::numbers::pi / 6.0;
constexpr double SCREEN_SYMBOL_ANGLE = std::numbers::pi / 2.0;

constexpr float SINE_MAX_LENGTH = 0.04f;
constexpr float SINE_AMP_LENGTH = 0.015f;
constexpr float SINE_MIN_AMP_LENGTH = 0.005f;
constexpr float SINE_LINE_LENGTH = 0.02f;

/// A line that leaves the board by far, as broken files may hold, still gives a number of pieces that can be drawn.
constexpr float MOST_PIECES = 10'000.0f;

/// A line by the way walked along it. Depth does not count.
class Way
{
public:
    explicit Way(std::vector<Vector3> points) : m_Points(std::move(points))
    {
        for (size_t i = 0; i < m_Points.size(); ++i)
            m_Reached.push_back(i == 0 ? 0.0f
                                       : m_Reached.back() + Vector2::Distance(m_Points[i - 1].XY(), m_Points[i].XY()));
    }
    explicit Way(const std::vector<Point>& points) : Way(Flat(points)) {}

    float Length() const { return m_Reached.empty() ? 0.0f : m_Reached.back(); }
    // False for infinite lengths and for those that are not a number.
    bool HasLength() const { return Length() > 0.0f && std::isfinite(Length()); }

    Vector3 At(float distance) const
    {
        // The line must hold at least one point. Distances outside it give its first or last
        // point. Between them, the point at next - 1 lies short of the distance and the one at
        // next does not, so the divisor below is above zero. With points reached at 0, 4 and 10,
        // distance 7 falls halfway between the last two.
        const size_t next = FirstFrom(distance);
        if (next == 0 || next == m_Points.size())
            return next == 0 ? m_Points.front() : m_Points.back();
        const float before = m_Reached[next - 1];
        return Vector3::Mix(m_Points[next - 1], m_Points[next], (distance - before) / (m_Reached[next] - before));
    }

    /// From one distance to another, with the line's own points between.
    std::vector<Vector3> Part(float from, float to) const
    {
        std::vector<Vector3> part{At(from)};
        // Points exactly at either limit are skipped, because At supplies both ends and they would
        // appear twice.
        for (size_t i = FirstFrom(from); i < m_Points.size() && m_Reached[i] < to; ++i)
            if (m_Reached[i] > from)
                part.push_back(m_Points[i]);
        part.push_back(At(to));
        return part;
    }

    /// Where a symbol at the line's end takes its direction from: the nearest point that lies this far from the end.
    Vector3 Base(float distance) const
    {
        // Needs two points or more, or the unsigned size() - 2 wraps round; callers test this
        // first. The search runs backwards and measures straight to the end, not along the line.
        // If no point is far enough away, the first one serves.
        for (size_t i = m_Points.size() - 2; i > 0; --i)
            if (Vector2::Distance(m_Points[i].XY(), m_Points.back().XY()) >= distance)
                return m_Points[i];
        return m_Points.front();
    }

private:
    static std::vector<Vector3> Flat(const std::vector<Point>& points)
    {
        std::vector<Vector3> flat;
        for (const Point& point : points)
            flat.emplace_back(point.X, point.Y);
        return flat;
    }

    // Index of the first point reached at this distance or later, or the number of points if the
    // line is shorter.
    size_t FirstFrom(float distance) const { return std::ranges::lower_bound(m_Reached, distance) - m_Reached.begin(); }

    std::vector<Vector3> m_Points;
    // The way from the start to the point of the same index. For finite points it never falls,
    // which the binary search in FirstFrom relies on.
    std::vector<float> m_Reached;
};

Point ToPoint(Vector3 flat)
{
    return {flat.x, flat.y};
}

// Turns in the plane only: (1, 0) by a quarter turn becomes (0, 1).
Vector3 Turn(Vector3 v, double angle)
{
    const double c = std::cos(angle);
    const double s = std::sin(angle);
    return {static_cast<float>(v.x * c - v.y * s), static_cast<float>(v.x * s + v.y * c)};
}

/// Both ends of a symbol at the tip, whose arms lie at an angle to the line.
std::vector<Vector3> Symbol(Vector3 tip, Vector3 base, double angle, float shortest, float longest)
{
    const Vector3 back = (base - tip).XY();
    const float length = back.Length();
    // Keeps the direction from tip to base and limits the length: with bounds 1 and 2, a base 5
    // away gives an arm of 2. If both places coincide, the arms have no length and nothing is
    // divided by zero. The clamp requires that shortest does not exceed longest.
    const Vector3 arm = length > 0.0f ? back * (std::clamp(length, shortest, longest) / length) : back;
    return {tip + Turn(arm, angle), tip, tip + Turn(arm, -angle)};
}

std::shared_ptr<Stroke> Create(Ink& ink, std::vector<Point> points, const InkUtils::Attributes& attributes)
{
    auto stroke = ink.CreateStroke(std::move(points));
    stroke->DrawingAttributes = attributes;
    return stroke;
}

/// Where a way from one point to another crosses a second one.
std::optional<Vector2> GetIntersection(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2)
{
    const Vector2 a = a2 - a1;
    const Vector2 b = b2 - b1;
    const float across = a.x * b.y - a.y * b.x;
    const Vector2 between = b1 - a1;
    // For a way from (0, 0) to (4, 0) and another from (1, -1) to (1, 1), across is 8, alongA 0.25
    // and alongB 0.5, so they cross at (1, 0). The negated test below also turns away results that
    // are not numbers.
    const float alongA = (between.x * b.y - between.y * b.x) / across; // no number for parallel ones
    const float alongB = (between.x * a.y - between.y * a.x) / across;
    if (!(alongA >= 0.0f && alongA <= 1.0f && alongB >= 0.0f && alongB <= 1.0f))
        return std::nullopt;
    return a1 + a * alongA;
}

/// Ends the line where it enters the arrow head.
void CutAtArrow(std::vector<Vector3>& line, const std::vector<Vector3>& arrow)
{
    // Searches from the tip backwards, so the last piece that meets the head is the one that is
    // cut, and all after it is dropped. Arms 0 and 1 join the head's points 0 to 1 and 1 to 2. A
    // line that does not cross either stays whole. It must not be empty, as size() - 1 would wrap
    // round.
    for (size_t end = line.size() - 1; end > 0; --end)
        for (const int arm : {0, 1})
            if (const auto crossing =
                    GetIntersection(line[end - 1].XY(), line[end].XY(), arrow[arm].XY(), arrow[arm + 1].XY())) {
                line[end] = *crossing;
                line.resize(end + 1);
                return;
            }
}

} // namespace

float InkUtils::CalculateStrokeLenght(const std::vector<Point>& points)
{
    // Ink coordinates are shares of the rectangle's width and height, so unless it is square,
    // equal results can stand for different lengths in the world.
    return Way(points).Length();
}

float InkUtils::CalculateStrokeLenghtInWorldSpace(const std::vector<Vector3>& points)
{
    return Way(points).Length();
}

std::shared_ptr<Stroke> InkUtils::CreateArrowInStroke(const std::vector<Point>& line, Ink& ink,
                                                      const Attributes& attributes, const InkSpace& space)
{
    if (line.size() < 2)
        return nullptr;
    const Way way(line);
    const Point base = ToPoint(way.Base(way.Length() * ARROW_PERCENTAGE_LENGTH));
    const float longest = MAX_ARROWLENGTH * space.Scale();
    const float forWidth = attributes ? ARROW_PER_WIDTH * attributes->WorldWidth() : 0.0f;
    // A thick line raises the lower bound, but not above the upper one, which keeps the clamp in
    // Symbol valid. At scale 1, a width of 0.003 gives 0.012, and anything from 0.005 up gives
    // 0.02.
    const float shortest = std::min(longest, std::max(MIN_ARROWLENGTH * space.Scale(), forWidth));
    const std::vector<Vector3> head = Symbol(space.GetPointInWorldSpace(line.back()), space.GetPointInWorldSpace(base),
                                             ARROW_ANGLE, shortest, longest);
    return Create(ink, space.GetPointsInStrokeSpace(head), attributes);
}

InkUtils::Arrow InkUtils::CreateArrowInStroke(const std::vector<Vector3>& line, Ink& ink, const Attributes& attributes,
                                              const InkSpace& space, float additionalLength)
{
    if (line.size() < 2)
        return {};
    const Way way(line);
    const float more = 4.0f * additionalLength;
    // Both bounds move by the same amount: at scale 1, an additional length of 0.01 allows arms
    // from 0.05 to 0.06.
    const float shortest = more + MIN_ARROWLENGTH * space.Scale();
    const float longest = more + MAX_ARROWLENGTH * space.Scale();
    // A long head lies evenly over a bend when it is turned as the line runs below it.
    const Vector3 base = way.Base(std::max(way.Length() * ARROW_PERCENTAGE_LENGTH, shortest));
    std::vector<Vector3> head = Symbol(line.back(), base, ARROW_ANGLE, shortest, longest);
    auto stroke = Create(ink, space.GetPointsInStrokeSpace(head), attributes);
    // The head goes back in world coordinates as well, the form in which CreateDoubleLineStroke
    // takes an arrow to cut its lines at.
    return {std::move(stroke), std::move(head)};
}

std::shared_ptr<Stroke> InkUtils::CreateScreenInStroke(const std::vector<Point>& line, Ink& ink,
                                                       const Attributes& attributes, const InkSpace& space)
{
    if (line.size() < 2)
        return nullptr;
    const Way way(line);
    const bool isLong = way.Length() > ARROW_MINLENGTH_TOUSER_PERCENTAGE_LENGTH;
    // On short lines a twentieth would be a tiny step to take a direction from. A line of 0.04
    // looks back 0.012, and one of 0.2 looks back 0.01.
    const Point base = ToPoint(way.Base(way.Length() * (isLong ? ARROW_PERCENTAGE_LENGTH : 0.3f)));
    // No direction can be found here, for instance when Base falls back to a first point that
    // equals the last.
    if (base == line.back())
        return nullptr;
    // Equal bounds fix the arm's length whatever the distance to the base, and quarter turns to
    // both sides make a straight bar with the tip in its middle.
    const float half = SCREEN_SYMBOL * space.Scale();
    const std::vector<Vector3> bar = Symbol(space.GetPointInWorldSpace(line.back()), space.GetPointInWorldSpace(base),
                                            SCREEN_SYMBOL_ANGLE, half, half);
    return Create(ink, space.GetPointsInStrokeSpace(bar), attributes);
}

std::vector<std::shared_ptr<Stroke>> InkUtils::CreateDashedStroke(const std::vector<Point>& line, Ink& ink,
                                                                  const Attributes& attributes, float dashLength,
                                                                  float dashSpace)
{
    const Way way(line);
    if (!way.HasLength())
        return {};
    // Solves length = dash + gaps * (dash + space): a length of 1 with dashes of 0.1 and spaces of
    // 0.025 wants 7.2 gaps. Half a gap or less leaves the line as a single dash. The cap applies
    // before the number is rounded to an int.
    const float wanted = std::min((way.Length() - dashLength) / (dashLength + dashSpace), MOST_PIECES);
    const int gaps = wanted > 0.5f ? Numbers::Round(wanted + 0.5f) : 0;
    // Gaps are a quarter of a dash; the line begins and ends with a dash.
    const float dash = way.Length() / (1.0f + 1.25f * float(gaps));
    std::vector<std::shared_ptr<Stroke>> dashes;
    for (int i = 0; i <= gaps; ++i) {
        // Dashes begin 1.25 dash lengths apart. On a line of length 1 with 8 gaps, a dash is 1/11
        // long and the ninth starts at 10/11. The last one is drawn up to Length() itself, so
        // rounding does not shorten the line.
        const float start = float(i) * 1.25f * dash;
        std::vector<Point> points;
        for (const Vector3& point : way.Part(start, i == gaps ? way.Length() : start + dash))
            points.push_back(ToPoint(point));
        dashes.push_back(Create(ink, std::move(points), attributes));
    }
    return dashes;
}

std::vector<std::shared_ptr<Stroke>> InkUtils::CreateDoubleLineStroke(const std::vector<Vector3>& line, Ink& ink,
                                                                      const Attributes& attributes,
                                                                      const InkSpace& space, float penWidth,
                                                                      const std::vector<Vector3>& arrow)
{
    std::vector<Vector3> sides[2];
    for (size_t i = 1; i < line.size(); ++i) {
        // Two equal points have no direction to set the sides off from.
        if (line[i] == line[i - 1])
            continue;
        const Vector2 along = (line[i] - line[i - 1]).XY().Normalized();
        // At a right angle to the piece, to its left: a direction of (1, 0) gives (0, 1).
        const Vector3 aside = Vector2{-along.y, along.x} * (SCREEN_DOUBLELINE_DISPLACEMENT * penWidth);
        // The start is offset by the first piece that has a direction, and each later point by the
        // piece that ends in it.
        if (sides[0].empty()) {
            sides[0].push_back(line[i - 1] + aside);
            sides[1].push_back(line[i - 1] - aside);
        }
        sides[0].push_back(line[i] + aside);
        sides[1].push_back(line[i] - aside);
    }
    if (sides[0].empty())
        return {};
    std::vector<std::shared_ptr<Stroke>> strokes;
    for (std::vector<Vector3>& side : sides) {
        // Without a full head of three points, both sides run to the end of the line.
        if (arrow.size() == 3)
            CutAtArrow(side, arrow);
        strokes.push_back(Create(ink, space.GetPointsInStrokeSpace(side), attributes));
    }
    return strokes;
}

std::shared_ptr<Stroke> InkUtils::CreateSineWaveStroke(const std::vector<Vector3>& line, Ink& ink,
                                                       const Attributes& attributes, const InkSpace& space)
{
    constexpr int POINTS_PER_WAVE = 20;
    const Way way(line);
    const float scale = space.Scale();
    if (!way.HasLength() || !(scale > 0.0f))
        return nullptr;
    const float wave = SINE_MAX_LENGTH * scale;
    // Keeps at least 0.02 of the scale free behind the waves for a straight end. At scale 1, a
    // line of 0.51 gets 12 waves over 0.48 and 0.03 stay straight; below 0.06 there is no room for
    // a wave.
    const int waves = static_cast<int>(std::min((way.Length() - SINE_LINE_LENGTH * scale) / wave, MOST_PIECES));
    if (waves < 1)
        return nullptr;
    // The height grows with the length until 0.2 and is then full: at scale 1, a line of 0.1 gets
    // 0.0075.
    const float height = std::clamp(static_cast<float>(double(way.Length()) * (double(SINE_AMP_LENGTH) * scale) / 0.2),
                                    SINE_MIN_AMP_LENGTH * scale, SINE_AMP_LENGTH * scale);
    std::vector<Vector3> points;
    for (int i = 0; i < waves; ++i) {
        for (int j = 0; j < POINTS_PER_WAVE; ++j) {
            // Divides by 19, so j = 19 falls on the end of the wave, where the next one starts;
            // that place comes up twice.
            const float walked = float(j) * wave / (POINTS_PER_WAVE - 1);
            const float aside = std::sin(static_cast<float>(walked * 2.0 * std::numbers::pi / wave)) * height;
            // Over the length of a wave, so that one goes over into the next without a corner where the line bends.
            const float place = float(i) * wave + walked;
            // Near both ends of the line this reaches beyond it, and At answers with the end
            // point.
            const Vector2 along = (way.At(place + wave / 2) - way.At(place - wave / 2)).XY().Normalized();
            points.push_back(way.At(place) + Vector2{-along.y, along.x} * aside);
        }
    }
    // Draws the straight end in one piece from the last wave.
    points.push_back(line.back());
    return Create(ink, space.GetPointsInStrokeSpace(points), attributes);
}
