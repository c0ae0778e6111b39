#include "animation3d/PoseController.h"

void PoseController::SetPose(int) {}
