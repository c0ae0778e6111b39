/*
 * Collects coloured quads during a frame and paints them over the window through the Qt Quick
 * scene graph. The DrawLine overloads build on one another: a box becomes four lines in space,
 * such a line becomes one on the screen, and that becomes a quad. LinesOfFrame gathers these,
 * clears them in OnFrame and passes them to LineLayer, which compares them with what it shows.
 * Lines therefore have to be drawn again in each frame.
 */
#include "debug/Drawing.h"

#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Screen.h"

#include <QPointer>
#include <QQuickItem>
#include <QQuickWindow>
#include <QSGGeometryNode>
#include <QSGVertexColorMaterial>

namespace {

/// Of the window: shows the lines of a frame, and is drawn anew only when they are others.
class LineLayer : public QQuickItem
{
public:
    std::vector<Drawing::Line> drawn;

    explicit LineLayer(QQuickItem* parent) : QQuickItem(parent)
    {
        // Without this flag Qt Quick does not call updatePaintNode.
        setFlag(ItemHasContents);
        setZ(1);
    }

protected:
    void updatePolish() override
    {
        if (m_Shown == drawn)
            return;
        m_Shown = drawn;
        update();
    }

    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override
    {
        auto* node = static_cast<QSGGeometryNode*>(old);
        if (!node) {
            node = new QSGGeometryNode;
            auto* const geometry = new QSGGeometry(QSGGeometry::defaultAttributes_ColoredPoint2D(), 0);
            geometry->setDrawingMode(QSGGeometry::DrawTriangles);
            node->setGeometry(geometry);
            node->setMaterial(new QSGVertexColorMaterial);
            node->setFlags(QSGNode::OwnsGeometry | QSGNode::OwnsMaterial);
        }
        // Two triangles for each quad, corners 0, 1, 2 and 0, 2, 3, so three lines need 18 points.
        node->geometry()->allocate(int(m_Shown.size()) * 6);
        QSGGeometry::ColoredPoint2D* point = node->geometry()->vertexDataAsColoredPoint2D();
        for (const auto& [corners, color] : m_Shown) {
            // The material expects colours multiplied by their alpha: (1, 0.5, 0) at 0.5 becomes
            // (0.5, 0.25, 0) with alpha 0.5.
            const auto [r, g, b, a] = (color * Color{color.a, color.a, color.a, 1}).ToBytes();
            for (const size_t corner : {0, 1, 2, 0, 2, 3})
                (point++)->set(corners[corner].x, corners[corner].y, r, g, b, a);
        }
        node->markDirty(QSGNode::DirtyGeometry);
        return node;
    }

private:
    std::vector<Drawing::Line> m_Shown;
};

/// Begins each frame without lines.
class LinesOfFrame : public Component
{
public:
    static LinesOfFrame& Instance()
    {
        static Handle<LinesOfFrame> instance;
        if (!instance)
            instance = SceneObject::Create(QStringLiteral("Lines"))->Add<LinesOfFrame>();
        return *instance;
    }

    void Add(const Drawing::Line& line)
    {
        lines.push_back(line);
        Show();
    }

    std::vector<Drawing::Line> lines;

protected:
    void OnFrame() override
    {
        if (lines.empty())
            return;
        lines.clear();
        Show();
    }

private:
    void Show()
    {
        // Made once there is a window. The content item owns the layer, and the QPointer turns
        // null when the layer is deleted, so a new one follows.
        if (!m_Layer && Interface::Window())
            m_Layer = new LineLayer(Interface::Window()->contentItem());
        if (m_Layer) {
            m_Layer->drawn = lines;
            m_Layer->polish(); // the window asks for what has changed when everything has moved
        }
    }

    QPointer<LineLayer> m_Layer;
};

} // namespace

const std::vector<Drawing::Line>& Drawing::Lines()
{
    return LinesOfFrame::Instance().lines;
}

void Drawing::DrawLine(Vector2 pointA, Vector2 pointB, Color color, float width)
{
    const Vector2 way = pointB - pointA;
    const float length = way.Length();
    // Coinciding ends have no direction; a level one avoids the division by zero.
    const Vector2 along = length < 1e-15f ? Vector2{1, 0} : way / length;
    const Vector2 across{-along.y, along.x};
    // The middle of a level line is that of the row of pixels it is on; others are turned about their beginning.
    const auto corner = [&](float x, float y) { return pointA + along * x + across * (y + 0.5f); };
    // From (10, 20) to (30, 20) with width 1, half is 0.5 and y runs from 20 to 21, exactly one
    // row.
    const float half = width / 2.0f;
    LinesOfFrame::Instance().Add(
        {{corner(0, -half), corner(length, -half), corner(length, half), corner(0, half)}, color});
}

void Drawing::DrawLine(Vector3 pointA, Vector3 pointB, Color color, float width, const Camera* cam)
{
    if (!cam)
        return;
    const Vector3 a = cam->WorldToScreen(pointA);
    const Vector3 b = cam->WorldToScreen(pointB);
    // One end nearer than the near plane drops the whole line; it is not clipped.
    if (a.z < cam->NearPlane || b.z < cam->NearPlane) // behind the camera, places are mirrored
        return;
    const float height = float(Screen::Height());
    const float ratio = Interface::Window() ? float(Interface::Window()->effectiveDevicePixelRatio()) : 1.0f;
    // Turns y over, since the window counts from the top, and goes from device to logical pixels:
    // (400, 280) at height 1080 and ratio 2 gives (200, 400).
    DrawLine(Vector2{a.x, height - a.y} / ratio, Vector2{b.x, height - b.y} / ratio, color, width);
}

void Drawing::DrawLine(const Bounds& b, Color color, float width, const Camera* c)
{
    const Vector3 min = b.Min(), max = b.Max();
    // In order round the side at the greatest z, so that the remainder by 4 closes the frame from
    // the last corner to the first.
    const Vector3 corners[] = {{min.x, min.y, max.z}, {min.x, max.y, max.z}, max, {max.x, min.y, max.z}};
    for (size_t i = 0; i < 4; ++i)
        DrawLine(corners[i], corners[(i + 1) % 4], color, width, c);
}
