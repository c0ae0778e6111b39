/*
 * Makes the body of each kind of item out of the simple shapes of BodyMesh. Build() picks the way:
 * balls, the bar on cones, the rebounder and goals have functions that return a whole ItemBody,
 * since they need a texture or separate meshes, and everything else adds to one mesh in
 * BuildSolid(), which is then set on the ground and perhaps turned. Sizes of the common ball and
 * of full goals follow the current sport, read at the time of building. Nets are meshes of their
 * own, whose texture repeats once for each opening.
 */
#include "view3d/items/ItemBodies.h"

#include "engine/Picture.h"
#include "scene2d/items/ItemDrawings.h"
#include "shell/Sports.h"
#include "view3d/items/BallPaint.h"
#include "view3d/items/BodyMesh.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using SPORTID = Sports::SPORTID;

constexpr Color WHITE = Color::White();
constexpr Color DARK = Color::FromBytes(44, 47, 52);
constexpr Color STRIPE = Color::FromBytes(88, 88, 92); ///< dark also on the user's colour
constexpr Color ORANGE = Color::FromBytes(250, 108, 24);
constexpr Color RED = Color::FromBytes(208, 40, 38);
constexpr Color YELLOW = Color::FromBytes(250, 206, 36);
constexpr Color BLUE = Color::FromBytes(36, 98, 178);
constexpr Color WOOD = Color::FromBytes(222, 172, 108);
constexpr Color DARK_WOOD = Color::FromBytes(176, 124, 70);
constexpr Color LEATHER = Color::FromBytes(138, 80, 44);
constexpr Color STEEL = Color::FromBytes(186, 192, 200);

// ---- Balls

Vector3 BallRadii(OBJECT_TYPE ball)
{
    const auto round = [](float diameter) { return Vector3(1, 1, 1) * (diameter / 2); };
    // These are radii already, unlike the diameters given to round(): 0.29 long and 0.194 thick,
    // lying along x.
    constexpr Vector3 OVAL{0.145f, 0.097f, 0.097f};
    switch (ball) {
    case OBJECT_TYPE::BALL:
        switch (Sports::m_CurrentSport) {
        case SPORTID::BASKETBALL:
            return round(0.24f);
        case SPORTID::HANDBALL:
            return round(0.19f);
        case SPORTID::FUTSAL:
            return round(0.2f);
        case SPORTID::VOLLEY:
            return round(0.21f);
        case SPORTID::RUGBY:
            return OVAL;
        default:
            return round(0.22f);
        }
    case OBJECT_TYPE::RUGBY_BALL:
        return OVAL;
    case OBJECT_TYPE::SMALL_BALL:
        return round(0.12f);
    case OBJECT_TYPE::LARGE_BALL:
        return round(0.65f);
    case OBJECT_TYPE::TENNIS_BALL:
    case OBJECT_TYPE::GAA_HURLING_BALL:
        return round(0.07f);
    default:
        return round(0.21f);
    }
}

void Puck(BodyMesh& mesh, Color color)
{
    constexpr float RADIUS = 0.038f;
    constexpr float HEIGHT = 0.026f;
    constexpr float EDGE = 0.003f;
    // Wall and top are turned apart, so that their normals do not blend and the wall is lit as
    // upright. The top begins with the bevel, at the height of 0.023 where the wall ends. There is
    // no underside.
    mesh.Turned({}, {{RADIUS, 0}, {RADIUS, HEIGHT - EDGE}}, color);
    mesh.Turned({}, {{RADIUS, HEIGHT - EDGE}, {RADIUS - EDGE, HEIGHT}, {0, HEIGHT}}, color);
}

