#pragma once

#include "board/ink/StrokeLinks.h"
#include "scene2d/ink/InkCollector.h"
#include "scene2d/ink/InkRenderer.h"
#include "scene2d/ink/StrokeGameObject.h"

#include <unordered_map>

class BoardView;

/// The ink layer of one board: its ink over the field, what shows each stroke, and what the pointer does to it.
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

    /// Over the field's core object, whose collider gives the ink rectangle. Belongs to the board.
    InkOverlay(SceneObject* field, BoardView& board);
    ~InkOverlay();

    InkOverlayEditingMode EditingMode() const { return m_EditingMode; }
    /// Another mode drops the stroke that is being drawn.
    void SetEditingMode(InkOverlayEditingMode mode);
    const std::shared_ptr<::Ink>& Ink() const;
    /// The ink rectangle as it is now.
    InkSpace Space() const { return m_InkRenderer->Space(); }

    // ---- Showing. Strokes are made and read without being shown.
    /// Shows or hides all strokes.
    void SetVisible(bool visible);
    /// Shown from now on, but each stroke waits until it is asked for: the animation shows those of a key frame.
    void VisibleEnableWithoutRendering();
    void Refresh(); ///< shows those that are hidden
    void ShowOnly(const StrokeList& strokes);
    void FollowCamera(); ///< it shows the board from elsewhere, or in a window of another size
    /// Drops all stroke objects; the ink stays.
    void ReleaseAll();
    /// Begins anew with the strokes that the ink has now.
    void ResetInk();

    // ---- Stroke objects, one for each stroke
    /// In the order of the ink.
    StrokeObjects StrokeGameObjects() const;
    /// None for no stroke, or one that is not on this layer.
    std::shared_ptr<StrokeGameObject> GetAssociatedStrokeGameObject(const std::shared_ptr<Stroke>& stroke) const;
    /// For strokes that are in the ink already.
    StrokeObjects AddStrokes(const StrokeList& strokes, bool show);
    StrokeObjects AddStrokesFromFile(const StrokeList& strokes) { return AddStrokes(strokes, false); }
    /// The ink no longer has it.
    void Forget(const std::shared_ptr<Stroke>& stroke);
    /// A hidden copy in this layer's ink, with the same Id and properties. See BoardView::CopyStrokes for new Ids.
    std::shared_ptr<StrokeGameObject> CopyStrokeGameObject(const StrokeGameObject& source);

    // ---- Drawing
    /// The pointer is here. A press starts a stroke, or sets a polygon's next corner.
    void AddPointsToCollectedStroke(Vector3 point, bool startCollecting, bool fromPress);
    /// Also ends a press that drew nothing. `ignoreModifiers`: a plain line, whatever the tools say.
    StrokeList FinishPointsCollection(bool ignoreModifiers, bool circleOrRect);
    /// A plain line in the current colour and width, drawn by no one. None for a line without length.
    std::shared_ptr<StrokeGameObject> CreateStrokeFromSpacePoints(const std::vector<Vector3>& points);
    /// An end symbol for a line that has none. None for a line without direction.
    std::shared_ptr<StrokeGameObject> CreateArrowStrokeFromStroke(Stroke& line, bool show);
    std::shared_ptr<StrokeGameObject> CreateScreenStrokeFromStroke(Stroke& line, bool show);
    InkCollector m_InkCollector;

private:
    std::shared_ptr<StrokeGameObject> AddStroke(const std::shared_ptr<Stroke>& stroke, bool show);
    /// Shows what was just drawn, and enters it with the board.
    StrokeList Add(const StrokeFinishing::Result& drawn);

    InkOverlayEditingMode m_EditingMode = InkOverlayEditingMode::None;
    BoardView& m_Board;
    Handle<InkRenderer> m_InkRenderer;
    std::unordered_map<const Stroke*, std::shared_ptr<StrokeGameObject>> m_MapStrokeToGameObject;
};
