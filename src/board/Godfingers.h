#pragma once

#include "engine/Color.h"

#include <QUuid>

#include <memory>
#include <vector>

/// A light on one player.
struct GodfingerView
{
    static constexpr float DEFAULT_ALPHA = 0.15f;
    static constexpr Color DEFAULT_COLOR{1.0f, 1.0f, 1.0f, DEFAULT_ALPHA};

    QUuid playerGuid;
    bool isVisible = false;
    Color color = DEFAULT_COLOR;
    int startIndex = 0;
    int endIndex = -1; ///< -1: to the end
};

/// The highlighted players of one board.
class Godfingers
{
public:
    std::vector<std::shared_ptr<GodfingerView>> godfingerList;

    std::shared_ptr<GodfingerView> AddGodfinger();
    void CopyGodfinger(const GodfingerView& source);
    void RemoveGodfinger(const std::shared_ptr<GodfingerView>& view);
    void SwitchPlayerInAllGodfingers(const QUuid& oldPlayer, const QUuid& newPlayer);
    void Clear() { godfingerList.clear(); }

    QString GetGodfingersString() const;
    /// Replaces the list by a stored one; leaves it empty when any entry does not read, but for its key frames.
    void ReadString(const QString& stored);
};
