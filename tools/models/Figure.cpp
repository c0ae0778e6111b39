/*
 * Describes a dressed human figure as distances in millimetres, negative inside, from which a
 * mesh, its colours and its skinning can be taken. The constructor gathers shapes for the right
 * side and the middle, and lookups mirror the point instead of the shapes. Skin, hair and clothes
 * are separate layers; Distance() is the nearest of them, and normals, shading and bone weights
 * build on it. All these work on one standard body. Reshaped() comes last and bends finished
 * points to the proportions of the build, so its results must not be fed back into the other
 * methods.
 */
#include "Figure.h"

using namespace Shapes;
using enum BodyBone;

namespace {

// Joints of the standard body's right side: y is up, z to the front, and this side has positive x.
// The shapes, the sleeve's cut and Joints() all use them, so moving one moves flesh, cloth and
// skeleton together.
constexpr Vector3 SHOULDER{172, 1440, -12};
constexpr Vector3 ELBOW{377, 1235, -12};
constexpr Vector3 WRIST{555, 1055, 12};
constexpr Vector3 HIP{88, 930, 0};
constexpr Vector3 KNEE{106, 505, 12};
constexpr Vector3 ANKLE{118, 90, -22};
constexpr float SLEEVE = 190.0f;     // from the shoulder
constexpr float SLEEVE_END = 22.0f;  // its other colour
constexpr float SHORTS_HEM = 622.0f; // at the middle of a leg
constexpr float SOCK_TOP = 455.0f;

/// The right side's, for both.
Vector3 Folded(Vector3 p)
{
    // Whatever should differ between the sides has to use the x from before this, as the wrinkles
    // do.
    return {std::abs(p.x), p.y, p.z};
}

// 0 anywhere inside the box. A point 30 beyond one face and 40 beyond another is 50 away.
float BoxDistance(Vector3 p, Vector3 lowest, Vector3 highest)
{
    const Vector3 d{std::max({lowest.x - p.x, p.x - highest.x, 0.0f}),
                    std::max({lowest.y - p.y, p.y - highest.y, 0.0f}),
                    std::max({lowest.z - p.z, p.z - highest.z, 0.0f})};
    return d.Length();
}

/// How far down the sleeve, from the shoulder.
float AlongArm(Vector3 p)
{
    // The arm runs down at 45 degrees, so this is 0 at the shoulder and about 290 at the elbow;
    // the sleeve is cut at 190.
    static const Vector3 DOWN = (ELBOW - SHOULDER).Normalized();
    return Vector3::Dot(p - SHOULDER, DOWN);
}

/// Above 0 inside the neck's hole of the shirt.
float NeckHole(Vector3 p)
{
    // Stops the hole, which narrows downwards, from being felt in the chest and below.
    if (p.y < 1400.0f)
        return -100.0f;
    // A cone round x 0 and z -20, wider by 0.35 for each mm of height and by up to 12 towards the
    // front. At (0, 1520, 0) it gives 66 - 0.86 * 20 = 48.8, well inside.
    return 66.0f + 12.0f * std::clamp(p.z / 40.0f, -1.0f, 1.0f) + 0.35f * (p.y - 1520.0f) -
           Vector2{p.x, 0.86f * (p.z + 20.0f)}.Length();
}

float ShirtHem(float x)
{
    return 872.0f - 12.0f * Soft(40.0f, 170.0f, x);
}

float ShortsHem(float x)
{
    // Slants down outwards: 628 at x 50, 622 at x 110 and 616 at x 170.
    return SHORTS_HEM - (x - 110.0f) * 0.1f;
}

/// Beyond the armpit.
bool OnArm(Vector3 p)
{
    // Below 1330 the limit moves outwards, to 200 at a height of 1230, so that the wide lower
    // shirt is not taken for a sleeve.
    return p.x > 170.0f + std::max(0.0f, (1330.0f - p.y) * 0.3f);
}

std::vector<Shape> Hand()
{
    // Sets up the hand's own axes: along the forearm, forward at a right angle to it, and out of
    // the palm. The sign of the last is chosen so that the palm faces the body, towards smaller x.
    const Vector3 along = (WRIST - ELBOW).Normalized();
    const Vector3 forward = (Vector3{0, 0, 1} - along * along.z).Normalized();
    const Vector3 palm = Vector3::Cross(along, forward) * (Vector3::Cross(along, forward).x < 0.0f ? 1.0f : -1.0f);
    const auto at = [&](float a, float f, float p) { return WRIST + along * a + forward * f + palm * p; };
    std::vector<Shape> shapes{Detail(Ellipsoid(RightHand, at(52, 2, 0), {58, 41, 18}, along), 16)};
    const float lengths[] = {58, 70, 76, 70}; // little finger first
    for (int i = 0; i < 4; ++i) {
        // From -27 at the little finger to 28.5 at the foremost. Each finger is two capsules that
        // meet at 55% of its length, the outer one bent towards the palm.
        const float f = -27.0f + 18.5f * static_cast<float>(i);
        const float l = lengths[i];
        shapes.push_back(Detail(Capsule(RightHand, at(84, f, 0), at(84 + l * 0.55f, f, 8), 10.5f, 9.5f), 6));
        shapes.push_back(Detail(Capsule(RightHand, at(84 + l * 0.55f, f, 8), at(84 + l, f * 0.95f, 26), 9.5f, 8), 6));
    }
    shapes.push_back(Detail(Capsule(RightHand, at(22, 28, 6), at(62, 52, 14), 15, 12), 10));
    shapes.push_back(Detail(Capsule(RightHand, at(62, 52, 14), at(92, 56, 22), 12, 9), 8));
    return shapes;
}

std::vector<Shape> Flesh(const Build& build)
{
    const Vector3 upperArm = ELBOW - SHOULDER;
    const Vector3 forearm = WRIST - ELBOW;
    // Cartoon goes before Woman, so a figure that is both gets the thinnest neck.
    const float neck = build.Cartoon ? 0.62f : build.Woman ? 0.87f : 1.0f;
    std::vector<Shape> shapes{
        Capsule(Chest, {10, 1495, -34}, {145, 1432, -24}, 46, 46),
        Capsule(Neck, {0, 1450, -30}, {0, 1600, -10}, neck * 57, neck * 47),
        Capsule(RightCollar, {100, 1435, -20}, {172, 1434, -12}, 50, 54),
        Capsule(RightUpperArm, SHOULDER, ELBOW, 50, 39), Capsule(RightForearm, ELBOW, WRIST, 40, 26.5f),
        Capsule(RightThigh, {88, 900, 0}, KNEE, 84, 54), Capsule(RightShin, KNEE, ANKLE, 50, 36),
        Ellipsoid(Chest, {0, 1300, -8}, {142, 180, 104}), Ellipsoid(Chest, {70, 1345, 52}, {80, 60, 46}),
        Ellipsoid(Chest, {100, 1270, -30}, {55, 130, 70}), Ellipsoid(Spine, {0, 1100, 2}, {128, 160, 88}),
        Ellipsoid(Pelvis, {0, 965, -4}, {150, 105, 100}), Ellipsoid(Pelvis, {72, 905, -58}, {82, 92, 76}),
        Ellipsoid(Head, {0, 1705, -4}, {76.5f, 98, 97}),
        Ellipsoid(Head, {0, 1645, 30}, {build.Woman ? 54.0f : 58.0f, 75, 66}),
        Ellipsoid(RightUpperArm, {210, 1412, -12}, {92, 60, 58}, upperArm),
        Ellipsoid(RightUpperArm, {289, 1323, 0}, {85, 40, 42}, upperArm),
        Ellipsoid(RightForearm, {430, 1182, -5}, {85, 43, 46}, forearm),
        Ellipsoid(RightThigh, {104, 740, 24}, {70, 170, 70}), Ellipsoid(RightThigh, {94, 720, -30}, {60, 160, 60}),
        Ellipsoid(RightShin, {106, 510, 42}, {38, 45, 34}), Ellipsoid(RightShin, {104, 375, -30}, {50, 115, 50}),
        Ellipsoid(RightShin, {122, 385, -22}, {42, 105, 46}),
        // the face
        Detail(Ellipsoid(Head, {0, 1600, 62}, {30, 26, 30}), 18),
        Detail(Capsule(Head, {46, 1632, 6}, {20, 1600, 62}, 17, 18), 18), // jaw
        Detail(Ellipsoid(Head, {0, 1657, 92}, {11.5f, 22, 14})),          // nose
        Detail(Ellipsoid(Head, {0, 1645, 101}, {13, 8, 9}), 8),
        Detail(Ellipsoid(Head, {25, 1697, 77}, {23, 9, 13}), 18), // brow
        Detail(Ellipsoid(Head, {0, 1618, 88}, {21, 8, 9}), 8),    // lips
    };
    Shape ear = Detail(Ellipsoid(Head, {76, 1668, -6}, {8, 27, 17}), 6);
    const float back = 0.21f; // its top leans back
    // Both axes turn by the same angle, or they would no longer stand at right angles and the ear
    // would be skewed.
    ear.Axes[1] = {0, std::cos(back), -std::sin(back)};
    ear.Axes[2] = {0, std::sin(back), std::cos(back)};
    shapes.push_back(ear);
    if (build.Woman) {
        shapes.push_back(Ellipsoid(Chest, {68, 1312, 74}, {60, 58, 52}));
        shapes.push_back(Ellipsoid(Pelvis, {88, 925, -20}, {82, 110, 92}));
    }
    for (const Shape& shape : Hand())
        shapes.push_back(shape);
    return shapes;
}

/// Bones alone, as far as clothes leave them to be seen.
std::vector<Shape> Bones()
{
    std::vector<Shape> shapes{
        Ellipsoid(Head, {0, 1715, -8}, {74, 88, 96}),
        Ellipsoid(Head, {0, 1655, 38}, {50, 48, 50}),
        Detail(Capsule(Head, {50, 1662, 30}, {34, 1652, 72}, 12, 13)),
        Detail(Capsule(Head, {47, 1640, 8}, {20, 1597, 66}, 10, 13), 8),
        Detail(Capsule(Head, {0, 1596, 70}, {20, 1597, 66}, 14, 13), 8),
        Detail(Ellipsoid(Head, {0, 1622, 68}, {30, 20, 22}), 6),
        Detail(Ellipsoid(Head, {27, 1698, 73}, {25, 9, 12}), 16),
        Detail(Capsule(RightCollar, {20, 1462, 30}, {172, 1450, -10}, 10, 12)),
        Detail(Capsule(RightUpperArm, SHOULDER, ELBOW, 15, 14)),
        Detail(Ellipsoid(RightUpperArm, ELBOW, {20, 27, 20}, ELBOW - SHOULDER)),
        Detail(Capsule(RightForearm, ELBOW + Vector3{0, 0, 15}, WRIST + Vector3{0, 0, 15}, 11, 12), 8),
        Detail(Capsule(RightForearm, ELBOW - Vector3{0, 0, 15}, WRIST - Vector3{0, 0, 12}, 12, 9), 8),
        Detail(Capsule(RightThigh, HIP, KNEE + Vector3{0, 20, 0}, 20, 19)),
        Detail(Ellipsoid(RightThigh, KNEE + Vector3{0, 18, -4}, {40, 24, 32})),
        Detail(Ellipsoid(RightShin, KNEE + Vector3{0, 12, 34}, {19, 21, 11}), 6),
        Detail(Ellipsoid(RightShin, KNEE + Vector3{0, -22, -4}, {37, 18, 29})),
        Detail(Capsule(RightShin, KNEE + Vector3{-4, -20, 4}, ANKLE + Vector3{-4, 0, 2}, 19, 17)),
        Detail(Capsule(RightShin, KNEE + Vector3{28, -36, -14}, ANKLE + Vector3{22, 0, -6}, 9, 11), 8),
    };
    // Eight vertebrae, from 1440 to 1615, each a little further forward than the one below. Those
    // from 1580 up hang on the head, so that they turn with it.
    for (float y = 1440.0f; y < 1630.0f; y += 25.0f) {
        const float z = -28.0f + (y - 1450.0f) * 0.14f;
        shapes.push_back(Detail(Ellipsoid(y < 1580.0f ? Neck : Head, {0, y, z}, {25, 12, 23}), 6));
    }
    for (Shape shape : Hand()) {
        // The palm, the hand's one ellipsoid, becomes a flat plate. Fingers keep their places and
        // only get thinner, 10.5 to about 8.2 at the root.
        if (shape.Round)
            shape = Ellipsoid(RightHand, shape.From, {50, 32, 11}, WRIST - ELBOW);
        shape.FromRadius *= 0.78f;
        shape.ToRadius *= 0.78f;
        shapes.push_back(Detail(shape, 4));
    }
    return shapes;
}

std::vector<Shape> Of(const std::vector<Shape>& shapes, std::initializer_list<BodyBone> bones)
{
    std::vector<Shape> found;
    for (const Shape& shape : shapes)
        if (std::find(bones.begin(), bones.end(), shape.Bone) != bones.end())
            found.push_back(shape);
    return found;
}

/// Wrinkles of cloth: their height in mm. They run round the body and slant from side to side.
float Wrinkles(Vector3 p)
{
    // In metres, so that the factors are waves per metre: 62 gives a fold about every 101 mm of
    // height. The unevenness runs from 0.1 to 1, so the result stays between -1 and 1 and callers
    // scale it.
    const Vector3 m = p * 0.001f;
    const float uneven = 0.55f + 0.45f * std::sin(17.0f * m.x + 23.0f * m.y + 11.0f * m.z);
    return uneven * std::sin(62.0f * m.y + 30.0f * m.x + 1.1f * std::sin(23.0f * m.x + 19.0f * m.z + 9.0f * m.y));
}

float ShortsWrinkles(Vector3 p)
{
    const Vector3 m = p * 0.001f;
    return std::sin(55.0f * m.y + 45.0f * m.x + 18.0f * m.z);
}

} // namespace

