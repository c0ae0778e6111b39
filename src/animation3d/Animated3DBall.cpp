#include "animation3d/Animated3DBall.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "animation3d/body/Curves.h"
#include "board/BoardView.h"
#include "board/ExtensionMethods.h"
#include "board/ItemView.h"
#include "board/OpenProject.h"
#include "engine/Paths.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "view3d/Board3DManager.h"
#include "view3d/eightbit/PixelBall.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/stadium/FieldEquipment.h"

namespace {

using TRIGGER_TYPE = AnimationActionData::TRIGGER_TYPE;

constexpr float ELASTICITY = 0.5f;       ///< of a bounce
constexpr float MIN_SPEED_TO_BOUNCE = 3; ///< metres a second
constexpr float NEAR_ENOUGH = 0.25f;
constexpr float HANDS_TIME = 0.12f;     ///< seconds for taking it or changing hands
constexpr float PICTURE = 1.0f / 24.0f; ///< whatever divides a way takes at least that long, in seconds

float Gravity()
{
    return float(QualityDefines::Animations3DSettings().gravityAcc);
}

float FallTimeFrom(float height)
{
    return std::sqrt(std::max(height, 0.0f) * 2.0f / Gravity());
}

/// To the left of a direction on the ground.
Vector3 LeftOf(Vector3 direction)
{
    return {-direction.z, 0.0f, direction.x};
}

float Reach(bool isShot)
{
    const QString key =
        QStringLiteral("DEFAULT_BALL_DISTANCE_POSSESSION_THRESHOLD_M_") + QString::number(int(Sports::m_CurrentSport));
    constexpr float TOUCHES = 4.2f;   // on the board, the player's token and the ball beside it
    constexpr float KEEPS_OUT = 3.5f; // a shot beside the goalkeeper goes in
    return RemoteSettingsWrapper::GetFloat(key, isShot ? KEEPS_OUT : TOUCHES) * UserSettings::PlayerScale();
}

/// A goalkeeper lets by what ends behind his line; others play it from there, unless it is in the goal.
bool IsShotPast(const Animated3DPlayer& player, Vector2 place)
{
    const auto hasPassed = player.isGoalkeeper ? &FieldEquipment::IsBehindGoalLine : &FieldEquipment::IsInGoal;
    return hasPassed({place.x, 0, place.y}, OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture);
}

std::optional<Vector3> BasketOver(Vector3 place)
{
    return FieldEquipment::BasketOver(place, OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture);
}

} // namespace

// ---- Who has it

Animated3DPlayer* Animated3DBall::PossessorAt(int frame) const
{
    const Frame* const segment = FrameAt(frame);
    auto* const player = segment ? dynamic_cast<Animated3DPlayer*>(segment->potentiallyPossessor.Get()) : nullptr;
    const Action* const block = player ? player->FrameAt(frame)->preAction : nullptr;
    return block && block->IsBallMiss() ? nullptr : player;
}

bool Animated3DBall::IsPassedOnFrame(int frame) const
{
    const Animated3DPlayer* const player = PossessorAt(frame);
    return player && frames[size_t(frame)]->pathLength > 0.0f && PossessorAt(frame + 1) != player;
}

bool Animated3DBall::IsReceivedOnFrame(int frame) const
{
    return IsPassedOnFrame(frame) && PossessorAt(frame + 1) && !BasketOver(frames[size_t(frame) + 1]->GetFirstPoint());
}

