/*
 * Ties a scene object to the board view it shows and carries out on that view what the user does
 * to a selection. Most edits reach the view through a weak pointer, locked anew for each call, so
 * an object whose view is gone ignores them or answers with a default. Moves go through the
 * three-coordinate SetPosition, which writes the place to both object and view; playback and
 * carrying move the scene object alone. Deleting and dropping change nothing here but raise LetGo,
 * whose subscribers do the rest.
 */
#include "scene2d/ObjectGameObject.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "scene2d/AnimatedPlayerPlayBuffer.h"
#include "scene2d/FieldController.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/MyHighlightEffect.h"
#include "scene2d/items/ItemDrawings.h"
#include "shell/RemoteSettingsWrapper.h"

namespace {

/// The field area as objects see it; none while there is no field.
std::optional<Bounds> FieldBounds()
{
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    return field ? std::optional(field->WorldBounds()) : std::nullopt;
}

/// A place on the very edge is inside.
bool IsWithin(float place, float center, float extent)
{
    return place >= center - extent && place <= center + extent;
}

/// What stands on the edge may have its middle outside already: it can go on along the edge, and back.
bool GoesOut(float from, float to, float center, float extent)
{
    // With centre 0 and extent 50, a step from 52 to 51 does not count, since it comes nearer the
    // middle, but one from 52 to 53 does.
    return !IsWithin(to, center, extent) && std::fabs(to - center) > std::fabs(from - center);
}

} // namespace

ObjectGameObject* ObjectGameObject::Of(const ObjectView& view)
{
    return view.m_AssociatedGameObject ? view.m_AssociatedGameObject->FindBelow<ObjectGameObject>(true) : nullptr;
}

// A view off the field keeps its own depth; just the scene object goes to the hidden one. The
// highlight is looked up again and switched off, so no ring carries over from the view shown
// before.
void ObjectGameObject::SetObjectView(const std::shared_ptr<AnimatedObjectView>& view)
{
    m_CurrentObjectView = view;
    const bool inField = view->m_InField;
    Object()->SetPosition(
        {view->m_PositionX, view->m_PositionY, inField ? view->m_PositionZ : GameObjectManager::PLAYER_HIDDEN_Z});
    if (inField)
        Show(true);
    else
        Hide();
    highlightEffect = Object()->Find<MyHighlightEffect>();
    ShowOutline(false);
}

void ObjectGameObject::SetPosition(float x, float y, float z)
{
    Object()->SetPosition({x, y, z});
    // Without a view the object still moves, but its visibility stays as it was. With one,
    // visibility follows the view's field flag, whatever the new place is.
    if (const auto view = m_CurrentObjectView.lock()) {
        view->m_PositionX = x;
        view->m_PositionY = y;
        view->m_PositionZ = z;
        Show(view->m_InField);
    }
}

void ObjectGameObject::SetPosition(float x, float y)
{
    SetPosition(x, y, Object()->Position().z);
}

// The view's coordinates stay untouched, so playing an animation does not overwrite the place the
// board has stored.
void ObjectGameObject::SetPosition(const AnimatedPlayerPlayBuffer& moment)
{
    Object()->SetPosition(moment.m_PlayerPosition);
    Show(moment.m_InField);
}

void ObjectGameObject::CarryTo(Vector3 place)
{
    Object()->SetPosition(place);
    Show(true);
}

void ObjectGameObject::SetRotation(Vector3 eulerAngles)
{
    Object()->SetLocalEuler(eulerAngles);
}

void ObjectGameObject::MultiplyLocalScale(float factor)
{
    Object()->SetLocalScale(Object()->LocalScale() * factor);
}

void ObjectGameObject::SetLocalScale(Vector3 scale)
{
    Object()->SetLocalScale(scale);
}

// Goes through the virtual SetPosition, so the view's place is overwritten as well. The field flag
// is not changed here: whether the object is shown still depends on it.
void ObjectGameObject::RemoveFromField()
{
    SetPosition(0, 0, GameObjectManager::PLAYER_HIDDEN_Z);
}

void ObjectGameObject::Hide()
{
    Show(false);
}

void ObjectGameObject::Show(bool show)
{
    GameObjectManager::ShowGameObject(Object(), show, false);
}

QUuid ObjectGameObject::GetGuid() const
{
    const auto view = m_CurrentObjectView.lock();
    return view ? view->m_ObjectModel->m_UniqueId : QUuid();
}

