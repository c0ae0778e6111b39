#include "board/files/FileSaveManager.h"
#include "clouds/CloudFixture.h"
#include "files/ArrivingProjects.h"
#include "repository/CloudRepositoryInstance.h"
#include "repository/ui/ProjectActions.h"
#include "support/Await.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/ActivityIndicator.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

class CloudRepositoryTests : public CloudFixture
{
protected:
    CloudRepositoryTests()
    {
        UserSettings::m_UserGuid = QUuid::createUuid();
        auto made = std::make_unique<MemoryDrive>(account);
        memory = made.get();
        CloudDrives::Set(CloudDrives::DROPBOX, std::move(made));
        Await(drive.LoginWeb());
    }
    ~CloudRepositoryTests() override { CloudDrives::Release(); }

    SYNC_OPERATION_RESULT List()
    {
        const IProjectSource::Listed list = Await(drive.GetAllProjects({}));
        ProjectDefinitions onlyHere;
        if (list.result == SYNC_OPERATION_RESULT::SUCCESS)
            drive.GetSyncManager().CalculateSyncEntries(list.projects, onlyHere);
        return list.result;
    }

    MemoryDrive* memory = nullptr;
    CloudRepositoryInstance drive{CloudDrives::DROPBOX};
};

TEST_F(CloudRepositoryTests, KeepProjectsAndTeamsInStepLikeServersDo)
{
    const QString path = FileManagerSettings::GetTempFilePath();
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    account.Put("/Drills/Corner.pej2", *Storage::Read(path), NOON);
    account.Put("/../evil.pej2", "x", NOON);
    Make("Mine.pej2", *Storage::Read(path), NOON);
    ASSERT_EQ(List(), SYNC_OPERATION_RESULT::SUCCESS);
    const ISyncManager::Entries entries = drive.GetSyncManager().GetAllSyncEntries();
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0]->GetSyncStatus(), SyncEntry::SYNC_STATUS::REMOTE_ONLY);
    EXPECT_EQ(entries[1]->GetSyncStatus(), SyncEntry::SYNC_STATUS::LOCAL_ONLY);

    Await(drive.DownloadProject(entries[0], {}, std::make_shared<ArrivingProjects>()));
    EXPECT_TRUE(Content("Drills/Corner.pej2") == *Storage::Read(path));
    Await(drive.UploadProject(entries[1], {}, {}));
    EXPECT_EQ(account.files.count("/mine.pej2"), 1u);
    EXPECT_FALSE(entries[1]->temporaryExtractedFileIds) << "nothing was said of tags";
    for (const std::shared_ptr<SyncEntry>& entry : entries)
        EXPECT_EQ(entry->GetSyncStatus(), SyncEntry::SYNC_STATUS::SYNCED);

    memory->listingFails = [] { return QStringLiteral("401 Unauthorized"); };
    EXPECT_EQ(List(), SYNC_OPERATION_RESULT::REMOTE_ERROR);
    memory->isLogged = false; // only now one has to sign in
    EXPECT_EQ(List(), SYNC_OPERATION_RESULT::UNAUTHORIZED_ERROR);
}

/// The drive lets her in no more; others use the device until she comes back.
TEST_F(CloudRepositoryTests, WhatWasNotSentWhenASignInExpiredIsStillHers)
{
    AccountRecord& record = memory->Record();
    const auto signIn = [&](const char* user) {
        record.SignIn({"access", "refresh"}, user);
        ASSERT_EQ(List(), SYNC_OPERATION_RESULT::SUCCESS);
    };
    signIn("ana");
    const auto squad = StoredTeamsManager::AddCopyOfTeamModel(*OpenProject::m_CurrentTeam1Model, "U15");
    ASSERT_TRUE(StoredTeamsManager::SaveFile());
    InStep::End(record);
    record.Expire();
    signIn("rui");
    record.SignOut();
    signIn("ana");
    ASSERT_EQ(drive.GetSyncManager().GetAllSyncEntries().size(), 1u);
    EXPECT_EQ(drive.GetSyncManager().GetAllSyncEntries()[0]->Offer().reason, SyncOffer::Reason::NEW);
}

