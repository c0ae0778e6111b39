/*
 * Offers the movements that a drag can make with one object, and the choice between lying and
 * standing. StartDialog makes the object the manipulator's current target, and UpdateDialogState
 * works out what it allows, sets the movement and tells the interface. The same update runs after
 * the toggle has changed the object, because that changes the movements on offer.
 */
#include "view3d/dialogs/ObjectManipulationDialog.h"

#include "board/ItemView.h"
#include "board/OpenProject.h"
#include "board/TextView.h"

#include <algorithm>

using MovementType = Object3DManipulator::MovementType;

namespace {

/// None for what always lies, or always stands.
bool* BillboardFlag(const Object3DManipulator& object)
{
    // The result points into the properties themselves, so that writing through it changes the
    // object. An item without customProp has no such flag.
    const std::shared_ptr<AnimatedObjectView> view = object.objectView();
    if (const auto text = std::dynamic_pointer_cast<TextView>(view))
        return &text->properties.isBillboard;
    if (const auto item = std::dynamic_pointer_cast<ItemView>(view); item && item->customProp)
        return &item->customProp->isBillboard;
    return nullptr;
}

bool IsBillboard(const Object3DManipulator& object)
{
    const bool* flag = BillboardFlag(object);
    return flag && *flag;
}

} // namespace

std::vector<MovementType> ObjectManipulationDialog::MovementsOf(const Object3DManipulator& object)
{
    const std::shared_ptr<AnimatedObjectView> view = object.objectView();
    const bool isAnimated = OpenProject::IsCurrentBoardAnimated();
    // An object without a view does not count as locked.
    const bool canBeMoved = object.allowTranslation && !object.isObjectMovable && !(view && view->m_IsLocked);
    // The order counts: the first one is the fallback in UpdateDialogState, and ChooseMovement
    // takes a place in this list.
    std::vector<MovementType> movements;
    if (canBeMoved)
        movements.push_back(MovementType::Translation);
    if (object.allowRotation && !IsBillboard(object))
        movements.push_back(MovementType::Rotation);
    // On a board without animation allowElevation is enough. On an animated one, an object that
    // cannot be moved also needs allowElevationAngleOnAnimation.
    if (object.allowElevation && (canBeMoved || !isAnimated || object.allowElevationAngleOnAnimation))
        movements.push_back(MovementType::Elevation);
    return movements;
}

void ObjectManipulationDialog::OnCreated()
{
    Keep(flatAndBillboardToggle->OnStateChanged.Subscribe(
        [this](bool isBillboard) { OnBillboardToggleChanged(isBillboard); }));
}

void ObjectManipulationDialog::StartDialog(Object3DManipulator* object)
{
    currentObject = object;
    Object3DManipulator::SetCurrentTarget(object->Object());
    UpdateDialogState();
}

void ObjectManipulationDialog::CloseDialog()
{
    if (!IsShown())
        return;
    // The target is cleared only while it is still this object; another one may have taken its
    // place.
    if (currentObject && Object3DManipulator::currentTarget == currentObject)
        Object3DManipulator::SetCurrentTarget(nullptr);
    currentObject = nullptr;
    DialogController::Close<ObjectManipulationDialog>();
}

void ObjectManipulationDialog::UpdateDialogState()
{
    m_Movements = MovementsOf(*currentObject);
    flatAndBillboardToggle->SetState(IsBillboard(*currentObject));
    // With all three to choose from, it begins with the first.
    const bool goesOn = m_Movements.size() < 3 && std::ranges::count(m_Movements, m_Chosen);
    // If Rotation was chosen last and the object offers Rotation and Elevation, it stays with
    // Rotation; if it offers Elevation alone, it gets that. m_Chosen is not changed here, so the
    // user's choice outlasts an object that does not allow it.
    currentObject->SetMovementType(goesOn ? m_Chosen : m_Movements.empty() ? MovementType::None : m_Movements.front());
    Q_EMIT Changed();
}

// ---- Movements

QList<int> ObjectManipulationDialog::Movements() const
{
    QList<int> movements;
    for (const MovementType movement : m_Movements)
        movements.append(static_cast<int>(movement));
    return movements;
}

int ObjectManipulationDialog::Movement() const
{
    // It is -1 without an object, and also when the current movement is not on offer.
    return currentObject ? int(Movements().indexOf(static_cast<int>(currentObject->CurrentMovement()))) : -1;
}

void ObjectManipulationDialog::ChooseMovement(int place)
{
    if (!currentObject)
        return;
    // The place has to lie within the list, for at() throws otherwise.
    m_Chosen = m_Movements.at(place);
    currentObject->SetMovementType(m_Chosen);
    Q_EMIT Changed();
}

bool ObjectManipulationDialog::CanResetAngle() const
{
    const auto view = currentObject ? currentObject->objectView() : nullptr;
    return view && view->m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER && OpenProject::IsCurrentBoardAnimated();
}

void ObjectManipulationDialog::OnRotationButtonClicked()
{
    // This turns the manipulator's current target, which need not be the dialog's own object.
    if (Object3DManipulator::currentTarget)
        Object3DManipulator::currentTarget->ResetAngle();
}

// ---- Lying or standing

bool ObjectManipulationDialog::HasBillboardOption() const
{
    return currentObject && BillboardFlag(*currentObject);
}

void ObjectManipulationDialog::OnBillboardToggleChanged(bool isBillboard)
{
    bool* flag = currentObject ? BillboardFlag(*currentObject) : nullptr;
    if (!flag)
        return;
    *flag = isBillboard;
    currentObject->UpdateBillboardState();
    OpenProject::SetEdited(true);
    // What stands up loses Rotation and what lies down may get it back, so the list is made anew.
    UpdateDialogState();
}