bool Animated3DBall::TryAndSetReceivingPlayer(Animated3DPlayer& player, int frame)
{
    Frame& ball = *frames.at(size_t(frame));
    const Frame* const ballBefore = FrameAt(frame - 1);
    const Frame* const hisBefore = player.FrameAt(frame - 1);
    auto* const possessorBefore =
        ballBefore ? dynamic_cast<Animated3DPlayer*>(ballBefore->potentiallyPossessor.Get()) : nullptr;
    if (ballBefore && ballBefore->isInField && ballBefore->pathLength == 0.0f && hisBefore->pathLength == 0.0f &&
        possessorBefore != &player)
        return false;
    if (!ballBefore && RaisedHeight(frame) > 0.0f)
        return false;

    const Vector2 end = PlaceOnBoard(frame);
    const float reach = Reach(ballBefore && IsShotPast(player, end)); // where it lies at first, a corner is taken
    const Vector2 hisEnd = player.PlaceOnBoard(frame);
    const float distance = Vector2::Distance(end, hisEnd);
    const bool isInside = distance <= reach;

    // A goalkeeper may only get near the ball on its way.
    Frame::PassedThrough passing{.myPathPercentage = 1.0f, .otherObjectPercentage = 1.0f, .finalDistance = distance};
    bool letsItBy = false;
    if (ballBefore && player.isGoalkeeper &&
        !(ball.objectPassedThrough && distance > ball.objectPassedThrough->finalDistance)) {
        const Vector2 start = PlaceOnBoard(frame - 1);
        if (hisBefore->pathLength > 0.0f) {
            const Vector2 hisStart = player.PlaceOnBoard(frame - 1);
            const auto closest = ExtensionMethods::GetLinesClosestPointAndDistance(
                {start.x, 0, start.y}, {end.x, 0, end.y}, {hisStart.x, 0, hisStart.y}, {hisEnd.x, 0, hisEnd.y});
            passing.myPathPercentage = Numbers::Clamp01(closest.t0);
            passing.otherObjectPercentage = Numbers::Clamp01(closest.t1);
            passing.minDistance = closest.minDistanceInSegments;
        } else {
            const auto closest = ExtensionMethods::FindNearestPointOnLine(start, end, hisEnd);
            passing.myPathPercentage = Numbers::Clamp01(closest.parameterOnLine);
            passing.minDistance = Vector2::Distance(closest.point, hisEnd);
        }
        letsItBy = passing.minDistance <= reach && passing.myPathPercentage > 0.0f && passing.myPathPercentage < 1.0f;
    }
    if (!isInside && !letsItBy)
        return false;

    // Whoever had it keeps it, unless he has played it to someone close by.
    const auto keepsIt = [&](const Animated3DPlayer& one, float away) {
        constexpr float AT_HIS_FEET = 3.5f;
        return &one == possessorBefore && away <= AT_HIS_FEET * UserSettings::PlayerScale();
    };
    auto* const rival = dynamic_cast<Animated3DPlayer*>(ball.potentiallyPossessor.Get());
    if (rival && !keepsIt(player, distance)) {
        const float away = Vector2::Distance(end, rival->PlaceOnBoard(frame));
        if ((keepsIt(*rival, away) && !rival->isGoalkeeper) || distance >= away)
            return false;
    }
    if (isInside) {
        if (rival)
            rival->SetReceivedBall(nullptr, frame);
        ball.potentiallyPossessor = &player;
        player.SetReceivedBall(this, frame);
    }
    if (letsItBy) {
        passing.otherObject = &player;
        ball.objectPassedThrough = passing;
        std::swap(passing.myPathPercentage, passing.otherObjectPercentage);
        passing.otherObject = this;
        player.frames[size_t(frame)]->objectPassedThrough = passing;
    }
    return true;
}

// ---- Where players play it

const Frame::Action* Animated3DBall::LeavingAction(int frame) const
{
    const Animated3DPlayer* const player = PossessorAt(frame);
    if (!player)
        return nullptr;
    return player->frames[size_t(frame)]->ActionAtStart();
}

const Frame::Action* Animated3DBall::MeetingAction(int frame) const
{
    const Animated3DPlayer* const player = PossessorAt(frame + 1);
    if (!player)
        return nullptr;
    const Frame& his = *player->frames[size_t(frame) + 1];
    return his.preAction ? his.preAction : his.currentAction;
}

