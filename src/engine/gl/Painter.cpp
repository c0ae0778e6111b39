#include "engine/gl/Painter.h"

#include "engine/Daylight.h"
#include "engine/Log.h"
#include "engine/Material.h"
#include "engine/Mesh.h"
#include "engine/ModelRenderer.h"
#include "engine/PostEffect.h"
#include "engine/gl/CardMemory.h"

#include <cstddef>

namespace {

constexpr char VERTEX_SHADER[] = R"(
in vec3 a_Place;
in vec2 a_TexturePlace;
in vec4 a_Color;
in vec4 a_Normal; // w: the share of the sky that reaches the point
uniform mat4 u_Transform;
uniform vec4 u_Color;
uniform vec4 u_TexturePart;
uniform vec4 u_Sun; // direction towards it, and how much it counts
#ifdef HIGHLIGHT
uniform vec2 u_Shift; // on the picture, which is 2 wide and high
#endif
#ifdef MODEL
in vec4 a_Bones;
in vec4 a_Weights;
uniform vec4 u_Bones[63]; // the rows of their matrices
vec4 Row(int row)
{
    return u_Bones[int(a_Bones.x) * 3 + row] * a_Weights.x + u_Bones[int(a_Bones.y) * 3 + row] * a_Weights.y +
           u_Bones[int(a_Bones.z) * 3 + row] * a_Weights.z + u_Bones[int(a_Bones.w) * 3 + row] * a_Weights.w;
}
#endif
#ifdef SUNLIT
uniform vec3 u_Up; // as the model sees it, like the sun and the eye
uniform vec3 u_Eye;
uniform vec3 u_SunLight;
uniform vec3 u_SkyLight;
uniform vec3 u_GroundLight;
centroid out vec3 v_Light; // else small triangles get a light at their edges that is far from theirs
centroid out vec3 v_Rim;
#endif
#ifdef PANORAMIC
uniform vec2 u_Spread; // half of the view, at a distance of 1
out vec3 v_Way;        // from the eye
#elif defined(HAZY)
out float v_Distance;
#endif
out vec4 v_Color;
out vec2 v_TexturePlace;
void main()
{
    vec4 color = a_Color * u_Color;
#ifdef MODEL
    vec4 x = Row(0);
    vec4 y = Row(1);
    vec4 z = Row(2);
    vec4 rest = vec4(a_Place, 1.0);
    vec3 place = vec3(dot(x, rest), dot(y, rest), dot(z, rest));
    vec3 normal = normalize(vec3(dot(x.xyz, a_Normal.xyz), dot(y.xyz, a_Normal.xyz), dot(z.xyz, a_Normal.xyz)));
#else
    vec3 place = a_Place;
    vec3 normal = a_Normal.xyz;
#endif
#ifdef SUNLIT
    float openness = a_Normal.w;
    float up = dot(normal, u_Up) * 0.5 + 0.5;
    float sun = max(0.0, dot(normal, u_Sun.xyz) * 0.8 + 0.2) * (0.45 * openness + 0.55);
    v_Light = mix(u_GroundLight, u_SkyLight, up) * openness + u_SunLight * sun;
    float edge = 1.0 - max(0.0, dot(normal, normalize(u_Eye - place)));
    v_Rim = u_SkyLight * (0.14 * openness * up * edge * edge * edge * edge);
    v_Color = vec4(color.rgb * color.a, color.a);
#else
    float light = mix(1.0, 0.6 + 0.5 * max(0.0, dot(normal, u_Sun.xyz)), u_Sun.w);
    v_Color = vec4(min(color.rgb * light, 1.0) * color.a, color.a);
#endif
    v_TexturePlace = a_TexturePlace * u_TexturePart.xy + u_TexturePart.zw;
    gl_Position = u_Transform * vec4(place, 1.0);
#ifdef PANORAMIC
    v_Way = vec3(gl_Position.xy * u_Spread, gl_Position.w);
#elif defined(HAZY)
    v_Distance = gl_Position.w;
#endif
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
#ifdef SUNLIT
centroid in vec3 v_Light;
centroid in vec3 v_Rim;
#endif
#ifdef PANORAMIC
in vec3 v_Way;
#elif defined(HAZY)
in float v_Distance;
#endif
#ifdef HAZY
uniform vec4 u_Haze;
uniform vec2 u_HazeRange; // where it begins, and how much of it a unit further brings
#endif
#ifdef FEW_COLORS
uniform float u_Steps;
#endif
out vec4 o_Color;

#ifdef SHARP
vec4 Texel(vec2 place)
{
    vec4 texel = texture(u_Texture, place, u_MipBias);
    vec2 size = vec2(textureSize(u_Texture, 0));
    vec2 right = dFdx(place) * size;
    vec2 up = dFdy(place) * size;
    float pixels = 1.0 / max(length(abs(right) + abs(up)), 0.001); // that one texel covers
    if (pixels < 0.3)
        return texel;
    // The edge runs where the shape covers half: softened first, so that it has no steps, then as narrow as a pixel.
    vec2 away = 0.5 / size;
    vec4 around = vec4(textureLod(u_Texture, place - away, 0.0).a,
                       textureLod(u_Texture, place + vec2(away.x, -away.y), 0.0).a,
                       textureLod(u_Texture, place + vec2(-away.x, away.y), 0.0).a,
                       textureLod(u_Texture, place + away, 0.0).a);
    vec2 slope = 0.5 * vec2(around.y + around.w - around.x - around.z, around.z + around.w - around.x - around.y);
    float width = max(abs(dot(slope, right)) + abs(dot(slope, up)), 0.01);
    float edge = clamp((dot(around, vec4(0.25)) - 0.5) / width + 0.5, 0.0, 1.0);
    return mix(texel, texel * (edge / max(texel.a, 0.004)), clamp(6.0 * pixels - 1.8, 0.0, 1.0));
}
#elif defined(TEXTURED)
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
#ifdef SUNLIT
    // Light adds up in linear colours; squares are near enough. What is brighter than white stays apart from it.
    vec3 paint = o_Color.rgb / max(o_Color.a, 0.004);
    vec3 light = paint * paint * v_Light + v_Rim;
    light *= (1.0 + 0.12 * light) / (1.0 + 0.38 * light);
    o_Color.rgb = sqrt(min(light, 1.0)) * o_Color.a;
#endif
#ifdef HAZY
#ifdef PANORAMIC
    float away = length(v_Way);
#else
    float away = v_Distance;
#endif
    float haze = clamp((away - u_HazeRange.x) * u_HazeRange.y, 0.0, u_Haze.a);
    o_Color.rgb = mix(o_Color.rgb, u_Haze.rgb * o_Color.a, haze);
#endif
#ifdef FEW_COLORS
    o_Color.rgb = floor(o_Color.rgb * (u_Steps - 1.0) + 0.5) / (u_Steps - 1.0);
#endif
#ifdef DEPTH_ONLY
    if (o_Color.a < u_OpaqueFrom)
        discard;
#endif
}
#endif
)";

