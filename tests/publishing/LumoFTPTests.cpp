#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "publishing/LumoFTP.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "support/FtpListener.h"
#include "support/WebListener.h"

#include <QEventLoop>
#include <QTemporaryDir>
#include <QThread>

#include <atomic>
#include <gtest/gtest.h>
#include <memory>

namespace {

class LumoFTPTests : public testing::Test
{
protected:
    LumoFTPTests()
    {
        QuendaManager::Initialize(0);
        WebRequest::LongestSilence = 1;
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
        profile.post_server_url = server.Address();
        profile.ftp_account = "club";
        profile.ftp_password = "secret1";
    }
    ~LumoFTPTests() override { Scene::Clear(); }

    QString File(const QString& name, const QByteArray& bytes) const
    {
        Storage::Write(folder.filePath(name), bytes);
        return folder.filePath(name);
    }
    /// The error, if there is one.
    QString Send(const QStringList& paths)
    {
        const auto queue = LumoFTP::Start(profile, "ab12cd34.xyz");
        for (const QString& path : paths)
            queue->AddFile(path);
        queue->Finish();
        EXPECT_TRUE(WebListener::StepUntil([&] { return !queue->IsRunning(); }));
        progress = QStringLiteral("%1/%2").arg(queue->FilesUploaded()).arg(queue->TotalFiles());
        return queue->Error();
    }

