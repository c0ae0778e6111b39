/*
 * Turns a table of hand-set body poses into one 3x4 matrix per bone for a given figure. Trunk lays
 * out pelvis, spine, head, collars and hips from the root outwards; PoseArm and PoseLeg then hang
 * the limbs from those, with Bent finding the joint where a target is given. They share the bones'
 * places and turns, so a bone can be hung only once its parent is settled. Take runs the trunk
 * twice, the second time lower if a foot was out of reach, and then writes the matrices relative
 * to the rest pose.
 */
#include "Poses.h"

#include <cstring>
#include <tuple>
#include <utility>

using namespace Shapes;
using enum BodyBone;

namespace {

/// Degrees: forward (toes down), to his right, right side up.
struct Turn
{
    // The tables fill this by position, as in {3, 6, -5}, so the order of the three members is
    // part of the data.
    float Pitch = 0.0f;
    float Yaw = 0.0f;
    float Roll = 0.0f;
};

/// Free: in the chest's frame. With a target the elbow follows; for 1 down it points outwards by Out, forward by In.
struct Arm
{
    // Degrees from hanging: 0 is down, 90 forward, 180 up. A reaching arm uses it only for the
    // fold of a straight arm.
    float Forward = 6.0f;
    // Degrees to the side for a free arm, but a length beside 1 down for a reaching one, so values
    // like 34 and 0.6 both occur.
    float Out = 10.0f;
    // Degrees, 0 for a straight arm. Not read when the arm reaches, since the distance to the
    // wrist decides the bend.
    float Elbow = 14.0f;
    float In = 0.1f;    ///< where the forearm folds to, 1 is as much inwards as forward
    float Twist = 0.0f; ///< of the hand: its palm turns down, then outwards
    float Bend = 0.0f;  ///< of the hand, towards its back
    bool Reaches = false;
    // Given for the unscaled body in the same space as Hip; PoseArm lowers, mirrors and scales it.
    Vector3 Wrist{}; ///< metres, x outwards
};

/// Where the ball of the foot is; x outwards, metres.
struct Foot
{
    // In the world, not relative to the pelvis: leaning or turning the body leaves the foot where
    // it is.
    Vector3 Ball{0.11f, 0.028f, 0.09f};
    float Pitch = 0.0f;
    float Yaw = 8.0f;  ///< outwards
    // Measured against 1 forward in the pelvis's frame: 0.1 turns the knee about 6 degrees
    // outwards, 1.3 about 52.
    float Knee = 0.1f; ///< how much it points outwards
};

// Designated initialisers have to follow the order of these members, while the nested braces fill
// Turn, Arm and Foot by position. Moving a member here breaks the build; moving a float in one of
// those changes poses without any error.
struct Spec
{
    const char* Name;
    PoseGroup Group;
    // Unique only together with Group: "Stand on one leg" and "Run" both have 1.
    unsigned Number;
    Vector3 Hip{0, 0.945f, 0};
    Turn Pelvis{};
    // Added to the pelvis's turn, half of it at the spine and half at the chest.
    Turn Trunk{};
    // Added to the chest's turn, so a bent body needs the opposite sign to look ahead: "Keeper
    // ready" pitches 22 + 12 - 24, which leaves the head 10 degrees down.
    Turn Head{};
    Arm Right{};
    Arm Left{};
    Foot RightFoot{};
    Foot LeftFoot{};
    // Keeps Take from lowering the hips, even with a foot out of reach.
    bool InAir = false;
};

// Makes an arm whose elbow is solved from the wrist. The last parameter goes into In, where the
// default lets the elbow point 0.35 backwards for 1 down.
Arm Reach(Vector3 wrist, float out = 0.6f, float twist = 0.0f, float bend = 0.0f, float forward = -0.35f)
{
    return {.Out = out, .In = forward, .Twist = twist, .Bend = bend, .Reaches = true, .Wrist = wrist};
}

// Built at the first call and kept for the rest of the run, so the reference stays valid.
const std::vector<Spec>& Specs()
{
    using enum PoseGroup;
    static const std::vector<Spec> SPECS = {
        {.Name = "Stand",
         .Group = Standing,
         .Number = 0,
         .Hip = {0.03f, 0.94f, 0},
         .Pelvis = {0, -5, 3},
         .Trunk = {3, 6, -5},
         .Head = {2, -5, 2},
         .Right = {3, 12, 20, 0.25f},
         .Left = {9, 9, 28, 0.35f},
         .RightFoot = {{0.1f, 0.028f, 0.07f}, 0, 10},
         .LeftFoot = {{0.15f, 0.028f, 0.15f}, 0, 18, 0.2f}},
        {.Name = "Stand on one leg",
         .Group = Standing,
         .Number = 1,
         .Hip = {-0.035f, 0.94f, 0},
         .Pelvis = {0, 5, -4},
         .Trunk = {2, -8, 6},
         .Head = {2, 12, -2},
         .Right = {8, 9, 24, 0.3f},
         .Left = {2, 14, 14, 0.1f},
         .RightFoot = {{0.15f, 0.028f, 0.16f}, 0, 18, 0.25f},
         .LeftFoot = {{0.1f, 0.028f, 0.07f}}},
        {.Name = "Stand, ready",
         .Group = Standing,
         .Number = 2,
         .Hip = {0, 0.9f, -0.03f},
         .Pelvis = {8, -3, 0},
         .Trunk = {10, 2, 0},
         .Head = {-12, -6},
         .Right = {16, 16, 48, 0.35f},
         .Left = {10, 17, 42, 0.35f},
         .RightFoot = {{0.17f, 0.028f, 0.05f}, 0, 10, 0.2f},
         .LeftFoot = {{0.16f, 0.028f, 0.14f}, 0, 10, 0.2f}},
        {.Name = "Stand, arms akimbo",
         .Group = Standing,
         .Number = 3,
         .Hip = {0.02f, 0.94f, 0},
         .Trunk = {1, 3, 2},
         .Head = {3, -10},
         .Right = Reach({0.235f, 1.03f, 0.0f}, 1.5f, 60, 40),
         .Left = Reach({0.215f, 1.03f, 0.0f}, 1.5f, 60, 40),
         .RightFoot = {{0.14f, 0.028f, 0.07f}, 0, 12, 0.15f},
         .LeftFoot = {{0.16f, 0.028f, 0.13f}, 0, 16, 0.2f}},

        {.Name = "Run",
         .Group = Field,
         .Number = 1,
         .Hip = {0, 0.965f, 0},
         .Pelvis = {9, -9, 2},
         .Trunk = {8, 16, -3},
         .Head = {-12, -6},
         .Right = {38, 14, 96, 0.25f},
         .Left = {-52, 18, 84, 0.05f},
         .RightFoot = {{0.07f, 0.03f, -0.38f}, 66, 4, 0},
         .LeftFoot = {{0.08f, 0.37f, 0.34f}, 14, 2, 0.02f}},
        {.Name = "Pass",
         .Group = Field,
         .Number = 2,
         .Hip = {-0.07f, 0.91f, -0.1f},
         .Pelvis = {0, 8, -7},
         .Trunk = {10, -14, 6},
         .Head = {18, 0},
         .Right = {-30, 34, 30, 0.1f},
         .Left = {26, 50, 34, 0.3f},
         .RightFoot = {{0.1f, 0.1f, 0.3f}, 4, 62, 0.55f},
         .LeftFoot = {{0.17f, 0.028f, 0.02f}, 0, 4, 0}},
        {.Name = "Shoot",
         .Group = Field,
         .Number = 3,
         .Hip = {-0.06f, 0.9f, -0.32f},
         .Pelvis = {4, 28, -8},
         .Trunk = {-2, -34, 6},
         .Head = {20, 4},
         .Right = {-42, 36, 30, 0},
         .Left = {42, 64, 26, 0.2f},
         .RightFoot = {{0.2f, 0.46f, -0.98f}, 84, 20, 0.2f},
         .LeftFoot = {{0.2f, 0.028f, -0.02f}, 0, 4, 0}},
        {.Name = "Control",
         .Group = Field,
         .Number = 4,
         .Hip = {-0.05f, 0.935f, -0.04f},
         .Pelvis = {-4, -4, 3},
         .Trunk = {8, 6, -5},
         .Head = {22, 4},
         .Right = {-12, 40, 46, 0.1f},
         .Left = {12, 46, 50, 0.2f},
         .RightFoot = {{0.16f, 0.4f, 0.4f}, 4, 34, 0.42f},
         .LeftFoot = {{0.1f, 0.028f, 0.08f}, 0, 8, 0.05f}},
        {.Name = "Header",
         .Group = Field,
         .Number = 5,
         .Hip = {0, 1.34f, 0},
         .Pelvis = {-6, 0, 0},
         .Trunk = {14, 0, 0},
         .Head = {-4, 0},
         .Right = {24, 52, 76, 0.2f},
         .Left = {18, 56, 70, 0.2f},
         .RightFoot = {{0.1f, 0.62f, -0.3f}, 70, 6, 0.12f},
         .LeftFoot = {{0.12f, 0.5f, -0.14f}, 56, 6, 0.12f},
         .InAir = true},
        {.Name = "Throw-in",
         .Group = Field,
         .Number = 6,
         .Hip = {0, 0.925f, 0.02f},
         .Pelvis = {-8, 0, 0},
         .Trunk = {-12, 0, 0},
         .Head = {10, 0},
         .Right = Reach({0.125f, 1.82f, -0.2f}, 1.6f, 20),
         .Left = Reach({0.125f, 1.82f, -0.2f}, 1.6f, 20),
         .RightFoot = {{0.1f, 0.028f, -0.2f}, 40, 6, 0.05f},
         .LeftFoot = {{0.1f, 0.028f, 0.26f}, 0, 4, 0.05f}},
        {.Name = "Slide",
         .Group = Field,
         .Number = 7,
         .Hip = {0, 0.2f, -0.3f},
         .Pelvis = {-34, 16, 22},
         .Trunk = {8, 4, -22},
         .Head = {20, 0},
         .Right = {34, 44, 44, 0.1f},
         .Left = {-40, 44, 18, 0},
         .RightFoot = {{0.12f, 0.17f, 0.56f}, -24, 8, 0.1f},
         .LeftFoot = {{-0.02f, 0.05f, 0.06f}, 48, 60, 1.3f}},
        {.Name = "Defend",
         .Group = Field,
         .Number = 8,
         .Hip = {0, 0.8f, -0.08f},
         .Pelvis = {18, -14, 0},
         .Trunk = {16, 8, 0},
         .Head = {-24, 6},
         .Right = {22, 40, 52, 0.1f},
         .Left = {10, 44, 46, 0.1f},
         .RightFoot = {{0.25f, 0.028f, -0.08f}, 8, 20, 0.35f},
         .LeftFoot = {{0.22f, 0.028f, 0.24f}, 0, 4, 0.25f}},
        {.Name = "Point",
         .Group = Field,
         .Number = 9,
         .Hip = {0.01f, 0.945f, 0},
         .Trunk = {0, 10, 0},
         .Head = {0, 22},
         .Right = {76, 34, 6, 0, 50},
         .Left = {4, 12, 20, 0.2f},
         .RightFoot = {{0.12f, 0.028f, 0.14f}, 0, 16, 0.1f},
         .LeftFoot = {{0.13f, 0.028f, 0.02f}, 0, 10, 0.1f}},
        {.Name = "Call",
         .Group = Field,
         .Number = 10,
         .Hip = {0, 0.94f, 0},
         .Trunk = {-2, -4, 4},
         .Head = {-4, 4},
         .Right = {160, 14, 14, 0.1f},
         .Left = {10, 16, 40, 0.3f},
         .RightFoot = {{0.12f, 0.028f, 0.02f}, 4, 10, 0.1f},
         .LeftFoot = {{0.12f, 0.028f, 0.2f}, 0, 6, 0.1f}},
        {.Name = "Wall",
         .Group = Field,
         .Number = 11,
         .Hip = {0, 0.94f, 0},
         .Pelvis = {2, 0, 0},
         .Trunk = {6, 0, 0},
         .Head = {4, 0},
         .Right = Reach({0.09f, 0.97f, 0.185f}, 1.0f, 50),
         .Left = Reach({0.07f, 0.945f, 0.215f}, 1.0f, 50),
         .RightFoot = {{0.09f, 0.028f, 0.09f}, 0, 6, 0},
         .LeftFoot = {{0.09f, 0.028f, 0.09f}, 0, 6, 0}},
        {.Name = "Celebrate",
         .Group = Field,
         .Number = 12,
         .Hip = {0, 0.945f, 0},
         .Pelvis = {-4, 0, 0},
         .Trunk = {-8, 0, 0},
         .Head = {-8, 0},
         .Right = {168, 34, 12, 0},
         .Left = {168, 34, 12, 0},
         .RightFoot = {{0.17f, 0.028f, 0.1f}, 0, 12, 0.1f},
         .LeftFoot = {{0.17f, 0.028f, 0.06f}, 0, 12, 0.1f}},

        {.Name = "Keeper ready",
         .Group = Keeper,
         .Number = 13,
         .Hip = {0, 0.79f, -0.1f},
         .Pelvis = {22, 0, 0},
         .Trunk = {12, 0, 0},
         .Head = {-24, 0},
         .Right = {26, 36, 62, 0.05f, 70, 20},
         .Left = {26, 36, 62, 0.05f, 70, 20},
         .RightFoot = {{0.25f, 0.028f, 0.1f}, 4, 14, 0.3f},
         .LeftFoot = {{0.25f, 0.028f, 0.1f}, 4, 14, 0.3f}},
        {.Name = "Keeper catches high",
         .Group = Keeper,
         .Number = 14,
         .Hip = {0, 1.32f, 0},
         .Pelvis = {-2, 0, 0},
         .Trunk = {-6, 0, 0},
         .Head = {-22, 0},
         .Right = Reach({0.1f, 2.36f, 0.22f}, 1.2f, 80, 20),
         .Left = Reach({0.1f, 2.36f, 0.22f}, 1.2f, 80, 20),
         .RightFoot = {{0.1f, 0.72f, 0.26f}, 40, 4, 0.1f},
         .LeftFoot = {{0.1f, 0.4f, -0.1f}, 66, 6, 0.05f},
         .InAir = true},
        {.Name = "Keeper dives",
         .Group = Keeper,
         .Number = 15,
         .Hip = {0, 0.9f, 0.1f},
         .Pelvis = {10, 20, -72},
         .Trunk = {2, 8, -10},
         .Head = {-10, 8},
         .Right = {160, 26, 12, 0, 60},
         .Left = {152, -14, 18, 0, 60},
         .RightFoot = {{-0.76f, 0.62f, 0.08f}, 50, 0, 0.1f},
         .LeftFoot = {{0.7f, 0.92f, -0.24f}, 58, 0, 0.4f},
         .InAir = true},
        {.Name = "Keeper saves low",
         .Group = Keeper,
         .Number = 16,
         .Hip = {0, 0.22f, 0.1f},
         .Pelvis = {4, 14, -92},
         .Trunk = {0, 6, 6},
         .Head = {-6, 6},
         .Right = {158, 0, 20, 0, 40},
         .Left = {146, -18, 34, 0, 40},
         .RightFoot = {{-0.78f, 0.12f, 0.16f}, 50, 0, 0.1f},
         .LeftFoot = {{0.66f, 0.3f, 0.3f}, 48, 0, 0.5f}},
        {.Name = "Keeper holds the ball",
         .Group = Keeper,
         .Number = 17,
         .Hip = {0, 0.94f, 0},
         .Trunk = {4, 0, 0},
         .Head = {4, 0},
         .Right = Reach({0.13f, 1.14f, 0.29f}, 0.35f, 0),
         .Left = Reach({0.13f, 1.12f, 0.31f}, 0.35f, 0),
         .RightFoot = {{0.13f, 0.028f, 0.14f}, 0, 10, 0.1f},
         .LeftFoot = {{0.13f, 0.028f, 0.04f}, 0, 12, 0.1f}},
        {.Name = "Keeper throws",
         .Group = Keeper,
         .Number = 18,
         .Hip = {0, 0.91f, -0.02f},
         .Pelvis = {0, 34, 0},
         .Trunk = {-8, 26, 8},
         .Head = {0, -52},
         .Right = {-56, 86, 24, 0, 60},
         .Left = {66, 40, 14, 0, 30},
         .RightFoot = {{0.12f, 0.028f, -0.28f}, 14, 44, 0.3f},
         .LeftFoot = {{0.1f, 0.028f, 0.34f}, 0, 0, 0.1f}},

        {.Name = "Dribble",
         .Group = Basketball,
         .Number = 19,
         .Hip = {0, 0.83f, -0.06f},
         .Pelvis = {16, -6, 0},
         .Trunk = {14, 4, 0},
         .Head = {-24, 0},
         .Right = {24, 24, 54, 0, 84, 0},
         .Left = {30, 30, 70, 0.5f, 30},
         .RightFoot = {{0.18f, 0.028f, -0.12f}, 18, 12, 0.15f},
         .LeftFoot = {{0.16f, 0.028f, 0.26f}, 0, 6, 0.15f}},
        {.Name = "Jump shot",
         .Group = Basketball,
         .Number = 20,
         .Hip = {0, 1.24f, 0},
         .Trunk = {-3, -4, 0},
         .Head = {-10, 0},
         .Right = Reach({0.15f, 2.19f, 0.2f}, 0.3f, 90, 50, 1.2f),
         .Left = Reach({0.03f, 2.1f, 0.28f}, 0.9f, 20, 0, 0.8f),
         .RightFoot = {{0.09f, 0.34f, 0.0f}, 56, 4, 0.05f},
         .LeftFoot = {{0.1f, 0.36f, -0.06f}, 60, 4, 0.05f},
         .InAir = true},
        {.Name = "Guard",
         .Group = Basketball,
         .Number = 21,
         .Hip = {0, 0.72f, -0.12f},
         .Pelvis = {24, 0, 0},
         .Trunk = {8, 0, 0},
         .Head = {-24, 0},
         .Right = {30, 68, 26, 0.1f, 70, 20},
         .Left = {30, 68, 26, 0.1f, 70, 20},
         .RightFoot = {{0.36f, 0.028f, 0.08f}, 4, 22, 0.45f},
         .LeftFoot = {{0.36f, 0.028f, 0.08f}, 4, 22, 0.45f}},
        {.Name = "Chest pass",
         .Group = Basketball,
         .Number = 22,
         .Hip = {0, 0.89f, 0.04f},
         .Pelvis = {8, 0, 0},
         .Trunk = {10, 0, 0},
         .Head = {-12, 0},
         .Right = Reach({0.1f, 1.3f, 0.72f}, 0.6f, 70, 30),
         .Left = Reach({0.1f, 1.3f, 0.72f}, 0.6f, 70, 30),
         .RightFoot = {{0.11f, 0.028f, -0.2f}, 36, 6, 0.05f},
         .LeftFoot = {{0.11f, 0.028f, 0.3f}, 0, 4, 0.05f}},
    };
    return SPECS;
}

/// Its columns.
struct Matrix
{
    Vector3 X{1, 0, 0};
    Vector3 Y{0, 1, 0};
    Vector3 Z{0, 0, 1};

