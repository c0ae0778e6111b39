#include "board/RegularBoardView.h"
#include "board/files/FileSaveManager.h"
#include "clouds/DropboxDialog.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "export/ExportDialog.h"
#include "files/ArrivingProjects.h"
#include "files/CloudMenu.h"
#include "files/ThrashManager.h"
#include "mainscreen/MenuButtons.h"
#include "mainscreen/dialogs/QuitDialog.h"
#include "project/ProjectFixture.h"
#include "project/Takeover.h"
#include "repository/RepositoryInstance.h"
#include "repository/RepositoryManager.h"
#include "repository/RepositoryServer.h"
#include "repository/RepositoryUtils.h"
#include "repository/TaxonomyManager.h"
#include "repository/TeamEntries.h"
#include "repository/ui/ProjectActions.h"
#include "repository/ui/RepositoryDialog.h"
#include "repository/ui/RepositoryShareDialog.h"
#include "repository/ui/RepositorySyncAll.h"
#include "shell/FileManagerSettings.h"
#include "shell/OneRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "support/Await.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/ActivityIndicator.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QDir>

using Sync = SYNC_OPERATION_RESULT;
using Status = SyncEntry::SYNC_STATUS;

namespace {

class RepositoryInstanceTests : public ProjectFixture
{
protected:
    RepositoryInstanceTests()
    {
        Deployment::Read({"veldrin", "--deployment", server.Settings()});
        UserSettings::m_UserGuid = QUuid::createUuid(); // whose tokens they are
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
        club = Add();
    }

    std::shared_ptr<RepositoryInstance> Add()
    {
        auto repository = std::make_shared<RepositoryInstance>();
        JsonRecord::Read(*ReadJson(server.Profile()), *repository);
        RepositoryManager::Instance().AddRepository(repository, true, false);
        return repository;
    }

    std::shared_ptr<RepositoryInstance> OtherWindow() const
    {
        auto repository = std::make_shared<RepositoryInstance>();
        JsonRecord::Read(JsonRecord::Write(*club), *repository);
        return repository;
    }

    LOGIN_RESULT SignIn(const char* password = "secret1") { return Await(club->Login("ana@club.example", password)); }
    Sync List()
    {
        const IProjectSource::Listed list = Await(club->GetAllProjects({}));
        projects = list.projects;
        if (list.result == Sync::SUCCESS) {
            onlyHere.clear();
            club->GetSyncManager().CalculateSyncEntries(projects, onlyHere);
        }
        return list.result;
    }
    std::shared_ptr<SyncEntry> Entry(const QString& path)
    {
        for (const std::shared_ptr<SyncEntry>& entry : club->GetSyncManager().GetAllSyncEntries())
            if (entry->fullRelativePath == path)
                return entry;
        ADD_FAILURE() << "no " << path.toStdString();
        return std::make_shared<SyncEntry>();
    }
    /// As its card offers it.
    ProjectActions Listed(const QString& path)
    {
        const auto project = std::ranges::find(projects, path, &ProjectDefinition::associated_file_full_path);
        return {club, Entry(path), project == projects.end() ? nullptr : *project};
    }
    /// As Ana, with whom he shares it. Where her copy lies.
    QString SendIntoRuisCorner()
    {
        const Json shares = Json::array({{{"type", 1}, {"access_info", {{"id", 1}, {"permission", 2}}}}});
        server.Add(2, "Corner.pej2", Project("Rui's"), NOON, shares);
        EXPECT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
        EXPECT_EQ(List(), Sync::SUCCESS);
        EXPECT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
        const QString copy = Entry("Corner.pej2")->localCopy->fullLocalPath;
        EXPECT_TRUE(Storage::Write(copy, Project("Ana's")));
        EXPECT_EQ(Upload("Corner.pej2"), Sync::SUCCESS);
        return copy;
    }
    static QString Question() { return DialogController::OpenQuestion()->property("dialogText").toString(); }
    Sync Download(const QString& path) { return Await(club->DownloadProject(Entry(path), {}, arriving)); }
    Sync Upload(const QString& path) { return Await(club->UploadProject(Entry(path), {}, {})); }
    static bool IsIdle() { return !ActivityIndicator::IsShown(); }
    /// The dialog for a project that the server has.
    RepositoryShareDialog* Share(const QString& path)
    {
        EXPECT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
        EXPECT_EQ(List(), Sync::SUCCESS);
        ProjectActions{club, Entry(path), projects.front()}.Share();
        EXPECT_TRUE(WebListener::StepUntil(IsIdle));
        return DialogController::Get<RepositoryShareDialog>();
    }
    static std::shared_ptr<TeamModel> SaveSquad(const char* name, const char* shown)
    {
        const auto team = StoredTeamsManager::AddCopyOfTeamModel(*OpenProject::m_CurrentTeam1Model, name);
        team->m_TeamName = shown;
        EXPECT_TRUE(StoredTeamsManager::SaveFile());
        return team;
    }
    /// As another device would send it.
    static QByteArray SquadFile(const std::shared_ptr<TeamModel>& team)
    {
        const QString file = FileManagerSettings::GetTempFilePath();
        EXPECT_TRUE(StoredTeamsManager::SaveFileTeam(file, {team}));
        return Storage::Read(file).value_or("");
    }

    static QString Place(const QString& path) { return FileManagerSettings::GetApplicationProjectsPath() + path; }
    /// The open project under another name for its first board, as a file's bytes.
    QByteArray Project(const QString& name)
    {
        Board(1)->m_BoardName = name;
        const QString path = FileManagerSettings::GetTempFilePath();
        EXPECT_TRUE(FileSaveManager::SaveBoards(path));
        return Storage::Read(path).value_or("");
    }

    inline static const QDateTime NOON = QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    RepositoryServer server;
    std::shared_ptr<RepositoryInstance> club;
    std::shared_ptr<ArrivingProjects> arriving = std::make_shared<ArrivingProjects>();
    ProjectDefinitions projects;
    ProjectDefinitions onlyHere;
};

TEST_F(RepositoryInstanceTests, APasswordGoesOnlyToAServerThatProvesItself)
{
    server.trouble = [](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target.endsWith("session-ping"))
            return RepositoryServer::Ok({{"result", "something else"}});
        return std::nullopt;
    };
    EXPECT_EQ(SignIn(), LOGIN_RESULT::SERVER_NOT_VALIDATED);
    EXPECT_EQ(server.Count("POST", "/api/v1/users/login"), 0);
    server.trouble = [](const WebListener::Request&) { return std::nullopt; };
    EXPECT_EQ(SignIn("wrong"), LOGIN_RESULT::FAILED);
    EXPECT_FALSE(club->IsLoggedIn());
    EXPECT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    EXPECT_TRUE(club->IsLoggedIn());
    EXPECT_EQ(club->GetCurrentUserInfo()->name, "Ana");

    EXPECT_TRUE(OtherWindow()->IsLoggedIn()) << "also in the next run";

    Await(club->LogOut());
    EXPECT_FALSE(club->IsLoggedIn());
    EXPECT_FALSE(OtherWindow()->IsLoggedIn());
}

