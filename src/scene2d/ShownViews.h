#pragma once

/// Keeps the scene in step with the project: what the boards' data tells, it shows within the same call. Boards that
/// are not on show keep their scene objects, out of sight.
namespace ShownViews {

/// Once, when the 2D scene is built.
void Start();

} // namespace ShownViews
