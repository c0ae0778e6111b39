#include "engine/JsonRecord.h"
#include "engine/UtcText.h"
#include "repository/ProjectDefinition.h"
#include "repository/RepositoryUtils.h"
#include "repository/SyncEntry.h"
#include "shell/ProjectPaths.h"

#include <gtest/gtest.h>

using Status = SyncEntry::SYNC_STATUS;
using Published = SyncEntry::PUBLISHING_STATUS;

namespace {

SyncEntry::FileEntry Copy(qint64 size, const char* time)
{
    SyncEntry::FileEntry copy;
    copy.size = size;
    copy.modifiedDate = UtcText::Read(QString::fromLatin1(time));
    copy.invalidData = !copy.modifiedDate.isValid();
    return copy;
}

} // namespace

TEST(RepositoryRecords, ReadWhatServersWrite)
{
    const auto project = JsonRecord::Parse<ProjectDefinition>(R"({
        "project_id": 42, "fullPath": "Plays/Attack.pej2", "size": 2048, "project_modified_at": "2024-03-01T10:20:30Z",
        "associated_file_full_path": "elsewhere", "is_mine": "yes",
        "filters": [{"id": 7, "name": "Press", "parent_id": null}, "no filter"],
        "share_info": [{"type": 2, "access_info": {"id": null, "permission": 2, "name": "Coaches"}}],
        "publishing": null})");
    ASSERT_TRUE(project);
    EXPECT_EQ(project->project_id, "42") << "ids come as numbers and as texts";
    EXPECT_EQ(project->associated_file_full_path, "Plays/Attack.pej2");
    EXPECT_EQ(project->associated_file_size, 2048);
    EXPECT_FALSE(project->is_mine);
    ASSERT_EQ(project->filters.size(), 1u);
    EXPECT_EQ(project->filters[0].parent_id, -1);
    ASSERT_EQ(project->share_info.size(), 1u);
    EXPECT_EQ(project->share_info[0].access_info->id, -1);
    EXPECT_TRUE(ProjectDefinitionUtils::HasWritePermission(*project));
    EXPECT_FALSE(project->publishing);

    const auto again = JsonRecord::Parse<ProjectDefinition>(WriteJson(JsonRecord::Write(*project)));
    ASSERT_TRUE(again);
    EXPECT_EQ(again->share_info[0].access_info->name, "Coaches");
    EXPECT_TRUE(again->download_url.isNull());
    EXPECT_FALSE(JsonRecord::Parse<ProjectDefinition>("[1]"));
    EXPECT_FALSE(JsonRecord::Parse<ProjectDefinition>("<html>Sign in to the hotel's network</html>"));
}

TEST(RepositoryUtils, RefusesPathsThatLeadToWhatIsNotTheCoachs)
{
    const struct
    {
        QString path;
        bool isSafe;
    } cases[] = {
        {"Drills/Corner.pej2", true},
        {"Corner 4.3.3.pej2", true},
        {"Drills/Samples/Corner.pej2", true},
        {"../Corner.pej2", false},
        {"/Corner.pej2", false},
        {".HiddenProjects/TemporarySave.pej2", false},
        {".hiddenprojects/TemporarySave.pej2", false},
        {".HiddenProjects. ./TemporarySave.pej2", false},
        {QStringLiteral(u".Hidden\u200cProjects/TemporarySave.pej2"), false},
        {QStringLiteral(u"\u017famples/Corner.pej2"), false}, // a long s
        {".HiddenProjects", false},                           // a file where the folder should be
    };
    for (const auto& [path, isSafe] : cases)
        EXPECT_EQ(ProjectPaths::IsSafePath(path), isSafe) << path.toStdString();
}

TEST(RepositoryUtils, ShowsNamesAndHostsThatHideNothing)
{
    EXPECT_EQ(RepositoryUtils::ShownName("Club\n\n\nYour password goes\u2028to club.example"),
              "Club Your password goes to club.example");
    EXPECT_EQ(RepositoryUtils::ShownName(QStringLiteral(u" Cl\u202eub\t") + QString(500, 'x')).size(), 40);
    const struct
    {
        const char* address;
        const char* shown;
    } cases[] = {
        {"https://club.example/api", "club.example"},
        {"https://club.example:secret@evil.example:3000/", "evil.example:3000"},
        {"https://peña.es", "peña.es"},
        {"https://сlub.example", "xn--lub-3ed.example"}, // its first letter is Cyrillic
    };
    for (const auto& [address, shown] : cases)
        EXPECT_EQ(RepositoryUtils::ShownHost(QUrl(address)), shown) << address;
}

