#include "animation3d/Animated3DPlayer.h"

#include "animation3d/Animated3DBall.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "animation3d/PoseController.h"
#include "engine/ModelRenderer.h"
#include "engine/Paths.h"
#include "engine/SceneObject.h"
#include "shell/QualityDefines.h"
#include "view3d/Board3DManager.h"
#include "view3d/eightbit/PixelObject.h"
#include "view3d/players/PlayerColorSetup.h"

namespace {

using TRIGGER_TYPE = AnimationActionData::TRIGGER_TYPE;
using Playback = AnimatedBoard3DManager;

constexpr float TURN_RATE = 7.0f;     ///< share of a turn a second
constexpr float TURNS_FROM = 5.0f;    ///< degrees
constexpr float BALL_FOLLOWS = 10.0f; ///< share of its way a second
constexpr float RADIUS_OF_BALL = 0.11f;

constexpr float BACKWARDS = 180.0f;
/// In degrees, by BodyOrientation.
constexpr float ORIENTATION[] = {0.0f, BACKWARDS, -90.0f, 90.0f, 0.0f};

float Difference(float from, float to)
{
    return std::remainder(to - from, 360.0f);
}

/// How much of an action lies before its key frame.
float ShareBefore(const Frame::Action& action)
{
    const Clip* const clip = PlayerBody::ClipOf(int(action.type));
    return clip ? std::min(action.AntecipationTime() / clip->Length, 1.0f) : 0.0f;
}

float LengthOf(const Frame* frame)
{
    return frame ? frame->pathLength : 0.0f;
}

} // namespace

void Animated3DPlayer::InitializePose()
{
    const std::shared_ptr<AnimatedObjectView> view = objectView.lock();
    if (!view)
        return;
    Face(view->m_Angle);
    if (auto* const poses = Object()->Find<PoseController>()) {
        poses->SetPose(view->poseIndex);
        poses->SetMirrored(view->isPoseMirrored);
    }
}

void Animated3DPlayer::InitializeFrames()
{
    Animated3DObject::InitializeFrames();
    MakeBody();
}

void Animated3DPlayer::MakeBody()
{
    m_Listening = {};
    m_Body.reset();
    const auto* const renderer = Object()->FindBelow<ModelRenderer>(true);
    if (!renderer || !(IsPerson() || Board3DManager::inEightBitMode))
        return;
    const std::shared_ptr<Model> build = IsPerson() ? renderer->CurrentModel() : Model::Load(QStringLiteral("man"));
    m_Body = std::make_unique<PlayerBody>(std::span(build->Header().Bones));
    m_Figure = renderer->Object();
    m_Body->Controller.Set("isGoalkeeper", isGoalkeeper);
    m_Listening = m_Body->Controller.Told.Subscribe([this](const AnimationController::Call& call) { Listen(call); });
}

// ---- Balls

Animated3DBall* Animated3DPlayer::BallAt(int frame) const
{
    const Frame* const segment = FrameAt(frame);
    if (!segment || (isGoalkeeper && segment->preAction && segment->preAction->IsBallMiss()))
        return nullptr;
    return dynamic_cast<Animated3DBall*>(segment->potentiallyPossessedObject.Get());
}

Animated3DBall* Animated3DPlayer::PotentialBallAt(int frame) const
{
    const Frame* const segment = FrameAt(frame);
    if (!segment)
        return nullptr;
    if (auto* const ball = dynamic_cast<Animated3DBall*>(segment->potentiallyPossessedObject.Get()))
        return ball;
    return segment->objectPassedThrough ? dynamic_cast<Animated3DBall*>(segment->objectPassedThrough->otherObject.Get())
                                        : nullptr;
}

Animated3DBall* Animated3DPlayer::GetIncomingBall(int frame, bool includesMissingBall) const
{
    if (Animated3DBall* const ball = BallAt(frame + 1))
        return ball;
    Animated3DBall* const missed = includesMissingBall ? PotentialBallAt(frame + 1) : nullptr;
    return missed == BallAt(frame) ? nullptr : missed;
}

bool Animated3DPlayer::IsHoldingBallOnBegginingOfFrame(int frame) const
{
    const Frame& segment = *frames.at(size_t(frame));
    const Frame* const before = FrameAt(frame - 1);
    return (segment.preAction && segment.preAction->HoldsBallInTheEnd()) ||
           (segment.currentAction && segment.currentAction->HoldsBallInTheBeginning()) ||
           (before && before->currentAction && before->currentAction->HoldsBallInTheEnd());
}

void Animated3DPlayer::SetReceivedBall(Animated3DBall* ball, int frame)
{
    Frame& segment = *frames.at(size_t(frame));
    segment.potentiallyPossessedObject = ball;
    segment.objectPassedThrough.reset();
}

void Animated3DPlayer::InitializeReceivedBalls(const std::vector<Animated3DBall*>& balls)
{
    for (int i = 0; i < int(frames.size()); ++i) {
        const Frame& segment = *frames[size_t(i)];
        const QUuid onBoard = segment.referenceTo2DFrame->PossessedBall();
        Animated3DBall* nearest = nullptr;
        float distance = Numbers::NONE;
        for (Animated3DBall* const ball : balls) {
            const Frame& its = *ball->frames.at(size_t(i));
            if (ball->objectView.lock()->m_ObjectModel->m_UniqueId == onBoard) {
                nearest = ball;
                break;
            }
            const float away = Vector2::Distance(ball->PlaceOnBoard(i), PlaceOnBoard(i));
            if (its.isInField && away < distance && !Playback::IsTakenOnBoard(*ball, i)) {
                nearest = ball;
                distance = away;
            }
        }
        if (nearest)
            nearest->TryAndSetReceivingPlayer(*this, i);
    }
}

