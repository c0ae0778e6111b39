#pragma once

#include "engine/Color.h"

#include <QUuid>

#include <memory>
#include <vector>

/// The fading trace behind a moving player, or behind every ball, while an animation plays.
struct TrailView
{
    static constexpr float MIN_DURATION = 2.0f;
    static constexpr float MAX_DURATION = 12.0f;
    static constexpr QUuid BALLS_GUID{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1};

    QUuid targetObject; ///< BALLS_GUID: all balls of the board
    bool isVisible = false;
    Color color{0.0f, 0.0f, 1.0f, 1.0f};
    float duration = 0.25f; ///< 0 to 1

    void AddObject(const QUuid& object) { targetObject = object; }
    void AddBalls() { targetObject = BALLS_GUID; }
    float GetDurationValue() const; ///< in seconds
};

/// The trails of one board.
class Trails
{
public:
    std::vector<std::shared_ptr<TrailView>> trailList;

    std::shared_ptr<TrailView> AddNewTrail();
    void CopyTrail(const TrailView& source);
    std::shared_ptr<TrailView> AddPlayerToTrail(int index, const QUuid& player);
    /// None when the trail is not of this list.
    std::shared_ptr<TrailView> AddPlayerToTrail(const std::shared_ptr<TrailView>& trail, const QUuid& player);
    void SwitchPlayerInAllGodfingers(const QUuid& oldPlayer, const QUuid& newPlayer);
    void RemoveTrail(const std::shared_ptr<TrailView>& trail);
    void Clear() { trailList.clear(); }

    QString GetTrailsString() const;
    /// Replaces the list by a stored one; leaves it empty when any entry does not read.
    void ReadString(const QString& stored);
};
