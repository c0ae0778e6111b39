#include "board/BoardView.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "input/InputController.h"
#include "project/BoardManager.h"
#include "project/Main.h"
#include "scene2d/ConnectorViewer.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/ShownTexts.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/RemoteSettingsWrapper.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

#include <algorithm>

// One object follows the pointer, from the press on it to the release. What comes out of the interface, or from beside
// the field, is drawn above the interface meanwhile, in its units. Board objects are held where they were pressed.
namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

constexpr float LIFT = 0.01f; ///< towards the viewer, so that other objects do not hide it; the drop puts it down

/// Above the interface everything is seen straight from above, the way up that it will have on the board.
void TurnToInterface(ObjectGameObject& component, const AnimatedObjectView& view)
{
    if (const auto* text = dynamic_cast<const TextView*>(&view)) {
        const int steps = text->properties.angle2d - BoardManager::m_CurrentBoardView->m_Camera.GetRotationAngle();
        component.SetRotation({0, 0, float(steps * -TextView::TextProperties::ROTATION_ANGLE)});
    } else if (const auto* item = dynamic_cast<const ItemView*>(&view)) {
        component.SetRotation(SportsPositions::CameraObjectsRotation[0]);
        component.Object()->Rotate(item->GetRotationVector());
    } else {
        component.SetRotation(SportsPositions::CameraPlayerRotation[0]);
    }
}

/// The interface must not hide what comes beside the field: a camera of its own shows that above it.
void RaiseBesideField(SceneObject& object)
{
    const auto* collider = object.FindBelow<Collider>();
    const Collider* field = BoardManager::Field2DCollider();
    if (!collider || !field)
        return;
    const Bounds area = field->WorldBounds(), bounds = collider->WorldBounds();
    const bool isInside = bounds.Min().x >= area.Min().x && bounds.Max().x <= area.Max().x &&
                          bounds.Min().y >= area.Min().y && bounds.Max().y <= area.Max().y;
    object.SetLayerOfAll(isInside ? Layers::OBJECT_VIEW : Layers::DRAGGED);
    const SceneObject* above =
        Camera::Main() ? Camera::Main()->Object()->FindChild(QStringLiteral("Drag Camera")) : nullptr;
    if (auto* camera = above && !isInside ? above->Find<Camera>() : nullptr) {
        camera->CopySettings(*Camera::Main());
        camera->ClearMode = Camera::Clear::COLOR;
        camera->ClearColor = Color::Clear();
        camera->Mask = Layers::Mask(Layers::DRAGGED);
    }
}

/// A press on another object than the toolbars are about: it joins what they edit, or they close.
void UpdateToolbars(const std::shared_ptr<ObjectView>& view)
{
    if (ToolbarController::IsEditingThisObject(view) ||
        (!PopUpController::WasJustEditingPlayer() && !ToolbarController::HasToolbarOpened()))
        return;
    if (!InputController::SelectionKeyPressed())
        ToolbarController::CloseToolbars();
    else if (const auto player = std::dynamic_pointer_cast<PlayerView>(view))
        PopUpController::OpenPlayerDetailsPopUp(player, true);
    else
        ToolbarController::PressedOnObject(view, true, false);
}

/// Off the board, unless it is a player or still has its part in the animation.
void RemoveFromBoard(BoardView& board, const std::shared_ptr<AnimatedObjectView>& view)
{
    ToolbarController::RemovedObject(view);
    if (const auto text = std::dynamic_pointer_cast<TextView>(view))
        return board.m_TextObjects.RemoveText(text);
    view->ReleaseGameObject();
    std::erase(board.m_TrainningItems.m_ObjectList, view);
}

} // namespace