Figure::Figure(const Build& build) : m_Build(build)
{
    // Needed for a skeleton too: clothes are cut round the flesh and weights measured to it, while
    // only the bare surface is made of bones.
    m_Flesh = Flesh(build);
    m_Bare = build.Skeleton ? Bones() : m_Flesh;
    m_Trunk = Of(m_Flesh, {Spine, Chest, RightCollar});
    m_Hips = Of(m_Flesh, {Pelvis});
    m_Shins = Of(m_Flesh, {RightShin});
    m_Feet = {Capsule(RightFoot, {118, 96, -24}, {118, 52, -44}, 45, 39),
              Capsule(RightFoot, {118, 70, -7}, {128, 40, 105}, 41, 40, {1, 0.85f, 1}),
              Capsule(RightToes, {128, 40, 105}, {126, 32, 157}, 41, 30, {1, 0.85f, 1})};
    // An empty tail is how the other methods tell that there is none.
    if (build.Woman) {
        m_Tail = {Capsule(Head, {0, 1748, -104}, {0, 1738, -128}, 19, 19),
                  Capsule(Head, {0, 1735, -134}, {0, 1660, -156}, 22, 31),
                  Capsule(Head, {0, 1660, -156}, {0, 1560, -150}, 31, 25),
                  Capsule(Head, {0, 1560, -150}, {0, 1480, -132}, 25, 9)};
    }
    if (build.Skeleton) {
        // Hollows of the skull: SkinAt() carves them out and PaintFace() darkens them, both from
        // these shapes.
        m_Holes = {Ellipsoid(Head, {29, 1674, 92}, {19, 17, 24}), Ellipsoid(Head, {0, 1646, 96}, {9, 13, 16}),
                   Ellipsoid(Head, {62, 1640, 40}, {12, 22, 22})};
    }
    // Sorted by bone for Weights(). Shapes name the right one of a pair, so the lists of left
    // bones stay empty.
    for (const auto* shapes : {&m_Flesh, &m_Feet, &m_Tail})
        for (const Shape& shape : *shapes)
            m_OfBone[static_cast<std::size_t>(shape.Bone)].push_back(shape);
}

