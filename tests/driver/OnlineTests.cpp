#include "driver/ScriptRun.h"
#include "repository/OnlineSite.h"
#include "repository/RepositoryServer.h"

#include <gtest/gtest.h>

namespace {

const QString LUMORA = R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository Lumora"
wait 0.3
click "Projects Button"
wait 1
)";

/// A project with one cone, as a file's bytes.
QByteArray Project()
{
    const QTemporaryDir home;
    const ScriptRun run(QStringLiteral("call AddItem CONE 0.3 0.4\nsave %1\nwait 0.5").arg(home.filePath("a.pej2")), {},
                        home.path());
    EXPECT_EQ(run.Errors(), "");
    return Storage::Read(home.filePath("a.pej2")).value_or(QByteArray());
}

} // namespace

TEST(OnlineService, ACoachOpensWhatAnotherHasPostedByNamesAlone)
{
    OnlineSite site;
    site.files["a.pej2"] = Project();
    site.sites[QString()].posts = {site.Post(1, "Press &amp; run", "a.pej2"), site.Post(2, "Build up", "a.pej2")};
    site.sites["club"].posts = {site.Post(1, "Of the club", "a.pej2")};
    const QTemporaryDir home;
    const QString profile = home.filePath("club.plumo");
    Storage::Write(profile, OnlineSite::Profile({{"subdomain", "club"}}));
    const ScriptRun run(LUMORA + R"(
state listed.json
click "Action Press & run"
wait 1
click "Downloaded Only Toggle"
state here.json
click "Action Press & run"
wait 1
state opened.json
drop )" + profile + R"(
wait 0.5
type ana@club.example
click "Password Login Input Field"
type secret1
click "Vd Terms Toggle"
click "Ok Button"
wait 1.5
state club.json
)",
                        {"--deployment", site.Settings()}, home.path());
    ASSERT_EQ(run.Errors(), "");
    const Json listed = run.State("listed.json")["repository"];
    ASSERT_EQ(listed["projects"].size(), 2u);
    EXPECT_EQ(listed["projects"][1]["path"], "Press & run");
    ASSERT_EQ(run.State("here.json")["repository"]["projects"].size(), 1u);
    EXPECT_EQ(run.State("here.json")["repository"]["projects"][0]["status"], "SYNCED");
    EXPECT_EQ(run.State("opened.json")["objects"].back()["kind"], "CONE");
    EXPECT_EQ(run.State("club.json")["repository"]["name"], "Club");
    EXPECT_EQ(run.State("club.json")["repository"]["projects"][0]["status"], "REMOTE_ONLY")
        << "another site's number 1";
    EXPECT_TRUE(QFile::exists(profile));
}

TEST(OnlineService, GivesItsProjectsWhileAnotherOfItsListsIsMissing)
{
    OnlineSite site;
    site.files["a.pej2"] = Project();
    site.sites[QString()].posts = {site.Post(1, "Press", "a.pej2")};
    site.trouble = [](const WebListener::Request& request) -> std::optional<QByteArray> {
        return request.target.contains("/comhubs") ? std::optional(WebListener::Answer("500 Oops")) : std::nullopt;
    };
    const ScriptRun run(LUMORA + R"(
click "Action Press"
wait 1
state here.json
)",
                        {"--deployment", site.Settings()});
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("here.json")["repository"]["projects"][0]["status"], "SYNCED");
}

TEST(OnlineService, OnePressFetchesWhatAPostsAuthorHasReplaced)
{
    OnlineSite site;
    site.files["a.pej2"] = site.files["b.pej2"] = Project();
    std::vector<Json>& posts = site.sites[QString()].posts;
    posts = {site.Post(1, "Press", "a.pej2")};
    site.trouble = [&](const WebListener::Request& request) -> std::optional<QByteArray> {
        if (request.target == "/files/a.pej2") // which someone has fetched now
            posts = {site.Post(1, "Press", "b.pej2", "2024-03-02T10:00:00")};
        return std::nullopt;
    };
    const ScriptRun run(LUMORA + R"(
click "Action Press"
wait 1
click "Refresh Button"
wait 1
click "Action Press"
wait 1
click "Ok Button"
wait 0.3
state here.json
)",
                        {"--deployment", site.Settings()});
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(site.Count("/files/b.pej2"), 1);
    EXPECT_EQ(run.State("here.json")["repository"]["projects"][0]["status"], "SYNCED");
}

