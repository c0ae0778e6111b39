#pragma once

#include "debug/DebugDialog.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/MenuButtons.h"
#include "mainscreen/ToolsMenu.h"
#include "teams/TeamRosterMenu.h"
#include "tools/TextKeyboardController.h"
#include "tools/ToolbarController.h"
#include "ui/ActivityIndicator.h"
#include "ui/DialogController.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"
#include "ui/widgets/DualButton.h"
#include "view3d/menu/Menu3DController.h"
#include "view3d/menu/ThreeDUI.h"

#include <QPointF>

/// Holds the controllers of the main screen and brings them up. The window's look gets it as `ui` and hands each part
/// of the screen its controller.
class UIMaster : public QObject, public Component, public UIRoot
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the scene")
    Q_PROPERTY(DialogStack* dialogs READ Dialogs CONSTANT)
    Q_PROPERTY(PopUpStack* popUps READ PopUps CONSTANT)
    Q_PROPERTY(MainButtons* mainButtons READ Buttons CONSTANT)
    Q_PROPERTY(MenuButtons* menuButtons READ Menu CONSTANT)
    Q_PROPERTY(ToolsMenu* toolsMenu READ Tools CONSTANT)
    Q_PROPERTY(TeamRosterMenu* rosterMenu READ Roster CONSTANT)
    Q_PROPERTY(Menu3DController* menu3DController READ Menu3D CONSTANT)
    Q_PROPERTY(ThreeDUI* threeDUI READ Overlay3D CONSTANT)
    Q_PROPERTY(TextKeyboardController* textKeyboard READ TextKeyboard CONSTANT)
    Q_PROPERTY(ToolbarController* toolbars READ Toolbars CONSTANT)
    Q_PROPERTY(ActivityIndicator* activityIndicator READ Activity CONSTANT)
    Q_PROPERTY(DebugDialog* debugDialog READ Debug CONSTANT)
    Q_PROPERTY(bool blocked READ IsBlocked NOTIFY Changed)
    Q_PROPERTY(bool dragTakesOff MEMBER m_DragTakesOff NOTIFY Changed) ///< letting go would take it off the field
    Q_PROPERTY(bool barsShown MEMBER m_BarsShown NOTIFY Changed)
    Q_PROPERTY(DualButton* floatingPolyFinishButton MEMBER floatingPolyFinishButton CONSTANT)
    Q_PROPERTY(bool finishPolyShown MEMBER m_FinishPolyShown NOTIFY Changed)
    Q_PROPERTY(QPointF finishPolyPlace MEMBER m_FinishPolyPlace NOTIFY Changed)

public:
    static UIMaster* Instance(); ///< made with the first call

    /// The project was replaced, or its boards have changed.
    static void Reinitialize();
    /// The project is about to be replaced: nothing stays open for what goes with it.
    static void Clear();

    // Around a picture of the whole board.
    static void HideForCapture() { SetBarsShown(false); }
    static void ShowAfterCapture() { SetBarsShown(true); }

    /// Ends the polygon that is being drawn. Its button floats over the polygon's first corner.
    static void OnFinishPolyElementClicked();
    DualButton* const floatingPolyFinishButton = new DualButton(this);

    DialogStack* Dialogs() const { return DialogStack::Instance(); }
    PopUpStack* PopUps() const { return PopUpStack::Instance(); }
    MainButtons* Buttons() const { return MainButtons::Instance(); }
    MenuButtons* Menu() const { return MenuButtons::Instance(); }
    ToolsMenu* Tools() const { return ToolsMenu::Instance(); }
    TeamRosterMenu* Roster() const { return TeamRosterMenu::Instance(); }
    Menu3DController* Menu3D() const { return Menu3DController::Instance(); }
    ThreeDUI* Overlay3D() const { return ThreeDUI::Instance(); }
    TextKeyboardController* TextKeyboard() const { return TextKeyboardController::Instance(); }
    ToolbarController* Toolbars() const { return ToolbarController::Instance(); }
    ActivityIndicator* Activity() const { return ActivityIndicator::Instance(); }
    DebugDialog* Debug() const { return DebugDialog::Instance(); }

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    static void SetBarsShown(bool shown);

    bool m_BarsShown = true;
    bool m_DragTakesOff = false;
    bool m_FinishPolyShown = false;
    QPointF m_FinishPolyPlace;
    double m_FinishPolyEnd = 0.0; ///< game time at which the button goes
};