    Vector3 operator*(Vector3 v) const { return X * v.x + Y * v.y + Z * v.z; }
    // The right one acts first: (a * b) * v is a * (b * v).
    Matrix operator*(const Matrix& b) const { return {*this * b.X, *this * b.Y, *this * b.Z}; }
    // Swaps rows and columns, which undoes a rotation but would not undo a matrix that scales.
    Matrix Turned() const { return {{X.x, Y.x, Z.x}, {X.y, Y.y, Z.y}, {X.z, Y.z, Z.z}}; } ///< backwards
};

constexpr float DEGREE = 3.14159265f / 180.0f;

// Rolls first, then pitches, then yaws, about fixed axes. A pitch of 90 takes the z axis to (0,
// -1, 0), so what pointed forward points down.
Matrix Turned(Turn turn)
{
    const float p = turn.Pitch * DEGREE;
    const float y = turn.Yaw * DEGREE;
    const float r = turn.Roll * DEGREE;
    const Matrix pitch{{1, 0, 0}, {0, std::cos(p), std::sin(p)}, {0, -std::sin(p), std::cos(p)}};
    const Matrix yaw{{std::cos(y), 0, -std::sin(y)}, {0, 1, 0}, {std::sin(y), 0, std::cos(y)}};
    const Matrix roll{{std::cos(r), std::sin(r), 0}, {-std::sin(r), std::cos(r), 0}, {0, 0, 1}};
    return yaw * pitch * roll;
}

/// Along a limb, and where it folds to.
Matrix Frame(Vector3 along, Vector3 fold)
{
    along = along.Normalized();
    // Takes away what lies along the limb, so fold must not be parallel to it. Along (0, -1, 0)
    // with fold (0, -1, 1) gives (0, 0, 1).
    fold = (fold - along * Vector3::Dot(fold, along)).Normalized();
    return {along, fold, Vector3::Cross(along, fold)};
}

// Rotation about an axis that has to have length 1; the columns are the three unit axes after
// turning.
Matrix About(Vector3 axis, float degrees)
{
    const float c = std::cos(degrees * DEGREE);
    const float s = std::sin(degrees * DEGREE);
    const auto turn = [&](Vector3 v) {
        return v * c + Vector3::Cross(axis, v) * s + axis * (Vector3::Dot(axis, v) * (1.0f - c));
    };
    return {turn({1, 0, 0}), turn({0, 1, 0}), turn({0, 0, 1})};
}

/// A body taking a pose. Metres.
class Poser
{
public:
    // Members are initialised in the order of their declaration, so m_Legs has to stay declared
    // before m_Lower. Legs of 0.95 give (1 - 0.95) * 0.93 = 0.0465.
    explicit Poser(const Figure& figure)
        : m_Size(figure.Built().Height), m_Legs(figure.Built().Legs), m_Lower((1.0f - m_Legs) * 0.93f)
    {
        // The rest joints come in millimetres; from here on it is metres.
        for (std::size_t i = 0; i < m_Rest.size(); ++i)
            m_Rest[i] = figure.Reshaped(Figure::Joints()[i]) * 0.001f;
    }

