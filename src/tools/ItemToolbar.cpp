/*
 * Keeps the selected objects as targets, each belonging to a group, and applies edits, copies and
 * locks to them. OpenToolbar replaces or extends the selection, passes a lone text or player on to
 * its own panel, and otherwise lets SetUpButtons work out what the whole selection allows. Most
 * edits run through EditAll, which marks the project as edited and calls SetUpButtons again. A
 * target owns its group while the group refers to its targets weakly, so whoever holds the targets
 * decides how long both live.
 */
#include "tools/ItemToolbar.h"

#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/PlayerView.h"
#include "board/TextView.h"
#include "board/ink/InkDefines.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "tools/AlignPanel.h"
#include "tools/ColorPickerPopUp.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"

#include <algorithm>

namespace {

// Serves as a test of type as well: the result is empty if the object is gone, is of another
// class, or has no living view of the wanted kind.
template <class View>
std::shared_ptr<View> ViewOf(const ItemToolbar::Target& target)
{
    const auto* object = dynamic_cast<ObjectGameObject*>(target.selectableObject.Get());
    return object ? std::dynamic_pointer_cast<View>(object->m_CurrentObjectView.lock()) : nullptr;
}

// The test may be a member function or a lambda. A target whose object is gone fails it, but an
// empty selection passes, which is why SetUpButtons leaves early when nothing is selected.
template <class Test>
bool AllCan(Test test)
{
    return std::ranges::all_of(ItemToolbar::GetSelectedTargets(), [test](const auto& target) {
        return target->selectableObject && std::invoke(test, *target->selectableObject);
    });
}

// ---- Copies

/// Whether something stands where a copy would come.
bool IsTaken(Vector2 place)
{
    constexpr float NEAR = 0.2f;
    return std::ranges::any_of(
        OpenProject::m_CurrentBoardView->m_TrainningItems.m_ObjectList, [place](const auto& item) {
            const SceneObject* object = item->m_InField ? item->m_AssociatedGameObject.Get() : nullptr;
            return object && Vector2::Distance(object->Position().XY(), place) < NEAR;
        });
}

/// To the lower right of what is copied; where that would be beside the field, or there is one already, another way.
Vector3 WayToCopies(const ItemToolbar::Targets& sources)
{
    constexpr float WAY = 0.5f;
    constexpr Vector3 WAYS[] = {{WAY, -WAY}, {WAY, WAY}, {-WAY, -WAY}, {-WAY, WAY}};
    std::optional<Vector3> onField;
    // One way is sought for all sources, so the copies keep their arrangement. An item at (1, 1)
    // is copied to (1.5, 0.5); copied once more, it finds that place taken and goes to (1.5, 1.5).
    // If every way on the field is taken, the first that stays on it is used.
    for (const Vector3 way : WAYS) {
        bool leaves = false;
        bool isTaken = false;
        for (const auto& source : sources)
            if (const SelectableObjectBehaviour* object = source->selectableObject) {
                leaves |= object->WouldMoveRemoveObject(way);
                isTaken |= ViewOf<ItemView>(*source) && IsTaken((object->Object()->Position() + way).XY());
            }
        if (!leaves && !isTaken)
            return way;
        if (!leaves && !onField)
            onField = way;
    }
    return onField.value_or(WAYS[0]);
}

ItemToolbar::Selectables CopyStrokes(const ItemToolbar::TargetGroup& group, Vector3 way)
{
    StrokeList strokes;
    for (const auto& target : group.targets)
        if (const auto* ink = dynamic_cast<InkSelectableObject*>(target.lock()->selectableObject.Get()))
            strokes.push_back(ink->GetStrokeGameObject()->m_AssociatedStroke);
    BoardView& board = *OpenProject::m_CurrentBoardView;
    const StrokeList copies = board.CopyStrokes(strokes, true);
    ItemToolbar::Selectables selectable;
    for (const auto& copy : copies) {
        copy->ExtendedProperties.Remove(InkDefines::STROKE_LOCKED); // it is about to find its place
        // A copy without a selectable object in the overlay remains on the board but is neither
        // moved nor selected.
        if (const auto object = board.m_InkOverlay->GetAssociatedStrokeGameObject(copy))
            if (InkSelectableObject* ink = object->inkSelectableObject()) {
                ink->MoveStroke(way, false);
                selectable.push_back(ink);
            }
    }
    // Comes last, so that the copies handed on are already unlocked and moved.
    if (auto* animated = dynamic_cast<AnimatedBoardView*>(&board))
        animated->CopyStrokesToNextFrames(copies);
    return selectable;
}

ItemToolbar::Selectables Copy(const ItemToolbar::TargetGroup& group, Vector3 way)
{
    // The first target decides for the whole group, which is taken to be either all strokes or
    // none. The caller must keep the targets alive, as lock() is used unchecked.
    if (dynamic_cast<InkSelectableObject*>(group.targets.front().lock()->selectableObject.Get()))
        return CopyStrokes(group, way);
    ItemToolbar::Selectables copies;
    for (const auto& target : group.targets)
        if (SelectableObjectBehaviour* source = target.lock()->selectableObject)
            if (SelectableObjectBehaviour* copy = source->Duplicate(way))
                copies.push_back(copy);
    return copies;
}

} // namespace

