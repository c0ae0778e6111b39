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
    Q_PROPERTY(qreal scrollSpeed MEMBER m_ScrollSpeed NOTIFY StateChanged) ///< of the strip when it is let go

public:
    enum class DragState
    {
        None = 0,
        Scrolling = 1,
        PlacingOnField = 2
    };
    Q_ENUM(DragState)

    // ---- From the look; places within the strip, in units of the interface
    Q_INVOKABLE void PointerDown(TeamRoster* roster, int row, QPointF place, bool isRightClick);
    Q_INVOKABLE void PointerDownOnMovingStrip(QPointF place); ///< holds it, and may go on with it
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
    qreal m_ScrollSpeed = 0.0; ///< units a second
    qreal m_Place = 0.0;       ///< along the strip …
    qreal m_LastPlace = 0.0;   ///< … and where it was in the frame before
};
