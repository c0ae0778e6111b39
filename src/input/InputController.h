#pragma once

#include "engine/Collider.h"
#include "input/EraserTool.h"
#include "input/HandTool.h"
#include "input/LeadingFinger.h"
#include "input/PenTool.h"

#include <memory>
#include <optional>

class BoardView;

/// The pointer and the keyboard on the 2D board. Makes of touches, mouse and pen at most one event a frame, and hands
/// it to the tool of the editing mode. Stands beside the main camera. Screen points are physical pixels from the lower
/// left corner.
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
        DOUBLE_CLICK = 5 ///< a second press; the first is dropped if it was still held back
    };

    // ---- The selection, as the pointer sees it
    static bool SelectionKeyPressed(); ///< presses add to the selection
    static bool AreMultipleObjectsSelected();

    /// A hand drags something, erases, or draws a line that grows with it. What waits for another press, such as a
    /// polygon, may do so for ever.
    static bool IsAtWork();

    /// There was a press that may yet have its effect on the board.
    static bool IsWaitingToProcessDown();

    static bool HasMoved(Vector2 from, Vector2 to, float threshold);               ///< along either axis
    static void SetGameObjectLayer(SceneObject* object, const QString& layerName); ///< with everything below it

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    static const InputController* Current(); ///< none while no board is on show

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
        std::optional<Vector2> end = {}; ///< where it was released
    };
    /// Its second one opens something.
    struct PastPress
    {
        Vector2 position;
        double time;
    };

    // ---- From the devices to one event
    void ForgetPressOnOtherBoard();
    PointerEvent ReadPointer();
    void TakeBackPress();
    Vector2 PlaceOf(const Input::Touch& touch) const;
    PointerEvent ReadFinger(const Input::Touch& touch);
    PointerEvent ReadMouse();
    bool IsHeld() const;
    PointerEvent Press(Vector2 position);
    PointerEvent Follow(Vector2 position, bool mayReleasePress);
    PointerEvent Release(Vector2 position);
    void BeginMovedPress(Vector2 position);
    void Deliver(PointerEvent event);
    void DeliverHeldBackPress();

    // ---- What the board does with it
    void ProcessInput(PointerEvent event);
    void DoublePress(Vector2 position);
    void Move(Vector2 position);
    BoardTool& Tool();
    Vector2 HandPosition() const; ///< of the one that has the board: others may have come down since
    void FinishLine();            ///< where the hand is that draws it
    void EndWork();
    void DismissHand(); ///< what it goes on with is nothing any more

    // ---- Keys
    void ProcessHotkey();

    LeadingFinger m_Finger;
    bool m_IsMouseOnInterface = false;    ///< its button went down there
    std::weak_ptr<BoardView> m_SeenBoard; ///< a press ends with its board
    std::optional<HeldBackPress> m_HeldBackPress;
    std::optional<PastPress> m_LastPress;
    HandTool m_Hand;
    PenTool m_Pen;
    EraserTool m_Eraser;
    double m_LastMoveTime = 0.0; ///< when the board last followed the pointer
};
