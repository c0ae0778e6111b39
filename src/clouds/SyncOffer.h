#pragma once

#include "clouds/InStep.h"

/// What to do about a project or a squad that this device and another place may each have a version of. Nobody else
/// compares versions: lists, panels and transfers ask here.
struct SyncOffer
{
    enum class Way
    {
        NONE,
        UPLOAD,
        DOWNLOAD
    };
    enum class Reason
    {
        IN_STEP,         ///< or nowhere
        NEW,             ///< never in step, and only on one side
        NEWER,           ///< never in step, and different
        NOT_KEPT,        ///< the same, and nobody could bring back what it replaces
        FROM_THE_FUTURE, ///< the same, and its date says nothing
        CHANGED,         ///< on one side, since they were in step
        OLDER,           ///< the same, but by an older version, as from a backup
        CHANGED_ON_BOTH, ///< since they were in step
        DELETED_HERE,    ///< or moved
        CHANGED_THERE_DELETED_HERE,
        DELETED_THERE,
        FOREIGN,   ///< it lay here before the account came
        NAMESAKE,  ///< the project here belongs to another of this name
        SAME_NAME, ///< as another one here, for the other side: that one takes part
        LEFT_THERE ///< a squad that people had to be asked about, and is still the same
    };

    struct Version
    {
        qint64 size = 0;   ///< 0: not known, as of a squad in the library
        QDateTime changed; ///< invalid: not known
        QString hash = {}; ///< by the other side's rule; empty: not known
        QString id = {};   ///< the other side's for it; empty: not known
    };
    struct Question
    {
        std::optional<Version> here;
        std::optional<Version> there;
        std::optional<InStep::Note> note;
        std::function<QString()> hashHere; ///< reads the project, so it is called only where nothing else tells
        bool isKeptHere = true;            ///< what is replaced lies in the trash
        bool isKeptThere = true;           ///< the same, as an earlier version
        bool isNamesake = false;
        QDateTime now;
    };
    static SyncOffer For(const Question& question);

    /// Whether the other side's version is still the one that it was.
    static bool IsSameThere(const Version& now, const Version& before);
    /// Servers and file systems keep whole seconds at best.
    static bool IsSameSecond(const QDateTime& one, const QDateTime& other);
    /// Some drives and servers have several projects of one name. The one here belongs to the one that it was last in
    /// step with; where there is none, to the newest: the greatest of these.
    static std::pair<bool, QDateTime> RankOfNamesake(const InStep::Note* note, const QString& id,
                                                     const QDateTime& changed)
    {
        return {note && note->id == id, changed};
    }

    /// One side holds the better version, as far as is known.
    bool IsSuggested() const { return isTicked || reason == Reason::NOT_KEPT; }

    Way way = Way::NONE;
    Reason reason = Reason::IN_STEP;
    bool isTicked = false; ///< unless a person says otherwise
    // As far as is known, the other side has never had this version: no one replaces it unasked.
    bool isUnseenHere = false;
    bool isUnseenThere = false;
    bool isToBeNoted = false; ///< both are equal, and no note tells that
};
