/*
 * Plays a board's key frames in 3D by moving a shared list of animated objects from one key frame
 * to the next. AddObject fills the lists, and InitializeAnimation must follow it to prepare
 * frames, actions and ball paths. PlayFrameInterval times its segments before it begins the first.
 * From then on OnFrame drives Advance, which moves the objects and, once nobody moves, switches to
 * the next key frame and begins the next segment. The shared flags isPlaying and m_IsMoving decide
 * whether a picture moves on, holds the last key frame or lets players idle.
 */
#include "animation3d/AnimatedBoard3DManager.h"

#include "animation3d/Animated3DBall.h"
#include "animation3d/Animated3DPlayer.h"
#include "animation3d/Static3DObject.h"
#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/PathInk.h"
#include "debug/PlayerStep.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "scene2d/ink/StrokesParent.h"
#include "shell/QualityDefines.h"
#include "shell/UserSettings.h"
#include "tools/effects/MovementTrails.h"
#include "view3d/Board3DManager.h"
#include "view3d/SelectionDisk.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/input/Object3DManipulator.h"

#include <algorithm>
#include <numeric>
#include <ranges>

namespace {

Handle<AnimatedBoard3DManager> s_Instance;

constexpr float REST = 1.0f;           ///< seconds on the last key frame
constexpr float NEARLY_WHOLE = 0.001f; ///< of a picture
constexpr Vector2 IDLE_PAUSE{6.0f, 12.0f};

// Picks the objects of one kind by dynamic_cast, in the order of the list; a handle that gives
// null is left out too. The raw pointers are collected anew at each call and are meant for
// immediate use.
template <class Kind>
std::vector<Kind*> Those(const std::vector<Handle<Animated3DObject>>& objects)
{
    std::vector<Kind*> those;
    for (const Handle<Animated3DObject>& object : objects)
        if (auto* const one = dynamic_cast<Kind*>(object.Get()))
            those.push_back(one);
    return those;
}

// Says no as well when the object has no such frame, so a yes also means that the frame can be
// dereferenced.
bool IsInField(const Animated3DObject& object, int frame)
{
    const Frame* const segment = object.FrameAt(frame);
    return segment && segment->isInField;
}

/// Whoever looks through a player's eyes looks ahead again.
void LookAhead()
{
    if (TBOrbit* const camera = Board3DManager::GetCurrentTBOrbit(); camera && camera->followCamera)
        camera->ResetCameraParameters();
}

void FadeDisk(void (SelectionDisk::*fade)())
{
    if (SelectionDisk* const disk = FollowTap::selectionDisk)
        (disk->*fade)();
}

} // namespace

AnimatedBoard3DManager* AnimatedBoard3DManager::instance()
{
    return s_Instance;
}

void AnimatedBoard3DManager::OnCreated()
{
    s_Instance = this;
}

// An object that has both kinds counts as animated, and one that has neither is ignored.
// ShowHeights later locks the view that is linked here, so the view must live as long as its
// object is listed.
void AnimatedBoard3DManager::AddObject(SceneObject* object, const std::shared_ptr<AnimatedObjectView>& view)
{
    if (auto* animated = object->Find<Animated3DObject>()) {
        animated->objectView = view;
        animatedObjects.emplace_back(animated);
    } else if (auto* still = object->Find<Static3DObject>()) {
        still->objectView = view;
        staticObjects.emplace_back(still);
    }
}

void AnimatedBoard3DManager::Set8bitMode(bool active)
{
    for (Animated3DPlayer* player : Players())
        player->SetEightBitMode(active);
    for (Animated3DBall* ball : Balls())
        ball->SetEightBitMode(active);
}

std::vector<Animated3DPlayer*> AnimatedBoard3DManager::Players() const
{
    return Those<Animated3DPlayer>(animatedObjects);
}

std::vector<Animated3DBall*> AnimatedBoard3DManager::Balls() const
{
    return Those<Animated3DBall>(animatedObjects);
}

