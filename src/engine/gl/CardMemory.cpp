/*
 * Keeps the OpenGL objects behind textures, pictures, render targets, meshes and models, and fills
 * them when they are first needed. Pictures and meshes are uploaded again when their version
 * differs from the one on the card; a model is uploaded once. A target is drawn between
 * BeginDrawing() and EndDrawing(), after which UpdateMipmaps() can derive its smaller levels.
 * Update() or UpdateMipmaps() belongs before Bind(), which chooses the filter by whether there are
 * mipmaps. The destructors hand copies of the object names to Free(), so that deleting does not
 * touch the dying object.
 */
#include "engine/gl/CardMemory.h"

#include "engine/DrawList.h"
#include "engine/Log.h"
#include "engine/Mesh.h"
#include "engine/Model.h"

#include <algorithm>
#include <array>
#include <cstddef>

namespace {

constexpr GLenum MAX_ANISOTROPY = 0x84FE; // of an extension that nearly every card has

} // namespace

TextureOnCard::TextureOnCard(GraphicsContext& context) : CardMemory(context)
{
    // Only reserves a name; the storage comes with Upload() or Create().
    context.Gl().glGenTextures(1, &m_Id);
}

TextureOnCard::~TextureOnCard()
{
    Free([id = m_Id](QOpenGLExtraFunctions& gl) { gl.glDeleteTextures(1, &id); });
}

void TextureOnCard::Bind(QOpenGLExtraFunctions& gl, const Texture& settings)
{
    gl.glBindTexture(GL_TEXTURE_2D, m_Id);
    // Filters and wrapping are stored in the texture itself, so they are sent only when they
    // differ from the last ones. Mipmaps are part of the comparison, as the choice of the
    // minifying filter depends on them.
    const Settings wanted{settings.Filtering, settings.Wrapping, m_HasMipmaps, settings.Anisotropy};
    if (m_Settings == wanted)
        return;
    m_Settings = wanted;
    const bool isNearest = settings.Filtering == Texture::Filter::NEAREST;
    const GLenum plain = isNearest ? GL_NEAREST : GL_LINEAR;
    const GLenum mipmapped = isNearest                                         ? GL_NEAREST_MIPMAP_NEAREST
                             : settings.Filtering == Texture::Filter::BILINEAR ? GL_LINEAR_MIPMAP_NEAREST
                                                                               : GL_LINEAR_MIPMAP_LINEAR;
    const GLint wrap = settings.Wrapping == Texture::Wrap::CLAMP ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    // A mipmapped filter on a target whose smaller levels do not exist would leave the texture
    // incomplete, and it would be sampled as black. Trilinear settings thus give
    // GL_LINEAR_MIPMAP_LINEAR with mipmaps and GL_LINEAR without.
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, m_HasMipmaps ? mipmapped : plain);
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, plain);
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (GraphicsContext::Get()->HasAnisotropy())
        gl.glTexParameterf(GL_TEXTURE_2D, MAX_ANISOTROPY, float(std::max(1, settings.Anisotropy)));
}

void PictureOnCard::Update(QOpenGLExtraFunctions& gl, Picture& picture, bool withMipmaps)
{
    if (m_Version == picture.Version() && m_HasMipmaps == withMipmaps)
        return;
    m_Version = picture.Version();
    // Has to be set before Upload(), which asks for the levels by it.
    m_HasMipmaps = withMipmaps;
    Upload(gl, picture);
}

void PictureOnCard::Upload(QOpenGLExtraFunctions& gl, Picture& picture) const
{
    // Photos may have more pixels than a tablet's graphics card takes.
    if (const int largest = GraphicsContext::Get()->LargestTexture();
        picture.Width() > largest || picture.Height() > largest) {
        // Each side is limited by itself: with a largest size of 4096, 8192 x 2048 becomes 4096 x
        // 2048. Texture coordinates run from 0 to 1 whatever the size, so the picture still fills
        // the same area. The smaller one fits, so the call below goes no deeper.
        const QSize size(std::min(picture.Width(), largest), std::min(picture.Height(), largest));
        const QImage smaller = picture.ToImage().scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        Upload(gl, *Picture::FromImage(smaller));
        return;
    }
    const auto [areWhite, levels] = picture.TakeLevels(m_HasMipmaps);
    gl.glBindTexture(GL_TEXTURE_2D, m_Id);
    // Rows follow each other without padding. With the default alignment of 4, a one-channel row
    // of 5 pixels would be read as 8 bytes.
    gl.glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, GLint(levels.size()) - 1); // makes room for all at once
    // White multiplied by alpha is alpha four times.
    constexpr std::array<GLint, 4> PARTS{GL_RED, GL_GREEN, GL_BLUE, GL_ALPHA};
    // The four swizzle constants are consecutive numbers. They are set for coloured pictures too,
    // as the same texture may have held a white one before.
    for (int i = 0; i < 4; ++i)
        gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R + i, areWhite ? GL_RED : PARTS[i]);
    // Each level halves both sides, but never below 1: 8 x 2 is followed by 4 x 1, 2 x 1 and 1 x
    // 1.
    for (int i = 0; i < int(levels.size()); ++i)
        gl.glTexImage2D(GL_TEXTURE_2D, i, areWhite ? GL_R8 : GL_RGBA8, std::max(picture.Width() >> i, 1),
                        std::max(picture.Height() >> i, 1), 0, areWhite ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
                        levels[i].data());
}