float Figure::SkinAt(Vector3 p) const
{
    // The shirt's collar lies on the shoulders all round. With nobody in it, one sees its inside there.
    const bool atCollar = p.x < 110.0f && NeckHole(p) > -12.0f;
    // An empty shirt has no body. Its "skin" is a lining 5 mm under the shirt's surface near the
    // collar, and infinitely far elsewhere.
    if (m_Build.ShirtOnly)
        return atCollar ? ShirtAt(p, p.x).Whole + 5.0f : 1e6f;
    float distance = Joined(m_Bare, p);
    // Taking the larger of the distance and the hole's negated distance carves it out: 10 deep in
    // the bone but 3 deep in a hole gives 3, which is outside.
    for (const Shape& hole : m_Holes)
        distance = std::max(distance, -hole.Distance(p));
    return atCollar && !m_Build.Skeleton ? Join(distance, ShirtAt(p, p.x).Whole + 4.0f, 16) : distance;
}

Figure::Cloth Figure::HairAt(Vector3 p) const
{
    if (m_Build.Skeleton)
        return {};
    static const Shape CAP = Ellipsoid(Head, {0, 1717, -13}, {84, 102, 104});
    // Forehead, temples, and above the neck.
    const float brow = m_Build.Woman ? 1761.0f - 0.0075f * p.x * p.x : 1757.0f - 0.0035f * p.x * p.x;
    // The hairline over x 0 is at 1757 for a man in front, 85 lower at the temples and another 62
    // lower behind, at 1610.
    const float line = brow - 85.0f * (1.0f - Soft(24, 60, p.z)) - 62.0f * (1.0f - Soft(-75, -15, p.z));
    // The line is steep from front to back, so the plain difference in height would overstate how
    // far the edge is. Hence the factor.
    Cloth hair{CAP.Distance(p), (line - p.y) * 0.4f};
    if (!m_Tail.empty()) {
        const float tail = Joined(m_Tail, p, 20);
        // Where the tail is nearest it is hair throughout, so its cut is set far below 0.
        // Elsewhere it only swells the surface, and the hairline still holds.
        if (tail < hair.Distance())
            return {Join(tail, hair.Distance(), 10), -100.0f};
        hair.Whole = Join(hair.Whole, tail, 10);
    }
    return hair;
}

