#include "board/CurrentAnimation.h"

#include "board/AnimatedBoardView.h"

int CurrentAnimation::GetCurrentAnimatedBoardFrame()
{
    const auto board = m_CurrentAnimatedBoardView.lock();
    return board ? board->m_CurrentFrame : 0;
}

int CurrentAnimation::GetCurrentAnimatedBoardNumberOfFrames()
{
    const auto board = m_CurrentAnimatedBoardView.lock();
    return board ? board->m_NumberOfFrames : 0;
}