    // Works out one pose; places and turns left by an earlier call are overwritten before they are
    // read.
    ModelFormat::Pose Take(const Spec& spec)
    {
        // A trial at full height, to learn where the hip joints are.
        Trunk(spec, 0.0f);
        // Both feet have to be within reach: else he bends his knees a little more.
        float down = 0.0f;
        for (int side : {0, 1}) {
            const Foot& foot = side ? spec.LeftFoot : spec.RightFoot;
            const Vector3 ankle = Ankle(foot, side);
            const Vector3 hip = Place(RightThigh, side);
            // Slightly below the 0.999 at which Bent stops, so a leg brought within this reach
            // still gets to its target.
            const float reach = (Length(RightThigh, RightShin) + Length(RightShin, RightFoot)) * 0.995f;
            const Vector3 d = hip - ankle;
            // Squared distance over the ground. If this alone exceeds the reach, no lowering could
            // bring the foot within it.
            const float level = d.x * d.x + d.z * d.z;
            // The hip may be at most sqrt(reach * reach - level) above the ankle. With a reach of
            // 0.8, 0.3 away over the ground and 0.85 up, that allows 0.742, so he sinks by 0.108.
            // The larger need of the two legs wins.
            if (d.LengthSquared() > reach * reach && level < reach * reach && !spec.InAir)
                down = std::max(down, d.y - std::sqrt(reach * reach - level));
        }
        // Lays the trunk out again at its final height; arms and legs read their roots from it, so
        // they have to come after.
        Trunk(spec, down);
        for (int side : {0, 1}) {
            PoseArm(side ? spec.Left : spec.Right, side);
            PoseLeg(side ? spec.LeftFoot : spec.RightFoot, side);
        }
        ModelFormat::Pose pose{};
        // The pose was zeroed, so sparing the last byte keeps the name terminated however long it
        // is.
        std::strncpy(pose.Name, spec.Name, sizeof pose.Name - 1);
        pose.Group = static_cast<std::uint32_t>(spec.Group);
        pose.Number = spec.Number;
        for (std::size_t i = 0; i < m_Rest.size(); ++i) {
            const Matrix& turn = m_Turns[i];
            // The matrix takes vertices in their rest position: turn * (v - rest) + place,
            // multiplied out. A bone without a turn and in its rest place gets a shift of 0.
            const Vector3 moved = m_Places[i] - turn * m_Rest[i];
            // Stored by rows while Matrix keeps columns, hence the crosswise reading.
            const float rows[3][4] = {{turn.X.x, turn.Y.x, turn.Z.x, moved.x},
                                      {turn.X.y, turn.Y.y, turn.Z.y, moved.y},
                                      {turn.X.z, turn.Y.z, turn.Z.z, moved.z}};
            std::memcpy(pose.Rows[i * 3], rows, sizeof rows);
        }
        return pose;
    }

private:
    // The left bone of a pair directly follows the right one in BodyBone. Callers name the right
    // bone and pass side 1 for the left; bones in the middle take 0.
    static std::size_t Index(BodyBone bone, int side = 0) { return static_cast<std::size_t>(bone) + (side ? 1 : 0); }
    Vector3 Rest(BodyBone bone, int side = 0) const { return m_Rest[Index(bone, side)]; }
    Vector3& Place(BodyBone bone, int side = 0) { return m_Places[Index(bone, side)]; }
    Matrix& Turning(BodyBone bone, int side = 0) { return m_Turns[Index(bone, side)]; }
    // Measured between the right side's rest joints but used for both sides, so it relies on a
    // symmetrical rest figure.
    float Length(BodyBone from, BodyBone to) const { return Vector3::Distance(Rest(from), Rest(to)); }
    static Vector3 Sided(Vector3 v, int side) { return {side ? -v.x : v.x, v.y, v.z}; }