TEST_F(RepositoryInstanceTests, ARefusalHasTheSameWordsWhateverWasWanted)
{
    server.Add(1, "Corner.pej2", "x", NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_TRUE(Storage::Write(Place("Mine.pej2"), Project("First")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    const struct
    {
        const char* refusal;
        ServerAnswer answer;
    } cases[] = {{"409 Conflict", ServerAnswer::IN_USE},
                 {"423 Locked", ServerAnswer::IN_USE},
                 {"413 Payload Too Large", ServerAnswer::TOO_LARGE},
                 {"429 Too Many Requests", ServerAnswer::TOO_OFTEN},
                 {"502 Bad Gateway", ServerAnswer::RESTARTING},
                 {"507 Insufficient Storage", ServerAnswer::NO_ROOM}};
    for (const auto& [refusal, answer] : cases) {
        SCOPED_TRACE(refusal);
        server.trouble = [refusal = refusal](const WebListener::Request& request) {
            return request.method == "GET"
                       ? std::nullopt
                       : std::optional(WebListener::Answer(refusal, "{}", "Retry-After: 86400\r\n"));
        };
        using Errors = ErrorExtensionMethods;
        const LOGIN_RESULT signedIn = SignIn();
        EXPECT_EQ(Errors::ToFriendlyString(signedIn), TextOf(answer));
        EXPECT_EQ(Entry("Mine.pej2")->FailureText(Upload("Mine.pej2")), TextOf(answer));
        EXPECT_EQ(Errors::ToFriendlyString(Await(club->DeleteProject(Entry("Corner.pej2"), arriving, true))),
                  TextOf(answer));
        EXPECT_EQ(Errors::ToFriendlyString(Await(club->UpdateProjectShare(projects.front(), {})).result),
                  TextOf(answer));
    }
    EXPECT_TRUE(club->IsLoggedIn());
}

TEST_F(RepositoryInstanceTests, SigningOutWaitsForNoServer)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const QByteArray token = *server.accessTokens.begin();
    server.delivery = [](const auto&) { return WebListener::Delivery{.length = 0}; };
    TaskHandle leaving = ProgramRun::Instance->StartTask(RepositoryManager::SignOut(club));
    EXPECT_FALSE(club->IsLoggedIn());
    ASSERT_TRUE(WebListener::StepUntil([this] { return server.Count("POST", "/api/v1/users/logout") > 0; }));
    EXPECT_TRUE(server.requests.back().head.contains(token)) << "it has to know who leaves";
    EXPECT_FALSE(ActivityIndicator::IsShown());
    leaving.End();
}

TEST_F(RepositoryInstanceTests, WhoeverCancelsSeesWhatWasDoneByThen)
{
    server.Add(1, "Corner.pej2", "x", NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    bool isDone = false;
    server.delivery = [&isDone](const WebListener::Request& request) { // it does all, and never says so
        const bool isAsked = request.method == "PUT" || request.method == "DELETE";
        isDone |= isAsked;
        return isAsked ? WebListener::Delivery{.length = 0} : WebListener::Delivery();
    };
    const auto cancel = [&] {
        ASSERT_TRUE(WebListener::StepUntil([&isDone] { return isDone; }));
        isDone = false;
        EXPECT_TRUE(ActivityIndicator::Cancel());
        ASSERT_TRUE(WebListener::StepUntil(IsIdle));
    };
    const ProjectActions corner{club, Entry("Corner.pej2"), projects.front()};
    corner.Share();
    auto* sharing = DialogController::Get<RepositoryShareDialog>();
    ASSERT_TRUE(WebListener::StepUntil(IsIdle));
    sharing->ChooseLink("external");
    sharing->OkButtonClicked();
    cancel();
    EXPECT_EQ(RepositoryShareDialog::State()["link"], "external");
    sharing->CancelButtonClicked();
    EXPECT_FALSE(sharing->IsShown()) << "there is nothing left to send";

    corner.Delete();
    DialogController::Get<ConfirmationDialog>()->YesButtonClicked();
    cancel();
    EXPECT_FALSE(corner.entry->remoteCopy);
}

TEST_F(RepositoryInstanceTests, WhoeverIsChosenToShareWithStaysSoUntilTheServerTakesIt)
{
    const auto with = [](int type, int id) {
        return Json{{"type", type}, {"access_info", {{"id", id}, {"permission", 1}}}};
    };
    server.Add(1, "Corner.pej2", "x", NOON, Json::array({with(1, 7), with(1, 8)}));
    RepositoryShareDialog* const sharing = Share("Corner.pej2");
    sharing->OnDeletePressed(0);
    sharing->setProperty("email", "rui@club.example");
    sharing->OnAddCliked(-1);
    ASSERT_TRUE(WebListener::StepUntil(IsIdle));
    sharing->ChooseLink("external");
    const Json chosen = RepositoryShareDialog::State();
    ASSERT_EQ(chosen["with"].size(), 2u);

    for (const char* method : {"PUT", ""}) { // the second time nothing is answered well, as by a network that breaks
        server.trouble = [method](const WebListener::Request& request) {
            return request.method.startsWith(method) ? std::optional(WebListener::Answer("500 Oops")) : std::nullopt;
        };
        sharing->OkButtonClicked();
        ASSERT_TRUE(WebListener::StepUntil(IsIdle));
        EXPECT_EQ(RepositoryShareDialog::State(), chosen);
        DialogController::Get<ConfirmationDialog>()->OkButtonClicked();
    }
    server.trouble = [](const auto&) { return std::nullopt; };
    ProgramRun::initFinished = true;
    OpenProject::SetEdited(false);
    MenuButtons::CloseWindow();
    ASSERT_TRUE(DialogController::Get<QuitDialog>()->IsShown()) << "asks first";
    DialogController::Get<QuitDialog>()->NoButtonClicked();
    sharing->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil(IsIdle));
    EXPECT_FALSE(sharing->IsShown());
    EXPECT_EQ(server.projects.begin()->second.shares.size(), 3u);
}

/// Anyone may run a server.
TEST_F(RepositoryInstanceTests, AShareThatNamesNobodyCanBeTakenBack)
{
    server.Add(1, "Corner.pej2", "x", NOON, Json::array({{{"type", 1}}}));
    RepositoryShareDialog* const sharing = Share("Corner.pej2");
    ASSERT_EQ(sharing->property("shares").toList().size(), 1);
    const QVariantMap share = sharing->property("shares").toList().front().toMap();
    EXPECT_FALSE(share["canChange"].toBool());
    EXPECT_TRUE(share["canDelete"].toBool());
    sharing->OnDeletePressed(0);
    sharing->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil(IsIdle));
    EXPECT_TRUE(server.projects.begin()->second.shares.empty());
}

TEST_F(RepositoryInstanceTests, ATokenThatRanOutIsRenewedOnTheWay)
{
    server.Add(1, "Corner.pej2", "x", NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    server.accessTokens.clear();
    EXPECT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(projects.size(), 1u);
    server.accessTokens.clear();
    server.refreshTokens.clear();
    EXPECT_EQ(List(), Sync::UNAUTHORIZED_ERROR);
}

/// By Cancel: each refresh token is good for once.
TEST_F(RepositoryInstanceTests, ARenewalOutlivesWhoeverGivesUp)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    server.accessTokens.clear();
    server.delivery = [](auto&) { return WebListener::Delivery{.delay = 20}; };
    std::optional<IProjectSource::Listed> list;
    TaskHandle listing = ProgramRun::Instance->StartTask(Into(list, club->GetAllProjects({})));
    ASSERT_TRUE(WebListener::StepUntil([this] { return server.Count("POST", "/api/v1/users/refresh-token") == 1; }));
    listing.End();
    const AccountRecord record = AccountRecord::OfServer(club->uniqueId);
    const auto isKept = [&] { return server.accessTokens.contains(record.Read().access.toLatin1()); };
    EXPECT_TRUE(WebListener::StepUntil(isKept));
}

/// Another sport's, say: each refresh token is good for one renewal.
TEST_F(RepositoryInstanceTests, WhatAnotherWindowHasRenewedCountsHere)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    server.accessTokens.clear();
    EXPECT_EQ(Await(OtherWindow()->GetAllProjects({})).result, Sync::SUCCESS);
    EXPECT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(server.Count("POST", "/api/v1/users/refresh-token"), 1);

    server.accessTokens.clear(); // while the network is a hotel's, which answers with its own page
    server.trouble = [](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target.endsWith("refresh-token"))
            return WebListener::Answer("200 OK", "<html>Welcome</html>");
        return std::nullopt;
    };
    EXPECT_NE(List(), Sync::UNAUTHORIZED_ERROR);
}

TEST_F(RepositoryInstanceTests, WhomAnotherWindowLetsInIsNotServedByAccident)
{
    server.Add(1, "Corner.pej2", "x", NOON);
    const std::shared_ptr<RepositoryInstance> other = OtherWindow();
    EXPECT_FALSE(other->IsLoggedIn());
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    // A guest, who is refused
    EXPECT_EQ(Await(other->RefreshUserInfo()).result, USER_INFO_RESULT::UNKNOWN_ERROR);
    EXPECT_EQ(Await(other->GetAllProjects({})).result, Sync::UNAUTHORIZED_ERROR);
    ASSERT_EQ(List(), Sync::SUCCESS) << "the first window's tokens are as they were";

    ASSERT_TRUE(other->FollowSignIn());
    EXPECT_EQ(other->GetCurrentUserInfo()->name, "Ana");
    EXPECT_EQ(Await(other->GetAllProjects({})).projects.size(), 1u);
    Await(other->LogOut());
    ASSERT_EQ(Await(other->Login("rui@club.example", "secret2")), LOGIN_RESULT::SUCCESS);
    ASSERT_TRUE(Storage::Write(Place("Ana's.pej2"), Project("Ana's")));
    EXPECT_EQ(List(), Sync::UNAUTHORIZED_ERROR);
    EXPECT_NE(Upload("Corner.pej2"), Sync::SUCCESS);
    EXPECT_EQ(server.projects.size(), 1u);

    // A list has told so, while it was asked whether to delete one of Ana's projects.
    std::optional<bool> answer;
    DialogController::Ask(QStringLiteral("Delete?"), [&answer](bool isYes) { answer = isYes; });
    RepositoryDialog::SayWhoIsSignedIn(club);
    EXPECT_EQ(answer, false);
    auto& message = *DialogController::Get<ConfirmationDialog>();
    const auto isTold = [&message] { return message.property("dialogText").toString().contains("rui@"); };
    EXPECT_TRUE(isTold());
    EXPECT_EQ(club->GetCurrentUserInfo()->name, "Rui");
    message.OkButtonClicked();

    DialogController::Say(QStringLiteral("In the trash")); // of something else
    RepositoryDialog::SayWhoIsSignedIn(club);
    EXPECT_FALSE(isTold());
    message.OkButtonClicked();
    EXPECT_TRUE(WebListener::StepUntil(isTold));
}

/// Rui follows a link before he has seen a list.
TEST_F(RepositoryInstanceTests, WhoeverComesNextFindsNothingOfTheOneBefore)
{
    server.Add(1, "Corner.pej2", Project("Ana's"), NOON);
    const qint64 his = server.Add(2, "Press.pej2", Project("Rui's"), NOON);
    for (const bool isOtherWindow : {false, true}) {
        ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
        ASSERT_EQ(List(), Sync::SUCCESS);
        ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
        const std::shared_ptr<RepositoryInstance> window = isOtherWindow ? OtherWindow() : club;
        Await(window->LogOut());
        ASSERT_EQ(Await(window->Login("rui@club.example", "secret2")), LOGIN_RESULT::SUCCESS);
        EXPECT_EQ(club->FollowSignIn(), isOtherWindow);
        EXPECT_EQ(Await(club->GetProjectFullEntry(QString::number(his))).result, Sync::SUCCESS);
        ASSERT_EQ(List(), Sync::SUCCESS);
        EXPECT_EQ(Entry("Corner.pej2")->Offer().reason, SyncOffer::Reason::FOREIGN);
        EXPECT_EQ((ProjectActions{club, Entry("Corner.pej2"), onlyHere.at(0)}.Card().Author()), "")
            << "it isn't by him";
    }
}

