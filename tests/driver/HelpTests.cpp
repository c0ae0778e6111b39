#include "board/ObjectModel.h"
#include "driver/ScriptRun.h"

#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

TEST(Help, OpensTheTutorialAndLosesNoChanges)
{
    const ScriptRun run(R"(
key F1
frames 5
state help.json
tap "Tutorial Button"
frames 30
state tutorial.json
call AddItem CONE 0.3 0.4
tap "Help Button"
frames 5
tap "Tutorial Button"
frames 5
tap "Cancel Button"
state cancelled.json
tap "Tutorial Button"
frames 5
tap "No Button"
frames 30
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto isTutorial = [&run](const char* state) {
        return QString::fromStdString(run.State(state)["file"]).endsWith("/Tutorial_Features.pej2");
    };
    EXPECT_EQ(run.State("help.json")["dialogs"], Json({"HelpDialog"}));
    EXPECT_TRUE(isTutorial("tutorial.json"));
    EXPECT_EQ(run.State("tutorial.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("cancelled.json")["dialogs"], Json({"HelpDialog"}));
    EXPECT_EQ(run.State("cancelled.json")["edited"], true);
    EXPECT_TRUE(isTutorial("again.json"));
    EXPECT_EQ(run.State("again.json")["edited"], false);
}

TEST(Help, EachSportHasATutorialOfItsOwn)
{
    const ScriptRun run("key F1\nframes 5\ntap \"Tutorial Button\"\nframes 30\nstate s.json", {"--sport", "volley"});
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("s.json");
    EXPECT_TRUE(QString::fromStdString(state["file"]).endsWith("/Tutorial_VOLLEY.pej2"));
    EXPECT_EQ(state["dialogs"], Json::array());
}

TEST(Help, LeadsToTheOtherSports)
{
    const ScriptRun run("key F1\nframes 5\nstate help.json\ntap \"Sport society_soccer\"\nframes 5\nstate s.json");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("help.json")["cut"], Json::array());
    EXPECT_EQ(run.State("s.json")["started"], "--sport society_soccer");
    EXPECT_EQ(run.State("s.json")["dialogs"], Json::array());
}

TEST(Help, EachTutorialHasAMoveToPlay)
{
    for (const char* sport : {"soccer", "society_soccer", "handball", "basketball", "futsal", "ice_hockey",
                              "inline_hockey", "rugby", "volley"}) {
        const ScriptRun run(R"(
key F1
frames 5
tap "Tutorial Button"
frames 30
call SelectAnimationBoard 1
state s.json
)",
                            {"--sport", sport});
        ASSERT_EQ(run.Errors(), "") << sport;
        const Json state = run.State("s.json");
        EXPECT_EQ(state["board"]["frames"], 3) << sport;
        for (const int frame : {0, 1}) {
            const auto moves = [frame](const Json& object) {
                return ObjectModel::IsBall(*ObjectModel::FromName(QString::fromStdString(object["kind"]))) &&
                       !object["frames"][frame]["path"].is_null();
            };
            EXPECT_TRUE(std::ranges::any_of(state["objects"], moves)) << sport << frame;
        }
    }
}

TEST(Help, TheTutorialsPlayersStandWhereTheSquadSaysInPortugueseToo)
{
    for (const char* language : {"English", "Português"}) {
        const ScriptRun run(QStringLiteral(R"(
call SetLanguage %1
key F1
frames 5
tap "Tutorial Button"
frames 30
state s.json
)")
                                .arg(language));
        ASSERT_EQ(run.Errors(), "") << language;
        const Json state = run.State("s.json");
        const Json& squad = state["teams"][0]["players"];
        double defenders = -100.0;
        double midfielders = 100.0;
        for (size_t i = 0; i < squad.size(); ++i) {
            const Json& player = state["objects"][i]; // in the squad's order
            if (!player["inField"] || squad[i]["position"] == 0)
                continue;
            const double x = player["position"][0];
            if (squad[i]["position"] < 3)
                defenders = std::max(defenders, x);
            else
                midfielders = std::min(midfielders, x);
        }
        EXPECT_LT(defenders, midfielders) << language;
    }
}

TEST(Help, AChangedTutorialIsSavedUnderANameThatCanBeKept)
{
    const ScriptRun run(R"(
key F1
frames 5
tap "Tutorial Button"
frames 30
call AddItem CONE 0.3 0.4
click "Menu Button"
frames 5
click "Save Button"
frames 10
tap "Ok Button"
frames 10
click "Menu Button"
frames 5
click "Open Button"
frames 10
state end.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("end.json")["browser"]["projects"], Json({"Tutorial Features.pej2"}));
}

TEST(Help, HasAVideoBesideWhatItIsAbout)
{
    const std::pair<std::string, const char*> places[] = {
        {"badges", "call AddPlayer HOME 0.3 0.3 1\nrightclick 334 188"},
        {"teamSettings", "click \"Home Team Button\"\nframes 5\nclick \"Team Settings Button\""},
        {"teamLoadAndSave", "call OpenLoadTeamsDialog"},
        {"effects", "click \"Tools Button\"\nclick \"Effects Button\""},
        {"field", "key Ctrl+Return"},
        {"exportDocuments", "key Ctrl+E\nframes 5\nclick \"Export Document Button\""},
        {"settings", "click \"Menu Button\"\nclick \"Settings Button\"\nframes 5\nclick \"Advanced Button\""}};
    Json links;
    QString script;
    for (const auto& [topic, opening] : places) {
        links[topic] = "https://help.example/" + topic;
        script += QStringLiteral("%1\nframes 10\nclick \"Quick Help Button\"\nstate %2.json\n")
                      .arg(QString(opening), QString::fromStdString(topic));
        script += QStringLiteral("key Escape\nframes 5\n").repeated(topic == "settings" ? 2 : 1);
    }
    const QTemporaryDir folder;
    QFile deployment(folder.filePath("deployment.json"));
    ASSERT_TRUE(deployment.open(QIODevice::WriteOnly));
    deployment.write(WriteJson(Json{{"links", links}}));
    deployment.close();
    const ScriptRun run(script, {"--deployment", deployment.fileName()});
    ASSERT_EQ(run.Errors(), "");
    for (const auto& [topic, opening] : places)
        EXPECT_EQ(run.State(QString::fromStdString(topic + ".json"))["opened"], links[topic]) << opening;
}

} // namespace
