#pragma once

#include "engine/Vectors.h"
#include "scene2d/SelectableObjectBehaviour.h"

#include <memory>

class AnimatedObjectView;

/// On the scene object of a player, item or text: holds the view that it shows, and keeps the view's position in step.
/// A player's object shows another view on each board.
class ObjectGameObject : public SelectableObjectBehaviour
{
public:
    std::weak_ptr<AnimatedObjectView> m_CurrentObjectView;

    /// Puts the object where the view is, or out of sight for a view off the field.
    virtual void SetObjectView(const std::shared_ptr<AnimatedObjectView>& view);
    virtual void SetPosition(float x, float y, float z);
    virtual void SetRotation(Vector3 euler);
    virtual void MultiplyLocalScale(float factor);
    virtual void SetLocalScale(Vector3 scale);
    virtual void RemoveFromField();
    virtual void Hide();
    void Show(bool show);
    /// The user, or a file, has just put the object on the field.
    virtual void OnDroppedInField() {}

    bool canMove() const override;
};
