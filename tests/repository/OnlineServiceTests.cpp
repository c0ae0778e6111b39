#include "board/RegularBoardView.h"
#include "board/files/FileSaveManager.h"
#include "files/ArrivingProjects.h"
#include "project/ProjectFixture.h"
#include "repository/LumoSettings.h"
#include "repository/OnlineSite.h"
#include "repository/RepositoryManager.h"
#include "repository/TaxonomyManager.h"
#include "repository/ui/LumoraExportDialog.h"
#include "repository/ui/LumoraExportSettingsDialog.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/ProjectCards.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "repository/ui/ThumbDownloadManager.h"
#include "shell/CryptUtils.h"
#include "shell/FileManagerSettings.h"
#include "shell/UserSettings.h"
#include "support/Await.h"
#include "support/Photo.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QDir>
#include <QVariant>

using Sync = SYNC_OPERATION_RESULT;

namespace {

class OnlineServiceTests : public ProjectFixture
{
protected:
    OnlineServiceTests()
    {
        Deployment::Read({"veldrin", "--deployment", site.Settings()});
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
        site.sites[QString()];
        LumoSettings::Load();
    }

    static LumoSettings::Profile Main() { return LumoSettings::GetDefaultLumoProfile(); }
    /// The titles, in the order of the list.
    QStringList List(LumoProfile& profile)
    {
        const IProjectSource::Listed list = Await(profile.GetAllProjects({}));
        result = list.result;
        projects = list.projects;
        QStringList titles;
        for (const auto& project : projects)
            titles << project->associated_file_full_path;
        return titles;
    }
    std::shared_ptr<SyncEntry> Download(LumoProfile& profile, size_t index)
    {
        ProjectDefinitions onlyHere;
        profile.GetSyncManager().CalculateSyncEntries(projects, onlyHere);
        const std::shared_ptr<SyncEntry> entry = profile.GetSyncManager().GetSyncEntryForProject(*projects.at(index));
        result = Await(profile.DownloadProject(entry, {}, std::make_shared<ArrivingProjects>()));
        return entry;
    }
    LOGIN_RESULT SignIn(LumoProfile& profile, const QString& password)
    {
        return Await(profile.Login("ana@club.example", password));
    }
    static LumoSettings::Profile Read(const Json& members)
    {
        return LumoSettings::ReadProfile(OnlineSite::Profile(members));
    }

    OnlineSite site;
    Sync result{};
    ProjectDefinitions projects;
};

TEST_F(OnlineServiceTests, APageWithoutNewPostsIsTheLast)
{
    OnlineSite::Site& main = site.sites[QString()];
    for (int id = 1; id <= 50; ++id)
        main.posts.push_back(site.Post(id, QString::number(id), "a.pej2"));
    EXPECT_EQ(List(*Main()).size(), 50);
    EXPECT_EQ(result, Sync::SUCCESS) << "that there is no second page is no fault";
    main.posts.push_back(site.Post(51, "51", "a.pej2"));
    EXPECT_EQ(List(*Main()).size(), 51);
    site.knowsPages = false;
    site.requests.clear();
    EXPECT_EQ(List(*Main()).size(), 50);
    EXPECT_EQ(site.Count("/wp-json/wp/v2/hubs"), 2);
}

TEST_F(OnlineServiceTests, KeptPicturesAreRenewedOnceTheyAreOld)
{
    site.sites[QString()].posts = {site.Post(1, "Corner", "a.pej2")};
    List(*Main());
    QColor color = Qt::red;
    site.trouble = [&color](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target != "/picture.jpg")
            return std::nullopt;
        QImage picture(160, 90, QImage::Format_RGB32);
        picture.fill(color);
        return WebListener::Answer("200 OK", Photo(picture));
    };
    ThumbDownloadManager pictures(*ProgramRun::Instance, [](const ProjectCards::Card&) {});
    const auto shows = [&](bool isBlue) {
        const auto card = std::make_shared<ProjectCard>();
        card->project = projects.at(0);
        pictures.Need(*Main(), card);
        return WebListener::StepUntil(
            [&] { return !card->picture.isNull() && (card->picture.pixelColor(9, 9).blue() > 200) == isBlue; });
    };
    EXPECT_TRUE(shows(false));
    color = Qt::blue;
    EXPECT_TRUE(shows(false));
    const QString kept = Main()->GetSavePublicProjectsFilePath() + "1_thumb.jpg";
    ASSERT_TRUE(Storage::SetLastChange(kept, QDateTime::currentDateTimeUtc().addDays(-2)));
    EXPECT_TRUE(shows(true));
    EXPECT_EQ(site.Count("/picture.jpg"), 2);
}

