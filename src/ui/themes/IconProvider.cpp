/*
 * Renders an icon's SVG drawing into a transparent image of the wanted size, 24 by 24 if none is
 * given, after putting in the colour from the id. Without a drawing the image stays empty.
 */
#include "ui/themes/IconProvider.h"

#include "engine/Assets.h"
#include "engine/Log.h"

#include <QPainter>
#include <QSvgRenderer>

QImage IconProvider::requestImage(const QString& id, QSize* size, const QSize& requestedSize)
{
    const QString name = id.section('/', 0, 0);
    const QSize wanted = requestedSize.isEmpty() ? QSize(24, 24) : requestedSize;
    QImage image(wanted, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    *size = wanted;
    const std::optional<QByteArray> drawing = Assets::Bytes(QStringLiteral("icons/") + name);
    if (!drawing) {
        Log::Warning(QStringLiteral("No icon: ") + name);
        return image;
    }
    QByteArray tinted = *drawing;
    // With the id "pencil/ffffff", currentColor becomes #ffffff.
    tinted.replace("currentColor", '#' + id.section('/', 1).toLatin1());
    QPainter painter(&image);
    QSvgRenderer(tinted).render(&painter);
    return image;
}
