#pragma once

#include "engine/Material.h"

/// The shadow on the ground of everyone and everything in the 3D view: beside its own material, each body has this one.
/// Drawn after the ground, before the bodies.
inline std::shared_ptr<Material> GroundShadow()
{
    static const std::shared_ptr<Material> material = [] {
        auto shadow = std::make_shared<Material>(Shaders::SHADOW, 1999);
        shadow->SetMainColor({0, 0, 0, 0.42f});
        return shadow;
    }();
    return material;
}
