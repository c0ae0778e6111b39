#pragma once

#include "Shapes.h"

#include <array>

/// What is to be built: the man's body, given other shapes, then other measures.
struct Build
{
    const char* Name; ///< of the file
    bool Woman = false;
    bool Cartoon = false;
    bool Skeleton = false;
    bool ShirtOnly = false; ///< nobody in it
    float Height = 1.0f;
    float Head = 1.0f;
    float Legs = 1.0f;
    std::array<float, 6> Widths{1, 1, 1, 1, 1, 1}; ///< at the heights 90, 500, 930, 1120, 1300, 1440
};

/// What lies at a point of the surface, as in ModelFormat::Texel.
struct Paint
{
    Surface Main = Surface::None;
    Surface Other = Surface::None;
    float Mix = 0.0f;
    float Shade = 1.0f;
};

/// A player as a distance function: how far a point is from his skin, hair or clothes. Millimetres, arms held out.
class Figure
{
public:
    explicit Figure(const Build& build);

    static constexpr int BONES = static_cast<int>(BodyBone::Count);
    static constexpr Vector3 LOWEST{-700, -12, -260};
    static constexpr Vector3 HIGHEST{700, 1860, 230};

    float Distance(Vector3 p) const;
    /// The point moved to the surface, each time by no more than the reach.
    Vector3 Onto(Vector3 p, float reach) const;
    /// Uphill, over some millimetres.
    Vector3 Normal(Vector3 p, float step = 4.0f) const;
    /// How much of the sky reaches a point of the surface, 0..1.
    float Ambient(Vector3 p, Vector3 normal) const;
    Paint PaintAt(Vector3 p) const;
    /// How much a point of the surface follows each bone; four at most, together 1.
    std::array<float, BONES> Weights(Vector3 p) const;

    /// From the man's measures to this build's: everything above is in the man's.
    Vector3 Reshaped(Vector3 p) const;
    Vector3 ReshapedNormal(Vector3 p, Vector3 normal) const;
    /// In the man's measures; the place of each bone in the order of BodyBone.
    static const std::array<Vector3, BONES>& Joints();
    static const std::array<int, BONES>& Parents();
    const Build& Built() const { return m_Build; }
    /// How far from the shirt's collar, above 0 on neck and head.
    float IntoNeck(Vector3 p) const;
    /// Places that hide others or are hidden, so that the texture has no room for them: the ponytail, the insides of
    /// clothes, the soles. The answer counts in PLAIN; -1 for all other places.
    int PlainAt(Vector3 p, Vector3 normal) const;
    static constexpr Paint PLAIN[] = {{Surface::Hair, Surface::Hair, 0, 0.95f},
                                      {Surface::Sole, Surface::Sole, 0, 0.7f},
                                      {Surface::SleeveEnd, Surface::SleeveEnd, 0, 0.5f},
                                      {Surface::ShirtFlank, Surface::ShirtFlank, 0, 0.7f},
                                      {Surface::ShortsFlank, Surface::ShortsFlank, 0, 0.5f}};

private:
    enum Layer
    {
        Skin,
        Hair,
        Shirt,
        Shorts,
        Socks,
        Boots,
        LAYERS
    };
    std::array<float, LAYERS> Layers(Vector3 p, float enough) const;
    float SkinAt(Vector3 p) const;
    /// A layer goes on under the others, or would, but is cut off at its hems.
    struct Cloth
    {
        float Whole = 1e6f;
        float Cut = 1e6f; ///< below 0 where it is left

        float Distance() const { return std::max(Whole, Cut); }
    };
    Cloth HairAt(Vector3 p) const;
    Cloth ShirtAt(Vector3 p, float x) const;
    Cloth ShortsAt(Vector3 p, float x) const;
    Cloth SocksAt(Vector3 p) const;
    Cloth BootsAt(Vector3 p) const;
    Cloth LayerAt(Layer layer, Vector3 p) const;
    Paint PaintOf(Layer layer, Vector3 p) const;
    void PaintFace(Paint& paint, Vector3 p) const;

    Build m_Build;
    std::vector<Shapes::Shape> m_Flesh; ///< what clothes and bones follow
    std::vector<Shapes::Shape> m_Bare;  ///< what is seen of it
    std::vector<Shapes::Shape> m_Trunk; ///< under the shirt
    std::vector<Shapes::Shape> m_Hips;
    std::vector<Shapes::Shape> m_Shins;
    std::vector<Shapes::Shape> m_Feet;
    std::vector<Shapes::Shape> m_Tail;
    std::vector<Shapes::Shape> m_Holes; ///< a skull's
    std::array<std::vector<Shapes::Shape>, BONES> m_OfBone;
};
