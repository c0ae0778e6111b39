#include "scene2d/FieldController.h"

#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/FieldVisualGameObject.h"

#include <algorithm>

namespace {

/// Searches once, and again when the object found is gone.
SceneObject* Find(const char* path, Handle<SceneObject>& known)
{
    if (!known)
        known = Scene::Find(QString::fromLatin1(path));
    return known;
}

template <class T>
T* ComponentOf(SceneObject* object)
{
    return object ? object->Find<T>() : nullptr;
}

} // namespace

SceneObject* FieldController::GetFieldCoreGameObject()
{
    static Handle<SceneObject> known;
    return Find("Campo", known);
}

Collider* FieldController::GetInFieldCoreGameObjectCollider()
{
    return ComponentOf<Collider>(GetFieldCoreGameObject());
}

SceneObject* FieldController::GetFieldBGGameObject()
{
    static Handle<SceneObject> known;
    return Find("2dView/BackGround", known);
}

Collider* FieldController::GetFieldBackgroundCollider()
{
    return ComponentOf<Collider>(GetFieldBGGameObject());
}

FieldVisualGameObject* FieldController::GetFieldVisualManagerGameObject()
{
    static Handle<SceneObject> known;
    return ComponentOf<FieldVisualGameObject>(Find("2dView", known));
}

SceneObject* FieldController::GetCurveControlPoint()
{
    static Handle<SceneObject> known;
    return Find("CurveControlPoint", known);
}

SceneObject* FieldController::GetFieldWatermarkGameObject()
{
    static Handle<SceneObject> known;
    return Find("2dView/Campo/Watermark", known);
}

SceneObject* FieldController::GetGAAGoals()
{
    static Handle<SceneObject> known;
    return Find("2dView/Campo/GAA", known);
}

std::vector<SceneObject*> FieldController::GetPerspectiveGoals()
{
    static Handle<SceneObject> home;
    static Handle<SceneObject> away;
    std::vector<SceneObject*> goals{Find("2dView/Campo/GolP1", home), Find("2dView/Campo/GolP2", away)};
    std::erase(goals, nullptr);
    return goals;
}
