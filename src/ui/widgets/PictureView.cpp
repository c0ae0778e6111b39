#include "ui/widgets/PictureView.h"

#include "engine/Screen.h"

#include <QQuickWindow>
#include <QSGImageNode>

PictureView::PictureView(QQuickItem* parent)
    : QQuickItem(parent), m_Resized(Screen::SizeChanged.Subscribe([this] { update(); }))
{
    setFlag(ItemHasContents);
}

void PictureView::SetPicture(const QImage& picture)
{
    if (picture.cacheKey() == m_Picture.cacheKey())
        return; // a list of pictures tells of all when one is new
    m_Picture = picture;
    m_IsNew = true;
    update();
    Q_EMIT Changed();
}

QSGNode* PictureView::updatePaintNode(QSGNode* node, UpdatePaintNodeData*)
{
    auto* image = static_cast<QSGImageNode*>(node);
    if (m_Picture.isNull() || width() <= 0 || height() <= 0) {
        delete image;
        m_IsNew = true;
        return nullptr;
    }
    if (!image) {
        image = window()->createImageNode();
        image->setOwnsTexture(true);
        image->setFiltering(QSGTexture::Linear);
        m_IsNew = true;
    }
    const QSizeF size = QSizeF(m_Picture.size()).scaled(QSizeF(width(), height()), Qt::KeepAspectRatio);
    const QSizeF onScreen = mapRectToScene(QRectF({}, size)).size() * window()->effectiveDevicePixelRatio();
    const QSize pixels =
        m_IsFixed ? m_Picture.size() : onScreen.toSize().expandedTo({1, 1}).boundedTo(m_Picture.size());
    const bool isResized = std::exchange(m_ShownSize, pixels) != pixels;
    if (std::exchange(m_IsNew, false) || isResized) {
        const QImage fitting = m_Picture.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        image->setTexture(window()->createTextureFromImage(fitting));
    }
    image->setRect((width() - size.width()) / 2, (height() - size.height()) / 2, size.width(), size.height());
    return image;
}
