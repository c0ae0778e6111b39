#include "board/ink/BezierCurve.h"

#include <array>
#include <stdexcept>

namespace {

constexpr int HIGHEST_DEGREE = 32;

constexpr std::array<float, HIGHEST_DEGREE + 1> FACTORIALS = [] {
    std::array<float, HIGHEST_DEGREE + 1> factorials{};
    double product = 1.0;
    for (int n = 0; n <= HIGHEST_DEGREE; ++n) {
        product *= n > 0 ? n : 1;
        factorials[n] = static_cast<float>(product);
    }
    return factorials;
}();

float Bernstein(int n, int i, float t)
{
    const float ni = FACTORIALS[n] / (FACTORIALS[i] * FACTORIALS[n - i]);
    return ni * std::pow(t, float(i)) * std::pow(1.0f - t, float(n - i)); // 0 to the power of 0 is 1
}

} // namespace

std::vector<Vector3> BezierCurve::Bezier2D(const std::vector<Vector3>& controlPoints, int count)
{
    const int degree = static_cast<int>(controlPoints.size()) - 1;
    if (degree > HIGHEST_DEGREE)
        throw std::out_of_range("n is greater than 32");
    std::vector<Vector3> curve;
    if (degree < 0)
        return curve;
    const float step = 1.0f / static_cast<float>(count - 1);
    float t = 0.0f;
    for (int i = 0; i < count; ++i, t += step) {
        if (1.0 - t < 5e-6) // the steps do not quite add up to 1
            t = 1.0f;
        Vector3 point;
        for (int j = 0; j <= degree; ++j)
            point += Bernstein(degree, j, t) * controlPoints[j];
        curve.push_back(point);
    }
    return curve;
}