// Gives the closed garment and, apart from it, how far a point lies beyond its edges: a cut above
// 0 is where there is no cloth. PaintAt() and PlainAt() need the two apart. The extra x keeps its
// sign, so the wrinkles of the two sides differ.
Figure::Cloth Figure::ShirtAt(Vector3 p, float x) const
{
    float d = Joined(m_Trunk, p, 60) - 10.0f;
    const float narrower = m_Build.Woman ? 22.0f : 8.0f;
    const Shape skirt = Capsule(Spine, {0, 1220, -6}, {0, 850, -12}, 146, 204 - narrower, {1, 1, 0.79f});
    d = Join(d, skirt.Distance(p), 50);
    d = Join(d, Joined(m_Hips, p, 90) - (m_Build.Woman ? 16.0f : 22.0f), 50);
    static const Vector3 DOWN = (ELBOW - SHOULDER).Normalized();
    // Reaches to 240, beyond the cut at 190, so that the sleeve ends in a straight opening and not
    // in the capsule's round cap.
    static const Shape SLEEVES = Capsule(RightUpperArm, SHOULDER - DOWN * 10, SHOULDER + DOWN * 240, 58, 74);
    d = Join(d, SLEEVES.Distance(p), 45);
    // Folds are up to 3 mm high at the waist and fade out towards the chest.
    d += 3.0f * Wrinkles({x, p.y, p.z}) * (1.0f - Soft(950, 1250, p.y));
    // Off the arm this must not win the maximum below, or the trunk would be cut as well.
    const float sleeve = OnArm(p) ? AlongArm(p) - SLEEVE : -1e6f;
    return {d, std::max({sleeve, ShirtHem(p.x) - p.y, NeckHole(p)})};
}

Figure::Cloth Figure::ShortsAt(Vector3 p, float x) const
{
    static const Shape LEG = Capsule(RightThigh, {86, 900, -6}, {114, 600, 4}, 100, 110);
    static const Shape SEAT = Ellipsoid(Pelvis, {0, 955, -10}, {158, 110, 112});
    float d = Join(LEG.Distance(p), SEAT.Distance(p), 60);
    d = Join(d, Joined(m_Hips, p, 80) - 8.0f, 40);
    d += 2.5f * ShortsWrinkles({x, p.y, p.z});
    // Keeps x below 6 free under the crotch. Mirrored, that is a gap of 12 mm, without which the
    // two legs would grow together.
    if (p.y < 800.0f)
        d = std::max(d, 6.0f - p.x);
    return {d, std::max(p.y - 1000.0f, ShortsHem(p.x) - p.y)};
}

Figure::Cloth Figure::SocksAt(Vector3 p) const
{
    if (m_Build.Skeleton)
        return {};
    // Turned over at the top, and thinner towards its end: a step there would be ragged in coarse meshes.
    const float thick =
        Mix(5.0f, 8.0f, Soft(SOCK_TOP - 52, SOCK_TOP - 46, p.y)) * (1.0f - Soft(SOCK_TOP - 14, SOCK_TOP, p.y));
    // That is 5 mm below 403, 8 mm from 409 to 441, and nothing at the top edge.
    const float d = Joined(m_Shins, p, 30) - thick;
    return {d, std::max(p.y - SOCK_TOP, 50.0f - p.y)};
}

Figure::Cloth Figure::BootsAt(Vector3 p) const
{
    // At the ankle's z of -22 it is 105 high, and 40 mm further back 109.
    const float collar = 105.0f - 0.1f * (p.z + 22.0f); // higher at the heel
    const float upper = Joined(m_Feet, p, 30);
    // The sole is as wide as the boot just above it, with an edge of its own; the heel is set off.
    const float sole = std::max(Joined(m_Feet, {p.x, 24.0f, p.z}, 30) - 3.0f, p.y - 19.0f);
    // Above 0 in a notch under the foot, up to 9 mm high at z 18 and gone some 27 mm before and
    // behind, where it meets the flat bottom at 3.
    const float arch = 9.0f - std::abs(p.z - 18.0f) * 0.22f - p.y;
    return {std::max({std::min(upper, sole), 3.0f - p.y, arch}), (p.y - collar) * 0.96f};
}

Figure::Cloth Figure::LayerAt(Layer layer, Vector3 at) const
{
    const Vector3 p = Folded(at);
    switch (layer) {
    case Shirt:
        return ShirtAt(p, at.x);
    case Shorts:
        return ShortsAt(p, at.x);
    case Boots:
        return BootsAt(p);
    case Socks:
        return SocksAt(p);
    case Hair:
        return HairAt(p);
    default:
        // Skin has no hem, so its cut is far below 0 everywhere.
        return {SkinAt(p), -1e6f};
    }
}

/// Layers that are farther than the nearest, and than "enough", need not be exact.
std::array<float, Figure::LAYERS> Figure::Layers(Vector3 at, float enough) const
{
    // The box has to enclose its layer. Its distance is then never more than the layer's own,
    // which is what allows skipping a far layer; a part that stuck out could be missed.
    struct Room
    {
        Layer Of;
        Vector3 Lowest, Highest;
    };
    // The order counts: a near layer found early spares the later ones. Skin, with its many
    // shapes, comes last.
    static const Room ROOMS[] = {
        {Shirt, {0, 845, -240}, {400, 1540, 240}}, {Shorts, {0, 600, -240}, {250, 1000, 240}},
        {Boots, {0, 3, -110}, {200, 145, 215}},    {Socks, {0, 50, -120}, {200, SOCK_TOP, 120}},
        {Hair, {0, 1440, -200}, {100, 1830, 110}}, {Skin, {0, 40, -200}, {750, 1830, 200}}};
    std::array<float, LAYERS> distances{};
    float nearest = 1e6f;
    for (const Room& room : ROOMS) {
        float& d = distances[room.Of];
        // This stays as the result when the layer is skipped. Inside a cloth the nearest is below
        // 0 and, with "enough" at 0, later layers keep their box's distance, even if the point is
        // deeper in them.
        d = BoxDistance(Folded(at), room.Lowest, room.Highest);
        if (m_Build.ShirtOnly && room.Of != Shirt && room.Of != Skin)
            d = 1e6f;
        else if (d <= nearest + enough)
            d = LayerAt(room.Of, at).Distance();
        nearest = std::min(nearest, d);
    }
    return distances;
}

float Figure::Distance(Vector3 p) const
{
    const auto layers = Layers(p, 0.0f);
    return *std::min_element(layers.begin(), layers.end());
}

Vector3 Figure::Normal(Vector3 p, float step) const
{
    // Differences over two steps in each direction. Their length is dropped below, so they need no
    // division, but each normal costs six distances.
    const auto slope = [&](Vector3 d) { return Distance(p + d) - Distance(p - d); };
    return Vector3{slope({step, 0, 0}), slope({0, step, 0}), slope({0, 0, step})}.Normalized();
}

