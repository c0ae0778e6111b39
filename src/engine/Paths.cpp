/*
 * Moves point paths to new ends and runs a smooth curve through their points. The curve functions
 * pad a path with WithOuterPoints, so that each stretch has a neighbour on both sides, and
 * evaluate it with Between. PointOnPath turns a share into a distance with the length its caller
 * passes, which CurveLength can measure.
 */
#include "engine/Paths.h"

#include "engine/Numbers.h"

std::vector<Vector3> Paths::WithNewEnds(std::vector<Vector3> path, Vector3 start, Vector3 end)
{
    if (path.size() < 3) {
        if (!path.empty())
            path.front() = start;
        if (path.size() == 2)
            path.back() = end;
        return path;
    }
    // The way along the path up to each point. Points at 0, 1 and 4 on a line give 0, 1 and 4, so
    // the middle one moves by 3/4 of the start's shift and 1/4 of the end's.
    std::vector<float> reached{0.0f};
    for (size_t i = 1; i < path.size(); ++i)
        reached.push_back(reached.back() + Vector3::Distance(path[i - 1], path[i]));
    const Vector3 first = start - path.front();
    const Vector3 last = end - path.back();
    const float length = reached.back();
    for (size_t i = 0; i < path.size(); ++i)
        path[i] += Vector3::Mix(first, last, length > 0.0f ? Numbers::Clamp01(reached[i] / length) : 0.0f);
    return path;
}

namespace {

/// The points with one more at each end, which bends the ends.
std::vector<Vector3> WithOuterPoints(const std::vector<Vector3>& path)
{
    std::vector<Vector3> points;
    points.reserve(path.size() + 2);
    // A closed path repeats its first point at the end: A B C A is padded with C before and B
    // after, so the curve runs smoothly through the seam. An open one is mirrored at its ends: 1,
    // 3 gets -1 in front. Needs at least two points.
    const bool isClosed = path.size() > 2 && path.front() == path.back();
    points.push_back(isClosed ? path[path.size() - 2] : path[0] * 2.0f - path[1]);
    points.insert(points.end(), path.begin(), path.end());
    points.push_back(isClosed ? path[1] : path.back() * 2.0f - path[path.size() - 2]);
    return points;
}

// A Catmull-Rom curve over padded points: a piece runs from p[1] at t = 0 to p[2] at t = 1, while
// p[0] and p[3] only bend it.
Vector3 Between(const std::vector<Vector3>& points, float parameter)
{
    const int pieces = static_cast<int>(points.size()) - 3;
    const float place = Numbers::Clamp01(parameter) * static_cast<float>(pieces);
    // Parameter 1 would begin a piece past the last one; held back, it becomes the last piece at t
    // = 1, and p[3] stays within the points.
    const int piece = std::min(static_cast<int>(place), pieces - 1);
    const float t = place - static_cast<float>(piece);
    const Vector3* const p = &points[static_cast<size_t>(piece)];
    return 0.5f * ((3.0f * p[1] - p[0] - 3.0f * p[2] + p[3]) * (t * t * t) +
                   (2.0f * p[0] - 5.0f * p[1] + 4.0f * p[2] - p[3]) * (t * t) + (p[2] - p[0]) * t + 2.0f * p[1]);
}

} // namespace

Vector3 Paths::PointOnCurve(const std::vector<Vector3>& path, float parameter)
{
    return path.size() < 2 ? path.empty() ? Vector3{} : path.front() : Between(WithOuterPoints(path), parameter);
}

float Paths::CurveLength(const std::vector<Vector3>& path)
{
    constexpr int SAMPLES_A_POINT = 20;
    constexpr float SHORTEST = 0.05f;
    if (path.size() < 2)
        return 0.0f;
    const std::vector<Vector3> points = WithOuterPoints(path);
    const int samples = SAMPLES_A_POINT * static_cast<int>(path.size());
    float length = 0.0f;
    Vector3 last = path.front();
    for (int i = 1; i <= samples; ++i) {
        const Vector3 next = Between(points, static_cast<float>(i) / static_cast<float>(samples));
        length += Vector3::Distance(last, next);
        last = next;
    }
    return length < SHORTEST ? 0.0f : length;
}

Vector3 Paths::PointOnPath(const std::vector<Vector3>& path, float share, float length)
{
    constexpr int SAMPLES_A_POINT = 5;
    constexpr size_t FEW = 6;
    if (path.size() < 2)
        return path.empty() ? Vector3{} : path.front();
    if (path.size() == 2)
        return Vector3::Mix(path[0], path[1], Numbers::Clamp01(share));
    const std::vector<Vector3> points = WithOuterPoints(path);
    if (path.size() < FEW)
        return Between(points, share);
    // These chords are coarser than those of CurveLength and may add up to less than its length; a
    // share close to 1 can then run out of the loop and gets the last point.
    const int samples = SAMPLES_A_POINT * static_cast<int>(path.size());
    const float wanted = Numbers::Clamp01(share) * length;
    float walked = 0.0f;
    Vector3 last = path.front();
    for (int i = 1; i <= samples; ++i) {
        const Vector3 next = Between(points, static_cast<float>(i) / static_cast<float>(samples));
        const float step = Vector3::Distance(last, next);
        // Steps of no length are passed over, as they would divide by zero. With 2 walked, 2.5
        // wanted and a third step of 1, the parameter is 2.5 / samples.
        if (step > 0.0f && walked + step >= wanted)
            return Between(points,
                           (static_cast<float>(i - 1) + (wanted - walked) / step) / static_cast<float>(samples));
        walked += step;
        last = next;
    }
    return path.back();
}