// ---- Preparing

void AnimatedBoard3DManager::InitializeAnimation()
{
    const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
    numberOfFrames = board ? board->m_NumberOfFrames : 0;
    if (!board) {
        SetSpeed(1.0f);
        for (Animated3DPlayer* player : Players())
            player->InitializePose();
        ShowHeights();
        return;
    }
    PathInk::isHidden = true;
    SetSpeed(board->GetSpeedFactor());
    InitializeObjectsFrames();
    ShowHeights();
    SetFrame(board->m_CurrentFrame);
    m_IdleCooldown = Random::Shared().Float(IDLE_PAUSE.x, IDLE_PAUSE.y);
}

// Works in steps that must keep their order: every object gets its frames, then players are given
// the balls they may receive, then possible actions are refreshed, and ball paths are adjusted
// last.
void AnimatedBoard3DManager::InitializeObjectsFrames()
{
    for (const auto& object : animatedObjects)
        object->InitializeFrames();
    const std::vector<Animated3DBall*> balls = Balls();
    for (Animated3DPlayer* player : Players())
        player->InitializeReceivedBalls(balls);
    InitializeAutomaticAndPossibleActions();
    AdjustBallPaths();
}

// Puts everyone on the current key frame directly and not through SetFrame, so the board's
// selection and a pause stay as they are and FrameShown is not raised.
void AnimatedBoard3DManager::RenewPossession()
{
    InitializeObjectsFrames();
    for (const auto& object : animatedObjects)
        object->SetFrame(currentFrame, false);
}

void AnimatedBoard3DManager::ShowHeights()
{
    const bool isAnimated = numberOfFrames > 0;
    // On an animated board an animated object is passed over unless its manipulator allows
    // elevation there; static objects are handled on either kind of board.
    const auto show = [isAnimated](SceneObject& object, const AnimatedObjectView& view) {
        auto* const manipulator = object.Find<Object3DManipulator>();
        if (!manipulator ||
            (isAnimated && !manipulator->allowElevationAngleOnAnimation && !object.Find<Static3DObject>()))
            return;
        if (manipulator->allowElevation)
            manipulator->SetHeight(Board3DManager::RaisedHeight(view) + manipulator->minHeight);
        // The angle is that of the first key frame in which the object is in the field, or the
        // view's own if there is none.
        const auto inField = std::ranges::find_if(view.m_FrameList, &AnimatedPlayerFrameModel::m_InField);
        if (manipulator->allowRotation && !object.Find<Animated3DPlayer>())
            manipulator->SetRotation(inField == view.m_FrameList.end() ? view.m_Angle : (*inField)->m_Angle);
    };
    for (const auto& object : animatedObjects)
        show(*object->Object(), *object->objectView.lock());
    for (const auto& object : staticObjects)
        show(*object->Object(), *object->objectView.lock());
}

void AnimatedBoard3DManager::InitializeAutomaticAndPossibleActions()
{
    for (Animated3DPlayer* player : Players())
        for (int frame = 0; frame < numberOfFrames; ++frame)
            player->RefreshPossibleActions(frame);
}

void AnimatedBoard3DManager::AdjustBallPaths()
{
    for (Animated3DBall* ball : Balls())
        for (int frame = 0; frame < numberOfFrames; ++frame)
            ball->AdjustPathsForFrame(frame);
}

void AnimatedBoard3DManager::RecalculatepathsAndActions()
{
    // AdjustBallPaths may have changed the paths before, so they are restored first; otherwise one
    // adjustment would build on another.
    for (const auto& object : animatedObjects)
        object->RestoreOriginalPaths();
    InitializeAutomaticAndPossibleActions();
    AdjustBallPaths();
    if (numberOfFrames > 0)
        for (const auto& object : animatedObjects)
            object->SetFrame(currentFrame, isPlaying);
}

