/*
 * Runs the wrapper several times as if the program were started anew, and looks at what its
 * getters return before and after each answer. Run empties the values in memory but leaves the
 * cache folder alone, so a later run can start from what an earlier one stored. The constructor
 * deletes that folder, so no test sees another's cache.
 */
#include "engine/Log.h"
#include "engine/Scene.h"
#include "shell/DeployedWith.h"
#include "shell/RemoteSettingsWrapper.h"
#include "support/WebListener.h"

#include <gtest/gtest.h>

namespace {

/// One run of the program after the other on the same machine.
struct RemoteSettingsWrapperTests : testing::Test
{
    WebListener listener;
    int updates = 0;

    void Run(const QString& source, const QString& environment = "a748b040-b24e-4cae-984d-893dd0548f18")
    {
        const DeployedWith deployment({{"remoteConfiguration", source}, {"environment", environment}});
        RemoteSettingsWrapper::Values() = {};
        updates = 0;
        const Subscription updated = RemoteSettingsWrapper::Updated.Subscribe([this] { ++updates; });
        bool hasAnswer = false; // it says what came of it, whatever it was
        // Subscribed before the object is made, so that an answer logged while it is being added
        // counts too.
        const Subscription logged = Log::Written.Subscribe(
            [&hasAnswer](const Log::Message& message) { hasAnswer |= message.text.startsWith("RemoteSettings: "); });
        SceneObject* object = SceneObject::Create("Services");
        object->Add<RemoteSettingsWrapper>();
        // Read before the wait, so it shows what a start has to go by: the default 1 on the second
        // run, the cached 5 on the third.
        atStart = RemoteSettingsWrapper::GetInt("LIMIT", 1);
        EXPECT_TRUE(WebListener::StepUntil([&] { return hasAnswer; }));
        object->Destroy();
    }
    int atStart = 0;

    RemoteSettingsWrapperTests() { Storage::DeleteTree(Storage::CacheFolder()); }
    ~RemoteSettingsWrapperTests() override { RemoteSettingsWrapper::Values() = {}; }
};

TEST_F(RemoteSettingsWrapperTests, ReadsWhatWasFetchedElseCachedElseTheDefault)
{
    Run(QString());
    EXPECT_EQ(RemoteSettingsWrapper::GetInt("LIMIT", 1), 1);
    EXPECT_TRUE(RemoteSettingsWrapper::GetString("NONE", QString()).isNull());

    listener.answer = [](auto&) { return WebListener::Answer("200 OK", R"({"LIMIT": 5, "ON": true, "BIAS": 2})"); };
    Run(listener.Address("/settings"));
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(atStart, 1);
    EXPECT_EQ(RemoteSettingsWrapper::GetInt("LIMIT", 1), 5);
    EXPECT_TRUE(RemoteSettingsWrapper::GetBool("ON", false));
    EXPECT_EQ(RemoteSettingsWrapper::GetFloat("BIAS", 1.0f), 2.0f);
    EXPECT_EQ(RemoteSettingsWrapper::GetString("LIMIT", "few"), "few"); // of another kind

    listener.answer = [](auto&) { return WebListener::Answer("200 OK", "<html>log in to this network</html>"); };
    // The same environment in capitals must find the same cache. The page comes with 200 but is no
    // JSON, so it may neither replace the 5 nor raise Updated.
    Run(listener.Address("/settings"), "A748B040-B24E-4CAE-984D-893DD0548F18");
    EXPECT_EQ(atStart, 5);
    EXPECT_EQ(updates, 0);
    EXPECT_EQ(RemoteSettingsWrapper::GetInt("LIMIT", 1), 5);

    // What was cached for one environment must not show in another.
    Run(QString(), "another");
    EXPECT_EQ(RemoteSettingsWrapper::GetInt("LIMIT", 1), 1);
}

TEST_F(RemoteSettingsWrapperTests, TakesAFileToo)
{
    const QString file = Storage::Join(Storage::TemporaryFolder(), "settings.json");
    Storage::Write(file, R"({"LIMIT": 7})");
    Run(file);
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(RemoteSettingsWrapper::GetInt("LIMIT", 1), 7);
}

} // namespace
