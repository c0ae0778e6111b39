#pragma once

#include "engine/Geometry.h"

#include <QPointF>
#include <QString>
#include <QStringList>

#include <functional>
#include <optional>

class Camera;
class QQuickWindow;

/// What the scene may ask of the interface above it: which elements lie under a point, where they stand, and how places
/// convert. Without a window there are no elements, and places convert as on the reference screen. "Interface units"
/// are those of that screen of 1024 x 768, scaled as one by min(width / 1024, height / 768), origin top left, as QML
/// sees them.
class Interface
{
public:
    static void SetWindow(QQuickWindow* window);
    static QQuickWindow* Window(); ///< none in most tests

    /// The object names of visible elements under a screen point that take the pointer or are marked solid, front to
    /// back. The board's view and empty containers do not count.
    static QStringList ElementsAt(Vector2 screen);
    /// Screen pixels (lower left origin) of a visible element by its object name. A window that was never shown has the
    /// reference layout.
    static std::optional<Rect> RectOf(const QString& objectName);

    static float UnitScale(); ///< physical pixels a unit
    static QPointF ToUnits(Vector2 screen);
    static Vector2 ToScreen(QPointF units);
    static QPointF WorldToUnits(Vector3 world, const Camera* camera);
};
