/*
 * Edits the board's player highlights as rows, one player each. StartDialog turns the highlights
 * into rows, and Apply builds a fresh Godfingers from them and puts it on the board only if it
 * differs.
 */
#include "tools/effects/GodfingerDialog.h"

#include "board/BoardView.h"
#include "tools/effects/OnePlayerDialog.h"

namespace {

/// White would drown in the tokens' rims, and yellow is the selection.
constexpr Color ORANGE = Color::FromBytes(255, 122, 0);

} // namespace

void GodfingerDialog::StartDialog(const Godfingers& godfingers)
{
    std::vector<EffectRows::Row> shown;
    for (const auto& light : godfingers.godfingerList)
        shown.push_back({{light->playerGuid}, light->color, light->isVisible, light->startIndex, light->endIndex});
    Show(std::move(shown));
}

void GodfingerDialog::ChooseTargets(const Targets&, std::function<void(Targets)> chosen)
{
    DialogController::OpenOnePlayerDialog(false,
                                          [chosen = std::move(chosen)](const QUuid& player) { chosen({player}); });
}

EffectRows::Row GodfingerDialog::NewRow(Targets targets)
{
    return {std::move(targets), ORANGE};
}

bool GodfingerDialog::Apply(BoardView& board)
{
    Godfingers edited;
    // The alpha is set to the default whatever the row's colour carries, and front() relies on a
    // row having a target.
    for (const EffectRows::Row& row : rows->All())
        edited.CopyGodfinger({row.targets.front(), row.isVisible, row.color.WithAlpha(GodfingerView::DEFAULT_ALPHA),
                              row.startIndex, row.endIndex});
    // Compared in string form, so an edit that ends where it began leaves the board untouched and
    // reports no change.
    if (edited.GetGodfingersString() == board.m_Godfingers.GetGodfingersString())
        return false;
    board.m_Godfingers = std::move(edited);
    return true;
}
