/*
 * Tells scrolling, taking out, tapping and long pressing apart for one pointer at a time.
 * PointerDown remembers the player, and as long as m_Player is set the gesture is undecided; Drag,
 * OnFrame or PointerUp decides it and drops him, so no press has two meanings. OnFrame also
 * measures the speed with which the strip is let go.
 */
#include "teams/PlayerPreviewScrollItem.h"

#include "board/EditingMode.h"
#include "board/PlayerView.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "input/Drag.h"
#include "input/InputController.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

#include <QGuiApplication>
#include <QStyleHints>

void PlayerPreviewScrollItem::SetState(DragState state)
{
    if (std::exchange(currentState, state) != state)
        Q_EMIT StateChanged();
}

void PlayerPreviewScrollItem::PointerDown(TeamRoster* roster, int row, QPointF place, bool isRightClick)
{
    Cancel();
    Input::ClaimPress();
    // No roster, or a row without a player, leaves this empty: such a press can neither tap nor
    // take anyone out.
    m_Player = roster ? roster->PlayerAt(row) : nullptr;
    pointerDownPosition = place;
    m_LastPlace = m_Place = place.x();
    m_ScrollSpeed = 0.0;
    timeCounter = 0.0f;
    if (isRightClick)
        LongPress();
}

void PlayerPreviewScrollItem::PointerDownOnMovingStrip(QPointF place)
{
    PointerDown(nullptr, -1, place, false);
    SetState(DragState::Scrolling);
}

void PlayerPreviewScrollItem::OnFrame()
{
    constexpr qreal SMOOTHING = 0.5;
    // Both outcomes drop the player, so the timer stops and the release is no tap.
    if (!m_Player.expired() && (timeCounter += Clock::DeltaTime()) > LONG_PRESS_THRESHOLD)
        InputController::IsAtWork() ? m_Player.reset() : LongPress(); // a hand that rests while the other one works
    // Each frame goes half the way to the latest speed: a steady 800 units a second reads as 400,
    // 600, 700. A frame without duration is left out, as it would divide by zero.
    if (currentState == DragState::Scrolling && Clock::DeltaTime() > 0.0f)
        m_ScrollSpeed += SMOOTHING * ((m_Place - m_LastPlace) / qreal(Clock::DeltaTime()) - m_ScrollSpeed);
    m_LastPlace = m_Place;
}

void PlayerPreviewScrollItem::LongPress()
{
    const std::shared_ptr<PlayerView> player = m_Player.lock();
    // Before the pop-up opens, so that letting go afterwards does not count as a tap.
    m_Player.reset();
    if (player)
        PopUpController::OpenPlayerDetailsPopUp(player);
}

/// A finger slips, and a mouse moves in steps that are too small to have a direction: it counts once the pointer has
/// come as far as lists want it to.
void PlayerPreviewScrollItem::Drag(QPointF place)
{
    constexpr qreal scrollAngleFactor = 0.25;
    const QPointF way = place - pointerDownPosition;
    m_Place = place.x();
    if (m_Player.expired() || std::hypot(way.x(), way.y()) <= QGuiApplication::styleHints()->startDragDistance())
        return;
    // With 40 units along the strip, 9 across still scroll, while 10 take the player out.
    if (std::fabs(way.y()) < scrollAngleFactor * std::fabs(way.x())) {
        m_Player.reset();
        SetState(DragState::Scrolling);
    } else {
        // Needs m_Player, so it comes before the reset.
        TakeOut();
        m_Player.reset();
        SetState(DragState::PlacingOnField);
    }
}

void PlayerPreviewScrollItem::PointerUp(QPointF place)
{
    Drag(place); // it may have come this far in one go
    if (!m_Player.expired())
        Tap();
    Cancel();
}

void PlayerPreviewScrollItem::Cancel()
{
    m_Player.reset();
    SetState(DragState::None);
}

void PlayerPreviewScrollItem::TakeOut()
{
    Drag::BeginOnInterface(m_Player.lock()->m_AssociatedGameObject, Input::MousePosition());
}

void PlayerPreviewScrollItem::Tap()
{
    constexpr float NAME_TAG = 0.5f;
    const std::shared_ptr<PlayerView> player = m_Player.lock();
    const auto* collider =
        player->m_AssociatedGameObject ? player->m_AssociatedGameObject->FindBelow<Collider>(true) : nullptr;
    if (!collider)
        return;
    // Place and size are noted before TakeOut hands the player to the drag.
    const bool wasInField = player->m_InField;
    const Vector2 size = collider->WorldBounds().Size().XY() + Vector2(0, NAME_TAG);
    TakeOut();
    if (!EditingMode::IsDragging() || !Drag::Holds(*player)) // the other hand may drag something
        return;
    const Vector2 field = Drag::FreePlace(size);
    // Turns round where he was: from the strip to the field, or back.
    Drag::DropPlayer(field.x, field.y, !wasInField);
}