    /// Puts a bone at the end of its parent.
    void Hang(BodyBone bone, BodyBone parent, const Matrix& turn, int side = 0, int parentSide = 0)
    {
        // The turn is in the world, not relative to the parent. The place depends on the parent's
        // turn and not on the bone's own, so a bone can be turned again later, but what hangs from
        // it then has to be hung anew.
        Turning(bone, side) = turn;
        Place(bone, side) =
            Place(parent, parentSide) + Turning(parent, parentSide) * (Rest(bone, side) - Rest(parent, parentSide));
    }

    // Goes from the pelvis outwards, parents first. Collars and thighs only take over their
    // parent's turn here; PoseArm and PoseLeg replace it.
    void Trunk(const Spec& spec, float down)
    {
        // Halves the angles, not the rotation: about a single axis the two halves add up exactly,
        // about several only nearly.
        const Turn half{spec.Trunk.Pitch / 2, spec.Trunk.Yaw / 2, spec.Trunk.Roll / 2};
        const Turn nod{spec.Head.Pitch / 2, spec.Head.Yaw / 2, spec.Head.Roll / 2};
        Turning(Pelvis) = Turned(spec.Pelvis);
        // The lowering for his build comes before scaling, while down is already in final metres
        // and is taken off after it.
        Place(Pelvis) = (spec.Hip - Vector3{0, m_Lower, 0}) * m_Size - Vector3{0, down, 0};
        Hang(Spine, Pelvis, Turning(Pelvis) * Turned(half));
        Hang(Chest, Spine, Turning(Spine) * Turned(half));
        Hang(Neck, Chest, Turning(Chest) * Turned(nod));
        Hang(Head, Neck, Turning(Neck) * Turned(nod));
        for (int side : {0, 1}) {
            Hang(RightThigh, Pelvis, Turning(Pelvis), side);
            Hang(RightCollar, Chest, Turning(Chest), side);
        }
    }

