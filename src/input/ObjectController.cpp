#include "input/ObjectController.h"

#include "engine/Camera.h"
#include "engine/Collider.h"
#include "input/InputController.h"
#include "project/BoardManager.h"

namespace {

using BOARDMANAGER_STATE = BoardManager::BOARDMANAGER_STATE;

/// What comes out of the interface is on the field when the pointer is.
bool IsPointerOnField(Vector2 screen)
{
    constexpr int MASK = ~(Layers::Mask(Layers::GUI) | Layers::Mask(Layers::OBJECT_VIEW) | Layers::Mask(Layers::INK));
    const RayHit hit = Rays::Nearest(Camera::Main()->RayThrough(screen), Numbers::NONE, MASK);
    return hit && hit.collider->Object()->Tag.contains("FieldView");
}

/// Anything else, as long as some part of it is.
bool TouchesField(const SceneObject& object, Vector2 place)
{
    const auto* collider = object.FindBelow<Collider>();
    const Collider* field = BoardManager::Field2DCollider();
    if (!collider || !field)
        return false;
    const Vector2 way = place - object.Position().XY();
    const Bounds area = field->WorldBounds();
    const Bounds bounds = collider->WorldBounds();
    const Vector2 min = bounds.Min().XY() + way;
    const Vector2 max = bounds.Max().XY() + way;
    return min.x <= area.Max().x && max.x >= area.Min().x && min.y <= area.Max().y && max.y >= area.Min().y;
}

bool StaysOnField(Vector2 place, Vector2 screen)
{
    const SceneObject* object = BoardManager::m_DraggingObject;
    return BoardManager::m_DraggingObjectOnUI ? IsPointerOnField(screen) : object && TouchesField(*object, place);
}

} // namespace

void ObjectController::MouseDown(SceneObject* object, float x, float y, float z, bool fromUI)
{
    switch (BoardManager::m_BoardManagerState) {
    case BOARDMANAGER_STATE::TEXT_MODE:
        BoardManager::ChangeMode(BOARDMANAGER_STATE::MOVE_MODE);
        [[fallthrough]];
    case BOARDMANAGER_STATE::MOVE_MODE:
    case BOARDMANAGER_STATE::FAST_MODE1:
    case BOARDMANAGER_STATE::FAST_MODE2:
        BoardManager::DragObject(object, x, y, z, fromUI);
        break;
    default:
        break;
    }
}

void ObjectController::MouseUp(float x, float y, Vector2 screen)
{
    BoardManager::DropPlayer(x, y, StaysOnField({x, y}, screen));
}

bool ObjectController::WouldTakeOff(Vector2 screen)
{
    const SceneObject* object = BoardManager::m_DraggingObject;
    return BoardManager::IsDragging() && object && BoardManager::m_DraggingObjectView &&
           !InputController::AreMultipleObjectsSelected() && !StaysOnField(object->Position().XY(), screen);
}
