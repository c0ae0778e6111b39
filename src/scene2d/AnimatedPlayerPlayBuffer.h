#pragma once

#include "board/AnimatedPlayerFrameModel.h"
#include "engine/Numbers.h"

/// Where an object is at one moment of playback, worked out before it starts.
struct AnimatedPlayerPlayBuffer
{
    int m_PlayFrame = 0; ///< within its key frame
    Vector3 m_PlayerPosition;
    bool m_InField = false;
    double m_PathAngle = 0.0;           ///< direction of travel, in degrees
    float m_TempAngle = Numbers::NONE;  ///< the body angle shown; none: not shown yet
    float m_PerecentInsideFrame = 0.0f; ///< 0 to 1
    bool m_IsFlying = false;
    BodyOrientation bodyOrientation = BodyOrientation::Front;
};
