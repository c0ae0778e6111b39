#pragma once

#include "engine/Color.h"

#include <QUuid>

#include <memory>
#include <vector>

class PlayerModel;
class PlayerView;

/// A line through players, in order. On animated boards it shows in a range of key frames.
struct ConnectorView
{
    std::vector<QUuid> playerList; ///< a player may come more than once
    bool isVisible = false;
    float width = 1.0f;
    int startIndex = 0;
    int endIndex = -1; ///< -1: to the end
    Color color{0.0f, 0.0f, 1.0f, 1.0f};
    bool allTeam1 = false; ///< made from a whole team
    bool allTeam2 = false;

    void CopyFrom(const ConnectorView& source); ///< adds the source's players to its own
    void AddPlayer(const QUuid& player) { playerList.push_back(player); }
    void RemovePlayer(const QUuid& player); ///< where it comes first
    void SwitchPlayer(const QUuid& oldPlayer, const QUuid& newPlayer);
    void Clear() { playerList.clear(); }
    QString GetConnectorString() const;
    bool HasPlayer(const PlayerModel& player) const;
    std::vector<std::shared_ptr<PlayerModel>> GetPlayerModels() const;
    /// On the current board; none where a player has no view.
    std::vector<std::shared_ptr<PlayerView>> GetPlayerViews() const;
    bool IsValidForCurrentBoardOrFrame(int frame) const; ///< -1: the current key frame
};

/// The lines of one board, or the players whose zones its overlay highlights.
class Connectors
{
public:
    /// As files store them: one part for each line in each text.
    struct Strings
    {
        QString players;
        QString colors;
        QString visibility;
        QString frames;

        bool operator==(const Strings&) const = default;
    };

    std::vector<std::shared_ptr<ConnectorView>> connectors;

    std::shared_ptr<ConnectorView> AddNewConnector();
    void CopyConnector(const ConnectorView& source);
    std::shared_ptr<ConnectorView> AddPlayerToConnector(int index, const QUuid& player);
    /// None when the line is not of this list.
    std::shared_ptr<ConnectorView> AddPlayerToConnector(const std::shared_ptr<ConnectorView>& connector,
                                                        const QUuid& player);
    std::shared_ptr<ConnectorView> RemovePlayerFromConnector(int index, const QUuid& player);
    void RemovePlayerFromAllConnectors(const QUuid& player);
    void SwitchPlayerInAllConnectors(const QUuid& oldPlayer, const QUuid& newPlayer);
    void RemoveConnector(const std::shared_ptr<ConnectorView>& connector);
    void Clear();

    Strings GetConnectorsStrings() const;
    /// Adds the lines of the stored form; what does not read keeps its default.
    void ReadStrings(const Strings& stored);
};