Vector3 Figure::Onto(Vector3 p, float reach) const
{
    for (int i = 0; i < 2; ++i) {
        const float d = Distance(p);
        // Goes 80% of the way, at most by reach, and twice at most. From 10 mm with a reach of 5
        // it moves 5, then about 4, and ends some 1 mm off. Points within 0.2 stay.
        if (std::abs(d) > 0.2f)
            p -= Normal(p, 2.0f) * std::clamp(d * 0.8f, -reach, reach);
    }
    return p;
}

float Figure::Ambient(Vector3 p, Vector3 normal) const
{
    float hidden = 0.0f;
    for (int i = 1; i <= 5; ++i) {
        const float h = 18.0f * static_cast<float>(i);
        // In the open the distance at h is h, and nothing is hidden. A surface half as near adds
        // 0.5; if all five samples find that, the light is 1 - 0.3 * 2.5 = 0.25, which is also the
        // least.
        hidden += std::max(0.0f, 1.0f - Distance(p + normal * h) / h);
    }
    return std::clamp(1.0f - 0.3f * hidden, 0.25f, 1.0f);
}

float Figure::IntoNeck(Vector3 p) const
{
    // Above 1560 everything counts as the opening, however far from the neck's axis.
    return p.y > 1560.0f ? 100.0f : NeckHole(p);
}

// Numbers the plain areas: 0 the tail, 1 the underside, 2 the sleeve's end, 3 the shirt's hem and
// 4 the hem of the shorts. Elsewhere it is -1, also at the shirt's neck, which is a cut but has no
// number.
int Figure::PlainAt(Vector3 p, Vector3 normal) const
{
    if (!m_Tail.empty() && p.z < -100.0f && p.y < 1735.0f && Joined(m_Tail, Folded(p), 20) < 4.0f)
        return 0;
    if (p.y < 5.0f)
        return 1;
    // A point is on a cut face if it lies more than 1 mm within the closed garment, within 3 mm of
    // its cut, and looks the way in which the cut grows. The last check leaves out the cloth's
    // outside close to the hem.
    const auto isCut = [&](Layer layer) {
        const Cloth cloth = LayerAt(layer, p);
        if (cloth.Whole > -1.0f || std::abs(cloth.Cut) > 3.0f)
            return false;
        const auto slope = [&](Vector3 d) { return LayerAt(layer, p + d).Cut - LayerAt(layer, p - d).Cut; };
        const Vector3 out = Vector3{slope({1, 0, 0}), slope({0, 1, 0}), slope({0, 0, 1})}.Normalized();
        return Vector3::Dot(out, normal) > 0.6f;
    };
    // The heights come first, so that most points need no layer at all.
    if (p.y > 850.0f && isCut(Shirt))
        return OnArm(Folded(p)) ? 2 : p.y > 1400.0f ? -1 : 3;
    return p.y > 590.0f && p.y < 660.0f && isCut(Shorts) ? 4 : -1;
}

namespace {

/// Puts a surface over a paint; amount 0..1. Only the stronger of two borders is kept.
void Over(Paint& paint, Surface surface, float amount)
{
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (amount <= 0.0f || surface == paint.Main)
        return;
    // Full cover also drops the border kept so far. Otherwise an amount of 0.5 replaces one of
    // 0.3, while 0.2 would be ignored. So the order of calls matters.
    if (amount >= 1.0f) {
        paint.Main = surface;
        paint.Mix = 0.0f;
    } else if (amount > paint.Mix) {
        paint.Other = surface;
        paint.Mix = amount;
    }
}

/// 1 well inside an ellipse, 0 outside, soft over about a millimetre.
float InEllipse(float x, float y, float halfWidth, float halfHeight)
{
    // k is 1 on the rim, where the result is 0.5. With the shorter half axis as a measure, 0.6 mm
    // within makes it 1.
    const float k = Vector2{x / halfWidth, y / halfHeight}.Length();
    return std::clamp(0.5f + (1.0f - k) * std::min(halfWidth, halfHeight) / 1.2f, 0.0f, 1.0f);
}

} // namespace

