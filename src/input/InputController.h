#pragma once

#include "engine/Collider.h"

#include <memory>
#include <optional>
#include <vector>

class AnimatedObjectView;
class BoardView;
class Camera;

/// The pointer and the keyboard on the 2D board. Makes of touches, mouse and pen at most one event a frame, and does
/// with it what the editing mode wants: selects and drags objects, draws and erases ink, adds players and texts. Stands
/// beside the main camera. Screen points are physical pixels from the lower left corner.
class InputController : public Component
{
public:
    static constexpr float ERASER_RADIUS = 0.25f;

    enum class INPUT_STATUS
    {
        NONE = 0,
        DOWN = 1,
        MOVE = 2, ///< held down, whether it moved or not
        UP = 3,
        RIGHT_CLICK_DOWN = 4,
        DOUBLE_CLICK = 5 ///< in place of both presses
    };

    // ---- The selection, as the pointer sees it
    static bool SelectionKeyPressed(); ///< presses add to the selection
    static bool AreMultipleObjectsSelected();

    // ---- Rays
    static RayHit RayCastToField(Vector2 screen); ///< the field area alone
    static RayHit RayCastIgnoreInk(const Ray& ray);
    static RayHit RayCastWithInk(const Ray& ray);
    static std::vector<RayHit> RayCastAllIgnoreInk(const Ray& ray);
    /// The point on one collider, brought to its near side.
    static std::optional<Vector3> RayCastToGenericCollider(Vector2 screen, Collider* collider, const Camera* camera);
    /// The point under the pointer on the field or beside it, brought to the field's depth.
    static std::optional<Vector3> RayCastToBackgroundAndConvertRelativeToField(Vector2 screen);

    /// The interface kept a press from the board, and made way before it ended.
    static void TakeOverPress(Vector2 position);
    /// There was a press of which the board may yet have to learn.
    static bool IsWaitingToProcessDown();

    static void SetGameObjectLayer(SceneObject* object, const QString& layerName); ///< with everything below it

protected:
    void OnFrame() override;

private:
    struct PointerEvent
    {
        INPUT_STATUS status = INPUT_STATUS::NONE;
        Vector2 position = {};
    };
    /// A press that may yet become a double click: the board learns of it a little later.
    struct HeldBackPress
    {
        Vector2 position;
        float seconds = 0.0f;
        bool isReleased = false;
    };
    /// A press on an object or a stroke that may yet become a tap, a long press or a drag.
    struct TimedPress
    {
        Vector2 position;
        Handle<SceneObject> object;
        float seconds = 0.0f;
    };

    static bool HasMoved(Vector2 from, Vector2 to, float threshold); ///< along either axis

    // ---- From the devices to one event
    void ForgetPressOnOtherBoard();
    PointerEvent ReadPointer();
    PointerEvent Press(Vector2 position);
    PointerEvent Move(Vector2 position, bool mayReleasePress);
    PointerEvent Release(Vector2 position);
    void BeginMovedPress(Vector2 position);
    void Deliver(PointerEvent event);
    void DeliverHeldBackPress();

    // ---- What the board does with it
    void ProcessInput(PointerEvent event);
    void ProcessDown(Vector2 position);
    void ProcessMove(Vector2 position);
    void ProcessUp(Vector2 position);
    void ProcessDoubleClick(Vector2 position);
    /// What a press or a double click is about.
    static RayHit HitByFinger(Vector2 position);
    void PressOn(const RayHit& hit, Vector2 position);
    void Tap(SceneObject* object);
    void LongPress(SceneObject* object);
    /// Where the pointer holds the dragged object. None beside everything.
    std::optional<Vector2> DragPlace(Vector2 position) const;
    void Drag(Vector2 position);
    void DragSelection(Vector2 place);
    void Drop(Vector2 position);
    void StartInk(Vector2 position);
    void DrawInk(Vector2 position);
    void FinishInk(Vector2 position);
    void EraseInk(Vector2 position);

    // ---- Keys
    void ProcessHotkey();

    std::optional<int> m_Finger;          ///< the one that the board follows
    std::weak_ptr<BoardView> m_SeenBoard; ///< a press ends with its board
    std::optional<HeldBackPress> m_HeldBackPress;
    std::optional<TimedPress> m_TimedPress;
    float m_DragDepth = 0.0f; ///< world z of what is dragged
    Vector2 m_EraserPosition;
    double m_LastMoveTime = 0.0; ///< when the board last followed the pointer
};
