#include "engine/SceneRenderer.h"

#include "engine/Camera.h"
#include "engine/gl/GraphicsContext.h"

#include <map>

namespace {
std::map<const RenderTarget*, GLuint> textures; // until targets hold their own
}

bool SceneRenderer::IsAvailable()
{
    return GraphicsContext::Get() != nullptr;
}

bool SceneRenderer::Draw(const std::vector<Camera*>& cameras, const std::shared_ptr<RenderTarget>& target)
{
    const GraphicsContext* const context = GraphicsContext::Get();
    if (!context || cameras.empty() || textures.contains(target.get()))
        return false;
    const GraphicsContext::Current current(*context);
    QOpenGLExtraFunctions& gl = context->Gl();
    GLuint texture = 0;
    GLuint buffer = 0;
    gl.glGenTextures(1, &texture);
    gl.glBindTexture(GL_TEXTURE_2D, texture);
    gl.glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, target->Width(), target->Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                    nullptr);
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    gl.glGenFramebuffers(1, &buffer);
    gl.glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    gl.glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    const Color color = cameras.front()->ClearColor;
    gl.glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    gl.glClear(GL_COLOR_BUFFER_BIT);
    gl.glDeleteFramebuffers(1, &buffer);
    gl.glFlush();
    textures[target.get()] = texture;
    return true;
}

unsigned SceneRenderer::TextureId(const RenderTarget& target)
{
    const auto found = textures.find(&target);
    return found == textures.end() ? 0 : found->second;
}

void SceneRenderer::DrawTargets() {}

void SceneRenderer::Shutdown()
{
    textures.clear();
    GraphicsContext::Shutdown();
}
