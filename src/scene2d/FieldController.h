#pragma once

class Collider;
class SceneObject;

/// Finds the fixed objects of the 2D field. None where there is no such object.
class FieldController
{
public:
    static SceneObject* GetFieldCoreGameObject();
    static Collider* GetInFieldCoreGameObjectCollider();
};
