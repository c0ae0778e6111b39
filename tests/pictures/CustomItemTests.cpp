#include "pictures/CustomItems.h"
#include "project/BoardSceneFixture.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"

namespace {

using CustomItemTests = BoardSceneFixture;

TEST_F(CustomItemTests, StandWhereTheCameraLeavesRoomOneBesideTheOther)
{
    const struct
    {
        int camera;
        Vector2 place;
        int rotation;
    } CASES[] = {{0, {0, 0}, 0}, {1, {-5, 1.5f}, 2}, {3, {5, 1.5f}, 2}};
    for (const auto& [camera, place, rotation] : CASES) {
        board->m_Camera.cameraIndex = camera;
        for (int i = 0; i < 2; ++i)
            CustomItems::MakeItem(std::make_shared<Picture>(80, 40));
        const auto& items = board->m_TrainningItems.m_ObjectList;
        const ItemView& first = **(items.end() - 2);
        EXPECT_EQ(first.Position().XY(), place);
        EXPECT_EQ(first.rotation(), rotation) << "upright on the screen";
        EXPECT_EQ(first.size, 10);
        EXPECT_TRUE(first.m_InField);
        EXPECT_GT(Vector2::Distance(items.back()->Position().XY(), place), 0.5f) << "the second hides the first";
        EXPECT_TRUE(ToolbarController::IsEditingThisObject(items.back()));
        EXPECT_EQ(ItemToolbar::GetSelectedTargets().size(), 1u);
    }
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(CustomItemTests, AllLieOnTheFieldAndApartThoughNobodyMovesOne)
{
    for (const int camera : {0, 1, 3}) {
        board->m_Camera.cameraIndex = camera;
        auto& items = board->m_TrainningItems.m_ObjectList;
        items.clear();
        for (int i = 0; i < 24; ++i) {
            CustomItems::MakeItem(std::make_shared<Picture>(80, 40));
            const Vector2 place = items.back()->NormPosition();
            EXPECT_TRUE(place.x > 0.02f && place.x < 0.98f && place.y > 0.02f && place.y < 0.98f) << camera << ' ' << i;
            EXPECT_TRUE(camera == 0 || (place.x < 0.5f) == (camera == 1)) << "not in the half on show";
            for (int j = 0; j < i; ++j)
                EXPECT_GT(Vector2::Distance(items[size_t(j)]->Position().XY(), items.back()->Position().XY()), 0.5f);
        }
    }
}

/// Making it takes twice as long as reading the photo.
TEST_F(CustomItemTests, KeepTheFileOfTheirPictureForCopiesAndTheNextSave)
{
    CustomItems::MakeItem(std::make_shared<Picture>(80, 40));
    const std::shared_ptr<ItemView> item = board->m_TrainningItems.m_ObjectList.back();
    const auto copy = board->m_TrainningItems.CopyItem(*item, *board, Vector3(1, 0, 0));
    const QByteArray file = item->customProp->itemTexture->MakeFileBytes();
    EXPECT_TRUE(file.startsWith("\x89PNG"));
    EXPECT_EQ(copy->customProp->itemTexture->FileBytes().constData(), file.constData());
    EXPECT_EQ(item->customProp->itemTexture->MakeFileBytes().constData(), file.constData());
}

} // namespace
