// What the board manager does for the scene until it is complete. Delete this file with the last of these.

#include "animation2d/AnimatedBoardView.h"
#include "board/BoardManager.h"
#include "scene2d/FieldController.h"

__attribute__((weak)) void BoardManager::DropPlayer(float x, float y, bool inField,
                                                    std::shared_ptr<AnimatedObjectView> view)
{
    if (!view)
        return;
    if (inField)
        view->DropPlayerInField(true, x, y, true);
    else
        view->DropPlayerOutOfField(true);
}

__attribute__((weak)) void BoardManager::FastMode_AddPlayer(float, float) {}
__attribute__((weak)) void BoardManager::TextMode_AddText(float, float) {}
__attribute__((weak)) void BoardManager::RefreshPespectiveGoals(const FieldModel&, bool) {}
__attribute__((weak)) Collider* BoardManager::Field2DCollider()
{
    return FieldController::GetInFieldCoreGameObjectCollider();
}
__attribute__((weak)) std::shared_ptr<AnimatedBoardView> BoardManager::GetCurrentBoardAsAnimated()
{
    return std::dynamic_pointer_cast<AnimatedBoardView>(m_CurrentBoardView);
}
__attribute__((weak)) bool BoardManager::ChangeMode(BOARDMANAGER_STATE newMode)
{
    m_BoardManagerState = newMode;
    return true;
}
