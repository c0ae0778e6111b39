#include "animation3d/body/Running.h"

#include "animation3d/body/Curves.h"
#include "engine/Numbers.h"

using Curves::Line;
using Curves::Mix;
using Curves::Soft;

namespace {

constexpr float PI = std::numbers::pi_v<float>;
using Numbers::RADIANS;

constexpr Line<8> STEPS{{0, 1.4f, 2.2f, 3, 5, 7, 9, 13}, {1.5f, 1.95f, 2.35f, 2.65f, 2.95f, 3.45f, 4.0f, 4.7f}};
constexpr Line<8> SHARE{{0, 1.4f, 2.1f, 3, 5, 7, 9, 13}, {0.66f, 0.62f, 0.50f, 0.37f, 0.275f, 0.23f, 0.205f, 0.165f}};

/// How the foot gets from back to front, how high it is meanwhile, and how it is turned.
constexpr Line<6> FORWARD{{0, 0.25f, 0.5f, 0.75f, 0.9f, 1}, {0, 0.20f, 0.48f, 0.86f, 1.015f, 1}};
constexpr Line<7> HEIGHT{{0, 0.12f, 0.34f, 0.55f, 0.76f, 0.92f, 1}, {0, 0.38f, 1, 0.70f, 0.28f, 0.07f, 0}};
constexpr Line<5> GROUND_PITCH[] = {{{0, 0.18f, 0.5f, 0.75f, 1}, {-16, 0, 2, 16, 60}},
                                    {{0, 0.18f, 0.5f, 0.75f, 1}, {-4, 0, 2, 22, 70}},
                                    {{0, 0.18f, 0.5f, 0.75f, 1}, {6, 4, 2, 22, 70}},
                                    {{0, 0.18f, 0.5f, 0.75f, 1}, {26, 12, 2, 0, 4}}, // backwards
                                    {{0, 0.18f, 0.5f, 0.75f, 1}, {8, 3, 1, 8, 26}}}; // sideways
constexpr Line<6> AIR_PITCH[] = {{{0, 0.18f, 0.38f, 0.62f, 0.85f, 1}, {60, 62, 38, 6, -14, -16}},
                                 {{0, 0.18f, 0.38f, 0.62f, 0.85f, 1}, {70, 90, 72, 26, -6, -4}},
                                 {{0, 0.18f, 0.38f, 0.62f, 0.85f, 1}, {70, 90, 96, 40, -6, 6}},
                                 {{0, 0.18f, 0.38f, 0.62f, 0.85f, 1}, {4, 10, 26, 44, 36, 26}},
                                 {{0, 0.18f, 0.38f, 0.62f, 0.85f, 1}, {26, 28, 20, 12, 8, 8}}};

/// Where he goes, seen from his hips, which turn towards it as far as they can.
struct Heading
{
    float Speed;
    float Run;    ///< 0 walks, 1 runs
    float Sprint; ///< 0 runs, 1 sprints
    Vector2 Way;  ///< of length 1
    float Hips;   ///< degrees that they are turned to his right
    float Ahead;  ///< how much of each there is: together 1
    float Back;
    float Aside;

    explicit Heading(Vector2 velocity)
        : Speed(velocity.Length()), Run(Soft(1.8f, 3.2f, Speed)), Sprint(Soft(4, 9, Speed)),
          Way(Speed > 1e-3f ? velocity / Speed : Vector2{0, 1})
    {
        const float angle = std::atan2(Way.x, Way.y) / RADIANS;
        const float willing = Mix(0.3f, 1.0f, Soft(1.6f, 4.5f, Speed));
        const float forwards = std::clamp(angle, -62.0f, 62.0f) * willing;
        const float backwards = std::clamp(angle - std::copysign(180.0f, angle), -45.0f, 45.0f) * willing;
        Hips = Mix(forwards, backwards, Soft(100, 135, std::abs(angle)));
        const float along = std::cos((angle - Hips) * RADIANS);
        Ahead = Soft(-0.1f, 0.75f, along);
        Back = Soft(0.1f, 0.75f, -along);
        Aside = std::max(0.0f, 1.0f - Ahead - Back);
    }

