#include "board/AnimatedObjectView.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/ink/InkDefines.h"
#include "engine/Paths.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"

#include <algorithm>

namespace {

/// Where a ball that touches the ground is out of play, a new pass goes through the air until the coach says otherwise.
bool IsKeptInTheAir()
{
    return Sports::m_CurrentSport == Sports::SPORTID::VOLLEY;
}

Vector2 PathEnd(const Stroke& path, const InkSpace& space)
{
    if (path.m_BezierPoints.empty())
        return space.GetPointInWorldSpace(path.GetLastPoint()).XY();
    const Point end = path.m_BezierPoints.back(); // measured otherwise
    return {FieldArea::m_ColliderX + FieldArea::m_ColliderWidth * end.X,
            FieldArea::m_ColliderY - FieldArea::m_ColliderHeight * end.Y};
}

/// What tells how a hand drew a path.
constexpr QUuid PATH_MARKS[] = {InkDefines::STROKE_SINE, InkDefines::STROKE_SCREEN, InkDefines::DOUBLE_LINE,
                                InkDefines::STROKE_DRAWN};

/// Older files have no mark on plain ones.
bool IsDrawnByHand(const Stroke& path)
{
    return path.m_Points.size() > 2 || std::ranges::any_of(PATH_MARKS, [&path](const QUuid& mark) {
               return path.ExtendedProperties.DoesPropertyExist(mark);
           });
}

std::shared_ptr<Stroke> WithNewEnds(const Stroke& path, Vector3 start, Vector3 end, Ink& ink, const InkSpace& space)
{
    const std::vector<Vector3> places = Paths::WithNewEnds(space.GetPointsInWorldSpace(path.m_Points), start, end);
    auto changed = ink.CreateStroke(space.GetPointsInStrokeSpace(places));
    changed->DrawingAttributes = path.DrawingAttributes;
    for (const QUuid& mark : PATH_MARKS)
        if (const auto* property = path.ExtendedProperties.Find(mark))
            changed->ExtendedProperties.Add(mark, property->Data);
    return changed;
}

} // namespace

AnimatedObjectView::AnimatedObjectView(std::shared_ptr<ObjectModel> model, bool animated)
    : ObjectView(std::move(model)), m_Animated(animated), m_NotMovable(!m_ObjectModel->movable)
{
}

std::shared_ptr<AnimatedPlayerFrameModel>
AnimatedObjectView::AddFrameFromFile(Vector3 position, float angle, bool inField, std::shared_ptr<Stroke> path,
                                     AnimatedBoardView&, bool isFlying, BodyOrientation bodyOrientation,
                                     AnimationAction::ACTION_TYPE action, bool actionIsMirrored,
                                     AnimationAction::ACTION_TYPE preAction)
{
    auto frame = std::make_shared<AnimatedPlayerFrameModel>();
    frame->m_Position = position;
    frame->m_Angle = angle;
    frame->m_InField = inField;
    frame->m_IsFlying = isFlying;
    frame->m_BodyOrientation = bodyOrientation;
    frame->m_3DAnimationAction = action;
    frame->m_IsActionMirrored = actionIsMirrored;
    frame->m_3DAnimationPreAction = preAction;
    if (path && path->IsValid()) {
        frame->m_UserInkPath = IsDrawnByHand(*path);
        frame->m_AnimationStroke = std::move(path);
    }
    m_AddedToAnimation = true;
    return m_FrameList.emplace_back(std::move(frame));
}

// ---- Key frames

std::shared_ptr<AnimatedPlayerFrameModel> AnimatedObjectView::AddNewFrame(AnimatedBoardView& board)
{
    AddNewFrame(board, static_cast<int>(m_FrameList.size()));
    return m_FrameList.back();
}

void AnimatedObjectView::AddNewFrame(AnimatedBoardView& board, int frame)
{
    auto added = std::make_shared<AnimatedPlayerFrameModel>();
    added->m_Angle = m_Angle;
    m_FrameList.insert(m_FrameList.begin() + frame, std::move(added));
    CalculateFrame(board, frame);
    if (frame == 0 || !HasFrame(frame + 1))
        return;
    AnimatedPlayerFrameModel& state = *m_FrameList[frame];
    const AnimatedPlayerFrameModel& next = *m_FrameList[frame + 1];
    if (m_FrameList[frame - 1]->Moves())
        state.m_Position = next.m_Position; // where the path ends, as files have it
    if (state.m_InField == next.m_InField)
        return;
    // Whoever comes on or goes in the next one does so here already: nobody appears or is lost by a new key frame.
    state.SetInField(board, next.m_InField);
    state.m_Position = next.m_Position;
    state.m_Angle = next.m_Angle;
    if (!next.Moves())
        state.m_BodyOrientation = next.m_BodyOrientation;
}

