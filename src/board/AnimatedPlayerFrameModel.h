#pragma once

#include "board/AnimationAction.h"
#include "engine/Vectors.h"

#include <QUuid>

#include <cstdint>
#include <memory>
#include <vector>

class AnimatedBoardView;
class AnimatedObjectView;
class Stroke;

/// Which way a player's body points in a key frame, against its path. Stored by number.
enum class BodyOrientation
{
    Front = 0,
    Back = 1,
    RightFoot = 2,
    LeftFoot = 3,
    FreeAngle = 4 ///< as Front along a path; without one the frame's own angle
};

/// The state of one object in one key frame, with the path that it takes from there to the next one. Owned by the
/// object's view; the strokes belong to the board's ink.
class AnimatedPlayerFrameModel
{
public:
    std::shared_ptr<Stroke> m_AnimationStroke;                      ///< the path; none: the object stays
    std::shared_ptr<Stroke> m_AnimationStrokeEndSymbol;             ///< arrow head or screen bar
    std::vector<std::shared_ptr<Stroke>> m_AnimationModifiedStroke; ///< dashes, wave or double line
    ::BodyOrientation m_BodyOrientation = ::BodyOrientation::Front;
    AnimationAction::ACTION_TYPE m_3DAnimationPreAction = AnimationAction::ACTION_TYPE::UNSET;
    AnimationAction::ACTION_TYPE m_3DAnimationAction = AnimationAction::ACTION_TYPE::UNSET;
    bool m_IsActionMirrored = false;
    Vector3 m_Position;
    bool m_InField = false;
    float m_Angle = 0.0f;
    bool m_IsFlying = false;
    QUuid m_PossessedBallId;                                 ///< the ball that a player holds, as files say
    std::weak_ptr<AnimatedObjectView> potentialyPossessedBy; ///< who probably carries this ball; never stored
    bool m_UserInkPath = false;                              ///< the path was drawn by hand
    float m_AssociatedStrokeLength = 0.0f;
    float m_AssociatedStrokeLengthInkSpace = 0.0f;
    std::vector<float> m_AccLength; ///< length of the path up to each of its points

    bool Moves() const { return m_AnimationStroke != nullptr; }
    bool Flies() const { return m_IsFlying && Moves(); } ///< who stands doesn't, whatever a file says
    /// None while the user's setting leaves all balls free; what a file says outlasts that.
    QUuid PossessedBall() const;

    // ---- The path, in the ink of the object's own board. What was there before is erased.
    void SetStroke(AnimatedBoardView& board, std::shared_ptr<Stroke> path); ///< with its decoration
    void SetEndSymbolStroke(AnimatedBoardView& board, std::shared_ptr<Stroke> symbol);
    void RemovePath(AnimatedBoardView& board);               ///< with all that belongs to it
    void SetInField(AnimatedBoardView& board, bool inField); ///< off the field there is neither path nor ball
    /// Makes the arrow head or bar and, where the path's marks ask for it, the wave or the double line. Those that were
    /// there give way.
    void Decorate(AnimatedBoardView& board, bool dashed);
    void Measure(const AnimatedBoardView& board);

    /// Path, end and decoration.
    std::vector<std::shared_ptr<Stroke>> AllStrokes() const;
    /// Those that are to be seen: a decoration stands in the path's place.
    std::vector<std::shared_ptr<Stroke>> SeenStrokes() const;
    void SetTransparency(std::uint8_t transparency) const; ///< 0 opaque, 255 hidden

private:
    void RemoveDecoration(AnimatedBoardView& board);
};
