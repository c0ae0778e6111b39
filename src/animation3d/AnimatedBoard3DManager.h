#pragma once

#include "animation3d/Animated3DObject.h"
#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/Task.h"

class Animated3DBall;
class Animated3DPlayer;
class Static3DObject;

/// Plays the current board in the 3D view. A key frame takes as long as its slowest object needs, in whole pictures of
/// a video; everyone else takes his time. On a static board everyone just stands as the board says.
class AnimatedBoard3DManager : public Component
{
public:
    static AnimatedBoard3DManager* instance(); ///< none before the 3D view first opens

    void AddObject(SceneObject* object, const std::shared_ptr<AnimatedObjectView>& view);
    void InitializeAnimation(); ///< when all objects are there, in their sizes
    void CleanUp();             ///< they are about to go

    // ---- What is shown
    inline static int currentFrame = 0;
    inline static int numberOfFrames = 0; ///< 0 on a static board
    inline static bool isPlaying = false;
    inline static float elapsedTime = 0.0f; ///< of the key frame that is played, in its own seconds
    inline static Event<int> FrameShown;    ///< another key frame
    inline static float pictureTime = 0.0f; ///< by which bodies will move on when everyone has gone his way
    inline static Event<> Changed;          ///< another key frame, or it began, paused, went on or ended

    void SetFrame(int frame); ///< held within those that there are; ends a pause
    /// From one key frame to another, where it rests for a second. Gives the seconds that this will take.
    float PlayFrameInterval(int startFrame, int endFrame);
    void SetPaused(bool paused);
    void SetSpeed(float speed);
    void StopAnimation(); ///< wherever everyone is
    /// Films the whole board as it plays, with a second of rest before and after, and says how it went. Ends in silence
    /// when the user has enough of it, or leaves the view. What the path may be: VideoOutput::Create().
    static Task RecordVideo(QString path);
    inline static bool isExportingVideo = false;
    void Set8bitMode(bool active); ///< of all players and balls

    // ---- What players do
    const std::vector<Handle<Animated3DObject>>& GetAnimatedObjects() const { return animatedObjects; }
    std::vector<Animated3DPlayer*> Players() const;
    std::vector<Animated3DBall*> Balls() const;
    void InitializeAutomaticAndPossibleActions();
    void AdjustBallPaths();
    void RenewPossession(); ///< a hand moved a ball, or raised it
    /// From the board's own ways on, after someone chose another action or everyone changed his size.
    void RecalculatepathsAndActions();
    /// The one that lies nearest in a key frame; a ball that moves counts as nearer than any that does not.
    static Animated3DBall* GetClosestBall(Vector3 place, int frame);
    static bool IsTakenOnBoard(const Animated3DBall& ball, int frame); ///< the 2D board says who has it

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    class Filming;
    Task Film(QString path, bool& isWhole);
    float GetLongestTime(int frame, bool forceDeacceleration);
    float CalculateFrameTiming(int frame, bool forceDeacceleration);
    void SetTotalTime(int frame, float time, bool forceDeacceleration);
    bool WillDeaccelerate(const Animated3DObject& object, int frame) const;
    void BeginSegment(bool isFirstOfPlay);
    void Advance(float seconds);
    void StepBodies(float seconds);
    void Idle(float seconds);
    void Rest();
    void ShowHeights();
    void InitializeObjectsFrames();

    std::vector<Handle<Animated3DObject>> animatedObjects;
    std::vector<Handle<Static3DObject>> staticObjects;

    int m_EndFrame = 0;
    bool m_IsMoving = false; ///< a segment is played; otherwise it is about to begin, or all are done
    float m_Hold = 0.0f;     ///< seconds that the last key frame still rests

    TaskHandle m_Film;

    float m_IdleCooldown = 0.0f;
    std::vector<Handle<Animated3DPlayer>> m_IdleQueue; ///< who has not moved yet in this round
};