Vector3 Animated3DBall::LeavingPlace(int frame, const Animated3DPlayer& player) const
{
    const Vector3 his = player.frames[size_t(frame)]->GetFirstPoint();
    const Frame::Action* const action = player.frames[size_t(frame)]->currentAction;
    if (player.HasBody() && action && action->ActionFrameSetup) {
        const Vector2 offset = action->ActionFrameSetup->ballOutgoingPositionOffser;
        const Vector3 forward = player.GetNextForwardBallDirection(frame);
        if (!(offset == Vector2{}))
            return his + (forward * offset.x + LeftOf(forward) * offset.y) * (modelScale * player.Size());
    }
    return his + player.GetNextForwardDirection(frame) * (Animated3DPlayer::BALL_DISTANCE * modelScale);
}

Vector3 Animated3DBall::MeetingPlace(int frame, const Animated3DPlayer& player, const Action* action) const
{
    const Frame& his = *player.frames[size_t(frame)];
    const Vector3 place = player.frames[size_t(frame) + 1]->GetFirstPoint();
    const Vector3 start = frames[size_t(frame)]->GetFirstPoint();
    const FrameTime* const setup = action && action->ActionFrameSetup ? &*action->ActionFrameSetup : nullptr;
    const Vector2 offset = setup ? setup->GetPositionOffset() : Vector2{0.0f, Animated3DPlayer::BALL_DISTANCE};
    const float scale = modelScale * player.Size();
    const bool isBlock = action && action->triggeType == TRIGGER_TYPE::PRE_ACTION;
    const bool alongPath = setup && setup->ballOffsetDirection == FrameTime::BALL_OFFSET_DIRECTION::PLAYER_PATH;

    Vector3 direction = alongPath ? his.GetLastPoint() - his.GetFirstPoint() : start - place;
    if (setup && !isBlock && setup->ballOffsetPlayerFrame == FrameTime::BALL_OFFSET_PLAYER_FRAME::OUTGOING)
        direction = player.GetNextForwardDirection(frame + 1);
    direction.y = 0.0f;
    direction = direction.Normalized();
    Vector3 side = LeftOf(direction);
    if (!alongPath)
        return place + (direction * offset.y - side * offset.x) * scale;
    if (isBlock && his.pathLength > 0.0f && Vector3::Dot(side, place - start) > 0.0f)
        side = -side; // he reaches out to where the ball comes from
    return place + (direction * offset.x + side * offset.y) * scale;
}

/// It lies still, and he goes to where it is, and back if he had no other way.
void Animated3DBall::FetchedBy(Animated3DPlayer& player, int frame)
{
    const Vector3 place = frames[size_t(frame)]->GetFirstPoint();
    Frame& coming = *player.frames[size_t(frame)];
    Frame& going = *player.frames[size_t(frame) + 1];
    const auto onGround = [&place](Vector3 his) { return Vector3{place.x, his.y, place.z}; };
    coming.SetLastPoint(onGround(coming.GetLastPoint()));
    going.SetFirstPoint(onGround(going.GetFirstPoint()), false);
    if (coming.pathLength == 0.0f || going.pathLength == 0.0f || going.OriginalFrameHadMovement())
        return;
    const Frame& next = *frames[size_t(frame) + 1];
    if (next.pathLength == 0.0f) {
        going.overrideOrientation = ExtensionMethods::InvertOrientation(coming.referenceTo2DFrame->m_BodyOrientation);
        return;
    }
    const Vector3 way = going.GetLastPoint() - going.GetFirstPoint();
    const Vector3 ballWay = next.GetLastPoint() - next.GetFirstPoint();
    const float angle = Vector3::Angle(way, ballWay);
    if (angle < 45.0f || angle > 135.0f)
        going.overrideOrientation = angle < 90.0f ? BodyOrientation::Front : BodyOrientation::Back;
    else
        going.overrideOrientation =
            way.z * ballWay.x - way.x * ballWay.z < 0.0f ? BodyOrientation::RightFoot : BodyOrientation::LeftFoot;
}

