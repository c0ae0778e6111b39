/*
 * Steps the program frame by frame and carries it through pause and end. StepFrame moves clock,
 * input, requests, scene and tasks before it draws, and frees destroyed objects last. Static flags
 * stop nested frames and repeated pauses or quits.
 */
#include "engine/MainLoop.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/RunningTask.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/WebRequest.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QScopeGuard>
#include <QThread>

void MainLoop::StepFrame()
{
    if (s_Stepping)
        return;
    s_Stepping = true;
    const auto done = qScopeGuard([] { s_Stepping = false; });

    Clock::BeginFrame();
    Input::TakeSnapshot();
    WebRequest::StepFrame();
    Scene::StepFrame();
    RunningTask::StepFrame();
    Scene::StepLateFrame();
    if (!s_IsPictureHeld) {
        SceneRenderer::DrawTargets(); // before the window's pictures, which may show them
        Drawing();
        // The list is emptied before the actions run. So each runs once, and one that holds the
        // picture again can queue more without disturbing this loop.
        for (const auto& action : std::exchange(s_AfterFirstPicture, {}))
            action();
    }
    RunningTask::StepEndOfFrame();
    Scene::FreeDestroyed();
}

void MainLoop::AfterFirstPicture(std::function<void()> action)
{
    if (s_IsPictureHeld)
        s_AfterFirstPicture.push_back(std::move(action));
    else
        action();
}

void MainLoop::SetPaused(bool paused)
{
    // At the end the window hides, too. What someone refused to save then is not kept.
    if (s_Quitting || std::exchange(s_Paused, paused) == paused)
        return;
    (paused ? Paused : Resumed)();
}

void MainLoop::Quit()
{
    if (std::exchange(s_Quitting, true))
        return;
    Quitting();
    QCoreApplication::exit();
}

void MainLoop::AwaitLast(const std::function<bool()>& isOver)
{
    constexpr int PATIENCE = 3000; // milliseconds
    constexpr int PAUSE = 5;
    for (const QDeadlineTimer end(PATIENCE); !isOver() && !end.hasExpired(); QThread::msleep(PAUSE)) {
        // The clock has to go on, or tasks that wait for time would never get there. Input, scene
        // and drawing stand still.
        Clock::BeginFrame();
        WebRequest::StepFrame();
        RunningTask::StepFrame();
    }
}
