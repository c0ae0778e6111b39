#pragma once

#include "engine/Event.h"

/// What a press on the board does now.
class EditingMode
{
public:
    enum class BOARDMANAGER_STATE
    {
        MOVE_MODE = 0, ///< select, move and edit objects
        DRAGGING = 1,
        INK = 2,
        INK_ERASE = 3,
        FAST_MODE1 = 4, ///< each tap on the field places the next player of the first team
        FAST_MODE2 = 5,
        CAMERA_NAVIGATION = 6,
        LOADING = 7,
        DIALOG = 8,   ///< the board takes no input
        TEXT_MODE = 9 ///< a tap on the field adds a text box
    };
    struct BoardManagerModeChangedArgs
    {
        BOARDMANAGER_STATE BoardManagerState;
        bool meanwhile; ///< the tool from before is still the chosen one
    };

    inline static BOARDMANAGER_STATE m_BoardManagerState = BOARDMANAGER_STATE::MOVE_MODE;
    inline static BOARDMANAGER_STATE m_PreviousBoardManagerState = BOARDMANAGER_STATE::MOVE_MODE;
    inline static BOARDMANAGER_STATE m_BoardManagerStateBeforeDialog = BOARDMANAGER_STATE::MOVE_MODE;
    inline static Event<BoardManagerModeChangedArgs> OnBoardManagerModeChanged;
    static bool IsDragging() { return m_BoardManagerState == BOARDMANAGER_STATE::DRAGGING; }
};