Vector3 Animated3DPlayer::GetNextForwardBallDirection(int frame) const
{
    const Animated3DBall* const ball = BallAt(frame);
    if (!ball || !ball->IsPassedOnFrame(frame))
        return GetNextForwardDirection(frame);
    const Frame& way = *ball->frames[size_t(frame)];
    Vector3 direction = way.GetLastPoint() - way.GetFirstPoint();
    direction.y = 0.0f;
    return direction.Normalized();
}

Vector3 Animated3DPlayer::GetNextForwardDirection(int frame) const
{
    for (int i = frame; i < int(frames.size()); ++i) {
        if (LengthOf(FrameAt(i)) > 0.0f)
            return frames[size_t(i)]->GetStartingForwardDirection();
        if (const Animated3DBall* const ball = BallAt(i); ball && ball->IsPassedOnFrame(i))
            return GetNextForwardBallDirection(i);
    }
    return Object()->Forward();
}

// ---- What he can do

void Animated3DPlayer::RefreshPossibleActions(int index)
{
    Frame* const segment = FrameAt(index);
    if (!segment || !actionDataReference)
        return;
    Frame* const before = FrameAt(index - 1);
    // What was chosen stays in the board even if it doesn't fit now: that may be due to how one looks at it.
    const AnimatedPlayerFrameModel& model = *segment->referenceTo2DFrame;
    Animated3DObject* const had = before ? before->potentiallyPossessedObject.Get() : nullptr;
    Animated3DObject* const gets = segment->potentiallyPossessedObject;
    Animated3DObject* const passes =
        segment->objectPassedThrough ? segment->objectPassedThrough->otherObject.Get() : nullptr;
    const auto wasMoving = [&](const Animated3DObject* ball) {
        return before && ball && ball != had && LengthOf(ball->FrameAt(index - 1)) > 0.0f;
    };
    const Animated3DBall* const incoming = before ? GetIncomingBall(index - 1, true) : nullptr;
    const bool isFree = incoming && !incoming->FrameAt(index - 1)->potentiallyPossessor;
    AnimationActionData::BlockSituation situation{
        .distance = LengthOf(before),
        .potentiallyGainsPossession = gets != nullptr,
        .firstFrame = !before,
        .lastFrame = !segment->nextFrame,
        .alreadyHadThisBallPossession = gets && gets == had,
    };
    situation.incomingBallWasPassed =
        !situation.alreadyHadThisBallPossession && !isFree && (wasMoving(gets) || wasMoving(passes));
    situation.wasHoldingThisBall =
        situation.alreadyHadThisBallPossession && before->currentAction && before->currentAction->HoldsBallInTheEnd();
    if (passes) {
        const Frame* const ball = incoming ? incoming->FrameAt(index) : nullptr;
        const bool isHis = ball && (!ball->potentiallyPossessor || ball->potentiallyPossessor.Get() == this);
        situation.potentiallyMissesBlock = !ball || !isHis || ball->pathLength == 0.0f;
    }
    situation.mayBeRebound = situation.incomingBallWasPassed && gets && segment->nextFrame &&
                             segment->nextFrame->potentiallyPossessedObject.Get() != gets &&
                             LengthOf(gets->FrameAt(index)) > 0.0f;
    if (incoming) {
        const Frame& way = *incoming->FrameAt(index - 1);
        const Vector3 his = before->GetLastPoint() - before->GetFirstPoint();
        const float angle = Vector3::Angle(his, way.GetLastPoint() - way.GetFirstPoint());
        situation.isBallComing = wasMoving(incoming);
        situation.isBallAerial = way.isFlying;
        situation.movesAcross = before->pathLength > 0.0f && angle > 35.0f && angle < 145.0f;
    }
    const auto* const ball = dynamic_cast<const Animated3DBall*>(gets);
    situation.ballLeavesOverNet = ball && ball->CrossesNet(index);
    segment->SetPossiblePreActionsAndAutomaticPreAction(*actionDataReference, situation, model.m_3DAnimationPreAction);

    segment->isReceived = ball && ball->IsReceivedOnFrame(index);
    segment->SetPlayerPossibleActionsAndAutomaticAction(
        *actionDataReference, before, gets ? gets->FrameAt(index) : nullptr, gets ? gets->FrameAt(index - 1) : nullptr,
        model.m_3DAnimationAction, model.m_IsActionMirrored);
}

// ---- Time

BodyOrientation Animated3DPlayer::GetFrameBodyOrientation(int frame) const
{
    const Frame& segment = *frames.at(size_t(frame));
    return segment.overrideOrientation.value_or(segment.referenceTo2DFrame->m_BodyOrientation);
}

bool Animated3DPlayer::BlocksAtEndOf(int frame) const
{
    const Frame* const next = FrameAt(frame + 1);
    return next && next->HasPreAction();
}

