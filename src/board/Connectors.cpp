#include "board/Connectors.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/StoredText.h"
#include "engine/Guid.h"

#include <algorithm>

void ConnectorView::CopyFrom(const ConnectorView& source)
{
    std::vector<QUuid> players = playerList;
    players.insert(players.end(), source.playerList.begin(), source.playerList.end());
    *this = source;
    playerList = std::move(players);
}

void ConnectorView::RemovePlayer(const QUuid& player)
{
    if (const auto place = std::find(playerList.begin(), playerList.end(), player); place != playerList.end())
        playerList.erase(place);
}

void ConnectorView::SwitchPlayer(const QUuid& oldPlayer, const QUuid& newPlayer)
{
    std::replace(playerList.begin(), playerList.end(), oldPlayer, newPlayer);
}

QString ConnectorView::GetConnectorString() const
{
    QStringList players;
    for (const QUuid& player : playerList)
        players += Guid::ToText(player);
    return players.join(';');
}

bool ConnectorView::HasPlayer(const PlayerModel& player) const
{
    return std::find(playerList.begin(), playerList.end(), player.m_UniqueId) != playerList.end();
}

std::vector<std::shared_ptr<PlayerModel>> ConnectorView::GetPlayerModels() const
{
    return OpenProject::GetPlayerModelsByGuid(playerList);
}

std::vector<std::shared_ptr<PlayerView>> ConnectorView::GetPlayerViews() const
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    std::vector<std::shared_ptr<PlayerView>> views;
    for (const auto& player : GetPlayerModels()) {
        const auto view = board.m_TeamView1.GetPlayerViewFromPlayerModel(player.get());
        views.push_back(view ? view : board.m_TeamView2.GetPlayerViewFromPlayerModel(player.get()));
    }
    return views;
}

bool ConnectorView::IsValidForCurrentBoardOrFrame(int frame) const
{
    const auto* board = dynamic_cast<const AnimatedBoardView*>(OpenProject::m_CurrentBoardView.get());
    if (!board)
        return true;
    if (frame == -1)
        frame = board->m_CurrentFrame;
    return startIndex <= frame && (endIndex >= frame || endIndex == -1);
}

std::shared_ptr<ConnectorView> Connectors::AddNewConnector()
{
    return connectors.emplace_back(std::make_shared<ConnectorView>());
}

void Connectors::CopyConnector(const ConnectorView& source)
{
    connectors.push_back(std::make_shared<ConnectorView>(source));
}

std::shared_ptr<ConnectorView> Connectors::AddPlayerToConnector(int index, const QUuid& player)
{
    connectors.at(index)->AddPlayer(player);
    return connectors[index];
}

std::shared_ptr<ConnectorView> Connectors::AddPlayerToConnector(const std::shared_ptr<ConnectorView>& connector,
                                                                const QUuid& player)
{
    if (std::find(connectors.begin(), connectors.end(), connector) == connectors.end())
        return nullptr;
    connector->AddPlayer(player);
    return connector;
}

std::shared_ptr<ConnectorView> Connectors::RemovePlayerFromConnector(int index, const QUuid& player)
{
    connectors.at(index)->RemovePlayer(player);
    return connectors[index];
}

void Connectors::RemovePlayerFromAllConnectors(const QUuid& player)
{
    for (const auto& connector : connectors)
        connector->RemovePlayer(player);
}

void Connectors::SwitchPlayerInAllConnectors(const QUuid& oldPlayer, const QUuid& newPlayer)
{
    for (const auto& connector : connectors)
        connector->SwitchPlayer(oldPlayer, newPlayer);
}

void Connectors::RemoveConnector(const std::shared_ptr<ConnectorView>& connector)
{
    if (std::erase(connectors, std::shared_ptr(connector)))
        connector->Clear();
}

void Connectors::Clear()
{
    for (const auto& connector : connectors)
        connector->Clear(); // whoever still shows it shows nothing
    connectors.clear();
}

Connectors::Strings Connectors::GetConnectorsStrings() const
{
    QStringList players, colors, visibility, frames;
    for (const auto& connector : connectors) {
        if (connector->playerList.empty())
            continue;
        players += connector->GetConnectorString();
        colors += StoredText::FromColor(connector->color);
        visibility += StoredText::FromBool(connector->isVisible);
        frames += StoredText::FromFrames(connector->startIndex, connector->endIndex);
    }
    return {players.join(':'), colors.join(':'), visibility.join(':'), frames.join(':')};
}

void Connectors::ReadStrings(const Strings& stored)
{
    const QStringList colors = stored.colors.split(':');
    const QStringList visibility = stored.visibility.split(':');
    const QStringList frames = stored.frames.split(':');
    int index = 0;
    for (const QString& players : stored.players.split(':', Qt::SkipEmptyParts)) {
        const auto connector = AddNewConnector();
        for (const QString& player : players.split(';', Qt::SkipEmptyParts))
            if (const std::optional<QUuid> guid = Guid::FromText(player))
                connector->AddPlayer(*guid);
        connector->color = StoredText::ToColor(colors.value(index)).value_or(connector->color);
        connector->isVisible = StoredText::ToBool(visibility.value(index)).value_or(connector->isVisible);
        if (const auto range = StoredText::ToFrames(frames.value(index))) {
            connector->startIndex = range->start;
            connector->endIndex = range->end;
        }
        ++index;
    }
}
