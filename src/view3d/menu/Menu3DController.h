#pragma once

#include "view3d/menu/Animation3DTabController.h"
#include "view3d/menu/Menu3DButtonsController.h"

/// What stands below the 3D view, in place of the main bar: its buttons or, for an animated board, what plays it.
class Menu3DController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(Menu3DButtonsController* buttons3DController READ Buttons CONSTANT)
    Q_PROPERTY(Animation3DTabController* animation3DController READ Animation CONSTANT)
    Q_PROPERTY(DualToggle* editTabToggle MEMBER editTabToggle CONSTANT)
    Q_PROPERTY(DualToggle* animationTabToggle MEMBER animationTabToggle CONSTANT)
    Q_PROPERTY(bool hasAnimation MEMBER hasAnimation NOTIFY Changed) ///< the board on show is an animated one
    Q_PROPERTY(bool isAnimation MEMBER isAnimation NOTIFY Changed)

public:
    static Menu3DController* Instance(); ///< made with the first call

    void OpenMenu(); ///< with the 3D view: on the page from before, if there is something for it

    DualToggle* const editTabToggle = new DualToggle(this);
    DualToggle* const animationTabToggle = new DualToggle(this);

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    static Menu3DButtonsController* Buttons() { return Menu3DButtonsController::Instance(); }
    static Animation3DTabController* Animation() { return Animation3DTabController::Instance(); }
    void Open(bool animation);

    bool hasAnimation = false;
    bool isAnimation = false;
};