TargetOnCard::~TargetOnCard()
{
    // OpenGL ignores the name 0, so buffers that were never made need no check.
    Free([buffers = std::array{m_Buffer, m_SampledBuffer},
          stores = std::array{m_Samples, m_Depth}](QOpenGLExtraFunctions& gl) {
        gl.glDeleteFramebuffers(2, buffers.data());
        gl.glDeleteRenderbuffers(2, stores.data());
    });
}

// Makes a framebuffer around the texture and, for more than one sample, a second one that is drawn
// into and later resolved into the first. Depth and stencil go to whichever is bound last, which
// is the one drawn into.
void TargetOnCard::Create(QOpenGLExtraFunctions& gl, const RenderTarget& target)
{
    const int width = target.Width();
    const int height = target.Height();
    gl.glBindTexture(GL_TEXTURE_2D, m_Id);
    gl.glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    gl.glGenFramebuffers(1, &m_Buffer);
    gl.glBindFramebuffer(GL_FRAMEBUFFER, m_Buffer);
    gl.glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_Id, 0);
    m_IsRefused = gl.glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE;
    GLint most = 0;
    gl.glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Asking for 8 samples on a card that has 4 gives 4.
    const int samples = std::min(target.Samples(), int(most));
    if (samples > 1) {
        gl.glGenFramebuffers(1, &m_SampledBuffer);
        gl.glBindFramebuffer(GL_FRAMEBUFFER, m_SampledBuffer);
        gl.glGenRenderbuffers(1, &m_Samples);
        gl.glBindRenderbuffer(GL_RENDERBUFFER, m_Samples);
        gl.glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        gl.glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, m_Samples);
    }
    gl.glGenRenderbuffers(1, &m_Depth);
    gl.glBindRenderbuffer(GL_RENDERBUFFER, m_Depth);
    // All attachments of a framebuffer need the same number of samples, or it is incomplete; 0
    // makes ordinary storage.
    gl.glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH24_STENCIL8, width, height);
    gl.glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_Depth);
    // Checks the framebuffer that is drawn into, now with its depth, and keeps an earlier refusal
    // of the texture's own.
    m_IsRefused |= gl.glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE;
    if (m_IsRefused)
        Log::Error(QStringLiteral("The graphics card cannot draw %1 x %2 pixels").arg(width).arg(height));
    // Clearing respects the scissor, and one left over from other drawing would keep part of the
    // new storage undefined.
    gl.glDisable(GL_SCISSOR_TEST);
    gl.glClearColor(0, 0, 0, 0);
    gl.glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void TargetOnCard::BeginDrawing(QOpenGLExtraFunctions& gl, const RenderTarget& target)
{
    // The storage takes the size and samples that the target has at its first drawing. Later
    // drawings start on what the last one left, as nothing is cleared here.
    if (!m_Buffer)
        Create(gl, target);
    gl.glBindFramebuffer(GL_FRAMEBUFFER, HasSamples() ? m_SampledBuffer : m_Buffer);
}

void TargetOnCard::EndDrawing(QOpenGLExtraFunctions& gl, const RenderTarget& target)
{
    // The smaller levels still show the previous drawing; this makes UpdateMipmaps() build them
    // anew.
    m_HasMipmaps = false;
    if (HasSamples()) {
        const int width = target.Width();
        const int height = target.Height();
        // The scissor would cut the copy as well.
        gl.glDisable(GL_SCISSOR_TEST);
        gl.glBindFramebuffer(GL_READ_FRAMEBUFFER, m_SampledBuffer);
        gl.glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_Buffer);
        // Averages the samples into the texture. Only colour is copied, so depth stays behind in
        // the sampled buffer.
        gl.glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    gl.glBindFramebuffer(GL_FRAMEBUFFER, 0);
    gl.glFlush(); // the interface's context reads it next
}

