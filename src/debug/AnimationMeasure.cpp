/*
 * Waits for playButtonPressed, plays the named state and counts frames and seconds until the body
 * leaves it. OnFrame drives this: it starts Play, which notes the beginning, and once playing is
 * set it watches the state. Clip events may report in between through the same two print methods,
 * which compare with what Play and GetInitialInfo stored.
 */
#include "debug/AnimationMeasure.h"

#include "engine/Clock.h"
#include "engine/Log.h"

#include <QLocale>

namespace {

QString Written(Vector3 v)
{
    return QStringLiteral("(%1, %2, %3)").arg(v.x, 0, 'f', 2).arg(v.y, 0, 'f', 2).arg(v.z, 0, 'f', 2);
}

} // namespace

void AnimationMeasure::OnFrame()
{
    AnimationController* const body = animator ? animator() : nullptr;
    if (playing) {
        const bool isInState = body && body->Current().Name == animName.toStdString();
        if (isInState) {
            ++animFrames;
            clipStarted = true;
        } else if (clipStarted || !body) {
            // The end counts only after the state was seen once, since it may not be current yet
            // when the watching begins. A body that is gone ends the measurement too.
            playing = playButtonPressed = false;
            PrintTime("Anim finished");
            PrintTransformInfo();
        }
    } else if (playButtonPressed && !m_Start.IsRunning() && body && rootObject) {
        // The press stays set while Play waits for the next frame, so the check of IsRunning keeps
        // a second start away.
        m_Start = StartTask(Play());
    }
}

Task AnimationMeasure::Play()
{
    Log::Info(QStringLiteral("Anim starting"));
    GetInitialInfo();
    animator()->Play(animName.toStdString());
    co_await Wait::NextFrame();
    playing = true;
    clipStarted = false;
    animFrames = 0;
    initialTIme = Clock::RealTime();
}

void AnimationMeasure::GetInitialInfo()
{
    // Takes the list out first and removes the markers of the last run, so they do not pile up.
    for (const ObjectInfo& info : std::exchange(measuringObjects, {}))
        if (info.visualHandle)
            info.visualHandle->Destroy();
    rootInitialPosition = rootObject->Position();
    rootInitialAngle = rootObject->Euler();
    for (const Handle<SceneObject>& object : objectsToGetPositionAndRotation) {
        SceneObject* const handle = SceneObject::Create(QStringLiteral("Handle") + object->Name);
        handle->SetPosition(object->Position());
        measuringObjects.push_back({handle, object, object->Position(), object->Euler()});
    }
}

// ---- What it says

void AnimationMeasure::PrintTransformInfo()
{
    for (const ObjectInfo& info : measuringObjects) {
        if (!info.objecToCheck)
            continue;
        const Vector3 position = info.objecToCheck->Position();
        const Vector3 angle = info.objecToCheck->Euler();
        Log::Info(QStringLiteral("Object: ") + info.objecToCheck->Name + QStringLiteral("\nDelta position: ") +
                  Written(position - info.position) + QStringLiteral("\nDelta angle: ") + Written(angle - info.angle) +
                  QStringLiteral("\nRelative to Root Position: ") + Written(position - rootInitialPosition) +
                  QStringLiteral("\nRelative to Root Angle: ") + Written(angle - rootInitialAngle));
        if (info.visualHandle)
            info.visualHandle->SetPosition(position);
    }
}

void AnimationMeasure::PrintTime(const char* moment) const
{
    Log::Info(QString::fromLatin1(moment));
    // Subtracted as doubles and only then narrowed, so a large clock value does not cost digits.
    const QString seconds = QLocale().toString(float(Clock::RealTime() - initialTIme), 'g', 7);
    Log::Info(QStringLiteral("Total time: %1 (%2 frames)").arg(seconds).arg(animFrames));
}

void AnimationMeasure::Report(const char* moment)
{
    PrintTime(moment);
    PrintTransformInfo();
}

void AnimationMeasure::ReportAfterFrame(const char* moment)
{
    // The time is taken now, the places at the end of the frame.
    PrintTime(moment);
    StartTask(PrintAfterFrame());
}

/// Once everything has moved.
Task AnimationMeasure::PrintAfterFrame()
{
    co_await Wait::EndOfFrame();
    PrintTransformInfo();
}
