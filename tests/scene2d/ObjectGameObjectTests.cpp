/*
 * Drives items through their ObjectGameObject component and checks the effect on the scene object
 * and on the board's view of it. A normal move reaches both, while a playback moment moves the
 * object alone. Items come from the fixture's board and Of leads from a view to its component.
 */
#include "scene2d/AnimatedPlayerPlayBuffer.h"
#include "scene2d/SceneFixture.h"
#include "shell/RemoteSettingsWrapper.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

class SceneObjects : public SceneFixture
{
};

TEST_F(SceneObjects, ViewsStayWithTheirObjects)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    ObjectGameObject* component = ObjectGameObject::Of(*cone);
    component->SetPosition(1, 2);
    // Only x and y were given; the depth of -0.05 is not the caller's concern.
    EXPECT_EQ(cone->Position(), Vector3(1, 2, -0.05f));

    AnimatedPlayerPlayBuffer moment;
    moment.m_PlayerPosition = {3, 4, -0.05f};
    moment.m_InField = true;
    component->SetPosition(moment);
    EXPECT_EQ(component->Object()->Position(), moment.m_PlayerPosition);
    EXPECT_EQ(cone->Position(), Vector3(1, 2, -0.05f)) << "playback moves no view";

    // Removal shows in the depth: the object goes to the z that stands for hidden.
    component->RemoveFromField();
    EXPECT_EQ(component->Object()->Position().z, GameObjectManager::PLAYER_HIDDEN_Z);
}

TEST_F(SceneObjects, MovesMayBeHeldWithinTheField)
{
    // The cone starts at the field's centre and extents are half sizes, so 0.99 of the x extent
    // stays inside and 1.01 leaves.
    const Bounds field = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    ObjectGameObject* component = ObjectGameObject::Of(*cone);
    const Vector3 center = component->Object()->Position();
    EXPECT_FALSE(component->WouldMoveRemoveObject({field.extents.x * 0.99f, 0, 0}));
    EXPECT_TRUE(component->WouldMoveRemoveObject({field.extents.x * 1.01f, 0, 0}));

    const Vector3 way(field.extents.x * 1.01f, 1, 0);
    // Without the setting below, Move carries the cone out of the field in full.
    component->Move(way);
    EXPECT_EQ(component->Object()->Position(), center + way);
    // Back to the centre, so that the second move starts where the first did.
    component->SetPosition(center);
    RemoteSettingsWrapper::Values()["PROTECT_MULTIPLE_MOVE"] = true;
    component->Move(way);
    // The values are static, so they are emptied before the check and can't reach later tests. The
    // limited move dropped x, which would have left the field, and kept y = 1.
    RemoteSettingsWrapper::Values().clear();
    EXPECT_EQ(component->Object()->Position(), center + Vector3(0, 1)) << "only the axis that would leave stays";

    // A locked cone ignores Move and stays where the last move left it.
    component->SetLocked(true);
    EXPECT_FALSE(component->canMove());
    component->Move({1, 0, 0});
    component->Delete();
    EXPECT_EQ(cone->Position(), center + Vector3(0, 1));
}

TEST_F(SceneObjects, ItemsTurnInEightSteps)
{
    const auto goal = AddItem(OBJECT_TYPE::GOAL_FRONT);
    ObjectGameObject* component = ObjectGameObject::Of(*goal);
    // Angles are measured from this first direction. Angle has no sign and ends at 180, so four
    // steps of 45 are the most it can tell apart.
    const Vector3 right = component->Object()->Right();
    component->Rotate();
    EXPECT_NEAR(Vector3::Angle(component->Object()->Right(), right), 45, 0.01);
    for (int i = 0; i < 3; ++i)
        component->Rotate();
    // The tolerance is wider than above because an angle taken from a cosine loses precision near
    // 180.
    EXPECT_NEAR(Vector3::Angle(component->Object()->Right(), right), 180, 0.1);
    EXPECT_EQ(goal->rotation(), 4);
    for (int i = 0; i < 4; ++i)
        component->Rotate();
    // rotation() counts steps and not degrees, and the eighth step brings it from 7 back to 0.
    EXPECT_EQ(goal->rotation(), 0);
}

TEST_F(SceneObjects, ACopyStandsBesideItsSource)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    // Duplicate's result is cast down, and a null would stop the test before the copy is used.
    const auto* copy = dynamic_cast<ObjectGameObject*>(ObjectGameObject::Of(*cone)->Duplicate({0.5f, -0.5f}));
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->Object()->Position(), cone->Position() + Vector3(0.5f, -0.5f));
    EXPECT_NE(copy->GetGuid(), ObjectGameObject::Of(*cone)->GetGuid());
    // The copy joins the board's own list, so it is part of the board and not just of the scene.
    EXPECT_EQ(board->m_TrainningItems.m_ObjectList.size(), 2u);
}

TEST_F(SceneObjects, TheToolbarLearnsWhatTheSelectionIs)
{
    const auto disc = AddItem(OBJECT_TYPE::DISC_RED);
    ObjectGameObject* component = ObjectGameObject::Of(*disc);
    // A red disc reports red before a colour has been set on it.
    EXPECT_EQ(component->GetCurrentColor(), (Color{1, 0, 0}));
    component->SetColor({0, 1, 0});
    EXPECT_EQ(component->GetCurrentColor(), (Color{0, 1, 0}));
    EXPECT_FALSE(ObjectGameObject::Of(*AddItem(OBJECT_TYPE::CONE))->canChangeColor());
    EXPECT_TRUE(component->GetPreviewSprite());
    EXPECT_EQ(component->GetAssociatedObject(), disc);

    // Texts live in a list of their own, so AddItem, which fills m_TrainningItems, can't be used.
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
    EXPECT_FALSE(ObjectGameObject::Of(*text)->GetPreviewSprite());
    EXPECT_TRUE(ObjectGameObject::Of(*text)->canSetShowIn3D());
    ObjectGameObject::Of(*text)->SetShowIn3D(false);
    EXPECT_FALSE(ObjectGameObject::Of(*text)->GetCurrentShowIn3D());
}

} // namespace
