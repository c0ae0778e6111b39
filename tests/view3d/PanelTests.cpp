#include "animation3d/Static3DObject.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"
#include "project/BoardManager.h"
#include "project/BoardSceneFixture.h"
#include "view3d/Board3DManager.h"
#include "view3d/GodfingerViewer.h"
#include "view3d/input/TextObject3D.h"

namespace {

/// A camera that looks down on the field, slantwise.
class PanelTest : public BoardSceneFixture
{
protected:
    PanelTest()
    {
        BoardManager::m_LastColliderBounds = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
        Board3DManager::fieldCollider = m_Field->Add<BoxCollider>(Vector3(0, -1, 0), Vector3(107.76f, 2, 79.27f));
        m_Camera->Object()->SetEuler({35, 70, 0});
        m_Camera->Object()->SetPosition({-60, 40, -20});
        m_Camera->SetTarget(std::make_shared<RenderTarget>(64, 64));
    }

    SceneObject* const m_Field = SceneObject::Create("Field");
    Camera* const m_Camera = SceneObject::Create("Camera")->Add<Camera>();
};

TEST_F(PanelTest, ATextLiesWhereTheBoardHasItOrStandsThere)
{
    TextView::TextProperties properties = TextView::TextProperties::ForCurrentBoard();
    properties.text = QStringLiteral("PRESS\nاضغط");
    properties.angle2d = 1;
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT),
                                                      *board, properties, false);
    text->SetNormPosition({0.25f, 0.25f}, true);

    SceneObject* const object = SceneObject::Create("Text");
    object->SetPosition(Board3DManager::Convert2DPoint(text->Position(), false, false));
    object->SetEuler({0, text->m_Angle, 0});
    object->Add<Static3DObject>()->objectView = text;
    auto* const shown = object->Add<TextObject3D>();
    shown->SetText(text);
    m_Camera->Render();
    const Bounds flat = text->m_AssociatedGameObject->Find<Collider>()->WorldBounds();
    const Bounds lying = object->FindBelow<Collider>()->WorldBounds();
    EXPECT_LT(Vector3::Distance(Board3DManager::Convert2DPoint(flat.center, false, false), lying.center), 0.2f);
    EXPECT_NEAR(lying.extents.x / flat.extents.x, 107.76f / FieldArea::m_ColliderWidth, 0.3f);
    EXPECT_NEAR(lying.extents.y, 0, 0.001f);

    text->properties.isBillboard = true;
    shown->UpdateBillboardState();
    m_Camera->Render();
    const SceneObject& panel = *object->FindBelow<Collider>()->Object();
    EXPECT_LT(Quaternion::Angle(panel.Rotation(), m_Camera->Object()->Rotation()), 0.1f);
    const Bounds standing = panel.Find<Collider>()->WorldBounds();
    EXPECT_NEAR(standing.Min().y, 0, 0.001f);
    EXPECT_NEAR(standing.center.x, lying.center.x, 0.01f);
    EXPECT_NEAR(standing.center.z, lying.center.z, 0.01f);

    text->properties.isBillboard = false;
    shown->UpdateBillboardState();
    EXPECT_LT(Vector3::Distance(object->FindBelow<Collider>()->WorldBounds().center, lying.center), 0.01f);
}

TEST_F(PanelTest, APictureStandsSmallerThanItLies)
{
    const auto item = AddItem(ObjectModel::OBJECT_TYPE::CUSTOM_ITEM);
    item->customProp = ItemView::CustomProperties();
    SceneObject* const object = SceneObject::Create("Picture");
    SceneObject* const panel = SceneObject::Create("Panel", object);
    panel->Add<BoxCollider>(Vector3(), Vector3(4, 3, 0));
    object->Add<Static3DObject>()->objectView = item;
    auto* const shown = object->Add<Object3DManipulator>();
    for (int i = 0; i < 2; ++i) { // the second time nothing changes
        shown->UpdateBillboardState();
        m_Camera->Render();
        EXPECT_NEAR(object->LocalScale().x, 0.6f, 0.0001f);
        EXPECT_NEAR(panel->Find<Collider>()->WorldBounds().Min().y, 0, 0.001f);
    }
    item->customProp->isBillboard = false;
    shown->UpdateBillboardState();
    m_Camera->Render();
    EXPECT_NEAR(object->LocalScale().x, 1, 0.0001f);
    EXPECT_LT(Vector3::Distance(panel->Find<Collider>()->WorldBounds().extents, {2, 0, 1.5f}), 0.001f);
}

TEST_F(PanelTest, LightsShineInTheirKeyFrames)
{
    Godfingers lights;
    Board3DManager::playerHash.clear();
    const struct
    {
        bool isVisible;
        int first;
        int last;
        std::vector<bool> shines; ///< in key frames 0 to 3; empty: never made
    } CASES[] = {{true, 0, -1, {true, true, true, true}},
                 {true, 2, -1, {false, false, true, true}},
                 {true, 1, 2, {false, true, true, false}},
                 {false, 0, -1, {}}};
    for (const auto& [isVisible, first, last, shines] : CASES) {
        const auto light = lights.AddGodfinger();
        light->playerGuid = QUuid::createUuid();
        light->isVisible = isVisible;
        light->startIndex = first;
        light->endIndex = last;
        SceneObject* const player = SceneObject::Create("Player");
        player->SetLocalScale({14, 14, 14});
        Board3DManager::playerHash[light->playerGuid] = player;
    }
    lights.AddGodfinger()->isVisible = true; // of a player who is not there
    auto* const viewer = m_Field->Add<GodfingerViewer>();
    viewer->CreateGodfingers(lights);
    for (int frame = 0; frame < 4; ++frame) {
        viewer->UpdateVisibilityForFrame(frame);
        for (size_t i = 0; i < std::size(CASES); ++i) {
            const SceneObject* const player = Board3DManager::playerHash[lights.godfingerList[i]->playerGuid];
            const SceneObject* const beam = player->Child(0);
            ASSERT_EQ(beam != nullptr, !CASES[i].shines.empty());
            if (beam) {
                EXPECT_EQ(beam->IsActive(), CASES[i].shines[size_t(frame)]) << i << ' ' << frame;
                EXPECT_NEAR(beam->WorldScale().x, 1, 0.001f) << "whatever his size";
            }
        }
    }
    viewer->DestroyGodfingers();
    EXPECT_FALSE(Board3DManager::playerHash[lights.godfingerList[0]->playerGuid]->Child(0));
}

} // namespace
