#pragma once

#include "board/AnimatedObjectView.h"
#include "scene2d/AnimatedPlayerPlayBuffer.h"

class AnimationCurve;
class ObjectGameObject;
class PlayerGameObject;

/// What one object of a board does in a playback: worked out in full before it begins, then shown moment by moment.
class PlayedObject
{
public:
    /// The object has its token in the scene by now.
    explicit PlayedObject(std::shared_ptr<AnimatedObjectView> view);

    /// Appends the moments of a key frame; nothing when the object is not in the animation. In the order of the key
    /// frames, since each path goes on from where the one before ended.
    void PrepareToPlay(int playFrames, int frame);
    /// Numbers of all the playback's moments.
    void PlayRenderFrame(int playFrame, int previousPlayFrame);
    /// After the last moment.
    void ClearPlayBuffer();

    AnimatedObjectView& View() const { return *m_View; }
    const std::vector<AnimatedPlayerPlayBuffer>& m_PlayBufferList() const { return m_Moments; }

    /// How the object gathers and loses speed in a key frame.
    static const AnimationCurve& GetAnimationurveForFrame(const AnimatedObjectView& view, int frame);

private:
    void Stand(int frame, int playFrames);
    void Move(int playFrames, int frame);

    std::shared_ptr<AnimatedObjectView> m_View;
    Handle<ObjectGameObject> m_Component;
    Handle<PlayerGameObject> m_Token; ///< the same, of a player
    std::vector<AnimatedPlayerPlayBuffer> m_Moments;
};
