#pragma once

#include "engine/DrawList.h"
#include "engine/gl/GraphicsContext.h"

#include <QOpenGLShaderProgram>

#include <map>

class RenderTarget;

/// Carries out a draw list on the graphics card. Lives as long as the context.
class Painter
{
public:
    explicit Painter(GraphicsContext& context);

    /// Into whatever is bound for drawing. With several samples soft edges hide what lies behind them in part.
    void Draw(const DrawList& list, const Matrix4& viewProjection, bool hasSamples);

private:
    enum Kind
    {
        PLAIN = 0,
        TEXTURED = 1,
        DEPTH_ONLY = 2, ///< besides one of the first two
        HIGHLIGHT = 4
    };
    struct Program
    {
        QOpenGLShaderProgram shaders;
        GLint transform, color, texturePart, sun, mipBias, opaqueFrom, shift, ringColor, cutOff;
    };
    const Program& Use(int kind);
    void BindVertices();
    void BindTexture(Texture& texture);
    void SetRules(const DrawList::Step& step, bool hasSamples);
    /// A shape painted in one colour, a little beside its place.
    struct Ring
    {
        Vector2 shift;
        Color color;
    };
    void DrawStep(const DrawList::Step& step, const Matrix4& viewProjection, bool hasSamples,
                  const Ring* ring = nullptr);
    /// Of all highlights in the list.
    void DrawRings(const DrawList& list, const Matrix4& viewProjection, bool hasSamples);

    GraphicsContext& m_Context;
    QOpenGLExtraFunctions& m_Gl;
    std::map<int, Program> m_Programs;
    GLuint m_VertexArray = 0;
    GLuint m_Buffers[2] = {};
};