/// As after copying all to a new device, or from a backup.
TEST_F(CloudRepositoryTests, WhatIsEqualIsInStepWhateverTheDatesSay)
{
    using Status = SyncEntry::SYNC_STATUS;
    const auto status = [this] {
        EXPECT_EQ(List(), SYNC_OPERATION_RESULT::SUCCESS);
        return drive.GetSyncManager().GetAllSyncEntries().front()->GetSyncStatus();
    };
    account.Put("/Corner.pej2", Project("old"), NOON);
    Make("Corner.pej2", Project("new"), NOON.addDays(1));
    EXPECT_EQ(status(), Status::OUT_OF_SYNC_LOCAL_NEWER);
    const std::shared_ptr<SyncEntry> corner = drive.GetSyncManager().GetAllSyncEntries().front();
    memory->transferFails = [](auto&) { return QStringLiteral("507 Insufficient Storage"); };
    EXPECT_EQ(Await(drive.UploadProject(corner, {}, {})), SYNC_OPERATION_RESULT::NO_ROOM);
    EXPECT_EQ(corner->GetSyncStatus(), Status::OUT_OF_SYNC_LOCAL_NEWER) << "it still differs";
    memory->transferFails = {};
    Make("Corner.pej2", Project("old"), NOON.addDays(1));
    EXPECT_EQ(status(), Status::SYNCED);
    ASSERT_TRUE(Storage::SetLastChange(Place("Corner.pej2"), NOON.addDays(2)));
    account.Put("/Corner.pej2", Project("old"), NOON.addDays(3));
    EXPECT_EQ(status(), Status::SYNCED);
    Make("Corner.pej2", Project("new"), NOON.addDays(4));
    EXPECT_EQ(status(), Status::OUT_OF_SYNC_LOCAL_NEWER);
    Await(drive.UploadProject(drive.GetSyncManager().GetAllSyncEntries().front(), {}, {}));
    ASSERT_TRUE(Storage::SetLastChange(Place("Corner.pej2"), NOON.addDays(5)));
    EXPECT_EQ(status(), Status::SYNCED);
}

TEST_F(CloudRepositoryTests, ARefusedUploadSaysWhy)
{
    Make("Mine.pej2", Project("x"), NOON);
    ASSERT_EQ(List(), SYNC_OPERATION_RESULT::SUCCESS);
    const std::shared_ptr<SyncEntry> entry = drive.GetSyncManager().GetAllSyncEntries().front();
    const struct
    {
        const char* answer;
        SYNC_OPERATION_RESULT result;
        bool isQuoted;
    } cases[] = {{"400 Bad Request -- The name is not valid", SYNC_OPERATION_RESULT::REMOTE_ERROR, true},
                 {"507 Insufficient Storage", SYNC_OPERATION_RESULT::NO_ROOM, false},
                 {"423 Locked", SYNC_OPERATION_RESULT(ServerAnswer::IN_USE), false},
                 {"413 Payload Too Large", SYNC_OPERATION_RESULT(ServerAnswer::TOO_LARGE), false},
                 {"504 Gateway Timeout", SYNC_OPERATION_RESULT(ServerAnswer::RESTARTING), false},
                 {"409 Conflict -- path/not_found/..", SYNC_OPERATION_RESULT::REMOTE_NOT_FOUND, false},
                 {"409 Conflict -- path/disallowed_name/..", SYNC_OPERATION_RESULT::REMOTE_ERROR, true},
                 {"401 Unauthorized", SYNC_OPERATION_RESULT::REMOTE_ERROR, true},
                 {"Could not resolve host", SYNC_OPERATION_RESULT::NETWORK_ERROR, false}};
    for (const auto& [answer, result, isQuoted] : cases) {
        memory->transferFails = [answer = answer](auto&) { return QString(answer); };
        EXPECT_EQ(Await(drive.UploadProject(entry, {}, {})), result) << answer;
        EXPECT_EQ(entry->FailureText(result).contains(answer), isQuoted) << answer;
    }
}

TEST_F(CloudRepositoryTests, WhoeverCancelsSeesWhatWasDoneByThen)
{
    account.Put("/Corner.pej2", Project("x"), NOON);
    const ProjectDefinitions projects = Await(drive.GetAllProjects({})).projects;
    ASSERT_EQ(List(), SYNC_OPERATION_RESULT::SUCCESS);
    const std::shared_ptr<CloudRepositoryInstance> own(&drive, [](auto*) {});
    const ProjectActions corner{own, drive.GetSyncManager().GetAllSyncEntries().front(), projects.front()};
    memory->isSilent = true;
    corner.Delete();
    DialogController::Get<ConfirmationDialog>()->YesButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([this] { return account.files.empty(); }));
    EXPECT_TRUE(ActivityIndicator::Cancel());
    ASSERT_TRUE(WebListener::StepUntil([] { return !ActivityIndicator::IsShown(); }));
    EXPECT_FALSE(corner.entry->remoteCopy);
}

TEST_F(CloudRepositoryTests, AShareThatStaysIsNoSuccess)
{
    const auto project = std::make_shared<ProjectDefinition>();
    project->associated_file_full_path = "Corner.pej2";
    EXPECT_EQ(Await(drive.DeleteProjectShare(project, {ShareDefinition()}, {})), SHARE_OPERATION_RESULT::REMOTE_ERROR);
}

} // namespace
