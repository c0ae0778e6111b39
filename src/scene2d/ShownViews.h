#pragma once

class BoardView;

/// Keeps the scene in step with the project: what the boards' data tells, it shows within the same call. Boards that
/// are not on show keep their scene objects, out of sight.
namespace ShownViews {

/// Once, when the 2D scene is built.
void Start();
/// Makes what a board from a file still lacks in the scene: that waits until someone looks.
void Complete(BoardView& board);

} // namespace ShownViews