void Animated3DBall::AdjustPathsForFrame(int index)
{
    Frame& frame = *frames.at(size_t(index));
    Animated3DPlayer* const from = PossessorAt(index);
    Animated3DPlayer* const to = PossessorAt(index + 1);
    const Action* const meeting = MeetingAction(index);
    if (!frame.isInField) {
        if (to)
            frame.nextFrame->SetFirstPoint(MeetingPlace(index, *to, meeting), frame.nextFrame->path.size() == 1);
        return;
    }
    if (frame.pathLength == 0.0f) {
        if (from == to)
            return;
        if (from) {
            const Vector3 start = LeavingPlace(index, *from);
            for (Frame* next = &frame; next; next = next->nextFrame) {
                next->SetFirstPoint(start, true);
                if (next->pathLength > 0.0f)
                    break;
            }
        }
        if (to)
            FetchedBy(*to, index);
        return;
    }
    const Vector3 start = from ? LeavingPlace(index, *from) : frame.GetFirstPoint();
    Vector3 end = to ? MeetingPlace(index, *to, meeting) : frame.GetLastPoint();
    if (const std::optional<Vector3> basket = BasketOver(end); basket && !to && ForcedHeight(index) > 0.0f) {
        end = *basket; // a shot goes in
        if (frame.nextFrame)
            frame.nextFrame->SetFirstPoint(end, frame.nextFrame->path.size() == 1);
    }
    if (Vector3::Distance(start, frame.GetFirstPoint()) > NEAR_ENOUGH ||
        Vector3::Distance(end, frame.GetLastPoint()) > NEAR_ENOUGH || frame.path.size() == 2)
        frame.SetPath(Paths::WithNewEnds(frame.path, start, end));
}

// ---- Heights

float Animated3DBall::GetInitialHeightForFrame(int frame) const
{
    const Action* const action = LeavingAction(frame);
    return action ? action->GetFinalHeightForPlayerModel(Animated3DPlayer::MEASURED) * PossessorAt(frame)->Size()
                  : 0.0f;
}

float Animated3DBall::ForcedHeight(int frame) const
{
    const Action* const action = LeavingAction(frame);
    const float metres = action && action->ActionFrameSetup ? action->ActionFrameSetup->forceFinalHeight : 0.0f;
    return std::max(metres, 0.0f) * Board3DManager::GetCurrentPitchScaleMultiplier() / modelScale; // baskets don't grow
}

/// By the user, on the board.
float Animated3DBall::Enlarged() const
{
    const auto item = std::dynamic_pointer_cast<ItemView>(objectView.lock());
    return item ? item->GetSizeMultiplier(true) : 1.0f;
}

float Animated3DBall::RaisedHeight(int frame) const
{
    for (int i = 0; i <= frame; ++i)
        if (PossessorAt(i))
            return 0.0f;
    return Board3DManager::RaisedHeight(*objectView.lock()) * Enlarged();
}

float Animated3DBall::GetHeightForEndOfFrame(int frame) const
{
    const Action* const action = MeetingAction(frame);
    return action ? action->GetInitialHeightForPlayerModel(Animated3DPlayer::MEASURED) * PossessorAt(frame + 1)->Size()
                  : 0.0f;
}

float Animated3DBall::FallTime(int frame) const
{
    const float from = ForcedHeight(frame);
    return from > 0.0f && frames[size_t(frame)]->nextFrame ? FallTimeFrom(from - GetHeightForEndOfFrame(frame)) : 0.0f;
}

float Animated3DBall::HighestBetween(float from, float to, const std::optional<Obstacle>& net)
{
    const float least = 1.1f * std::max({from, to, net ? net->Height : 0.0f});
    return std::max(from + float(QualityDefines::Animations3DSettings().maxHeight), least);
}

