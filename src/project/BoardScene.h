#pragma once

/// The 2D scene, complete with what works on it. The scene itself (Scene2d) knows nothing of hands and tools: what it
/// and the boards tell, this hands on to them.
namespace BoardScene {

/// Once, before any other view.
void Build();

} // namespace BoardScene