TEST(SyncEntries, TellWhichSideIsNewer)
{
    const struct
    {
        std::optional<SyncEntry::FileEntry> here, there;
        Status status;
    } cases[] = {
        {{}, {}, Status::ERROR},
        {Copy(5, "2024-03-01T10:20:30Z"), {}, Status::LOCAL_ONLY},
        {{}, Copy(5, "2024-03-01T10:20:30Z"), Status::REMOTE_ONLY},
        {Copy(5, "2024-03-01T10:20:30Z"), Copy(5, "2024-03-01T12:20:30.9+02:00"), Status::SYNCED},
        {Copy(5, "2024-03-01T10:20:30Z"), Copy(5, "2024-03-01T10:20:31Z"), Status::POTENTIALY_SYNCED},
        {Copy(5, "2024-03-01T10:20:30Z"), Copy(6, "2024-03-01T10:20:30Z"), Status::OUT_OF_SYNC_LOCAL_NEWER},
        {Copy(5, "2024-03-01T10:20:30Z"), Copy(6, "2024-03-01T10:20:30.5Z"), Status::OUT_OF_SYNC_REMOTE_NEWER},
        {Copy(5, "2024-03-01T10:20:30Z"), Copy(5, "yesterday"), Status::ERROR},
        // Teams of the library have no length.
        {Copy(0, "2024-03-01T10:20:30Z"), Copy(3000, "2024-03-01T10:20:30.4"), Status::SYNCED},
        {Copy(0, "2024-03-01T10:20:30Z"), Copy(3000, "2024-03-01T10:21:30Z"), Status::OUT_OF_SYNC_REMOTE_NEWER},
    };
    for (const auto& [here, there, status] : cases) {
        SyncEntry entry;
        entry.localCopy = here;
        entry.remoteCopy = there;
        EXPECT_EQ(entry.GetSyncStatus(), status);
    }
}

TEST(SyncEntries, SuggestTheNewerSideOfEquallyLongProjects)
{
    SyncEntry entry;
    entry.localCopy = Copy(64, "2024-03-01T10:20:30Z");
    entry.remoteCopy = Copy(64, "2024-03-01T11:00:00Z");
    EXPECT_EQ(entry.GetPossibleActions().suggested, SyncEntry::DOWNLOAD_PROJECT);
    EXPECT_EQ(entry.GetPossibleActions().byDefault, SyncEntry::USER_SAFE_ACTION::OPEN);
    entry.localCopy = Copy(64, "2024-03-01T12:00:00Z");
    EXPECT_EQ(entry.GetPossibleActions().suggested, SyncEntry::UPLOAD_PROJECT);
}

TEST(SyncEntries, OfOneLengthAreNotInSyncIfTheirContentsDiffer)
{
    SyncEntry entry;
    entry.localCopy = Copy(5, "2024-03-01T10:20:30Z");
    entry.remoteCopy = Copy(5, "2024-03-01T10:20:31Z");
    entry.localCopy->contentHash = "a";
    entry.remoteCopy->contentHash = "b";
    EXPECT_EQ(entry.GetSyncStatus(), Status::OUT_OF_SYNC_REMOTE_NEWER);
}

TEST(SyncEntries, OfferToPublishWhatIsInStep)
{
    SyncEntry entry;
    entry.localCopy = entry.remoteCopy = Copy(64, "2024-03-01T10:20:30Z");
    EXPECT_EQ(entry.GetPublishingStatus(), Published::NOT_PUBLISHED);
    EXPECT_EQ(entry.GetPossibleActions().suggested, SyncEntry::PUBLISH);
    entry.publishingFileInfo = entry.localCopy;
    EXPECT_EQ(entry.GetPublishingStatus(), Published::SYNCED);
    EXPECT_EQ(entry.GetPossibleActions().all, SyncEntry::NONE);
    entry.localCopy.reset();
    EXPECT_EQ(entry.GetPublishingStatus(), Published::NO_LOCAL_FILE);
}

TEST(SyncEntries, TellWhetherWhatIsPublishedIsTheNewest)
{
    const struct
    {
        qint64 size; ///< here
        const char* changed;
        Published status;
    } cases[] = {{64, "2024-03-01T10:20:30.9Z", Published::SYNCED},
                 {64, "2024-03-01T10:20:31Z", Published::PUBLISHING_OLDER_THAN_LOCAL_FILE}, // a player was moved
                 {65, "2024-03-01T10:20:31Z", Published::PUBLISHING_OLDER_THAN_LOCAL_FILE},
                 {64, "2024-03-01T10:20:29Z", Published::POTENTIALY_SYNCED},
                 {65, "2024-03-01T10:20:29Z", Published::PUBLISHING_NEWER_THAN_LOCAL_FILE}};
    SyncEntry entry;
    entry.publishingFileInfo = Copy(64, "2024-03-01T10:20:30Z");
    for (const auto& [size, changed, status] : cases) {
        entry.localCopy = Copy(size, changed);
        EXPECT_EQ(entry.GetPublishingStatus(), status) << size << " " << changed;
    }
}

TEST(Folders, HoldWhatLiesBelowThemAlone)
{
    EXPECT_TRUE(FolderAdditionalInfo{"Drills/Press"}.IsSubFolder({"drills"}));
    EXPECT_FALSE(FolderAdditionalInfo{"Old Drills/Press"}.IsSubFolder({"Drills"}));
    EXPECT_FALSE(FolderAdditionalInfo{"Drills2"}.IsSubFolder({"Drills"}));
    EXPECT_TRUE(FolderAdditionalInfo{"Drills"}.IsSubFolder({}));
    EXPECT_EQ(FolderAdditionalInfo{"Drills/Press"}.Depth(), 3);
}
