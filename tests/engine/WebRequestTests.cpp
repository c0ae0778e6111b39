#include "engine/SceneObject.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "support/PeakMemory.h"
#include "support/WebListener.h"

#include <gtest/gtest.h>

namespace {

struct WebRequestTests : testing::Test
{
    WebListener listener;
    bool Exchange(WebRequest& request)
    {
        request.Send();
        return WebListener::StepUntil([&] { return request.IsDone(); });
    }
};

class Owner : public Component
{
};

Task Ask(QString address, QByteArray* answer)
{
    WebRequest request(address);
    request.Send();
    co_await request.Done();
    *answer = request.Answer();
}

TEST_F(WebRequestTests, TasksWaitForTheAnswer)
{
    listener.answer = [](auto&) { return WebListener::Answer("200 OK", "kick-off"); };
    QByteArray answer;
    SceneObject::Create("Owner")->Add<Owner>()->StartTask(Ask(listener.Address("/a b?c=d%20e"), &answer));
    EXPECT_TRUE(answer.isEmpty());
    ASSERT_TRUE(WebListener::StepUntil([&] { return !answer.isEmpty(); }));
    EXPECT_EQ(answer, "kick-off");
    EXPECT_EQ(listener.requests[0].target, "/a%20b?c=d%20e"); // what is escaped already is not escaped again
}

TEST_F(WebRequestTests, TellsRefusalsFromLostConnections)
{
    listener.answer = [](auto&) { return WebListener::Answer("404 Not Found", "no such board", "X-Reason: gone\r\n"); };
    WebRequest refused(listener.Address());
    ASSERT_TRUE(Exchange(refused));
    EXPECT_FALSE(refused.IsOk());
    EXPECT_EQ(refused.Status(), 404);
    EXPECT_EQ(refused.Header("x-reason"), "gone");
    EXPECT_EQ(refused.Answer(), "no such board");
    EXPECT_TRUE(refused.Error().isEmpty());

    listener.answer = [](auto&) { return QByteArray(); };
    WebRequest late(listener.Address("/?token=secret"));
    late.SetTimeLimit(0.1f);
    ASSERT_TRUE(Exchange(late));
    EXPECT_EQ(late.Status(), 0);
    EXPECT_FALSE(late.Error().isEmpty());
    EXPECT_FALSE(late.Error().contains("secret"));

    WebRequest file("file:///etc/passwd");
    ASSERT_TRUE(Exchange(file));
    EXPECT_FALSE(file.IsOk());
    EXPECT_TRUE(file.Answer().isEmpty());
}

TEST_F(WebRequestTests, SendsBodiesOfEveryKind)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "upload");
    Storage::Write(path, QByteArray(2000000, 'x')); // large enough that some clients ask before they send

    WebRequest form(listener.Address(), "POST");
    form.SetForm({{"name", "Zoë & Co"}, {"a+b", "1"}});
    WebRequest json(listener.Address(), "DELETE");
    json.SetHeader("Authorization", "Bearer 1\r\nX-Smuggled: 1");
    json.SetBody("{}", "application/json");
    WebRequest file(listener.Address(), "PUT");
    file.SetBodyFile(path, "application/octet-stream");
    WebRequest parts(listener.Address(), "POST");
    parts.SetParts({{"title", "Corner", {}, {}}, {"file", "\1\2", "a.pej2", "application/octet-stream"}});
    WebRequest posted(listener.Address(), "POST");
    posted.SetBodyFile(path, "application/octet-stream");
    for (WebRequest* request : {&form, &json, &file, &parts, &posted}) {
        ASSERT_TRUE(Exchange(*request));
        EXPECT_TRUE(request->IsOk()) << request->Error().toStdString();
    }

    const auto& got = listener.requests;
    ASSERT_EQ(got.size(), 5u);
    EXPECT_EQ(got[0].method, "POST");
    EXPECT_EQ(got[0].body, "name=Zo%C3%AB+%26+Co&a%2Bb=1");
    EXPECT_EQ(got[1].method, "DELETE");
    EXPECT_EQ(got[1].body, "{}");
    EXPECT_TRUE(got[1].head.contains("\nContent-Type: application/json"));
    EXPECT_FALSE(got[1].head.contains("\nX-Smuggled"));
    EXPECT_EQ(got[2].method, "PUT");
    EXPECT_EQ(got[2].body.size(), 2000000);
    EXPECT_FALSE(got[2].head.contains("Expect"));
    const qsizetype title = got[3].body.indexOf("name=\"title\"");
    EXPECT_GE(title, 0);
    EXPECT_GT(got[3].body.indexOf("name=\"file\"; filename=\"a.pej2\""), title);
    EXPECT_EQ(got[4].method, "POST");
    EXPECT_EQ(got[4].body.size(), 2000000);
}

