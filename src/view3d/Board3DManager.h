#pragma once

/// The 3D view. Not there yet: nothing to navigate in.
class Board3DManager
{
public:
    static void Set3dNavigationEnabled(bool) {}
};