/// Two coaches share a tablet.
TEST_F(RepositoryInstanceTests, WhatAnotherAccountHasLeftHereIsNotReplacedOrDeletedAsOnesOwn)
{
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), Project("Ana's")));
    const auto squad = SaveSquad("U15", "Rui's");
    server.Add(2, ".Teams/U15.teams", SquadFile(squad), NOON);
    server.Add(2, "Corner.pej2", Project("Rui's"), NOON);
    squad->m_TeamName = "Ana's";
    ASSERT_TRUE(StoredTeamsManager::SaveFile());
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    Await(RepositoryManager::SignOut(club));
    ASSERT_EQ(Await(club->Login("rui@club.example", "secret2")), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);

    Listed("Corner.pej2").Download();
    ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::OpenQuestion() != nullptr; }));
    EXPECT_TRUE(Question().startsWith(QuendaManager::GetOwnText("syncForeignHere"))) << Question().toStdString();
    DialogController::OpenQuestion()->NoButtonClicked();

    std::optional<QString> left;
    DialogController::OpenSyncAllDialog(club, [&left](int, int, const QString&, const QString& more) { left = more; });
    auto* plan = DialogController::Get<DropboxDialog>();
    for (int i = 0; i < plan->downloadItems->Count(); ++i)
        plan->downloadItems->Toggle(i);
    plan->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&left] { return left.has_value(); }));
    EXPECT_TRUE(left->contains("U15")) << left->toStdString();
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15")->m_TeamName, "Ana's") << "there is no trash for squads";

    Preferences::SetInt("REP_ALSO_DELETE_LOCAL", 1);
    Listed(".Teams/U15.teams").Delete();
    EXPECT_FALSE(DialogController::OpenQuestion()->property("hasCheckbox").toBool());
    DialogController::OpenQuestion()->YesButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::OpenQuestion() != nullptr; }));
    DialogController::OpenQuestion()->YesButtonClicked(); // this device doesn't have Rui's version
    ASSERT_TRUE(WebListener::StepUntil([this] { return server.projects.size() == 1; }));
    EXPECT_TRUE(StoredTeamsManager::GetTeamModel("U15"));
}

/// The old place of a project is still there online when its owner has renamed it.
TEST_F(RepositoryInstanceTests, WhoeverDeletesWhatColleaguesHaveImprovedIsToldSo)
{
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    server.Add(1, "Never here.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    server.projects[id].content = Project("Rui's");
    server.projects[id].changed = UtcText::From(NOON.addSecs(60));
    ASSERT_TRUE(Storage::Replace(Place("Corner.pej2"), Place("Far post.pej2")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    Listed("Corner.pej2").Delete();
    DialogController::OpenQuestion()->YesButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::OpenQuestion() != nullptr; }));
    EXPECT_TRUE(Question().contains("does not have that version")) << Question().toStdString();
    DialogController::OpenQuestion()->NoButtonClicked();
    Listed("Never here.pej2").Delete();
    DialogController::OpenQuestion()->YesButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([this] { return server.projects.size() == 1; })) << "who sees it knows of it";
}

/// Servers that are being developed have their requests logged.
TEST_F(RepositoryInstanceTests, NobodysAddressReachesTheLog)
{
    club->verbose = true;
    QStringList log;
    const Subscription logged = Log::Written.Subscribe([&log](const Log::Message& message) { log << message.text; });
    Await(club->ResetPassword("ana@club.example"));
    EXPECT_FALSE(log.isEmpty());
    EXPECT_FALSE(log.join('\n').contains("ana@")) << log.join('\n').toStdString();
}

/// Colleagues' projects that were fetched stay as well.
TEST_F(RepositoryInstanceTests, OnlyARefusedRenewalSignsOut)
{
    const qint64 id = server.Add(2, "Rui's.pej2", Project("Rui's"), NOON, Json::array({{{"type", 4}}}));
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Rui's.pej2"), Sync::SUCCESS);
    const QString copy = Entry("Rui's.pej2")->localCopy->fullLocalPath;
    server.trouble = [](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target.contains("project_id="))
            return RepositoryServer::Refuse("401 Unauthorized");
        return std::nullopt;
    };
    EXPECT_EQ(Await(club->GetProjectFullEntry(QString::number(id))).result, Sync::PERMISSION_ERROR);
    EXPECT_TRUE(club->IsLoggedIn());
    server.accessTokens.clear();
    server.refreshTokens.clear();
    EXPECT_EQ(List(), Sync::UNAUTHORIZED_ERROR);
    EXPECT_FALSE(club->IsLoggedIn());
    server.trouble = [](const WebListener::Request&) { return std::nullopt; };
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    EXPECT_TRUE(QFileInfo::exists(copy)) << "he is back";
    server.accessTokens.clear();
    server.refreshTokens.clear();
    EXPECT_EQ(List(), Sync::UNAUTHORIZED_ERROR);
    ASSERT_EQ(Await(club->Login("rui@club.example", "secret2")), LOGIN_RESULT::SUCCESS);
    EXPECT_FALSE(QFileInfo::exists(copy)) << "someone else came";
}

TEST_F(RepositoryInstanceTests, AListIsWholeOrAFailure)
{
    for (int i = 0; i < 12; ++i)
        server.Add(1, QStringLiteral("Drills/%1.pej2").arg(i), "x", NOON);
    server.Add(2, "Not for Ana.pej2", "x", NOON);
    server.Add(1, ".Teams/Lions.teams", "x", NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    server.pageSizeLimit = 4; // shorter pages than asked for
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(projects.size(), 13u);

    server.trouble = [](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target.contains("page=2"))
            return RepositoryServer::Ok({{"current_page", 2}, {"last_page", 3}});
        return std::nullopt;
    };
    EXPECT_EQ(List(), Sync::REMOTE_ERROR);
}

TEST_F(RepositoryInstanceTests, AListEndsWhateverIsSaidOfItsPages)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    for (const bool isTold : {true, false}) {
        server.trouble = [isTold](const WebListener::Request& request) -> std::optional<QByteArray> {
            if (!request.target.contains("/projects?page=") || request.target.contains("teams"))
                return std::nullopt;
            const int page = QUrlQuery(QUrl::fromEncoded(request.target)).queryItemValue("page").toInt();
            Json list = Json::array();
            for (int i = 0; i < 5; ++i) // and the third one again and again
                list.push_back({{"project_id", 5 * std::min(page, 3) + i}, {"fullPath", "A"}, {"is_mine", false}});
            return RepositoryServer::Ok({{"projects", list}, {"last_page", isTold ? Json(page + 1) : Json()}});
        };
        ASSERT_EQ(List(), Sync::SUCCESS);
        EXPECT_EQ(projects.size(), 15u);
    }
}

TEST_F(RepositoryInstanceTests, RequestsThatFindTheTokenRunOutTogetherRenewItOnce)
{
    server.Add(1, "Corner.pej2", "x", NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    server.accessTokens.clear();
    std::optional<IProjectSource::Listed> lists[3];
    for (auto& list : lists)
        ProgramRun::Instance->StartTask(Into(list, club->GetAllProjects({})));
    for (const auto& list : lists) {
        ASSERT_TRUE(WebListener::StepUntil([&list] { return list.has_value(); }));
        EXPECT_EQ(list->result, Sync::SUCCESS);
    }
    EXPECT_EQ(server.Count("POST", "/api/v1/users/refresh-token"), 1);
}

TEST_F(RepositoryInstanceTests, WhatAServerSaysLeadsNowhereElse)
{
    for (const char* path : {"../../evil.pej2", "/etc/evil.pej2", "Drills/../../evil.pej2", "", "Good.pej2"})
        server.Add(1, path, "x", NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(projects.size(), 1u);
    EXPECT_EQ(projects[0]->associated_file_full_path, "Good.pej2");

    for (const char* id :
         {"../Projects", "..", ".", "", "a/b", "Profiles.reps", "8D422FAB-d9cc-4320-83c0-1dd076a9dba5"}) {
        auto repository = std::make_shared<RepositoryInstance>();
        JsonRecord::Read(*ReadJson(server.Profile(QString::fromLatin1(id))), *repository);
        EXPECT_FALSE(RepositoryManager::Instance().AddRepository(repository, true, false)) << id;
    }
}

TEST_F(RepositoryInstanceTests, OnlyAWholeProjectTakesThePlaceOfOne)
{
    const QByteArray old = Project("Old");
    const QByteArray fresh = Project("Fresh");
    const qint64 id = server.Add(1, "Drills/Corner.pej2", fresh, NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    QDir().mkpath(Place("Drills"));
    ASSERT_TRUE(Storage::Write(Place("Drills/Corner.pej2"), old));
    ASSERT_TRUE(Storage::SetLastChange(Place("Drills/Corner.pej2"), NOON.addDays(-1)));
    ASSERT_EQ(List(), Sync::SUCCESS);

    for (const QByteArray& damaged : {QByteArray("<html>Welcome to our hotel</html>"), fresh.left(fresh.size() / 2)}) {
        server.projects[id].content = damaged;
        EXPECT_EQ(Download("Drills/Corner.pej2"), Sync::DAMAGED);
        EXPECT_TRUE(Storage::Read(Place("Drills/Corner.pej2")) == old);
    }
    server.projects[id].content = fresh;
    EXPECT_EQ(Download("Drills/Corner.pej2"), Sync::SUCCESS);
    EXPECT_TRUE(Storage::Read(Place("Drills/Corner.pej2")) == fresh);
    EXPECT_EQ(Entry("Drills/Corner.pej2")->GetSyncStatus(), Status::SYNCED);
    EXPECT_EQ(ThrashManager::instance().GetEntries().size(), 1u) << "the old one can be restored";
}

TEST_F(RepositoryInstanceTests, ProjectsOfOneDeviceReachTheServer)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const QByteArray project = Project("Mine");
    ASSERT_TRUE(Storage::Write(Place("Mine.pej2"), project));
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(onlyHere.size(), 1u);
    EXPECT_EQ(Entry("Mine.pej2")->GetSyncStatus(), Status::LOCAL_ONLY);
    EXPECT_EQ(Upload("Mine.pej2"), Sync::SUCCESS);
    ASSERT_TRUE(server.Find("Mine.pej2"));
    EXPECT_EQ(server.Find("Mine.pej2")->content, project);
    EXPECT_EQ(Entry("Mine.pej2")->GetSyncStatus(), Status::SYNCED);

    EXPECT_EQ(Await(club->DeleteProject(Entry("Mine.pej2"), arriving, true)), Sync::SUCCESS);
    EXPECT_FALSE(server.Find("Mine.pej2"));
    EXPECT_FALSE(QFileInfo::exists(Place("Mine.pej2")));
    EXPECT_EQ(ThrashManager::instance().GetEntries().size(), 1u);

    ASSERT_TRUE(Storage::Write(Place("Next.pej2"), project));
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload("Next.pej2"), Sync::SUCCESS);
    server.projects.clear(); // another device was faster
    EXPECT_EQ(Await(club->DeleteProject(Entry("Next.pej2"), arriving, true)), Sync::SUCCESS);
    EXPECT_FALSE(QFileInfo::exists(Place("Next.pej2")));
}

TEST_F(RepositoryInstanceTests, WhateverADeviceSendsItFindsThereAgain)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const QByteArray project = Project("Mine");
    for (const QString& path : {QString(240, 'a') + ".pej2", QStringLiteral(" /Corner.pej2"), QString(u8"Ação.pej2")}) {
        QDir().mkpath(QFileInfo(Place(path)).path());
        ASSERT_TRUE(Storage::Write(Place(path), project));
        ASSERT_EQ(List(), Sync::SUCCESS);
        EXPECT_EQ(Upload(path), Sync::SUCCESS);
        for (auto& [id, sent] : server.projects) // as a server on a Mac would
            sent.path = sent.path.normalized(QString::NormalizationForm_D);
        ASSERT_EQ(List(), Sync::SUCCESS);
        EXPECT_TRUE(onlyHere.empty()) << path.toStdString();
    }
}

