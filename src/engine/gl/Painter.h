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
    /// Fills the viewport with a part of a picture, from its lower left corner on, through a material or as it is.
    void DrawPicture(Texture& picture, Vector2 part, const Material* material);

private:
    enum Kind
    {
        PLAIN = 0,
        TEXTURED = 1,
        DEPTH_ONLY = 2, ///< besides one of the first two
        HIGHLIGHT = 4,
        HAZY = 8,    ///< in daylight
        SUNLIT = 16, ///< solid bodies there
        MODEL = 32,
        PANORAMIC = 64, ///< how hazy: by the way to the eye
        FEW_COLORS = 128,
        SHARP = 256 ///< the texture's shapes keep their edges when they are enlarged
    };
    /// What all steps of a picture have in common.
    struct View
    {
        const Matrix4& transform;
        bool hasSamples;
        const Daylight* light;
        Vector3 eye;
        const std::optional<Vector2>& panoramaSpread;
    };
    struct Program
    {
        QOpenGLShaderProgram shaders;
        GLint transform, color, texturePart, sun, mipBias, opaqueFrom, shift, ringColor, cutOff;
        GLint bones, up, eye, sunLight, skyLight, groundLight, haze, hazeRange, spread, steps;
    };
    const Program& Use(int kind);
    void BindVertices();
    void BindTexture(Texture& texture);
    void SetRules(const DrawList::Step& step, bool hasSamples);
    void SetLight(const Program& program, const DrawList::Step& step, const View& view, const Matrix4& fromWorld);
    /// A shape painted in one colour, a little beside its place.
    struct Ring
    {
        Vector2 shift;
        Color color;
    };
    void DrawStep(const DrawList::Step& step, const View& view, const Ring* ring = nullptr);
    /// Of all highlights in the list.
    void DrawRings(const DrawList& list, const View& view);

    GraphicsContext& m_Context;
    QOpenGLExtraFunctions& m_Gl;
    std::map<int, Program> m_Programs;
    GLuint m_VertexArray = 0;
    GLuint m_Buffers[2] = {};
    bool m_WasShadow = false; ///< the step before
};
