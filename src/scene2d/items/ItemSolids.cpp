#include "scene2d/items/ItemSolids.h"

#include "engine/Numbers.h"
#include "scene2d/items/BallDrawings.h"
#include "scene2d/items/ItemDrawings.h"
#include "scene2d/items/SolidMesh.h"

#include <cmath>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

constexpr Color WHITE = Color::FromBytes(250, 250, 248);
constexpr Color DARK = Color::FromBytes(44, 48, 52);
constexpr Color ORANGE = Color::FromBytes(247, 120, 32);
constexpr Color BLUE = Color::FromBytes(42, 108, 184);
constexpr Color RED = Color::FromBytes(214, 52, 46);
constexpr Color WOOD = Color::FromBytes(214, 166, 104);
constexpr Color LEATHER = Color::FromBytes(150, 92, 52);
constexpr Color NET{1, 1, 1, 0.55f};

void Cone(SolidMesh& solid, float x, float height)
{
    const float radius = height * 0.36f;
    const auto at = [&](float part) { return radius * (1.0f - part * 0.78f); };
    const auto slice = [&](float from, float to, Color color) {
        solid.Column({x, 0, from * height}, at(from), (to - from) * height, at(to), color);
    };
    solid.Box({x, 0, 0.02f}, {radius * 2.5f, radius * 2.5f, 0.04f}, ORANGE);
    slice(0.0f, 0.42f, ORANGE);
    slice(0.42f, 0.68f, WHITE);
    slice(0.68f, 1.0f, ORANGE);
}

void Pole(SolidMesh& solid, float x, float height)
{
    solid.Column({x, 0, 0}, 0.13f, 0.07f, 0.08f, DARK);
    solid.Rod({x, 0, 0}, {x, 0, height}, 0.04f, WHITE);
}

void Hurdle(SolidMesh& solid)
{
    for (const float x : {-0.4f, 0.4f}) {
        solid.Rod({x, 0, 0}, {x, 0, 0.4f}, 0.03f, WHITE);
        solid.Rod({x, -0.18f, 0.03f}, {x, 0.18f, 0.03f}, 0.03f, WHITE);
    }
    solid.Box({0, 0, 0.46f}, {1.0f, 0.05f, 0.16f}, WHITE);
}

void VaultBox(SolidMesh& solid, float width, float depth)
{
    for (int i = 0; i < 3; ++i) {
        const float part = 1.0f - 0.06f * float(i);
        solid.Box({0, 0, 0.09f + 0.18f * float(i)}, {width * part, depth * part, 0.17f}, WOOD);
    }
    solid.Box({0, 0, 0.62f}, {width * 0.84f, depth * 0.84f, 0.17f}, LEATHER);
}

void Bench(SolidMesh& solid, bool turned)
{
    const auto turn = [turned](Vector3 v) { return turned ? Vector3(v.y, v.x, v.z) : v; };
    for (const float x : {-0.8f, 0.8f})
        solid.Box(turn({x, 0, 0.12f}), turn({0.1f, 0.36f, 0.24f}), WOOD);
    solid.Box(turn({0, 0, 0.27f}), turn({2.0f, 0.24f, 0.06f}), WOOD);
}

void Dome(SolidMesh& solid)
{
    solid.Column({0, 0, 0}, 0.42f, 0.06f, 0.42f, DARK);
    constexpr int SLICES = 5;
    const auto radius = [](int slice) { return 0.38f * std::cos(float(slice) / SLICES * 1.5f); };
    for (int i = 0; i < SLICES; ++i)
        solid.Column({0, 0, 0.06f + 0.05f * float(i)}, radius(i), 0.05f, radius(i + 1), BLUE);
}

void Rebounder(SolidMesh& solid)
{
    // A net in a frame that leans back on two legs.
    const Vector3 corners[]{{-0.4f, -0.15f, 0.05f}, {0.4f, -0.15f, 0.05f}, {0.4f, 0.2f, 0.75f}, {-0.4f, 0.2f, 0.75f}};
    for (int i = 0; i < 4; ++i)
        solid.Rod(corners[i], corners[(i + 1) % 4], 0.035f, RED);
    for (const int top : {2, 3})
        solid.Rod(corners[top], {corners[top].x, 0.5f, 0}, 0.025f, DARK);
    for (float t = 0.15f; t < 1.0f; t += 0.15f) {
        solid.Rod(Vector3::Mix(corners[0], corners[1], t), Vector3::Mix(corners[3], corners[2], t), 0.007f, WHITE, 3);
        solid.Rod(Vector3::Mix(corners[0], corners[3], t), Vector3::Mix(corners[1], corners[2], t), 0.007f, WHITE, 3);
    }
}

} // namespace

