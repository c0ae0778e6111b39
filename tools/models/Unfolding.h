#pragma once

#include "Mesher.h"
#include "engine/ModelFormat.h"

/// How the texture covers a figure: trunk, legs and arms as seen straight from the front and from behind, the head as
/// rolled off a cylinder. The left arm shares the right one's place.
class Unfolding
{
public:
    enum Piece
    {
        TrunkFront,
        TrunkBack,
        LegsFront,
        LegsBack,
        ArmsFront,
        ArmsBack,
        Head,
        Plain ///< the same everywhere
    };
    static constexpr int SIZE = 512;

    explicit Unfolding(const Figure& figure) : m_Figure(figure) {}

    /// Where the corners of a triangle lie in the texture.
    struct Corners
    {
        Piece Of;
        Vector2 Places[3]; ///< 0..1 from the lower left corner
    };
    Corners Place(const Vector3 (&corners)[3]) const;

    static std::array<ModelFormat::View, ModelFormat::VIEWS> Views();
    /// What lies at each point of the texture; the mesh should be a fine one.
    std::vector<ModelFormat::Texel> Map(const Surfaces& mesh) const;

private:
    Piece PieceOf(const Vector3 (&corners)[3]) const;
    void PlaceIn(Piece piece, const Vector3 (&corners)[3], Vector2 (&places)[3]) const;

    const Figure& m_Figure;
};
