#include "scene2d/ink/InkSelectableObject.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "board/ink/InkDefines.h"
#include "board/ink/StrokeLinks.h"
#include "engine/Collider.h"
#include "scene2d/FieldController.h"
#include "scene2d/ink/InkOverlay.h"

#include <algorithm>

bool InkSelectableObject::isPathInk() const
{
    const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
    if (!board)
        return true;
    const size_t frame = static_cast<size_t>(CurrentAnimation::GetCurrentAnimatedBoardFrame());
    return frame < board->m_BoardFrames.size() &&
           std::ranges::count(board->m_BoardFrames[frame]->m_StrokeList, m_StrokeGameObject.m_AssociatedStroke) > 0;
}

bool InkSelectableObject::canBeLocked() const
{
    return !OpenProject::GetCurrentBoardAsAnimated() || !Ink().IsAnimationPath();
}

StrokeObjects InkSelectableObject::WithCopies() const
{
    StrokeObjects all{GetStrokeGameObject()};
    if (OpenProject::m_CurrentBoardView && !Ink().IsAnimationPath() &&
        !Ink().ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_MODIFIED_PATH)) {
        const BoardView& board = *OpenProject::m_CurrentBoardView;
        for (const auto& copy : board.GetCopiedStrokesFromOtherFrames(Ink(), 0))
            if (const auto object = board.m_InkOverlay->GetAssociatedStrokeGameObject(copy))
                all.push_back(object);
    }
    return all;
}

StrokeObjects InkSelectableObject::WithAllAlike() const
{
    StrokeObjects all = WithCopies();
    if (OpenProject::m_CurrentBoardView && Ink().IsAnimationPath() &&
        Ink().ExtendedProperties.DoesPropertyExist(InkDefines::ARROW_POINT_GUID)) {
        const InkOverlay& layer = *OpenProject::m_CurrentBoardView->m_InkOverlay;
        if (const auto line =
                layer.GetAssociatedStrokeGameObject(StrokeLinks::GetArrowAssociatedStroke(*layer.Ink(), Ink())))
            all.push_back(line);
    }
    return all;
}

void InkSelectableObject::SetLocked(bool locked)
{
    for (const auto& stroke : WithAllAlike()) {
        ExtendedProperties& properties = stroke->m_AssociatedStroke->ExtendedProperties;
        if (locked)
            properties.Add(InkDefines::STROKE_LOCKED, 1);
        else
            properties.Remove(InkDefines::STROKE_LOCKED);
    }
}

void InkSelectableObject::SetColor(Color color)
{
    for (const auto& stroke : WithAllAlike())
        if (auto& attributes = stroke->m_AssociatedStroke->DrawingAttributes) {
            attributes->m_Color = color.WithAlpha(1.0f);
            stroke->Refresh();
        }
}

Color InkSelectableObject::GetCurrentColor() const
{
    const std::optional<DrawingAttributes>& attributes = Ink().DrawingAttributes;
    return attributes ? attributes->m_Color.value_or(Color::Black()).WithAlpha(1.0f) : Color::Black();
}

void InkSelectableObject::Delete()
{
    if (!StrokeIsLocked() && OpenProject::m_CurrentBoardView)
        OpenProject::m_CurrentBoardView->DeleteStroke(m_StrokeGameObject.m_AssociatedStroke, -1, true);
}

void InkSelectableObject::Move(Vector3 way)
{
    if (!StrokeIsLocked())
        m_StrokeGameObject.Move(way);
}

void InkSelectableObject::MoveStroke(Vector3 way, bool applyToCopiesOnOtherFrames)
{
    if (!OpenProject::m_CurrentBoardView)
        return;
    // Asked anew each time: the ink rectangle differs between drawn fields and photos.
    const Vector2 scale = OpenProject::m_CurrentBoardView->m_InkOverlay->Space().WorldToInkScale();
    for (const auto& stroke : applyToCopiesOnOtherFrames ? WithCopies() : StrokeObjects{GetStrokeGameObject()}) {
        stroke->m_AssociatedStroke->ScaleAndTranslate(1.0f, 1.0f, way.x * scale.x, -way.y * scale.y);
        stroke->Refresh();
    }
}

void InkSelectableObject::FinishDragAndReleaseObject(bool inField, Vector3 way)
{
    if (StrokeIsLocked())
        return;
    if (inField)
        MoveStroke(way, true);
    else
        Delete();
}

bool InkSelectableObject::WouldMoveRemoveObject(Vector3 way) const
{
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    if (!field)
        return false;
    Bounds stroke = Object()->Find<MeshCollider>()->WorldBounds();
    stroke.center += way;
    const Bounds area = field->WorldBounds();
    stroke.center.z = area.center.z; // only the place on the board counts
    return !stroke.Intersects(area);
}

Vector3 InkSelectableObject::GetObjectPosition(POSITION_REF reference) const
{
    const Rect rect = m_StrokeGameObject.GetRectInSpace();
    const Vector2 middle = rect.Center();
    const float z = Object()->Position().z;
    switch (reference) {
    case POSITION_REF::LEFT:
        return {rect.x, middle.y, z};
    case POSITION_REF::RIGHT:
        return {rect.XMax(), middle.y, z};
    case POSITION_REF::CENTER:
        return {middle, z};
    case POSITION_REF::TOP:
        return {middle.x, rect.YMax(), z};
    case POSITION_REF::BOTTOM:
        return {middle.x, rect.y, z};
    }
    return {};
}

void InkSelectableObject::SetObjectPosition(Vector3 position, POSITION_REF reference)
{
    const Vector2 way = position.XY() - GetObjectPosition(reference).XY();
    Move(way);
    FinishDragAndReleaseObject(true, way);
}
