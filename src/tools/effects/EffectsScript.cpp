/*
 * Gives scripts the connectors, highlights and trails of the current board as JSON lists, and
 * commands that open two player dialogs directly. Register ties each name to a lambda that picks a
 * list from the board; Show wraps it in a callback that converts the entries through the Describe
 * overload for their type. The board is looked up when the callback runs, not when it is
 * registered.
 */
#include "tools/effects/EffectsScript.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Script.h"
#include "tools/effects/ConnectorPlayerSelectionDialog.h"
#include "tools/effects/PlayersSelectionDialog.h"

namespace {

std::string IdOf(const QUuid& id)
{
    return id.toString(QUuid::WithoutBraces).toStdString();
}

Json Describe(const ConnectorView& line)
{
    Json players = Json::array();
    for (const QUuid& player : line.playerList)
        players.push_back(IdOf(player));
    return {{"players", players},
            {"color", line.color.ToHex().toStdString()},
            {"visible", line.isVisible},
            {"frames", {line.startIndex, line.endIndex}}};
}

Json Describe(const GodfingerView& light)
{
    return {{"player", IdOf(light.playerGuid)},
            {"color", light.color.ToHex().toStdString()},
            {"visible", light.isVisible},
            {"frames", {light.startIndex, light.endIndex}}};
}

Json Describe(const TrailView& trail)
{
    // A trail for all balls carries a marker id in place of a player's, so it is written as
    // "BALLS".
    return {{"player", trail.targetObject == TrailView::BALLS_GUID ? "BALLS" : IdOf(trail.targetObject)},
            {"color", trail.color.ToHex().toStdString()},
            {"visible", trail.isVisible},
            {"seconds", trail.GetDurationValue()}};
}

/// A list of the board on show.
template <class List>
void Show(const char* name, List find)
{
    // The callback outlives this call, so find is captured by value.
    Script::RegisterState(QString::fromLatin1(name), [find] {
        Json entries = Json::array();
        // The shared pointer keeps the board alive during the loop; with no board the answer is an
        // empty array.
        if (const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView)
            for (const auto& entry : find(*board))
                entries.push_back(Describe(*entry));
        return entries;
    });
}

} // namespace

void EffectsScript::Register()
{
    Show("connectors", [](const BoardView& board) { return board.m_Connectors.connectors; });
    Show("highlights", [](const BoardView& board) { return board.m_Godfingers.godfingerList; });
    Show("trails", [](const BoardView& board) { return board.m_Trails.trailList; });
    Script::Register(QStringLiteral("OpenConnectorPlayerSelectionDialog"),
                     [](const auto&) { DialogController::OpenConnectorPlayerSelectionDialog({}, {}); });
    // Nobody is ticked and the callback is empty; EndDialog tests for that, so the answer goes
    // nowhere.
    Script::Register(QStringLiteral("OpenPlayersSelectionDialog"),
                     [](const auto&) { DialogController::OpenPlayersSelectionDialog({}, {}, {}); });
}
