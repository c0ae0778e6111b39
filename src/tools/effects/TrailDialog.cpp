/*
 * Edits the board's trails as rows, one target each. Rows hold the duration in the same form as
 * the board's trails, while QML sends seconds. Apply builds a new Trails and replaces the board's
 * only when their strings differ.
 */
#include "tools/effects/TrailDialog.h"

#include "board/BoardView.h"
#include "tools/effects/OnePlayerDialog.h"

void TrailDialog::StartDialog(const Trails& trails)
{
    std::vector<EffectRows::Row> shown;
    // The 0 and -1 fill the row's frame range, which Apply does not read back for trails.
    for (const auto& trail : trails.trailList)
        shown.push_back({{trail->targetObject}, trail->color, trail->isVisible, 0, -1, trail->duration});
    Show(std::move(shown));
}

void TrailDialog::DurationChanged(int row, qreal seconds)
{
    // Stored as a fraction of the maximum: half of MAX_DURATION becomes 0.5.
    rows->SetDuration(row, float(seconds) / TrailView::MAX_DURATION);
}

void TrailDialog::ChooseTargets(const Targets&, std::function<void(Targets)> chosen)
{
    DialogController::OpenOnePlayerDialog(true,
                                          [chosen = std::move(chosen)](const QUuid& target) { chosen({target}); });
}

EffectRows::Row TrailDialog::NewRow(Targets targets)
{
    // The colour is that of a default TrailView, so new rows follow that class.
    return {std::move(targets), TrailView().color};
}

bool TrailDialog::Apply(BoardView& board)
{
    Trails edited;
    for (const EffectRows::Row& row : rows->All())
        edited.trailList.push_back(
            std::make_shared<TrailView>(TrailView{row.targets.front(), row.isVisible, row.color, row.duration}));
    if (edited.GetTrailsString() == board.m_Trails.GetTrailsString())
        return false;
    board.m_Trails = std::move(edited);
    return true;
}