void AnimatedObjectView::CalculateFrame(AnimatedBoardView& board, int frame)
{
    AnimatedPlayerFrameModel& state = *m_FrameList[frame];
    if (frame == 0 && !HasFrame(1))
        return;
    const AnimatedPlayerFrameModel& neighbour = *m_FrameList[frame == 0 ? 1 : frame - 1];
    if (frame == 0) {
        state.m_InField = neighbour.m_InField;
    } else {
        state.SetInField(board, neighbour.m_InField);
        if (neighbour.Moves()) {
            state.m_Position = {PathEnd(*neighbour.m_AnimationStroke, board.InkRectangle()), m_ObjectModel->defaultZ()};
            state.m_PossessedBallId = {};
            board.ReleaseBall(m_ObjectModel->m_UniqueId, frame);
            return;
        }
    }
    state.m_BodyOrientation = neighbour.m_BodyOrientation;
    state.m_Angle = neighbour.m_Angle;
    state.m_Position = neighbour.m_Position;
    state.m_PossessedBallId = neighbour.m_PossessedBallId;
}

void AnimatedObjectView::DeleteFrame(AnimatedBoardView& board, int frame)
{
    if (!HasFrame(frame))
        return;
    if (!JoinsMoves(frame)) {
        m_FrameList[frame]->RemovePath(board);
        if (frame > 0)
            m_FrameList[frame - 1]->m_UserInkPath = false; // it leads elsewhere, straight
        m_FrameList.erase(m_FrameList.begin() + frame);
        if (frame > 0)
            CreateStrokeToNextFrame(board, frame - 1);
    } else if (m_FrameList[frame - 1]->Moves()) {
        m_FrameList.erase(m_FrameList.begin() + frame);
    } else { // what follows begins a key frame earlier, at the same place
        AnimatedPlayerFrameModel& move = *m_FrameList[frame];
        const AnimatedPlayerFrameModel& before = *m_FrameList[frame - 1];
        move.m_PossessedBallId = before.m_PossessedBallId;
        move.m_3DAnimationPreAction = before.m_3DAnimationPreAction;
        m_FrameList.erase(m_FrameList.begin() + frame - 1);
    }
    RefreshCurrentBodyOrientation(false);
}

void AnimatedObjectView::LeaveAnimation(AnimatedBoardView& board)
{
    for (const auto& frame : m_FrameList)
        frame->RemovePath(board);
    m_FrameList.clear();
    m_AddedToAnimation = false;
}

bool AnimatedObjectView::JoinsMoves(int frame) const
{
    return frame > 0 && HasFrame(frame + 1) && m_FrameList[frame - 1]->m_InField && m_FrameList[frame + 1]->m_InField &&
           m_FrameList[frame - 1]->Moves() != m_FrameList[frame]->Moves();
}

void AnimatedObjectView::CreateStrokeToNextFrame(AnimatedBoardView& board, int frame)
{
    if (!HasFrame(frame) || m_NotMovable)
        return;
    AnimatedPlayerFrameModel& state = *m_FrameList[frame];
    const std::shared_ptr<Stroke> before = state.m_AnimationStroke;
    const std::shared_ptr<Stroke> drawn = state.m_UserInkPath ? before : nullptr;
    state.RemovePath(board);
    if (!HasFrame(frame + 1)) {
        state.m_IsFlying = false;
        return;
    }
    const AnimatedPlayerFrameModel& next = *m_FrameList[frame + 1];
    if (!state.m_InField || !next.m_InField || FieldArea::IsSamePlace(state.m_Position, next.m_Position)) {
        state.m_IsFlying = false;
        return;
    }
    const InkSpace space = board.InkRectangle();
    std::shared_ptr<Stroke> path;
    if (drawn) {
        path = WithNewEnds(*drawn, state.m_Position, next.m_Position, *board.m_Ink, space);
    } else {
        path = board.m_Ink->CreateStroke(space.GetPointsInStrokeSpace({state.m_Position, next.m_Position}));
        path->DrawingAttributes = before ? before->DrawingAttributes : AnimatedBoardView::CurrentPen().Attributes;
    }
    BoardView::Inked(board, {path}, false);
    state.SetStroke(board, path);
    state.m_UserInkPath = drawn != nullptr;
    state.Decorate(board, IsBall() && UserSettings::m_DashedPathForBalls);
}

// ---- Drawn paths

