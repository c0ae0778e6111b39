#include "scene2d/FieldController.h"

#include "engine/Collider.h"
#include "engine/Scene.h"

SceneObject* FieldController::GetFieldCoreGameObject()
{
    static Handle<SceneObject> field;
    if (!field)
        field = Scene::Find(QStringLiteral("Campo"));
    return field;
}

Collider* FieldController::GetInFieldCoreGameObjectCollider()
{
    const SceneObject* field = GetFieldCoreGameObject();
    return field ? field->Find<Collider>() : nullptr;
}
