/*
 * Takes a component through its handlers as its own flag and its object's visibility change.
 * UpdateRunning() compares the state that should be with m_Running and calls a handler just for
 * the difference. Ending uses the same path: RunLastHandlers() sets m_Ending first, which makes
 * UpdateRunning() disable the component, and then come OnDestroyed, the tasks and the
 * subscriptions.
 */
#include "engine/Component.h"

#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/RunningTask.h"
#include "engine/Scene.h"

bool Component::IsActiveAndEnabled() const
{
    return m_Enabled && m_Object && m_Object->IsActiveInScene();
}

void Component::SetEnabled(bool enabled)
{
    m_Enabled = enabled;
    if (m_Object)
        UpdateRunning();
}

void Component::Destroy()
{
    if (m_Ending)
        return;
    RunLastHandlers();
    Die();
    auto& components = m_Object->m_Components;
    const auto own = std::ranges::find(components, this, &std::unique_ptr<Component>::get);
    if (own != components.end()) {
        // Handed over rather than deleted, since Destroy() may have been called from one of this
        // component's own methods, which still has to return.
        Scene::s_DestroyedComponents.push_back(std::move(*own));
        components.erase(own);
    }
}

TaskHandle Component::StartTask(Task task)
{
    // Finished tasks are cleared out here, so the list does not grow with each start.
    std::erase_if(m_Tasks, [](const TaskHandle& task) { return !task.IsRunning(); });
    if (m_Ending || !m_Object->IsActiveInScene()) {
        Log::Error(QStringLiteral("A task was not started, since its owner is hidden or destroyed"));
        return {};
    }
    const auto running = std::make_shared<RunningTask>(std::move(task));
    m_Tasks.push_back(TaskHandle(running)); // before the first step, which may hide or destroy the object
    running->Step();
    return TaskHandle(running);
}

void Component::EndTasks()
{
    // The member is emptied first, so the loop is undisturbed if ending a task leads back to this
    // list.
    for (TaskHandle& task : std::exchange(m_Tasks, {}))
        task.End();
}

void Component::Call(Handler handler)
{
    try {
        (this->*handler)();
    } catch (...) {
        Log::CurrentException();
    }
}

void Component::UpdateRunning()
{
    // Each handler may hide, show or destroy this very component, so every step looks anew.
    const bool active = m_Object->IsActiveInScene() && !m_Ending;
    if (active && !m_Created) {
        m_Created = true;
        Call(&Component::OnCreated);
    }
    const bool running = IsActiveAndEnabled() && !m_Ending;
    if (running != m_Running) {
        // Set before the handler runs: an OnEnabled that switches its component off gets its
        // OnDisabled at once, from the nested call.
        m_Running = running;
        Scene::MarkChanged();
        if (auto* const renderer = dynamic_cast<Renderer*>(this)) {
            if (running)
                Scene::s_Renderers.push_back(renderer);
            else
                std::erase(Scene::s_Renderers, renderer);
        }
        // Not cleared on disabling, so switching off and on adds no second entry.
        if (running && !m_Stepped) {
            m_Stepped = true;
            Scene::s_Stepped.push_back(this);
        }
        Call(running ? &Component::OnEnabled : &Component::OnDisabled);
    }
    if (!m_Object->IsActiveInScene())
        EndTasks();
}

bool Component::RunLastHandlers()
{
    const bool wasEnding = std::exchange(m_Ending, true);
    UpdateRunning();
    // Cleared before the call, so OnDestroyed runs once at most, and not at all for a component
    // that was never created.
    const bool wasCreated = std::exchange(m_Created, false);
    if (wasCreated)
        Call(&Component::OnDestroyed);
    EndTasks();
    m_Subscriptions.clear();
    return wasCreated || !wasEnding;
}
