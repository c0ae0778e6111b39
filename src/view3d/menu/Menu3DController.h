#pragma once

#include "view3d/menu/Menu3DButtonsController.h"

/// What stands below the 3D view, in place of the main bar.
class Menu3DController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(Menu3DButtonsController* buttons3DController READ Buttons CONSTANT)

public:
    static Menu3DController* Instance(); ///< made with the first call

    void OpenMenu() { Buttons()->StartTab(); } ///< with the 3D view

private:
    static Menu3DButtonsController* Buttons() { return Menu3DButtonsController::Instance(); }
};
