#pragma once

/// Game time. Real time moves it as the machine's clock does, but never by more than a third of a second a frame; a
/// fixed step makes runs repeatable; while recording, each picture moves it by exactly its share of a second.
class Clock
{
public:
    static float DeltaTime() { return s_DeltaTime; } ///< of this frame, in seconds
    static double Time() { return s_Time; }          ///< game seconds since the start
    static double RealTime(); ///< seconds since the start, also within a frame; follows a fixed step, if set
    static int FrameCount() { return s_FrameCount; }

    static int TargetFrameRate() { return s_TargetFrameRate; } ///< 30 until set; 1..120
    static void SetTargetFrameRate(int rate);

    /// Each frame takes 1 / target frame rate, however long it really took.
    static void SetFixedStep(bool fixed) { s_Fixed = fixed; }
    static bool HasFixedStep() { return s_Fixed; }
    /// Pictures a second while recording; 0 ends the recording.
    static void SetCaptureRate(float picturesPerSecond) { s_CaptureRate = picturesPerSecond; }
    static bool IsRecording() { return s_CaptureRate > 0.0f; }

private:
    friend class MainLoop;
    static void BeginFrame();

    inline static float s_DeltaTime = 0.0f;
    inline static double s_Time = 0.0;
    inline static double s_RealTime = 0.0; ///< at the start of this frame
    inline static int s_FrameCount = 0;
    inline static int s_TargetFrameRate = 30;
    inline static bool s_Fixed = false;
    inline static float s_CaptureRate = 0.0f;
};
