#include "board/AnimatedBoardView.h"
#include "publishing/Publishing.h"
#include "publishing/SessionFixture.h"
#include "repository/LumoProfile.h"
#include "shell/QualityDefines.h"
#include "support/FtpListener.h"
#include "support/WebListener.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QVariant>

namespace {

class OnlinePublishingTests : public SessionFixture
{
protected:
    OnlinePublishingTests()
    {
        QualityDefines::SaveExportQualitySettings({1, 36, 36, 36, 64, 36, 50, 0, 10}); // small and quick
        WebRequest::LongestSilence = 30; // the server waits while this thread draws
        profile->isDefault = true;       // has the program's own tags
        profile->post_server_url = ftp.Address();
        profile->ftp_account = "club";
        profile->ftp_password = "secret1";
        profile->signal_server_url = web.Address("/signal.php");
    }

    /// What the user is told; empty after a cancellation.
    QString Publish(std::function<bool()> cancel = {})
    {
        QGuiApplication::clipboard()->clear();
        Publishing::PublishOnOnlineService(profile, {"Tuesday", {}, {}, {}}, true);
        EXPECT_TRUE(ActivityIndicator::IsShown());
        const auto isOver = [&] {
            if (cancel && cancel())
                ActivityIndicator::Cancel();
            return !ActivityIndicator::IsShown();
        };
        while (!WebListener::StepUntil(isOver)) { // pages take their time on slow machines
        }
        ExpectNothingLeft();
        auto* message = DialogController::Get<ConfirmationDialog>();
        const QString told = message->IsShown() ? message->property("dialogText").toString() : QString();
        DialogController::CloseConfirmationDialog();
        return told;
    }

    FtpListener ftp;
    WebListener web;
    const std::shared_ptr<LumoProfile> profile = std::make_shared<LumoProfile>();
};

TEST_F(OnlinePublishingTests, EachKindOfBoardIsNumberedFromOne)
{
    EXPECT_EQ(Publish(), QuendaText::Lumo::LUMO_SUCCESS());
    EXPECT_EQ(ftp.Names(), QStringList({"A1.jpg", "A1.json", "A1.pdf", "A2.jpg", "A2.json", "A2.mp4", "A2.pdf",
                                        "Lumora_Project.pej2", "S1.jpg", "S1.json", "S1.pdf", "fullEBook.pdf"}));
    EXPECT_EQ(QGuiApplication::clipboard()->text(),
              "ftp://" + ftp.Address() + '/' + ftp.folders.back().section('/', -1));
    ASSERT_EQ(web.requests.size(), 1u);
}

TEST_F(OnlinePublishingTests, TheSignalNamesTheSite)
{
    const struct
    {
        const char* subdomain;
        const char* overrideDomain;
        const char* query;
    } cases[] = {{"", "", "&domain=%22%22&full_url=&sport=0"},
                 {"club", "", "&domain=club&full_url=&sport=0"},
                 {"", "https://drills.example/a b",
                  "&overdomain=https%3A%2F%2Fdrills.example%2Fa+b&domain=%22%22&full_url=drills.example&sport=0"}};
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (const std::shared_ptr<BoardView>& board : *boards)
            board->m_TrainningItems.m_ObjectList.clear(); // there is less to send then
    for (const auto& [subdomain, overrideDomain, query] : cases) {
        profile->subdomain = subdomain;
        profile->overrideDomain = overrideDomain;
        EXPECT_EQ(Publish(), QuendaText::Lumo::LUMO_SUCCESS());
        const QByteArray folder = ftp.folders.back().section('/', -1).toLatin1().replace('.', "%2E");
        EXPECT_EQ(web.requests.back().target, "/signal.php?dir=" + folder + query);
    }
}

TEST_F(OnlinePublishingTests, NoBoardGoesWithoutItsTagsUnasked)
{
    profile->isDefault = false;
    profile->subdomain = "club";
    profile->projects_database_server_address = web.Address("/hubs");
    Current().m_ActiveTaxonomyIndexesForProvider = {{"club", {7}}};
    bool isReached = false;
    web.answer = [&](const WebListener::Request& request) {
        const QByteArray json = request.target.startsWith("/wp-json/wp/v2/taxonomies")
                                    ? R"({"a":{"slug":"zone","name":"Zone","rest_base":"zone"}})"
                                    : R"([{"id":7,"slug":"left","name":"Left","parent":0}])";
        return WebListener::Answer(isReached ? "200 OK" : "500 Oops", json);
    };
    Publishing::PublishOnOnlineService(profile, {"Tuesday", {}, {}, {}}, false);
    auto* question = DialogController::Get<ConfirmationDialog>();
    ASSERT_TRUE(WebListener::StepUntil([&] { return question->IsShown(); }));
    question->CancelButtonClicked();
    ExpectNothingLeft();
    EXPECT_EQ(ftp.folders.size(), 2);

    isReached = true;
    Publishing::PublishOnOnlineService(profile, {"Tuesday", {}, {}, {}}, false);
    while (!WebListener::StepUntil([&] { return question->IsShown(); })) {
    }
    const Json record = *ReadJson(ftp.files.value(ftp.folders.back() + "/A2.json").mid(3));
    EXPECT_EQ(record["taxonomies"], Json({{{"name", "zone"}, {"ids", {7}}}}));
}

TEST_F(OnlinePublishingTests, NothingStaysBehindWhateverFailsAndTheNextAttemptSucceeds)
{
    const QString failed = QuendaText::Lumo::LUMO_FAILED();
    const struct
    {
        const char* command;
        QByteArray answer;
        QString told; ///< how it begins
    } troubles[] = {{"PASS", "530 Login incorrect.", failed + " 1 - 530 Login incorrect."},
                    {"MKD", FtpListener::SILENCE, failed + " 1 - "},
                    {"STOR A2", "452 No space", failed + " 1 - 452 No space"},
                    {"STOR full", FtpListener::HANG_UP, failed + " 1 - "},
                    {"end of S1.json", "552 Too much", failed + " 1 - "}};
    for (const auto& trouble : troubles) {
        SCOPED_TRACE(trouble.command);
        WebRequest::LongestSilence = trouble.answer == FtpListener::SILENCE ? 1 : 30;
        ftp.trouble = [&](const QString& command) {
            return command.startsWith(trouble.command) ? trouble.answer : QByteArray();
        };
        const QString told = Publish();
        EXPECT_TRUE(told.startsWith(trouble.told)) << told.toStdString();
        EXPECT_TRUE(ftp.files.isEmpty());
        EXPECT_EQ(ftp.folders.size(), 2);
    }
    EXPECT_TRUE(web.requests.empty());
    ftp.trouble = [](const QString&) { return QByteArray(); };
    web.answer = [](const WebListener::Request&) { return WebListener::Answer("500 Oops"); };
    EXPECT_EQ(Publish(), failed + " 2 - HTTP 500");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "");
    EXPECT_TRUE(ftp.files.isEmpty());
    EXPECT_EQ(ftp.folders.size(), 2);
    EXPECT_EQ(web.requests.size(), 1u) << "a refusal is an answer";
    web.answer = [](const WebListener::Request&) { return WebListener::Answer("200 OK"); };
    EXPECT_EQ(Publish(), QuendaText::Lumo::LUMO_SUCCESS());
}

