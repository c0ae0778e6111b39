#include "engine/gl/Painter.h"

#include "engine/Log.h"
#include "engine/Material.h"
#include "engine/Mesh.h"
#include "engine/gl/CardMemory.h"

#include <cstddef>

namespace {

constexpr char VERTEX_SHADER[] = R"(
in vec3 a_Place;
in vec2 a_TexturePlace;
in vec4 a_Color;
in vec3 a_Normal;
uniform mat4 u_Transform;
uniform vec4 u_Color;
uniform vec4 u_TexturePart;
uniform vec4 u_Sun; // direction towards it, and how much it counts
#ifdef HIGHLIGHT
uniform vec2 u_Shift; // on the picture, which is 2 wide and high
#endif
out vec4 v_Color;
out vec2 v_TexturePlace;
void main()
{
    vec4 color = a_Color * u_Color;
    float light = mix(1.0, 0.6 + 0.5 * max(0.0, dot(a_Normal, u_Sun.xyz)), u_Sun.w);
    v_Color = vec4(min(color.rgb * light, 1.0) * color.a, color.a);
    v_TexturePlace = a_TexturePlace * u_TexturePart.xy + u_TexturePart.zw;
    gl_Position = u_Transform * vec4(a_Place, 1.0);
#ifdef HIGHLIGHT
    gl_Position.xy += u_Shift * gl_Position.w;
#endif
}
)";

constexpr char FRAGMENT_SHADER[] = R"(
in vec4 v_Color;
in vec2 v_TexturePlace;
uniform sampler2D u_Texture;
uniform float u_MipBias;
uniform float u_OpaqueFrom;
#ifdef HIGHLIGHT
uniform vec4 u_RingColor;
uniform float u_CutOff;
#endif
out vec4 o_Color;

#ifdef TEXTURED
vec4 Texel(vec2 place) { return texture(u_Texture, place, u_MipBias); }
#else
vec4 Texel(vec2 place) { return vec4(1.0); }
#endif

#ifdef HIGHLIGHT
void main()
{
    // The texture's soft edge, as narrow as a pixel.
    float alpha = Texel(v_TexturePlace).a - u_CutOff;
    alpha = clamp(alpha / max(fwidth(alpha), 0.001) + 0.5, 0.0, 1.0);
    if (alpha < u_OpaqueFrom)
        discard;
    o_Color = vec4(u_RingColor.rgb, alpha);
}
#else
void main()
{
    o_Color = v_Color * Texel(v_TexturePlace);
#ifdef DEPTH_ONLY
    if (o_Color.a < u_OpaqueFrom)
        discard;
#endif
}
#endif
)";

constexpr Vector3 TO_SUN(-0.37f, 0.56f, -0.74f);

const char* const ATTRIBUTES[] = {"a_Place", "a_TexturePlace", "a_Color", "a_Normal"};

} // namespace

Painter::Painter(GraphicsContext& context) : m_Context(context), m_Gl(context.Gl())
{
    m_Gl.glGenVertexArrays(1, &m_VertexArray);
    m_Gl.glGenBuffers(2, m_Buffers);
}

const Painter::Program& Painter::Use(int kind)
{
    const auto [place, isNew] = m_Programs.try_emplace(kind);
    Program& program = place->second;
    if (isNew) {
        QByteArray header = m_Context.ShaderHeader();
        if (kind & TEXTURED)
            header += "#define TEXTURED\n";
        if (kind & DEPTH_ONLY)
            header += "#define DEPTH_ONLY\n";
        if (kind & HIGHLIGHT)
            header += "#define HIGHLIGHT\n";
        // Kept on disk as the card knows them: most starts compile nothing.
        program.shaders.addCacheableShaderFromSourceCode(QOpenGLShader::Vertex, header + VERTEX_SHADER);
        program.shaders.addCacheableShaderFromSourceCode(QOpenGLShader::Fragment, header + FRAGMENT_SHADER);
        for (int i = 0; i < int(std::size(ATTRIBUTES)); ++i)
            program.shaders.bindAttributeLocation(ATTRIBUTES[i], i);
        if (!program.shaders.link())
            Log::Error(QStringLiteral("The graphics card refuses a shader: ") + program.shaders.log());
        const auto find = [&program](const char* name) { return program.shaders.uniformLocation(name); };
        program.transform = find("u_Transform");
        program.color = find("u_Color");
        program.texturePart = find("u_TexturePart");
        program.sun = find("u_Sun");
        program.mipBias = find("u_MipBias");
        program.opaqueFrom = find("u_OpaqueFrom");
        program.shift = find("u_Shift");
        program.ringColor = find("u_RingColor");
        program.cutOff = find("u_CutOff");
    }
    m_Gl.glUseProgram(program.shaders.programId());
    return program;
}