TEST_F(OnlineServiceTests, OnlyProjectsAreListed)
{
    Json noFile = site.Post(2, "No file", "");
    noFile["meta"].erase("veldrin_project");
    Json noPicture = site.Post(3, "No picture", "a.pej2");
    noPicture["_embedded"].erase("wp:featuredmedia");
    Json emptyPicture = site.Post(5, "Empty picture", "a.pej2");
    emptyPicture[Json::json_pointer("/_embedded/wp:featuredmedia/0/media_details/sizes/thumbnail/source_url")] = "";
    site.sites[QString()].posts = {site.Post(1, "Press &amp; run", "a.pej2"),
                                   noFile,
                                   noPicture,
                                   emptyPicture,
                                   "text",
                                   site.Post(4, "A film", "a.mp4")};
    site.sites[QString()].community = {site.Post(9, "Of a coach", "A.PEJ2")};
    EXPECT_EQ(List(*Main()), QStringList({"Press &amp; run", "Empty picture", "Of a coach"}));

    ProjectCard card;
    card.project = projects[0];
    EXPECT_EQ(card.Place(), "Press & run");
    EXPECT_EQ(card.Author(), "Ana & Rui");
    EXPECT_TRUE(card.WebPage().endsWith("/?post_type=hubs&p=1&ref=vd")) << card.WebPage().toStdString();
    EXPECT_EQ(ProjectDefinitionUtils::GetCategoriesFromProject(*projects[2])[0].first, "community");
}

TEST_F(OnlineServiceTests, TheMakersOwnListComesFromTheStore)
{
    Deployment::Read({"veldrin", "--deployment", site.Settings(true)});
    const auto project = [this](const char* id, const char* title) -> Json {
        return {{"id", id},
                {"date", "03/01/2024 00:00:00"},
                {"tags", {"kick-off"}},
                {"languages", {{{"title", title}, {"downloadUrl", site.Address("/files/a.pej2")}}}}};
    };
    site.curated = {{"version", 1},
                    {"categories",
                     {{{"id", "drills"},
                       {"languages", {{{"title", "Drills"}, {"langCode", "en"}}}},
                       {"projects", {project("d1", "Corner"), project("../../evil", "Way out")}}}}}};
    site.sites[QString()].posts = {site.Post(1, "Posted", "a.pej2")};
    EXPECT_EQ(List(*Main()), QStringList({"Posted", "Corner"}));
    EXPECT_EQ(result, Sync::SUCCESS);
    ProjectCard card;
    card.project = projects[1];
    EXPECT_TRUE(card.HasWord("kick"));
    EXPECT_EQ(projects[1]->associated_file_modified_at, "2024-03-01T00:00:00Z");

    // Without a connection, or when something else answers, it is as it was the last time.
    for (const QByteArray& answer :
         {WebListener::Answer("200 OK", R"({"status":"maintenance"})"), QByteArray("nonsense\r\n\r\n")}) {
        site.trouble = [&answer](const WebListener::Request&) { return answer; };
        EXPECT_EQ(List(*Main()), QStringList({"Posted", "Corner"})) << answer.toStdString();
        EXPECT_NE(result, Sync::SUCCESS);
    }
}