TEST(RepositoryLinks, LeadToAServerItsProjectsAndOneOfThem)
{
    RepositoryServer server;
    const Json forAll = Json::array({{{"type", 4}, {"access_info", {{"permission", 1}}}}});
    const qint64 id =
        server.Add(1, "Corner.pej2", Project(), QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC), forAll);
    const QTemporaryDir home;
    const QStringList arguments{"--deployment", server.Settings()};
    const auto follow = [&](const QString& link, const QString& script) {
        return ScriptRun(script, arguments + QStringList(link), home.path());
    };

    const QString add = "veldrin://repository/add?profile_url=" +
                        QString::fromLatin1(QUrl::toPercentEncoding(server.Address("/profile.vdrep")));
    const ScriptRun refused = follow(add, R"(
wait 1
state asked.json
click "No Button"
wait 0.3
state refused.json
)");
    ASSERT_EQ(refused.Errors(), "");
    EXPECT_EQ(refused.State("asked.json")["dialogs"].back(), "ConfirmationDialog");
    EXPECT_FALSE(QFile::exists(home.filePath("data/Documents/Repositories/club")));
    // What else stands in a link may be meant to be read by people.
    const QString lure = "/?call +44 20 7946 0000\nand read out your password";
    const QString nowhere = "veldrin://repository/add?profile_url=";
    const ScriptRun lured =
        follow(nowhere + QString::fromLatin1(QUrl::toPercentEncoding(server.Address(lure))),
               "wait 1\nstate host.json\nclick \"Ok Button\"\ncall HandOver " + nowhere +
                   QString::fromLatin1(QUrl::toPercentEncoding(lure.mid(2))) + "\nwait 1\nstate none.json");
    ASSERT_EQ(lured.Errors(), "");
    const QString host = QUrl(server.Address()).authority();
    EXPECT_EQ(lured.State("host.json")["message"],
              "Nothing was found at " + host.toStdString() + ". Check the link and your connection.");
    EXPECT_FALSE(lured.State("none.json")["message"].get<QString>().contains("password"));
    const ScriptRun unknown = follow("veldrin://repository/club/", "wait 0.5\nstate s.json");
    EXPECT_EQ(unknown.State("s.json")["dialogs"], Json({"ConfirmationDialog"})) << "there is no such server";

    const ScriptRun added = follow(
        add, "wait 1\nclick \"Yes Button\"\nwait 0.3\nkey Escape\nwait 0.3\nclick \"Repository Club\"\nwait 0.3");
    ASSERT_EQ(added.Errors(), "");
    const ScriptRun projects = follow("veldrin://repository/CLUB/", "wait 1\nstate s.json");
    EXPECT_EQ(projects.State("s.json")["repository"]["name"], "Club");

    const QString open = QStringLiteral("veldrin://repository/club/%1/open").arg(id);
    const ScriptRun known = follow(open, R"(
wait 1
state known.json
click "Download Button"
wait 1
click "Ok Button"
wait 0.3
key Escape
wait 0.3
call HandOver )" + open + R"(
wait 1
state opened.json
)");
    ASSERT_EQ(known.Errors(), "");
    EXPECT_EQ(known.State("known.json")["dialogs"], Json({"RepositoryItemAdvancedInfo"}));
    EXPECT_EQ(known.State("opened.json")["dialogs"], Json::array()) << "it is here already";

    // Whoever may not see a project signs in first.
    const qint64 hidden = server.Add(1, "Hidden.pej2", "x", QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC));
    const ScriptRun secret = follow(QStringLiteral("veldrin://repository/club/%1/open").arg(hidden), R"(
wait 1
type ana@club.example
click "Password Login Input Field"
type secret1
click "Vd Terms Toggle"
click "Provider Terms Toggle"
click "Ok Button"
wait 1
state s.json
)");
    ASSERT_EQ(secret.Errors(), "");
    EXPECT_EQ(secret.State("s.json")["dialogs"], Json({"RepositoryItemAdvancedInfo"}));
    EXPECT_EQ(known.State("opened.json")["objects"].back()["kind"], "CONE");
}

TEST(RepositoryLinks, AskBeforeAnyoneSignsInToASite)
{
    OnlineSite site;
    site.files["club.plumo"] = OnlineSite::Profile({{"subdomain", "club"}});
    const QString profile = QString::fromLatin1(QUrl::toPercentEncoding(site.Address("/files/club.plumo")));
    const ScriptRun run(R"(
wait 1
state asked.json
click "Yes Button"
wait 0.3
state agreed.json
)",
                        {"--deployment", site.Settings(), "veldrin://repository/add?profile_url=" + profile});
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("asked.json")["dialogs"].back(), "ConfirmationDialog");
    EXPECT_EQ(run.State("agreed.json")["dialogs"].back(), "LumoLoginDialog");
}
