#include "scene2d/ink/StrokeGameObject.h"

#include "board/ink/InkDefines.h"
#include "engine/Collider.h"
#include "engine/FlatShapes.h"
#include "engine/Screen.h"
#include "scene2d/ink/InkRenderer.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

namespace {

constexpr float REFERENCE_HEIGHT = 768.0f;

void AddShape(Mesh& mesh, const FlatShapes::Triangles& shape, Color color, Vector3 way = {})
{
    const int first = static_cast<int>(mesh.Points.size());
    for (const Vector3& point : shape.Points)
        mesh.Points.push_back(point + way);
    for (const int index : shape.Indices)
        mesh.Indices.push_back(first + index);
    mesh.Colors.resize(mesh.Points.size(), color);
}

/// Strokes are easier to hit than they are wide: by an eighth of an inch, if the user likes that. It also closes the
/// gaps between dashes.
float TouchMargin()
{
    if (!QualityDefines::GetIncreasedInkTouch() || !RemoteSettingsWrapper::GetBool("INFLATE_INK_TOUCH", true))
        return 0.0f;
    const int divisor = std::max(1, RemoteSettingsWrapper::GetInt("INFLATE_INK_TOUCH_WIDTH_DPI_DIVIDE", 8));
    return Screen::Dpi() / float(divisor) * DrawingAttributes::UNITS_PER_PIXEL * REFERENCE_HEIGHT /
           float(Screen::Height());
}

bool IsFilled(const Stroke& stroke)
{
    return std::ranges::any_of(
        std::array{InkDefines::STROKE_SHADED_RECT, InkDefines::STROKE_SHADED_CIRCLE, InkDefines::STROKE_SHADED_POLY},
        [&stroke](const QUuid& key) { return stroke.ExtendedProperties.DoesPropertyExist(key); });
}

/// Told by its shape: in dashed and double lines an arrow head has the same links as the other parts.
bool IsArrowHead(const std::vector<Vector3>& points, float width)
{
    if (points.size() != 3)
        return false;
    const Vector3 left = points[0] - points[1];
    const Vector3 right = points[2] - points[1];
    return Vector3::Dot(left, right) > 0.0f && std::fabs(left.Length() - right.Length()) < 0.01f * width;
}

/// The line as its outline follows it: a little longer, so that it goes around the ends. Not where another stroke
/// goes on.
std::vector<Vector3> Lengthened(std::vector<Vector3> line, float length, bool goesOn)
{
    if (line.front() == line.back())
        return line;
    line.front() += (line[0] - line[1]).Normalized() * length;
    if (!goesOn)
        line.back() += (line.back() - line[line.size() - 2]).Normalized() * length;
    return line;
}

/// The line, or all that lies within a rim around it. An arrow head whose arms are so thick that hardly anything is
/// left between them is a whole triangle.
FlatShapes::Triangles Shape(std::vector<Vector3> line, float width, const ExtendedProperties& links, float rim = 0.0f)
{
    const bool isArrowHead = IsArrowHead(line, width);
    if (!isArrowHead || Vector3::Distance(line[0], line[1]) >= 3.5f * width) {
        const bool goesOn = !isArrowHead && (links.DoesPropertyExist(InkDefines::ARROW_LINE_GUID) ||
                                             links.DoesPropertyExist(InkDefines::STROKE_DASHED_LINKEDLIST));
        return FlatShapes::Ribbon(Lengthened(std::move(line), rim, goesOn), width + 2.0f * rim);
    }
    const Vector3 center = (line[0] + line[1] + line[2]) * (1.0f / 3.0f);
    const float toSide = Vector3::Distance(center, (line[0] + line[2]) * 0.5f);
    for (Vector3& corner : line)
        corner = center + (corner - center) * (1.0f + (width / 2.0f + rim) / toSide);
    return {std::move(line), {0, 1, 2}};
}

} // namespace

StrokeGameObject::StrokeGameObject(std::shared_ptr<Stroke> stroke, InkRenderer* renderer)
    : m_AssociatedStroke(std::move(stroke)), m_InkRenderer(renderer)
{
}

InkSelectableObject* StrokeGameObject::inkSelectableObject() const
{
    return m_Object ? m_Object->Find<InkSelectableObject>() : nullptr;
}

void StrokeGameObject::Show()
{
    if (m_Object || !m_InkRenderer || !m_AssociatedStroke->IsValid())
        return;
    m_Object = SceneObject::Create(QStringLiteral("Stroke"), m_InkRenderer->Object());
    m_Object->Layer = Layers::INK;
    m_Object->Add<MeshCollider>();
    m_Object->Add<InkSelectableObject>(*this);
    Refresh();
}