void AnimatedBoard3DManager::CleanUp()
{
    // The recording ends before the objects go. StopAnimation must run before the lists are
    // cleared, because it tells each listed object to stop.
    m_Film.End();
    if (isPlaying)
        StopAnimation();
    animatedObjects.clear();
    staticObjects.clear();
    m_IdleQueue.clear();
    numberOfFrames = 0;
    PathInk::isHidden = false;
    StrokesParent::ChangeTo2D();
}

Animated3DBall* AnimatedBoard3DManager::GetClosestBall(Vector3 place, int frame)
{
    constexpr float MOVES = 1.0f;
    // Pairs compare their first members first, and false sorts before true, so distance decides
    // only between two moving balls or two resting ones. A ball whose path of 20 ends 5 away beats
    // one that rests 1 away.
    const auto rank = [place, frame](const Animated3DBall* ball) {
        const Frame& way = *ball->frames[size_t(frame)];
        return std::pair(way.pathLength <= MOVES, Vector3::Distance(way.GetLastPoint(), place));
    };
    Animated3DBall* closest = nullptr;
    // IsInField is asked first because rank dereferences the frame. On a tie the earlier ball
    // stays, and without a ball in the field the result is null.
    for (Animated3DBall* ball : s_Instance->Balls())
        if (IsInField(*ball, frame) && (!closest || rank(ball) < rank(closest)))
            closest = ball;
    return closest;
}

bool AnimatedBoard3DManager::IsTakenOnBoard(const Animated3DBall& ball, int frame)
{
    const QUuid id = ball.objectView.lock()->m_ObjectModel->m_UniqueId;
    return std::ranges::any_of(s_Instance->Players(), [&id, frame](const Animated3DPlayer* player) {
        return player->frames[size_t(frame)]->referenceTo2DFrame->PossessedBall() == id;
    });
}

// ---- Time

bool AnimatedBoard3DManager::WillDeaccelerate(const Animated3DObject& object, int frame) const
{
    const Frame* const next = object.FrameAt(frame + 1);
    return !next || next->pathLength == 0.0f;
}

float AnimatedBoard3DManager::GetLongestTime(int frame, bool forceDeacceleration)
{
    float time = QualityDefines::Animations3DSettings().minFrameTime;
    for (const auto& object : animatedObjects) {
        if (!IsInField(*object, frame))
            continue;
        const Animated3DObject::Estimate estimate = object->GetEstimatedMinimumFrameTotalTime(frame);
        time = std::max({time, estimate.total, estimate.additional,
                         object->SetTopSpeed(frame, forceDeacceleration || WillDeaccelerate(*object, frame))});
    }
    return time;
}

float AnimatedBoard3DManager::CalculateFrameTiming(int frame, bool forceDeacceleration)
{
    // Rounds the time up to whole pictures. At 30 pictures a second, 0.11 s is 3.3 pictures and
    // becomes 4, about 0.133 s. NEARLY_WHOLE is taken off first, so that 3.0001 pictures, whole
    // but for float error, stay 3. The max keeps a rate of zero out of the division.
    const float picture = 1.0f / float(std::max(QualityDefines::GetVideoExportFPS(), 1));
    const float pictures = std::ceil(GetLongestTime(frame, forceDeacceleration) / picture - NEARLY_WHOLE);
    SetTotalTime(frame, pictures * picture, forceDeacceleration);
    return pictures * picture;
}

void AnimatedBoard3DManager::SetTotalTime(int frame, float time, bool forceDeacceleration)
{
    for (const auto& object : animatedObjects) {
        if (!IsInField(*object, frame))
            continue;
        // A player who blocks at the end of the frame is not told to stop there, even when slowing
        // down is forced.
        const auto* const player = dynamic_cast<Animated3DPlayer*>(object.Get());
        const bool stops =
            (forceDeacceleration || WillDeaccelerate(*object, frame)) && !(player && player->BlocksAtEndOf(frame));
        object->SetTotalTime(frame, time, stops);
    }
}

// ---- Playing

