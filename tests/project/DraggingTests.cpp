#include "board/EditingMode.h"
#include "engine/Collider.h"
#include "input/Drag.h"
#include "project/ProjectFixture.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/cameras/BoardCameras.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using STATE = EditingMode::BOARDMANAGER_STATE;

class DraggingTests : public ProjectFixture
{
};

TEST_F(DraggingTests, AnObjectIsHeldWhereItWasPressed)
{
    EXPECT_EQ(Drag::MoveObject(1, 1), Vector3());
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector3 start = cone->Position();
    OpenProject::SetEdited(false);
    Drag::DragObject(cone->m_AssociatedGameObject, start.x + 0.1f, start.y, -27, false);
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::DRAGGING);
    EXPECT_EQ(Drag::DesiredDeltaToApplyToMovingObject(start.x + 1.1f, start.y + 2), (Vector3{1, 2}));
    EXPECT_EQ(Drag::MoveObject(start.x + 1.1f, start.y + 2), (Vector3{1, 2}));
    EXPECT_EQ(cone->Position().XY(), start.XY() + Vector2(1, 2));
    EXPECT_LT(cone->Position().z, start.z) << "over all others of its kind";
    Drag::DropPlayer(cone->m_PositionX, cone->m_PositionY, true);
    EXPECT_EQ(cone->Position(), start + Vector3(1, 2));
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::MOVE_MODE);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(DraggingTests, ObjectsKeepTheirSizeWhenTheyAreMoved)
{
    BoardCameras::ChangeCamera(1, false, false);
    for (const OBJECT_TYPE type : {OBJECT_TYPE::CONE, OBJECT_TYPE::BALL, OBJECT_TYPE::RUGBY_BALL}) {
        const auto item = AddItem(type);
        BoardLooks::SuitToCamera(*item);
        const Vector3 scale = item->m_AssociatedGameObject->LocalScale();
        Drag::DragObject(item->m_AssociatedGameObject, 0, 0, -27, false);
        Drag::DropPlayer(1, 1, true);
        EXPECT_EQ(item->m_AssociatedGameObject->LocalScale(), scale) << ObjectModel::NameOf(type).toStdString();
    }
}

TEST_F(DraggingTests, LockedObjectsStay)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    cone->m_IsLocked = true;
    Drag::DragObject(cone->m_AssociatedGameObject, 0, 0, -27, false);
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::MOVE_MODE);
    EXPECT_EQ(Drag::MoveObject(1, 1), Vector3());
}

TEST_F(DraggingTests, ALockedPlayerWhomAFormationTookOffComesBack)
{
    const auto player = Player(Current(), 5);
    player->SetNormPosition({0.5f, 0.5f}, true);
    player->m_IsLocked = true;
    player->DropPlayerOutOfField(true);
    for (const bool comesBack : {true, false}) { // then he is held again
        Drag::DragObject(player->m_AssociatedGameObject, 1, 1, -27, true);
        EXPECT_EQ(EditingMode::m_BoardManagerState == STATE::DRAGGING, comesBack);
        if (comesBack)
            Drag::DropPlayer(1, 1, true);
    }
    EXPECT_TRUE(player->m_InField);
}

TEST_F(DraggingTests, APlayerFromTheBenchIsDrawnAboveTheInterface)
{
    BoardCameras::ChangeCamera(1, false, false);
    const auto player = Player(Current(), 0);
    SceneObject* token = player->m_AssociatedGameObject;
    const auto other = Player(Current(), 1);
    other->SetNormPosition({0.5f, 0.5f}, true);

    Drag::DragObject(token, 100, 50, -27, true);
    EXPECT_EQ(token->Layer, Layers::GUI);
    EXPECT_EQ(token->Position(), (Vector3{100, 50, -27}));
    Drag::MoveObject(120, 60);
    EXPECT_EQ(token->Position(), (Vector3{120, 60, -27}));
    EXPECT_GT(token->LocalScale().x, 20);

    Drag::DropPlayer(1, 1, true);
    EXPECT_TRUE(player->m_InField);
    EXPECT_EQ(token->Layer, Layers::OBJECT_VIEW);
    EXPECT_EQ(token->LocalScale(), other->m_AssociatedGameObject->LocalScale());
    EXPECT_EQ(token->Up(), other->m_AssociatedGameObject->Up());

    Drag::DragObject(token, 1, 1, -27, false);
    Drag::DropPlayer(50, 50, false);
    EXPECT_FALSE(player->m_InField);
    EXPECT_EQ(Player(Current(), 0), player) << "off the field, not off the board";
}

TEST_F(DraggingTests, ItemsAndTextsBesideTheFieldAreGone)
{
    BoardManager::AddText("Press");
    const auto text = Current().m_TextObjects.textList[0];
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    Drag::DropPlayer(0, 0, false, text);
    Drag::DropPlayer(0, 0, false, cone);
    EXPECT_TRUE(Current().m_TextObjects.textList.empty());
    EXPECT_TRUE(Current().m_TrainningItems.m_ObjectList.empty());
    EXPECT_FALSE(cone->m_AssociatedGameObject);
}

TEST_F(DraggingTests, DeletingDoesNotBringBackTheModeOfTheLastDrag)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    EditingMode::ChangeMode(STATE::FAST_MODE1);
    Drag::DragObject(cone->m_AssociatedGameObject, 0, 0, -27, false);
    Drag::DropPlayer(0, 0, true);
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::FAST_MODE1);
    EditingMode::ChangeMode(STATE::MOVE_MODE);
    ObjectGameObject::Of(*cone)->Delete();
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::MOVE_MODE);
}

TEST_F(DraggingTests, KnowsWhetherTheObjectIsOverTheField)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    auto& field = dynamic_cast<BoxCollider&>(*BoardManager::Field2DCollider());
    Drag::DragObject(cone->m_AssociatedGameObject, cone->m_PositionX, cone->m_PositionY, -27, false);
    EXPECT_TRUE(Drag::DraggingOverCollider(field));
    Drag::MoveObject(field.WorldBounds().Max().x + 0.1f, 0);
    EXPECT_FALSE(Drag::DraggingOverCollider(field));
}

} // namespace
