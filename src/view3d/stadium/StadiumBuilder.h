#pragma once

#include "engine/Color.h"
#include "engine/Mesh.h"

#include <map>
#include <memory>
#include <vector>

/// How a band looks from its lower edge to its upper one; shades the surface's picture, too.
struct BandPaint
{
    Color from = Color::White();
    Color to = Color::White();
    bool isTranslucent = false; ///< light from above comes through
};

/// Builds what surrounds a field from bands that run round it, each between two points of a profile. All is seen from
/// the field only, so that whoever looks on from outside looks through it. What lies beyond each side of the field,
/// with half a corner on both ends, is apart from the rest.
class StadiumBuilder
{
public:
    /// A rounded rectangle from which profiles are measured: on a board, substitutes and coaches stand as far out.
    struct Plan
    {
        Vector2 half{54.0f, 40.0f};
        float corner = 5.0f; ///< its radius, …
        float growth = 1.0f; ///< … and by how much more a metre further out
    };
    /// Metres outwards and up.
    struct Edge
    {
        float out;
        float up;
    };
    enum Part
    {
        SIDES = 1,
        ENDS = 2,
        CORNERS = 4,
        ALL = 7
    };
    enum class Surface
    {
        FIRST_COLOR, ///< rows of seats, in the stadium's three colours
        SECOND_COLOR,
        THIRD_COLOR,
        PLAIN,  ///< as it is painted
        BOARDS, ///< here and below, the picture is as high as the band
        TREES,
        ROOF,
        WALL
    };
    enum Quarter
    {
        RIGHT,
        NEAR,
        LEFT,
        FAR,
        AROUND ///< trees and ceilings, which are never in the way
    };

    /// Seats are as large as people on the field: where these are larger than life, so are they.
    explicit StadiumBuilder(const Plan& plan, float seatScale = 1.0f) : m_Plan(plan), m_SeatScale(seatScale) {}

    /// From one edge to the next, round the field or along some parts of it.
    void Band(Surface surface, Edge from, Edge to, const BandPaint& paint = {}, int parts = ALL);
    /// Where bands along the sides end: what a profile encloses there. It must have no hollows.
    void SideWalls(const std::vector<Edge>& profile, Color color);
    void Ceiling(Edge edge, Color color); ///< all over the field

    using Meshes = std::map<std::pair<Quarter, Surface>, std::shared_ptr<Mesh>>;
    Meshes Take();

private:
    /// Where a band bends.
    struct Station
    {
        Vector2 quarter; ///< signs of x and z
        Vector2 outwards;
        // What follows, clockwise as seen from above:
        Part next;
        Vector2 along;
        Quarter of;
    };
    static const std::vector<Station>& Stations();
    Vector3 PlaceOf(const Station& station, Edge edge) const;
    /// Metres that the surface's picture covers.
    Vector2 TileOf(Surface surface, float height) const;
    Mesh& MeshOf(Quarter quarter, Surface surface);
    void AddFlat(Quarter quarter, Surface surface, const std::vector<Vector3>& corners, Vector3 normal, Color color);

    Plan m_Plan;
    float m_SeatScale;
    Meshes m_Meshes;
};
