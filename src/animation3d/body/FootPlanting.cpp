/*
 * Keeps a foot that is on the ground at its place in the world while the body moves over it. Plant
 * brings each foot of the pose into the world, compares it with the one remembered in m_Feet, lets
 * it go when the pose lifts it or it is too far off, and writes the corrected foot back into the
 * pose. The memory runs from call to call, so the seconds must be those since the last one.
 */
#include "animation3d/body/FootPlanting.h"

#include "animation3d/body/Curves.h"
#include "engine/Numbers.h"

namespace {

using Numbers::RADIANS;
constexpr float STEP_TIME = 0.28f;

Vector2 Turned(Vector2 v, float degrees) ///< to the right
{
    // Forward, (0, 1), turned by 90 becomes (1, 0), his right.
    const float c = std::cos(degrees * RADIANS);
    const float s = std::sin(degrees * RADIANS);
    return {v.x * c + v.y * s, v.y * c - v.x * s};
}

float Nearest(float degrees) ///< -180 ... 180
{
    // 350 becomes -10, so that a turn takes the short way round.
    return degrees - 360.0f * std::round(degrees / 360.0f);
}

} // namespace

void FootPlanting::Plant(BodyPose& pose, const Ground& ground, float seconds, bool isMoving)
{
    for (std::size_t side : {0u, 1u}) {
        const float out = side ? -1.0f : 1.0f;
        BodyPose::Foot& wish = pose.Feet[side];
        Foot& foot = m_Feet[side];
        const Vector2 wanted =
            ground.Place + Turned(Vector2{out * wish.Ball.x, wish.Ball.z} * ground.Scale, ground.Yaw);
        const float wantedYaw = ground.Yaw + out * wish.Yaw;
        const bool stands = wish.Stands > 0.5f;
        if (!m_IsKnown)
            foot = {stands, wanted, wantedYaw, {}, 0.0f, -1.0f};

        if (foot.IsDown) {
            const float away = Vector2::Distance(foot.Place, wanted) / ground.Scale;
            const float turned = std::abs(Nearest(wantedYaw - foot.Yaw));
            const Foot& other = m_Feet[1 - side];
            const Vector2 hip = ground.Place + Turned(Vector2{pose.Hip.x, pose.Hip.z} * ground.Scale, ground.Yaw);
            const bool isLeftBehind = isMoving && Vector2::Distance(foot.Place, hip) > 0.56f * ground.Scale;
            // One foot at a time: if side 0 has just begun its step, side 1 sees it in the air and
            // waits, unless it is much too far off.
            const bool mayStep = !isMoving && stands && other.Step < 0.0f && other.IsDown;
            if ((mayStep && (away > 0.07f || turned > 22.0f)) || (stands && (away > 0.35f || isLeftBehind)))
                foot.Step = 0.0f;
            if (!stands || foot.Step >= 0.0f) {
                foot.IsDown = false;
                foot.Aside = foot.Place - wanted;
                foot.Turned = Nearest(foot.Yaw - wantedYaw);
            }
        }
        if (!foot.IsDown) {
            // What is left of the distance shrinks evenly in a step, else quickly.
            float rest = std::exp(-seconds / 0.07f);
            if (foot.Step >= 0.0f) {
                const float before = 1.0f - Curves::Soft(0, 1, foot.Step);
                foot.Step = std::min(1.0f, foot.Step + seconds / STEP_TIME);
                // The share of the present distance that remains. Over a whole step these multiply
                // to 1 - Soft: from 0 to 0.5 the distance halves, from 0.5 to 1 it goes to 0.
                rest = before > 1e-4f ? (1.0f - Curves::Soft(0, 1, foot.Step)) / before : 0.0f;
                if (stands) {
                    const float high = std::sin(foot.Step * 180.0f * RADIANS);
                    wish.Ball.y += 0.05f * high;
                    wish.Pitch += 14.0f * high;
                }
            }
            foot.Aside *= rest;
            foot.Turned *= rest;
            foot.Place = wanted + foot.Aside;
            foot.Yaw = wantedYaw + foot.Turned;
            if (foot.Step >= 1.0f || !stands)
                foot.Step = -1.0f;
            foot.IsDown = stands && foot.Step < 0.0f;
        }
        const Vector2 place = Turned(foot.Place - ground.Place, -ground.Yaw) / ground.Scale;
        // With the hip 0.425 ahead of the foot, Soft gives 0.5 and the heel comes up by 30
        // degrees.
        if (foot.IsDown) // the heel comes up when he leaves it behind
            wish.Pitch = std::max(wish.Pitch, 60.0f * Curves::Soft(0.3f, 0.55f, pose.Hip.z - place.y));
        wish.Ball.x = out * place.x;
        wish.Ball.z = place.y;
        wish.Yaw = out * Nearest(foot.Yaw - ground.Yaw);
    }
    m_IsKnown = true;
}
