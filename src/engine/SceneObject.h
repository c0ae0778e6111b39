#pragma once

#include "engine/Geometry.h"
#include "engine/Handle.h"

#include <QString>

#include <functional>
#include <memory>
#include <vector>

class Component;
class Scene;

/// The layers that cameras and rays choose by. Numbers are part of what stored scenes and masks rely on.
namespace Layers {
constexpr int DEFAULT = 0;
constexpr int IGNORE_RAYS = 2; ///< rays with the default mask pass through
constexpr int GUI = 8;
constexpr int OBJECT_VIEW = 10;
constexpr int INK = 11;
constexpr int WINDOW_ONLY = 12; ///< for the person at work: pictures of the board leave it out
constexpr int DRAGGED = 15;     ///< over the edge of the field, and so above the interface
constexpr int ALL = -1;

/// The number of a named layer ("GUILayer", "ObjectView", "Ink", …); -1 for an unknown name.
int ByName(const QString& name);
constexpr int Mask(int layer)
{
    return 1 << layer;
}
} // namespace Layers

/// A node of the scene: a place in space with children and components. Owned by the scene; destroyed through
/// Destroy(), which takes the whole subtree along.
class SceneObject final : public Mortal
{
public:
    /// Makes an object at the scene's root or below a parent, active, at the origin of its parent.
    static SceneObject* Create(const QString& name, SceneObject* parent = nullptr);

    /// Runs the handlers, takes the object out of child lists, look-ups and rays, and makes every handle read none,
    /// all before the call returns. The memory goes at the end of the frame, so a component may destroy itself.
    void Destroy();

    QString Name;
    QString Tag;
    int Layer = Layers::DEFAULT;
    void SetLayerOfAll(int layer); ///< the object and everything below it

    bool IsActive() const { return m_Active; }               ///< its own flag
    bool IsActiveInScene() const { return m_ActiveInScene; } ///< own flag and all parents'
    /// Runs the handlers of the whole subtree before the call returns.
    void SetActive(bool active);

    SceneObject* Parent() const { return m_Parent; }
    enum class Keep
    {
        WORLD_PLACEMENT,
        LOCAL_PLACEMENT
    };
    void SetParent(SceneObject* parent, Keep keep = Keep::WORLD_PLACEMENT);
    const std::vector<SceneObject*>& Children() const { return m_Children; }
    SceneObject* Child(int index) const; ///< none when out of range
    int ChildCount() const { return static_cast<int>(m_Children.size()); }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const SceneObject* ancestor) const; ///< also true for the ancestor itself
    QString Path() const;                            ///< "/a/b"

    // ---- Placement
    Vector3 LocalPosition() const { return m_LocalPosition; }
    Quaternion LocalRotation() const { return m_LocalRotation; }
    Vector3 LocalEuler() const { return m_LocalRotation.ToEuler(); }
    Vector3 LocalScale() const { return m_LocalScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalEuler(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 Euler() const { return Rotation().ToEuler(); }
    Vector3 WorldScale() const; ///< exact while no parent is both turned and unevenly scaled
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    void SetEuler(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }
    void Rotate(Vector3 degrees); ///< about its own axes

    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    const Matrix4& ToWorld() const;
    Vector3 PointToWorld(Vector3 local) const { return ToWorld().Point(local); }
    Vector3 PointToLocal(Vector3 world) const;
    /// Changes whenever the object's place in the world changes; lets colliders and renderers keep what they computed.
    unsigned PlacementVersion() const;

    // ---- Components
    template <class T, class... Args>
    T* Add(Args&&... args)
    {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T* added = component.get();
        Attach(std::move(component));
        return added;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return m_Components; }

    // Look-ups match derived classes and interfaces.
    template <class T>
    T* Find() const; ///< on this object
    template <class T>
    T* FindBelow(bool includeInactive = false) const; ///< itself first, depth first
    template <class T>
    std::vector<T*> FindAllBelow(bool includeInactive = false) const
    {
        std::vector<T*> matches;
        AddAllBelow(matches, includeInactive);
        return matches;
    }
    template <class T>
    T* FindAbove() const; ///< itself, then its parents

    /// The object below this one at a path "a/b" ("a" alone: a direct child), inactive ones included.
    SceneObject* FindChild(const QString& path) const;

private:
    friend class Scene;
    friend class Component;
    explicit SceneObject(const QString& name);
    ~SceneObject() override;

    template <class T>
    void AddAllBelow(std::vector<T*>& matches, bool includeInactive) const;
    void Attach(std::unique_ptr<Component> component);
    std::vector<SceneObject*>& Siblings() const;
    void PlacementChanged();
    void UpdateActivity();
    void UpdateActivity(bool parentActive, std::vector<Component*>& changed);
    void Bury();

    bool m_Active = true;
    bool m_ActiveInScene = false;
    bool m_Ending = false; ///< the last handlers are running
    Vector3 m_LocalPosition;
    Quaternion m_LocalRotation;
    Vector3 m_LocalScale{1, 1, 1};
    mutable Matrix4 m_ToWorld;
    mutable bool m_WorldValid = false;
    mutable unsigned m_PlacementVersion = 0;
    SceneObject* m_Parent = nullptr;
    std::vector<SceneObject*> m_Children;
    std::vector<std::unique_ptr<Component>> m_Components;
    unsigned m_Number = 0; ///< order of creation
};

#include "engine/Component.h" // the look-ups below need it whole

template <class T>
T* SceneObject::Find() const
{
    for (const auto& component : m_Components)
        if (T* match = dynamic_cast<T*>(component.get()))
            return match;
    return nullptr;
}

template <class T>
T* SceneObject::FindBelow(bool includeInactive) const
{
    if (!includeInactive && !m_ActiveInScene)
        return nullptr;
    if (T* match = Find<T>())
        return match;
    for (const SceneObject* child : m_Children)
        if (T* match = child->FindBelow<T>(includeInactive))
            return match;
    return nullptr;
}

template <class T>
void SceneObject::AddAllBelow(std::vector<T*>& matches, bool includeInactive) const
{
    if (!includeInactive && !m_ActiveInScene)
        return;
    for (const auto& component : m_Components)
        if (T* match = dynamic_cast<T*>(component.get()))
            matches.push_back(match);
    for (const SceneObject* child : m_Children)
        child->AddAllBelow(matches, includeInactive);
}

template <class T>
T* SceneObject::FindAbove() const
{
    for (const SceneObject* object = this; object; object = object->m_Parent)
        if (T* match = object->Find<T>())
            return match;
    return nullptr;
}
