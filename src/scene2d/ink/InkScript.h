#pragma once

/// The scripted user's ink: operations for tools and strokes, and the strokes in the state.
namespace InkScript {

void Register();

} // namespace InkScript
