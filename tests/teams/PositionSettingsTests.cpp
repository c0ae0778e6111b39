#include "project/BoardSceneFixture.h"
#include "teams/PositionSettingsDialogController.h"

namespace {

class PositionSettingsTests : public BoardSceneFixture
{
protected:
    static void Open() { DialogController::OpenPositionsSettingsDialog(); }
    static QStringList Stored()
    {
        return {PlayerModel::GetPositionAbbreviation(0), PlayerModel::GetPositionAbbreviation(1)};
    }

    PositionSettingsDialogController* dialog = DialogController::Get<PositionSettingsDialogController>();
};

TEST_F(PositionSettingsTests, KeepWhatWasChangedWithOkAlone)
{
    const QStringList own{PlayerModel::GetOriginalPositionAbbreviation(0),
                          PlayerModel::GetOriginalPositionAbbreviation(1)};
    Open();
    dialog->Write(0, "KPR");
    dialog->CancelButtonClicked();
    EXPECT_EQ(Stored(), own);
    Open();
    dialog->Write(0, "KPR");
    dialog->OkButtonClicked();
    EXPECT_EQ(Stored(), (QStringList{"KPR", own[1]}));
    Open();
    dialog->Reset();
    dialog->CancelButtonClicked();
    EXPECT_EQ(Stored()[0], "KPR");
    Open();
    dialog->Reset();
    dialog->OkButtonClicked();
    EXPECT_EQ(Stored(), own);
}

} // namespace
