#include "input/PenTool.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Screen.h"
#include "scene2d/BoardRays.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkOverlay.h"
#include "ui/UIUtils.h"

#include <algorithm>
#include <array>

namespace {

using CollectorModeEnum = InkCollector::CollectorModeEnum;

BoardView& Paper()
{
    return *OpenProject::m_CurrentBoardView;
}

std::shared_ptr<AnimatedObjectView> ObjectOf(const RayHit& hit)
{
    return hit ? ObjectGameObject::ViewOf(hit.collider->Object()) : nullptr;
}

/// Whose path a line becomes that begins here. Balls are small: a pass begins beside one, too.
std::shared_ptr<AnimatedObjectView> WalkerAt(Vector3 place)
{
    const Vector2 screen = Camera::Main()->WorldToScreen(place).XY();
    std::shared_ptr<AnimatedObjectView> object =
        ObjectOf(BoardRays::RayCastIgnoreInk(Camera::Main()->RayThrough(screen)));
    if (const auto beside = object ? nullptr : ObjectOf(BoardRays::ObjectBelowFinger(screen));
        beside && ObjectModel::IsBall(beside->m_ObjectType()))
        object = beside;
    return object && !object->m_NotMovable && !object->m_IsLocked ? object : nullptr;
}

bool IsSeen(Vector2 screen)
{
    return screen.x >= 0.0f && screen.x < float(Screen::Width()) && screen.y >= 0.0f &&
           screen.y < float(Screen::Height()) && !UIUtils::IsPointerOverUIObjectPrecise(screen);
}

/// Whoever goes along a line is seen at its end, even a ball.
bool CanEndAt(Vector2 screen)
{
    const float room = OpenProject::IsCurrentBoardAnimated() ? 12.0f * Interface::UnitScale() : 0.0f;
    return std::ranges::all_of(std::array<Vector2, 4>{{{room, 0}, {-room, 0}, {0, room}, {0, -room}}},
                               [screen](Vector2 way) { return IsSeen(screen + way); });
}

} // namespace

bool PenTool::IsDown() const
{
    return m_IsDown && InkCollector::Active(); // others may have dropped the line
}

void PenTool::Press(Vector2 screen)
{
    const RayHit field = BoardRays::RayCastToField(screen);
    const RayHit nearest = BoardRays::RayCastIgnoreInk(Camera::Main()->RayThrough(screen));
    if (field && nearest && !nearest.collider->Object()->Tag.contains(QLatin1String("MainMenuCollider"))) {
        m_IsDown = true;
        m_LastSeen = m_Pressed = screen;
        m_SideEnded = BeginsWhereSideEnded(screen);
        if (!m_SideEnded)
            Paper().m_InkOverlay->AddPointsToCollectedStroke(field.point, true, true);
    }
}

bool PenTool::BeginsWhereSideEnded(Vector2 screen) const
{
    const std::vector<Vector3>& points = Paper().m_InkOverlay->m_InkCollector.CollectedPoints();
    return m_SideEnded && points.size() > 1 && // behind the last corner comes the pointer
           InkCollector::AreOneCorner(Camera::Main()->WorldToScreen(points[points.size() - 2]).XY(), screen);
}

void PenTool::Move(Vector2 screen)
{
    if (const auto place = BoardRays::RayCastToBackgroundAndConvertRelativeToField(SeenPlace(screen)))
        Paper().m_InkOverlay->AddPointsToCollectedStroke(*place, false, false);
}

Vector2 PenTool::SeenPlace(Vector2 screen)
{
    if (CanEndAt(screen))
        return m_LastSeen = screen;
    constexpr int HALVINGS = 10; // to less than a pixel
    Vector2 seen = m_LastSeen;
    for (int i = 0; i < HALVINGS; ++i) {
        const Vector2 middle = (seen + screen) * 0.5f;
        (CanEndAt(middle) ? seen : screen) = middle;
    }
    return seen;
}

void PenTool::Release(Vector2 screen)
{
    const bool wasDown = IsDown();
    m_IsDown = false;
    if (InkCollector::GetInkMode().CollectorMode == CollectorModeEnum::Poly) { // goes on to its next corner
        if (wasDown)
            EndSide(screen);
        return;
    }
    Move(screen); // moves may have been left out
    FinishStroke();
}

/// Who drags a polygon's sides, as other shapes are drawn, ends each in a corner. The last one leads to the first.
void PenTool::EndSide(Vector2 screen)
{
    const std::optional<Vector3> first = Paper().m_InkOverlay->m_InkCollector.FinishButtonPlace();
    const auto place = BoardRays::RayCastToBackgroundAndConvertRelativeToField(SeenPlace(screen));
    m_SideEnded = first && place && !InkCollector::AreOneCorner(m_Pressed, screen) &&
                  !InkCollector::AreOneCorner(Camera::Main()->WorldToScreen(*first).XY(), screen);
    if (m_SideEnded)
        Paper().m_InkOverlay->AddPointsToCollectedStroke(*place, false, true);
}

void PenTool::Finish(Vector2 screen)
{
    if (IsDown())
        Release(screen);
    const InkCollector* drawn = InkCollector::Active();
    if (drawn && (drawn->AddingControlPoint() || drawn->CanFinishPolygon()))
        FinishStroke();
}

void PenTool::TakeBack()
{
    if (IsDown() && !m_SideEnded) // else it set no corner
        Paper().m_InkOverlay->m_InkCollector.TakeBackPress();
    m_IsDown = false;
}

void PenTool::FinishStroke()
{
    InkOverlay& layer = *Paper().m_InkOverlay;
    const std::vector<Vector3>& points = layer.m_InkCollector.CollectedPoints();
    std::shared_ptr<AnimatedObjectView> walker;
    if (OpenProject::IsCurrentBoardAnimated() && !Paper().IsPlaying() && !points.empty() &&
        !InkCollector::IsClosedShape())
        walker = WalkerAt(points.front());
    if (walker && !layer.m_InkCollector.StaysAtItsStart()) // a press alone sends no one anywhere
        layer.m_InkCollector.RecalculateCollectingPointsWithNewInitialPoint(
            {walker->m_AssociatedGameObject->Position().XY(), points.front().z});
    const StrokeList strokes = layer.FinishPointsCollection(walker != nullptr, true);
    if (!strokes.empty())
        Paper().StrokesAdded(strokes, walker);
}
