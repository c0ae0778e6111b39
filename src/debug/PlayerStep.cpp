/*
 * Compares the steps a player takes with those his speed calls for. OnFrame reads the speed from
 * his body, blends the clips on layer 0 and derives the duration and distance of one cycle. Each
 * footstep call then stores the place of the toes and an estimate based on that distance.
 * OnDrawGizmos marks them all until the signal to clear comes.
 */
#include "debug/PlayerStep.h"

#include "animation3d/body/Running.h"
#include "debug/ColliderDebug.h"

void PlayerStep::OnCreated()
{
    // The player must be on the same object and there before this component, as his calls are
    // subscribed to right away.
    associatedPlayer = Object()->Find<Animated3DPlayer>();
    Keep(signalToClear.Subscribe([this] { Clear(); }));
    Keep(associatedPlayer->Called.Subscribe([this](const AnimationController::Call& call) {
        if (call.Operation == "Footstep")
            Step(call.Count);
    }));
}

// ---- His speed

/// Those that fade in cover the ones before.
std::vector<PlayerStep::AnimationInfo> PlayerStep::BlendedClips(const AnimationController& animator) const
{
    std::vector<AnimationInfo> clips;
    for (const AnimationController::Playing& playing : animator.On(0)) {
        // What is left of the earlier ones shrinks by the weight of the new one: weights 1, 0.25
        // and 0.5 become 0.375, 0.125 and 0.5.
        for (AnimationInfo& clip : clips)
            clip.weight *= 1.0f - playing.Weight;
        AnimationInfo clip{.name = playing.What->Name, .weight = playing.Weight, .timeDuration = playing.What->Length};
        const float size = associatedPlayer->Size() * Animated3DObject::modelScale;
        if (clip.timeDuration == 0.0f) { // he runs
            clip.speed2 = {currentSpeed.y, 0, currentSpeed.x};
            // Running has no length of its own, so the gait at this speed supplies it. The speed
            // is divided by his size for that, as the gait is independent of it.
            clip.timeDuration = Running::GaitAt(Vector2{currentSpeed.y, currentSpeed.x} / size).Cycle;
        } else if (playing.What->Shows >= 0) {
            const Clip& shown = Clips::Shared().All()[size_t(playing.What->Shows)];
            // The way through the whole clip, brought to his size and divided by its length, is a
            // mean speed.
            const Vector2 way = shown.Way(shown.Length) * (size / shown.Length);
            clip.speed2 = {way.x, 0, way.y};
        }
        clip.speed = clip.speed2.Length();
        clips.push_back(clip);
    }
    return clips;
}

float PlayerStep::EstimateDuration(const std::vector<AnimationInfo>& clips)
{
    float duration = 0.0f;
    for (size_t i = 0; i < clips.size(); ++i) {
        const bool goesOn = i > 0 && clips[i].name == clips[i - 1].name;
        // Two clips of one name, 0.6 seconds each and weighted 0.5, give 0.3 + 0.2 = 0.5 seconds.
        duration += clips[i].timeDuration / (goesOn ? 1.5f : 1.0f) * clips[i].weight;
    }
    return duration;
}

void PlayerStep::OnFrame()
{
    const PlayerBody* const body = associatedPlayer->Body();
    ac.clear();
    currentSpeed = {};
    if (body) {
        const float pace = AnimationActionData::PACE * associatedPlayer->Size() * Animated3DObject::modelScale;
        currentSpeed = Vector2{body->Controller.Get("forwardSpeed"), body->Controller.Get("sidewaysSpeed")} * pace;
        // While he stands the list stays empty, which makes duration and distance 0.
        if (currentSpeed.Length() > 0.0f)
            ac = BlendedClips(body->Controller);
    }
    cycleEstimatedAnimationDuration = EstimateDuration(ac);
    estimatedStepCycleDistance = Vector3(currentSpeed.x, 0, currentSpeed.y) * cycleEstimatedAnimationDuration;
}

// ---- His steps

void PlayerStep::Step(int foot)
{
    const Vector3 place = associatedPlayer->FootPlace(foot ? BodyBone::RightToes : BodyBone::LeftToes);
    (foot ? actualRightSteps : actualLeftSteps).push_back(place);
    // The distance is in his own frame, as the last OnFrame left it; his directions turn it into
    // the scene. If it is 0, the estimate falls on the actual step.
    const Vector3 way =
        Object()->Forward() * estimatedStepCycleDistance.x + Object()->Right() * estimatedStepCycleDistance.z;
    (foot ? estimatedRightStepPosition : estimatedLeftStepPosition).push_back(place + way * 0.5f);
}

void PlayerStep::Clear()
{
    for (auto* const steps :
         {&actualLeftSteps, &estimatedLeftStepPosition, &actualRightSteps, &estimatedRightStepPosition})
        steps->clear();
}

void PlayerStep::OnDrawGizmos()
{
    constexpr Color GREEN{0, 1, 0};
    constexpr Color BLUE{0, 0, 1};
    const auto draw = [this](const std::vector<Vector3>& places, Color color) {
        for (const Vector3 place : places)
            DrawSphere(place, gizmoSize, color);
    };
    // The actual steps come after the estimated ones of the same foot and cover them where they
    // meet, as depth is not tested.
    draw(estimatedLeftStepPosition, ColliderDebug::YELLOW);
    draw(actualLeftSteps, GREEN);
    draw(estimatedRightStepPosition, BLUE);
    draw(actualRightSteps, GREEN);
}
