#pragma once

#include "engine/Task.h"

#include <memory>

/// The copy of the open project that is made when the program is put aside, and now and then before. The next start
/// goes on from there, unless its work was saved, another project was opened, or someone left the program in order.
/// Each sport has its own.
class TemporaryProject
{
public:
    /// At a pause. An unchanged tutorial needs no copy.
    static void TemporarySave();
    /// For as long as the program runs: a crash or an empty battery costs little more than the last minute's work.
    static Task SaveNowAndThen();
    /// Back in the same run. The copy counts on: after a crash it is what is left.
    static void GoOn() { s_IsPutAside = s_HasEnded = false; }
    /// The open project has another file now, or none: so has the copy, or saving after a crash would write over what
    /// is in the old place.
    static void NoteFile();
    /// The next start has nothing to go on with.
    static void ForgetTemporarySave();
    /// The end of the program. Whoever ends it while it is put aside wants to go on.
    static void ForgetUnlessPutAside();
    /// At the start. Does nothing when no copy waits; one that cannot be read leaves the new project open.
    static void OpenTemporarySave();

    static bool HasTemporarySave();
    /// It holds changes that are saved nowhere else.
    static bool IsTemporarySaveEdited();

private:
    static bool Save();
    /// Where nobody has to open it: it may be what has ended the program at two starts.
    static void PutAmongProjects();

    inline static bool s_IsOwn = true; ///< the copy; later it may be a second window's
    inline static bool s_IsPutAside = false;
    inline static bool s_HasEnded = false;
    inline static bool s_HasLentChanges = false; ///< the copy holds what was being typed, and may be refused since
    inline static std::weak_ptr<void> s_Opening; ///< lives as long as the task, which may end by an error
};
