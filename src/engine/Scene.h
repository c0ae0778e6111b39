#pragma once

#include "engine/SceneObject.h"

/// The one scene: owner of all objects, and the look-ups across it. Works without window and graphics card.
class Scene
{
public:
    static const std::vector<SceneObject*>& Roots();

    /// By name or path, in order of creation, inactive ones included: "/a/b" from a root, "a/b" below any object
    /// named a, "a" anywhere. None when there is none.
    static SceneObject* Find(const QString& path);
    static std::vector<SceneObject*> FindActiveByTag(const QString& tag);
    /// Active objects only, unless asked otherwise; in order of creation of their roots, then depth first.
    template <class T>
    static T* FindFirst(bool includeInactive = false)
    {
        for (const SceneObject* root : Roots())
            if (T* match = root->FindBelow<T>(includeInactive))
                return match;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindAll(bool includeInactive = false)
    {
        std::vector<T*> matches;
        for (const SceneObject* root : Roots()) {
            const std::vector<T*> below = root->FindAllBelow<T>(includeInactive);
            matches.insert(matches.end(), below.begin(), below.end());
        }
        return matches;
    }

    /// Destroys everything; before the graphics context goes.
    static void Clear();

    /// Something that is seen changed, so the next picture differs from the last. Renderers, cameras, placements,
    /// materials and texts say so themselves.
    static void MarkChanged();
    static unsigned ChangeCount();

private:
    friend class MainLoop;
    friend class SceneObject;
    friend class Component;
    static void StepFrame();
    static void StepLateFrame();
    static void FreeDestroyed();
};