void AnimatedBoard3DManager::SetFrame(int frame)
{
    const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
    if (!board || numberOfFrames == 0)
        return;
    const int before = std::exchange(currentFrame, std::clamp(frame, 0, numberOfFrames - 1));
    Animated3DObject::isPaused = false;
    board->SelectFrame(currentFrame);
    if (!isPlaying && currentFrame != before) // everyone jumps, and no trail follows
        MovementTrails::DeactivateTrails();
    for (const auto& object : animatedObjects)
        object->SetFrame(currentFrame, isPlaying);
    for (const auto& object : staticObjects)
        object->SetFrame(currentFrame);
    if (isPlaying)
        MovementTrails::SetTrailsForFrame(*board, currentFrame, before);
    FrameShown(currentFrame);
    Changed();
}

float AnimatedBoard3DManager::PlayFrameInterval(int startFrame, int endFrame)
{
    if (startFrame != currentFrame)
        SetFrame(startFrame);
    const int end = std::min(endFrame, numberOfFrames - 1);
    std::vector<float> times;
    for (int frame = startFrame; frame < end; ++frame)
        times.push_back(CalculateFrameTiming(frame, frame + 1 == endFrame));
    for (int frame = startFrame; frame < end; ++frame) // once more: now everyone knows how fast he goes on
        SetTotalTime(frame, times[size_t(frame - startFrame)], frame + 1 == endFrame);
    m_EndFrame = end;
    m_Hold = REST;
    m_IsMoving = false;
    isPlaying = true;
    LookAhead();
    FadeDisk(&SelectionDisk::FadeOut);
    MovementTrails::DeactivateTrails();
    MovementTrails::ActivateTrails(*OpenProject::GetCurrentBoardAsAnimated());
    PlayerStep::signalToClear();
    // With no segment to play m_IsMoving stays false, and OnFrame goes straight to the rest.
    if (currentFrame < m_EndFrame)
        BeginSegment(true);
    Changed();
    // Segments run at playbackSpeed but the rest runs in real seconds, so only the sum is divided:
    // 1.5 s and 0.5 s at speed 2 give 1 + 1 = 2 s.
    return std::accumulate(times.begin(), times.end(), 0.0f) / Animated3DObject::playbackSpeed + REST;
}

void AnimatedBoard3DManager::BeginSegment(bool isFirstOfPlay)
{
    elapsedTime = 0.0f;
    m_IsMoving = true;
    for (const auto& object : animatedObjects) {
        const bool isThere = IsInField(*object, currentFrame);
        object->Object()->SetActive(isThere);
        if (isThere)
            object->BeginMove(currentFrame, isFirstOfPlay);
    }
    // A step of no time ends the segment at once when nobody has begun to move, so no picture is
    // spent on it.
    Advance(0.0f);
}

void AnimatedBoard3DManager::Advance(float seconds)
{
    elapsedTime += seconds;
    for (const auto& object : animatedObjects)
        if (object->isMoving)
            object->StepMove(seconds);
    if (std::ranges::any_of(animatedObjects, [](const auto& object) { return object->isMoving; }))
        return;
    m_IsMoving = false;
    const auto there = std::ranges::find_if(animatedObjects, [](const auto& o) { return IsInField(*o, currentFrame); });
    // SetTotalTime gives everyone in the field the same time for a frame, so the first one found
    // speaks for all.
    const float length =
        there == animatedObjects.end() ? 0.0f : (*there)->frames[size_t(currentFrame)]->frameCalculatedTotalTime;
    // What the step overshoots goes into the next segment: if 0.04 s brings elapsedTime to 1.02 s
    // in a segment of 1 s, 0.02 s is left.
    const float left = std::clamp(elapsedTime - length, 0.0f, seconds);
    SetFrame(currentFrame + 1);
    if (currentFrame >= m_EndFrame)
        return;
    BeginSegment(false);
    // BeginSegment may itself have run on to the end frame, hence the second look at m_IsMoving.
    if (left > 0.0f && m_IsMoving) // no picture stands still
        Advance(left);
}

