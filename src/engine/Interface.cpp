/*
 * Reads from Qt Quick's item tree what lies at a place and where a named element stands, and
 * converts between screen, window, interface units and world. ElementsAt and RectOf walk the tree
 * down from the window's content item, against the order of painting among siblings, and leave out
 * a hidden item with all it contains. Both return nothing while shownWindow is null; the
 * conversions to and from units need only the size of the screen.
 */
#include "engine/Interface.h"

#include "engine/Camera.h"
#include "engine/Screen.h"

#include <QQuickWindow>
#include <QtQuick/private/qquickitem_p.h>

#include <algorithm>
#include <ranges>

namespace {

QQuickWindow* shownWindow = nullptr;

// Turns the y axis over and goes from physical to device-independent pixels: with a height of 1536
// and a ratio of 2, (200, 1336) becomes (100, 100). Needs a window.
QPointF ToWindow(Vector2 screen)
{
    return QPointF(screen.x, Screen::Height() - screen.y) / shownWindow->effectiveDevicePixelRatio();
}

bool IsShown(const QQuickItem* item)
{
    return item->isVisible() && item->opacity() > 0.0;
}

/// Controls take the pointer by themselves; a panel that only covers the board says `property bool solid: true`.
bool IsSolid(QQuickItem* item)
{
    if (item->inherits("QQuickOverlay")) // lies over the whole window as soon as a pop-up is open
        return false;
    const bool takesPointer = item->acceptedMouseButtons() != Qt::NoButton || item->acceptTouchEvents() ||
                              QQuickItemPrivate::get(item)->hasPointerHandlers();
    const bool isEnabled = item->isEnabled() && item->property("enabled").toBool(); // a mouse area has one of its own
    return (takesPointer && isEnabled) || item->property("solid").toBool();
}

/// Parts of a control stand for the whole of it.
QString NameOf(const QQuickItem* item)
{
    for (const QQuickItem* named = item; named; named = named->parentItem())
        if (!named->objectName().isEmpty())
            return named->objectName();
    return QString::fromLatin1(item->metaObject()->className());
}

void CollectAt(QQuickItem* item, QPointF place, QStringList& names)
{
    const bool hit = item->contains(item->mapFromScene(place));
    // Children may reach beyond an item that does not clip, so a miss ends the search only where
    // it clips.
    if (!IsShown(item) || (item->clip() && !hit))
        return;
    const QList<QQuickItem*> children = QQuickItemPrivate::get(item)->paintOrderChildItems();
    // Children with a z below 0 are painted behind their parent. They come first in the list, so
    // this is where those in front begin.
    const auto behind = std::ranges::find_if(children, [](const QQuickItem* child) { return child->z() >= 0; });
    for (auto child = children.end(); child != behind;)
        CollectAt(*--child, place, names);
    // Several parts of one control share its name, which is listed once, at the frontmost of them.
    if (hit && IsSolid(item) && !names.contains(NameOf(item)))
        names.append(NameOf(item));
    for (auto child = behind; child != children.begin();)
        CollectAt(*--child, place, names);
}

/// The frontmost element of that name whose centre can be seen; in window places.
std::optional<QRectF> FindSeen(QQuickItem* item, const QString& name, QRectF seen)
{
    if (!IsShown(item))
        return std::nullopt;
    const QRectF place = item->mapRectToScene(QRectF(0, 0, item->width(), item->height()));
    // Narrows the visible area for this item and those within it, not for its siblings: a row
    // scrolled out of its list has its centre outside and is not found.
    if (item->clip())
        seen &= place;
    const QList<QQuickItem*> children = QQuickItemPrivate::get(item)->paintOrderChildItems();
    for (QQuickItem* child : std::views::reverse(children))
        if (const std::optional<QRectF> found = FindSeen(child, name, seen))
            return found;
    if (item->objectName() == name && seen.contains(place.center()))
        return place;
    return std::nullopt;
}

} // namespace

void Interface::SetWindow(QQuickWindow* window)
{
    shownWindow = window;
}

QQuickWindow* Interface::Window()
{
    return shownWindow;
}

QStringList Interface::ElementsAt(Vector2 screen)
{
    QStringList names;
    if (shownWindow)
        CollectAt(shownWindow->contentItem(), ToWindow(screen), names);
    return names;
}

std::optional<Rect> Interface::RectOf(const QString& objectName)
{
    if (!shownWindow)
        return std::nullopt;
    const std::optional<QRectF> place =
        FindSeen(shownWindow->contentItem(), objectName, QRectF(QPointF(0, 0), shownWindow->size()));
    if (!place)
        return std::nullopt;
    const float ratio = static_cast<float>(shownWindow->effectiveDevicePixelRatio());
    // The lower edge gives y, as the origin moves to the bottom: at a height of 768 and a ratio of
    // 1, an element from 100 to 150 below the top gets 618.
    return Rect{float(place->x()) * ratio, Screen::Height() - float(place->bottom()) * ratio,
                float(place->width()) * ratio, float(place->height()) * ratio};
}

// The smaller ratio lets the whole reference screen fit: 2048 x 768 gives min(2, 1), so 1.
float Interface::UnitScale()
{
    return std::min(Screen::Width() / 1024.0f, Screen::Height() / 768.0f);
}

QPointF Interface::ToUnits(Vector2 screen)
{
    return QPointF(screen.x, Screen::Height() - screen.y) / UnitScale();
}

Vector2 Interface::ToScreen(QPointF units)
{
    return {float(units.x()) * UnitScale(), Screen::Height() - float(units.y()) * UnitScale()};
}

QPointF Interface::WorldToUnits(Vector3 world, const Camera* camera)
{
    return ToUnits(camera->WorldToScreen(world).XY());
}
