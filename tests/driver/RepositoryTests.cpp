#include "driver/ScriptRun.h"
#include "engine/Random.h"
#include "repository/RepositoryServer.h"

#include <QElapsedTimer>

#include <gtest/gtest.h>

namespace {

class Repositories : public testing::Test
{
protected:
    Repositories()
    {
        server.Settings();
        for (const char* home : {"tablet", "desk"})
            QDir(m_Folder.path()).mkpath(QLatin1String(home) + "/data/Documents/Projects/Drills");
    }
    /// Scripts find the projects folder as PROJECTS.
    ScriptRun Run(const QString& home, QString script, const std::function<bool()>& shallDie = {}) const
    {
        script.replace("PROJECTS", Place(home, QString()));
        return ScriptRun(script, {"--deployment", server.Settings()}, m_Folder.filePath(home), shallDie);
    }
    QString Place(const QString& home, const QString& project) const
    {
        return m_Folder.filePath(home + "/data/Documents/Projects") + (project.isEmpty() ? "" : "/" + project);
    }
    /// From the board to the server's projects, by names alone.
    QString SignIn(const char* email = "ana@club.example", const char* password = "secret1") const
    {
        return QStringLiteral(R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Add Button"
click "Add From URL Button"
wait 0.3
type %1
click "Ok Button"
wait 0.5
type %2
click "Password Login Input Field"
type %3
click "Vd Terms Toggle"
click "Provider Terms Toggle"
click "Ok Button"
wait 1
state browser.json
)")
            .arg(server.Address("/profile.vdrep"), email, password);
    }

    const QString TO_THE_CLUB = R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository Club"
wait 0.3
)";
    /// The next time, still signed in.
    const QString BROWSE = TO_THE_CLUB + R"(
click "Projects Button"
wait 0.5
)";

    /// From the board, where someone else is signed in.
    const QString RUI_TAKES_OVER = TO_THE_CLUB + R"(
click "Login Button"
wait 1
click "Login Button"
wait 0.3
type rui@club.example
click "Password Login Input Field"
type secret2
click "Vd Terms Toggle"
click "Provider Terms Toggle"
click "Ok Button"
wait 1
)";

    RepositoryServer server;
    QTemporaryDir m_Folder;
};

} // namespace

TEST_F(Repositories, ACoachKeepsAProjectInStepOnTwoDevicesByNamesAlone)
{
    const ScriptRun tablet = Run("tablet", R"(
call AddItem CONE 0.3 0.4
save PROJECTS/Drills/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Folder Drills"
wait 0.3
click "Action Drills/Corner.pej2"
wait 1
state sent.json
click "Project Drills/Corner.pej2"
wait 0.5
)");
    ASSERT_EQ(tablet.Errors(), "");
    EXPECT_EQ(tablet.State("browser.json")["repository"]["user"], "ana@club.example");
    EXPECT_EQ(tablet.State("browser.json")["repository"]["folders"], Json({"Drills"}));
    EXPECT_EQ(tablet.State("sent.json")["repository"]["projects"][0]["status"], "SYNCED");
    ASSERT_TRUE(server.Find("Drills/Corner.pej2"));

    const ScriptRun desk = Run("desk", SignIn() + R"(
click "Folder Drills"
wait 0.3
click "Action Drills/Corner.pej2"
wait 1
click "Action Drills/Corner.pej2"
wait 1
call AddItem BALL 0.6 0.4
key Ctrl+S
wait 1
)" + BROWSE + R"(
click "Sync All Button"
wait 0.3
state plan.json
click "Select All Upload"
click "Ok Button"
wait 1
state synced.json
)");
    ASSERT_EQ(desk.Errors(), "");
    EXPECT_EQ(desk.State("browser.json")["repository"]["folders"], Json({"Drills"}));
    EXPECT_EQ(desk.State("plan.json")["plan"]["upload"], Json::array({Json::array({"Drills/Corner", false})}));
    EXPECT_TRUE(server.Find("Drills/Corner.pej2")->content == Storage::Read(Place("desk", "Drills/Corner.pej2")));
    EXPECT_EQ(server.projects.size(), 1u) << "no second one beside it";
}

TEST_F(Repositories, NobodyIsHeldUpByAServer)
{
    // The first time it drips, then it wants a long rest.
    bool isDripping = true;
    int logins = 0;
    server.delivery = [&](const WebListener::Request& request) {
        return request.target.endsWith("/users/session-ping") && std::exchange(isDripping, false)
                   ? WebListener::Delivery{.delay = 500, .part = 1}
                   : WebListener::Delivery();
    };
    server.trouble = [&](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target.endsWith("/users/login") && ++logins == 1)
            return WebListener::Answer("429 Too Many Requests", "{}", "Retry-After: 300\r\n");
        return std::nullopt;
    };
    const ScriptRun run = Run("tablet", SignIn() + R"(
key Escape
wait 0.3
state left.json
click "Ok Button"
wait 1
state tired.json
click "Ok Button"
click "Ok Button"
wait 1
state signedIn.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("left.json")["dialogs"].back(), "LumoLoginDialog");
    EXPECT_NE(run.State("tired.json")["message"].dump().find("Try again at"), std::string::npos);
    EXPECT_EQ(run.State("signedIn.json")["repository"]["user"], "ana@club.example");

    isDripping = true;
    const ScriptRun closing = Run("desk", SignIn() + R"(
close
state asked.json
)");
    EXPECT_NE(closing.Errors(), "") << "the window is closed without a question";
}