bool Animated3DPlayer::MovesBackwardsOnFrame(int frame) const
{
    constexpr float FURTHEST = 8.75f; // metres
    constexpr float FASTEST = 3.99f;
    constexpr float OPPOSITE = -0.85f;
    const Frame* const before = FrameAt(frame - 1);
    if (!isGoalkeeper || !before)
        return false;
    const Frame& segment = *frames.at(size_t(frame));
    const float larger = modelScale == 2.0f ? 1.25f : modelScale == 3.0f ? 1.5f : 1.0f;
    return Vector3::Dot(segment.GetStartingForwardDirection(), before->GetStartingForwardDirection()) < OPPOSITE &&
           GetPathLength(frame) <= FURTHEST * larger * (BallAt(frame) ? 0.5f : 1.0f) && segment.maxSpeed <= FASTEST &&
           !MovesBackwardsOnFrame(frame - 1);
}

float Animated3DPlayer::GetMaxSpeed(int frame) const
{
    const BodyOrientation orientation = GetFrameBodyOrientation(frame);
    const bool isSideways = orientation == BodyOrientation::RightFoot || orientation == BodyOrientation::LeftFoot;
    const bool isBackwards = orientation == BodyOrientation::Back;
    const float fastest = QualityDefines::Animations3DSettings().playerMaxSpeed / 3.6f;
    if (Board3DManager::inEightBitMode)
        return fastest * (isBackwards ? 0.6f : isSideways || (isGoalkeeper && BlocksAtEndOf(frame)) ? 0.8f : 1.0f);
    const Action* const action = frames.at(size_t(frame))->currentAction;
    float speed;
    const bool carriesIt = !isGoalkeeper && action && action->triggeType == TRIGGER_TYPE::MOTION; // as in rugby
    if (action && action->HoldsBallInTheEnd() && !carriesIt)
        speed = isBackwards ? 3.0f : 4.0f;
    else if (isGoalkeeper && BlocksAtEndOf(frame))
        speed = 7.64f;
    else
        speed = isSideways ? 7.02f : isBackwards ? 3.99f : fastest;
    const size_t model = size_t(player3dRealModelType);
    return speed *
           (model < std::size(TeamModel::PLAYER_3D_SCALE_TO_MALE) ? TeamModel::PLAYER_3D_SCALE_TO_MALE[model] : 1.0f);
}

float Animated3DPlayer::GetFramePathLengthDelta(int frame) const
{
    if (!isGoalkeeper || !m_Body || !BlocksAtEndOf(frame))
        return 0.0f;
    const float way = frames[size_t(frame)]->pathLength;
    const float ofBlock = frames[size_t(frame) + 1]->preAction->ActionFrameSetup->deltaPath.Length();
    return -std::min(ofBlock * Size() * modelScale, way);
}

float Animated3DPlayer::GetFrameDelayTime(int frame) const
{
    return Animated3DObject::GetFrameDelayTime(frame) * TimeForActions();
}

float Animated3DPlayer::GetFrameFinalAntecipationTime(int frame) const
{
    return Animated3DObject::GetFrameFinalAntecipationTime(frame) * TimeForActions();
}

void Animated3DPlayer::Follow(Frame::CurveRequest request, int index)
{
    constexpr int TRIES = 10;
    constexpr float CLOSE_ENOUGH = 0.005f;
    Frame& frame = *frames.at(size_t(index));
    const float way = GetPathLength(index) / modelScale;
    request.forceStop = request.finalSpeed == 0.0f;
    request.ignoreGKDelayTimes = !m_Body;
    request.timeMultiplier = TimeForActions();
    for (int i = 0; i <= TRIES; ++i) {
        frame.GenerateCurve(request);
        const float area = frame.speedCurve.GetArea();
        const float ratio = way > 0.0f && area > 0.0f ? way / area : 1.0f;
        if (std::abs(ratio - 1.0f) <= CLOSE_ENOUGH)
            return;
        request.maxSpeed *= ratio;
        if (i == 0) { // the whole curve, once; then its top alone
            request.startingSpeed *= ratio;
            request.finalSpeed *= ratio;
        }
    }
}

namespace {

/// With which he comes into a segment.
float ArrivalSpeed(const Frame* before)
{
    return before && !before->speedCurve.Keys().empty() ? before->speedCurve.GetLastKeyframe().value : 0.0f;
}

} // namespace

/// That he will need, as far as that is known.
float Animated3DPlayer::MeanSpeed(int index) const
{
    const float time = frames.at(size_t(index))->frameCalculatedTotalTime - GetTotalAdditionalTimeForFrame(index);
    return time > 0.0f ? GetPathLength(index) / modelScale / time : Numbers::NONE;
}

void Animated3DPlayer::SetTotalTime(int index, float totalTime, bool willDeaccelerate)
{
    const float way = GetPathLength(index) / modelScale;
    const float rest = std::max(totalTime - GetTotalAdditionalTimeForFrame(index), 0.01f);
    const float topSpeed = way / rest;
    Follow({.startingSpeed = ArrivalSpeed(FrameAt(index - 1)),
            .maxSpeed = topSpeed,
            .finalSpeed = willDeaccelerate ? 0.0f : std::min(topSpeed, MeanSpeed(index + 1)),
            .totalTime = totalTime},
           index);
}

