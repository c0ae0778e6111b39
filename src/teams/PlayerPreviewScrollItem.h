#pragma once

#include "engine/Component.h"
#include "teams/TeamRoster.h"

#include <QPointF>

/// What a finger means on a player's tile in the strip. Along the strip it scrolls; across it takes the player out, and
/// from then on the board drags him. A tap puts him on the field or takes him off it. A finger that stays, and a right
/// click, open his details.
class PlayerPreviewScrollItem : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the strips")
    Q_PROPERTY(DragState state READ State NOTIFY StateChanged)

public:
    enum class DragState
    {
        None = 0,
        Scrolling = 1,
        PlacingOnField = 2
    };
    Q_ENUM(DragState)

    // ---- From the look; places within the tile, in units of the interface
    Q_INVOKABLE void PointerDown(TeamRoster* roster, int row, QPointF place, bool isRightClick);
    Q_INVOKABLE void Drag(QPointF place);
    Q_INVOKABLE void PointerUp(QPointF place);
    Q_INVOKABLE void Cancel(); ///< someone else has the finger

    DragState State() const { return currentState; }

Q_SIGNALS:
    void StateChanged();

protected:
    void OnFrame() override;

private:
    void SetState(DragState state);
    /// Hands the player to the board, which drags him from there, unless it is drawn on or he is locked.
    void TakeOut();
    void Tap();
    void LongPress();

    static constexpr float LONG_PRESS_THRESHOLD = 0.5f; ///< seconds

    DragState currentState = DragState::None;
    std::weak_ptr<PlayerView> m_Player; ///< under the finger, while it may still mean anything
    QPointF pointerDownPosition;
    float timeCounter = 0.0f;
};