    const QTemporaryDir folder;
    FtpListener server;
    LumoProfile profile;
    QString progress;
};

TEST_F(LumoFTPTests, FilesArriveInAFolderOfTheirOwn)
{
    const QByteArray large(3000000, 'x');
    const QString picture = File("S1.jpg", large);
    EXPECT_EQ(Send({picture, File("Saída #2 100%.pej2", "project"), picture, File("empty", "")}), "");
    EXPECT_EQ(progress, "3/3") << "what waits already is sent once";
    EXPECT_EQ(server.files.value("/boards/ab12cd34.xyz/S1.jpg"), large);
    EXPECT_EQ(server.files.value("/boards/ab12cd34.xyz/Saída #2 100%.pej2"), "project");
    EXPECT_EQ(server.files.size(), 3);
}

TEST_F(LumoFTPTests, TroubleEndsInSuccessOrLeavesNothing)
{
    int times = 0; // that it happens
    const auto at = [&times](const QString& place, const QByteArray& answer) {
        return [&times, place, answer](const QString& command) {
            return command.startsWith(place) && times-- > 0 ? answer : QByteArray();
        };
    };
    const struct
    {
        const char* place;
        QByteArray answer;
        int times;
        const char* error; ///< how it begins; null: all files arrive
    } cases[] = {
        {"PASS", "530 Login incorrect.", 99, "530 Login incorrect."},
        {"MKD", "550 No room", 99, "550 No room"},
        {"STOR", "452 No space", 2, nullptr},
        {"STOR", "452 No space", 3, "452 No space"},
        {"STOR", FtpListener::HANG_UP, 4, nullptr},
        {"EPSV", "421 You were idle", 4, nullptr},
        {"STOR", FtpListener::SILENCE, 1, nullptr},
        {"end of S2", "552 Too much", 2, nullptr},
        {"end of S2", "552 Too much", 99, ""},
        {"end of S2", FtpListener::SILENCE, 1, nullptr},
        {"end of S2", FtpListener::LATE, 1, nullptr},
        {"end of S2", FtpListener::HANG_UP, 1, nullptr},
        {"EPSV", FtpListener::HANG_UP, 99, ""},
    };
    const QStringList paths{File("S1.jpg", "1"), File("S2.jpg", "2"), File("S3.jpg", "3")};
    for (const auto& [place, answer, count, error] : cases) {
        times = count;
        server.trouble = at(place, answer);
        const QString result = Send(paths);
        const std::string name = place + (' ' + answer).toStdString();
        if (error)
            EXPECT_TRUE(!result.isEmpty() && result.startsWith(error)) << name << ": " << result.toStdString();
        else
            EXPECT_EQ(result, "") << name;
        server.trouble = [](const QString&) { return QByteArray(); };
        if (error && QByteArray(place) == "EPSV")
            continue; // nobody could tidy up there either
        EXPECT_EQ(server.Names(), error ? QStringList() : QStringList({"S1.jpg", "S2.jpg", "S3.jpg"})) << name;
        EXPECT_EQ(server.folders.size(), error ? 2 : 3) << name;
        server.files.clear();
        server.folders.removeAll("/boards/ab12cd34.xyz");
    }
}

TEST_F(LumoFTPTests, AnAddressCarriesNoCommands)
{
    server.files["/boards/of others"] = "1";
    profile.post_server_url += "/x\r\nDELE /boards/of others\r\nMKD ";
    EXPECT_NE(Send({File("S1.jpg", "1")}), "");
    EXPECT_EQ(server.Names(), QStringList("of others"));
    EXPECT_EQ(server.folders.size(), 2);
}

TEST_F(LumoFTPTests, AFileThatIsGoneEndsItAndAllElseGoesToo)
{
    server.trouble = [this](const QString& command) {
        if (command.startsWith("STOR")) { // the server's own business
            server.folders << "/boards/ab12cd34.xyz/small pictures";
            server.files["/boards/ab12cd34.xyz/small pictures/S1  a.jpg"] = "1";
        }
        return QByteArray();
    };
    EXPECT_NE(Send({File("My drills 2.pej2", "1"), folder.filePath("S2.jpg"), File("S3.jpg", "3")}), "");
    EXPECT_EQ(server.Names(), QStringList());
    EXPECT_EQ(server.folders.size(), 2);
}

TEST_F(LumoFTPTests, WhoeverCancelsWaitsForNobodyAndLeavesNothing)
{
    WebRequest::LongestSilence = 1000;
    for (const QByteArray& answer : {FtpListener::SILENCE, FtpListener::LATE}) {
        server.trouble = [&](const QString& command) { return command == "end of S2.jpg" ? answer : QByteArray(); };
        const auto queue = LumoFTP::Start(profile, "a");
        queue->AddFile(File("S1.jpg", "1"));
        queue->AddFile(File("S2.jpg", "2"));
        EXPECT_TRUE(WebListener::StepUntil([&] { return server.Names().contains("S2.jpg"); }));
        queue->Cancel();
        EXPECT_TRUE(WebListener::StepUntil([&] { return !queue->IsRunning(); })) << answer.toStdString();
        EXPECT_TRUE(server.files.isEmpty()) << answer.toStdString();
        EXPECT_EQ(server.folders.size(), 2) << answer.toStdString();
    }
}

TEST_F(LumoFTPTests, WhoeverQuitsLeavesNothing)
{
    QString address;
    QStringList left;
    std::atomic<bool> isListening = false;
    std::atomic<bool> isInTheMiddle = false;
    const std::unique_ptr<QThread> place(QThread::create([&] { // this one waits for it at the end
        FtpListener other;
        other.trouble = [&](const QString& command) {
            isInTheMiddle = isInTheMiddle || command == "end of S2.jpg";
            return command == "end of S2.jpg" ? FtpListener::SILENCE : QByteArray();
        };
        address = other.Address();
        isListening = true;
        QEventLoop().exec();
        left = other.Names() + other.folders.mid(2);
    }));
    place->start();
    EXPECT_TRUE(WebListener::StepUntil([&] { return isListening.load(); }));
    profile.post_server_url = address;
    {
        const auto queue = LumoFTP::Start(profile, "a");
        queue->AddFile(File("S1.jpg", "1"));
        queue->AddFile(File("S2.jpg", "2"));
        EXPECT_TRUE(WebListener::StepUntil([&] { return isInTheMiddle.load(); }));
        MainLoop::Quitting();
        ProgramRun::Instance->EndTasks();
    }
    place->quit();
    place->wait();
    EXPECT_EQ(left, QStringList());
}

TEST_F(LumoFTPTests, TheProgramEndsWithoutTheServer)
{
    WebRequest::LongestSilence = 1000;
    server.trouble = [](const QString& command) {
        return command == "end of S2.jpg" ? FtpListener::SILENCE : QByteArray();
    };
    for (const QStringList& files : {QStringList("S1.jpg"), QStringList({"S1.jpg", "S2.jpg"})}) {
        const auto queue = LumoFTP::Start(profile, QString::number(files.size()));
        for (const QString& name : files)
            queue->AddFile(File(name, "1"));
        EXPECT_TRUE(WebListener::StepUntil(
            [&] { return files.size() == 1 ? queue->FilesUploaded() == 1 : server.Names().contains("S2.jpg"); }));
        QElapsedTimer time;
        time.start();
        MainLoop::Quitting();
        ProgramRun::Instance->EndTasks(); // this thread is the server's: nobody answers
        EXPECT_LT(time.elapsed(), 60000) << files.size();
    }
}

} // namespace