ItemBody Ball(OBJECT_TYPE ball)
{
    BodyMesh mesh;
    const SPORTID sport = Sports::m_CurrentSport;
    if (ball == OBJECT_TYPE::BALL && (sport == SPORTID::ICE_HOCKEY || sport == SPORTID::INLINE_HOCKEY)) {
        Puck(mesh, sport == SPORTID::ICE_HOCKEY ? DARK : ORANGE);
        return {mesh.Take()};
    }
    const Vector3 radii = BallRadii(ball);
    mesh.Ball([radii](Vector3 direction) { return Vector3::Scale(direction, radii); }, WHITE);
    // The ball is made round the origin; this lifts it by its radius, or by half its thickness if
    // it is oval.
    mesh.Stand();
    return {mesh.Take(), BallPaint::Of(ball)};
}

/// Six knobs let it jump where nobody expects it.
void ReactionBall(BodyMesh& mesh)
{
    constexpr float RADIUS = 0.055f;
    const auto surface = [](Vector3 d) {
        // The largest part of a unit direction is 1 along an axis and 0.577 on the diagonal
        // between three. From there the radius grows from 0.72 of the full one, which it reaches
        // at 0.937, about 20 degrees from the axis, so each knob has a round cap. A direction of
        // 0.8, 0.6, 0 gives about 0.89 of it.
        const float knob = std::max({std::fabs(d.x), std::fabs(d.y), std::fabs(d.z)});
        return d * (RADIUS * (0.72f + 0.28f * Numbers::Clamp01((knob - 0.577f) / 0.36f)));
    };
    mesh.Ball(surface, Color::FromBytes(240, 62, 48));
}

// ---- Marks on the ground

void Cone(BodyMesh& mesh, Vector3 foot, float height, int sides)
{
    // Radius and height at a part of the way up: the radius shrinks evenly from 0.3 to 0.07 of the
    // height. The cone starts at 0.05, just where the plate below it ends. Each band is turned by
    // itself, or the colours would run into each other between the rows.
    const auto at = [height](float part) { return Vector2{height * (0.3f - 0.23f * part), height * part}; };
    mesh.Box(foot + Vector3(0, height * 0.025f, 0), Vector3(0.8f, 0.05f, 0.8f) * height, ORANGE, height * 0.02f);
    mesh.Turned(foot, {at(0.05f), at(0.36f)}, ORANGE, sides);
    mesh.Turned(foot, {at(0.36f), at(0.64f)}, WHITE, sides);
    mesh.Turned(foot, {at(0.64f), at(0.98f), {0, height}}, ORANGE, sides);
}

void MarkerDisc(BodyMesh& mesh)
{
    // The last point goes inwards and down again: the lip of the hole in the middle, which stays
    // open.
    mesh.Turned({}, {{0.1f, 0}, {0.098f, 0.01f}, {0.08f, 0.03f}, {0.05f, 0.046f}, {0.03f, 0.05f}, {0.026f, 0.04f}},
                WHITE, 18);
}

void Hoop(BodyMesh& mesh)
{
    constexpr float THICKNESS = 0.014f;
    // The pipe's middle is as high as its own radius, so that it rests on the ground.
    mesh.Ring({0, THICKNESS, 0}, 0.35f, THICKNESS, WHITE, 28);
}

void Ladder(BodyMesh& mesh)
{
    constexpr float LENGTH = 3.0f;
    constexpr float WIDTH = 0.5f;
    constexpr int FIELDS = 6;
    for (const float z : {-WIDTH / 2, WIDTH / 2})
        mesh.Box({0, 0.004f, z}, {LENGTH, 0.008f, 0.03f}, WHITE);
    // Six fields need seven rungs, from -1.5 to 1.5 at every half metre. They are twice as high as
    // the rails, so that they show on top where both cross.
    for (int i = 0; i <= FIELDS; ++i)
        mesh.Box({LENGTH * (float(i) / FIELDS - 0.5f), 0.008f, 0}, {0.045f, 0.016f, WIDTH + 0.03f}, YELLOW);
}

