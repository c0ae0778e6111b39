#include "scene2d/ObjectGameObject.h"

#include "animation2d/AnimatedObjectView.h"
#include "engine/SceneObject.h"
#include "scene2d/GameObjectManager.h"

void ObjectGameObject::SetObjectView(const std::shared_ptr<AnimatedObjectView>& view)
{
    m_CurrentObjectView = view;
    const bool inField = view->m_InField;
    Object()->SetPosition(
        {view->m_PositionX, view->m_PositionY, inField ? view->m_PositionZ : GameObjectManager::PLAYER_HIDDEN_Z});
    if (inField)
        Show(true);
    else
        Hide();
}

void ObjectGameObject::SetPosition(float x, float y, float z)
{
    Object()->SetPosition({x, y, z});
    if (const auto view = m_CurrentObjectView.lock()) {
        view->m_PositionX = x;
        view->m_PositionY = y;
        view->m_PositionZ = z;
        Show(view->m_InField);
    }
}

void ObjectGameObject::SetRotation(Vector3 euler)
{
    Object()->SetLocalEuler(euler);
}

void ObjectGameObject::MultiplyLocalScale(float factor)
{
    SetLocalScale(Object()->LocalScale() * factor);
}

void ObjectGameObject::SetLocalScale(Vector3 scale)
{
    Object()->SetLocalScale(scale);
}

void ObjectGameObject::RemoveFromField()
{
    SetPosition(0, 0, GameObjectManager::PLAYER_HIDDEN_Z);
}

void ObjectGameObject::Hide()
{
    Show(false);
}

void ObjectGameObject::Show(bool show)
{
    GameObjectManager::ShowGameObject(Object(), show, false);
}

bool ObjectGameObject::canMove() const
{
    const auto view = m_CurrentObjectView.lock();
    return movable && !(view && view->m_IsLocked);
}
