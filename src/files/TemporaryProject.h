#pragma once

#include <memory>

/// The copy of the open project that is kept while the program is put aside. When the program ends meanwhile, the next
/// start goes on from there. Each sport has its own.
class TemporaryProject
{
public:
    /// At a pause. An unchanged tutorial needs no copy.
    static void TemporarySave();
    /// Back in the same run: the next start has nothing to go on with.
    static void ForgetTemporarySave();
    /// At the start. Does nothing when no copy waits; one that cannot be read leaves the new project open.
    static void OpenTemporarySave();

    static bool HasTemporarySave();
    /// It holds changes that are saved nowhere else.
    static bool IsTemporarySaveEdited();

private:
    inline static std::weak_ptr<void> s_Opening; ///< lives as long as the task, which may end by an error
};