TEST_F(OnlinePublishingTests, WithoutAnAnswerOnlyTheSignalIsRepeated)
{
    int lost = 1;
    web.delivery = [&](auto&) {
        return lost-- > 0 ? WebListener::Delivery{.length = 0, .hangUp = true} : WebListener::Delivery();
    };
    EXPECT_EQ(Publish(), QuendaText::Lumo::LUMO_SUCCESS());
    EXPECT_EQ(ftp.folders.size(), 3);
    ASSERT_EQ(web.requests.size(), 2u);
    EXPECT_EQ(web.requests[0].target, web.requests[1].target);

    // Nobody answers for longer: the coach says when to try again.
    lost = 1000;
    auto* message = DialogController::Get<ConfirmationDialog>();
    Publishing::PublishOnOnlineService(profile, {"Tuesday", {}, {}, {}}, true);
    while (!WebListener::StepUntil([&] { return message->IsShown(); })) {
    }
    EXPECT_TRUE(message->IsQuestion());
    EXPECT_EQ(ftp.folders.size(), 4) << "what was sent stays";
    lost = 0;
    message->YesButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return message->IsShown(); }));
    EXPECT_EQ(message->property("dialogText"), QuendaText::Lumo::LUMO_SUCCESS());
    EXPECT_EQ(ftp.folders.size(), 4);
    EXPECT_EQ(web.requests.back().target, web.requests[2].target);
}

TEST_F(OnlinePublishingTests, WhoeverCancelsLeavesNothingAnywhere)
{
    for (const char* moment : {"MKD", "STOR S1.pdf", "STOR A2.mp4", "STOR fullEBook.pdf"}) {
        SCOPED_TRACE(moment);
        ftp.commands.clear();
        EXPECT_EQ(Publish([&] { return !ftp.commands.filter(moment).isEmpty(); }), "");
        EXPECT_TRUE(WebListener::StepUntil([&] { return ftp.folders.size() == 2 && ftp.connections == 0; }));
        EXPECT_TRUE(ftp.files.isEmpty());
    }
    EXPECT_TRUE(web.requests.empty());

    // All is there, and only the service hasn't answered yet.
    web.delivery = [](auto&) { return WebListener::Delivery{.length = 0}; };
    EXPECT_EQ(Publish([&] { return !web.requests.empty(); }), "");
    EXPECT_TRUE(WebListener::StepUntil([&] { return ftp.folders.size() == 2 && ftp.connections == 0; }));
    EXPECT_TRUE(ftp.files.isEmpty());
}

} // namespace