TEST_F(RepositoryInstanceTests, AnEntryInUseGoesAlongWithANewList)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const QByteArray project = Project("Mine");
    ASSERT_TRUE(Storage::Write(Place("Mine.pej2"), project));
    ASSERT_EQ(List(), Sync::SUCCESS);
    const std::shared_ptr<SyncEntry> shown = Entry("Mine.pej2");
    server.Add(1, "Mine.pej2", "x", NOON); // by another device
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Await(club->UploadProject(shown, {}, {})), Sync::SUCCESS);
    EXPECT_EQ(server.projects.size(), 1u) << "no second one beside it";
    EXPECT_EQ(server.Find("Mine.pej2")->content, project);
}

TEST_F(RepositoryInstanceTests, NamesThatDifferInCapitalsOrAccentsAloneAreOne)
{
    const QString folder = QStringLiteral("F\u00edsico");
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_TRUE(QDir().mkpath(Place(folder)));
    for (const char* name : {"corner.pej2", "Press.pej2"})
        ASSERT_TRUE(Storage::Write(Place(name), Project("First")));
    const QString there = folder.normalized(QString::NormalizationForm_D) + "/Press.pej2";
    server.Add(1, there, Project("Press"), NOON);
    ASSERT_EQ(List(), Sync::SUCCESS);
    for (const char* name : {"corner.pej2", "Press.pej2"})
        EXPECT_EQ(Upload(name), Sync::SUCCESS);
    EXPECT_EQ(Download(there), Sync::SUCCESS);
    EXPECT_TRUE(QFileInfo::exists(Place(folder + "/Press.pej2"))) << "no second folder";

    for (const char* name : {"Corner.pej2", "press.pej2"})
        ASSERT_TRUE(Storage::Write(Place(name), Project("Another one")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    for (const char* name : {"corner.pej2", "Press.pej2"})
        EXPECT_EQ(Entry(name)->GetSyncStatus(), Status::SYNCED);
    QString told;
    DialogController::OpenSyncAllDialog(club, [&told](int, int, const QString&, const QString& more) { told = more; });
    auto* plan = DialogController::Get<DropboxDialog>();
    ASSERT_EQ(plan->uploadItems->Count(), 2) << "so that people hear of them";
    for (const int row : {0, 1})
        plan->uploadItems->Toggle(row);
    plan->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return !told.isEmpty(); }));
    EXPECT_TRUE(told.contains(QuendaManager::GetOwnText("syncSameName")));
    EXPECT_EQ(server.projects.size(), 3u);
}

TEST_F(RepositoryInstanceTests, WhatArrivedWithoutAnAnswerIsNotThereTwice)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_TRUE(Storage::Write(Place("Mine.pej2"), Project("First")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    server.delivery = [](const auto& request) {
        return request.method == "POST" ? WebListener::Delivery{.length = 0, .hangUp = true} : WebListener::Delivery();
    };
    EXPECT_EQ(Upload("Mine.pej2"), Sync::NETWORK_ERROR);
    ASSERT_TRUE(server.Find("Mine.pej2"));
    server.delivery = [](const auto&) { return WebListener::Delivery(); };
    const QByteArray project = Project("Second, and longer: within one second, only that tells them apart");
    ASSERT_TRUE(Storage::Write(Place("Mine.pej2"), project));
    ASSERT_TRUE(Storage::SetLastChange(Place("Mine.pej2"), QDateTime::currentDateTimeUtc().addSecs(5)));
    EXPECT_EQ(Upload("Mine.pej2"), Sync::SUCCESS);
    EXPECT_EQ(server.projects.size(), 1u);
    EXPECT_EQ(server.Find("Mine.pej2")->content, project);
}

TEST_F(RepositoryInstanceTests, AProjectDeletedHereCanBeFetchedAgain)
{
    server.Add(1, "Corner.pej2", Project("Corner"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    QFile::remove(Place("Corner.pej2"));
    bool isRefreshed = false;
    club->GetSyncManager().AsyncRefreshSyncEntries(
        false, [&isRefreshed](bool success, const ProjectDefinitions&) { isRefreshed = success; });
    ASSERT_TRUE(WebListener::StepUntil([&] { return isRefreshed; }));
    EXPECT_EQ(Entry("Corner.pej2")->GetSyncStatus(), Status::REMOTE_ONLY);
}

TEST_F(RepositoryInstanceTests, QuestionsNameAPublishedProjectByItsFile)
{
    server.Add(1, "Tuesday.pej2", Project("Tuesday"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    projects.front()->publishing.emplace().title = "At six";
    const ProjectActions session{club, Entry("Tuesday.pej2"), projects.front()};
    EXPECT_EQ(session.Card().Title(), "At six");
    session.Delete();
    auto* question = DialogController::Get<ConfirmationDialog>();
    EXPECT_EQ(question->property("dialogText"), QuendaManager::GetOwnText("deleteFromQuestion").arg("Tuesday", "Club"));
    question->NoButtonClicked();
}

TEST_F(RepositoryInstanceTests, WhatOperatorsSwitchOffIsNotOffered)
{
    server.Add(1, "Corner.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), Project("Second, and longer")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    const ProjectCard card = ProjectActions{club, Entry("Corner.pej2"), projects.front()}.Card();
    Json settings = Deployment::Values();
    settings["clouds"]["dropbox"]["key"] = "key";
    const QString file = FileManagerSettings::GetTempFilePath();
    Storage::Write(file, WriteJson(settings));
    Deployment::Read({"veldrin", "--deployment", file});
    const CloudMenu drives;
    const auto* exports = DialogController::Get<ExportDialog>();
    using Action = SyncEntry::USER_SAFE_ACTION;
    for (const bool isOffered : {true, false}) {
        EXPECT_EQ(card.DefaultAction(false, false), isOffered ? Action::UPLOAD_PROJECT : Action::SYNC);
        EXPECT_EQ(drives.property("hasDropbox"), isOffered);
        EXPECT_EQ(exports->property("hasRepositories"), isOffered);
        RemoteSettingsWrapper::Values() = {{"SHOW_CLOUD_BUTTONS", false},
                                           {"SHOW_REPOSITORIES_SHARE_DIALOG", false},
                                           {"REP_SHOW_OLY_SAFE_ACTION", true}};
    }
}

TEST_F(RepositoryInstanceTests, SyncAllLeavesOtherPeoplesProjectsOfTheSameName)
{
    const Json shares = Json::array({{{"type", 1}, {"access_info", {{"id", 1}, {"permission", 2}}}}});
    const QByteArray hers = Project("Ana's");
    server.Add(2, "Corner.pej2", "Rui's", NOON, shares);
    const qint64 own = server.Add(1, "Corner.pej2", "old", NOON);
    server.Add(2, "Corner.pej2", "Rui's", NOON, shares);
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), hers));
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    int synced = -1;
    DialogController::OpenSyncAllDialog(
        club, [&synced](int succeeded, int, const QString&, const QString&) { synced = succeeded; });
    auto* plan = DialogController::Get<DropboxDialog>();
    ASSERT_EQ(plan->uploadItems->Count(), 1);
    plan->uploadItems->TickAll(true);
    EXPECT_FALSE(plan->uploadItems->IsAnyTicked()) << "the server keeps no earlier versions";
    plan->uploadItems->Toggle(0);
    plan->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return synced >= 0; }));
    EXPECT_EQ(server.projects[own].content, hers);
}

TEST_F(RepositoryInstanceTests, NoVersionIsReplacedUnseen)
{
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), Project("Mine")));
    ASSERT_TRUE(Storage::Write(Place("New.pej2"), Project("Mine")));
    ASSERT_TRUE(Storage::Write(Place("Half.pej2"), Project("Mine").chopped(100)));
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(Entry("Corner.pej2")->Offer().isTicked) << "only this device has changed it";
    // Another device sends both meanwhile.
    const QByteArray theirs = Project("Theirs");
    server.projects[id].content = theirs;
    server.projects[id].changed = UtcText::From(NOON.addSecs(60));
    const qint64 other = server.Add(1, "New.pej2", theirs, NOON.addSecs(60));
    EXPECT_EQ(Upload("Corner.pej2"), Sync::NOT_AGREED);
    EXPECT_EQ(Upload("New.pej2"), Sync::NOT_AGREED);
    EXPECT_EQ(Upload("Half.pej2"), Sync::FAILED_TO_READ_LOCAL);
    EXPECT_TRUE(server.projects[id].content == theirs && server.projects[other].content == theirs);
    EXPECT_EQ(server.projects.size(), 2u);
    EXPECT_EQ(Entry("Corner.pej2")->GetSyncStatus(), Status::CHANGED_ON_BOTH);
    EXPECT_FALSE(Entry("Corner.pej2")->Offer().isTicked);
    EXPECT_EQ(Upload("Corner.pej2"), Sync::SUCCESS) << "someone has seen it by now";
}

