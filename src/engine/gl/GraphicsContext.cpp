#include "engine/gl/GraphicsContext.h"

#include "engine/Log.h"

#include <QGuiApplication>
#include <QOffscreenSurface>
#include <QOpenGLContext>
#include <QOpenGLShaderProgram>
#include <QThread>

#include <algorithm>

namespace {
std::shared_ptr<GraphicsContext> context;
bool hasTried = false;
} // namespace

GraphicsContext* GraphicsContext::Get()
{
    if (hasTried || !qGuiApp)
        return context.get();
    hasTried = true;
    std::shared_ptr<GraphicsContext> made(new GraphicsContext);
    made->m_Context = std::make_unique<QOpenGLContext>();
    made->m_Context->setShareContext(QOpenGLContext::globalShareContext());
    if (!made->m_Context->create()) {
        Log::Info(QStringLiteral("No graphics card to draw with: the scene stays unseen"));
        return nullptr;
    }
    made->m_Surface = std::make_unique<QOffscreenSurface>();
    made->m_Surface->setFormat(made->m_Context->format());
    made->m_Surface->create();
    const Current current(*made);
    if (QOpenGLContext::currentContext() != made->m_Context.get()) {
        Log::Warning(QStringLiteral("The graphics card refuses to draw off screen"));
        return nullptr;
    }
    made->m_Gl = made->m_Context->extraFunctions();
    const QByteArray card(reinterpret_cast<const char*>(made->m_Gl->glGetString(GL_RENDERER)));
    made->m_HasAnisotropy =
        !card.contains("llvmpipe") && made->m_Context->hasExtension("GL_EXT_texture_filter_anisotropic");
    made->m_Gl->glGetIntegerv(GL_MAX_TEXTURE_SIZE, &made->m_LargestTexture);
    GLint limits[3] = {};
    made->m_Gl->glGetIntegerv(GL_MAX_RENDERBUFFER_SIZE, &limits[0]);
    made->m_Gl->glGetIntegerv(GL_MAX_VIEWPORT_DIMS, &limits[1]);
    made->m_LargestPicture = std::min({made->m_LargestTexture, limits[0], limits[1], limits[2]});
    // The first such program enters a list of all sharing contexts that no lock guards. Made by WorkAside, it could do
    // so at the very moment when Qt Quick does, which crashes the program at its end.
    QOpenGLShaderProgram().addCacheableShaderFromSourceCode(QOpenGLShader::Vertex,
                                                            made->ShaderHeader() + "void main() {}");
    context = std::move(made);
    return context.get();
}

void GraphicsContext::Shutdown()
{
    if (context)
        context->WaitForWorkAside();
    context.reset();
    hasTried = false;
}

GraphicsContext::~GraphicsContext()
{
    WaitForWorkAside();
}

void GraphicsContext::WorkAside(std::function<void()> work)
{
    WaitForWorkAside();
    m_Aside.reset(QThread::create([this, work = std::move(work), home = QThread::currentThread()] {
        m_Context->makeCurrent(m_Surface.get());
        work();
        m_Context->doneCurrent();
        m_Context->moveToThread(home);
    }));
    m_Context->moveToThread(m_Aside.get());
    m_Aside->start();
}

void GraphicsContext::WaitForWorkAside()
{
    if (m_Aside)
        m_Aside->wait();
    m_Aside.reset();
}

QByteArray GraphicsContext::ShaderHeader() const
{
    if (m_Context->isOpenGLES())
        return "#version 300 es\nprecision highp float;\n";
    return m_Context->format().profile() == QSurfaceFormat::CoreProfile ? "#version 150\n" : "#version 130\n";
}

void GraphicsContext::WhenCurrent(std::function<void(QOpenGLExtraFunctions&)> action)
{
    if (QOpenGLContext::currentContext() == m_Context.get())
        action(*m_Gl);
    else
        m_Waiting.push_back(std::move(action));
}

GraphicsContext::Current::Current(GraphicsContext& context)
    : m_Before(QOpenGLContext::currentContext()), m_SurfaceBefore(m_Before ? m_Before->surface() : nullptr)
{
    context.WaitForWorkAside();
    if (m_Before != context.m_Context.get())
        context.m_Context->makeCurrent(context.m_Surface.get());
    if (context.m_Gl)
        for (const auto& action : std::exchange(context.m_Waiting, {}))
            action(*context.m_Gl);
}

GraphicsContext::Current::~Current()
{
    QOpenGLContext* const current = QOpenGLContext::currentContext();
    if (current == m_Before)
        return;
    if (m_Before)
        m_Before->makeCurrent(m_SurfaceBefore);
    else if (current)
        current->doneCurrent();
}