void AnimatedBoard3DManager::OnFrame()
{
    const float seconds = Clock::DeltaTime();
    if (numberOfFrames == 0)
        return;
    if (!isPlaying)
        return Idle(seconds);
    if (m_IsMoving) {
        // Set while objects advance, so that they can know by how much bodies will be stepped
        // after them, and cleared afterwards.
        pictureTime = seconds * Animated3DObject::playbackSpeed;
        if (!Animated3DObject::isPaused)
            Advance(pictureTime);
        pictureTime = 0.0f;
    } else if ((m_Hold -= seconds) <= 0.0f && std::ranges::none_of(Players(), &Animated3DPlayer::IsCarried)) {
        return Rest();
    }
    StepBodies(seconds);
}

void AnimatedBoard3DManager::StepBodies(float seconds)
{
    // Players must be stepped before the balls. They get real seconds and go on during a pause,
    // while balls get playback time and stand still.
    for (Animated3DPlayer* player : Players())
        if (player->Object()->IsActiveInScene())
            player->StepBody(seconds);
    if (!Animated3DObject::isPaused)
        for (Animated3DBall* ball : Balls())
            ball->StepAfterPlayers(seconds * Animated3DObject::playbackSpeed);
}

void AnimatedBoard3DManager::Rest()
{
    // Cleared before SetFrame, so that objects are placed as not playing. If currentFrame already
    // is m_EndFrame, SetFrame sees no jump and the trails may run out.
    isPlaying = false;
    FadeDisk(&SelectionDisk::FadeIn);
    MovementTrails::LetTrailsFinish();
    SetFrame(m_EndFrame);
}

void AnimatedBoard3DManager::SetPaused(bool paused)
{
    Animated3DObject::isPaused = paused;
    StepBodies(0.0f);
    Changed();
}

void AnimatedBoard3DManager::SetSpeed(float speed)
{
    // PlayFrameInterval divides by the speed, so it must be above zero.
    Animated3DObject::playbackSpeed = speed;
    Changed();
}

void AnimatedBoard3DManager::StopAnimation()
{
    isPlaying = m_IsMoving = false;
    LookAhead();
    FadeDisk(&SelectionDisk::FadeIn);
    MovementTrails::DeactivateTrails();
    for (const auto& object : animatedObjects)
        object->StopMovement();
    Changed();
}

// ---- Between plays one after the other stretches or looks round

void AnimatedBoard3DManager::Idle(float seconds)
{
    for (Animated3DPlayer* player : Players())
        if (player->IsIdling())
            player->StepBody(seconds);
    m_IdleCooldown -= seconds * Animated3DObject::playbackSpeed;
    if (m_IdleCooldown > 0.0f)
        return;
    const std::vector<Animated3DPlayer*> players = Players();
    // Handles of players who are gone are dropped before the choice. The queue is refilled only
    // when empty, so everyone in it has his turn before anyone has a second.
    std::erase(m_IdleQueue, nullptr);
    if (m_IdleQueue.empty())
        m_IdleQueue.assign(players.begin(), players.end());
    if (m_IdleQueue.empty())
        return;
    // The loop above is already done for this picture, so the chosen player is stepped here, by no
    // time. He is erased last, because erasing invalidates the iterator.
    const auto chosen = m_IdleQueue.begin() + Random::Shared().Int(0, int(m_IdleQueue.size()));
    (*chosen)->PlayIdleAnimation();
    (*chosen)->StepBody(0.0f);
    m_IdleQueue.erase(chosen);
    // Fewer players wait longer: twelve give 0.5 plus 6 to 12, so 6.5 to 12.5 s, while a single
    // one gives 12 to 18 s.
    m_IdleCooldown = IDLE_PAUSE.x / float(players.size()) + Random::Shared().Float(IDLE_PAUSE.x, IDLE_PAUSE.y);
}
