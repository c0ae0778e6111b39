#include "engine/MainLoop.h"
#include "engine/ModelRenderer.h"
#include "engine/Preferences.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "shell/ProgramRun.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"
#include "view3d/dialogs/PlayerSettings3DDialog.h"
#include "view3d/dialogs/PosesDialog.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/menu/Menu3DButtonsController.h"

namespace {

using MODEL = TeamModel::PLAYER_3D_MODEL;
using JERSEY_STYLE = TeamModel::JERSEY_STYLE;

constexpr Color PURE_RED{1, 0, 0};

/// The 3D view with the two first players of the home team on the field; the first is the goalkeeper.
class Tools3DTests : public ProjectFixture
{
protected:
    Tools3DTests()
    {
        ProgramRun::Instance = SceneObject::Create("Run")->Add<Component>();
        MainButtons::Instance()->Initialize();
        for (const auto& player : {keeper, defender})
            player->SetNormPosition({0.3f, 0.5f}, true);
        MainButtons::Instance()->Open3D();
        MainLoop::StepFrame();
        OpenProject::SetEdited(false);
    }
    ~Tools3DTests() override
    {
        if (!MainButtons::is2DView)
            Menu3DButtonsController::ExitButtonClicked();
    }
    static SceneObject* Shown(const std::shared_ptr<PlayerView>& player)
    {
        return Board3DManager::instance()->GetGameObjectFromObjectView(player.get());
    }

    const std::shared_ptr<PlayerView> keeper = Player(Current(), 0);
    const std::shared_ptr<PlayerView> defender = Player(Current(), 1);
};

// ---- A team's looks

class TeamIn3DTests : public Tools3DTests
{
protected:
    template <class Change>
    void Set(Change change)
    {
        DialogController::Open3DPlayerSettingsDialog(true);
        change();
        DialogController::OkButtonClicked();
        EXPECT_FALSE(DialogController::IsDialogOpen());
    }
    void Toggle(const char* name) const { dialog->property(name).value<CustomToggle*>()->OnPointerClick(); }