constexpr Vector3 TO_SUN(-0.37f, 0.56f, -0.74f);

const char* const ATTRIBUTES[] = {"a_Place", "a_TexturePlace", "a_Color", "a_Normal", "a_Bones", "a_Weights"};

} // namespace

Painter::Painter(GraphicsContext& context) : m_Context(context), m_Gl(context.Gl())
{
    m_Gl.glGenVertexArrays(1, &m_VertexArray);
    m_Gl.glGenBuffers(2, m_Buffers);
    m_Gl.glVertexAttrib4f(2, 1.0f, 1.0f, 1.0f, 1.0f); // models have no colours of their own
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
        if (kind & HAZY)
            header += "#define HAZY\n";
        if (kind & SUNLIT)
            header += "#define SUNLIT\n";
        if (kind & MODEL)
            header += "#define MODEL\n";
        if (kind & PANORAMIC)
            header += "#define PANORAMIC\n";
        if (kind & SHARP)
            header += "#define SHARP\n";
        if (kind & FEW_COLORS)
            header += "#define FEW_COLORS\n";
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
        program.bones = find("u_Bones");
        program.up = find("u_Up");
        program.eye = find("u_Eye");
        program.sunLight = find("u_SunLight");
        program.skyLight = find("u_SkyLight");
        program.groundLight = find("u_GroundLight");
        program.haze = find("u_Haze");
        program.hazeRange = find("u_HazeRange");
        program.spread = find("u_Spread");
        program.steps = find("u_Steps");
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
    set(GL_CULL_FACE, step.isOneSided);
    if (const bool goesOn = std::exchange(m_WasShadow, step.isShadow) && step.isShadow; step.coversOnce && !goesOn)
        m_Gl.glClear(GL_STENCIL_BUFFER_BIT);
}