bool AnimatedObjectView::OnStrokeStartedOver(const std::shared_ptr<Stroke>& stroke)
{
    const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock();
    const int shown = board ? board->m_CurrentFrame : -1;
    if (!m_Animated || m_NotMovable || !HasFrame(shown) || !stroke->IsValid())
        return false;
    const bool wasPass = MayBeAerial(shown);
    AnimatedPlayerFrameModel& state = *m_FrameList[shown];
    const StrokeFinishing::Decorations tool = AnimatedBoardView::CurrentPen().Decorations;
    if (tool.Screen && IsPlayer())
        stroke->ExtendedProperties.Add(InkDefines::STROKE_SCREEN, 1);
    else if (tool.Sine && IsPlayer())
        stroke->ExtendedProperties.Add(InkDefines::STROKE_SINE, 1);
    else if (tool.DoubleLine)
        stroke->ExtendedProperties.Add(InkDefines::DOUBLE_LINE, 1);
    stroke->ExtendedProperties.Add(InkDefines::STROKE_DRAWN, 1);
    if (HasFrame(shown - 1) && m_FrameList[shown - 1]->Moves())
        stroke->SetPoint(0, m_FrameList[shown - 1]->m_AnimationStroke->GetLastPoint());

    state.RemovePath(*board);
    state.SetStroke(*board, stroke);
    state.Decorate(*board, IsBall() && UserSettings::m_DashedPathForBalls);
    state.m_UserInkPath = true;
    if (!HasFrame(shown + 1))
        board->AddNewFrame();

    const Vector3 oldPlace = m_FrameList[shown + 1]->m_Position;
    CalculateFrame(*board, shown + 1);
    const int last = TakeFollowingFramesAlong(*board, shown + 1, oldPlace);
    RefreshCurrentBodyOrientation(false);

    // What he holds goes beside him.
    if (const auto ball = HeldBall(*board, shown)) {
        const InkSpace space = board->InkRectangle();
        const Vector3 way = ball->m_FrameList[shown]->m_Position - state.m_Position;
        std::vector<Vector3> places = space.GetPointsInWorldSpace(stroke->m_Points);
        for (Vector3& place : places)
            place += way;
        const auto copy = board->m_Ink->CreateStroke(space.GetPointsInStrokeSpace(places));
        copy->DrawingAttributes = stroke->DrawingAttributes;
        BoardView::Inked(*board, {copy}, false);
        ball->OnStrokeStartedOver(copy);
        ball->m_DecideAerial = false;
        m_FrameList[shown + 1]->m_PossessedBallId = state.m_PossessedBallId;
    }
    board->KeepHolders(*this, shown + 1, last);
    m_DecideAerial = MayBeAerial(shown);
    state.m_IsFlying |= m_DecideAerial && !wasPass && IsKeptInTheAir();
    return true;
}

void AnimatedObjectView::OnStrokeOverDeleted(AnimatedBoardView& board)
{
    const int shown = board.m_CurrentFrame;
    if (!HasFrame(shown + 1))
        return;
    if (!HasFrame(shown + 2)) {
        m_FrameList[shown + 1]->m_Position = m_FrameList[shown]->m_Position;
        board.KeepHolders(*this, shown, shown + 1);
    }
    m_FrameList[shown]->RemovePath(board); // or it would keep its shape
    CreateStrokeToNextFrame(board, shown);
    RefreshCurrentBodyOrientation(false);
}

std::shared_ptr<AnimatedObjectView> AnimatedObjectView::HeldBall(const AnimatedBoardView& board, int frame) const
{
    const QUuid id = m_FrameList[frame]->PossessedBall();
    if (id.isNull())
        return nullptr;
    for (const auto& item : board.m_TrainningItems.m_ObjectList)
        if (item->m_ObjectModel->m_UniqueId == id && item->HasFrame(frame) && item->m_FrameList[frame]->m_InField)
            return item;
    return nullptr;
}

int AnimatedObjectView::TakeFollowingFramesAlong(AnimatedBoardView& board, int frame, Vector3 oldPlace)
{
    int last = frame;
    while (HasFrame(last + 1) && m_FrameList[last + 1]->m_InField &&
           FieldArea::IsSamePlace(m_FrameList[last + 1]->m_Position, oldPlace)) {
        ++last;
        m_FrameList[last]->m_Position = m_FrameList[frame]->m_Position;
    }
    for (int i = frame; i <= last; ++i)
        CreateStrokeToNextFrame(board, i);
    return last;
}

bool AnimatedObjectView::ShowInkPath() const
{
    if (IsBall())
        return UserSettings::m_ShowInkPathBall;
    return IsPlayer() && (isTeam2() ? UserSettings::m_ShowInkTeam2 : UserSettings::m_ShowInkTeam1);
}

void AnimatedObjectView::SetAngleOfAllFrames(float angle)
{
    for (const auto& frame : m_FrameList)
        frame->m_Angle = angle;
}

// ---- Dropped onto the field and taken off it

