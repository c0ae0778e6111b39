#pragma once

#include <memory>

class AnimatedBoardView;

/// The last animated board that was on show. It stays while a static board is.
class CurrentAnimation
{
public:
    inline static std::weak_ptr<AnimatedBoardView> m_CurrentAnimatedBoardView;

    static void AnimatedBoardSelected(const std::shared_ptr<AnimatedBoardView>& board)
    {
        m_CurrentAnimatedBoardView = board;
    }
    static int GetCurrentAnimatedBoardFrame(); ///< 0 without a board
    static int GetCurrentAnimatedBoardNumberOfFrames();
};
