#include "input/Drag.h"

#include "animation2d/AerialPopUp.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Screen.h"
#include "input/InputController.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "project/Main.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/BoardRays.h"
#include "scene2d/FieldController.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/Scene2d.h"
#include "scene2d/ShownTexts.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/RemoteSettingsWrapper.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"
#include "tools/effects/ConnectorViewer.h"
#include "ui/UIUtils.h"

#include <algorithm>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using BOARDMANAGER_STATE = EditingMode::BOARDMANAGER_STATE;

/// A place of the interface's own camera, which shows what is dragged out of there.
Vector3 PlaceOnInterface(Vector2 screen)
{
    const Camera* camera = UIUtils::uiCamera();
    return camera->ScreenToWorld({screen, UIUtils::PLAYER_DRAGGING_ZINDEX - camera->Object()->Position().z});
}

Vector2 AtDepth(Vector2 screen, float z)
{
    const Ray ray = Camera::Main()->RayThrough(screen);
    return ray.At((z - ray.origin.z) / ray.direction.z).XY();
}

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
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    if (!collider || !field)
        return false;
    const Vector2 way = place - object.Position().XY();
    const Bounds area = field->WorldBounds();
    const Bounds bounds = collider->WorldBounds();
    const Vector2 min = bounds.Min().XY() + way;
    const Vector2 max = bounds.Max().XY() + way;
    return min.x <= area.Max().x && max.x >= area.Min().x && min.y <= area.Max().y && max.y >= area.Min().y;
}

constexpr float LIFT = 0.01f; ///< towards the viewer, so that other objects do not hide it; the drop puts it down

