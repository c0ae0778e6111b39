#pragma once

#include "engine/GraphicsCopy.h"
#include "engine/Picture.h"
#include "engine/Texture.h"
#include "engine/gl/GraphicsContext.h"

#include <optional>
#include <tuple>
#include <vector>

class Mesh;
class Model;

/// Something in the card's memory. Goes with its owner, and is worth nothing once its context has gone.
class CardMemory : public GraphicsCopy
{
public:
    bool BelongsTo(const GraphicsContext& context) const { return m_Context.lock().get() == &context; }

protected:
    explicit CardMemory(GraphicsContext& context) : m_Context(context.weak_from_this()) {}
    /// Frees names of the card once the context is current.
    void Free(std::function<void(QOpenGLExtraFunctions&)> action) const
    {
        if (const std::shared_ptr<GraphicsContext> context = m_Context.lock())
            context->WhenCurrent(std::move(action));
    }

private:
    std::weak_ptr<GraphicsContext> m_Context;
};

/// A texture as the card knows it, with the filter settings it has now.
class TextureOnCard : public CardMemory
{
public:
    explicit TextureOnCard(GraphicsContext& context);
    ~TextureOnCard() override;
    GLuint Id() const { return m_Id; }

    /// Binds it to the active unit with the owner's filter settings.
    void Bind(QOpenGLExtraFunctions& gl, const Texture& settings);

protected:
    GLuint m_Id = 0;
    bool m_HasMipmaps = false;

private:
    using Settings = std::tuple<Texture::Filter, Texture::Wrap, bool, int>;
    std::optional<Settings> m_Settings;
};

/// A picture, multiplied by its alpha, so that soft edges stay right when it is filtered.
class PictureOnCard : public TextureOnCard
{
public:
    using TextureOnCard::TextureOnCard;
    void Update(QOpenGLExtraFunctions& gl, Picture& picture, bool withMipmaps);

private:
    void Upload(QOpenGLExtraFunctions& gl, Picture& picture) const;

    std::optional<unsigned> m_Version;
};

/// What a render target consists of: a texture, a depth buffer, and with several samples a picture of its own for them.
class TargetOnCard : public TextureOnCard
{
public:
    using TextureOnCard::TextureOnCard;
    ~TargetOnCard() override;

    void BeginDrawing(QOpenGLExtraFunctions& gl, const RenderTarget& target);
    /// Brings the samples together.
    void EndDrawing(QOpenGLExtraFunctions& gl, const RenderTarget& target);
    void BindForReading(QOpenGLExtraFunctions& gl) const;
    void UpdateMipmaps(QOpenGLExtraFunctions& gl, bool areWanted);
    bool HasSamples() const { return m_SampledBuffer != 0; }
    bool IsRefused() const { return m_IsRefused; } ///< by a card that has no room for it

    // Tells whether the next picture would be the same again.
    struct State
    {
        unsigned sceneVersion = 0;
        unsigned targetsVersion = 0;
        std::vector<float> cameras;
        bool operator==(const State&) const = default;
    };
    std::optional<State> Drawn;
    std::vector<std::pair<std::weak_ptr<const Picture>, unsigned>> ShownPictures;

private:
    void Create(QOpenGLExtraFunctions& gl, const RenderTarget& target);

    GLuint m_Buffer = 0;        ///< draws into the texture
    GLuint m_SampledBuffer = 0; ///< none with a single sample
    GLuint m_Samples = 0;
    GLuint m_Depth = 0;
    bool m_IsRefused = false;
};

/// A large mesh.
class MeshOnCard : public CardMemory
{
public:
    explicit MeshOnCard(GraphicsContext& context);
    ~MeshOnCard() override;
    /// Binds vertices and indices.
    void Bind(QOpenGLExtraFunctions& gl, const Mesh& mesh);

private:
    GLuint m_Buffers[2] = {};
    std::optional<unsigned> m_Version;
};

/// A model with all its levels, laid out as its file is.
class ModelOnCard : public CardMemory
{
public:
    explicit ModelOnCard(GraphicsContext& context);
    ~ModelOnCard() override;
    /// Until another vertex array is bound.
    void Bind(QOpenGLExtraFunctions& gl, const Model& model);

private:
    GLuint m_VertexArray = 0;
    GLuint m_Buffers[2] = {};
};
