#pragma once

#include <cstdint>

/// What tools/models writes for each model: one file, laid out as it is used, so a reader loads it whole and points
/// into it. Little endian. Metres; x right, y up, z forward, the ground is y = 0.
///
/// A point p at rest is drawn at the sum of Weight x (Rows x (p, 1)) over its bones; a normal turns with the same rows.
namespace ModelFormat {

constexpr std::uint32_t MAGIC = 0x314C444D; ///< "MDL1"
constexpr int BONES = 21;
constexpr int LEVELS = 3;
constexpr int VIEWS = 6;

/// 32 bytes, ready for the graphics card.
struct Vertex
{
    float Position[3];
    std::int16_t Normal[3];   ///< 32767 is 1
    std::int16_t Ambient;     ///< how much of the sky reaches it: 32767 is all
    std::uint16_t Texture[2]; ///< 65535 is 1; from the lower left corner
    std::uint8_t Bones[4];    ///< the heaviest first
    std::uint8_t Weights[4];  ///< 255 is 1; they add up to 255
};

/// The same model in fewer triangles: finest first. Each uses only the first VertexCount vertices.
struct Level
{
    std::uint32_t FirstIndex;
    std::uint32_t IndexCount;
    std::uint32_t VertexCount;
};

struct Bone
{
    float Joint[3];      ///< at rest; bones are not turned there
    std::int32_t Parent; ///< always an earlier one; -1 for the first
};

/// The rows of the bones' matrices, three a bone: what the shader gets.
struct Pose
{
    char Name[24];        ///< ends with 0
    std::uint32_t Group;  ///< who takes it: PoseGroup of view3d/PlayerParts.h
    std::uint32_t Number; ///< what boards keep of it; of those who just stand, 0 and up
    float Lowest[3];      ///< the box round the posed model
    float Highest[3];
    float Rows[BONES * 3][4];
};

/// A part of the texture that shows the model straight from the front or from behind, so that pictures, stripes and
/// numbers painted there lie flat on it. Between its corners texture places and metres change evenly.
struct View
{
    float Texture[4]; ///< left, bottom, right, top; 0..1
    float Place[4]; ///< x on the left, y at the bottom, x on the right, y at the top: of a man of 1.80 m, whoever it is
};

/// What a texture for this model is painted from: for each point of it, what lies there. Its colour is
/// (Surface's + (Other's - Surface's) x Mix / 255) x Shade / 128.
struct Texel
{
    std::uint8_t Surface; ///< Surface of view3d/PlayerParts.h
    std::uint8_t Other;
    std::uint8_t Mix;   ///< soft borders, cheeks, beards
    std::uint8_t Shade; ///< folds and seams
};

/// At the start of the file. Places count in bytes from there, and each is a multiple of 16.
struct Header
{
    std::uint32_t Magic;
    std::uint32_t FileSize;
    std::uint32_t VertexCount;
    std::uint32_t IndexCount;
    std::uint32_t PoseCount;
    std::uint32_t MapSize;    ///< width and height of the map; 0 without one
    std::uint32_t VerticesAt; ///< Vertex[VertexCount]
    std::uint32_t IndicesAt;  ///< uint16[IndexCount]; three a triangle, clockwise as seen from outside
    std::uint32_t PosesAt;    ///< Pose[PoseCount]
    std::uint32_t MapAt;      ///< Texel[MapSize * MapSize], the top row first
    Level Levels[LEVELS];
    Bone Bones[BONES];
    View Views[VIEWS]; ///< trunk from the front, from behind; legs from both; arms from both (the left one mirrored)
    float Lowest[3];   ///< the box round the model at rest
    float Highest[3];
    float Eyes[3]; ///< between the eyes at rest; moves with the head
};

static_assert(sizeof(Vertex) == 32);
static_assert(sizeof(Pose) == 56 + BONES * 48);

} // namespace ModelFormat
