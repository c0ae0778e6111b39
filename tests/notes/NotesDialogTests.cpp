#include "notes/NotesDialog.h"
#include "notes/NotesInputDialog.h"
#include "project/ProjectFixture.h"
#include "repository/ui/TaxonomiesDialog.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QVariant>

namespace {

class NotesDialogTests : public ProjectFixture
{
protected:
    NotesDialogTests() { OpenProject::SetEdited(false); }

    static NotesDialog* Open()
    {
        DialogController::OpenNotesDialog({});
        return DialogController::Get<NotesDialog>();
    }
    static QStringList Tags() { return DialogController::Get<NotesDialog>()->property("tags").toStringList(); }
    static Taxonomies& Stored() { return Current().m_ActiveTaxonomyIndexesForProvider.emplace(); }
};

TEST_F(NotesDialogTests, ChangeTheBoardWithOkAndOnlyWhereSomethingWasWritten)
{
    Open()->OkButtonClicked();
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    Open()->Write(0, "Press high");
    DialogController::CancelButtonClicked();
    EXPECT_EQ(Current().m_BoardComments, "");
    Open()->Write(0, "Press high\n");
    DialogController::Get<NotesDialog>()->Write(6, "4 x 3");
    DialogController::Get<NotesDialog>()->Write(10, "Talk");
    DialogController::OkButtonClicked();
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(Current().m_BoardComments, "Press high");
    EXPECT_EQ(Current().m_NotesRepetition, "4 x 3");
    EXPECT_EQ(Current().m_FC4, "Talk");
}

TEST_F(NotesDialogTests, TakeOffTheTagsThatTheyShowAndNoOthers)
{
    Taxonomies& tags = Stored();
    tags["lumo"] = {101, 999999, 102}; // the one in the middle is unknown here
    tags["club"] = {101};
    Current().m_ActiveTaxonomyIndexes = {101, 999999, 102};
    const Taxonomies before = tags;

    NotesDialog* dialog = Open();
    EXPECT_EQ(Tags(), (QStringList{"Attack", "Build-up"}));
    dialog->RemoveTag(0);
    dialog->CancelButtonClicked();
    Open()->OkButtonClicked();
    EXPECT_EQ(tags, before);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);

    Open()->RemoveTag(0);
    dialog->RemoveTag(0);
    dialog->OkButtonClicked();
    EXPECT_EQ(tags, (Taxonomies{{"lumo", {999999}}, {"club", {101}}}));
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(NotesDialogTests, LeaveNoTagBehindThatWouldComeBack)
{
    Stored()["lumo"] = {101};
    Current().m_ActiveTaxonomyIndexes = {101};
    Open()->RemoveTag(0);
    DialogController::OkButtonClicked();
    EXPECT_TRUE(Current().m_ActiveTaxonomyIndexesForProvider->empty());
    EXPECT_TRUE(Current().m_ActiveTaxonomyIndexes->empty());
}

TEST_F(NotesDialogTests, TakeWhatWasPickedOnlyWithTheirOwnOk)
{
    Stored()["lumo"] = {999999, 101};
    for (const bool isTaken : {false, true}) {
        Open()->AddTaxonomyButtonClicked();
        auto* picker = DialogController::Get<TaxonomiesDialog>();
        EXPECT_EQ(picker->property("picked").toStringList(), QStringList("Attack"));
        picker->Remove(0);
        picker->ItemClicked(1, 0);
        picker->TaxonomyToggled(2, 1); // the first is the one that was taken off
        picker->OkButtonClicked();
        EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
        EXPECT_TRUE(DialogController::HasOwnChanges());
        isTaken ? DialogController::OkButtonClicked() : DialogController::CancelButtonClicked();
        const std::vector<int>& ids = (*Current().m_ActiveTaxonomyIndexesForProvider)["lumo"];
        EXPECT_EQ(ids.size(), 2u);
        EXPECT_EQ(ids[0], 999999);
        EXPECT_EQ(ids[1] != 101, isTaken);
    }
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(NotesDialogTests, OfAPlayerTellWhetherTheyHaveChanged)
{
    std::vector<std::pair<QString, bool>> answers;
    const auto ask = [&answers](const QString& text) {
        DialogController::OpenNotesInputDialog(
            text, [&answers](const QString& answer, bool hasChanged) { answers.emplace_back(answer, hasChanged); });
        return DialogController::Get<NotesInputDialog>();
    };
    ask("fast\n")->OkButtonClicked();
    ask("fast")->setProperty("input", "Slow\n");
    DialogController::OkButtonClicked();
    ask("fast")->setProperty("input", "Slow");
    DialogController::EscapePressed();
    DialogController::Get<ConfirmationDialog>()->NoButtonClicked(); // does not keep it
    EXPECT_EQ(answers, (std::vector<std::pair<QString, bool>>{{"fast\n", false}, {"Slow", true}, {"fast", false}}));
}

} // namespace
