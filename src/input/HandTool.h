#pragma once

#include "engine/Handle.h"
#include "input/BoardTool.h"

#include <optional>

class SceneObject;
struct RayHit;

/// Selects and drags what stands on the board. A press on nothing but the field adds a player or a text there, where
/// the mode is for that.
class HandTool : public BoardTool
{
public:
    void Press(Vector2 screen) override;
    void Move(Vector2 screen) override;
    void Release(Vector2 screen) override;
    /// The second of two. It opens what it is on, but not before it has ended there: if it moves, it is a drag.
    void SecondPress(Vector2 screen);
    /// Whatever the mode. False where there is nothing to open.
    bool DoublePress(Vector2 screen);
    /// An object that is held long enough is selected, unless another hand takes it away from there.
    void Wait(float seconds);

    bool HasPress() const { return m_Press.has_value(); }
    void Forget() { m_Press.reset(); } ///< the press came to nothing

private:
    /// On an object or a stroke: it may yet become a tap, a long press or a drag.
    struct TimedPress
    {
        Vector2 position;
        Handle<SceneObject> object;
        Vector3 place = {}; ///< of the object
        float seconds = 0.0f;
        bool isSecond = false;

        bool IsStillOnIt() const;
    };
    void PressOn(const RayHit& hit, Vector2 screen);

    std::optional<TimedPress> m_Press;
};
