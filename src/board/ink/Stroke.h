#pragma once

#include "board/ink/ExtendedProperties.h"
#include "board/ink/InkSpace.h"
#include "engine/Color.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

/// How a stroke is drawn. Width and height are in ink width units, see Stroke::InkWidthScale.
struct DrawingAttributes
{
    /// World units for one pixel of the reference screen.
    static constexpr float UNITS_PER_PIXEL = 0.02406f;

    std::optional<Color> m_Color{};
    float Height = 0.0f;           ///< stored and read; new strokes leave it 0
    std::uint8_t Transparency = 0; ///< 0 is opaque, 255 hides the stroke
    float Width = 0.0f;

    float WorldWidth() const; ///< whatever the screen or the camera
    bool operator==(const DrawingAttributes&) const = default;
};

/// One line of ink. Arrow heads, dashes, parallel lines and waves are strokes of their own, linked by Id through the
/// properties (see InkDefines). Two strokes are the same only when they are the same object: Ids may repeat.
class Stroke
{
public:
    /// From ink width units to the line's width on a screen of the reference size.
    static constexpr float InkWidthScale = 0.044f;

    std::vector<Point> m_Points; ///< in drawing order
    /// A second set of points in older files. The animation reads the end of a previous path from it.
    std::vector<Point> m_BezierPoints;
    std::optional<::DrawingAttributes> DrawingAttributes;
    ::ExtendedProperties ExtendedProperties;
    int Id = 0; ///< given by the ink

    /// All that is stored of them is the same; they may still be two.
    bool operator==(const Stroke&) const = default;

    Point GetPoint(int index) const { return m_Points.at(index); }
    /// The stroke must have points.
    Point GetLastPoint() const { return m_Points.at(m_Points.size() - 1); }
    const std::vector<Point>& GetPoints() const { return m_Points; }
    void SetPoints(std::vector<Point> points) { m_Points = std::move(points); }
    /// Does nothing when there is no such point.
    void SetPoint(int index, Point point);

    bool IsValid() const { return m_Points.size() > 1; }
    bool IsLocked() const;
    bool IsAnimationPath() const;
    /// As long, and with the same ends: how the object of a stroke is found again among copies.
    bool LikelySameStroke(const Stroke& other) const;

    /// The same Id and properties, and a note of the Id; belongs to no ink yet.
    std::shared_ptr<Stroke> Clone() const;

    void MirrorStrokeHorizontally();
    void MirrorStrokeVertically();
    void ScaleAndTranslate(float scaleX, float scaleY, float transX, float transY);
};