    // Finds the directions of both arm bones, lifts the shoulder to match, then turns the bones
    // from rest into them. Needs the chest and collar from Trunk.
    void PoseArm(const Arm& arm, int side)
    {
        const float out = side ? -1.0f : 1.0f;
        const float upper = Length(RightUpperArm, RightForearm);
        const float lower = Length(RightForearm, RightHand);
        const Matrix& chest = Turning(Chest);
        // In the world like the hip, with the same lowering and scale, so the target stays put
        // however the chest leans.
        const Vector3 wrist = Sided(arm.Wrist - Vector3{0, m_Lower, 0}, side) * m_Size;

        Vector3 along; // of the upper arm
        Vector3 forearm;
        // Run twice, because moving the shoulder changes the way to a fixed wrist.
        const auto solve = [&] {
            if (arm.Reaches) {
                // Only chooses the side to which the elbow goes; it doesn't move the wrist.
                const Vector3 pole = chest * Vector3{out * arm.Out, -1.0f, arm.In};
                std::tie(along, forearm) = Bent(Place(RightUpperArm, side), wrist, upper, lower, pole);
                return;
            }
            const float f = arm.Forward * DEGREE;
            const float o = arm.Out * DEGREE;
            const float e = arm.Elbow * DEGREE;
            // With Out at 0, a Forward of 0 gives (0, -1, 0), 90 gives (0, 0, 1) and 180 gives (0,
            // 1, 0).
            const Vector3 d{out * std::sin(o), -std::cos(o) * std::cos(f), std::cos(o) * std::sin(f)};
            // A hanging arm folds forwards, one held forwards folds upwards; In leans that towards
            // the body's middle.
            const Vector3 fold = Frame(d, Vector3{-out * arm.In, std::sin(f), std::cos(f)}).Y;
            along = chest * d;
            // An elbow of 90 points the forearm along the fold, 0 carries on the upper arm.
            forearm = chest * (d * std::cos(e) + fold * std::sin(e));
        };
        Hang(RightUpperArm, RightCollar, chest, side, side);
        solve();
        // The shoulder rises with the arm.
        const float up = std::max(0.0f, Vector3::Dot(along, chest.Y)) * 28.0f;
        // Up to 28 degrees for an arm straight up, none for one at or below level. In "Call", 160
        // forward and 14 out give 0.912 * 28, about 25.5 degrees.
        Turning(RightCollar, side) = chest * Turned({0, 0, out * up});
        // The collar's new turn has moved the shoulder joint, so the arm is hung and solved again.
        Hang(RightUpperArm, RightCollar, chest, side, side);
        solve();

        // A straight arm folds where it would at rest.
        const Vector3 elbowFold =
            Vector3::Cross(along, forearm).Length() > 0.05f
                ? forearm
                : chest * Vector3{0, std::sin(arm.Forward * DEGREE), std::cos(arm.Forward * DEGREE)};
        // Both directions have length 1, so the 0.05 above is the sine of a bend of about 3
        // degrees; below it the forearm gives no dependable fold.
        const Vector3 fold = Frame(along, elbowFold).Y;
        // The fold turned by the elbow's bend, so that both bones share one hinge axis and the
        // joint doesn't twist. At 90 degrees it is the reverse of along.
        const Vector3 lowerFold = fold * Vector3::Dot(along, forearm) - along * Vector3::Dot(fold, forearm);
        const Vector3 restAlong = Rest(RightForearm, side) - Rest(RightUpperArm, side);
        const Vector3 restForearm = Rest(RightHand, side) - Rest(RightForearm, side);
        const Matrix restUpper = Frame(restAlong, {0, 0, 1});
        const Matrix restLower = Frame(restForearm, {0, 0, 1});
        // Undoing the rest frame and then applying the posed one takes rest directions to posed
        // ones; the forearm and the leg bones work the same way.
        Turning(RightUpperArm, side) = Frame(along, fold) * restUpper.Turned();
        Hang(RightForearm, RightUpperArm, Frame(forearm, lowerFold) * restLower.Turned(), side, side);
        // A copy, because the next step overwrites the forearm's turn while the hand still starts
        // from the untwisted one.
        const Matrix straight = Turning(RightForearm, side);
        // The palm turns about the forearm, half of it already there.
        Turning(RightForearm, side) = About(forearm, out * arm.Twist * 0.5f) * straight;
        Hang(RightHand, RightForearm, About(forearm, out * arm.Twist) * straight, side, side);
        // Read after the twist, so that the bend goes about the hand's axis as it now lies.
        const Vector3 thumb = Turning(RightHand, side) * restLower.Y;
        Turning(RightHand, side) = About(thumb, out * arm.Bend) * Turning(RightHand, side);
    }

