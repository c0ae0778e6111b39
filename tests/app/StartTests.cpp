#include "app/Start.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/Script.h"
#include "engine/Storage.h"
#include "files/ProjectFolders.h"
#include "files/TemporaryProject.h"
#include "project/BoardScene.h"
#include "project/BoardScript.h"
#include "shell/DeployedWith.h"
#include "shell/OneRun.h"
#include "shell/ProgramRun.h"
#include "shell/UserSettings.h"
#include "support/WebListener.h"
#include "ui/ActivityCount.h"

#include <QFile>
#include <QUrlQuery>

namespace {

/// Starts and quits; gives what the start told analytics.
QUrlQuery StartOnce()
{
    WebListener listener;
    const DeployedWith deployment{{{"analytics", {{"ga4", listener.Address("/g/collect")}}}}};
    SceneObject::Create("Main")->Add<Start>();
    BoardScene::Build();
    EXPECT_TRUE(WebListener::StepUntil([&] { return !listener.requests.empty(); }));
    MainLoop::Quit();
    return listener.requests.empty() ? QUrlQuery() : QUrlQuery(QUrl(listener.requests[0].target).query());
}

TEST(StartTests, OnlyTheFirstStartIsThatOfANewDevice)
{
    Storage::DeleteTree(Storage::DataFolder());
    const QString label = Storage::Join(Storage::TemporaryFolder(), "label");
    InOneRun([&] {
        const QUrlQuery event = StartOnce();
        EXPECT_EQ(event.queryItemValue("en"), "NewDevice");
        Storage::Write(label, event.queryItemValue("ep.event_label").toUtf8());
    });
    InOneRun([&] {
        const QUrlQuery event = StartOnce();
        EXPECT_EQ(event.queryItemValue("en"), "StartApp");
        EXPECT_EQ(event.queryItemValue("ep.event_label"), QString(Storage::Read(label).value_or("none")));
        EXPECT_EQ(event.queryItemValue("ep.event_label").size(), 36);
    });
}

TEST(StartTests, EachSportStartsWithAProjectOfItsOwn)
{
    for (const char* sport : {"soccer", "society_soccer", "handball", "basketball", "futsal", "ice_hockey",
                              "inline_hockey", "rugby", "volley"})
        InOneRun([sport] {
            Deployment::Read({"veldrin", "--sport", sport});
            SceneObject::Create("Main")->Add<Start>();
            BoardScript::Register();
            BoardScene::Build();
            ASSERT_TRUE(WebListener::StepUntil([] { return ProgramRun::initFinished; })) << sport;
            const Json state = Script::State();
            EXPECT_EQ(state["boards"], (Json{{"static", {"BOARD 1"}}, {"animated", {"ANIMATION 1"}}})) << sport;
            EXPECT_EQ(state["board"]["name"], "BOARD 1");
            EXPECT_EQ(state["edited"], false);
            ASSERT_EQ(state["teams"].size(), 2u);
            if (QByteArray(sport) == "soccer")
                for (const Json& team : state["teams"]) {
                    EXPECT_EQ(team["players"].size(), 19u);
                    EXPECT_EQ(team["order"], "0;3;4;1;2;5;7;6;9;8;10;11;14;15;12;13;16;17;18;");
                }
        });
}

TEST(StartTests, UnsavedWorkOutlivesAWindowThatIsClosedBeforeItIsSeen)
{
    const auto start = [] {
        SceneObject::Create("Main")->Add<Start>();
        BoardScene::Build();
    };
    InOneRun([&] {
        start();
        ASSERT_TRUE(WebListener::StepUntil([] { return ProgramRun::initFinished; }));
        OpenProject::SetEdited(true);
        MainLoop::SetPaused(true);
        MainLoop::Quit();
    });
    for (int frames = 0; frames < 8; ++frames)
        InOneRun([&] {
            start();
            if (!TemporaryProject::HasTemporarySave())
                return; // it was seen
            for (int i = 0; i < frames; ++i)
                MainLoop::StepFrame();
            const bool isSeen = ProgramRun::initFinished && OpenProject::m_CurrentFileEdited;
            MainLoop::Quit();
            EXPECT_TRUE(isSeen || TemporaryProject::HasTemporarySave()) << frames;
        });
}

TEST(StartTests, UnsavedWorkWaitsUntilItIsWhollyOpen)
{
    const auto start = [] {
        SceneObject::Create("Main")->Add<Start>();
        BoardScene::Build();
        ASSERT_TRUE(WebListener::StepUntil([] { return ProgramRun::initFinished; }));
    };
    InOneRun([&] {
        start();
        OpenProject::SetEdited(true);
        MainLoop::SetPaused(true);
        MainLoop::Quit();
    });
    InOneRun([&] {
        int boards = 0;
        const auto made = BoardView::Made.Subscribe([&boards](BoardView&) {
            ++boards;
            EXPECT_TRUE(TemporaryProject::HasTemporarySave()) << "who ends the program here loses it";
        });
        start();
        ASSERT_TRUE(WebListener::StepUntil([] { return OpenProject::m_CurrentFileEdited; }));
        EXPECT_GT(boards, 0);
    });
}

/// The program ends with the first picture of it.
TEST(StartTests, UnsavedWorkThatCannotBeShownDoesNotEndEachStart)
{
    const auto start = [] {
        MainLoop::HoldPicture(true);
        SceneObject::Create("Main")->Add<Start>();
        BoardScene::Build();
        ASSERT_TRUE(WebListener::StepUntil([] { return !MainLoop::IsPictureHeld(); }));
    };
    InOneRun([&] {
        start();
        OpenProject::SetEdited(true);
        MainLoop::SetPaused(true);
    });
    for (int crashes = 0; crashes < 2; ++crashes)
        InOneRun([&] {
            EXPECT_TRUE(TemporaryProject::HasTemporarySave()) << "it need not have been the copy";
            const auto drawn = MainLoop::Drawing.Subscribe([] { _exit(testing::Test::HasFailure()); });
            start();
            MainLoop::StepFrame();
            ADD_FAILURE() << "no picture";
        });
    InOneRun([&] {
        EXPECT_TRUE(TemporaryProject::IsTemporarySaveEdited()) << "the project of a double click would replace it";
        start();
        EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
        EXPECT_TRUE(QFile::exists(ProjectFolders::ProjectIn(ProjectFolders::Root(), "Veldrin")));
    });
}

/// It runs where the first window did not answer.
TEST(StartTests, UnsavedWorkComesBackThoughASecondWindowHasEnded)
{
    const auto choices = [] {
        return ReadJson(Storage::Read(Storage::DataFolder() + "/preferences.json").value_or(QByteArray()))
            .value_or(Json::object());
    };
    const auto waits = [&choices] { return JsonMember(choices(), "TemporarySave0", 0) != 0; };
    Clock::SetFixedStep(true);
    SceneObject::Create("Main")->Add<Start>();
    BoardScene::Build();
    ASSERT_TRUE(WebListener::StepUntil([] { return ProgramRun::initFinished; }));
    OpenProject::SetEdited(true);
    ASSERT_TRUE(WebListener::StepUntil(waits));
    InOneRun([] {
        Preferences::SetString("BoardFile", "/its.pej2");
        TemporaryProject::ForgetTemporarySave();
    });
    ASSERT_FALSE(waits());
    EXPECT_TRUE(WebListener::StepUntil(waits)) << "though nothing has changed since";
    EXPECT_EQ(JsonMember(choices(), "BoardFile", QString()), "") << "saving would replace the other one's project";
    InOneRun(TemporaryProject::ForgetTemporarySave);
    MainLoop::SetPaused(true);
    EXPECT_TRUE(waits());
}

TEST(StartTests, AnUnchangedProjectDoesNotReplaceASecondWindowsUnsavedWork)
{
    SceneObject::Create("Main")->Add<Start>();
    BoardScene::Build();
    ASSERT_TRUE(WebListener::StepUntil([] { return ProgramRun::initFinished; }));
    const QString copy = Storage::DataFolder() + "/TemporarySave.pej2";
    for (const bool isPaused : {true, false})
        MainLoop::SetPaused(isPaused); // then the copy is this one's
    InOneRun([&copy] {
        ASSERT_TRUE(Storage::Write(copy, "its work"));
        Preferences::SetInt("BoardFileEdited", 1);
        Preferences::SetInt("TemporarySave0", 1);
    });
    MainLoop::SetPaused(true); // the machine is shut down
    EXPECT_TRUE(Storage::Read(copy) == "its work");
}

/// The window hides at once, though the program may wait for an answer from a server.
TEST(StartTests, RefusedWorkDoesNotComeBackWhenTheWindowHidesAtTheEnd)
{
    SceneObject::Create("Main")->Add<Start>();
    BoardScene::Build();
    ASSERT_TRUE(WebListener::StepUntil([] { return ProgramRun::initFinished; }));
    OpenProject::SetEdited(true);
    MainLoop::Quit();
    MainLoop::SetPaused(true);
    EXPECT_FALSE(TemporaryProject::HasTemporarySave());
}

TEST(StartTests, ABusySignRestsDuringAPause)
{
    SceneObject::Create("Main")->Add<Start>();
    ActivityCount::ShowActivity(true);
    MainLoop::SetPaused(true);
    EXPECT_FALSE(ActivityCount::ShowingActivity());
    MainLoop::SetPaused(false);
    EXPECT_TRUE(ActivityCount::ShowingActivity());
}

} // namespace
