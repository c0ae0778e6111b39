#pragma once

#include <QOpenGLExtraFunctions>

#include <memory>

class QOffscreenSurface;
class QOpenGLContext;

/// The context in which the scene is drawn. Made at the first call; shares its textures with Qt Quick's, if the
/// application asked for shared contexts.
class GraphicsContext
{
public:
    /// None without a graphics card.
    static GraphicsContext* Get();
    static void Shutdown();
    ~GraphicsContext();

    QOpenGLExtraFunctions& Gl() const { return *m_Gl; }
    bool IsEmbedded() const; ///< OpenGL ES

    /// Makes the context current for as long as it lives, then the one that was current before.
    class Current
    {
    public:
        explicit Current(const GraphicsContext& context);
        ~Current();
        Current(const Current&) = delete;
        Current& operator=(const Current&) = delete;

    private:
        QOpenGLContext* m_Before;
        class QSurface* m_SurfaceBefore;
    };

private:
    GraphicsContext() = default;

    std::unique_ptr<QOffscreenSurface> m_Surface;
    std::unique_ptr<QOpenGLContext> m_Context;
    QOpenGLExtraFunctions* m_Gl = nullptr;
};