std::optional<Vector3> AnimatedObjectView::SnappedToNeighbour(int frame, Vector3 place) const
{
    const Vector3 old = m_FrameList[frame]->m_Position;
    const float reach = SportsPositions::CameraObjectScales[OpenProject::m_CurrentBoardView->m_Camera.cameraIndex] *
                        DISTANCE_OBJECTVIEW_SAME_POSITION;
    for (const int other : {frame - 1, frame + 1}) {
        if (!HasFrame(other) || !m_FrameList[other]->m_InField)
            continue;
        const Vector3 neighbour = m_FrameList[other]->m_Position;
        if (!FieldArea::IsSamePlace(neighbour, old) && Vector3::Distance(place, neighbour) < reach)
            return neighbour;
    }
    return std::nullopt;
}

void AnimatedObjectView::DropPlayerInField(bool userInteraction, float x, float y, bool updateStrokes)
{
    ObjectView::DropPlayerInField(userInteraction, x, y, true);
    const auto board = m_Animated && updateStrokes ? CurrentAnimation::m_CurrentAnimatedBoardView.lock() : nullptr;
    if (!board)
        return;
    const int shown = std::max(board->m_CurrentFrame, 0);
    while (!HasFrame(shown))
        AddNewFrame(*board)->SetInField(*board, false);
    const bool wasPass = MayBeAerial(shown - 1);
    AnimatedPlayerFrameModel& state = *m_FrameList[shown];
    const bool wasInField = state.m_InField;
    const Vector3 oldPlace = state.m_Position;
    Vector3 place = Position();
    if (const auto snapped = SnappedToNeighbour(shown, place)) {
        place = {snapped->XY(), place.z};
        Snapped(*this, place);
    }
    state.m_Position = place;
    state.m_InField = true;
    const auto follow = [&state](AnimatedPlayerFrameModel& frame) {
        frame.m_InField = true;
        frame.m_IsFlying = state.m_IsFlying;
        frame.m_Position = state.m_Position;
    };
    while (static_cast<int>(m_FrameList.size()) < board->m_NumberOfFrames)
        follow(*AddNewFrame(*board));
    m_AddedToAnimation = true;
    m_DecideAerial = false;

    int last = shown;
    if (!wasInField)
        for (; HasFrame(last + 1) && !m_FrameList[last + 1]->m_InField; ++last)
            follow(*m_FrameList[last + 1]);
    if (m_NotMovable) {
        for (const auto& frame : m_FrameList)
            frame->m_Position = place;
    } else if (!wasInField) {
        CreateStrokeToNextFrame(*board, last);
        if (shown > 0)
            m_FrameList[shown - 1]->m_IsFlying = false;
    } else {
        last = TakeFollowingFramesAlong(*board, shown, oldPlace);
    }
    if (!m_NotMovable && shown > 0) {
        CreateStrokeToNextFrame(*board, shown - 1);
        m_DecideAerial = wasInField && MayBeAerial(shown - 1);
        AnimatedPlayerFrameModel& move = *m_FrameList[shown - 1];
        move.m_IsFlying = m_DecideAerial && (move.m_IsFlying || (!wasPass && IsKeptInTheAir()));
    }
    board->KeepHolders(*this, shown, last);
    RefreshCurrentBodyOrientation(false);
    board->ShowInk();
}

void AnimatedObjectView::DropPlayerOutOfField(bool updateGameObject)
{
    ObjectView::DropPlayerOutOfField(updateGameObject);
    const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock();
    if (!m_Animated || !board) {
        m_AddedToAnimation = false;
        return;
    }
    if (!m_AddedToAnimation)
        return;
    const int shown = std::max(board->m_CurrentFrame, 0);
    bool staysInAnimation = false;
    for (int i = 0; HasFrame(i); ++i)
        if (i >= shown) {
            m_FrameList[i]->SetInField(*board, false);
            board->ReleaseBall(m_ObjectModel->m_UniqueId, i);
        } else {
            staysInAnimation |= m_FrameList[i]->m_InField;
        }
    if (staysInAnimation) {
        CreateStrokeToNextFrame(*board, shown - 1); // there is none
    } else {
        m_AddedToAnimation = false;
        m_FrameList.clear();
    }
    board->ShowInk();
}

void AnimatedObjectView::Mirror(bool vertically)
{
    ObjectView::Mirror(vertically);
    for (const auto& frame : m_FrameList) {
        frame->m_Position = Mirrored(frame->m_Position, vertically);
        frame->m_Angle = Mirrored(frame->m_Angle, vertically);
        if (frame->m_BodyOrientation == BodyOrientation::LeftFoot)
            frame->m_BodyOrientation = BodyOrientation::RightFoot;
        else if (frame->m_BodyOrientation == BodyOrientation::RightFoot)
            frame->m_BodyOrientation = BodyOrientation::LeftFoot;
    }
}
