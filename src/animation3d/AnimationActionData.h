#pragma once

#include "board/AnimationAction.h"
#include "board/TeamModel.h"
#include "engine/Vectors.h"

#include <memory>
#include <optional>
#include <vector>

/// Around the key frame that an action belongs to, in seconds, metres and metres a second.
struct FrameTime
{
    enum class BALL_OFFSET_DIRECTION
    {
        PLAYER_FORWARD = 0,
        PLAYER_PATH = 1
    };
    enum class BALL_OFFSET_PLAYER_FRAME
    {
        INCOMING = 0,
        OUTGOING = 1 ///< what counts is where the player goes next
    };

    // In eight-bit mode those with "8bit" in their names count instead, unless they are as here.
    float antecipationTime = 0.0f; ///< it begins so long before
    float antecipationTime8bit = -1.0f;
    float delayTime = 0.0f; ///< and lasts so long after; then the player moves on
    float delayTimeEightBit = -1.0f;
    bool hasInSpeed = true;
    float inPlayerSpeed = 0.0f;
    bool hasActionSpeed = true;
    float actionSpeed = 0.0f;
    bool hasOutSpeed = true;
    float outPlayerSpeed = 0.0f;
    Vector2 deltaPath{}; ///< how far the action itself carries the player: along his path, and to its side
    Vector2 deltaPath8bit{};
    bool missPotentialBallPossession = false;
    bool holdsBallInTheBeginning = false;
    bool holdsBallInTheEnd = false;
    bool isBallRebound = false;
    float ballAntecipationTime = 0.0f;      ///< the ball is there so long before
    float ballAntecipationTime8bit = -1.0f; ///< alone of all it counts in any case: the ball is not there sooner
    Vector2 positionOffeset{};              ///< of the ball that arrives: to the player's side, and before him
    Vector2 positionOffeset8bit{-1, -1};
    BALL_OFFSET_DIRECTION ballOffsetDirection = BALL_OFFSET_DIRECTION::PLAYER_FORWARD;
    BALL_OFFSET_PLAYER_FRAME ballOffsetPlayerFrame = BALL_OFFSET_PLAYER_FRAME::INCOMING;
    float ballReboundMaxSpeedFactor = 1.0f; ///< of the ball that leaves
    float ballDelayTime = 0.0f;             ///< it leaves so long after
    float minOutgoingAngleInRad = 0.0f;
    float minEndOfFrameAngleInRad = -1.0f; ///< at which it comes down at least; 0 or less: any
    Vector2 ballOutgoingPositionOffser{};  ///< before the player, and to his side
    BALL_OFFSET_DIRECTION ballOutgoingOffsetDirection = BALL_OFFSET_DIRECTION::PLAYER_FORWARD;
    float forceFinalHeight = -1.0f; ///< where the ball's way ends, such as a basket; -1: anywhere
    bool dropBallInTheEnd = false;

    float GetAntecipationTime() const;
    float GetDelayTime() const;
    float GetBallAntecipationTime() const;
    float GetBallDelayTime() const { return std::max(ballDelayTime, 0.0f); }
    Vector2 GetPositionOffset() const;
};

/// What players in the 3D view can do, with a ball and without: when each action is possible, how long it takes, how
/// fast the player is in it, and where he meets the ball. There is one catalogue for each kind of player; newer ones
/// can come from the network, so names and numbers are those that they are written with.
class AnimationActionData
{
public:
    using ACTION_TYPE = AnimationAction::ACTION_TYPE;

    static constexpr float PACE = 0.5f; ///< speeds of actions are given in these, and bodies take theirs so

    enum class TRIGGER_TYPE
    {
        ACTION = 0,
        PASS = 1,
        PRE_ACTION = 2, ///< for a ball that arrives with a key frame, such as a goalkeeper's
        MOTION = 3,
        NONE = 999
    };
    enum class CONDITION_VALUE
    {
        YES = 0,
        NO = 1,
        ANY = 999
    };
    struct BallHeightForModelAction
    {
        TeamModel::PLAYER_3D_MODEL model = TeamModel::PLAYER_3D_MODEL::ADULT_MALE;
        float height = 0.0f; ///< above a ball on the ground
    };

    /// What has to be so for a player to choose an action in a key frame.
    struct AnimationConditions
    {
        using enum CONDITION_VALUE;
        CONDITION_VALUE movementOnPreviousFrame = ANY;
        CONDITION_VALUE movementOnCurrentFrame = ANY;
        CONDITION_VALUE possessionOnStartOfPreviousFrame = ANY;
        CONDITION_VALUE possessionOnCurrentFrame = ANY;
        CONDITION_VALUE possessionOnEndOfNextFrame = ANY;
        CONDITION_VALUE holdsBallOnCurrentFrame = NO;
        CONDITION_VALUE ballMovesOnPreviousFrame = ANY;
        CONDITION_VALUE ballMovesOnCurrentFrame = ANY;
        CONDITION_VALUE isAerialBallFrame = ANY;
        CONDITION_VALUE appliableToGoalkeeper = ANY; ///< only kept: each kind of player has his own catalogue
    };
    struct PreAcionConditions
    {
        using enum CONDITION_VALUE;
        CONDITION_VALUE missesBall = NO;
        CONDITION_VALUE ballShallIncomeFromPass = YES;
        CONDITION_VALUE alreadyHadThisBallPossession = ANY;
        CONDITION_VALUE wasAlreadyHoldingThisBall = NO;
        CONDITION_VALUE ballLeavesOverNet = ANY;
        float minDistance = -1.0f;      ///< that the goalkeeper runs
        float maxDistance = -1.0f;      ///< -1: any
        float extendedDistance = -1.0f; ///< by hand, up to here
    };

