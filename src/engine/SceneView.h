#pragma once

#include "engine/Handle.h"
#include "engine/Texture.h"

#include <QQuickItem>

#include <memory>

class Camera;

/// Shows a picture of the scene inside the interface: the board, or what one camera sees, a token or a 3D preview.
/// Takes no pointer events, so what lies behind it gets them. The window draws the pictures when the scene changed.
class SceneView : public QQuickItem
{
    Q_OBJECT
    /// Name or scene path of a camera with a clear ground; none for the main camera, the board's.
    Q_PROPERTY(QString camera MEMBER m_Camera)

public:
    explicit SceneView(QQuickItem* parent = nullptr);
    ~SceneView() override;

    /// For QML, as `import Veldrin.Engine`.
    static void RegisterType();
    /// Begins to make the first picture of the board possible, on a thread of its own.
    static void WarmUp();
    /// True when a picture in the window is not what it was.
    static bool DrawAll();
    /// In place of the board, until there is none: a picture that something draws anew all the time.
    static void ShowInstead(std::shared_ptr<RenderTarget> picture);
    /// Samples a pixel: 1, 2, 4 or 8.
    inline static int Samples = 4;
    /// Of the window's pixels, along each edge, with which the board is drawn: 0..1.
    inline static float Resolution = 1.0f;

protected:
    void geometryChange(const QRectF& now, const QRectF& before) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData* data) override;

private:
    bool Draw();
    Camera* FindCamera();
    const std::shared_ptr<RenderTarget>& ShownPicture() const
    {
        return m_Camera.isEmpty() && s_Instead ? s_Instead : m_Picture;
    }

    inline static std::shared_ptr<RenderTarget> s_WarmPicture;
    inline static std::shared_ptr<RenderTarget> s_Instead;
    QString m_Camera;
    Handle<Camera> m_Found; ///< by that name
    std::shared_ptr<RenderTarget> m_Picture;
    bool m_IsEmpty = true; ///< there is nothing to see on a clear ground: the picture is neither drawn nor shown
};