/// Each refresh token is good for once.
TEST_F(Repositories, WhoClosesTheWindowDuringARenewalIsStillSignedIn)
{
    ASSERT_EQ(Run("tablet", SignIn()).Errors(), "");
    server.accessTokens.clear();
    server.delivery = [](const WebListener::Request& request) {
        return WebListener::Delivery{.delay = request.target.endsWith("/refresh-token") ? 1500 : 0};
    };
    QString browse = BROWSE;
    browse.replace("click \"Projects Button\"", "tap \"Projects Button\""); // which waits for no one
    Run("tablet", browse + "close");
    EXPECT_EQ(server.Count("POST", "/api/v1/users/refresh-token"), 1);
    server.delivery = [](auto&) { return WebListener::Delivery(); };
    const ScriptRun next = Run("tablet", BROWSE + "state end.json");
    ASSERT_EQ(next.Errors(), "");
    EXPECT_EQ(next.State("end.json")["repository"]["user"], "ana@club.example");
}

/// Both have the project in step, change it, and sync. The desk is faster, after the tablet has made its plan.
TEST_F(Repositories, TwoDevicesAtOnceUndoNoWork)
{
    const ScriptRun first = Run("tablet", R"(
save PROJECTS/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Action Corner.pej2"
wait 1
)");
    ASSERT_EQ(first.Errors(), "");
    const ScriptRun second = Run("desk", SignIn() + R"(
click "Action Corner.pej2"
wait 1
)");
    ASSERT_EQ(second.Errors(), "");
    // A server tells versions of one length by their seconds alone, so they are of different lengths.
    const auto change = [this](const QString& items) {
        return QStringLiteral(R"(
open PROJECTS/Corner.pej2
wait 1
%1
key Ctrl+S
wait 1
)")
                   .arg(items) +
               BROWSE + R"(
click "Sync All Button"
wait 0.5
state plan.json
click "Select All Upload"
click "Ok Button"
)";
    };
    std::optional<ScriptRun> desk;
    bool isAsked = false;
    server.trouble = [&](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target.endsWith("project_id=1") && !std::exchange(isAsked, true)) // whether it is still the same
            desk.emplace(Run("desk", change(QStringLiteral("call AddItem BALL 0.5 0.5\n").repeated(9)) + "wait 2"));
        return std::nullopt;
    };
    const ScriptRun tablet = Run("tablet", change("call AddItem CONE 0.6 0.4") + "wait 60");
    ASSERT_TRUE(desk);
    ASSERT_EQ(tablet.Errors(), "");
    ASSERT_EQ(desk->Errors(), "");
    ASSERT_EQ(server.projects.size(), 1u);
    const QByteArray here = Storage::Read(Place("tablet", "Corner.pej2")).value_or("");
    const QByteArray there = Storage::Read(Place("desk", "Corner.pej2")).value_or("");
    EXPECT_TRUE(here != there) << "both still have their own";
    EXPECT_TRUE(server.Find("Corner.pej2")->content == there);

    // Whoever was later sees both versions, and nothing is done about them unasked.
    const ScriptRun next = Run("tablet", BROWSE + R"(
state browser.json
click "Sync All Button"
wait 0.5
state plan.json
click "Cancel Button"
click "Project Corner.pej2"
wait 0.3
click "Upload Button"
wait 1
state asked.json
click "No Button"
wait 0.5
)");
    ASSERT_EQ(next.Errors(), "");
    EXPECT_EQ(next.State("browser.json")["repository"]["projects"][0]["status"], "CHANGED_ON_BOTH");
    const Json plan = next.State("plan.json")["plan"];
    EXPECT_EQ(plan["upload"].size() + plan["download"].size(), 1u);
    EXPECT_FALSE((plan["upload"].empty() ? plan["download"] : plan["upload"])[0][1]);
    EXPECT_TRUE(next.State("asked.json")["message"].get<QString>().contains("two versions"));
}

/// Ana syncs all in one window. Before her project is sent, Rui takes the tablet, and signs in by that of another
/// sport.
TEST_F(Repositories, NothingGoesToWhoeverAnotherWindowHasLetIn)
{
    std::optional<ScriptRun> other;
    server.trouble = [&](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (!other && request.target.endsWith("scope_types=0")) // whether one of that name has come meanwhile
            other.emplace(RUI_TAKES_OVER + "state rui.json",
                          QStringList{"--deployment", server.Settings(), "--sport", "handball"},
                          m_Folder.filePath("tablet"));
        return std::nullopt;
    };
    const ScriptRun run = Run("tablet", R"(
save PROJECTS/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Sync All Button"
wait 0.5
click "Select All Upload"
click "Ok Button"
wait 30
click "Ok Button"
wait 0.5
state told.json
click "Ok Button"
wait 1
state rui.json
)");
    ASSERT_TRUE(other);
    ASSERT_EQ(other->Errors(), "");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(other->State("rui.json")["repository"]["user"], "rui@club.example");
    EXPECT_TRUE(server.projects.empty());
    EXPECT_TRUE(run.State("told.json")["message"].get<QString>().contains("rui@club.example"));
    EXPECT_EQ(run.State("rui.json")["repository"]["user"], "rui@club.example");
}

