#include "scene2d/ink/StrokeGameObject.h"

#include "board/ink/InkDefines.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Screen.h"
#include "scene2d/SelectionMarks.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkRenderer.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

namespace {

constexpr float EDGE = 1.5f * DrawingAttributes::UNITS_PER_PIXEL;

/// Around the ink: whatever its colour, one of both stands out on grass, wood and ice.
Color EdgeOf(Color ink)
{
    constexpr float LIGHT = 0.45f;
    return (ink.Brightness() < LIGHT ? Color::White() : Color::FromBytes(0x1c, 0x1c, 0x1c)).WithAlpha(ink.a);
}

/// To a mesh or to a part of one.
template <class Shapes>
void AddShape(Shapes& to, const FlatShapes::Triangles& shape, Color color, Vector3 way = {})
{
    const int first = static_cast<int>(to.Points.size());
    to.Points.reserve(first + shape.Points.size());
    for (const Vector3& point : shape.Points)
        to.Points.push_back(point + way);
    to.Indices.reserve(to.Indices.size() + shape.Indices.size());
    for (const int index : shape.Indices)
        to.Indices.push_back(first + index);
    to.Colors.resize(to.Points.size(), color);
}

/// Strokes are easier to hit than they are wide: by an eighth of an inch, if the user likes that. It also closes the
/// gaps between dashes.
float TouchMargin()
{
    if (!QualityDefines::GetIncreasedInkTouch() || !RemoteSettingsWrapper::GetBool("INFLATE_INK_TOUCH", true))
        return 0.0f;
    const int divisor = std::max(1, RemoteSettingsWrapper::GetInt("INFLATE_INK_TOUCH_WIDTH_DPI_DIVIDE", 8));
    const Camera* camera = BoardCameras::mainCamera();
    const float pixelsPerUnit = camera ? Camera::View(*camera).ScaleAt({}) : 1.0f / DrawingAttributes::UNITS_PER_PIXEL;
    return Screen::Dpi() / float(divisor) / pixelsPerUnit;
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

/// Without a piece at each end, but never without a middle.
std::vector<Vector3> Shortened(const std::vector<Vector3>& line, float piece)
{
    float length = 0.0f;
    for (size_t i = 1; i < line.size(); ++i)
        length += Vector3::Distance(line[i - 1], line[i]);
    const float start = std::min(piece, 0.49f * length);
    const float end = length - start;
    std::vector<Vector3> middle;
    float way = 0.0f;
    for (size_t i = 1; i < line.size(); ++i) {
        const float step = Vector3::Distance(line[i - 1], line[i]);
        const auto add = [&](float place) {
            middle.push_back(Vector3::Mix(line[i - 1], line[i], step > 0.0f ? (place - way) / step : 0.0f));
        };
        if (middle.empty() && way + step >= start)
            add(start);
        if (way + step >= end) {
            add(end);
            return middle;
        }
        if (!middle.empty())
            middle.push_back(line[i]);
        way += step;
    }
    return line;
}

/// The line, or all that lies within a rim around it. An arrow head whose arms are so thick that hardly anything is
/// left between them is a whole triangle.
FlatShapes::Triangles Shape(std::vector<Vector3> line, float width, float rim = 0.0f)
{
    if (!IsArrowHead(line, width) || Vector3::Distance(line[0], line[1]) >= 3.5f * width)
        return FlatShapes::Ribbon(line, width + 2.0f * rim);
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

void StrokeGameObject::ShowAsItIs()
{
    const auto& attributes = m_AssociatedStroke->DrawingAttributes;
    if (!m_Object)
        Show();
    else if (attributes && attributes->Transparency != m_DrawnTransparency)
        Redraw();
}

void StrokeGameObject::Hide()
{
    if (!m_Object)
        return;
    m_Object->Destroy();
    m_Drawn = {}; // boards that are not on show keep nothing
    m_BeforePicture = {};
    m_HasRing = false;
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

void StrokeGameObject::FollowCamera()
{
    if (m_Object && m_TouchMargin != TouchMargin())
        BuildCollider(SpacePoints());
}

void StrokeGameObject::Move(Vector3 way)
{
    if (!m_Object)
        return;
    m_Object->SetPosition(m_Object->Position() + way);
    m_InkRenderer->StrokeMoved(*this);
}

void StrokeGameObject::SetShadow(bool active)
{
    if (std::exchange(m_HasShadow, active) != active)
        Redraw();
}

void StrokeGameObject::SetHighlighted(bool highlighted)
{
    m_BeforePicture = {};
    if (highlighted)
        m_BeforePicture = Camera::BeforeCulling.Subscribe(
            [this](const Camera* camera) { ShowRing(SelectionMarks::AreSeenBy(*camera)); });
    ShowRing(highlighted);
}

void StrokeGameObject::ShowRing(bool show)
{
    if (std::exchange(m_HasRing, show) != show)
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

void StrokeGameObject::BuildMesh(std::vector<Vector3> points)
{
    constexpr Vector3 SHADOW_WAY{0.05f, -0.1f};
    constexpr Color SHADOW_COLOR{0.0f, 0.0f, 0.0f, 0.3f};
    constexpr Color RING_COLOR{1.0f, 0.92156863f, 0.015686275f, 1.0f};
    constexpr float RING = EDGE + 3.0f * DrawingAttributes::UNITS_PER_PIXEL;
    constexpr float RIM = RING + 1.0f * DrawingAttributes::UNITS_PER_PIXEL;

    const DrawingAttributes attributes = m_AssociatedStroke->DrawingAttributes.value_or(DrawingAttributes());
    m_DrawnTransparency = attributes.Transparency;
    // What is selected shows in full, or its ring would shine through.
    const bool isFaint = attributes.Transparency > 0 && !m_HasRing;
    const float alpha = isFaint ? 1.0f - float(attributes.Transparency) / 255.0f : 1.0f;
    const Color color = attributes.m_Color.value_or(Color::Black()).WithAlpha(alpha);
    const float width = attributes.WorldWidth();
    if (m_AssociatedStroke->ExtendedProperties.DoesPropertyExist(InkDefines::STROKE_DASHED_LINKEDLIST) &&
        !IsArrowHead(points, width))
        points = Shortened(points, width / 2.0f + EDGE); // or round ends and edges would close the gaps between dashes

    m_Drawn = {};
    if (m_HasShadow)
        AddShape(m_Drawn[SHADOWS], Shape(points, width), SHADOW_COLOR, SHADOW_WAY);
    if (m_HasRing) {
        AddShape(m_Drawn[RIMS], Shape(points, width, RIM), Color::Black());
        AddShape(m_Drawn[RINGS], Shape(points, width, RING), RING_COLOR);
    }
    AddShape(m_Drawn[isFaint ? FAINT_EDGES : EDGES], Shape(points, width, EDGE), EdgeOf(color));
    AddShape(m_Drawn[isFaint ? FAINT_STROKES : STROKES], Shape(points, width), color);
    if (IsFilled(*m_AssociatedStroke))
        AddShape(m_Drawn[FILLS], FlatShapes::Polygon(points), color.WithAlpha(alpha * DEFAULT_ALPHA_SHADE));
}

void StrokeGameObject::BuildCollider(const std::vector<Vector3>& points)
{
    const DrawingAttributes attributes = m_AssociatedStroke->DrawingAttributes.value_or(DrawingAttributes());
    m_TouchMargin = TouchMargin();
    FlatShapes::Triangles shape = Shape(points, attributes.WorldWidth(), m_TouchMargin / 2.0f);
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
    AddShape(mesh, FlatShapes::Ribbon(points, width + 2.0f * EDGE), EdgeOf(color));
    AddShape(mesh, FlatShapes::Ribbon(points, width), color);
}
