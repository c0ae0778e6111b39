#include "board/PlaySpeeds.h"

#include "engine/Numbers.h"

// Compares factors, not speeds: 0.75 lies midway between 0.5 and 1, and the strict comparison
// keeps the earlier index, 1.
int PlaySpeeds::GetClosestSpeedIndex(float speedFactor)
{
    int best = -1;
    float smallest = Numbers::NONE;
    for (int i = 0; i < PLAY_FRAME_MODE_COUNT; ++i)
        if (const float distance = std::fabs(GetSpeedFactor(i) - speedFactor); distance < smallest) {
            best = i;
            smallest = distance;
        }
    return best;
}