/// Above the interface everything is seen straight from above, the way up that it will have on the board.
void TurnToInterface(ObjectGameObject& component, const AnimatedObjectView& view)
{
    if (const auto* text = dynamic_cast<const TextView*>(&view)) {
        const int steps = text->properties.angle2d - OpenProject::m_CurrentBoardView->m_Camera.GetRotationAngle();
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
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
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

/// Of the part of the field that is seen; where a camera shows all of it, the kick-off spot.
Vector2 MiddleOfView()
{
    const Bounds field = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
    const VDCamera& preset = OpenProject::m_CurrentBoardView->m_Camera;
    if (preset == preset.OfOtherHalf())
        return field.center.XY();
    constexpr float STEP = 0.025f; // parts of the field
    const float bar = Scene2d::BottomBarHeight() / float(Screen::Height());
    Vector2 from = field.Max().XY(), to = field.Min().XY();
    for (float x = 0; x < 1 + STEP / 2; x += STEP)
        for (float y = 0; y < 1 + STEP / 2; y += STEP) {
            const Vector2 place = field.Min().XY() + Vector2{x * field.Size().x, y * field.Size().y};
            const Vector3 seen = Camera::Main()->WorldToViewport({place, field.center.z});
            if (seen.x < 0 || seen.x > 1 || seen.y < bar || seen.y > 1)
                continue;
            from = {std::min(from.x, place.x), std::min(from.y, place.y)};
            to = {std::max(to.x, place.x), std::max(to.y, place.y)};
        }
    return (from + to) / 2;
}

/// Off the board, unless it is a player or still has its part in the animation.
void RemoveFromBoard(BoardView& board, const std::shared_ptr<AnimatedObjectView>& view)
{
    if (const auto text = std::dynamic_pointer_cast<TextView>(view))
        return board.m_TextObjects.RemoveText(text);
    view->ReleaseGameObject();
    std::erase(board.m_TrainningItems.m_ObjectList, view);
}

} // namespace

// ---- With the pointer

bool Drag::MayBegin()
{
    switch (EditingMode::m_BoardManagerState) {
    case BOARDMANAGER_STATE::TEXT_MODE:
        EditingMode::ChangeMode(BOARDMANAGER_STATE::MOVE_MODE);
        return true;
    case BOARDMANAGER_STATE::MOVE_MODE:
    case BOARDMANAGER_STATE::FAST_MODE1:
    case BOARDMANAGER_STATE::FAST_MODE2:
        return true;
    default:
        return false;
    }
}

void Drag::Begin(SceneObject* object, Vector2 screen)
{
    if (!MayBegin())
        return;
    m_Depth = object->Position().z;
    const Vector2 held = AtDepth(screen, m_Depth);
    DragObject(object, held.x, held.y, UIUtils::PLAYER_DRAGGING_ZINDEX, false);
}

void Drag::BeginOnInterface(SceneObject* object, Vector2 screen)
{
    if (!MayBegin())
        return;
    const Vector3 held = PlaceOnInterface(screen);
    DragObject(object, held.x, held.y, held.z, true);
    if (EditingMode::IsDragging())
        MoveObject(held.x, held.y); // as large as it is to be there
}

/// None beside everything.
std::optional<Vector2> Drag::PlaceOnBoard(Vector2 screen)
{
    if (!BoardRays::RayCastIgnoreInk(Camera::Main()->RayThrough(screen)))
        return std::nullopt;
    // Always at the object's own depth: it stays under the finger, and does not jump when that comes over something
    // high.
    return AtDepth(screen, m_IsOnInterface ? m_View->m_ObjectModel->defaultZ() : m_Depth);
}

void Drag::Move(Vector2 screen)
{
    if (m_IsOnInterface) {
        const Vector3 place = PlaceOnInterface(screen);
        MoveObject(place.x, place.y);
    } else if (const std::optional<Vector2> place = PlaceOnBoard(screen)) {
        if (InputController::AreMultipleObjectsSelected())
            MoveSelection(*place);
        else
            m_TotalWay += MoveObject(place->x, place->y);
    }
}

/// All go the way of the one that is held, or none when one of them would leave the field.
void Drag::MoveSelection(Vector2 place)
{
    const Vector3 way = DesiredDeltaToApplyToMovingObject(place.x, place.y);
    if (m_View && !ItemToolbar::IsEditingObject(m_View))
        ToolbarController::AppendToItemToolbar(m_View);

    std::vector<SelectableObjectBehaviour*> movable;
    for (const auto& target : ItemToolbar::GetSelectedTargets())
        if (target->selectableObject && target->selectableObject->canMove())
            movable.push_back(target->selectableObject);
    for (const SelectableObjectBehaviour* object : movable)
        if (object->WouldMoveRemoveObject(way))
            return;
    m_TotalWay += way;
    std::erase_if(movable, [](const auto* object) { return ItemToolbar::GoesWithAnother(*object); });
    for (SelectableObjectBehaviour* object : movable) {
        if (m_Object.Get() == object->GetRootGameObject())
            MoveObject(place.x, place.y);
        else
            object->Move(way);
        if (const auto* component = dynamic_cast<ObjectGameObject*>(object))
            Main::connectorViewer2D()->DisableLinesWithPlayer(component->GetGuid());
    }
}

void Drag::Drop(Vector2 screen)
{
    Move(screen); // moves may have been left out
    const Vector3 way = m_TotalWay;
    if (InputController::AreMultipleObjectsSelected()) {
        const ItemToolbar::Targets targets = ItemToolbar::GetSelectedTargets(); // a drop may change them
        for (const auto& target : targets)
            if (target->selectableObject && target->selectableObject->canMove())
                target->selectableObject->FinishDragAndReleaseObject(true, way);
        return DefaultFinishDrag();
    }
    if (!m_Object) // it was destroyed meanwhile
        return DefaultFinishDrag();
    if (m_View) {
        // Far beside the window, above a tilted board, there is no place: then it stays where it was seen last.
        const std::optional<Vector2> held = PlaceOnBoard(screen);
        const Vector2 place = held ? *held + m_DeltaFromCenter : m_Object->Position().XY();
        return DropPlayer(place.x, place.y, StaysOnField(place, screen));
    }
    if (SelectableObjectBehaviour* dragged = m_Behaviour)
        dragged->FinishDragAndReleaseObject(true, way);
    DefaultFinishDrag();
}

bool Drag::StaysOnField(Vector2 place, Vector2 screen)
{
    return m_IsOnInterface ? IsPointerOnField(screen) : m_Object && TouchesField(*m_Object, place);
}

bool Drag::WouldTakeOff(Vector2 screen)
{
    return EditingMode::IsDragging() && m_Object && m_View && !InputController::AreMultipleObjectsSelected() &&
           !StaysOnField(m_Object->Position().XY(), screen);
}

void Drag::Release()
{
    m_View.reset();
}

// ---- By places of the board

void Drag::DragObject(SceneObject* object, float x, float y, float z, bool fromUI)
{
    if (!object)
        return;
    m_DeltaFromCenter = {};
    m_TotalWay = {};
    m_IsOnInterface = false;
    m_StateBefore = EditingMode::m_BoardManagerState;
    m_View.reset();
    auto* behaviour = object->FindBelow<SelectableObjectBehaviour>();
    m_Object = behaviour && behaviour->canMove() ? object : nullptr;
    if (!m_Object)
        return;
    m_Behaviour = behaviour;

    auto* component = dynamic_cast<ObjectGameObject*>(behaviour);
    const std::shared_ptr<AnimatedObjectView> view = component ? component->m_CurrentObjectView.lock() : nullptr;
    m_View = view;
    if (!view) { // ink
        if (!ToolbarController::IsToolbarOpen(ToolbarController::ToolbarTypes::item) &&
            !RemoteSettingsWrapper::GetBool(QStringLiteral("DRAG_INK_MOBILE"), true))
            return;
        if (dynamic_cast<InkSelectableObject*>(behaviour) &&
            !ToolbarController::IsEditingThisObject(behaviour->GetAssociatedObject()))
            ToolbarController::PressedOnInk(object, InputController::SelectionKeyPressed(), true);
        m_DeltaFromCenter = {x, y};
        EditingMode::ChangeModeMeanwhile(BOARDMANAGER_STATE::DRAGGING);
        return;
    }

    if (fromUI || !view->m_InField) {
        m_IsOnInterface = true;
        InputController::SetGameObjectLayer(object, QStringLiteral("GUILayer"));
        component->CarryTo({x, y, z});
        TurnToInterface(*component, *view);
        ToolbarController::CloseToolbars();
    } else {
        UpdateToolbars(view);
        m_DeltaFromCenter = component->Object()->Position().XY() - Vector2{x, y};
        object->SetPosition(object->Position() - Vector3(0, 0, LIFT));
    }

    if (const auto text = std::dynamic_pointer_cast<TextView>(view))
        ShownTexts::SetShadowActive(*text, false);
    if (const auto player = std::dynamic_pointer_cast<PlayerView>(view)) {
        if (m_IsOnInterface)
            static_cast<PlayerGameObject*>(component)->EnableFacing(false);
        Main::connectorViewer2D()->DisableLinesWithPlayer(player->m_ObjectModel->m_UniqueId);
    }
    EditingMode::ChangeModeMeanwhile(BOARDMANAGER_STATE::DRAGGING);
}

Vector3 Drag::DesiredDeltaToApplyToMovingObject(float x, float y)
{
    SelectableObjectBehaviour* behaviour = m_Behaviour;
    if (!behaviour)
        return {};
    const Vector2 delta = m_DeltaFromCenter;
    if (dynamic_cast<ObjectGameObject*>(behaviour))
        return Vector2{x, y} + delta - behaviour->Object()->Position().XY();
    return Vector2{x, y} - delta;
}

Vector3 Drag::MoveObject(float x, float y)
{
    SelectableObjectBehaviour* behaviour = m_Behaviour;
    if (!m_Object || !behaviour)
        return {};
    const Vector3 way = DesiredDeltaToApplyToMovingObject(x, y);
    auto* component = dynamic_cast<ObjectGameObject*>(behaviour);
    if (!component) {
        if (behaviour->WouldMoveRemoveObject(way))
            return {};
        behaviour->Move(way);
        m_DeltaFromCenter = {x, y};
        return way;
    }
    if (m_IsOnInterface) {
        const SceneObject* parent = m_Object->Parent();
        component->SetLocalScale(m_View->GetLocalScaleWithPlayerScale() *
                                 (UIUtils::PLAYER_DRAGGING_SCALE() / (parent ? parent->LocalScale().x : 1.0f)));
        component->CarryTo(component->Object()->Position() + way);
        return way;
    }
    component->SetPosition(component->Object()->Position() + way);
    RaiseBesideField(*m_Object);
    return way;
}

bool Drag::DraggingOverCollider(BoxCollider& collider)
{
    constexpr float REACH = 50.0f;
    const auto* box = m_Object ? m_Object->FindBelow<BoxCollider>() : nullptr;
    return box && collider.Hit({box->WorldBounds().center, {0, 0, 1}}, REACH);
}

void Drag::DefaultFinishDrag()
{
    OpenProject::SetEdited(true);
    if (EditingMode::IsDragging()) // objects are also put somewhere, and taken away, without a drag
        EditingMode::ChangeModeMeanwhile(m_StateBefore);
}

void Drag::DropPlayer(float x, float y, bool inField, std::shared_ptr<AnimatedObjectView> overrideView)
{
    SceneObject* object = overrideView ? overrideView->m_AssociatedGameObject : m_Object;
    auto* component = object ? object->FindBelow<ObjectGameObject>(true) : nullptr;
    const std::shared_ptr<AnimatedObjectView> view =
        overrideView || !component ? overrideView : component->m_CurrentObjectView.lock();
    if (!view || !component)
        return;

    BoardLooks::SuitToCamera(*view);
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
        ToolbarController::RemovedObject(view); // even if earlier key frames still have it
        if (view->m_ObjectType() != OBJECT_TYPE::PLAYER && !view->m_AddedToAnimation)
            RemoveFromBoard(*OpenProject::m_CurrentBoardView, view);
    }
    DefaultFinishDrag();
    if (std::exchange(view->m_DecideAerial, false))
        PopUpController::OpenAerialPopUp(view, true, {}, true);
}

