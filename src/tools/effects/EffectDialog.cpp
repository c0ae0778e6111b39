#include "tools/effects/EffectDialog.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "project/BoardManager.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/Board3DManager.h"

void EffectDialog::Show(std::vector<EffectRows::Row> shownRows)
{
    m_Before = shownRows;
    rows->Set(std::move(shownRows));
    Q_EMIT Changed();
}

int EffectDialog::FrameCount()
{
    const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
    return board ? board->m_NumberOfFrames : 0;
}

void EffectDialog::OkButtonClicked()
{
    if (Apply(*OpenProject::m_CurrentBoardView)) {
        OpenProject::SetEdited(true);
        BoardManager::UpdateEffects();
    }
    EndDialog();
}

void EffectDialog::EndDialog()
{
    DialogStack::Instance()->ReturnBoardState(this);
    rows->Set({});
    GoogleAnalyticsHelper::LogEvent(EventName(), QStringLiteral("mode"),
                                    Board3DManager::IsShown() ? QStringLiteral("3D") : QStringLiteral("2D"));
}

// ---- Rows

void EffectDialog::AddButtonClicked()
{
    ChooseTargets({}, [this](Targets targets) {
        if (!targets.empty())
            rows->Add(NewRow(std::move(targets)));
    });
}

void EffectDialog::EditButtonClicked(int row)
{
    ChooseTargets(rows->All().at(row).targets,
                  [this, row](Targets targets) { rows->SetTargets(row, std::move(targets)); });
}

void EffectDialog::ColorButtonClicked(int row)
{
    PopUpController::OpenColorPickerPopUp(
        {}, [this, row](Color color) { rows->SetColor(row, color); }, rows->All().at(row).color,
        QStringLiteral("Color Button %1").arg(row));
}

void EffectDialog::VisibilityToggleClicked(int row)
{
    rows->SetVisible(row, !rows->All().at(row).isVisible);
}

void EffectDialog::StartFrameSelected(int row, int frame)
{
    const int end = rows->All().at(row).endIndex;
    rows->SetFrames(row, frame, end == -1 ? -1 : std::max(frame, end));
}

void EffectDialog::EndFrameSelected(int row, int frame)
{
    const int start = rows->All().at(row).startIndex;
    rows->SetFrames(row, frame == -1 ? start : std::min(frame, start), frame);
}

// ---- Players

EffectDialog::Targets EffectDialog::IdsOf(const PlayerSelectionScroll::Players& players)
{
    Targets ids;
    for (const auto& player : players)
        ids.push_back(player->m_UniqueId);
    return ids;
}

Color EffectDialog::TeamColorOf(const Targets& players)
{
    const size_t ofSecondTeam = OpenProject::GetPlayerModelsByGuidByTeam(players, false).size();
    const bool isSecond = 2 * ofSecondTeam > players.size();
    return (isSecond ? OpenProject::m_CurrentTeam2Model : OpenProject::m_CurrentTeam1Model)->m_Color1;
}
