#pragma once

#include "engine/SceneObject.h"

#include <functional>

/// Object trees that are made by a function registered under a resource path, such as "2D/Items/Cone".
class Templates
{
public:
    using Builder = std::function<void(SceneObject* root)>;

    static void Register(const QString& path, Builder builder);

    /// Builds the tree out of sight, then places it, so that creation handlers see the whole of it; they run inside
    /// this call. The root is named after the path's last piece. None for an unknown path.
    static SceneObject* Create(const QString& path, SceneObject* parent = nullptr);

    /// One hidden object per path, for those who only read from it: scale, yaw, shared materials. It stands outside
    /// the scene and its look-ups. None for an unknown path.
    static const SceneObject* Prototype(const QString& path);

private:
    static SceneObject* Build(const QString& path);
};
