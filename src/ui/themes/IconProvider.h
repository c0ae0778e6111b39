#pragma once

#include <QQuickImageProvider>

/// Draws the program's icons for looks, in any size and colour: "image://icons/pencil/ffffff". Icon.qml asks for them.
class IconProvider : public QQuickImageProvider
{
public:
    IconProvider() : QQuickImageProvider(Image) {}

    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;
};