    const std::shared_ptr<TeamModel> home = OpenProject::m_CurrentTeam1Model;
    PlayerSettings3DDialog* const dialog = DialogController::Get<PlayerSettings3DDialog>();
};

TEST_F(TeamIn3DTests, ReachTheTeamWithOkOnly)
{
    const auto change = [this] {
        dialog->ModelToggleSelected(static_cast<int>(MODEL::KID_FEMALE));
        dialog->StyleSelected(static_cast<int>(JERSEY_STYLE::CHESS));
        dialog->ColorButtonPressed(0);
        dialog->UpdateColor(0, PURE_RED);
        Toggle("animateGoalkeeperToggle");
    };
    DialogController::Open3DPlayerSettingsDialog(true);
    change();
    DialogController::CancelButtonClicked();
    EXPECT_EQ(home->m_3dModel(), MODEL::ADULT_MALE);
    Set([] {});
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "nothing was changed";

    Set(change);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(home->m_3dModel(), MODEL::KID_FEMALE);
    EXPECT_EQ(home->m_3dJerseyStyle, JERSEY_STYLE::CHESS);
    EXPECT_FALSE(home->use2dColorsIn3d);
    EXPECT_EQ(home->m_3dColor1, PURE_RED);
    EXPECT_EQ(home->m_3dColor2, home->m_Color2) << "the others stay as on the board";
    EXPECT_FALSE(home->animateGoalkeeper);
    EXPECT_NE(home->m_Color1, PURE_RED);
}

TEST_F(TeamIn3DTests, OnlyWhatNeedsOtherBodiesBuildsThemAnew)
{
    Set([this] { dialog->ColorButtonPressed(0); }); // from here on with colours of its own
    struct Case
    {
        const char* name;
        std::function<void()> change;
        bool isBuilt;
    };
    const Case CASES[] = {
        {"jersey", [this] { dialog->StyleSelected(static_cast<int>(JERSEY_STYLE::CHESS)); }, false},
        {"first color", [this] { dialog->UpdateColor(0, PURE_RED); }, false},
        {"second color", [this] { dialog->UpdateColor(1, PURE_RED); }, true},
        {"the board's colors", [this] { Toggle("useCustomColorsToggle"); }, true},
        {"buttons", [this] { dialog->ModelToggleSelected(static_cast<int>(MODEL::BUTTON)); }, true},
        {"another goalkeeper", [this] { dialog->SetGKBotaoOption(2); }, true},
        {"nothing", [] {}, false},
    };
    for (const auto& [name, change, isBuilt] : CASES) {
        const Handle<SceneObject> before = Shown(defender);
        Set(change);
        EXPECT_EQ(before == nullptr, isBuilt) << name;
        EXPECT_NE(Shown(defender), nullptr);
    }
    EXPECT_EQ(Preferences::Int("MODEL3D_GKBOTAO"), 2);
}

TEST_F(TeamIn3DTests, HaveTheirNamesOnTheirBacksAsSoonAsTheyAreWanted)
{
    const auto shirt = [this] {
        return Shown(defender)->FindBelow<ModelRenderer>(true)->SharedMaterials().back()->MainTexture();
    };
    const std::shared_ptr<Texture> before = shirt();
    DualToggle* const names = Menu3DButtonsController::Instance()->homeNameToggle;
    names->OnPointerClick();
    EXPECT_NE(shirt(), before);
    names->OnPointerClick();
    EXPECT_EQ(shirt(), before);
}

TEST_F(TeamIn3DTests, KeepModelAndJerseyInEightBitMode)
{
    home->Set3dModel(MODEL::KID_FEMALE);
    home->m_3dJerseyStyle = JERSEY_STYLE::CHESS;
    Board3DManager::instance()->SetEightBitMode(true);
    Set([this] {
        EXPECT_EQ(dialog->Model(), static_cast<int>(MODEL::ADULT_MALE));
        EXPECT_EQ(dialog->Style(), static_cast<int>(JERSEY_STYLE::PLAIN));
        EXPECT_TRUE(dialog->Models().empty());
        dialog->ColorButtonPressed(0);
        dialog->UpdateColor(0, PURE_RED);
    });
    EXPECT_EQ(home->m_3dModel(), MODEL::KID_FEMALE);
    EXPECT_EQ(home->m_3dJerseyStyle, JERSEY_STYLE::CHESS);
    EXPECT_EQ(home->m_3dColor1, PURE_RED);
}

// ---- Poses

TEST_F(Tools3DTests, APoseIsKeptAtOnceAndNothingElse)
{
    const auto open = [](const std::shared_ptr<PlayerView>& player) {
        DialogController::OpenPosesDialog(Shown(player)->Find<PoseController>());
    };
    auto* const dialog = DialogController::Get<PosesDialog>();
    const auto poses = [dialog] { return dialog->property("poses").value<QList<int>>(); };
    open(defender);
    EXPECT_FALSE(DialogController::IsDialogOpenAndBlocking());
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(Object3DManipulator::currentTarget->objectView(), defender);
    const QList<int> ofDefender = poses();

    dialog->SetPressedButton(ofDefender.back());
    dialog->property("mirrorToggle").value<CustomToggle*>()->OnPointerClick();
    EXPECT_EQ(defender->poseIndex, ofDefender.back());
    EXPECT_TRUE(defender->isPoseMirrored);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);

    open(keeper);
    EXPECT_EQ(dialog->Chosen(), QList<int>{0});
    EXPECT_EQ(poses().front(), 0) << "he stands as he likes";
    for (const int pose : poses().mid(1))
        EXPECT_FALSE(ofDefender.contains(pose)) << pose;
    dialog->OkButtonClicked();
    EXPECT_EQ(Object3DManipulator::currentTarget, nullptr);
    EXPECT_EQ(keeper->poseIndex, 0);
}

} // namespace
