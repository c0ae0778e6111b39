#include "engine/MainLoop.h"
#include "engine/Picture.h"
#include "project/ProjectFixture.h"
#include "shell/ProgramRun.h"
#include "shell/UserSettings.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "teams/TeamSettingsDialogController.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

using APPEARANCE = TeamModel::APPEARANCE;
using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using SHOW_NAME = TeamModel::SHOW_NAME;
using SHOW_NUMBER = TeamModel::SHOW_NUMBER;

constexpr Color RED{1, 0, 0};
constexpr Color BLUE{0, 0, 1};

class TeamSettingsTests : public ProjectFixture
{
protected:
    TeamSettingsTests()
    {
        ProgramRun::Instance = shell;
        for (const auto& team : {home, away})
            team->m_LastModified = 0;
        OpenProject::SetEdited(false);
        DialogController::OpenTeamSettingsDialog();
    }

    void Reopen()
    {
        DialogController::OkButtonClicked();
        DialogController::OpenTeamSettingsDialog();
    }
    /// What a tap on this kind of token gives.
    APPEARANCE AfterChoosing(const QString& kind)
    {
        dialog->home->AppearanceComboBoxClicked();
        const QVariantList choices = dialog->home->property("choices").toList();
        for (int i = 0; i < choices.size(); ++i)
            if (choices[i].toMap()["name"] == kind)
                dialog->home->Choose(i);
        return dialog->home->Token().appearance;
    }
    static std::shared_ptr<Picture> APicture() { return std::make_shared<Picture>(31, 40); }

    Component* shell = SceneObject::Create("Main")->Add<Component>();
    const std::shared_ptr<TeamModel> home = OpenProject::m_CurrentTeam1Model;
    const std::shared_ptr<TeamModel> away = OpenProject::m_CurrentTeam2Model;
    TeamSettingsDialogController* const dialog = DialogController::Get<TeamSettingsDialogController>();
};

TEST_F(TeamSettingsTests, ReachTheProjectWithOkOnly)
{
    const Color before = home->m_Color1;
    const auto change = [this] {
        dialog->home->ColorSelected(0, RED);
        dialog->home->setProperty("teamName", "Reds");
        dialog->setProperty("playerSize", 1.0);
    };
    change();
    DialogController::EscapePressed();
    DialogController::Get<ConfirmationDialog>()->NoButtonClicked(); // does not keep it
    EXPECT_EQ(home->m_Color1, before);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);

    DialogController::OpenTeamSettingsDialog();
    Reopen();
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "nothing was changed";
    EXPECT_EQ(home->m_LastModified, 0);
    EXPECT_EQ(UserSettings::m_PlayerScale, -1.0f);

    change();
    DialogController::OkButtonClicked();
    EXPECT_EQ(home->m_Color1, RED);
    EXPECT_EQ(home->m_TeamName, "Reds");
    EXPECT_EQ(UserSettings::PlayerScale(), UserSettings::ItemScale());
    EXPECT_FLOAT_EQ(UserSettings::GetPurePlayerScale(), 1.56f);
    EXPECT_FALSE(DialogController::IsDialogOpen());
}

TEST_F(TeamSettingsTests, MarkAndStampWhatChanged)
{
    dialog->away->setProperty("teamName", "Blues"); // a name alone
    Reopen();
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(home->m_LastModified, 0);
    EXPECT_GT(away->m_LastModified, 0);

    away->m_LastModified = 0;
    dialog->home->ColorSelected(1, BLUE);
    dialog->away->ColorSelected(1, BLUE);
    Reopen();
    EXPECT_GT(home->m_LastModified, 0);
    EXPECT_GT(away->m_LastModified, 0);
}

TEST_F(TeamSettingsTests, RenewThePicturesOfAllBoards)
{
    BoardManager::SelectBoard(0);
    std::vector<std::shared_ptr<Picture>> before;
    for (int i : {1, 2}) {
        Board(i)->UpdateThumbnail();
        before.push_back(Board(i)->m_ThumbnailImage);
    }
    dialog->home->ColorSelected(0, RED);
    DialogController::OkButtonClicked();
    for (int i = 0; i < 20; ++i)
        MainLoop::StepFrame();
    for (int i : {1, 2})
        EXPECT_NE(Board(i)->m_ThumbnailImage, before[i - 1]) << "board " << i;
}

