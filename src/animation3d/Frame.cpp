/*
 * Keeps one object's way between two key frames, picks a player's actions at its ends and turns
 * both into a curve of speed over time. Choices come first: the pre-action has to be set before
 * the action, because the action's situation reads it, and setting an action also writes it into
 * the frame before as that one's next action. GenerateCurve then reads the choices at both ends,
 * so it has to run again when a choice, the way's neighbours or the eight-bit mode change. It
 * leaves the speed keys, the moments at which actions start, and any action already under way at
 * the start.
 */
#include "animation3d/Frame.h"

#include "animation3d/Animated3DObject.h"
#include "engine/Numbers.h"
#include "engine/Paths.h"
#include "view3d/Board3DManager.h"

#include <algorithm>

namespace {

using Action = Frame::Action;

// A goalkeeper who lets a ball by may run at most this many times his usual speed to be in time
// for it.
constexpr float MAX_GK_MISS_SPEEDUP_FACTOR = 2.0f;
// In seconds. It stands in for a sudden change of speed, which needs two keys at different times;
// it has to stay above the gap at which CurveThrough merges keys.
constexpr float A_MOMENT = 0.01f;

// No action takes no time, so the sums below can add these without checking for null.
float Delay(const Action* action)
{
    return action ? action->DelayTime() : 0.0f;
}

float Antecipation(const Action* action)
{
    return action ? action->AntecipationTime() : 0.0f;
}

/// The one to choose by itself: with the lowest priority, and for the height at which the ball comes, if there is any.
const Action* AutomaticOne(const std::vector<const Action*>& actions, bool isBallAerial, const auto& isChosen)
{
    // Pairs compare from the left, so a matching height outweighs priority: for a flying ball, an
    // aerial action of priority 5, (false, 5), comes before a ground one of priority 1, (true, 1).
    // On a tie the earlier in the list stays.
    const auto rank = [isBallAerial](const Action& action) {
        return std::pair(action.isAerialAction != isBallAerial, action.priority);
    };
    const Action* best = nullptr;
    for (const Action* action : actions)
        if (isChosen(*action) && (!best || rank(*action) < rank(*best)))
            best = action;
    return best;
}

/// In order of time; of two at one time the later one counts.
AnimationCurve CurveThrough(std::vector<Vector2> keys)
{
    // Keys can arrive out of order: with an arrival at 1.995 of 2 seconds, the stop at 2.005 is
    // added before the end at 2. The sort is stable so that, of two at one time, the one added
    // later still comes later and replaces the other.
    std::ranges::stable_sort(keys, {}, &Vector2::x);
    std::vector<Vector2> apart;
    for (const Vector2 key : keys) {
        if (!apart.empty() && key.x - apart.back().x < 1e-5f)
            apart.pop_back();
        apart.push_back(key);
    }
    return AnimationCurve::GenerateFromPoints(apart);
}

} // namespace

// ---- The way

void Frame::SetPath(std::vector<Vector3> newPath)
{
    path = std::move(newPath);
    // The length is stored, and the situations below take a length above zero for movement, so a
    // path changed without SetPath would leave it out of date.
    pathLength = Paths::CurveLength(path);
}

void Frame::SetLastPoint(Vector3 point)
{
    // A single point is kept as the beginning, so an object that stood still gets a way to the new
    // point.
    if (path.size() > 1)
        path.back() = point;
    else
        path.push_back(point);
    SetPath(std::move(path));
}

void Frame::SetFirstPoint(Vector3 point, bool replace)
{
    if (path.size() > 1 || (replace && !path.empty()))
        path.front() = point;
    else
        path.insert(path.begin(), point);
    SetPath(std::move(path));
}

Vector3 Frame::GetStartingForwardDirection() const
{
    return path.size() > 1 ? (path[1] - path[0]).Normalized() : Vector3{};
}

// ---- Actions

Frame::Choice::Choice(const Action* chosen, const AnimationActionData* catalogue)
    : m_Chosen(chosen),
      m_InEightBits(chosen && catalogue ? catalogue->GetActionForId(chosen->eightBitFallback) : nullptr)
{
}

Frame::Choice::operator const Action*() const
{
    // Decided at each reading, so a change of mode needs no new choice. Triggers and
    // partialAction, however, hold the plain pointer that was read when the curve was made.
    return m_InEightBits && Board3DManager::inEightBitMode ? m_InEightBits : m_Chosen;
}

