/*
 * Checks which way SyncOffer::For would copy a project, for what reason, and whether the offer is
 * ticked beforehand. A table of short texts is turned into versions and notes by VersionOf, and
 * Expect builds a question from each row and compares the answer. The other two tests change a
 * single question step by step, so the order of their lines matters.
 */
#include "clouds/SyncOffer.h"

#include <gtest/gtest.h>

namespace {

using Reason = SyncOffer::Reason;
using Way = SyncOffer::Way;

// The clock of all questions. Versions are saved on the same day, so one at nine lies in the past
// and one at 13:00 in the future.
const QDateTime NOW(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);

/// "a9" is the version "a", saved at nine.
std::optional<SyncOffer::Version> VersionOf(const char* text, bool hasHash)
{
    // No text stands for a project that is not on this side.
    if (!text)
        return std::nullopt;
    // The second character is the hour: "b3" is saved at 3:00, "b+" at 13:00, an hour after NOW,
    // and "b?" has no valid time.
    const QDateTime time(NOW.date(), QTime(text[1] == '+' ? 13 : text[1] - '0', 0), Qt::UTC);
    // All are equally long, as encrypted ones often are.
    return SyncOffer::Version{64, text[1] == '?' ? QDateTime() : time, hasHash ? QString(QChar(text[0])) : QString()};
}

// One row of the table: what is on both sides now, what was there when they were last in step, and
// the expected offer. If hereWas is set, thereWas must be too, since Expect reads both.
struct Case
{
    const char* here;
    const char* there;
    const char* hereWas; ///< when they were in step; null: never
    const char* thereWas;
    Way way;
    Reason reason;
    bool isTicked;
};

void Expect(const Case& c, bool hasHash)
{
    SyncOffer::Question question;
    question.here = VersionOf(c.here, false);
    question.there = VersionOf(c.there, hasHash);
    if (c.hereWas) {
        question.note.emplace();
        question.note->here = {64, VersionOf(c.hereWas, false)->changed};
        question.note->there = {64, VersionOf(c.thereWas, false)->changed};
        question.note->hash = VersionOf(c.thereWas, hasHash)->hash;
    }
    // The hash is the letter of the version. The function reads c.here only when called, so it
    // must not be called for a row without a project here.
    if (hasHash)
        question.hashHere = [&c] { return QString(QChar(c.here[0])); };
    question.now = NOW;
    const SyncOffer offer = SyncOffer::For(question);
    // As numbers, so that a failure prints them readably.
    EXPECT_EQ(int(offer.way), int(c.way));
    EXPECT_EQ(int(offer.reason), int(c.reason));
    EXPECT_EQ(offer.isTicked, c.isTicked);
}

} // namespace

