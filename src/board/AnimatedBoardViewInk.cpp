// Which strokes of an animated board belong to which key frame, and which are seen.

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/PathInk.h"
#include "board/ink/InkDefines.h"
#include "shell/UserSettings.h"

#include <algorithm>

namespace {

constexpr std::uint8_t HIDDEN = 255;

bool Contains(const StrokeList& strokes, const std::shared_ptr<Stroke>& stroke)
{
    return std::ranges::find(strokes, stroke) != strokes.end();
}

/// A mark so small sends no one anywhere.
bool LeadsSomewhere(const Stroke& line, const InkSpace& space)
{
    constexpr float SHORTEST = 0.2f;
    const std::vector<Vector3> places = space.GetPointsInWorldSpace(line.m_Points);
    return std::ranges::any_of(places, [&places](const Vector3& place) {
        return Vector2::Distance(place.XY(), places.front().XY()) > SHORTEST;
    });
}

} // namespace

AnimatedBoardView::Pen AnimatedBoardView::CurrentPen()
{
    Pen pen;
    PenWanted(pen);
    return pen;
}

// ---- What is seen

void AnimatedBoardView::ShowInk()
{
    if (m_CurrentFrame < 0 || m_CurrentFrame >= static_cast<int>(m_BoardFrames.size()))
        return;
    StrokeList seen;
    const auto showPath = [&seen](const AnimatedPlayerFrameModel& frame, int transparency) {
        frame.SetTransparency(static_cast<std::uint8_t>(std::min<int>(transparency, HIDDEN)));
        if (transparency >= HIDDEN)
            return;
        const StrokeList path = frame.SeenStrokes();
        seen.insert(seen.end(), path.begin(), path.end());
    };
    for (const auto& object : Objects()) {
        const auto& frames = object->m_FrameList;
        for (int i = 0; i < static_cast<int>(frames.size()); ++i) {
            if (!frames[i]->Moves())
                continue;
            const int away = std::abs(i - m_CurrentFrame);
            const int most = i > m_CurrentFrame ? UserSettings::m_NumberOfInkPathFramesToShowAfter
                                                : UserSettings::m_NumberOfInkPathFramesToShowPrevious;
            const bool isSeen =
                !PathInk::isHidden && (m_Playing ? away == 0 && object->ShowInkPath() : away <= most || away == 0);
            const bool isInField =
                m_CurrentFrame < static_cast<int>(frames.size()) && frames[m_CurrentFrame]->m_InField;
            showPath(*frames[i], isSeen && isInField ? TRANSPARENCY + away * TRANSPARENCY_INCR : HIDDEN);
        }
    }
    const StrokeList& free = m_BoardFrames[m_CurrentFrame]->m_StrokeList;
    seen.insert(seen.end(), free.begin(), free.end());
    seen.insert(seen.end(), m_DiscardStrokes.begin(), m_DiscardStrokes.end());
    InkShown(*this, seen);
}

// ---- Drawing

void AnimatedBoardView::StrokesAdded(const StrokeList& strokes, const std::shared_ptr<AnimatedObjectView>& object)
{
    if (strokes.empty())
        return;
    if (m_Playing) {
        m_DiscardStrokes.insert(m_DiscardStrokes.end(), strokes.begin(), strokes.end());
        return;
    }
    if (m_CurrentFrame < 0)
        return;
    if (object && !object->m_NotMovable && !object->m_IsLocked && LeadsSomewhere(*strokes.front(), InkRectangle()) &&
        object->OnStrokeStartedOver(strokes.front())) {
        ShowInk();
        if (std::exchange(object->m_DecideAerial, false))
            AerialWanted(object);
        return;
    }
    StrokeList& free = m_BoardFrames[m_CurrentFrame]->m_StrokeList;
    free.insert(free.end(), strokes.begin(), strokes.end());
}

StrokeList AnimatedBoardView::CopyStrokesToFrame(AnimatedBoardFrameModel& frame, const StrokeList& strokes)
{
    const StrokeList copies = BoardView::CopyStrokes(strokes, false);
    frame.m_StrokeList.insert(frame.m_StrokeList.end(), copies.begin(), copies.end());
    return copies;
}

StrokeList AnimatedBoardView::CopyStrokes(const StrokeList& strokes, bool show)
{
    if (m_CurrentFrame < 0)
        return BoardView::CopyStrokes(strokes, show);
    const StrokeList copies = CopyStrokesToFrame(*m_BoardFrames[m_CurrentFrame], strokes);
    if (show)
        ShowInk();
    return copies;
}

