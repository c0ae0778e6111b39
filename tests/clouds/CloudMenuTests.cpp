#include "clouds/CloudDrives.h"
#include "clouds/CloudFixture.h"
#include "files/FileDialog.h"
#include "repository/RepositoryManager.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoryItemAdvancedInfo.h"
#include "shell/DeployedWith.h"
#include "shell/UserSettings.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

class CloudMenuTests : public CloudFixture
{
protected:
    CloudMenuTests()
    {
        auto provider = std::make_unique<MemoryDrive>(account);
        drive = provider.get();
        CloudDrives::Set(CloudDrives::DROPBOX, std::move(provider));
        DialogController::OpenFileDialog(true, {}, false);
    }
    ~CloudMenuTests() override { ProgramRun::Instance->EndTasks(); }

    static CloudMenu& Menu() { return *DialogController::Get<FileDialog>()->cloudMenu; }
    static bool Shows(const char* property) { return Menu().property(property).toBool(); }
    static QString Message()
    {
        const auto* dialog = DialogController::Get<ConfirmationDialog>();
        return dialog->IsShown() && dialog->HasOk() ? dialog->property("dialogText").toString() : QString();
    }
    void Sync()
    {
        Menu().OpenDropBox();
        Menu().DropboxSync();
        if (WebListener::StepUntil([&] { return Plan().IsShown() || !drive->IsLocked(); }) && Plan().IsShown())
            Plan().OkButtonClicked();
        EXPECT_TRUE(WebListener::StepUntil([&] { return !drive->IsLocked(); }));
    }

    const DeployedWith deployed{{{"clouds", {{"dropbox", {{"key", "app-key"}}}}}}};
    MemoryDrive* drive;
};

TEST_F(CloudMenuTests, OffersWhatCanBeDoneNow)
{
    drive->isLogged = false;
    Menu().OpenDropBox();
    EXPECT_FALSE(Shows("canSync"));
    Menu().DropboxLoginOut();
    EXPECT_EQ(Menu().property("openDrive"), -1);
    Menu().OpenDropBox();
    EXPECT_TRUE(Shows("isLogged"));
    EXPECT_TRUE(Shows("canSync"));

    Menu().DropboxSync();
    Menu().OpenDropBox();
    EXPECT_FALSE(Shows("canSync")) << "one at a time";
    DialogController::Get<FileDialog>()->CancelButtonClicked(); // the sync goes on without the browser
    ASSERT_TRUE(WebListener::StepUntil([&] { return Plan().IsShown(); }));
    Plan().CancelButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return !drive->IsLocked(); }));
}

TEST_F(CloudMenuTests, WhoeverComesNextFindsNothingOfTheLastUser)
{
    const auto repository = RepositoryManager::Instance().GetDrive(CloudDrives::DROPBOX);
    for (const bool signsIn : {true, false}) {
        drive->isLogged = !signsIn;
        Menu().OpenDropBox();
        Menu().DropboxLoginOut();
        ASSERT_TRUE(WebListener::StepUntil([&] { return drive->isLogged == signsIn; }));
        EXPECT_EQ(repository->GetCurrentUserInfo().has_value(), signsIn);
        EXPECT_EQ(QFileInfo::exists(repository->GetInternalDataLocalPath() + "info.json"), signsIn);
    }
}

TEST_F(CloudMenuTests, ShowsWhatCameAndTellsWhatDidNot)
{
    account.Put("/A.pej2", Project("a"), NOON);
    account.Put("/B.pej2", "b", NOON);
    drive->transferFails = [](const QString& path) {
        return path == "/B.pej2" ? QStringLiteral("400 Bad Request") : QString();
    };
    Sync();
    EXPECT_EQ(FileDialog::State()["projects"], Json({"A.pej2"}));
    EXPECT_TRUE(Message().contains("1 of 2") && Message().contains("400 Bad Request"));
    EXPECT_TRUE(drive->IsLogged());
    DialogController::CloseConfirmationDialog();

    drive->listingFails = [] { return QStringLiteral("503 Service Unavailable"); };
    Sync();
    EXPECT_TRUE(Message().contains("drive could not be read")) << Message().toStdString();
    DialogController::CloseConfirmationDialog();

    drive->listingFails = [this] {
        drive->isLogged = false;
        return QStringLiteral("401 Unauthorized");
    };
    Sync();
    EXPECT_EQ(Message(), ErrorExtensionMethods::ToFriendlyString(SYNC_OPERATION_RESULT::UNAUTHORIZED_ERROR));
}

TEST_F(CloudMenuTests, TheOnlineListKnowsWhatWasSent)
{
    UserSettings::m_UserGuid = QUuid::createUuid();
    Make("Corner.pej2", Project("x"), NOON);
    const auto status = [] {
        DialogController::OpenLumoraProjectsDialog(RepositoryManager::Instance().GetDrive(CloudDrives::DROPBOX));
        EXPECT_TRUE(WebListener::StepUntil([] { return !LumoraProjectsDialog::IsLoading(); }));
        return LumoraProjectsDialog::State()["projects"][0]["status"];
    };
    EXPECT_EQ(status(), "LOCAL_ONLY");
    DialogController::CancelButtonClicked();
    DialogController::OpenFileDialog(true, {}, false);
    Sync();
    EXPECT_EQ(account.files.size(), 1u);

    OpenProject::m_CurrentBoardFile = Place("Corner.pej2");
    DialogController::OpenLumoraProjectsDialog(RepositoryManager::Instance().GetDrive(CloudDrives::DROPBOX), true);
    const auto* panel = DialogController::Get<RepositoryItemAdvancedInfo>();
    ASSERT_TRUE(WebListener::StepUntil([panel] { return panel->IsShown(); }));
    EXPECT_EQ(panel->property("project").value<ProjectActions>().entry->GetSyncStatus(),
              SyncEntry::SYNC_STATUS::SYNCED);
    DialogController::CancelButtonClicked();
    EXPECT_EQ(status(), "SYNCED");
}

} // namespace
