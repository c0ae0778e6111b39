#include "view3d/items/BallPaint.h"

#include "engine/Picture.h"
#include "shell/Sports.h"

#include <array>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using SPORTID = Sports::SPORTID;

constexpr int SIDE = 80;  // pixels, a quarter of the way round
constexpr int BORDER = 8; // round each side, so that nothing of its neighbours in the picture is seen
constexpr int CELL = SIDE + 2 * BORDER;
constexpr int COLUMNS = 3;
constexpr int ROWS = BallPaint::SIDES / COLUMNS;
constexpr float QUARTER = 45.0f * Numbers::RADIANS; ///< from the middle of a side to its edge

constexpr Color WHITE = Color::White();
constexpr Color DARK = Color::FromBytes(28, 30, 34);
constexpr Color SEAM{0.62f, 0.63f, 0.65f};

// What lies in a direction from the ball's middle. Lengths are angles, in radians.

/// How much of a pixel lies within a line.
float Cover(float distance, float width)
{
    constexpr float PIXEL = 2 * QUARTER / SIDE;
    return Numbers::Clamp01(0.5f + (width / 2 - distance) / PIXEL);
}

Color Line(Color ground, Color line, float distance, float width)
{
    return Color::Mix(ground, line, Cover(distance, width));
}

/// To where a function of the direction is 0, by its value and its gradient.
float DistanceToZero(Vector3 d, float value, Vector3 gradient)
{
    return std::fabs(value) / std::max((gradient - d * Vector3::Dot(gradient, d)).Length(), 0.01f);
}

/// One seam that winds round the ball: tennis balls, baseballs.
float WindingSeam(Vector3 d)
{
    constexpr float SWING = 0.75f;
    return DistanceToZero(d, d.x * d.x - d.y * d.y - SWING * d.z, {2 * d.x, -2 * d.y, -SWING});
}

/// Of pentagons and hexagons.
Color Stitched(Vector3 d, Color color, Color pentagons)
{
    struct Panel
    {
        Vector3 middle; ///< longer for those that lie further in
        bool isPentagon;
    };
    // Twelve pentagons and twenty hexagons.
    static const std::array<Panel, 32> PANELS = [] {
        constexpr float GOLDEN = std::numbers::phi_v<float>;
        constexpr float PENTAGON = 0.9393f;
        constexpr float HEXAGON = 0.9149f;
        std::array<Panel, 32> panels;
        int count = 0;
        const auto add = [&](Vector3 v, bool isPentagon) {
            panels[count++] = {v.Normalized() / (isPentagon ? PENTAGON : HEXAGON), isPentagon};
        };
        for (const float a : {-1.0f, 1.0f})
            for (const float b : {-1.0f, 1.0f}) {
                for (const bool isPentagon : {true, false}) {
                    const float u = isPentagon ? a : a * GOLDEN;
                    const float v = isPentagon ? b * GOLDEN : b / GOLDEN;
                    add({0, u, v}, isPentagon);
                    add({u, v, 0}, isPentagon);
                    add({v, 0, u}, isPentagon);
                }
                add({a, b, 1}, false);
                add({a, b, -1}, false);
            }
        return panels;
    }();
    const Panel* nearest = &PANELS[0];
    const Panel* next = &PANELS[1];
    if (Vector3::Dot(next->middle, d) > Vector3::Dot(nearest->middle, d))
        std::swap(nearest, next);
    for (size_t i = 2; i < PANELS.size(); ++i) {
        const float reach = Vector3::Dot(PANELS[i].middle, d);
        if (reach > Vector3::Dot(nearest->middle, d))
            next = std::exchange(nearest, &PANELS[i]);
        else if (reach > Vector3::Dot(next->middle, d))
            next = &PANELS[i];
    }
    const Vector3 across = nearest->middle - next->middle;
    const float toSeam = DistanceToZero(d, Vector3::Dot(across, d), across);
    if (!nearest->isPentagon && !next->isPentagon)
        return Line(color, SEAM, toSeam, 0.03f);
    return Color::Mix(nearest->isPentagon ? pentagons : color, nearest->isPentagon ? color : pentagons,
                      Cover(toSeam, 0));
}

Color Soccer(Vector3 d)
{
    return Stitched(d, WHITE, DARK);
}

Color Handball(Vector3 d)
{
    return Stitched(d, Color::FromBytes(248, 200, 40), Color::FromBytes(32, 74, 160));
}

Color Basketball(Vector3 d)
{
    constexpr Color ORANGE = Color::FromBytes(226, 112, 44);
    const float curves = DistanceToZero(d, d.x * d.x - 0.176f - 0.883f * d.y * d.y, {2 * d.x, -1.766f * d.y, 0});
    return Line(ORANGE, DARK, std::min({std::fabs(d.x), std::fabs(d.y), curves}), 0.05f);
}

/// Three panels on each side of a die, across those of the next side.
struct Strips
{
    explicit Strips(Vector3 d)
    {
        const float parts[]{d.x, d.y, d.z};
        int axis = 0;
        for (const int other : {1, 2})
            if (std::fabs(parts[other]) > std::fabs(parts[axis]))
                axis = other;
        const auto angle = [&](int other) { return std::atan(parts[other % 3] / std::fabs(parts[axis])); };
        const float across = angle(axis + 1);
        number = across < -QUARTER / 3 ? 0 : across > QUARTER / 3 ? 2 : 1;
        toSeam = std::min({std::fabs(std::fabs(across) - QUARTER / 3), QUARTER - std::fabs(across),
                           QUARTER - std::fabs(angle(axis + 2))});
    }