void TargetOnCard::UpdateMipmaps(QOpenGLExtraFunctions& gl, bool areWanted)
{
    // Builds them at most once for each drawing, and not before the first one has made the
    // storage.
    if (!areWanted || m_HasMipmaps || !m_Buffer)
        return;
    m_HasMipmaps = true;
    gl.glBindTexture(GL_TEXTURE_2D, m_Id);
    gl.glGenerateMipmap(GL_TEXTURE_2D);
}

void TargetOnCard::BindForReading(QOpenGLExtraFunctions& gl) const
{
    // This is the resolved buffer, as pixels cannot be read straight from one with several
    // samples. It holds the current drawing only after EndDrawing().
    gl.glBindFramebuffer(GL_FRAMEBUFFER, m_Buffer);
}

MeshOnCard::MeshOnCard(GraphicsContext& context) : CardMemory(context)
{
    context.Gl().glGenBuffers(2, m_Buffers);
}

MeshOnCard::~MeshOnCard()
{
    Free([buffers = std::array{m_Buffers[0], m_Buffers[1]}](QOpenGLExtraFunctions& gl) {
        gl.glDeleteBuffers(2, buffers.data());
    });
}

void MeshOnCard::Bind(QOpenGLExtraFunctions& gl, const Mesh& mesh)
{
    // The index buffer's binding belongs to the bound vertex array, so a model's array must not be
    // bound here, or it would take on this mesh's indices. Where the attributes lie in the
    // vertices is left to the caller.
    gl.glBindBuffer(GL_ARRAY_BUFFER, m_Buffers[0]);
    gl.glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Buffers[1]);
    if (m_Version == mesh.Version())
        return;
    m_Version = mesh.Version();
    std::vector<DrawList::Vertex> vertices(mesh.Points.size());
    DrawList::Step asItIs;
    asItIs.isLit = true; // brings the normals along
    DrawList::PlaceVertices(vertices.data(), mesh, asItIs);
    gl.glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(DrawList::Vertex)), vertices.data(),
                    GL_STATIC_DRAW);
    gl.glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.Indices.size() * sizeof(int)), mesh.Indices.data(),
                    GL_STATIC_DRAW);
}

ModelOnCard::ModelOnCard(GraphicsContext& context) : CardMemory(context)
{
    context.Gl().glGenBuffers(2, m_Buffers);
}

ModelOnCard::~ModelOnCard()
{
    Free([array = m_VertexArray, buffers = std::array{m_Buffers[0], m_Buffers[1]}](QOpenGLExtraFunctions& gl) {
        gl.glDeleteVertexArrays(1, &array);
        gl.glDeleteBuffers(2, buffers.data());
    });
}

void ModelOnCard::Bind(QOpenGLExtraFunctions& gl, const Model& model)
{
    // The vertex array remembers the attributes and the index buffer, so binding it is enough from
    // the second time on. Later changes to the model would not reach the card. Vertex arrays are
    // not shared between contexts, so this one serves only the context it was made in.
    if (m_VertexArray) {
        gl.glBindVertexArray(m_VertexArray);
        return;
    }
    gl.glGenVertexArrays(1, &m_VertexArray);
    gl.glBindVertexArray(m_VertexArray);
    gl.glBindBuffer(GL_ARRAY_BUFFER, m_Buffers[0]);
    gl.glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Buffers[1]);
    gl.glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(model.Vertices().size_bytes()), model.Vertices().data(),
                    GL_STATIC_DRAW);
    gl.glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(model.Indices().size_bytes()), model.Indices().data(),
                    GL_STATIC_DRAW);
    using Vertex = ModelFormat::Vertex;
    // Each attribute takes its source from the buffer bound to GL_ARRAY_BUFFER at the time of this
    // call, so that has to be bound first. With isFraction whole numbers are scaled: a weight of
    // 255 arrives as 1.0, while bone 7, without it, arrives as 7.0.
    const auto set = [&gl](GLuint index, int count, GLenum type, bool isFraction, size_t offset) {
        gl.glEnableVertexAttribArray(index);
        gl.glVertexAttribPointer(index, count, type, isFraction, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    set(0, 3, GL_FLOAT, false, offsetof(Vertex, Position));
    set(1, 2, GL_UNSIGNED_SHORT, true, offsetof(Vertex, Texture));
    set(3, 4, GL_SHORT, true, offsetof(Vertex, Normal)); // with the ambient shade
    set(4, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, Bones));
    set(5, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, Weights));
}
