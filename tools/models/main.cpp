/*
 * Builds the model files: each Build becomes a figure, is meshed, thinned to several levels of
 * detail, given texture places and bone weights, posed and written. All levels share one list of
 * vertices, ordered so that a coarser level needs only its beginning. The builds run in parallel,
 * each with its own figure and model, while the main thread writes the tokens. An exception from
 * either ends up in main, which prints it and returns 1.
 */
#include "Mesher.h"
#include "Model.h"
#include "Poses.h"
#include "Tokens.h"
#include "Unfolding.h"

#include <cstring>
#include <future>
#include <iostream>
#include <limits>
#include <map>
#include <meshoptimizer.h>
#include <tuple>

namespace {

constexpr float CELL = 8.0f;
// From the finest level to the coarsest; Player thins each level from the one before.
constexpr std::size_t TRIANGLES[ModelFormat::LEVELS] = {6000, 2000, 600};

// Members left out keep the defaults of Build. Name also becomes the file's name, so it must be
// unique.
const std::vector<Build> BUILDS = {
    {.Name = "man"},
    {.Name = "woman", .Woman = true, .Height = 0.9642f, .Widths = {0.90f, 0.93f, 0.90f, 0.94f, 0.90f, 0.88f}},
    {.Name = "boy", .Height = 0.8356f, .Head = 1.16f, .Widths = {0.92f, 0.90f, 0.86f, 0.90f, 0.86f, 0.86f}},
    {.Name = "girl",
     .Woman = true,
     .Height = 0.8201f,
     .Head = 1.17f,
     .Widths = {0.90f, 0.88f, 0.84f, 0.90f, 0.84f, 0.84f}},
    {.Name = "cartoon-boy",
     .Cartoon = true,
     .Height = 0.8f,
     .Head = 1.75f,
     .Legs = 0.8f,
     .Widths = {1.25f, 1.1f, 1.05f, 1.0f, 0.95f, 0.9f}},
    {.Name = "cartoon-girl",
     .Woman = true,
     .Cartoon = true,
     .Height = 0.79f,
     .Head = 1.75f,
     .Legs = 0.8f,
     .Widths = {1.2f, 1.05f, 0.95f, 0.92f, 0.88f, 0.85f}},
    {.Name = "skeleton", .Skeleton = true},
    {.Name = "shirt", .ShirtOnly = true, .Height = 1.5f},
};

std::int16_t Signed16(float value)
{
    // Without the clamp, a normal slightly longer than 1 would overflow the 16 bits.
    return static_cast<std::int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767.0f));
}

ModelFormat::Vertex MakeVertex(const Figure& figure, Vector3 p, Vector2 texture)
{
    ModelFormat::Vertex vertex{};
    // Normal, ambient light and weights are found at the place before reshaping; only position and
    // normal are then carried over to the build's proportions.
    const Vector3 normal = figure.LitNormal(p);
    const Vector3 place = figure.Reshaped(p) * 0.001f;
    const Vector3 turned = figure.ReshapedNormal(p, normal);
    for (int axis = 0; axis < 3; ++axis) {
        vertex.Position[axis] = axis == 0 ? place.x : axis == 1 ? place.y : place.z;
        vertex.Normal[axis] = Signed16(axis == 0 ? turned.x : axis == 1 ? turned.y : turned.z);
    }
    vertex.Ambient = Signed16(figure.Ambient(p, normal));
    vertex.Texture[0] = static_cast<std::uint16_t>(std::lround(texture.x * 65535.0f));
    vertex.Texture[1] = static_cast<std::uint16_t>(std::lround(texture.y * 65535.0f));

    std::vector<std::pair<float, int>> weights;
    const auto all = figure.Weights(p);
    // Negated, so that sorting puts the largest weight first and, among equals, the lower bone.
    for (int i = 0; i < Figure::BONES; ++i)
        weights.emplace_back(-all[static_cast<std::size_t>(i)], i);
    std::sort(weights.begin(), weights.end());
    int left = 255;
    // From the smallest of the four to the largest, which takes what is left, so the sum is
    // exactly 255 in spite of rounding and dropped bones. Weights of 0.5, 0.3, 0.2 and 0 become
    // 127, 77, 51 and 0.
    for (int i = 3; i >= 0; --i) {
        const int weight =
            i == 0 ? left : static_cast<int>(std::lround(-weights[static_cast<std::size_t>(i)].first * 255.0f));
        vertex.Bones[i] = static_cast<std::uint8_t>(weights[static_cast<std::size_t>(i)].second);
        vertex.Weights[i] = static_cast<std::uint8_t>(weight);
        left -= weight;
    }
    return vertex;
}

