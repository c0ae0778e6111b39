#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/Storage.h"
#include "shell/OneRun.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaText.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

#include <filesystem>

namespace {

using Files = FileManagerSettings;

// Other rooms compare these as text, and files of users lie there.
TEST(FileManagerSettings, KeepsItsFolderStrings)
{
    const QString root = Storage::DataFolder() + "/Documents/";
    const std::pair<QString, QString> folders[] = {
        {Files::GetApplicationProjectsPath(), "Projects/"},
        {Files::GetApplicationSettingsPath(), "/Settings/"},
        {Files::GetCacheRemoteTexturesPath(), "/Settings//.CacheRemote/"},
        {Files::GetHiddenInternalDataPath(), "/Settings//.InternalData/"},
        {Files::GetTutorialProjectsFolder(), "/Settings//Tutorials/"},
        {Files::GetApplicationThrashPath(), "/.Thrash/"},
        {Files::GetTemporaryRoot(), "/.Temp/"},
        {Files::GetApplicationExportPath(), "/Export/"},
        {Files::GetLumoraFolder(), "/LumoraProjects/"},
        {Files::GetRepositoriesFolder(), "/Repositories/"},
    };
    for (const auto& [folder, name] : folders) {
        EXPECT_EQ(folder, root + name);
        EXPECT_TRUE(QFileInfo(folder).isDir()) << name.toStdString();
    }
    const QString temporary = Files::GetTemporaryPath();
    EXPECT_TRUE(QFileInfo(temporary).isDir() && !temporary.endsWith('/'));
    EXPECT_NE(Files::GetTemporaryPath(), temporary);
    ASSERT_TRUE(Storage::DeleteTree(root));
    EXPECT_TRUE(QFileInfo(Files::GetApplicationExportPath()).isDir()) << "a deleted folder did not come back";
}

TEST(FileManagerSettings, ReadsPlainAndEncryptedFiles)
{
    QByteArray resource(176, 'a');
    resource.replace(160, 16, "0123456789abcdef");
    Files::SetKeysFromStream(resource);
    EXPECT_EQ(Files::Key, Files::IV);
    EXPECT_EQ(Files::Key.front(), '0');
    EXPECT_THROW(Files::SetKeysFromStream(resource.chopped(1)), std::exception);

    const QString path = Files::GetApplicationProjectsPath() + "file.xml";
    const QByteArray plain = "<?xml version=\"1.0\" encoding=\"utf-8\"?><a/>";
    const QByteArray capitals = "<?xml version=\"1.0\" encoding=\"UTF-8\"?><a/>";
    QByteArray read;
    ASSERT_TRUE(Files::SaveXmlFile(path, capitals));
    EXPECT_EQ(QFileInfo(path).size(), 48);
    EXPECT_TRUE(Files::LoadXmlFile(path, read));
    EXPECT_EQ(read, capitals);
    for (const QByteArray& start : {QByteArray(), QByteArray("\xef\xbb\xbf")}) {
        ASSERT_TRUE(Storage::Write(path, start + plain));
        EXPECT_TRUE(Files::LoadXmlFile(path, read));
        EXPECT_EQ(read, start + plain);
    }
    ASSERT_TRUE(Storage::Write(path, capitals));
    EXPECT_FALSE(Files::LoadXmlFile(path, read));
    EXPECT_FALSE(Files::LoadXmlFile(path + "missing", read));
}

TEST(FileManagerSettings, RefusesAnElementWithAHundredThousandAttributes)
{
    const QString path = Files::GetApplicationProjectsPath() + "xml";
    const QByteArray start = "<?xml version=\"1.0\" encoding=\"utf-8\"?><!-- isn't = --><a b='>' c=\"" +
                             QByteArray(5000, '=') + "\"><![CDATA[<'=]]>" + QByteArray(5000, '=');
    QByteArray crowd;
    for (int i = 0; i < 100000; ++i)
        crowd += " a" + QByteArray::number(i) + "='1'";
    QByteArray read;
    ASSERT_TRUE(Storage::Write(path, start + "</a>"));
    EXPECT_TRUE(Files::LoadXmlFile(path, read));
    ASSERT_TRUE(Storage::Write(path, start + "<b" + crowd + "/></a>"));
    EXPECT_FALSE(Files::LoadXmlFile(path, read));
    EXPECT_TRUE(read.isEmpty());
}

TEST(FileManagerSettings, WritesTextWithAByteOrderMark)
{
    const QString path = Files::GetApplicationProjectsPath() + "text";
    EXPECT_TRUE(Files::SaveStringToFile(path, "abc"));
    EXPECT_EQ(Storage::Read(path), "\xef\xbb\xbf"
                                   "abc");
    EXPECT_EQ(Files::LoadStringFromFile(path), "abc");
    EXPECT_FALSE(Files::LoadStringFromFile(path + "missing"));
    EXPECT_FALSE(Files::SaveStringToFile(path + "/below a file", "abc"));
}

TEST(FileManagerSettings, AFailedMoveKeepsTheTarget)
{
    const QString target = Files::GetApplicationProjectsPath() + "target";
    const QString temporary = Files::GetTempFilePath();
    EXPECT_TRUE(temporary.endsWith(".tmp"));
    EXPECT_TRUE(Files::GetTempFilePath(".mp4").endsWith(".mp4"));
    ASSERT_TRUE(Storage::Write(target, "old"));
    EXPECT_FALSE(Files::MoveTempFileToDestination(temporary, target));
    EXPECT_EQ(Storage::Read(target), "old");
    ASSERT_TRUE(Storage::Write(temporary, "new"));
    EXPECT_TRUE(Files::MoveTempFileToDestination(temporary, target));
    EXPECT_EQ(Storage::Read(target), "new");
    EXPECT_FALSE(QFileInfo::exists(temporary));
}

TEST(FileManagerSettings, ChecksNamesThatTheUserTypes)
{
    InOneRun([] {
        QuendaManager::Initialize(0);
        const QString folder = Files::GetApplicationProjectsPath();
        ASSERT_TRUE(QDir(folder).mkpath("taken"));
        ASSERT_TRUE(Storage::Write(folder + "taken.pej2", "x"));
        const QString invalid = QuendaText::Confirmation::INVALID_FILENAME_TEXT();
        const QString invalidFolder = QuendaText::FileDialog::INVALID_FOLDER_NAME_TEXT();
        const QString taken = QuendaText::Confirmation::NAME_ALREADY_EXISTS_LABEL();
        const struct
        {
            QString name, fileMessage, folderMessage;
        } cases[] = {
            {"", invalid, invalidFolder}, {"a/b", invalid, invalidFolder}, {"taken", taken, taken}, {"new", "", ""}};
        for (const auto& [name, fileMessage, folderMessage] : cases) {
            QString message = "left over";
            EXPECT_EQ(Files::ValidateFileFullName(name, folder, message), fileMessage.isEmpty());
            EXPECT_EQ(message, fileMessage);
            EXPECT_EQ(Files::ValidateFolderName(name, message), folderMessage.isEmpty());
            EXPECT_EQ(message, folderMessage);
        }
    });
    EXPECT_EQ(Files::ReplaceInvalidFileNameChars("a/b/", "--"), "a--b--");
}

TEST(FileManagerSettings, LeavesSamplesThatThePackageLacks)
{
    InOneRun([] {
        QuendaManager::Initialize(0);
        QuendaManager::SetLanguage("Português");
        const QString samples = Files::GetTutorialProjectsFolder() + "Exemplos";
        const QString english = samples + "/Tutorial_Features.pej2";
        const QString portuguese = samples + "/Tutorial_Funcionalidades.pej2";
        EXPECT_EQ(Files::GetTutorialProjectPath(), english);
        SceneObject::Create("Shell")->Add<Component>()->StartTask(Files::CreateSamplesFolder());
        ASSERT_TRUE(Storage::Write(portuguese, "from an earlier version"));
        for (int frame = 0; frame < 5; ++frame)
            MainLoop::StepFrame();
        EXPECT_EQ(Storage::Read(portuguese), "from an earlier version");
        EXPECT_EQ(Files::GetTutorialProjectPath(), portuguese);
        EXPECT_TRUE(UserSettings::SampleProjectsCopied());
    });
}

TEST(FileManagerSettings, KnowsWhatTheProgramMayReplace)
{
    const QString sample = QDir::cleanPath(Files::GetTutorialProjectsFolder() + "Samples/tour.pej2");
    EXPECT_TRUE(Files::IsReplacedByProgram(sample));
    EXPECT_TRUE(Files::IsReplacedByProgram(QString(sample).replace('/', '\\')));
    EXPECT_TRUE(Files::IsReplacedByProgram(Files::GetLumoraFolder() + "a.pej2"));
    EXPECT_TRUE(Files::IsReplacedByProgram(Files::GetApplicationExportPath() + "a.pej2")) << "sent by mail";
    EXPECT_FALSE(Files::IsReplacedByProgram(Files::GetApplicationProjectsPath() + "a.pej2"));
    EXPECT_FALSE(Files::IsReplacedByProgram(QDir::cleanPath(Files::GetTutorialProjectsFolder()) + " of mine/a.pej2"));
}

TEST(FileManagerSettings, TakesReceivedFilesIn)
{
    const QString inbox = Files::GetiPhoneRootPath() + "/Inbox";
    const QString projects = Files::GetApplicationProjectsPath();
    ASSERT_TRUE(QDir().mkpath(inbox + "/below"));
    for (const char* name : {"/a.txt", "/below/set.teams", "/in.pej2"})
        ASSERT_TRUE(Storage::Write(inbox + name, name));
    ASSERT_TRUE(Storage::Write(projects + "in.pej2", "mine"));
    EXPECT_EQ(Files::InboxMoveToDocuments(), Files::GetApplicationSettingsPath() + "set.teams");
    EXPECT_EQ(Files::InboxMoveToDocuments(), projects + "in(1).pej2");
    EXPECT_FALSE(Files::InboxMoveToDocuments());
    EXPECT_EQ(Storage::Read(projects + "in.pej2"), "mine");

    ASSERT_TRUE(Storage::Write(Files::GetiPhoneRootPath() + "/in.pej2", "third"));
    Files::FileSharingMoveToDocuments();
    EXPECT_EQ(Storage::Read(projects + "in(2).pej2"), "third");
}

TEST(FileManagerSettings, ClearsWhatNoOneNeedsAnyMore)
{
    const QString folder = Files::GetTemporaryPath();
    const auto newFiles = [] {
        return QStringList{Files::GetApplicationExportPath() + ".a", Files::GetTemporaryRoot() + "b",
                           Files::GetTempFilePath(".mp4")};
    };
    const QStringList left = newFiles(); // by a program that was killed, say
    QStringList kept = newFiles();       // another window may be writing them
    kept[0] += "ttached";
    kept[1] += "usy";
    for (const QString& path : left + kept + QStringList(folder + "/c"))
        ASSERT_TRUE(Storage::Write(path, "x"));
    for (const QString& path : left + QStringList(folder + "/c"))
        ASSERT_TRUE(Storage::SetLastChange(path, QDateTime::currentDateTime().addDays(-2)));
    const QString oldFolder = Files::GetTemporaryPath();
    ASSERT_TRUE(Storage::Write(oldFolder + "/d", "x"));
    std::filesystem::last_write_time(oldFolder.toStdString(),
                                     std::filesystem::file_time_type::clock::now() - std::chrono::hours(48));
    Files::ClearExportAndTempFolder();
    EXPECT_FALSE(QFileInfo::exists(oldFolder));
    for (const QString& path : left)
        EXPECT_FALSE(QFileInfo::exists(path)) << path.toStdString();
    for (const QString& path : kept + QStringList(folder + "/c"))
        EXPECT_TRUE(QFileInfo::exists(path)) << path.toStdString();
}

TEST(FileManagerSettings, RemembersTheFolderOfWhatWasPicked)
{
    using enum Files::PathType;
    EXPECT_EQ(Files::GetSuggestedSyncPath(), Files::GetApplicationProjectsPath());
    const QString folder = Files::GetApplicationExportPath();
    const std::pair<QString, QString> picked[] = {
        {"C:\\Boards\\a.pej2", "C:/Boards"}, {"", "C:/Boards"}, {"plain", "C:/Boards"}, {folder, folder}};
    for (const auto& [path, remembered] : picked) {
        Files::SaveLastUsedPath(path, Project);
        EXPECT_EQ(Files::GetLastUsedPath(Project), remembered);
    }
    EXPECT_EQ(Files::GetLastUsedPath(Export), "");
    Files::SetLastSyncPath(folder);
    EXPECT_EQ(Files::GetSuggestedSyncPath(), folder);
}

} // namespace
