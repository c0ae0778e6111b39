#include "animation3d/Animated3DBall.h"
#include "animation3d/Static3DObject.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Templates.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/items/ItemDrawings.h"
#include "scene2d/items/ItemTemplates.h"
#include "shell/localisation/QuendaManager.h"
#include "tools/ItemsPopUp.h"
#include "view3d/Board3DManager.h"
#include "view3d/input/TextObject3D.h"
#include "view3d/items/ItemTemplates3D.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

class ItemTemplates3DTest : public testing::Test
{
protected:
    ItemTemplates3DTest()
    {
        ItemTemplates::Register();
        ItemTemplates3D::Register();
    }
    ~ItemTemplates3DTest() override { Scene::Clear(); }

    /// As it stands on the field when nobody changed its size.
    static SceneObject* Create(OBJECT_TYPE type)
    {
        const QString path = ItemTemplates3D::PathOf(type);
        SceneObject* const object = Templates::Create(path);
        if (object)
            object->SetLocalScale(Templates::Prototype(path)->LocalScale() * 0.5f);
        return object;
    }

    static Bounds BodyOf(const SceneObject& object)
    {
        const std::vector<Renderer*> parts = object.FindAllBelow<Renderer>();
        Bounds bounds = parts.front()->WorldBounds();
        for (Renderer* part : parts)
            bounds.Encapsulate(part->WorldBounds());
        return bounds;
    }
};

TEST_F(ItemTemplates3DTest, WhatThePaletteOffersStandsOnTheFieldAndCanBeTouched)
{
    QuendaManager::Initialize(0);
    for (const QString& name : ItemsPopUp::Items()) {
        SCOPED_TRACE(name.toStdString());
        EXPECT_FALSE(QuendaManager::GetOwnText("item_" + name).isEmpty()) << "for those who can't see it";
        const OBJECT_TYPE type = ObjectModel::FromName(name).value();
        const SceneObject* const object = Create(type);
        if (ObjectModel::IsCoach(type)) {
            EXPECT_FALSE(object) << "a player";
            continue;
        }
        ASSERT_TRUE(object);
        const Bounds body = BodyOf(*object);
        EXPECT_GT(body.Size().Length(), 0.05f);
        const bool isUpright =
            type != OBJECT_TYPE::CUSTOM_ITEM && body.Size().y > 0.9f * std::max(body.Size().x, body.Size().z);
        const SceneObject* const onBoard = Templates::Create(GameObjectManager::TemplateOf(type));
        EXPECT_TRUE(!isUpright || onBoard->FindChild(QStringLiteral("perspective"))) << "it stands in tilted cameras";

        Bounds touched = object->FindBelow<Collider>()->WorldBounds();
        if (type != OBJECT_TYPE::CUSTOM_ITEM) {
            EXPECT_NEAR(touched.Min().y, 0, 0.003f) << "by its first collider it is set on the ground";
        }
        for (const Collider* collider : object->FindAllBelow<Collider>())
            touched.Encapsulate(collider->WorldBounds());
        touched.extents += Vector3(1, 1, 1) * 0.0001f;
        EXPECT_TRUE(touched.Contains(body.Min()) && touched.Contains(body.Max()));

        const ObjectModel model(type);
        EXPECT_EQ(bool(object->Find<Animated3DBall>()), ObjectModel::IsBall(type));
        EXPECT_EQ(bool(object->Find<Animated3DObject>()), model.movable);
        EXPECT_EQ(bool(object->Find<Static3DObject>()), !model.movable);
        EXPECT_TRUE(object->Find<Object3DManipulator>());
    }
    EXPECT_TRUE(Templates::Create(ItemTemplates3D::TEXT)->Find<TextObject3D>());
}