    /// A player in a key frame, as the conditions see him.
    struct Situation
    {
        bool hasPossessionOnPreviousFrame = false;
        bool hasPossessionOnCurrentFrame = false;
        bool possessingBallIsMovingOnPreviousFrame = false;
        bool possessingBallIsMovingOnCurrentFrame = false;
        bool hasPosssessionOnNextFrame = false;
        bool movingOnPreviousFrame = false;
        bool movingOnCurrentFrame = false;
        bool holdsBallIntheBeginningOfFrame = false;
        bool firstFrame = false;
        bool lastFrame = false;
        bool hasPreAction = false;
        bool isBallOnFrameAerialFrom2D = false;
    };
    /// A goalkeeper whom a ball may reach with a key frame.
    struct BlockSituation
    {
        float distance = 0.0f;
        bool potentiallyGainsPossession = false;
        bool potentiallyMissesBlock = false;
        bool firstFrame = false;
        bool lastFrame = false;
        bool mayBeRebound = false;
        bool incomingBallWasPassed = false;
        bool alreadyHadThisBallPossession = false;
        bool wasHoldingThisBall = false;
        bool ballLeavesOverNet = false; ///< in the key frame that it reaches him with
        // Only for what he does by himself:
        bool isBallComing = false;
        bool isBallAerial = false;
        bool movesAcross = false; ///< the ball's way, not along it
    };

    struct Action
    {
        ACTION_TYPE type = ACTION_TYPE::UNSET;
        ACTION_TYPE eightBitFallback = ACTION_TYPE::UNSET; ///< what he does instead in eight-bit mode
        TRIGGER_TYPE triggeType = TRIGGER_TYPE::NONE;
        QString animationStateName{}; ///< of the player's AnimationController
        float actionHeightEightBit = -1.0f;
        std::vector<BallHeightForModelAction> actionHeight{};         ///< at which the player meets the ball
        std::vector<BallHeightForModelAction> actionOutgoingHeight{}; ///< at which it leaves him; none: the same
        std::optional<FrameTime> ActionFrameSetup{};
        std::vector<AnimationConditions> actionConditions{}; ///< one of them has to hold; none: it is always possible
        std::vector<PreAcionConditions> preAcionConditions{};
        bool isAerialAction = false;
        bool aerialActionDrop = false; ///< the ball is let fall
        bool canBeSetAutomatically = false;
        int priority = 0; ///< the lowest is chosen by itself
        bool appliableToFirstFrame = true;
        bool appliableToLastFrame = false;
        QString debugInfo{};

        bool HasConditions(const Situation& situation) const;
        bool HasPreActionConditions(const BlockSituation& situation) const;
        bool CanPreActionBeSetAutomatically(const BlockSituation& situation) const;
        float GetInitialHeightForPlayerModel(TeamModel::PLAYER_3D_MODEL model) const;
        float GetFinalHeightForPlayerModel(TeamModel::PLAYER_3D_MODEL model) const;
        /// It takes him somewhere, such as a dive.
        bool Travels() const { return ActionFrameSetup && !(ActionFrameSetup->deltaPath == Vector2{}); }
        bool IsBallMiss() const { return ActionFrameSetup && ActionFrameSetup->missPotentialBallPossession; }
        bool IsShotAtBasket() const { return ActionFrameSetup && ActionFrameSetup->forceFinalHeight > 0.0f; }
        bool HoldsBallInTheBeginning() const { return ActionFrameSetup && ActionFrameSetup->holdsBallInTheBeginning; }
        bool HoldsBallInTheEnd() const { return ActionFrameSetup && ActionFrameSetup->holdsBallInTheEnd; }
        float AntecipationTime() const { return ActionFrameSetup ? ActionFrameSetup->GetAntecipationTime() : 0.0f; }
        float DelayTime() const { return ActionFrameSetup ? ActionFrameSetup->GetDelayTime() : 0.0f; }
    };

    std::vector<Action> actions; ///< of two of one type, the first counts
    /// In other sports: nobody is offered its actions, but who is named one in a key frame does it.
    std::shared_ptr<const AnimationActionData> soccer;
    int version = 0;
    QString definitionId;

    /// None for what the catalogue lacks. Pointers to actions hold as long as the catalogue.
    const Action* GetActionForId(ACTION_TYPE id) const;
    std::vector<const Action*> GetPossibleAnimationActions(const Situation& situation,
                                                           ACTION_TYPE named = ACTION_TYPE::UNSET) const;
    std::vector<const Action*> GetPossiblePreActions(const BlockSituation& situation,
                                                     ACTION_TYPE named = ACTION_TYPE::UNSET) const;

    QByteArray SerializeToJson() const;
    /// None for what is no catalogue, or an empty one.
    static std::shared_ptr<AnimationActionData> DeserializeFromJson(const QByteArray& json);
};
