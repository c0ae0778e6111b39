#include "engine/Storage.h"
#include "files/FileDialog.h"
#include "project/BoardSceneFixture.h"
#include "project/OpenFile.h"
#include "project/Takeover.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QDir>
#include <QFileInfo>

namespace {

class FileDialogTests : public BoardSceneFixture
{
protected:
    static QString Make(const QString& path)
    {
        const QString whole = ProjectFolders::Root() + path;
        QDir().mkpath(QFileInfo(whole).path());
        EXPECT_TRUE(Storage::Write(whole, path.toUtf8()));
        return whole;
    }
    static FileDialog& Open(bool isOpen = true)
    {
        DialogController::OpenFileDialog(isOpen, {}, false);
        return *DialogController::Get<FileDialog>();
    }
    static void Yes() { DialogController::Get<ConfirmationDialog>()->YesButtonClicked(); }
    static Json Shown(const char* key) { return FileDialog::State()[key]; }
    static void Select(FileDialog& dialog, const char* kind, const char* name)
    {
        const Json rows = Shown(kind);
        const int row = int(std::ranges::find(rows, name) - rows.begin());
        ASSERT_LT(row, int(rows.size())) << name;
        kind == std::string("folders") ? dialog.SelectFolder(row) : dialog.SelectFile(row);
    }
    static void MoveTo(FileDialog& dialog, const char* folder)
    {
        const Json rows = Shown("folders");
        dialog.MoveFile(int(std::ranges::find(rows, folder) - rows.begin()));
    }
};

TEST_F(FileDialogTests, TakesNoNameThatTheListsPassOver)
{
    const QString root = ProjectFolders::Root();
    for (const char* name : {"Samples", "repositories", ".Drills", "", "a/b"})
        EXPECT_FALSE(ProjectFolders::IsGoodFolderName(name)) << name;
    for (const char* name : {"Tutorial_Final", ".Warm up", "", "a/b"})
        EXPECT_FALSE(ProjectFolders::IsGoodProjectName(root, name)) << name;
    // What is taken is listed.
    EXPECT_TRUE(ProjectFolders::IsGoodFolderName("Tutorial_Final"));
    EXPECT_TRUE(ProjectFolders::IsGoodProjectName(root + "Tutorial_Final/", "Tutorial_Final"));
    Make("Tutorial_Final/Tutorial_Final.pej2");
    Make("Tutorial_Final.pej2");
    Make("Samples/Game.pej2");
    FileDialog& dialog = Open();
    EXPECT_EQ(Shown("folders"), Json({"All projects", "Projects", "Tutorial_Final"}));
    EXPECT_EQ(Shown("projects"), Json({"Tutorial_Final/Tutorial_Final.pej2"}));
    Select(dialog, "projects", "Tutorial_Final/Tutorial_Final.pej2");
    MoveTo(dialog, "Projects");
    EXPECT_EQ(Shown("projects"), Json({"Tutorial Final.pej2"}));
}

TEST_F(FileDialogTests, SavingNeverWritesOverAProjectThatTookThePlaceOfTheOpenOne)
{
    const QString open = Make("Game.pej2");
    Make("Cup/Game.pej2");
    const auto isNamed = [&open] { return OpenProject::m_CurrentBoardFile == open; };

    OpenProject::m_CurrentBoardFile = open;
    FileDialog& dialog = Open();
    Select(dialog, "projects", "Cup/Game.pej2");
    MoveTo(dialog, "Projects");
    EXPECT_EQ(Storage::Read(open), "Game.pej2") << "asks first";
    DialogController::CancelButtonClicked();
    EXPECT_EQ(Shown("project"), "Cup/Game.pej2");
    EXPECT_TRUE(isNamed());
    MoveTo(dialog, "Projects");
    Yes();
    EXPECT_EQ(Storage::Read(open), "Cup/Game.pej2");
    EXPECT_EQ(Shown("folder"), "Projects");
    EXPECT_FALSE(isNamed());

    OpenProject::m_CurrentBoardFile = open;
    Select(dialog, "projects", "Game.pej2");
    dialog.DeleteFileButtonClicked();
    Yes();
    EXPECT_FALSE(QFileInfo::exists(open));
    EXPECT_FALSE(isNamed());
}

/// What is saved in the folder that a network drive leaves lies hidden once that is back.
TEST_F(FileDialogTests, SavingAsksForAPlaceWhileTheProjectsDriveIsAway)
{
    const QString drive = qEnvironmentVariable("VELDRIN_HOME") + "/Club";
    const QString project = drive + "/Game.pej2";
    QDir().mkpath(drive);
    Storage::Write(project, "Game");
    OpenProject::m_CurrentBoardFile = OpenFile::chosen = project;
    EXPECT_TRUE(Takeover::HasFileOfItsOwn());
    QFile::rename(project, drive + "/Final.pej2");
    EXPECT_TRUE(Takeover::HasFileOfItsOwn()) << "it was renamed by hand";
    QFile::remove(drive + "/Final.pej2");
    EXPECT_FALSE(Takeover::HasFileOfItsOwn());
    QFile::link(drive, ProjectFolders::Root() + "Club");
    OpenProject::m_CurrentBoardFile = ProjectFolders::Root() + "Club/Game.pej2";
    EXPECT_FALSE(Takeover::HasFileOfItsOwn());
    FileManagerSettings::SaveLastUsedPath(drive, FileManagerSettings::PathType::Project);
    DialogController::OpenFileDialog(false, {}, false);
    EXPECT_EQ(Shown("folder"), "Projects");
    DialogController::Get<FileDialog>()->OtherPlaceButtonClicked();
    EXPECT_EQ(DialogController::Get<SystemFileDialog>()->Folder().toLocalFile(), ProjectFolders::Root());
    DialogController::CancelButtonClicked();
    OpenProject::m_CurrentBoardFile = project;
    QDir().rmdir(drive);
    EXPECT_TRUE(Takeover::HasFileOfItsOwn()) << "as with a stick that was pulled out: saving says so";
}

/// To drives and most disks it is one name.
TEST_F(FileDialogTests, ANameInOtherCapitalsIsTaken)
{
    const QString known = Make("Warm up.pej2");
    FileDialog& dialog = Open(false);
    dialog.setProperty("saveName", "warm Up");
    dialog.OkButtonClicked();
    ASSERT_TRUE(DialogController::Get<ConfirmationDialog>()->IsShown());
    EXPECT_EQ(Storage::Read(known), "Warm up.pej2") << "asks first";
    DialogController::Get<ConfirmationDialog>()->NoButtonClicked();
    dialog.CancelButtonClicked();

    const QString other = Make("Drills/WARM UP.pej2");
    Make("Game.pej2");
    FileDialog& browser = Open();
    Select(browser, "projects", "Drills/WARM UP.pej2");
    MoveTo(browser, "Projects");
    ASSERT_TRUE(DialogController::Get<ConfirmationDialog>()->IsShown());
    DialogController::Get<ConfirmationDialog>()->NoButtonClicked();
    EXPECT_TRUE(QFileInfo::exists(other));

    Select(browser, "projects", "Game.pej2");
    auto* names = DialogController::Get<TextInputDialog>();
    for (const auto& [name, isFree] : {std::pair("WARM up", false), {"GAME", true}}) {
        browser.RenameFileButtonClicked();
        names->setProperty("input", name);
        names->OkButtonClicked();
        EXPECT_EQ(QFileInfo::exists(ProjectFolders::ProjectIn(ProjectFolders::Root(), name)), isFree) << name;
        if (isFree)
            continue;
        DialogController::OkButtonClicked();
        names->CancelButtonClicked();
    }
}

TEST_F(FileDialogTests, AProjectGoesWhereItIsPutAndTheListWithIt)
{
    Make("Drills/Warm up.pej2");
    Make("Drills/Warm up_videos.xml"); // of the program that analyses videos
    FileDialog& dialog = Open();
    Select(dialog, "projects", "Drills/Warm up.pej2");
    MoveTo(dialog, "Drills"); // where it lies
    EXPECT_EQ(Shown("folder"), "Drills");
    EXPECT_EQ(Shown("project"), "Drills/Warm up.pej2");
    MoveTo(dialog, "Projects");
    EXPECT_EQ(Shown("folder"), "Projects");
    EXPECT_EQ(Shown("project"), "Warm up.pej2");
    EXPECT_TRUE(QFileInfo::exists(ProjectFolders::Root() + "Warm up_videos.xml"));
}

TEST_F(FileDialogTests, WhoeverDeletesAProjectStaysInItsFolder)
{
    for (const char* path : {"Game.pej2", "Warm up.pej2", "Drills/Corner.pej2"})
        Make(path);
    FileDialog& dialog = Open();
    for (const auto& [folder, project] : {std::pair("Projects", "Game.pej2"), {"All projects", "Warm up.pej2"}}) {
        Select(dialog, "folders", folder);
        Select(dialog, "projects", project);
        dialog.DeleteFileButtonClicked();
        Yes();
        EXPECT_EQ(Shown("folder"), folder);
    }
}

TEST_F(FileDialogTests, ANewProjectGoesWhereTheLastOneWas)
{
    FileManagerSettings::SaveLastUsedPath(Make("Drills/Warm up.pej2"), FileManagerSettings::PathType::Project);
    Open(false);
    EXPECT_EQ(Shown("folder"), "Drills") << "in an earlier run of the program";
}

TEST_F(FileDialogTests, ANameThatIsTypedShowsWhoHasItAlready)
{
    Make("Warm up.pej2");
    Make("Game.pej2");
    FileDialog& dialog = Open(false);
    EXPECT_EQ(Shown("projects").size(), 2u);
    dialog.setProperty("saveName", "warm");
    EXPECT_EQ(Shown("projects"), Json({"Warm up.pej2"}));
    EXPECT_EQ(Shown("project"), Json());
    dialog.SelectFile(0);
    EXPECT_EQ(dialog.property("saveName"), "Warm up");
}

} // namespace
