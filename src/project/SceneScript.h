#pragma once

/// What the scripted user can do with board objects, and sees of them.
namespace SceneScript {

void Register();

} // namespace SceneScript
