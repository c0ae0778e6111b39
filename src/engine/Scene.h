#pragma once

#include "engine/SceneObject.h"

class Renderer;

/// The one scene: owner of all objects, and the look-ups across it. Works without window and graphics card.
class Scene
{
public:
    static const std::vector<SceneObject*>& Roots() { return s_Roots; }
    /// Those that are active and enabled, so that a picture costs nothing for all that is hidden. In no order.
    static const std::vector<Renderer*>& Renderers() { return s_Renderers; }

    /// By name or path, in order of creation, inactive ones included: "/a/b" from a root, "a/b" below any object
    /// named a, "a" anywhere. None when there is none.
    static SceneObject* Find(const QString& path);
    static std::vector<SceneObject*> FindActiveByTag(const QString& tag);
    /// Active objects only, unless asked otherwise; root after root, depth first.
    template <class T>
    static T* FindFirst(bool includeInactive = false)
    {
        for (const SceneObject* root : Roots())
            if (T* match = root->FindBelow<T>(includeInactive))
                return match;
        return nullptr;
    }

    /// Destroys everything; before the graphics context goes.
    static void Clear();

    /// Something that is seen changed, so the next picture differs from the last. Renderers, cameras, placements,
    /// materials and texts say so themselves.
    static void MarkChanged() { ++s_ChangeCount; }
    static unsigned ChangeCount() { return s_ChangeCount; }

private:
    friend class MainLoop;
    friend class SceneObject;
    friend class Component;
    friend class Templates;
    static void StepFrame() { Step(&Component::OnFrame, &Component::m_HasFrame); }
    static void StepLateFrame() { Step(&Component::OnLateFrame, &Component::m_HasLateFrame); }
    static void Step(Component::Handler handler, bool Component::*hasHandler);
    static void FreeDestroyed();
    /// A hidden object outside the scene; what stands below it is not part of the scene either.
    static SceneObject* Workshop();

    inline static std::vector<SceneObject*> s_Roots;
    inline static std::vector<Renderer*> s_Renderers;
    inline static std::vector<Component*> s_Stepped; ///< whoever may have a frame step, in order of creation
    inline static std::vector<SceneObject*> s_DestroyedObjects;
    inline static std::vector<std::unique_ptr<Component>> s_DestroyedComponents;
    inline static SceneObject* s_Workshop = nullptr;
    inline static unsigned s_Created = 0; ///< numbers objects and components
    inline static unsigned s_ChangeCount = 0;
};
