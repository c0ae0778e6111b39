#include "board/EditingMode.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"

bool EditingMode::SetMode(const BoardManagerModeChangedArgs& change)
{
    BOARDMANAGER_STATE newMode = change.BoardManagerState;
    if (m_BelowDialogs) {
        if (newMode != BOARDMANAGER_STATE::DIALOG)
            m_BelowDialogs = {newMode, m_BelowDialogs->meanwhile && change.meanwhile};
        return true;
    }
    if (m_BoardManagerState == BOARDMANAGER_STATE::DRAGGING && !change.meanwhile)
        WorkEnds(); // another hand takes a tool: what is dragged is let go where it is
    // An animation that plays can be drawn over, and nothing else.
    if (OpenProject::m_CurrentBoardView && OpenProject::m_CurrentBoardView->IsPlaying() &&
        newMode != BOARDMANAGER_STATE::INK_ERASE && newMode != BOARDMANAGER_STATE::DIALOG)
        newMode = BOARDMANAGER_STATE::INK;
    if (newMode != m_BoardManagerState)
        ToolChanges();
    const BOARDMANAGER_STATE mode = m_BoardManagerState;
    // A drag comes and goes without counting as a mode to return to.
    if (newMode != BOARDMANAGER_STATE::DRAGGING && newMode != mode && mode != BOARDMANAGER_STATE::DRAGGING)
        m_PreviousBoardManagerState = mode;
    m_BoardManagerState = newMode;
    OnBoardManagerModeChanged({newMode, change.meanwhile});
    return true;
}

void EditingMode::DialogShown(bool opened)
{
    if (opened == m_BelowDialogs.has_value())
        return;
    const BOARDMANAGER_STATE before = m_BoardManagerState;
    if (!opened) {
        SetMode(*std::exchange(m_BelowDialogs, std::nullopt));
    } else {
        ChangeModeMeanwhile(BOARDMANAGER_STATE::DIALOG);
        m_BelowDialogs = {before, true};
    }
}

EditingMode::BOARDMANAGER_STATE EditingMode::BelowDialogs()
{
    return m_BelowDialogs ? m_BelowDialogs->BoardManagerState : m_BoardManagerState;
}