TEST_F(OnlineServiceTests, OnlyWhatCanBeReadTakesAProjectsPlace)
{
    const QString file = FileManagerSettings::GetTempFilePath();
    ASSERT_TRUE(FileSaveManager::SaveBoards(file));
    site.files = {{"a.pej2", *Storage::Read(file)}, {"b.pej2", "<html>Sign in to the hotel's network</html>"}};
    site.sites[QString()].posts = {site.Post(1, "Good", "a.pej2"), site.Post(2, "Page", "b.pej2")};
    List(*Main());
    EXPECT_EQ(Download(*Main(), 0)->GetSyncStatus(), SyncEntry::SYNC_STATUS::SYNCED);
    EXPECT_EQ(result, Sync::SUCCESS);
    EXPECT_TRUE(QFile::exists(FileManagerSettings::GetLumoraFolder() + "1/Good.pej2"));
    EXPECT_EQ(Download(*Main(), 1)->GetSyncStatus(), SyncEntry::SYNC_STATUS::REMOTE_ONLY);
    EXPECT_EQ(result, Sync::DAMAGED);
    EXPECT_FALSE(QFile::exists(FileManagerSettings::GetLumoraFolder() + "2/Page.pej2"));
}

TEST_F(OnlineServiceTests, APostIsOfferedAnewOnceItsDateIsNewer)
{
    const QString file = FileManagerSettings::GetTempFilePath();
    ASSERT_TRUE(FileSaveManager::SaveBoards(file));
    site.files = {{"a.pej2", *Storage::Read(file)}, {"b.pej2", *Storage::Read(file)}};
    std::vector<Json>& posts = site.sites[QString()].posts;
    posts = {site.Post(1, "Corner", "a.pej2"), site.Post(2, "Press", "a.pej2")};
    List(*Main());
    Download(*Main(), 1);
    EXPECT_EQ(Download(*Main(), 0)->GetSyncStatus(), SyncEntry::SYNC_STATUS::SYNCED);
    posts = {site.Post(1, "Corner", "b.pej2", "2024-03-02T10:00:00"), site.Post(2, "Press", "b.pej2")};
    for (int i = 0; i < 2; ++i) { // also in the list of the last time
        List(*Main());
        ProjectDefinitions onlyHere;
        Main()->GetSyncManager().CalculateSyncEntries(projects, onlyHere);
        const auto entry = [&](size_t index) {
            return Main()->GetSyncManager().GetSyncEntryForProject(*projects.at(index));
        };
        EXPECT_EQ(entry(0)->GetPossibleActions().suggested, SyncEntry::DOWNLOAD_PROJECT);
        EXPECT_EQ(entry(1)->GetSyncStatus(), SyncEntry::SYNC_STATUS::SYNCED);
        site.trouble = [](const WebListener::Request&) { return WebListener::Answer("500 Oops"); };
    }
    site.trouble = [](const WebListener::Request&) { return std::nullopt; };
    List(*Main());
    EXPECT_EQ(Download(*Main(), 0)->GetSyncStatus(), SyncEntry::SYNC_STATUS::SYNCED);

    DialogController::OpenLumoraProjectsDialog(Main());
    ASSERT_TRUE(WebListener::StepUntil([] { return !LumoraProjectsDialog::IsLoading(); }));
    DialogController::Get<LumoraProjectsDialog>()->ClearButtonClicked();
    EXPECT_EQ(Storage::FilesBelow(FileManagerSettings::GetLumoraFolder(), ".pej2"), QStringList());
}

