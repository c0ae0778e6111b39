#include "view3d/menu/Menu3DController.h"

#include "ui/UIMaster.h"

Menu3DController* Menu3DController::Instance()
{
    static Handle<Menu3DController> instance;
    if (!instance)
        instance =
            SceneObject::Create(QStringLiteral("3D menu"), UIMaster::Instance()->Object())->Add<Menu3DController>();
    return instance;
}