Vector2 Drag::FreePlace(Vector2 size)
{
    std::vector<Vector2> taken;
    const auto add = [&taken](const auto& views) {
        for (const auto& view : views)
            if (view->m_InField && !Holds(*view) && view->m_AssociatedGameObject)
                taken.push_back(view->m_AssociatedGameObject->Position().XY());
    };
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    add(board.m_TeamView1.m_PlayerViewList);
    add(board.m_TeamView2.m_PlayerViewList);
    add(board.m_TrainningItems.m_ObjectList);

    // The middle, then round it: to the right first.
    std::vector<Vector2> places;
    for (const float y : {0, -1, 1, -2, 2})
        for (const float x : {0, 1, -1, 2, -2, 3, -3, 4, -4})
            places.emplace_back(x * size.x, y * size.y);
    std::ranges::stable_sort(places, {}, &Vector2::Length);
    const Vector2 middle = MiddleOfView();
    const auto isFree = [&](Vector2 place) {
        return std::ranges::none_of(taken, [&](Vector2 other) {
            const Vector2 way = other - middle - place;
            return std::fabs(way.x) < 0.9f * size.x && std::fabs(way.y) < 0.9f * size.y;
        });
    };
    const auto free = std::ranges::find_if(places, isFree);
    return free == places.end() ? middle : middle + *free;
}
