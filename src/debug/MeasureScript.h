#pragma once

/// `call MeasureClip HOME 1 SOCCER_PASS`: plays that state of a player's body on him, in the 3D view of an animated
/// board, and measures it, his hands and feet as well. The script goes on when it is over.
namespace MeasureScript {

void Register();

} // namespace MeasureScript
