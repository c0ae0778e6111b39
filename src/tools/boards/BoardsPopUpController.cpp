#include "tools/boards/BoardsPopUpController.h"

#include "files/BoardImportManager.h"
#include "project/BoardManager.h"
#include "ui/PopUpController.h"

void BoardsPopUpController::OpenPopUp()
{
    BoardManager::GenerateThumbnail(BoardManager::m_CurrentBoardView);
    BoardManager::MakeMissingThumbnails();
    Reinitialize();
    Q_EMIT started();
}

void BoardsPopUpController::Reinitialize()
{
    staticScroll->Reinitialize();
    animatedScroll->Reinitialize();
}

void BoardsPopUpController::ImportBoards()
{
    PopUpController::ClosePopUp();
    BoardImportManager::ChooseProject();
}
