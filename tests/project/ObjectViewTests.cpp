#include "engine/Renderer.h"
#include "engine/Templates.h"
#include "project/BoardFixture.h"
#include "scene2d/ObjectGameObject.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

class ObjectViews : public BoardFixture
{
};

TEST_F(ObjectViews, PlayersAreMirroredWithWhatTheyFace)
{
    PlayerView& player = *board->m_TeamView1.m_PlayerViewList[0];
    player.SetNormPosition({0.25f, 0.40f}, true);
    EXPECT_EQ(player.m_Angle, 90.0f);
    EXPECT_EQ(board->m_TeamView2.m_PlayerViewList[0]->m_Angle, 270.0f);
    player.MirrorHorizontally(*board);
    player.MirrorVertically(*board);
    EXPECT_EQ(player.NormPosition(), (Vector2{0.75f, 0.60f}));
    EXPECT_EQ(player.m_Angle, 270.0f);
}

TEST_F(ObjectViews, MirroredItemsLookMirrored)
{
    struct Case
    {
        OBJECT_TYPE type;
        int rotation;
        int horizontally;
        int vertically; // from the start again
    };
    // Goals in front and at the back open along the axis, those on the sides across it.
    const Case table[] = {{OBJECT_TYPE::GOAL_FRONT, 0, 0, 4},    {OBJECT_TYPE::GOAL_FRONT, 1, 7, 3},
                          {OBJECT_TYPE::GOAL_LEFT, 0, 4, 0},     {OBJECT_TYPE::GOAL_45, 0, 6, 2},
                          {OBJECT_TYPE::MINIGOAL_BACK, 1, 7, 3}, {OBJECT_TYPE::MINIGOAL_RIGHT, 0, 4, 0},
                          {OBJECT_TYPE::BALL, 3, 3, 3},          {OBJECT_TYPE::CUSTOM_ITEM, 0, 0, 0}};
    for (const Case& expected : table) {
        SCOPED_TRACE(ObjectModel::NameOf(expected.type).toStdString());
        const auto item = AddItem(expected.type);
        item->SetRotation(expected.rotation);
        item->MirrorHorizontally(*board);
        EXPECT_EQ(item->rotation(), expected.horizontally);
        EXPECT_EQ(item->m_PositionX, -1.0f);
        item->SetRotation(expected.rotation);
        item->MirrorVertically(*board);
        EXPECT_EQ(item->rotation(), expected.vertically);
    }
}

TEST_F(ObjectViews, MirroredTextsCanBeReadAndCoverTheMirroredPlace)
{
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
    text->SetText(QStringLiteral("Press"));
    text->DropPlayerInField(true, 4, 3, true);
    const auto middle = [&text] { return text->m_AssociatedGameObject->FindChild("Background")->Position().XY(); };
    const Vector2 before = middle();
    board->MirrorTextsHorizontally();
    board->MirrorTextsVertically();
    EXPECT_EQ(text->properties.angle2d, 0);
    ObjectGameObject::Of(*text)->SetPosition(text->m_PositionX, text->m_PositionY);
    EXPECT_LT((middle() + before).Length(), 1e-4f);
}

TEST_F(ObjectViews, TheFieldEndsBeforeItsRightAndUpperEdge)
{
    PlayerView& player = *board->m_TeamView1.m_PlayerViewList[0];
    const std::pair<Vector2, bool> table[] = {
        {{0, 1}, true}, {{1, 0.5f}, false}, {{0.5f, 0}, false}, {{0.99f, 0.01f}, true}, {{-0.1f, 0.5f}, false}};
    for (const auto& [place, onField] : table) {
        player.SetNormPosition(place, true);
        EXPECT_EQ(player.m_InField, onField) << place.x << ' ' << place.y;
    }
}

