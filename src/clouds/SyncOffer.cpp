#include "clouds/SyncOffer.h"

#include <cstdlib>

namespace {

using Reason = SyncOffer::Reason;
using Version = SyncOffer::Version;
using Way = SyncOffer::Way;

/// Drives and servers keep whole seconds, some of them.
bool IsSameSecond(qint64 milliseconds, qint64 others)
{
    return std::llabs(milliseconds - others) < 1000;
}

bool HaveSameLength(qint64 size, qint64 other)
{
    return size == other || size == 0 || other == 0;
}

bool IsChangedHere(const Version& here, const InStep::Note& note, const std::function<QString()>& hashHere)
{
    const InStep::Version now(here.size, here.changed);
    if (now.size != note.here.size)
        return true;
    return now.changed != note.here.changed && (note.hash.isEmpty() || !hashHere || hashHere() != note.hash);
}

bool IsChangedThere(const Version& there, const InStep::Note& note)
{
    if (!there.hash.isEmpty() && !note.hash.isEmpty())
        return there.hash != note.hash;
    const InStep::Version now(there.size, there.changed);
    return !HaveSameLength(now.size, note.there.size) || !IsSameSecond(now.changed, note.there.changed);
}

bool IsOlder(const Version& version, const InStep::Version& than)
{
    const InStep::Version now(version.size, version.changed);
    return now.changed < than.changed && !IsSameSecond(now.changed, than.changed);
}

Way ToNewer(const SyncOffer::Question& question)
{
    const QDateTime here = question.here->changed;
    const QDateTime there = question.there->changed;
    return there.isValid() && (!here.isValid() || there > here) ? Way::DOWNLOAD : Way::UPLOAD;
}

Reason ReasonWithoutNote(const SyncOffer::Question& question, Way way)
{
    const bool isDownload = way == Way::DOWNLOAD;
    if (question.note) // that it is foreign
        return Reason::FOREIGN;
    if (!question.here || !question.there)
        return Reason::NEW;
    if (!(isDownload ? question.isKeptHere : question.isKeptThere))
        return Reason::NOT_KEPT;
    return (isDownload ? question.there : question.here)->changed > question.now ? Reason::FROM_THE_FUTURE
                                                                                 : Reason::NEWER;
}

} // namespace

bool SyncOffer::AreEqual(const Version& here, const Version& there, const std::function<QString()>& hashHere)
{
    if (!HaveSameLength(here.size, there.size))
        return false;
    if (here.changed.isValid() && there.changed.isValid() &&
        IsSameSecond(here.changed.toMSecsSinceEpoch(), there.changed.toMSecsSinceEpoch()))
        return true;
    return !there.hash.isEmpty() && hashHere && hashHere() == there.hash;
}

SyncOffer SyncOffer::For(const Question& question)
{
    const auto& [here, there, note, hashHere, isKeptHere, isKeptThere, isNamesake, now] = question;
    const bool wasInStep = note && !note->isForeign;
    if (!here && !there)
        return {};
    if (isNamesake)
        return {Way::DOWNLOAD, Reason::NAMESAKE, false, false, true};
    if (!here && wasInStep)
        return {Way::DOWNLOAD, Reason::DELETED_HERE, false, false, IsChangedThere(*there, *note)};
    if (!there && wasInStep)
        return {Way::UPLOAD, Reason::DELETED_THERE, false, IsChangedHere(*here, *note, hashHere), false};

    const bool isNewHere = here && !(wasInStep && !IsChangedHere(*here, *note, hashHere));
    const bool isNewThere = there && !(wasInStep && !IsChangedThere(*there, *note));
    if ((!isNewHere && !isNewThere) || (here && there && isNewHere && isNewThere && AreEqual(*here, *there, hashHere)))
        return {};
    if (wasInStep && isNewHere && isNewThere)
        return {ToNewer(question), Reason::CHANGED_ON_BOTH, false, true, true};
    if (wasInStep) {
        const bool isOlder = isNewHere ? IsOlder(*here, note->here) : IsOlder(*there, note->there);
        return {isNewHere ? Way::UPLOAD : Way::DOWNLOAD, isOlder ? Reason::OLDER : Reason::CHANGED, !isOlder, isNewHere,
                isNewThere};
    }
    const Way way = !there ? Way::UPLOAD : !here ? Way::DOWNLOAD : ToNewer(question);
    const Reason reason = ReasonWithoutNote(question, way);
    return {way, reason, reason == Reason::NEW || reason == Reason::NEWER, isNewHere, isNewThere};
}
