#include "engine/Script.h"
#include "scene2d/SceneFixture.h"
#include "scene2d/items/ItemDrawings.h"

#include <set>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

/// Discs, rings and coaches differ in their colour only.
OBJECT_TYPE ShapeOf(OBJECT_TYPE type)
{
    switch (type) {
    case OBJECT_TYPE::DISC_RED:
    case OBJECT_TYPE::DISC_YELLOW:
    case OBJECT_TYPE::DISC_GREEN:
        return OBJECT_TYPE::DISC_BLUE;
    case OBJECT_TYPE::RING_RED:
    case OBJECT_TYPE::RING_YELLOW:
        return OBJECT_TYPE::RING_BLUE;
    case OBJECT_TYPE::COACH_BROWN:
    case OBJECT_TYPE::COACH_YELLOW:
        return OBJECT_TYPE::COACH_BLACK;
    default:
        return type;
    }
}

TEST(ItemLooks, EachKindHasItsOwnPictureWithinItsSize)
{
    std::set<QByteArray> seen;
    for (int i = 0; i < static_cast<int>(OBJECT_TYPE::NUM_OF_ITEMS); ++i) {
        const auto type = static_cast<OBJECT_TYPE>(i);
        if (type == OBJECT_TYPE::PLAYER || type == OBJECT_TYPE::TEXT || ShapeOf(type) != type)
            continue;
        SCOPED_TRACE(ObjectModel::NameOf(type).toStdString());
        ItemPen pen(ItemDrawings::SizeOf(type));
        ItemDrawings::Draw(type, pen);
        const QImage image = pen.Finish(false)->ToImage();
        EXPECT_TRUE(
            seen.insert(QByteArray(reinterpret_cast<const char*>(image.constBits()), image.sizeInBytes())).second);
        int cut = 0;
        for (int x = 0; x < image.width(); ++x)
            cut += (qAlpha(image.pixel(x, 0)) > 0) + (qAlpha(image.pixel(x, image.height() - 1)) > 0);
        for (int y = 0; y < image.height(); ++y)
            cut += (qAlpha(image.pixel(0, y)) > 0) + (qAlpha(image.pixel(image.width() - 1, y)) > 0);
        EXPECT_EQ(cut, 0) << "pixels at the picture's edge";
    }
}

class ScriptedScene : public SceneFixture
{
};

TEST_F(ScriptedScene, ObjectsArePlacedAndDescribed)
{
    Script::Call(QStringLiteral("AddPlayer"), {"HOME", "0.25", "0.5"});
    Script::Call(QStringLiteral("AddItem"), {"CONE", "0.5", "0.5"});
    Script::Call(QStringLiteral("AddText"), {"PRESS", "0.5", "0.2"});
    const Json objects = Script::State()["objects"];
    ASSERT_EQ(objects.size(), team1->m_PlayerModelList.size() + team2->m_PlayerModelList.size() + 2);
    EXPECT_TRUE(objects[0]["inField"]);
    EXPECT_FALSE(objects[1]["inField"]);
    const Json& cone = objects[objects.size() - 2];
    EXPECT_EQ(cone["kind"], "CONE");
    EXPECT_NEAR(cone["screen"][0].get<float>(), 512, 1);
    EXPECT_NEAR(cone["screen"][1].get<float>(), 319, 2);
    EXPECT_EQ(objects.back()["name"], "PRESS");
    for (const QStringList& wrong : {QStringList{"CONE"}, {"PLAYER", "0.5", "0.5"}, {"CONE", "a", "0.5"}})
        EXPECT_THROW(Script::Call(QStringLiteral("AddItem"), wrong), std::exception);
}

} // namespace