    // Set in the world and independent of the shin; a left foot yaws the other way.
    Matrix FootTurn(const Foot& foot, int side) const { return Turned({foot.Pitch, side ? -foot.Yaw : foot.Yaw, 0}); }

    // Works back from the ball to the ankle joint, the target that Bent needs. The ball is scaled
    // but, unlike hip and wrist, not lowered by m_Lower, since the ground stays where it is.
    Vector3 Ankle(const Foot& foot, int side) const
    {
        Vector3 ball = Sided(foot.Ball, side) * m_Size;
        // Toes up lifts the ball above its given height: at -24 degrees, as in "Slide", by 0.155 *
        // 0.407 = 0.063 before scaling.
        if (foot.Pitch < 0.0f)
            ball.y += 0.155f * std::sin(-foot.Pitch * DEGREE) * m_Size;
        return ball - FootTurn(foot, side) * (Rest(RightToes, side) - Rest(RightFoot, side));
    }

    void PoseLeg(const Foot& foot, int side)
    {
        const float out = side ? -1.0f : 1.0f;
        // In the pelvis's frame, so the knees turn with the hips and not with the feet.
        const Vector3 pole = Turning(Pelvis) * Vector3{out * foot.Knee, 0, 1};
        const auto [along, shin] = Bent(Place(RightThigh, side), Ankle(foot, side), Length(RightThigh, RightShin),
                                        Length(RightShin, RightFoot), pole);
        const Vector3 fold = Frame(along, pole).Y;
        const Vector3 lowerFold = Frame(shin, pole).Y;
        const Matrix restThigh = Frame(Rest(RightShin, side) - Rest(RightThigh, side), {0, 0, 1});
        const Matrix restShin = Frame(Rest(RightFoot, side) - Rest(RightShin, side), {0, 0, 1});
        Turning(RightThigh, side) = Frame(along, fold) * restThigh.Turned();
        Hang(RightShin, RightThigh, Frame(shin, lowerFold) * restShin.Turned(), side, side);
        // Hung at the end of the shin, which falls short of the wanted ankle if the leg can't
        // reach it.
        Hang(RightFoot, RightShin, FootTurn(foot, side), side, side);
        // Standing on the ball of the foot bends the toes.
        Foot toes = foot;
        // Only near the ground; higher up the toes keep the foot's pitch. The back foot of
        // "Throw-in" has 40, which leaves the toes at 6.
        if (foot.Pitch > 0.0f && foot.Ball.y < 0.05f)
            toes.Pitch *= 0.15f;
        Hang(RightToes, RightFoot, FootTurn(toes, side), side, side);
    }

