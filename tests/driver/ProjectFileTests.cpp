#include "driver/ScriptRun.h"
#include "engine/Storage.h"

#include <QDir>
#include <QFileInfo>

#include <gtest/gtest.h>

namespace {

const char* const FULL_PROJECT = R"(
call AddPlayer HOME 0.4 0.3
call AddPlayer HOME 0.6 0.3
call AddPlayer AWAY 0.5 0.7
call SetBadges HOME 1 2:1,6:1
call SetBib HOME 2 00FF00
call TurnPlayer HOME 1 40
call AddItem BALL 0.5 0.5
call AddItem CONE 0.2 0.5
call AddItem MINIGOAL_SMALL 0.1 0.2
call AddText "Press high & wide <1:2>" 0.3 0.8
call AddConnector #FFCC00 1 2
call InkTool Line dashed arrow big #FF0000
call DrawInk 0.3 0.5 0.4 0.5
call InkTool Free #0000FF
call DrawInk 0.6 0.5 0.65 0.55 0.7 0.5
call DuplicateBoard 1
call ChangeCamera 3 perspective
call SelectBoard 1
)";

/// What a coach sees. Texts get a new id each time.
Json Seen(const Json& state)
{
    Json seen = state;
    for (Json& object : seen["objects"])
        if (object["kind"] == "TEXT")
            object.erase("id");
    for (const char* own : {"file", "title", "edited", "frame", "time"})
        seen.erase(own);
    return seen;
}

TEST(ProjectFiles, ComeBackAsTheyWereLeft)
{
    const ScriptRun run(QString::fromLatin1(FULL_PROJECT) + QStringLiteral(R"(
state left.json
save first.pej2
open first.pej2
state opened.json
shot opened.png
call SelectBoard 2
shot second.png
call SelectBoard 1
save second.pej2
call AddItem CONE 0.9 0.9
open second.pej2
state again.json
shot again.png
call SelectBoard 2
shot secondAgain.png
)"));
    ASSERT_EQ(run.Errors(), "");
    const Json opened = run.State("opened.json");
    const Json left = run.State("left.json");
    ASSERT_EQ(opened["objects"].size(), left["objects"].size());
    for (size_t i = 0; i < opened["objects"].size(); ++i)
        EXPECT_EQ(opened["objects"][i]["angle"], left["objects"][i]["angle"]) << left["objects"][i];
    EXPECT_EQ(opened["edited"], false);
    EXPECT_EQ(Seen(opened), Seen(run.State("again.json")));
    EXPECT_EQ(run.Picture("opened.png"), run.Picture("again.png"));
    EXPECT_EQ(run.Picture("second.png"), run.Picture("secondAgain.png"));
}

TEST(ProjectFiles, WhatOthersSavedMeanwhileIsReplacedOnlyOnceTheTrashHasIt)
{
    const struct
    {
        const char* what;
        bool hasTrash;
        const char* told;
    } cases[] = {{"the trash takes it", true, "That version is in the trash now."},
                 {"it does not", false, "could not be copied to the trash"}};
    for (const auto& [what, hasTrash, told] : cases) {
        SCOPED_TRACE(what);
        const QTemporaryDir home;
        const QString trash = home.filePath("data/Documents/.Thrash");
        ASSERT_TRUE(QDir().mkpath(QFileInfo(trash).path()) && (hasTrash || Storage::Write(trash, "in the way")));
        const QString derby = home.filePath("derby.pej2");
        const ScriptRun run(QStringLiteral(R"(
save %1
state %1                    # what another device puts there
state theirs.json
call AddItem CONE 0.3 0.4
key Ctrl+S
frames 10
state saved.json
)")
                                .arg(derby),
                            {}, home.path());
        ASSERT_EQ(run.Errors(), "");
        const Json saved = run.State("saved.json");
        EXPECT_NE(saved["message"].dump().find(told), std::string::npos) << saved["message"];
        EXPECT_EQ(saved["edited"], !hasTrash);
        const auto kept = ReadJson(Storage::Read(hasTrash ? trash + "/derby.pej2" : derby).value_or(QByteArray()));
        ASSERT_TRUE(kept);
        EXPECT_EQ((*kept)["objects"], run.State("theirs.json")["objects"]);
    }
}

} // namespace
