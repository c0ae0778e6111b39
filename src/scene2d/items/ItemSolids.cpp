/*
 * Builds solid meshes for the items that have one, in world units with the ground at z = 0 and z
 * up. Here y points up the board, opposite to the flat drawings. Build chooses by type, lets small
 * functions add boxes, rods and cones to one SolidMesh, and takes the finished mesh from it. Goals
 * are measured by ItemDrawings, so solid and flat goals share width, depth and direction.
 */
#include "scene2d/items/ItemSolids.h"

#include "engine/Numbers.h"
#include "scene2d/items/BallDrawings.h"
#include "scene2d/items/ItemDrawings.h"
#include "scene2d/items/SolidMesh.h"

#include <cmath>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

constexpr Color WHITE = Color::FromBytes(250, 250, 248);
constexpr Color BLUE = Color::FromBytes(42, 108, 184);
constexpr Color WOOD = Color::FromBytes(214, 166, 104);
constexpr Color LEATHER = Color::FromBytes(150, 92, 52);
constexpr Color NET{1, 1, 1, 0.55f};
constexpr Color ORANGE = Color::FromBytes(247, 120, 32);
constexpr Color RED = Color::FromBytes(210, 48, 44);
constexpr Color STRIPE = Color::FromBytes(90, 90, 90); ///< dark also on the user's colour

/// On the ground, so that wood stands out from wood.
void Shadow(SolidMesh& solid, float width, float depth)
{
    solid.Box({0.03f, -0.04f, 0.005f}, {width + 0.08f, depth + 0.08f, 0.005f}, {0, 0, 0, 0.16f});
}

void VaultBox(SolidMesh& solid, float width, float depth)
{
    Shadow(solid, width, depth);
    for (int i = 0; i < 3; ++i) {
        // Each frame is 6 percent smaller than the one below: 1, 0.94, 0.88. They rise by 0.18 but
        // are 0.17 high, and the gap of 0.01 tells them apart. The leather starts without one,
        // 0.17 above the third.
        const float part = 1.0f - 0.06f * float(i);
        solid.Box({0, 0, 0.09f + 0.18f * float(i)}, {width * part, depth * part, 0.17f}, WOOD);
    }
    solid.Box({0, 0, 0.62f}, {width * 0.84f, depth * 0.84f, 0.17f}, LEATHER);
}

void Bench(SolidMesh& solid, bool turned)
{
    // Swapping x and y serves for places and sizes alike. A true rotation would make some sizes
    // negative, and as the bench is symmetric the result is the same.
    const auto turn = [turned](Vector3 v) { return turned ? Vector3(v.y, v.x, v.z) : v; };
    const Vector3 size = turn({2.0f, 0.3f, 0});
    Shadow(solid, size.x, size.y);
    for (const float x : {-0.8f, 0.8f})
        solid.Box(turn({x, 0, 0.12f}), turn({0.1f, 0.36f, 0.24f}), WOOD);
    solid.Box(turn({0, 0, 0.27f}), turn({2.0f, 0.24f, 0.06f}), WOOD);
}

void Hurdle(SolidMesh& solid)
{
    constexpr float HEIGHT = 0.4f;
    for (const float x : {-0.4f, 0.4f}) {
        solid.Box({x, 0, 0.03f}, {0.07f, 0.4f, 0.06f}, WHITE);
        solid.Rod({x, 0, 0}, {x, 0, HEIGHT}, 0.035f, WHITE);
    }
    constexpr int PARTS = 9;
    // PARTS / 2 is meant as a whole number, 4, so the places run from -4/9 to 4/9 round the
    // middle. The odd count makes both end pieces white.
    for (int i = 0; i < PARTS; ++i)
        solid.Box({float(i - PARTS / 2) / PARTS, 0, HEIGHT}, {1.0f / PARTS, 0.08f, 0.16f}, i % 2 ? STRIPE : WHITE);
}

void PoleOnCones(SolidMesh& solid)
{
    constexpr float HEIGHT = 0.34f;
    for (const float x : {-0.6f, 0.6f}) {
        solid.Box({x, 0, 0.02f}, {0.42f, 0.42f, 0.04f}, ORANGE);
        // Each cone starts where the last one ends, in height and in radius: 0.04 + 0.16 = 0.2,
        // then 0.2 + 0.14 = 0.34. The pole rests at that second joint.
        solid.Cone({x, 0, 0.04f}, 0.17f, 0.12f, 0.16f, ORANGE);
        solid.Cone({x, 0, 0.2f}, 0.12f, 0.08f, 0.14f, WHITE);
        solid.Cone({x, 0, 0.34f}, 0.08f, 0.03f, 0.16f, ORANGE);
    }
    constexpr int PARTS = 8;
    for (int i = 0; i < PARTS; ++i) {
        // Eight pieces of 0.2 from -0.8 to 0.8, each ending where the next begins.
        const float x = 1.6f * (float(i) / PARTS - 0.5f);
        solid.Rod({x, 0, HEIGHT}, {x + 1.6f / PARTS, 0, HEIGHT}, 0.04f, i % 2 ? RED : WHITE);
    }
}

