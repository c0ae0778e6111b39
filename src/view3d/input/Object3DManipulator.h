#pragma once

#include "board/AnimatedObjectView.h"
#include "engine/Component.h"
#include "view3d/input/IInputReceiver3D.h"

/// Moves, turns and lifts the object that it stands on, led by a finger, and writes the change into the board.
class Object3DManipulator : public Component, public IInputReceiver3D
{
public:
    enum class MovementType
    {
        Rotation,
        Translation,
        Elevation,
        None
    };

    // ---- What the template lets one do
    bool allowTranslation = true;
    bool allowRotation = true;
    bool allowElevation = false;
    bool allowManipulationAnimation = false;     ///< on animated boards, too
    bool openBodyOrientationOnAnimation = false; ///< there, a tap asks how the body is turned
    bool allowElevationAngleOnAnimation = false; ///< there, height and angle count
    Handle<SceneObject> elevationTarget;         ///< the child that is lifted

    bool isObjectMovable = false; ///< the animation moves it on the board that is shown

    inline static Handle<Object3DManipulator> currentTarget; ///< the one that takes part
    static void SetCurrentTarget(SceneObject* target);

    std::shared_ptr<AnimatedObjectView> objectView() const;
    MovementType CurrentMovement() const { return movementType; }
    void SetMovementType(MovementType type); ///< kept as it is when the object does not allow the new one
    void SetHeight(float height);            ///< of the lifted child
    float minHeight = 0.0f;                  ///< where it stands on the ground
    void SetRotation(float angle);
    virtual void UpdateBillboardState() {}
    virtual void SaveAngle() {}
    virtual void ResetAngle() {}
    /// As if it had been tapped.
    void ProcessSpecialClick() {}

    void OnInputDown(Vector2) override {}
    void OnInputDrag(Vector2) override {}
    void OnInputUp(Vector2) override {}
    void OnInputLongPress(Vector2) override {}
    void OnInputRightClick(Vector2) override {}

protected:
    MovementType movementType = MovementType::Translation;
};
