#pragma once

#include "engine/Component.h"

/// What the main bar's tools tab shows: the tab for editing. That for animations is not there yet.
class ToolsMenu : public Component
{
public:
    enum class ActiveTab
    {
        edit = 0,
        animation = 1,
        none = 2
    };

    static ToolsMenu* Instance(); ///< made with the first call

    void OpenMenu();
    bool IsEditTabActive() const { return activeTab == ActiveTab::edit; }

    // ---- While an animated board is played
    static void DisableButtonsForPlay();
    static void EnableButtonsAfterPlay();

private:
    ActiveTab activeTab = ActiveTab::none;
};