void Quad(BodyMesh& mesh)
{
    constexpr float HALF = 0.5f;
    constexpr float WIDTH = 0.05f;
    for (const float at : {-HALF, 0.0f, HALF}) {
        // Bars one way are 2 mm lower than those the other way, or their tops would lie in one
        // plane and flicker at the crossings. The added width fills the outer corners.
        mesh.Box({0, 0.006f, at}, {2 * HALF + WIDTH, 0.012f, WIDTH}, YELLOW);
        mesh.Box({at, 0.007f, 0}, {WIDTH, 0.014f, 2 * HALF + WIDTH}, YELLOW);
    }
}

// ---- Poles and hurdles

void Pole(BodyMesh& mesh)
{
    constexpr float HEIGHT = 1.6f;
    constexpr float RADIUS = 0.018f;
    mesh.Turned({}, {{0.14f, 0}, {0.138f, 0.02f}, {0.1f, 0.045f}, {0.035f, 0.06f}, {0, 0.06f}}, DARK);
    constexpr int PARTS = 5;
    // Five pieces of 0.32 m, white at both ends. Each has its own points, so that the colours meet
    // in a sharp line.
    for (int i = 0; i < PARTS; ++i)
        mesh.Turned({}, {{RADIUS, HEIGHT * float(i) / PARTS}, {RADIUS, HEIGHT * float(i + 1) / PARTS}},
                    i % 2 ? STRIPE : WHITE, 8);
    mesh.Turned({}, {{RADIUS, HEIGHT}, {RADIUS * 0.7f, HEIGHT + RADIUS * 0.7f}, {0, HEIGHT + RADIUS}}, WHITE, 8);
}

void Flag(BodyMesh& mesh)
{
    Pole(mesh);
    const auto pennant = [](float u, float v) {
        // The wave is 0 at the pole, where u is 0, and grows outwards. The cloth starts at the
        // pole's radius, 0.38 high, and narrows to about 0.023 at the tip, while its middle sinks
        // from 1.39 to 1.33.
        const float wave = 0.05f * u * std::sin(5.5f * u + v);
        return Vector3(0.018f + 0.5f * u, 1.39f - 0.06f * u + (v - 0.5f) * 0.38f * (1 - 0.94f * u), wave);
    };
    mesh.Sheet(pennant, 8, 2, WHITE);
}

void Hurdle(BodyMesh& mesh)
{
    constexpr float HALF = 0.36f;
    constexpr float HEIGHT = 0.36f;
    for (const float x : {-HALF, HALF}) {
        mesh.Pipe({{x, 0.015f, -0.2f}, {x, 0.015f, 0.2f}}, 0.015f, WHITE, 6);
        mesh.Pipe({{x, 0.015f, 0}, {x, HEIGHT, 0}}, 0.015f, WHITE, 6);
    }
    mesh.Box({0, HEIGHT, 0}, {2 * HALF + 0.08f, 0.08f, 0.025f}, WHITE, 0.01f);
    // Slightly higher and thicker than the bar, so that the stripes enclose it and are not hidden
    // inside.
    for (const float x : {-0.24f, 0.0f, 0.24f})
        mesh.Box({x, HEIGHT, 0}, {0.11f, 0.082f, 0.028f}, STRIPE, 0.01f);
}

/// The bar may be raised along the rods that stand on the cones.
ItemBody BarOnCones()
{
    constexpr float HALF = 0.7f;
    constexpr float BAR = 0.4f;
    BodyMesh stand;
    for (const float x : {-HALF, HALF}) {
        Cone(stand, {x, 0, 0}, 0.4f, 12);
        stand.Pipe({{x, 0.38f, 0}, {x, 1.1f, 0}}, 0.012f, WHITE, 5);
    }
    BodyMesh bar;
    constexpr int PARTS = 7;
    // Joints from -0.8 to 0.8, a little beyond the rods. The bar runs beside them: its radius of
    // 0.016 and theirs of 0.012 make 0.028, so at 0.026 they just touch.
    const auto at = [](int i) { return Vector3((HALF + 0.1f) * (2 * float(i) / PARTS - 1), BAR, -0.026f); };
    for (int i = 0; i < PARTS; ++i)
        bar.Pipe({at(i), at(i + 1)}, 0.016f, i % 2 ? WHITE : RED);
    // No Stand() here: it would drop the bar from its height to the ground.
    return {.solid = bar.Take(), .stand = stand.Take()};
}

