/*
 * Packs a model into one block of bytes and writes it to a file, and works out where a pose moves
 * a vertex. Write leaves room for the header, appends the lists one after another while noting
 * their offsets, and copies the header in last, when its fields are complete.
 */
#include "Model.h"

#include <cmath>
#include <cstring>
#include <fstream>
#include <limits>
#include <stdexcept>

void Model::Write(const std::filesystem::path& file)
{
    std::vector<char> bytes(sizeof Head);
    const auto append = [&](const auto& list) {
        // Each list starts at a multiple of 16, so 100 bytes are first filled up to 112 with
        // zeros.
        bytes.resize((bytes.size() + 15) / 16 * 16);
        const std::size_t at = bytes.size();
        bytes.resize(at + list.size() * sizeof list[0]);
        if (!list.empty())
            std::memcpy(bytes.data() + at, list.data(), list.size() * sizeof list[0]);
        return static_cast<std::uint32_t>(at);
    };
    Head.Magic = ModelFormat::MAGIC;
    Head.VertexCount = static_cast<std::uint32_t>(Vertices.size());
    Head.IndexCount = static_cast<std::uint32_t>(Indices.size());
    Head.PoseCount = static_cast<std::uint32_t>(Poses.size());
    // The map is taken as square, so its side is the root of its texel count: 4096 texels give 64.
    Head.MapSize = static_cast<std::uint32_t>(std::lround(std::sqrt(static_cast<double>(Map.size()))));
    Head.VerticesAt = append(Vertices);
    Head.IndicesAt = append(Indices);
    Head.PosesAt = append(Poses);
    Head.MapAt = append(Map);
    Head.FileSize = static_cast<std::uint32_t>(bytes.size());
    for (int axis = 0; axis < 3; ++axis) {
        Head.Lowest[axis] = std::numeric_limits<float>::max();
        Head.Highest[axis] = std::numeric_limits<float>::lowest();
        for (const auto& vertex : Vertices) {
            Head.Lowest[axis] = std::min(Head.Lowest[axis], vertex.Position[axis]);
            Head.Highest[axis] = std::max(Head.Highest[axis], vertex.Position[axis]);
        }
    }
    std::memcpy(bytes.data(), &Head, sizeof Head);

    // Whole or not at all: the build takes an existing file for a finished one.
    std::filesystem::path unfinished = file;
    unfinished += ".new";
    std::ofstream stream(unfinished, std::ios::binary);
    stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing flushes what is still buffered, so the check after it also catches a late write
    // error, as well as a failed opening.
    stream.close();
    if (!stream)
        throw std::runtime_error("Cannot write " + unfinished.string());
    std::filesystem::rename(unfinished, file);
}

Vector3 Posed(const ModelFormat::Vertex& vertex, const ModelFormat::Pose& pose)
{
    const auto& p = vertex.Position;
    float posed[3] = {};
    for (int i = 0; i < 4; ++i)
        for (int axis = 0; axis < 3; ++axis) {
            // Each bone has three rows, one for each axis, so bone 2 uses rows 6 to 8; a row's
            // fourth number is the shift. Weights are bytes with 255 for 1, and the four must add
            // up to 255, or the point is drawn towards or away from the origin.
            const float* row = pose.Rows[vertex.Bones[i] * 3 + axis];
            posed[axis] += (row[0] * p[0] + row[1] * p[1] + row[2] * p[2] + row[3]) *
                           (static_cast<float>(vertex.Weights[i]) / 255.0f);
        }
    return {posed[0], posed[1], posed[2]};
}