TEST_F(OnlineServiceTests, AProfileNamesOneSiteAndNothingElse)
{
    const struct
    {
        Json members;
        const char* domain; ///< null: it is refused
    } cases[] = {
        {{{"subdomain", "club"}}, "http://club.localhost"},
        {{{"subdomain", "u-19.club"}}, "http://u-19.club.localhost"},
        {{{"overrideDomain", "https://drills.example/"}}, "https://drills.example"},
        {{{"subdomain", "evil.com/"}}, nullptr},
        {{{"subdomain", ".."}}, nullptr},
        {{{"subdomain", "a..b"}}, nullptr},
        {{{"subdomain", "me@evil"}}, nullptr},
        {{{"subdomain", "club\n"}}, nullptr},
        {{{"overrideDomain", "file:///etc"}}, nullptr},
        {{{"subdomain", ""}, {"overrideDomain", ""}}, nullptr},
        {{{"name", ""}, {"subdomain", "club"}}, nullptr},
        {{{"subdomain", "club"}, {"projects_database_server_address", "nowhere"}}, nullptr},
    };
    for (const auto& [members, domain] : cases) {
        const LumoSettings::Profile profile = Read(members);
        ASSERT_EQ(profile != nullptr, domain != nullptr) << members;
        if (profile) {
            EXPECT_TRUE(profile->GetDomain().startsWith(domain)) << profile->GetDomain().toStdString();
        }
    }
    EXPECT_EQ(QDir(FileManagerSettings::GetLumoraFolder()).entryList(QDir::Dirs | QDir::NoDotAndDotDot), QStringList());
}

TEST_F(OnlineServiceTests, TheServicesAccountIsForItsOwnServers)
{
    site.posting = {{"postServer", "ftp1.example/boards"},
                    {"secondPostServer", "ftp2.example/boards"},
                    {"ftpAccount", "maker"},
                    {"ftpPassword", "hidden"}};
    Deployment::Read({"veldrin", "--deployment", site.Settings()});
    LumoSettings::Load();
    const struct
    {
        Json members;
        const char* account;
    } cases[] = {
        {{{"subdomain", "club"}}, "maker:hidden"},
        {{{"subdomain", "club"}, {"post_server_url", "FTP2.example/club"}}, "maker:hidden"},
        {{{"subdomain", "club"}, {"post_server_url", "ftp.club.example"}}, ":"},
        {{{"subdomain", "club"}, {"post_server_url", "ftp1.example.evil"}, {"ftp_account", "maker"}}, ":"},
        {{{"subdomain", "club"}, {"post_server_url", "ftp.club.example"}, {"ftp_account", "ana"}}, "ana:"},
        {{{"subdomain", "club"}, {"ftp_account", "ana"}, {"default_ftp_password", "1"}}, "ana:1"},
    };
    for (const auto& [members, account] : cases) {
        const LumoSettings::Profile profile = Read(members);
        EXPECT_EQ(profile->GetFTPAccount() + ":" + profile->GetFTPPwd(), account) << members;
    }
}

TEST_F(OnlineServiceTests, ServersAreThoseOfTheDeployment)
{
    const auto servers = [this](const Json& posting) {
        site.posting = posting;
        Deployment::Read({"veldrin", "--deployment", site.Settings()});
        LumoSettings::Load();
        return Main()->GetPostURL() + " " + Main()->GetSignalServerURL() + " " + Main()->GetFTPAccount();
    };
    QFile::remove(FileManagerSettings::GetApplicationSettingsPath() + "profiles.lumo");
    Json posting = {{"postServer", "ftp1"}, {"signal", "signal1"}, {"ftpAccount", "a"}};
    EXPECT_EQ(servers(posting), "ftp1 signal1 a");
    EXPECT_EQ(servers(posting), "ftp1 signal1 a");
    posting["secondPostServer"] = "ftp2";
    posting["secondSignal"] = "signal2";
    EXPECT_EQ(servers(posting), "ftp1 signal2 a");
    posting["ftpAccount"] = "b";
    EXPECT_EQ(servers(posting), "ftp2 signal2 b");
    EXPECT_EQ(servers(posting), "ftp2 signal2 b");
    posting["ftpPassword"] = "new";
    EXPECT_EQ(servers(posting), "ftp2 signal2 b");
    EXPECT_EQ(Main()->GetFTPPwd(), "new");
    Main()->ftp_password = "own";
    LumoSettings::Save();
    posting["ftpPassword"] = "newer";
    servers(posting);
    EXPECT_EQ(Main()->GetFTPPwd(), "own");
    Main()->post_server_url = "ftp3"; // as someone wants it
    LumoSettings::Save();
    EXPECT_EQ(servers(posting), "ftp3 signal2 ");
}