// ---- The gym

void GymMat(BodyMesh& mesh)
{
    constexpr float PART = 0.66f;
    for (const float x : {-PART, 0.0f, PART})
        mesh.Box({x, 0.03f, 0}, {PART, 0.06f, 1.0f}, BLUE, 0.012f);
}

void VaultBox(BodyMesh& mesh)
{
    constexpr float PART = 0.24f;
    constexpr int PARTS = 3;
    Vector3 size(1.5f, PART, 0.78f);
    for (int i = 0; i < PARTS; ++i) {
        const Vector2 taper{0.965f, 0.93f};
        const float middle = PART * (float(i) + 0.5f);
        // Each part is as wide below as the one under it is above, because the size shrinks by the
        // taper after each: 1.5, then 1.4475, then about 1.397. Changing the taper here keeps the
        // sides in line.
        mesh.Box({0, middle, 0}, size, i % 2 ? DARK_WOOD : WOOD, 0.008f, taper);
        // Goes right through the part and juts out about 2 mm on either side. At half height the
        // taper of 0.93 has taken the depth to 0.965.
        mesh.Box({0, middle + 0.02f, 0}, {0.24f, 0.045f, size.z * 0.965f + 0.004f}, DARK, 0.004f); // to hold it by
        size.x *= taper.x;
        size.z *= taper.y;
    }
    mesh.Box({0, PARTS * PART + 0.07f, 0}, {size.x + 0.02f, 0.14f, size.z + 0.02f}, LEATHER, 0.05f);
}

void Bench(BodyMesh& mesh)
{
    constexpr float HEIGHT = 0.32f;
    mesh.Box({0, HEIGHT - 0.02f, 0}, {3.0f, 0.04f, 0.26f}, WOOD, 0.01f);
    mesh.Box({0, 0.16f, 0}, {2.7f, 0.1f, 0.03f}, DARK_WOOD);
    for (const float x : {-1.2f, 0.0f, 1.2f}) {
        mesh.Box({x, 0.02f, 0}, {0.08f, 0.04f, 0.36f}, DARK_WOOD, 0.008f);
        // From the foot's top at 0.04 to the seat's underside at 0.28.
        mesh.Box({x, 0.16f, 0}, {0.05f, HEIGHT - 0.08f, 0.2f}, WOOD);
    }
}

void Step(BodyMesh& mesh)
{
    for (const float x : {-0.36f, 0.36f})
        mesh.Box({x, 0.03f, 0}, {0.26f, 0.06f, 0.4f}, DARK, 0.01f);
    mesh.Box({0, 0.1f, 0}, {1.0f, 0.08f, 0.4f}, Color::FromBytes(122, 82, 186), 0.02f, {0.96f, 0.92f});
    // Reaches from 0.139 to 0.151, so it sinks a little into the step, whose top is at 0.14, and
    // shows above it. The ribs do the same with this one.
    mesh.Box({0, 0.145f, 0}, {0.86f, 0.012f, 0.28f}, DARK, 0.005f);
    for (const float z : {-0.07f, 0.0f, 0.07f})
        mesh.Box({0, 0.15f, z}, {0.78f, 0.008f, 0.02f}, Color::FromBytes(150, 152, 160));
}

void BalanceDome(BodyMesh& mesh)
{
    mesh.Turned({}, {{0.32f, 0}, {0.33f, 0.02f}, {0.33f, 0.045f}, {0.29f, 0.05f}}, DARK, 20);
    const auto dome = [](float degrees) {
        return Vector2{0.3f * std::cos(degrees * Numbers::RADIANS),
                       0.05f + 0.2f * std::sin(degrees * Numbers::RADIANS)};
    };
    // Rings of two blues.
    for (int i = 0; i < 5; ++i) {
        // Five rings of 18 degrees reach from the rim to the top at 90, where the radius is
        // practically 0 and closes the dome. The point half-way keeps each ring round.
        const float from = 18.0f * float(i);
        mesh.Turned({}, {dome(from), dome(from + 9), dome(from + 18)},
                    i % 2 ? Color::FromBytes(104, 184, 240) : Color::FromBytes(34, 132, 208), 20);
    }
}