TEST_F(Repositories, ASessionIsPublishedChangedAndPublishedAgain)
{
    QDir(m_Folder.path()).mkpath("tablet/cache");
    const Json smallVideos{{"REPOSITORY_VIDEO_WIDTH", 160}, {"REPOSITORY_VIDEO_HEIGHT", 90}}; // take less time
    Storage::Write(m_Folder.filePath("tablet/cache/remote-configuration.json"),
                   WriteJson({{"environment", Deployment::Text("/environment")}, {"settings", smallVideos}}));
    const ScriptRun run = Run("tablet", R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.4
wait 0.3
click "Tools Button"
wait 0.3
click "Animation Tab Toggle"
wait 0.5
click "Add Frame Button"
wait 0.3
drag 334 253 600 400
wait 0.3
call SelectBoard 1
call AddItem CONE 0.3 0.4
save PROJECTS/Tuesday.pej2
wait 0.5
)" + SignIn() + R"(
click "Project Tuesday.pej2"
wait 0.3
click "Publish Button"
wait 0.3
click "Title Input Field"
key Ctrl+A
type At six
click "Date Input Field"
type 12/24/2026
click "Type Session"
click "Ok Button"
wait 0.3
state published.json
click "Ok Button"
click "Close Button"
click "Close Button"
wait 0.3
call AddItem BALL 0.6 0.4
)" + BROWSE + R"(
click "Project Tuesday.pej2"
wait 0.3
click "Publish Button"
wait 0.3
click "Yes Button"
wait 0.5
click "Ok Button"
wait 0.3
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    for (const char* state : {"published.json", "again.json"}) {
        EXPECT_EQ(run.State(state)["board"]["name"], "BOARD 1");
        EXPECT_EQ(run.State(state)["edited"], false);
        EXPECT_EQ(run.State(state)["repository"]["projects"][0]["status"], "SYNCED");
    }
    ASSERT_EQ(server.publishings.size(), 1u) << "the second one takes the place of the first";
    const RepositoryServer::Publishing& published = server.publishings.begin()->second;
    EXPECT_EQ(published.begin["title"], "At six");
    ASSERT_EQ(published.pages.size(), 2u);
    EXPECT_EQ(published.pages[0].files.back().type, "video2D");
    EXPECT_TRUE(server.projects.begin()->second.content == Storage::Read(Place("tablet", "Tuesday.pej2")));
}

TEST_F(Repositories, OneRefusedProjectDoesNotEndSyncAll)
{
    server.trouble = [](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.method == "POST" && request.body.contains("Bad.pej2"))
            return RepositoryServer::Refuse("400 Bad Request", "This name is taken");
        return std::nullopt;
    };
    const ScriptRun run = Run("tablet", R"(
save PROJECTS/Bad.pej2
save PROJECTS/Good.pej2
wait 0.5
)" + SignIn() + R"(
click "Sync All Button"
wait 0.3
click "Select All Upload"
click "Ok Button"
wait 1
click "Ok Button"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_FALSE(server.Find("Bad.pej2"));
    EXPECT_TRUE(server.Find("Good.pej2"));
}

/// Nobody could bring a squad back, so neither side's is replaced in passing.
TEST_F(Repositories, SyncAllLeavesASquadThatChangedOnBothSidesAndSaysSo)
{
    const auto save = [](int minute, const char* name, const char* answer) {
        return QStringLiteral(R"(
later %1
call OpenLoadTeamsDialog HOME
wait 0.2
click "Save Button"
wait 0.2
key Ctrl+A
type %2
click "Ok Button"
wait 0.3
click "%3 Button"
wait 0.3
%4
click "Cancel Button"
wait 0.3
)")
            .arg(minute)
            .arg(name, answer, answer == QByteArray("Yes") ? "click \"Ok Button\"\nwait 0.3" : "");
    };
    const auto sync = [](const char* way) {
        return QStringLiteral(R"(
click "Sync All Button"
wait 0.5
click "Select All %1"
state plan.json
click "Ok Button"
wait 1
state synced.json
)")
            .arg(way);
    };
    ASSERT_EQ(Run("tablet", save(0, "Lions", "Ok") + SignIn() + sync("Upload")).Errors(), "");
    const ScriptRun desk =
        Run("desk", SignIn() + sync("Download") + "click \"Ok Button\"\nclick \"Close Button\"\nwait 0.3\n" +
                        save(10, "Lions", "Yes") + BROWSE + sync("Upload"));
    ASSERT_EQ(desk.Errors(), "");
    EXPECT_EQ(desk.State("plan.json")["plan"]["upload"], Json::array({Json::array({"Lions", true})}));
    const QByteArray theirs = server.Find(".Teams/Lions.teams")->content;

    QString ticked = sync("Upload");
    ticked.replace("state plan.json", "state plan.json\nclick \"Upload Lions\"");
    const ScriptRun tablet = Run("tablet", save(20, "Lions", "Yes") + save(1, "Bears", "Ok") + BROWSE + ticked);
    ASSERT_EQ(tablet.Errors(), "");
    EXPECT_EQ(tablet.State("plan.json")["plan"]["upload"],
              Json::array({Json::array({"Bears", true}), Json::array({"Lions", false})}));
    EXPECT_EQ(tablet.State("synced.json")["message"], "Files synced: 1\n\n\u2068Lions\u2069: This squad has two "
                                                      "versions, so it was left as it is. Open it in the list to "
                                                      "choose one.");
    EXPECT_TRUE(server.Find(".Teams/Bears.teams"));
    EXPECT_TRUE(server.Find(".Teams/Lions.teams")->content == theirs);
}

TEST_F(Repositories, WhatAnotherAccountHasLeftIsNotSentForAllWhateverItIsCalledNow)
{
    ASSERT_EQ(
        Run("tablet", "save PROJECTS/Corner.pej2\nsave PROJECTS/Drills/Press.pej2\nwait 0.5\n" + SignIn()).Errors(),
        "");
    const ScriptRun run = Run("tablet", RUI_TAKES_OVER + R"(
click "Close Button"
wait 0.3
click "Open Button"
frames 5
tap "Project Corner.pej2"
click "Rename File Button"
frames 5
key Ctrl+A
type Far post
key Return
frames 5
tap "Folder Drills"
click "Rename Folder Button"
frames 5
key Ctrl+A
type Set pieces
key Return
frames 5
key Escape
wait 0.3
)" + BROWSE + R"(
click "Sync All Button"
wait 0.3
click "Select All Upload"
state plan.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("plan.json")["plan"]["upload"],
              Json::array({Json::array({"Far post", false}), Json::array({"Set pieces/Press", false})}));
}

TEST_F(Repositories, SyncAllAsksAboutUnsavedChanges)
{
    const ScriptRun run = Run("tablet", R"(
call AddItem CONE 0.3 0.4
save PROJECTS/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Action Corner.pej2"
wait 1
click "Close Button"
wait 0.3
call AddItem BALL 0.6 0.4
)" + BROWSE + R"(
click "Sync All Button"
wait 0.3
click "Yes Button"
wait 1
state plan.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("plan.json")["edited"], false);
    EXPECT_EQ(run.State("plan.json")["plan"]["upload"], Json::array({Json::array({"Corner", false})}));
}

TEST_F(Repositories, WhoeverDeletesIsToldFromWhere)
{
    for (const char* path : {"Press.pej2", ".Teams/Lions.teams"})
        server.Add(1, path, "x", QDateTime::fromSecsSinceEpoch(1700000000));
    const ScriptRun run = Run("tablet", SignIn() + R"(
click "Project Press.pej2"
wait 0.3
click "Delete Button"
wait 0.3
state project.json
click "Yes Button"
wait 0.5
click "Ok Button"
click "Folder .Teams"
wait 0.3
click "Project .Teams/Lions.teams"
wait 0.3
click "Delete Button"
wait 0.3
state squad.json
click "Yes Button"
wait 0.5
state gone.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("project.json")["message"], "Delete \u201cPress\u201d from Club?");
    EXPECT_EQ(run.State("squad.json")["message"], "Delete \u201cLions\u201d from Club?");
    EXPECT_EQ(run.State("gone.json")["message"], Json()) << "it is no project";
    EXPECT_TRUE(server.projects.empty());
}

TEST_F(Repositories, TheLastListStandsInForOneThatIsLateOrFails)
{
    server.Add(2, "Press.pej2", "x", QDateTime::fromSecsSinceEpoch(1700000000),
               {{{"type", 1}, {"access_info", {{"id", 1}}}}});
    ASSERT_EQ(Run("tablet", SignIn()).Errors(), "");
    server.delivery = [](const auto& request) {
        return WebListener::Delivery{.delay = request.target.contains("/projects?page=") ? 3000 : 0};
    };
    const ScriptRun late = Run("tablet", BROWSE + "state s.json\n");
    server.delivery = [](const auto&) { return WebListener::Delivery(); };
    server.trouble = [](const auto& request) {
        return request.target.contains("/projects?page=") ? std::optional(WebListener::Answer("500 Oops"))
                                                          : std::nullopt;
    };
    const ScriptRun failed = Run(
        "tablet", BROWSE + "state s.json\nclick \"Ok Button\"\nclick \"Refresh Button\"\nwait 0.5\nstate again.json\n");
    ASSERT_EQ(failed.Errors(), "");
    EXPECT_EQ(late.State("s.json")["message"], Json());
    EXPECT_EQ(failed.State("s.json")["message"], "The server reported an error. Try again later.");
    for (const Json& state : {late.State("s.json"), failed.State("s.json"), failed.State("again.json")})
        EXPECT_EQ(state["repository"]["projects"].size(), 1u);
}

/// Signing in and the first list each let the server prove itself; what comes then is new.
TEST_F(Repositories, OldListsAreReadAnew)
{
    int proofs = 0;
    bool hasFailed = false;
    server.trouble = [&](const WebListener::Request& request) -> std::optional<QByteArray> {
        proofs += request.target.endsWith("session-ping");
        if (proofs == 3 && server.projects.empty())
            server.Add(1, "Corner.pej2", "x", QDateTime::fromSecsSinceEpoch(1700000000));
        if (proofs == 4 && !server.Find("Press.pej2"))
            server.Add(1, "Press.pej2", "x", QDateTime::fromSecsSinceEpoch(1700000000));
        if (proofs < 5 || !request.target.contains("/projects?page="))
            return std::nullopt;
        hasFailed = true;
        return WebListener::Answer("500 Oops");
    };
    const QString again = "click \"Close Button\"\nwait 0.3\nlater 6\n" + BROWSE + "wait 1\n";
    const ScriptRun run = Run("tablet", SignIn() + R"(
click "Sync All Button"
wait 1
state plan.json
click "Cancel Button"
wait 0.3
)" + again + "state again.json\n" + again + "state failed.json\n");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("plan.json")["plan"]["download"], Json::array({Json::array({"Corner", false})}));
    EXPECT_TRUE(hasFailed);
    for (const char* state : {"again.json", "failed.json"}) {
        EXPECT_EQ(run.State(state)["repository"]["projects"].size(), 2u) << state;
        EXPECT_EQ(run.State(state)["message"], Json()) << state;
    }
}

TEST_F(Repositories, AnEmptyListTellsGuestsThatTheyAreNotSignedIn)
{
    const ScriptRun run = Run("tablet", R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Add Button"
click "Add From URL Button"
wait 0.3
type )" + server.Address("/profile.vdrep") +
                                            R"(
click "Ok Button"
wait 0.5
click "Cancel Button"
wait 0.3
click "Repository Club"
wait 0.3
click "Projects Button"
wait 1
state guest.json
)");
    const ScriptRun ana = Run("desk", SignIn());
    ASSERT_EQ(run.Errors() + ana.Errors(), "");
    EXPECT_EQ(run.State("guest.json")["repository"]["emptyText"],
              "You are not signed in. Sign in to see your projects.");
    EXPECT_EQ(ana.State("browser.json")["repository"]["emptyText"],
              "There are no projects yet. What you upload here reaches all your devices.");
}

