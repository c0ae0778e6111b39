#include "tools/effects/ConnectorsDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "tools/effects/ConnectorPlayerSelectionDialog.h"

std::vector<EffectRows::Row> ConnectorsDialog::RowsOf(const Connectors& connectors)
{
    std::vector<EffectRows::Row> rows;
    for (const auto& line : connectors.connectors)
        rows.push_back(
            {IdsOf(line->GetPlayerModels()), line->color, line->isVisible, line->startIndex, line->endIndex});
    return rows;
}

bool ConnectorsDialog::Replace(Connectors& connectors, const std::vector<EffectRows::Row>& rows)
{
    Connectors edited;
    for (const EffectRows::Row& row : rows) {
        if (row.targets.empty())
            continue;
        const std::shared_ptr<ConnectorView> line = edited.AddNewConnector();
        line->playerList = row.targets;
        line->color = row.color;
        line->isVisible = row.isVisible;
        line->startIndex = row.startIndex;
        line->endIndex = row.endIndex;
    }
    if (edited.GetConnectorsStrings() == connectors.GetConnectorsStrings())
        return false;
    connectors.Clear();
    connectors = std::move(edited);
    return true;
}

void ConnectorsDialog::ChooseTargets(const Targets& before, std::function<void(Targets)> chosen)
{
    DialogController::OpenConnectorPlayerSelectionDialog(
        OpenProject::GetPlayerModelsByGuid(before),
        [chosen = std::move(chosen)](const PlayerSelectionScroll::Players& players) { chosen(IdsOf(players)); });
}

EffectRows::Row ConnectorsDialog::NewRow(Targets targets)
{
    const Color color = TeamColorOf(targets);
    return {std::move(targets), color};
}

bool ConnectorsDialog::Apply(BoardView& board)
{
    return Replace(board.m_Connectors, rows->All());
}