float Animated3DPlayer::SetTopSpeed(int index, bool willDeaccelerate)
{
    const float way = GetPathLength(index) / modelScale;
    const float additional = GetTotalAdditionalTimeForFrame(index);
    const float topSpeed = GetMaxSpeed(index);
    Frame::CurveRequest request{.startingSpeed = ArrivalSpeed(FrameAt(index - 1)),
                                .maxSpeed = topSpeed,
                                .finalSpeed = willDeaccelerate ? 0.0f : topSpeed,
                                .totalTime = way / topSpeed + additional,
                                .forceStop = willDeaccelerate,
                                .ignoreGKDelayTimes = !m_Body,
                                .timeMultiplier = TimeForActions()};
    Frame& frame = *frames.at(size_t(index));
    frame.GenerateCurve(request);
    const float area = frame.speedCurve.GetArea();
    request.totalTime = additional + way / topSpeed * (way > 0.0f && area > 0.0f ? way / area : 1.0f);
    const float totalTime = request.totalTime;
    Follow(request, index);
    return totalTime;
}

// ---- Playing

void Animated3DPlayer::BeginMove(int frame, bool isFirstOfPlay)
{
    Animated3DObject::BeginMove(frame, isFirstOfPlay);
    const Frame& segment = *frames.at(size_t(frame));
    isMoving = true;
    m_Ball = BallAt(frame);
    if (m_Body && !IsBlocking())
        m_Body->Controller.Set("isMirrored", segment.referenceTo2DFrame->m_IsActionMirrored);
    m_Path = segment.path;
    m_PathLength = segment.pathLength;
    m_TotalTime = std::min(GetTotalTime(frame), segment.frameCalculatedTotalTime);
    m_Meeting.reset();
    m_TimeShare = -1.0f;
    m_IsCarried = IsCarried(); // he lands first
    m_AdditionalRotation = ORIENTATION[size_t(GetFrameBodyOrientation(frame))];
    if (m_AdditionalRotation == 0.0f && MovesBackwardsOnFrame(frame))
        m_AdditionalRotation = BACKWARDS;
    if (m_Ball && !m_Ball->IsPassedOnFrame(frame) && segment.nextFrame && BallAt(frame + 1) != m_Ball.Get()) {
        m_Ball->Drop(); // he leaves it there
        LoseBall();
    }
    if (m_Body && m_Body->Controller.Current().Length == 0.0f) // a manner of moving that he chose before
        m_Body->Controller.Set("performingAction", 0);
    const bool holds = IsHoldingBallOnBegginingOfFrame(frame);
    if (m_Body)
        m_Body->Controller.Set("holdsBall", holds && m_Ball);
    if (m_Ball && holds && !m_Ball->IsHeldBy(*this))
        m_Ball->Hold(*this, 1.0f, 1.0f);
    PrepareBlock(frame);
    if (isFirstOfPlay && m_Body) {
        m_Body->Controller.Set("actionThumbId", -1);
        m_Body->Controller.Set("muteIdle", 1);
        if (const Action* const action = segment.partialAction) {
            m_Body->Controller.Set("isMirrored", segment.isCurrentActionMirred);
            m_Body->Controller.Play(action->animationStateName.toStdString(), ShareBefore(*action));
        }
    }
    Look(frame, true);
}

/// Before a ball that he goes for he runs to where the block begins, and looks at the ball.
void Animated3DPlayer::PrepareBlock(int frame)
{
    const Animated3DBall* const ball = BlocksAtEndOf(frame) ? GetIncomingBall(frame, true) : nullptr;
    if (!ball || !m_Body || ball == BallAt(frame))
        return;
    const Frame& segment = *frames[size_t(frame)];
    const Frame& way = *ball->frames[size_t(frame)];
    const FrameTime& block = *segment.nextFrame->preAction->ActionFrameSetup;
    Vector3 his = segment.GetLastPoint() - segment.GetFirstPoint();
    his.y = 0.0f;
    const Vector3 from = way.GetFirstPoint();
    if (m_Path.size() > 1 && !(block.deltaPath == Vector2{})) {
        const Vector3 forward = his.Normalized();
        Vector3 side{-forward.z, 0.0f, forward.x};
        if (Vector3::Dot(side, from - segment.GetFirstPoint()) < 0.0f)
            side = -side;
        const float scale = Size() * modelScale;
        const Vector3 end = segment.GetLastPoint() + (forward * block.deltaPath.x + side * block.deltaPath.y) * scale;
        const bool isPast = Vector3::Dot(end - segment.GetFirstPoint(), forward) <= 0.0f;
        m_Path = Paths::WithNewEnds(m_Path, segment.GetFirstPoint(), isPast ? segment.GetFirstPoint() : end);
        m_PathLength = Paths::CurveLength(m_Path);
    }
    if (m_PathLength == 0.0f || !isGoalkeeper)
        return;
    // Forwards or backwards if the ball comes along his way, else with side steps.
    const std::optional<float> ahead = YawOf(his);
    const std::optional<float> toBall = YawOf(from - segment.GetLastPoint());
    if (ahead && toBall) {
        const float angle = Difference(*ahead, *toBall);
        m_AdditionalRotation = std::abs(angle) < 45.0f    ? 0.0f
                               : std::abs(angle) > 135.0f ? 180.0f
                               : angle > 0                ? 90.0f
                                                          : -90.0f;
    }
}

