#pragma once

#include "board/EditingMode.h"
#include "engine/Handle.h"
#include "engine/Vectors.h"

#include <memory>
#include <optional>

class AnimatedObjectView;
class BoxCollider;
class ObjectView;
class SceneObject;
class SelectableObjectBehaviour;

/// One object follows the pointer, from the press on it to the release, and all that are selected go its way. What
/// comes out of the interface, or from beside the field, is drawn above the interface meanwhile, in its units. Board
/// objects are held where they were pressed.
class Drag
{
public:
    // ---- With the pointer, at places of the window
    static void Begin(SceneObject* object, Vector2 screen);
    static void BeginOnInterface(SceneObject* object, Vector2 screen); ///< it is pulled out of there
    static void Move(Vector2 screen);
    static void Drop(Vector2 screen);
    static bool WouldTakeOff(Vector2 screen); ///< off the field, to drop it there
    static bool Holds(const ObjectView& view) { return m_View.get() == &view; }

    // ---- By places of the board
    static void DragObject(SceneObject* object, float x, float y, float z, bool fromUI);
    static Vector3 MoveObject(float x, float y); ///< how far the object moved
    static Vector3 DesiredDeltaToApplyToMovingObject(float x, float y);
    static bool DraggingOverCollider(BoxCollider& collider);
    static void DropPlayer(float x, float y, bool inField, std::shared_ptr<AnimatedObjectView> overrideView = {});
    static void DefaultFinishDrag();
    /// The place nearest to the middle where an object of that size covers no other: for what was tapped, not pulled.
    static Vector2 FreePlace(Vector2 size);

    static void ReturnTo(EditingMode::BOARDMANAGER_STATE mode) { m_StateBefore = mode; } ///< in the end
    static void Release(); ///< before scene and project go

private:
    static bool MayBegin();
    static std::optional<Vector2> PlaceOnBoard(Vector2 screen);
    static void MoveSelection(Vector2 place);
    static bool StaysOnField(Vector2 place, Vector2 screen);

    inline static Handle<SceneObject> m_Object;
    inline static Handle<SelectableObjectBehaviour> m_Behaviour;
    inline static std::shared_ptr<ObjectView> m_View; ///< none for ink
    inline static Vector2 m_DeltaFromCenter;          ///< of the place where it is held
    inline static Vector3 m_TotalWay;
    inline static float m_Depth = 0.0f; ///< world z
    inline static bool m_IsOnInterface = false;
    inline static EditingMode::BOARDMANAGER_STATE m_StateBefore = EditingMode::BOARDMANAGER_STATE::MOVE_MODE;
};
