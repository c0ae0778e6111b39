#pragma once

/// What the scripted user sees and does of the interface itself: open dialogs and pop-ups, the theme, and the standard
/// dialogs, which otherwise come up in the course of other things.
namespace InterfaceScript {

void Register();

} // namespace InterfaceScript