void Animated3DPlayer::StepMove(float seconds)
{
    const Frame& segment = *frames[size_t(m_Frame)];
    const float time = Playback::elapsedTime;
    const float before = std::exchange(m_TimeShare, m_TotalTime > 0.0f ? time / m_TotalTime : 1.0f);
    const float speed = segment.speedCurve.Evaluate(time);
    const Vector3 placeBefore = Object()->Position();
    currentSpeed = {speed, 0.0f};
    m_Velocity = {};

    const float way = (segment.speedCurve.Evaluate(time - seconds) + speed) / 2.0f * seconds * modelScale;
    m_Share = m_PathLength > 0.0f ? std::min(m_Share + way / m_PathLength, 1.0f) : 1.0f;
    if (time >= m_TotalTime - 1e-4f) {
        isMoving = false;
        if (Numbers::Approximately(m_TotalTime, segment.frameCalculatedTotalTime))
            m_Share = 1.0f;
    }
    m_IsCarried = IsCarried();
    const Vector3 place = Paths::PointOnPath(m_Path, m_Share, m_PathLength);
    if (m_IsCarried) {
        m_Aside = placeBefore - place;
    } else {
        constexpr float COMES_BACK = 6.0f; ///< share of the way a second
        m_Aside = m_Aside * std::max(1.0f - COMES_BACK * seconds, 0.0f);
        Object()->SetPosition(place + m_Aside);
        if (m_Share < 1.0f) {
            const Vector3 ahead = Paths::PointOnPath(m_Path, m_Share + 0.01f, m_PathLength) - place;
            m_Velocity = Vector3{ahead.x, 0.0f, ahead.z}.Normalized() * speed;
        }
    }
    for (const Frame::ActionTrigger& trigger : segment.actionTriggers) {
        if (trigger.doActionTimePercent > m_TimeShare || trigger.doActionTimePercent <= before)
            continue;
        // His body moves on by a whole picture after this, and has to meet the ball to the moment.
        const Clip* const clip = PlayerBody::ClipOf(int(trigger.action->type));
        const float since = time - trigger.doActionTimePercent * m_TotalTime;
        if (m_Body)
            m_Body->Controller.Set("actionNormalizedTime",
                                   clip ? (since - Playback::pictureTime) / clip->Length : 0.0f);
        if (trigger.action->triggeType == TRIGGER_TYPE::PRE_ACTION)
            StartPreAction(*trigger.action);
        else if (trigger.action->triggeType != TRIGGER_TYPE::PASS || m_Ball || BallAt(m_Frame + 1))
            StartAction(trigger);
    }
    Turn(speed, seconds);
    TakeBallAlong(placeBefore, speed, seconds);
}

void Animated3DPlayer::Face(float yaw)
{
    Object()->SetEuler({0, yaw, 0});
}

void Animated3DPlayer::TurnTowards(float yaw, float share)
{
    const float now = Object()->Euler().y;
    Face(now + Difference(now, yaw) * std::min(share, 1.0f));
}

void Animated3DPlayer::Turn(float speed, float seconds)
{
    if (m_BlockYaw) {
        constexpr float BLOCK_TURN_TIME = 0.1f;
        TurnTowards(*m_BlockYaw, seconds / BLOCK_TURN_TIME);
        if (std::abs(Difference(Object()->Euler().y, *m_BlockYaw)) < 0.5f)
            m_BlockYaw.reset();
        return;
    }
    if (m_IsCarried || IsBlocking())
        return;
    const bool isPassing = m_Body && m_Body->Controller.Is("isPassing");
    const std::optional<float> ahead = speed > 0.0f && m_Share < 1.0f ? YawOf(m_Velocity) : std::nullopt;
    if (ahead && isPassing && m_WhereToLook) {
        constexpr float WHILE_RUNNING = 40.0f;
        TurnTowards(*ahead + std::clamp(Difference(*ahead, *m_WhereToLook), -WHILE_RUNNING, WHILE_RUNNING),
                    TURN_RATE * seconds);
    } else if (ahead && !isPassing) {
        const float yaw = *ahead + m_AdditionalRotation;
        if (std::abs(Difference(Object()->Euler().y, yaw)) > TURNS_FROM || m_AdditionalRotation != 0.0f)
            TurnTowards(yaw, TURN_RATE * seconds * (m_AdditionalRotation != 0.0f ? 2.0f : 1.0f));
    } else if (m_WhereToLook) {
        TurnTowards(*m_WhereToLook, TURN_RATE * seconds);
    }
}

void Animated3DPlayer::TakeBallAlong(Vector3 before, float speed, float seconds)
{
    if (!m_Ball || m_Ball->IsHeldBy(*this))
        return;
    const float yaw =
        (Object()->Euler().y - (m_AdditionalRotation == BACKWARDS ? 0.0f : m_AdditionalRotation)) * Numbers::RADIANS;
    const Vector3 forward{std::sin(yaw), 0.0f, std::cos(yaw)};
    const Vector3 place = Object()->Position();
    Vector3 target = place + forward * ((1.0f + speed * 0.1f) * BALL_DISTANCE * modelScale);
    float follows = BALL_FOLLOWS;
    if (m_Meeting) { // his foot is on its way there
        target = FromHisFrame(m_Meeting->Ball);
        follows *= 2.0f;
    }
    const Vector3 now = m_Ball->Place() + place - before;
    m_Ball->MoveAlong(Vector3::Mix(now, target, std::min(follows * seconds, 1.0f)));
}

