#pragma once

#include "engine/Camera.h"
#include "engine/Color.h"
#include "engine/Geometry.h"

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

class Material;
class Mesh;
class ModelRenderer;
class Renderer;
struct Daylight;
class Texture;

/// What a camera sees, as few steps for the graphics card as possible: small meshes are placed here and joined with
/// their neighbours wherever texture and rules agree, so that a board full of tokens stays cheap without a fast card.
/// Knows nothing of the card itself. Kept between pictures for its memory.
class DrawList
{
public:
    struct Vertex
    {
        Vector3 place;
        Vector2 texturePlace;
        std::array<unsigned char, 4> color;
        std::array<signed char, 4> normal;
    };

    struct Step
    {
        Texture* texture = nullptr;           ///< none: plain colour
        Mesh* mesh = nullptr;                 ///< drawn from its own memory on the card; none: from this list's
        const ModelRenderer* model = nullptr; ///< the same for a model
        int firstIndex = 0;
        int indexCount = 0;
        bool isLit = false;
        bool isAlwaysInFront = false;
        bool writesDepth = false;
        bool isOneSided = false;
        bool coversOnce = false;  ///< each place is drawn by the first triangle there
        bool isShadow = false;    ///< covers once, together with the shadows before it
        bool isDepthOnly = false; ///< leaves the picture alone, and hides what comes later behind opaque places
        bool keepsEdges = false;  ///< the texture's shapes, from near by
        const Material* highlight = nullptr;

        // Of a mesh or model; in the list's vertices all this is contained.
        Matrix4 toWorld;
        Color color = Color::White();
        Vector2 textureScale{1, 1};
        Vector2 textureOffset;
    };

    /// Everything the camera sees, in order: by queue and rank, then far to near, then as created.
    void Fill(const Camera& camera);
    /// Renderers drawn once more with other materials, in the order given.
    using Extra = std::pair<Renderer*, std::shared_ptr<Material>>;
    void Fill(const Camera& camera, const std::vector<Extra>& extras);

    /// The usual kinds of steps, with nothing to see.
    static DrawList OneOfEach(Texture& texture);

    const std::vector<Vertex>& Vertices() const { return m_Vertices; }
    const std::vector<unsigned>& Indices() const { return m_Indices; }
    const std::vector<Step>& Steps() const { return m_Steps; }
    int TriangleCount() const;
    const Daylight* Light() const { return m_Light.get(); }
    Vector3 Eye() const { return m_Eye.value_or(Vector3()); }
    /// Half of what a panoramic camera sees at a distance of 1; none for others.
    const std::optional<Vector2>& PanoramaSpread() const { return m_PanoramaSpread; }

    inline static bool Shadows = true; ///< a slow device may do without

    /// Whether it sees anything at all.
    static bool IsEmpty(const Camera& camera);

    /// One vertex for each of the mesh's points.
    static void PlaceVertices(Vertex* vertices, const Mesh& mesh, const Step& place);

    /// What comes later lies over what comes earlier.
    struct Order
    {
        int queue;
        int rank;
        int nearness; ///< of the middle, in small steps, so that equals are equal
        unsigned number;

        auto operator<=>(const Order&) const = default;
    };
    static Order OrderOf(const Camera& camera, Renderer& renderer); ///< with its first material

private:
    struct Item
    {
        Renderer* renderer;
        const Material* material;
        Mesh* mesh;
        const ModelRenderer* model;
        int level; ///< of the model's detail
        bool isShadow;
        Order order;
        float nearest;
        float farthest;
    };

    static Order OrderAt(float depth, const Renderer& renderer, const Material& material);
    void Clear(const Camera& camera);
    void Add(const Camera::View& view, Renderer* renderer, Mesh* mesh, const Material* material);
    void AddSteps();
    void AddStep(const Item& item);
    void Place(const Item& item, Step& step);
    /// Pressed flat on the ground, along the sun's rays.
    Matrix4 Flattening() const;
    Bounds ShadowOf(const Bounds& body) const;
    void AddDepthSteps(size_t firstItem, size_t lastItem, float farthestLater);

    std::optional<Vector3> m_Eye; ///< of a perspective camera
    std::shared_ptr<const Daylight> m_Light;
    std::optional<Vector2> m_PanoramaSpread;
    std::vector<Item> m_Items;
    std::vector<Step> m_ItemSteps; ///< as each item would be drawn alone
    /// Where a mesh stands in the lists below, and what that followed from: only what has changed is placed anew.
    struct Placed
    {
        unsigned firstVertex = 0;
        unsigned vertexCount = 0;
        unsigned firstIndex = 0;
        unsigned picture = 0; ///< the last with it
        unsigned meshVersion = 0;
        std::array<float, 25> look = {};
    };
    std::map<std::pair<unsigned, const Material*>, Placed> m_Placed; ///< by the renderer's number
    unsigned m_Picture = 0;
    size_t m_UsedVertices = 0; ///< of this picture, which may need fewer than there are
    size_t m_UsedIndices = 0;
    std::vector<Vertex> m_Vertices;
    std::vector<unsigned> m_Indices;
    std::vector<Step> m_Steps;
};