std::optional<Animated3DBall::Obstacle> Animated3DBall::NetOnFrame(int frame) const
{
    constexpr float ROOM = 0.3f; // for the ball, and so that it is seen
    const Frame& segment = *frames.at(size_t(frame));
    const float metres = FieldEquipment::NetHeight(OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture);
    if (metres == 0.0f || !segment.nextFrame || (PossessorAt(frame) && PossessorAt(frame) == PossessorAt(frame + 1)))
        return std::nullopt;
    float length = 0.0f;
    std::optional<float> upToNet;
    for (size_t i = 1; i < segment.path.size(); ++i) {
        const Vector3 from = segment.path[i - 1];
        const Vector3 to = segment.path[i];
        const float step = Vector3::Distance(from, to);
        if (!upToNet && (from.x < 0.0f) != (to.x < 0.0f))
            upToNet = length + step * from.x / (from.x - to.x);
        length += step;
    }
    if (!upToNet)
        return std::nullopt;
    const float height = (metres + ROOM) * Board3DManager::GetCurrentPitchScaleMultiplier() / modelScale;
    return Obstacle{std::clamp(*upToNet / length, 0.05f, 0.95f), height}; // who stands at the net throws steeply
}

float Animated3DBall::Obstacle::Lift(float from, float to) const
{
    return std::max(2.0f * (Height - std::lerp(from, to, Share)) / (Share * (1.0f - Share)), 0.0f);
}

float Animated3DBall::Obstacle::TopShare(float from, float to, float top) const
{
    const bool isRising = Share < 0.5f;
    const float left = std::sqrt((top - Height) / (top - (isRising ? from : to))); // of the way between end and top
    return isRising ? Share / std::max(1.0f - left, Share)
                    : 1.0f - (1.0f - Share) / std::max(1.0f - left, 1.0f - Share);
}

bool Animated3DBall::IsFlyingOnFrame(int frame) const
{
    const Frame& segment = *frames.at(size_t(frame));
    if (!segment.nextFrame)
        return segment.isFlying;
    if (NetOnFrame(frame))
        return true;
    if (ForcedHeight(frame) > 0.0f || GetHeightForEndOfFrame(frame) > 0.0f || GetInitialHeightForFrame(frame) > 0.0f)
        return true;
    const Action* const meeting = MeetingAction(frame);
    if (meeting && meeting->isAerialAction)
        return true;
    if (const auto& passing = segment.nextFrame->objectPassedThrough)
        if (const auto* const keeper = dynamic_cast<Animated3DPlayer*>(passing->otherObject.Get()))
            if (const Action* const block = keeper->frames[size_t(frame) + 1]->preAction;
                block && block->isAerialAction)
                return true;
    return segment.isFlying;
}

/// Height over the way: a throw's, which stays within the height that the settings allow. None of its time is left out
/// for that: a flat one falls more slowly.
AnimationCurve Animated3DBall::FlightCurve(float from, float to, float seconds, bool isDropped,
                                           const std::optional<Obstacle>& net) const
{
    float gravity = Gravity();
    if (isDropped) {
        const float fall = FallTimeFrom(from);
        if (fall < seconds)
            return AnimationCurve::GenerateFromPoints({{0, from}, {fall / seconds, 0}, {1, 0}},
                                                      {{0, 0}, {-gravity * fall * seconds, 0}, {0, 0}});
        return AnimationCurve::GenerateFromPoints({{0, from}, {1, 0}}, {{0, 0}, {-2.0f * from, 0}});
    }
    const auto speedUp = [&] { return (to - from) / seconds + gravity * seconds / 2.0f; };
    const auto top = [&] { return from + speedUp() * speedUp() / (2.0f * gravity); };
    const float highest = HighestBetween(from, to, net);
    if (top() > highest && speedUp() > 0.0f) {
        const float root = std::sqrt(highest - from) + std::sqrt(highest - to);
        gravity = 2.0f * root * root / (seconds * seconds);
    }
    if (const float needed = net ? net->Lift(from, to) / (seconds * seconds) : 0.0f; needed > gravity) {
        gravity = needed;
        if (top() > highest) { // from close to the net it shoots up, and to there it drops
            const float share = net->TopShare(from, to, highest);
            return AnimationCurve::GenerateFromPoints(
                {{0, from}, {share, highest}, {1, to}},
                {{0, 2.0f * (highest - from) / share}, {0, 0}, {-2.0f * (highest - to) / (1.0f - share), 0}});
        }
    }
    return AnimationCurve::GenerateFromPoints(
        {{0, from}, {1, to}}, {{0, speedUp() * seconds}, {(speedUp() - gravity * seconds) * seconds, 0}});
}