ItemToolbar* ItemToolbar::Instance()
{
    return Overlay::OneBelow<ItemToolbar>(ToolbarController::Instance()->Object());
}

void ItemToolbar::OnCreated()
{
    colorSelection->OnClick = [this] { ColorClicked(); };
    colorSelection->remainActive = true;
    scaleDownButton->OnClick = [this] { EditAll([](auto& object) { object.ScaleDown(); }); };
    scaleUpButton->OnClick = [this] { EditAll([](auto& object) { object.ScaleUp(); }); };
    rotationButton->OnClick = [this] { EditAll([](auto& object) { object.Rotate(); }); };
    copyButton->OnClick = [this] { CopyButtonClicked(); };
    alignButton->OnClick = [this] { OpenAlignPanel(); };
    alignButton->remainActive = true;
    showIn3DToggle->OnClick = [this] { ShowIn3DToggled(showIn3DToggle->IsOn()); };
    lockToggle->OnClick = [this] { LockToggledChanged(lockToggle->IsOn()); };
    selectButton->OnClick = [this] { m_MultipleSelecting = selectButton->IsOn(); };
}

// ---- What is selected

bool ItemToolbar::IsEditingObject(const std::shared_ptr<void>& object)
{
    return std::ranges::any_of(targets, [&object](const auto& target) { return target->objectReference == object; });
}

ItemToolbar::Groups ItemToolbar::GetCurrentSelectionGroups()
{
    Groups groups;
    // Groups are compared by pointer and kept in the order of selection, so targets that share one
    // yield it once.
    for (const auto& target : targets)
        if (std::ranges::find(groups, target->associatedTargetGroup) == groups.end())
            groups.push_back(target->associatedTargetGroup);
    return groups;
}

// True if the object hangs directly from the root of a selected object that can move and so takes
// it along. Alignment leaves such objects out, and SetUpButtons does not count them.
bool ItemToolbar::GoesWithAnother(const SelectableObjectBehaviour& object)
{
    const SceneObject* holder = object.Object()->Parent();
    return std::ranges::any_of(targets, [holder](const auto& target) {
        const SelectableObjectBehaviour* other = target->selectableObject;
        return holder && other && other->canMove() && other->GetRootGameObject() == holder;
    });
}

void ItemToolbar::SetMultipleSelecting(bool on)
{
    m_MultipleSelecting = on;
    Instance()->selectButton->SetOn(on);
}

void ItemToolbar::OpenToolbar(const Selectables& selectableObjects, bool append, bool dontChangeMode,
                              const Selectables& grouped)
{
    if (!append)
        ClearTargets();
    // What is already selected is taken out again, so with append a second choice of the same
    // object deselects it and may leave nothing.
    AddNewTargetObject(selectableObjects, true, grouped);

    if (targets.empty())
        return ToolbarController::CloseItemToolbar();
    if (targets.size() == 1) {
        // A shared pointer of its own, so the view outlives the target if closing the toolbar
        // clears the selection.
        if (const auto text = ViewOf<TextView>(*targets.front())) {
            ToolbarController::CloseItemToolbar();
            return ToolbarController::OpenTextToolbar(text, false);
        }
        if (const auto player = ViewOf<PlayerView>(*targets.front())) {
            ToolbarController::CloseItemToolbar();
            return PopUpController::OpenPlayerDetailsPopUp(player);
        }
    }
    Instance()->SetUpButtons();
    if (!dontChangeMode)
        EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::MOVE_MODE);
}