TEST_F(TeamSettingsTests, GoalkeepersFollowTheirTeamUntilTheyAreDressed)
{
    dialog->home->ColorSelected(0, RED);
    Reopen();
    EXPECT_EQ(home->m_GKColor3, RED);

    dialog->GKSelectAppearanceButtonClicked();
    EXPECT_EQ(dialog->home->Colors()[2], QColor(Qt::red));
    dialog->home->ColorSelected(2, BLUE);
    dialog->home->JerseyStyleButtonClicked();
    dialog->home->Choose(0);
    dialog->GKSelectAppearanceButtonClicked();
    dialog->home->ColorSelected(0, Color::White());
    Reopen();
    EXPECT_EQ(home->m_Color1, Color::White());
    EXPECT_EQ(home->m_GKColor3, BLUE);
    EXPECT_EQ(home->m_GKJerseyStyle, JERSEY_STYLE::PLAIN);
    EXPECT_TRUE(home->m_GKColorsOverwritten);

    dialog->diffGoalkeeperToggle->OnPointerClick();
    Reopen();
    EXPECT_FALSE(UserSettings::useDifferentAppearenceForGoalkeeper);
    EXPECT_EQ(home->m_GKColor3, Color::White());
    EXPECT_EQ(home->m_GKJerseyStyle, JERSEY_STYLE::BOCA);
    EXPECT_FALSE(home->m_GKColorsOverwritten);
}

TEST_F(TeamSettingsTests, GoalkeepersOfAProjectKeepTheirKitWhileNobodyShowsIt)
{
    dialog->GKSelectAppearanceButtonClicked();
    dialog->home->ColorSelected(2, BLUE);
    DialogController::OkButtonClicked();
    UserSettings::useDifferentAppearenceForGoalkeeper = false; // as a colleague has it
    DialogController::OpenTeamSettingsDialog();
    dialog->home->setProperty("teamName", "Reds");
    DialogController::OkButtonClicked();
    EXPECT_EQ(home->m_GKColor3, BLUE);
    EXPECT_TRUE(home->m_GKColorsOverwritten);
    UserSettings::useDifferentAppearenceForGoalkeeper = true;
}

TEST_F(TeamSettingsTests, ASquadThatIsSavedFromHereWearsItsNewJerseyIn3DToo)
{
    for (const bool hasOwn : {false, true}) {
        home->m_JerseyStyle = JERSEY_STYLE::PLAIN;
        home->m_3dJerseyStyle = hasOwn ? JERSEY_STYLE::AJAX : JERSEY_STYLE::PLAIN;
        dialog->home->Initialize();
        dialog->home->JerseyStyleButtonClicked();
        dialog->home->Choose(1);
        const auto saved = dialog->home->ApplyChangesToNewTeamModel();
        EXPECT_EQ(saved->m_JerseyStyle, JERSEY_STYLE::VSTRIPED);
        EXPECT_EQ(saved->m_3dJerseyStyle, hasOwn ? JERSEY_STYLE::AJAX : JERSEY_STYLE::VSTRIPED);
    }
}

TEST_F(TeamSettingsTests, SavingReplacesTheSquadThatWasLoadedNotItsNamesake)
{
    StoredTeamsManager::AddCopyOfTeamModel(*home, QStringLiteral("Bears"));
    StoredTeamsManager::AddCopyOfTeamModel(*home, QStringLiteral("Bears 2026"));
    for (const auto& team : StoredTeamsManager::TeamList())
        team->m_TeamName = QStringLiteral("Bears");
    const struct
    {
        const char* loaded;
        const char* field;
        const char* replaced;
    } cases[] = {{"Bears 2026", "Bears", "Bears 2026"},
                 {"Bears 2026", "Bears 2026", "Bears 2026"},
                 {"gone", "Bears", "Bears"},
                 {"", "Bears", "Bears"}};
    for (const auto& [loaded, field, replaced] : cases) {
        home->m_TeamStoredName = loaded;
        dialog->home->setProperty("teamName", field);
        dialog->SaveTeamButtonClicked(true);
        auto* question = DialogController::Get<ConfirmationDialog>();
        EXPECT_EQ(question->property("dialogText"),
                  QStringLiteral("The team %1 is already saved. Replace it?").arg(replaced));
        question->YesButtonClicked();
        while (!question->IsShown())
            MainLoop::StepFrame();
        DialogController::OkButtonClicked(); // it was saved
        EXPECT_EQ(home->m_TeamStoredName, replaced);
        EXPECT_EQ(StoredTeamsManager::TeamList().size(), 2u);
        for (const auto& team : StoredTeamsManager::TeamList())
            team->m_TeamName = QStringLiteral("Bears");
    }
}

