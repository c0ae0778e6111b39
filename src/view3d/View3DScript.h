#pragma once

#include "engine/Json.h"

class ObjectView;

/// What the scripted user sees of the 3D view.
namespace View3DScript {

void Register();
/// Where it stands there, for an entry of the state's "objects".
void AddPlace(Json& entry, const ObjectView& view);

} // namespace View3DScript