    /// Directions of both parts of a limb from its root to a target, its joint towards the pole.
    static std::pair<Vector3, Vector3> Bent(Vector3 from, Vector3 to, float upper, float lower, Vector3 pole)
    {
        const Vector3 way = to - from;
        // Keeps the three lengths a real triangle. A target too far away leaves the limb nearly
        // straight and pointing at it, one too near leaves it folded; its end is then not at the
        // target.
        const float far = std::clamp(way.Length(), std::abs(upper - lower) * 1.05f + 0.02f, (upper + lower) * 0.999f);
        const Vector3 d = way.Normalized();
        // The cosine rule tells how far along the way the joint lies. Parts of 0.3 and 0.25 and a
        // way of 0.45 give 0.256, and then 0.157 aside.
        const float along = (upper * upper - lower * lower + far * far) / (2.0f * far);
        const float aside = std::sqrt(std::max(0.0f, upper * upper - along * along));
        // Only the pole's part across the way counts, so it must not point along it.
        const Vector3 joint = d * along + Frame(d, pole).Y * aside;
        return {joint.Normalized(), (d * far - joint).Normalized()};
    }

    // Used as a factor on the table's metres.
    const float m_Size;
    const float m_Legs;
    const float m_Lower; ///< how much so his trunk is, before he is made smaller
    // Joints of the unposed figure, unchanged after construction.
    std::array<Vector3, Figure::BONES> m_Rest;
    std::array<Vector3, Figure::BONES> m_Places;
    // From rest to posed, in the world; the identity leaves a bone as it rests.
    std::array<Matrix, Figure::BONES> m_Turns;
};

} // namespace

std::vector<BodyPose> PosesFor(const Figure& figure)
{
    // One poser serves the whole table, as nothing but the build and its rest joints carries over
    // from pose to pose.
    Poser poser(figure);
    std::vector<BodyPose> poses;
    for (const Spec& spec : Specs())
        poses.push_back({poser.Take(spec), spec.InAir});
    return poses;
}
