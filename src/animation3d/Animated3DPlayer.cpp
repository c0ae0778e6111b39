#include "animation3d/Animated3DPlayer.h"

void Animated3DPlayer::InitializePose() {}
