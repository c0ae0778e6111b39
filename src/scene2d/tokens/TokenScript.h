#pragma once

/// What the scripted user can do to players' tokens: looks, bibs and lights, before the dialogs for them exist.
namespace TokenScript {

void Register();

} // namespace TokenScript