const Action* Frame::Find(const std::vector<const Action*>& actions, ACTION_TYPE id)
{
    const auto action = std::ranges::find(actions, id, &Action::type);
    return action == actions.end() ? nullptr : *action;
}

float Frame::GetFrameDelayTime() const
{
    // The pre-action counts only if it begins before the key frame, as HasPreAction demands.
    return Delay(currentAction) + (HasPreAction() ? Delay(preAction) : 0.0f);
}

float Frame::GetFrameFinalAntecipationTime() const
{
    return Antecipation(nextAction) + (nextFrame ? Antecipation(nextFrame->preAction) : 0.0f);
}

void Frame::SetDefaultAction(Frame* previousFrame, bool isMirrored, bool isBallAerial)
{
    // Aerial actions are left out for a ball on the ground, while ground actions stay as second
    // best for a flying one. A ball that another player receives is not thrown at the basket by
    // itself.
    const Action* const action = AutomaticOne(possibleActions, isBallAerial, [this, isBallAerial](const Action& a) {
        return a.canBeSetAutomatically && (isBallAerial || !a.isAerialAction) && !(isReceived && a.IsShotAtBasket());
    });
    SetCurrentAction(action, previousFrame, isMirrored);
}

void Frame::SetCurrentAction(const Action* action, Frame* previousFrame, bool isMirrored)
{
    currentAction = {action, m_Catalogue};
    // The frame before times its end by this copy, so both have to change together.
    if (previousFrame)
        previousFrame->nextAction = currentAction;
    SetCurrentActionMirrored(previousFrame, isMirrored);
}

void Frame::SetCurrentActionMirrored(Frame* previousFrame, bool isMirrored)
{
    isCurrentActionMirred = isMirrored;
    if (previousFrame)
        previousFrame->isNextActionMirred = isMirrored;
}

void Frame::SetPlayerPossibleActionsAndAutomaticAction(const AnimationActionData& catalogue, Frame* previousFrame,
                                                       const Frame* ballFrame, const Frame* previousBallFrame,
                                                       ACTION_TYPE stored, bool isMirrored)
{
    // Only the address is kept, so the catalogue has to outlive this frame and its choices.
    m_Catalogue = &catalogue;
    const Animated3DObject* const ball = potentiallyPossessedObject;
    // Two frames without a ball also compare equal here, which is why the possession conditions
    // below check the ball first.
    const auto isThere = [ball](const Frame* frame) { return frame && ball == frame->potentiallyPossessedObject; };
    const bool blocks = HasPreAction();
    const Action* const previousAction = previousFrame ? previousFrame->currentAction : nullptr;
    const AnimationActionData::Situation situation{
        .hasPossessionOnPreviousFrame = ball && isThere(previousFrame),
        .hasPossessionOnCurrentFrame = ball && !(blocks && preAction->ActionFrameSetup->isBallRebound),
        .possessingBallIsMovingOnPreviousFrame = previousBallFrame && previousBallFrame->pathLength > 0.0f,
        .possessingBallIsMovingOnCurrentFrame = ballFrame && ballFrame->pathLength > 0.0f,
        .hasPosssessionOnNextFrame = ball && isThere(nextFrame),
        .movingOnPreviousFrame = previousFrame && previousFrame->pathLength > 0.0f,
        .movingOnCurrentFrame = pathLength > 0.0f,
        .holdsBallIntheBeginningOfFrame =
            (blocks && preAction->HoldsBallInTheEnd()) || (previousAction && previousAction->HoldsBallInTheEnd()),
        .firstFrame = !previousFrame || !previousFrame->isInField,
        .lastFrame = !nextFrame,
        .hasPreAction = blocks,
        .isBallOnFrameAerialFrom2D = ballFrame && ballFrame->isFlying,
    };
    possibleActions = catalogue.GetPossibleAnimationActions(situation, stored);
    // Searched among the possible actions only, so a stored choice that no longer fits gives way
    // to the automatic one.
    const Action* const chosen = GetActionFromId(stored);
    if (chosen)
        return SetCurrentAction(chosen, previousFrame, isMirrored);
    // The height matters only for a ball that he did not have in the frame before; one that he
    // keeps is treated as on the ground.
    const bool isNew = !isThere(previousFrame);
    SetDefaultAction(previousFrame, isMirrored, isNew && previousBallFrame && previousBallFrame->isFlying);
}