TEST_F(WebRequestTests, AuthorisationStaysWithItsHost)
{
    listener.answer = [this](const WebListener::Request& request) {
        const QByteArray other = listener.Address("/elsewhere", "localhost").toUtf8();
        return request.target == "/elsewhere" ? WebListener::Answer("200 OK", "found")
                                              : WebListener::Answer("302 Found", {}, "Location: " + other + "\r\n");
    };
    WebRequest request(listener.Address());
    request.SetHeader("Authorization", "Bearer secret");
    ASSERT_TRUE(Exchange(request));
    EXPECT_EQ(request.Answer(), "found");
    ASSERT_EQ(listener.requests.size(), 2u);
    EXPECT_TRUE(listener.requests[0].head.contains("Bearer secret"));
    EXPECT_FALSE(listener.requests[1].head.contains("Bearer secret"));
}

TEST_F(WebRequestTests, NothingThatIsSentGoesToAnotherHost)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "project");
    Storage::Write(path, "secret project");
    struct Case
    {
        const char* method;
        const char* status;
        const char* host;
        bool isFollowed;
    };
    const Case cases[] = {
        {"POST", "307 Temporary Redirect", "localhost", false},
        {"POST", "308 Permanent Redirect", "localhost", false},
        {"PUT", "302 Found", "localhost", false},
        {"POST", "303 See Other", "localhost", true}, // where the answer is asked for, without the body
        {"POST", "307 Temporary Redirect", "127.0.0.1", true}};
    for (const auto& [method, status, host, isFollowed] : cases) {
        listener.requests.clear();
        listener.answer = [&, status = status, host = host](const WebListener::Request& request) {
            const QByteArray other = listener.Address("/elsewhere", host).toUtf8();
            return request.target == "/elsewhere" ? WebListener::Answer("200 OK")
                                                  : WebListener::Answer(status, {}, "Location: " + other + "\r\n");
        };
        WebRequest request(listener.Address(), method);
        request.SetBodyFile(path, "application/octet-stream");
        ASSERT_TRUE(Exchange(request));
        EXPECT_EQ(request.IsOk(), isFollowed) << status << request.Error().toStdString();
        EXPECT_EQ(listener.requests.size(), isFollowed ? 2u : 1u) << status;
        for (const WebListener::Request& got : listener.requests)
            EXPECT_TRUE(got.body.isEmpty() || got.head.contains("\nHost: 127.0.0.1")) << status;
    }
    EXPECT_TRUE(WebRequest::MayFollow(QUrl("http://club.example/a"), QUrl("https://Club.example/b")));
    EXPECT_FALSE(WebRequest::MayFollow(QUrl("https://club.example/a"), QUrl("http://club.example/a")));
}

TEST_F(WebRequestTests, AnswersWithoutEndAreCutOff)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "flood");
    // 300 KB on their way, 300 MB here.
    const QByteArray packed = qCompress(QByteArray(300 << 20, '['), 1).mid(4);
    listener.answer = [&](auto&) { return WebListener::Answer("200 OK", packed, "Content-Encoding: deflate\r\n"); };
    const qint64 before = PeakMemory::Start();
    WebRequest request(listener.Address());
    ASSERT_TRUE(Exchange(request));
    EXPECT_FALSE(request.IsOk());
    EXPECT_TRUE(request.Answer().isEmpty());
    EXPECT_LT(PeakMemory::Read() - before, 100 << 20);

    WebRequest::LargestFile = 1 << 20;
    WebRequest file(listener.Address());
    file.SaveTo(path);
    ASSERT_TRUE(Exchange(file));
    EXPECT_FALSE(file.IsOk());
    EXPECT_FALSE(file.CouldNotSave()); // there is room enough
    EXPECT_FALSE(QFile::exists(path));
}

