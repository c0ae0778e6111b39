#include "board/AnimatedBoardView.h"
#include "engine/Guid.h"
#include "project/BoardSceneFixture.h"
#include "tools/effects/ConnectorPlayerSelectionDialog.h"
#include "tools/effects/ConnectorsDialog.h"
#include "tools/effects/EffectsDialog.h"
#include "tools/effects/GodfingerDialog.h"
#include "tools/effects/OnePlayerDialog.h"
#include "tools/effects/PlayersSelectionDialog.h"
#include "tools/effects/TrailDialog.h"
#include "tools/effects/VoronoiDialog.h"

namespace {

class EffectDialogs : public BoardSceneFixture
{
protected:
    EffectDialogs()
    {
        for (int i = 0; i < 4; ++i) {
            board->m_TeamView1.m_PlayerViewList.at(i)->SetNormPosition({0.3f, 0.2f * float(i)}, true);
            board->m_TeamView2.m_PlayerViewList.at(i)->SetNormPosition({0.7f, 0.2f * float(i)}, true);
        }
        OpenProject::SetEdited(false);
    }

    static QUuid Player(bool first, int place)
    {
        const auto& team = first ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
        return team->m_PlayerModelList.at(place)->m_UniqueId;
    }
    /// Opens the list that the board has now.
    ConnectorsDialog* OpenConnectors()
    {
        DialogController::OpenConnectorsDialog(board->m_Connectors);
        return DialogController::Get<ConnectorsDialog>();
    }
    GodfingerDialog* OpenHighlights()
    {
        DialogController::OpenGodfingerDialog(board->m_Godfingers);
        return DialogController::Get<GodfingerDialog>();
    }
    TrailDialog* OpenTrails()
    {
        DialogController::OpenTrailDialog(board->m_Trails);
        return DialogController::Get<TrailDialog>();
    }
    VoronoiDialog* OpenZones()
    {
        DialogController::OpenVoronoiDialog(board->m_VoronoiHightlights);
        return DialogController::Get<VoronoiDialog>();
    }
    /// Taps so many of either team in the picker that is open.
    template <class Picker>
    static void Pick(int ofFirst, int ofSecond)
    {
        auto* picker = DialogController::Get<Picker>();
        for (int i = 0; i < ofFirst; ++i)
            picker->team1PlayersScroll->OnItemClicked(i);
        for (int i = 0; i < ofSecond; ++i)
            picker->team2PlayersScroll->OnItemClicked(i);
        picker->OkButtonClicked();
    }
};

TEST_F(EffectDialogs, GiveLinesAndGroupsTheColourOfTheirTeam)
{
    struct Case
    {
        int ofFirst;
        int ofSecond;
        const TeamModel* team;
    };
    for (const Case& picked : {Case{2, 2, team1.get()}, Case{1, 3, team2.get()}, Case{0, 1, team2.get()}}) {
        ConnectorsDialog* lines = OpenConnectors();
        lines->AddButtonClicked();
        Pick<ConnectorPlayerSelectionDialog>(picked.ofFirst, picked.ofSecond);
        lines->OkButtonClicked();
        EXPECT_EQ(board->m_Connectors.connectors.back()->color, picked.team->m_Color1);

        VoronoiDialog* zones = OpenZones();
        zones->AddButtonClicked();
        Pick<PlayersSelectionDialog>(picked.ofFirst, picked.ofSecond);
        zones->OkButtonClicked();
        EXPECT_EQ(board->m_VoronoiHightlights.connectors.back()->color, picked.team->m_Color1);
    }
    EXPECT_EQ(board->m_Connectors.connectors.size(), 3u);
}

TEST_F(EffectDialogs, MarkTheProjectEditedForChangesOnly)
{
    const auto line = board->m_Connectors.AddNewConnector();
    line->playerList = {Player(true, 0), Player(true, 1)};
    board->m_Godfingers.AddGodfinger()->playerGuid = Player(true, 2);
    board->m_Trails.AddNewTrail()->AddObject(Player(true, 3));
    board->m_VoronoiHightlights.CopyConnector(*line);

    const auto isEdited = [] {
        const bool edited = OpenProject::m_CurrentFileEdited;
        OpenProject::SetEdited(false);
        return edited;
    };
    const auto check = [&](const std::function<EffectDialog*()>& open) {
        open()->OkButtonClicked();
        EXPECT_FALSE(isEdited());
        EffectDialog* dialog = open();
        dialog->rows->SetColor(0, {0.1f, 0.2f, 0.3f});
        dialog->CancelButtonClicked();
        EXPECT_FALSE(isEdited());
        open()->OkButtonClicked(); // what was cancelled is gone
        EXPECT_FALSE(isEdited());
        dialog = open();
        dialog->VisibilityToggleClicked(0);
        dialog->OkButtonClicked();
        EXPECT_TRUE(isEdited());
    };
    check([this] { return OpenConnectors(); });
    check([this] { return OpenHighlights(); });
    check([this] { return OpenTrails(); });
    check([this] { return OpenZones(); });
    EXPECT_TRUE(board->m_Connectors.connectors.front()->isVisible);
    EXPECT_TRUE(board->m_Godfingers.godfingerList.front()->isVisible);
    EXPECT_TRUE(board->m_Trails.trailList.front()->isVisible);

    VoronoiDialog* zones = OpenZones();
    zones->activeToggle->OnPointerClick();
    zones->OkButtonClicked();
    EXPECT_TRUE(isEdited());
    EXPECT_TRUE(board->m_VoronoiEnabled);
}

TEST_F(EffectDialogs, KeepNoRowThatNeverGotAPlayer)
{
    const auto cancel = [](EffectDialog* dialog) {
        dialog->AddButtonClicked();
        DialogController::CancelButtonClicked();
        EXPECT_EQ(dialog->rows->Count(), 0);
        dialog->CancelButtonClicked();
    };
    cancel(OpenConnectors());
    cancel(OpenHighlights());
    cancel(OpenTrails());
    cancel(OpenZones());

    VoronoiDialog* zones = OpenZones();
    zones->AddButtonClicked();
    DialogController::OkButtonClicked(); // nobody is ticked
    EXPECT_EQ(zones->rows->Count(), 0);
    EXPECT_FALSE(zones->activeToggle->IsActive());
    zones->AddButtonClicked();
    Pick<PlayersSelectionDialog>(1, 0);
    EXPECT_TRUE(zones->activeToggle->IsActive()) << "the group's colour would not be seen";
}

TEST_F(EffectDialogs, WriteUnknownPlayersBackAsTheyWere)
{
    const QUuid gone = Guid::New();
    board->m_Godfingers.AddGodfinger()->playerGuid = gone;
    board->m_Trails.AddNewTrail()->AddObject(gone);

    GodfingerDialog* highlights = OpenHighlights();
    highlights->AddButtonClicked();
    DialogController::Get<OnePlayerDialog>()->team2PlayersScroll->OnItemClicked(1);
    highlights->OkButtonClicked();
    ASSERT_EQ(board->m_Godfingers.godfingerList.size(), 2u);
    EXPECT_EQ(board->m_Godfingers.godfingerList[0]->playerGuid, gone);
    EXPECT_EQ(board->m_Godfingers.godfingerList[1]->playerGuid, Player(false, 1));
    EXPECT_EQ(board->m_Godfingers.godfingerList[1]->color.a, GodfingerView::DEFAULT_ALPHA);

    TrailDialog* trails = OpenTrails();
    trails->AddButtonClicked();
    DialogController::Get<OnePlayerDialog>()->BallsClicked();
    trails->DurationChanged(1, 9);
    trails->OkButtonClicked();
    ASSERT_EQ(board->m_Trails.trailList.size(), 2u);
    EXPECT_EQ(board->m_Trails.trailList[0]->targetObject, gone);
    EXPECT_EQ(board->m_Trails.trailList[0]->duration, TrailView().duration);
    EXPECT_EQ(board->m_Trails.trailList[1]->targetObject, TrailView::BALLS_GUID);
    EXPECT_EQ(board->m_Trails.trailList[1]->GetDurationValue(), 9.0f);
}

TEST_F(EffectDialogs, KeepRangesOfKeyFramesInOrder)
{
    struct Case
    {
        int start;
        int end;
        bool movesStart;
        int to;
        std::pair<int, int> expected;
    };
    ConnectorsDialog* dialog = OpenConnectors();
    dialog->AddButtonClicked();
    Pick<ConnectorPlayerSelectionDialog>(2, 0);
    for (const Case& range : {Case{0, 1, true, 3, {3, 3}}, Case{0, -1, true, 3, {3, -1}}, Case{2, 4, false, 0, {0, 0}},
                              Case{2, 4, false, -1, {2, -1}}, Case{1, 4, true, 2, {2, 4}}}) {
        dialog->rows->SetFrames(0, range.start, range.end);
        range.movesStart ? dialog->StartFrameSelected(0, range.to) : dialog->EndFrameSelected(0, range.to);
        const EffectRows::Row& row = dialog->rows->All().front();
        EXPECT_EQ(std::pair(row.startIndex, row.endIndex), range.expected);
    }
}

} // namespace
