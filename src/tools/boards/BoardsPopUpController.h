#pragma once

#include "tools/boards/BoardsScrollController.h"
#include "ui/PopUpController.h"

/// All boards of the project as pictures, in two strips: leaf through them, add, copy, mirror, rename, delete, carry
/// one to another place, or take some from another project.
class BoardsPopUpController : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(BoardsScrollController* staticScroll MEMBER staticScroll CONSTANT)
    Q_PROPERTY(BoardsScrollController* animatedScroll MEMBER animatedScroll CONSTANT)

public:
    BoardsScrollController* const staticScroll = new BoardsScrollController(true, this);
    BoardsScrollController* const animatedScroll = new BoardsScrollController(false, this);

    void OpenPopUp();
    void Reinitialize();
    Q_INVOKABLE void ImportBoards();

Q_SIGNALS:
    void started(); ///< the board on show is to be seen
};

namespace PopUpController {
void OpenBoardsPopUp(PopUpCallback callback);
} // namespace PopUpController
