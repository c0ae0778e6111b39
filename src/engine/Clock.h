#pragma once

/// Game time. Real time moves it as the machine's clock does, but never by more than a third of a second a frame; a
/// fixed step makes runs repeatable; while recording, each picture moves it by exactly its share of a second.
class Clock
{
public:
    static float DeltaTime(); ///< of this frame, in seconds
    static float Time();      ///< game seconds since the start
    static double RealTime(); ///< seconds since the start, also within a frame; follows a fixed step, if set
    static int FrameCount();

    static int TargetFrameRate(); ///< 30 until set; 1..120
    static void SetTargetFrameRate(int rate);

    /// Each frame takes 1 / target frame rate, however long it really took.
    static void SetFixedStep(bool fixed);
    /// Pictures a second while recording; 0 ends the recording.
    static void SetCaptureRate(float picturesPerSecond);

private:
    friend class MainLoop;
    static void BeginFrame();
};
