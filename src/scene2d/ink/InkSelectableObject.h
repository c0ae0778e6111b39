#pragma once

#include "scene2d/SelectableObjectBehaviour.h"
#include "scene2d/ink/StrokeGameObject.h"

/// On the scene object of an ink stroke: leads from what the pointer hit to the stroke, and does for strokes what a
/// selection can do. On an animated board only the free strokes of the key frame on show can be moved, since paths
/// follow their object; and what is done to such a stroke is done to its copies in the other key frames.
class InkSelectableObject : public SelectableObjectBehaviour
{
public:
    explicit InkSelectableObject(StrokeGameObject& stroke) : m_StrokeGameObject(stroke) {}

    std::shared_ptr<StrokeGameObject> GetStrokeGameObject() const { return m_StrokeGameObject.shared_from_this(); }
    /// A free stroke of what is on show, not the path of an object.
    bool isPathInk() const;
    bool StrokeIsLocked() const { return Ink().IsLocked(); }
    /// Keeps a displacement on the board, with or without the copies in other key frames.
    void MoveStroke(Vector3 way, bool applyToCopiesOnOtherFrames);

    bool canMove() const override { return !StrokeIsLocked() && isPathInk(); }
    bool canChangeColor() const override { return true; }
    bool canRotate() const override { return false; }
    bool canScale() const override { return false; }
    bool canDuplicate() const override { return isPathInk(); }
    bool canAlign() const override { return canMove(); }
    bool canBeLocked() const override;

    std::shared_ptr<void> GetAssociatedObject() const override { return m_StrokeGameObject.m_AssociatedStroke; }
    SceneObject* GetRootGameObject() const override { return Object(); }
    QString GetObjectDebugName() const override { return QStringLiteral("InkSelectableObject"); }
    void ShowOutline(bool show) override { m_StrokeGameObject.SetHighlighted(show); }
    void SetColor(Color color) override;
    void SetLocked(bool locked) override;
    void Delete() override;
    void Move(Vector3 way) override;
    Vector3 GetObjectPosition(POSITION_REF reference) const override;
    void SetObjectPosition(Vector3 position, POSITION_REF reference) override;
    bool WouldMoveRemoveObject(Vector3 way) const override;
    void FinishDragAndReleaseObject(bool inField, Vector3 way) override;
    bool GetCurrentLocked() const override { return StrokeIsLocked(); }
    Color GetCurrentColor() const override;

private:
    Stroke& Ink() const { return *m_StrokeGameObject.m_AssociatedStroke; }
    /// Itself and its copies in the other key frames.
    StrokeObjects WithCopies() const;
    /// These and, for the end symbol of a path, its line.
    StrokeObjects WithAllAlike() const;

    StrokeGameObject& m_StrokeGameObject;
};