// ---- Time

float Animated3DBall::GetMaxSpeed(int index) const
{
    const float base = QualityDefines::Animations3DSettings().ballMaxSpeed / 3.6f;
    const Action* const action = IsPassedOnFrame(index) ? LeavingAction(index) : nullptr;
    if (!action || !action->ActionFrameSetup)
        return base;
    const FrameTime& setup = *action->ActionFrameSetup;
    const float fast = base * setup.ballReboundMaxSpeedFactor * std::cos(setup.minOutgoingAngleInRad);
    if (setup.minEndOfFrameAngleInRad <= 0.0f || !IsFlyingOnFrame(index))
        return fast;
    // No faster than a throw that leaves and comes down as steeply as it has to.
    const float length = frames[size_t(index)]->pathLength / modelScale;
    const float rise = std::max(ForcedHeight(index), GetHeightForEndOfFrame(index)) - GetInitialHeightForFrame(index);
    const float fall = std::max(length * std::tan(setup.minOutgoingAngleInRad) - rise,
                                length * std::tan(setup.minEndOfFrameAngleInRad) + rise);
    return std::min(fast, length / FallTimeFrom(fall));
}

float Animated3DBall::GetFrameDelayTime(int frame) const
{
    const Animated3DPlayer* const player = PossessorAt(frame);
    if (!player)
        return 0.0f;
    const auto delay = [](const Action* action) {
        return action && action->ActionFrameSetup ? action->ActionFrameSetup->GetBallDelayTime() : 0.0f;
    };
    const Frame& his = *player->frames[size_t(frame)];
    return player->TimeForActions() * (delay(his.preAction) + delay(his.currentAction));
}

float Animated3DBall::GetFrameFinalAntecipationTime(int frame) const
{
    const Action* const action = MeetingAction(frame);
    const float before = action && action->ActionFrameSetup ? action->ActionFrameSetup->GetBallAntecipationTime() *
                                                                  PossessorAt(frame + 1)->TimeForActions()
                                                            : 0.0f;
    return FallTime(frame) + before;
}

Animated3DObject::Estimate Animated3DBall::GetEstimatedMinimumFrameTotalTime(int frame) const
{
    Estimate estimate = Animated3DObject::GetEstimatedMinimumFrameTotalTime(frame);
    if (frames[size_t(frame)]->nextFrame)
        estimate.additional = std::max(estimate.additional,
                                       FallTimeFrom(GetInitialHeightForFrame(frame) - GetHeightForEndOfFrame(frame)));
    if (const std::optional<Obstacle> net = NetOnFrame(frame)) {
        const float from = GetInitialHeightForFrame(frame);
        const float to = GetHeightForEndOfFrame(frame);
        const float highest = HighestBetween(from, to, net);
        const float flight = std::min(std::sqrt(net->Lift(from, to) / Gravity()),
                                      FallTimeFrom(highest - from) + FallTimeFrom(highest - to));
        estimate.total = std::max(estimate.total, GetTotalAdditionalTimeForFrame(frame) + flight);
    }
    return estimate;
}

// ---- Playing

void Animated3DBall::BeginMove(int index, bool isFirstOfPlay)
{
    Animated3DObject::BeginMove(index, isFirstOfPlay);
    if (isMoving && PossessorAt(index) && !IsPassedOnFrame(index))
        isMoving = false; // he takes it along
    m_IsWaiting = isMoving;
    if (m_Place.y > RaisedHeight(index) && !m_Holder && !m_Falling && (!isMoving || GetFrameDelayTime(index) > 0.0f))
        Drop();
}

void Animated3DBall::Start()
{
    m_IsWaiting = false;
    m_Falling.reset();
    Frame& frame = *frames[size_t(m_Frame)];
    if (Animated3DPlayer* const player = PossessorAt(m_Frame)) {
        player->LoseBall();
        Release();
        frame.SetPath(
            Paths::WithNewEnds(frame.path, {m_Place.x, frame.GetFirstPoint().y, m_Place.z}, frame.GetLastPoint()));
    }
    const float left =
        frame.frameCalculatedTotalTime - AnimatedBoard3DManager::elapsedTime - GetFrameFinalAntecipationTime(m_Frame);
    m_Speed = 1.0f / std::max(left, PICTURE);
    m_MetFrom = 1.0f;
    MakeHeightCurve();
}

