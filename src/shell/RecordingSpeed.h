#pragma once

/// How much slower than life the 3D view plays while it is recorded. Follows the pictures a second that exports have.
class RecordingSpeed
{
public:
    static constexpr float DEFAULT_VIDEO_QUALITY_FACTOR = 1.5f; ///< of 24 pictures a second
    inline static float VIDEO_QUALITY_FACTOR = DEFAULT_VIDEO_QUALITY_FACTOR;
};
