#pragma once

#include "engine/Event.h"

#include <optional>

/// What a press on the board does now. Whoever chooses another tool changes it, and all else follows the event.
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
        DIALOG = 8,    ///< the board takes no input
        TEXT_MODE = 9, ///< a tap on the field adds a text box
        NUM_OF_MODES
    };
    struct BoardManagerModeChangedArgs
    {
        BOARDMANAGER_STATE BoardManagerState;
        bool meanwhile; ///< the tool from before is still the chosen one
    };

    inline static BOARDMANAGER_STATE m_BoardManagerState = BOARDMANAGER_STATE::MOVE_MODE;
    inline static BOARDMANAGER_STATE m_PreviousBoardManagerState = BOARDMANAGER_STATE::MOVE_MODE;
    /// Another tool is about to be chosen: a line that someone is drawing can still be finished.
    inline static Event<> ToolChanges;
    /// The project or the board is about to be saved, left or replaced, or covered by a dialog: whatever someone has in
    /// hand, such as a drag, a line or a polygon, ends where it is, and counts.
    inline static Event<> WorkEnds;
    inline static Event<BoardManagerModeChangedArgs> OnBoardManagerModeChanged;

    static bool ChangeMode(BOARDMANAGER_STATE newMode) { return SetMode({newMode, false}); }
    /// When a drag, a pop-up or a dialog begins, and back to the mode from before when it ends.
    static bool ChangeModeMeanwhile(BOARDMANAGER_STATE newMode) { return SetMode({newMode, true}); }
    /// While there are dialogs the mode is DIALOG. What others change it to, such as an animation that ends, comes when
    /// the last has closed.
    static void DialogShown(bool opened);
    static BOARDMANAGER_STATE BelowDialogs(); ///< the mode that comes then; without dialogs, the one that is
    static bool IsDragging() { return m_BoardManagerState == BOARDMANAGER_STATE::DRAGGING; }

private:
    static bool SetMode(const BoardManagerModeChangedArgs& change);

    inline static std::optional<BoardManagerModeChangedArgs> m_BelowDialogs;
};