TEST_F(TeamSettingsTests, SavingOneTeamLeavesTheOtherAsItIs)
{
    const QString before = away->m_TeamName;
    const Color color = away->m_Color1;
    dialog->diffGoalkeeperToggle->OnPointerClick();
    dialog->home->setProperty("teamName", "Reds");
    dialog->away->setProperty("teamName", "Blues");
    dialog->away->ColorSelected(0, color == BLUE ? RED : BLUE);
    dialog->SaveTeamButtonClicked(true);
    while (!DialogController::Get<ConfirmationDialog>()->IsShown())
        MainLoop::StepFrame();
    DialogController::OkButtonClicked(); // it was saved
    EXPECT_FALSE(dialog->home->IsChanged()) << "the project has it: Cancel can't drop it any more";
    DialogController::CancelButtonClicked();
    EXPECT_EQ(home->m_TeamName, "Reds");
    EXPECT_EQ(away->m_TeamName, before);
    EXPECT_EQ(away->m_Color1, color);
}

TEST_F(TeamSettingsTests, OfferTokensWithTheNumberAndNameOfNow)
{
    const auto show = [this](SHOW_NUMBER number, SHOW_NAME name) {
        dialog->home->OnShowNumberChanged(static_cast<int>(number));
        dialog->home->OnShowNameChanged(static_cast<int>(name));
    };
    AfterChoosing("ROUND");
    show(SHOW_NUMBER::X, SHOW_NAME::NONE);
    EXPECT_EQ(AfterChoosing("TRIANGLE"), APPEARANCE::Triangle_X);
    show(SHOW_NUMBER::NUMBER, SHOW_NAME::NAME);
    EXPECT_EQ(AfterChoosing("SHIRT"), APPEARANCE::Shirt_Name_Number);
    show(SHOW_NUMBER::NUMBER, SHOW_NAME::NAME_NUMBER_BELOW_NO_BG);
    EXPECT_EQ(AfterChoosing("SHIRT"), APPEARANCE::Shirt_Name_Number_Below) << "it is this one already";
    EXPECT_TRUE(dialog->home->Token().hideNameTagBackground);
    EXPECT_EQ(AfterChoosing("CUSTOM"), APPEARANCE::Shirt_Name_Number_Below) << "there is no picture";
}

TEST_F(TeamSettingsTests, TokensOfOnesOwnPicture)
{
    struct Case
    {
        APPEARANCE before;
        bool number;
        bool name;
        APPEARANCE home;
        APPEARANCE away;
    };
    for (const Case& test : {
             Case{APPEARANCE::Name, true, true, APPEARANCE::Custom_Name_Number, APPEARANCE::Custom_Name_Number},
             Case{APPEARANCE::Name, false, false, APPEARANCE::Custom_None, APPEARANCE::Custom_None},
             Case{APPEARANCE::X, true, false, APPEARANCE::Custom_Number, APPEARANCE::Custom_Number},
             Case{APPEARANCE::Custom_X, true, false, APPEARANCE::Custom_X, APPEARANCE::Custom_Number},
         }) {
        home->m_Appearance = away->m_Appearance = test.before;
        dialog->StartDialog();
        dialog->home->SetCustomAppearance(APicture(), test.number, test.name, {});
        dialog->away->SetCustomAppearance(APicture(), test.number, test.name, {});
        EXPECT_EQ(dialog->home->Token().appearance, test.home);
        EXPECT_EQ(dialog->away->Token().appearance, test.away);
    }
}

TEST_F(TeamSettingsTests, TheGoalkeepersPictureGoesWithItsNumbersPlace)
{
    dialog->home->SetCustomAppearance(APicture(), true, false, Vector2(0.1f, 0));
    dialog->GKSelectAppearanceButtonClicked();
    dialog->home->SetCustomAppearanceGK(APicture(), Vector2(0, 0.3f));
    Reopen();
    EXPECT_EQ(home->GetAppearanceNumberOffset(true), Vector2(0, 0.3f));
    dialog->GKSelectAppearanceButtonClicked();
    EXPECT_EQ(dialog->home->Token().numberOffset, Vector2(0, 0.3f));
    dialog->home->OnRemoveCustomAppearanceImageClicked();
    EXPECT_EQ(dialog->home->Token().numberOffset, Vector2(0.1f, 0));
    Reopen();
    EXPECT_EQ(home->m_TeamCustomAppearancePlayerTextureGK(), home->m_TeamCustomAppearancePlayerTexture());
    EXPECT_EQ(home->GetAppearanceNumberOffset(true), Vector2(0.1f, 0));

    dialog->home->OnRemoveCustomAppearanceImageClicked();
    DialogController::OkButtonClicked();
    EXPECT_FALSE(home->HasCustomAppearance());
    EXPECT_EQ(home->m_Appearance, APPEARANCE::Number);
}

} // namespace