void ItemToolbar::CloseToolbar()
{
    ClearTargets();
    ToolbarController::Instance()->deleteButton->EnableButton();
}

// Objects also listed in grouped share one group; the others get one each. A, B and C with A and B
// grouped make two groups, {A, B} and {C}. Objects without an associated object are passed over.
void ItemToolbar::AddNewTargetObject(const Selectables& targetObjects, bool removeIfFound, const Selectables& grouped)
{
    const auto sharedGroup = std::make_shared<TargetGroup>();
    for (SelectableObjectBehaviour* selectable : targetObjects) {
        const std::shared_ptr<void> object = selectable->GetAssociatedObject();
        if (!object)
            continue;
        if (IsEditingObject(object)) {
            if (removeIfFound)
                RemoveTargetObject(object);
            continue;
        }
        const bool isGrouped = std::ranges::count(grouped, selectable) > 0;
        const auto group = isGrouped ? sharedGroup : std::make_shared<TargetGroup>();
        const auto target = std::make_shared<Target>(Target{object, selectable, group});
        group->targets.push_back(target);
        targets.push_back(target);
        selectable->ShowOutline(true);
    }
}

void ItemToolbar::RemoveTargetObject(const std::shared_ptr<void>& object)
{
    const auto target =
        std::ranges::find_if(targets, [&object](const auto& known) { return known->objectReference == object; });
    if (target == targets.end())
        return;
    if ((*target)->selectableObject)
        (*target)->selectableObject->ShowOutline(false);
    // The weak entry has to go as well: Reach and the copying functions use lock() unchecked and
    // would meet an empty pointer.
    std::erase_if((*target)->associatedTargetGroup->targets,
                  [&](const auto& other) { return other.lock() == *target; });
    targets.erase(target);
}

void ItemToolbar::ClearTargets()
{
    for (const auto& target : targets)
        if (target->selectableObject)
            target->selectableObject->ShowOutline(false);
    targets.clear();
}

// ---- What can be done with it

void ItemToolbar::SetUpButtons()
{
    using Object = SelectableObjectBehaviour;
    // Some may be out of sight by now, as the path of a player who has just left the field.
    for (const auto& target : Targets(targets))
        if (!target->selectableObject)
            RemoveTargetObject(target->objectReference);
    if (targets.empty())
        return ToolbarController::CloseToolbars();
    // Counts only groups with something that moves by itself, the same ones for which ReachesAlong
    // yields a reach.
    const auto groups = std::ranges::count_if(GetCurrentSelectionGroups(), [](const auto& group) {
        return std::ranges::any_of(group->targets, [](const auto& target) {
            const SelectableObjectBehaviour* object = target.lock()->selectableObject;
            return object && !GoesWithAnother(*object);
        });
    });
    canChangeColor = AllCan(&Object::canChangeColor);
    canShowIn3D = AllCan(&Object::canSetShowIn3D);
    canLock = AllCan(&Object::canBeLocked);
    canRotate = AllCan(&Object::canRotate);
    canScale = AllCan(&Object::canScale);
    canCopy = AllCan(&Object::canDuplicate);
    hasGroups = groups > 1;
    canAlign =
        hasGroups && AllCan([](const Object& object) { return object.canAlign() && !object.GetCurrentLocked(); });
    // Spreading usually leaves the outer two where they are, so it takes a third group to have
    // something to place.
    canAlignSpace = canAlign && groups > 2;
    alignButton->SetEnabled(canAlign);

    // Both toggles are on only if they hold for everything selected. With one locked and one
    // unlocked object the lock shows as off, and deleting stays possible.
    showIn3DToggle->SetOn(AllCan(&Object::GetCurrentShowIn3D));
    lockToggle->SetOn(AllCan(&Object::GetCurrentLocked));
    ToolbarController::Instance()->deleteButton->SetEnabled(!lockToggle->IsOn());
    // Certain to exist, since targets without an object were removed above and an empty selection
    // has returned.
    const Color first = targets.front()->selectableObject->GetCurrentColor();
    const bool isCommon = AllCan([first](const Object& object) { return object.GetCurrentColor() == first; });
    // Differing colours show as black. Players who all wear no bib show as transparent instead,
    // whatever was found here.
    commonColor = (isCommon ? first : Color::Black()).ToQt();
    if (std::ranges::all_of(targets, [](const auto& target) {
            const auto player = ViewOf<PlayerView>(*target);
            return player && !player->WornBib();
        }))
        commonColor = Qt::transparent;
    const std::optional<Sprite> preview =
        targets.size() == 1 ? targets.front()->selectableObject->GetPreviewSprite() : std::nullopt;
    itemImage = preview ? preview->picture->ToImage() : QImage();
    Q_EMIT Changed();
}

