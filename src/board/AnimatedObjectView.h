#pragma once

#include "board/AnimatedPlayerFrameModel.h"
#include "board/ObjectView.h"

#include <vector>

class AnimatedBoardView;
class Stroke;

/// An object's place on one board that can change from key frame to key frame. Every player, item and text is one; on a
/// static board it has no frames and behaves as a plain view.
class AnimatedObjectView : public ObjectView
{
public:
    using BodyOrientation = ::BodyOrientation;

    static constexpr float DISTANCE_OBJECTVIEW_SAME_POSITION = 0.2f; ///< reach of a drop's snapping
    static constexpr float MIN_DISTANCE_AERIAL = 0.2f;
    static constexpr float PLAYER_DISTANCE_POSSESSION = 1.1f;

    AnimatedObjectView(std::shared_ptr<ObjectModel> model, bool animated);

    /// One for each key frame of the board while the object takes part in the animation.
    std::vector<std::shared_ptr<AnimatedPlayerFrameModel>> m_FrameList;
    bool m_AddedToAnimation = false;
    const bool m_Animated;       ///< belongs to an animated board
    bool m_NotMovable;           ///< keeps one place in all key frames
    bool m_DecideAerial = false; ///< the last move may go through the air: ask the user
    bool m_ShowPlayerBodyOrientation = false;

    /// Appends a frame as a file or a copy has it.
    std::shared_ptr<AnimatedPlayerFrameModel> AddFrameFromFile(
        Vector3 position, float angle, bool inField, std::shared_ptr<Stroke> path, AnimatedBoardView& board,
        bool isFlying = false, BodyOrientation bodyOrientation = BodyOrientation::Front,
        AnimationAction::ACTION_TYPE action = AnimationAction::ACTION_TYPE::UNSET, bool actionIsMirrored = false,
        AnimationAction::ACTION_TYPE preAction = AnimationAction::ACTION_TYPE::UNSET);
    /// The same angle in every key frame.
    void SetAngleOfAllFrames(float angle);

    void DropPlayerInField(bool userInteraction, float x, float y, bool updateStrokes) override;
    void DropPlayerOutOfField(bool updateGameObject) override;

protected:
    void Mirror(bool vertically) override;
};