/// In another window, while the browser is open here.
TEST_F(RepositoryInstanceTests, WhatWasSavedSinceItWasListedIsNotReplacedUnasked)
{
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    server.projects[id].content = Project("Second");
    server.projects[id].changed = UtcText::From(NOON.addSecs(60));
    ASSERT_EQ(List(), Sync::SUCCESS);
    const QByteArray saved = Project("Saved");
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), saved));
    ProjectActions{club, Entry("Corner.pej2"), projects.front()}.Download();
    ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::OpenQuestion() != nullptr; }));
    EXPECT_EQ(Storage::Read(Place("Corner.pej2")), saved);
    DialogController::OpenQuestion()->NoButtonClicked();
}

/// Which another window or device has saved while the plan was open, or deleted.
TEST_F(RepositoryInstanceTests, SyncAllReplacesOnlyWhatThePlanShowed)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const QByteArray first = Project("First");
    std::map<QString, qint64> ids;
    for (const char* name : {"Deleted.pej2", "Saved.pej2", "Sent.pej2"})
        ids[name] = server.Add(1, name, first, NOON);
    ASSERT_EQ(List(), Sync::SUCCESS);
    for (const auto& [name, id] : ids)
        ASSERT_EQ(Download(name), Sync::SUCCESS);
    const QByteArray theirs = Project("Theirs");
    const auto change = [&](const char* name, int seconds) {
        server.projects[ids[name]].content = theirs;
        server.projects[ids[name]].changed = UtcText::From(NOON.addSecs(seconds));
    };
    change("Deleted.pej2", 60);
    change("Saved.pej2", 60);
    const QByteArray mine = Project("Mine");
    ASSERT_TRUE(Storage::Write(Place("Sent.pej2"), mine));
    ASSERT_EQ(List(), Sync::SUCCESS);
    std::optional<std::pair<QString, QString>> told;
    DialogController::OpenSyncAllDialog(club, [&told](int, int, const QString& reason, const QString& more) {
        told = {reason, more};
    });
    auto* plan = DialogController::Get<DropboxDialog>();
    EXPECT_FALSE(plan->downloadItems->IsAnyTicked() || plan->uploadItems->IsAnyTicked());
    for (TickList* list : {plan->downloadItems, plan->uploadItems})
        list->TickAll(true);
    ASSERT_EQ(plan->downloadItems->Ticked().size() + plan->uploadItems->Ticked().size(), 3u);
    QFile::remove(Place("Deleted.pej2"));
    ASSERT_TRUE(Storage::Write(Place("Saved.pej2"), mine));
    change("Sent.pej2", 60);
    ASSERT_EQ(List(), Sync::SUCCESS); // so the browser knows of it, but nobody was asked
    plan->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return told.has_value(); }));
    EXPECT_FALSE(QFileInfo::exists(Place("Deleted.pej2")));
    EXPECT_EQ(Storage::Read(Place("Saved.pej2")), mine);
    EXPECT_TRUE(server.projects[ids["Sent.pej2"]].content == theirs);
    EXPECT_TRUE(told->first.contains("Sent")) << told->first.toStdString();
    EXPECT_TRUE(told->second.contains("Saved") && told->second.contains("Deleted")) << told->second.toStdString();
}

TEST_F(RepositoryInstanceTests, AProjectThatBreaksOffHoldsUpNoOther)
{
    const QStringList names{"A.pej2", "B.pej2", "C.pej2", "D.pej2"};
    for (const QString& name : names)
        server.Add(1, name, Project(name), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const auto sync = [&] {
        EXPECT_EQ(List(), Sync::SUCCESS);
        std::optional<std::pair<int, int>> told;
        DialogController::OpenSyncAllDialog(club, [&told](int synced, int failed, const QString&, const QString&) {
            told = {synced, failed};
        });
        DialogController::Get<DropboxDialog>()->downloadItems->TickAll(true);
        DialogController::Get<DropboxDialog>()->OkButtonClicked();
        EXPECT_TRUE(WebListener::StepUntil([&] { return told.has_value(); }));
        return told.value_or(std::pair(-1, -1));
    };
    std::set<QByteArray> wanted;                                       // lost connections are tried twice
    server.delivery = [&wanted](const WebListener::Request& request) { // nothing gets through
        const bool isFile = request.target.startsWith("/files/");
        if (isFile)
            wanted.insert(request.target);
        return isFile ? WebListener::Delivery{.length = 0, .hangUp = true} : WebListener::Delivery();
    };
    EXPECT_EQ(sync(), std::pair(0, 4));
    EXPECT_EQ(wanted.size(), 2u) << "the first one might have been to blame";
    server.delivery = [](const WebListener::Request& request) {
        const bool breaksOff = request.target.startsWith("/files/1") || request.target.startsWith("/files/2");
        return breaksOff ? WebListener::Delivery{.delay = 50, .part = 1000, .length = 2000, .hangUp = true}
                         : WebListener::Delivery();
    };
    EXPECT_EQ(sync(), std::pair(2, 2));
}

TEST_F(RepositoryInstanceTests, WhatArrivesIsNotedAsTheVersionThatWasFetched)
{
    const QByteArray second = Project("Second");
    const qint64 id = server.Add(1, "Corner.pej2", second, NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    server.delivery = [](const auto& request) {
        return WebListener::Delivery{.delay = request.target.startsWith("/files/") ? 300 : 0};
    };
    std::optional<Sync> result;
    ProgramRun::Instance->StartTask(Into(result, club->DownloadProject(Entry("Corner.pej2"), {}, arriving)));
    ASSERT_TRUE(WebListener::StepUntil([&] { return server.Count("GET", "/files/") == 1; }));
    server.projects[id].content = Project("Third");
    server.projects[id].changed = UtcText::From(NOON.addSecs(60));
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_FALSE(result);
    ASSERT_TRUE(WebListener::StepUntil([&] { return result.has_value(); }));
    EXPECT_EQ(*result, Sync::SUCCESS);
    EXPECT_TRUE(Storage::Read(Place("Corner.pej2")) == second);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry("Corner.pej2")->GetSyncStatus(), Status::OUT_OF_SYNC_REMOTE_NEWER);
}

/// Noted as the older one, it would be "changed on both sides" with the next change here.
TEST_F(RepositoryInstanceTests, WhatWasSentSinceTheListWasReadArrivesAsTheNewestVersion)
{
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    server.projects[id].content = Project("Second");
    server.projects[id].changed = UtcText::From(NOON.addSecs(60));
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    EXPECT_TRUE(Storage::Read(Place("Corner.pej2")) == server.projects[id].content);
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), Project("Mine")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry("Corner.pej2")->GetSyncStatus(), Status::OUT_OF_SYNC_LOCAL_NEWER);
    EXPECT_TRUE(Entry("Corner.pej2")->Offer().isTicked);
}