TEST_F(OnlineServiceTests, WhatServerSettingsLeaveEmptyIsAsTheProfileCame)
{
    site.posting = {{"postServer", "ftp1"}, {"signal", "https://signal1"}, {"ftpAccount", "a"}, {"ftpPassword", "p"}};
    Deployment::Read({"veldrin", "--deployment", site.Settings()});
    LumoSettings::Load();
    auto* dialog = DialogController::Get<LumoraExportSettingsDialog>();
    const QString projects = Main()->projects_database_server_address;
    const auto save = [&](const char* field, const char* text) {
        DialogController::OpenLumoExportSettingsDialog();
        dialog->setProperty(field, text);
        dialog->OkButtonClicked();
        const bool isSaved = !dialog->IsShown();
        DialogController::CloseConfirmationDialog();
        dialog->CancelButtonClicked();
        LumoSettings::Load();
        return QStringList{QString::number(isSaved), Main()->post_server_url, Main()->signal_server_url,
                           Main()->ftp_account, Main()->ftp_password};
    };
    EXPECT_EQ(save("ftpAccount", ""), QStringList({"1", "ftp1", "https://signal1", "a", "p"}));
    EXPECT_EQ(save("serverAddress", "ftp://ftp2/x "), QStringList({"1", "ftp2/x", "https://signal1", "a", "p"}));
    EXPECT_EQ(save("serverSignalAddress", "signal2/s"), QStringList({"1", "ftp2/x", "https://signal2/s", "a", "p"}));
    EXPECT_EQ(save("serverProjectsAddress", "ftp://projects"),
              QStringList({"0", "ftp2/x", "https://signal2/s", "a", "p"}));
    EXPECT_EQ(save("serverAddress", ""), QStringList({"1", "ftp1", "https://signal2/s", "a", "p"}));
    EXPECT_EQ(Main()->projects_database_server_address, projects);
}

TEST_F(OnlineServiceTests, WhoeverPublishesOnASiteComesToItsDialog)
{
    ASSERT_TRUE(LumoSettings::AddProfile(Read({{"subdomain", "club"}})));
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::SHARE);
    DialogController::Get<RepositoriesDialogController>()->OnRepositoryClicked(0); // the main site takes nothing yet
    auto* dialog = DialogController::Get<LumoraExportDialog>();
    EXPECT_TRUE(dialog->IsShown());
    EXPECT_EQ(dialog->profilesCombobox->Text(), "Club");
    dialog->profilesCombobox->ComboItemClicked(0);
    EXPECT_EQ(LumoSettings::CurrentSelected(), Main());

    dialog->OnReset();
    DialogController::CancelButtonClicked();
    EXPECT_EQ(LumoSettings::profilesContainer.profiles.size(), 2u);
    dialog->OnReset();
    DialogController::Get<ConfirmationDialog>()->YesButtonClicked();
    EXPECT_EQ(LumoSettings::profilesContainer.profiles.size(), 1u);
    EXPECT_EQ(LumoSettings::CurrentSelected(), Main());
    EXPECT_EQ(dialog->profilesCombobox->Count(), 1);
}

TEST_F(OnlineServiceTests, ASiteLeavesWithoutTheOpenProject)
{
    for (const bool isReset : {false, true}) {
        const LumoSettings::Profile club = Read({{"subdomain", "club"}});
        ASSERT_TRUE(LumoSettings::AddProfile(club));
        const QString path = club->GetInternalDataLocalPath() + "1/Corner.pej2";
        ASSERT_TRUE(QDir().mkpath(QFileInfo(path).path()) && FileSaveManager::SaveBoards(path));
        OpenProject::m_CurrentBoardFile = path;
        OpenProject::SetEdited(false);
        isReset ? LumoSettings::Reset() : LumoSettings::RemoveProfile(club);
        EXPECT_FALSE(QFile::exists(path));
        EXPECT_EQ(OpenProject::m_CurrentBoardFile, QString());
        EXPECT_TRUE(OpenProject::m_CurrentFileEdited) << "the board holds the last copy";
    }
}

