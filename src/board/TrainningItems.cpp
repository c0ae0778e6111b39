/*
 * Creates, duplicates and clears the training items of one board. AddNewItem is the common way in:
 * it checks the kind, lists the item, announces it and fits its colour and looks to the field.
 * CopyItem builds on it and then carries over the source's state, optionally shifted by an offset,
 * with key frames on an animated board.
 */
#include "board/TrainningItems.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"

#include <algorithm>

std::shared_ptr<ItemView> TrainningItems::AddNewItem(std::shared_ptr<ObjectModel> model, BoardView& board,
                                                     const std::optional<ItemView::CustomProperties>& customProp)
{
    // Checked before the model is moved from and before the list grows, so a refused item leaves
    // no trace.
    if (!ObjectModel::IsItem(model->type)) // files may name a kind that there is not
        return nullptr;
    const bool animated = board.m_BoardType == BoardView::BOARD_TYPE::ANIMATION;
    const auto item = m_ObjectList.emplace_back(std::make_shared<ItemView>(std::move(model), animated));
    // Set before Made, so that its listeners already see the custom properties.
    if (customProp)
        item->SetCustomProperties(*customProp);
    ObjectView::Made(*item);
    item->ApplyCustomColor();
    item->SuitToField(board.m_FieldModel);
    return item;
}

std::shared_ptr<ItemView> TrainningItems::AddNewItem(std::shared_ptr<ObjectModel> model,
                                                     const std::optional<ItemView::CustomProperties>& customProp)
{
    return AddNewItem(std::move(model), *OpenProject::m_CurrentBoardView, customProp);
}

std::shared_ptr<ItemView> TrainningItems::CopyItem(const ItemView& source, BoardView& board, std::optional<Vector3> way)
{
    // The copy gets a model of its own with the source's type; the custom properties go in at
    // creation.
    const auto copy = AddNewItem(std::make_shared<ObjectModel>(source.m_ObjectType()), board, source.customProp);
    source.CopyObjectViewTo(*copy);
    copy->m_Height = source.m_Height;
    copy->m_IsLocked = source.m_IsLocked;
    copy->poseIndex = source.poseIndex;
    copy->isPoseMirrored = source.isPoseMirrored;
    copy->previousSize = source.previousSize;
    copy->size = source.size;
    copy->SetRotation(source.rotation());
    copy->m_Angle = source.m_Angle; // maybe between two steps
    copy->customColor = source.customColor;
    copy->overrideColor = source.overrideColor;
    ObjectView::MadeLike(*copy, source);
    // AddNewItem did both steps before the colours and size were copied, so they have to be
    // repeated for the copied values.
    copy->ApplyCustomColor();
    copy->SuitToField(board.m_FieldModel);
    // Without an offset this is a plain copy, lock included, and no key frames are added here.
    if (!way)
        return copy;

    copy->m_IsLocked = false; // it is about to find its place
    copy->m_PositionX += way->x;
    copy->m_PositionY += way->y;
    ObjectView::Made(*copy);
    // On an animated board the copy stays where its source is now, in each key frame that has the source.
    auto* animated = dynamic_cast<AnimatedBoardView*>(&board);
    // The cast gives null for a board that is not animated, which then gets no key frames.
    if (animated && !source.m_FrameList.empty()) {
        // The current frame may lie outside the source's frames: with five of them, -1 becomes 0
        // and 7 becomes 4.
        const int shown = std::clamp(animated->m_CurrentFrame, 0, static_cast<int>(source.m_FrameList.size()) - 1);
        const AnimatedPlayerFrameModel& frame = *source.m_FrameList[shown];
        // Position and angle come from the shown frame for each new frame; only m_InField is taken
        // from the matching source frame.
        for (const auto& other : source.m_FrameList)
            copy->AddFrameFromFile(frame.m_Position + *way, frame.m_Angle, other->m_InField, nullptr, *animated);
    }
    return copy;
}

void TrainningItems::Clear()
{
    // Clearing the list only drops its pointers, so the scene objects are released first, while
    // the items can still be reached through it.
    for (const auto& item : m_ObjectList)
        item->ReleaseGameObject();
    m_ObjectList.clear();
}
