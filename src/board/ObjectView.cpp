/*
 * Keeps where one object stands on a board and moves, mirrors or removes it. Positions are in
 * board units, with y growing upwards from the field area's lower edge to m_ColliderY at the top;
 * normalized ones run from {0, 0} at the top left to {1, 1} at the bottom right. Dropping and
 * taking off change the view first, then mark the project as edited and raise an event, so that
 * listeners find the new state.
 */
#include "board/ObjectView.h"

#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/TeamModel.h"
#include "engine/Numbers.h"
#include "engine/SceneObject.h"
#include "shell/UserSettings.h"

// The later members read m_ObjectModel, as the parameter has been moved from. It must therefore be
// declared before them, and the model must not be null.
ObjectView::ObjectView(std::shared_ptr<ObjectModel> model)
    : m_ObjectModel(std::move(model)), m_Height(ObjectModel::RestingHeight(m_ObjectModel->type)),
      m_CanFly(ObjectModel::CanFly(m_ObjectModel->type))
{
}

Vector2 ObjectView::NormPosition() const
{
    return {(m_PositionX - FieldArea::m_ColliderX) / FieldArea::m_ColliderWidth,
            (FieldArea::m_ColliderY - m_PositionY) / FieldArea::m_ColliderHeight};
}

void ObjectView::SetNormPosition(Vector2 position, bool updateStrokes)
{
    const float x = FieldArea::m_ColliderX + FieldArea::m_ColliderWidth * position.x;
    const float y = FieldArea::m_ColliderY - FieldArea::m_ColliderHeight * position.y;
    // Outside the field the object is taken off, and its old coordinates stay as they were.
    if (FieldArea::m_ColliderBounds.Contains({x, y}))
        DropPlayerInField(true, x, y, updateStrokes);
    else
        DropPlayerOutOfField(true);
}

bool ObjectView::isTeam2() const
{
    const auto* player = dynamic_cast<const PlayerModel*>(m_ObjectModel.get());
    // Without the check for a current second team, a player whose team is gone would match, null
    // against null.
    return player && OpenProject::m_CurrentTeam2Model && player->m_TeamModel.lock() == OpenProject::m_CurrentTeam2Model;
}

Vector3 ObjectView::GetLocalScaleWithPlayerScale() const
{
    const Vector3 scale = Vector3(1, 1, 1) * ObjectModel::TemplateScale(m_ObjectType());
    if (m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER)
        return scale * (isTeam2() ? UserSettings::Team2Scale() : UserSettings::PlayerScale());
    return scale * UserSettings::ItemScale();
}

void ObjectView::ReleaseGameObject()
{
    if (m_AssociatedGameObject)
        m_AssociatedGameObject->Destroy();
}

void ObjectView::CopyObjectViewTo(ObjectView& destination) const
{
    destination.m_InField = m_InField;
    destination.m_CanFly = m_CanFly;
    destination.m_IsFlying = m_IsFlying;
    destination.m_PositionX = m_PositionX;
    destination.m_PositionY = m_PositionY;
    destination.m_PositionZ = m_PositionZ;
}

Vector3 ObjectView::Mirrored(Vector3 position, bool vertically)
{
    // Reflects about the field's middle: with the top at 5 and a height of 10, y = 2 becomes 10 -
    // 10 - 2 = -2.
    if (vertically)
        position.y = 2 * FieldArea::m_ColliderY - FieldArea::m_ColliderHeight - position.y;
    else
        position.x = 2 * FieldArea::m_ColliderX + FieldArea::m_ColliderWidth - position.x;
    return position;
}

float ObjectView::Mirrored(float angle, bool vertically) const
{
    const int axis = ObjectModel::symmetryAngle(m_ObjectType());
    if (axis == -1)
        return angle;
    const float mirrored = 2 * axis + (vertically ? 180 : 0) - angle;
    // A STICK, axis 90, at 45 degrees turns to 135, or to 315 when mirrored vertically. Rounding
    // can reach 360, as from 359.6, and the remainder makes that 0.
    return Numbers::Round(Numbers::Repeat(mirrored, 360.0f)) % 360;
}

void ObjectView::Mirror(bool vertically)
{
    const Vector3 position = Mirrored(Position(), vertically);
    m_PositionX = position.x;
    m_PositionY = position.y;
    m_Angle = Mirrored(m_Angle, vertically);
}

void ObjectView::MirrorVertically(BoardView&)
{
    // Goes through the virtual Mirror(), so an ItemView also updates its rotation step.
    Mirror(true);
}

void ObjectView::MirrorHorizontally(BoardView&)
{
    Mirror(false);
}

void ObjectView::DropPlayerInField(bool updateGameObject, float x, float y, bool)
{
    m_PositionX = x;
    m_PositionY = y;
    m_PositionZ = m_ObjectModel->defaultZ();
    m_InField = true;
    OpenProject::SetEdited(true);
    Dropped(*this, updateGameObject);
}

void ObjectView::DropPlayerOutOfField(bool updateGameObject)
{
    m_InField = false;
    OpenProject::SetEdited(true);
    TakenOff(*this, updateGameObject);
}

bool ObjectView::OnStrokeStartedOver(const std::shared_ptr<Stroke>&)
{
    return false;
}
