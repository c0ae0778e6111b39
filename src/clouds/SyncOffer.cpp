/*
 * Weighs two versions of a project against the note of when they last matched, and tells which way
 * it should go, why, and whether unasked. SyncOffer::For is a ladder whose order matters: cases
 * with one side missing return early, so the later steps that rest on a note may read both sides.
 * Sizes and times come before the hash of the local project, because that one has to be read for
 * it.
 */
#include "clouds/SyncOffer.h"

#include <cstdlib>

namespace {

using Reason = SyncOffer::Reason;
using Version = SyncOffer::Version;
using Way = SyncOffer::Way;

// A size of 0 fits any other: 0 and 512 pass, 500 and 512 do not.
bool HaveSameLength(qint64 size, qint64 other)
{
    return size == other || size == 0 || other == 0;
}

bool IsChangedHere(const Version& here, const InStep::Note& note, const std::function<QString()>& hashHere)
{
    const InStep::Version now(here.size, here.changed);
    if (now.size != note.here.size)
        return true;
    // An unchanged time settles it without reading the project. A new time counts as a change
    // unless a hash proves the content to be the same.
    return now.changed != note.here.changed && (note.hash.isEmpty() || !hashHere || hashHere() != note.hash);
}

bool IsChangedThere(const Version& there, const InStep::Note& note)
{
    return !SyncOffer::IsSameThere(there, {note.there.size, note.there.Time(), note.hash});
}

/// Someone has deleted the one that was in step, and made another of its name.
bool IsAnother(const Version& there, const InStep::Note& note)
{
    return !there.id.isEmpty() && !note.id.isEmpty() && there.id != note.id;
}

bool IsOlder(const QDateTime& time, const InStep::Version& than)
{
    return time < than.Time() && !SyncOffer::IsSameSecond(time, than.Time());
}

/// A date that is not known is older than any.
Way ToNewer(const SyncOffer::Question& question)
{
    return question.there->changed > question.here->changed ? Way::DOWNLOAD : Way::UPLOAD;
}

Reason ReasonWithoutNote(const SyncOffer::Question& question, Way way)
{
    const bool isDownload = way == Way::DOWNLOAD;
    // Must come before NEW, which For ticks: a foreign project that the other side lacks would
    // otherwise go up unasked.
    if (question.here && question.note && question.note->isForeign)
        return Reason::FOREIGN;
    if (!question.here || !question.there)
        return Reason::NEW;
    if (!(isDownload ? question.isKeptHere : question.isKeptThere))
        return Reason::NOT_KEPT;
    return (isDownload ? question.there : question.here)->changed > question.now ? Reason::FROM_THE_FUTURE
                                                                                 : Reason::NEWER;
}

/// As far as they tell.
bool AreEqual(const SyncOffer::Question& question)
{
    const Version& here = *question.here;
    const Version& there = *question.there;
    return HaveSameLength(here.size, there.size) &&
           (SyncOffer::IsSameSecond(here.changed, there.changed) ||
            (!there.hash.isEmpty() && question.hashHere && question.hashHere() == there.hash));
}

} // namespace

bool SyncOffer::IsSameSecond(const QDateTime& one, const QDateTime& other)
{
    // msecsTo gives 0 for an invalid date, so validity is compared first; two unknown dates are
    // the same. Distance counts, not the digits: 12:00:00.900 and 12:00:01.100 match, 12:00:00 and
    // 12:00:01 do not.
    return one.isValid() == other.isValid() && std::llabs(one.msecsTo(other)) < 1000;
}

bool SyncOffer::IsSameThere(const Version& now, const Version& before)
{
    if (!now.hash.isEmpty() && !before.hash.isEmpty())
        return now.hash == before.hash;
    return HaveSameLength(now.size, before.size) && IsSameSecond(now.changed, before.changed);
}

SyncOffer SyncOffer::For(const Question& question)
{
    // These names bind by position and must follow the order of the fields in Question.
    const auto& [here, there, note, hashHere, isKeptHere, isKeptThere, isNamesake, now] = question;
    const bool isAnother = note && there && IsAnother(*there, *note);
    const bool wasLeftThere = note && note->IsLeftThere();
    // If the local one is gone and the other side has a new id, the note says nothing about that
    // file: it ends up as NEW, not as DELETED_HERE.
    const bool wasInStep = note && !note->isForeign && !wasLeftThere && (here || !isAnother);
    if (!here && !there)
        return {};
    if (isNamesake)
        return {Way::DOWNLOAD, Reason::NAMESAKE, false, false, true};
    if (!here && wasLeftThere && !isAnother && !IsChangedThere(*there, *note))
        return {Way::DOWNLOAD, Reason::LEFT_THERE, false, false, true};
    if (!here && wasInStep) {
        const bool isChanged = IsChangedThere(*there, *note);
        return {Way::DOWNLOAD, isChanged ? Reason::CHANGED_THERE_DELETED_HERE : Reason::DELETED_HERE, false, false,
                isChanged};
    }
    if (!there && wasInStep)
        return {Way::UPLOAD, Reason::DELETED_THERE, false, IsChangedHere(*here, *note, hashHere), false};

    // Another id makes both sides new, even where sizes and times still fit the note.
    const bool isNewHere = here && !(wasInStep && !isAnother && !IsChangedHere(*here, *note, hashHere));
    const bool isNewThere = there && !(wasInStep && !isAnother && !IsChangedThere(*there, *note));
    if (!isNewHere && !isNewThere)
        return {};
    if (isNewHere && isNewThere && AreEqual(question)) {
        SyncOffer inStep;
        inStep.isToBeNoted = true;
        return inStep;
    }
    if (wasInStep && isNewHere && isNewThere)
        return {ToNewer(question), Reason::CHANGED_ON_BOTH, false, true, true};
    if (wasInStep) {
        // Just one side is new here, and both exist. A backup put back here, older than the note,
        // gives UPLOAD and OLDER, not ticked; isUnseenThere is set as well if the other side keeps
        // no earlier versions.
        const bool isOlder = isNewHere ? IsOlder(here->changed, note->here) : IsOlder(there->changed, note->there);
        // An older version replaces a newer one unasked only where that is kept.
        return {isNewHere ? Way::UPLOAD : Way::DOWNLOAD, isOlder ? Reason::OLDER : Reason::CHANGED, !isOlder,
                isNewHere || (isOlder && !isKeptHere), isNewThere || (isOlder && !isKeptThere)};
    }
    const bool isForeign = note && note->isForeign; // so the account's own version is what he may want
    // For a foreign project, dates are not asked: if both sides have one, it is a download even
    // when the local one is newer.
    const Way way = !there ? Way::UPLOAD : !here || isForeign ? Way::DOWNLOAD : ToNewer(question);
    const Reason reason = ReasonWithoutNote(question, way);
    return {way, reason, reason == Reason::NEW || reason == Reason::NEWER, isNewHere, isNewThere};
}