template <class Edit>
void ItemToolbar::EditAll(Edit edit)
{
    const Targets edited = targets; // the edit may change the selection
    for (const auto& target : edited)
        if (target->selectableObject)
            edit(*target->selectableObject);
    OpenProject::SetEdited(true);
    // If the edit has emptied the selection, it ends here, because SetUpButtons would close the
    // toolbars.
    if (!targets.empty())
        SetUpButtons();
}

void ItemToolbar::ColorClicked()
{
    const auto close = [this] { colorSelection->DeactivateButton(); };
    const QString opener = QStringLiteral("Color Selection");
    // Looks at the first target only and may be empty; it is used just where all targets are
    // players. That player's bib is then the initial colour for all of them.
    const auto player = ViewOf<PlayerView>(*targets.front());
    const bool onlyPlayers =
        std::ranges::all_of(targets, [](const auto& target) { return ViewOf<PlayerView>(*target) != nullptr; });
    if (onlyPlayers)
        PopUpController::OpenBibColorPickerPopUp(
            close,
            [this](std::optional<Color> color) {
                // An empty optional means no bib, and every selected player loses theirs.
                EditAll([color](auto& object) { color ? object.SetColor(*color) : object.NullColor(); });
            },
            player->WornBib(), TokenPreview::Of(*player), opener);
    else
        PopUpController::OpenColorPickerPopUp(
            close, [this](Color color) { EditAll([color](auto& object) { object.SetColor(color); }); },
            Color::FromBytes(commonColor.red(), commonColor.green(), commonColor.blue()), opener);
    PopUpController::Top()->editsSelection = true;
}

void ItemToolbar::ShowIn3DToggled(bool active)
{
    EditAll([active](auto& object) { object.SetShowIn3D(active); });
}

void ItemToolbar::LockToggledChanged(bool active)
{
    EditAll([active](auto& object) { object.SetLocked(active); });
}

void ItemToolbar::CopyButtonClicked()
{
    const Targets sources = targets; // keeps the groups whole
    const Groups groups = GetCurrentSelectionGroups();
    // Has to be found before anything is copied, or the new copies would themselves count as taken
    // places.
    const Vector3 way = WayToCopies(sources);
    // Clears the selection but not the groups: sources still holds the targets, so the weak
    // entries that Copy locks remain valid.
    ClearTargets();
    for (const auto& group : groups) {
        const Selectables copies = Copy(*group, way);
        // Passed as the grouped objects too, so the copies of one group form a new group together
        // and become the selection.
        AddNewTargetObject(copies, false, copies);
    }
    OpenProject::SetEdited(true);
    SetUpButtons();
}

// Deleting one object may take others with it; EditAll bears that, as it walks a copy of the list
// and checks each object before use.
void ItemToolbar::DeleteButtonClicked()
{
    Instance()->EditAll([](auto& object) { object.Delete(); });
    ToolbarController::CloseToolbars();
}

// The button stays active while the panel is open, so the callback has to turn it off.
void ItemToolbar::OpenAlignPanel()
{
    PopUpController::OpenAlignPanel([this] { alignButton->DeactivateButton(); });
    PopUpController::Top()->editsSelection = true;
}
