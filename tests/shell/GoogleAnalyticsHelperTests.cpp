#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "shell/DeployedWith.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/UserSettings.h"
#include "support/WebListener.h"

#include <QUrlQuery>

#include <algorithm>
#include <gtest/gtest.h>

namespace {

struct GoogleAnalyticsHelperTests : testing::Test
{
    WebListener listener;
    SceneObject* shell = SceneObject::Create("Shell");

    const DeployedWith deployment{{{"analytics",
                                    {{"legacy", listener.Address("/__utm.gif")},
                                     {"legacyProperty", "UA-1"},
                                     {"ga4", listener.Address("/g/collect")},
                                     {"ga4Measurement", "G-1"},
                                     {"engine", listener.Address("/engine")},
                                     {"mobile", listener.Address("/mobile")}}}}};

    GoogleAnalyticsHelperTests()
    {
        ProgramRun::Instance = shell->Add<Component>(); // carries the tasks
        UserSettings::m_UserGuid = QUuid("{0f8fad5b-d9cb-469f-a165-70867728950e}");
    }
    ~GoogleAnalyticsHelperTests() override
    {
        shell->Destroy();
        UserSettings::m_UserGuid = {};
        RemoteSettingsWrapper::Values() = {};
        GoogleAnalyticsHelper::UpdateRemoteSettings();
    }

    bool WaitFor(size_t requests)
    {
        return WebListener::StepUntil([&] { return listener.requests.size() >= requests; });
    }
    /// What a service was sent; null if nothing.
    const WebListener::Request* To(const QByteArray& path)
    {
        const auto match = std::ranges::find_if(listener.requests, [&](auto& r) { return r.target.startsWith(path); });
        return match == listener.requests.end() ? nullptr : &*match;
    }
};

TEST_F(GoogleAnalyticsHelperTests, TellsEveryServiceOfTheFirstEvent)
{
    GoogleAnalyticsHelper::LogEvent("NewDevice", {"language", "version"}, {"en", "5.5.0"});
    ASSERT_TRUE(WaitFor(4));

    ASSERT_TRUE(To("/g/collect?"));
    const QUrlQuery query(QUrl(To("/g/collect?")->target).query());
    QStringList names;
    for (const auto& [name, value] : query.queryItems())
        names += name;
    EXPECT_EQ(names.join(' '), "tid v _p ul dt dl _ee ep.event_category ep.event_label en cid sr");
    EXPECT_EQ(query.queryItemValue("en"), "NewDevice");
    EXPECT_EQ(query.queryItemValue("ep.event_label"), "0f8fad5b-d9cb-469f-a165-70867728950e");
    EXPECT_EQ(query.queryItemValue("dl", QUrl::FullyDecoded), "/Home");
    EXPECT_EQ(query.queryItemValue("cid"), Preferences::String("GA4_CID"));
    EXPECT_EQ(query.queryItemValue("sr"), "1024x768");

    ASSERT_TRUE(To("/__utm.gif?"));
    const QByteArray legacy = To("/__utm.gif?")->target;
    EXPECT_TRUE(legacy.contains("&utmac=UA-1&utmcc=__utma%3D")) << legacy.data();
    EXPECT_TRUE(legacy.endsWith("&utme=5(Android*NewDevice*0f8fad5b-d9cb-469f-a165-70867728950e)(0)&utmt=event"));

    for (const char* path : {"/engine", "/mobile"}) {
        ASSERT_TRUE(To(path));
        const Json body = ReadJson(To(path)->body).value();
        EXPECT_EQ(body["event"], "NewDevice");
        EXPECT_EQ(WriteJson(body["parameters"]), R"({"language":"en","version":"5.5.0"})");
    }
}

TEST_F(GoogleAnalyticsHelperTests, FollowsTheRemoteSwitches)
{
    GoogleAnalyticsHelper::UpdateRemoteSettings(); // the older service is off unless wanted
    GoogleAnalyticsHelper::LogEvent("3DOpen", "source", "");
    ASSERT_TRUE(WaitFor(3));
    EXPECT_FALSE(To("/__utm.gif"));
    EXPECT_TRUE(To("/g/collect")->target.contains("&en=3DOpen&"));
    EXPECT_EQ(To("/mobile")->body, R"({"event":"ThreeD_Open","parameters":{}})");
    EXPECT_TRUE(To("/engine")->body.contains(R"("event":"3DOpen","parameters":{"source":""})"));

    listener.requests.clear();
    RemoteSettingsWrapper::Values() = {{"USE_ENGINE_ANALYTICS", false}, {"USE_GOOGLE_ANALYTICS_GA4", false}};
    GoogleAnalyticsHelper::UpdateRemoteSettings();
    GoogleAnalyticsHelper::LogEvent("Lost", QStringList("one"), QStringList());
    GoogleAnalyticsHelper::LogEvent("Saved");
    ASSERT_TRUE(WaitFor(1));
    WebListener::StepUntil([frames = 0]() mutable { return ++frames > 20; });
    ASSERT_EQ(listener.requests.size(), 1u);
    EXPECT_EQ(listener.requests[0].body, R"({"event":"Saved","parameters":{}})");
}

TEST_F(GoogleAnalyticsHelperTests, ReportsErrorsWithWhatIsKnown)
{
    GoogleAnalyticsHelper::SetCustomKey("email", "coach@example.org");
    GoogleAnalyticsHelper::LogException("No such board", "Open");
    ASSERT_TRUE(WaitFor(1));
    const QByteArray report = R"({"exception":"No such board","stack":"Open","keys":{"email":"coach@example.org"}})";
    EXPECT_EQ(listener.requests[0].body, report);
}

} // namespace