void Painter::BindVertices()
{
    using Vertex = DrawList::Vertex;
    const auto set = [this](GLuint index, int count, GLenum type, bool isFraction, size_t offset) {
        m_Gl.glEnableVertexAttribArray(index);
        m_Gl.glVertexAttribPointer(index, count, type, isFraction, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    set(0, 3, GL_FLOAT, false, offsetof(Vertex, place));
    set(1, 2, GL_FLOAT, false, offsetof(Vertex, texturePlace));
    set(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    set(3, 3, GL_BYTE, true, offsetof(Vertex, normal));
}

void Painter::BindTexture(Texture& texture)
{
    if (const auto* const pictured = dynamic_cast<const PictureTexture*>(&texture)) {
        auto& copy = texture.OnCard.Get<PictureOnCard>(m_Context);
        copy.Update(m_Gl, *pictured->Source(), texture.Mipmaps);
        copy.Bind(m_Gl, texture);
    } else {
        auto& copy = texture.OnCard.Get<TargetOnCard>(m_Context);
        copy.UpdateMipmaps(m_Gl, texture.Mipmaps);
        copy.Bind(m_Gl, texture);
    }
}

void Painter::SetRules(const DrawList::Step& step, bool hasSamples)
{
    const auto set = [this](GLenum rule, bool holds) { holds ? m_Gl.glEnable(rule) : m_Gl.glDisable(rule); };
    m_Gl.glDepthFunc(step.isAlwaysInFront ? GL_ALWAYS : GL_LEQUAL);
    m_Gl.glDepthMask(step.writesDepth);
    const GLboolean isSeen = !step.isDepthOnly;
    m_Gl.glColorMask(isSeen, isSeen, isSeen, isSeen);
    set(GL_BLEND, isSeen);
    set(GL_SAMPLE_ALPHA_TO_COVERAGE, step.isDepthOnly && hasSamples);
    set(GL_STENCIL_TEST, step.coversOnce);
    if (step.coversOnce)
        m_Gl.glClear(GL_STENCIL_BUFFER_BIT);
}

void Painter::Draw(const DrawList& list, const Matrix4& viewProjection, bool hasSamples)
{
    if (list.Steps().empty())
        return;
    m_Gl.glBindVertexArray(m_VertexArray);
    m_Gl.glBindBuffer(GL_ARRAY_BUFFER, m_Buffers[0]);
    m_Gl.glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Buffers[1]);
    m_Gl.glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.Vertices().size() * sizeof(DrawList::Vertex)),
                      list.Vertices().data(), GL_STREAM_DRAW);
    m_Gl.glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.Indices().size() * sizeof(unsigned)),
                      list.Indices().data(), GL_STREAM_DRAW);
    BindVertices();
    m_Gl.glEnable(GL_DEPTH_TEST);
    m_Gl.glDisable(GL_CULL_FACE);
    m_Gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    m_Gl.glStencilFunc(GL_EQUAL, 0, 0xff);
    m_Gl.glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    m_Gl.glActiveTexture(GL_TEXTURE0);
    bool hasHighlights = false;
    for (const DrawList::Step& step : list.Steps()) {
        hasHighlights |= step.highlight != nullptr;
        if (!step.highlight)
            DrawStep(step, viewProjection, hasSamples);
    }
    if (hasHighlights)
        DrawRings(list, viewProjection, hasSamples);
    m_Gl.glDepthMask(GL_TRUE);
    m_Gl.glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    m_Gl.glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    m_Gl.glDisable(GL_STENCIL_TEST);
}