void Figure::PaintFace(Paint& paint, Vector3 p) const
{
    // Leaves the back of the head and all below the chin as they are, so PaintOf() can call this
    // for any skin.
    if (p.z < 20.0f || p.y < 1570.0f)
        return;
    const float x = std::abs(p.x);
    if (m_Build.Skeleton) {
        // Full up to the hollow's surface and gone 2 mm from it.
        for (const Shape& hole : m_Holes)
            Over(paint, Surface::Hollow, 0.5f - (hole.Distance(Folded(p)) - 1.0f) / 2.0f);
        // teeth
        if (x < 27.0f && std::abs(p.y - 1617.0f) < 13.0f) {
            // A gap every 7 mm, and a stronger line between the two rows at 1616.
            const float gap = std::abs(std::remainder(p.x, 7.0f));
            const float line = std::abs(p.y - 1616.0f);
            Over(paint, Surface::Hollow, std::max(0.75f * (1.0f - gap / 1.1f), 1.2f - line / 1.4f));
        }
        return;
    }
    // There is no switch for a child; a head enlarged by more than 5% stands for one.
    const bool child = m_Build.Head > 1.05f;
    const float size = m_Build.Cartoon ? 1.65f : child ? 1.08f : 0.96f;
    const float tall = m_Build.Cartoon ? 2.6f : child ? 1.12f : 1.0f;
    const float eyeX = m_Build.Cartoon ? 33.0f : 31.0f;
    const float eyeY = m_Build.Cartoon ? 1672.0f : 1676.0f;
    const float browY = m_Build.Cartoon ? 1705.0f : m_Build.Woman ? 1695.5f : 1694.0f;
    const float dx = x - eyeX;
    const float dy = p.y - eyeY;
    // round the eyes, beside the nose and under the lip it is darker
    if (!m_Build.Cartoon)
        paint.Shade *= 1.0f - 0.2f * std::exp(-(dx * dx / 340.0f + (dy - 3.0f) * (dy - 3.0f) / 110.0f));
    paint.Shade *= 1.0f - 0.16f * std::exp(-(x * x / 160.0f + (p.y - 1606.0f) * (p.y - 1606.0f) / 18.0f));
    paint.Shade *= 1.0f - 0.22f * std::exp(-((x - 7) * (x - 7) / 14.0f + (p.y - 1640.0f) * (p.y - 1640.0f) / 10.0f));
    // cheeks
    const float cheek = (Vector3{x, p.y, p.z} - Vector3{42, 1642, 75}).Length();
    Over(paint, Surface::Lips, (m_Build.Cartoon ? 0.4f : 0.2f) * (1.0f - Soft(8, 44, cheek)));
    if (!m_Build.Woman && !child && !m_Build.Cartoon) {
        const float beard =
            (1.0f - Soft(1612, 1640, p.y + 0.25f * x)) * 0.13f * Soft(1570, 1592, p.y) * Soft(20, 50, p.z);
        Over(paint, Surface::Hair, beard);
    }
    // mouth: a bow above, fuller below, a dark line between
    const float smile = m_Build.Cartoon ? 0.012f * x * x : 0.0022f * x * x;
    const float my = p.y - 1617.0f - smile;
    const float mouthWide = m_Build.Cartoon ? 26.0f : m_Build.Woman ? 21.5f : 23.0f;
    const float upper = (m_Build.Woman ? 5.6f : 4.4f) - 1.6f * std::exp(-x * x / 12.0f);
    Over(paint, Surface::Lips, InEllipse(x, my, mouthWide, my > 0 ? upper : (m_Build.Woman ? 7.0f : 5.8f)) * 0.8f);
    if (x < mouthWide)
        paint.Shade *= 1.0f - (m_Build.Cartoon ? 0.7f : 0.5f) * std::exp(-my * my / 1.2f);
    // brows
    const float browLow = 4.0f * (x - 33.0f) * (x - 33.0f) / 361.0f;
    const float thick = m_Build.Woman ? 2.7f : child ? 3.1f : 3.9f;
    Over(paint, Surface::Brow, InEllipse(x - 33.0f, p.y - browY + browLow, 18.5f, thick) * 0.9f);
    // eyes: almonds with a dark lid above
    const float white = InEllipse(dx, dy, 13.2f * size, (dy > 0 ? 5.6f : 4.8f) * tall);
    if (white > 0.0f) {
        const float iris = InEllipse(dx, dy - 0.4f, 5.6f * size, (m_Build.Cartoon ? 4.8f : 5.8f) * tall);
        // Takes back the shadow laid round the eyes above, which would make the white grey. The
        // lid's shadow is applied after this and stays.
        if (white >= 1.0f || iris <= 0.0f)
            paint.Shade = 1.0f;
        Over(paint, Surface::EyeWhite, white);
        // The smaller of the two, so that the lids cover the iris.
        Over(paint, Surface::Iris, std::min(white, iris));
        if (m_Build.Cartoon && white >= 1.0f) { // a light in it
            // Uses the x with its sign, so the light sits 3 mm to the same side in both eyes and
            // is not mirrored.
            const float light = InEllipse(p.x - std::copysign(eyeX, p.x) + 3.0f, dy - 6.0f, 2.8f, 3.4f);
            Over(paint, Surface::EyeWhite, light);
        }
    }
    // Darkest on the eye's rim, where k is 1. The upper lid gets it in every build, the lower one
    // fainter and only in a woman.
    const float k = Vector2{dx / (13.8f * size), dy / (6.2f * tall)}.Length();
    if (dy > 0.0f || m_Build.Woman)
        paint.Shade *= 1.0f - (dy > 0.0f ? 0.72f : 0.3f) * std::exp(-(k - 1.0f) * (k - 1.0f) / 0.016f);
}

/// What one layer shows at a place.
Paint Figure::PaintOf(Layer layer, Vector3 p) const
{
    const Vector3 q = Folded(p);
    Paint paint;
    switch (layer) {
    case Skin:
        paint.Main = m_Build.Skeleton ? Surface::Bone : Surface::Skin;
        if (!m_Build.Skeleton && OnArm(q)) {
            static const Vector3 DOWN = (WRIST - ELBOW).Normalized();
            paint.Main = Surface::Arm;
            // The change to the hand is centred 8 mm before the wrist.
            Over(paint, Surface::Hand, 0.5f + (Vector3::Dot(q - WRIST, DOWN) + 8.0f) / 2.5f);
        } else if (!m_Build.Skeleton && q.y < 900.0f) {
            paint.Main = Surface::Leg;
        }
        PaintFace(paint, p);
        break;
    case Hair: {
        paint.Main = Surface::Hair;
        if (!m_Build.Woman && !m_Build.Cartoon) // shorter at the sides
            Over(paint, Surface::Skin, 0.25f * (1.0f - Soft(1640, 1735, q.y)));
        // tufts, and finer hair
        paint.Shade = 1.0f +
                      0.09f * std::sin(0.16f * p.x + 2.1f * std::sin(0.07f * p.z + 0.04f * p.y)) *
                          std::sin(0.11f * p.y + 1.7f * std::sin(0.09f * p.x)) +
                      0.06f * std::sin(0.7f * p.x + 3.0f * std::sin(0.13f * p.y + 0.2f * p.z));
        break;
    }
    case Shirt: {
        const float along = AlongArm(q);
        const bool sleeve = OnArm(q);
        paint.Main = sleeve ? Surface::Sleeve : Surface::Shirt;
        if (!sleeve) {
            // Flanks: what the front and the back do not show, below the armpits.
            const float edge = Mix(150.0f, 172.0f, 1.0f - Soft(880, 1150, q.y)) * (m_Build.Woman ? 0.93f : 1.0f);
            // The flank begins at x 172 near the hem and 150 from a height of 1150 up, then moves
            // out by as much as 60 towards the armpit.
            if (q.y < 1340.0f)
                Over(paint, Surface::ShirtFlank, 0.5f + (q.x - edge - Soft(1290, 1340, q.y) * 60.0f) / 2.0f);
        }
        // Compares the folds 6 mm above and below: cloth that stands out further above faces down
        // and gets darker. On the chest a fifth of that is left.
        const float fold =
            (Wrinkles(p + Vector3{0, 6, 0}) - Wrinkles(p - Vector3{0, 6, 0})) * (1.0f - 0.8f * Soft(980, 1300, q.y));
        // and some finer ones where the shirt hangs from chest and arms
        const float fine = std::sin(0.05f * p.y + 0.11f * q.x + 0.9f * std::sin(0.03f * p.x + 0.02f * p.y)) *
                           Soft(60, 150, q.x) * Soft(1000, 1200, q.y);
        paint.Shade = 1.0f - 0.15f * fold - 0.045f * fine;
        if (sleeve) {
            // The other colour begins at 190 - 22 = 168, with a dark line along its edge.
            Over(paint, Surface::SleeveEnd, 0.5f + (along - (SLEEVE - SLEEVE_END)) / 2.0f);
            paint.Shade *= 1.0f - 0.25f * std::exp(-std::pow((along - (SLEEVE - SLEEVE_END)) / 1.6f, 2.0f));
        }
        const float hole = NeckHole(q);
        if (hole > -60.0f) {
            // The collar is a band round the hole; behind, where the back is steep, it is measured downwards.
            const float band = std::min(Mix(q.y - 1495.0f, hole + 17.0f, Soft(-70, -30, q.z)), hole + 34.0f);
            Over(paint, Surface::Collar, 0.5f + band / 2.0f);
            paint.Shade *= 1.0f - 0.25f * std::exp(-std::pow(band / 1.6f, 2.0f));
        }
        paint.Shade *= 1.0f - 0.14f * std::exp(-std::pow((q.y - ShirtHem(q.x) - 18.0f) / 1.6f, 2.0f)); // its seam
        break;
    }
    case Shorts: {
        paint.Main = Surface::Shorts;
        Over(paint, Surface::ShortsFlank, 0.5f + (q.x - Mix(186.0f, 172.0f, Soft(650, 900, q.y))) / 2.5f);
        const float fold = ShortsWrinkles(p + Vector3{0, 7, 0}) - ShortsWrinkles(p - Vector3{0, 7, 0});
        paint.Shade = 1.0f - 0.10f * fold;
        // Height above the slanting hem, so the seam 20 mm up follows it.
        const float hem = q.y - ShortsHem(q.x);
        paint.Shade *= 1.0f - 0.16f * std::exp(-std::pow((hem - 20.0f) / 2.0f, 2.0f));
        break;
    }
    case Socks:
        paint.Main = Surface::Socks;
        Over(paint, Surface::SockShin, 0.5f + (q.y - 190.0f) / 2.5f);
        // Comes after the shin's colour and replaces it from about 407 up.
        Over(paint, Surface::SockTop, 0.5f + (q.y - (SOCK_TOP - 49.0f)) / 2.5f);
        if (q.y < 150.0f) // they crease above the boots
            paint.Shade = 1.0f + 0.07f * std::sin(q.y * 0.35f + 0.03f * q.x);
        break;
    default:
        paint.Main = Surface::Boots;
        Over(paint, Surface::Sole, 0.5f + (19.0f - q.y) / 2.0f);
        break;
    }
    return paint;
}