/// A net that leans back.
void Rebounder(SolidMesh& solid)
{
    // A point on the leaning net: part 0 is the lower edge at y = -0.25 and z = 0.06, part 1 the
    // upper one at y = 0.1 and z = 0.66.
    const auto at = [](float x, float part) { return Vector3(x, -0.25f + 0.35f * part, 0.06f + 0.6f * part); };
    constexpr float HALF = 0.38f;
    constexpr int MESHES = 6;
    // Runs from 1 to 5, as the frame takes the place of the outermost threads.
    for (int i = 1; i < MESHES; ++i) {
        const float part = float(i) / MESHES;
        solid.Rod(at(HALF * (2 * part - 1), 0), at(HALF * (2 * part - 1), 1), 0.008f, NET, 3);
        solid.Rod(at(-HALF, part), at(HALF, part), 0.008f, NET, 3);
    }
    for (const float part : {0.0f, 1.0f})
        solid.Rod(at(-HALF, part), at(HALF, part), 0.04f, RED);
    for (const float x : {-HALF, HALF}) {
        solid.Rod(at(x, 0), at(x, 1), 0.04f, RED);
        // A prop from nine tenths up the side, at z = 0.6, back to the ground at y = 0.35.
        solid.Rod(at(x, 0.9f), {x, 0.35f, 0}, 0.025f, STRIPE);
    }
}

} // namespace

std::shared_ptr<Mesh> ItemSolids::Goal(float width, float depth, float height, float direction)
{
    const float cosine = std::cos(direction * Numbers::RADIANS);
    const float sine = std::sin(direction * Numbers::RADIANS);
    // Small goals get thinner bars: 0.021 for a width of 0.7, and the full 0.04 from about 1.33
    // on.
    const float radius = std::min(0.04f, width * 0.03f);
    // x along the goal line, y out of the goal. Its bars lie on the ground, not in it.
    const auto at = [&](float x, float y, float z) {
        // Direction 0 leaves x and y as they are, so the goal opens towards positive y. At 90 a
        // point in front of the goal moves to positive x, clockwise seen from above.
        return Vector3(x * cosine + y * sine, y * cosine - x * sine, z + radius);
    };
    SolidMesh solid;
    const float half = width / 2;
    // Seen from the side the net runs level from the crossbar for 35 percent of the depth, then
    // slopes down to the full depth on the ground.
    const float topDepth = depth * 0.35f;

    // About one thread for each 0.12 of width, but at least 6 fields: 1.5 gives 12, while 0.7
    // would give 5 and is raised to 6.
    const int columns = std::max(6, int(width / 0.12f));
    for (int i = 0; i <= columns; ++i) {
        const float x = width * (float(i) / float(columns) - 0.5f);
        solid.Rod(at(x, -topDepth, height), at(x, -depth, 0), 0.006f, NET, 3);
        solid.Rod(at(x, 0, height), at(x, -topDepth, height), 0.006f, NET, 3);
    }
    constexpr int ROWS = 5;
    for (int i = 0; i < ROWS; ++i) {
        const float t = float(i) / ROWS;
        // The row follows the sloping back: at t = 0 it lies on the ground at full depth, and
        // higher rows come forward. The side threads use the same y, so they meet it at the
        // corners.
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
    // Longer by the radius at both ends, to cover the full thickness of the posts.
    solid.Rod(at(-half - radius, 0, height), at(half + radius, 0, height), radius, WHITE);
    solid.Rod(at(-half, -depth, 0), at(half, -depth, 0), radius / 2, WHITE);
    return solid.Take();
}

std::shared_ptr<Mesh> ItemSolids::GaelicGoal(float direction)
{
    // The upper posts stand at x = 0 and y = -0.5 and 0.5 and are not turned, so they continue the
    // goal's own posts only for directions 90 and 270. Their radius of 0.03 is what Goal works out
    // for a width of 1.
    const std::shared_ptr<Mesh> goal = Goal(1.0f, 0.2f, 0.385f, direction);
    SolidMesh posts;
    for (const float y : {-0.5f, 0.5f}) // the goal lines run up the board
        posts.Rod({0, y, 0.385f}, {0, y, 1.3f}, 0.03f, WHITE);
    const std::shared_ptr<Mesh> upper = posts.Take();
    // Taken before the points are appended: the indices of the upper posts count from 0 and have
    // to move up by the points already there. With 100 points in the goal, index 2 becomes 102.
    const int first = int(goal->Points.size());
    goal->Points.insert(goal->Points.end(), upper->Points.begin(), upper->Points.end());
    goal->Normals.insert(goal->Normals.end(), upper->Normals.begin(), upper->Normals.end());
    goal->Colors.insert(goal->Colors.end(), upper->Colors.begin(), upper->Colors.end());
    for (const int index : upper->Indices)
        goal->Indices.push_back(first + index);
    // Called once points, normals, colours and indices are all complete.
    goal->Changed();
    return goal;
}

// Returns null for items without a solid, such as balls, cones and coaches, so callers have to
// check the result.
std::shared_ptr<Mesh> ItemSolids::Build(OBJECT_TYPE item)
{
    if (const std::optional<float> direction = ItemDrawings::GoalDirection(item)) {
        const Vector2 size = ItemDrawings::GoalSize(item);
        // The height comes from the width alone: 0.54 for a goal of 1.5.
        return Goal(size.x, size.y, size.x * 0.36f, *direction);
    }
    SolidMesh solid;
    switch (item) {
    case OBJECT_TYPE::HURDLE:
        Hurdle(solid);
        break;
    case OBJECT_TYPE::HPOLE:
        PoleOnCones(solid);
        break;
    case OBJECT_TYPE::REBOUNDER:
        Rebounder(solid);
        break;
    case OBJECT_TYPE::GYM_MAT:
        Shadow(solid, 1.5f, 0.84f);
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
    default:
        return nullptr;
    }
    return solid.Take();
}
