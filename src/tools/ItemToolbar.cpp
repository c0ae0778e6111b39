#include "tools/ItemToolbar.h"

#include "board/PlayerView.h"
#include "board/TextView.h"
#include "project/BoardManager.h"
#include "scene2d/ObjectGameObject.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"

#include <algorithm>

bool ItemToolbar::IsEditingObject(const std::shared_ptr<void>& object)
{
    return std::ranges::any_of(targets, [&object](const auto& target) { return target->objectReference == object; });
}

std::vector<std::shared_ptr<ItemToolbar::TargetGroup>> ItemToolbar::GetCurrentSelectionGroups()
{
    std::vector<std::shared_ptr<TargetGroup>> groups;
    for (const auto& target : targets)
        if (std::ranges::find(groups, target->associatedTargetGroup) == groups.end())
            groups.push_back(target->associatedTargetGroup);
    return groups;
}

void ItemToolbar::OpenToolbar(const Selectables& selectableObjects, bool append, bool dontChangeMode,
                              const Selectables& grouped)
{
    if (!append)
        ClearTargets();
    AddNewTargetObject(selectableObjects, true, grouped);

    if (targets.empty())
        return ToolbarController::CloseItemToolbar();
    if (targets.size() == 1) {
        const auto* object = dynamic_cast<ObjectGameObject*>(targets.front()->selectableObject.Get());
        const std::shared_ptr<AnimatedObjectView> view = object ? object->m_CurrentObjectView.lock() : nullptr;
        if (const auto text = std::dynamic_pointer_cast<TextView>(view)) {
            ToolbarController::CloseItemToolbar();
            return ToolbarController::OpenTextToolbar(text, false);
        }
        if (const auto player = std::dynamic_pointer_cast<PlayerView>(view)) {
            ToolbarController::CloseItemToolbar();
            return PopUpController::OpenPlayerDetailsPopUp(player, false);
        }
    }
    if (!dontChangeMode)
        BoardManager::ChangeMode(BoardManager::BOARDMANAGER_STATE::MOVE_MODE);
}

void ItemToolbar::DeleteButtonClicked()
{
    const Targets deleted = targets; // what goes leaves the selection
    for (const auto& target : deleted)
        if (target->selectableObject)
            target->selectableObject->Delete();
    ToolbarController::CloseToolbars();
}

void ItemToolbar::AddNewTargetObject(const Selectables& targetObjects, bool removeIfFound, const Selectables& grouped)
{
    const auto sharedGroup = std::make_shared<TargetGroup>();
    for (SelectableObjectBehaviour* selectable : targetObjects) {
        const std::shared_ptr<void> object = selectable->GetAssociatedObject();
        if (!object)
            continue;
        if (IsEditingObject(object)) {
            if (removeIfFound)
                RemoveTargetObject(object);
            continue;
        }
        const bool isGrouped = std::ranges::count(grouped, selectable) > 0;
        const auto group = isGrouped ? sharedGroup : std::make_shared<TargetGroup>();
        const auto target = std::make_shared<Target>(Target{object, selectable, group});
        group->targets.push_back(target);
        targets.push_back(target);
        selectable->ShowOutline(true);
    }
}

void ItemToolbar::RemoveTargetObject(const std::shared_ptr<void>& object)
{
    const auto target =
        std::ranges::find_if(targets, [&object](const auto& known) { return known->objectReference == object; });
    if (target == targets.end())
        return;
    if ((*target)->selectableObject)
        (*target)->selectableObject->ShowOutline(false);
    std::erase_if((*target)->associatedTargetGroup->targets,
                  [&](const auto& other) { return other.lock() == *target; });
    targets.erase(target);
}

void ItemToolbar::ClearTargets()
{
    for (const auto& target : targets)
        if (target->selectableObject)
            target->selectableObject->ShowOutline(false);
    targets.clear();
}
