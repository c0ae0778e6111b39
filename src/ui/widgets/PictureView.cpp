#include "ui/widgets/PictureView.h"

#include <QQuickWindow>
#include <QSGImageNode>

PictureView::PictureView(QQuickItem* parent) : QQuickItem(parent)
{
    setFlag(ItemHasContents);
}

void PictureView::SetPicture(const QImage& picture)
{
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
        image->setMipmapFiltering(QSGTexture::Linear);
        m_IsNew = true;
    }
    if (std::exchange(m_IsNew, false))
        image->setTexture(window()->createTextureFromImage(m_Picture, QQuickWindow::TextureHasMipmaps));
    const QSizeF size = QSizeF(m_Picture.size()).scaled(QSizeF(width(), height()), Qt::KeepAspectRatio);
    image->setRect((width() - size.width()) / 2, (height() - size.height()) / 2, size.width(), size.height());
    return image;
}
