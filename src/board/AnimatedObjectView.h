#pragma once

#include "board/AnimatedPlayerFrameModel.h"
#include "board/ObjectView.h"

#include <optional>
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

    bool IsPlaced() const { return m_InField || m_AddedToAnimation; } ///< on the field, or in any key frame

    /// Appends a frame as a file or a copy has it.
    std::shared_ptr<AnimatedPlayerFrameModel> AddFrameFromFile(
        Vector3 position, float angle, bool inField, std::shared_ptr<Stroke> path, AnimatedBoardView& board,
        bool isFlying = false, BodyOrientation bodyOrientation = BodyOrientation::Front,
        AnimationAction::ACTION_TYPE action = AnimationAction::ACTION_TYPE::UNSET, bool actionIsMirrored = false,
        AnimationAction::ACTION_TYPE preAction = AnimationAction::ACTION_TYPE::UNSET);
    // ---- Key frames. The board adds and deletes them for all its objects; the index names a frame that there is.
    std::shared_ptr<AnimatedPlayerFrameModel> AddNewFrame(AnimatedBoardView& board);
    /// Where the path from the key frame before leads, or else as that key frame. On the field as in the one that
    /// follows.
    void AddNewFrame(AnimatedBoardView& board, int frame);
    void DeleteFrame(AnimatedBoardView& board, int frame);
    void LeaveAnimation(AnimatedBoardView& board); ///< in all key frames, with all paths
    /// The path to the next key frame: what a hand drew there, between new ends, or else a straight one. None if the
    /// object is in the same place there; then nothing flies, either.
    void CreateStrokeToNextFrame(AnimatedBoardView& board, int frame);
    /// A hand drew this from the object on.
    bool OnStrokeStartedOver(const std::shared_ptr<Stroke>& stroke) override;
    void OnStrokeOverDeleted(AnimatedBoardView& board); ///< the path that a hand drew from the key frame on show
    std::shared_ptr<AnimatedObjectView> HeldBall(const AnimatedBoardView& board, int frame) const;
    bool ShowInkPath() const; ///< while it is played

    /// The same angle in every key frame.
    void SetAngleOfAllFrames(float angle);
    /// Turned by hand, to any angle. A player's counts in the key frame on show, any other object's in all.
    virtual void TurnTo(float angle);

    // ---- Where a player's body points, in degrees; Numbers::NONE is no angle. Views and frames keep 90 for the first
    // team and 270 for the second; what is drawn is 90 less. Along a path: 0 is right, 90 down.
    static float GetDefaultPlayerAngle(bool team1, bool forRender);
    float GetDefaultPlayerAngle(bool forRender) const;
    float GetBodyRotationForStaticBoard() const;
    float GetBodyRotationForFrame(int frame) const;
    float GetBodyRotationForPathAngle(float pathAngle, BodyOrientation orientation) const;
    /// Of the path from there, or in the last key frame of the path that led there.
    float GetPathAngleForFrame(int frame) const;
    float CalculatePathAngleForNextFrame(int frame) const; ///< how the frame's path sets out
    float CalculateAngleForPreviousFrame(int frame) const; ///< how the path before arrives
    /// Has the marker drawn as it is in the key frame on show, or on the static board.
    void RefreshCurrentBodyOrientation(bool resetValue);
    void ResetBodyOrientatinCurrentForCurrentFrame(bool onlyIfFree);
    void ResetBodyOrientatinForStaticBoard();
    inline static Event<AnimatedObjectView&, float> BodyTurned;

    // ---- Through the air or on the ground, and who carries a ball
    /// Whether the move from a key frame to the next may go through the air: it is long enough, and nobody carries the
    /// object.
    bool MayBeAerial(int frame);
    void SetAerialCallback(bool isAerial, bool editPreviousFrame); ///< the user's answer
    inline static Event<AnimatedObjectView&, const AnimatedPlayerFrameModel&> AerialChanged;
    /// The player or coach nearest to this object at the beginning of a key frame; at distance 0 he who holds it.
    std::shared_ptr<AnimatedObjectView> GetClosestPlayerAddTheBeginningOfFrame(int frame, float& closestDistance) const;
    /// Who has the ball at both ends of the move, if anyone. The frames keep it as potentialyPossessedBy.
    std::shared_ptr<AnimatedObjectView> EstimatePossessionByPlayerOnFrame(int frame);
    void EstimatePossessionByPlayerOnAllFrames();

    /// Close to where it was before or will be next: dropped exactly there.
    inline static Event<AnimatedObjectView&, Vector3> Snapped;
    void DropPlayerInField(bool userInteraction, float x, float y, bool updateStrokes) override;
    void DropPlayerOutOfField(bool updateGameObject) override;

protected:
    void Mirror(bool vertically) override;

private:
    void CalculateFrame(AnimatedBoardView& board, int frame);
    bool JoinsMoves(int frame) const; ///< without it, the one path before or after it leads all the way
    /// Key frames after this one in which the object stood at the place that it has left follow it, up to the first
    /// that differs. Gives the last one that did.
    int TakeFollowingFramesAlong(AnimatedBoardView& board, int frame, Vector3 oldPlace);
    std::optional<Vector3> SnappedToNeighbour(int frame, Vector3 place) const;
    bool IsBall() const { return ObjectModel::IsBall(m_ObjectType()); }
    bool IsPlayer() const { return m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER; }
    bool HasFrame(int frame) const { return frame >= 0 && frame < static_cast<int>(m_FrameList.size()); }
};
