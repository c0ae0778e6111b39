#pragma once

/// Keeps the hand from leading the 3D view's camera, as long as a pop-up needs it.
class TBInputLocker
{
public:
    static void ForceLock() {}
    static void ForceUnlock() {}
};