TEST_F(Repositories, PublicProjectsAreFoundWithoutANetwork)
{
    server.Add(2, "Press.pej2", "x", QDateTime::fromSecsSinceEpoch(1700000000), {{{"type", 4}}});
    ASSERT_EQ(Run("tablet", SignIn() + "click \"Category public\"\nwait 0.5\n").Errors(), "");
    server.trouble = [](const auto&) { return WebListener::Answer("500 Oops"); };
    const ScriptRun run =
        Run("tablet", BROWSE + "click \"Ok Button\"\nclick \"Category public\"\nwait 0.5\nstate s.json\n");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("s.json")["repository"]["projects"].size(), 1u);
    EXPECT_EQ(run.State("s.json")["message"], Json());
}

TEST_F(Repositories, ExportLeadsToTheOpenProject)
{
    const QString toExport = R"(
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
click "Repositories Button"
wait 0.3
)";
    const ScriptRun run = Run("tablet", SignIn() + "click \"Close Button\"\nwait 0.3" + toExport + R"(
click "Repository Club"
wait 1
state unsaved.json
click "Close Button"
save PROJECTS/Corner.pej2
wait 0.5
)" + toExport + R"(
click "Add Button"
click "Add From URL Button"
wait 0.3
type )" + server.Address("/profile.vdrep") + R"(
click "Ok Button"
wait 1
state saved.json
click "Delete Button"
wait 0.3
click "Checkbox Toggle"
click "Yes Button"
wait 0.5
state deleted.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("unsaved.json")["dialogs"], Json({"LumoraProjectsDialog"}));
    EXPECT_EQ(run.State("saved.json")["dialogs"], Json({"RepositoryItemAdvancedInfo"}));
    EXPECT_EQ(run.State("deleted.json")["dialogs"], Json({"ConfirmationDialog"}));
    EXPECT_FALSE(QFile::exists(Place("tablet", "Corner.pej2"))) << "it was only there";
}