void Painter::SetLight(const Program& program, const DrawList::Step& step, const View& view, const Matrix4& fromWorld)
{
    const Daylight& light = *view.light;
    const auto set = [this](GLint place, Color color) { m_Gl.glUniform3f(place, color.r, color.g, color.b); };
    m_Gl.glUniform4f(program.haze, light.Haze.r, light.Haze.g, light.Haze.b, light.Haze.a);
    m_Gl.glUniform2f(program.hazeRange, light.HazeStart,
                     light.Haze.a / std::max(0.001f, light.HazeEnd - light.HazeStart));
    if (view.panoramaSpread)
        m_Gl.glUniform2f(program.spread, view.panoramaSpread->x, view.panoramaSpread->y);
    if (!step.isLit)
        return;
    const Vector3 up = fromWorld.Direction({0, 1, 0}).Normalized();
    const Vector3 eye = fromWorld.Point(view.eye);
    m_Gl.glUniform3f(program.up, up.x, up.y, up.z);
    m_Gl.glUniform3f(program.eye, eye.x, eye.y, eye.z);
    set(program.sunLight, light.Sun);
    set(program.skyLight, light.Sky);
    set(program.groundLight, light.Ground);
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
    m_Gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    m_Gl.glStencilFunc(GL_EQUAL, 0, 0xff);
    m_Gl.glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    m_Gl.glActiveTexture(GL_TEXTURE0);
    const View view{viewProjection, hasSamples, list.Light(), list.Eye(), list.PanoramaSpread()};
    m_WasShadow = false;
    bool hasHighlights = false;
    for (const DrawList::Step& step : list.Steps()) {
        hasHighlights |= step.highlight != nullptr;
        if (!step.highlight)
            DrawStep(step, view);
    }
    m_Gl.glDisable(GL_CULL_FACE);
    if (hasHighlights)
        DrawRings(list, view);
    m_Gl.glDepthMask(GL_TRUE);
    m_Gl.glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    m_Gl.glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    m_Gl.glDisable(GL_STENCIL_TEST);
}

void Painter::DrawPicture(Texture& picture, Vector2 part, const Material* material)
{
    std::array<DrawList::Vertex, 4> corners{};
    for (int i = 0; i < 4; ++i) {
        const Vector2 corner{float(i % 2), float(i / 2)};
        corners[i].place = {corner * 2.0f - Vector2{1, 1}, 0};
        corners[i].texturePlace = corner;
        corners[i].color = {255, 255, 255, 255};
    }
    m_Gl.glBindVertexArray(m_VertexArray);
    m_Gl.glBindBuffer(GL_ARRAY_BUFFER, m_Buffers[0]);
    m_Gl.glBufferData(GL_ARRAY_BUFFER, sizeof(corners), corners.data(), GL_STREAM_DRAW);
    BindVertices();
    m_Gl.glDisable(GL_DEPTH_TEST);
    m_Gl.glEnable(GL_BLEND);
    m_Gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    m_Gl.glActiveTexture(GL_TEXTURE0);
    const bool hasFewColors = material && material->Shader() == PostEffect::FEW_COLORS;
    const Program& program = Use(TEXTURED | (hasFewColors ? FEW_COLORS : 0));
    BindTexture(picture);
    const Color color = material ? material->MainColor() : Color::White();
    m_Gl.glUniformMatrix4fv(program.transform, 1, GL_FALSE, Matrix4().m);
    m_Gl.glUniform4f(program.color, color.r, color.g, color.b, color.a);
    m_Gl.glUniform4f(program.texturePart, part.x, part.y, 0, 0);
    m_Gl.glUniform4f(program.sun, 0, 0, 0, 0);
    m_Gl.glUniform1f(program.mipBias, 0);
    if (hasFewColors)
        m_Gl.glUniform1f(program.steps, material->Float(QStringLiteral("_Steps"), 6.0f));
    m_Gl.glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
}

