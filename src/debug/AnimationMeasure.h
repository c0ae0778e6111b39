#pragma once

#include "engine/AnimationController.h"
#include "engine/Component.h"
#include "engine/SceneObject.h"

#include <QString>

#include <functional>

/// Measures a state of a body while that plays: how long it takes, when it meets or lets go of a ball, and how far
/// parts of it move and turn meanwhile. Says so in the log.
class AnimationMeasure : public Component
{
public:
    std::function<AnimationController*()> animator; ///< none: the body is gone
    QString animName;
    std::vector<Handle<SceneObject>> objectsToGetPositionAndRotation;
    Handle<SceneObject> rootObject; ///< places count from where it was
    bool playButtonPressed = false; ///< set this to begin; it is off again when everything is measured
    bool IsPlaying() const { return playing; }

    // When the clips of the body say so.
    void HoldBoth() { Report("Hold Ball"); }
    void BlocksBall() { Report("Blocks Ball"); }
    void DistBall() { ReportAfterFrame("Dist Ball"); }
    void ReleaseBall() { ReportAfterFrame("Release Ball"); }

protected:
    void OnFrame() override;

private:
    struct ObjectInfo
    {
        Handle<SceneObject> visualHandle; ///< stays where the object was last measured
        Handle<SceneObject> objecToCheck;
        Vector3 position; ///< at the beginning
        Vector3 angle;
    };
    Task Play();
    void GetInitialInfo();
    void PrintTransformInfo();
    void PrintTime(const char* moment) const;
    void Report(const char* moment);
    void ReportAfterFrame(const char* moment);
    Task PrintAfterFrame();

    TaskHandle m_Start;
    double initialTIme = 0.0;
    bool playing = false;
    bool clipStarted = false;
    int animFrames = 0;
    std::vector<ObjectInfo> measuringObjects;
    Vector3 rootInitialPosition;
    Vector3 rootInitialAngle;
};
