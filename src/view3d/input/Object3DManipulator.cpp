#include "view3d/input/Object3DManipulator.h"

#include "engine/SceneObject.h"

// A first draft: the owner of input writes it.
void Object3DManipulator::SetCurrentTarget(SceneObject* target)
{
    currentTarget = target ? target->Find<Object3DManipulator>() : nullptr;
}
std::shared_ptr<AnimatedObjectView> Object3DManipulator::objectView() const
{
    return nullptr;
}
void Object3DManipulator::SetMovementType(MovementType type)
{
    movementType = type;
}
void Object3DManipulator::SetHeight(float) {}
void Object3DManipulator::SetRotation(float) {}
