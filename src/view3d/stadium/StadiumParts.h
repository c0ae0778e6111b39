#pragma once

#include "engine/Renderer.h"
#include "view3d/stadium/StadiumBuilder.h"

struct View3DEnvironmentSettings;

/// What a stadium's design becomes in the scene.
namespace StadiumParts {

struct Part
{
    StadiumBuilder::Quarter side;
    StadiumBuilder::Surface surface;
    MeshRenderer* renderer;
};
/// Advertising has a name of its own.
constexpr QLatin1StringView BOARDS{"Boards"};
std::vector<Part> Add(SceneObject* parent, StadiumBuilder& builder);

MeshRenderer* AddSky(SceneObject* parent);
void Paint(MeshRenderer& sky, const View3DEnvironmentSettings& environment);

} // namespace StadiumParts