void Trampoline(BodyMesh& mesh)
{
    constexpr float HEIGHT = 0.24f;
    for (int i = 0; i < 6; ++i) {
        const Vector3 foot = Quaternion::FromEuler({0, 60.0f * float(i) + 30, 0}) * Vector3(0.54f, 0, 0);
        mesh.Pipe({foot, foot + Vector3(0, HEIGHT, 0)}, 0.016f, STEEL, 5);
    }
    // Pad, white rim and sheet each begin where the last one ended, from the outside to the
    // middle. The sheet sags by 1 cm.
    mesh.Turned({}, {{0.58f, HEIGHT - 0.02f}, {0.61f, HEIGHT}, {0.58f, HEIGHT + 0.025f}, {0.46f, HEIGHT + 0.02f}}, BLUE,
                24);
    mesh.Turned({}, {{0.46f, HEIGHT + 0.02f}, {0.44f, HEIGHT + 0.01f}}, WHITE, 24);
    mesh.Turned({}, {{0.44f, HEIGHT + 0.01f}, {0, HEIGHT}}, DARK, 24);
}

void Dumbbell(BodyMesh& mesh)
{
    constexpr float RADIUS = 0.09f;
    const auto disc = [&mesh](float from, float to, float radius) {
        // A disc is a short, thick pipe, as pipes have flat ends. The bar lies at the height of
        // the larger discs' radius, so that these touch the ground.
        mesh.Pipe({{from, RADIUS, 0}, {to, RADIUS, 0}}, radius, DARK, 14);
    };
    mesh.Pipe({{-0.21f, RADIUS, 0}, {0.21f, RADIUS, 0}}, 0.016f, STEEL);
    for (const float side : {-1.0f, 1.0f}) {
        disc(side * 0.09f, side * 0.13f, RADIUS);
        disc(side * 0.135f, side * 0.17f, 0.07f);
    }
}

// ---- Nets

/// A net that leans back, to play against.
ItemBody Rebounder()
{
    constexpr float HALF = 0.5f;
    // A place on the leaning plane, shared by frame, feet and net so that they fit together: from
    // bottom to top it rises by 0.95 and goes back by 0.34.
    const auto at = [](float x, float part) { return Vector3(x, 0.1f + 0.95f * part, 0.34f * part - 0.1f); };
    BodyMesh frame;
    frame.Pipe({at(-HALF, 0), at(-HALF, 1), at(HALF, 1), at(HALF, 0)}, 0.022f, RED, 8, true);
    for (const float x : {-HALF, HALF}) {
        frame.Pipe({{x, 0.018f, -0.3f}, {x, 0.018f, 0.5f}, at(x, 0.9f)}, 0.018f, DARK, 6);
        frame.Pipe({{x, 0.018f, -0.1f}, at(x, 0)}, 0.018f, DARK, 6);
    }
    BodyMesh net;
    // One cell is enough for a flat net; the texture makes the 12 openings each way.
    net.Sheet([&](float u, float v) { return at(HALF * (2 * u - 1), v); }, 1, 1, WHITE, {12, 12});
    return {.solid = frame.Take(), .net = net.Take()};
}

