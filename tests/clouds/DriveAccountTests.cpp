#include "clouds/DriveAccount.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/TaskResult.h"
#include "shell/ProgramRun.h"
#include "shell/UserSettings.h"
#include "support/WebListener.h"

#include <gtest/gtest.h>

namespace {

class Owner : public Component
{
};

/// A service that takes one access token, gives out the next for one refresh token, and says what the test says.
struct DriveAccountTests : testing::Test
{
    DriveAccountTests()
    {
        UserSettings::m_UserGuid = QUuid::createUuid();
        owner = SceneObject::Create("Owner")->Add<Owner>();
        ProgramRun::Instance = owner;
        drive.answer = [this](const WebListener::Request& request) {
            if (request.target == "/token") {
                ++renewals;
                return WebListener::Answer(renewalStatus, renewalStatus == "200 OK"
                                                              ? "{\"access_token\": \"" + good + "\"}"
                                                              : QByteArray("{\"error\": \"invalid_grant\"}"));
            }
            const bool isKnown = (request.head + '\n').contains("\nAuthorization: Bearer " + good + "\n");
            return isKnown ? WebListener::Answer("200 OK", "goals") : WebListener::Answer("401 Unauthorized");
        };
        TokenService::Reply reply;
        reply.accessToken = "old";
        reply.refreshToken = "refresh";
        account.SignIn(reply, "ana");
    }

    Task Send(DriveAccount::Answer* answer)
    {
        const DriveAccount::Make make = [this] { return std::make_unique<WebRequest>(drive.Address("/file")); };
        *answer = co_await account.Send(make);
    }
    void Start(DriveAccount::Answer* answer) { tasks.push_back(owner->StartTask(Send(answer))); }
    bool Finish()
    {
        return WebListener::StepUntil(
            [&] { return std::none_of(tasks.begin(), tasks.end(), [](auto& task) { return task.IsRunning(); }); });
    }