std::shared_ptr<AnimatedObjectView> ObjectGameObject::ViewOf(const SceneObject* object)
{
    const auto* component = object ? object->Find<ObjectGameObject>() : nullptr;
    return component ? component->m_CurrentObjectView.lock() : nullptr;
}

bool ObjectGameObject::IsUserInputPresent()
{
    return Input::IsButtonHeld(0) || !Input::Touches().empty();
}

bool ObjectGameObject::canMove() const
{
    return movable && !GetCurrentLocked();
}

std::shared_ptr<void> ObjectGameObject::GetAssociatedObject() const
{
    return m_CurrentObjectView.lock();
}

QString ObjectGameObject::GetObjectDebugName() const
{
    if (m_CurrentObjectView.expired())
        return SelectableObjectBehaviour::GetObjectDebugName();
    return QStringLiteral("ObjectGameObject: ") + (ViewAs<ItemView>()   ? QStringLiteral("ItemView")
                                                   : ViewAs<TextView>() ? QStringLiteral("TextView")
                                                                        : QStringLiteral("PlayerView"));
}

std::optional<Sprite> ObjectGameObject::GetPreviewSprite() const
{
    const auto item = ViewAs<ItemView>();
    if (!item)
        return std::nullopt;
    // Custom items bring their own sprite, which may be missing; regular ones are drawn afresh on
    // each call.
    if (!item->customProp)
        return MakeSpriteForRegularObject(*item);
    const std::shared_ptr<Sprite> sprite = item->customProp->GetItemSprite();
    return sprite ? std::optional(*sprite) : std::nullopt;
}

std::optional<Sprite> ObjectGameObject::MakeSpriteForRegularObject(const ItemView& item)
{
    constexpr int PIXELS = 128; // enough for the largest screens
    // Items whose model has no custom colour are drawn in white. For the others the colour set by
    // the user wins over the default one.
    const Color color = !item.m_ObjectModel->HasCustomColor() ? Color::White()
                        : item.overrideColor                  ? item.customColor
                                                              : item.defaultColor();
    Sprite sprite;
    sprite.picture = Picture::FromImage(ItemDrawings::PictureOf(item.m_ObjectType(), color.ToQt(), PIXELS));
    sprite.rect = {0, 0, float(sprite.picture->Width()), float(sprite.picture->Height())};
    return sprite;
}

void ObjectGameObject::Rotate()
{
    if (!canRotate())
        return;
    if (const auto item = ViewAs<ItemView>()) {
        // Eight steps make a full turn, so step 7 is followed by (7 + 1) % 8 = 0. The view stores
        // the step while the scene object is turned by one step's angle; both must change together
        // or the drawing and the stored rotation drift apart.
        item->SetRotation((item->rotation() + 1) % 8);
        Object()->Rotate({0, ItemView::ROTATION_ANGLE, 0});
        GameObjectManager::ShowLookFor(OpenProject::m_CurrentBoardView->m_Camera.perspective, Object());
    } else if (const auto text = ViewAs<TextView>()) {
        text->Rotate();
    }
}

// Just items can be copied: a text or a player gives null, as does an item that may not be
// duplicated. The result is what shows the copy.
SelectableObjectBehaviour* ObjectGameObject::Duplicate(Vector3 way)
{
    const auto item = ViewAs<ItemView>();
    if (!item || !canDuplicate())
        return nullptr;
    BoardView& board = *OpenProject::m_CurrentBoardView;
    return ObjectGameObject::Of(*board.m_TrainningItems.CopyItem(*item, board, way));
}

void ObjectGameObject::SetColor(Color color)
{
    if (!canChangeColor())
        return;
    if (const auto item = ViewAs<ItemView>())
        item->SetCustomColor(color);
    else if (const auto text = ViewAs<TextView>())
        text->SetFontColor(color);
}

Color ObjectGameObject::GetCurrentColor() const
{
    if (const auto item = ViewAs<ItemView>())
        return item->overrideColor ? item->customColor : item->defaultColor();
    if (const auto text = ViewAs<TextView>())
        return text->properties.fontColor;
    return Color::Black();
}

void ObjectGameObject::SetShowIn3D(bool show)
{
    // An item without a custom prop has nowhere to keep this, so the call leaves it as it is.
    if (const auto item = ViewAs<ItemView>(); item && item->customProp)
        item->customProp->showIn3D = show;
    else if (const auto text = ViewAs<TextView>())
        text->properties.showsIn3D = show;
}