Vector3 GoalSize(OBJECT_TYPE goal)
{
    switch (goal) {
    case OBJECT_TYPE::MINIGOAL_SMALL:
        return {1.2f, 0.8f, 0.7f};
    case OBJECT_TYPE::MINIGOAL_LARGE:
        return {1.8f, 1.2f, 0.9f};
    case OBJECT_TYPE::MINIGOAL_FRONT:
    case OBJECT_TYPE::MINIGOAL_BACK:
    case OBJECT_TYPE::MINIGOAL_LEFT:
    case OBJECT_TYPE::MINIGOAL_RIGHT:
        return {1.5f, 1.0f, 0.8f};
    // Goals of no size of their own take that of the sport.
    default:
        break;
    }
    switch (Sports::m_CurrentSport) {
    case SPORTID::SOCCER:
        return {7.32f, 2.44f, 2.0f};
    case SPORTID::SOCIETY_SOCCER:
        return {5.0f, 2.2f, 1.5f};
    case SPORTID::ICE_HOCKEY:
    case SPORTID::INLINE_HOCKEY:
        return {1.83f, 1.22f, 1.1f};
    default:
        return {3.0f, 2.0f, 1.1f};
    }
}

// Kinds that differ only in colour or direction share a shape. A kind without a case adds nothing,
// and its mesh stays empty.
void BuildSolid(BodyMesh& mesh, OBJECT_TYPE item)
{
    switch (item) {
    case OBJECT_TYPE::CONE:
        return Cone(mesh, {}, 0.3f, 18);
    case OBJECT_TYPE::DISC_BLUE:
    case OBJECT_TYPE::DISC_RED:
    case OBJECT_TYPE::DISC_YELLOW:
    case OBJECT_TYPE::DISC_GREEN:
        return MarkerDisc(mesh);
    case OBJECT_TYPE::RING_BLUE:
    case OBJECT_TYPE::RING_RED:
    case OBJECT_TYPE::RING_YELLOW:
        return Hoop(mesh);
    case OBJECT_TYPE::STICK:
        return Pole(mesh);
    case OBJECT_TYPE::STICK_FLAG:
        return Flag(mesh);
    case OBJECT_TYPE::LADDER_H:
    case OBJECT_TYPE::LADDER_V:
        return Ladder(mesh);
    case OBJECT_TYPE::HURDLE:
        return Hurdle(mesh);
    case OBJECT_TYPE::GYM_MAT:
        return GymMat(mesh);
    case OBJECT_TYPE::VAULT_BOX:
    case OBJECT_TYPE::VAULT_BOX_90:
        return VaultBox(mesh);
    case OBJECT_TYPE::TRAMPOLINE:
        return Trampoline(mesh);
    case OBJECT_TYPE::GYMNASTIC_BENCH:
    case OBJECT_TYPE::GYMNASTIC_BENCH_90:
        return Bench(mesh);
    case OBJECT_TYPE::STEP:
    case OBJECT_TYPE::STEP_90:
        return Step(mesh);
    case OBJECT_TYPE::BOSU:
        return BalanceDome(mesh);
    case OBJECT_TYPE::REACTION_BALL:
        return ReactionBall(mesh);
    case OBJECT_TYPE::QUAD:
        return Quad(mesh);
    case OBJECT_TYPE::WEIGHT:
        return Dumbbell(mesh);
    default:
        break;
    }
}

bool LiesAcross(OBJECT_TYPE item)
{
    return item == OBJECT_TYPE::LADDER_V || item == OBJECT_TYPE::VAULT_BOX_90 ||
           item == OBJECT_TYPE::GYMNASTIC_BENCH_90 || item == OBJECT_TYPE::STEP_90;
}

} // namespace

std::shared_ptr<Texture> ItemBodies::NetTexture()
{
    // Held weakly, so the texture lives as long as someone uses it and is made anew after that.
    static std::weak_ptr<Texture> known; // of one texture, all nets are drawn in one go
    if (const std::shared_ptr<Texture> texture = known.lock())
        return texture;
    constexpr int SIZE = 64;
    // Lines on just two sides of the picture are enough: when it repeats, the next one closes the
    // opening. This needs the wrapping set below.
    constexpr int LINE = 4;
    const auto picture = std::make_shared<Picture>(SIZE, SIZE);
    for (int y = 0; y < SIZE; ++y)
        for (int x = 0; x < SIZE; ++x) // a veil in the meshes lets it be seen from afar
            picture->SetPixel(x, y, WHITE.WithAlpha(x < LINE || y < LINE ? 0.95f : 0.07f));
    auto texture = std::make_shared<PictureTexture>(picture);
    texture->Wrapping = Texture::Wrap::REPEAT;
    known = texture;
    return texture;
}