TEST_F(ItemTemplates3DTest, EverythingHasItsRealSize)
{
    const std::pair<OBJECT_TYPE, Vector3> SIZES[] = {
        {OBJECT_TYPE::BALL, {0.22f, 0.22f, 0.22f}},        {OBJECT_TYPE::RUGBY_BALL, {0.29f, 0.19f, 0.19f}},
        {OBJECT_TYPE::TENNIS_BALL, {0.07f, 0.07f, 0.07f}}, {OBJECT_TYPE::CONE, {0.24f, 0.3f, 0.24f}},
        {OBJECT_TYPE::STICK, {0.28f, 1.62f, 0.28f}},       {OBJECT_TYPE::LADDER_H, {3.05f, 0.02f, 0.53f}},
        {OBJECT_TYPE::LADDER_V, {0.53f, 0.02f, 3.05f}},    {OBJECT_TYPE::GYMNASTIC_BENCH_90, {0.36f, 0.32f, 3.0f}},
        {OBJECT_TYPE::GOAL_FRONT, {2.09f, 2.56f, 7.56f}},
    };
    for (const auto& [type, size] : SIZES) {
        const Vector3 real = BodyOf(*Create(type)).Size();
        EXPECT_LT(Vector3::Distance(real, size), 0.03f)
            << ObjectModel::NameOf(type).toStdString() << ": " << real.x << " x " << real.y << " x " << real.z;
    }
}

TEST_F(ItemTemplates3DTest, GoalsOpenAsOnTheBoard)
{
    int goals = 0;
    for (const QString& name : ItemsPopUp::Items()) {
        const OBJECT_TYPE type = ObjectModel::FromName(name).value();
        const std::optional<float> direction = ItemDrawings::GoalDirection(type);
        if (!direction)
            continue;
        ++goals;
        SceneObject* const goal = Create(type);
        goal->SetEuler({0, ObjectModel::RestAngle(type), 0});
        const Vector3 out = Quaternion::FromEuler({0, *direction, 0}) * Vector3(0, 0, 1);
        const Vector3 ball = Vector3(0, 0.3f, 0) - out * 0.2f;
        const RayHit shot = Rays::Nearest({ball + out * 5, -out});
        EXPECT_GT(shot.distance, 5.2f) << name.toStdString() << ": into the net";
        const RayHit fromBehind = Rays::Nearest({ball - out * 5, out});
        ASSERT_TRUE(fromBehind) << name.toStdString();
        EXPECT_LT(fromBehind.distance, 5) << name.toStdString() << ": the net is closed";
        goal->Destroy();
    }
    EXPECT_EQ(goals, 14);
}

TEST_F(ItemTemplates3DTest, OnlyTheBarIsRaised)
{
    const SceneObject* const object = Create(OBJECT_TYPE::HPOLE);
    const float height = BodyOf(*object).Max().y;
    const SceneObject* const bar = object->FindChild("Body");
    const float before = bar->Find<Collider>()->WorldBounds().Min().y;
    auto* const manipulator = object->Find<Object3DManipulator>();
    manipulator->SetHeight(manipulator->minHeight + 0.5f);
    EXPECT_NEAR(bar->Find<Collider>()->WorldBounds().Min().y, before + 0.5f, 0.001f);
    EXPECT_EQ(BodyOf(*object).Max().y, height);
    EXPECT_NEAR(BodyOf(*object).Min().y, 0, 0.001f);
}

using RaisedItems = ProjectFixture;

TEST_F(RaisedItems, HangInTheAirAndAllOthersLieOnTheGround)
{
    const auto ball = AddItem(OBJECT_TYPE::TENNIS_BALL, {0.5f, 0.5f});
    const auto lowestPoint = [&ball] {
        const SceneObject* const object = Board3DManager::instance()->GetGameObjectFromObjectView(ball.get());
        return object->FindBelow<Collider>()->WorldBounds().Min().y;
    };
    MainButtons::Instance()->Open3D();
    EXPECT_NEAR(lowestPoint(), 0, 0.001f);

    auto* const manipulator =
        Board3DManager::instance()->GetGameObjectFromObjectView(ball.get())->Find<Object3DManipulator>();
    manipulator->SetMovementType(Object3DManipulator::MovementType::Elevation);
    manipulator->OnInputDown(Input::MousePosition());
    manipulator->OnInputDrag({0, 50});
    manipulator->OnInputUp();
    EXPECT_NEAR(lowestPoint(), 2, 0.001f);
    MainButtons::Instance()->Close3D();
    MainButtons::Instance()->Open3D();
    EXPECT_NEAR(lowestPoint(), 2, 0.001f);
}

} // namespace