void AnimatedBoardView::CopyStrokesToNextFrames(const StrokeList& strokes)
{
    for (int frame = m_CurrentFrame + 1; frame < m_NumberOfFrames; ++frame)
        CopyStrokesToFrame(*m_BoardFrames[frame], strokes);
}

// ---- Erasing

bool AnimatedBoardView::DeleteStroke(std::shared_ptr<Stroke> stroke, int overrideFrameNumber,
                                     bool deleteCopiesOnNextFrames)
{
    if (!stroke)
        return false;
    const int index = overrideFrameNumber == -1 ? m_CurrentFrame : overrideFrameNumber;
    if (!m_Playing && deleteCopiesOnNextFrames && !stroke->IsLocked() && !stroke->IsAnimationPath() &&
        !stroke->ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_MODIFIED_PATH))
        for (const auto& copy : GetCopiedStrokesFromOtherFrames(*stroke, std::max(index, 0)))
            DeleteStroke(copy, copy->ExtendedProperties[InkDefines::AUX_FRAME_NUM].Data, false);

    StrokeList* free = m_Playing ? &m_DiscardStrokes : index >= 0 ? &m_BoardFrames.at(index)->m_StrokeList : nullptr;
    if (free && Contains(*free, stroke)) {
        for (const auto& part : StrokeLinks::GetStrokesToDelete(*m_Ink, m_DashStrokesHastable, stroke)) {
            std::erase(*free, part);
            Erase(part);
        }
        return true;
    }
    if (m_Playing || index < 0)
        return false;
    const auto objects = Objects();
    for (const auto& object : objects) {
        const auto& frames = object->m_FrameList;
        if (index + 1 >= static_cast<int>(frames.size()) || !frames[index]->m_UserInkPath ||
            !Contains(frames[index]->AllStrokes(), stroke))
            continue;
        if (object->m_IsLocked && object->m_ObjectType() != ObjectModel::OBJECT_TYPE::PLAYER)
            return false;
        // Who holds a ball and the ball go together, or stay together.
        for (const auto& other : objects)
            if (index < static_cast<int>(other->m_FrameList.size()))
                if (const auto ball = other->HeldBall(*this, index); ball && (ball == object || other == object))
                    (ball == object ? other : ball)->OnStrokeOverDeleted(*this);
        object->OnStrokeOverDeleted(*this);
        ShowInk();
        return true;
    }
    return false;
}

void AnimatedBoardView::DeleteAllStrokes()
{
    if (m_Playing)
        return DeleteAllFreeDiscardedStrokes();
    if (m_CurrentFrame < 0)
        return;
    StrokeList& free = m_BoardFrames[m_CurrentFrame]->m_StrokeList;
    for (const auto& stroke : StrokeList(free))
        if (!stroke->IsLocked()) {
            std::erase(free, stroke);
            Erase(stroke);
        }
}

void AnimatedBoardView::DeleteAllFreeDiscardedStrokes()
{
    const bool edited = OpenProject::m_CurrentFileEdited;
    for (const auto& stroke : std::exchange(m_DiscardStrokes, {})) {
        m_DashStrokesHastable.erase(stroke->Id);
        RemoveStroke(stroke);
    }
    OpenProject::SetEdited(edited);
}

StrokeList AnimatedBoardView::GetCopiedStrokesFromOtherFrames(const Stroke& stroke, int fromFrame) const
{
    StrokeList copies;
    for (int frame = fromFrame; frame < static_cast<int>(m_BoardFrames.size()); ++frame) {
        const StrokeList& strokes = m_BoardFrames[frame]->m_StrokeList;
        const auto copy =
            std::ranges::find_if(strokes, [&stroke](const auto& other) { return other->LikelySameStroke(stroke); });
        if (frame == m_CurrentFrame || copy == strokes.end())
            continue;
        (*copy)->ExtendedProperties.Add(InkDefines::AUX_FRAME_NUM, frame);
        copies.push_back(*copy);
    }
    return copies;
}

// ---- Paths

void AnimatedBoardView::DecoratePaths()
{
    for (const auto& object : Objects())
        for (const auto& frame : object->m_FrameList)
            if (frame->Moves()) {
                frame->Measure(*this);
                frame->Decorate(*this,
                                ObjectModel::IsBall(object->m_ObjectType()) && UserSettings::m_DashedPathForBalls);
            }
    ShowInk();
}
