#pragma once

#include "engine/Handle.h"
#include "scene2d/ink/InkCollector.h"

class SceneObject;

/// The ink layer of one board: its ink over the field, what the pointer does to it, and whether it shows.
class InkOverlay
{
public:
    enum class InkOverlayEditingMode
    {
        Ink = 0,
        Delete = 1,
        Select = 2,
        None = 3
    };

    /// Over the field's core object, whose collider gives the ink rectangle.
    InkOverlay(SceneObject* field, std::shared_ptr<::Ink> ink);

    InkOverlayEditingMode EditingMode() const { return m_EditingMode; }
    /// Another mode drops the stroke that is being drawn.
    void SetEditingMode(InkOverlayEditingMode mode);
    const std::shared_ptr<::Ink>& Ink() const { return m_Ink; }
    void SetInk(std::shared_ptr<::Ink> ink) { m_Ink = std::move(ink); }
    bool Visible() const { return m_Visible; }
    void SetVisible(bool visible) { m_Visible = visible; }
    /// Shown from now on, but nothing is made for the strokes that are there.
    void VisibleEnableWithoutRendering() { m_Visible = true; }

    /// The ink rectangle as it is now.
    InkSpace Space() const;

    // ---- Drawing
    /// The pointer is here. A press starts a stroke, or sets a polygon's next corner.
    void AddPointsToCollectedStroke(Vector3 point, bool startCollecting, bool fromPress);
    /// Also ends a press that drew nothing. `ignoreModifiers`: a plain line, whatever the tools say.
    StrokeFinishing::Result FinishPointsCollection(bool ignoreModifiers, bool circleOrRect);
    /// A plain line in the current colour and width, drawn by no one. None for a line without length.
    std::shared_ptr<Stroke> CreateStrokeFromSpacePoints(const std::vector<Vector3>& points);
    InkCollector m_InkCollector;

    /// False for a locked stroke, which stays.
    bool DeleteStroke(const Stroke* stroke);

private:
    InkOverlayEditingMode m_EditingMode = InkOverlayEditingMode::None;
    Handle<SceneObject> m_ParentGameObject;
    std::shared_ptr<::Ink> m_Ink;
    bool m_Visible = false;
};