void Animated3DPlayer::StopMovement()
{
    Animated3DObject::StopMovement();
    m_Velocity = {};
    m_BlockYaw.reset();
    m_Meeting.reset();
    m_IsCarried = false;
    m_Aside = {};
    if (m_Body)
        for (const Parameter parameter : {Parameter("muteIdle"), Parameter("performingAction")})
            m_Body->Controller.Set(parameter, 0);
}

void Animated3DPlayer::SetFrame(int frame, bool isPlaying)
{
    const Frame& segment = *frames.at(size_t(frame));
    if (isPlaying && !ComesOnAt(frame)) { // he is there, or about to land
        Object()->SetActive(segment.isInField);
        if (!segment.nextFrame && m_Ball && m_Body && m_Body->Controller.Is("dribbles")) { // and takes it up
            m_Body->Controller.Set("performingAction", 0);
            m_Ball->Release();
            m_Ball->Hold(*this, 1.0f, 1.0f);
        }
        return;
    }
    Animated3DObject::SetFrame(frame, isPlaying);
    StopMovement();
    m_Frame = frame;
    Look(frame, false);
    const bool holds = IsHoldingBallOnBegginingOfFrame(frame);
    m_Ball = BallAt(frame);
    if (isPlaying && m_Ball && !m_Ball->ComesOnAt(frame))
        m_Ball = nullptr; // it finds its way to him
    if (m_Body) {
        m_Body->Jump();
        m_Body->Controller.Set("isGoalkeeper", isGoalkeeper);
        m_Body->Controller.Set("holdsBall", holds && m_Ball);
        m_Body->Controller.Set("isMirrored", segment.referenceTo2DFrame->m_IsActionMirrored);
        m_Body->Controller.Play(isGoalkeeper ? "Movements GK" : "Movements");
        m_Body->Controller.Play(holds && m_Ball ? "Holds ball" : "Hands free");
    }
    RefreshActionThumb();
    if (!m_Ball)
        return;
    const Action* const action = segment.ActionAtStart();
    if (m_Body && action && (action->triggeType == TRIGGER_TYPE::PASS || action == segment.preAction))
        MeetBall(*action, segment.isCurrentActionMirred);
    const Vector3 place = m_Meeting ? FromHisFrame(m_Meeting->Ball)
                                    : Object()->Position() + Object()->Forward() * (BALL_DISTANCE * modelScale);
    m_Ball->Release();
    m_Ball->PutAt({place.x, holds ? 0.0f : m_Ball->GetInitialHeightForFrame(frame), place.z});
    if (holds && m_Body) {
        m_Ball->Hold(*this, 1.0f, 1.0f);
        m_Ball->StepAfterPlayers(1.0f); // his hands need no time
    }
}

void Animated3DPlayer::RefreshActionThumb()
{
    if (!m_Body || Playback::isPlaying)
        return;
    AnimationController& controller = m_Body->Controller;
    const Frame& segment = *frames.at(size_t(m_Frame));
    const Action* const action = segment.ActionAtStart();
    if (action && action->triggeType != TRIGGER_TYPE::MOTION) {
        controller.Set("actionThumbNormalizedTime", ShareBefore(*action));
        controller.Set("actionThumbId", float(action->type));
        controller.Set("isMirrored", segment.isCurrentActionMirred);
        controller.SetTrigger("showActionThumb");
    } else {
        controller.Set("actionThumbId", -1);
    }
    StepBody(0.0f);
}

void Animated3DPlayer::PlayIdleAnimation()
{
    const bool isCoach = objectView.lock()->m_ObjectType() != ObjectModel::OBJECT_TYPE::PLAYER;
    const bool isAtBall = m_Ball && m_Ball->Place().y > 0.0f; // without his hands or head it would hang in the air
    if (m_Body && !isGoalkeeper && !isCoach && !isAtBall && !Playback::isPlaying)
        m_Body->Controller.SetTrigger("doIdleVariation");
}

bool Animated3DPlayer::IsIdling() const
{
    return m_Body && m_Body->IsIdling();
}

// ---- Actions

void Animated3DPlayer::MeetBall(const Action& action, bool isMirrored)
{
    m_Meeting.reset();
    const Clip* const clip = PlayerBody::ClipOf(int(action.type));
    if (!clip || action.AntecipationTime() == 0.0f)
        return;
    BodyPoser body = m_Body->Shown();
    Vector3 ball = clip->BallAt(clip->Contact, body);
    ball.x *= isMirrored ? -1.0f : 1.0f;
    m_Meeting = {clip, ball, isMirrored};
}

std::optional<Vector3> Animated3DPlayer::MeetingPlace() const
{
    if (!m_Meeting)
        return {};
    const Vector3 place = FromHisFrame(m_Meeting->Ball);
    if (!m_IsCarried)
        return place - Object()->Position() + frames[size_t(m_Frame)]->GetLastPoint();
    const Clip& clip = *m_Meeting->How;
    const Vector2 way = (clip.Way(clip.Contact) - clip.Way(m_Body->Controller.On(0).back().Time)) * Size();
    return place + FromHisFrame({m_Meeting->IsMirrored ? -way.x : way.x, 0.0f, way.y}) - Object()->Position();
}