TEST_F(RepositoryInstanceTests, AnAddressFromAnOldListIsAskedForAnew)
{
    server.signature = 1;
    server.Add(1, "Corner.pej2", Project("Corner"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    for (const char* refusal : {"403 Forbidden", "401 Unauthorized"}) {
        ASSERT_EQ(List(), Sync::SUCCESS);
        const QByteArray old = "signature=" + QByteArray::number((*server.signature)++);
        server.trouble = [old, refusal](const WebListener::Request& request) {
            return request.target.endsWith(old) ? std::optional(RepositoryServer::Refuse(refusal)) : std::nullopt;
        };
        EXPECT_EQ(Download("Corner.pej2"), Sync::SUCCESS) << refusal;
    }
}

TEST_F(RepositoryInstanceTests, ANewProjectUnderADeletedOnesNameReplacesNothingUnasked)
{
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    server.projects.erase(id);
    server.Add(1, "Corner.pej2", Project("Another"), NOON.addSecs(60));
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_FALSE(Entry("Corner.pej2")->Offer().isTicked);
    EXPECT_TRUE(Entry("Corner.pej2")->Offer().isUnseenHere);
}

TEST_F(RepositoryInstanceTests, ALinkToAProjectForgetsNoOther)
{
    for (const char* path : {"Corner.pej2", "Press.pej2"})
        server.Add(1, path, Project(path), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    QFile::remove(Place("Corner.pej2"));
    RepositoryInstance later;
    JsonRecord::Read(JsonRecord::Write(*club), later);
    EXPECT_EQ(Await(later.GetProjectFullEntry("2")).result, Sync::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry("Corner.pej2")->Offer().reason, SyncOffer::Reason::DELETED_HERE);
}

TEST_F(RepositoryInstanceTests, ALinkFollowedFirstKnowsWhatOnesGroupMayDo)
{
    server.groups = {{{"id", 7}, {"name", "Under 12"}}};
    const Json group{{"type", 2}, {"access_info", {{"id", 7}, {"permission", 2}}}};
    const qint64 id = server.Add(2, "Corner.pej2", Project("Rui's"), NOON, Json::array({group, {{"type", 3}}}));
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const ISyncProvider::Found found = Await(club->GetProjectFullEntry(QString::number(id)));
    ASSERT_TRUE(found.project);
    EXPECT_TRUE(ProjectDefinitionUtils::HasWritePermission(*found.project));
}

TEST_F(RepositoryInstanceTests, WhatOthersHaveDoneMeanwhileIsSeenBeforeItIsDeletedOrSentAgain)
{
    const Json shares = Json::array({{{"type", 1}, {"access_info", {{"id", 1}, {"permission", 2}}}}});
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    const qint64 shared = server.Add(2, "Press.pej2", Project("Rui's"), NOON, shares);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    server.projects[id].changed = UtcText::From(NOON.addSecs(60));
    const std::shared_ptr<SyncEntry> own = Entry("Corner.pej2");
    EXPECT_EQ(Await(club->DeleteProject(own, arriving, true)), Sync::NOT_AGREED);
    EXPECT_TRUE(server.projects.contains(id) && QFileInfo::exists(Place("Corner.pej2")));
    EXPECT_EQ(own->remoteCopy->modifiedDate, NOON.addSecs(60)) << "the question can name it";
    EXPECT_EQ(Await(club->DeleteProject(own, arriving, false)), Sync::SUCCESS);
    EXPECT_FALSE(server.projects.contains(id));

    EXPECT_EQ(Upload("Corner.pej2"), Sync::SUCCESS);
    server.projects.erase(server.projects.rbegin()->first);
    EXPECT_EQ(Upload("Corner.pej2"), Sync::REMOTE_NOT_FOUND);
    EXPECT_EQ(Upload("Corner.pej2"), Sync::SUCCESS) << "someone has agreed to send it anew";

    server.projects[shared].shares = Json::array();
    EXPECT_EQ(Download("Press.pej2"), Sync::REMOTE_NOT_FOUND);
    EXPECT_NE(own->FailureText(Sync::REMOTE_NOT_FOUND), Entry("Press.pej2")->FailureText(Sync::REMOTE_NOT_FOUND));
}

TEST_F(RepositoryInstanceTests, ColleaguesProjectsKeepTheirNames)
{
    const Json shares = Json::array({{{"type", 1}, {"access_info", {{"id", 1}, {"permission", 2}}}}});
    const qint64 id = server.Add(2, "Drills/Corner 1: far post.pej2", Project("Rui's"), NOON, shares);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Drills/Corner 1: far post.pej2"), Sync::SUCCESS);
    const QString path = Entry("Drills/Corner 1: far post.pej2")->localCopy->fullLocalPath;
    EXPECT_TRUE(path.endsWith("/Corner 1: far post.pej2")) << path.toStdString();
    server.projects[id].path = "Corner.pej2"; // it stays where it is
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    EXPECT_EQ(Entry("Corner.pej2")->localCopy->fullLocalPath, path);
    EXPECT_TRUE(club->UnsentCopies().empty());
}

TEST_F(RepositoryInstanceTests, TwoOfOneNameHaveAnEntryEach)
{
    const qint64 older = server.Add(1, "Corner.pej2", Project("Older"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    const qint64 newer = server.Add(1, "Corner.pej2", Project("Newer"), NOON.addSecs(60));
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(projects.size(), 2u);
    const auto entryOf = [this](qint64 id) {
        const auto project =
            std::ranges::find(projects, QString::number(id), [](const auto& p) { return p->project_id; });
        return club->GetSyncManager().GetSyncEntryForProject(**project);
    };
    EXPECT_EQ(entryOf(older)->GetSyncStatus(), Status::SYNCED) << "the one that was last in step";
    const std::shared_ptr<SyncEntry> namesake = entryOf(newer);
    EXPECT_EQ(namesake->GetSyncStatus(), Status::REMOTE_ONLY);
    EXPECT_FALSE(namesake->Offer().isTicked);
    EXPECT_EQ(Await(club->GetProjectFullEntry(QString::number(newer))).entry->GetSyncStatus(), Status::REMOTE_ONLY)
        << "nor does a link take the other's place for its own";
    EXPECT_EQ(Await(club->DownloadProject(namesake, {}, arriving)), Sync::SUCCESS);
    EXPECT_EQ(namesake->GetSyncStatus(), Status::SYNCED);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(entryOf(older)->GetSyncStatus(), Status::REMOTE_ONLY);
    EXPECT_EQ(Await(club->DeleteProject(entryOf(older), arriving, true)), Sync::SUCCESS);
    EXPECT_FALSE(server.projects.contains(older));
    EXPECT_TRUE(server.projects.contains(newer) && QFileInfo::exists(Place("Corner.pej2")));
}

TEST_F(RepositoryInstanceTests, TagsOfTheClubStay)
{
    const qint64 id = server.Add(1, "Corner.pej2", Project("First"), NOON);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    server.projects[id].tags = {7};
    ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), Project("Second")));
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload("Corner.pej2"), Sync::SUCCESS);
    EXPECT_EQ(server.projects[id].tags, std::set<qint64>{7});

    // Tags of one's own come and go without those.
    server.filters = {{{"id", 3}, {"name", "A"}}, {{"id", 4}, {"name", "B"}}, {{"id", 7}, {"name", "C"}}};
    for (const std::vector<int>& own : {std::vector{3, 4}, std::vector{4}}) {
        Board(1)->m_ActiveTaxonomyIndexesForProvider = Taxonomies{{"club", own}};
        ASSERT_TRUE(Storage::Write(Place("Corner.pej2"), Project("Tagged")));
        ASSERT_EQ(List(), Sync::SUCCESS);
        ASSERT_EQ(Upload("Corner.pej2"), Sync::SUCCESS);
        std::set<qint64> tags(own.begin(), own.end());
        tags.insert(7);
        EXPECT_EQ(server.projects[id].tags, tags);
    }

    server.projects.clear(); // sent anew, it brings its own along
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload("Corner.pej2"), Sync::SUCCESS);
    EXPECT_EQ(server.projects.begin()->second.tags, std::set<qint64>{4});
}

TEST_F(RepositoryInstanceTests, ASquadReplacesNoOtherUnasked)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    server.Add(1, ".Teams/Guests.teams", SquadFile(SaveSquad("U15", "Theirs")), NOON);
    ASSERT_TRUE(TeamEntries::Remove("U15"));
    SaveSquad("U15", "Mine");
    SaveSquad("U15/U16", "Both");
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Download(".Teams/Guests.teams"), Sync::NOT_AGREED);
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15")->m_TeamName, "Mine");
    EXPECT_EQ(arriving->takenTeamNames, QStringList{"U15"});
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_FALSE(Entry(".Teams/Guests.teams")->Offer().isTicked) << "people are asked once, and not with each sync";
    arriving->replacesTeams = true;
    EXPECT_EQ(Download(".Teams/Guests.teams"), Sync::SUCCESS);
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15")->m_TeamName, "Theirs");

    EXPECT_EQ(Upload(".Teams/U15U16.teams"), Sync::SUCCESS);
    EXPECT_EQ(Entry(".Teams/U15U16.teams")->GetSyncStatus(), Status::SYNCED);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(".Teams/U15U16.teams")->GetSyncStatus(), Status::SYNCED) << "its name is another one there";
}

TEST_F(RepositoryInstanceTests, SquadsThatAnotherWindowHasSavedCountHere)
{
    const QString path = ".Teams/U15.teams";
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const auto squad = SaveSquad("U15", "First");
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload(path), Sync::SUCCESS);
    const auto saveThere = [&squad](const char* shown, int seconds) {
        const auto theirs = TeamModel::CopyOf(*squad, true, false, true);
        theirs->m_TeamStoredName = "U15";
        theirs->m_TeamName = shown;
        theirs->savedDate = *squad->savedDate + seconds;
        const QString library = FileManagerSettings::GetApplicationSettingsPath() + "Teams_Sport0.dat";
        EXPECT_TRUE(TeamsFile::Write(library, {theirs}));
        return theirs;
    };
    saveThere("Second", 60);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(path)->GetSyncStatus(), Status::OUT_OF_SYNC_LOCAL_NEWER);
    EXPECT_EQ(Upload(path), Sync::SUCCESS);

    RepositoryServer::Project& there = server.projects.begin()->second;
    there.content = SquadFile(saveThere("Third", 90));
    there.changed = UtcText::From(QDateTime::currentDateTimeUtc().addSecs(90));
    saveThere("Second", 60);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(Entry(path)->Offer().isTicked);
    saveThere("Fourth", 80); // after the coach has looked at the list
    EXPECT_EQ(Download(path), Sync::NOT_AGREED);
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15")->m_TeamName, "Fourth");
    ASSERT_EQ(List(), Sync::SUCCESS);
    saveThere("Fifth", 100);
    EXPECT_EQ(Await(club->DeleteProject(Entry(path), arriving, true)), Sync::NOT_AGREED);
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15")->m_TeamName, "Fifth");
    EXPECT_EQ(server.projects.size(), 1u);
}

TEST_F(RepositoryInstanceTests, AnotherSportsSquadReplacesNoneUnasked)
{
    using Sport = Sports::SPORTID;
    const QString path = ".Teams/U15.teams";
    const struct
    {
        Sport here;
        Sport there;
        Sync resultWithoutOwn; ///< soccer players play futsal, too
    } cases[] = {{Sport::SOCCER, Sport::BASKETBALL, Sync::NOT_AGREED}, {Sport::SOCCER, Sport::FUTSAL, Sync::SUCCESS}};
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    for (const auto& [here, there, resultWithoutOwn] : cases) {
        const auto team = SaveSquad("U15", "Mine");
        Sports::m_CurrentSport = there;
        team->m_TeamName = "Theirs";
        server.projects.clear();
        server.Add(1, path, SquadFile(team), NOON);
        Sports::m_CurrentSport = here;
        team->m_TeamName = "Mine";
        ASSERT_EQ(List(), Sync::SUCCESS);
        EXPECT_FALSE(Entry(path)->Offer().isTicked) << "never in step";
        EXPECT_EQ(Download(path), Sync::NOT_AGREED);
        EXPECT_EQ(arriving->otherSport, there);
        EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15")->m_TeamName, "Mine");
        ASSERT_TRUE(TeamEntries::Remove("U15"));
        ASSERT_EQ(List(), Sync::SUCCESS);
        EXPECT_EQ(Download(path), resultWithoutOwn);
        TeamEntries::Remove("U15");
    }
}