ItemBody ItemBodies::Goal(Vector3 size, float turn, float thickness)
{
    // A goal 7.32 wide would get 0.122 and is held to 0.06, one of 1.2 gets at least 0.025. Posts
    // and bar are then moved out by this radius, so that the opening between them keeps the given
    // size.
    const float radius = thickness * std::clamp(size.x / 60, 0.025f, 0.06f);
    const float thin = radius * 0.5f;
    const float half = size.x / 2 + radius;
    const float height = size.y + radius;
    const float topDepth = size.z * 0.4f;
    BodyMesh frame;
    frame.Pipe({{-half, 0, 0}, {-half, height, 0}, {half, height, 0}, {half, 0, 0}}, radius, WHITE, 10);
    frame.Pipe({{-half, thin, 0}, {-half, thin, -size.z}, {half, thin, -size.z}, {half, thin, 0}}, thin, WHITE, 6);
    for (const float x : {-half, half})
        frame.Pipe({{x, height, 0}, {x, height, -topDepth}, {x, thin, -size.z}}, thin, WHITE, 6);

    // Over the top and down the back, where it hangs a little.
    const auto back = [&](float u, float v) {
        // The first 0.3 of v runs back over the top, the rest down to the ground. With a depth of
        // 2, v = 0.65 is half-way down and at the sides 1.4 behind the line, between 0.8 above and
        // 2 below. The slack is 0 along all four rims, where the net is tied, and at most 0.04 of
        // the depth in the middle.
        constexpr float BEND = 0.3f;
        const float down = std::max(0.0f, v - BEND) / (1 - BEND);
        const float slack = 0.16f * size.z * std::sin(180 * Numbers::RADIANS * u) * v * (1 - v);
        return Vector3(half * (2 * u - 1), height * (1 - down) - slack,
                       -Numbers::Mix(topDepth * std::min(v / BEND, 1.0f), size.z, down) - slack);
    };
    // The width of one opening; dividing by it gives the repeats. A goal 7.32 wide has openings of
    // 0.13, so about 56 across.
    const float mesh = std::clamp(size.x / 50, 0.06f, 0.13f);
    BodyMesh net;
    // With 10 rows, the fourth row of points lies right on the bend at 0.3. Other numbers may cut
    // that corner.
    net.Sheet(back, 8, 10, WHITE, {size.x / mesh, (size.y + size.z) / mesh});
    for (const float x : {-half, half})
        net.Sheet([&](float u, float v) { return Vector3(x, height * v, -u * Numbers::Mix(size.z, topDepth, v)); }, 2,
                  2, WHITE, {size.z / mesh, size.y / mesh});
    // Both turn by the same angle about the middle of the goal line, so the net stays in its
    // frame.
    frame.Turn(turn);
    net.Turn(turn);
    return {.solid = frame.Take(), .net = net.Take()};
}

ItemBody ItemBodies::Build(OBJECT_TYPE item)
{
    if (ObjectModel::IsBall(item))
        return Ball(item);
    if (item == OBJECT_TYPE::HPOLE)
        return BarOnCones();
    if (item == OBJECT_TYPE::REBOUNDER)
        return Rebounder();
    // Only goals have a direction. The rest angle is taken off it, since the body is made for a
    // view whose angle is 0.
    if (const std::optional<float> opensTo = ItemDrawings::GoalDirection(item))
        return Goal(GoalSize(item), *opensTo - ObjectModel::RestAngle(item));
    BodyMesh mesh;
    BuildSolid(mesh, item);
    // Before the turn or after makes no difference, as turning about the upright axis leaves
    // heights alone.
    mesh.Stand();
    if (LiesAcross(item))
        mesh.Turn(90);
    return {mesh.Take()};
}