void Animated3DPlayer::StartAction(const Frame::ActionTrigger& trigger)
{
    if (!m_Body)
        return;
    AnimationController& controller = m_Body->Controller;
    const bool isRightFootComing = m_Body->IsRightFootComing();
    controller.Set("actionId", float(trigger.action->type));
    controller.Set("isMirrored", trigger.isMirrored);
    controller.Set("mirrorFootForMovingPass", trigger.isMirrored ? isRightFootComing : !isRightFootComing);
    controller.SetTrigger("doAction");
    const bool onTheRun = trigger.action->type == Frame::ACTION_TYPE::SOCCER_PASS && currentSpeed.x > 0.3f;
    MeetBall(*trigger.action, onTheRun ? !isRightFootComing : trigger.isMirrored);
    if (trigger.action->triggeType == TRIGGER_TYPE::PASS)
        LookForPass(trigger.antecipatedFromNextFrame ? m_Frame + 1 : m_Frame);
}

/// To where the ball will go, without turning his back to where it comes from.
void Animated3DPlayer::LookForPass(int frame)
{
    const Animated3DBall* const ball = BallAt(frame);
    if (!ball)
        return;
    m_WhereToLook = YawOf(GetNextForwardBallDirection(frame));
    const Frame& way = *ball->frames[size_t(m_Frame)];
    if (frame == m_Frame || ball == m_Ball.Get() || way.pathLength == 0.0f || !m_WhereToLook)
        return;
    constexpr float FURTHEST = 60.0f;
    if (const std::optional<float> coming = YawOf(way.GetFirstPoint() - way.GetLastPoint()))
        m_WhereToLook = *coming + std::clamp(Difference(*coming, *m_WhereToLook), -FURTHEST, FURTHEST);
}

void Animated3DPlayer::StartPreAction(const Action& action)
{
    if (!m_Body)
        return;
    const Animated3DBall* const ball = GetIncomingBall(m_Frame, true);
    const Frame& segment = *frames[size_t(m_Frame)];
    bool toHisRight = false;
    if (ball && ball != BallAt(m_Frame)) {
        const Frame& way = *ball->frames[size_t(m_Frame)];
        std::optional<float> yaw = YawTo(way.GetFirstPoint());
        if (action.ActionFrameSetup->ballOffsetDirection == FrameTime::BALL_OFFSET_DIRECTION::PLAYER_PATH) {
            // Across his way, to the side that the ball comes from.
            const Vector3 his = segment.GetLastPoint() - segment.GetFirstPoint();
            const Vector3 side{-his.z, 0.0f, his.x};
            const Vector3 coming = way.GetFirstPoint() - way.GetLastPoint();
            if (const auto across = YawOf(Vector3::Dot(side, coming) >= 0.0f ? side : -side); across && yaw)
                yaw = across;
        }
        m_BlockYaw = yaw;
        if (yaw) {
            const Vector3 right = Quaternion::FromEuler({0, *yaw, 0}) * Vector3(1, 0, 0);
            const Vector3 there = action.Travels() ? segment.GetLastPoint() : way.GetLastPoint();
            toHisRight = Vector3::Dot(right, there - Object()->Position()) > 0.0f;
        }
    }
    AnimationController& controller = m_Body->Controller;
    controller.Set("isMirrored", toHisRight);
    controller.Set("actionId", float(action.type));
    controller.SetTrigger("doPreAction");
    MeetBall(action, toHisRight);
    m_IsCarried = action.Travels();
}

void Animated3DPlayer::LoseBall()
{
    m_Ball = nullptr;
    if (m_Body)
        m_Body->Controller.Set("holdsBall", 0);
}

void Animated3DPlayer::Listen(const AnimationController::Call& call)
{
    Called(call);
    if (!Playback::isPlaying)
        return;
    if (call.Operation == "PassFinished") // another ball may be on its way to him
        Look(m_Frame, true);
    // Hands take the ball that he has, or that has just come to them.
    Animated3DBall* const ball = m_Ball ? m_Ball.Get() : GetIncomingBall(m_Frame, false);
    if (call.Operation == "DoPass")
        m_Meeting.reset();
    if (!ball)
        return;
    if (call.Operation.starts_with("Hold") || call.Operation.starts_with("Release"))
        m_Body->Controller.Set("holdsBall", call.Operation == "HoldBoth");
    if (call.Operation == "HoldBoth")
        ball->Hold(*this, 1.0f, 1.0f);
    else if (call.Operation == "HoldLeft")
        ball->Hold(*this, 1.0f, 0.0f);
    else if (call.Operation == "HoldRight")
        ball->Hold(*this, 0.0f, 1.0f);
    else if (call.Operation == "Release" && ball->IsHeldBy(*this))
        ball->Drop();
    else if (call.Operation == "ReleaseBounce" && ball->IsHeldBy(*this))
        ball->DropToBounce(call.Number * Size());
}

// ---- Where he looks

std::optional<float> Animated3DPlayer::YawTo(Vector3 place) const
{
    return YawOf(place - Object()->Position());
}

void Animated3DPlayer::RefreshLookAt()
{
    if (FrameAt(Playback::currentFrame))
        Look(Playback::currentFrame, false);
}

