#pragma once

#include "engine/Event.h"
#include "engine/Handle.h"
#include "engine/Task.h"

#include <memory>
#include <vector>

class SceneObject;

/// What gives a scene object its behaviour or its looks. Owned by its object. The handlers run in this order:
/// created (once, when the object is first active in the scene, inside the creating or showing call), enabled,
/// started (before its first frame), every frame, late every frame, disabled, destroyed. Frame steps run in the order
/// in which the components were created. An error in a handler reaches the log; the others run on.
class Component : public Mortal
{
public:
    ~Component() override = default;

    SceneObject* Object() const { return m_Object; }
    bool IsEnabled() const { return m_Enabled; } ///< its own flag, apart from the object's
    bool IsActiveAndEnabled() const;
    unsigned Number() const { return m_Number; } ///< grows in the order of creation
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
    // Without one of its own a component is asked once and then costs nothing: don't call these two from an override.
    virtual void OnFrame() { m_HasFrame = false; }
    virtual void OnLateFrame() { m_HasLateFrame = false; }
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    /// Keeps a subscription until the component is destroyed.
    void Keep(Subscription subscription) { m_Subscriptions.push_back(std::move(subscription)); }

private:
    friend class SceneObject;
    friend class Scene;

    using Handler = void (Component::*)();
    void Call(Handler handler);
    /// Runs the handlers that bring the component up to date with its own flag and its object's.
    void UpdateRunning();
    bool RunLastHandlers(); ///< false when there is nothing left to end

    SceneObject* m_Object = nullptr;
    bool m_Enabled = true;
    bool m_Created = false;
    bool m_Running = false; ///< between enabled and disabled
    bool m_Started = false;
    bool m_Ending = false; ///< the last handlers are running, or have run
    bool m_HasFrame = true;
    bool m_HasLateFrame = true;
    bool m_Stepped = false; ///< the scene has it on its list for frames
    unsigned m_Number = 0;  ///< order of creation
    std::vector<TaskHandle> m_Tasks;
    std::vector<Subscription> m_Subscriptions;
};
