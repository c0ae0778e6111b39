#pragma once

#include "engine/Component.h"
#include "engine/Handle.h"
#include "engine/Vectors.h"
#include "input/LeadingFinger.h"

#include <optional>

class Camera;
class Object3DManipulator;
class SceneObject;

/// On each camera of the 3D view: a finger on the chosen object leads that, and the camera rests. Anywhere else it
/// leads the camera; only a long press or a click of the second button is for the object under it.
class InputController3D : public Component
{
public:
    /// Whom a finger means that touches the screen there: whoever it is on or, as fingers are thick and players far
    /// away small, next to. Otherwise what else is there, such as the field, or none.
    static SceneObject* ObjectAt(const Camera& camera, Vector2 screen);
    /// Once a picture, whichever cameras there are: a key may exchange them.
    static void ProcessHotkey();

    /// A finger drags someone, in whichever view.
    static bool IsAtWork() { return s_IsDragging; }
    /// Of the object that a finger drags: it stays where it is now.
    void LetGo();

protected:
    void OnLateFrame() override; ///< the camera has read the hands by then
    void OnCreated() override;
    void OnDisabled() override { LetGo(); }

private:
    struct Press
    {
        Handle<Object3DManipulator> object; ///< none: what else the finger does means nothing
        Vector2 last;
        float seconds = 0.0f;
        bool holdsCamera = false;
        bool isDragging = false;
    };

    void Begin(Vector2 place);
    void Go(Vector2 place);
    void ReadSecondButton(Vector2 place);
    bool IsOnChosen(Vector2 place) const;
    Object3DManipulator* ManipulatorAt(Vector2 place) const;
    void HoldCamera();

    inline static bool s_IsDragging = false;
    LeadingFinger m_Finger;
    std::optional<Press> m_Press;
    std::optional<Vector2> m_SecondPress; ///< of the second button, as long as it may yet click
};