Model Player(const Build& build)
{
    const Figure figure(build);
    const Unfolding unfolding(figure);
    const Surfaces mesh = Meshed(figure, CELL);
    Model model;

    std::vector<std::uint32_t> levels[ModelFormat::LEVELS];
    for (int i = 0; i < ModelFormat::LEVELS; ++i)
        levels[i] = Thinned(mesh, i == 0 ? mesh.Indices : levels[i - 1], TRIANGLES[i]);
    // The coarsest comes first, so each level uses the first vertices only.
    std::map<std::tuple<std::uint32_t, long, long>, std::uint16_t> known;
    std::vector<std::uint16_t> indices[ModelFormat::LEVELS];
    for (int level = ModelFormat::LEVELS - 1; level >= 0; --level) {
        const auto& old = levels[level];
        for (std::size_t i = 0; i < old.size(); i += 3) {
            const Vector3 corners[3] = {mesh.Points[old[i]], mesh.Points[old[i + 1]], mesh.Points[old[i + 2]]};
            const auto placed = unfolding.Place(corners);
            for (std::size_t c = 0; c < 3; ++c) {
                const Vector2 at = placed.Places[c];
                // A mesh point on the border of two pieces has two texture places and so becomes
                // two vertices. Elsewhere, neighbouring triangles and finer levels find the vertex
                // again.
                const auto key =
                    std::make_tuple(old[i + c], std::lround(at.x * 65535.0f), std::lround(at.y * 65535.0f));
                // Indices have 16 bits, so a model must stay within 65536 vertices.
                const auto [entry, isNew] = known.emplace(key, static_cast<std::uint16_t>(model.Vertices.size()));
                if (isNew)
                    model.Vertices.push_back(MakeVertex(figure, corners[c], at));
                indices[level].push_back(entry->second);
            }
        }
        // Counts the vertices of this level and of all coarser ones, which is how far its indices
        // can reach.
        model.Head.Levels[level].VertexCount = static_cast<std::uint32_t>(model.Vertices.size());
    }
    for (int level = 0; level < ModelFormat::LEVELS; ++level) {
        auto& list = indices[level];
        // Reorders triangles only. The vertices must stay where they are, or the coarser levels
        // would no longer find theirs at the beginning.
        meshopt_optimizeVertexCache(list.data(), list.data(), list.size(), model.Vertices.size());
        model.Head.Levels[level].FirstIndex = static_cast<std::uint32_t>(model.Indices.size());
        model.Head.Levels[level].IndexCount = static_cast<std::uint32_t>(list.size());
        model.Indices.insert(model.Indices.end(), list.begin(), list.end());
    }

    for (std::size_t i = 0; i < Figure::BONES; ++i) {
        const Vector3 joint = figure.Reshaped(Figure::Joints()[i]) * 0.001f;
        model.Head.Bones[i] = {{joint.x, joint.y, joint.z}, Figure::Parents()[i]};
    }
    const Vector3 eyes = figure.Reshaped({0, 1676, 90}) * 0.001f;
    std::memcpy(model.Head.Eyes, &eyes, sizeof eyes);
    const auto views = Unfolding::Views();
    std::copy(views.begin(), views.end(), model.Head.Views);

    for (StillPose& body : PosesFor(figure)) {
        ModelFormat::Pose& pose = body.Pose;
        // A shirt alone keeps just the first pose.
        if (build.ShirtOnly && !model.Poses.empty())
            break;
        Vector3 lowest{1e6f, 1e6f, 1e6f};
        Vector3 highest = -lowest;
        for (const auto& vertex : model.Vertices) {
            const Vector3 p = Posed(vertex, pose);
            lowest = {std::min(lowest.x, p.x), std::min(lowest.y, p.y), std::min(lowest.z, p.z)};
            highest = {std::max(highest.x, p.x), std::max(highest.y, p.y), std::max(highest.z, p.z)};
        }
        if (!body.InAir) {
            // Raising every bone alike moves the whole body, so its lowest vertex stands on the
            // ground: with lowest.y at -0.02, all rise by 0.02. The bounds below must follow.
            for (int bone = 0; bone < ModelFormat::BONES; ++bone)
                pose.Rows[bone * 3 + 1][3] -= lowest.y;
            highest.y -= lowest.y;
            lowest.y = 0.0f;
        }
        std::memcpy(pose.Lowest, &lowest, sizeof lowest);
        std::memcpy(pose.Highest, &highest, sizeof highest);
        model.Poses.push_back(pose);
    }
    // Made from the full mesh, not from a thinned level, since the map needs small triangles.
    model.Map = unfolding.Map(mesh);
    return model;
}

} // namespace

/// Writes all models into a folder.
int main(int count, char** arguments)
{
    if (count != 2) {
        std::cerr << "usage: veldrin-models FOLDER\n";
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[1];
        std::filesystem::create_directories(folder);
        std::vector<std::future<void>> tasks;
        // The tasks hold references to the entry of BUILDS and to folder. Both outlive them,
        // because the futures wait for their tasks when destroyed, even after an exception.
        for (const Build& build : BUILDS)
            tasks.push_back(std::async(std::launch::async,
                                       [&] { Player(build).Write(folder / (std::string(build.Name) + ".model")); }));
        std::vector<Token> tokens = Tokens();
        for (Token& token : tokens)
            token.Made.Write(folder / (token.Name + ".model"));
        // Passes on an exception thrown in a task; without it a failed model would go unnoticed.
        for (auto& task : tasks)
            task.get();
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
    return 0;
}
