#pragma once

#include "board/ink/StrokeFinishing.h"
#include "engine/Color.h"
#include "engine/Event.h"

#include <optional>
#include <vector>

/// The ink tools, which all boards share, and the stroke that is being drawn with them on one board. Holds places on
/// the board and draws nothing: see InkPreview.
class InkCollector
{
public:
    enum class CollectorModeEnum
    {
        Free = 0,
        Line = 1,
        Circle = 2,
        Rectangle = 3,
        Poly = 4, ///< corner by corner, until it is finished by its button
        CurveWithControlPoint = 5
    };
    enum class StrokeWidth
    {
        Small = 0,
        Medium = 1,
        Big = 2
    };
    /// The shape, and what is made of its line. At most one of arrow, screen, sine and double line is on, and not both
    /// dashed and shaded: whoever offers the choice sees to that.
    struct InkMode
    {
        CollectorModeEnum CollectorMode = CollectorModeEnum::Free;
        StrokeFinishing::Decorations Decorations{};

        bool operator==(const InkMode&) const = default;
    };

    // ---- The tools
    static const InkMode& GetInkMode() { return s_Mode; }
    static bool IsClosedShape(); ///< circles, rectangles and polygons
    /// Another shape ends the stroke that is being drawn.
    static void ChangeMode(const InkMode& mode);
    inline static Event<const InkMode&> OnInkCollectorModeChanged;

    static StrokeWidth GetWidth() { return s_Width; }
    static void ChangeWidth(StrokeWidth width) { s_Width = width; }
    /// In pixels of the reference screen.
    static float WidthValue();
    static void ChangeColor(Color color) { m_Color = color; }
    inline static Color m_Color;
    static DrawingAttributes Attributes();

    /// Each new board begins with the default colour; the other tools stay as they are.
    InkCollector();
    ~InkCollector();
    InkCollector(const InkCollector&) = delete;

    // ---- The stroke that is being drawn
    static const InkCollector* Active() { return s_Active; } ///< none while nothing is drawn
    bool Collecting() const { return s_Active == this; }
    /// A curve has its ends and waits for its control point.
    bool AddingControlPoint() const { return m_ControlPoint.has_value(); }
    const std::optional<Vector3>& ControlPoint() const { return m_ControlPoint; }
    const std::vector<Vector3>& CollectedPoints() const { return m_CollectedPoints; }
    /// The first corner of the polygon that is being drawn, where its button belongs.
    std::optional<Vector3> FinishButtonPlace() const;
    /// A polygon with at least three corners.
    bool CanFinishPolygon() const;
    static bool AreOneCorner(Vector2 one, Vector2 other); ///< of a polygon: two places on the screen
    /// A polygon wants its next corner, or a curve its control point.
    bool TakesMorePresses() const;
    /// Nothing that could be seen has been drawn yet: a press without moving.
    bool StaysAtItsStart() const;

    void StartStroke();
    /// `fromPress`: a polygon's corner is set here, otherwise the pointer just moved.
    void AddPointToStroke(Vector3 point, bool fromPress = false);
    /// Takes the start elsewhere; the end stays, and what lies between follows.
    void RecalculateCollectingPointsWithNewInitialPoint(Vector3 point);
    void DiscardStroke();
    void TakeBackPress(); ///< which began the stroke, or set a polygon's last corner

    /// The line to show while it is drawn: it reaches the pointer, also where no point has been kept yet. The pointer
    /// is where it was last told, unless someone knows better.
    std::vector<Vector3> PreviewPoints(const std::optional<Vector3>& pointer = {}) const;
    /// Makes strokes of what was drawn, and is ready for the next. A curve that has only its ends goes on instead, to
    /// take its control point. `ignoreModifiers`: a plain line, whatever the tools say. Without `circleOrRect` circles,
    /// rectangles and polygons become lines through their points.
    StrokeFinishing::Result FinishStroke(Ink& ink, const InkSpace& space, bool ignoreModifiers = false,
                                         bool circleOrRect = true);

private:
    bool IsShort() const; ///< a dot, a tick, a small loop: each of its points counts

    static InkMode s_Mode;
    inline static StrokeWidth s_Width = StrokeWidth::Medium;
    inline static InkCollector* s_Active = nullptr; ///< the one whose stroke is being drawn

    std::vector<Vector3> m_CollectedPoints;
    Vector3 m_Pointer; ///< the last place given, whether it was kept or not
    std::optional<Vector3> m_ControlPoint;
};
