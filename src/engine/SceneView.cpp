#include "engine/SceneView.h"

#include "engine/Camera.h"
#include "engine/DrawList.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/Screen.h"

#include <QQuickWindow>
#include <QSGSimpleTextureNode>
#include <QtQuick/qsgtexture_platform.h>

#include <algorithm>

namespace {

std::vector<SceneView*>& Views()
{
    static std::vector<SceneView*> views;
    return views;
}

/// Knows which picture it shows.
class PictureNode : public QSGSimpleTextureNode
{
public:
    unsigned id = 0;
    QSize size; ///< ids are given out again
};

} // namespace

SceneView::SceneView(QQuickItem* parent) : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    Views().push_back(this);
}

SceneView::~SceneView()
{
    std::erase(Views(), this);
}

void SceneView::RegisterType()
{
    qmlRegisterType<SceneView>("Veldrin.Engine", 1, 0, "SceneView");
}

void SceneView::WarmUp()
{
    s_WarmPicture = std::make_shared<RenderTarget>(Screen::Width(), Screen::Height(), Samples);
    SceneRenderer::WarmUp(s_WarmPicture);
}

bool SceneView::DrawAll()
{
    bool changed = false;
    for (SceneView* view : Views())
        changed |= view->Draw();
    return changed;
}

void SceneView::ShowInstead(std::shared_ptr<RenderTarget> picture)
{
    s_Instead = std::move(picture);
    for (SceneView* view : Views())
        if (view->m_Camera.isEmpty())
            view->update();
    Scene::MarkChanged();
}

Camera* SceneView::FindCamera()
{
    if (m_Camera.isEmpty())
        return Camera::Main();
    if (!m_Found) {
        const SceneObject* object = Scene::Find(m_Camera);
        m_Found = object ? object->Find<Camera>() : nullptr;
    }
    return m_Found;
}

bool SceneView::Draw()
{
    Camera* camera = FindCamera();
    if (!camera || !isVisible() || !window())
        return false;
    if (m_Camera.isEmpty() && s_Instead) {
        update();
        return true;
    }
    const bool wasEmpty = std::exchange(m_IsEmpty, !m_Camera.isEmpty() && DrawList::IsEmpty(*camera));
    if (m_IsEmpty != wasEmpty)
        update();
    if (m_IsEmpty)
        return !wasEmpty;
    const float share = m_Camera.isEmpty() ? Resolution : 1.0f;
    const QSize pixels =
        (mapRectToScene(boundingRect()).size() * window()->effectiveDevicePixelRatio() * share).toSize();
    if (pixels.isEmpty())
        return false;
    const auto fits = [pixels](const std::shared_ptr<RenderTarget>& picture) {
        return picture && QSize(picture->Width(), picture->Height()) == pixels && picture->Samples() == Samples;
    };
    if (!fits(m_Picture)) {
        m_Picture = std::exchange(s_WarmPicture, nullptr);
        if (!fits(m_Picture))
            m_Picture = std::make_shared<RenderTarget>(pixels.width(), pixels.height(), Samples);
        update();
    }
    return SceneRenderer::Draw({camera}, m_Picture);
}

void SceneView::geometryChange(const QRectF& now, const QRectF& before)
{
    QQuickItem::geometryChange(now, before);
    if (now.size() != before.size())
        Scene::MarkChanged(); // otherwise no picture of the new size is drawn
}

void SceneView::itemChange(ItemChange change, const ItemChangeData& data)
{
    QQuickItem::itemChange(change, data);
    if (change == ItemVisibleHasChanged)
        Scene::MarkChanged();
}

QSGNode* SceneView::updatePaintNode(QSGNode* old, UpdatePaintNodeData*)
{
    auto* node = static_cast<PictureNode*>(old);
    const std::shared_ptr<RenderTarget>& picture = ShownPicture();
    const unsigned id = picture && !m_IsEmpty ? SceneRenderer::TextureId(*picture) : 0;
    if (id == 0) {
        delete node;
        return nullptr;
    }
    if (!node) {
        node = new PictureNode;
        node->setOwnsTexture(true);
        node->setTextureCoordinatesTransform(QSGSimpleTextureNode::MirrorVertically);
        node->setFiltering(QSGTexture::Linear); // the board may have fewer pixels than its place
    }
    const QSize size(picture->Width(), picture->Height());
    if (node->id != id || node->size != size) {
        node->id = id;
        node->size = size;
        const auto ground = m_Camera.isEmpty() ? QQuickWindow::TextureIsOpaque : QQuickWindow::TextureHasAlphaChannel;
        node->setTexture(QNativeInterface::QSGOpenGLTexture::fromNative(id, window(), size, ground));
    }
    QRectF place = boundingRect();
    if (picture == s_Instead) { // of another shape
        place.setSize(QSizeF(size).scaled(place.size(), Qt::KeepAspectRatio));
        place.moveCenter(boundingRect().center());
    }
    node->setRect(place);
    return node;
}
