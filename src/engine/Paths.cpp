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