void BoardManager::DragObject(SceneObject* object, float x, float y, float z, bool fromUI)
{
    if (!object)
        return;
    m_DraggingObjectInitialDeltaFromCenter = {};
    m_MultipleObjectsTotalDrag = {};
    m_DraggingObjectOnUI = false;
    m_DraggingStateBefore = m_BoardManagerState;
    m_DraggingObjectView.reset();
    auto* behaviour = object->FindBelow<SelectableObjectBehaviour>();
    m_DraggingObject = behaviour && behaviour->canMove() ? object : nullptr;
    if (!m_DraggingObject)
        return;
    m_DraggingSelectableObjectReference = behaviour;

    auto* component = dynamic_cast<ObjectGameObject*>(behaviour);
    const std::shared_ptr<AnimatedObjectView> view = component ? component->m_CurrentObjectView.lock() : nullptr;
    m_DraggingObjectView = view;
    if (!view) { // ink
        if (!ToolbarController::IsToolbarOpen(ToolbarController::ToolbarTypes::item) &&
            !RemoteSettingsWrapper::GetBool(QStringLiteral("DRAG_INK_MOBILE"), true))
            return;
        if (dynamic_cast<InkSelectableObject*>(behaviour) &&
            !ToolbarController::IsEditingThisObject(behaviour->GetAssociatedObject()))
            ToolbarController::PressedOnInk(object, InputController::SelectionKeyPressed(), true);
        m_DraggingObjectInitialDeltaFromCenter = {x, y};
        ChangeModeMeanwhile(BOARDMANAGER_STATE::DRAGGING);
        return;
    }

    if (fromUI || !view->m_InField) {
        m_DraggingObjectOnUI = true;
        InputController::SetGameObjectLayer(object, QStringLiteral("GUILayer"));
        component->CarryTo({x, y, z});
        TurnToInterface(*component, *view);
        ToolbarController::CloseToolbars();
    } else {
        UpdateToolbars(view);
        m_DraggingObjectInitialDeltaFromCenter = component->Object()->Position().XY() - Vector2{x, y};
        object->SetPosition(object->Position() - Vector3(0, 0, LIFT));
    }

    if (const auto text = std::dynamic_pointer_cast<TextView>(view))
        ShownTexts::SetShadowActive(*text, false);
    if (const auto player = std::dynamic_pointer_cast<PlayerView>(view)) {
        if (m_DraggingObjectOnUI)
            static_cast<PlayerGameObject*>(component)->EnableFacing(false);
        Main::connectorViewer2D()->DisableLinesWithPlayer(player->m_ObjectModel->m_UniqueId);
    }
    ChangeModeMeanwhile(BOARDMANAGER_STATE::DRAGGING);
}

Vector3 BoardManager::DesiredDeltaToApplyToMovingObject(float x, float y)
{
    SelectableObjectBehaviour* behaviour = m_DraggingSelectableObjectReference;
    if (!behaviour)
        return {};
    const Vector2 delta = m_DraggingObjectInitialDeltaFromCenter;
    if (dynamic_cast<ObjectGameObject*>(behaviour))
        return Vector2{x, y} + delta - behaviour->Object()->Position().XY();
    return Vector2{x, y} - delta;
}

Vector3 BoardManager::MoveObject(float x, float y)
{
    SelectableObjectBehaviour* behaviour = m_DraggingSelectableObjectReference;
    if (!m_DraggingObject || !behaviour)
        return {};
    const Vector3 way = DesiredDeltaToApplyToMovingObject(x, y);
    auto* component = dynamic_cast<ObjectGameObject*>(behaviour);
    if (!component) {
        if (behaviour->WouldMoveRemoveObject(way))
            return {};
        behaviour->Move(way);
        m_DraggingObjectInitialDeltaFromCenter = {x, y};
        return way;
    }
    if (m_DraggingObjectOnUI) {
        const SceneObject* parent = m_DraggingObject->Parent();
        component->SetLocalScale(m_DraggingObjectView->GetLocalScaleWithPlayerScale() *
                                 (UIUtils::PLAYER_DRAGGING_SCALE() / (parent ? parent->LocalScale().x : 1.0f)));
        component->CarryTo(component->Object()->Position() + way);
        return way;
    }
    component->SetPosition(component->Object()->Position() + way);
    RaiseBesideField(*m_DraggingObject);
    return way;
}

bool BoardManager::DraggingOverCollider(BoxCollider& collider)
{
    constexpr float REACH = 50.0f;
    const auto* box = m_DraggingObject ? m_DraggingObject->FindBelow<BoxCollider>() : nullptr;
    return box && collider.Hit({box->WorldBounds().center, {0, 0, 1}}, REACH);
}

void BoardManager::DefaultFinishDrag()
{
    SetEdited(true);
    if (IsDragging()) // objects are also put somewhere, and taken away, without a drag
        ChangeModeMeanwhile(m_DraggingStateBefore);
}

void BoardManager::DropPlayer(float x, float y, bool inField, std::shared_ptr<AnimatedObjectView> overrideView)
{
    SceneObject* object = overrideView ? overrideView->m_AssociatedGameObject : m_DraggingObject;
    auto* component = object ? object->FindBelow<ObjectGameObject>(true) : nullptr;
    const std::shared_ptr<AnimatedObjectView> view =
        overrideView || !component ? overrideView : component->m_CurrentObjectView.lock();
    if (!view || !component)
        return;

    SuitToCamera(*view);
    InputController::SetGameObjectLayer(object, QStringLiteral("ObjectView"));
    if (const auto text = std::dynamic_pointer_cast<TextView>(view))
        ShownTexts::SetShadowActive(*text, true);
    else if (auto* token = dynamic_cast<PlayerGameObject*>(component))
        token->EnableFacing(true);

    if (inField) {
        if (const auto shown = component->m_CurrentObjectView.lock())
            shown->DropPlayerInField(true, x, y, true);
    } else {
        view->DropPlayerOutOfField(true);
        if (view->m_ObjectType() != OBJECT_TYPE::PLAYER && !view->m_AddedToAnimation)
            RemoveFromBoard(*m_CurrentBoardView, view);
    }
    DefaultFinishDrag();
    if (std::exchange(view->m_DecideAerial, false))
        PopUpController::OpenAerialPopUp(view, true, {}, true);
}