/// From where it is now.
void Animated3DBall::MakeHeightCurve()
{
    Frame& frame = *frames[size_t(m_Frame)];
    frame.heightCurve.reset();
    const float from = m_Place.y;
    const bool isFlying = IsFlyingOnFrame(m_Frame);
    const float raised = RaisedHeight(m_Frame + 1);
    if (!isFlying && from <= raised)
        return;
    const float to = std::max({ForcedHeight(m_Frame), GetHeightForEndOfFrame(m_Frame), raised});
    const Action* const action = LeavingAction(m_Frame);
    const std::optional<Obstacle> net = NetOnFrame(m_Frame);
    const bool isDropped = !net && from > 0.0f && to == 0.0f && (action ? action->aerialActionDrop : !isFlying);
    frame.heightCurve = FlightCurve(from, to, 1.0f / m_Speed, isDropped, net);
}

/// How far the end of its way is from the foot or the hands that are already on their way to it. It gets there by and
/// by.
Vector3 Animated3DBall::TowardsReceiver()
{
    const Animated3DPlayer* const player = PossessorAt(m_Frame + 1);
    const std::optional<Vector3> place = player ? player->MeetingPlace() : std::nullopt;
    if (!place)
        return {};
    m_MetFrom = std::min(m_MetFrom, m_Share);
    const float share = m_MetFrom < 1.0f ? Curves::Soft(m_MetFrom, 1.0f, m_Share) : 1.0f;
    return (*place - frames[size_t(m_Frame)]->GetLastPoint()) * share;
}

void Animated3DBall::StepMove(float seconds)
{
    if (m_IsWaiting) {
        if (AnimatedBoard3DManager::elapsedTime >= GetFrameDelayTime(m_Frame))
            Start();
        return;
    }
    const Frame& frame = *frames[size_t(m_Frame)];
    m_Share = std::min(m_Share + m_Speed * seconds, 1.0f);
    const Vector3 place = Paths::PointOnPath(frame.path, m_Share, frame.pathLength) + TowardsReceiver();
    const float raised = RaisedHeight(m_Frame + 1);
    m_Place = {place.x, frame.heightCurve ? std::max(frame.heightCurve->Evaluate(m_Share), 0.0f) : raised, place.z};
    if (m_Share < 1.0f)
        return;
    isMoving = false;
    const float floor = PossessorAt(m_Frame + 1) ? GetHeightForEndOfFrame(m_Frame) : raised;
    if (m_Place.y <= floor)
        return;
    // It falls. If nobody is there, it bounces for as long as it lies there.
    float time = 0.0f;
    if (!PossessorAt(m_Frame + 1))
        for (const Frame* next = frame.nextFrame; next && next->pathLength == 0.0f; next = next->nextFrame)
            time += next->nextFrame ? next->frameCalculatedTotalTime : Numbers::NONE;
    m_Falling = {0.0f, time, floor};
}

void Animated3DBall::StopMovement()
{
    Animated3DObject::StopMovement();
    m_IsWaiting = false;
    m_Falling.reset();
}

void Animated3DBall::PutAt(Vector3 place)
{
    m_Place = place;
    m_Falling.reset();
}

void Animated3DBall::SetFrame(int index, bool isPlaying)
{
    const Frame& frame = *frames.at(size_t(index));
    Object()->SetActive(frame.isInField);
    if (isPlaying && !ComesOnAt(index))
        return;
    StopMovement();
    const Animated3DPlayer* const player = PossessorAt(index);
    if (!player || (isPlaying && !player->ComesOnAt(index))) { // otherwise he has put it where it belongs
        Release();
        const Vector3 place = frame.GetFirstPoint();
        PutAt({place.x, RaisedHeight(index), place.z});
    }
    Show(0.0f);
}