/// One file there is for both, as their squads have the same name.
TEST_F(RepositoryInstanceTests, ASquadCutDownForFutsalReplacesNoSoccerSquadUnasked)
{
    const QString path = ".Teams/U15.teams";
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const auto full = SaveSquad("U15", "Full");
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload(path), Sync::SUCCESS);
    const QByteArray there = server.projects.begin()->second.content;

    Sports::m_CurrentSport = Sports::SPORTID::FUTSAL;
    ASSERT_TRUE(StoredTeamsManager::SaveFile());
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(path)->GetSyncStatus(), Status::SYNCED);
    const auto squad = StoredTeamsManager::GetTeamModel("U15");
    squad->m_TeamName = "Half";
    squad->savedDate = *full->savedDate + 60;
    ASSERT_TRUE(StoredTeamsManager::SaveFile());
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(path)->GetSyncStatus(), Status::OUT_OF_SYNC_LOCAL_NEWER);
    const auto upload = [&] { return Await(club->UploadProject(Entry(path), {}, arriving)); };
    EXPECT_EQ(upload(), Sync::NOT_AGREED);
    EXPECT_EQ(arriving->otherSport, Sports::SPORTID::SOCCER);
    EXPECT_TRUE(server.projects.begin()->second.content == there);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_FALSE(Entry(path)->Offer().isTicked) << "once is enough";
    arriving->replacesTeams = true;
    EXPECT_EQ(upload(), Sync::SUCCESS);
    EXPECT_FALSE(server.projects.begin()->second.content == there);
}

TEST_F(RepositoryInstanceTests, AnotherSportsSquadComesOnlyIfThatIsMeant)
{
    const QString path = ".Teams/U15.teams";
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const auto team = SaveSquad("U15", "Theirs");
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    server.Add(1, path, SquadFile(team), NOON);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
    ASSERT_TRUE(TeamEntries::Remove("U15"));
    ASSERT_EQ(List(), Sync::SUCCESS);
    for (const std::optional<bool> agreed : {std::optional<bool>(), std::optional(false), std::optional(true)}) {
        arriving->replacesTeams = agreed;
        EXPECT_EQ(Download(path), agreed == true ? Sync::SUCCESS : Sync::NOT_AGREED);
        EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15") != nullptr, agreed == true);
    }
}

/// Where a coach has teams of several sports, the windows of each see the squads of all.
TEST_F(RepositoryInstanceTests, AnotherSportsSquadIsToldOfOnce)
{
    const QString path = ".Teams/U15.teams";
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    const auto team = SaveSquad("U15", "Theirs");
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    server.Add(1, path, SquadFile(team), NOON);
    server.Add(1, "Corner.pej2", Project("Theirs"), NOON);
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
    ASSERT_TRUE(TeamEntries::Remove("U15"));
    const auto isTicked = [&] {
        EXPECT_EQ(List(), Sync::SUCCESS);
        return Entry(path)->Offer().isTicked;
    };
    EXPECT_TRUE(isTicked());
    EXPECT_EQ(Download(path), Sync::NOT_AGREED);
    EXPECT_FALSE(isTicked());
    server.delivery = [&](const auto& request) { // another window saves it meanwhile
        if (request.target.startsWith("/files/"))
            Storage::Write(Place("Corner.pej2"), "Mine");
        return WebListener::Delivery();
    };
    EXPECT_EQ(Download("Corner.pej2"), Sync::NOT_AGREED);
    EXPECT_FALSE(arriving->otherSport) << "the project is no squad of another sport";
    QFile::remove(Place("Corner.pej2"));
    SaveSquad("U15", "Mine");
    EXPECT_FALSE(isTicked()) << "nor does one's own go there unasked";
    ASSERT_TRUE(TeamEntries::Remove("U15"));
    server.projects.begin()->second.changed = UtcText::From(NOON.addSecs(60));
    EXPECT_TRUE(isTicked()) << "it may be for this sport by now";
}

/// They would be one file there.
TEST_F(RepositoryInstanceTests, SquadsWhoseNamesDifferInSignsAloneAllTravel)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    SaveSquad("U15/16", "First");
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload(".Teams/U1516.teams"), Sync::SUCCESS);
    SaveSquad("U1516", "Second");
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(".Teams/U1516.teams")->GetFriendlyName(), "U15/16") << "it was in step under this name";
    ASSERT_EQ(onlyHere.size(), 1u);
    const QString other = onlyHere.front()->associated_file_full_path;
    EXPECT_EQ(Upload(other), Sync::SUCCESS);
    ASSERT_EQ(server.projects.size(), 2u);

    for (const char* name : {"U15/16", "U1516"}) // another device
        ASSERT_TRUE(TeamEntries::Remove(name));
    ASSERT_EQ(List(), Sync::SUCCESS);
    for (const QString& path : {other, QString(".Teams/U1516.teams")})
        EXPECT_EQ(Download(path), Sync::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(onlyHere.empty());
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U15/16")->m_TeamName, "First");
    EXPECT_EQ(StoredTeamsManager::GetTeamModel("U1516")->m_TeamName, "Second");
    for (const QString& path : {other, QString(".Teams/U1516.teams")})
        EXPECT_EQ(Entry(path)->GetSyncStatus(), Status::SYNCED);
}

TEST_F(RepositoryInstanceTests, ASquadThatIsGoneHereLeavesItsNameToNoOther)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    SaveSquad("U15/16", "First");
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Upload(".Teams/U1516.teams"), Sync::SUCCESS);
    ASSERT_TRUE(TeamEntries::Remove("U15/16"));
    SaveSquad("U1516", "Second");
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(".Teams/U1516.teams")->GetSyncStatus(), Status::REMOTE_ONLY);
    ASSERT_EQ(onlyHere.size(), 1u);
    EXPECT_EQ(Upload(onlyHere.front()->associated_file_full_path), Sync::SUCCESS);
    EXPECT_EQ(server.projects.size(), 2u);
}

TEST_F(RepositoryInstanceTests, SavedTeamsTravelAlong)
{
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    StoredTeamsManager::AddCopyOfTeamModel(*OpenProject::m_CurrentTeam1Model, "Best_A");
    ASSERT_TRUE(StoredTeamsManager::SaveFile());
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Upload(".Teams/Best_A.teams"), Sync::SUCCESS);

    ASSERT_TRUE(TeamEntries::Remove("Best_A"));
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(Entry(".Teams/Best_A.teams")->GetSyncStatus(), Status::REMOTE_ONLY);
    EXPECT_EQ(Download(".Teams/Best_A.teams"), Sync::SUCCESS);
    EXPECT_TRUE(StoredTeamsManager::GetTeamModel("Best_A"));
    EXPECT_EQ(Entry(".Teams/Best_A.teams")->GetSyncStatus(), Status::SYNCED);
}

TEST_F(RepositoryInstanceTests, ChangesToSharedProjectsOutliveSigningOutAndRemoving)
{
    const Json shares = Json::array({{{"type", 1}, {"access_info", {{"id", 1}, {"permission", 2}}}}});
    const QByteArray project = Project("Rui's");
    for (const char* path : {"Press.pej2", "Corner.pej2"})
        server.Add(2, path, project, NOON, shares);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Press.pej2"), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    const QString untouched = Entry("Press.pej2")->localCopy->fullLocalPath;
    const QString changed = Entry("Corner.pej2")->localCopy->fullLocalPath;
    ASSERT_TRUE(Storage::Write(changed, "changed"));

    // After a new start, before any list has come
    onlyHere.clear();
    club->GetSyncManager().CalculateSyncEntries({}, onlyHere);
    RepositoryDialog::SignOut(club, [] {});
    ASSERT_TRUE(WebListener::StepUntil([&] { return !club->IsLoggedIn(); }));
    EXPECT_FALSE(QFileInfo::exists(untouched));
    EXPECT_EQ(Storage::Read(changed), QByteArray("changed"));
    Await(RepositoryManager::Instance().RemoveRepository(club));
    EXPECT_EQ(Storage::Read(Place("Corner.pej2")), QByteArray("changed"));
    EXPECT_FALSE(QFileInfo::exists(changed));
}

TEST_F(RepositoryInstanceTests, WhatOneHasSentIntoASharedProjectOutlivesIt)
{
    const Json shares = Json::array({{{"type", 1}, {"access_info", {{"id", 1}, {"permission", 2}}}}});
    const char* const names[] = {"Press.pej2", "Corner.pej2", "Far post.pej2"};
    for (const char* path : names)
        server.Add(2, path, Project("Rui's"), NOON, shares);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    QStringList copies;
    for (const char* path : names) {
        ASSERT_EQ(Download(path), Sync::SUCCESS);
        copies.append(Entry(path)->localCopy->fullLocalPath);
    }
    for (const int sent : {1, 2})
        ASSERT_TRUE(Storage::Write(copies[sent], Project("Ana's")));
    ASSERT_EQ(Upload("Corner.pej2"), Sync::SUCCESS);
    server.delivery = [](const auto& request) {
        return request.method == "GET" ? WebListener::Delivery() : WebListener::Delivery{.length = 0, .hangUp = true};
    };
    EXPECT_EQ(Upload("Far post.pej2"), Sync::NETWORK_ERROR) << "it arrives, but the answer doesn't";
    EXPECT_EQ(Upload("Far post.pej2"), Sync::SUCCESS) << "it is there";
    server.delivery = [](const auto&) { return WebListener::Delivery(); };
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(club->UnsentCopies().empty());

    server.projects.clear();
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(onlyHere.size(), 2u);
    EXPECT_EQ(Entry("Corner.pej2")->GetSyncStatus(), Status::LOCAL_ONLY);
    Await(RepositoryManager::SignOut(club));
    EXPECT_FALSE(QFileInfo::exists(copies[0]));
    EXPECT_TRUE(QFileInfo::exists(copies[1]) && QFileInfo::exists(copies[2]));
}