void StrokeGameObject::Hide()
{
    if (!m_Object)
        return;
    m_Object->Destroy();
    m_IsHighlighted = false;
    if (m_InkRenderer)
        m_InkRenderer->StrokesChanged();
}

void StrokeGameObject::Refresh()
{
    if (!m_Object)
        return;
    m_Object->SetLocalPosition({});
    m_PlacedIn = m_InkRenderer->Space();
    BuildCollider(SpacePoints());
    Redraw();
}

void StrokeGameObject::Move(Vector3 way)
{
    if (!m_Object)
        return;
    m_Object->SetPosition(m_Object->Position() + way);
    m_InkRenderer->StrokesChanged();
}

void StrokeGameObject::SetShadow(bool active)
{
    if (std::exchange(m_HasShadow, active) != active)
        Redraw();
}

void StrokeGameObject::SetHighlighted(bool highlighted)
{
    if (std::exchange(m_IsHighlighted, highlighted) != highlighted)
        Redraw();
}

void StrokeGameObject::Redraw()
{
    if (!m_Object)
        return;
    BuildMesh(SpacePoints());
    m_InkRenderer->StrokesChanged();
}

std::vector<Vector3> StrokeGameObject::SpacePoints() const
{
    return m_InkRenderer->Space().GetPointsInWorldSpace(m_AssociatedStroke->m_Points);
}

void StrokeGameObject::BuildMesh(const std::vector<Vector3>& points)
{
    constexpr Vector3 SHADOW_WAY{0.05f, -0.1f};
    constexpr Color SHADOW_COLOR{0.0f, 0.0f, 0.0f, 0.3f};
    constexpr Color OUTLINE_COLOR{1.0f, 0.92156863f, 0.015686275f, 1.0f};
    constexpr float OUTLINE = 0.12f; ///< reaches over the gaps between dashes
    constexpr float RIM = 0.03f;

    const DrawingAttributes attributes = m_AssociatedStroke->DrawingAttributes.value_or(DrawingAttributes());
    // What is selected shows in full, or its outline would shine through.
    const bool isFaint = attributes.Transparency > 0 && !m_IsHighlighted;
    const float alpha = isFaint ? 1.0f - float(attributes.Transparency) / 255.0f : 1.0f;
    const Color color = attributes.m_Color.value_or(Color::Black()).WithAlpha(alpha);
    const float width = attributes.WorldWidth();
    const ExtendedProperties& links = m_AssociatedStroke->ExtendedProperties;

    for (Mesh& level : m_Drawn)
        level.Clear();
    if (m_HasShadow)
        AddShape(m_Drawn[SHADOWS], Shape(points, width, links), SHADOW_COLOR, SHADOW_WAY);
    if (m_IsHighlighted) {
        AddShape(m_Drawn[RIMS], Shape(points, width, links, OUTLINE + RIM), Color::Black());
        AddShape(m_Drawn[OUTLINES], Shape(points, width, links, OUTLINE), OUTLINE_COLOR);
    }
    Mesh& strokes = m_Drawn[isFaint ? FAINT_STROKES : STROKES];
    AddShape(strokes, Shape(points, width, links), color);
    if (IsFilled(*m_AssociatedStroke))
        AddShape(strokes, FlatShapes::Polygon(points), color.WithAlpha(alpha * DEFAULT_ALPHA_SHADE));
}

void StrokeGameObject::BuildCollider(const std::vector<Vector3>& points)
{
    const DrawingAttributes attributes = m_AssociatedStroke->DrawingAttributes.value_or(DrawingAttributes());
    FlatShapes::Triangles shape =
        Shape(points, attributes.WorldWidth(), m_AssociatedStroke->ExtendedProperties, TouchMargin() / 2.0f);
    m_Object->Find<MeshCollider>()->SetTriangles(std::move(shape.Points), std::move(shape.Indices));
}

Rect StrokeGameObject::GetRectInSpace() const
{
    if (!m_InkRenderer || m_AssociatedStroke->m_Points.empty())
        return {};
    const std::vector<Vector3> points = SpacePoints();
    Bounds bounds{points.front(), {}};
    for (const Vector3& point : points)
        bounds.Encapsulate(point);
    return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}

void StrokeGameObject::AddLine(Mesh& mesh, const std::vector<Vector3>& points, float width, Color color)
{
    AddShape(mesh, FlatShapes::Ribbon(points, width), color);
}
