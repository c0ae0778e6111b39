#include "engine/Storage.h"
#include "ui/InterfaceFixture.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

class SystemFileDialogTests : public InterfaceFixture
{
protected:
    SystemFileDialogTests() { Storage::Write(InFolder("old.png"), "picture"); }

    QString InFolder(const char* name) const { return folder.filePath(name); }
    void Ask(bool isOpen)
    {
        SystemFileDialog::Ask({isOpen, "Picture", "Image | *.png;*.jpg", folder.path(), "old.png"},
                              [this](const QString& path) { answers.push_back(path); });
    }
    static SystemFileDialog* Dialog() { return DialogController::Get<SystemFileDialog>(); }
    static void Pick(const QString& path) { Dialog()->Picked(QUrl::fromLocalFile(path)); }

    const QTemporaryDir folder;
    std::vector<QString> answers;
};

TEST_F(SystemFileDialogTests, KeepTheBoardStillUntilTheyAreAnswered)
{
    Ask(true);
    EXPECT_EQ(Mode(), STATE::DIALOG);
    EXPECT_EQ(Dialog()->Filters(), QStringList("Image (*.png *.jpg)"));
    Pick(InFolder("old.png"));
    EXPECT_FALSE(DialogController::IsDialogOpen());
    Ask(true);
    DialogController::CancelButtonClicked();
    Dialog()->CancelButtonClicked(); // the system reports it once more
    EXPECT_FALSE(DialogController::IsDialogOpen());
    EXPECT_EQ(answers, (std::vector<QString>{InFolder("old.png"), ""}));
}

TEST_F(SystemFileDialogTests, TakeNamesThatSomeoneTypedWhereTheSystemHasNone)
{
    ASSERT_TRUE(QDir(folder.path()).mkdir("Cup"));
    for (const char* name : {"plain.png", "drill #2.png", "50% pressing.png", "why?.png", "Cup/final.png"}) {
        Ask(false);
        EXPECT_EQ(Dialog()->FileName(), "old.png");
        Dialog()->SetFileName(name);
        DialogController::OkButtonClicked();
        EXPECT_EQ(answers.back(), InFolder(name));
    }
    Ask(true);
    FolderList& files = *Dialog()->files;
    ASSERT_EQ(files.rowCount(), 2);
    Dialog()->Choose(0);
    DialogController::OkButtonClicked();
    EXPECT_EQ(files.Folder(), InFolder("Cup"));
    EXPECT_EQ(files.rowCount(), 0);
    DialogController::OkButtonClicked();
    EXPECT_TRUE(Dialog()->IsShown()) << "nothing is chosen";
    files.GoUp();
    Dialog()->Choose(1);
    DialogController::OkButtonClicked();
    EXPECT_EQ(answers.back(), InFolder("old.png"));
}

TEST_F(SystemFileDialogTests, GiveANewFileItsEndingAndAskBeforeItTakesAnOldOnesPlace)
{
    for (const char* name : {"new", "new.JPG", "new.pdf"}) {
        Ask(false);
        Pick(InFolder(name));
    }
    EXPECT_EQ(answers, (std::vector<QString>{InFolder("new.png"), InFolder("new.JPG"), InFolder("new.pdf.png")}));

    SystemFileDialog::Ask({false, "Team", "Teams | *.teams | Table | *.csv", folder.path(), "a"},
                          [this](const QString& path) { answers.push_back(path); });
    EXPECT_EQ(Dialog()->Filters(), (QStringList{"Teams (*.teams)", "Table (*.csv)"}));
    Dialog()->Picked(QUrl::fromLocalFile(InFolder("a")), 1);
    EXPECT_EQ(answers.back(), InFolder("a.csv"));

    Ask(false);
    Pick(InFolder("old")); // the system saw no such file
    auto* question = DialogController::Get<ConfirmationDialog>();
    EXPECT_TRUE(question->IsShown());
    question->NoButtonClicked();
    EXPECT_TRUE(DialogController::IsCurrentDialog(Dialog()));
    EXPECT_EQ(answers.size(), 4u);
    Pick(InFolder("old"));
    question->YesButtonClicked();
    EXPECT_EQ(answers.back(), InFolder("old.png"));
}

} // namespace
