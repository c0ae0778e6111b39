#pragma once

#include "engine/Event.h"

#include <QString>

#include <functional>
#include <vector>

/// One frame after the other, always in the same order, always on the main thread: input snapshot; frame steps; tasks
/// waiting for the next frame or for time; late steps; drawing; tasks waiting for the end of the frame. Tests and the
/// scripted user call StepFrame() themselves, the program's window does it from a timer.
class MainLoop
{
public:
    /// From within a frame, as the event loop of a system dialog may ask for, it does nothing.
    static void StepFrame();
    /// Told in each frame when everything has moved: the window draws now.
    inline static Event<> Drawing;
    /// Until this is over nothing is drawn: whoever brings the program up shows it when it is complete.
    static void HoldPicture(bool hold) { s_IsPictureHeld = hold; }
    static bool IsPictureHeld() { return s_IsPictureHeld; }
    /// Does what the first picture need not wait for: right after it, later on at once.
    static void AfterFirstPicture(std::function<void()> action);

    // The program's life, as the system tells it.
    inline static Event<> Paused; ///< window hidden or minimised, or the session ends
    inline static Event<> Resumed;
    inline static Event<> Quitting;
    /// A file's path, or a link: dropped on the window, or given to a start of the program, this or a later one.
    inline static Event<const QString&> HandedOver;

    static void SetPaused(bool paused);
    /// Runs the Quitting handlers once, then ends the event loop. Also when a signal or the display ends the program,
    /// after a pause.
    static void Quit();
    /// At the very end, when nothing moves any more: lets requests and tasks go on until it is over, for three seconds
    /// at most.
    static void AwaitLast(const std::function<bool()>& isOver);
    /// What the window's close button does.
    inline static void (*CloseWindow)() = Quit;

private:
    inline static bool s_Stepping = false;
    inline static bool s_IsPictureHeld = false;
    inline static std::vector<std::function<void()>> s_AfterFirstPicture;
    inline static bool s_Paused = false;
    inline static bool s_Quitting = false;
};
