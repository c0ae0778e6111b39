#pragma once

#include <vector>

class Collider;
class FieldVisualGameObject;
class SceneObject;

/// Finds the fixed objects of the 2D board. None where there is no such object.
class FieldController
{
public:
    static SceneObject* GetFieldCoreGameObject();
    /// Where objects count as on the field: a little beyond the lines, for throw-ins, corners and whoever looks on.
    static Collider* GetInFieldCoreGameObjectCollider();
    static SceneObject* GetFieldBGGameObject();
    static Collider* GetFieldBackgroundCollider(); ///< everything that the window shows beside the field too
    static FieldVisualGameObject* GetFieldVisualManagerGameObject();
    static SceneObject* GetCurveControlPoint();
    static SceneObject* GetFieldWatermarkGameObject();
    static SceneObject* GetGAAGoals();
    static std::vector<SceneObject*> GetPerspectiveGoals(); ///< none, one or both; the home goal first
};