/// Hems are where they were cut, however coarse the mesh is there.
Paint Figure::PaintAt(Vector3 p) const
{
    // Looking into an empty shirt one sees the flank's colour, at 0.3 of its light.
    if (m_Build.ShirtOnly && IntoNeck(p) > 0.0f)
        return {Surface::ShirtFlank, Surface::ShirtFlank, 0, 0.3f};
    Paint border;
    // From the outside in: the first layer that covers fully decides. One that covers partly is
    // remembered and laid over the next as a border. Skin has no cut and covers whatever is left.
    for (const Layer layer : {Shirt, Shorts, Boots, Socks, Hair, Skin}) {
        // Heights at which a layer cannot show, which spares its distances.
        if ((layer == Shirt && p.y < 850.0f) || (layer == Shorts && (p.y < 590.0f || p.y > 1000.0f)) ||
            (layer == Boots && p.y > 160.0f) || (layer == Socks && p.y > 470.0f) || (layer == Hair && p.y < 1400.0f))
            continue;
        float amount = 1.0f;
        if (layer != Skin) {
            const Cloth cloth = LayerAt(layer, p);
            // The collar is left out of the next rule, since the shirt's inside shows there.
            const bool collar = layer == Shirt && p.y > 1400.0f && std::abs(p.x) < 110.0f;
            // Deep under a cloth and close to its cut, it is what comes out of it there.
            const bool under = !collar && cloth.Whole < (layer == Boots ? -8.0f : -4.0f) && cloth.Cut > -3.0f;
            const float ragged =
                layer == Hair ? 2.0f * std::sin(0.55f * p.x + 0.4f * p.y) * std::sin(0.3f * p.x) : 0.0f;
            const float soft = layer == Hair ? 7.0f : 1.5f;
            // A point more than 6 mm off the cloth is not of it. Otherwise the cover falls from 1
            // to 0 over 1.5 mm round the hem and is 0.5 on it; for hair that takes 7 mm and the
            // line is ragged.
            amount = cloth.Whole > 6.0f || under ? 0.0f : 0.5f - (cloth.Cut + ragged) / soft;
        }
        if (amount <= 0.0f)
            continue;
        Paint paint = PaintOf(layer, p);
        if (border.Main != Surface::None)
            Over(paint, border.Main, border.Mix);
        if (amount >= 1.0f)
            return paint;
        // Only the outermost border is kept. A hem covering 0.3 leaves its colour at 0.3 over what
        // lies beneath.
        if (border.Main == Surface::None)
            border = {paint.Main, paint.Main, amount};
    }
    return PaintOf(Skin, p);
}

