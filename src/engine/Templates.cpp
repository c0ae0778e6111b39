/*
 * Maps resource paths to builder functions and makes object trees with them. Create and Prototype
 * both go through Build, which works in the workshop scene: Create then moves the tree to its
 * parent, while Prototype leaves it there and keeps a handle for later calls.
 */
#include "engine/Templates.h"

#include "engine/Log.h"
#include "engine/Scene.h"

#include <map>

namespace {

struct Template
{
    Templates::Builder builder;
    Handle<SceneObject> prototype;
};

std::map<QString, Template>& Registered()
{
    static std::map<QString, Template> s_Templates;
    return s_Templates;
}

} // namespace

void Templates::Register(const QString& path, Builder builder)
{
    // Registering a path again also clears its prototype's handle, so the next request builds with
    // the new function.
    Registered()[path] = {std::move(builder), {}};
}

SceneObject* Templates::Build(const QString& path)
{
    const auto found = Registered().find(path);
    if (found == Registered().end())
        return nullptr;
    SceneObject* root = SceneObject::Create(path.section(QLatin1Char('/'), -1), Scene::Workshop());
    try {
        found->second.builder(root);
    } catch (...) {
        // The caller never gets this root, so a half-built tree would stay in the workshop.
        root->Destroy();
        throw;
    }
    return root;
}

SceneObject* Templates::Create(const QString& path, SceneObject* parent)
{
    SceneObject* root = Build(path);
    if (root)
        root->SetParent(parent, SceneObject::Keep::LOCAL_PLACEMENT);
    return root;
}

const SceneObject* Templates::Prototype(const QString& path)
{
    const auto found = Registered().find(path);
    if (found == Registered().end())
        return nullptr;
    Handle<SceneObject>& prototype = found->second.prototype;
    // A builder that throws leaves the handle empty, and the next call tries again.
    if (!prototype)
        prototype = Build(path);
    return prototype;
}
