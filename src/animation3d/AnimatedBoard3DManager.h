#pragma once

/// Plays and records animated boards in the 3D view. Not there yet: only what the export settings tell it.
class AnimatedBoard3DManager
{
public:
    static constexpr float DEFAULT_VIDEO_QUALITY_FACTOR = 1.5f; ///< of 24 pictures a second
    /// Recording plays that much slower than life.
    inline static float VIDEO_QUALITY_FACTOR = DEFAULT_VIDEO_QUALITY_FACTOR;
};