// Shares a point among at most four bones, by how close their flesh is and not by where the joints
// are; the shares sum to 1. The layer on which the point lies matters too, since clothes must not
// follow bones they only hang near.
std::array<float, Figure::BONES> Figure::Weights(Vector3 p) const
{
    // The results are indexed by layer, so the place of the smallest is the layer itself.
    const auto layers = Layers(p, 0.0f);
    const auto layer = std::min_element(layers.begin(), layers.end()) - layers.begin();
    std::array<float, BONES> weights{};
    float nearest = 1e6f;
    std::array<float, BONES> distances{};
    for (int i = 0; i < BONES; ++i) {
        // Pairs: the shapes are the right one's, the left one's are mirrored.
        const bool pair = i >= static_cast<int>(RightCollar);
        // From the right collar on, bones alternate right and left, in the order of Joints(). A
        // left bone borrows the list before its own and looks at the mirrored point, so the other
        // side's limb stays far away.
        const bool left = pair && (i - static_cast<int>(RightCollar)) % 2 == 1;
        const auto& shapes = m_OfBone[static_cast<std::size_t>(left ? i - 1 : i)];
        const Vector3 q = pair ? Vector3{left ? -p.x : p.x, p.y, p.z} : Folded(p);
        float d = 1e6f;
        for (const Shape& shape : shapes)
            d = std::min(d, shape.Distance(q));
        const auto is = [&](BodyBone right) {
            return i == static_cast<int>(right) || i == static_cast<int>(right) + 1;
        };
        // So the shorts do not swing with the shins, nor the shirt with hands or head. The large
        // distance turns into a weight of 0 below.
        if ((layer == Shorts && (is(RightShin) || is(RightFoot) || is(RightToes))) ||
            (layer == Shirt && (is(RightForearm) || is(RightHand) || i == static_cast<int>(Head) || is(RightShin))) ||
            (layer == Boots && is(RightShin)) || (layer == Socks && is(RightToes)))
            d = 1e6f;
        distances[static_cast<std::size_t>(i)] = d;
        nearest = std::min(nearest, d);
    }
    for (int i = 0; i < BONES; ++i) {
        // The nearest bone gets 1, and the weight falls to 0.37 for each 20 mm more in the trunk,
        // neck and head, or 13 in the limbs, where joints bend more sharply.
        const float reach = i < static_cast<int>(RightCollar) ? 20.0f : 13.0f;
        const float d = distances[static_cast<std::size_t>(i)];
        weights[static_cast<std::size_t>(i)] = d < 1e5f ? std::exp(-(d - nearest) / reach) : 0.0f;
    }
    auto sorted = weights;
    std::sort(sorted.rbegin(), sorted.rend());
    // Drops what is below the fourth largest or below 2% of the largest. The count in the loop
    // stops a fifth that equals the fourth.
    const float least = std::max(sorted[3], sorted[0] * 0.02f);
    float sum = 0.0f;
    int kept = 0;
    for (float& weight : weights) {
        if (weight < least || kept == 4)
            weight = 0.0f;
        else
            ++kept;
        sum += weight;
    }
    for (float& weight : weights)
        weight /= sum;
    return weights;
}

Vector3 Figure::Reshaped(Vector3 p) const
{
    // One width of the build belongs to each height, with a straight change between them and none
    // beyond the ends: 715 is midway from 500 to 930 and gets the mean of the second and third.
    constexpr std::array<float, 6> HEIGHTS{90, 500, 930, 1120, 1300, 1440};
    const auto width = [&](float y) {
        if (y <= HEIGHTS[0])
            return m_Build.Widths[0];
        for (std::size_t i = 1; i < HEIGHTS.size(); ++i)
            if (y < HEIGHTS[i])
                return Mix(m_Build.Widths[i - 1], m_Build.Widths[i],
                           (y - HEIGHTS[i - 1]) / (HEIGHTS[i] - HEIGHTS[i - 1]));
        return m_Build.Widths[5];
    };
    // Above 1580 the body's widths no longer count; the head has its own factor.
    const float head = Soft(1500, 1580, p.y);
    const float w = Mix(width(p.y), 1.0f, head);
    const float arm = Soft(170, 240, std::abs(p.x)) * Soft(900, 1000, p.y) * (1.0f - head);
    // Arms are shifted and not widened, or broad builds would get long, fat ones. With a width of
    // 1.1 a point at x 300 goes to 318, and its depth stays.
    const float moved = std::copysign(std::abs(p.x) - 180.0f + 180.0f * m_Build.Widths[5], p.x);
    // Depth changes half as much as width: 1.2 makes the body only 1.1 times as deep.
    Vector3 q{Mix(p.x * w, moved, arm), p.y, Mix(p.z * (w + 1.0f) / 2.0f, p.z, arm)};
    const Vector3 middle{0, 1560, 0};
    // Grows the head from a point at the neck, so that it stays seated there.
    q += (q - middle) * ((m_Build.Head - 1.0f) * head);
    // Shortens what is below the hip and lowers the rest as a whole: with 0.9, everything from 930
    // up comes down by 93.
    q.y -= (1.0f - m_Build.Legs) * std::min(q.y, 930.0f);
    return q * m_Build.Height;
}

Vector3 Figure::ReshapedNormal(Vector3 p, Vector3 normal) const
{
    // Any direction not close to the normal will do; with a nearly upright normal, y would give a
    // cross product close to zero.
    const Vector3 aside = std::abs(normal.y) < 0.8f ? Vector3{0, 1, 0} : Vector3{1, 0, 0};
    const Vector3 a = Vector3::Cross(normal, aside).Normalized();
    const Vector3 b = Vector3::Cross(normal, a);
    const auto moved = [&](Vector3 d) { return Reshaped(p + d * 2.0f) - Reshaped(p - d * 2.0f); };
    // The normal of the bent surface comes from two bent tangents, as the old one would be wrong
    // wherever widths change. In this order the product points to the same side as before.
    return Vector3::Cross(moved(a), moved(b)).Normalized();
}

// Where the bones begin in the standard body, before Reshaped(). The five of the middle come
// first, then eight pairs, right before left. Weights() and Parents() count on that order.
const std::array<Vector3, Figure::BONES>& Figure::Joints()
{
    static const std::array<Vector3, BONES> JOINTS = [] {
        std::array<Vector3, BONES> joints{
            Vector3{0, 955, 0}, {0, 1070, -5}, {0, 1220, -10}, {0, 1485, -20}, {0, 1575, 0}};
        const Vector3 right[] = {{30, 1440, 0}, SHOULDER, ELBOW, WRIST, HIP, KNEE, ANKLE, {128, 28, 105}};
        std::size_t i = 5;
        for (Vector3 joint : right) {
            joints[i++] = joint;
            joints[i++] = {-joint.x, joint.y, joint.z};
        }
        return joints;
    }();
    return JOINTS;
}

const std::array<int, Figure::BONES>& Figure::Parents()
{
    // Each parent stands before its children, so one pass from the front can build on finished
    // parents; -1 marks the root. Along a limb the parent is two places back, which keeps to the
    // same side. Collars hang on bone 2 and thighs on the root.
    static const std::array<int, BONES> PARENTS = {-1, 0,  1, 2, 3,  2,  2,  5,  6,  7, 8,
                                                   9,  10, 0, 0, 13, 14, 15, 16, 17, 18};
    return PARENTS;
}
