#pragma once

class Object3DManipulator;

namespace DialogController {

inline void OpenBallManipulationDialog(Object3DManipulator*) {}
inline void CloseBallManipulationDialog() {}

} // namespace DialogController
