#pragma once

#include "engine/Event.h"
#include "engine/Handle.h"
#include "engine/Task.h"

#include <memory>
#include <vector>

class SceneObject;

/// What gives a scene object its behaviour or its looks. Owned by its object. The handlers run in this order:
/// created (once, when the object is first active in the scene, inside the creating or showing call), enabled,
/// started (before its first frame), every frame, late every frame, disabled, destroyed.
class Component : public Mortal
{
public:
    ~Component() override = default;

    SceneObject* Object() const { return m_Object; }
    bool IsEnabled() const { return m_Enabled; } ///< its own flag, apart from the object's
    bool IsActiveAndEnabled() const;
    void SetEnabled(bool enabled);
    /// Takes the component alone off its object.
    void Destroy();

    /// Runs a task's first step now and the rest frame by frame. The task ends with this component's object being
    /// hidden or destroyed; switching only the component off does not end it.
    TaskHandle StartTask(Task task);
    void EndTasks();

protected:
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    /// Keeps a subscription until the component is destroyed.
    void Keep(Subscription subscription) { m_Subscriptions.push_back(std::move(subscription)); }

private:
    friend class SceneObject;
    friend class Scene;

    SceneObject* m_Object = nullptr;
    bool m_Enabled = true;
    bool m_Created = false;
    bool m_Running = false; ///< between enabled and disabled
    bool m_Started = false;
    std::vector<Subscription> m_Subscriptions;
};
