/*
 * Keeps which tools tab is active and starts the edit tab when the menu opens. During playback it
 * also switches the edit tab's board buttons off and on again, as the animation page asks for it.
 */
#include "ui/mainscreen/ToolsMenu.h"

#include "ui/UIMaster.h"
#include "ui/mainscreen/EditTabController.h"

ToolsMenu* ToolsMenu::Instance()
{
    static Handle<ToolsMenu> instance;
    if (!instance)
        instance = SceneObject::Create(QStringLiteral("Tools menu"), UIMaster::Instance()->Object())->Add<ToolsMenu>();
    return instance;
}

void ToolsMenu::OpenMenu()
{
    activeTab = ActiveTab::edit;
    EditTabController::Instance()->StartTab();
}

void ToolsMenu::DisableButtonsForPlay()
{
    for (DualButton* button : EditTabController::Instance()->BoardButtons())
        button->DisableButton();
}

void ToolsMenu::EnableButtonsAfterPlay()
{
    for (DualButton* button : EditTabController::Instance()->BoardButtons())
        button->EnableButton();
}