    float Of(float walk, float run, float sprint) const { return Mix(Mix(walk, run, Run), sprint, Sprint); }
    float Of(float walk, float run) const { return Mix(walk, run, Run); }
    Running::Gait Gait() const
    {
        const float steps = STEPS(Speed) * (1.0f + 0.35f * Back + 0.6f * Aside);
        return {2.0f / steps, SHARE(Speed)};
    }
    template <std::size_t N>
    float Pitch(const Line<N> (&lines)[5], float u) const
    {
        float pitch = 0.0f;
        if (Ahead > 0.0f) {
            const float run = Run < 1.0f ? Mix(lines[0](u), lines[1](u), Run) : lines[1](u);
            pitch += Ahead * (Sprint > 0.0f ? Mix(run, lines[2](u), Sprint) : run);
        }
        if (Back > 0.0f)
            pitch += Back * lines[3](u);
        if (Aside > 0.0f)
            pitch += Aside * lines[4](u);
        return pitch;
    }
};

BodyPose::Foot FootAt(float phase, const Heading& to, Running::Gait gait, int side)
{
    const float out = side ? -1.0f : 1.0f;
    const float way = to.Speed * gait.Share * gait.Cycle;
    const float middle = to.Of(0.5f, 0.45f);
    BodyPose::Foot foot;
    float along;
    if (phase < gait.Share) {
        const float u = phase / gait.Share;
        along = way * (middle - u);
        foot.Pitch = to.Pitch(GROUND_PITCH, u);
    } else {
        const float u = (phase - gait.Share) / (1.0f - gait.Share);
        const float straight = to.Run * to.Ahead;
        const float t = straight > 0.0f ? Mix(u, FORWARD(u), straight) : u;
        const float slope = -0.45f * to.Speed * (1.0f - gait.Share) * gait.Cycle;
        along = Curves::Hermite(way * (middle - 1.0f), way * middle, slope, slope, 1.0f, t) +
                0.06f * straight * Soft(0.55f, 0.85f, u) * Soft(1.0f, 0.85f, u);
        // Close to the ground it goes back as fast as that does: just after he lifts it, and before it lands.
        const float whole = to.Speed * (1.0f - gait.Share) * gait.Cycle;
        along = Mix(along, way * (middle - 1.0f) - whole * u, Soft(0.05f, 0.0f, u));
        along = Mix(along, way * middle + whole * (1.0f - u),
                    Soft(Mix(0.78f, 0.92f, to.Ahead), Mix(0.94f, 0.985f, to.Ahead), u));
        const float high = to.Ahead * to.Of(0.16f, 0.34f, 0.46f) + to.Back * to.Of(0.12f, 0.26f) + to.Aside * 0.11f;
        foot.Ball.y += high * HEIGHT(u);
        foot.Pitch = to.Pitch(AIR_PITCH, u);
        foot.Stands = 0.0f;
    }
    // Side steps need room between the feet, so that they do not cross.
    const float apart = to.Of(0.085f, 0.055f) + to.Back * 0.05f + to.Aside * (0.05f + 0.25f * to.Speed * gait.Cycle);
    const float hips = to.Hips * RADIANS;
    const Vector2 place = Vector2{std::cos(hips), -std::sin(hips)} * (out * apart) + to.Way * along;
    foot.Ball.x = out * place.x;
    foot.Ball.z = place.y;
    foot.Yaw = to.Of(7, 3) + out * to.Hips + 8.0f * to.Aside;
    foot.Knee = to.Of(0.10f, 0.03f) + 0.12f * to.Aside;
    return foot;
}

BodyPose::Arm ArmAt(float phase, const Heading& to)
{
    const float a = -std::cos(2 * PI * (phase + 0.03f)) * (1.0f - 0.65f * to.Aside - 0.35f * to.Back);
    const float b = 14.0f * (1.0f - std::abs(a));
    const float d = 0.4f + 0.6f * std::max(0.0f, a);
    BodyPose::Arm arm;
    arm.Forward = to.Of(18, 34, 50) * a + to.Of(2, -8, -12) + 12.0f * to.Aside;
    arm.Out = to.Of(10, 16, 14) + (a < 0.0f ? -4.0f * a * to.Run : 0.0f) + 16.0f * to.Aside + 8.0f * to.Back;
    arm.Elbow = to.Of(14 + 10 * std::max(0.0f, a), 88 + 8 * a - b, 96 + 12 * a - b);
    arm.Elbow = Mix(arm.Elbow, 62.0f, 0.7f * to.Aside);
    arm.In = to.Of(0.1f, 0.30f * d, 0.34f * d);
    return arm;
}

float Fraction(float x)
{
    return x - std::floor(x);
}

} // namespace

Running::Gait Running::GaitAt(Vector2 velocity)
{
    return Heading(velocity).Gait();
}

BodyPose Running::PoseAt(float phase, Vector2 velocity)
{
    const Heading to(velocity);
    const Gait gait = to.Gait();
    BodyPose pose;
    pose.Feet = {FootAt(Fraction(phase), to, gait, 0), FootAt(Fraction(phase + 0.5f), to, gait, 1)};
    pose.Arms = {ArmAt(phase, to), ArmAt(phase + 0.5f, to)};

    const float carries = phase - gait.Share / 2.0f; // whole when the right foot does
    const float c = std::cos(2 * PI * carries);
    const float low = 0.05f * to.Aside + 0.03f * to.Back;
    pose.Hip = {to.Of(0.022f, 0.012f) * c,
                0.955f - to.Of(0.032f, 0.066f) - low -
                    to.Of(0.018f, 0.034f) * (2 * to.Run - 1) * std::cos(4 * PI * carries),
                -0.02f * to.Run};

    // The chest turns against the hips, and the head stays level.
    const float t = to.Of(6, 9, 12) * std::cos(2 * PI * (phase + 0.02f)) * (1.0f - to.Aside - 0.5f * to.Back);
    const float lean = to.Of(2, 8, 13) * to.Ahead + 9.0f * to.Aside + 7.0f * to.Back;
    pose.Pelvis = {0.6f * lean, -t + to.Hips, to.Of(3, 4.5f) * c};
    pose.Trunk = {0.5f * lean, 1.85f * t - 0.75f * to.Hips, -(to.Of(2, 3) + 2.0f) * c};
    pose.Head = {-0.85f * lean, -0.85f * t - 0.25f * to.Hips, 0};
    return pose;
}