/// While something is played he turns there by and by, and after a block.
void Animated3DPlayer::Look(int index, bool isPlaying)
{
    const Frame* const segment = FrameAt(index);
    if (!segment)
        return;
    m_WhereToLook.reset();
    const auto lookAt = [this, isPlaying](std::optional<float> yaw) {
        m_WhereToLook = yaw;
        if (yaw && !isPlaying)
            Face(*yaw);
    };
    const bool isLast = !segment->nextFrame;
    const Animated3DBall* const own = BallAt(index);
    const Animated3DBall* const incoming = GetIncomingBall(index, true);
    if (!isLast) {
        if (incoming && ((incoming != own && incoming->frames[size_t(index)]->isInField) || BlocksAtEndOf(index)))
            return lookAt(YawTo(incoming->frames[size_t(index)]->GetFirstPoint()));
        if (BlocksAtEndOf(index))
            return;
    }
    if (!isLast && own && own != incoming)
        return lookAt(YawTo(own->frames[size_t(index)]->GetLastPoint()));

    const bool isStill = segment->pathLength <= 1.0f || isLast;
    const BodyOrientation orientation = GetFrameBodyOrientation(index);
    if (isStill && !(isLast && isPlaying)) {
        const float angle = segment->referenceTo2DFrame->m_Angle;
        if (orientation == BodyOrientation::FreeAngle)
            return lookAt(angle);
        const Animated3DBall* const closest = Playback::GetClosestBall(segment->GetFirstPoint(), index);
        if (!closest)
            return lookAt(angle);
        if (closest != own)
            return lookAt(YawTo(closest->frames[size_t(index)]->GetFirstPoint()));
        const int other = isLast ? index - 1 : index + 1; // he looks as he will, or did
        if (!isPlaying && FrameAt(other) && (isLast || index < int(frames.size()) - 2))
            Look(other, false);
        return;
    }
    if (isPlaying || isLast)
        return;
    if (const std::optional<float> ahead = YawOf(segment->GetStartingForwardDirection()))
        Face(*ahead + ORIENTATION[size_t(orientation)]);
}

// ---- His body

Vector3 Animated3DPlayer::FromHisFrame(Vector3 place) const
{
    const PlayerBody::Placement his = Placement();
    return his.Position + Quaternion::FromEuler({0, his.Yaw, 0}) * place * his.Scale;
}

PlayerBody::Placement Animated3DPlayer::Placement() const
{
    return {Object()->Position(), Object()->Euler().y, m_Figure->WorldScale().x};
}

bool Animated3DPlayer::IsPerson() const
{
    const auto* const renderer = Object()->FindBelow<ModelRenderer>(true);
    return renderer && renderer->CurrentModel() && renderer->CurrentModel()->Poses().size() > 1;
}

void Animated3DPlayer::SetEightBitMode(bool active)
{
    auto* const body = Object()->FindBelow<ModelRenderer>(true);
    if (!body)
        return;
    if (active && !m_Pixels) {
        SceneObject* const pixels = SceneObject::Create(QStringLiteral("Pixels"), body->Object()->Parent());
        m_Pixels = pixels->Add<PixelObject>();
        if (const auto* const looks = Object()->Find<PlayerColorSetup>())
            m_Pixels->SetColors(looks->EightBitColors());
    }
    body->Object()->SetActive(!active);
    if (m_Pixels)
        m_Pixels->Object()->SetActive(active);
    if (frames.empty())
        return;
    if (!IsPerson())
        MakeBody();
    if (!Playback::isPlaying)
        SetFrame(Playback::currentFrame, false);
}

void Animated3DPlayer::StepBody(float seconds)
{
    if (!m_Body)
        return;
    AnimationController& controller = m_Body->Controller;
    const Vector3 velocity = Quaternion::FromEuler({0, -Object()->Euler().y, 0}) * m_Velocity *
                             (1.0f / (Size() * AnimationActionData::PACE));
    controller.Enabled = !isPaused;
    controller.Speed = playbackSpeed;
    controller.Set("forwardSpeed", velocity.z);
    controller.Set("sidewaysSpeed", velocity.x);
    PlayerBody::Placement placement = Placement();
    const Vector3 before = placement.Position;
    m_Body->Step(seconds, placement);
    if (!(placement.Position == before))
        Object()->SetPosition(placement.Position);
    if (m_Pixels && Board3DManager::inEightBitMode)
        m_Pixels->Show(PixelPictures::Of(*m_Body, m_Pixels->Shown()));
    if (auto* const poses = Object()->Find<PoseController>(); poses && IsPerson())
        poses->Show(m_Body->Shown().Pose());
}

Vector3 Animated3DPlayer::HeldBallPlace(float left, float right) const
{
    if (!m_Body)
        return Object()->Position();
    const PlayerBody::Placement his = Placement();
    const Vector3 ball = m_Body->Controller.Is("dribbles") ? m_Body->DribbledBall() : m_Body->HeldBall(left, right);
    const Vector3 place = FromHisFrame(ball);
    return {place.x, std::max(ball.y * his.Scale / modelScale - RADIUS_OF_BALL, 0.0f), place.z};
}

Vector3 Animated3DPlayer::FootPlace(BodyBone toes) const
{
    if (!m_Body)
        return Object()->Position();
    return FromHisFrame(m_Body->Shown().Place(toes));
}