void Painter::DrawStep(const DrawList::Step& step, const View& view, const Ring* ring)
{
    if (step.mesh) {
        step.mesh->OnCard.Get<MeshOnCard>(m_Context).Bind(m_Gl, *step.mesh);
        BindVertices();
    } else if (step.model) {
        Model& model = *step.model->CurrentModel();
        model.OnCard.Get<ModelOnCard>(m_Context).Bind(m_Gl, model);
    }
    const bool isInDaylight = view.light && !step.highlight && !step.isDepthOnly;
    const Program& program =
        Use((step.texture ? TEXTURED : PLAIN) | (step.isDepthOnly ? DEPTH_ONLY : 0) | (step.highlight ? HIGHLIGHT : 0) |
            (isInDaylight ? HAZY | (step.isLit ? SUNLIT : 0) | (view.panoramaSpread ? PANORAMIC : 0) : 0) |
            (step.model ? MODEL : 0) | (step.keepsEdges && step.texture ? SHARP : 0));
    if (step.texture) {
        BindTexture(*step.texture);
        m_Gl.glUniform1f(program.mipBias, step.texture->MipBias);
    }
    if (ring) {
        m_Gl.glUniform2f(program.shift, ring->shift.x, ring->shift.y);
        m_Gl.glUniform4f(program.ringColor, ring->color.r, ring->color.g, ring->color.b, 1.0f);
        m_Gl.glUniform1f(program.cutOff, step.highlight->Float(QStringLiteral("_CutOff"), 0.1f));
    } else {
        SetRules(step, view.hasSamples);
    }
    m_Gl.glUniform1f(program.opaqueFrom, view.hasSamples ? 0.05f : 0.5f);
    // Vertices from the list are in the world already, and carry their colour and their part of the texture.
    const bool isPlaced = !step.mesh && !step.model;
    const Matrix4 transform = isPlaced ? view.transform : view.transform * step.toWorld;
    const Matrix4 fromWorld = isPlaced ? Matrix4() : step.toWorld.Inverse();
    const Vector3 toSun = isInDaylight ? view.light->ToSun : TO_SUN;
    const Vector3 sun = isPlaced ? toSun : fromWorld.Direction(toSun).Normalized();
    const Color color = isPlaced ? Color::White() : step.color;
    const Vector2 scale = isPlaced ? Vector2{1, 1} : step.textureScale;
    const Vector2 offset = isPlaced ? Vector2{} : step.textureOffset;
    if (isInDaylight)
        SetLight(program, step, view, fromWorld);
    m_Gl.glUniformMatrix4fv(program.transform, 1, GL_FALSE, transform.m);
    m_Gl.glUniform4f(program.color, color.r, color.g, color.b, color.a);
    m_Gl.glUniform4f(program.texturePart, scale.x, scale.y, offset.x, offset.y);
    m_Gl.glUniform4f(program.sun, sun.x, sun.y, sun.z, step.isLit ? 1.0f : 0.0f);
    if (step.model) {
        m_Gl.glUniform4fv(program.bones, ModelFormat::BONES * 3, step.model->PoseRows()[0]);
        m_Gl.glDrawElements(GL_TRIANGLES, step.indexCount, GL_UNSIGNED_SHORT,
                            reinterpret_cast<void*>(size_t(step.firstIndex) * sizeof(std::uint16_t)));
        m_Gl.glBindVertexArray(m_VertexArray);
        return;
    }
    m_Gl.glDrawElements(GL_TRIANGLES, step.indexCount, GL_UNSIGNED_INT,
                        reinterpret_cast<void*>(size_t(step.firstIndex) * sizeof(unsigned)));
    if (step.mesh) {
        m_Gl.glBindBuffer(GL_ARRAY_BUFFER, m_Buffers[0]);
        m_Gl.glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Buffers[1]);
        BindVertices();
    }
}

void Painter::DrawRings(const DrawList& list, const View& view)
{
    // Each place is painted once. So first all shapes leave their mark and no colour; then the same shapes, shifted all
    // round, paint what sticks out of them, and again a little further.
    m_Gl.glDepthFunc(GL_ALWAYS);
    m_Gl.glDepthMask(GL_FALSE);
    m_Gl.glEnable(GL_STENCIL_TEST);
    m_Gl.glClear(GL_STENCIL_BUFFER_BIT);
    m_Gl.glEnable(GL_BLEND);
    m_Gl.glBlendFuncSeparate(GL_ONE, GL_ZERO, GL_ONE, GL_ONE); // the alpha says only which samples are covered
    if (view.hasSamples)
        m_Gl.glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    GLint viewport[4];
    m_Gl.glGetIntegerv(GL_VIEWPORT, viewport);
    const auto draw = [&](const QString& color, float widths) {
        constexpr int COPIES = 12;
        for (const DrawList::Step& step : list.Steps()) {
            if (!step.highlight)
                continue;
            const float width = widths * step.highlight->Float(QStringLiteral("_OutlineWidth"), 2.0f);
            for (int i = 0; i < (width > 0.0f ? COPIES : 1); ++i) {
                const float angle = 360.0f / COPIES * float(i) * Numbers::RADIANS;
                const Ring ring{{2.0f * width * std::cos(angle) / float(viewport[2]),
                                 2.0f * width * std::sin(angle) / float(viewport[3])},
                                step.highlight->ColorOf(color)};
                DrawStep(step, view, &ring);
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
