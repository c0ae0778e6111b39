/*
 * Finds objects by walking the trees from the roots, calls the components' frame handlers and
 * frees what was destroyed. Destroying only puts objects on lists; FreeDestroyed() deletes them
 * later, so pointers to them hold until then. It also shortens the list that Step() walks by
 * index, so it must not run within a step.
 */
#include "engine/Scene.h"

namespace {

/// Everything below these objects and they themselves, depth first.
template <class Visitor>
void Visit(const std::vector<SceneObject*>& objects, const Visitor& visitor)
{
    for (SceneObject* object : objects) {
        visitor(object);
        Visit(object->Children(), visitor);
    }
}

} // namespace

SceneObject* Scene::Find(const QString& path)
{
    const bool fromRoot = path.startsWith(QLatin1Char('/'));
    // The flag serves as index: "/a/b" splits into an empty part, a and b, so the first name is
    // part 1 and the rest starts at 2. For "a/b" these are 0 and 1.
    const QString first = path.section(QLatin1Char('/'), fromRoot, fromRoot);
    const QString rest = path.section(QLatin1Char('/'), fromRoot + 1);
    SceneObject* found = nullptr;
    unsigned number = 0;
    const auto look = [&](SceneObject* object) {
        // The oldest starting object wins, whatever the walk's order. One without the rest of the
        // path does not hide a younger one that has it.
        if (object->Name != first || (found && object->m_Number > number))
            return;
        if (SceneObject* match = rest.isEmpty() ? object : object->FindChild(rest)) {
            found = match;
            number = object->m_Number;
        }
    };
    if (fromRoot)
        std::ranges::for_each(s_Roots, look);
    else
        Visit(s_Roots, look);
    return found;
}

std::vector<SceneObject*> Scene::FindActiveByTag(const QString& tag)
{
    std::vector<SceneObject*> matches;
    Visit(s_Roots, [&](SceneObject* object) {
        if (object->IsActiveInScene() && object->Tag == tag)
            matches.push_back(object);
    });
    return matches;
}

void Scene::Clear()
{
    // Asks anew each time, as handlers may create or destroy further roots.
    while (!s_Roots.empty())
        s_Roots.back()->Destroy();
    if (s_Workshop)
        std::exchange(s_Workshop, nullptr)->Destroy();
    FreeDestroyed();
}

void Scene::Step(Component::Handler handler, bool Component::*hasHandler)
{
    if (!std::ranges::is_sorted(s_Stepped, {}, &Component::m_Number))
        std::ranges::sort(s_Stepped, {}, &Component::m_Number);
    // Who joins meanwhile stands behind these and is asked the next time.
    const size_t count = s_Stepped.size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = s_Stepped[i];
        if (!(component->*hasHandler) || !component->m_Running)
            continue;
        // The flag is set before the call, so OnStarted runs once, ahead of the first frame
        // handler; it may also stop the component, hence the second check.
        if (!std::exchange(component->m_Started, true))
            component->Call(&Component::OnStarted);
        if (component->m_Running)
            component->Call(handler);
    }
}

void Scene::FreeDestroyed()
{
    do { // whoever goes may destroy others: those go in the next round, when they are off the list for frames
        std::erase_if(s_Stepped, [](Component* component) { // the hidden come back when they are shown
            component->m_Stepped = component->m_Running && (component->m_HasFrame || component->m_HasLateFrame);
            return !component->m_Stepped;
        });
        // The lists are emptied before anything is deleted, so that destructors can add to them.
        std::vector<std::unique_ptr<Component>> components = std::exchange(s_DestroyedComponents, {});
        const std::vector<SceneObject*> objects = std::exchange(s_DestroyedObjects, {});
        components.clear();
        for (const SceneObject* object : objects)
            delete object;
    } while (!s_DestroyedObjects.empty() || !s_DestroyedComponents.empty());
}

SceneObject* Scene::Workshop()
{
    if (!s_Workshop) {
        // Made without Create(), so it does not join s_Roots and Find() does not see what stands
        // below it.
        s_Workshop = new SceneObject(QStringLiteral("Templates"));
        s_Workshop->m_Active = false;
    }
    return s_Workshop;
}