bool ObjectGameObject::GetCurrentShowIn3D() const
{
    if (const auto item = ViewAs<ItemView>())
        return item->customProp && item->customProp->showIn3D;
    const auto text = ViewAs<TextView>();
    return text && text->properties.showsIn3D;
}

void ObjectGameObject::SetLocked(bool locked)
{
    if (const auto view = m_CurrentObjectView.lock())
        view->m_IsLocked = locked;
}

bool ObjectGameObject::GetCurrentLocked() const
{
    const auto view = m_CurrentObjectView.lock();
    return view && view->m_IsLocked && view->m_InField; // a formation may have taken a locked player off
}

// True also comes back when nothing was scaled, because scaling is not allowed or the view is
// neither item nor text.
bool ObjectGameObject::ChangeScale(bool up)
{
    if (!canScale())
        return true;
    if (const auto item = ViewAs<ItemView>())
        return item->ChangeItemScale(up);
    if (const auto text = ViewAs<TextView>())
        return up ? text->IncreaseFontSize() : text->DecreaseFontSize();
    return true;
}

void ObjectGameObject::Delete()
{
    // Checks the lock flag itself, not GetCurrentLocked, which reports a locked view off the field
    // as unlocked. The empty place means nothing here, as the last argument says that the object
    // leaves the field.
    if (const auto view = m_CurrentObjectView.lock(); view && !view->m_IsLocked)
        LetGo(view, {}, false);
}

void ObjectGameObject::Move(Vector3 way)
{
    if (GetCurrentLocked())
        return;
    const Vector3 from = Object()->Position();
    Vector3 to = from + way;
    const std::optional<Bounds> field = FieldBounds();
    // Each axis is held back by itself, so an object pushed against an edge still slides along it.
    // With the field reaching to x = 50, a move by (3, 2) from x = 49 keeps x at 49 and still adds
    // 2 to y. Without a field, or with the setting off, the move is taken whole.
    if (field && RemoteSettingsWrapper::GetBool("PROTECT_MULTIPLE_MOVE", false)) {
        if (!IsWithin(to.x, field->center.x, field->extents.x))
            to.x = from.x;
        if (!IsWithin(to.y, field->center.y, field->extents.y))
            to.y = from.y;
    }
    SetPosition(to);
}

/// Texts have the edges of their box, all else its middle.
Vector3 ObjectGameObject::GetObjectPosition(POSITION_REF reference) const
{
    Vector3 place = Object()->Position();
    const Collider* box = ViewAs<TextView>() ? Object()->Find<Collider>() : nullptr;
    if (!box)
        return place;
    const Bounds bounds = box->WorldBounds();
    // The middle of the box replaces the object's origin, which may lie elsewhere in a text; the
    // depth stays the object's own.
    place = {bounds.center.XY(), place.z};
    switch (reference) {
    case POSITION_REF::LEFT:
        place.x = bounds.Min().x;
        break;
    case POSITION_REF::RIGHT:
        place.x = bounds.Max().x;
        break;
    case POSITION_REF::TOP:
        place.y = bounds.Max().y;
        break;
    case POSITION_REF::BOTTOM:
        place.y = bounds.Min().y;
        break;
    case POSITION_REF::CENTER:
        break;
    }
    return place;
}

void ObjectGameObject::SetObjectPosition(Vector3 position, POSITION_REF reference)
{
    // Shifts the origin by the distance the reference point has to go. With the origin at x = 10
    // and the left edge at 7, asking for 0 gives 10 + 0 - 7 = 3, which brings the edge to 0. Depth
    // is left alone.
    const Vector3 place = Object()->Position() + position - GetObjectPosition(reference);
    SetPosition(place.x, place.y);
}

bool ObjectGameObject::WouldMoveRemoveObject(Vector3 way) const
{
    const Vector3 from = Object()->Position(), to = from + way;
    const std::optional<Bounds> field = FieldBounds();
    // One axis going out is enough. Without a field nothing can leave it, so the answer is false.
    return field && (GoesOut(from.x, to.x, field->center.x, field->extents.x) ||
                     GoesOut(from.y, to.y, field->center.y, field->extents.y));
}

void ObjectGameObject::FinishDragAndReleaseObject(bool inField, Vector3)
{
    // The object has been moved during the drag already, so its present place is where it is
    // dropped; the way passed in is not needed. A locked view is not let go.
    const Vector3 place = Object()->Position();
    if (const auto view = m_CurrentObjectView.lock(); view && !view->m_IsLocked)
        LetGo(view, place.XY(), inField);
}