TEST_F(OnlineServiceTests, ProfilesAreTheSameInTheNextRun)
{
    const LumoSettings::Profile club = Read({{"subdomain", "club"}});
    ASSERT_TRUE(LumoSettings::AddProfile(club));
    EXPECT_FALSE(LumoSettings::AddProfile(Read({{"subdomain", "club"}}))) << "there is one already";
    const auto describe = [] {
        QStringList all;
        for (const LumoSettings::Profile& profile : LumoSettings::profilesContainer.profiles)
            all << profile->GetName() << profile->GetUniqueId() << profile->GetTaxonomyCacheId()
                << profile->GetInternalDataLocalPath() << profile->GetProjectsURL(false);
        return all;
    };
    const QStringList before = describe();
    EXPECT_EQ(before.mid(0, 3), QStringList({"Lumora", ".", "."}));
    EXPECT_EQ(before.mid(5, 3), QStringList({"Club", "club", "club"}));
    LumoSettings::Load();
    EXPECT_EQ(describe(), before);

    const QString path = FileManagerSettings::GetApplicationSettingsPath() + "profiles.lumo";
    const Json file = *ReadJson(CryptUtils::ReadJsonLocal(path, true)->toUtf8());
    EXPECT_EQ(file["profiles"][1]["overrideDomain"], "") << "unset texts are empty there";
    EXPECT_EQ(file["profiles"][1].size(), 19u);

    LumoSettings::RemoveProfile(Main());
    LumoSettings::RemoveProfile(LumoSettings::profilesContainer.profiles[1]);
    EXPECT_EQ(LumoSettings::profilesContainer.profiles.size(), 1u);
    EXPECT_FALSE(QFile::exists(FileManagerSettings::GetLumoraFolder() + "club"));
}

TEST_F(OnlineServiceTests, SigningInKeepsTheAccountAndNoPassword)
{
    site.sites["club"];
    const LumoSettings::Profile club = Read({{"subdomain", "club"}});
    EXPECT_EQ(SignIn(*club, "wrong"), LOGIN_RESULT::FAILED);
    EXPECT_FALSE(UserSettings::m_LumoUserAccountValidated);
    EXPECT_EQ(SignIn(*club, "secret1"), LOGIN_RESULT::SUCCESS);
    EXPECT_TRUE(site.requests.back().head.contains("Host: club.localhost:"));
    EXPECT_EQ(UserSettings::LumoUserAccount(), "ana@club.example");
    EXPECT_TRUE(UserSettings::m_LumoUserToken.value_or(QString()).isEmpty());
    site.trouble = [](const WebListener::Request&) { return WebListener::Answer("500 Oops"); };
    EXPECT_EQ(SignIn(*club, "secret1"), LOGIN_RESULT::REMOTE_ERROR);
}