void Animated3DBall::SetEightBitMode(bool active)
{
    const auto* const manipulator = Object()->Find<Object3DManipulator>();
    if (active && !m_Pixels && manipulator && manipulator->elevationTarget)
        m_Pixels = SceneObject::Create(QStringLiteral("Pixels"), manipulator->elevationTarget)->Add<PixelBall>();
    if (m_Pixels)
        m_Pixels->Object()->SetActive(active);
}

// ---- Hands

void Animated3DBall::Hold(Animated3DPlayer& player, float left, float right)
{
    m_WantedHands = {left, right};
    if (m_Holder.Get() != &player) {
        m_Hands = m_WantedHands;
        m_Held = 0.0f;
    }
    m_Holder = &player;
    m_Falling.reset();
}

void Animated3DBall::Drop()
{
    Release();
    if (m_Place.y > 0.0f)
        m_Falling = {0.0f, Numbers::NONE};
}

void Animated3DBall::DropToBounce(float speed)
{
    m_Falling = {-speed, Numbers::NONE};
    m_Held = 0.0f;
}

void Animated3DBall::Fall(float seconds)
{
    m_Falling->Time -= seconds;
    m_Place.y += m_Falling->Speed * seconds - Gravity() * seconds * seconds / 2.0f;
    m_Falling->Speed -= Gravity() * seconds;
    if (m_Place.y > m_Falling->Floor)
        return;
    m_Place.y = m_Falling->Floor;
    m_Falling->Speed *= -ELASTICITY;
    const float nextBounce = 2.0f * m_Falling->Speed / Gravity();
    if (m_Falling->Speed <= MIN_SPEED_TO_BOUNCE * ELASTICITY || nextBounce > m_Falling->Time)
        m_Falling.reset();
}

void Animated3DBall::StepAfterPlayers(float seconds)
{
    if (m_Falling)
        Fall(seconds);
    if (m_Holder) {
        const float change = seconds / HANDS_TIME;
        m_Held = std::min(m_Held + change, 1.0f);
        m_Hands = Vector2::Mix(m_Hands, m_WantedHands, std::min(change, 1.0f));
        const Vector3 hands = m_Holder->HeldBallPlace(m_Hands.x, m_Hands.y);
        if (m_Falling) // it bounces below the hand
            MoveAlong(hands);
        else
            m_Place = Vector3::Mix(m_Place, hands, m_Held);
    }
    Show(seconds);
}

void Animated3DBall::Show(float seconds)
{
    const Vector3 place = m_Place;
    const Vector3 before = Object()->Position();
    Object()->SetPosition({place.x, before.y, place.z});
    auto* const manipulator = Object()->Find<Object3DManipulator>();
    if (manipulator)
        manipulator->SetHeight(place.y / Enlarged() + manipulator->minHeight);
    if (seconds > 0.0f && !m_Holder)
        Roll({place.x - before.x, 0.0f, place.z - before.z});
}

/// As far as it goes, also through the air, round its middle. What is oval keeps its tip out of the ground.
void Animated3DBall::Roll(Vector3 way)
{
    auto* const ball = Object()->FindBelow<MeshRenderer>(true);
    const Bounds shape = ball ? ball->LocalBounds() : Bounds{};
    const bool isPuck = shape.extents.y < 0.5f * shape.extents.x;
    if (way.Length() < 1e-4f || isPuck || shape.extents.y <= 0.0f)
        return;
    SceneObject& body = *ball->Object();
    const float angle = way.Length() / (shape.extents.y * body.WorldScale().y) * Numbers::DEGREES;
    body.SetRotation(Quaternion::AngleAxis(angle, -LeftOf(way.Normalized())) * body.Rotation());
    const Quaternion turned = body.LocalRotation();
    const float height = Vector3::Scale(turned.Inverse() * Vector3(0, 1, 0), shape.extents).Length();
    body.SetLocalPosition(Vector3(shape.center.x, height, shape.center.z) - turned * shape.center);
}