/// Else the project would seem to be in step, and others would get it without the changes.
TEST_F(Repositories, WhoeverSharesIsAskedAboutUnsavedChanges)
{
    const QString exportIt = R"(
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository Club"
wait 0.5
)";
    const ScriptRun run = Run("tablet", R"(
call AddItem CONE 0.3 0.4
save PROJECTS/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Action Corner.pej2"
wait 1
click "Close Button"
wait 0.3
)" + exportIt + R"(
state unchanged.json
click "Close Button"
call AddItem BALL 0.6 0.4
)" + exportIt + R"(
click "Yes Button"
wait 1
state saved.json
click "Upload Button"
wait 1
click "Ok Button"
click "Close Button"
call AddItem BALL 0.6 0.6
)" + BROWSE + R"(
click "Project Corner.pej2"
wait 0.3
click "Share Button"
click "Cancel Button"
state cancelled.json
click "Share Button"
click "Yes Button"
wait 0.5
state shared.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("unchanged.json")["dialogs"], Json({"RepositoryItemAdvancedInfo"}));
    EXPECT_EQ(run.State("saved.json")["dialogs"], Json({"RepositoryItemAdvancedInfo"}));
    EXPECT_EQ(run.State("saved.json")["edited"], false);
    EXPECT_EQ(run.State("cancelled.json")["edited"], true);
    EXPECT_EQ(run.State("cancelled.json")["shares"], Json());
    EXPECT_EQ(run.State("shared.json")["edited"], false);
    EXPECT_TRUE(run.State("shared.json")["shares"].is_object());
}