void Frame::SetPossiblePreActionsAndAutomaticPreAction(const AnimationActionData& catalogue,
                                                       const AnimationActionData::BlockSituation& situation,
                                                       ACTION_TYPE stored)
{
    possiblePreActions = catalogue.GetPossiblePreActions(situation, stored);
    const Action* chosen = GetPreActionFromId(stored);
    if (!chosen)
        chosen = AutomaticOne(possiblePreActions, situation.isBallAerial, [&situation](const Action& action) {
            // Nothing is done by itself unless a ball comes, and actions that carry him away, such
            // as dives, need one that moves across.
            return situation.isBallComing && action.CanPreActionBeSetAutomatically(situation) &&
                   (situation.movesAcross || !action.Travels());
        });
    preAction = {chosen, &catalogue};
}

// ---- Time

void Frame::GenerateCurve(const CurveRequest& request)
{
    const float totalTime = request.totalTime;
    const float m = request.timeMultiplier;
    const bool blocks = !request.ignoreGKDelayTimes;
    const Action* const nextPre = nextFrame && blocks ? nextFrame->preAction : nullptr;
    const bool endsWithBlock = nextPre && nextFrame->HasPreAction();

    // From here on the member counts, not the request, because a missed ball can raise it.
    maxSpeed = request.maxSpeed;
    float atEnd = request.antecipationTime; // from when on it has arrived
    // What the delays and antecipations leave for running: of 4 seconds, a delay of 0.5 and a next
    // action that begins 1 second early leave 2.5. It may be zero or less; then no keys for
    // running are added.
    moveTime = totalTime - request.startingDelay - atEnd -
               m * (Delay(currentAction) + (blocks ? Delay(preAction) : 0.0f) + Antecipation(nextAction) +
                    Antecipation(nextPre));
    // The curve may be made more than once, and old triggers would start actions twice.
    actionTriggers.clear();

    float start = request.startingDelay + Delay(currentAction) * m;
    float startSpeed = request.startingSpeed;
    const bool acts = m > 0.0f; // pieces just slide on
    // An out speed of 4 gives 4 * 0.5 = 2 metres a second, if maxSpeed allows that much.
    if (acts && currentAction && currentAction->ActionFrameSetup && currentAction->ActionFrameSetup->hasOutSpeed)
        startSpeed = std::min(currentAction->ActionFrameSetup->outPlayerSpeed * AnimationActionData::PACE, maxSpeed);
    if (blocks && HasPreAction())
        start += Delay(preAction) * m;

    float arrivalSpeed = request.finalSpeed;
    float lastSpeed = request.finalSpeed;
    bool stopsOnArrival = request.stopOnAntecipation;
    if (acts && nextAction && Antecipation(nextAction) * m <= totalTime) {
        atEnd = Antecipation(nextAction) * m;
        if (const auto& setup = nextAction->ActionFrameSetup) {
            if (setup->hasInSpeed)
                arrivalSpeed = std::min(setup->inPlayerSpeed * AnimationActionData::PACE, maxSpeed);
            if (setup->hasActionSpeed)
                lastSpeed = std::min(setup->actionSpeed * AnimationActionData::PACE, maxSpeed);
        }
    }
    if (endsWithBlock && Antecipation(nextPre) * m <= totalTime) {
        atEnd = Antecipation(nextPre) * m;
        if (nextPre->ActionFrameSetup->hasInSpeed) // otherwise he catches it on the run
            arrivalSpeed = lastSpeed = 0.0f;
    }
    if (endsWithBlock && atEnd > 0.0f) {
        if (nextPre->ActionFrameSetup->hasInSpeed) {
            arrivalSpeed = std::min(nextPre->ActionFrameSetup->inPlayerSpeed * AnimationActionData::PACE, maxSpeed);
            stopsOnArrival = true;
        }
        if (nextPre->IsBallMiss() && nextFrame->objectPassedThrough) {
            // He throws himself at the ball when it passes, not when it has arrived.
            const float passing = start + (totalTime - start) * nextFrame->objectPassedThrough->otherObjectPercentage;
            // With a start at 0, 4 seconds in all, a passing at 0.75 and an antecipation of 0.5,
            // the ball passes at 3, the rest is 1.5 and 2.5 seconds remain for running.
            float rest = totalTime - std::max(passing, start) + Antecipation(nextPre) * m;
            float newMoveTime;
            if (maxSpeed > 0.0f) {
                newMoveTime = totalTime - rest - start;
                if (newMoveTime <= 0.0f)
                    newMoveTime = A_MOMENT;
                // Less time over the same way needs more speed: 3.5 seconds squeezed into 2.5 give
                // a factor of 1.4. Above the limit the time is lengthened instead, and he throws
                // himself later.
                float faster = moveTime / newMoveTime;
                if (faster > MAX_GK_MISS_SPEEDUP_FACTOR) {
                    faster = MAX_GK_MISS_SPEEDUP_FACTOR;
                    newMoveTime = moveTime / faster;
                    rest = totalTime - start - newMoveTime;
                }
                maxSpeed *= faster;
            } else {
                if (rest > totalTime)
                    rest = totalTime - start;
                newMoveTime = totalTime - rest - start;
            }
            moveTime = newMoveTime;
            atEnd = rest;
        }
    }

    std::vector<Vector2> keys;
    float end = request.forceStop ? 0.0f : lastSpeed;
    // He stands until the delay is over and then has full speed at once; with any other starting
    // speed he keeps that speed during the delay.
    if (startSpeed == -1.0f) {
        if (start > 0.0f)
            keys = {{0.0f, 0.0f}, {start - A_MOMENT, 0.0f}, {start, maxSpeed}};
        else
            keys = {{0.0f, maxSpeed}};
        startSpeed = maxSpeed;
    } else {
        startSpeed = std::min(startSpeed, maxSpeed);
        keys = {{0.0f, startSpeed}};
        if (start > 0.0f)
            keys.push_back({start, startSpeed});
    }
    const float arrival = start + moveTime;
    if (moveTime > 0.0f) {
        const float quarter = moveTime / 4.0f;
        const float accelerationNeeded = (maxSpeed - startSpeed) / quarter;
        // The given acceleration is used only if it needs less than a quarter of the time. From 0
        // to 6 in 4 seconds of running, 6 is needed: 8 gets there in 0.75 seconds, while 3 is too
        // weak and the full quarter is taken. Braking works alike, with three times the value.
        const bool acceleratesItself =
            request.acceleration > 0.0f && accelerationNeeded > 0.1f && request.acceleration > accelerationNeeded;
        const float accelerationEnd =
            start + (acceleratesItself ? (maxSpeed - startSpeed) / request.acceleration : quarter);
        keys.push_back({accelerationEnd, maxSpeed});

        const float deceleration = request.acceleration * 3.0f;
        const float decelerationNeeded = (maxSpeed - arrivalSpeed) / quarter;
        float decelerationStart = start + 0.75f * moveTime;
        if (deceleration > 0.0f && decelerationNeeded > 0.1f && deceleration > decelerationNeeded) {
            decelerationStart = arrival - (maxSpeed - arrivalSpeed) / deceleration;
            if (decelerationStart <= accelerationEnd || decelerationStart >= arrival)
                decelerationStart = arrival - A_MOMENT;
        }
        keys.push_back({decelerationStart, maxSpeed});
        keys.push_back({arrival, arrivalSpeed});
        if (stopsOnArrival && arrivalSpeed != 0.0f) {
            keys.push_back({arrival + A_MOMENT, 0.0f});
            end = 0.0f;
        }
    }
    // A key at the same time would replace the one of the arrival and its speed.
    if (!Numbers::Approximately(arrival, totalTime))
        keys.push_back({totalTime, end});
    AddTriggers(request, atEnd);

    speedCurve = CurveThrough(std::move(keys));
    frameCalculatedTotalTime = totalTime;
    const Action* const atStart = ActionAtStart();
    // Its antecipation was played in the segment before, so only its delay is left here.
    partialAction = start > 0.0f && atStart && Antecipation(atStart) > 0.0f ? atStart : nullptr;
}

void Frame::AddTriggers(const CurveRequest& request, float antecipationTime)
{
    // Triggers are shares of the segment, so totalTime has to be above zero: 0.5 seconds before
    // the end of 2 is 0.75.
    const float moment = (request.totalTime - antecipationTime) / request.totalTime;
    if (antecipationTime > 0.0f) {
        if (nextFrame && nextFrame->HasPreAction())
            actionTriggers.push_back({nextFrame->preAction, moment, false, true});
        else if (nextAction)
            actionTriggers.push_back({nextAction, moment, isNextActionMirred, true});
    }
    // An action with an antecipation is started by the segment before; one without starts here,
    // after any block. A starting delay of 0.2 and a block of 0.3 in 2 seconds give 0.25.
    if (currentAction && Antecipation(currentAction) == 0.0f) {
        const float block =
            HasPreAction() && !request.ignoreGKDelayTimes ? Delay(preAction) * request.timeMultiplier : 0;
        actionTriggers.push_back(
            {currentAction, (request.startingDelay + block) / request.totalTime, isCurrentActionMirred, false});
    }
}
