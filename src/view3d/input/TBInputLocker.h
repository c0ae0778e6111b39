#pragma once

#include "view3d/Board3DManager.h"

/// Keeps the hand from leading the 3D view's camera, as long as a pop-up needs it.
class TBInputLocker
{
public:
    static void ForceLock() { Board3DManager::Set3dNavigationEnabled(false); }
    static void ForceUnlock() { Board3DManager::Set3dNavigationEnabled(true); }
};
