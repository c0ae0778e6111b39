#pragma once

#include "engine/GraphicsCopy.h"
#include "engine/Picture.h"

#include <functional>
#include <future>
#include <memory>

/// Something that a material can show. The graphics card's copy is made at first use and again after a change.
class Texture
{
public:
    virtual ~Texture() = default;
    virtual int Width() const = 0;
    virtual int Height() const = 0;

    enum class Filter
    {
        NEAREST,
        BILINEAR,
        TRILINEAR
    };
    enum class Wrap
    {
        CLAMP,
        REPEAT
    };
    Filter Filtering = Filter::TRILINEAR;
    Wrap Wrapping = Wrap::CLAMP;
    bool Mipmaps = true;
    float MipBias = -0.5f;
    int Anisotropy = 9;

    GraphicsSlot OnCard; ///< the renderer's own
};

/// A picture on the graphics card.
class PictureTexture : public Texture
{
public:
    explicit PictureTexture(std::shared_ptr<Picture> picture) : m_Picture(std::move(picture)) {}
    /// Painted on a pool's thread, side by side with others. Whoever needs it first waits for it.
    explicit PictureTexture(std::function<std::shared_ptr<Picture>()> paint);
    /// A packaged picture ("2D/Balls/soccer", without extension; SVG at the width asked for); one texture a path,
    /// shared. None when there is none.
    static std::shared_ptr<PictureTexture> Load(const QString& path, int svgWidth = 256);

    const std::shared_ptr<Picture>& Source() const
    {
        if (m_Painting.valid())
            m_Picture = m_Painting.get();
        return m_Picture;
    }
    int Width() const override { return Source()->Width(); }
    int Height() const override { return Source()->Height(); }

private:
    mutable std::shared_ptr<Picture> m_Picture;
    mutable std::future<std::shared_ptr<Picture>> m_Painting;
};

/// What a camera draws into instead of the window.
class RenderTarget : public Texture
{
public:
    RenderTarget(int width, int height, int samples = 1) : m_Width(width), m_Height(height), m_Samples(samples) {}

    int Width() const override { return m_Width; }
    int Height() const override { return m_Height; }
    int Samples() const { return m_Samples; }

    /// Part of the picture in pixels from the lower left corner. Without a graphics card: the right size in the clear
    /// colour of the camera that drew last.
    std::shared_ptr<Picture> Read(Rect part, Picture::Format format = Picture::Format::RGBA32) const;
    std::shared_ptr<Picture> Read(Picture::Format format = Picture::Format::RGBA32) const
    {
        return Read({0, 0, float(m_Width), float(m_Height)}, format);
    }

private:
    friend class SceneRenderer;
    int m_Width;
    int m_Height;
    int m_Samples;
    Color m_ClearColor = Color::Clear();
};
