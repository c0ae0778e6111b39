#pragma once

#include "animation3d/AnimationActionData.h"
#include "board/AnimatedPlayerFrameModel.h"
#include "engine/AnimationCurve.h"
#include "engine/Handle.h"

class Animated3DObject;

/// What one object of the 3D view does between a key frame and the next: its way, how fast it goes there, and, for a
/// player, the actions on that way. Its object owns one for each key frame; that of the last is never played.
class Frame
{
public:
    using Action = AnimationActionData::Action;
    using ACTION_TYPE = AnimationAction::ACTION_TYPE;

    explicit Frame(std::shared_ptr<AnimatedPlayerFrameModel> model) : referenceTo2DFrame(std::move(model)) {}

    const std::shared_ptr<AnimatedPlayerFrameModel> referenceTo2DFrame;
    Frame* nextFrame = nullptr; ///< of the same object; none for the last
    bool isInField = false;
    bool isFlying = false;

    // ---- The way
    std::vector<Vector3> path; ///< one point: it stays
    float pathLength = 0.0f;
    std::vector<Vector3> backupPath; ///< as drawn on the board; players and balls move the ends

    void SetPath(std::vector<Vector3> newPath);
    void CreateBackupOfOriginalPath() { backupPath = path; }
    void RestoreOriginalPath() { SetPath(backupPath); }
    bool OriginalFrameHadMovement() const { return backupPath.size() > 1; }
    Vector3 GetFirstPoint() const { return path.empty() ? Vector3{} : path.front(); }
    Vector3 GetLastPoint() const { return path.empty() ? Vector3{} : path.back(); }
    void SetLastPoint(Vector3 point);
    void SetFirstPoint(Vector3 point, bool replace); ///< of a single point: it moves there, or the way begins there
    Vector3 GetStartingForwardDirection() const;     ///< none without a way

    // ---- Who has whom. Balls and players write it as they find one another.
    struct PassedThrough
    {
        Handle<Animated3DObject> otherObject{};
        float myPathPercentage = 0.0f; ///< where they are closest, on the way to this key frame
        float otherObjectPercentage = 0.0f;
        float minDistance = 0.0f;
        float finalDistance = 0.0f;
    };
    Handle<Animated3DObject> potentiallyPossessedObject; ///< the ball that this player may have at the beginning
    Handle<Animated3DObject> potentiallyPossessor;       ///< and the player who may have this ball
    bool isReceived = false;                             ///< the ball that this player passes, by another one
    std::optional<PassedThrough> objectPassedThrough;    ///< a ball that a goalkeeper lets by, and the other way round
    std::optional<BodyOrientation> overrideOrientation;

    // ---- A player's actions. Those of the next segment begin in this one.
    /// One that was chosen. In eight-bit mode, whoever reads it gets the one that stands in for it.
    class Choice
    {
    public:
        Choice(std::nullptr_t = nullptr) {}
        Choice(const Action* chosen, const AnimationActionData* catalogue);
        operator const Action*() const;
        const Action* operator->() const { return *this; }
        const Action* AsChosen() const { return m_Chosen; }

    private:
        const Action* m_Chosen = nullptr;
        const Action* m_InEightBits = nullptr;
    };
    Choice currentAction;
    Choice preAction;
    Choice nextAction;
    bool isCurrentActionMirred = false;
    bool isNextActionMirred = false;
    std::vector<const Action*> possibleActions;
    std::vector<const Action*> possiblePreActions;

    ACTION_TYPE GetCurrentActionType() const { return currentAction ? currentAction->type : ACTION_TYPE::UNSET; }
    ACTION_TYPE GetCurrentPreActionType() const { return preAction ? preAction->type : ACTION_TYPE::UNSET; }
    bool HasPreAction() const { return preAction && preAction->AntecipationTime() > 0.0f; }
    /// In which he is in the key frame itself: a ball that he hits on leaves him by the same one that it reaches him
    /// with.
    const Action* ActionAtStart() const
    {
        const bool hitsOn = preAction && preAction->ActionFrameSetup && preAction->ActionFrameSetup->isBallRebound;
        return hitsOn ? preAction : currentAction;
    }
    float GetFrameDelayTime() const;
    float GetFrameFinalAntecipationTime() const;
    /// None for what is not possible here.
    const Action* GetActionFromId(ACTION_TYPE id) const { return Find(possibleActions, id); }
    const Action* GetPreActionFromId(ACTION_TYPE id) const { return Find(possiblePreActions, id); }
    /// Takes the stored choice if it is possible, else what fits best by itself.
    void SetPlayerPossibleActionsAndAutomaticAction(const AnimationActionData& catalogue, Frame* previousFrame,
                                                    const Frame* ballFrame, const Frame* previousBallFrame,
                                                    ACTION_TYPE stored, bool isMirrored);
    void SetCurrentAction(const Action* action, Frame* previousFrame, bool isMirrored);
    void SetCurrentActionMirrored(Frame* previousFrame, bool isMirrored);
    void SetDefaultAction(Frame* previousFrame, bool isMirrored, bool isBallAerial = false);
    void SetPossiblePreActionsAndAutomaticPreAction(const AnimationActionData& catalogue,
                                                    const AnimationActionData::BlockSituation& situation,
                                                    ACTION_TYPE stored);

    // ---- The time it takes
    struct ActionTrigger
    {
        const Action* action;
        float doActionTimePercent; ///< of the segment's time
        bool isMirrored;
        bool antecipatedFromNextFrame;
    };
    float maxSpeed = 0.0f;
    float moveTime = 0.0f; ///< between the actions at both ends
    AnimationCurve speedCurve;
    float frameCalculatedTotalTime = 0.0f;
    std::vector<ActionTrigger> actionTriggers;
    const Action* partialAction = nullptr; ///< has begun before, so whoever starts here is in the middle of it

    struct CurveRequest
    {
        float startingSpeed = -1.0f; ///< -1: the full one, at once
        float maxSpeed = 0.0f;
        float finalSpeed = 0.0f;
        float totalTime = 0.0f;
        float startingDelay = 0.0f;
        bool forceStop = false;
        float antecipationTime = 0.0f; ///< for which it has arrived before the end
        bool stopOnAntecipation = false;
        bool ignoreGKDelayTimes = false;
        float acceleration = -1.0f; ///< -1: a quarter of the way's time; it stops three times as fast
        float timeMultiplier = 1.0f;
    };
    /// The area below the speed curve is the way; whoever asks for it makes both fit.
    void GenerateCurve(const CurveRequest& request);

    // ---- A ball's height over its way
    std::optional<AnimationCurve> heightCurve;

private:
    const AnimationActionData* m_Catalogue = nullptr; ///< that the actions are from

    static const Action* Find(const std::vector<const Action*>& actions, ACTION_TYPE id);
    void AddTriggers(const CurveRequest& request, float antecipationTime);
};
