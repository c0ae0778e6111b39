/*
 * Turns the meshes that a StadiumBuilder has gathered into scene objects and sets a sky round
 * them. Add() uses one material for each surface, with its picture from StadiumPictures where it
 * has one, and returns the renderers with their side and surface. The sky takes two steps:
 * AddSky() makes the dome, still without a picture, and Paint() gives it one for an environment,
 * again whenever that changes.
 */
#include "view3d/stadium/StadiumParts.h"

#include "engine/SceneObject.h"
#include "view3d/stadium/StadiumDesign.h"
#include "view3d/stadium/StadiumPictures.h"

namespace {

constexpr int SKY_QUEUE = 1;
constexpr int TREES_QUEUE = 15; // over the ground, behind everything that stands on it

/// Round everything, a little below the horizon, too.
std::shared_ptr<Mesh> Dome()
{
    constexpr float RADIUS = 1000.0f;
    constexpr int COLUMNS = 32;
    constexpr int ROWS = 8;
    auto mesh = std::make_shared<Mesh>();
    for (int row = -1; row <= ROWS; ++row)
        for (int column = 0; column <= COLUMNS; ++column) {
            // Row -1 lies 10 degrees below the horizon and repeats the picture's lowest line, as
            // part is held at 0. The others follow SkyHeight(): row 4 of 8 has part 0.5 and stands
            // at 22.5 degrees.
            const float part = std::max(0.0f, float(row) / ROWS);
            const float up = (row < 0 ? -10.0f : StadiumPictures::SkyHeight(part)) * Numbers::RADIANS;
            const float around = 360.0f * float(column) / COLUMNS * Numbers::RADIANS;
            mesh->Points.push_back(
                Vector3(std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around)) * RADIUS);
            // Across, the picture goes round twice, from 0 to 2. Upwards it must not repeat: 0.002
            // is just over half a pixel of 256, which keeps the horizon from blending into the
            // zenith.
            mesh->TexturePlaces.push_back({2.0f * float(column) / COLUMNS, std::clamp(part, 0.002f, 0.998f)});
            if (row >= 0 && column > 0) {
                const int here = int(mesh->Points.size()) - 1;
                // Each row has COLUMNS + 1 points: the second point of row 0 is number 34, and 34
                // - 32 - 1 = 1 is the one below it.
                const int below = here - COLUMNS - 1;
                mesh->Indices.insert(mesh->Indices.end(), {below - 1, below, here, below - 1, here, here - 1});
            }
        }
    mesh->Changed();
    return mesh;
}

std::shared_ptr<Material> MaterialFor(StadiumBuilder::Surface surface)
{
    // Trees stand behind everything, and have soft edges.
    const auto material = surface == StadiumBuilder::Surface::TREES
                              ? std::make_shared<Material>(Shaders::TRANSPARENT, TREES_QUEUE)
                              : std::make_shared<Material>(Shaders::LIT);
    material->Set(QStringLiteral("_OneSided"), 1.0f);
    switch (surface) {
    case StadiumBuilder::Surface::BOARDS:
        material->SetMainTexture(StadiumPictures::Tiled(&StadiumPictures::Boards));
        break;
    case StadiumBuilder::Surface::TREES:
        material->SetMainTexture(StadiumPictures::Tiled(&StadiumPictures::Trees));
        break;
    case StadiumBuilder::Surface::ROOF:
        material->SetMainTexture(StadiumPictures::Tiled(&StadiumPictures::Roof));
        break;
    case StadiumBuilder::Surface::WALL:
        material->SetMainTexture(StadiumPictures::Tiled(&StadiumPictures::Wall));
        break;
    default: // plain, or the stand's
        break;
    }
    return material;
}

} // namespace

std::vector<StadiumParts::Part> StadiumParts::Add(SceneObject* parent, StadiumBuilder& builder)
{
    std::vector<Part> parts;
    std::map<StadiumBuilder::Surface, std::shared_ptr<Material>> materials;
    for (const auto& [place, mesh] : builder.Take()) {
        const auto [side, surface] = place;
        std::shared_ptr<Material>& material = materials[surface];
        if (!material)
            material = MaterialFor(surface);
        const QString name = surface == StadiumBuilder::Surface::BOARDS ? QString(BOARDS) : QStringLiteral("Part");
        SceneObject* const object = SceneObject::Create(name, parent);
        // Each part gets its own copy, so that a change to one renderer's material leaves the
        // others alone.
        parts.push_back({side, surface, object->Add<MeshRenderer>(mesh, material->Copy())});
    }
    return parts;
}

MeshRenderer* StadiumParts::AddSky(SceneObject* parent)
{
    return SceneObject::Create(QStringLiteral("Sky"), parent)
        ->Add<MeshRenderer>(Dome(), std::make_shared<Material>(Shaders::TRANSPARENT, SKY_QUEUE));
}

void StadiumParts::Paint(MeshRenderer& sky, const View3DEnvironmentSettings& environment)
{
    // Captured as copies, because the texture keeps the function and may call it after this method
    // has returned.
    sky.SharedMaterial()->SetMainTexture(StadiumPictures::Tiled(
        [sky = environment.sky, haze = environment.light.Haze] { return StadiumPictures::Sky(sky, haze); }));
}