    WebListener drive;
    QByteArray good = "new";
    QByteArray renewalStatus = "200 OK";
    int renewals = 0;
    DriveAccount account{[this] {
        return DriveAccount::Service{drive.Address("/token"), {{"client_id", "app"}}, "access"};
    }};
    Owner* owner;
    std::vector<TaskHandle> tasks;
};

TEST_F(DriveAccountTests, RenewsATokenAndRepeatsTheRequestOnce)
{
    DriveAccount::Answer answers[3];
    for (DriveAccount::Answer& answer : answers)
        Start(&answer);
    ASSERT_TRUE(Finish());
    for (const DriveAccount::Answer& answer : answers) {
        EXPECT_EQ(answer.error, "");
        EXPECT_EQ(answer.Body(), "goals");
    }
    EXPECT_EQ(renewals, 1) << "for all of them";
    EXPECT_EQ(account.Record().Read(), (AccountRecord::Tokens{"new", "refresh"})) << "the service gave no other";

    good = "never given";
    drive.answer = [answer = drive.answer](const WebListener::Request& request) {
        return request.target == "/token" ? WebListener::Answer("200 OK", "{\"access_token\": \"wrong\"}")
                                          : answer(request);
    };
    drive.requests.clear();
    Start(&answers[0]);
    ASSERT_TRUE(Finish());
    EXPECT_EQ(drive.requests.size(), 3u); // refused, renewed, refused
    EXPECT_TRUE(answers[0].error.startsWith("401"));
}

/// Many services take a refresh token only once.
TEST_F(DriveAccountTests, TakesWhatAnotherWindowHasRenewed)
{
    AccountRecord other = AccountRecord::OfDrive("access");
    const AccountRecord::Ask ask = [](const QString&) -> TaskOf<AccountRecord::Reply> {
        co_return {AccountRecord::RENEWAL::DONE, {"new", "next"}};
    };
    std::optional<AccountRecord::RENEWAL> renewal;
    tasks.push_back(owner->StartTask(Into(renewal, other.Renew("old", ask))));
    ASSERT_TRUE(Finish());
    renewalStatus = "400 Bad Request";
    DriveAccount::Answer answer;
    Start(&answer);
    ASSERT_TRUE(Finish());
    EXPECT_EQ(answer.Body(), "goals");
    EXPECT_EQ(renewals, 0);
    EXPECT_EQ(account.Record().Read().refresh, "next");
}

TEST_F(DriveAccountTests, ARenewalOutlivesWhoeverGivesUp)
{
    drive.delivery = [](auto&) { return WebListener::Delivery{.delay = 20}; };
    DriveAccount::Answer answer;
    Start(&answer);
    ASSERT_TRUE(WebListener::StepUntil([this] { return renewals == 1; }));
    tasks.front().End();
    EXPECT_TRUE(WebListener::StepUntil([this] { return account.Record().Read().access == "new"; }));
}

TEST_F(DriveAccountTests, WhoeverComesDuringARenewalStays)
{
    drive.delivery = [](auto&) { return WebListener::Delivery{.delay = 20}; };
    DriveAccount::Answer answer;
    Start(&answer);
    ASSERT_TRUE(WebListener::StepUntil([this] { return renewals == 1; }));
    account.SignOut();
    TokenService::Reply next;
    next.accessToken = "hers";
    account.SignIn(next, "ana");
    ASSERT_TRUE(Finish());
    EXPECT_TRUE(answer.error.startsWith("401"));
    EXPECT_EQ(account.Record().Read().access, "hers");
}

TEST_F(DriveAccountTests, OnlyARefusedRenewalSignsOut)
{
    struct Case
    {
        QByteArray status;
        bool signsOut;
    };
    for (const Case& c : {Case{"503 Service Unavailable", false},
                          {"429 Too Many Requests", false},
                          {"408 Request Timeout", false},
                          {"400 Bad Request", true}}) {
        renewalStatus = c.status;
        DriveAccount::Answer answer;
        Start(&answer);
        ASSERT_TRUE(Finish());
        EXPECT_EQ(account.IsSignedIn(), !c.signsOut) << c.status.toStdString();
        EXPECT_EQ(answer.error.startsWith("401"), c.signsOut) << answer.error.toStdString();
        EXPECT_FALSE(answer.error.isEmpty());
    }
}

/// By another window, between two requests.
TEST_F(DriveAccountTests, NothingIsAskedForWhoeverIsNoLongerSignedIn)
{
    AccountRecord other = AccountRecord::OfDrive("access");
    other.SignOut();
    other.SignIn({good, "another's"}, "rui");
    DriveAccount::Answer answer;
    Start(&answer);
    ASSERT_TRUE(Finish());
    EXPECT_TRUE(answer.error.startsWith("401"));
    EXPECT_FALSE(account.IsSignedIn());
    EXPECT_TRUE(drive.requests.empty());
    EXPECT_TRUE(other.IsStillHis());

    EXPECT_TRUE(account.Record().Follow());
    Start(&answer);
    ASSERT_TRUE(Finish());
    EXPECT_EQ(answer.Body(), "goals");
}

Task SignIn(QString address, const bool* cancel, TokenService::Reply* reply)
{
    const WebRequest::Fields form{{"client_id", "app"}};
    const TokenService::DeviceCode code = co_await TokenService::AskForDevice(address, form);
    EXPECT_EQ(code.userCode, "GOAL-11");
    *reply = co_await TokenService::WaitForDevice(address, form, code, cancel);
}

TEST(DeviceCodeTests, AsksUntilTheCodeIsTypedOrRefused)
{
    Clock::SetFixedStep(true); // so the seconds between two questions pass at once
    const QByteArray pending = WebListener::Answer("400 Bad Request", "{\"error\": \"authorization_pending\"}");
    const QByteArray expired = WebListener::Answer("400 Bad Request", "{\"error\": \"expired_token\"}");
    const QByteArray busy = WebListener::Answer("503 Service Unavailable");
    const QByteArray typed = WebListener::Answer("200 OK", "{\"access_token\": \"a\", \"refresh_token\": \"r\"}");
    for (const std::vector<QByteArray>& answers : {std::vector{pending, busy, typed}, {pending, expired}}) {
        WebListener service;
        size_t asked = 0;
        service.answer = [&](const WebListener::Request& request) {
            if (request.body.contains("device_code"))
                return answers.at(asked++);
            return WebListener::Answer("200 OK", R"({"user_code": "GOAL-11", "device_code": "d", "interval": 1,
                                                     "verification_uri": "https://example.org"})");
        };
        const bool cancel = false;
        TokenService::Reply reply;
        const TaskHandle task =
            SceneObject::Create("Owner")->Add<Owner>()->StartTask(SignIn(service.Address(), &cancel, &reply));
        ASSERT_TRUE(WebListener::StepUntil([&] { return !task.IsRunning(); }));
        EXPECT_EQ(asked, answers.size());
        const bool signsIn = answers.back() == typed;
        EXPECT_EQ(!reply.accessToken.isEmpty(), signsIn);
        EXPECT_EQ(reply.error.isEmpty(), signsIn);
    }
}

} // namespace
