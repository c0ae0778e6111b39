#pragma once

#include "engine/Color.h"
#include "engine/Component.h"
#include "engine/Picture.h"
#include "engine/Vectors.h"

#include <memory>
#include <optional>

class MyHighlightEffect;

/// What everything that can be selected on the board has in common: players, balls, items, texts and ink strokes. Tells
/// the toolbars, the pointer and the drag what the object allows, and does what they ask of it, so that a selection may
/// mix all kinds. Without a rule of its own an object allows little and does nothing.
class SelectableObjectBehaviour : public Component
{
public:
    /// Which point of an object a position is meant for.
    enum class POSITION_REF
    {
        LEFT = 0,
        RIGHT = 1,
        CENTER = 2,
        TOP = 3,
        BOTTOM = 4
    };

    // ---- What the object's template allows; fixed once it is made
    bool movable = false;
    bool colorChangeable = false;
    bool rotatable = false;
    bool scalable = true;
    bool duplicatable = true;
    bool showIn3DOption = false; ///< the switch "show in 3D" is offered
    bool lockable = false;
    bool alignable = true;
    bool movableOrFixedOption = false; ///< the switch "movable or fixed" is offered

    Handle<MyHighlightEffect> highlightEffect; ///< on the same object, or none

    virtual bool canMove() const { return movable; }
    virtual bool canChangeColor() const { return colorChangeable; }
    virtual bool canRotate() const { return rotatable; }
    virtual bool canScale() const { return scalable; }
    virtual bool canDuplicate() const { return duplicatable; }
    virtual bool canSetShowIn3D() const { return showIn3DOption; }
    virtual bool canAlign() const { return alignable; }
    virtual bool canShowMovableOption() const { return movableOrFixedOption; }
    virtual bool canBeLocked() const { return lockable; }

    /// What the object stands for: a board object's view or an ink stroke. The selection knows the object by it.
    virtual std::shared_ptr<void> GetAssociatedObject() const { return nullptr; }
    virtual SceneObject* GetRootGameObject() const { return nullptr; }
    virtual QString GetObjectDebugName() const { return QStringLiteral("Unknown"); }
    /// A picture of the object for the toolbar.
    virtual std::optional<Sprite> GetPreviewSprite() const { return std::nullopt; }

    // ---- Edits
    virtual void ShowOutline(bool show);
    virtual void Rotate() {}
    virtual SelectableObjectBehaviour* Duplicate(Vector3) { return nullptr; } ///< so far from here
    virtual void SetColor(Color) {}
    virtual void NullColor() {} ///< takes the colour away
    virtual void SetShowIn3D(bool) {}
    virtual void SetMovable(bool) {}
    virtual void SetLocked(bool) {}
    virtual bool ScaleUp() { return true; } ///< answers whether the limit is reached
    virtual bool ScaleDown() { return true; }
    virtual void Delete() {}

    // ---- Moves, by the same way for all that are selected
    virtual void Move(Vector3) {}
    virtual Vector3 GetObjectPosition(POSITION_REF) const { return {}; }
    virtual void SetObjectPosition(Vector3, POSITION_REF) {}
    virtual bool WouldMoveRemoveObject(Vector3) const { return false; }
    /// The drag is over, on the field or beside it.
    virtual void FinishDragAndReleaseObject(bool, Vector3) {}

    // ---- The state that the toolbar shows
    virtual bool GetCurrentLocked() const { return false; }
    virtual Color GetCurrentColor() const { return Color::Black(); }
    virtual bool GetCurrentShowIn3D() const { return false; }
    virtual bool GetCurrentIsMovable() const { return false; }

protected:
    void OnStarted() override;
};
