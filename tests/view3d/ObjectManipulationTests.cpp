#include "animation3d/Animated3DObject.h"
#include "project/ProjectFixture.h"
#include "view3d/dialogs/ObjectManipulationDialog.h"

#include <QVariant>

namespace {

using Movements = std::vector<Object3DManipulator::MovementType>;
using enum Object3DManipulator::MovementType;

class ObjectManipulationTests : public ProjectFixture
{
protected:
    /// Something that allows all in the 3D view.
    Object3DManipulator* Show(const std::shared_ptr<ItemView>& item)
    {
        SceneObject* const object = SceneObject::Create("Item");
        object->Add<Animated3DObject>()->objectView = item;
        auto* const manipulator = object->Add<Object3DManipulator>();
        manipulator->allowElevation = true;
        return manipulator;
    }
    ObjectManipulationDialog* const dialog = DialogController::Get<ObjectManipulationDialog>();
};

TEST_F(ObjectManipulationTests, OffersWhatTheObjectAllowsNow)
{
    struct Case
    {
        bool translation, rotation, elevation, isLocked;
        Movements offered;
    };
    const Case CASES[] = {
        {true, false, false, false, {Translation}},
        {true, true, false, false, {Translation, Rotation}},
        {true, false, true, false, {Translation, Elevation}}, // a ball
        {true, true, true, false, {Translation, Rotation, Elevation}},
        {true, true, false, true, {Rotation}},
        {true, true, true, true, {Rotation, Elevation}},
        {false, false, true, false, {Elevation}},
        {true, false, false, true, {}},
    };
    const std::shared_ptr<ItemView> item = AddItem(ObjectModel::OBJECT_TYPE::CONE);
    Object3DManipulator* const object = Show(item);
    for (const auto& [translation, rotation, elevation, isLocked, offered] : CASES) {
        object->allowTranslation = translation;
        object->allowRotation = rotation;
        object->allowElevation = elevation;
        item->m_IsLocked = isLocked;
        DialogController::OpenBallManipulationDialog(object);
        EXPECT_EQ(ObjectManipulationDialog::MovementsOf(*object), offered);
        EXPECT_EQ(object->CurrentMovement(), offered.empty() ? None : offered.front());
    }
}

TEST_F(ObjectManipulationTests, GoesOnWithTheNextObjectAsBefore)
{
    Object3DManipulator* const ball = Show(AddItem(ObjectModel::OBJECT_TYPE::BALL));
    ball->allowRotation = false;
    DialogController::OpenBallManipulationDialog(ball);
    dialog->ChooseMovement(1);
    EXPECT_EQ(ball->CurrentMovement(), Elevation);
    EXPECT_FALSE(DialogController::IsDialogOpenAndBlocking()) << "one goes on working";

    Object3DManipulator* const other = Show(AddItem(ObjectModel::OBJECT_TYPE::BALL));
    other->allowRotation = false;
    DialogController::OpenBallManipulationDialog(other);
    EXPECT_EQ(other->CurrentMovement(), Elevation);
    EXPECT_EQ(Object3DManipulator::currentTarget, other);
    DialogController::CloseBallManipulationDialog();
    EXPECT_EQ(Object3DManipulator::currentTarget, nullptr);
}

TEST_F(ObjectManipulationTests, AStandingPictureCannotBeTurned)
{
    const std::shared_ptr<ItemView> item = AddItem(ObjectModel::OBJECT_TYPE::CUSTOM_ITEM);
    item->customProp.emplace();
    Object3DManipulator* const object = Show(item);
    object->allowElevation = false;
    OpenProject::SetEdited(false);
    DialogController::OpenBallManipulationDialog(object);
    EXPECT_EQ(ObjectManipulationDialog::MovementsOf(*object), Movements{Translation});
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);

    dialog->property("flatAndBillboardToggle").value<ImageToggle*>()->OnPointerClick();
    EXPECT_FALSE(item->customProp->isBillboard);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(dialog->Movements().size(), 2);
}

} // namespace