/// Whoever works through many finds the next beside the last: only what is in sight can be clicked.
TEST_F(Repositories, TheirListStaysWhereItIs)
{
    ASSERT_EQ(Run("tablet", "save \"PROJECTS/Session 37 new.pej2\"\nwait 0.5\n").Errors(), "");
    const QByteArray project = Storage::Read(Place("tablet", "Session 37 new.pej2")).value();
    server.pageSizeLimit = 100;
    for (int i = 10; i < 40; ++i)
        server.Add(1, QStringLiteral("Session %1.pej2").arg(i), project, QDateTime::fromSecsSinceEpoch(1700000000));
    const ScriptRun run = Run("tablet", SignIn() + R"(
wheel "Project Session 10.pej2" -30
wait 2
click "Action Session 36.pej2"
wait 1
click "Action Session 37 new.pej2"
wait 1
click "Project Session 38.pej2"
wait 0.3
click "Delete Button"
wait 0.3
click "Yes Button"
wait 0.5
click "Ok Button"
click "Project Session 39.pej2"
wait 0.3
click "Close Button"
state worked.json
click "Search Input Field"
type on
wait 0.3
click "Project Session 10.pej2"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_TRUE(QFile::exists(Place("tablet", "Session 36.pej2")));
    EXPECT_TRUE(server.Find("Session 37 new.pej2"));
    EXPECT_EQ(run.State("worked.json")["repository"]["projects"].size(), 30u);
}

TEST_F(Repositories, AQuestionWaitsForTheOneThatClosingTheWindowBrings)
{
    server.Add(1, "Corner.pej2", "newer", QDateTime::currentDateTimeUtc().addDays(1));
    bool isLate = false;
    server.delivery = [&isLate](const auto& request) { // the look at the server's copy, and not the list
        const bool isLook = request.target.contains("project_id=");
        isLate = isLate || isLook;
        return WebListener::Delivery{.delay = isLook ? 4000 : 0};
    };
    const ScriptRun run = Run("tablet", R"(
save PROJECTS/Corner.pej2
wait 0.5
call AddItem BALL 0.6 0.4
)" + SignIn() + R"(
click "Project Corner.pej2"
wait 0.3
click "Upload Button"
wait 0.3
tap 519 408     # "No"; a click would wait for the server
frames 2
close
state closing.json
wait 6
click "Cancel Button"
frames 5
state asked.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_TRUE(isLate);
    EXPECT_EQ(run.State("closing.json")["message"], "Save the changes before you quit?");
    EXPECT_TRUE(run.State("asked.json")["message"].is_string()) << "whether to replace the newer copy there";
    EXPECT_EQ(server.Find("Corner.pej2")->content, "newer");
}

/// Another device has sent a newer version of the project that is open here.
TEST_F(Repositories, TheOpenProjectIsFetchedAndWorkedOnWithoutAFalseQuestion)
{
    const ScriptRun first = Run("tablet", R"(
call AddItem CONE 0.3 0.4
call RenameBoard 1 Rondo
save PROJECTS/Press.pej2
wait 0.5
save PROJECTS/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Action Corner.pej2"
wait 1
)");
    ASSERT_EQ(first.Errors(), "");
    ASSERT_EQ(Run("desk", R"(
call AddItem BALL 0.6 0.4
save PROJECTS/Corner.pej2
wait 0.5
)")
                  .Errors(),
              "");
    const QByteArray newer = Storage::Read(Place("desk", "Corner.pej2")).value_or("");
    const auto fetch = [&](const QString& next) {
        RepositoryServer::Project& project = server.projects.begin()->second;
        project.content = newer;
        project.changed = UtcText::From(QDateTime::currentDateTimeUtc().addSecs(60));
        return Run("tablet", "open PROJECTS/Corner.pej2\nwait 1\n" + BROWSE + R"(
click "Action Corner.pej2"
wait 1
click "Ok Button"
wait 0.5
)" + next);
    };
    const ScriptRun import = fetch(R"(
click "Project Press.pej2"
wait 0.5
click "Import Button"
wait 1
click "Board Rondo"
click "Ok Button"
wait 1
click "Ok Button"
wait 0.5
state told.json
click "Ok Button"
key Escape
key Escape
wait 1
state imported.json
)");
    EXPECT_EQ(import.Errors(), "");
    EXPECT_EQ(import.State("imported.json")["boards"].size(), 2u) << import.State("imported.json").dump(1);
    const ScriptRun open = fetch(R"(
click "Action Corner.pej2"
wait 1
state open.json
)");
    ASSERT_EQ(open.Errors(), "");
    EXPECT_EQ(open.State("open.json")["message"], Json());
    EXPECT_EQ(open.State("open.json")["objects"].back()["kind"], "BALL");
}

TEST_F(Repositories, ANewListBringsWhatTheChosenCategoryNeeds)
{
    server.Add(2, "Press.pej2", "x", QDateTime::fromSecsSinceEpoch(1700000000), {{{"type", 4}}});
    const ScriptRun run = Run("tablet", SignIn() + R"(
click "Category public"
wait 0.5
state chosen.json
click "Refresh Button"
click "Category all"
click "Category public"
wait 0.5
state refreshed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_TRUE(run.State("browser.json")["repository"]["projects"].empty());
    EXPECT_EQ(run.State("chosen.json")["repository"]["projects"].size(), 1u);
    EXPECT_EQ(run.State("refreshed.json")["repository"]["projects"].size(), 1u);
}

TEST_F(Repositories, AChangedCopyOfAPublicProjectIsListedOnce)
{
    ASSERT_EQ(Run("desk", "call AddItem CONE 0.3 0.4\nsave PROJECTS/a.pej2\nwait 0.5").Errors(), "");
    server.Add(2, "Press.pej2", Storage::Read(Place("desk", "a.pej2")).value_or(""),
               QDateTime::fromSecsSinceEpoch(1700000000), {{{"type", 4}}});
    const ScriptRun run = Run("tablet", SignIn() + R"(
click "Category public"
wait 0.5
click "Action Press.pej2"
wait 1
click "Action Press.pej2"
wait 1
call AddItem BALL 0.6 0.4
key Ctrl+S
wait 1
)" + BROWSE + R"(
click "Category all"
click "Refresh Button"
wait 0.5
state all.json
click "Category public"
wait 0.5
state public.json
)");
    ASSERT_EQ(run.Errors(), "");
    for (const char* state : {"all.json", "public.json"}) {
        const Json projects = run.State(state)["repository"]["projects"];
        ASSERT_EQ(projects.size(), 1u) << state;
        EXPECT_NE(projects[0]["status"], "LOCAL_ONLY") << state;
    }
}

// Searches longer with VELDRIN_SECONDS=600, elsewhere with VELDRIN_SEED=7.
TEST_F(Repositories, AKillDuringATransferLeavesEveryProjectWhole)
{
    ASSERT_EQ(Run("tablet", SignIn()).Errors(), "");
    ASSERT_EQ(Run("desk", R"(
call AddItem CONE 0.3 0.4
save PROJECTS/Old.pej2
wait 0.5
call AddItem BALL 0.6 0.4
save PROJECTS/New.pej2
wait 0.5
)")
                  .Errors(),
              "");
    const QByteArray older = Storage::Read(Place("desk", "Old.pej2")).value_or("");
    const QByteArray newer = Storage::Read(Place("desk", "New.pej2")).value_or("");
    ASSERT_TRUE(!older.isEmpty() && !newer.isEmpty() && older != newer);
    const QDateTime noon = QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    server.delivery = [](const auto& request) { // slowly enough to be cut off in the middle
        return request.target.startsWith("/files/") ? WebListener::Delivery{.delay = 5, .part = 1000}
                                                    : WebListener::Delivery();
    };

    Random random(unsigned(qEnvironmentVariableIntValue("VELDRIN_SEED")));
    QElapsedTimer time;
    time.start();
    for (int round = 0; round < 4 || time.elapsed() < 1000 * qEnvironmentVariableIntValue("VELDRIN_SECONDS"); ++round) {
        const bool isUpload = round % 2 == 0;
        server.projects.clear();
        for (const char* name : {"A.pej2", "B.pej2", "C.pej2"}) {
            server.Add(1, name, isUpload ? older : newer, isUpload ? noon : noon.addSecs(60));
            ASSERT_TRUE(Storage::Write(Place("tablet", name), isUpload ? newer : older));
            ASSERT_TRUE(Storage::SetLastChange(Place("tablet", name), isUpload ? noon.addSecs(60) : noon));
        }
        server.requests.clear();
        const int last = random.Int(1, 7); // of the two requests for each project
        const int rest = random.Int(0, 60);
        QElapsedTimer sinceLast;
        const auto shallDie = [&] {
            const auto transfers = std::ranges::count_if(server.requests, [](const WebListener::Request& request) {
                return request.method == "POST"
                           ? request.target.startsWith("/api/v1/projects")
                           : request.target.contains("project_id=") || request.target.startsWith("/files/") ||
                                 request.target.endsWith("/download-url");
            });
            if (transfers >= last && !sinceLast.isValid())
                sinceLast.start();
            return sinceLast.isValid() && sinceLast.elapsed() >= rest;
        };
        Storage::DeleteTree(m_Folder.filePath("tablet/data/InStep"));
        // Servers keep nothing that is replaced, so a person has to say it.
        const QString tick = isUpload ? "click \"Upload A\"\nclick \"Upload B\"\nclick \"Upload C\"\n"
                                      : "click \"Select All Download\"\n";
        const ScriptRun killed = Run("tablet", BROWSE + R"(
click "Sync All Button"
wait 0.3
)" + tick + R"(click "Ok Button"
wait 20
)",
                                     shallDie);
        ASSERT_TRUE(sinceLast.isValid()) << killed.Errors().toStdString();
        for (const char* name : {"A.pej2", "B.pej2", "C.pej2"}) {
            const QByteArray here = Storage::Read(Place("tablet", name)).value_or("none");
            ASSERT_TRUE(here == newer || (!isUpload && here == older)) << name << " after " << last << ", " << rest;
            ASSERT_TRUE(server.Find(name)) << name;
            const QByteArray& there = server.Find(name)->content;
            ASSERT_TRUE(there == newer || (isUpload && there == older)) << name << " after " << last << ", " << rest;
        }
        ASSERT_EQ(server.projects.size(), 3u);
    }
}

TEST_F(Repositories, AProjectIsPassedOnToAColleagueAndTakenBack)
{
    const ScriptRun ana = Run("tablet", R"(
call AddItem CONE 0.3 0.4
save PROJECTS/Corner.pej2
wait 0.5
)" + SignIn() + R"(
click "Action Corner.pej2"
wait 1
click "Project Corner.pej2"
wait 0.3
click "Share Button"
wait 0.5
type rui@club.example
click "Ok Button"
wait 0.5
click "Share Rui"
click "Link external"
state shares.json
click "Ok Button"
wait 1
)");
    ASSERT_EQ(ana.Errors(), "");
    EXPECT_EQ(ana.State("shares.json")["shares"],
              (Json{{"with", Json::array({{{"name", "Rui"}, {"type", "USER"}, {"permission", "WRITE"}}})},
                    {"library", "none"},
                    {"link", "external"}}));
    ASSERT_TRUE(server.Find("Corner.pej2"));
    EXPECT_EQ(server.Find("Corner.pej2")->shares.size(), 2u);

    const ScriptRun rui = Run("desk", SignIn("rui@club.example", "secret2") + R"(
click "Action Corner.pej2"
wait 1
click "Action Corner.pej2"
wait 1
call AddItem BALL 0.6 0.4
key Ctrl+S
wait 1
)" + BROWSE + R"(
click "Project Corner.pej2"
wait 0.3
click "Upload Button"
wait 1
state sent.json
key Escape
key Escape
wait 0.3
call AddItem CONE 0.6 0.6
key Ctrl+S
wait 1
)");
    ASSERT_EQ(rui.Errors(), "");
    EXPECT_EQ(rui.State("browser.json")["repository"]["projects"][0]["status"], "REMOTE_ONLY");
    EXPECT_EQ(rui.State("sent.json")["repository"]["projects"][0]["status"], "SYNCED");

    const ScriptRun back = Run("tablet", BROWSE + R"(
state browser.json
click "Project Corner.pej2"
wait 0.3
click "Share Button"
wait 0.5
click "Remove Rui"
click "Link none"
click "Ok Button"
wait 1
)");
    ASSERT_EQ(back.Errors(), "");
    EXPECT_NE(back.State("browser.json")["repository"]["projects"][0]["status"], "SYNCED");
    EXPECT_TRUE(server.Find("Corner.pej2")->shares.empty());

    const ScriptRun kept =
        Run("desk", BROWSE + "state browser.json\nclick \"Action Corner.pej2\"\nwait 1\nstate open.json");
    ASSERT_EQ(kept.Errors(), "");
    const Json left = kept.State("browser.json")["repository"]["projects"];
    ASSERT_EQ(left.size(), 1u) << "with a cone that was never sent";
    EXPECT_EQ(left[0]["status"], "LOCAL_ONLY");
    EXPECT_EQ(left[0]["action"], "OPEN");
    EXPECT_EQ(kept.State("open.json")["objects"].back()["kind"], "CONE");
}

TEST_F(Repositories, ABoardIsTaggedAndItsProjectFoundAgain)
{
    server.groups = {{{"id", 7}, {"name", "Under 12"}}};
    server.filters = {{{"id", 1}, {"name", "Attack"}, {"parent_id", -1}, {"scope", {{"type", 1}}}},
                      {{"id", 2}, {"name", "Wings"}, {"parent_id", 1}, {"scope", {{"type", 1}}}},
                      {{"id", 3}, {"name", "Left"}, {"parent_id", 2}, {"scope", {{"type", 1}}}},
                      {{"id", 4}, {"name", "Fun"}, {"parent_id", -1}, {"scope", {{"type", 2}, {"scope_owner_id", 7}}}},
                      {{"id", 5}, {"name", "Tag game"}, {"parent_id", 4}},
                      {{"id", 6}, {"name", "Rondo"}, {"parent_id", -1}, {"scope", {{"type", 1}}}}};
    server.Add(1, "Other.pej2", "x", QDateTime::fromSecsSinceEpoch(1700000000));
    const ScriptRun run = Run("tablet", SignIn() + R"(
click "Close Button"
wait 0.3
click "Tools Button"
click "Notes Button"
wait 0.3
click "Provider Button"
wait 0.3
click "Provider Club"
wait 0.5
click "Add Tags Button"
wait 0.5
state scopes.json
click "Scope General"
click "Tag Attack"
click "Tag Wings"
click "Pick Left"
click "Tag Rondo"
state picked.json
click "Ok Button"
wait 0.3
click "Ok Button"
wait 0.3
save PROJECTS/Drills/Corner.pej2
wait 0.5
state notes.json
)" + BROWSE + R"(
click "Folder Drills"
wait 0.3
click "Action Drills/Corner.pej2"
wait 1
click "Path 0"
wait 0.3
click "Filter Button"
wait 0.5
click "Scope General"
click "Tag Attack"
click "Pick Wings"
click "Ok Button"
wait 0.3
state found.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("scopes.json")["tags"],
              (Json{{"columns", {{"General", "Under 12"}, Json::array(), Json::array(), Json::array()}},
                    {"picked", Json::array()}}));
    EXPECT_EQ(
        run.State("picked.json")["tags"],
        (Json{{"columns", {{"General", "Under 12"}, {"Attack", "Rondo"}, {"Wings"}, {"Left"}}}, {"picked", {3, 6}}}));
    EXPECT_EQ(run.State("notes.json")["notes"]["tags"], (Json{{"club", {3, 6}}}));
    ASSERT_TRUE(server.Find("Drills/Corner.pej2"));
    EXPECT_EQ(server.Find("Drills/Corner.pej2")->tags, (std::set<qint64>{3, 6}));
    const Json found = run.State("found.json")["repository"];
    EXPECT_EQ(found["tags"], Json({2}));
    ASSERT_EQ(found["projects"].size(), 1u) << "that which has a tag below it";
    EXPECT_EQ(found["projects"][0]["path"], "Drills/Corner.pej2");
}