void Painter::DrawStep(const DrawList::Step& step, const Matrix4& viewProjection, bool hasSamples, const Ring* ring)
{
    if (step.mesh) {
        step.mesh->OnCard.Get<MeshOnCard>(m_Context).Bind(m_Gl, *step.mesh);
        BindVertices();
    }
    const Program& program =
        Use((step.texture ? TEXTURED : PLAIN) | (step.isDepthOnly ? DEPTH_ONLY : 0) | (step.highlight ? HIGHLIGHT : 0));
    if (step.texture) {
        BindTexture(*step.texture);
        m_Gl.glUniform1f(program.mipBias, step.texture->MipBias);
    }
    if (ring) {
        m_Gl.glUniform2f(program.shift, ring->shift.x, ring->shift.y);
        m_Gl.glUniform4f(program.ringColor, ring->color.r, ring->color.g, ring->color.b, 1.0f);
        m_Gl.glUniform1f(program.cutOff, step.highlight->Float(QStringLiteral("_CutOff"), 0.1f));
    } else {
        SetRules(step, hasSamples);
    }
    m_Gl.glUniform1f(program.opaqueFrom, hasSamples ? 0.05f : 0.5f);
    // Vertices from the list are in the world already, and carry their colour and their part of the texture.
    const Matrix4 transform = step.mesh ? viewProjection * step.toWorld : viewProjection;
    const Vector3 sun = step.mesh ? step.toWorld.Inverse().Direction(TO_SUN).Normalized() : TO_SUN;
    const Color color = step.mesh ? step.color : Color::White();
    const Vector2 scale = step.mesh ? step.textureScale : Vector2{1, 1};
    const Vector2 offset = step.mesh ? step.textureOffset : Vector2{};
    m_Gl.glUniformMatrix4fv(program.transform, 1, GL_FALSE, transform.m);
    m_Gl.glUniform4f(program.color, color.r, color.g, color.b, color.a);
    m_Gl.glUniform4f(program.texturePart, scale.x, scale.y, offset.x, offset.y);
    m_Gl.glUniform4f(program.sun, sun.x, sun.y, sun.z, step.isLit ? 1.0f : 0.0f);
    m_Gl.glDrawElements(GL_TRIANGLES, step.indexCount, GL_UNSIGNED_INT,
                        reinterpret_cast<void*>(size_t(step.firstIndex) * sizeof(unsigned)));
    if (step.mesh) {
        m_Gl.glBindBuffer(GL_ARRAY_BUFFER, m_Buffers[0]);
        m_Gl.glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Buffers[1]);
        BindVertices();
    }
}

void Painter::DrawRings(const DrawList& list, const Matrix4& viewProjection, bool hasSamples)
{
    // Each place is painted once. So first all shapes leave their mark and no colour; then the same shapes, shifted all
    // round, paint what sticks out of them, and again a little further.
    m_Gl.glDepthFunc(GL_ALWAYS);
    m_Gl.glDepthMask(GL_FALSE);
    m_Gl.glEnable(GL_STENCIL_TEST);
    m_Gl.glClear(GL_STENCIL_BUFFER_BIT);
    m_Gl.glEnable(GL_BLEND);
    m_Gl.glBlendFuncSeparate(GL_ONE, GL_ZERO, GL_ONE, GL_ONE); // the alpha says only which samples are covered
    if (hasSamples)
        m_Gl.glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    GLint view[4];
    m_Gl.glGetIntegerv(GL_VIEWPORT, view);
    const auto draw = [&](const QString& color, float widths) {
        constexpr int COPIES = 12;
        for (const DrawList::Step& step : list.Steps()) {
            if (!step.highlight)
                continue;
            const float width = widths * step.highlight->Float(QStringLiteral("_OutlineWidth"), 2.0f);
            for (int i = 0; i < (width > 0.0f ? COPIES : 1); ++i) {
                const float angle = 360.0f / COPIES * float(i) * Numbers::RADIANS;
                const Ring ring{
                    {2.0f * width * std::cos(angle) / float(view[2]), 2.0f * width * std::sin(angle) / float(view[3])},
                    step.highlight->ColorOf(color)};
                DrawStep(step, viewProjection, hasSamples, &ring);
            }
        }
    };
    m_Gl.glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    draw(QStringLiteral("_Color"), 0.0f);
    m_Gl.glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    draw(QStringLiteral("_Color"), 1.0f);
    draw(QStringLiteral("_OutlineColor"), 1.4f);
    m_Gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}