TEST_F(OnlineServiceTests, ASitesTagsFormATreeAndAreOnItsPosts)
{
    OnlineSite::Site& sub = site.sites["club"];
    sub.tagLists = {{"zones", {{"slug", "zones"}, {"name", "Zones"}, {"rest_base", "zone"}}},
                    {"age", {{"slug", "age"}, {"name", "Age"}, {"rest_base", "ages"}}}};
    sub.tags["zone"] = {{{"id", 7}, {"slug", "left"}, {"name", "Left wing"}, {"parent", 8}},
                        {{"id", 8}, {"slug", "wings"}, {"name", "Wings"}, {"parent", 0}},
                        {{"id", 9}, {"slug", "lost"}, {"name", "Lost"}, {"parent", 99}}};
    sub.tags["ages"] = {{{"id", 12}, {"slug", "u12"}, {"name", "U12"}, {"parent", 0}}};
    Json post = site.Post(1, "Cross", "a.pej2");
    post["zone"] = {7};
    post["ages"] = {12};
    sub.posts = {post};
    const LumoSettings::Profile club = Read({{"subdomain", "club"}});

    const std::shared_ptr<LoadedTaxonomyCollection> tree = Await(club->GetAllFilters()).tree;
    ASSERT_TRUE(tree);
    QStringList lines;
    for (const auto& tag : tree->m_Taxonomies)
        lines << QStringLiteral("%1 %2 < %3").arg(tag->id).arg(tag->textId, tag->parentTextId);
    EXPECT_EQ(lines, QStringList({"-1 zones < ", "7 left < wings", "8 wings < zones", "9 lost < zones", "-2 age < ",
                                  "12 u12 < age"}));

    // Lists may use the same word, and names are written as web pages want them.
    sub.tagLists["attack"] = {{"slug", "left"}, {"name", "Attack &amp; defence"}, {"rest_base", "attack"}};
    sub.tags["attack"] = {{{"id", 13}, {"slug", "wings"}, {"name", "Wings &#8211; wide"}, {"parent", 0}},
                          {{"id", 14}, {"slug", "high"}, {"name", "High"}, {"parent", 13}}};
    const std::shared_ptr<LoadedTaxonomyCollection> again = Await(club->GetAllFilters()).tree;
    ASSERT_TRUE(again && again->Link());
    const std::pair<int, QStringList> places[] = {
        {7, {"Left wing", "Wings", "Zones"}}, {14, {"High", QStringLiteral("Wings \u2013 wide"), "Attack & defence"}}};
    for (const auto& [id, place] : places) {
        QStringList names;
        for (std::shared_ptr<Taxonomy> tag = again->m_MapIdToTaxonomy.value(id); tag; tag = tag->parent.lock())
            names << tag->tag;
        EXPECT_EQ(names, place);
    }
    for (int id = 100; id < 200; ++id)
        sub.tags["ages"].push_back({{"id", id}, {"slug", std::to_string(id)}, {"name", "Team"}, {"parent", 0}});
    EXPECT_TRUE(Await(club->GetAllFilters()).tree->m_MapIdToTaxonomy.contains(199)) << "which comes on a second page";

    List(*club);
    ASSERT_EQ(projects.size(), 1u);
    std::vector<qint64> ids;
    for (const FilterDefinition& filter : projects[0]->filters)
        ids.push_back(filter.id);
    EXPECT_EQ(ids, std::vector<qint64>({7, 12}));
}

TEST_F(OnlineServiceTests, TheLibraryBecomesAListThatTheBrowserReads)
{
    Deployment::Read({"veldrin", "--deployment", site.Settings(true)});
    StoredTeamsManager::AddCopyOfTeamModel(TeamModel(), QStringLiteral("Lions"));
    StoredTeamsManager::TeamList().back()->m_TeamName = QStringLiteral("Lions");
    const QTemporaryDir folder;
    const QString json = folder.filePath("list.json");
    ASSERT_TRUE(StoredTeamsManager::ExportToLumora("First League", json, folder.filePath("teams"), "league", "l1"));
    const auto category = JsonRecord::Parse<LumoraProjects::Category>(*Storage::Read(json));
    ASSERT_TRUE(category);
    EXPECT_EQ(category->projects.size(), StoredTeamsManager::TeamList().size());
    const LumoraProjects::Project& lions = category->projects.back();
    EXPECT_EQ(lions.tags, QStringList({"First League", "first", "league"}));
    const QString file = lions.languages[0].downloadUrl.section('/', -1);
    EXPECT_EQ(lions.id + ".teams", "l1_" + file);
    EXPECT_EQ(TeamsFile::Read(folder.filePath("teams/" + file))->teams.size(), 1u);
    EXPECT_TRUE(lions.ToDefinition()->is_team_file);
}

} // namespace
