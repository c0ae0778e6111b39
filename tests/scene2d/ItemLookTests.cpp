/*
 * Draws the items one kind after another and checks that no two pictures are alike and that none
 * touches its border. ShapeOf maps colour variants to one representative, which lets the loop draw
 * each shape once.
 */
#include "board/ObjectModel.h"
#include "scene2d/items/ItemDrawings.h"

#include <gtest/gtest.h>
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
        // DISC_RED maps to DISC_BLUE and is skipped, while DISC_BLUE maps to itself and is drawn.
        // A new colour variant needs a case in ShapeOf.
        if (type == OBJECT_TYPE::PLAYER || type == OBJECT_TYPE::TEXT || ShapeOf(type) != type)
            continue;
        SCOPED_TRACE(ObjectModel::NameOf(type).toStdString());
        ItemPen pen(ItemDrawings::SizeOf(type));
        ItemDrawings::Draw(type, pen);
        const QImage image = pen.Finish(false)->ToImage();
        // The insertion fails when the same bytes are there already. QByteArray copies them, so
        // they outlive the image.
        EXPECT_TRUE(
            seen.insert(QByteArray(reinterpret_cast<const char*>(image.constBits()), image.sizeInBytes())).second);
        // Corner pixels count twice, which doesn't matter as only zero passes.
        int cut = 0;
        for (int x = 0; x < image.width(); ++x)
            cut += (qAlpha(image.pixel(x, 0)) > 0) + (qAlpha(image.pixel(x, image.height() - 1)) > 0);
        for (int y = 0; y < image.height(); ++y)
            cut += (qAlpha(image.pixel(0, y)) > 0) + (qAlpha(image.pixel(image.width() - 1, y)) > 0);
        EXPECT_EQ(cut, 0) << "pixels at the picture's edge";
    }
}

} // namespace