TEST_F(WebRequestTests, EndsWhenNothingMoves)
{
    WebRequest::LongestSilence = 2;
    listener.answer = [](auto&) { return WebListener::Answer("200 OK", QByteArray(1000, 'x')); };
    // Takes longer than any silence may last, but never rests for long.
    listener.delivery = [](auto&) { return WebListener::Delivery{.delay = 400, .part = 150}; };
    WebRequest slow(listener.Address());
    ASSERT_TRUE(Exchange(slow));
    EXPECT_EQ(slow.Answer().size(), 1000) << slow.Error().toStdString();

    for (const qsizetype sent : {0, 500}) {
        listener.delivery = [&](auto&) { return WebListener::Delivery{.length = sent}; };
        WebRequest silent(listener.Address());
        ASSERT_TRUE(Exchange(silent));
        EXPECT_FALSE(silent.IsOk());
        EXPECT_FALSE(silent.Error().isEmpty());
    }
    listener.delivery = [](auto&) { return WebListener::Delivery{.length = 500, .hangUp = true}; };
    WebRequest cut(listener.Address());
    ASSERT_TRUE(Exchange(cut));
    EXPECT_FALSE(cut.IsOk());
}

TEST_F(WebRequestTests, ComesAgainWhenTheServerWantsIt)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "late");
    const struct
    {
        const char* refusal;
        const char* headers;
        size_t requests;
    } cases[] = {{"429 Too Many Requests", "Retry-After: 1\r\n", 2},
                 {"503 Service Unavailable", "Retry-After: Thu, 01 Jan 2015 00:00:00 GMT\r\n", 2},
                 {"429 Too Many Requests", "", 2},
                 {"429 Too Many Requests", "Retry-After: 86400\r\n", 1}, // nobody waits for that
                 {"503 Service Unavailable", "", 1}};
    for (const auto& [refusal, headers, requests] : cases) {
        listener.requests.clear();
        listener.answer = [&, refusal = refusal, headers = headers](auto&) {
            return listener.requests.size() == 1 ? WebListener::Answer(refusal, "later", headers)
                                                 : WebListener::Answer("200 OK", "project");
        };
        Storage::Write(path, "old");
        WebRequest request(listener.Address(), "POST");
        request.SetBody("please", "text/plain");
        request.SaveTo(path);
        const TaskHandle transfer = SceneObject::Create("Owner")->Add<Owner>()->StartTask(request.Transfer({}));
        ASSERT_TRUE(WebListener::StepUntil([&] { return !transfer.IsRunning(); }));
        ASSERT_EQ(listener.requests.size(), requests) << refusal << headers;
        EXPECT_EQ(listener.requests.back().body, "please");
        EXPECT_EQ(Storage::Read(path), requests == 2 ? "project" : "old");
    }
}

TEST_F(WebRequestTests, SavesOnlyWholeAndGoodAnswers)
{
    const QString path = Storage::Join(Storage::TemporaryFolder(), "download");
    Storage::Write(path, "old");
    struct Case
    {
        QByteArray answer;
        bool abort;
        QByteArray saved;
    };
    const Case cases[] = {
        {WebListener::Answer("500 Internal Server Error", "sorry"), false, "old"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nhalf", true, "old"},
        {WebListener::Answer("200 OK", "new"), false, "new"},
    };
    for (const Case& c : cases) {
        listener.answer = [&](auto&) { return c.answer; };
        WebRequest request(listener.Address());
        request.SaveTo(path);
        request.Send();
        ASSERT_TRUE(WebListener::StepUntil([&] { return c.abort ? request.Progress() > 0.0f : request.IsDone(); }));
        request.Abort();
        EXPECT_EQ(Storage::Read(path), c.saved);
    }
    EXPECT_EQ(Storage::FilesBelow(Storage::TemporaryFolder(), "").filter("download").size(), 1); // no remains
}

} // namespace