/// By its card or panel, before a new list comes.
TEST_F(RepositoryInstanceTests, WhatOneHasSentOutlivesASharedProjectThatIsFoundToBeGone)
{
    const QString sent = SendIntoRuisCorner();
    server.projects.clear();
    EXPECT_EQ(Download("Corner.pej2"), Sync::REMOTE_NOT_FOUND);
    Await(RepositoryManager::SignOut(club));
    EXPECT_TRUE(QFileInfo::exists(sent));
}

TEST_F(RepositoryInstanceTests, WhatOneHasSentIsOnlyHereForAsLongAsItIsGone)
{
    const QString sent = SendIntoRuisCorner();
    club->Expire(); // and she looks at what guests see
    club->FollowSignIn();
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(onlyHere.empty());
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(club->UnsentCopies().empty());

    const auto all = std::exchange(server.projects, {});
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_EQ(onlyHere.size(), 1u);
    server.projects = all; // shared again, or the list was not whole
    ASSERT_EQ(List(), Sync::SUCCESS);
    EXPECT_TRUE(club->UnsentCopies().empty());
    Await(RepositoryManager::SignOut(club));
    EXPECT_FALSE(QFileInfo::exists(sent));
}

TEST_F(RepositoryInstanceTests, AProjectWhoseServerAnotherWindowRemovesAsksForANewName)
{
    server.Add(2, "Corner.pej2", Project("Rui's"), NOON, Json::array({{{"type", 4}}}));
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    OpenProject::m_CurrentBoardFile = Entry("Corner.pej2")->localCopy->fullLocalPath;
    EXPECT_TRUE(Takeover::HasFileOfItsOwn());
    InOneRun([this] { Await(RepositoryManager::Instance().RemoveRepository(club)); });
    EXPECT_FALSE(Takeover::HasFileOfItsOwn()) << "no list would show it there";
}

/// On a tablet that several use.
TEST_F(RepositoryInstanceTests, ChangesToASharedProjectAreWhoseTheyAre)
{
    server.users.push_back({3, "eva@club.example", "secret3", "Eva", 2});
    Json shares = Json::array();
    for (const int user : {1, 3})
        shares.push_back({{"type", 1}, {"access_info", {{"id", user}, {"permission", 2}}}});
    server.Add(2, "Corner.pej2", Project("Rui's"), NOON, shares);
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    const auto entry = [this](const char* email, const char* password) {
        Await(RepositoryManager::SignOut(club));
        EXPECT_EQ(Await(club->Login(email, password)), LOGIN_RESULT::SUCCESS);
        EXPECT_EQ(List(), Sync::SUCCESS);
        return club->GetSyncManager().GetSyncEntryForProject(*projects.front());
    };
    const QByteArray changed = Project("Ana's");
    ASSERT_TRUE(Storage::Write(Entry("Corner.pej2")->localCopy->fullLocalPath, changed));

    const std::shared_ptr<SyncEntry> ruis = entry("rui@club.example", "secret2");
    EXPECT_EQ(ruis->GetSyncStatus(), Status::REMOTE_ONLY) << "his own lies among his projects";
    EXPECT_EQ(Await(club->DownloadProject(ruis, {}, arriving)), Sync::SUCCESS);
    EXPECT_TRUE(QFileInfo::exists(Place("Corner.pej2")));

    EXPECT_EQ(entry("eva@club.example", "secret3")->Offer().reason, SyncOffer::Reason::FOREIGN);
    const std::shared_ptr<SyncEntry> anas = entry("ana@club.example", "secret1");
    EXPECT_EQ(anas->Offer().reason, SyncOffer::Reason::CHANGED);
    EXPECT_EQ(Storage::Read(anas->localCopy->fullLocalPath), changed);
}

/// The maker takes the club off everyone's list.
TEST_F(RepositoryInstanceTests, ChangesToSharedProjectsOutliveTheirServer)
{
    server.Add(2, "Corner.pej2", Project("Rui's"), NOON, Json::array({{{"type", 4}}}));
    ASSERT_EQ(SignIn(), LOGIN_RESULT::SUCCESS);
    ASSERT_EQ(List(), Sync::SUCCESS);
    ASSERT_EQ(Download("Corner.pej2"), Sync::SUCCESS);
    ASSERT_TRUE(Storage::Write(Entry("Corner.pej2")->localCopy->fullLocalPath, "changed"));
    server.store = server.Address(QString());
    Deployment::Read({"veldrin", "--deployment", server.Settings()});
    RemoteSettingsWrapper::Values() = {{"REP_PRE_DEFINED_VERSION_0", 1}};
    server.trouble = [](const WebListener::Request& request) {
        return request.target == "/reps/predefined_0.json"
                   ? std::optional(RepositoryServer::Ok(
                         {{"version", 1}, {"preDefinedRepositories", Json::array()}, {"remove", {"club"}}}))
                   : std::nullopt;
    };
    Await(RepositoryManager::UpdatePredefinedRepostiories());
    EXPECT_FALSE(RepositoryManager::Instance().RepositoryExists("club"));
    EXPECT_EQ(Storage::Read(Place("Corner.pej2")), QByteArray("changed"));
}

TEST(TeamEntriesTest, EncodedNamesAreToldFromPlainOnes)
{
    TeamModel team;
    for (const auto& [name, file] :
         {std::pair{"abc", "YWJj_0"}, {"ab", "YWI-_0"}, {"a", "YQ--_0"}, {"\xC3\xBF?\xC3\xBF", "w78,w78-_0"}}) {
        team.m_TeamStoredName = QString::fromUtf8(name);
        EXPECT_EQ(TeamEntries::GetEncodedRemoteFilenameForTeamModel(team), file);
        QString read;
        EXPECT_TRUE(TeamEntries::GetTeamInfoFromRemoteFilename(QString::fromLatin1(file) + ".teams", read));
        EXPECT_EQ(read, team.m_TeamStoredName);
    }
    for (const char* plain : {"abc", "a_b_c", "My_Team", "Best_A", "_0", "Team_0"}) {
        QString read;
        const bool isEncoded = TeamEntries::GetTeamInfoFromRemoteFilename(QString::fromLatin1(plain) + ".teams", read);
        EXPECT_FALSE(isEncoded) << plain;
        EXPECT_EQ(read, plain);
    }
}

TEST_F(RepositoryInstanceTests, TagsMakeATreeThatIsKeptForTheUser)
{
    server.groups = {{{"id", 7}, {"name", "Under 12"}}};
    const auto tag = [](qint64 id, const char* name, const Json& parent, const Json& scope = {}) {
        return Json{{"id", id}, {"name", name}, {"parent_id", parent}, {"scope", scope}};
    };
    server.filters = {tag(1, "Attack", nullptr),
                      tag(2, "Wings", 1, {{"type", 1}}),
                      tag(3, "Lost", 99),
                      tag(4, "Loop", 5),
                      tag(5, "Pool", 4),
                      tag(6, "Fun", -1, {{"type", 2}, {"scope_owner_id", 7}}),
                      tag(7, "Old", -1, {{"type", 2}, {"scope_owner_id", 8}}),
                      tag((qint64(1) << 32) + 8, "Own", -1, {{"type", 3}})};
    SignIn();
    QString tree;
    const auto take = [&tree](bool success, const TaxonomyManager::Tree& tags) {
        tree = success ? "" : "none";
        for (const auto& root : success ? tags->m_Taxonomies : TaxonomyManager::Taxonomies())
            tree += QStringLiteral("%1 %2 %3 %4;").arg(root->id).arg(root->tag).arg(root->depth).arg(root->scopeId);
        for (const Scope& scope : success ? tags->scopes : std::vector<Scope>())
            tree += scope.scopeName + ';';
    };
    const auto fetch = [&](TaxonomyManager& tags) {
        tree.clear();
        tags.GetTaxonomiesForProfile(club, take, true);
        ASSERT_TRUE(WebListener::StepUntil([&] { return !tree.isEmpty(); }));
    };
    TaxonomyManager tags;
    fetch(tags);
    const QString whole = "1 Attack 0 general;2 Wings 1 general;3 Lost 0 general;4 Loop -1 general;5 Pool -1 general;"
                          "6 Fun 0 scope_group_7;7 Old 0 scope_group_8;8 Own 0 scope_private;"
                          "General;Under 12;Group 8;My projects;";
    EXPECT_EQ(tree, whole);
    TaxonomyManager nextRun;
    fetch(nextRun);
    EXPECT_EQ(tree, whole);
    EXPECT_EQ(server.Count("GET", "/api/v1/filters"), 1) << "it is kept";

    // Each sport has its own. While those can't be had, others are better than none.
    Sports::m_CurrentSport = Sports::SPORTID::FUTSAL;
    const auto none = std::exchange(server.trouble, [](const auto&) { return WebListener::Answer("500 Oops"); });
    fetch(tags);
    EXPECT_EQ(tree, whole);
    server.trouble = none;
    for (int i = 0; i < 2; ++i) {
        server.requests.clear();
        fetch(tags);
        EXPECT_EQ(server.Count("GET", "/api/v1/filters"), i == 0 ? 1 : 0);
    }

    server.filters.push_back(tag(1, "Twice", -1));
    tree.clear();
    tags.RefreshTaxonomiesForProfile(club, take, true);
    ASSERT_TRUE(WebListener::StepUntil([&] { return !tree.isEmpty(); }));
    EXPECT_EQ(tree, "none");
    fetch(tags);
    EXPECT_EQ(tree, whole) << "that from before stays";

    Await(club->LogOut());
    EXPECT_FALSE(tags.GetSyncTaxonomiesFromProvider(*club)) << "the next user has other groups";
}

} // namespace