    int number;
    float toSeam;
};

Color Volleyball(Vector3 d)
{
    static constexpr Color PANELS[]{Color::FromBytes(40, 92, 178), WHITE, Color::FromBytes(248, 200, 40)};
    const Strips strips(d);
    return Line(PANELS[strips.number], DARK, strips.toSeam, 0.025f);
}

Color Gaelic(Vector3 d)
{
    return Line(WHITE, DARK, Strips(d).toSeam, 0.06f);
}

/// Its long axis is x; the laces are on top.
Color Rugby(Vector3 d)
{
    const float along = std::asin(std::clamp(d.x, -1.0f, 1.0f));
    Color color = Line(WHITE, SEAM, std::min(std::fabs(d.y), std::fabs(d.z)), 0.03f);
    color = Line(color, DARK, std::fabs(std::fabs(along) - 0.72f), 0.2f);
    if (d.y > 0 && std::fabs(along) < 0.36f) {
        color = Line(color, DARK, std::fabs(d.z), 0.035f);
        if (std::fabs(d.z) < 0.1f)
            color = Line(color, DARK, std::fabs(Numbers::Repeat(along, 0.16f) - 0.08f), 0.035f);
    }
    return color;
}

Color GymBall(Vector3 d)
{
    constexpr float APART = 0.2f;
    const float height = std::asin(std::clamp(d.y, -1.0f, 1.0f));
    return Line(WHITE, SEAM, std::fabs(Numbers::Repeat(height, APART) - APART / 2), 0.035f);
}

Color Tennis(Vector3 d)
{
    return Line(Color::FromBytes(212, 232, 60), WHITE, WindingSeam(d), 0.1f);
}

Color Hurling(Vector3 d)
{
    return Line(WHITE, DARK, WindingSeam(d), 0.13f);
}

Color Plain(Vector3 d)
{
    return Line(WHITE, SEAM, WindingSeam(d), 0.05f);
}

using Pattern = Color (*)(Vector3 direction);

Pattern PatternOf(OBJECT_TYPE ball)
{
    switch (ball) {
    case OBJECT_TYPE::BALL:
        switch (Sports::m_CurrentSport) {
        case SPORTID::BASKETBALL:
            return &Basketball;
        case SPORTID::HANDBALL:
            return &Handball;
        case SPORTID::VOLLEY:
            return &Volleyball;
        case SPORTID::RUGBY:
            return &Rugby;
        case SPORTID::ICE_HOCKEY:
        case SPORTID::INLINE_HOCKEY:
            return nullptr;
        default:
            return &Soccer;
        }
    case OBJECT_TYPE::LARGE_BALL:
        return &GymBall;
    case OBJECT_TYPE::RUGBY_BALL:
        return &Rugby;
    case OBJECT_TYPE::TENNIS_BALL:
        return &Tennis;
    case OBJECT_TYPE::VOLLEY_BALL:
        return &Volleyball;
    case OBJECT_TYPE::GAA_BALL:
        return &Gaelic;
    case OBJECT_TYPE::GAA_HURLING_BALL:
        return &Hurling;
    case OBJECT_TYPE::SMALL_BALL:
    case OBJECT_TYPE::GENERIC_BALL:
        return &Plain;
    default:
        return nullptr;
    }
}

} // namespace

Vector3 BallPaint::Direction(int side, Vector2 place)
{
    const float u = std::tan(place.x * QUARTER); // all pixels are of nearly one size
    const float v = std::tan(place.y * QUARTER);
    const Vector3 directions[]{{1, v, u}, {-1, v, u}, {u, 1, v}, {u, -1, v}, {u, v, 1}, {u, v, -1}};
    return directions[side].Normalized();
}

Vector2 BallPaint::TexturePlace(int side, Vector2 place)
{
    const auto at = [](int cell, float part) { return float(cell * CELL + BORDER) + float(SIDE) * (part + 1) / 2; };
    return {at(side % COLUMNS, place.x) / (COLUMNS * CELL), at(side / COLUMNS, place.y) / (ROWS * CELL)};
}

std::shared_ptr<Texture> BallPaint::Of(OBJECT_TYPE ball)
{
    const Pattern pattern = PatternOf(ball);
    if (!pattern)
        return nullptr;
    const auto picture = std::make_shared<Picture>(COLUMNS * CELL, ROWS * CELL);
    unsigned char* pixel = picture->EditBytes().data();
    const auto place = [](int at) { return 2 * (float(at % CELL - BORDER) + 0.5f) / SIDE - 1; };
    for (int y = 0; y < picture->Height(); ++y)
        for (int x = 0; x < picture->Width(); ++x, pixel += 4)
            std::ranges::copy(pattern(Direction(y / CELL * COLUMNS + x / CELL, {place(x), place(y)})).ToBytes(), pixel);
    return std::make_shared<PictureTexture>(picture);
}
