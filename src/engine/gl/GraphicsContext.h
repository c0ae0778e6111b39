#pragma once

#include <QOpenGLExtraFunctions>

#include <functional>
#include <memory>
#include <vector>

class QOffscreenSurface;
class QOpenGLContext;
class QThread;

/// The context in which the scene is drawn. Made at the first call; shares its textures with Qt Quick's, if the
/// application asked for shared contexts.
class GraphicsContext : public std::enable_shared_from_this<GraphicsContext>
{
public:
    /// None without a graphics card.
    static GraphicsContext* Get();
    static void Shutdown();
    ~GraphicsContext();

    QOpenGLExtraFunctions& Gl() const { return *m_Gl; }
    /// The first line of every shader: OpenGL ES 3 and desktop OpenGL differ in it.
    QByteArray ShaderHeader() const;
    /// Textures seen at a slant stay sharp. Never in software, where it would cost more than it shows.
    bool HasAnisotropy() const { return m_HasAnisotropy; }
    int LargestTexture() const { return m_LargestTexture; } ///< in pixels, each way
    int LargestPicture() const { return m_LargestPicture; } ///< that can be drawn
    /// Does something as soon as the context is current: now or before the next picture.
    void WhenCurrent(std::function<void(QOpenGLExtraFunctions&)> action);

    /// Works in the context on a thread of its own. Whoever needs the context next waits for the end.
    void WorkAside(std::function<void()> work);

    /// Makes the context current for as long as it lives, then the one that was current before.
    class Current
    {
    public:
        explicit Current(GraphicsContext& context);
        ~Current();
        Current(const Current&) = delete;
        Current& operator=(const Current&) = delete;

    private:
        QOpenGLContext* m_Before;
        class QSurface* m_SurfaceBefore;
    };

private:
    GraphicsContext() = default;
    void WaitForWorkAside();

    std::unique_ptr<QOffscreenSurface> m_Surface;
    std::unique_ptr<QOpenGLContext> m_Context;
    QOpenGLExtraFunctions* m_Gl = nullptr;
    bool m_HasAnisotropy = false;
    GLint m_LargestTexture = 0;
    GLint m_LargestPicture = 0;
    std::vector<std::function<void(QOpenGLExtraFunctions&)>> m_Waiting;
    std::unique_ptr<QThread> m_Aside;
};
