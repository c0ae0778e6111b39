/*
 * Keeps the rectangle a pop-up points at, either given directly or looked up from an element's
 * name.
 */
#include "ui/popups/PopUp.h"

#include "engine/Interface.h"

void PopUp::PointAt(const QString& objectName)
{
    // Clears the old place first, so an element that cannot be found leaves the pop-up pointing at
    // nothing. It also empties the name, so the new one must be set afterwards.
    PointAt(QRectF());
    m_OpenerName = objectName;
    FollowOpener();
}

void PopUp::FollowOpener()
{
    const std::optional<Rect> place = m_OpenerName.isEmpty() ? std::nullopt : Interface::RectOf(m_OpenerName);
    if (!place) // without a window, or out of sight
        return;
    m_Opener = QRectF(Interface::ToUnits({place->x, place->y + place->height}),
                      Interface::ToUnits({place->x + place->width, place->y}));
    Q_EMIT Changed();
}

void PopUp::PointAt(QRectF place)
{
    m_OpenerName.clear();
    m_Opener = place;
    Q_EMIT Changed();
}
