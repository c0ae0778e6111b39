#pragma once

#include "engine/ModelFormat.h"
#include "engine/Vectors.h"

#include <filesystem>
#include <vector>

/// A model on its way to its file.
struct Model
{
    ModelFormat::Header Head{};
    std::vector<ModelFormat::Vertex> Vertices;
    std::vector<std::uint16_t> Indices;
    std::vector<ModelFormat::Pose> Poses;
    std::vector<ModelFormat::Texel> Map; ///< square

    void Write(const std::filesystem::path& file);
};

/// Where a vertex is in a pose.
Vector3 Posed(const ModelFormat::Vertex& vertex, const ModelFormat::Pose& pose);
