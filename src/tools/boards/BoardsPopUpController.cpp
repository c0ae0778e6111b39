#include "tools/boards/BoardsPopUpController.h"

#include "board/OpenProject.h"
#include "files/BoardImportManager.h"
#include "project/BoardThumbnails.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"

void BoardsPopUpController::OpenPopUp()
{
    BoardThumbnails::GenerateThumbnail(OpenProject::m_CurrentBoardView);
    BoardThumbnails::MakeMissingThumbnails();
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

void PopUpController::OpenBoardsPopUp(PopUpCallback callback)
{
    ToolbarController::CloseToolbars(); // what they hold is marked on the board, and would be on its picture
    auto* popUp = Get<BoardsPopUpController>();
    popUp->PointAt(QStringLiteral("Boards Button"));
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp();
}