std::shared_ptr<Mesh> ItemSolids::Goal(float width, float depth, float height, float direction)
{
    const float cosine = std::cos(direction * Numbers::RADIANS);
    const float sine = std::sin(direction * Numbers::RADIANS);
    // x along the goal line, y out of the goal
    const auto at = [&](float x, float y, float z) { return Vector3(x * cosine + y * sine, y * cosine - x * sine, z); };
    SolidMesh solid;
    const float half = width / 2;
    const float radius = std::min(0.04f, width * 0.03f);
    const float topDepth = depth * 0.35f;

    const int columns = std::max(6, int(width / 0.12f));
    for (int i = 0; i <= columns; ++i) {
        const float x = width * (float(i) / float(columns) - 0.5f);
        solid.Rod(at(x, -topDepth, height), at(x, -depth, 0), 0.006f, NET, 3);
        solid.Rod(at(x, 0, height), at(x, -topDepth, height), 0.006f, NET, 3);
    }
    constexpr int ROWS = 5;
    for (int i = 0; i < ROWS; ++i) {
        const float t = float(i) / ROWS;
        const float y = Numbers::Mix(-depth, -topDepth, t);
        solid.Rod(at(-half, y, height * t), at(half, y, height * t), 0.006f, NET, 3);
        for (const float side : {-half, half})
            solid.Rod(at(side, 0, height * t), at(side, y, height * t), 0.006f, NET, 3);
    }
    for (const float side : {-half, half}) {
        solid.Rod(at(side, 0, 0), at(side, 0, height), radius, WHITE);
        solid.Rod(at(side, 0, 0), at(side, -depth, 0), radius / 2, WHITE);
        solid.Rod(at(side, 0, height), at(side, -topDepth, height), radius / 2, WHITE);
        solid.Rod(at(side, -topDepth, height), at(side, -depth, 0), radius / 2, WHITE);
    }
    solid.Rod(at(-half - radius, 0, height), at(half + radius, 0, height), radius, WHITE);
    solid.Rod(at(-half, -depth, 0), at(half, -depth, 0), radius / 2, WHITE);
    return solid.Take();
}

std::shared_ptr<Mesh> ItemSolids::GaelicGoal(float direction)
{
    const std::shared_ptr<Mesh> goal = Goal(1.0f, 0.2f, 0.385f, direction);
    SolidMesh posts;
    for (const float y : {-0.5f, 0.5f}) // the goal lines run up the board
        posts.Rod({0, y, 0.385f}, {0, y, 1.3f}, 0.03f, WHITE);
    const std::shared_ptr<Mesh> upper = posts.Take();
    const int first = int(goal->Points.size());
    goal->Points.insert(goal->Points.end(), upper->Points.begin(), upper->Points.end());
    goal->Normals.insert(goal->Normals.end(), upper->Normals.begin(), upper->Normals.end());
    goal->Colors.insert(goal->Colors.end(), upper->Colors.begin(), upper->Colors.end());
    for (const int index : upper->Indices)
        goal->Indices.push_back(first + index);
    goal->Changed();
    return goal;
}

std::shared_ptr<Mesh> ItemSolids::Build(OBJECT_TYPE item)
{
    if (const std::optional<float> direction = ItemDrawings::GoalDirection(item)) {
        const Vector2 size = ItemDrawings::GoalSize(item);
        return Goal(size.x, size.y, size.x * 0.36f, *direction);
    }
    SolidMesh solid;
    switch (item) {
    case OBJECT_TYPE::CONE:
        Cone(solid, 0, 0.56f);
        break;
    case OBJECT_TYPE::STICK:
        Pole(solid, 0, 1.1f);
        break;
    case OBJECT_TYPE::STICK_FLAG:
        Pole(solid, 0, 1.1f);
        solid.Plane({{0, 0, 1.08f}, {0.46f, 0, 0.9f}, {0, 0, 0.7f}}, WHITE);
        break;
    case OBJECT_TYPE::HURDLE:
        Hurdle(solid);
        break;
    case OBJECT_TYPE::HPOLE:
        for (const float x : {-0.6f, 0.6f})
            Cone(solid, x, 0.56f);
        solid.Rod({-0.8f, 0, 0.36f}, {0.8f, 0, 0.36f}, 0.035f, WHITE);
        break;
    case OBJECT_TYPE::GYM_MAT:
        solid.Box({0, 0, 0.05f}, {1.5f, 0.84f, 0.1f}, BLUE);
        break;
    case OBJECT_TYPE::VAULT_BOX:
        VaultBox(solid, 1.0f, 0.5f);
        break;
    case OBJECT_TYPE::VAULT_BOX_90:
        VaultBox(solid, 0.5f, 1.0f);
        break;
    case OBJECT_TYPE::GYMNASTIC_BENCH:
    case OBJECT_TYPE::GYMNASTIC_BENCH_90:
        Bench(solid, item == OBJECT_TYPE::GYMNASTIC_BENCH_90);
        break;
    case OBJECT_TYPE::BOSU:
        Dome(solid);
        break;
    case OBJECT_TYPE::REBOUNDER:
        Rebounder(solid);
        break;
    default:
        return nullptr;
    }
    return solid.Take();
}
