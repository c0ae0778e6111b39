#pragma once

/// Whether the ways that objects take from key frame to key frame are drawn at all. The 3D view shows them by people.
struct PathInk
{
    inline static bool isHidden = false;
};
