#pragma once

class PoseController;

namespace DialogController {

inline void OpenPosesDialog(PoseController*) {}
inline void ClosePosesDialog() {}

} // namespace DialogController