TEST_F(ObjectViews, SizesGoByTenPercent)
{
    const std::tuple<int, bool, int, bool> table[] = {
        {0, true, 1, false},   {5, true, 7, false},   {7, true, 9, false},    {10, true, 12, false},
        {88, true, 90, true},  {90, true, 90, false}, {90, false, 81, false}, {10, false, 8, false},
        {0, false, -1, false}, {-8, false, -9, true}};
    for (const auto& [from, up, to, limit] : table) {
        ItemView item(std::make_shared<ObjectModel>(OBJECT_TYPE::CONE), false);
        item.size = from;
        EXPECT_EQ(item.ChangeSize(up), limit) << from;
        EXPECT_EQ(item.size, to) << from;
    }
}

TEST_F(ObjectViews, KindsThatNobodyKnowsAreLeftOut)
{
    EXPECT_FALSE(board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(static_cast<OBJECT_TYPE>(77))));
    EXPECT_TRUE(board->m_TrainningItems.m_ObjectList.empty());
}

TEST_F(ObjectViews, GoalsDarkenOnBrightFields)
{
    Templates::Register(QStringLiteral("Models/goal_frontPrefab"), [](SceneObject* goal) {
        auto material = std::make_shared<Material>(QString(Shaders::UNLIT));
        material->Set(QStringLiteral("_Brightness"), 1.0f);
        goal->Add<MeshRenderer>(Mesh::QuadXZ(1, 1), material);
    });
    const auto plain = AddItem(OBJECT_TYPE::GOAL_FRONT);
    const auto colored = AddItem(OBJECT_TYPE::GOAL_FRONT);
    colored->SetCustomColor({0, 0, 1});
    const auto look = [](const ItemView& item) {
        return item.m_AssociatedGameObject->FindBelow<Renderer>(true)->SharedMaterial();
    };
    FieldModel field;
    field.SetBackgroundSurfaceColors(true, SURFACE_COLOR_SHADER::ConvertFromSolidColor(Color::White()));
    board->ChangeItemsColors(field);
    EXPECT_EQ(look(*plain)->MainColor(), (Color{0.2f, 0.2f, 0.2f}));
    EXPECT_FLOAT_EQ(look(*plain)->Float(QStringLiteral("_Brightness")), 0.38f);
    EXPECT_EQ(look(*colored)->MainColor(), (Color{0, 0, 1}));
    board->ChangeItemsColors(FieldModel());
    EXPECT_EQ(look(*plain)->MainColor(), Color::White());
}

TEST_F(ObjectViews, TextsFollowTheField)
{
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
    EXPECT_EQ(text->properties.GetBackgroundColorString(), "255/255/255");
    EXPECT_EQ(text->properties.GetFontColorString(), "0/0/0");
    board->m_FieldModel.ChangeFieldTexture(FieldModel::FieldTexture::TENNIS);
    EXPECT_EQ(TextView::TextProperties::ForCurrentBoard().GetFontColorString(), "255/255/255");

    text->properties.fontSize = 19;
    EXPECT_TRUE(text->IncreaseFontSize());
    EXPECT_TRUE(text->IncreaseFontSize());
    EXPECT_EQ(text->properties.fontSize, 20);
    text->SetAngle2d(7);
    text->Rotate();
    EXPECT_EQ(text->properties.angle2d, 0);
    EXPECT_EQ(TextView::TextProperties::ConvertColorToInt(0.5f), 127);
    EXPECT_EQ(TextView::TextProperties::ConvertColorToInt(200), 200);
}

TEST_F(ObjectViews, StoredTextSizes)
{
    struct Case
    {
        float scale;
        int fontSize;
        bool verify;
        int result;
    };
    const Case table[] = {{2.5f, 0, false, 0}, {2.5f, 15, true, 15}, {0.7f, -3, true, -3}, {1.3f, 0, false, 3}};
    for (const Case& stored : table) {
        TextView::TextProperties properties;
        properties.height = stored.scale;
        properties.fontSize = stored.fontSize;
        const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT), *board,
                                                          properties, stored.verify);
        EXPECT_EQ(text->properties.fontSize, stored.result) << stored.scale;
        EXPECT_FLOAT_EQ(text->m_AssociatedGameObject->LocalScale().x, (stored.result + 10) / 10.0f) << stored.scale;
    }
}

} // namespace
