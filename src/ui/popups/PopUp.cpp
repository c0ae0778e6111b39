#include "ui/popups/PopUp.h"

#include "engine/Interface.h"

void PopUp::PointAt(const QString& objectName)
{
    const std::optional<Rect> place = Interface::RectOf(objectName); // none without a window
    PointAt(place ? QRectF(Interface::ToUnits({place->x, place->y + place->height}),
                           Interface::ToUnits({place->x + place->width, place->y}))
                  : QRectF());
}

void PopUp::PointAt(QRectF place)
{
    m_Opener = place;
    Q_EMIT Changed();
}
