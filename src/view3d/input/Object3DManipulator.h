#pragma once

#include "board/AnimatedObjectView.h"
#include "engine/Component.h"
#include "engine/Vectors.h"

/// Moves, turns and lifts the object that it stands on, led by a finger, and writes the change into the board. Only the
/// chosen object follows; pressed for long, another one is chosen.
class Object3DManipulator : public Component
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
    float Height() const;                    ///< of the lifted child
    void SetHeight(float height);
    float minHeight = 0.0f; ///< where it stands on the ground
    void SetRotation(float angle);
    /// A picture or a text lies on the field, or stands there and faces the camera, as the board says.
    virtual void UpdateBillboardState();
    /// On an animated board a player looks where the play is again, in the key frame that is shown.
    void ResetAngle();

    // ---- The finger, as InputController3D tells of it
    bool FollowsFinger() const;      ///< it is chosen, and there is something to do with it
    void OnInputDown(Vector2 place); ///< it moves, and went down there; it is where Input says
    void OnInputDrag(Vector2 movement);
    void OnInputUp();
    void OnInputLongPress();

protected:
    void OnCreated() override;
    /// Turns a panel of the object towards the camera, with its lower edge on the ground, or lays it down. Answers
    /// whether it stood before.
    static bool Stand(SceneObject& panel, bool stands);

    MovementType movementType = MovementType::Translation;

private:
    std::optional<Vector3> TouchedField(Vector2 screen) const; ///< as high above it as the object is held
    /// The nearest place that the 2D board shows.
    Vector3 OnBoard(Vector3 place) const;
    void SaveHeight();
    void SavePosition();
    void SaveAngle();

    Vector3 translationOffset; ///< from the object to where the finger holds it
    float m_Grip = 0.0f;       ///< how high that is
    bool m_HasMoved = false;
};
