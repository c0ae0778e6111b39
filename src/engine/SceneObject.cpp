/*
 * Keeps the tree of objects with their activity, placement and components. Local values are what
 * is stored; world placement is derived through the parents, with the matrix computed on demand
 * and marked invalid down the tree after a change. Activity works the other way, pushed down at
 * once to each object whose effective state changes. Destroy() runs the last handlers, takes the
 * subtree out of the tree and leaves the deleting to Scene::FreeDestroyed().
 */
#include "engine/SceneObject.h"

#include "engine/Log.h"
#include "engine/Scene.h"

#include <array>

namespace {

struct NamedLayer
{
    int number;
    const char* name;
};
constexpr std::array NAMED_LAYERS{
    NamedLayer{Layers::DEFAULT, "Default"},
    NamedLayer{Layers::IGNORE_RAYS, "IgnoreRays"},
    NamedLayer{Layers::GUI, "GUILayer"},
    NamedLayer{9, "PlayerNames"},
    NamedLayer{Layers::OBJECT_VIEW, "ObjectView"},
    NamedLayer{Layers::INK, "Ink"},
    NamedLayer{12, "PlayerTextureCameraLayer"},
    NamedLayer{13, "Connectors"},
    NamedLayer{14, "SoccerField3D"},
};

/// Bit for bit, unlike the comparison for stored positions: the smallest move is one.
bool IsSame(Vector3 a, Vector3 b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

// Opposite signs of all four values are the same turn but count as different here, which costs no
// more than a needless update.
bool IsSame(Quaternion a, Quaternion b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
}

/// An axis that was flattened has no way back; all of it is at its origin.
float Divide(float value, float scale)
{
    return scale == 0.0f ? 0.0f : value / scale;
}

Vector3 Divide(Vector3 value, Vector3 scale)
{
    return {Divide(value.x, scale.x), Divide(value.y, scale.y), Divide(value.z, scale.z)};
}

/// The same turn seen in a space whose axes are mirrored where the scale is negative.
Quaternion Mirrored(Quaternion rotation, Vector3 scale)
{
    if (scale.x > 0.0f && scale.y > 0.0f && scale.z > 0.0f)
        return rotation;
    // Two signs act on each part, so with scale -1, 1, 1 a turn of 30 degrees about z becomes -30,
    // while one about x stays. Applied twice, it gives the first rotation back.
    const Vector3 sign(std::copysign(1.0f, scale.x), std::copysign(1.0f, scale.y), std::copysign(1.0f, scale.z));
    return {rotation.x * sign.y * sign.z, rotation.y * sign.x * sign.z, rotation.z * sign.x * sign.y, rotation.w};
}

} // namespace

int Layers::ByName(const QString& name)
{
    const auto layer = std::ranges::find(NAMED_LAYERS, name, [](const NamedLayer& l) { return QLatin1String(l.name); });
    // The name has to match exactly; an unknown one gives -1.
    return layer == NAMED_LAYERS.end() ? -1 : layer->number;
}

SceneObject::SceneObject(const QString& name) : Name(name), m_Number(++Scene::s_Created) {}

SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(const QString& name, SceneObject* parent)
{
    auto* object = new SceneObject(name);
    object->m_Parent = parent;
    // Joins as the last of its siblings, before the activity is worked out and handlers may look
    // at the tree.
    object->Siblings().push_back(object);
    object->UpdateActivity();
    return object;
}

void SceneObject::Destroy()
{
    // Handlers that run below may call Destroy() again; that does nothing.
    if (m_Ending)
        return;
    m_Ending = true;
    // With m_Ending set this switches the whole subtree off before the last handlers run.
    UpdateActivity();
    bool isOver;
    do { // handlers may take objects away from here and bring others
        isOver = true;
        // Works on a list made beforehand, so each component is checked for still standing below
        // this object. Passes repeat until one in which no RunLastHandlers() returns true.
        for (Component* component : FindAllBelow<Component>(true))
            if (component->Object()->IsBelow(this) && component->RunLastHandlers())
                isOver = false;
    } while (!isOver);
    std::erase(Siblings(), this);
    Bury();
    Scene::MarkChanged();
}

void SceneObject::Bury()
{
    // Whatever is already buried must not get onto the list a second time, or it would be deleted
    // twice.
    if (!IsAlive())
        return;
    m_Ending = true;
    Die();
    for (const auto& component : m_Components) {
        component->m_Ending = true;
        component->Die();
    }
    for (SceneObject* child : std::exchange(m_Children, {}))
        child->Bury();
    Scene::s_DestroyedObjects.push_back(this);
}

void SceneObject::SetLayerOfAll(int layer)
{
    Layer = layer;
    for (SceneObject* child : m_Children)
        child->SetLayerOfAll(layer);
    Scene::MarkChanged();
}

void SceneObject::SetActive(bool active)
{
    m_Active = active;
    UpdateActivity();
}

void SceneObject::UpdateActivity()
{
    // All flags first: the handlers see the subtree as it is from now on.
    std::vector<Component*> changed;
    // A root counts as having an active parent.
    UpdateActivity(!m_Parent || m_Parent->m_ActiveInScene, changed);
    for (Component* component : changed)
        component->UpdateRunning();
}

void SceneObject::UpdateActivity(bool parentActive, std::vector<Component*>& changed)
{
    const bool active = parentActive && m_Active && !m_Ending;
    // Children depend on the parent's effective state alone, so when that stays the same nothing
    // below can change.
    if (active == m_ActiveInScene)
        return;
    m_ActiveInScene = active;
    for (const auto& component : m_Components)
        changed.push_back(component.get());
    for (SceneObject* child : m_Children)
        child->UpdateActivity(active, changed);
}

std::vector<SceneObject*>& SceneObject::Siblings() const
{
    return m_Parent ? m_Parent->m_Children : Scene::s_Roots;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep)
{
    if (parent == m_Parent)
        return;
    // IsBelow() counts the object itself, so this also refuses an object as its own parent.
    if (parent && parent->IsBelow(this)) {
        Log::Error(QStringLiteral("%1 cannot stand below itself").arg(Path()));
        return;
    }
    // Read while the old parent still stands, as these values are worked out through it.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = WorldScale();
    // Has to come before m_Parent changes, because Siblings() picks the list by it.
    std::erase(Siblings(), this);
    m_Parent = parent;
    Siblings().push_back(this);
    PlacementChanged();
    if (keep == Keep::WORLD_PLACEMENT) {
        SetPosition(position);
        SetRotation(rotation);
        // With a local scale of 1 WorldScale() tells what the parents contribute, given the
        // rotation set just before. World scale 2 below a parent of scale 4 gives 2 / 4 = 0.5.
        SetLocalScale({1, 1, 1});
        SetLocalScale(Divide(scale, WorldScale()));
    }
    // The new parent may be active where the old one was not, or the other way round.
    UpdateActivity();
}

SceneObject* SceneObject::Child(int index) const
{
    return index >= 0 && index < ChildCount() ? m_Children[index] : nullptr;
}

int SceneObject::SiblingIndex() const
{
    const auto& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    auto& siblings = Siblings();
    std::erase(siblings, this);
    // The object is already out of the list, so the highest place is one past the others: among
    // three siblings, index 5 becomes 2, the last.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const
{
    for (const SceneObject* object = this; object; object = object->m_Parent)
        if (object == ancestor)
            return true;
    return false;
}

// Gives "/a/b", the form that Scene::Find() reads from a root.
QString SceneObject::Path() const
{
    return (m_Parent ? m_Parent->Path() : QString()) + QLatin1Char('/') + Name;
}

SceneObject* SceneObject::FindChild(const QString& path) const
{
    const QString first = path.section(QLatin1Char('/'), 0, 0);
    const QString rest = path.section(QLatin1Char('/'), 1);
    // Goes on to the next child of the same name when the first one lacks the rest of the path.
    for (SceneObject* child : m_Children)
        if (child->Name == first)
            if (SceneObject* match = rest.isEmpty() ? child : child->FindChild(rest))
                return match;
    return nullptr;
}

void SceneObject::Attach(std::unique_ptr<Component> component)
{
    Component* added = component.get();
    added->m_Object = this;
    added->m_Number = ++Scene::s_Created;
    m_Components.push_back(std::move(component));
    // Comes last, so that object and number are in place should the component start to run at
    // once.
    added->UpdateRunning();
}

void SceneObject::SetLocalPosition(Vector3 position)
{
    if (IsSame(position, m_LocalPosition))
        return;
    m_LocalPosition = position;
    PlacementChanged();
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    if (IsSame(rotation, m_LocalRotation))
        return;
    m_LocalRotation = rotation;
    PlacementChanged();
}

void SceneObject::SetLocalScale(Vector3 scale)
{
    if (IsSame(scale, m_LocalScale))
        return;
    m_LocalScale = scale;
    PlacementChanged();
}

// Relies on a valid matrix having only valid ones above it, which ToWorld() ensures by asking the
// parent first.
void SceneObject::PlacementChanged()
{
    Scene::MarkChanged();
    if (!m_WorldValid)
        return; // then no one below has computed anything from it either
    m_WorldValid = false;
    for (SceneObject* child : m_Children)
        child->PlacementChanged();
}

const Matrix4& SceneObject::ToWorld() const
{
    if (!m_WorldValid) {
        m_ToWorld = Matrix4::Placement(m_LocalPosition, m_LocalRotation, m_LocalScale);
        if (m_Parent)
            m_ToWorld = m_Parent->ToWorld() * m_ToWorld;
        m_WorldValid = true;
        // Counts computations, not changes: three moves between two reads raise it by one.
        ++m_PlacementVersion;
    }
    return m_ToWorld;
}

unsigned SceneObject::PlacementVersion() const
{
    // Brings the matrix up to date first, so that a pending change is counted.
    ToWorld();
    return m_PlacementVersion;
}

Vector3 SceneObject::Position() const
{
    return m_Parent ? m_Parent->PointToWorld(m_LocalPosition) : m_LocalPosition;
}

Quaternion SceneObject::Rotation() const
{
    Quaternion rotation = m_LocalRotation;
    for (const SceneObject* parent = m_Parent; parent; parent = parent->m_Parent) {
        // Going up, each parent's mirroring comes before its turn, just as a placement scales
        // before it rotates.
        rotation = Mirrored(rotation, parent->m_LocalScale);
        if (!IsSame(parent->m_LocalRotation, Quaternion())) // most are not turned
            rotation = parent->m_LocalRotation * rotation;
    }
    return rotation;
}

Vector3 SceneObject::WorldScale() const
{
    if (!m_Parent)
        return m_LocalScale;
    const Vector3 above = m_Parent->WorldScale();
    if ((above.x == above.y && above.y == above.z) || IsSame(m_LocalRotation, Quaternion()))
        return Vector3::Scale(above, m_LocalScale); // without rounding, so that nothing drifts over many re-parentings
    // Parents with uneven scale and a turn between: each axis is sent through the matrix, turned
    // back and measured along itself. Below a parent of scale 2, 1, 1, an object of scale 1 turned
    // by 90 degrees about z gets 1, 2, 1.
    const Quaternion back = Rotation().Inverse();
    const Matrix4& toWorld = ToWorld();
    return {(back * toWorld.Direction({1, 0, 0})).x, (back * toWorld.Direction({0, 1, 0})).y,
            (back * toWorld.Direction({0, 0, 1})).z};
}

void SceneObject::SetPosition(Vector3 position)
{
    SetLocalPosition(m_Parent ? m_Parent->PointToLocal(position) : position);
}

void SceneObject::SetRotation(Quaternion rotation)
{
    // Undo the parents' turns and mirrors, the outermost first.
    std::vector<const SceneObject*> parents;
    for (const SceneObject* parent = m_Parent; parent; parent = parent->m_Parent)
        parents.push_back(parent);
    // Reverses Rotation() step by step: there the turn came last, so here it is undone first, and
    // then the mirroring.
    for (auto parent = parents.rbegin(); parent != parents.rend(); ++parent)
        rotation = Mirrored((*parent)->m_LocalRotation.Inverse() * rotation, (*parent)->m_LocalScale);
    SetLocalRotation(rotation);
}

void SceneObject::Rotate(Vector3 degrees)
{
    // Multiplied from the right, so it turns about the object's own axes. Normalizing keeps
    // rounding errors from piling up over many calls.
    SetLocalRotation((m_LocalRotation * Quaternion::FromEuler(degrees)).Normalized());
}

Vector3 SceneObject::PointToLocal(Vector3 world) const
{
    // The parents are undone first, from the root down, then this object's shift, turn and scale
    // in that order. With a root at x = 10 and scale 2, world x = 16 becomes (16 - 10) / 2 = 3.
    const Vector3 point = m_Parent ? m_Parent->PointToLocal(world) : world;
    return Divide(m_LocalRotation.Inverse() * (point - m_LocalPosition), m_LocalScale);
}
