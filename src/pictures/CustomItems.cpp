#include "pictures/CustomItems.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "input/Drag.h"
#include "pictures/ImagePicker.h"
#include "tools/ToolbarController.h"

#include <algorithm>

namespace {

constexpr QSize MAX_ITEM_IMAGE_SIZE(800, 512);
constexpr int DEFAULT_SIZE = 10;

/// Cameras that look from one side only leave more room there. Whatever lies there already stays in sight: each lies a
/// little beside the last, in rows that end well within the field.
Vector2 PlaceFor(int cameraIndex)
{
    constexpr Vector2 STEP{0.6f, -0.6f};
    constexpr Vector2 NEXT_ROW{-1.2f, 0};
    constexpr int ROW = 6;
    constexpr int ROWS = 4;
    constexpr float REACH = 0.4f;
    const Vector2 first = cameraIndex == 1 ? Vector2{-5, 1.5f} : cameraIndex == 3 ? Vector2{5, 1.5f} : Vector2{};
    for (int i = 0; i < ROWS * ROW; ++i) {
        const Vector2 place = first + STEP * float(i % ROW) + NEXT_ROW * float(i / ROW);
        const auto isHere = [&place](const std::shared_ptr<ItemView>& item) {
            return item->m_InField && Vector2::Distance(item->Position().XY(), place) < REACH;
        };
        if (std::ranges::none_of(OpenProject::m_CurrentBoardView->m_TrainningItems.m_ObjectList, isHere))
            return place;
    }
    return first;
}

} // namespace

void CustomItems::AddImageButtonClicked()
{
    ImagePicker::PickImage(
        [](const std::shared_ptr<Picture>& picked) {
            if (picked)
                MakeItem(picked);
        },
        MAX_ITEM_IMAGE_SIZE);
}

void CustomItems::MakeItem(std::shared_ptr<Picture> itemTexture)
{
    BoardView& board = *OpenProject::m_CurrentBoardView;
    const Vector2 place = PlaceFor(board.m_Camera.cameraIndex);
    ItemView::CustomProperties properties;
    properties.SetTexture(std::move(itemTexture));
    const auto item = board.m_TrainningItems.AddNewItem(
        std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::CUSTOM_ITEM), properties);
    item->size = DEFAULT_SIZE;
    item->UpdateItemScale();
    item->SetRotationFromCameraIndex(); // upright
    Drag::DropPlayer(place.x, place.y, true, item);
    ToolbarController::CloseToolbars();
    ToolbarController::PressedOnObject(item, false, true);
}