TEST(SyncOffers, GoByWhatWasLastInStep)
{
    const Case cases[] = {
        // Never in step: the newer side
        {"a9", "a9", nullptr, nullptr, Way::NONE, Reason::IN_STEP, false},
        {"a9", nullptr, nullptr, nullptr, Way::UPLOAD, Reason::NEW, true},
        {nullptr, "a9", nullptr, nullptr, Way::DOWNLOAD, Reason::NEW, true},
        {"b9", "a8", nullptr, nullptr, Way::UPLOAD, Reason::NEWER, true},
        {"a8", "b9", nullptr, nullptr, Way::DOWNLOAD, Reason::NEWER, true},
        {"a8", "b?", nullptr, nullptr, Way::UPLOAD, Reason::NEWER, true},
        {"b+", "a8", nullptr, nullptr, Way::UPLOAD, Reason::FROM_THE_FUTURE, false},
        {"a8", "b+", nullptr, nullptr, Way::DOWNLOAD, Reason::FROM_THE_FUTURE, false},
        // Changed on one side, whatever the clocks say
        {"a8", "a8", "a8", "a8", Way::NONE, Reason::IN_STEP, false},
        {"b9", "a8", "a8", "a8", Way::UPLOAD, Reason::CHANGED, true},
        {"b3", "a8", "a2", "a8", Way::UPLOAD, Reason::CHANGED, true},
        {"a8", "b3", "a8", "a2", Way::DOWNLOAD, Reason::CHANGED, true},
        {"b+", "a8", "a8", "a8", Way::UPLOAD, Reason::CHANGED, true},
        {"b7", "a8", "a8", "a8", Way::UPLOAD, Reason::OLDER, false},
        {"a8", "b7", "a8", "a8", Way::DOWNLOAD, Reason::OLDER, false},
        // On both
        {"b9", "c7", "a8", "a8", Way::UPLOAD, Reason::CHANGED_ON_BOTH, false},
        {"b7", "c9", "a8", "a8", Way::DOWNLOAD, Reason::CHANGED_ON_BOTH, false},
        {"b9", "b9", "a8", "a8", Way::NONE, Reason::IN_STEP, false},
        // Gone from one, changed on the other or not
        {nullptr, "a8", "a8", "a8", Way::DOWNLOAD, Reason::DELETED_HERE, false},
        {nullptr, "b9", "a8", "a8", Way::DOWNLOAD, Reason::CHANGED_THERE_DELETED_HERE, false},
        {"a8", nullptr, "a8", "a8", Way::UPLOAD, Reason::DELETED_THERE, false},
        {"b9", nullptr, "a8", "a8", Way::UPLOAD, Reason::DELETED_THERE, false},
        {nullptr, nullptr, "a8", "a8", Way::NONE, Reason::IN_STEP, false},
    };
    // Each row must give the same offer with and without hashes, so none of them may pair equal
    // letters with times that make them look different.
    for (const Case& c : cases)
        for (const bool hasHash : {false, true}) {
            // The distance from the start of the table is the row's index, which a failure then
            // names.
            SCOPED_TRACE(testing::Message() << &c - cases << (hasHash ? " with hashes" : ""));
            Expect(c, hasHash);
        }
    // Only hashes tell that nothing but the time has changed.
    Expect({"a9", "a7", nullptr, nullptr, Way::NONE, Reason::IN_STEP, false}, true);
    // Both times differ from the noted 8:00, which would look like a change on both sides, but the
    // letter is "a" everywhere.
    Expect({"a9", "a7", "a8", "a8", Way::NONE, Reason::IN_STEP, false}, true);
    // Here only the time moved from 8:00 to 9:00 while the content is still "a", so the change
    // there is the only one.
    Expect({"a9", "b9", "a8", "a8", Way::DOWNLOAD, Reason::CHANGED, true}, true);
}

TEST(SyncOffers, TickNothingThatNobodyCouldBringBack)
{
    SyncOffer::Question question;
    question.here = VersionOf("a8", false);
    question.there = VersionOf("b9", false);
    question.now = NOW;
    // The download would replace "a8" here, of which nothing is kept.
    question.isKeptHere = false;
    EXPECT_FALSE(SyncOffer::For(question).isTicked);
    // Now "b9" is here and the upload replaces "a8" there, so isKeptHere no longer matters and
    // isKeptThere does.
    std::swap(question.here, question.there);
    EXPECT_TRUE(SyncOffer::For(question).isTicked);
    question.isKeptThere = false;
    EXPECT_FALSE(SyncOffer::For(question).isTicked);
    // With nothing there, nothing is replaced, and the upload is ticked although isKeptThere is
    // still false.
    question.there.reset();
    EXPECT_TRUE(SyncOffer::For(question).isTicked);
    question.note.emplace().isForeign = true;
    EXPECT_FALSE(SyncOffer::For(question).isTicked);

    // After a server got its backup, say
    question.here = VersionOf("b9", false);
    question.there = VersionOf("a8", false);
    question.note->isForeign = false;
    // Both sides are noted with the time of "b9", so only the side there has changed, from 9:00
    // back to 8:00.
    question.note->here = question.note->there = {64, question.here->changed};
    EXPECT_EQ(SyncOffer::For(question).reason, Reason::OLDER);
    EXPECT_TRUE(SyncOffer::For(question).isUnseenHere) << "so people are asked";
    question.isKeptHere = true;
    EXPECT_FALSE(SyncOffer::For(question).isUnseenHere);
}

TEST(SyncOffers, AnotherAccountsVersionHereGoesNowhere)
{
    SyncOffer::Question question;
    question.note.emplace().isForeign = true;
    question.here = VersionOf("b9", false);
    question.there = VersionOf("a8", false);
    question.now = NOW;
    EXPECT_EQ(SyncOffer::For(question).way, SyncOffer::Way::DOWNLOAD) << "though that is older";
    EXPECT_FALSE(SyncOffer::For(question).isTicked);
    // With nothing here there is nothing to replace, so the same download is ticked.
    question.here.reset();
    EXPECT_TRUE(SyncOffer::For(question).isTicked);
}
